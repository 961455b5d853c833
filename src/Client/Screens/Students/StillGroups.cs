/*
 * Turns a flat list of stills into headed groups of panels, in two tiers that work alike.
 * StillScrollView cuts the list into runs of one kind, clones the group template for each run and
 * binds a StillGroupViewModel to the clone. A StillGroupView then clones its panel template once
 * for each still it was given. Both tiers check and hide their templates in _Start, and on a
 * change of value they unload their old clones before they make new ones. PanelClones does the
 * destroying for both.
 */
using Clubroom.Engine.Ui;
using static Define.StudentNoteBook;

namespace Clubroom.Client.Screens.Students;

public sealed class StillScrollViewModel : ViewModelBase
{
    public List<StillPanelViewModel>? StillPanelViewModelList;
}

public sealed class StillGroupViewModel : ViewModelBase
{
    public StillPanelViewModel?[]? StillViewModels;
}

/// <summary>Lists stills in groups, one for each run of the same kind.</summary>
public sealed class StillScrollView : ViewBase<StillScrollViewModel>
{
    private readonly List<SceneObject> _StillGroupObjectList = [];
    private ScrollView? Scroll;
    private SceneObject? StoryStillGroup, StoryMultiStillGroup, CardStillGroup;
    private SceneObject _Parent = null!;
    private bool _IsEnable;

    public override void Unload()
    {
        PanelClones.Destroy(_StillGroupObjectList);
        _StillGroupObjectList.Clear();
    }

    protected override void _Start()
    {
        // Only the first gap is named in the log. A single missing template turns the whole view
        // off, since _OnValueChange does nothing while _IsEnable is false.
        var missing = Scroll is null ? "Scrollがnullです"
            : StoryStillGroup is null ? "生成するStoryStillGroupがnullです"
            : StoryMultiStillGroup is null ? "生成するStoryMultiStillGroupがnullです"
            : CardStillGroup is null ? "生成するCardStillGroupがnullです"
            : null;
        _IsEnable = missing is null;
        if (missing is not null)
        {
            Log.Warning(missing);
            return;
        }
        // Groups of all three kinds go under the parent of StoryStillGroup, so that they stand in
        // the order in which they were made.
        _Parent = StoryStillGroup!.Parent ?? _Mono.Owner;
        StoryStillGroup.Active = StoryMultiStillGroup!.Active = CardStillGroup!.Active = false;
    }

    protected override void _OnValueChange()
    {
        // A null list leaves the earlier groups standing, while an empty one gets past here and
        // clears them.
        if (!_IsEnable || _ViewModel?.StillPanelViewModelList is not { } stills)
            return;
        Unload();
        // Only neighbours of the same kind are joined, so the order of the list decides the
        // groups: Single, Single, Card, Single gives three groups of 2, 1 and 1. If the list
        // begins with a Card, the empty starting run is handed to CreateGroup, which drops it.
        var (type, run) = (PanelStillType.Single, new List<StillPanelViewModel>());
        foreach (var still in stills)
        {
            if (still.PanelStillType != type)
            {
                CreateGroup(type, run);
                (type, run) = (still.PanelStillType, []);
            }
            run.Add(still);
        }
        // The loop closes a run only when the kind changes, so the last run has to be closed here.
        CreateGroup(type, run);
        Scroll!.VerticalPosition = 1;
    }

    /// <summary>Without stills there is no group: its heading would stand over nothing.</summary>
    private void CreateGroup(PanelStillType type, List<StillPanelViewModel> run)
    {
        if (run.Count == 0)
            return;
        // The templates were hidden in _Start, so each copy has to be made active.
        var group = TemplateOf(type).Clone(_Parent, copy => copy.Active = true);
        _StillGroupObjectList.Add(group);
        group.Get<ViewMono>()!.InstantiateAfterBind(new StillGroupViewModel { StillViewModels = [.. run] });
    }

    /// <summary>
    /// A new kind of still needs a case here, and its template needs a field and a check in _Start.
    /// </summary>
    private SceneObject TemplateOf(PanelStillType type)
    {
        switch (type)
        {
            case PanelStillType.Card:
                return CardStillGroup!;
            case PanelStillType.Multi:
                return StoryMultiStillGroup!;
            case PanelStillType.Single:
                return StoryStillGroup!;
            default:
                SrvnException.Throw($"There is no group for stills of the kind {type}.");
                return StoryStillGroup!;
        }
    }
}

/// <summary>Makes a panel for each still of a group.</summary>
public abstract class StillGroupView : ViewBase<StillGroupViewModel>
{
    private SceneObject? Panel;
    private SceneObject _Parent = null!;
    private bool _IsEnable;
    /// <summary>
    /// Keeps the places of the stills: a null still leaves a null at its index, which
    /// PanelClones.Destroy passes over.
    /// </summary>
    private SceneObject?[] _CreatedPanels = [];

    public override void Unload()
    {
        PanelClones.Destroy(_CreatedPanels);
        _CreatedPanels = [];
    }

    protected override void _Start()
    {
        _IsEnable = Panel is not null;
        if (Panel is null)
        {
            Log.Warning("オブジェクト生成するViewModelがnullです！");
            return;
        }
        _Parent = Panel.Parent ?? _Mono.Owner;
        Panel.Active = false;
    }

    protected override void _OnValueChange()
    {
        if (!_IsEnable || _ViewModel?.StillViewModels is not { } stills)
            return;
        Unload();
        _CreatedPanels = [.. stills.Select(still => still is null ? null : _CreatePanel(still))];
    }

    private SceneObject _CreatePanel(StillPanelViewModel still)
    {
        var panel = Panel!.Clone(_Parent, copy => (copy.Name, copy.Active) = ($"{Panel.Name}(PanelClone)", true));
        panel.Get<ViewMono>()!.InstantiateAfterBind(still);
        return panel;
    }
}

/// <summary>Single stills of stories.</summary>
public sealed class StoryStillGroupView : StillGroupView;

/// <summary>Stills of stories that are sets, or wider than the screen.</summary>
public sealed class StoryMultiStillGroupView : StillGroupView;

/// <summary>Stills of cards.</summary>
public sealed class CardStillGroupView : StillGroupView;

/// <summary>What views have made from their templates.</summary>
internal static class PanelClones
{
    /// <summary>
    /// Accepts gaps and clones that are already gone, as OfType drops the nulls and IsAlive the
    /// dead. Unload is called before Destroy, while the clone's view can still be reached.
    /// </summary>
    public static void Destroy(IEnumerable<SceneObject?> clones)
    {
        foreach (var clone in clones.OfType<SceneObject>().Where(clone => clone.IsAlive()))
        {
            clone.Get<ViewMono>()?.Unload();
            clone.Destroy();
        }
    }
}

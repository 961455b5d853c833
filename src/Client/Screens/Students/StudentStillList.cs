/*
 * Lists the stills of a student as panels and decides what a tap on each does. _Action turns the
 * story stills and then the card stills of the linker into panels through the Panel overloads, one
 * for each kind of data. A still that is open shows its thumbnail and leads to a viewer; one that
 * isn't shows a placeholder and leads to the popup on how to get it. The viewers and the popup are
 * reached only through the linker's callbacks, which may be null.
 */
using Clubroom.Client.Screens.Events;
using static Define.Still;
using static Define.StudentNoteBook;

namespace Clubroom.Client.Screens.Students;

public sealed class StudentStillListLinkerModel
{
    public StillData StillList = new();

    /// <summary>Given name and description of a still that the player has yet to see, and whether an event gives it.</summary>
    public Action<string, string, bool>? ShowHowToObtainItPopup;

    public Action<StillViewerContentLinkerModel>? ShowStill;

    /// <summary>Given the still that the others of the set are listed under.</summary>
    public Action<int>? ShowStillSet;
}

public sealed class StudentStillListViewModel : ViewModelBase
{
    public StillScrollViewModel StillScroll = new();
}

/// <summary>A still in a list, or the place of one that the player has yet to see.</summary>
public sealed class StillPanelViewModel : ViewModelBase
{
    public string Label = "";
    public ViewState Label_State = ViewState.Invisible;
    public Asset? PanelStill;
    public ViewState PanelStill_State, NonReleaseImage_State;
    public TapAction? ButtonImage;

    public StillPanelViewModel() { }

    /// <summary>
    /// An empty label is hidden, as with card stills. For a still that isn't open the thumbnail
    /// path is dropped, so the picture isn't set at all.
    /// </summary>
    public StillPanelViewModel(PanelStillType type, string label, string thumbnail, bool isOpen)
    {
        (PanelStillType, Label, Label_State) = (type, label, ViewStateUtil.IsVisible(label != ""));
        PanelStill = isOpen ? thumbnail : null;
        PanelStill_State = ViewStateUtil.IsVisible(isOpen);
        NonReleaseImage_State = ViewStateUtil.IsVisible(!isOpen);
    }

    public PanelStillType PanelStillType { get; }
}

/// <summary>The stills of a student: those of stories first, then those of cards.</summary>
public sealed class StudentStillListController : Controller<StudentStillListViewModel, StudentStillListLinkerModel>
{
    private StudentStillListLinkerModel _Linker = null!;

    protected override void _Action(StudentStillListViewModel viewModel, StudentStillListLinkerModel? args)
    {
        _Linker = args!;
        // OfType drops the nulls that Panel returns for a story still of a type it doesn't handle.
        viewModel.StillScroll.StillPanelViewModelList = [.. args!.StillList.StoryStillList.Select(Panel).OfType<StillPanelViewModel>(), .. args.StillList.CardStillList.Select(Panel)];
    }

    private StillPanelViewModel? Panel(StoryStillData still)
    {
        var viewer = new StillViewerContentLinkerModel { StillType = StillType.StoryStill, StillId = still.StillId };
        // A Multi still opens the list of its set. A SingleWide one looks the same, with the Multi
        // panel and the set's thumbnail, but goes straight to the viewer with IsMultiStill set.
        return (PanelStillType)still.StillType switch
        {
            PanelStillType.Single => Panel(still, PanelStillType.Single, Rpath.StudentStillListPath(still.StillId, (int)StillType.StoryStill), () => _Linker.ShowStill?.Invoke(viewer)),
            PanelStillType.Multi => Panel(still, PanelStillType.Multi, SetThumbnail(still.StillId), () => _Linker.ShowStillSet?.Invoke(still.StillId)),
            PanelStillType.SingleWide => Panel(still, PanelStillType.Multi, SetThumbnail(still.StillId), () =>
            {
                viewer.IsMultiStill = true;
                _Linker.ShowStill?.Invoke(viewer);
            }),
            _ => null,
        };
    }

    private StillPanelViewModel Panel(StoryStillData still, PanelStillType type, string thumbnail, Action show) => new(type, still.HeadLine, thumbnail, still.IsOpen)
    {
        ButtonImage = () =>
        {
            // Read at the tap, whereas the picture was settled when the panel was built.
            if (still.IsOpen)
                show();
            else
                _Linker.ShowHowToObtainItPopup?.Invoke(still.HeadLine, still.ReleaseDescription, false);
        },
    };

    /// <summary>The stills of a story share the picture of the first.</summary>
    private static string SetThumbnail(int still)
    {
        // The still's own row has this story id, so First finds at least that one. If stills 11,
        // 12 and 13 share a story and stand in the table in that order, all three get the picture
        // of 11.
        var story = MasterUtil.Get<MstStoryStills>(still).storyId;
        return Rpath.StudentStillListStoryMultiPath(MasterUtil.GetTable<MstStoryStills>().First(mst => mst.storyId == story).id);
    }

    private StillPanelViewModel Panel(CardStillData still)
    {
        // The type goes into both the thumbnail path and the viewer, so the two show the same
        // version of the card: an OverLimit of 0 gives the one before, 1 or more the one after.
        var type = still.OverLimit > 0 ? StillType.CardAfterOverLimitStill : StillType.CardBeforeOverLimitStill;
        return new(PanelStillType.Card, "", Rpath.StudentStillListPath(still.CardId, (int)type), still.IsOpen)
        {
            ButtonImage = () =>
            {
                // The card's name stands in for the missing headline. Whether an event gives the
                // card is asked at the tap, not when the list is built.
                if (still.IsOpen)
                    _Linker.ShowStill?.Invoke(new() { StillType = type, StillId = still.CardId });
                else
                    _Linker.ShowHowToObtainItPopup?.Invoke(MasterUtil.Get<MstCards>(still.CardId).name ?? "", still.ReleaseDescription, EventCards.IsGivenNow(still.CardId));
            },
        };
    }
}

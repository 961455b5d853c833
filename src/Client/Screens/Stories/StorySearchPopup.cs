/*
 * Lets the player choose a story kind, an unread filter and up to five students, then asks the
 * server for matching stories. The chosen ids live in one ordered list, which the toggles of the
 * student scroll and the five thumbnail slots both change; ShowChosen redraws the slots after each
 * change. An Ok answer starts the search, and its result goes to the linker's
 * ShowPagerScrollAction.
 */
using static Define.Story;

namespace Clubroom.Client.Screens.Stories;

public sealed class StorySerchPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Shows what was found: given the kind, whether only unread ones were wanted, the students and the stories.</summary>
    public Action<StoryType, bool, int[], StoryDetail[]>? ShowPagerScrollAction;
}

public sealed class StorySerchPopupViewModel : PopupViewModelBase
{
    public RvbToggleViewModel MainStoryButton = new(), CharaStoryButton = new(), CardStoryButton = new(), EventStoryButton = new();
    public RvbToggleViewModel UnreadButton = new();
    public RvbScrollViewModel<SelectCharactersPanelViewModel> SelectCharactersScroll = new();
    public TapAction? Thumbnail01Button, Thumbnail02Button, Thumbnail03Button, Thumbnail04Button, Thumbnail05Button;
    public ViewState Thumbnail01Button_State, Thumbnail02Button_State, Thumbnail03Button_State, Thumbnail04Button_State, Thumbnail05Button_State;
    public ThumbnailViewModelBase Thumbnail01 = new(), Thumbnail02 = new(), Thumbnail03 = new(), Thumbnail04 = new(), Thumbnail05 = new();
    public ViewState Thumbnail01_State, Thumbnail02_State, Thumbnail03_State, Thumbnail04_State, Thumbnail05_State;
    public ViewState OkButton_State;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Asks which stories the player looks for: their kind, up to five students who appear, and whether they are unread.</summary>
public sealed class StorySerchPopupController : PopupControllerBase<StorySerchPopupViewModel, StorySerchPopupLinkerModel>
{
    private const int MAX_SEARCH_CHARACTER = 5;

    /// <summary>
    /// The panel of each selectable student by id, so that Remove can switch off the right toggle
    /// when a slot is tapped.
    /// </summary>
    private readonly Dictionary<int, SelectCharactersPanelViewModel> _panels = [];
    /// <summary>
    /// Chosen ids in the order they were picked: index 0 fills Thumbnail01. It holds no id twice
    /// and at most MAX_SEARCH_CHARACTER of them.
    /// </summary>
    private readonly List<int> _students = [];
    private StorySerchPopupViewModel _ViewModel = null!;
    private StoryType _kind;
    private bool _isUnreadOnly;

    protected override void _Action(StorySerchPopupViewModel viewModel, StorySerchPopupLinkerModel? args)
    {
        (_ViewModel, _kind, _isUnreadOnly) = (viewModel, StoryType.Main, false);
        // The controller's fields outlast one opening, so the choice is emptied here. _kind must
        // also be back at Main before the SetKind calls, which take each button's first state from
        // it.
        _students.Clear();
        SetKind(viewModel.MainStoryButton, StoryType.Main);
        SetKind(viewModel.CharaStoryButton, StoryType.Character);
        SetKind(viewModel.CardStoryButton, StoryType.Card);
        SetKind(viewModel.EventStoryButton, StoryType.EventMain);
        viewModel.UnreadButton.Init = false;
        viewModel.UnreadButton.OnValueChange = isOn => _isUnreadOnly = isOn;
        FillStudents();
        for (var slot = 1; slot <= MAX_SEARCH_CHARACTER; slot++)
        {
            // A copy for each round, because the handlers share the loop variable. With slot
            // itself captured, every tap would come after the loop, see slot 6 and ask for place
            // 5, which is never filled.
            var place = slot - 1;
            // Slots are reached by member name, such as Thumbnail01Button for slot 1, so these
            // names must keep their two-digit pattern.
            viewModel[$"Thumbnail{slot:D2}Button"] = (TapAction)(() => Remove(place));
        }
        ShowChosen();

        // Kept so that the caller's handler still runs, and runs before the search starts. Cancel
        // ends there.
        var onComplete = args!.OnComplete;
        args.OnComplete = answer =>
        {
            onComplete(answer);
            if (answer == (int)StorySerchPopupViewModel.PopupState.Ok)
                Search(args);
        };
        _ShowPopup(viewModel, args);
    }

    private void SetKind(RvbToggleViewModel button, StoryType kind)
    {
        button.Init = kind == _kind;
        button.OnValueChange = isOn =>
        {
            // A button going off is ignored, since the one going on sets the new kind.
            if (isOn)
                _kind = kind;
        };
    }

    private void FillStudents()
    {
        _panels.Clear();
        foreach (var student in MasterUtil.GetTable<MstCharacters>().Where(mst => mst.type == 1))
        {
            var panel = new SelectCharactersPanelViewModel { HeadIcon = Rpath.CharaHeadIcon(student.id), NameLabel = student.name ?? "" };
            panel.SelectButton.OnValueChangeWithAfterState = isOn => Choose(student.id, isOn);
            _panels.Add(student.id, panel);
        }
        _ViewModel.SelectCharactersScroll.ScrollPositon = 0;
        _ViewModel.SelectCharactersScroll.List = [.. _panels.Values];
    }

    /// <returns>Whether the student is chosen now: a sixth can't be.</returns>
    private bool Choose(int student, bool isOn)
    {
        // With five chosen, a further one is refused before the list changes; switching off is
        // still let through.
        if (isOn && _students.Count == MAX_SEARCH_CHARACTER)
            return false;
        if (!isOn)
            _students.Remove(student);
        else if (!_students.Contains(student))
            _students.Add(student);
        ShowChosen();
        return isOn;
    }

    private void Remove(int place)
    {
        if (place >= _students.Count)
            return;
        // The panel is looked up before RemoveAt. Afterwards the same place would hold the next
        // student, or nothing if it was the last.
        _panels[_students[place]].SelectButton.Init = false;
        _students.RemoveAt(place);
        ShowChosen();
    }

    private void ShowChosen()
    {
        for (var i = 0; i < MAX_SEARCH_CHARACTER; i++)
        {
            var name = $"Thumbnail{i + 1:D2}";
            // With two students chosen, slots 1 and 2 show and 3 to 5 hide. Removing the first
            // moves the second into slot 1, so all slots are redrawn each time.
            _ViewModel[$"{name}_State"] = _ViewModel[$"{name}Button_State"] = ViewStateUtil.IsVisible(i < _students.Count);
            if (i < _students.Count)
                _ViewModel[name] = new ThumbnailViewModelBase().SetChara(_students[i]);
        }
        // A search needs at least one student, whatever the kind and the unread filter are.
        _ViewModel.OkButton_State = ViewStateUtil.IsEnable(_students.Count > 0);
    }

    private void Search(StorySerchPopupLinkerModel linker)
    {
        // A copy, so that the ids handed on with the result are those that were sent, even if
        // _students changes before the reply.
        int[] students = [.. _students];
        _Api(new StorySearchPost().Body(new() { StoryType = (int)_kind, IsUnreadOnly = _isUnreadOnly, CharacterIds = students }), (answer, _) =>
            linker.ShowPagerScrollAction?.Invoke(_kind, _isUnreadOnly, students, answer.SearchStoryList));
    }
}

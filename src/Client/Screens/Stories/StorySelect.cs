/*
 * Shows the stories of one entry as a scroll of panels, with tabs for two kinds where the entry
 * has them and filters for released and unread ones. Tabs and filters change a field of the
 * controller and rebuild the list from the linker's dictionary through Show. Event lessons go into
 * a scroll of their own, and all other kinds share the second. Tapping, releasing and playing are
 * passed to the linker's callbacks, while favourites are posted here by the base class.
 */
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Story;
using static Clubroom.Client.Story.StoryListDefine;
using Kind = Define.Story.StoryType;

namespace Clubroom.Client.Screens.Stories;

public sealed class StorySelectContentLinkerModel
{
    /// <summary>
    /// This StoryType says what sort of entry is listed and so which tabs show. It is not the kind
    /// of a single story, which goes by the alias Kind in this code.
    /// </summary>
    public StoryType State;

    /// <summary>The stories of the entry by their kind.</summary>
    public Dictionary<int, StoryDetail[]> StoryDetailDictionary = [];

    public Action<AdvLinker>? ShowPlayStoryPopup;
    /// <summary>
    /// Starts on the second tab: lessons, short talks or event lessons. It has no effect on an
    /// entry without tabs.
    /// </summary>
    public bool IsShowRightTab;
    public bool IsTutorial;

    /// <summary>Plays the line of an event's lesson, then calls back.</summary>
    public Action<StoryDetail, Action>? PlayEventLessonMotion;

    /// <summary>
    /// None where stories can't be released; the panels then get no release action and hide their
    /// release button.
    /// </summary>
    public StoryListPopupActionData? PopupActionData;

    /// <summary>Where the list is to stand at first; below 0 for where it would.</summary>
    public float OverrideScrollPos = -1;
}

public sealed class StorySelectContentViewModel : ViewModelBase
{
    public ViewState MainStorySelectTab_State;
    public TabViewModel MainStoryButton = new("本編"), LessonStoryButton = new("レッスン");
    public ViewState CharacterStorySelectTab_State;
    public TabViewModel ClubStoryButton = new("部員のお話"), MiniTalkStoryButton = new("ひとこと");
    public ViewState EventStorySelectTab_State;
    public TabViewModel EventMainStoryButton = new("本編"), EventLessonStoryButton = new("レッスン");
    public RvbToggleViewModel ReleasedCheckButton = new(), UnreadCheckButton = new();
    public RvbScrollViewModel<StorySelectPanelViewModel> StorySelectScroll = new();
    public ViewState StorySelectScroll_State;
    public ViewState NoStoryContent_State;
    public RvbScrollViewModel<EventLessonStorySelectPanelViewModel> EventLessonStorySelectScroll = new();
    public ViewState EventLessonStorySelectScroll_State = ViewState.Invisible;
}

/// <summary>A story of a list: its kind and title, whether it is new, a favourite or still locked.</summary>
public sealed class StorySelectPanelViewModel : ViewModelBase
{
    /// <summary>
    /// At most one of these shows, the one that matches the story's kind. A kind without an icon
    /// here leaves them all hidden.
    /// </summary>
    public ViewState MainStoryIcon_State, LessonStoryIcon_State, ClubStoryIcon_State, MiniTalkIcon_State, CardStoryIcon_State, ExtraStoryIcon_State,
        EventMainStoryIcon_State, EventExtraStoryIcon_State, EventLessonStoryIcon_State;
    public ViewState TitlePattern01_State;
    public string HeadLineLabel = "";
    public string MainTitleLabel = "";
    public ViewState TitlePattern02_State = ViewState.Invisible;
    public string TitleLabel = "";
    public ViewState NewIcon_State;
    public RvbToggleViewModel FavoriteButton = new();
    public TapAction? StorySelectButton;
    public ViewState Lock_State;
    public string ConditionDescription = "";
    public ViewState LockIcon_State;
    public TapAction? ReleaseButton;
    public ViewState ReleaseButton_State;

    public StorySelectPanelViewModel() { }

    /// <param name="onReleaseButton">None where stories can't be released.</param>
    public StorySelectPanelViewModel(StoryDetail story, Action<bool> onValueChange, Action? onReleaseButton)
    {
        ViewState Shown(Kind kind) => ViewStateUtil.IsVisible(story.StoryType == (int)kind);

        (MainStoryIcon_State, ExtraStoryIcon_State, LessonStoryIcon_State) = (Shown(Kind.Main), Shown(Kind.Extra), Shown(Kind.Lesson));
        (ClubStoryIcon_State, MiniTalkIcon_State, CardStoryIcon_State) = (Shown(Kind.Character), Shown(Kind.MiniTalk), Shown(Kind.Card));
        (EventMainStoryIcon_State, EventExtraStoryIcon_State, EventLessonStoryIcon_State) = (Shown(Kind.EventMain), Shown(Kind.EventExtra), Shown(Kind.EventLesson));
        (MainTitleLabel, HeadLineLabel) = StoryUtil.StoryTitle(story.StoryType, story.MstStoryId);
        NewIcon_State = ViewStateUtil.IsVisible(story.Status == (int)PanelState.New);
        Lock_State = ViewStateUtil.IsVisible(story.Status == (int)PanelState.Lock);
        ConditionDescription = story.ReleaseText;
        // Separate from Lock_State: a locked story that can't be released with notes, or a list
        // without a release action, shows the lock and its condition but no button.
        ReleaseState = ViewStateUtil.IsVisible(onReleaseButton is not null && story.CanReleaseWithNotes);
        ReleaseButton = () => onReleaseButton?.Invoke();
        FavoriteButton = new() { Init = story.Favorite, OnValueChange = onValueChange };
    }

    /// <summary>
    /// Moves the icon and the button together, so that one is not left showing without the other.
    /// </summary>
    public ViewState ReleaseState { set => LockIcon_State = ReleaseButton_State = value; }
}

/// <summary>Lists stories that can be opened and marked as favourites.</summary>
public abstract class StoryPanelsController<T, ARGS> : Controller<T, ARGS> where T : ViewModelBase where ARGS : class
{
    /// <param name="onRelease">None where stories can't be released.</param>
    protected StorySelectPanelViewModel _Panel(StoryDetail story, Action<AdvLinker>? play, Action? onRelease = null) => new(story, isOn => SetFavorite(story, isOn), onRelease)
    {
        StorySelectButton = () => play?.Invoke(new() { StoryType = story.StoryType, StoryId = story.MstStoryId, IsFavorite = story.Favorite }),
    };

    /// <summary>
    /// The request names the story but not the wanted state; isOn goes only into the local record,
    /// and only once the reply is there. The tap handler of _Panel reads story.Favorite when
    /// tapped, so a story opened later takes the new mark along.
    /// </summary>
    private void SetFavorite(StoryDetail story, bool isOn)
    {
        InputInterfaceBase.LockForNow();
        _Api(new StoryFavoritePost().Body(new() { StoryType = story.StoryType, StoryId = story.MstStoryId }), (_, _) => story.Favorite = isOn);
    }
}

/// <summary>The stories of one chapter, student, card or event, in up to two tabs.</summary>
public sealed class StorySelectContentController : StoryPanelsController<StorySelectContentViewModel, StorySelectContentLinkerModel>
{
    /// <summary>
    /// The view model, linker, kind and filters are kept between calls because the handlers of tabs
    /// and filters run long after _Action has returned and rebuild the list from them.
    /// </summary>
    private StorySelectContentViewModel _ViewModel = null!;
    private StorySelectContentLinkerModel _Linker = null!;
    private Kind _kind;
    private bool _isReleasedOnly, _isUnreadOnly;

    protected override void _Action(StorySelectContentViewModel viewModel, StorySelectContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        (_isReleasedOnly, _isUnreadOnly) = (false, false);
        viewModel.MainStorySelectTab_State = ViewStateUtil.IsVisible(_Linker.State == StoryType.MainStorySelect);
        viewModel.CharacterStorySelectTab_State = ViewStateUtil.IsVisible(_Linker.State == StoryType.CharacterStorySelect);
        viewModel.EventStorySelectTab_State = ViewStateUtil.IsVisible(_Linker.State == StoryType.EventStorySelect);
        // Wires the tabs and yields the kind to list first, which must be known before Show runs
        // below. An entry of any other sort has no tabs and lists card stories.
        _kind = _Linker.State switch
        {
            StoryType.MainStorySelect => SetTabs(viewModel.MainStoryButton, Kind.Main, viewModel.LessonStoryButton, Kind.Lesson),
            StoryType.CharacterStorySelect => SetTabs(viewModel.ClubStoryButton, Kind.Character, viewModel.MiniTalkStoryButton, Kind.MiniTalk),
            StoryType.EventStorySelect => SetTabs(viewModel.EventMainStoryButton, Kind.EventMain, viewModel.EventLessonStoryButton, Kind.EventLesson),
            _ => Kind.Card,
        };
        (viewModel.ReleasedCheckButton.Init, viewModel.UnreadCheckButton.Init) = (false, false);
        viewModel.ReleasedCheckButton.OnValueChange = isOn => Show(() => _isReleasedOnly = isOn);
        viewModel.UnreadCheckButton.OnValueChange = isOn => Show(() => _isUnreadOnly = isOn);
        Show();
    }

    /// <summary>
    /// Gives both tabs their first state and handler and returns the kind of the one that starts
    /// chosen. For a main entry with IsShowRightTab set, that is Kind.Lesson.
    /// </summary>
    private Kind SetTabs(TabViewModel first, Kind firstKind, TabViewModel second, Kind secondKind)
    {
        void Set(TabViewModel tab, Kind kind, bool isOn)
        {
            tab.Init = isOn;
            tab.OnValueChange = isChosen =>
            {
                // Changing tabs can report on both of them; acting only on the chosen one keeps
                // the tab being left from setting its own kind again.
                if (isChosen)
                    Show(() => _kind = kind);
            };
        }

        Set(first, firstKind, !_Linker.IsShowRightTab);
        Set(second, secondKind, _Linker.IsShowRightTab);
        return _Linker.IsShowRightTab ? secondKind : firstKind;
    }

    /// <summary>
    /// Makes the change before the rebuild, as Show reads the fields that the change sets.
    /// </summary>
    private void Show(Action change)
    {
        change();
        Show();
    }

    private void Show()
    {
        var isLessons = _kind == Kind.EventLesson;
        // A kind missing from the dictionary counts as an empty list. Of a locked, a new and a
        // read story, the released filter keeps the last two and the unread filter only the new
        // one; with both on, again only the new one is left.
        var stories = _Linker.StoryDetailDictionary.GetValueOrDefault((int)_kind, [])
            .Where(story => (!_isReleasedOnly || story.Status != (int)PanelState.Lock) && (!_isUnreadOnly || story.Status == (int)PanelState.New))
            .ToArray();
        _ViewModel.StorySelectScroll_State = ViewStateUtil.IsVisible(!isLessons);
        _ViewModel.EventLessonStorySelectScroll_State = ViewStateUtil.IsVisible(isLessons);
        // Also shown when stories exist but the filters leave none of them.
        _ViewModel.NoStoryContent_State = ViewStateUtil.IsVisible(stories.Length == 0);

        // A place to return to counts once.
        var position = Math.Max(0, _Linker.OverrideScrollPos);
        // Given 350, the first list stands at 350. The value is then -1, which Math.Max turns into
        // 0, so changing a tab or filter starts at the top. The linker itself is changed, so using
        // it again doesn't bring the old place back.
        _Linker.OverrideScrollPos = -1;
        if (isLessons)
        {
            _ViewModel.EventLessonStorySelectScroll.List = [.. stories.Select(Lesson)];
            _ViewModel.EventLessonStorySelectScroll.ScrollPositon = position;
        }
        else
        {
            _ViewModel.StorySelectScroll.List = [.. stories.Select(Story)];
            // The tutorial puts this scroll at 1 on every rebuild, whatever place was asked for;
            // the scroll of event lessons takes no notice of it.
            _ViewModel.StorySelectScroll.ScrollPositon = _Linker.IsTutorial ? 1 : position;
        }
    }

    /// <summary>
    /// The position is passed as a function, so it is read when the release button is tapped and
    /// not when the panel is built. The popup thus learns where the player has scrolled to.
    /// </summary>
    private StorySelectPanelViewModel Story(StoryDetail story) =>
        _Panel(story, _Linker.ShowPlayStoryPopup, Release(story, () => _ViewModel.StorySelectScroll.ScrollPositon));

    private EventLessonStorySelectPanelViewModel Lesson(StoryDetail story)
    {
        var panel = new EventLessonStorySelectPanelViewModel(story, Release(story, () => _ViewModel.EventLessonStorySelectScroll.ScrollPositon));
        // Set after the panel is made because the handler needs the panel itself. The new mark
        // goes when the motion calls back, not at the tap.
        panel.PlaySerifButton = () => _Linker.PlayEventLessonMotion?.Invoke(story, () => panel.NewIcon_State = ViewState.Invisible);
        return panel;
    }

    /// <returns>What the button does that releases a story; none where stories can't be released.</returns>
    private Action? Release(StoryDetail story, Func<float> position) =>
        _Linker.PopupActionData is { } popup ? () => popup.ShowStoryReleasePopup?.Invoke((Kind)story.StoryType, story.MstStoryId, position()) : null;
}

/*
 * Announces newly released stories in a popup and starts the chosen one, for several stories with
 * a list or for a single one. The base class holds the whole course: _Action prepares and shows
 * the first story, TellServer reports the release and learns of an earlier unread story, and Play
 * either starts or first asks about that one. The two controllers below decide whether there is a
 * voice choice, what stands beside the story and what the analytics receive. The chosen story is
 * shared through _Story, which only _Action and _ShowStory set.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Story;
using static Define.Story;
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Stories;

public sealed class StoryReleasePopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The event of the stories; 0 outside of events.</summary>
    public int EventId;

    /// <summary>The new stories, at least one.</summary>
    public StoryDetail[] StoryDetails = [];

    /// <summary>The player's name and gender in stories.</summary>
    public string AdvName = "";
    public int Gender;

    /// <summary>Where the story leads afterwards.</summary>
    public NextSceneData? NextSceneData;

    public bool IsTutorial;
    public TutorialRoot TutorialRoot;

    /// <summary>Read by the popup for a single story only.</summary>
    public bool ShowVoiceToggle;
}

/// <summary>What the popups for one and for several new stories have in common.</summary>
public abstract class StoryReleaseViewModelBase : PopupViewModelBase
{
    public ViewState StoryIcon_State = ViewState.Invisible, EventStoryIcon_State = ViewState.Invisible;
    public string StoryTitleLabel = "";
    public StoryReleaseSerifViewModel SerifPanel01 = new(), SerifPanel02 = new();
    public ViewState SerifPanel01_State, SerifPanel02_State;
    public ViewState Voice_State;
    public RvbToggleViewModel VoiceToggle = new();
    public ViewState DownloadSize_State;
    public string DownloadSizeLabel = "";
    public ViewState CautionVoiceDL_State = ViewState.Invisible;
    public TapAction? PlayButton;
    public DefaultCancelOkPopupController UnreadConfirmPopup = new();
    public AdvCommandCheckViewModel AdvCommandCheck = new();
    public HelpPopupController HelpPopup = new();
}

public sealed class StoryReleasePopupViewModel : StoryReleaseViewModelBase
{
    public RvbScrollViewModel<ReleaseMainStoryPanelViewModel> ReleaseStoryScroll = new();

    /// <summary>Stands in place of a list that would have nothing to choose.</summary>
    public ViewState Greeting_State;

    public ViewState ReleaseStoryScroll_State;
    public AnimModel? AnimModel;
}

public sealed class StoryReleasePopupChildViewModel : StoryReleaseViewModelBase
{
    public TapAction? SkipButton;
    public ViewState SkipButton_State = ViewState.Invisible;
}

/// <summary>Announces new stories with two lines from each, and leads straight into the one that the player chooses.</summary>
public abstract class StoryReleaseControllerBase<T> : PopupControllerBase<T, StoryReleasePopupLinkerModel>
    where T : StoryReleaseViewModelBase
{
    /// <summary>
    /// The first follows the toggle, the second the answer about the download size. ShowSize has to
    /// run after either changes.
    /// </summary>
    private bool _isVoiceOn, _needsDownload;

    /// <summary>The earliest story before the new ones that the player has not read; 0 for none.</summary>
    private int _unreadStoryId;

    protected T _ViewModel { get; private set; } = null!;

    protected StoryReleasePopupLinkerModel _Linker { get; private set; } = null!;

    /// <summary>
    /// The story now shown, which Play and the reports refer to.
    /// </summary>
    protected StoryDetail _Story { get; private set; } = null!;

    /// <summary>Whether the player may choose to hear the story.</summary>
    protected abstract bool _HasVoiceChoice { get; }

    /// <summary>
    /// The toggle starts switched on even for a story without a voice choice, so it counts only
    /// together with _HasVoiceChoice.
    /// </summary>
    private bool IsHeard => _isVoiceOn && _HasVoiceChoice;

    /// <summary>Shows whatever the popup has beside the story.</summary>
    protected virtual void _Prepare() { }

    /// <summary>
    /// Runs when the popup is answered through OnComplete, before the report and the caller's own
    /// callback.
    /// </summary>
    protected virtual void _OnClosed() { }

    /// <summary>What the analytics are told.</summary>
    protected abstract Kpi.StoryReleasePopup _Report(Kpi.StoryReleasePopup report);

    protected sealed override void _Action(T viewModel, StoryReleasePopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _Story) = (viewModel, args!, args!.StoryDetails[0]);
        (_isVoiceOn, _needsDownload, _unreadStoryId) = (true, false, 0);
        // If the first story has no usable release data, the popup answers 0 at once. Nothing is
        // shown, sent or reported, as OnComplete has not been wrapped yet.
        if (new StoryUtil.ReleaseStoryData(_Story.MstStoryId, _Story.StoryType).IsError)
        {
            args.OnComplete(0);
            return;
        }
        viewModel.VoiceToggle = new()
        {
            Init = true,
            OnValueChange = isOn =>
            {
                _isVoiceOn = isOn;
                ShowSize();
            },
        };
        // Comes before _ShowStory and may already use _Linker, _Story and _ViewModel.
        _Prepare();
        _ShowStory(_Story);

        // Kept in a local because args.OnComplete is replaced next; calling the property from
        // inside the new callback would make it call itself.
        var onComplete = args.OnComplete;
        args.OnComplete = answer =>
        {
            _OnClosed();
            // Closing the popup counts as not reading. Starting the story and going to the list
            // send their own reports.
            Report(isRead: false);
            onComplete(answer);
        };
        viewModel.PlayButton = Play;
        _ShowPopup(viewModel, args, TellServer);
    }

    /// <summary>Shows a story with the lines that announce it.</summary>
    protected void _ShowStory(StoryDetail story)
    {
        // Must come first, since _HasVoiceChoice may depend on the story.
        _Story = story;
        var data = new StoryUtil.ReleaseStoryData(story.MstStoryId, story.StoryType);
        // A story that is neither Main nor EventMain shows neither icon.
        _ViewModel.StoryIcon_State = ViewStateUtil.IsVisible(story.StoryType == (int)StoryType.Main);
        _ViewModel.EventStoryIcon_State = ViewStateUtil.IsVisible(story.StoryType == (int)StoryType.EventMain);
        _ViewModel.StoryTitleLabel = StoryUtil.StoryTitle(story.StoryType, story.MstStoryId).Title;

        // Either line may be missing; its panel then gets an empty model and is hidden.
        var (first, second) = (StoryReleaseSerifViewModel.First(data), StoryReleaseSerifViewModel.Second(data));
        (_ViewModel.SerifPanel01, _ViewModel.SerifPanel02) = (first ?? new(), second ?? new());
        (_ViewModel.SerifPanel01_State, _ViewModel.SerifPanel02_State) = (ViewStateUtil.IsVisible(first is not null), ViewStateUtil.IsVisible(second is not null));

        _ViewModel.Voice_State = _ViewModel.CautionVoiceDL_State = ViewStateUtil.IsVisible(_HasVoiceChoice);
        // Forgets the size of the story shown before, so that it isn't displayed while the new one
        // is being asked for.
        _needsDownload = false;
        ShowSize();
        if (!_HasVoiceChoice)
            return;
        StoryVoices.AskForSize(story.StoryType, story.MstStoryId, size =>
        {
            // The answer may arrive after the player has chosen another story, and is then
            // dropped. Otherwise a size of 12 gives "12 MB", and 0 means that nothing has to be
            // downloaded.
            if (_Story != story)
                return;
            (_needsDownload, _ViewModel.DownloadSizeLabel) = (size > 0, $"{size} MB");
            ShowSize();
        });
    }

    /// <summary>
    /// The size is of interest only if the voice will be heard and something is still to be
    /// downloaded.
    /// </summary>
    private void ShowSize() => _ViewModel.DownloadSize_State = ViewStateUtil.IsVisible(IsHeard && _needsDownload);

    /// <summary>
    /// Sends all the new stories, not just the chosen one. Until the answer comes _unreadStoryId
    /// stays 0, and Play starts without asking.
    /// </summary>
    private void TellServer() => _Api(new MainStoryReleasePopupDisplayedPost().Body(new() { main_story_datas = _Linker.StoryDetails, event_id = _Linker.EventId }), (answer, _) =>
    {
        _unreadStoryId = answer.UnreadStoryId;
    });

    private void Play()
    {
        var (type, id) = (_Story.StoryType, _Story.MstStoryId);
        var story = new AdvLinker
        {
            FirstName = _Linker.AdvName,
            Gender = _Linker.Gender,
            StoryId = id,
            StoryType = type,
            AdvId = StoryUtil.GetAdvId(type, id),
            IsFavorite = _Story.Favorite,
            IsVoiceDownload = IsHeard,
            IsTutorial = _Linker.IsTutorial,
            TutorialRoot = _Linker.TutorialRoot,
            IsSave = true,
            PlaySituation = PlaySituation.ReleasePu,
            NextSceneData = _Linker.NextSceneData,
        };
        // Asks only about a story outside this release. With 11 and 12 new, an unread 9 brings up
        // the question, while an unread 11 starts the chosen story at once. The tutorial never
        // asks.
        if (_Linker.IsTutorial || _unreadStoryId == 0 || _Linker.StoryDetails.Any(released => released.MstStoryId == _unreadStoryId))
        {
            Start(story);
            return;
        }
        _ViewModel.UnreadConfirmPopup.ActionArgs = new()
        {
            OnComplete = answer =>
            {
                // Ok reads the chosen story all the same; any other answer leads to the unread
                // one.
                if (answer == (int)DefaultCancelOkPopupViewModel.PopupState.Ok)
                    Start(story);
                else
                    OpenList();
            },
        };
    }

    /// <summary>Leads to the story that should be read first.</summary>
    private void OpenList()
    {
        // The kind of the chosen story decides in which table the unread id is looked up, and so
        // whether the list opens at an event or a chapter. Everything but EventMain is treated as
        // a main story.
        var (state, target) = (StoryType)_Story.StoryType == StoryType.EventMain
            ? (StoryListDefine.StoryType.EventStorySelect, MasterUtil.Get<MstEventMainStories>(_unreadStoryId).eventId)
            : (StoryListDefine.StoryType.MainStorySelect, MasterUtil.Get<MstMainStories>(_unreadStoryId).mstChapterId);
        Report(isRead: false);
        _ChangeScene(R.Scenes.Main, new MainLinker
        {
            ContentId = (int)SceneDefine.ContentId.StoryList,
            ContentLinker = new StoryListContentLinkerModel { State = state, TargetId = target },
        });
    }

    /// <summary>
    /// The steps inside run only when ForceAutoHelp calls back, so neither the lock nor the report
    /// happens before that.
    /// </summary>
    private void Start(AdvLinker story) => ForceAutoHelp.Explain(story, _ViewModel.AdvCommandCheck, _ViewModel.HelpPopup, () =>
    {
        // Toasts would lie over the story; it lets them go on at its end.
        ToastViewModel.Lock = true;
        Report(isRead: true);
        _ChangeScene(R.Scenes.Adv, story);
    });

    /// <summary>
    /// In both fields 1 stands for yes and 2 for no: a story started without voice sends
    /// read_select 1 and voice_select 2.
    /// </summary>
    private void Report(bool isRead) => KpiEvents.Send("story_release_popup", () => _Report(new() { read_select = isRead ? 1 : 2, voice_select = IsHeard ? 1 : 2 }));
}

public sealed class StoryReleasePopupController : StoryReleaseControllerBase<StoryReleasePopupViewModel>
{
    private const string SERIF_ANIMATION_KEY = "MainStoryReleaseSerifIn";

    /// <summary>
    /// Follows the story shown, so choosing another row can make the voice toggle appear or vanish.
    /// </summary>
    protected override bool _HasVoiceChoice => _Story.StoryType == (int)StoryType.Main;

    protected override Kpi.StoryReleasePopup _Report(Kpi.StoryReleasePopup report)
    {
        (report.story_type, report.story_id) = (_Story.StoryType, _Story.MstStoryId);
        return report;
    }

    /// <summary>
    /// Builds a row for each story and marks the first, which is the one _Action has put into
    /// _Story. A single story gets the greeting instead of the list.
    /// </summary>
    protected override void _Prepare()
    {
        _ViewModel.ReleaseStoryScroll.ScrollPositon = 0;
        _ViewModel.ReleaseStoryScroll.List = [.. _Linker.StoryDetails.Select(Row)];
        Mark(_ViewModel.ReleaseStoryScroll.List[0], isChosen: true);
        var hasChoice = _Linker.StoryDetails.Length > 1;
        (_ViewModel.ReleaseStoryScroll_State, _ViewModel.Greeting_State) = (ViewStateUtil.IsVisible(hasChoice), ViewStateUtil.IsVisible(!hasChoice));
    }

    private ReleaseMainStoryPanelViewModel Row(StoryDetail story)
    {
        var title = StoryUtil.StoryTitle(story.StoryType, story.MstStoryId);
        var row = new ReleaseMainStoryPanelViewModel { InputMask_State = ViewState.Invisible };
        row.OnStoryTitleLabel = row.OffStoryTitleLabel = $"{title.SubTitle}\n{title.Title}";
        row.SelectButton.OnValueChange = isOn =>
        {
            // Ignores a row being switched off, and the row already chosen, so that only a real
            // change reaches Choose.
            if (isOn && _Story != story)
                Choose(row, story);
        };
        return row;
    }

    private void Choose(ReleaseMainStoryPanelViewModel row, StoryDetail story)
    {
        // The rows don't know of each other, so each is set here to keep exactly one chosen.
        foreach (var other in _ViewModel.ReleaseStoryScroll.List)
            Mark(other, other == row);
        // Held until the animation completes, so that no second choice can come in between.
        _Input.Lock = true;
        _ViewModel.SerifPanel01_State = _ViewModel.SerifPanel02_State = ViewState.Invisible;
        // The old lines are hidden first, and the story is exchanged as the animation starts.
        // _ShowStory then makes visible again those lines that the new story has.
        _ViewModel.AnimModel = new AnimModel().Add(SERIF_ANIMATION_KEY, onStart: () =>
        {
            _ShowStory(story);
            return true;
        }).OnComplete(() => _Input.Lock = false);
    }

    /// <summary>
    /// The mask lies over the chosen row only, which leaves the others open to taps.
    /// </summary>
    private static void Mark(ReleaseMainStoryPanelViewModel row, bool isChosen) =>
        (row.SelectButton.Init, row.InputMask_State) = (isChosen, ViewStateUtil.IsVisible(isChosen));
}

/// <summary>Announces a single story.</summary>
public sealed class StoryReleasePopupChildController : StoryReleaseControllerBase<StoryReleasePopupChildViewModel>
{
    /// <summary>
    /// Fixed by the caller for the whole popup, whatever the kind of story.
    /// </summary>
    protected override bool _HasVoiceChoice => _Linker.ShowVoiceToggle;

    /// <summary>
    /// Adds no story type or id, so just the read and voice choices set by the base are sent.
    /// </summary>
    protected override Kpi.StoryReleasePopup _Report(Kpi.StoryReleasePopup report) => report;

    protected override void _OnClosed() => _ViewModel.SkipButton_State = ViewState.Invisible;
}

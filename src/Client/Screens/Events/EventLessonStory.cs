/*
 * Plays an event's lessons one after another and shows a lesson's entry in the story lists. The
 * controller runs a queue of steps: it reports the lessons as read and loads the figures, blurs
 * the background, plays each line with a tap to go on, and then shows the rewards. A small figure
 * can come on first, which adds steps at the front and in the middle. Rewards arrive with the
 * report but are held until the last line is over, and the end of the queue unloads what was
 * loaded and releases the input.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Ui.Texts;
using static Clubroom.Client.Story.StoryListDefine;

namespace Clubroom.Client.Screens.Events;

public sealed class EventLessonStoryContentLinkerModel
{
    public MstEventChapterStories[] Stories = [];

    /// <summary>The first student comes on as a small figure before the lines.</summary>
    public bool IsShowSdMotion = true;

    public Action? OnComplete;
}

public sealed class EventLessonStoryContentViewModel : ViewModelBase
{
    public SpineViewModel SpineCharacter = new();
    public AnimModel? SdAnimModel;
    public AnimModel? MainAnimModel;
    public StandCharaViewModel StandChara = new();
    public SceneObject? SerifLabel;
    public TapAction? ScreenTap;
    public ViewState ScreenTap_State = ViewState.Invisible;
    public BlurImageViewModel BlurImage = new();
    public StoryRewardPopupController StoryRewardPopup = new();

    [Optional]
    public HeaderController Header = new();
}

/// <summary>Plays the lessons of an event, a line each, and hands over what reading them has brought.</summary>
public sealed class EventLessonStoryContentController : Controller<EventLessonStoryContentViewModel, EventLessonStoryContentLinkerModel>
{
    /// <summary>How many steps each character takes.</summary>
    private const float SERIF_FEED_DELAY_TIME = 5;

    private const string
        ANIMATION_SD_IN = "event_lesson_sd_in", ANIMATION_SD_OUT = "event_lesson_sd_out", ANIMATION_MAIN_IN = "event_lesson_in", ANIMATION_MAIN_OUT = "event_lesson_out",
        BackKey = "EventLesson";

    /// <summary>
    /// Filled by LoadStudents and emptied at the end of the queue, so every path loaded there is
    /// unloaded again.
    /// </summary>
    private readonly List<string> _LoadAssetPaths = [];
    private EventLessonStoryContentViewModel _ViewModel = null!;
    private RubyText _RubyText = null!;

    protected override void _Action(EventLessonStoryContentViewModel viewModel, EventLessonStoryContentLinkerModel? args)
    {
        // Without lessons there is nothing to report or play, and the caller is told at once. This
        // comes before the input lock and the back key are taken, and before Stories[0] is read.
        if (args!.Stories.Length == 0)
        {
            args.OnComplete?.Invoke();
            return;
        }
        (_ViewModel, _RubyText) = (viewModel, viewModel.SerifLabel?.Get<RubyText>() ?? throw new InvalidOperationException("セリフオブジェクトが取得できませんでした"));
        _Input.Lock = true;
        // A null handler keeps the back key from acting while the lines play;
        // _ContinuousPlayMotion pops it after the last one.
        _OSEvent.AndroidBackKey.Push(null, BackKey);
        // Shared by two steps: Report replaces the array when the answer arrives, and the last
        // step reads it only when it runs, so it sees the new value.
        Item[] rewards = [];
        SrvnQueue.Action[] steps =
        [
            done => SrvnTask.Start([then => Report(args.Stories, items => rewards = items, then), then => LoadStudents(args.Stories, then)], done),
            ShowBlur,
            .. args.IsShowSdMotion ? [done => Play(model => viewModel.SdAnimModel = model, ANIMATION_SD_IN, done)] : Array.Empty<SrvnQueue.Action>(),
            done =>
            {
                // No callback is passed, so the first line starts while the small figure is still
                // leaving.
                if (args.IsShowSdMotion)
                    Play(model => viewModel.SdAnimModel = model, ANIMATION_SD_OUT, null);
                _ContinuousPlayMotion(0, args.Stories, done);
            },
            done => HandOver(rewards, done),
        ];
        // Loading the figure goes to the very front, so it is ready before its entry clip. With
        // the figure the queue has six steps, without it four.
        SrvnQueue.Start(new(args.IsShowSdMotion ? steps.Prepend(done => LoadFigure(args.Stories[0], done)) : steps), () =>
        {
            viewModel.BlurImage.Hide();
            foreach (var path in _LoadAssetPaths)
                AssetManager.Unload(path);
            _LoadAssetPaths.Clear();
            _Input.Lock = false;
            args.OnComplete?.Invoke();
            _ActionEnd();
        });
    }

    /// <summary>
    /// Uses the first lesson's student and costume; the step ends when the figure reports that it
    /// has loaded.
    /// </summary>
    private void LoadFigure(MstEventChapterStories first, Action done)
    {
        var figure = _ViewModel.SpineCharacter;
        figure.AtlasPathList = [Rpath.SpineCostumeSet(first.mstCharacterId, first.sdCostumeId, Util.Character.GetDefaultSdInstrumentId(first.mstCharacterId))];
        figure.AnimationPathList = [Rpath.SpineCharacterCommonAnimation()];
        figure.OnEndLoad = done;
    }

    /// <summary>
    /// Sends all lesson ids in one request, before any line is shown. The step ends after the
    /// answer has been kept, but done is called right after the money update is requested, not from
    /// its callback.
    /// </summary>
    private void Report(MstEventChapterStories[] stories, Action<Item[]> keep, Action done) =>
        _Api(new StoryEventLessonReadPost().Body(new() { StoryIds = [.. stories.Select(story => story.id)] }), (answer, _) =>
        {
            keep(answer.RewardItemList);
            VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => _ViewModel.Header.ActionArgs = new() { OnlyRefreshVirtualMoneyData = true });
            done();
        });

    private void LoadStudents(MstEventChapterStories[] stories, Action done)
    {
        _LoadAssetPaths.AddRange(stories.Select(story => Rpath.StandChara(story.mstCharacterId, story.standCostumeId)));
        AssetManager.LoadList(_LoadAssetPaths, true, done);
    }

    private void ShowBlur(Action done)
    {
        _ViewModel.BlurImage.OnComplete = done;
        _ViewModel.BlurImage.Show();
    }

    /// <summary>
    /// Goes through the lessons by calling itself from each line's callback. With two lessons it
    /// runs with index 0, 1 and 2, and the last call finds no lesson, frees the back key and ends
    /// the step before any reward popup opens.
    /// </summary>
    private void _ContinuousPlayMotion(int index, MstEventChapterStories[] stories, Action onComplete)
    {
        if (index < stories.Length)
        {
            _PlaySerifMotion(stories[index], () => _ContinuousPlayMotion(index + 1, stories, onComplete));
            return;
        }
        _OSEvent.AndroidBackKey.Pop(BackKey);
        onComplete();
    }

    /// <summary>
    /// Plays one line: entry clip, text feed, then the closing clip on a tap. Text and tap area are
    /// reset first, so nothing of the previous line shows or reacts during the entry clip.
    /// </summary>
    private void _PlaySerifMotion(MstEventChapterStories story, Action onComplete)
    {
        _RubyText.Text = "";
        _ViewModel.ScreenTap_State = ViewState.Invisible;
        (_ViewModel.StandChara.AssetPath, _ViewModel.StandChara.MstCharaId, _ViewModel.StandChara.FaceId) =
            (Rpath.StandChara(story.mstCharacterId, story.standCostumeId), story.mstCharacterId, (Define.Character.FaceType)story.faceId);
        Play(model => _ViewModel.MainAnimModel = model, ANIMATION_MAIN_IN, () =>
        {
            // Decides what a tap means. While the text is still feeding, a tap completes it and
            // sets the flag itself; the next tap leaves. If the feed ends alone, the first tap
            // already leaves.
            var isFedOut = false;
            _RubyText.Text = story.serif ?? "";
            _RubyText.PlayFeed(0, _RubyText.Text.Length - 1, SERIF_FEED_DELAY_TIME, () => isFedOut = true);
            _ViewModel.ScreenTap = () =>
            {
                if (!isFedOut)
                {
                    _RubyText.Skip();
                    isFedOut = true;
                    return;
                }
                // Hidden before the closing clip so that another tap can't start it, and its
                // callback, a second time.
                _ViewModel.ScreenTap_State = ViewState.Invisible;
                Play(model => _ViewModel.MainAnimModel = model, ANIMATION_MAIN_OUT, onComplete);
            };
            _ViewModel.ScreenTap_State = ViewState.Normal;
            _Input.Lock = false;
        });
    }

    /// <summary>
    /// Ends the step at once without rewards; otherwise setting ActionArgs opens the popup, and the
    /// queue waits for its OnComplete.
    /// </summary>
    private void HandOver(Item[] rewards, Action done)
    {
        if (rewards.Length == 0)
        {
            done();
            return;
        }
        _ViewModel.StoryRewardPopup.ActionArgs = new() { ItemList = rewards, OnComplete = _ => done() };
    }

    /// <summary>
    /// The caller chooses which animation slot receives the model, the small figure's or the main
    /// one; done may be null when nothing waits for the clip.
    /// </summary>
    private static void Play(Action<AnimModel> show, string key, Action? done) => show(new AnimModel().Add(key).OnComplete(() => done?.Invoke()));
}

/// <summary>A lesson of an event in the story lists: who says it, and what.</summary>
public sealed class EventLessonStorySelectPanelViewModel : ViewModelBase
{
    public string CharacterLabel = "";
    public TapAction? PlaySerifButton;
    public ViewState PlaySerifButton_State;
    public string SerifLabel = "";
    public ViewState SerifLabel_State;
    public ViewState NewIcon_State;
    public ViewState Lock_State;
    public ViewState UnLock_State;
    public string ConditionLabel = "";
    public string LockCharacterLabel = "";
    public ViewState LockIcon_State;
    public TapAction? ReleaseButton;
    public ViewState ReleaseButton_State;

    public EventLessonStorySelectPanelViewModel() { }

    /// <param name="onReleaseButton">None where stories can't be released.</param>
    public EventLessonStorySelectPanelViewModel(StoryDetail story, Action? onReleaseButton)
    {
        var lesson = MasterUtil.Get<MstEventChapterStories>(story.MstStoryId);
        CharacterLabel = LockCharacterLabel = MasterUtil.Get<MstCharacters>(lesson.mstCharacterId).name ?? "";
        (SerifLabel, ConditionLabel) = (lesson.serif ?? "", story.ReleaseText);
        NewIcon_State = ViewStateUtil.IsVisible(story.Status == (int)PanelState.New);
        LockState = ViewStateUtil.IsVisible(story.Status == (int)PanelState.Lock);
        // Releasing needs both a handler from the caller and a story that can be released with
        // notes; without either, the icon and the button stay hidden.
        ReleaseState = ViewStateUtil.IsVisible(onReleaseButton is not null && story.CanReleaseWithNotes);
        ReleaseButton = () => onReleaseButton?.Invoke();
    }

    /// <summary>
    /// Set this rather than the two fields, as it keeps them opposite: Normal for the locked part
    /// hides the unlocked one, and any other value shows it.
    /// </summary>
    public ViewState LockState
    {
        get => Lock_State;
        set => (Lock_State, UnLock_State) = (value, ViewStateUtil.IsVisible(value != ViewState.Normal));
    }

    /// <summary>
    /// Write-only, and keeps the lock icon and the release button in the same state.
    /// </summary>
    public ViewState ReleaseState { set => LockIcon_State = ReleaseButton_State = value; }
}

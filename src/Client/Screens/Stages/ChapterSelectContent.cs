/*
 * Shows the chapters of the main story as panels in a scrolling list and leads from a tapped panel
 * to the stages of that chapter. The controller first sees to it that the linker holds the chapter
 * data, given by the caller or fetched from the server, and only then fills the view. The linker,
 * the view model and the sort settings are kept in fields, because the list is also redrawn from a
 * callback when its order is chosen. Once the content is shown, a greeting is played and a queue
 * opens the waiting popups in turn; leaving stops that queue.
 */
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Ui.Sorting;
using static Define.SortFilter;
using static Define.TutorialDefine;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Stages;

/// <summary>What the choice of chapters is opened with.</summary>
public sealed class ChapterSelectContentLinkerModel : MainContentLinkerBase
{
    /// <summary>
    /// Null makes the controller fetch the data and store the answer here, so opening the content
    /// with a filled linker sends no request.
    /// </summary>
    public ChapterSelectContents? ApiData;
}

public sealed class ChapterSelectContentViewModel : StageContentViewModelBase
{
    public RvbScrollViewModel<ChapterPanelViewModel> ChapterSelectScroll = new();
    public SoundViewModel Voice = new();
    public StoryRestartPopupController StoryRestartPopup = new();
    public ReleaseStagePopupController ReleaseStagePopup = new();
    public ReleaseAlbumPopupController ReleaseAlbumPopup = new();
    public SPReviewPopupContentController SpReviewPopupContent = new();
}

/// <summary>A chapter: what has been reached there or, while it is locked, what opens it.</summary>
public sealed class ChapterPanelViewModel : ViewModelBase
{
    public ViewState Normal_State, Lock_State;
    public ViewState ConcertAlignmentContent, ConcertAlignmentIcon01, ConcertAlignmentIcon02, ConcertAlignmentIcon03;
    public Asset? ChapterThumbnail;
    public string ChapterNumber = "", ChapterTitle = "", NowAchieveCount = "", MaxAchieveCount = "";
    public TapAction? ChapterButton;
    public RvbMeterViewModel ProgressMeter = new();
    public string ProgressLabel = "";
    public ViewState LatestChapter_State, NewIcon_State, ClearIcon_State, CompleteIcon_State;
    public string ConditionDescription = "";

    /// <summary>
    /// The server's Status is cast straight to this enum, so the numbers must stay as they are.
    /// ShowChapters also tests for Lock as a plain 0.
    /// </summary>
    public enum ChapterPanelState { Lock = 0, New = 1, Release = 2, Clear = 3, Complete = 4 }

    public ChapterPanelViewModel()
    {
    }

    public ChapterPanelViewModel(ChapterData data, bool isTutorial)
    {
        var chapter = MasterUtil.Get<MstChapters>(data.ChapterId);
        // The cast isn't checked. Release, like a number outside the enum, shows the normal panel
        // without a New, Clear or Complete icon.
        var (element, state) = (ElementOf(data.ChapterId), (ChapterPanelState)data.Status);
        Normal_State = ViewStateUtil.IsVisible(state is not ChapterPanelState.Lock);
        Lock_State = ViewStateUtil.IsVisible(state is ChapterPanelState.Lock);
        ChapterThumbnail = Rpath.ChapterSelectThumbnail(chapter.stillId);
        (ChapterNumber, ChapterTitle, ConditionDescription) = (chapter.title ?? "", chapter.name ?? "", chapter.releaseText ?? "");
        ConcertAlignmentContent = ViewStateUtil.IsVisible(element != 0);
        // The icons are reached by name with a two-digit number, so element 2 shows
        // ConcertAlignmentIcon02 and hides the others. Renaming these fields breaks the loop
        // without a compile error.
        for (var n = 1; n <= this.Count("ConcertAlignmentIcon"); n++)
            this[$"ConcertAlignmentIcon{n:00}"] = ViewStateUtil.IsVisible(n == element);
        (NowAchieveCount, MaxAchieveCount) = ($"{data.CurrentAchieveNum}", $"{data.MaxAchieveNum}");
        ProgressLabel = $"{data.ProgressNum}%";
        // ProgressNum is a percentage: 45 writes "45%" and sets the meter to 45 on its scale of 0
        // to 100.
        ProgressMeter = new() { Size = [0, 100], InitValue = data.ProgressNum };
        LatestChapter_State = ViewStateUtil.IsVisible(data.IsLatestChapter && !isTutorial);
        NewIcon_State = ViewStateUtil.IsVisible(state is ChapterPanelState.New);
        ClearIcon_State = ViewStateUtil.IsVisible(state is ChapterPanelState.Clear);
        CompleteIcon_State = ViewStateUtil.IsVisible(state is ChapterPanelState.Complete);
    }

    /// <summary>The attribute of the chapter's concert; 0 without one.</summary>
    private static int ElementOf(int chapterId) =>
        Array.Find(MasterUtil.GetTable<MstConcerts>(), concert => concert.mstChapterId == chapterId)?.element ?? 0;
}

/// <summary>The chapters of the main story, from which the player goes to their stages.</summary>
public sealed class ChapterSelectContentController : MainContentControllerBase<ChapterSelectContentViewModel, ChapterSelectContentLinkerModel>
{
    private const int BGM_ID = 4, Background = 10004;

    /// <summary>With fewer chapters than this there is nothing to scroll.</summary>
    private const int SHOW_SCROLL_PANEL_NUM = 3;

    /// <summary>The voice with which the student of the home greets the player at the club.</summary>
    private const int Greeting = 87;

    private ChapterSelectContentViewModel _ViewModel = null!;
    private ChapterSelectContentLinkerModel _Linker = null!;
    private SortFilterData _SortData = null!;
    /// <summary>
    /// Null until the content has been shown, so whoever leaves earlier has no queue to stop.
    /// </summary>
    private SrvnQueue.Operator? _news;

    /// <summary>
    /// Both paths must end in onComplete, and ApiData must be set before it, since _OnAction reads
    /// the data without a null check. The background is set first, so it doesn't wait for the
    /// answer.
    /// </summary>
    protected override void _OnBeforeActionApi(ChapterSelectContentLinkerModel linker, Action onComplete)
    {
        _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.BackGround(Background) });
        if (linker.ApiData is not null)
        {
            onComplete();
            return;
        }
        _Api(new ChapterSelectGet(), (answer, _) =>
        {
            linker.ApiData = answer;
            // Only a fresh answer updates the header here; with data from the caller this step is
            // skipped.
            HeaderInfo.SetData(answer.HeaderData);
            onComplete();
        });
    }

    protected override void _OnAction(ChapterSelectContentViewModel viewModel, ChapterSelectContentLinkerModel linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker);
        var data = linker.ApiData!;
        _SetBgm?.Invoke(BGM_ID);
        viewModel.TutorialContent.ActionArgs = new()
        {
            TutorialType = TutorialType.ChapterSelect,
            IsTutorial = linker.IsTutorial,
            TutorialRoot = linker.TutorialRoot,
        };
        // In the tutorial the back button gets an action that does nothing, so the player can't
        // leave the guided path with it.
        _ShowHeader(viewModel.Header, linker.IsTutorial ? new() { BackButtonAction = () => { } } : null);

        // The settings must be in the field before ShowChapters runs, because it sorts by them.
        // ShowOrder takes the same method as a callback, and the call below fills the list for the
        // first time.
        _SortData = viewModel.ShowOrder(ContentKeys.ChapterSelect, ShowChapters);
        ShowChapters();
        viewModel.ShowCampaigns(data.CampaignIcons);
        _ShowContent(viewModel, "chapter_select_fade_in", () =>
        {
            if (!linker.IsTutorial)
                Greet(data.MypageCharacterId);
            InputInterfaceBase.LockForNow();
            // The operator is kept so that _OnEnd can stop popups that are still waiting.
            _news = SrvnQueue.Start(new(News(data)));
            viewModel.TutorialContent.SetTutorialNext();
        });
    }

    protected override void _OnEnd(ChapterSelectContentViewModel viewModel, ChapterSelectContentLinkerModel linker, Action onEnd)
    {
        _news?.Stop();
        // The end is reported by the fade-out's completion, so what follows waits for the
        // animation.
        viewModel.FadeAnimation = new AnimModel().Add("chapter_select_fade_out").OnComplete(onEnd);
        viewModel.TutorialContent.StopTutorial();
    }

    /// <summary>The list begins at the chapter that the player chose last.</summary>
    private void ShowChapters()
    {
        var data = _Linker.ApiData!;
        // The spread makes a new array, so sorting leaves the order in ApiData as it came.
        var chapters = SortFilterUtil.Exec(_SortData, [.. data.ChapterDataArray]);
        // A locked chapter has no tap action. The others open the stage selection and pass the
        // tutorial's state on, so that it can continue there.
        _ViewModel.ChapterSelectScroll.List = Array.ConvertAll(chapters, chapter => new ChapterPanelViewModel(chapter, _Linker.IsTutorial)
        {
            ChapterButton = chapter.Status == 0 ? null : () => _ChangeContent?.Invoke((int)ContentId.StageSelect, new StageSelectContentLinkerModel
            {
                MstChapterId = chapter.ChapterId,
                IsTutorial = _Linker.IsTutorial,
                TutorialRoot = _Linker.TutorialRoot,
            }, false),
        });
        // This also guards the division below: with two chapters, last would be 0.
        if (chapters.Length < SHOW_SCROLL_PANEL_NUM)
            return;
        var last = chapters.Length - 2;
        // The index is looked up in the sorted list, so the same chapter may lie elsewhere after a
        // new order. A chapter that isn't found gives -1, which is raised to 0, the start of the
        // list.
        var chosen = Math.Max(0, Array.FindIndex(chapters, chapter => chapter.ChapterId == data.BeforeSelectChapterId));
        // The position runs from 0 to 1. With 6 chapters last is 4: index 2 gives 0.5, while index
        // 5 is cut to 4 and gives 1.
        _ViewModel.ChapterSelectScroll.ScrollPositon = Math.Min(chosen, last) / (float)last;
    }

    private void Greet(int characterId)
    {
        _ViewModel.Voice.LoadPath = Rpath.Voice(characterId, Greeting);
        _ViewModel.Voice.Type = SoundManager.Types.Voice;
        _ViewModel.Voice.State = SoundModel.States.Play;
    }

    /// <summary>What waits for the player here, one popup after another.</summary>
    private IEnumerable<SrvnQueue.Action> News(ChapterSelectContents data)
    {
        // Being an iterator, this checks each condition only when the queue asks for the next
        // step. A step has to call next, or the queue stays where it is. The flag counts as false
        // when nothing is stored locally.
        if (_LocalData.Load(LocalDataKeys.AdvIsRestart, false))
        {
            yield return next => _ViewModel.StoryRestartPopup.ActionArgs = new()
            {
                AdvName = data.AdvName,
                Gender = data.Gender,
                NextScene = new(R.Scenes.Main, new MainLinker { ContentId = (int)ContentId.ChapterSelect }),
                OnComplete = _ => next(),
            };
        }
        if (data.IsChapterRelease)
            yield return next => _ViewModel.ReleaseStagePopup.ActionArgs = new() { ReleaseChapter = data.ReleaseChapterId, OnComplete = _ => next() };
        if (data.IsStoryRelease)
            yield return next => _ViewModel.ReleaseStoryListPopup.ActionArgs = new() { ReleaseStoryList = data.ReleaseStoryList, OnComplete = _ => next() };
        if (data.IsAlbumRelease)
        {
            yield return next => _ViewModel.ReleaseAlbumPopup.ActionArgs = new()
            {
                ChapterId = data.ReleaseAlbumChapterId,
                OnComplete = answer =>
                {
                    // Ok goes to the album and doesn't call next, so the remaining popups are not
                    // shown on that path. Any other answer continues the queue.
                    if (answer == (int)ReleaseAlbumPopupViewModel.PopupState.Ok)
                        _ChangeContent?.Invoke((int)ContentId.MainStoryAlbum, new MainStoryAlbumContentLinkerModel { Origin = ContentId.ChapterSelect }, false);
                    else
                        next();
                },
            };
        }
        if (data.ShowSPReview)
        {
            yield return next =>
            {
                // The flag is cleared in the linker's own data, so the same data won't ask for
                // this popup again. Unlike the steps above, this one calls next at once instead of
                // waiting for the popup to close.
                data.ShowSPReview = false;
                _ViewModel.SpReviewPopupContent.ActionArgs = new();
                next();
            };
        }
    }
}

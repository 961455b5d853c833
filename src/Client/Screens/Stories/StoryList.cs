/*
 * Runs the story screen, where one of four parts stands at a time: the shelf, a category, a
 * selection within it, or pages of favourites or search results. The stories, and pages if the
 * screen opens with them, are fetched onto the linker first; _OnAction then takes them into fields
 * and ShowFirst picks the part. Parts report choices through callbacks, and moving between parts
 * goes through FadeOut, Show and FadeIn. Each part shown replaces _BackAction, while _SceneState
 * and _TargetId remember where a played story must return.
 */
using Clubroom.Client.Screens.Shop;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Screens.Title.Tutorial;
using Clubroom.Client.Story;
using Clubroom.Client.Ui.Sorting;
using static Clubroom.Client.Story.StoryListDefine;
using static Define.TutorialDefine;
using Kind = Define.Story.StoryType;

namespace Clubroom.Client.Screens.Stories;

public sealed class StoryListContentViewModel : MainContentViewModelBase
{
    public StoryListTopContentController StoryListTopContent = new();
    public ViewState StoryListTopContent_State;
    public CategoryContentController CategoryContent = new();
    public ViewState CategoryContent_State;
    public StoryContentController StoryContentController = new();
    public ViewState StoryContentController_State;
    public PagerStoryContentController PagerStoryContent = new();
    public ViewState PagerStoryContent_State;
    public StorySerchPopupController StorySerchPopup = new();
    public VoicePlayPopupController VoicePlayPopup = new();
    public StoryRestartPopupController StoryRestartPopup = new();
    public StoryReleaseExecPopupController StoryReleaseExecPopup = new();
    public string StoryContentsTitleLabel = "";
    public SPReviewPopupContentController SpReviewPopupContent = new();
    public TutorialContentController TutorialContent = new();
    public AdvCommandCheckViewModel AdvCommandCheck = new();
    public HeaderController Header = new();

    [Bind(Hierarchy = R.Hierarchies.HelpPopup)]
    public HelpPopupController HelpPopup = new();
}

/// <summary>The way to every story: from the shelf to a category, from there to an entry and its stories, each of which can be played or released.</summary>
public sealed class StoryListContentController : MainContentControllerBase<StoryListContentViewModel, StoryListContentLinkerModel>
{
    private const int BGM_ID = 2, Background = 10016;

    /// <summary>
    /// STORY_LIST_FADE moves the whole screen, the others one part or category each. They are
    /// played forwards to come in and with a time scale of -1 to go out.
    /// </summary>
    private const string
        STORY_LIST_FADE = "story_list_header_fade_in_out", STORY_TOP_FADE = "story_list_fade_out", MAIN_STORY_FADE = "mine_story_fade_in_out",
        CHARACTER_STORY_FADE = "character_story_in_out", CARD_STORY_FADE = "card_story_in_out", EVENT_STORY_FADE = "event_story_in_out",
        STORY_CONTENT_FADE = "story_content_fade_in_out", PAGER_STORY_FADE = "pager_story_in_out";

    private StoryListContentViewModel _ViewModel = null!;
    private StoryListContentLinkerModel _Linker = null!;
    /// <summary>
    /// What the parts are filled from. A release overwrites its lists in place, while leaving the
    /// pages replaces the whole object, so a part has to be handed it anew whenever it is shown.
    /// </summary>
    private StoryContents _Response = null!;
    /// <summary>
    /// The last search wish. It travels with a played story, so that the search can be repeated
    /// when the list opens again.
    /// </summary>
    private PagerStoryContentLinkerModel.SerachStory _SerachData = new();
    /// <summary>
    /// What the header's back button does now. ShowFirst gives it its first value, and each part
    /// sets its own when shown.
    /// </summary>
    private Action _BackAction = null!;

    /// <summary>Where a story that is started from here leads back to.</summary>
    private StoryType _SceneState;
    /// <summary>
    /// The chapter, character, card or event of the selection. It can move on through
    /// SetTargetIdAction while the selection stands, so read it when it is needed and not when the
    /// selection opens.
    /// </summary>
    private int _TargetId;

    /// <summary>How the part that stands on the screen came in.</summary>
    private string? _fade;

    /// <summary>
    /// Fills linker.Response and linker.Pages, on which _OnAction relies. Each step has to report
    /// through its done, which is why FetchPages calls it even when there is nothing to ask for.
    /// </summary>
    protected override void _OnBeforeActionApi(StoryListContentLinkerModel linker, Action onComplete) => SrvnTask.Start(
        [
            done => _SetBackground!(new() { BackgroundImagePath = Rpath.BackGround(Background), OnComplete = done }),
            done => FetchStories(answer =>
            {
                linker.Response = answer;
                done();
            }),
            done => FetchPages(linker, done),
        ],
        onComplete);

    /// <summary>
    /// The fields must be set before ShowFirst, since the parts read them.
    /// </summary>
    protected override void _OnAction(StoryListContentViewModel viewModel, StoryListContentLinkerModel linker)
    {
        _SetBgm!(BGM_ID);
        (_ViewModel, _Linker, _Response, _SerachData) = (viewModel, linker, linker.Response!, linker.SerachStoryData ?? new());
        (_SceneState, _TargetId, _fade) = (StoryType.Top, 1, null);
        // Comes before ShowFirst, because a screen that opens on a selection calls SetTutorialNext
        // on this controller.
        viewModel.TutorialContent.ActionArgs = new() { IsTutorial = linker.IsTutorial, TutorialRoot = linker.TutorialRoot, TutorialType = TutorialType.StorySelect };
        _ShowHeader(viewModel.Header, new()
        {
            BackButtonAction = () =>
            {
                // In the tutorial the button does nothing. Otherwise _BackAction is looked up at
                // the tap, so the button follows the part that stands and may be set up before any
                // part has been shown.
                if (!linker.IsTutorial)
                    _BackAction();
            },
        });
        // Leaves the name of the first part's fade in _fade without playing it, so that only
        // STORY_LIST_FADE runs on opening.
        ShowFirst();
        _ShowContent(viewModel, STORY_LIST_FADE, ShowPopups);
    }

    protected override void _OnEnd(StoryListContentViewModel viewModel, StoryListContentLinkerModel linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add(STORY_LIST_FADE, timeScale: -1).OnComplete(onEnd);

    /// <summary>
    /// Brings the header's data up to date along with the stories. Used on opening and again on
    /// leaving the pages.
    /// </summary>
    private void FetchStories(Action<StoryContents> then) => _Api(new StoryGet(), (answer, _) =>
    {
        HeaderInfo.SetData(answer.Header!);
        then(answer);
    });

    /// <summary>Asks for the stories that don't stand in one category, if the screen opens with them.</summary>
    private void FetchPages(StoryListContentLinkerModel linker, Action done)
    {
        void Keep(StoryDetail[] stories)
        {
            linker.Pages = stories;
            done();
        }

        // Both requests are made anew when the player returns from a story, so the pages show the
        // present state. A search without a wish asks for nothing and leaves Pages as it was.
        if (linker.State == StoryType.Favorite)
            _Api(new StoryFavoriteListGet(), (answer, _) => Keep(answer.FavoriteStoryList));
        else if (linker is { State: StoryType.StorySerchSelect, SerachStoryData: { } wish })
            _Api(new StorySearchPost().Body(new() { StoryType = (int)wish.StoryType, IsUnreadOnly = wish.IsUnreadOnly, CharacterIds = wish.CharacterIds }), (answer, _) => Keep(answer.SearchStoryList));
        else
            done();
    }

    /// <summary>
    /// Turns the linker's state into a part. The parts themselves don't all set _SceneState, so the
    /// category and favourite cases do it here, as _ChangeCategorySelect does for a tap.
    /// </summary>
    private void ShowFirst()
    {
        switch (_Linker.State)
        {
            case StoryType.MainStory or StoryType.CharacterStory or StoryType.CardStory or StoryType.EventStory:
                _SceneState = _Linker.State;
                _ShowCategory(_Linker.State);
                break;
            case StoryType.MainStorySelect or StoryType.CharacterStorySelect or StoryType.CardStorySelect or StoryType.EventStorySelect:
                // Takes the same way as a choice made in a category. IsTranstion is the reverse of
                // IsAdvTranstion, so it is false when the player comes back from a story.
                _ChangeSelect(new()
                {
                    State = _Linker.State,
                    TargetMstId = _Linker.TargetId,
                    IsTranstion = !_Linker.IsAdvTranstion,
                    ChangeSceneContentId = _Linker.ChangeSceneContentId,
                });
                break;
            case StoryType.Favorite:
                _SceneState = StoryType.Favorite;
                ShowFavorites(_Linker.Pages);
                break;
            case StoryType.StorySerchSelect:
                // _SerachData holds the wish that Pages were found with, which lets a further
                // story played from here return to the same search.
                ShowFound(_SerachData, _Linker.Pages);
                break;
            // Top and any state without a case of its own land on the shelf. StorySerch does too,
            // with the search popup opened over it.
            default:
                _ShowStoryTop();
                if (_Linker.State == StoryType.StorySerch)
                    _ShowSearchPopup();
                break;
        }
    }

    /// <summary>What waits for the player: a story that was left, then what is new here.</summary>
    private void ShowPopups()
    {
        if (_LocalData.Load(LocalDataKeys.AdvIsRestart, false) && !_Linker.IsTutorial)
        {
            // Help waits for this popup's OnComplete, so the two don't open together. The story
            // leads back to a list with a fresh linker, not to the selection or search that this
            // one was opened with.
            _ViewModel.StoryRestartPopup.ActionArgs = new()
            {
                AdvName = _Response.AdvName,
                Gender = _Response.Gender,
                NextScene = Back(new()),
                OnComplete = _ => ShowHelp(),
            };
            return;
        }
        ShowHelp();
    }

    private void ShowHelp()
    {
        var pages = Util.HelpPopup.GetReleaseTutorialIds(SceneDefine.ContentId.StoryList);
        // Help goes before the rating: when there are pages to show, this call doesn't ask for a
        // rating.
        if (!_Linker.IsTutorial && pages.Length > 0)
            _ViewModel.HelpPopup.ActionArgs = new() { ContentId = SceneDefine.ContentId.StoryList, ForceDisplayMstTutorialIds = pages, IsForceDisplay = true };
        else if (_ViewModel.StoryContentController_State is ViewState.Normal)
            AskForRating();
    }

    /// <summary>Beside a list of stories, once nothing else waits.</summary>
    private void AskForRating()
    {
        if (!_Response.ShowSPReview)
            return;
        // Cleared before the popup opens, so that reopening selections with the same response asks
        // once. A response fetched later brings its own flag.
        _Response.ShowSPReview = false;
        _ViewModel.SpReviewPopupContent.ActionArgs = new();
    }

    private void _ShowStoryTop()
    {
        Show(top: ViewState.Normal);
        // The screen's header says it already.
        _ViewModel.StoryContentsTitleLabel = "";
        _ViewModel.StoryListTopContent.ActionArgs = new() { StoryData = _Response, ChangeCategorySelectAction = _ChangeCategorySelect };
        // The shelf is the outermost part, so back leaves the screen from here.
        _BackAction = () => _ChangeContent!((int)SceneDefine.ContentId.Mypage, null, false);
        FadeIn(STORY_TOP_FADE);
    }

    private void _ChangeCategorySelect(StoryType state)
    {
        // Set before the request or fade, since ShowFavorites and _ShowCategory leave it alone.
        _SceneState = state;
        switch (state)
        {
            case StoryType.Favorite:
                // The request comes before the fade, so the shelf stays until there is something
                // to put in its place.
                _Api(new StoryFavoriteListGet(), (answer, _) => FadeOut(() => ShowFavorites(answer.FavoriteStoryList)));
                break;
            case StoryType.StorySerch:
                // The shelf stays beneath the popup. Only when stories are handed back does
                // ShowFound fade it out and move _SceneState on to StorySerchSelect.
                _ShowSearchPopup();
                break;
            case StoryType.Album:
                _ChangeContent!((int)SceneDefine.ContentId.MainStoryAlbum, null, false);
                break;
            default:
                FadeOut(() => _ShowCategory(state));
                break;
        }
    }

    private void _ShowCategory(StoryType state)
    {
        Show(category: ViewState.Normal);
        // EventStory is the fallback here, so a new category needs its own line or it gets the
        // title and fade of events.
        var (title, fade) = state switch
        {
            StoryType.MainStory => ("メインストーリー（話選択）", MAIN_STORY_FADE),
            StoryType.CharacterStory => ("キャラストーリー（話選択）", CHARACTER_STORY_FADE),
            StoryType.CardStory => ("カードストーリー（カード選択）", CARD_STORY_FADE),
            _ => ("イベントTOP", EVENT_STORY_FADE),
        };
        _SetStoryHeader(title);
        // The category only names its choice. The fade out runs first, and _ChangeSelect takes
        // over at its end.
        _ViewModel.CategoryContent.ActionArgs = new() { State = state, ApiData = _Response, ChangeSelectAction = chosen => FadeOut(() => _ChangeSelect(chosen)) };
        _BackAction = () => FadeOut(_ShowStoryTop);
        FadeIn(fade);
    }

    /// <summary>
    /// Opens one entry, reached from a category, from ShowFirst or after a release. It completes
    /// the given linker with data and callbacks, so callers need to set just the state, the target
    /// and what they want carried over.
    /// </summary>
    private void _ChangeSelect(StoryContentLinkerModel chosen)
    {
        (_SceneState, _TargetId) = (chosen.State, chosen.TargetMstId);
        // Kept on the screen's linker so that _ShowAdvPlayPopup can pass it on. After the story,
        // back still leads to the screen from which the player first came.
        _Linker.ChangeSceneContentId = chosen.ChangeSceneContentId;
        Show(selection: ViewState.Normal);
        var (title, category) = chosen.State switch
        {
            StoryType.MainStorySelect => ("メインストーリー（話選択）", StoryType.MainStory),
            StoryType.CharacterStorySelect => ("キャラストーリー（話選択）", StoryType.CharacterStory),
            StoryType.CardStorySelect => ("カードストーリー（カード選択）", StoryType.CardStory),
            _ => ("イベントTOP", StoryType.EventStory),
        };
        _SetStoryHeader(title);
        // Opened from elsewhere, a card still has its neighbours.
        if (chosen is { State: StoryType.CardStorySelect, FilterCards.Length: 0 })
            chosen.FilterCards = SortFilterUtil.Exec(SortFilterUtil.LoadSortFilterData(Define.SortFilter.ContentKeys.StoryList), _Response.CardStoryList);
        // Lets the selection report that it has moved to another entry, so that release, replay
        // and back refer to that one.
        chosen.SetTargetIdAction = id => _TargetId = id;
        chosen.StoryData = _Response;
        chosen.ShowPlayStoryPopup = _ShowAdvPlayPopup;
        chosen.ChangeContentAction = _ChangeContent;
        (chosen.IsShowRightTab, chosen.IsTutorial) = (_Linker.IsShowRightTab, _Linker.IsTutorial);
        // Captures this linker, so that the selection can be rebuilt after a release with the same
        // transition flag and origin.
        chosen.PopupActionData = new() { ShowStoryReleasePopup = (type, id, position) => _ShowStoryReleasePopup(chosen, type, id, position) };
        // Handed over once its fields are filled, because the part's controller works from them.
        _ViewModel.StoryContentController.ActionArgs = chosen;
        _ViewModel.TutorialContent.SetTutorialNext();
        // The origin is fixed here, while LeaveSelection reads _TargetId only when back is
        // pressed.
        _BackAction = () => LeaveSelection(chosen.ChangeSceneContentId, category);
        // Used up by this selection. Otherwise the next entry the player opens would start on the
        // right tab as well.
        _Linker.IsShowRightTab = false;
        FadeIn(STORY_CONTENT_FADE);
        // When IsOpen is not set, the rating is left to ShowHelp, which puts the restart and help
        // popups first.
        if (_Linker.IsOpen)
            AskForRating();
    }

    /// <summary>
    /// Leads back to the raid event or the notebook if the selection was opened from there, else to
    /// its category. The notebook gets the present _TargetId: opened for character 5 and moved on
    /// to 7, the selection returns to 7.
    /// </summary>
    private void LeaveSelection(SceneDefine.ContentId origin, StoryType category)
    {
        switch (origin)
        {
            case SceneDefine.ContentId.RaidEvent:
                Util.Event.ChangeSceneToEvent(_ChangeContent);
                break;
            case SceneDefine.ContentId.StudentNoteBook:
                _ChangeContent!((int)origin, new StudentNotebookLinkerModel { MstCharacterId = _TargetId, IsBackAcion = true }, false);
                break;
            default:
                FadeOut(() => _ShowCategory(category));
                break;
        }
    }

    /// <summary>
    /// The pages get FavoriteSelect, while _SceneState stays Favorite, the state for which
    /// FetchPages asks for the list again.
    /// </summary>
    private void ShowFavorites(StoryDetail[] stories)
    {
        _SetStoryHeader("お気に入りストーリー");
        _ShowPagerStorySelect(new() { State = StoryType.FavoriteSelect, StoryDetails = stories });
    }

    /// <summary>
    /// Keeps the wish for the way back from a story. The pages can open the search popup again, and
    /// a new result comes through here once more.
    /// </summary>
    private void ShowFound(PagerStoryContentLinkerModel.SerachStory wish, StoryDetail[] stories)
    {
        (_SceneState, _SerachData) = (StoryType.StorySerchSelect, wish);
        _SetStoryHeader("検索ストーリー");
        _ShowPagerStorySelect(new() { State = StoryType.StorySerchSelect, StoryDetails = stories, SerachStoryData = wish, ShowSearchPopupAction = _ShowSearchPopup });
    }

    private void _ShowPagerStorySelect(PagerStoryContentLinkerModel pages)
    {
        Show(pages: ViewState.Normal);
        pages.ShowPlayStoryPopup = _ShowAdvPlayPopup;
        _ViewModel.PagerStoryContent.ActionArgs = pages;
        // Favourites may have changed meanwhile.
        _BackAction = () => FetchStories(answer =>
        {
            // Replaced before the fade, so that the shelf shown at its end gets the new stories
            // and marks.
            _Response = answer;
            FadeOut(_ShowStoryTop);
        });
        FadeIn(PAGER_STORY_FADE);
    }

    /// <summary>
    /// The popup returns the wish together with the stories found, so no request is made here. It
    /// serves both the shelf and the pages.
    /// </summary>
    private void _ShowSearchPopup() => _ViewModel.StorySerchPopup.ActionArgs = new()
    {
        ShowPagerScrollAction = (type, isUnreadOnly, students, stories) =>
            FadeOut(() => ShowFound(new() { StoryType = type, IsUnreadOnly = isUnreadOnly, CharacterIds = students }, stories)),
    };

    /// <summary>
    /// Completes a story that a part wants played and gives it its way back. Type and id must be
    /// set already, as AdvId is derived from them.
    /// </summary>
    private void _ShowAdvPlayPopup(AdvLinker story)
    {
        story.AdvId = StoryUtil.GetAdvId(story.StoryType, story.StoryId);
        (story.FirstName, story.Gender) = (_Response.AdvName, _Response.Gender);
        (story.IsSave, story.IsTutorial, story.TutorialRoot) = (true, _Linker.IsTutorial, _Linker.TutorialRoot);
        story.PlaySituation = Define.Story.PlaySituation.StoryList;
        // The tutorial goes on to the chapter selection instead of back here, and it skips the
        // voice and help popups by starting at once with the voice download on.
        if (_Linker.IsTutorial)
        {
            story.NextSceneData = new(R.Scenes.Main, new MainLinker
            {
                ContentId = (int)SceneDefine.ContentId.ChapterSelect,
                ContentLinker = new ChapterSelectContentLinkerModel { IsTutorial = true, TutorialRoot = _Linker.TutorialRoot },
            });
            _ViewModel.TutorialContent.StopTutorial();
            story.IsVoiceDownload = true;
            StoryStart.Open(story);
            return;
        }
        // Describes the list as it stands. A Lesson played from card 12 gives CardStorySelect,
        // target 12 and IsShowRightTab true, from which ShowFirst reopens that card on the right
        // tab.
        story.NextSceneData = Back(new()
        {
            State = _SceneState,
            TargetId = _TargetId,
            IsShowRightTab = (Kind)story.StoryType is Kind.Lesson or Kind.MiniTalk or Kind.EventLesson,
            IsAdvTranstion = true,
            SerachStoryData = _SerachData,
            ChangeSceneContentId = _Linker.ChangeSceneContentId,
        });
        // Main stories go through the voice popup first. The others pass through ForceAutoHelp,
        // which is given the start as its last step.
        if (story.StoryType == (int)Kind.Main)
            _ViewModel.VoicePlayPopup.ActionArgs = VoicePlayPopupLinkerModel.For(story, StoryStart.Open);
        else
            ForceAutoHelp.Explain(story, _ViewModel.AdvCommandCheck, _ViewModel.HelpPopup, () => StoryStart.Open(story));
    }

    private static NextSceneData Back(StoryListContentLinkerModel linker) =>
        new(R.Scenes.Main, new MainLinker { ContentId = (int)SceneDefine.ContentId.StoryList, ContentLinker = linker });

    private void _ShowStoryReleasePopup(StoryContentLinkerModel selection, Kind type, int id, float position) => _ViewModel.StoryReleaseExecPopup.ActionArgs = new()
    {
        StoryType = type,
        StoryId = id,
        ShowNotesShop = NotesShop.Open,
        OnComplete = answer =>
        {
            // Any other answer leaves the selection as it is, with nothing sent.
            if (answer != (int)StoryReleaseExecPopupViewModel.PopupState.Exec)
                return;
            _StoryReleaseApi(type, id, () =>
            {
                _Linker.IsShowRightTab = type is Kind.Lesson or Kind.MiniTalk or Kind.EventLesson;
                // Rebuilds the selection from the updated response. FilterCards is left out on
                // purpose of the refresh: for a card, _ChangeSelect then sorts and filters the new
                // list. The fade is the same as before, so FadeIn plays nothing, and position
                // keeps the list where it stood.
                _ChangeSelect(new()
                {
                    State = _SceneState,
                    TargetMstId = _TargetId,
                    IsTranstion = selection.IsTranstion,
                    ChangeSceneContentId = selection.ChangeSceneContentId,
                    OverrideScrollPos = position,
                });
            });
        },
    };

    /// <summary>
    /// The order matters: the balance is updated first, then the response and the header, and
    /// onComplete comes last because it redraws the selection from all of these.
    /// </summary>
    private void _StoryReleaseApi(Kind type, int id, Action onComplete) => _Api(new StoryReleasePost().Body(new() { StoryType = (int)type, StoryId = id }), (answer, _) =>
        VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
        {
            _UpdateResponseForStoryRelease(answer);
            HeaderInfo.SetData(answer.Header!);
            _ViewModel.Header.ActionArgs = new() { OnlyRefreshVirtualMoneyData = true };
            onComplete();
        }));

    /// <summary>
    /// Copies the header, the lists and their new marks into the existing object. The name, gender
    /// and rating flag are not touched and stay as fetched.
    /// </summary>
    private void _UpdateResponseForStoryRelease(StoryReleaseContents answer)
    {
        _Response.Header = answer.Header;
        (_Response.IsChapterNew, _Response.ChapterList) = (answer.IsChapterNew, answer.ChapterList);
        (_Response.IsCharacterStoryNew, _Response.CharacterList) = (answer.IsCharacterStoryNew, answer.CharacterList);
        (_Response.IsCardStoryNew, _Response.CardStoryList) = (answer.IsCardStoryNew, answer.CardStoryList);
        (_Response.IsEventStoryNew, _Response.EventStoryList) = (answer.IsEventStoryNew, answer.EventStoryList);
    }

    /// <summary>
    /// The title is part of the text key, so it must match the localised texts exactly.
    /// "お気に入りストーリー" asks for "[@#ストーリー一覧_お気に入りストーリー_ヘッダータイトル]".
    /// </summary>
    private void _SetStoryHeader(string screen) => _ViewModel.StoryContentsTitleLabel = LocalizeUtil.GetUILocalizeText($"[@#ストーリー一覧_{screen}_ヘッダータイトル]");

    /// <summary>
    /// A part that isn't named is hidden, and each caller names one, so two never stand together.
    /// </summary>
    private void Show(ViewState top = ViewState.Invisible, ViewState category = ViewState.Invisible, ViewState selection = ViewState.Invisible, ViewState pages = ViewState.Invisible) =>
        (_ViewModel.StoryListTopContent_State, _ViewModel.CategoryContent_State, _ViewModel.StoryContentController_State, _ViewModel.PagerStoryContent_State) =
        (top, category, selection, pages);

    /// <summary>The first part comes in with the whole screen, and one that stands already is just shown anew.</summary>
    private void FadeIn(string fade)
    {
        // After FadeOut the field is "", which differs from every fade name, so a new part always
        // plays its fade. Only null, on opening, and the same name, after a release, are passed
        // over.
        if (_fade is not null && _fade != fade)
            _ViewModel.FadeAnimation = new AnimModel().Add(fade).HoldTap();
        _fade = fade;
    }

    /// <summary>What is going out already leads where it was sent first.</summary>
    private void FadeOut(Action then)
    {
        // "" means that a part is on its way out, and further taps are dropped until FadeIn names
        // the next one. So whatever is passed as then must end in FadeIn, or no later FadeOut
        // would do anything.
        if (_fade == "")
            return;
        // Plays the fade that brought the part in backwards, and switches parts only when it has
        // ended.
        _ViewModel.FadeAnimation = new AnimModel().Add(_fade!, timeScale: -1).OnComplete(then);
        _fade = "";
    }
}

/*
 * Fills the screen for one chapter, student, card or event. _Action sets which parts are visible,
 * finds the target by TargetMstId and calls the Show method for the state. That method sets title,
 * picture and side content, then passes its stories, keyed by story type, to ShowStories, which
 * hands them to the shared story list. Students and cards can be turned without a new _Action: a
 * callback calls the same Show method with the neighbour's place. Scene changes and popups go out
 * through delegates in _Linker.
 */
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Story;
using Define;
using static Clubroom.Client.Story.StoryListDefine;
using Kind = Define.Story.StoryType;

namespace Clubroom.Client.Screens.Stories;

public sealed class StoryContentViewModel : ViewModelBase
{
    public Asset? StoryStillBackground;
    public ViewState StoryStillBackground_State;
    public string TopStoryHeaderLabel = "";
    public ViewState TopStoryHeader_State;
    public string BottomStoryHeaderLabel = "";
    public ViewState BottomStoryHeader_State;
    public CharacterStoryLeftContentController CharacterStoryLeftContent = new();
    public ViewState CharacterStoryLeftContent_State;
    public CardStoryLeftContentController CardStoryLeftContent = new();
    public ViewState CardStoryLeftContent_State;
    public StorySelectContentController StorySelectContent = new();
    public TapAction? EventButton;
    public ViewState EventButton_State;
    public Asset? EventButtonThumbnail;
    public EventLessonStoryContentController EventLessonMotion = new();
}

/// <summary>One chapter, student, card or event with its stories. From students and cards the player can go on to their neighbours.</summary>
public sealed class StoryContentController : Controller<StoryContentViewModel, StoryContentLinkerModel>
{
    private StoryContentViewModel _ViewModel = null!;
    private StoryContentLinkerModel _Linker = null!;

    protected override void _Action(StoryContentViewModel viewModel, StoryContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // Chapters and events carry their title on top, students and cards at the bottom. Each
        // Show method fills the label that matches.
        viewModel.TopStoryHeader_State = ViewStateUtil.IsVisible(_Linker.State is StoryType.MainStorySelect or StoryType.EventStorySelect);
        viewModel.BottomStoryHeader_State = ViewStateUtil.IsVisible(_Linker.State is StoryType.CharacterStorySelect or StoryType.CardStorySelect);
        viewModel.CharacterStoryLeftContent_State = ViewStateUtil.IsVisible(_Linker.State == StoryType.CharacterStorySelect);
        viewModel.CardStoryLeftContent_State = ViewStateUtil.IsVisible(_Linker.State == StoryType.CardStorySelect);
        // ShowStudent sets no still, so the background is hidden rather than left with an earlier
        // picture.
        viewModel.StoryStillBackground_State = ViewStateUtil.IsVisible(_Linker.State != StoryType.CharacterStorySelect);
        // Must come before the switch, as ShowEvent shows the button again when the event is open.
        viewModel.EventButton_State = ViewState.Invisible;
        switch (_Linker.State)
        {
            case StoryType.MainStorySelect:
                ShowChapter(_Linker.StoryData!.ChapterList.First(chapter => chapter.MstChapterId == _Linker.TargetMstId));
                break;
            case StoryType.CharacterStorySelect:
                var students = _Linker.StoryData!.CharacterList;
                // The student must be in CharacterList: for an unknown id FindIndex gives -1,
                // which ShowStudent can't use as an index.
                ShowStudent(students, Array.FindIndex(students, student => student.MstCharacterId == _Linker.TargetMstId));
                break;
            case StoryType.CardStorySelect:
                // Cards returns an array that holds the target or else throws, so the search below
                // finds a valid place.
                var cards = Cards();
                ShowCard(cards, Array.FindIndex(cards, card => card.MstCardId == _Linker.TargetMstId));
                break;
            case StoryType.EventStorySelect:
                ShowEvent(_Linker.StoryData!.EventStoryList.First(story => story.EventId == _Linker.TargetMstId));
                break;
        }
    }

    private void ShowChapter(ChapterStoryData chapter)
    {
        var title = StoryUtil.ChapterTitle((int)Define.Story.ChapterType.Main, chapter.MstChapterId);
        _ViewModel.TopStoryHeaderLabel = $"{title.BaseTitle} {title.Title}";
        _ViewModel.StoryStillBackground = Rpath.StoryListStillPath(chapter.StillId, (int)Still.StillType.StoryStill);
        // IsTutorial reaches the story list for chapters alone, by way of the prepare step.
        ShowStories(new() { [(int)Kind.Main] = chapter.MainStories, [(int)Kind.Lesson] = chapter.LessonStories }, linker => linker.IsTutorial = _Linker.IsTutorial);
        _Linker.ShowSPreviewPopupAction?.Invoke();
    }

    /// <summary>
    /// Draws the student at place and gives the left side a callback that runs this method again
    /// for a neighbour. The array and place live in that callback, not in a field, so each turn
    /// must replace ActionArgs to move on.
    /// </summary>
    private void ShowStudent(CharacterStoryData[] students, int place)
    {
        var student = students[place];
        _ViewModel.BottomStoryHeaderLabel = StoryUtil.ChapterTitle((int)Define.Story.ChapterType.Chara, student.MstCharacterId).Title;
        _ViewModel.CharacterStoryLeftContent.ActionArgs = new()
        {
            CharacterStoryData = student,
            IsTransition = _Linker.IsTranstion,
            ChangeStudentNoteBookAction = id => _Linker.ChangeContentAction?.Invoke(
                (int)SceneDefine.ContentId.StudentNoteBook,
                new StudentNotebookLinkerModel { MstCharacterId = id, ChangeSceneContentId = SceneDefine.ContentId.StoryList },
                false),
            CharaChangeAction = isNext => ShowStudent(students, Neighbour(students.Length, place, isNext)),
        };
        // Reports the student now shown, at first display and after each turn, since
        // _Linker.TargetMstId isn't updated here.
        _Linker.SetTargetIdAction?.Invoke(student.MstCharacterId);
        ShowStories(new() { [(int)Kind.Character] = student.CharacterStories, [(int)Kind.MiniTalk] = student.MiniTalkStories });
    }

    /// <summary>The cards of the list as it is sorted, or just the one that is not in it.</summary>
    private CardStoryData[] Cards() => Array.Exists(_Linker.FilterCards, card => card.MstCardId == _Linker.TargetMstId)
        ? _Linker.FilterCards
        : [Array.Find(_Linker.StoryData!.CardStoryList, card => card.MstCardId == _Linker.TargetMstId) ?? throw new KeyNotFoundException("カードストーリーのデータが存在しません。")];

    /// <summary>
    /// Turns pages as ShowStudent does, but in the order of the array from Cards. When that holds a
    /// single card, IsViewPager is false.
    /// </summary>
    private void ShowCard(CardStoryData[] cards, int place)
    {
        var card = cards[place];
        _ViewModel.BottomStoryHeaderLabel = StoryUtil.ChapterTitle((int)Define.Story.ChapterType.Card, card.MstCardId).Title;
        _ViewModel.StoryStillBackground = CardStill(card.MstCardId, isOverLimit: card.SettingIllustType == 1);
        _ViewModel.CardStoryLeftContent.ActionArgs = new()
        {
            MstCardId = card.MstCardId,
            MaxLv = card.MaxLevel,
            CurrentLv = card.CurrentLevel,
            CurrentExp = card.CurrentExp,
            MaxReleaseNum = card.MaxStoryNum,
            CurrentReleaseNum = card.CurrentStoryNum,
            IsTransition = _Linker.IsTranstion,
            IsViewPager = cards.Length > 1,
            ChangeCardAction = isNext => ShowCard(cards, Neighbour(cards.Length, place, isNext)),
            ChangeCardEnhanceAction = linker => _Linker.ChangeContentAction?.Invoke((int)SceneDefine.ContentId.CardEnhance, linker, false),
        };
        _Linker.SetTargetIdAction?.Invoke(card.MstCardId);
        ShowStories(new() { [(int)Kind.Card] = card.CardStories });
    }

    private void ShowEvent(EventStoryData story)
    {
        // StillId names a card still, not a card. Its mstCardId and whether overLimit is above 0
        // choose the picture.
        var still = MasterUtil.Get<MstCardStills>(story.StillId);
        _ViewModel.TopStoryHeaderLabel = MasterUtil.Get<MstEvents>(story.EventId).name ?? "";
        _ViewModel.StoryStillBackground = CardStill(still.mstCardId, still.overLimit > 0);
        _ViewModel.EventButton_State = ViewStateUtil.IsVisible(story.IsOpen);
        _ViewModel.EventButtonThumbnail = Rpath.EventThumbnail(story.EventId);
        _ViewModel.EventButton = () => Util.Event.ChangeSceneToEvent(_Linker.ChangeContentAction);
        ShowStories(
            new() { [(int)Kind.EventMain] = story.EventStories, [(int)Kind.EventLesson] = story.EventLessonStories },
            linker => linker.PlayEventLessonMotion = (lesson, onComplete) => _ViewModel.EventLessonMotion.ActionArgs = new()
            {
                Stories = [MasterUtil.Get<MstEventChapterStories>(lesson.MstStoryId)],
                IsShowSdMotion = false,
                OnComplete = () =>
                {
                    // The statuses change before onComplete runs, so that whatever follows already
                    // finds the lesson read.
                    MarkRead(story, lesson);
                    onComplete();
                },
            });
    }

    /// <summary>A lesson is read here, while the lists stand that call it new.</summary>
    private void MarkRead(EventStoryData group, StoryDetail lesson)
    {
        // Works upwards, as each level is judged by the one below: lesson, event, then the flag
        // for all events. If two lessons are all that is new in an event, reading the first leaves
        // the event New; reading the second releases it, and the flag clears if no other event is
        // New.
        lesson.Status = (int)PanelState.Release;
        if (!group.EventStories.Concat(group.EventLessonStories).Any(story => story.Status == (int)PanelState.New))
            group.Status = (int)PanelState.Release;
        _Linker.StoryData!.IsEventStoryNew = Array.Exists(_Linker.StoryData.EventStoryList, story => story.Status == (int)PanelState.New);
    }

    private void ShowStories(Dictionary<int, StoryDetail[]> stories, Action<StorySelectContentLinkerModel>? prepare = null)
    {
        var linker = new StorySelectContentLinkerModel
        {
            State = _Linker.State,
            StoryDetailDictionary = stories,
            ShowPlayStoryPopup = _Linker.ShowPlayStoryPopup,
            IsShowRightTab = _Linker.IsShowRightTab,
            PopupActionData = _Linker.PopupActionData,
            OverrideScrollPos = _Linker.OverrideScrollPos,
        };
        // Runs before the linker is assigned, so that the story list receives it with the
        // additions for a chapter or an event already made.
        prepare?.Invoke(linker);
        _ViewModel.StorySelectContent.ActionArgs = linker;
    }

    /// <summary>
    /// Wraps round at both ends: with 5 entries, on from 4 gives 5 % 5 = 0, and back from 0 gives 4
    /// % 5 = 4. Adding count - 1 rather than subtracting 1 keeps the sum from falling below 0,
    /// where % in C# would give a negative index. count must be above 0.
    /// </summary>
    private static int Neighbour(int count, int place, bool isNext) => (place + (isNext ? 1 : count - 1)) % count;

    private static Asset CardStill(int cardId, bool isOverLimit) =>
        Rpath.StoryListStillPath(cardId, (int)(isOverLimit ? Still.StillType.CardAfterOverLimitStill : Still.StillType.CardBeforeOverLimitStill));
}

/*
 * Runs the closing act of a practice as a queue of steps, each of which calls next when it is
 * done. _Action seats the students and starts the queue: they play, their scores are counted in,
 * and Finish shows the total while the result is fetched. The later steps tell stories and give
 * rewards out of that result, so they must stay behind Finish. Sound, voices, talks and the
 * fetching itself are lent by the linker, and Countdown joins whatever runs side by side within a
 * step.
 */
using Clubroom.Client.Play.Practice;
using Clubroom.Client.Play.Results;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Stories;
using Clubroom.Engine.Window;
using static RvAppBase.SpineAnimationDefine;

namespace Clubroom.Client.Play.LetsCheck;

/// <summary>A student on her seat, with the balloon of her score.</summary>
public sealed class PracticeSpineCharacterViewModel : ViewModelBase
{
    public SpineViewModel SpineCharacter = new();
    public AnimModel? Anim;

    /// <summary>The digits of the score from the last one on: in its usual look, and in that of cards with a special effect.</summary>
    public string Normal1 = "", Normal2 = "", Normal3 = "", Normal4 = "", Normal5 = "";
    public ViewState ScoreNormal_State = ViewState.Invisible;
    public string Good1 = "", Good2 = "", Good3 = "", Good4 = "", Good5 = "";
    public ViewState ScoreGood_State = ViewState.Invisible;

    /// <summary>She has something to tell.</summary>
    public ViewState EmoteStory_State = ViewState.Invisible;

    /// <summary>She wants to say thank you.</summary>
    public ViewState EmoteEventGiftTalk_State = ViewState.Invisible;
}

public sealed class LetsCheckViewModel : ViewModelBase
{
    /// <summary>
    /// SitDown finds these by name, SpineCharacter01 for the first place and so on, so a renamed
    /// field would leave its student without a view.
    /// </summary>
    public PracticeSpineCharacterViewModel SpineCharacter01 = new(), SpineCharacter02 = new(), SpineCharacter03 = new(), SpineCharacter04 = new(),
        SpineCharacter05 = new(), SpineCharacter06 = new(), SpineCharacter07 = new(), SpineCharacter08 = new();

    public LetsCheckCharacterOrderViewModel Characters = new();
    public LetsCheckHeaderController CheckHeader = new();
    public LetsCheckResultController CheckResult = new();
    public StoryRewardPopupController StoryRewardPopup = new();
    public AnimModel? CutInStartAnim, CutInStoryAnim;
    public string CutInStoryLabel = "";

    public EventGiftTalkController EventGiftTalkContent = new();
    public EventPointResultController EventPointResult = new();
    public ViewState EventPointResult_State = ViewState.Invisible;
    public EventPointPrizePopupController EventPointPrizePopup = new();
}

/// <summary>After the waves the students play once more, and each counts in her score on the beat; then they hear what it came to.</summary>
public sealed partial class LetsCheckController : Controller<LetsCheckViewModel, LetsCheckLinkerModel>
{
    /// <summary>
    /// Five digits, as many as each look of the balloon has fields for.
    /// </summary>
    private const int HighestScore = 99999;

    private LetsCheckViewModel _ViewModel = null!;
    private LetsCheckLinkerModel _linker = null!;
    private MstPracticeCompatible _practice = null!;
    /// <summary>
    /// In the order of the places: index 0 belongs to SpineCharacter01, to the score of order 1 and
    /// to note 0.
    /// </summary>
    private Seat[] _SpineCharacterData = [];
    /// <summary>
    /// Null until Finish has received it. The steps after Finish read it without a check and rely
    /// on its wait.
    /// </summary>
    private PracticeResultContents? _result;

    /// <summary>
    /// Can be read only after _Action has set _linker.
    /// </summary>
    private PracticeData ApiData => _linker.ApiData;

    protected override void _Action(LetsCheckViewModel viewModel, LetsCheckLinkerModel? args)
    {
        (_ViewModel, _linker, _result) = (viewModel, args!, null);
        _practice = MstPracticeCompatible.GetMstParactice(ApiData.StageId, PracticeCast.EventTypeOf(ApiData));
        _ViewModel.CheckHeader.ActionArgs = new() { State = LetsCheckHeaderLinkerModel.States.Init, Practice = _practice };
        // Set before CharacterNum, whose setter marks the seating as due; the view then reads
        // both. Without a conductor the index is -1.
        _ViewModel.Characters.ConductorIndex = Array.FindIndex(_linker.SortedCharas, student => student.IsConductor);
        _ViewModel.Characters.CharacterNum = _linker.SortedCharas.Length;
        _SpineCharacterData = [.. _linker.SortedCharas.Select(SitDown)];
        SrvnQueue.Start(new([ShowStart, BeginToPlay, CountScores, Finish, TellStories, GiveStoryReward, TellThanks, ShowEventPoints, GivePrizes, next => _linker.ShowScreenTap!(next)]), _linker.OnEndCheck);
    }

    private Seat SitDown(PracticeDeckCharacter student, int place)
    {
        var name = $"SpineCharacter{place + 1:D2}";
        var view = _ViewModel[name] as PracticeSpineCharacterViewModel ?? throw new InvalidOperationException($"SpineCharacterがバインドされていません！ --> {name}");
        // A student may appear with several cards, and her scores are added up: 1200 and 800 make
        // 2000.
        var score = ApiData.Characters.Where(other => other.CharacterId == student.CharacterId).Sum(other => other.Score);
        var seat = new Seat(student, view, score, HasSpecialEffect(student));
        (view.SpineCharacter.AtlasPathList, view.SpineCharacter.AnimationPathList) = PathsOf(student);
        view.SpineCharacter.AnimModel = new SpineAnimModel().Add(seat.Start);
        // Holds her in the starting pose until BeginToPlay replaces this model with a running one.
        view.SpineCharacter.AnimModel.Pause();
        if (student.Score > 0)
            WriteDigits(seat);
        return seat;
    }

    /// <summary>
    /// True if the student's card is listed as a special one for this very event; without a card it
    /// is false.
    /// </summary>
    private bool HasSpecialEffect(PracticeDeckCharacter student) => student.CardDetail is { } card
        && MasterUtil.GetTable<MstSpecialEffectCards>().Any(mst => mst.mstCardId == card.MstCardId && mst.eventId == ApiData.EventId);

    /// <summary>
    /// A conductor's assets depend on the event and the character, those of the others on costume
    /// and instrument.
    /// </summary>
    private (string[] Atlases, string[] Animations) PathsOf(PracticeDeckCharacter student)
    {
        if (student.IsConductor)
        {
            var conductor = MasterUtil.GetFirst<MstEventConductors>(mst => mst.eventId == ApiData.EventId && mst.mstCharacterId == student.CharacterId);
            return ([Rpath.SpineConductorAsset(conductor.conductorAssetId), Rpath.SpineConductor()], [Rpath.SpineConductorAnimation(), Rpath.SpineCharacterCommonAnimation()]);
        }
        var image = MasterUtil.Get<MstInstruments>(student.InstrumentId).imageId;
        return ([Rpath.SpineCostumeSet(student.CharacterId, student.CostumeId, image)],
            [Rpath.SpineInstrumentAnimation(image), Rpath.SpineCharacterAnimation(student.CharacterId), Rpath.SpineCharacterCommonAnimation()]);
    }

    /// <summary>
    /// Writes from the last digit on, with the comma behind the fourth: 12345 fills the fields 1 to
    /// 5 with "5", "4", "3", "2," and "1", which the balloon shows as 12,345. Fields beyond a
    /// shorter score's digits are left alone. The prefix picks the look, so the field names must
    /// match it.
    /// </summary>
    private static void WriteDigits(Seat seat)
    {
        var digits = $"{Math.Min(seat.TotalScore, HighestScore)}";
        for (var i = 1; i <= digits.Length; i++)
            seat.ViewModel[$"{(seat.IsSpecial ? "Good" : "Normal")}{i}"] = i == 4 ? $"{digits[^i]}," : $"{digits[^i]}";
    }

    private void ShowStart(Action next)
    {
        _linker.PlayStartVoice!();
        _ViewModel.CutInStartAnim = new AnimModel().Add(PracticeAnimationDefine.CHECK_START).OnComplete(next);
    }

    private void BeginToPlay(Action next)
    {
        // Only the starting clips count towards next, since the playing clips behind them loop
        // without end.
        var started = Countdown(_SpineCharacterData.Length, next);
        foreach (var seat in _SpineCharacterData)
        {
            seat.ViewModel.SpineCharacter.AnimModel = new SpineAnimModel().Add(seat.Start, started)
                .Add(seat.Character.IsConductor ? GetConductorPlayRhythm(_linker.MstMusics!.totalTempo) : PLAY_SIT_L_01, isLoop: true);
        }
    }

    /// <summary>Has each score appear when the piece says, with its note, and waits for the last one.</summary>
    private void CountScores(Action next)
    {
        _linker.BgmPlay!();
        var counted = Countdown(_SpineCharacterData.Length, next);
        // Shared by all the callbacks below, so the header gets the running sum: scores of 3000
        // and 2000 send it 3000, then 5000.
        var total = 0;
        foreach (var (i, seat) in _SpineCharacterData.Index())
        {
            // The orders count from 1, the seats from 0.
            var score = Array.Find(_linker.MstMusicScores, mst => mst.order == i + 1);
            if (score is null)
                Log.Error($"MstMusicScores is not Found -> {i}");
            // The time is divided by 1000, so 2500 becomes 2.5. A seat without an entry is logged
            // and falls back to its index, the third one to 2, so that it still counts and the
            // queue isn't held up.
            _Timer = new(score?.time / 1000f ?? i, _ =>
            {
                total += seat.TotalScore;
                _linker.SePlay!(i);
                _ViewModel.CheckHeader.ActionArgs = new() { State = LetsCheckHeaderLinkerModel.States.AddScore, Practice = _practice, TotalScore = total };
                ShowScore(seat, counted);
            });
        }
    }

    private static void ShowScore(Seat seat, Action onComplete)
    {
        // Without a score there is no balloon, but the clip below plays all the same, because its
        // end is what CountScores waits for.
        if (seat.Character.Score > 0)
            (seat.ViewModel.ScoreNormal_State, seat.ViewModel.ScoreGood_State) = (ViewStateUtil.IsVisible(!seat.IsSpecial), ViewStateUtil.IsVisible(seat.IsSpecial));
        seat.ViewModel.Anim = new AnimModel().Add(seat.IsSpecial ? PracticeAnimationDefine.CHECK_GOOD : PracticeAnimationDefine.CHECK_NORMAL).OnComplete(onComplete);
    }

    /// <summary>Goes on once the panel has shown the rank, everybody has reacted to it, and the result has arrived.</summary>
    private void Finish(Action next)
    {
        App.KeepsAwake = false;
        _linker.BgmStop!();
        _ViewModel.CheckHeader.ActionArgs = new() { State = LetsCheckHeaderLinkerModel.States.FadeOut, Practice = _practice };
        // One call for each seat, one for the result panel and one for the fetched result: three
        // students make five.
        var done = Countdown(_SpineCharacterData.Length + 2, next);
        var total = ApiData.Characters.Sum(student => student.Score);
        _ViewModel.CheckResult.ActionArgs = new() { Practice = _practice, TotalScore = total, MaxRecordScore = ApiData.MaxRecordScore, OnComplete = done };
        React(total, done);
        _linker.PreLoadResult!(result =>
        {
            // Stored before done is called, as that may be the last call and start the steps that
            // read it.
            _result = result;
            done();
        });
    }

    /// <summary>
    /// Hides the balloons and has everybody finish: the end of the first clip sets off the voice,
    /// the end of the second reports to Finish, and the third loops while the rest of the queue
    /// runs.
    /// </summary>
    private void React(int total, Action onComplete)
    {
        var reaction = total > _practice.borderS ? PLAY_FINISH_HAPPY_L : total > _practice.borderA ? PLAY_FINISH_GUTS_L : PLAY_FINISH_NORMAL_L;
        var hasSpoken = false;
        foreach (var seat in _SpineCharacterData)
        {
            seat.ViewModel.ScoreNormal_State = seat.ViewModel.ScoreGood_State = ViewState.Invisible;
            string[] moves = seat.Character.IsConductor
                ? [CONDUCTOR_PLAY_ORCHESTRATE_END, CONDUCTOR_PLAY_WAIT, CONDUCTOR_PLAY_WAIT]
                : [PLAY_FINISH_STAND_L, reaction, PLAY_FINISH_NORMAL_L];
            seat.ViewModel.SpineCharacter.AnimModel = new SpineAnimModel().Add(moves[0], Speak).Add(moves[1], onComplete).Add(moves[2], isLoop: true);
        }

        void Speak()
        {
            // Every seat calls this at the end of its first clip, but the voice is to be heard
            // once.
            if (!hasSpoken)
                _linker.PlayResultVoice!();
            hasSpoken = true;
        }
    }

    /// <summary>
    /// Only students with a story to release take part; an id of 0 stands for none.
    /// </summary>
    private void TellStories(Action next) => TellBehindCover(
        "ミニトーク", "EmoteStory", PracticeAnimationDefine.CHECK_STAGE_STORY,
        [.. ApiData.Characters.Where(student => student.ReleaseStoryId != 0).Select(student => (student.CharacterId, (SrvnQueue.Action)(told => _PlayMiniTalk(student, told))))], next);

    /// <summary>Lets the students show that they have something to tell; then they do, one after another, behind a cover.</summary>
    private void TellBehindCover(string title, string emote, string clip, (int CharacterId, SrvnQueue.Action Tell)[] talks, Action next)
    {
        if (talks.Length == 0)
        {
            // With nobody to tell anything no clip would ever end and call Begin, so the queue is
            // sent on directly.
            next();
            return;
        }
        var hasBegun = false;
        _ViewModel.CutInStoryLabel = title;
        foreach (var (id, _) in talks)
        {
            // Whoever has something to tell must have a seat, or the step fails here.
            var seat = Array.Find(_SpineCharacterData, seat => seat.Character.CharacterId == id)
                ?? throw new InvalidOperationException($"CharacterSetData is null --> {id}");
            // The name is put together, EmoteStory giving EmoteStory_State, so the callers' text
            // must match a field of the seat's view model.
            seat.ViewModel[$"{emote}_State"] = ViewState.Normal;
            seat.ViewModel.Anim = new AnimModel().Add(clip).OnComplete(Begin);
        }

        void Begin()
        {
            // Each teller's clip ends with this call; the first one opens the cover for all, and
            // the others are ignored.
            if (hasBegun)
                return;
            hasBegun = true;
            var cover = new AnimModel();
            // The callback's return value decides how the cover goes on once it has closed: it
            // pauses while the talks run and plays its closing clip afterwards, whose end leads to
            // next.
            _ViewModel.CutInStoryAnim = cover.Add(PracticeAnimationDefine.CHECK_STORY_START, onComplete: () =>
            {
                foreach (var seat in _SpineCharacterData)
                    seat.ViewModel[$"{emote}_State"] = ViewState.Invisible;
                // A talk may be over before this has been answered.
                var (isOver, isWaiting) = (false, false);
                SrvnQueue.Start(new(talks.Select(talk => talk.Tell)), () =>
                {
                    isOver = true;
                    // Only a cover that was told to pause needs waking. If the talks end before
                    // the callback returns, isWaiting is still false and the returned Play does
                    // it.
                    if (isWaiting)
                        cover.State = AnimModel.States.Play;
                });
                isWaiting = true;
                return isOver ? AnimModel.States.Play : AnimModel.States.Pause;
            }).Add(PracticeAnimationDefine.CHECK_STORY_END).OnComplete(next);
        }
    }

    /// <summary>
    /// Hands one talk to the linker's player, whose OnComplete lets the next one begin. Any other
    /// type of story, or an id that isn't in the table, throws before anything is played.
    /// </summary>
    private void _PlayMiniTalk(PracticeDeckCharacter talk, Action onComplete)
    {
        if (talk.ReleaseStoryType != (int)Define.Story.StoryType.MiniTalk)
            throw new InvalidOperationException($"ミニトークではないストーリータイプが指定されました: {talk.ReleaseStoryType}");
        var story = MasterUtil.Find<MstStageCharacterStories>(talk.ReleaseStoryId)
            ?? throw new InvalidOperationException($"MstStageCharacterStories is null -> {talk.ReleaseStoryId}");
        _linker.PlayAdv!(new()
        {
            FirstName = ApiData.AdvName,
            Gender = ApiData.Gender,
            StoryId = story.id,
            AdvId = story.advId,
            StoryType = talk.ReleaseStoryType,
            OnComplete = onComplete,
        });
    }

    private void GiveStoryReward(Action next)
    {
        // No reward, no popup: next is called at once to keep the queue moving.
        if (_result!.StoryReward.Length == 0)
        {
            next();
            return;
        }
        _ViewModel.StoryRewardPopup.ActionArgs = new() { ItemList = _result.StoryReward, OnComplete = _ => next() };
    }

    /// <summary>To be called so many times; then it goes on.</summary>
    private static Action Countdown(int count, Action onComplete) => () =>
    {
        // The count belongs to this one action and is kept between its calls. Only the call that
        // brings it to exactly 0 goes on, so with 3 it is the third; later ones do nothing. It has
        // to start above 0.
        if (--count == 0)
            onComplete();
    };

    /// <param name="TotalScore">All that the student has brought, be it with several cards.</param>
    private sealed record Seat(PracticeDeckCharacter Character, PracticeSpineCharacterViewModel ViewModel, int TotalScore, bool IsSpecial)
    {
        /// <summary>
        /// Used twice, for the pose held in SitDown and for the clip that BeginToPlay runs, so the
        /// students start out of the pose they were shown in.
        /// </summary>
        public string Start => Character.IsConductor ? CONDUCTOR_PLAY_ORCHESTRATE_START : PLAY_START_SIT_L_01;
    }
}

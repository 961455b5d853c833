/*
 * Shows the goals of a finished practice with the chapter's progress, the items found and up to
 * two students with their words. It is used in two phases: Init fills everything while it is still
 * hidden and creates the meter and the board, then Play speaks, grows the progress, ticks the
 * goals and lays out the items, one after another. Play depends on the objects made by Init. The
 * caller passes fresh arguments for both phases, and its callback runs when the last item is out.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Play.Practice;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Play.Results;

public sealed class ResultAchieveLinkerModel
{
    /// <summary>
    /// Init comes once the assets are loaded, Play when the cards have gone.
    /// </summary>
    public enum States { Init = 0, Play = 1 }

    public States State;
    public PracticeData PracticeData = new();
    public PracticeResultContents ApiData = new();
    /// <summary>
    /// Null for Init, which finishes within the call.
    /// </summary>
    public Action? OnComplete;
    public bool IsTutorial;
    public Action? ShowMultiResultDetailPopup;
}

public sealed class ResultAchieveViewModel : ViewModelBase
{
    /// <summary>
    /// The places Center, Left and Right are also reached by names put together in ShowStudents, so
    /// renaming one of these fields breaks it without a compile error.
    /// </summary>
    public StandCharaViewModel StandCharaCenter = new(), StandCharaLeft = new(), StandCharaRight = new();
    public ViewState StandCharaCenter_State, StandCharaLeft_State, StandCharaRight_State;
    public CharaLabelViewModel StandCharaCenterCharaSerif = new(), StandCharaLeftCharaSerif = new(), StandCharaRightCharaSerif = new();
    public ViewState StandCharaCenterCharaSerif_State, StandCharaLeftCharaSerif_State, StandCharaRightCharaSerif_State;

    public MissionContentViewModel Mission01 = new(), Mission02 = new(), Mission03 = new();

    public ViewState Progress_State;
    public string ProgressTitleLabel = "";
    public RvbMeterViewModel ProgressGainMeter = new(), ProgressBeforeMeter = new();

    public ViewState MultiResultDetailButton_State;
    public TapAction? MultiResultDetailButton;

    public RvbScrollViewModel<ResultDropItemViewModel> DropItemScroll = new();
    /// <summary>
    /// Shown in place of the items when there are neither drops nor rewards.
    /// </summary>
    public ViewState NonDropContent_State;
    public CampaignIconListController CampaignIconContent = new();
    public ViewState CampaignIconContent_State;
    public SoundViewModel CharaVoice = new();
    public ItemDetailPopupController ItemDetailPopup = new();
}

/// <summary>What a practice has reached: the chapter's progress, its goals and everything that was found, and what two students say to it.</summary>
public sealed class ResultAchieveController : Controller<ResultAchieveViewModel, ResultAchieveLinkerModel>
{
    /// <summary>
    /// Voice numbers, chosen in VoiceOf by score first and by card only above the border of S.
    /// </summary>
    private const int BelowA = 113, BelowS = 114, WellDone = 115, WellDoneRare = 116, WellDoneRarest = 117;

    private ResultAchieveViewModel _ViewModel = null!;
    private ResultAchieveLinkerModel _linker = null!;
    /// <summary>
    /// Created by Init, as is the board; Play would fail on either without it.
    /// </summary>
    private GainMeter _progress = null!;
    private GoalBoard _board = null!;

    private PracticeResultContents ApiData => _linker.ApiData;

    private PracticeData PracticeData => _linker.PracticeData;

    protected override void _Action(ResultAchieveViewModel viewModel, ResultAchieveLinkerModel? args)
    {
        (_ViewModel, _linker) = (viewModel, args!);
        if (args!.State == ResultAchieveLinkerModel.States.Init)
            Init();
        else
            SrvnQueue.Start(new([Speak, RaiseProgress, _board.TickGoals, _board.ShowItems]), args.OnComplete);
    }

    private void Init()
    {
        var practice = MstPracticeCompatible.GetMstParactice(PracticeData.StageId, PracticeCast.EventTypeOf(PracticeData));
        ShowStudents();
        // Free mode only hides the progress; the meter is set up and filled all the same.
        _ViewModel.Progress_State = ViewStateUtil.IsVisible(!PracticeData.IsFreeMode);
        _ViewModel.ProgressTitleLabel = MstChapterCompatible.GetMstChapter(practice.mstChapterId, PracticeCast.EventTypeOf(PracticeData)).name ?? "";
        // A single level from 0 to 100: GainMeter keeps values within it, so 120 shows as 100.
        _progress = new(_ViewModel.ProgressBeforeMeter, _ViewModel.ProgressGainMeter, [0, 100]);
        _progress.Show(ApiData.ProgressBefore);
        _ViewModel.MultiResultDetailButton_State = ViewStateUtil.IsVisible(ApiData.ResultDetails.Length > 0);
        _ViewModel.MultiResultDetailButton = () => _linker.ShowMultiResultDetailPopup!();
        var goals = MstPracticeAchievesCompatible.Get(PracticeData.StageId, PracticeCast.EventTypeOf(PracticeData));
        // Three rows, so the board takes the first three goals and leaves out further ones.
        _board = new([_ViewModel.Mission01, _ViewModel.Mission02, _ViewModel.Mission03], _ViewModel.DropItemScroll, timer => _Timer = timer);
        _board.Show(ApiData.Achieves.Select(achieve =>
        {
            // The answer names goals only by id; title and reward come from the master data. An
            // unknown id throws and names itself in the message.
            var goal = Array.Find(goals, goal => goal.id == achieve.MstAchieveId) ?? throw new KeyNotFoundException($"mstAchieve is null -> {achieve.MstAchieveId}");
            return new ResultGoal(goal.title, Item.Create(goal.itemId, goal.itemType, goal.itemNum), achieve.IsClear, achieve.IsCleard);
        }), ApiData.DropItems, _ViewModel.ItemDetailPopup);
        // Read after Show, which builds the list. Rewards of goals reached just now count too, so
        // the notice needs both to be missing.
        _ViewModel.NonDropContent_State = ViewStateUtil.IsVisible(_board.IsEmpty);
        _ViewModel.CampaignIconContent_State = ViewStateUtil.IsVisible(ApiData.CampaignIcons.Length > 0);
        _ViewModel.CampaignIconContent.ActionArgs = new()
        {
            CampaignIconData = ApiData.CampaignIcons,
            CardIds = Array.ConvertAll(ApiData.Cards, card => card.CardDetail!.MstCardId),
        };
    }

    /// <summary>One student stands in the middle, two side by side.</summary>
    private void ShowStudents()
    {
        var students = ApiData.ResultCharacters;
        // The names complete the field names used below.
        var places = students.Length == 1 ? new[] { "Center" } : ["Left", "Right"];
        // Sets all three places, so those not in use are hidden explicitly.
        foreach (var place in new[] { "Center", "Left", "Right" })
            _ViewModel[$"StandChara{place}_State"] = _ViewModel[$"StandChara{place}CharaSerif_State"] = ViewStateUtil.IsVisible(places.Contains(place));
        // Zip stops at the shorter side: a third student would have no place and is left out.
        foreach (var (place, student) in places.Zip(students))
        {
            var character = MasterUtil.Get<MstCharacters>(student.CharacterId);
            _ViewModel[$"StandChara{place}"] = new StandCharaViewModel
            {
                AssetPath = Rpath.StandChara(student.CharacterId, student.CostumeId),
                MstCharaId = student.CharacterId,
            };
            // The text may carry a backslash and an n as two characters; they become a real line
            // break.
            _ViewModel[$"StandChara{place}CharaSerif"] = new CharaLabelViewModel
            {
                MstChara = character,
                NameLabel = character.givenName ?? "",
                MessageLabel = student.Serif.Replace("\\n", "\n"),
            };
        }
    }

    private void Speak(Action next)
    {
        // Only the first student speaks, even when two are shown; without any there is no voice.
        if (ApiData.ResultCharacters.FirstOrDefault() is { } speaker)
        {
            // The tutorial has a fixed student and line, whatever the score.
            var (student, voice) = _linker.IsTutorial ? (PracticeDefine.TUTORIAL_RESULT_CLEAR_CHARA_ID, PracticeDefine.TUTORIAL_RESULT_CLEAR_VOICE_ID)
                : (speaker.CharacterId, VoiceOf(speaker.CharacterId));
            _ViewModel.CharaVoice = new() { LoadPath = Rpath.Voice(student, voice), MstCharaId = student, Type = SoundManager.Types.Voice };
        }
        // Goes on at once, so the progress grows while the voice is still speaking.
        next();
    }

    private int VoiceOf(int characterId)
    {
        var practice = MstPracticeCompatible.GetMstParactice(PracticeData.StageId, PracticeCast.EventTypeOf(PracticeData));
        var score = PracticeData.Characters.Sum(student => student.Score);
        // Reaching a border is enough. With A at 50,000 and S at 80,000, a score of 49,999 gives
        // 113, 50,000 gives 114, and 80,000 goes on to the praise below.
        if (score < practice.borderS)
            return score < practice.borderA ? BelowA : BelowS;
        // Throws if the speaker is not among the students of the practice.
        var student = PracticeData.Characters.First(student => student.CharacterId == characterId);
        // A stage character gets the highest praise before her card is looked at; for the others
        // rarity 4 and 3 have their own lines and the rest share one.
        return student.IsStageCharacter ? WellDoneRarest : MasterUtil.Get<MstCards>(student.CardDetail!.MstCardId).rarity switch
        {
            4 => WellDoneRarest,
            3 => WellDoneRare,
            _ => WellDone,
        };
    }

    /// <summary>
    /// With no progress to add, Fill calls next at once and the goals follow directly.
    /// </summary>
    private void RaiseProgress(Action next) => _progress.Fill(ApiData.ProgressAfter, next);
}

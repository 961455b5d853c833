/*
 * Builds the view state of one panel in the stage drum roll from the server's data for a stage and
 * the matching master data. There is a constructor for practices, one for concerts and one for an
 * event's great concert. Each sets the kind, status, attribute and picture first and then, for
 * events, replaces part of that. The private Show helpers write the same fields, so the later call
 * wins and their order matters. The controller adds the tap actions afterwards and may call
 * WaitForUnlock, which overrides the status set here.
 */
using Clubroom.Client.Play;
using Clubroom.Protocol.Rules;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Screens.Stages;

/// <summary>A stage of the drum roll: a practice with its students and goals, or a concert with the player's best rank, its level, or what it takes.</summary>
public sealed class StagePanelViewModel : StateByChangeCanvasViewModelBase
{
    /// <summary>Stands for no attribute, nor for the sign of those without one.</summary>
    private const int NoElement = 99;

    public Asset? StageThum;
    /// <summary>
    /// The practice constructor writes these icons and their states by names that it builds, such
    /// as "HeadIcon01_State", so a field renamed here has to be renamed there too.
    /// </summary>
    public Asset? HeadIcon01, HeadIcon02, HeadIcon03;
    public ViewState HeadIcon01_State = ViewState.Invisible, HeadIcon02_State = ViewState.Invisible, HeadIcon03_State = ViewState.Invisible;
    public ViewState MiniTalkIcon01_State = ViewState.Invisible, MiniTalkIcon02_State = ViewState.Invisible, MiniTalkIcon03_State = ViewState.Invisible;
    public ViewState NextMiniTalkIcon01_State = ViewState.Invisible, NextMiniTalkIcon02_State = ViewState.Invisible, NextMiniTalkIcon03_State = ViewState.Invisible;
    public string PracticeName = "", ConcertName = "";
    public ViewState PracticeName_State, ConcertName_State;
    public ViewState Icon00, Icon01, Icon02, Icon03;
    public ViewState ConsumeStamina_State;
    public string ConsumeNum = "";
    public ViewState AchieveContent, AchieveIcon01, AchieveIcon02, AchieveIcon03;
    public ViewState BestScoreContent, RankS, RankA, RankB, RankC, RankNon;

    // What only the concerts of events have.
    public ViewState TicketConcertIcon = ViewState.Invisible;
    public string EventConcertName = "", EventConcertLevelLabel = "";
    public ViewState EventConcertName_State = ViewState.Invisible, EventConcertLevel_State = ViewState.Invisible;
    public ConcertDifficultIconViewModel ConcertDifficult = new();
    public ViewState RaidEventContent_State = ViewState.Invisible;
    public RvbMeterViewModel EstimationtMeter = new();
    public string EstimationtPointLabel = "";
    public Asset? Stars;
    public ViewState Stars_State = ViewState.Invisible;
    public ViewState TicketEventContent_State = ViewState.Invisible;
    public string RemaindCountLabel = "";
    /// <summary>
    /// Set by the controller in an object initializer, and just for the great concert; on other
    /// panels it stays null.
    /// </summary>
    public TapAction? ButtonRemaindChallenge;

    public ViewState NewIcon, ClearIcon, CompleteIcon, Lock;
    public TapAction? PanelButton;
    public AnimModel? AnimationSet;

    public StagePanelViewModel()
    {
    }

    public StagePanelViewModel(StageSelectPracticeStage stage, int eventType, MstPracticeCompatible practice, MstPlaceCompatible place)
    {
        // ShowKind and ShowStatus give the fields without an initial value their state.
        ShowKind(isPractice: true);
        ShowStatus(stage.Status);
        ShowElement(practice.element);
        StageThum = Rpath.StagePracticeThumbnail(place.backgroundId);
        PracticeName = place.name ?? "";
        ConsumeNum = $"{practice.consumeStamina}";
        (AchieveIcon01, AchieveIcon02, AchieveIcon03) =
            (ViewStateUtil.IsVisible(stage.Achieve1), ViewStateUtil.IsVisible(stage.Achieve2), ViewStateUtil.IsVisible(stage.Achieve3));

        // Sorting by id gives the students a fixed order whatever the server sends, and Take drops
        // those beyond the icons there are. Index counts from 0, so the first student gets
        // "HeadIcon01". Icons left without a student keep their initial Invisible.
        foreach (var (i, student) in stage.StageCharacters.OrderBy(student => student.CharacterId).Take(Count("HeadIcon")).Index())
        {
            // The student's skill depends on the chapter and the kind of event as well, and its
            // attribute goes into the head icon.
            var skillId = MstStageCharacterCompatible.GetMstPracticeStageCharacter(practice.mstChapterId, student.CharacterId, (EventTypes)eventType).mstStageCharacterSkillId;
            this[$"HeadIcon{i + 1:00}_State"] = ViewState.Normal;
            this[$"HeadIcon{i + 1:00}"] = Rpath.CharaAlignmentHeadIcon(student.CharacterId, MasterUtil.Get<MstStageCharacterSkills>(skillId).element);
            this[$"NextMiniTalkIcon{i + 1:00}_State"] = ViewStateUtil.IsVisible(student.IsMiniTalkActive);
            // Needs a talk that is not active, so one student never shows this icon together with
            // the one above.
            this[$"MiniTalkIcon{i + 1:00}_State"] = ViewStateUtil.IsVisible(student is { IsMiniTalkActive: false, HasStageCharacterStory: true });
        }
    }

    public StagePanelViewModel(StageSelecteventTypemstChapterIdConcertStage stage, EventTypes eventType, MstConcertCompatible concert, MstPlaceCompatible place)
    {
        // Must come first: it sets the name, attribute and score display that the branches below
        // replace.
        ShowConcert(concert, place, stage.Status);
        if (eventType is EventTypes.RaidEvent)
        {
            ShowRaid(concert, stage.ConcertLevel, stage.CurrentScore);
            // A raid's attribute comes with the stage and replaces the one from the master data
            // that ShowConcert has just shown.
            ShowElement(stage.ConcertElement);
            return;
        }
        if (eventType is not EventTypes.None)
        {
            // NoElement matches none of the four icons, so all of them are hidden again.
            ShowElement(NoElement);
            TicketConcertIcon = ViewState.Normal;
            // The concert's own name gives way to a text shared by the concerts of these events.
            ConcertName = LocalizeUtil.GetUILocalizeText(EVENT_CONCERT_KEY);
        }
        // Raids have returned by now, so the best rank shows for chapters and for the other
        // events. The marks test the same value, so no two of them show together.
        var rank = (ConcertRank)stage.Rank;
        BestScoreContent = ViewState.Normal;
        RankNon = ViewStateUtil.IsVisible(rank is ConcertRank.Non);
        RankC = ViewStateUtil.IsVisible(rank is ConcertRank.C);
        RankB = ViewStateUtil.IsVisible(rank is ConcertRank.B);
        RankA = ViewStateUtil.IsVisible(rank is ConcertRank.A);
        RankS = ViewStateUtil.IsVisible(rank is ConcertRank.S);
    }

    /// <summary>An event's great concert. In all but raids it takes one of the few plays.</summary>
    public StagePanelViewModel(
        StageSelecteventTypemstChapterIdSpConcertStage stage, EventTypes eventType, MstConcertCompatible concert, MstPlaceCompatible place, TicketEventData tickets)
    {
        // As with the other concerts this comes first, since ShowLevel later moves the name that
        // it sets.
        ShowConcert(concert, place, stage.Status);
        ShowElement(stage.ConcertElement);
        (Stars, Stars_State) = (Rpath.EventConcertStars(MasterUtil.Get<MstEventChapters>(concert.mstChapterId).eventId), ViewState.Normal);
        // The stars are set before this branch, so raids and encores show them as well.
        if (eventType is EventTypes.RaidEvent)
        {
            ShowRaid(concert, stage.ConcertLevel, stage.CurrentScore);
            return;
        }
        // An encore shows its level in place of a count of plays, and its panel stays enabled or
        // not as its status says.
        if (concert.concertType is ConcertType.AnniversaryEncore)
        {
            ShowLevel(stage.ConcertLevel);
            return;
        }
        // Replaces the state that ShowStatus took from the lock: with 1 play or more the panel is
        // enabled, with 0 it is not.
        ObjectState = ViewStateUtil.IsEnable(tickets.ConcertChallengeRemain > 0);
        TicketEventContent_State = ViewState.Normal;
        RemaindCountLabel = Util.StageSelect.CountText(tickets.ConcertChallengeRemain);
    }

    /// <summary>A stage that has just been released shows as locked until its lock has sprung open.</summary>
    public void WaitForUnlock() => (Lock, NewIcon, ObjectState) = (ViewState.Normal, ViewState.Invisible, ViewState.Disable);

    /// <summary>
    /// The name, stamina and goals of a practice are the opposite of a concert's name, so one flag
    /// drives both. The best score starts hidden for both kinds, and the concert constructor turns
    /// it on once raids are dealt with.
    /// </summary>
    private void ShowKind(bool isPractice)
    {
        PracticeName_State = ConsumeStamina_State = AchieveContent = ViewStateUtil.IsVisible(isPractice);
        ConcertName_State = ViewStateUtil.IsVisible(!isPractice);
        BestScoreContent = ViewState.Invisible;
    }

    /// <summary>
    /// What the two concert constructors share. It leaves the concert looking like one of a
    /// chapter, and they add what events change.
    /// </summary>
    private void ShowConcert(MstConcertCompatible concert, MstPlaceCompatible place, int status)
    {
        ShowKind(isPractice: false);
        ShowStatus(status);
        ShowElement(concert.element);
        StageThum = Rpath.StageConcertThumbnail(place.backgroundId);
        ConcertName = concert.name ?? "";
    }

    /// <summary>Raids have a goal. All of their concerts grow harder with each time but the one that ends the story.</summary>
    private void ShowRaid(MstConcertCompatible concert, int level, int score)
    {
        // The goal depends on the level, and the concert must have its event data. With a goal of
        // 10,000 and a score of 2,500 the label reads "7,500" and the meter, from 0 to 10,000,
        // starts at 2,500.
        var goal = concert.MstEventConcert!.ScoreToClear(EventTypes.RaidEvent, level);
        (RaidEventContent_State, EstimationtPointLabel) = (ViewState.Normal, $"{goal - score:N0}");
        EstimationtMeter = new() { Size = [0, goal], InitValue = score };
        // The concert that ends the story keeps its name in the usual place, with neither level
        // nor difficulty.
        if (concert.concertType is ConcertType.Scenario)
            return;
        ShowLevel(level);
        ConcertDifficult = new(concert.concertType);
    }

    /// <summary>The level stands below the name.</summary>
    private void ShowLevel(int level)
    {
        (EventConcertName, ConcertName_State, EventConcertName_State) = (ConcertName, ViewState.Invisible, ViewState.Normal);
        (EventConcertLevelLabel, EventConcertLevel_State) = ($"Lv{level}", ViewState.Normal);
    }

    /// <summary>
    /// Concerts send their status in the same numbers as practices, so both are read as
    /// PracticeState. Locked is the one state that disables the panel.
    /// </summary>
    private void ShowStatus(int status)
    {
        var state = (PracticeState)status;
        Lock = ViewStateUtil.IsVisible(state is PracticeState.Lock);
        NewIcon = ViewStateUtil.IsVisible(state is PracticeState.New);
        ClearIcon = ViewStateUtil.IsVisible(state is PracticeState.Clear);
        CompleteIcon = ViewStateUtil.IsVisible(state is PracticeState.Complete);
        ObjectState = ViewStateUtil.IsEnable(state is not PracticeState.Lock);
    }

    /// <summary>
    /// Attributes 0 to 3 have an icon each. Any other number, such as NoElement, hides all four,
    /// which is how the attribute is taken away.
    /// </summary>
    private void ShowElement(int element) => (Icon00, Icon01, Icon02, Icon03) = (
        ViewStateUtil.IsVisible(element == 0), ViewStateUtil.IsVisible(element == 1), ViewStateUtil.IsVisible(element == 2), ViewStateUtil.IsVisible(element == 3));
}

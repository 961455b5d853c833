using Clubroom.Client.Play;
using static Define.CardFormationDefine;
using static Define.Stage;
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Formation;

/// <summary>What a screen opens the preparation of a practice or concert with.</summary>
public sealed class PreparationLinkerModel
{
    /// <summary>An answer that was fetched already.</summary>
    public PreparationApiData? ApiData;

    public StageType StageType;

    /// <summary>The practice or concert.</summary>
    public int MstId;

    /// <summary>0 for the main story.</summary>
    public int EventId;

    public Action<HeaderLinker>? UpdateHeader;
    public Action? OnCancel;
    public Action? OnRetire;

    /// <summary>Takes the error with which the server refused a stage that is over.</summary>
    public Action<ulong>? OnExpired;

    public bool IsTutorial;
    public TutorialRoot TutorialRoot;
    public StageSelecteventTypemstChapterIdChapterData? ChapterData;
    public bool IsScenarioMode;

    /// <summary>All cards of the player.</summary>
    public CardDetail[] Cards = [];

    public StageSelectMiniTalkCharacter[] MiniTalkCharacters = [];

    // What only events have.

    public TicketEventData? TicketEventData;

    /// <summary>The attribute of a concert, as far as it is known.</summary>
    public int StageElement;

    /// <summary>How many seconds a concert had left, and when that was, in seconds since the program's start.</summary>
    public int EventConcertServerTime, EventConcertClinetTime;

    /// <summary>Opened between the waves of a practice, or to play a concert again: then whoever has opened it plays the concert.</summary>
    public bool IsParcticeToConcert, IsReplayConcert;

    public Action<EventConcertLinkerModel>? PlayConcert;
}

/// <summary>What the server says of a stage before it is played, in one form for every kind of stage.</summary>
public sealed class PreparationApiData
{
    /// <summary>The formation to show first, counted from 1.</summary>
    public int SelectFormationId;

    /// <summary>The formation used last is not the one made for the stage's attribute.</summary>
    public bool IsDifferentFormationId;

    public int LimitedDropTermId;
    public bool Achieve1, Achieve2, Achieve3;

    /// <summary>The player's best rank; without one, only a single run can be started.</summary>
    public int Rank;

    public PreparationFormationData[] FormationDataArray = [];
    public StageCharacter[] StageCharacters = [];
    public CampaignIcon[] CampaignIcons = [];
    public FormationSettingModel FormationSetting = new();

    /// <summary>How many runs to start at once.</summary>
    public int ExecCount = 1;

    public bool RememberExecCount;

    // What only the concerts of events have.
    public int ConcertLevel, ConcertElement, ConcertRemainTime, CurrentEvaluationPredictionValue;
    public PreparationBoostData[] BoostDataArray = [];

    /// <summary>The level that can't be chosen any more, the highest one there is, and the one played last; 0 for none.</summary>
    public int NowChallengeProductionConcertLevel, ReleaseProductionConcertMaxLevel, LastChallengeLevel;

    public int MotivationLevel, MotivationExp;
    public Item[] EventPointBoostItems = [];
    public Item? LastSelectBoostItem;

    /// <summary>Who has played in an anniversary's concert today, and its piece.</summary>
    public int[] PlayedMemberIds = [];
    public int MusicId;

    public PreparationApiData()
    {
    }

    public PreparationApiData(RaidPreparationstageTypemstStageIdContents answer) => Take(answer);

    public PreparationApiData(TicketPreparationstageTypemstStageIdelementContents answer)
    {
        Take(answer);
        (NowChallengeProductionConcertLevel, ReleaseProductionConcertMaxLevel) = (answer.NowChallengeProductionConcertLevel, answer.ReleaseProductionConcertMaxLevel);
        (MotivationLevel, MotivationExp) = (answer.NowMotivationLevel, answer.NowMotivationExp);
        (EventPointBoostItems, LastSelectBoostItem) = (answer.EventPointBoostItems, answer.LastSelectBoostItems.FirstOrDefault());
    }

    public PreparationApiData(AnniversaryPreparationContents answer)
    {
        Take(answer);
        (NowChallengeProductionConcertLevel, ReleaseProductionConcertMaxLevel) = (answer.NowChallengeProductionConcertLevel, answer.ReleaseProductionConcertMaxLevel);
        (MotivationLevel, MotivationExp) = (answer.NowMotivationLevel, answer.NowMotivationExp);
        (EventPointBoostItems, LastSelectBoostItem) = (answer.EventPointBoostItems, answer.LastSelectBoostItems.FirstOrDefault());
        (LastChallengeLevel, PlayedMemberIds, MusicId) = (answer.LastChallengeLevel, answer.PlayedMemberIds, answer.MstMusicId);
    }

    /// <summary>Takes the answer for a stage of the main story, and its header.</summary>
    public PreparationApiData(PreparationstageTypemstStageIdContents answer)
    {
        Take((PreparationContents)answer);
        SelectFormationId = answer.SelectFormationId;
        IsDifferentFormationId = answer.IsDifferentFormationId;
        LimitedDropTermId = answer.LimitedDropTermId;
        Rank = answer.Rank;
    }

    private void Take(EventPreparationContents answer)
    {
        Take((PreparationContents)answer);
        SelectFormationId = answer.BeforeFormationId;
        (ConcertLevel, ConcertElement, ConcertRemainTime) = (answer.ConcertLevel, answer.ConcertElement, answer.ConcertRemainSeconds);
        (CurrentEvaluationPredictionValue, BoostDataArray) = (answer.CurrentEvaluationPredictionValue, answer.BoostDataArray);
    }

    private void Take(PreparationContents answer)
    {
        HeaderInfo.SetData(answer.HeaderData);
        (Achieve1, Achieve2, Achieve3) = (answer.Achieve1, answer.Achieve2, answer.Achieve3);
        FormationDataArray = answer.FormationDataArray;
        StageCharacters = answer.StageCharacters;
        CampaignIcons = answer.CampaignIcons;
        FormationSetting = new()
        {
            PracticeGroupSetType = (FormationSetting)answer.PracticeGroupSetType,
            ConcertGroupSetType = (FormationSetting)answer.ConcertGroupSetType,
        };
        (ExecCount, RememberExecCount) = (Math.Max(1, answer.ExecCount), answer.ExecCount > 0);
    }
}

/// <summary>Which formation comes first in a preparation.</summary>
public sealed class FormationSettingModel
{
    public FormationSetting PracticeGroupSetType = FormationSetting.LastTime, ConcertGroupSetType = FormationSetting.LastTime;

    public FormationSettingModel CopyInstance() => (FormationSettingModel)MemberwiseClone();
}

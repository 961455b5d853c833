namespace Clubroom.Protocol.Api;

/// <summary>What every preparation is answered with.</summary>
public abstract class PreparationContents
{
    public HeaderData? HeaderData;
    public int PracticeGroupSetType, ConcertGroupSetType;
    public PreparationFormationData[] FormationDataArray = [];
    public StageCharacter[] StageCharacters = [];
    public bool Achieve1, Achieve2, Achieve3;
    public int ExecCount;
    public CampaignIcon[] CampaignIcons = [];
}

/// <summary>What the preparation of an event's concert is answered with.</summary>
public abstract class EventPreparationContents : PreparationContents
{
    public int BeforeFormationId, ConcertLevel, ConcertElement, CurrentEvaluationPredictionValue, ConcertRemainSeconds;
    public PreparationBoostData[] BoostDataArray = [];
}

/// <summary>Prepares the concert of the anniversary event.</summary>
public sealed class AnniversaryPreparationPost()
    : Post<AnniversaryPreparationSchemaPost, AnniversaryPreparationSchema>("anniversary_preparation");
public sealed class AnniversaryPreparationSchemaPost
{
    public int stage_type, mst_stage_id, element;
    public bool exec_auto_formation;
}
public sealed class AnniversaryPreparationSchema : ResponseSchema<AnniversaryPreparationContents>;
public sealed class AnniversaryPreparationContents : EventPreparationContents
{
    public int NowChallengeProductionConcertLevel, ReleaseProductionConcertMaxLevel, NowMotivationLevel,
        NowMotivationExp;
    public Item[] EventPointBoostItems = [], LastSelectBoostItems = [];
    public int LastChallengeLevel;
    public int[] PlayedMemberIds = [];
    public int MstMusicId;
}
public sealed class PreparationFormationData
{
    public CardFormation? CardFormations;
    public int EvaluationPredictionValue;
    public LevelPredictionValue[] TicketEventEvaluationPredictionValues = [];
    public int SpBonusPoint;
}
public sealed class LevelPredictionValue { public int StageLevel, EvaluationPredictionValue; }
public sealed class StageCharacter
{
    public int CharacterId, CostumeId, ProficiencyNum;
    public bool IsRelease, HasStageCharacterStory, IsMiniTalkActive;
    public int Score;
}
public sealed class PreparationBoostData { public int ConsumeSp, BoostRate; }

/// <summary>Lists the cards to change a formation with.</summary>
public sealed class PreparationCardsGet() : Get<PreparationCardsSchema>("preparation/cards");
public sealed class PreparationCardsSchema : ResponseSchema<PreparationCardsContents>;
public sealed class PreparationCardsContents { public CardDetail[] Cards = []; }

/// <summary>Prepares a practice or a concert.</summary>
public sealed class PreparationstageTypemstStageIdGet()
    : Get<PreparationstageTypemstStageIdSchema>("preparation/{stage_type}/{mst_stage_id}");
public sealed class PreparationstageTypemstStageIdSchema : ResponseSchema<PreparationstageTypemstStageIdContents>;
public sealed class PreparationstageTypemstStageIdContents : PreparationContents
{
    public int SelectFormationId;
    public bool IsDifferentFormationId;
    public int Rank, LimitedDropTermId;
}

/// <summary>Prepares a concert of a raid event.</summary>
public sealed class RaidPreparationstageTypemstStageIdGet()
    : Get<RaidPreparationstageTypemstStageIdSchema>("raid_preparation/{stage_type}/{mst_stage_id}");
public sealed class RaidPreparationstageTypemstStageIdSchema
    : ResponseSchema<RaidPreparationstageTypemstStageIdContents>;
public sealed class RaidPreparationstageTypemstStageIdContents : EventPreparationContents;

/// <summary>Prepares a concert of a ticket event.</summary>
public sealed class TicketPreparationstageTypemstStageIdelementGet()
    : Get<TicketPreparationstageTypemstStageIdelementSchema>(
        "ticket_preparation/{stage_type}/{mst_stage_id}/{element}");
public sealed class TicketPreparationstageTypemstStageIdelementSchema
    : ResponseSchema<TicketPreparationstageTypemstStageIdelementContents>;
public sealed class TicketPreparationstageTypemstStageIdelementContents : EventPreparationContents
{
    public int NowChallengeProductionConcertLevel, ReleaseProductionConcertMaxLevel, NowMotivationLevel,
        NowMotivationExp;
    public Item[] EventPointBoostItems = [], LastSelectBoostItems = [];
    public bool ShowSpecialEffect;
}

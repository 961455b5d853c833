/*
 * Describes the calls that play, resume, end and give up concerts, both ordinary ones and those of
 * events. Play and replay answers share base contents, so the same code can show a concert whether
 * it is new or resumed, while results have separate types. Answers use PascalCase fields but
 * request bodies use snake_case, and ApiJson takes both letter by letter. Nothing is computed
 * here: scores and skills arrive worked out.
 */
namespace Clubroom.Protocol.Api;

/// <summary>A concert as the server has worked it out.</summary>
public class ConcertContents
{
    /// <summary>
    /// Ordinary and event concerts both inherit these fields, so a change here reaches the play and
    /// replay answers of both kinds.
    /// </summary>
    public int Gender, TotalCardParam;
    public ConcertUnisonSkill[] UnisonSkills = [];
    public int ResultScore;
    public CardSkill[] CardSkills = [];
    public int SupportPoint;
}

/// <summary>The concert of an event.</summary>
public abstract class EventConcertContents : ConcertContents
{
    /// <summary>
    /// Read from the same flat JSON object as the inherited fields, not from a nested one.
    /// </summary>
    public int ConcertLevel, EventChapterId, EventId, Progress;
    public EventConcertChara[] Characters = [];
    public EventConcertCutin[] Cutins = [];
    public int ChangeBgmId;
}

/// <summary>What an event's concert brought.</summary>
public abstract class EventConcertResultContents
{
    /// <summary>
    /// ConcertResultContents doesn't derive from this class although several fields have the same
    /// names, so a change meant for both results has to be made twice.
    /// </summary>
    public int GainEventPoint;
    /// <summary>
    /// Elements are converted one by one, so [5,"7"] reads as 5 and 7.
    /// </summary>
    public int[] GainSpecialEffectPoints = [];
    public int CurrentEventPoint, ConcertLevel, AppearanceConcertId, AppearanceConcertLevel;
    public bool IsStoryRelease;
    public StoryDetail[] ReleaseStoryList = [];
    public string AdvName = "";
    public int Gender;
    public CardFormation? CardFormation;
    public int SupportPoint;
    public int[] ReleaseTutorialMstIds = [];
    public ToastInfo[] ToastInfo = [];
    public EventReward[] EventRewardDatas = [];
}

/// <summary>Plays a concert of a raid event.</summary>
public sealed class ConcertEventPlayPost()
    : Post<ConcertEventPlaySchemaPost, ConcertEventPlaySchema>("concert/event/play");
/// <summary>
/// These names go into the body as they stand, so giving them the casing of the other records would
/// change the request. An unset boost is still sent, as 0.
/// </summary>
public sealed class ConcertEventPlaySchemaPost { public int deck_id, boost, event_id, concert_id; }
public sealed class ConcertEventPlaySchema : ResponseSchema<ConcertEventPlayContents>;
/// <summary>
/// Adds nothing of its own, so code written for EventConcertContents can take this answer and the
/// replay's alike.
/// </summary>
public sealed class ConcertEventPlayContents : EventConcertContents;
public sealed class ConcertUnisonSkill
{
    public int UnisonSkillId, AddNum;
    public int[] CharacterIds = [];
    public int SkillTargetType;
}
public sealed class CardSkill
{
    public int MstCardId, AddNum;
    public int[] CharacterIds = [];
    public int CardScore, SpecialEffectType, SkillTargetType;
    /// <summary>
    /// Null when the answer has no further skill for this card. AdditionalSkill has no such field
    /// itself, so the nesting ends after one level.
    /// </summary>
    public AdditionalSkill? AdditionalCardSkill;
}
public sealed class AdditionalSkill
{
    public int MstCardId, AddNum;
    public int[] CharacterIds = [];
    public int CardScore, SpecialEffectType, SkillTargetType;
}
public sealed class EventConcertChara { public int MstCharaId, PositionId; public bool IsConductor, IsStageChara; }
public sealed class EventConcertCutin
{
    public int CutinCardId, SettingIllustType, SettingCostumeType, CardScore, SpecialEffectType;
}

/// <summary>Fetches a paused event concert, of whatever event.</summary>
public sealed class ConcertEventReplayGet() : Get<ConcertEventReplaySchema>("concert/event/replay");
public sealed class ConcertEventReplaySchema : ResponseSchema<ConcertEventReplayContents>;
public sealed class ConcertEventReplayContents : EventConcertContents
{
    /// <summary>
    /// This field and those below come only with a replay; code that handles a freshly played
    /// concert has to get such values elsewhere.
    /// </summary>
    public int EventPoint, MotivationLevel;
    public Item[] EventPointBoostItems = [];
    public int MusicId;
    public int[] FormationCardIds = [];
}

/// <summary>Ends the concert of a raid event.</summary>
public sealed class ConcertEventResultPost() : Post<ConcertEventResultSchema>("concert/event/result");
/// <summary>
/// The request has no body type and names no concert, unlike retire, which sends a concert_id.
/// </summary>
public sealed class ConcertEventResultSchema : ResponseSchema<ConcertEventResultContents>;
public sealed class ConcertEventResultContents : EventConcertResultContents
{
    public int BeforeScore, AfterScore;
}
public sealed class EventReward
{
    public int Point;
    /// <summary>
    /// Item and CardDetail are both optional, and nothing here ties one to the other, so check each
    /// before use.
    /// </summary>
    public Item? Item;
    public bool IsLoop;
    public CardDetail? CardDetail;
}

/// <summary>Gives up a concert of a raid event.</summary>
public sealed class ConcertEventRetirePost()
    : Post<ConcertEventRetireSchemaPost, ConcertEventRetireSchema>("concert/event/retire");
public sealed class ConcertEventRetireSchemaPost { public int concert_id; }
public sealed class ConcertEventRetireSchema : ResponseSchema<Empty>;

/// <summary>Plays a concert; the server works it out whole.</summary>
public sealed class ConcertPlaymstConcertIdPost()
    : Post<ConcertPlaymstConcertIdSchemaPost, ConcertPlaymstConcertIdSchema>("concert/play/{mst_concert_id}");
/// <summary>
/// The concert is chosen by the route, the deck and the number of plays by the body. All three
/// fields are always written, so an unset play_num goes out as 0.
/// </summary>
public sealed class ConcertPlaymstConcertIdSchemaPost { public int deck_id, play_num; public bool remember_exec_count; }
public sealed class ConcertPlaymstConcertIdSchema : ResponseSchema<ConcertPlaymstConcertIdContents>;
public sealed class ConcertPlaymstConcertIdContents : ConcertContents;

/// <summary>Fetches a paused concert.</summary>
public sealed class ConcertReplayGet() : Get<ConcertReplaySchema>("concert/replay");
public sealed class ConcertReplaySchema : ResponseSchema<ConcertReplayContents>;
public sealed class ConcertReplayContents : ConcertContents;

/// <summary>Ends the concert and tells what it brought.</summary>
public sealed class ConcertResultPost() : Post<ConcertResultSchema>("concert/result");
public sealed class ConcertResultSchema : ResponseSchema<ConcertResultContents>;
public sealed class ConcertResultContents
{
    public int ResultScore;
    /// <summary>
    /// The server decides this and IsRankUpdate. No earlier score comes along to compare with,
    /// unlike BeforeScore and AfterScore in the raid result.
    /// </summary>
    public bool IsScoreUpdate;
    public int ResultRank;
    public bool IsRankUpdate;
    public Achieve[] AchieveInfo = [];
    public Item[] ReceivedItems = [];
    /// <summary>
    /// Reads as 0 when the answer doesn't have it, so 0 can't be told from a missing value.
    /// </summary>
    public int ReleaseChapter;
    public StoryDetail[] ReleaseMainStoryDetails = [];
    public string AdvName = "";
    public int Gender;
    public bool IsForcedAdv;
    public ToastInfo[] ToastInfo = [];
    public string[] AchievementIds = [];
    public CampaignIcon[] CampaignIcons = [];
    public int PlayNum;
    /// <summary>
    /// Null if not sent, so check it before reading the formation.
    /// </summary>
    public CardFormation? CardFormation;
    public int SupportPoint;
    public bool ExistPresentItem;
    public int[] ReleaseTutorialMstIds = [];
}
/// <summary>
/// IsClear and IsCleard are two separate JSON members one letter apart; mixing them up compiles and
/// raises no error.
/// </summary>
public sealed class Achieve { public int MstAchieveId; public bool IsClear, IsCleard; }

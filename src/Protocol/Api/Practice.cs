namespace Clubroom.Protocol.Api;

/// <summary>Stores the wave at which the player pauses.</summary>
public sealed class PracticePausePost() : Post<PracticePauseSchemaPost, PracticePauseSchema>("practice/pause");
public sealed class PracticePauseSchemaPost { public int event_id, practice_wave; public bool isAppearanceConcert; }
public sealed class PracticePauseSchema : ResponseSchema<PracticePauseContents>;
public sealed class PracticePauseContents { public int IsConcertAppearance; }

/// <summary>Draws anew which concerts come up.</summary>
public sealed class PracticeRelotteryPost()
    : Post<PracticeRelotterySchemaPost, PracticeRelotterySchema>("practice/relottery");
public sealed class PracticeRelotterySchemaPost { public int event_id, practice_wave; }
public sealed class PracticeRelotterySchema : ResponseSchema<PracticeRelotteryContents>;
public sealed class PracticeRelotteryContents { public PracticeConcertLottery[] AppearanceConcertIds = []; }
public sealed class PracticeConcertLottery { public int WaveNum, ConcertId; }

/// <summary>Ends a practice and tells what it brought.</summary>
public sealed class PracticeResultPost() : Post<PracticeResultSchemaPost, PracticeResultSchema>("practice/result");
public sealed class PracticeResultSchemaPost { public int event_id, practice_id; }
public sealed class PracticeResultSchema : ResponseSchema<PracticeResultContents>;
public sealed class PracticeResultContents
{
    public StoryDetail[] ReleaseMainStoryDetails = [];
    public PracticeReleaseGiftTalkCharacter[] ReleaseGiftTalkCharacters = [];
    public int ProgressBefore, ProgressAfter, GainEventPoint;
    public int[] GainSpecialEffectPoints = [];
    public int CurrentEventPoint, ReleaseChapter;
    public PracticeResultCharacter[] ResultCharacters = [];
    public UserRankUp? UserRank;
    public PracticeCardInfo[] Cards = [];
    public Item[] DropItems = [];
    public PracticeAchieve[] Achieves = [];
    public ToastInfo[] ToastInfo = [];
    public string[] AchievementIds = [];
    public CampaignIcon[] CampaignIcons = [];
    public StageCharacter[] StageCharacters = [];
    public CardFormation? CardFormation;
    public int SupportPoint;
    public bool ExistPresentItem;
    public Item[] StoryReward = [];
    public int[] ReleaseTutorialMstIds = [];
    public PracticeResultDetail[] ResultDetails = [];
    public EventReward[] EventRewardDatas = [];
}
public sealed class PracticeReleaseGiftTalkCharacter { public int CharacterId, MstId; public Item? RewardItem; }
public sealed class PracticeResultCharacter { public int CharacterId, CostumeId; public string Serif = ""; }
public sealed class UserRankUp
{
    public int BeforeRank, AfterRank;
    public string BeforeExp = "", AfterExp = "";
    public string[] TotalExps = [];
    public bool IsRankUp;
    public int BeforeStamina, AfterStamina, BeforeMaxStamina, AfterMaxStamina, BeforeSp, AfterSp, BeforeMaxSp,
        AfterMaxSp;
    public bool IsStaminaOverflow, IsSpOverflow, IsSpRelease;
}
public sealed class PracticeCardInfo
{
    public CardDetail? CardDetail;
    public int Level, LevelExp, GainLevelExp, BondsRank, BondsExp, GainBondsExp;
}
public sealed class PracticeAchieve { public int MstAchieveId; public bool IsClear, IsCleard; }
public sealed class PracticeResultDetail
{
    public int ScoreRank, ActiveFeverWaveNum;
    public PracticeActiveCharacterSkill[] ActiveCharacterSkills = [];
    public PracticeAchieve[] Achieves = [];
    public Item[] DropItems = [];
}
public sealed class PracticeActiveCharacterSkill { public int MstCharacterId, ActiveSkillNum; }

/// <summary>Starts a practice; the server plays it out whole.</summary>
public sealed class PracticeStartPost() : Post<PracticeStartSchemaPost, PracticeStartSchema>("practice/start");
public sealed class PracticeStartSchemaPost
{
    public int event_type, practice_id, deck_id, exec_count;
    public bool remember_exec_count;
}
public sealed class PracticeStartSchema : ResponseSchema<PracticeStartContents>;
public sealed class PracticeStartContents { public PracticeData? Data; public string[] Dummy = []; }
public sealed class PracticeData
{
    public string UuId = "";
    public int EventId;
    public bool IsFreeMode;
    public int StageId, ChallengeCount, LetsCheckBgId, Progress, MaxRecordScore;
    public bool IsAppearanceConcert;
    public int ConcertRemainSeconds;
    public PracticeWave[] Waves = [];
    public int CurrentWave, Fever, AfterFever, AfterFeverWaveNum, FeverMax;
    public string AdvName = "";
    public int Gender;
    public PracticeDeckCharacter[] Characters = [];
}
public sealed class PracticeWave
{
    public int TimelineId, AppearanceConcertId, BackgroundId, FeverBefore, FeverAfter, FeverRemain, FeverRemainMax;
    public bool IsFever;
    public PracticeWaveCharacter[] Characters = [];
    public PracticeLogMessage[] LogMessages = [];
}
public sealed class PracticeWaveCharacter
{
    public int DeckIndex, PracticeOrder, SkillId;
    public Item[] DropItems = [];
}
public sealed class PracticeLogMessage { public int LogType; public string Message = ""; }
public sealed class PracticeDeckCharacter
{
    public CardDetail? CardDetail;
    public int CharacterId, CostumeId, InstrumentId, Score;
    public bool IsStageCharacter, IsConductor;
    public int ReleaseStoryId, ReleaseStoryType;
}

/// <summary>Fetches an unfinished practice.</summary>
public sealed class PracticeeventIdProgressDataGet()
    : Get<PracticeeventIdProgressDataSchema>("practice/{event_id}/progress_data");
public sealed class PracticeeventIdProgressDataSchema : ResponseSchema<PracticeeventIdProgressDataContents>;
public sealed class PracticeeventIdProgressDataContents { public PracticeData? Data; }

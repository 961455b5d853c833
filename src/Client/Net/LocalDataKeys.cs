namespace Clubroom.Client.Net;

/// <summary>What the client remembers between runs. The numbers stand in players' files.</summary>
public enum LocalDataKeys
{
    SoundVolumeVoice = 1,
    SoundVolumeSe = 2,
    SoundVolumeBgm = 3,
    TutorialClear = 4,
    SocialPlatformNotAsk = 5,
    OpenNoticeTime = 6,
    UseSignInWithApple = 7,
    OpenAdvanceTicketPu = 8,
    NotForceOpenAdvanceTicketId = 9,

    /// <summary>The id of the player whom the rest concerns.</summary>
    PlayerId = 10,

    /// <summary>Their game has gone on with another device, and they have yet to be told.</summary>
    HasMovedUntold = 11,

    SoundConfig = 100,
    SpConfig = 101,
    PcWindowSize = 102,
    RecoveryResultConfig = 103,
    LocalNotificationStaminaRecovery = 110,
    LocalNotificationSpRecovery = 111,

    ShowFirstBulkDownLoadPopup = 200,
    ShowDownLoadPopup = 201,

    MasterListVer = 300,
    RawInfoVer = 301,
    AssetInfoVer = 302,
    AssetVer = 310,

    SortFilterCardEnhance = 1001,
    SortFilterFormation,
    SortFilterProfile,
    SortFilterStoryList,
    SortFilterFriend,
    SortFilterMypage,
    SortFilterStudentRosterMember,
    SortFilterStudentRosterCardList,
    SortFilterMyBoardPhoto,
    SortFilterMyBoardSticker,
    SortFilterMyBoardEventBadge,
    SortFilterMyBoardInterior,
    SortFilterMyBoardBoard,
    SortFilterMyBoardBoardFrame,
    SortFilterFavoriteCard,
    SortFilterUserAchieveList,
    SortFilterUserAchieveSet,
    SortFilterMyBoardUserAchieve,
    SortFilterMyBoardUserAchieveSet,
    SortFilterTradeList,
    SortFilterChapterSelect,
    SortFilterStageSelect,
    SortFilterGachaPickupCardList,
    SortFilterGachaIntroductionCardList,

    PracticePauseWave = 2000,
    LastSelectStage = 3000,
    MyBoardLayoutData = 4000,
    EventBoostItemUseConfirmCheckBox = 5000,
    EventMotivationConcertConfirmCheckBox = 5001,

    AutoModeWaitTime = 8001,
    CharacterFeedSpeed,
    AdvIsRestart,
    AdvRestartStoryType,
    AdvRestartStoryId,
    AdvRestartPage,
    AdvRestartIsVoice,
    AdvAutoMode,
    AdvRestartFlags,

    /// <summary>What the stories before it have earned and the player hasn't seen yet.</summary>
    AdvRestartRewards,

    DebugLastName = 9001,
    DebugFirstName,
    DebugKanaFirstName,
    DebugGender,
    DebugIsVoice,
    DebugIsAutoMode,
    DebugIsTrial,
    DebugIsBuiltIn,
    DebugStoryType,
    DebugAdvId,
    DebugScriptMode,
    DebugScriptText,
    DebugBgmVolume,
    DebugSeVolume,
    DebugVoiceVolume,
    DebugScriptAdvIdText,
    DebugIsHideMenu,
}

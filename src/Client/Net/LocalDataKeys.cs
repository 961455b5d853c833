/*
 * Gives each value in the local data file its identity: LocalDataInterface writes a member's
 * number before the value and casts it back on reading. A number must therefore keep its meaning,
 * while names and order may change. The type is not fixed here, so loading must ask for the type
 * that was saved or it gets the default. Absence can carry meaning too: MoveNotice leaves a notice
 * only if HasMovedUntold is missing, not if it is false.
 */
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

    /// <summary>Their game has gone on with another device: whether they have yet to be told.</summary>
    HasMovedUntold = 11,

    /// <summary>
    /// The gaps between the blocks leave room for new members without renumbering old ones.
    /// </summary>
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
    SortFilterFormation = 1002,
    SortFilterProfile = 1003,
    SortFilterStoryList = 1004,
    SortFilterFriend = 1005,
    SortFilterMypage = 1006,
    SortFilterStudentRosterMember = 1007,
    SortFilterStudentRosterCardList = 1008,
    SortFilterMyBoardPhoto = 1009,
    SortFilterMyBoardSticker = 1010,
    SortFilterMyBoardEventBadge = 1011,
    SortFilterMyBoardInterior = 1012,
    SortFilterMyBoardBoard = 1013,
    SortFilterMyBoardBoardFrame = 1014,
    SortFilterFavoriteCard = 1015,
    SortFilterUserAchieveList = 1016,
    SortFilterUserAchieveSet = 1017,
    SortFilterMyBoardUserAchieve = 1018,
    SortFilterMyBoardUserAchieveSet = 1019,
    SortFilterTradeList = 1020,
    SortFilterChapterSelect = 1021,
    SortFilterStageSelect = 1022,
    SortFilterGachaPickupCardList = 1023,
    SortFilterGachaIntroductionCardList = 1024,

    PracticePauseWave = 2000,
    LastSelectStage = 3000,
    MyBoardLayoutData = 4000,
    EventBoostItemUseConfirmCheckBox = 5000,
    EventMotivationConcertConfirmCheckBox = 5001,

    AutoModeWaitTime = 8001,
    CharacterFeedSpeed = 8002,
    /// <summary>
    /// Keys that are only valid together should go in one call of Delete, which writes once; single
    /// calls would leave a partial set on disk in between.
    /// </summary>
    AdvIsRestart = 8003,
    AdvRestartStoryType = 8004,
    AdvRestartStoryId = 8005,
    AdvRestartPage = 8006,
    AdvRestartIsVoice = 8007,
    AdvAutoMode = 8008,
    AdvRestartFlags = 8009,

    /// <summary>What the stories before it have earned and the player hasn't seen yet.</summary>
    AdvRestartRewards = 8010,

    /// <summary>
    /// These share the file and its numbers with the rest. The number of a removed member stays
    /// taken, since old files may still hold a value under it.
    /// </summary>
    DebugLastName = 9001,
    DebugFirstName = 9002,
    DebugKanaFirstName = 9003,
    DebugGender = 9004,
    DebugIsVoice = 9005,
    DebugIsAutoMode = 9006,
    DebugIsTrial = 9007,
    DebugIsBuiltIn = 9008,
    DebugStoryType = 9009,
    DebugAdvId = 9010,
    DebugScriptMode = 9011,
    DebugScriptText = 9012,
    DebugBgmVolume = 9013,
    DebugSeVolume = 9014,
    DebugVoiceVolume = 9015,
    DebugScriptAdvIdText = 9016,
    DebugIsHideMenu = 9017,
}

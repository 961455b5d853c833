namespace Clubroom.Protocol.Api;

/// <summary>What a profile shows, the player's own or another's.</summary>
public abstract class PlayerProfileContents
{
    public HeaderData? HeaderData;
    public WorkHistory? WorkHistoryData;
    public ProfileAchievement? ProfileAchievementData;
    public UserResult? UserResultData;
    public UserAchievement[] PlateAchievementList = [], PinBadgeAchievementList = [], SettingAchievementList = [];
    public int FriendRequestStatus;
    public bool IsMaxFriendNum;
    public int UserGameRank;
}

/// <summary>Shows the player's own profile.</summary>
public sealed class ProfileGet() : Get<ProfileSchema>("profile");
public sealed class ProfileSchema : ResponseSchema<ProfileContents>;
public sealed class ProfileContents : PlayerProfileContents
{
    public int ShowMyboradType;
    public bool IsShowAchievementBadge;
    public int ShowAchievementListType, ShowUserResultListType;
}
public sealed class WorkHistory
{
    public CardDetail? FavoriteCard;
    public CardDetail[] CardList = [];
    public int UserId;
    public string UserName = "", AdvName = "";
    public int UserRank, GenderType;
    public string BirthDay = "";
    public bool IsSetBirthDay;
    public string UserComment = "";
}
public sealed class ProfileAchievement { public int PlateNum, PinBadgeNum, AchievementListOpenStatus; }
public sealed class UserResult
{
    public int CurrentCardNum, ReadStoryNum, AcquiredSRankNum, MaxSRankNum, CurrentMaxStageNum;
    public string StartData = "";
    public int PlayDaysData, UserResultOpenStatus;
    public EventResult[] EventResultData = [];
}
public sealed class EventResult { public int EventId, RankingNum, MedalRank; public bool IsRankIn, IsArchived; }

/// <summary>Shows a player's profile; user id 0 is the player's own.</summary>
public sealed class ProfileuserIdGet() : Get<ProfileuserIdSchema>("profile/{user_id}");
public sealed class ProfileuserIdSchema : ResponseSchema<ProfileuserIdContents>;
public sealed class ProfileuserIdContents : PlayerProfileContents
{
    public int ShowMyboardType;
    public bool IsMaxMyFriendNum, IsShowPlateBadge, IsShowPinbadgeBadge, IsBanUser;
}

/// <summary>Tells whether a player's board can be visited.</summary>
public sealed class ProfileCheckShowMyboarduserIdGet()
    : Get<ProfileCheckShowMyboarduserIdSchema>("profile/check_show_myboard/{user_id}");
public sealed class ProfileCheckShowMyboarduserIdSchema : ResponseSchema<ProfileCheckShowMyboarduserIdContents>;
public sealed class ProfileCheckShowMyboarduserIdContents
{
    public bool IsShowMyBoard;
    public string LayoutData = "";
    public bool IsSendGood;
    public int TotalGoodNum, BoardStatus;
}

/// <summary>Changes the player name.</summary>
public sealed class ProfileChangeUserNamePost()
    : Post<ProfileChangeUserNameSchemaPost, ProfileChangeUserNameSchema>("profile/change_user_name");
public sealed class ProfileChangeUserNameSchemaPost { public string ChangeUserName = ""; }
public sealed class ProfileChangeUserNameSchema : ResponseSchema<ProfileChangeUserNameContents>;
public sealed class ProfileChangeUserNameContents { public ToastInfo[] ToastInfo = []; }

/// <summary>Changes the comment.</summary>
public sealed class ProfileChangeIntroductionPost()
    : Post<ProfileChangeIntroductionSchemaPost, ProfileChangeIntroductionSchema>("profile/change_introduction");
public sealed class ProfileChangeIntroductionSchemaPost { public string ChangeIntroduction = ""; }
public sealed class ProfileChangeIntroductionSchema : ResponseSchema<ProfileChangeIntroductionContents>;
public sealed class ProfileChangeIntroductionContents { public ToastInfo[] ToastInfo = []; }

/// <summary>Changes the name used in stories.</summary>
public sealed class ProfileChangeAdvNamePost()
    : Post<ProfileChangeAdvNameSchemaPost, ProfileChangeAdvNameSchema>("profile/change_adv_name");
public sealed class ProfileChangeAdvNameSchemaPost { public string ChangeAdvName = ""; }
public sealed class ProfileChangeAdvNameSchema : ResponseSchema<ProfileChangeAdvNameContents>;
public sealed class ProfileChangeAdvNameContents { public ToastInfo[] ToastInfo = []; }

/// <summary>Changes the gender used in stories.</summary>
public sealed class ProfileChangeGenderPost()
    : Post<ProfileChangeGenderSchemaPost, ProfileChangeGenderSchema>("profile/change_gender");
public sealed class ProfileChangeGenderSchemaPost { public int ChangeGender; }
public sealed class ProfileChangeGenderSchema : ResponseSchema<ProfileChangeGenderContents>;
public sealed class ProfileChangeGenderContents { public ToastInfo[] ToastInfo = []; }

/// <summary>Sets the birthday.</summary>
public sealed class ProfileSetBirthdayPost()
    : Post<ProfileSetBirthdaySchemaPost, ProfileSetBirthdaySchema>("profile/set_birthday");
public sealed class ProfileSetBirthdaySchemaPost { public int BirthMonth, BirthDay; }
public sealed class ProfileSetBirthdaySchema : ResponseSchema<ProfileSetBirthdayContents>;
public sealed class ProfileSetBirthdayContents { public ToastInfo[] ToastInfo = []; }

/// <summary>Changes the favourite card.</summary>
public sealed class ProfileChangeFavoriteCardPost()
    : Post<ProfileChangeFavoriteCardSchemaPost, ProfileChangeFavoriteCardSchema>("profile/change_favorite_card");
public sealed class ProfileChangeFavoriteCardSchemaPost { public int CardId; }
public sealed class ProfileChangeFavoriteCardSchema : ResponseSchema<ProfileChangeFavoriteCardContents>;
public sealed class ProfileChangeFavoriteCardContents { public ToastInfo[] ToastInfo = []; }

/// <summary>Puts a plate or pin badge into a slot of the profile.</summary>
public sealed class ProfileChangeAchievementPost()
    : Post<ProfileChangeAchievementSchemaPost, ProfileChangeAchievementSchema>("profile/change_achievement");
public sealed class ProfileChangeAchievementSchemaPost
{
    public int ChangeIndex;
    public UserAchievement? AchievementInfo;
}
public sealed class ProfileChangeAchievementSchema : ResponseSchema<ProfileChangeAchievementContents>;
public sealed class ProfileChangeAchievementContents { public ToastInfo[] ToastInfo = []; }

/// <summary>Marks the plates or the pin badges as seen.</summary>
public sealed class ProfileReadAchievementTabPost()
    : Post<ProfileReadAchievementTabSchemaPost, ProfileReadAchievementTabSchema>("profile/read_achievement_tab");
public sealed class ProfileReadAchievementTabSchemaPost { public int ShowAchieveType; }
public sealed class ProfileReadAchievementTabSchema : ResponseSchema<Empty>;

/// <summary>Opens a part of the profile to others, or closes it.</summary>
public sealed class ProfileSetOpeningProfilePost()
    : Post<ProfileSetOpeningProfileSchemaPost, ProfileSetOpeningProfileSchema>("profile/set_opening_profile");
public sealed class ProfileSetOpeningProfileSchemaPost { public int ChangeInfoType, ChangeInfoStatus; }
public sealed class ProfileSetOpeningProfileSchema : ResponseSchema<Empty>;

/// <summary>Lists friends, sent requests and received requests.</summary>
public sealed class FriendGet() : Get<FriendSchema>("friend");
public sealed class FriendSchema : ResponseSchema<FriendContents>;
public sealed class FriendContents
{
    public HeaderData? Header;
    public int MaxFriendNum;
    public FriendUser[] Friends = [];
    public int MaxWaitingFriendNum;
    public FriendUser[] WaitingFriends = [];
    public int MaxApplyingFriendNum;
    public FriendUser[] ApplyingFriends = [];
}
public sealed class FriendUser { public UserProfile? UserProfile; public int FriendNum, FriendNumMax; }
public sealed class UserProfile
{
    public int UserId, UserRank;
    public string UserName = "";
    public int MstCardId, CardSettingIllustType, CardOverLimit, LastLogin;
    public AchieveInfo[] SetAchieves = [];
    public string IntroduceText = "";
}
public sealed class AchieveInfo
{
    public int ItemType, ItemId, OptionId;
    public string ItemName = "", Condition_Text = "";
    public bool IsHaving, IsNew;
    public DateTime CreatedAt;
}

/// <summary>Suggests players to befriend.</summary>
public sealed class FriendSearchGet() : Get<FriendSearchSchema>("friend/search");
public sealed class FriendSearchSchema : ResponseSchema<FriendSearchContents>;
public sealed class FriendSearchContents
{
    public HeaderData? Header;
    public int UserId;
    public FriendUser[] SearchUsers = [];
}

/// <summary>Finds a player by id.</summary>
public sealed class FriendSearchuserIdGet() : Get<FriendSearchuserIdSchema>("friend/search/{user_id}");
public sealed class FriendSearchuserIdSchema : ResponseSchema<FriendSearchuserIdContents>;
public sealed class FriendSearchuserIdContents { public FriendUser? SearchUser; }

/// <summary>Sends a friend request.</summary>
public sealed class FriendRequestuserIdPost() : Post<FriendRequestuserIdSchema>("friend/request/{user_id}");
public sealed class FriendRequestuserIdSchema : ResponseSchema<FriendRequestuserIdContents>;
public sealed class FriendRequestuserIdContents { public FriendUser[] WaitingFriends = []; }

/// <summary>Takes a sent request back.</summary>
public sealed class FriendCanceluserIdPost() : Post<FriendCanceluserIdSchema>("friend/cancel/{user_id}");
public sealed class FriendCanceluserIdSchema : ResponseSchema<FriendCanceluserIdContents>;
public sealed class FriendCanceluserIdContents { public FriendUser[] WaitingFriends = []; }

/// <summary>Accepts a received request.</summary>
public sealed class FriendAcceptuserIdPost() : Post<FriendAcceptuserIdSchema>("friend/accept/{user_id}");
public sealed class FriendAcceptuserIdSchema : ResponseSchema<FriendAcceptuserIdContents>;
public sealed class FriendAcceptuserIdContents
{
    public FriendUser[] Friends = [], WaitingFriends = [], ApplyingFriends = [];
}

/// <summary>Rejects a received request.</summary>
public sealed class FriendRejectuserIdPost() : Post<FriendRejectuserIdSchema>("friend/reject/{user_id}");
public sealed class FriendRejectuserIdSchema : ResponseSchema<FriendRejectuserIdContents>;
public sealed class FriendRejectuserIdContents { public FriendUser[] ApplyingFriends = []; }

/// <summary>Ends a friendship.</summary>
public sealed class FriendRemoveuserIdPost() : Post<FriendRemoveuserIdSchema>("friend/remove/{user_id}");
public sealed class FriendRemoveuserIdSchema : ResponseSchema<FriendRemoveuserIdContents>;
public sealed class FriendRemoveuserIdContents { public FriendUser[] Friends = []; }

namespace Clubroom.Protocol.Api;

/// <summary>A card as the server describes it.</summary>
/// <remarks>Each parameter is shown as its own value plus its "AllPotential".</remarks>
public sealed class CardDetail
{
    public int MstCardId, CurrentCardLevel, MaxCardLevel, CurrentExp, OverLimit, SpecialEffectType, RhythmParam,
        RhythmCardPotential, RhythmCardAllPotential, MelodyParam, MelodyCardPotential, MelodyCardAllPotential,
        HarmonyParam, HarmonyCardPotential, HarmonyCardAllPotential, SkillLevel, SettingIllustType, SettingCostumeType;
    public DateTime CreatedAt;
    public int SkillStep, SkillStepEx;

    /// <summary>A copy outside any event, whose special effect doesn't follow the card.</summary>
    public CardDetail CopyInstance()
    {
        var copy = (CardDetail)MemberwiseClone();
        copy.SpecialEffectType = 0;
        return copy;
    }
}

/// <summary>A formation of cards with the unison skills that its members bring about.</summary>
public sealed class CardFormation
{
    public int FormationId, FormationElement;
    public string TeamName = "";
    public CardDetail[] CardDetails = [];
    public int[] ActiveUnisonSkillIds = [];

    public CardFormation Copy() => new()
    {
        FormationId = FormationId,
        FormationElement = FormationElement,
        TeamName = TeamName,
        CardDetails = [.. CardDetails.Select(card => card.CopyInstance())],
        ActiveUnisonSkillIds = [.. ActiveUnisonSkillIds],
    };
}

/// <summary>A number of one item; ids count within their type.</summary>
public class Item
{
    public int ItemId, ItemType, ItemNum;

    public static Item Create(int id, int type, int num) => new() { ItemId = id, ItemType = type, ItemNum = num };
}

public sealed class HeaderData { public UserStatus? UserStatus; }

/// <summary>What the header and the menus show. Stamina and SP go on recovering from the moment of the answer.</summary>
public sealed class UserStatus
{
    public int Rank, CurrentExp, NextRankExp, CurrentRankExp;
    public int CurrentStamina, MaxStamina, StaminaRecoverySecondTime, StaminaRecoveryIntervalSec;
    public int CurrentSp, MaxSp, SpRecoverySecondTime, SpRecoveryIntervalSec;
    public int CoinNum, MemoryPieceNum, MedalNum, FriendPointNum;
    public bool ShowRosterBadge, ShowItemListBadge, ShowNotesShopBadge, ShowPossessionStatusBadge, ShowFriendBadge,
        ShowTradeBadge, ShowDataLinkBadge, ShowClubBadge, ShowClubStopBadge, ShowStoryBadge, ShowStoryStopBadge,
        ShowMyboardBadge, ShowProfileBadge;
    public bool IsSpRelease;
    public int BeginnerMissionStatus;
    public bool IsShowMissionBadge;
    public int ShowPresentCount;
    public bool ExistSerialCampaign;
    public OpenEvents[] OpenEvents = [];
    public OpenBanners[] OpenBanners = [];
    public int StepupBannerCategoryId, StepupBannerId;
    public string StepupBannerDateText = "";
    public int StepupBannerStatus, StepupBannerLimitSeconds;
    public bool StepupBannerIsShowBadge, IsTutorialComplete;
}

/// <summary>An event and its phase: 1 open, 2 finished, 3 announced.</summary>
public sealed class OpenEvents { public int EventId, EventStatus; }

/// <summary>A banner of the home screen, with the speech balloon beside it.</summary>
public sealed class OpenBanners
{
    public int CategoryId, Id, CardId;
    public string DateText = "";
    public int Status;
    public string BalloonText = "";
    public int LimitSeconds;
    public bool IsShowBadge;
}

/// <summary>Progress to show after an action: type 0 with a meter, 1 as a title alone.</summary>
public sealed class ToastInfo
{
    public string Title = "";
    public int CurrentNum, MaxNum, ToastType;
    public bool IsMissionClear;
}

/// <summary>A title that the player holds or may still earn.</summary>
public sealed class UserAchievement
{
    public int ItemType, ItemId, OptionId;
    public string ItemName = "", Condition_Text = "";
    public bool IsHaving, IsNew;
    public DateTime CreatedAt;
}

/// <summary>The medals that a like brought, and how many more likes bring any.</summary>
public sealed class GoodMedalInfoData
{
    public int GetNum, BeforeNum, AfterNum, GetCount, CanGetCount;
    public bool IsOverFlow;
}

/// <summary>One purchase of paid notes and what is left of it.</summary>
public sealed class PaidNotesHistory
{
    public int RemainingNotesNum, TotalNotesNum;
    public string PurchaseDateTime = "", ExpirationDateTime = "";
    public int LimitSeconds;
    public bool IsExpired;
}

/// <summary>A story in a list, and what it takes to release it.</summary>
public sealed class StoryDetail
{
    public int MstStoryId, StoryType, Status;
    public bool Favorite;
    public string ReleaseText = "";
    public bool CanReleaseWithNotes;
}

/// <summary>A campaign shown on the screens around a play.</summary>
public sealed class CampaignIcon { public int IconId, RemainTime, Type, CurrentNum, MaxNum, TargetId; }

/// <summary>A counter before and after an action.</summary>
public sealed class ChallengeCountInfo { public int BeforeValue, AfterValue; }

/// <summary>How stories address the player.</summary>
public sealed class AdvProfile { public string Name = ""; public int Gender; }

/// <summary>A card offered by a campaign or an exchange ticket.</summary>
public sealed class CampaignCard { public int MstCardId, OverLimit; public bool HasCard; }

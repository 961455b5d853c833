/*
 * Turns a player's profile into the texts, pictures and visibility states of a small panel. The
 * work happens in the constructors: the base one fills the card, the words, the last login and up
 * to two titles, then the derived one adds two buttons. A title passes through Show into
 * UIAchieveViewModel, which looks up its form and so decides between plate and badge.
 */
using Clubroom.Client.Screens.Cards;
using static Util.TimeType;

namespace Clubroom.Client.Screens.Profile;

/// <summary>A title that somebody wears: a plate or a pin badge.</summary>
public sealed class UIAchieveViewModel : ViewModelBase
{
    private const int IsPlate = 1, IsPinBadge = 2;

    public Asset? Plate, Badge;
    public ViewState Plate_State = ViewState.Invisible, Badge_State = ViewState.Invisible;

    public UIAchieveViewModel() { }

    public UIAchieveViewModel(UserAchievement title)
    {
        // A title without a master row or without a myboardType throws, which also ends the
        // construction of the panel that wears it. A form other than 1 or 2 gets through, but
        // leaves plate and badge both hidden.
        var form = Util.UserAchieve.GetMstUserAchieve(title)?.myboardType ?? throw new ArgumentException($"対象のアイテムタイプがありません ---> {title.ItemType}");
        // Both get the same picture; the two states decide which of them is seen.
        Plate = Badge = Rpath.UserAchievement(title.ItemType, title.ItemId, title.OptionId);
        (Plate_State, Badge_State) = (ViewStateUtil.IsVisible(form == IsPlate), ViewStateUtil.IsVisible(form == IsPinBadge));
    }
}

/// <summary>Another player at a glance: her card, who she is, and what she says.</summary>
public class UserProfilePanelViewModelBase : ViewModelBase
{
    private const int MostDays = 30;

    public CardViewModelBase CardThum = new();
    public string UserName = "", RankNum = "", LoginNum = "", IntroduceText = "";
    public ViewState Minits_State, Hours_State, Days_State, OverDays_State, IntroduceBalloon_State;
    public UIAchieveViewModel Achieve01 = new(), Achieve02 = new();
    public ViewState Achieve01_State = ViewState.Invisible, Achieve02_State = ViewState.Invisible;

    public UserProfilePanelViewModelBase() { }

    public UserProfilePanelViewModelBase(UserProfile profile)
    {
        var card = Util.Card.GetProfileCard(profile);
        CardThum = new(card);
        CardThumbnailUtil.StepOut(CardThum, card);
        (UserName, RankNum, IntroduceText) = (profile.UserName, $"{profile.UserRank}", profile.IntroduceText);
        IntroduceBalloon_State = ViewStateUtil.IsVisible(profile.IntroduceText != "");
        ShowLastLogin(profile.LastLogin);
        ShowTitles(profile.SetAchieves);
    }

    private void ShowLastLogin(int seconds)
    {
        var (count, unit) = Util.Date.ConvertDayHrMinSec(seconds);
        // Seconds count as 0 and appear under the minutes label, and days stop at 30. So 45 days
        // becomes 30 with OverDays_State, while 12 days stays 12 with Days_State.
        count = unit switch
        {
            Seconds => 0,
            Day => Math.Min(count, MostDays),
            _ => count,
        };
        LoginNum = $"{count}";
        Minits_State = ViewStateUtil.IsVisible(unit is Minutes or Seconds);
        Hours_State = ViewStateUtil.IsVisible(unit is Hours);
        Days_State = ViewStateUtil.IsVisible(unit is Day && count < MostDays);
        // Equality is enough because the count was capped above; exactly 30 days lands here too.
        OverDays_State = ViewStateUtil.IsVisible(unit is Day && count == MostDays);
    }

    private void ShowTitles(AchieveInfo[] titles)
    {
        // An empty or null array matches neither pattern, so both places stay invisible. Titles
        // after the second are ignored.
        if (titles is [var first, ..])
            (Achieve01, Achieve01_State) = (Show(first), ViewState.Normal);
        if (titles is [_, var second, ..])
            (Achieve02, Achieve02_State) = (Show(second), ViewState.Normal);
    }

    private static UIAchieveViewModel Show(AchieveInfo title) => new(new UserAchievement
    {
        ItemType = title.ItemType,
        ItemId = title.ItemId,
        OptionId = title.OptionId,
        ItemName = title.ItemName,
        CreatedAt = title.CreatedAt,
    });
}

/// <summary>The same, with ways to the player's board and profile.</summary>
public sealed class UserProfilePanelViewModel : UserProfilePanelViewModelBase
{
    private const int IsOpen = 2;

    public TapAction? MyBoardButton, ProfileButton;
    public ViewState MyBoardButton_State;

    public UserProfilePanelViewModel() { }

    /// <summary>
    /// The profile must not be null, as the base constructor reads it before this body runs.
    /// </summary>
    public UserProfilePanelViewModel(UserProfileMyBoard player, Action? onBoard, Action? onProfile) : base(player.Profile!)
    {
        MyBoardButton_State = ViewStateUtil.IsEnable(player.BoardStatus == IsOpen);
        // Without a callback a tap does nothing.
        MyBoardButton = () => onBoard?.Invoke();
        ProfileButton = () => onProfile?.Invoke();
    }
}

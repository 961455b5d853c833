using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Missions;

/// <summary>What a screen between the title and the home gets from the scene that shows it, and the other way round.</summary>
public class LoginBonusLinkerBase
{
    /// <summary>Called by the screen when the player is through with it.</summary>
    public Action? OnComplete;

    /// <summary>Called by the screen when its show begins; given whether input stays locked.</summary>
    public Action<bool>? OnStart;

    /// <summary>Has the scene load a piece of music, which it hands back ready to play.</summary>
    public Action<int, Action<SoundModel>>? SetBgm;

    /// <summary>Has the scene show a background, and tells when it is there.</summary>
    public Action<string, Action>? SetBg;

    /// <summary>Set by the screen: ends it.</summary>
    public Action? ActionEnd;

    /// <summary>The bonus that is shown; none for an introduction.</summary>
    public MstLoginBonuses? MstLoginBonus;

    /// <summary>Has the scene show what the player is given.</summary>
    public Action<ItemReceiveModalLinkerModel>? ShowModal;

    /// <summary>Whether the scene could be seen when this was made.</summary>
    public bool IsShowScene;

    /// <summary>Set by a screen that waits until the scene can be seen.</summary>
    public Action? ShowSceneAction;

    /// <summary>Begins a show at once, or as soon as the scene can be seen.</summary>
    internal void WhenShown(Action show)
    {
        if (IsShowScene)
            show();
        else
            ShowSceneAction = show;
    }

    /// <summary>Starts a show with its music.</summary>
    internal void StartWithBgm(int bgmId, Action show)
    {
        if (SetBgm is null)
        {
            show();
            return;
        }
        SetBgm(bgmId, bgm =>
        {
            bgm.State = SoundModel.States.Play;
            show();
        });
    }

    /// <summary>What a bonus gives on one of its days.</summary>
    internal static Item[] FindRewards(int bonusId, int order) =>
    [
        .. MasterUtil.GetTable<MstLoginBonusRewards>().Where(reward => reward.mstLoginBonusId == bonusId && reward.order == order)
            .Select(reward => Item.Create(reward.itemId, reward.itemType, reward.itemNum)),
    ];

    internal void Give(Item reward, Action next) => Give([reward], next);

    /// <summary>Hands over rewards; input is free before and after.</summary>
    internal void Give(Item[] rewards, Action next) => ShowModal?.Invoke(new()
    {
        ItemList = rewards,
        OnComplete = _ =>
        {
            InputInterfaceBase.InputLock = false;
            next();
        },
    });
}

/// <summary>Hands a screen the bonus that a campaign gives today.</summary>
public class CampaignBonusLinkerBase : LoginBonusLinkerBase
{
    public LoginBonusCampaignData ApiData = new();

    /// <summary>The only reward of the bonuses with a show of their own.</summary>
    internal Item FindReward()
    {
        var reward = MasterUtil.GetFirst<MstLoginBonusRewards>(mst => mst.mstLoginBonusId == ApiData.MstLoginBonusId);
        return Item.Create(reward.itemId, reward.itemType, reward.itemNum);
    }

    /// <summary>From when to when the bonus is there.</summary>
    internal string WriteTerm() =>
        LocalizeUtil.GetUILocalizeText("[@#期間限定ログインボーナス_ログインボーナス基本画面_開催期間]", $"{Util.Date.Read(MstLoginBonus!.startAt):yyyy'/'MM'/'dd}", Util.Date.LastDay(MstLoginBonus.endAt, "yyyy/MM/dd"));
}

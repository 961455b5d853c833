using static Clubroom.Client.Screens.Missions.LoginBonusAnimDefine;

namespace Clubroom.Client.Screens.Missions;

/// <summary>The days of a login bonus, each with its reward and its panel. Those before today have been stamped.</summary>
internal sealed class LoginBonusDays
{
    private readonly MstLoginBonusRewards[] _rewards;
    private readonly int _today;

    /// <param name="today">0 before the first day.</param>
    /// <param name="show">Makes the panel of a day.</param>
    public LoginBonusDays(int bonusId, int today, Func<MstLoginBonusRewards, LoginBonusPanelViewModel> show)
    {
        (_rewards, _today) = ([.. MasterUtil.GetTable<MstLoginBonusRewards>().Where(reward => reward.mstLoginBonusId == bonusId)], today);
        Panels = Array.ConvertAll(_rewards, reward =>
        {
            var panel = show(reward);
            panel.Play(reward.order < today ? PANEL_GET_INIT : PANEL_INIT);
            return panel;
        });
    }

    public LoginBonusPanelViewModel[] Panels { get; }

    public bool IsLast => _rewards.All(reward => reward.order <= _today);

    public void Stamp(Action next) => Play(_today, PANEL_GET, next);

    /// <summary>Shows today as stamped, for whoever has not watched.</summary>
    public void SkipStamp() => Play(_today, PANEL_GET_INIT, () => { });

    /// <summary>Hands over today's reward.</summary>
    public void Give(LoginBonusLinkerBase linker, Action next)
    {
        if (Array.Find(_rewards, reward => reward.order == _today) is { } reward)
            linker.Give(Item.Create(reward.itemId, reward.itemType, reward.itemNum), next);
        else
            next();
    }

    /// <summary>The last day has no next one.</summary>
    public void PointToNext(Action next) => Play(_today + 1, PANEL_NEXT, next);

    private void Play(int order, string clip, Action next)
    {
        if (Array.FindIndex(_rewards, reward => reward.order == order) is >= 0 and var place)
            Panels[place].Play(clip, next);
        else
            next();
    }
}

namespace Clubroom.Client.Screens.Events;

/// <summary>The cards that players win in events.</summary>
internal static class EventCards
{
    /// <summary>Whether the event that the home shows gives a card away.</summary>
    public static bool IsGivenNow(int mstCardId)
    {
        const int eventBanner = 2;
        return HeaderInfo.UserStatus.OpenBanners.FirstOrDefault(banner => banner.CategoryId == eventBanner) is { Status: 1 or 2 or 3 } banner
            && MasterUtil.Find<MstEvents>(banner.Id) is { eventType: (int)Define.Event.EventTypes.RaidEvent }
            && Array.Find(MasterUtil.GetTable<MstSpecialEffectCards>(), effect => effect.mstCardId == mstCardId) is { mstGachaId: 0 } effect
            && effect.eventId == banner.Id;
    }
}

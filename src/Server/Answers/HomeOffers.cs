using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;

namespace Clubroom.Server.Answers;

/// <summary>A banner beside the student at home.</summary>
/// <param name="sceneId">The content that a tap opens; 0 for the campaigns of the group.</param>
internal sealed record HomeBanner(int iconId, int campaignGroupId, int sceneId, int sceneValue, string? startAt, string? endAt);

/// <summary>An entry of the list of everything on offer.</summary>
/// <param name="category">1 gacha, 2 event, 3 campaign, 4 others, 5 step-up missions.</param>
internal sealed record HomeNews(
    int category, int iconId, int cardId, string? text, int campaignGroupId, int sceneId, int sceneValue, string? startAt, string? endAt);

/// <summary>A campaign, which its icon or a banner of its group explains.</summary>
/// <param name="itemType">What it gives for every day's login.</param>
/// <param name="type">A Define.Campaign.CampaignType, if it acts on practices and concerts.</param>
/// <param name="targetId">The card that brings a cake of its student with every run.</param>
/// <param name="maxNum">How many cakes there are.</param>
internal sealed record Campaign(
    int iconId, int groupId, string? name, string? text, int sceneId, int sceneValue, int itemType, int itemId, int itemNum,
    int type, int targetId, int maxNum, string? startAt, string? endAt);

/// <summary>What is on offer at home, from the server's own tables. Their icons are drawn from banners.json.</summary>
internal static class HomeOffers
{
    public static MypageBanner[] Banners(DateTime now) => [.. Open<HomeBanner>(now, b => (b.startAt, b.endAt)).Select(offer => new MypageBanner
    {
        MypageBannerIconId = offer.Row.iconId,
        CampaignGroupId = offer.Row.campaignGroupId,
        SceneId = offer.Row.sceneId,
        SceneValue = offer.Row.sceneValue,
        LimitSeconds = offer.Period.SecondsLeft(now),
        LimitFlag = offer.Period.HasEnd,
        IsOpenCampaignPopup = offer.Row.sceneId == 0,
    })];

    public static InformationPopup[] News(DateTime now) => [.. Open<HomeNews>(now, n => (n.startAt, n.endAt)).Select(offer => new InformationPopup
    {
        Category = offer.Row.category,
        IconId = offer.Row.iconId,
        CardId = offer.Row.cardId,
        Text = offer.Row.text ?? "",
        CampaignGroupId = offer.Row.campaignGroupId,
        SceneId = offer.Row.sceneId,
        SceneValue = offer.Row.sceneValue,
        LimitDateText = offer.Period.EndText,
        LimitSeconds = offer.Period.SecondsLeft(now),
        LimitFlag = offer.Period.HasEnd,
        IsOpenCampaignPopup = offer.Row.sceneId == 0,
    })];

    public static CampaignPopup[] Campaigns(DateTime now) => [.. Open<Campaign>(now, c => (c.startAt, c.endAt)).Select((offer, i) => new CampaignPopup
    {
        CampaignIconId = offer.Row.iconId,
        CampaignGroupId = offer.Row.groupId,
        CampaignName = offer.Row.name ?? "",
        CampaignText = offer.Row.text ?? "",
        SceneId = offer.Row.sceneId,
        SceneValue = offer.Row.sceneValue,
        LimitSeconds = offer.Period.SecondsLeft(now),
        LimitFlag = offer.Period.HasEnd,
        OrderId = i + 1,
    })];

    public static IEnumerable<Campaign> OpenCampaigns(DateTime now) => Open<Campaign>(now, c => (c.startAt, c.endAt)).Select(offer => offer.Row);

    private static IEnumerable<(T Row, Period Period)> Open<T>(DateTime now, Func<T, (string? Start, string? End)> dates) where T : class =>
        MasterUtil.GetTable<T>()
            .Select(row => (Row: row, Period: Period.Of(dates(row).Start, dates(row).End)))
            .Where(offer => offer.Period.Includes(now));
}

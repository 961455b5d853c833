/*
 * Writes two small HTML pages for a gacha, one that introduces it and one that lists the chances
 * of its cards, and returns them as UTF-8 streams. Open picks the page by the folder in the path
 * and reads the gacha's id from the rest, the form that IntroductionOf and PercentageOf give to
 * paths. Rows are read through MasterUtil, whose tables Open sets before the first lookup. The
 * chances come from GachaRules.ChancesOf, which the draws use too, so a change there reaches both.
 */
using System.Globalization;
using System.Net;
using System.Text;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Rarity;

namespace Clubroom.Server.Plays;

/// <summary>Tells players by which chances cards come. The pages are written from what the draws themselves go by.</summary>
internal static class GachaPages
{
    private const string Introduction = "gacha/introduction/", Percentage = "gacha/percentage/";

    public static string IntroductionOf(int gachaId) => $"{Introduction}{gachaId}";

    public static string PercentageOf(int gachaId) => $"{Percentage}{gachaId}";

    public static Stream? Open(string path, Func<IMasterTables> tables)
    {
        // Other paths are turned away before tables() is called, so they leave MasterUtil.Tables
        // as it was.
        if (!path.StartsWith("gacha/", StringComparison.Ordinal))
            return null;
        MasterUtil.Tables = tables();
        var text = Find(path, Introduction) is { } introduced ? Introduce(introduced)
            : Find(path, Percentage) is { } rated ? Rate(rated)
            : null;
        return text is null ? null : new MemoryStream(Encoding.UTF8.GetBytes($"<!doctype html>\n<html lang=\"ja\">\n<head><meta charset=\"utf-8\"></head>\n<body>\n{text}</body>\n</html>\n"));
    }

    /// <summary>
    /// Gives null for another folder and for a rest that isn't a whole number, and Open then has no
    /// page.
    /// </summary>
    private static MstGachas? Find(string path, string folder) =>
        path.StartsWith(folder, StringComparison.Ordinal) && int.TryParse(path[folder.Length..], CultureInfo.InvariantCulture, out var id) ? MasterUtil.Find<MstGachas>(id) : null;

    private static string Introduce(MstGachas gacha)
    {
        var (offer, page) = (GachaCounter.OfferOf(gacha.id), new StringBuilder());
        page.Append($"<h1>{Safe(offer.title)}</h1>\n");
        if (!string.IsNullOrEmpty(offer.notice))
            page.Append($"<p>{Safe(offer.notice)}</p>\n");
        page.Append("<h2>ひきかた</h2>\n<ul>\n");
        foreach (var button in ButtonsOf(gacha))
            page.Append($"<li>{Price(button)}で{button.totalDischarge}枚{(string.IsNullOrEmpty(button.balloonText) ? "" : $"（{Safe(button.balloonText)}）")}</li>\n");
        page.Append("</ul>\n");
        if (MasterUtil.Find<MstGachaUpperLimitTypes>(gacha.id) is { } points)
            page.Append($"<h2>交換ポイント</h2>\n<p>1枚ごとに{points.addNum}ポイントたまり、{points.limitCount}ポイントで好きなカード1枚と交換できます。ポイントは、このガチャだけのものです。</p>\n");
        page.Append("<h2>同じカードが出たら</h2>\n<p>持っているカードは1段階、上限解放されます。いっぱいまで解放されていれば、思い出のピースになります。</p>\n");
        return page.ToString();
    }

    private static string Rate(MstGachas gacha)
    {
        var page = new StringBuilder("<h1>カードの出る割合</h1>\n");
        var buttons = ButtonsOf(gacha);
        // But for the last card, ChancesOf goes by the gacha and not by the button, so one button
        // speaks for them all. A button for a single card with rates of its own doesn't count
        // here: its only card is the last one.
        if (buttons.FirstOrDefault(button => button.totalDischarge > 1 || !HasOwnLast(button)) is { } usual)
            List(page, "", GachaRules.ChancesOf(usual, isLast: false));
        foreach (var button in buttons.Where(HasOwnLast))
            List(page, $"{Price(button)}でひく{(button.totalDischarge > 1 ? $"{button.totalDischarge}枚目" : "1枚")}", GachaRules.ChancesOf(button, isLast: true));
        page.Append("<p>割合は、小数第3位を四捨五入しています。</p>\n");
        return page.ToString();
    }

    private static MstGachaDetails[] ButtonsOf(MstGachas gacha) =>
        [.. MasterUtil.GetTable<MstGachaDetails>().Where(button => button.mstGachaId == gacha.id && button.id != GachaCounter.TutorialButton)];

    /// <summary>
    /// Asks the same table by the same key as ChancesOf does for a last card; the two must stay
    /// alike, or the page would leave out a list or repeat the usual one.
    /// </summary>
    private static bool HasOwnLast(MstGachaDetails button) => MasterUtil.GetTable<MstGachaAdditionalRarityRates>().Any(rate => rate.additionalId == button.id);

    /// <summary>
    /// The amount is looked at before the type, so a button that costs 0 is free even if it names a
    /// ticket.
    /// </summary>
    private static string Price(MstGachaDetails button) => (ItemType)button.useAssetType switch
    {
        _ when button.useAmount == 0 => "無料",
        ItemType.GachaTicket => $"{Safe(MasterUtil.Get<MstItemGachaTickets>(button.useAssetId).name ?? "")}{button.useAmount}枚",
        ItemType.PaidMoney => $"有償の音符{button.useAmount}個",
        _ => $"音符{button.useAmount}個",
    };

    private static void List(StringBuilder page, string title, GachaChance[] chances)
    {
        // The title goes in as it is, because Price has already encoded the ticket's name;
        // encoding it again would show the entities.
        if (title != "")
            page.Append($"<h2>{title}</h2>\n");
        foreach (var rarity in chances.GroupBy(chance => chance.Card.rarity).OrderByDescending(rarity => rarity.Key))
        {
            // Sums the shares before rounding: three cards of 1/300 each read 0.33%, yet their
            // heading reads 1.00%.
            page.Append($"<h2>{(RarityType)rarity.Key}　{Percent(rarity.Sum(chance => chance.Share))}</h2>\n<ul>\n");
            foreach (var chance in rarity.OrderByDescending(chance => chance.Share).ThenBy(chance => chance.Card.id))
                page.Append($"<li>{Percent(chance.Share)}　{Safe(chance.Card.name ?? "")}{(chance.IsPickUp ? "（ピックアップ）" : "")}</li>\n");
            page.Append("</ul>\n");
        }
    }

    private static string Percent(double share) => (share * 100).ToString("0.00", CultureInfo.InvariantCulture) + "%";

    private static string Safe(string text) => WebUtility.HtmlEncode(text);
}

using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Server.Plays;

/// <summary>What players read of a gacha beside its picture.</summary>
/// <param name="balloon">What its button at home has to say.</param>
internal sealed record GachaOffer(int gachaId, string title, string? notice, string? balloon);

/// <summary>A card that may come out of a draw, and its share of all draws.</summary>
internal readonly record struct GachaChance(MstCards Card, bool IsPickUp, double Share);

/// <summary>By which chances cards are drawn. What is drawn and what players are told about it come from the same place.</summary>
internal static class GachaRules
{
    /// <summary>A picked-up card comes as often as so many others of its rarity.</summary>
    private const int PickUpWeight = 5;

    /// <summary>All cards of a button; the last card of a draw may have chances of its own.</summary>
    public static GachaChance[] ChancesOf(MstGachaDetails button, bool isLast)
    {
        var pickups = PickUpsOf(button.mstGachaId);
        (int Rarity, int Weight)[] rates = isLast ? [.. MasterUtil.GetTable<MstGachaAdditionalRarityRates>().Where(rate => rate.additionalId == button.id).Select(rate => (rate.rarity, rate.weight))] : [];
        var cards = MasterUtil.GetTable<MstGachaAdditionalCards>().Where(card => card.additionalId == button.id).Select(card => (Id: card.cardId, Weight: card.weight));
        if (rates.Length == 0)
        {
            rates = [.. MasterUtil.GetTable<MstGachaRarityRates>().Where(rate => rate.rateId == button.mstGachaId).Select(rate => (rate.rarity, rate.weight))];
            cards = MasterUtil.GetTable<MstGachaCards>().Where(card => card.mstGachaId == button.mstGachaId).Select(card => (card.mstCardId, pickups.Contains(card.mstCardId) ? PickUpWeight : 1));
        }
        var byRarity = cards.Select(card => (Card: MasterUtil.Get<MstCards>(card.Id), card.Weight)).ToLookup(card => card.Card.rarity);
        double all = rates.Where(rate => byRarity.Contains(rate.Rarity)).Sum(rate => rate.Weight);
        return [.. rates.SelectMany(rate => byRarity[rate.Rarity].Select(card => new GachaChance(
            card.Card, pickups.Contains(card.Card.id), rate.Weight / all * card.Weight / byRarity[rate.Rarity].Sum(other => other.Weight))))];
    }

    public static GachaChance[] Draw(MstGachaDetails button, Random random)
    {
        var (chances, last) = (ChancesOf(button, isLast: false), ChancesOf(button, isLast: true));
        return [.. Enumerable.Range(1, button.totalDischarge).Select(number => Draw(number == button.totalDischarge ? last : chances, random))];
    }

    /// <summary>The cards that a gacha is about; none if it is about all.</summary>
    public static HashSet<int> PickUpsOf(int gachaId) =>
        [.. MasterUtil.GetTable<MstGachaCardDetails>().Where(card => card.mstGachaId == gachaId).Select(card => card.mstCardId)];

    public static GachaChance Draw(GachaChance[] chances, Random random)
    {
        var left = random.NextDouble();
        return Array.Find(chances, chance => (left -= chance.Share) < 0) is { Card: not null } drawn ? drawn : chances[^1];
    }
}

namespace MasterModel;

/// <summary>An item that no other table describes.</summary>
public sealed record MstItem(int id, string? name, int rarity, int limit, string? description, string? startAt, string? endAt) : IMstItem;

/// <summary>Where the item list shows items of a type.</summary>
/// <param name="tabType">1 items to use, 2 items for cards, 3 rewards.</param>
/// <param name="order">Higher ones come first.</param>
/// <param name="showPopupType">1 if using an item has to be confirmed.</param>
public sealed record MstItemLists(int itemType, int tabType, int order, int showPopupType);

/// <summary>The screen where players get more items of a type.</summary>
/// <param name="sceneId">0 if there is none.</param>
public sealed record MstGetItemScenes(int itemType, int sceneId, string? description);

/// <summary>A set of items.</summary>
public sealed record MstItemSets(
    int id, string? name, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>An item of a set.</summary>
public sealed record MstItemSetDetails(int id, int mstItemSetId, int itemType, int itemId, int itemNum);

/// <summary>A set of items for players who come back.</summary>
public sealed record MstItemComebackRewardSets(int id, string? name, int rarity);

/// <summary>A gift that strengthens the bond with a student.</summary>
/// <param name="mstCharacterId">The student who likes it best.</param>
public sealed record MstItemBonds(
    int id, string? name, int rarity, string? description, int mstCharacterId, int limit, int bondPoint, string? startAt,
    string? endAt) : IMstItem;

/// <summary>A birthday cake for a student.</summary>
/// <param name="mstCharacterId">The student who likes it best.</param>
public sealed record MstItemCakes(
    int id, string? name, int rarity, string? description, int mstCharacterId, int limit, int bondPoint, string? startAt,
    string? endAt) : IMstItem;

/// <summary>An item that gives a card experience.</summary>
/// <param name="requiredCoin">What using one costs.</param>
public sealed record MstItemCardExps(
    int id, string? name, int rarity, string? description, int limit, int exp, int requiredCoin, string? startAt,
    string? endAt) : IMstItem;

/// <summary>An item that raises a card's over-limit.</summary>
public sealed record MstItemCardOverlimits(
    int id, string? name, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>A ticket that is exchanged for a card.</summary>
public sealed record MstItemCardExchangeTickets(
    int id, string? name, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>An item for the skill trees of a character; its id is the character's.</summary>
public sealed record MstItemCardSkillCharacters(
    int id, string? name, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>An item for the skill trees of an attribute.</summary>
public sealed record MstItemCardSkillElements(
    int id, string? name, int rarity, int element, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>An item for the skill trees of an instrument's players.</summary>
public sealed record MstItemCardSkillInstruments(
    int id, int mstInstrumentId, string? name, int rarity, string? description, int limit, string? startAt,
    string? endAt) : IMstItem;

/// <summary>An item for the skill tree of a single card.</summary>
public sealed record MstItemCardSkillEventCards(
    int id, int eventId, int mstCardId, string? name, int rarity, string? description, int limit, string? startAt, string? endAt,
    int mstCharacterId) : IMstItem;

/// <summary>A ticket for a gacha.</summary>
public sealed record MstItemGachaTickets(
    int id, string? name, int rarity, string? description, int mstGachaId, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>An item that restores SP.</summary>
public sealed record MstItemSpRecoveries(
    int id, string? name, int rarity, string? description, int limit, int effect, string? startAt, string? endAt) : IMstItem;

/// <summary>An item that restores stamina.</summary>
public sealed record MstItemStaminaRecoveries(
    int id, string? name, int rarity, string? description, int limit, int effect, string? startAt, string? endAt) : IMstItem;

/// <summary>SP as a reward.</summary>
public sealed record MstItemSp(int id, string? name, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>Stamina as a reward.</summary>
public sealed record MstItemStamina(
    int id, string? name, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>Medals, the currency of the decoration shop.</summary>
public sealed record MstItemMedals(
    int id, string? name, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>Special coins for the coin shop.</summary>
public sealed record MstItemCoinShopCurrencies(
    int id, string? name, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>Coins.</summary>
public sealed record MstItemVirtualCoin(
    int id, string? name, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>Notes, the currency that players can buy.</summary>
public sealed record MstItemVirtualMonies(
    int id, string? name, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

/// <summary>Notes that were not paid for.</summary>
public sealed record MstItemFreeVirtualMonies(
    int id, string? name, int rarity, string? description, int limit, string? startAt, string? endAt) : IMstItem;

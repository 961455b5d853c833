/*
 * Describes the calls that exchange tickets for cards, enhance cards and show them. Names in
 * braces in a route say which card, ticket or user is meant, and a SchemaPost class holds only
 * what goes in the body beside them. The two skill-tree calls share abstract bases for body and
 * answer, while the other calls have types of their own. Field names are the JSON names, letter by
 * letter, so renaming one changes the protocol.
 */
namespace Clubroom.Protocol.Api;

/// <summary>Lists the cards that an exchange ticket buys.</summary>
public sealed class CardExchangeTicketmstExchangeTicketIdGet()
    : Get<CardExchangeTicketmstExchangeTicketIdSchema>("card_exchange_ticket/{mst_exchange_ticket_id}");
public sealed class CardExchangeTicketmstExchangeTicketIdSchema
    : ResponseSchema<CardExchangeTicketmstExchangeTicketIdContents>;
public sealed class CardExchangeTicketmstExchangeTicketIdContents
{
    public CampaignCard[] Cards = [];
    /// <summary>
    /// Stays null if the answer has no profile, whereas Cards is then merely empty.
    /// </summary>
    public AdvProfile? AdvProfile;
}

/// <summary>Exchanges a ticket for one of them.</summary>
public sealed class CardExchangeTicketmstExchangeTicketIdReceivePost()
    : Post<CardExchangeTicketmstExchangeTicketIdReceiveSchemaPost, CardExchangeTicketmstExchangeTicketIdReceiveSchema>(
        "card_exchange_ticket/{mst_exchange_ticket_id}/receive");
/// <summary>
/// Only the chosen card goes in the body; the ticket that pays for it is named by the route.
/// </summary>
public sealed class CardExchangeTicketmstExchangeTicketIdReceiveSchemaPost { public int MstCardId; }
public sealed class CardExchangeTicketmstExchangeTicketIdReceiveSchema
    : ResponseSchema<CardExchangeTicketmstExchangeTicketIdReceiveContents>;
public sealed class CardExchangeTicketmstExchangeTicketIdReceiveContents
{
    public CardDetail? CardDetail;
    public Item[] Items = [];
    public int RestTicketNum;
}

/// <summary>Levels a card up with items.</summary>
public sealed class CardsEnhancemstCardIdLevelPost()
    : Post<CardsEnhancemstCardIdLevelSchemaPost, CardsEnhancemstCardIdLevelSchema>("cards/enhance/{mst_card_id}/level");
/// <summary>
/// With nothing chosen the body still holds "LevelItems":[], because only nulls are left out.
/// </summary>
public sealed class CardsEnhancemstCardIdLevelSchemaPost { public Item[] LevelItems = []; }
public sealed class CardsEnhancemstCardIdLevelSchema : ResponseSchema<CardsEnhancemstCardIdLevelContents>;
public sealed class CardsEnhancemstCardIdLevelContents
{
    public HeaderData? HeaderData;
    public CardDetail? Card;
    public ToastInfo[] ToastInfo = [];
    /// <summary>
    /// Filled by the server, unlike the list of the same name in the request body.
    /// </summary>
    public Item[] LevelItems = [];
}

/// <summary>Takes a card one over-limit step up.</summary>
public sealed class CardsEnhancemstCardIdOverLimitPost()
    : Post<CardsEnhancemstCardIdOverLimitSchemaPost, CardsEnhancemstCardIdOverLimitSchema>(
        "cards/enhance/{mst_card_id}/over_limit");
/// <summary>
/// The flag is written when false as well, so each call states it.
/// </summary>
public sealed class CardsEnhancemstCardIdOverLimitSchemaPost { public bool OverLimitSkipFlag; }
public sealed class CardsEnhancemstCardIdOverLimitSchema : ResponseSchema<CardsEnhancemstCardIdOverLimitContents>;
public sealed class CardsEnhancemstCardIdOverLimitContents
{
    public HeaderData? HeaderData;
    public CardDetail? Card;
    public ToastInfo[] ToastInfo = [];
    /// <summary>
    /// A single item, not an array as with levels and skills, and null unless the server sends it.
    /// </summary>
    public Item? OverLimitItem;
}

/// <summary>Up to which step a skill tree is released, and whether for notes.</summary>
public abstract class CardSkillReleaseSchemaPost { public int StepTo; public bool SkillSkipFlag, UseNotes; }

/// <summary>The card with what has been released, and the items that are left for more.</summary>
public abstract class CardSkillReleaseContents
{
    /// <summary>
    /// The answers of both skill and skill_ex are read into these fields, so a change here alters
    /// both. The serializer can't create an abstract class, which is why each call needs a concrete
    /// subclass.
    /// </summary>
    public HeaderData? HeaderData;
    public CardDetail? Card;
    public ToastInfo[] ToastInfo = [];
    public Item[] SkillElementItems = [], SkillInstrumentItems = [], SkillCharacterItems = [];
}

/// <summary>Releases a card's skill tree up to a step.</summary>
public sealed class CardsEnhancemstCardIdSkillPost()
    : Post<CardsEnhancemstCardIdSkillSchemaPost, CardsEnhancemstCardIdSkillSchema>("cards/enhance/{mst_card_id}/skill");
/// <summary>
/// Inherited fields are written like own ones: StepTo = 3 with both flags off gives
/// {"StepTo":3,"SkillSkipFlag":false,"UseNotes":false}. StepTo is the step to reach, not the number
/// of steps to add.
/// </summary>
public sealed class CardsEnhancemstCardIdSkillSchemaPost : CardSkillReleaseSchemaPost;
public sealed class CardsEnhancemstCardIdSkillSchema : ResponseSchema<CardsEnhancemstCardIdSkillContents>;
public sealed class CardsEnhancemstCardIdSkillContents : CardSkillReleaseContents;

/// <summary>Releases a card's extra skill tree up to a step.</summary>
public sealed class CardsEnhancemstCardIdSkillExPost()
    : Post<CardsEnhancemstCardIdSkillExSchemaPost, CardsEnhancemstCardIdSkillExSchema>(
        "cards/enhance/{mst_card_id}/skill_ex");
/// <summary>
/// Adds nothing to the base, so the body looks the same as for the normal tree and only the route
/// tells the two apart.
/// </summary>
public sealed class CardsEnhancemstCardIdSkillExSchemaPost : CardSkillReleaseSchemaPost;
public sealed class CardsEnhancemstCardIdSkillExSchema : ResponseSchema<CardsEnhancemstCardIdSkillExContents>;
public sealed class CardsEnhancemstCardIdSkillExContents : CardSkillReleaseContents;

/// <summary>Lists the cards with everything that enhances them.</summary>
public sealed class CardsListGet() : Get<CardsListSchema>("cards/list");
public sealed class CardsListSchema : ResponseSchema<CardsListContents>;
public sealed class CardsListContents
{
    public CardDetail[] Cards = [];
    /// <summary>
    /// The skill lists have the names and types of those in CardSkillReleaseContents, and
    /// LevelItems matches the level-up answer; keep them in step when one changes.
    /// </summary>
    public Item[] LevelItems = [], SkillElementItems = [], SkillInstrumentItems = [], SkillCharacterItems = [];
    public Item? OverLimitItem;
    /// <summary>
    /// ApiJson reads true, 1 and "1" alike as true; a flag that is missing or null is false.
    /// </summary>
    public bool OverLimitSkipFlag, SkillSkipFlag, IsFirstTime;
}

/// <summary>Loads the top of the card screens.</summary>
public sealed class CardsTopGet() : Get<CardsTopSchema>("cards/top");
public sealed class CardsTopSchema : ResponseSchema<CardsTopContents>;
/// <summary>
/// An id of 0 may mean that the member was absent, since an int can't show the difference.
/// </summary>
public sealed class CardsTopContents { public HeaderData? HeaderData; public int CharacterId, CostumeId; }

/// <summary>Chooses a card's picture and costume.</summary>
public sealed class CardsmstCardIdChangeSettingPost()
    : Post<CardsmstCardIdChangeSettingSchemaPost, CardsmstCardIdChangeSettingSchema>(
        "cards/{mst_card_id}/change_setting");
/// <summary>
/// Both settings travel together. One left unset goes out as 0, so fill in both even if only the
/// picture or only the costume changes.
/// </summary>
public sealed class CardsmstCardIdChangeSettingSchemaPost { public int SettingIllustType, SettingCostumeType; }
/// <summary>
/// The converter for Empty skips whatever value stands there, null included, so nothing in it can
/// be looked up later.
/// </summary>
public sealed class CardsmstCardIdChangeSettingSchema : ResponseSchema<Empty>;

/// <summary>Shows one card of a player.</summary>
public sealed class CardsuserIdmstCardIdGet() : Get<CardsuserIdmstCardIdSchema>("cards/{user_id}/{mst_card_id}");
/// <summary>
/// The route takes the user first and the card second, while change_setting has the card in that
/// first place; swapped ids would still form a valid path.
/// </summary>
public sealed class CardsuserIdmstCardIdSchema : ResponseSchema<CardsuserIdmstCardIdContents>;
public sealed class CardsuserIdmstCardIdContents
{
    public CardDetail? CardDetail;
    public CardDetailSerif[] CardDetailSerifs = [];
    public UnisonSkill[] UnisonSkills = [];
}
public sealed class CardDetailSerif
{
    /// <summary>
    /// Nothing here sorts by SerifOrder; the array keeps the order of the JSON.
    /// </summary>
    public int MstSerifId, SerifType, SerifOrder;
    public bool IsOpen;
    public string Condition = "";
}
public sealed class UnisonSkill { public int MstUnisonSkillId, ActivateType; }

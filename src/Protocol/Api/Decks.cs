namespace Clubroom.Protocol.Api;

/// <summary>Fills the anniversary event's formation automatically.</summary>
public sealed class AnniversaryDeckAutoPost()
    : Post<AnniversaryDeckAutoSchemaPost, AnniversaryDeckAutoSchema>("anniversary_deck/auto");
public sealed class AnniversaryDeckAutoSchemaPost { public int StatusType, EventId; public bool SaveSetting; }
public sealed class AnniversaryDeckAutoSchema : ResponseSchema<AnniversaryDeckAutoContents>;
public sealed class AnniversaryDeckAutoContents { public CardFormation? Formation; public ToastInfo[] ToastInfo = []; }

/// <summary>Proposes cards for the anniversary event's formation.</summary>
public sealed class AnniversaryDeckAutostatusTypeeventIdGet()
    : Get<AnniversaryDeckAutostatusTypeeventIdSchema>("anniversary_deck/auto/{status_type}/{event_id}");
public sealed class AnniversaryDeckAutostatusTypeeventIdSchema
    : ResponseSchema<AnniversaryDeckAutostatusTypeeventIdContents>;
public sealed class AnniversaryDeckAutostatusTypeeventIdContents { public int[] CardIds = []; }

/// <summary>Changes the cards of the anniversary event's formation.</summary>
public sealed class AnniversaryDeckChangePost()
    : Post<AnniversaryDeckChangeSchemaPost, AnniversaryDeckChangeSchema>("anniversary_deck/change");
public sealed class AnniversaryDeckChangeSchemaPost { public int[] MstCardIds = []; }
public sealed class AnniversaryDeckChangeSchema : ResponseSchema<AnniversaryDeckChangeContents>;
public sealed class AnniversaryDeckChangeContents
{
    public CardFormation? Formation;
    public ToastInfo[] ToastInfo = [];
}

/// <summary>Lists the practice and concert formations.</summary>
public sealed class DeckGet() : Get<DeckSchema>("deck");
public sealed class DeckSchema : ResponseSchema<DeckContents>;
public sealed class DeckContents
{
    public CardFormation[] PracticeFormations = [], ConcertFormations = [];
    public CardDetail[] Cards = [];
    public bool IsFirstTime;
    public int PracticeGroupSetType, ConcertGroupSetType;
}

/// <summary>Fills a formation automatically.</summary>
public sealed class DeckAutoPost() : Post<DeckAutoSchemaPost, DeckAutoSchema>("deck/auto");
public sealed class DeckAutoSchemaPost { public int DeckType, DeckNo, StatusType, Element, EventId; }
public sealed class DeckAutoSchema : ResponseSchema<DeckAutoContents>;
public sealed class DeckAutoContents { public CardFormation? Formation; public ToastInfo[] ToastInfo = []; }

/// <summary>Proposes cards for a formation.</summary>
public sealed class DeckAutostatusTypeelementeventIdGet()
    : Get<DeckAutostatusTypeelementeventIdSchema>("deck/auto/{status_type}/{element}/{event_id}");
public sealed class DeckAutostatusTypeelementeventIdSchema : ResponseSchema<DeckAutostatusTypeelementeventIdContents>;
public sealed class DeckAutostatusTypeelementeventIdContents { public int[] CardIds = []; }

/// <summary>Changes the cards of a formation.</summary>
public sealed class DeckChangePost() : Post<DeckChangeSchemaPost, DeckChangeSchema>("deck/change");
public sealed class DeckChangeSchemaPost { public int DeckType, DeckNo; public int[] MstCardIds = []; }
public sealed class DeckChangeSchema : ResponseSchema<DeckChangeContents>;
public sealed class DeckChangeContents { public CardFormation? Formation; public ToastInfo[] ToastInfo = []; }

/// <summary>Renames a formation.</summary>
public sealed class DeckNamePost() : Post<DeckNameSchemaPost, DeckNameSchema>("deck/name");
public sealed class DeckNameSchemaPost { public int DeckType, DeckNo; public string DeckName = ""; }
public sealed class DeckNameSchema : ResponseSchema<DeckNameContents>;
public sealed class DeckNameContents { public CardFormation? Formation; public ToastInfo[] ToastInfo = []; }

/// <summary>Chooses which formation comes first in a preparation.</summary>
public sealed class DeckSettingPost() : Post<DeckSettingSchemaPost, DeckSettingSchema>("deck/setting");
public sealed class DeckSettingSchemaPost { public int PracticeGroupSetType, ConcertGroupSetType; }
public sealed class DeckSettingSchema : ResponseSchema<Empty>;

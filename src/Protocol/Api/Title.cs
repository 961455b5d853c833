using System.Text.Json.Serialization;

namespace Clubroom.Protocol.Api;

/// <summary>Lists the master tables with their versions.</summary>
public sealed class MasterListGet() : Get<MasterListSchema>("master/list");
public sealed class MasterListSchema : ResponseSchema<MasterInfo>;
public sealed class MasterInfo { public MasterInfoItem[] masters = []; }
public sealed class MasterInfoItem
{
    public string name = "", md5 = "";
    public int size;
    public string updated_at = "";
}

/// <summary>Fetches one master table.</summary>
public sealed class DataMasterdatanameGet() : Get<DataMasterdatanameSchema>("data/masterdata/{name}");
public sealed class DataMasterdatanameSchema : ResponseSchema<MasterData>;
public sealed class MasterData { public string masterdata = ""; }

/// <summary>Fetches the asset catalogue. The answer is an asset bundle instead of JSON.</summary>
public sealed class AssetInfoGet() : Get<AssetInfoSchema>("client/android/asset_info");
/// <summary>Answered with the catalog's bundle instead of an envelope.</summary>
public sealed class AssetInfoSchema : ResponseSchema<string> { [JsonIgnore] public byte[] Catalog = []; }

/// <summary>Fetches the catalogue of the raw files as a text.</summary>
public sealed class RawInfoGet() : Get<RawInfoSchema>("client/raw_info");
public sealed class RawInfoSchema : ResponseSchema<string>;

/// <summary>Loads what the title screen shows and has to check.</summary>
public sealed class TitleGet() : Get<TitleSchema>("title");
public sealed class TitleSchema : ResponseSchema<TitleContents>;
public sealed class TitleContents
{
    public int TitleAssetId, CharacterId, BrandVoiceId, TitleVoiceId, StartVoiceId;
    public bool IsTermsServiceUpdate;
    public int TermsServiceType, BgmId;
    public string PtgUserId = "";
    public int[] DisplayedTutorialMstIds = [], DisplayedEventTutorialMstIds = [];
    public int UserId;
}

/// <summary>Tells what is left to refund.</summary>
public sealed class TitleRefundGet() : Get<TitleRefundSchema>("title/refund");
public sealed class TitleRefundSchema : ResponseSchema<TitleRefundContents>;
public sealed class TitleRefundContents { public int UserId, PaidVirtualMoneyNum; public string DeviceOS = ""; }

/// <summary>Agrees to the terms of use.</summary>
public sealed class TitleTermsAgreePost() : Post<TitleTermsAgreeSchemaPost, TitleTermsAgreeSchema>("title/terms_agree");
public sealed class TitleTermsAgreeSchemaPost { public int Platform, TermsServiceAgreeType; }
public sealed class TitleTermsAgreeSchema : ResponseSchema<Empty>;

/// <summary>Fetches the privacy policy.</summary>
public sealed class TermsPrivacyGet() : Get<TermsPrivacySchema>("terms/privacy");
public sealed class TermsPrivacySchema : ResponseSchema<TermsPrivacyContents>;
public sealed class TermsPrivacyContents { public string body = ""; }

/// <summary>Tells whether the player who takes over data is still in the tutorial.</summary>
public sealed class DataInheritIsTutorialGet() : Get<DataInheritIsTutorialSchema>("data_inherit/is_tutorial");
public sealed class DataInheritIsTutorialSchema : ResponseSchema<DataInheritIsTutorialContents>;
public sealed class DataInheritIsTutorialContents { public bool IsTutorial; }

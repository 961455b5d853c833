/*
 * Describes the calls that register a device for push messages and that load and store settings.
 * Each call class hands its path to the base and ties together the type of the request body and
 * that of the answer, whose payload sits in the contents of ResponseSchema. Push choices exist in
 * two unrelated shapes: named flags under push/settings, and a list of typed entries under
 * setting.
 */
namespace Clubroom.Protocol.Api;

/// <summary>Registers the device's push token.</summary>
public sealed class PushRegistPost() : Post<PushRegistSchemaPost, PushRegistSchema>("push/regist");
public sealed class PushRegistSchemaPost { public string endpoint = ""; }
public sealed class PushRegistSchema : ResponseSchema<Empty>;

/// <summary>Loads the push flags of a device.</summary>
public sealed class PushSettingsGetFlagsPost()
    : Post<PushSettingsGetFlagsSchemaPost, PushSettingsGetFlagsSchema>("push/settings/getFlags");
public sealed class PushSettingsGetFlagsSchemaPost { public string endpoint = ""; }
public sealed class PushSettingsGetFlagsSchema : ResponseSchema<PushSettingsGetFlagsContents>;
/// <summary>
/// Null until an answer fills it, so check it before reading a flag.
/// </summary>
public sealed class PushSettingsGetFlagsContents { public PushSettings? flags; }
/// <summary>
/// Flags are numbers that start at 0, so one left unassigned can't be told from one set to 0 on
/// purpose. Fill in all three before storing them.
/// </summary>
public sealed class PushSettings { public int raid_help, all_notice, midnight; }

/// <summary>Stores the push flags of a device.</summary>
public sealed class PushSettingsSetFlagsPost()
    : Post<PushSettingsSetFlagsSchemaPost, PushSettingsSetFlagsSchema>("push/settings/setFlags");
public sealed class PushSettingsSetFlagsSchemaPost { public string endpoint = ""; public PushSettings? flags; }
public sealed class PushSettingsSetFlagsSchema : ResponseSchema<Empty>;

/// <summary>Loads the settings that the server keeps.</summary>
public sealed class SettingPost() : Post<SettingSchemaPost, SettingSchema>("setting");
public sealed class SettingSchemaPost { public string PushToken = ""; }
public sealed class SettingSchema : ResponseSchema<SettingContents>;
public sealed class SettingContents
{
    public int AreaId;
    public SettingPushSettings[] PushSettings = [];
    public int MypageSettingCharaId;
}
/// <summary>
/// One entry for each kind of push, with the kind as data: a further kind needs another element
/// here, where PushSettings would need another field.
/// </summary>
public sealed class SettingPushSettings { public int PushType, IsEnable; }

/// <summary>Stores the changed settings.</summary>
public sealed class SettingSavePost() : Post<SettingSaveSchemaPost, SettingSaveSchema>("setting/save");
public sealed class SettingSaveSchemaPost
{
    /// <summary>
    /// Starts at 0 like any int, and nothing here marks a value as unchanged, so a caller that
    /// alters one setting should fill in the others too.
    /// </summary>
    public int AreaId;
    public bool IsOpenAreaPopup;
    public SettingPushSettings[] PushSettings = [];
    public string PushToken = "";
}
public sealed class SettingSaveSchema : ResponseSchema<SettingSaveContents>;
/// <summary>
/// Returns neither the area nor the push entries, so a screen keeps the values it sent or loads the
/// settings again.
/// </summary>
public sealed class SettingSaveContents { public int BackgroundId; public ToastInfo[] ToastInfo = []; }

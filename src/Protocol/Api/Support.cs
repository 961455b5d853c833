namespace Clubroom.Protocol.Api;

/// <summary>Lists the help topics.</summary>
public sealed class HelpGet() : Get<HelpSchema>("help");
public sealed class HelpSchema : ResponseSchema<HelpContents>;
public sealed class HelpContents { public HelpResult[] result = []; }
public sealed class HelpResult
{
    public int help_id;
    public string title = "";
    public int type, priority;
    public string start_at = "", end_at = "";
}

/// <summary>Fetches the pages of a help topic.</summary>
public sealed class HelpListidGet() : Get<HelpListidSchema>("help/list/{id}");
public sealed class HelpListidSchema : ResponseSchema<HelpListidContents>;
public sealed class HelpListidContents { public HelpListidResult[] result = []; }
public sealed class HelpListidResult
{
    public int help_detail_id, help_id, help_no;
    public string title = "", description = "";
}

/// <summary>Marks help pages as shown.</summary>
public sealed class HelpPopupShowHelpPopupPost()
    : Post<HelpPopupShowHelpPopupSchemaPost, HelpPopupShowHelpPopupSchema>("help_popup/show_help_popup");
public sealed class HelpPopupShowHelpPopupSchemaPost { public int[] MstId = []; public int EventId; }
public sealed class HelpPopupShowHelpPopupSchema : ResponseSchema<Empty>;

/// <summary>Opens the information pages; the answer is not read.</summary>
public sealed class InfoGet() : Get<ResponseSchema<Empty>>("info");

/// <summary>Fetches the information list.</summary>
public sealed class InfoListGet() : Get<InfoListSchema>("info/list");
public sealed class InfoListSchema : ResponseSchema<InfoListContents>;
public sealed class InfoListContents
{
    public int id, category, category_tag;
    public string title = "", body = "";
    public int priority;
    public string start_at = "", end_at = "";
}

/// <summary>Opens one of them; the answer is not read.</summary>
public sealed class InfoDetailidGet() : Get<ResponseSchema<Empty>>("info/detail/{id}");

/// <summary>Opens the notices; the answer goes into the address of the notice page.</summary>
public sealed class NoticeOpenPost() : Post<NoticeOpenSchema>("notice/open");
public sealed class NoticeOpenSchema : ResponseSchema<NoticeOpenContents>;
public sealed class NoticeOpenContents
{
    public bool IsBeginner;
    public int PcOpenNoticeTime, IosOpenNoticeTime, AndOpenNoticeTime;
}

/// <summary>Fetches what the inquiry form is filled in with.</summary>
public sealed class SupportAutoInputIdsGet() : Get<SupportAutoInputIdsSchema>("support/auto_input_ids");
public sealed class SupportAutoInputIdsSchema : ResponseSchema<SupportAutoInputIdsContents>;
public sealed class SupportAutoInputIdsContents
{
    public int UserId;
    public string Nickname = "";
    public AutoInputParam? AutoInputParam;
}
public sealed class AutoInputParam
{
    public string ParamUserId = "", ParamAppVersion = "", ParamDevice = "", ParamOS = "", ParamNickname = "",
        ParamRestoredUserName = "", ParamProfileBirthDay = "", ParamLastLoginDate = "", ParamPaymentBirthDay = "",
        ParamNotesPurchasedDate = "", ParamUsedSerialCode = "", ParamLastGetCard = "";
}

/// <summary>The same, by the device's user id.</summary>
public sealed class SupportAutoInputIdsPost()
    : Post<SupportAutoInputIdsSchemaPost, SupportAutoInputIdsSchema>("support/auto_input_ids");
public sealed class SupportAutoInputIdsSchemaPost { public string Uuid = ""; }

/// <summary>Records that the store review was asked for.</summary>
public sealed class SpReviewPost() : Post<SpReviewSchema>("sp_review");
public sealed class SpReviewSchema : ResponseSchema<Empty>;

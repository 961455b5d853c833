namespace Clubroom.Protocol.Api;

/// <summary>Asks for the current data versions and the server's time; both come with the envelope.</summary>
public sealed class VersionGet() : Get<VersionSchema>("version");
public sealed class VersionSchema : ResponseSchema<Empty>;

/// <summary>Asks whether this app version is under store review, and for the hosts it then has to use.</summary>
public sealed class EntrypathPost() : Post<EntrypathSchemaPost, EntrypathSchema>("entrypath");
public sealed class EntrypathSchemaPost { public string client_version = "", cvh = ""; public int device; }
public sealed class EntrypathSchema : ResponseSchema<EntrypathContents>;
public sealed class EntrypathContents { public string api_path = "", resource_path = ""; public bool is_review; }

/// <summary>Creates a user id for a new device.</summary>
public sealed class UuidGet() : Get<UuidSchema>("uuid");
public sealed class UuidSchema : ResponseSchema<UuidContents>;
public sealed class UuidContents { public string uuid = ""; }

/// <summary>Asks the publisher's platform for the user id of a browser player.</summary>
public sealed class PtgAcquisitionPost() : Post<PtgAcquisitionSchemaPost, PtgAcquisitionSchema>("ptg/acquisition");
public sealed class PtgAcquisitionSchemaPost { public string dummy = ""; }
public sealed class PtgAcquisitionSchema : ResponseSchema<Acquisition>;
public sealed class Acquisition { public string token = ""; }

/// <summary>Logs the device in. The session comes with the answer's headers.</summary>
public sealed class PtgLoginPost() : Post<PtgLoginSchemaPost, PtgLoginSchema>("login");
public sealed class PtgLoginSchemaPost
{
    public string token = "", client_version = "", device_id = "", device_info = "", log_platform = "", userAgent = "",
        payment_platform = "", kpi_device_id = "";
}
public sealed class PtgLoginSchema : ResponseSchema<PtgLoginContents>;
public sealed class PtgLoginContents { public long user_id; public int language_type; public string created_at = ""; }

/// <summary>Logs in without a description of the device.</summary>
public sealed class LoginPost() : Post<LoginSchemaPost, LoginSchema>("login");
public sealed class LoginSchemaPost { public string token = "", userAgent = ""; }
public sealed class LoginSchema : ResponseSchema<LoginContents>;
public sealed class LoginContents { public long user_id; public int language_type; public string created_at = ""; }

/// <summary>Registers the player with the publisher's platform.</summary>
public sealed class PtgRegistPost() : Post<PtgRegistSchemaPost, PtgRegistSchema>("ptg/regist");
public sealed class PtgRegistSchemaPost { public string token = ""; }
public sealed class PtgRegistSchema : ResponseSchema<Empty>;

/// <summary>Releases a viewer of the publisher's platform; Query takes the viewer id.</summary>
public sealed class PtgReleasePost() : Post<PtgReleaseSchema>("ptg/release?opensocial_viewer_id=0");
public sealed class PtgReleaseSchema : ResponseSchema<Empty>;

/// <summary>Tells the text and the end of the maintenance under way.</summary>
public sealed class MaintenanceGet() : Get<MaintenanceSchema>("maintenance");
public sealed class MaintenanceSchema : ResponseSchema<MaintenanceContents>;
public sealed class MaintenanceContents { public MaintenanceMessage? message; public int UserId; }
public sealed class MaintenanceMessage
{
    public int MaintenanceType;
    public string PopupTitle = "", PopupMessage = "", EndAt = "";
}

/// <summary>Reports an error text, by a GET with a body.</summary>
public sealed class ErrorIndexGet() : Get<ErrorIndexSchemaGet, ErrorIndexSchema>("error/index");
public sealed class ErrorIndexSchemaGet { public string message = ""; }
public sealed class ErrorIndexSchema : ResponseSchema<Empty>;

/// <summary>A sample that passes parameters in every way there is.</summary>
public sealed class RequestTestModel()
    : Post<ResponseTestModel, ResponseTestModel>("hoge/piyo/{text}/huga/{number}?param1=&param2=0");
public sealed class ResponseTestModel { public string ParamA = ""; public int ParamB; public bool ParamC; }

/// <summary>The device's description, which the login carries as JSON text.</summary>
public sealed class PtgLoginDeviceInfoPost
{
    public string model = "", graphic_device = "";
    public int graphic_memory;
    public string cpu = "";
    public int memory;
}

/// <summary>The maintenance last announced, as screens read it.</summary>
public sealed class RecentMaintenanceModel
{
    public bool IsMaintenanceComing;
    public string StartAt = "", MarqueeText = "";
}

/// <summary>The result of a request that is no call of the API.</summary>
public sealed class MakeRequestResult
{
    public int statusCode, rc;
    public string body = "";
    public Dictionary<string, string> headers = [];
}

namespace Clubroom.Protocol.Api;

/// <summary>What every answer carries around its contents.</summary>
public abstract class Envelope<TErrors> where TErrors : class
{
    public string status = "";
    public long timestamp;
    public string server_time = "";
    public Versions? versions;
    public TErrors? errors;
    public Common? common;
}

/// <summary>An answer read for its status alone.</summary>
public sealed class ApiBaseModel : Envelope<Errors>;

/// <summary>An answer whose status reports an error.</summary>
public sealed class ApiErrorBaseModel : Envelope<ApiErrorModel>;

/// <summary>An answer with its endpoint's contents.</summary>
public class ResponseSchema<TContents> : Envelope<Errors>
{
    public TContents? contents;
}

/// <summary>The data versions that the server now works with.</summary>
public sealed class Versions
{
    public string server = "", resource = "";
    public string zeph_webgl_app_version = "", zeph_webgl_asset_version = "";
    public string zeph_android_app_version = "", zeph_android_asset_version = "";
    public string zeph_ios_app_version = "", zeph_ios_asset_version = "";
    public string zeph_raw_version = "";

    public string assetVersion => zeph_android_asset_version;
}

public sealed class Errors { public string server = "", resource = ""; }

/// <summary>News for the client that travels with every answer.</summary>
public sealed class Common
{
    public string now = "";
    public RecentMaintenance? recent_maintenance;
    public KpiItems[] kpi_items = [];
    public KpiPresentItems[] kpi_present_items = [];
}

public sealed class RecentMaintenance { public bool is_maintenance_coming; public string start_at = "", marquee_text = ""; }

public sealed class KpiItems { public int item_type, item_id, change_num; }

public sealed class KpiPresentItems { public int item_type, item_id, change_num; }

/// <summary>An error as the server sends it and as screens receive it.</summary>
public sealed class ApiErrorModel
{
    /// <summary>The severity of errors that a screen handles itself; all others go to the error screen.</summary>
    public const string Warning = "WARNING";

    public string status = "", severity = "";
    public ulong code;
    public string message = "";
    public ErrorDebug? debug;
}

public sealed class ErrorDebug { public string input_message = "", endpoint = "", selected_locale = "", trace = ""; }

/// <summary>The contents of an answer that has nothing to tell.</summary>
public sealed class Empty;

/// <summary>The values of <see cref="Envelope{TErrors}.status"/> that the client tells apart.</summary>
public static class ApiStatus
{
    public const string Ok = "OK";
    public const string Error = "ERROR";
    public const string Authorization = "ERROR_AUTHORIZATION";
    public const string Maintenance = "ERROR_MAINTENANCE";
    public const string HardMaintenance = "ERROR_HARD_MAINTENANCE";
}

/// <summary>When an answer was given, for screens that show what is left of a time.</summary>
public readonly record struct ServerInfo(DateTime serverTime);

using static Define.Kpi;

namespace Kpi;

/// <summary>What every event of the analytics says: which game, which player, what kind of device.</summary>
public class KpiBase
{
    public string app_id = Util.Kpi.AppId;
    public string merge_id = MERGE_ID;
    public string game_id = GAME_ID;
    public string account_id = ApiClient.UserId;
    public string ptg_id = Util.Kpi.PtgId;
    public string pf = Util.Kpi.Pf;
    public string device = Util.Kpi.Device;
    public string device2 = Util.Kpi.Device2;
    public string domain = DOMAIN;
}

/// <summary>One sending of a call; all sendings of a call share the id.</summary>
public sealed class MultipleApiRequest : KpiBase
{
    public string x_vrq_request_id = "", api_path = "";
}

/// <summary>A call that got no answer.</summary>
public sealed class NetworkError : KpiBase
{
    /// <summary>Stays empty: the device's id is the account's only credential.</summary>
    public string uuid = "";

    public string url = "", method_type = "", response_type = "", error = "", time_stamp = "";
}

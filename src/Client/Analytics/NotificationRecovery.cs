namespace Kpi;

/// <summary>A note that stamina or SP is full again was ordered.</summary>
public sealed class NotificationRecovery : KpiBase
{
    public int notification_id, consume_point;
    public string time_stamp = "", fixed_time_stamp = "";
    public int delivery_time_second;
    public string delivery_time = "";
    public int is_send_stamina, is_send_sp;
}

namespace Kpi;

/// <summary>The birth date that the notes shop was told.</summary>
public sealed class NoteShopBirthday : KpiBase
{
    public string birthday = "";
}

/// <summary>The store has failed, by the names of its own codes.</summary>
public sealed class PaymentNativeError : KpiBase
{
    public string type = "", status = "", error_code = "", error_details = "", time_stamp = "";
}

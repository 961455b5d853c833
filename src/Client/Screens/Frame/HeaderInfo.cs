namespace Clubroom.Client.Screens.Frame;

/// <summary>
/// The player's status as the server last told it. Stamina and SP go on recovering from that moment without another call.
/// </summary>
public static class HeaderInfo
{
    private static HeaderData? _Data;
    private static Moment _InitTime;

    public static HeaderData Data => _Data ?? throw new InvalidOperationException("UserStatus not Initialized!");

    public static UserStatus UserStatus => Data.UserStatus!;

    public static int MaxStamina => UserStatus.MaxStamina;

    public static int MaxSp => UserStatus.MaxSp;

    private static Gauge Stamina => new(UserStatus.CurrentStamina, UserStatus.MaxStamina, UserStatus.StaminaRecoverySecondTime, UserStatus.StaminaRecoveryIntervalSec);

    private static Gauge Sp => new(UserStatus.CurrentSp, UserStatus.MaxSp, UserStatus.SpRecoverySecondTime, UserStatus.SpRecoveryIntervalSec);

    public static void SetData(HeaderData? data)
    {
        if (data?.UserStatus is not null)
            (_Data, _InitTime) = (data, Moment.Now);
    }

    public static int GetCurrentStaminaInfo() => Stamina.Now(Elapsed()).Value;

    /// <param name="recoveryTime">Seconds to the next point.</param>
    public static void GetCurrentStaminaInfo(out int stamina, out int recoveryTime) => (stamina, recoveryTime) = Stamina.Now(Elapsed());

    public static int GetCurrentSpInfo() => Sp.Now(Elapsed()).Value;

    /// <param name="recoveryTime">Seconds to the next point.</param>
    public static void GetCurrentSpInfo(out int sp, out int recoveryTime) => (sp, recoveryTime) = Sp.Now(Elapsed());

    /// <summary>Seconds until stamina would be full again if this much were spent now.</summary>
    public static int GetStaminaRecoveryTime(int consumeStamina) => Stamina.UntilFull(consumeStamina, Elapsed());

    /// <summary>Seconds until SP would be full again if this much were spent now.</summary>
    public static int GetSpRecoveryTime(int consumeSp) => Sp.UntilFull(consumeSp, Elapsed());

    private static int Elapsed() => (int)_InitTime.SecondsAgo;

    /// <summary>A value that gains a point in every interval until it is full.</summary>
    private readonly record struct Gauge(int Value, int Max, int ToNext, int Interval)
    {
        public (int Value, int RecoveryTime) Now(int elapsed)
        {
            if (Value >= Max || Interval <= 0)
                return (Value, 0);
            var remaining = ToNext + Interval * (Max - Value - 1) - elapsed;
            var toNext = remaining % Interval;
            return (Math.Clamp((Max * Interval - remaining) / Interval, 0, Max), toNext == 0 ? Interval : toNext);
        }

        public int UntilFull(int consumed, int elapsed)
        {
            var after = Value - consumed;
            return Value < Max ? Interval * (Max - after - 1) + ToNext - elapsed : Math.Max(0, Max - after) * Interval;
        }
    }
}

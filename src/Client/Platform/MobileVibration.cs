namespace Clubroom.Client.Platform;

/// <summary>Lets a phone be felt. A desktop has nothing that moves.</summary>
public static class MobileVibration
{
    public static void PlayVibrationWeak() => Log.Info("PlayVibration Weak!");

    public static void PlayVibrationStrong() => Log.Info("PlayVibration Strong!");

    public static void PlayVibrationTwice() => Log.Info("PlayVibration Twice!");
}

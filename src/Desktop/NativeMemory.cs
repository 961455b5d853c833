using System.Runtime.InteropServices;

namespace Clubroom.Desktop;

/// <summary>Has the C library of Linux give the memory of freed pictures back to the system.</summary>
internal static class NativeMemory
{
    private const int TrimThreshold = -1, MapThreshold = -3, MostArenas = -8;

    /// <summary>Left alone, the library raises both limits with the largest picture that was ever freed, and then keeps nearly everything.</summary>
    private const int Limit = 128 * 1024;

    public static void KeepSmall()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = mallopt(MapThreshold, Limit);
            _ = mallopt(TrimThreshold, Limit);
            // Each thread would get an arena of its own, with gaps of its own.
            _ = mallopt(MostArenas, 2);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries than the usual one have no such limits.
        }
    }

    [DllImport("libc")]
    private static extern int mallopt(int parameter, int value);
}

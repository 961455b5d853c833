namespace Util;

/// <summary>Where the client runs. The desktop program is the Android build: its server knows no other like it.</summary>
public static class Platform
{
    public static bool IsAndroid => true;
    public static bool IsIos => false;
    public static bool IsWebGl => false;
    public static bool IsSpNative => IsAndroid || IsIos;
    public static bool IsEditor => false;
}

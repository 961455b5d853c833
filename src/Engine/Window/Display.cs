using Clubroom.Engine.Drawing;

namespace Clubroom.Engine.Window;

/// <summary>A size that a display can be set to, and how many pictures a second it then shows.</summary>
public readonly record struct DisplayMode(int Width, int Height, float RefreshRate)
{
    public override string ToString() => RefreshRate > 0 ? $"{Width} x {Height}, {RefreshRate:0.##} Hz" : $"{Width} x {Height}";
}

/// <summary>The display on which the window stands. Without a window it is as large as what the game draws on.</summary>
public static class Display
{
    /// <summary>What the display is set to.</summary>
    public static DisplayMode Mode => ReadMode?.Invoke() ?? new(Screen.Width, Screen.Height, 0);

    /// <summary>What it could be set to.</summary>
    public static IReadOnlyList<DisplayMode> Modes => ReadModes?.Invoke() ?? [Mode];

    /// <summary>Whether each picture waits until the display has shown the last one. Only pictures of a graphics card can.</summary>
    public static bool IsSynchronised { get; set; } = true;

    internal static Func<DisplayMode>? ReadMode { get; set; }

    internal static Func<IReadOnlyList<DisplayMode>>? ReadModes { get; set; }
}

using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

/// <summary>The area that the game is drawn on, as whoever owns the window reports it. All sizes are pixels.</summary>
public static class Screen
{
    /// <summary>The size, density, safe area or full-screen state is another.</summary>
    public static event Action? Changed;

    public static int Width { get; private set; } = 1136;

    public static int Height { get; private set; } = 640;

    /// <summary>Pixels where an ordinary screen has one: 2 on most dense ones. Distances of the hand grow with it.</summary>
    public static float Density { get; private set; } = 1;

    /// <summary>What no cut-out or rounded corner covers; its origin is the lower left corner.</summary>
    public static Rect SafeArea { get; private set; } = new(0, 0, 1136, 640);

    /// <summary>What the safe area leaves out at each side.</summary>
    public static IEnumerable<Rect> Cutouts => new Rect[]
    {
        new(0, 0, SafeArea.Left, Height), new(SafeArea.Right, 0, Width - SafeArea.Right, Height),
        new(SafeArea.Left, SafeArea.Top, SafeArea.Width, Height - SafeArea.Top), new(SafeArea.Left, 0, SafeArea.Width, SafeArea.Bottom),
    }.Where(side => side is { Width: > 0, Height: > 0 });

    public static bool IsFullScreen { get; private set; }

    public static void Set(int width, int height, float density = 1, Rect? safeArea = null, bool isFullScreen = false)
    {
        (width, height) = (Math.Max(1, width), Math.Max(1, height));
        var safe = safeArea ?? new Rect(0, 0, width, height);
        if ((width, height, density, safe, isFullScreen) == (Width, Height, Density, SafeArea, IsFullScreen))
            return;
        (Width, Height, Density, SafeArea, IsFullScreen) = (width, height, density, safe, isFullScreen);
        Visuals.Mark();
        Changed?.Invoke();
    }

    /// <summary>Takes a picture of all that the screen shows at this moment.</summary>
    public static Texture Capture()
    {
        var texture = new Texture(Width, Height);
        texture.Draw(Renderer.DrawScreen);
        return texture;
    }
}

using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Clubroom.Engine.Window;

/// <summary>Holds the picture of the window from frame to frame and shows what was drawn of it.</summary>
internal abstract class ScreenSurface : IDisposable
{
    protected SKSurface? Picture { get; set; }

    /// <summary>The picture as it stood last; another one when the size is new.</summary>
    public SKSurface Prepare(int width, int height)
    {
        if (Picture is null || Picture.Canvas.DeviceClipBounds.Size != new SKSizeI(width, height))
        {
            Picture?.Dispose();
            Picture = Create(width, height);
        }
        return Picture;
    }

    /// <summary>Whether nothing that is drawn arrives any more.</summary>
    public virtual bool IsLost => false;

    public abstract void Show(IReadOnlyList<SKRectI> drawn);

    public virtual void Dispose() => Picture?.Dispose();

    protected abstract SKSurface Create(int width, int height);
}

/// <summary>Pictures drawn by the processor: only changed rectangles go to the window.</summary>
internal sealed unsafe class ProcessorSurface(SDL_Window* window) : ScreenSurface
{
    // A lambda cannot keep a pointer, a field can.
    private readonly SDL_Window* _window = window;

    public override void Show(IReadOnlyList<SKRectI> drawn)
    {
        var target = SDL_GetWindowSurface(_window);
        if (target is null)
            return;
        var info = new SKImageInfo(target->w, target->h, SKColorType.Bgra8888, SKAlphaType.Opaque);
        var changed = stackalloc SDL_Rect[drawn.Count];
        var count = 0;
        using var pixels = Picture!.PeekPixels();
        foreach (var area in drawn)
        {
            // While the player drags its corner, the window may be smaller already; the system ends programs that draw beside it.
            var part = SKRectI.Intersect(area, info.Rect);
            if (part.IsEmpty)
                continue;
            var start = target->pixels + part.Top * target->pitch + part.Left * 4;
            pixels.ReadPixels(info.WithSize(part.Width, part.Height), start, target->pitch, part.Left, part.Top);
            changed[count++] = new() { x = part.Left, y = part.Top, w = part.Width, h = part.Height };
        }
        if (count > 0)
            SDL_UpdateWindowSurfaceRects(_window, changed, count);
    }

    protected override SKSurface Create(int width, int height) =>
        SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
}

/// <summary>Pictures drawn by the graphics card.</summary>
internal sealed unsafe class GraphicsCardSurface : ScreenSurface
{
    /// <summary>What drivers call themselves that have the processor do all the work.</summary>
    private static readonly string[] Imitations = ["llvmpipe", "softpipe", "SwiftShader", "Basic Render", "Software Renderer"];

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly GRContext _skia;
    private readonly delegate* unmanaged<uint> _readReset;
    private bool? _isSynchronised;

    private GraphicsCardSurface(SDL_Window* window, SDL_GLContextState* context, GRContext skia)
    {
        _window = window;
        _context = context;
        _skia = skia;
        if (SDL_GL_ExtensionSupported("GL_KHR_robustness"))
            _readReset = (delegate* unmanaged<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatus");
    }

    /// <summary>False where looking for a card would only cost a quarter of a second.</summary>
    public static bool MayExist => !OperatingSystem.IsLinux() || Array.Exists(["/dev/dri", "/dev/nvidiactl", "/dev/dxg"], Path.Exists);

    /// <param name="mayBeImitated">The processor draws faster than it imitates a card, but so what a card would show can be seen.</param>
    /// <returns>None where the machine has no card of its own.</returns>
    public static GraphicsCardSurface? Create(SDL_Window* window, bool mayBeImitated)
    {
        if (window is null || SDL_GL_CreateContext(window) is var context && context is null)
            return null;
        var device = ReadDevice();
        if (device != "" && (mayBeImitated || !Array.Exists(Imitations, name => device.Contains(name, StringComparison.OrdinalIgnoreCase))))
        {
            // Skia takes any answer to an "egl" name for a sign of another system.
            using var api = GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
            if (api is not null && GRContext.CreateGl(api) is { } skia)
            {
                return new(window, context, skia);
            }
        }
        SDL_GL_DestroyContext(context);
        return null;
    }

    // A driver that was replaced or started anew, or a card that went to sleep, takes all pictures along.
    public override bool IsLost => _skia.IsAbandoned || (_readReset is not null && _readReset() != 0);

    public override void Show(IReadOnlyList<SKRectI> drawn)
    {
        if (drawn.Count == 0)
            return;
        var info = Picture!.Canvas.DeviceClipBounds;
        using var target = new GRBackendRenderTarget(info.Width, info.Height, 0, 8, new GRGlFramebufferInfo(0, SKColorType.Rgba8888.ToGlSizedFormat()));
        using var screen = SKSurface.Create(_skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        screen.Canvas.DrawSurface(Picture, 0, 0);
        _skia.Flush();
        if (_isSynchronised != Display.IsSynchronised)
            SDL_GL_SetSwapInterval((_isSynchronised = Display.IsSynchronised) == true ? 1 : 0);
        SDL_GL_SwapWindow(_window);
    }

    public override void Dispose()
    {
        base.Dispose();
        _skia.Dispose();
        SDL_GL_DestroyContext(_context);
    }

    protected override SKSurface Create(int width, int height)
    {
        // Room for the pictures of some screens, so that nobody waits for them on the way back.
        _skia.SetResourceCacheLimit((256L << 20) + width * height * 4L * 8);
        return SKSurface.Create(_skia, false, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
    }

    private static string ReadDevice()
    {
        const int rendererName = 0x1F01;
        var read = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
        return read is null ? "" : System.Runtime.InteropServices.Marshal.PtrToStringUTF8(read(rendererName)) ?? "";
    }
}

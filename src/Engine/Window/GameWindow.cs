using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Clubroom.Engine.Window;

/// <summary>The system has no place for a window, such as a computer without a screen.</summary>
public sealed class NoWindowException(string? reason) : Exception($"No window can be opened here: {reason}");

/// <summary>The game's window: it brings input in, runs the game's frames and shows their pictures.</summary>
public sealed unsafe class GameWindow : IDisposable
{
    /// <summary>So many frames without anything new make a screen rest.</summary>
    private const int FramesToRest = 60;

    // Below this, no text can be read.
    private const int MinWidth = 640;
    private const int MinHeight = 360;

    private static GameWindow? _open;

    private readonly Renderer _renderer = new();
    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private readonly Timetable _timetable = new();
    private readonly SDL_Window* _window;
    private readonly string _title;
    private readonly bool _mayImitateCard;
    private ScreenSurface _surface;
    private TimeSpan _lastFrame;
    private Rect? _textArea;
    private bool _isMinimised;
    private bool _isInFrame;
    private int _quietFrames;
    private double _drawnAt;

    /// <param name="width">As wide as so many pixels on an ordinary screen.</param>
    /// <param name="byGraphicsCard">Whether a graphics card draws the picture, even an imitated one; none: if there is a real one.</param>
    public GameWindow(string title, int width = 1136, int height = 640, bool? byGraphicsCard = null)
    {
        SDL_SetAppMetadata(title, null, null);
        // Our own drawing on the processor is faster than the system's detour over a texture.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoWindowException(SDL_GetError());
        if (App.Language == "")
            App.Language = ReadLanguage();

        _mayImitateCard = byGraphicsCard == true;
        var scale = ScaleFor(width, height);
        (width, height) = ((int)(width * scale), (int)(height * scale));
        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (byGraphicsCard ?? GraphicsCardSurface.MayExist)
        {
            XErrors.Survive();
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, 1);
            _window = SDL_CreateWindow(title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
            _surface = GraphicsCardSurface.Create(_window, _mayImitateCard)!;
            if (_surface is null && _window is not null)
                SDL_DestroyWindow(_window);
        }
        if (_surface is null)
        {
            _window = SDL_CreateWindow(title, width, height, flags);
            if (_window is null)
                throw new NoWindowException(SDL_GetError());
            _surface = new ProcessorSurface(_window);
        }

        SDL_SetWindowMinimumSize(_window, (int)(MinWidth * scale), (int)(MinHeight * scale));
        _open = this;
        SDL_AddEventWatch(&GoOnWhileHeld, IntPtr.Zero);
        _title = title;
        ReportSize();
        App.ReadClipboard = () => SDL_GetClipboardText() ?? "";
        App.WriteClipboard = text => SDL_SetClipboardText(text);
        App.Browser = page => SDL_OpenURL(page.AbsoluteUri);
        App.Notifier = CallPlayer;
        App.Waker = isAwake => _ = isAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        (Display.ReadMode, Display.ReadModes) = (ReadDisplayMode, ReadDisplayModes);
    }

    /// <summary>Says something in a box of the system's, where there is no window to say it in.</summary>
    public static void ShowMessage(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    /// <summary>Shows a PNG picture in the task bar and beside the title.</summary>
    public void SetIcon(UnmanagedMemoryStream png)
    {
        var icon = SDL_LoadPNG_IO(SDL_IOFromConstMem((IntPtr)png.PositionPointer, (nuint)png.Length), true);
        SDL_SetWindowIcon(_window, icon);
        SDL_DestroySurface(icon);
    }

    /// <summary>Runs frames until the game or the player ends it, or until a condition holds.</summary>
    public void Run(Func<bool>? until = null)
    {
        for (_lastFrame = _clock.Elapsed; !App.IsQuitting && until?.Invoke() != true;)
        {
            HandleEvents();
            RunFrame();
            Rest(_timetable.WaitAt(_clock.Elapsed));
        }
    }

    /// <summary>Passes on what the system reported, then runs one frame of the game.</summary>
    public void RunFrame(double seconds)
    {
        HandleEvents();
        PlayFrame(seconds);
    }

    /// <summary>What the window shows.</summary>
    public SKImage TakePicture()
    {
        using var picture = _surface.Prepare(Screen.Width, Screen.Height).Snapshot();
        return picture.ToRasterImage(ensurePixelData: true);
    }

    public void Dispose()
    {
        (App.ReadClipboard, App.WriteClipboard, App.Browser, App.Notifier, App.Waker, _open) = (null, null, null, null, null, null);
        (Display.ReadMode, Display.ReadModes) = (null, null);
        _surface.Dispose();
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    private static string ReadLanguage()
    {
        using var locales = SDL_GetPreferredLocales();
        return locales is { Count: > 0 } ? Marshal.PtrToStringUTF8((IntPtr)locales[0].language) ?? "" : "";
    }

    private static MouseButton? ButtonOf(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => MouseButton.Left,
        SDLButton.SDL_BUTTON_RIGHT => MouseButton.Right,
        SDLButton.SDL_BUTTON_MIDDLE => MouseButton.Middle,
        _ => null,
    };

    /// <summary>
    /// How much larger than its pixels say the player wants things, as far as the window still fits the screen. Systems that
    /// count in points have seen to that themselves.
    /// </summary>
    private static float ScaleFor(int width, int height)
    {
        var screen = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        return SDL_GetDisplayUsableBounds(screen, &room)
            ? Math.Max(1, Math.Min(SDL_GetDisplayContentScale(screen), Math.Min(room.w / (float)width, room.h / (float)height)))
            : 1;
    }

    private static DisplayMode ModeOf(in SDL_DisplayMode mode) => new((int)(mode.w * mode.pixel_density), (int)(mode.h * mode.pixel_density), mode.refresh_rate);

    private DisplayMode ReadDisplayMode() =>
        SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window)) is var mode && mode is not null ? ModeOf(*mode) : new(Screen.Width, Screen.Height, 0);

    private DisplayMode[] ReadDisplayModes()
    {
        using var modes = SDL_GetFullscreenDisplayModes(SDL_GetDisplayForWindow(_window));
        var all = new DisplayMode[modes?.Count ?? 0];
        for (var i = 0; i < all.Length; i++)
            all[i] = ModeOf(modes![i]);
        return all;
    }

    /// <summary>While the player holds the window by its frame, Windows keeps the program to itself and only asks for pictures.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool GoOnWhileHeld(IntPtr data, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == 1 && _open is { _isInFrame: false } window)
        {
            window.Handle(*e);
            window.RunFrame();
        }
        return true;
    }

    private void HandleEvents()
    {
        _quietFrames++;
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            _quietFrames = 0;
            Handle(e);
        }
    }

    /// <summary>Runs a frame as long as the last one was ago.</summary>
    private void RunFrame()
    {
        var now = _clock.Elapsed;
        var seconds = (now - _lastFrame).TotalSeconds;
        _lastFrame = now;
        PlayFrame(seconds);
    }

    private void PlayFrame(double seconds)
    {
        _isInFrame = true;
        GameLoop.Run(seconds, _isMinimised || (GameClock.IsHurried && GameClock.RealTime - _drawnAt < 1.0 / GameClock.TargetFrameRate) ? null : Draw);
        ShowTextArea();
        _isInFrame = false;
    }

    private void Draw()
    {
        (_quietFrames, _drawnAt) = (0, GameClock.RealTime);
        if (_surface.IsLost)
        {
            Log.Warning("The graphics card has lost its pictures.");
            _surface.Dispose();
            _surface = GraphicsCardSurface.Create(_window, _mayImitateCard) ?? (ScreenSurface)new ProcessorSurface(_window);
        }
        _surface.Show(_renderer.Draw(_surface.Prepare(Screen.Width, Screen.Height)));
    }

    /// <summary>Shows a note on the desktop, where it can, and in the task bar until the player comes back.</summary>
    private void CallPlayer(string note, string text)
    {
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0)
            return;
        DesktopNotes.Show(_title, note, text);
        SDL_SetWindowTitle(_window, $"{note} – {_title}");
        SDL_FlashWindow(_window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    /// <summary>
    /// Waits for the next frame's time, or just lets others work where frames are hurried. A screen at rest gets half as
    /// many frames, and a minimised window only listens, until the player does something.
    /// </summary>
    private void Rest(TimeSpan time)
    {
        if (_isMinimised)
            SDL_WaitEventTimeout(null, 200);
        else if (GameClock.IsHurried)
            SDL_DelayNS(1_000_000);
        else if (_quietFrames > FramesToRest)
            SDL_WaitEventTimeout(null, 2000 / GameClock.TargetFrameRate);
        else if (time > TimeSpan.Zero)
            SDL_DelayNS((ulong)time.TotalNanoseconds);
    }

    private void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                App.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED
                or SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                _renderer.Forget();
                Visuals.Mark();
                ReportSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                _isMinimised = e.Type == SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED;
                App.ReportPause(_isMinimised);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                SDL_SetWindowTitle(_window, _title);
                App.ReportFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                RawInput.ReleaseAll();
                App.ReportFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED or SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED when !e.adevice.recording:
                App.ReportSoundCards();
                break;
            default:
                HandleInput(e);
                break;
        }
    }

    private void HandleInput(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                RawInput.Move(FromWindow(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                RawInput.Move(new(-1));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when ButtonOf(e.button.Button) is { } button:
                RawInput.Move(FromWindow(e.button.x, e.button.y));
                if (e.button.down)
                    RawInput.Press(button);
                else
                    RawInput.Release(button);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                RawInput.Turn(new(e.wheel.x, e.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                RawInput.TouchDown((long)e.tfinger.fingerID, FromShare(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                RawInput.TouchMove((long)e.tfinger.fingerID, FromShare(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                RawInput.TouchUp((long)e.tfinger.fingerID, FromShare(e.tfinger), e.Type == SDL_EventType.SDL_EVENT_FINGER_CANCELED);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                HandleKey(e.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                RawInput.Type(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                RawInput.Compose(e.edit.GetText() ?? "", Math.Max(0, e.edit.start));
                break;
        }
    }

    private void HandleKey(in SDL_KeyboardEvent e)
    {
        var isAlt = (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;
        if (e.down && !e.repeat && (e.key == SDL_Keycode.SDLK_F11 || (e.key == SDL_Keycode.SDLK_RETURN && isAlt)))
            SDL_SetWindowFullscreen(_window, !Screen.IsFullScreen);
        else if (KeyMap.Find(e.key) is not Key.None and var key && e.down)
            RawInput.Press(key, e.repeat);
        else
            RawInput.Release(KeyMap.Find(e.key));
    }

    /// <summary>The system counts points from the upper left corner, the game pixels from the lower left one.</summary>
    private Vector2 FromWindow(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(_window);
        return new(x * density, Screen.Height - y * density);
    }

    private static Vector2 FromShare(in SDL_TouchFingerEvent e) => new(e.x * Screen.Width, (1 - e.y) * Screen.Height);

    private void ReportSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        var density = SDL_GetWindowPixelDensity(_window);
        SDL_Rect safe;
        var isFullScreen = (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        Rect? area = SDL_GetWindowSafeArea(_window, &safe)
            ? new Rect(safe.x * density, height - (safe.y + safe.h) * density, safe.w * density, safe.h * density)
            : null;
        Screen.Set(width, height, SDL_GetWindowDisplayScale(_window), area, isFullScreen);
    }

    /// <summary>Takes text only while a field wants it, and tells the system where its candidates belong.</summary>
    private void ShowTextArea()
    {
        if (_textArea == RawInput.TextArea)
            return;
        _textArea = RawInput.TextArea;
        if (_textArea is not { } area)
        {
            SDL_StopTextInput(_window);
            return;
        }
        var density = SDL_GetWindowPixelDensity(_window);
        var place = new SDL_Rect
        {
            x = (int)(area.Left / density),
            y = (int)((Screen.Height - area.Top) / density),
            w = (int)(area.Width / density),
            h = (int)(area.Height / density),
        };
        SDL_SetTextInputArea(_window, &place, 0);
        SDL_StartTextInput(_window);
    }
}

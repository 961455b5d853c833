/*
 * Puts widgets from a layout text on a screen and works them with a simulated mouse. The
 * constructor clears what an earlier test left, stores the texts in static fields and loads the
 * scene "_widgets", whose source reads those fields at that moment; so only one stage can be in
 * use at a time. The pointer methods run frames themselves, so the widgets have reacted when they
 * return. Errors logged meanwhile are collected and make Dispose fail.
 */
using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Ui;

/// <summary>A screen of 1000 x 600 with widgets on it, and a mouse. Whatever the game reports as an error fails the test.</summary>
internal sealed class WidgetStage : IDisposable
{
    private static readonly LayoutReader Layouts = new LayoutReader { Assets = Find }.AddComponents(typeof(Label).Assembly).AddClient();
    private static string _screen = "";
    private static string _panel = "";

    private readonly GameFiles _files = new();
    private readonly List<string> _errors = [];

    /// <summary>
    /// Runs once for all stages, so the types and the scene source are registered a single time.
    /// The source reads the current text at each load, not the one from its registration.
    /// </summary>
    static WidgetStage()
    {
        ScriptTypes.Add(typeof(WidgetStage).Assembly);
        Scene.AddSource(name => name != "_widgets" ? null : scene =>
        {
            foreach (var root in Layouts.ReadScene(_screen, "widgets"))
                root.MoveTo(scene, keepPlace: false);
        });
    }

    /// <param name="widgets">What lies on the canvas.</param>
    /// <param name="panel">The layout that goes by "panel.xml".</param>
    public WidgetStage(string widgets, string panel = "<object/>")
    {
        // A change of scenes that another test has set off ends first, and nothing covers the widgets any more.
        Scene.Load("empty");
        foreach (var overlay in Scene.Persistent.GetAll<LoadingContentBehaviour>())
            overlay.Owner.Destroy();
        Run(30);
        // Listening starts only after the old scene has run out, so errors from another test's
        // remains don't count here.
        Log.Written += Note;
        new ProjectSetting().Save();
        ProjectSetting.Init(() => { });
        _panel = panel;
        _screen = $"<scene><object name='Events'><EventSystem/><RvbInputModule/></object><object name='Screen'><Canvas/>{widgets}</object></scene>";
        Screen.Set(1000, 600);
        // Puts the mouse at (-1, -1), off the screen, so no widget starts out under it.
        RawInput.Move(new(-1));
        Scene.Load("_widgets");
        ViewMono.CanRefresh = true;
        Run(2);
    }

    /// <summary>
    /// An empty name takes the first match of the type, and no match throws. The cast goes by way
    /// of object because T may be an interface.
    /// </summary>
    public T Get<T>(string name = "") where T : class =>
        Scene.Active.GetAll<T>().First(found => name == "" || ((Component)(object)found).Name == name);

    public void Run(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
            GameLoop.Run(1 / 60.0);
    }

    public void Wait(double seconds) => Run((int)Math.Round(seconds * 60));

    public void PointAt(string name)
    {
        var target = Get<Transform>(name);
        // The place is worked out at the time of the call, so a widget that moves later is no
        // longer under the mouse.
        RawInput.Move(target.ToScreen(target.Rect.Center));
        Run();
    }

    public void Press(string name)
    {
        PointAt(name);
        RawInput.Press(MouseButton.Left);
        Run();
    }

    public void Release()
    {
        RawInput.Release(MouseButton.Left);
        Run();
    }

    /// <summary>Taps as a player does, whom the lock of the last tap doesn't slow down.</summary>
    public void Tap(string name)
    {
        // Gives the lock at most 5 frames to open, then taps in any case, so a lock that stays
        // shut can't hang the test.
        for (var frames = 0; frames < 5 && InputInterfaceBase.InputLock; frames++)
            Run();
        Press(name);
        Release();
    }

    public void Drag(string name, Vector2 way, double seconds)
    {
        Press(name);
        var start = RawInput.MousePosition;
        // The small allowance lets the last step count although the sum of sixtieths is inexact:
        // 0.1 seconds makes 6 moves, the last to the full way. A duration of 0 presses and
        // releases without moving.
        for (var time = 1 / 60.0; time <= seconds + 0.001; time += 1 / 60.0)
        {
            RawInput.Move(start + way * (float)(time / seconds));
            Run();
        }
        Release();
    }

    /// <summary>
    /// The release and the change of scene still run with the log watched, so errors on the way out
    /// count too. The check comes last, because a failure there would otherwise skip the clean-up.
    /// </summary>
    public void Dispose()
    {
        RawInput.ReleaseAll();
        Run(2);
        Scene.Load("empty");
        Run();
        _files.Dispose();
        Log.Written -= Note;
        Assert.Empty(_errors);
    }

    private void Note(LogLevel level, string text, Exception? error)
    {
        if (level == LogLevel.Error)
            _errors.Add($"{text}\n{error}");
    }

    /// <summary>
    /// Answers every path with the panel when a scene object is asked for, and other types with
    /// null.
    /// </summary>
    private static object? Find(string path, Type type) => type == typeof(SceneObject) ? Layouts.Read(_panel, path) : null;
}

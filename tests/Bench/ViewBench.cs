/*
 * Measures how long a refresh takes when one of many bound values has changed. Run registers the
 * types, reads a layout of 30 rows into a scene of its own, binds a view model to each row, and
 * lets one frame pass. It then changes one row's label again and again, times the root view's
 * Refresh, and checks at the end that the change arrived.
 */
using System.Diagnostics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;
using RvAppBase;

namespace Clubroom.Bench;

/// <summary>Refreshes a screen of 300 bound elements of which one has changed.</summary>
internal static class ViewBench
{
    private const int Rows = 30;

    public static void Run()
    {
        ScriptTypes.Add(typeof(ViewBench).Assembly);
        var layouts = new LayoutReader().AddComponents(typeof(Label).Assembly).AddClient();
        // The model and object names here have to agree with the view model classes and their
        // fields below, as the binding goes by name.
        var row = """
            <object name="Row" model="BenchRowViewModel">
              <object name="NameLabel"><Label/></object><object name="CountLabel"><Label/></object><object name="NoteLabel"><Label/></object>
              <object name="TimeLabel"><Label/></object><object name="NewIcon"><Image/></object><object name="Lock"><Image/></object><object name="Badge"><Image/></object>
              <object name="OpenButton"><Image/><RvbButton/></object><object name="InfoButton"><Image/><RvbButton/></object>
            </object>
            """;
        // Answers for one scene name and returns null for all others.
        Scene.AddSource(name => name != "_views" ? null : scene =>
            layouts.Read($"<object model=\"BenchViewModel\">{string.Concat(Enumerable.Repeat(row, Rows))}</object>", "bench").MoveTo(scene, keepPlace: false));
        Scene.Load("_views");
        var root = Scene.Active.Roots[0];
        root.Get<ViewMono>()!.InstantiateAfterBind(null);
        // The root is among the views found and has been bound above, so it is left out.
        foreach (var mono in root.GetBelow<ViewMono>().Where(mono => mono.Owner != root))
            mono.InstantiateAfterBind(new BenchRowViewModel());
        GameLoop.Run(1 / 60.0);

        var changing = (BenchRowViewModel)root.GetBelow<ViewMono>().Last().View!.GetViewModel();
        var times = new double[2000];
        for (var i = 0; i < times.Length; i++)
        {
            // Set before the clock starts, so the refresh alone is timed. Each pass gives a new
            // text, so there is a change to show every time.
            changing.CountLabel = $"{i}";
            var start = Stopwatch.GetTimestamp();
            root.Get<ViewMono>()!.View!.Refresh();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        // Proves that the refresh reached the screen's labels: after 2000 passes exactly one must
        // read 1999, as the other rows' counts stay empty.
        if (root.GetBelow<Label>().Count(label => label.Text == $"{times.Length - 1}") != 1)
            throw new InvalidOperationException("The refresh did not show the change.");
        Array.Sort(times);
        // Ten for each row, one per field of BenchRowViewModel: nine objects, of which OpenButton
        // has both a state and an action.
        Report.Add($"1 of {Rows * 10} bound elements is shown anew", times[times.Length / 2], "ms", 0.1);
    }
}

public sealed class BenchViewModel : ViewModelBase;

/// <summary>
/// One row's values. A field bears the name of its object in the layout, with _State added where it
/// holds a view state.
/// </summary>
public sealed class BenchRowViewModel : ViewModelBase
{
    public string NameLabel = "朝凪 こはる", CountLabel = "", NoteLabel = "音楽室", TimeLabel = "16:00";
    /// <summary>
    /// The initial value belongs to Badge_State alone; the other two start with the type's default.
    /// </summary>
    public ViewState NewIcon_State, Lock_State, Badge_State = ViewState.Invisible;
    public ViewState OpenButton_State;
    public TapAction OpenButton = () => { }, InfoButton = () => { };
}

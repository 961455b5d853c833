/*
 * Reads the sizes, modes, safe area and cutouts of the display once for each start, in a routine,
 * and writes them to five labels.
 */
using System.Collections;
using Clubroom.Engine.Window;

namespace Clubroom.Client.Screens.Debug;

public sealed class DebugBootDisplayViewModel : ViewModelBase
{
    public string GameSize = "", CurrentSize = "", SafeArea = "", Resolutions = "", Cutouts = "";
}

/// <summary>Tells what the game knows of the display that it is shown on.</summary>
public sealed class DebugBootDisplayController : Controller<DebugBootDisplayViewModel>
{
    protected override void _Action(DebugBootDisplayViewModel viewModel) => Routines.Start(Read(viewModel));

    private static IEnumerator Read(DebugBootDisplayViewModel viewModel)
    {
        // Two frames pass before anything is read, so the values are not those of the frame in
        // which the page was started.
        yield return null;
        yield return null;
        viewModel.GameSize = $"{Screen.Width} x {Screen.Height}";
        viewModel.CurrentSize = $"{Display.Mode}";
        viewModel.SafeArea = Write(Screen.SafeArea);
        viewModel.Resolutions = $"Resolutions:\n{string.Concat(Display.Modes.Select(mode => $"{mode}\n"))}";
        viewModel.Cutouts = $"CutOuts:\n{string.Concat(Screen.Cutouts.Select(area => $"{Write(area)}\n"))}";
        ViewMono.RefreshAll();
    }

    /// <summary>
    /// Rounds to whole units and measures y from the bottom edge: left 0, bottom 34.4, width 1170
    /// and height 2000 give "x 0, y 34, 1170 x 2000".
    /// </summary>
    private static string Write(Rect area) => $"x {area.Left:0}, y {area.Bottom:0}, {area.Width:0} x {area.Height:0}";
}

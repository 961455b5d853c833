/*
 * Holds a web page, a stage to zoom and an area for gestures. The constructor ties two buttons to
 * Zoom and the gestures of FlickArea to FlickLabel, so the view model needs no data from outside.
 */
using Clubroom.Client.Ui.Gestures;
using Clubroom.Client.Ui.Pages;

namespace Clubroom.Client.Screens.Gallery;

/// <summary>What goes by the screen as a whole, and gestures.</summary>
public sealed class ScreenPageViewModel : ViewModelBase
{
    public RvbWebViewModel WebPage = new() { Url = "html/View/game_help_sp.html" };
    public PinchInOutViewModel StagePinch = new();
    public TapAction ZoomInButton;
    public TapAction ZoomOutButton;
    public FlickViewModel FlickArea = new();
    public string FlickLabel = "はらってみて";

    public ScreenPageViewModel()
    {
        ZoomInButton = () => Zoom(0.5f);
        ZoomOutButton = () => Zoom(-0.5f);
        FlickArea.OnTap = () => FlickLabel = "トン";
        FlickArea.OnLongTap = () => FlickLabel = "じーっ";
        // The last arm takes any direction not named above it and reads as down.
        FlickArea.OnFlick = direction => FlickLabel = direction switch
        {
            FlickViewModel.Direction.Left => "左へ",
            FlickViewModel.Direction.Right => "右へ",
            FlickViewModel.Direction.Up => "上へ",
            _ => "下へ",
        };
    }

    /// <summary>
    /// Keeps the zoom from 0 to 1: starting at 0, two taps reach 1 and a third changes nothing.
    /// </summary>
    private void Zoom(float by) => StagePinch.Zoom = Math.Clamp(StagePinch.Zoom + by, 0, 1);
}

using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Desktop;

/// <summary>
/// What players see while content and server open, drawn without any content: the desk of the loading screen that
/// follows, and the bars of a glockenspiel, struck one after the other.
/// </summary>
internal sealed class Curtain : Component
{
    private const int Bars = 8;

    /// <summary>How far the staves lie above the middle.</summary>
    private const int Height = 21;

    private const float Beat = 0.16f;

    /// <summary>After how many seconds it says what takes so long.</summary>
    private const float Patience = 1.5f;

    private static readonly string[] Colours = ["#FF9A85", "#FFC94D", "#7FD6B4", "#8CC8F5", "#C3A6F2"];

    private readonly List<Transform> _bars = [];
    private Label _words = null!;
    private string? _reason;

    public static void Show(string? reason = null)
    {
        var curtain = new SceneObject("Curtain");
        curtain.Add<Canvas>();
        curtain.Add<CanvasScaler>();
        curtain.Add<Curtain>()._reason = reason;
        curtain.MoveTo(Scene.Active);
    }

    /// <summary>Says in place of the game why there is none.</summary>
    public static void Tell(string reason)
    {
        Scene.Load("empty");
        Show(reason);
    }

    protected override void OnCreate()
    {
        Add(Vector2.Zero, new(4000), "#F6F0E4", 0);
        for (var line = -2; line <= 2; line++)
            Add(new(0, Height + line * 16), new(4000, 2), "#E4D8C5", 0);
        for (var i = 0; i < Bars; i++)
            _bars.Add(Add(new((i - (Bars - 1) / 2f) * 42, Height), new(34, 116 - i * 6), Colours[i % Colours.Length], 8));
        _words = new SceneObject("Words", Owner).Add<Label>();
        (_words.Transform.AnchoredPosition, _words.Transform.SizeDelta) = (new(0, Height - 130), new(1000, 80));
        (_words.Text, _words.FontSize, _words.IsBold, _words.Align, _words.Place) = (_reason ?? "準備中…", 20, true, TextAlign.Center, TextPlace.Middle);
        _words.Colour = Colour.Parse("#2B2746") with { A = _reason is null ? 0 : 1 };
    }

    /// <summary>A struck bar sinks at once and comes back slowly; after the last one there is a rest of four beats.</summary>
    protected override void OnFrame()
    {
        if (_reason is not null)
            return;
        _words.Colour = Colour.Parse("#2B2746") with { A = Math.Clamp((float)(GameClock.Time - Patience) * 3, 0, 1) };
        for (var i = 0; i < Bars; i++)
        {
            var sinceStruck = (float)((GameClock.Time / Beat - i) % (Bars + 4));
            var sunk = sinceStruck < 0 ? 0 : MathF.Max(0, 1 - sinceStruck / 2);
            _bars[i].LocalScale = new(1 - 0.1f * sunk, 1 - 0.1f * sunk, 1);
        }
    }

    private Transform Add(Vector2 place, Vector2 size, string colour, float radius)
    {
        var image = new SceneObject("Part", Owner).Add<Image>();
        (image.Transform.AnchoredPosition, image.Transform.SizeDelta) = (place, size);
        (image.Colour, image.Radius) = (Colour.Parse(colour), radius);
        return image.Transform;
    }
}

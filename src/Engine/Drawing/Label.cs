using System.Numerics;
using Clubroom.Engine.Drawing.Text;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

public enum TextAlign
{
    Left,
    Center,
    Right,

    /// <summary>All lines but the last of a paragraph fill the width.</summary>
    Justified,
}

public enum TextPlace
{
    Top,
    Middle,
    Bottom,
}

public enum TextOverflow
{
    /// <summary>The text may leave its rectangle.</summary>
    Visible,

    /// <summary>Characters that don't fit are left out.</summary>
    Cut,

    /// <summary>As cut, with "…" at the end.</summary>
    Ellipsis,
}

/// <summary>Draws shaped text, with tags for other sizes, colours and pictures inside the line if it is rich.</summary>
public class Label : Graphic
{
    [NotCloned]
    private TextSettings _settings;
    [NotCloned]
    private TextLayout? _layout;
    [NotCloned]
    private Glyph[]? _glyphs;
    /// <summary>How far the glyph that was moved most is from its place.</summary>
    [NotCloned]
    private float _stray;
    [NotCloned]
    private TextPicture? _picture;
    [NotCloned]
    private readonly TextMotion _motion = new();
    [NotCloned]
    private (TextSettings Settings, Vector2 Size) _measured;
    [NotCloned]
    private (TextSettings Settings, float Width) _narrowed;

    /// <summary>What the names in &lt;style=name&gt; stand for: a row of opening tags.</summary>
    public static Dictionary<string, string> Styles { get; } = [];

    /// <summary>The pictures for &lt;sprite name="…"&gt; in labels that have no own.</summary>
    public static SpriteAtlas? CommonSprites { get; set; }

    public string Text { get; set => SetVisible(ref field, value ?? ""); } = "";

    public float FontSize { get; set => SetVisible(ref field, value); } = 20;

    public bool IsBold { get; set => SetVisible(ref field, value); }

    public TextAlign Align { get; set => SetVisible(ref field, value); }

    public TextPlace Place { get; set => SetVisible(ref field, value); }

    /// <summary>The distance between two lines; 0: what suits the font size.</summary>
    public float LineHeight { get; set => SetVisible(ref field, value); }

    /// <summary>Added after every character.</summary>
    public float Spacing { get; set => SetVisible(ref field, value); }

    /// <summary>Whether lines that are too long go on in the next one.</summary>
    public bool Wraps { get; set => SetVisible(ref field, value); } = true;

    public TextOverflow Overflow { get; set => SetVisible(ref field, value); }

    /// <summary>Whether tags such as &lt;color=#D93A32&gt; are understood.</summary>
    public bool IsRich { get; set => SetVisible(ref field, value); } = true;

    /// <summary>The pictures for &lt;sprite name="…"&gt;.</summary>
    public SpriteAtlas? Sprites { get; set => SetVisible(ref field, value); }

    /// <summary>Takes the largest size between <see cref="MinSize"/> and the font size at which the text fits.</summary>
    public bool AutoSizes { get; set => SetVisible(ref field, value); }

    public float MinSize { get; set => SetVisible(ref field, value); } = 10;

    /// <summary>The width of a stroke around the letters; half of it shows.</summary>
    public float OutlineWidth { get; set => SetVisible(ref field, value); }

    public Colour OutlineColour { get; set => SetVisible(ref field, value); } = Colour.Black;

    /// <summary>The colour of a copy that lies behind letters and outline; clear for none.</summary>
    public Colour ShadowColour { get; set => SetVisible(ref field, value); } = Colour.Clear;

    public Vector2 ShadowOffset { get; set => SetVisible(ref field, value); } = new(0, -2);

    /// <summary>Slides a text that is wider than its rectangle from its start, at 0, to its end, at 1.</summary>
    public float Scroll { get; set => SetVisible(ref field, value); }

    /// <summary>The width without any wrapping, and the height that wrapping to the present width gives.</summary>
    public override Vector2 PreferredSize
    {
        get
        {
            var settings = Settings with { Overflow = TextOverflow.Visible, Area = new(Wraps ? Transform.Size.X : 0, 0) };
            if (_measured.Settings != settings)
                _measured = (settings, Measure(settings));
            return _measured.Size;
        }
    }

    /// <summary>
    /// The characters as they are laid out, in order; tags and left-out characters have no entry. They last until the text,
    /// its settings or its rectangle change, or <see cref="Regenerate"/> is called.
    /// </summary>
    public IReadOnlyList<Glyph> Glyphs
    {
        get
        {
            var layout = Layout;
            return _glyphs ??= [.. layout.Glyphs(Transform.Rect)];
        }
    }

    protected internal override Rect Reach
    {
        get
        {
            var (area, text) = (Area, Layout.Bounds);
            var margin = OutlineWidth / 2 + FontSize * 0.25f + _stray + (HasShadow ? ShadowOffset.Length() : 0);
            var left = area.Left - Shift + text.Left - margin;
            var bottom = area.Top - text.Bottom - margin;
            return Rect.Around(area, new(left, bottom, text.Width + margin * 2, text.Height + margin * 2));
        }
    }

    private bool HasShadow => ShadowColour.A > 0;

    private TextSettings Settings => new(
        Text, FontSize, IsBold, IsRich, Align, Place, LineHeight, Spacing, Wraps, Overflow, AutoSizes ? MinSize : FontSize,
        Sprites.OrNull() ?? CommonSprites, Transform.Size);

    private TextLayout Layout
    {
        get
        {
            var settings = Settings;
            if (_layout is null || _settings != settings)
                Lay(settings);
            return _layout!;
        }
    }

    /// <summary>How far a text that is too wide has slid to the left.</summary>
    private float Shift => Scroll == 0 ? 0 : Math.Max(0, Layout.Size.X - Transform.Size.X) * Scroll;

    /// <summary>The least width that takes no more lines than this one and ends them where a reader pauses.</summary>
    /// <param name="height">Has room for further lines, if they end better.</param>
    public float WidthWithin(float most, float height = 0)
    {
        var settings = Settings with { Overflow = TextOverflow.Visible, Area = new(most, height) };
        if (_narrowed.Settings != settings)
            _narrowed = (settings, MathF.Ceiling(TextLayout.Narrow(settings).Size.X));
        return _narrowed.Width;
    }

    /// <summary>Lays the text out anew; changes of its glyphs are lost.</summary>
    public void Regenerate()
    {
        Lay(Settings);
        MarkStale();
    }

    /// <summary>Shows what was changed in <see cref="Glyphs"/>.</summary>
    public void ApplyGlyphs()
    {
        _stray = _glyphs?.Select(g => g.Offset.Length()).DefaultIfEmpty().Max() ?? 0;
        _picture?.Dispose();
        _picture = null;
        MarkStale();
    }

    /// <summary>Where a caret stands before a character of the text: a rectangle without width.</summary>
    public Rect CaretAt(int index)
    {
        var (x, line) = Layout.CaretAt(index);
        var top = line.Baseline - line.FontSize * TextLayout.Ascent;
        return new(Area.Left - Shift + x, Area.Top - top - line.FontSize, 0, line.FontSize);
    }

    /// <summary>The place in the text that is nearest to a point, measured from the pivot.</summary>
    public int IndexAt(Vector2 point) => Layout.IndexAt(point.X - Area.Left + Shift, Area.Top - point.Y) ?? Text.Length;

    /// <summary>The name of the &lt;link=name&gt; that a point, measured from the pivot, lies on.</summary>
    public string? LinkAt(Vector2 point) => Layout.LinkAt(point.X - Area.Left + Shift, Area.Top - point.Y);

    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        _picture ??= new TextPicture(Layout, _glyphs);
        var (area, reach) = (Area, Reach);
        var place = SKRect.Create(reach.Left - area.Left, area.Top - reach.Top, reach.Width, reach.Height);
        if (_motion.IsUnderWay(canvas.TotalMatrix))
            _motion.Draw(canvas, place, colour, Stamp, DrawText);
        else if (colour.A < 1 && (OutlineWidth > 0 || HasShadow))
            DrawFaded(canvas, place, colour);
        else
            DrawText(canvas, colour);
    }

    /// <summary>Fades letters, outline and shadow as one, so that none shows through the other.</summary>
    private void DrawFaded(SKCanvas canvas, SKRect place, Colour colour)
    {
        using var paint = Pictures.PaintIn(Colour.White with { A = colour.A });
        canvas.SaveLayer(place, paint);
        DrawText(canvas, colour with { A = 1 });
        canvas.Restore();
    }

    private void DrawText(SKCanvas canvas, Colour colour)
    {
        canvas.Translate(-Shift, 0);
        if (HasShadow)
            _picture!.DrawShadow(canvas, ShadowColour with { A = ShadowColour.A * colour.A }, OutlineWidth, new(ShadowOffset.X, -ShadowOffset.Y));
        _picture!.Draw(canvas, colour, Tint, OutlineWidth, OutlineColour);
    }

    protected internal override void OnDestroy() => _picture?.Dispose();

    private void Lay(TextSettings settings)
    {
        (_settings, _layout, _glyphs, _stray) = (settings, TextLayout.Fit(settings), null, 0);
        _picture?.Dispose();
        _picture = null;
    }

    private static Vector2 Measure(TextSettings settings)
    {
        var free = new TextLayout(settings with { Wraps = false });
        var width = MathF.Ceiling(free.Size.X);
        var isWrapped = settings.Wraps && settings.Area.X > 0 && width > settings.Area.X;
        return new(width, isWrapped ? new TextLayout(settings).Size.Y : free.Size.Y);
    }
}

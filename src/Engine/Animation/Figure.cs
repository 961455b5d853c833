using System.Numerics;
using System.Runtime.InteropServices;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Animation;

/// <summary>A character put together from pictures on bones. Its root stands at the object's pivot.</summary>
public sealed class Figure : WorldGraphic, IScrubbed
{
    private readonly Dictionary<Material, Material> _replaced = [];

    [NotCloned]
    private List<FigurePart> _parts = [];
    [NotCloned]
    private FigurePose? _pose;
    [NotCloned]
    private bool _isArranged;

    /// <summary>The figure was made anew: it wears the default look, and nothing runs on its tracks.</summary>
    public event Action<Figure>? Rebuilt;

    /// <summary>The rig of the figure. It plays animations of any data.</summary>
    public FigureData? Data
    {
        get;
        set
        {
            field = value;
            _pose = null;
            Rearrange();
        }
    }

    /// <summary>What the figure wears when it is made.</summary>
    public FigureLook? DefaultLook { get; set; }

    public FigureLook? Look
    {
        get => field ?? DefaultLook;
        set
        {
            field = value;
            Rearrange();
        }
    }

    /// <summary>The animation that the figure repeats by itself, on track 0.</summary>
    public string? Animation { get; set; }

    [field: NotCloned]
    public FigureTracks Tracks { get; set; } = new();

    public bool IsMirrored { get; set => SetVisible(ref field, value); }

    /// <summary>Whether only <see cref="Advance"/> moves the figure, and not game time.</summary>
    public bool IsManual { get; set; }

    protected internal override Rect Area => default;

    protected internal override Rect Reach
    {
        get
        {
            var reach = SKRect.Empty;
            foreach (ref readonly var part in Parts)
                reach.Union(part.Reach);
            var left = IsMirrored ? -reach.Right : reach.Left;
            return new(left / PixelsPerUnit, -reach.Bottom / PixelsPerUnit, reach.Width / PixelsPerUnit, reach.Height / PixelsPerUnit);
        }
    }

    private ReadOnlySpan<FigurePart> Parts
    {
        get
        {
            if (!_isArranged)
                Arrange();
            return CollectionsMarshal.AsSpan(_parts);
        }
    }

    /// <summary>Makes the figure anew from its data.</summary>
    public void Rebuild()
    {
        Tracks = new();
        _pose = null;
        Look = null;
        Rebuilt?.Invoke(this);
    }

    public FigureTrack SetAnimation(int track, FigureAnimation animation, bool isLooping) => Tracks.Set(track, animation, isLooping);

    /// <summary>Moves all tracks on and takes the pose that they make; by 0 seconds it only poses.</summary>
    public void Advance(float seconds)
    {
        Tracks.Advance(seconds);
        if (_pose?.Apply(Tracks) != false)
            Rearrange();
    }

    /// <summary>Draws everything of one material with another one; with none, as it was.</summary>
    public void Replace(Material material, Material? by)
    {
        if (by is null)
            _replaced.Remove(material);
        else
            _replaced[material] = by;
        Rearrange();
    }

    public bool Replaces(Material material) => _replaced.ContainsKey(material);

    protected internal override bool IsHitAt(Vector2 point) => Reach.Contains(point);

    protected internal override void OnActivate() => StartByItself();

    protected internal override void OnAnimate()
    {
        if (!IsManual)
            Advance(GameClock.FrameTime);
    }

    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour)
    {
        canvas.Scale((IsMirrored ? -1 : 1) / PixelsPerUnit, 1 / PixelsPerUnit);
        foreach (ref readonly var part in Parts)
            part.Draw(canvas);
    }

    void IScrubbed.ShowAt(float time)
    {
        StartByItself();
        for (var i = 0; i < Tracks.Count; i++)
            Tracks[i]?.Time = time;
        Advance(0);
    }

    private void StartByItself()
    {
        if (Tracks.Count == 0 && Animation is not null && Data.OrNull()?.Find(Animation) is { } animation)
            SetAnimation(0, animation, isLooping: true);
    }

    private void Rearrange()
    {
        _isArranged = false;
        MarkStale();
    }

    /// <summary>Finds out which pictures lie where.</summary>
    private void Arrange()
    {
        _isArranged = true;
        _parts.Clear();
        if (Data.OrNull()?.Rig is not { } rig || Look is not { } look)
            return;
        if (_pose is null)
            (_pose = new(rig)).Apply(Tracks);
        for (var slot = 0; slot < rig.Slots.Count; slot++)
        {
            var (picture, material) = look.Find(rig.Slots[slot].Name);
            if (picture is null || _pose.AlphaOf(slot) <= 0)
                continue;
            if (material is not null)
                material = _replaced.GetValueOrDefault(material, material);
            _parts.Add(new(picture.Sprite, _pose.PlaceOf(slot, picture), _pose.AlphaOf(slot), material));
        }
    }
}

/// <summary>A picture of a figure where it is now.</summary>
internal readonly record struct FigurePart(Sprite Sprite, Matrix3x2 Place, float Alpha, Material? Material)
{
    public SKRect Reach => Matrix.MapRect(SKRect.Create(Sprite.Area.Width, Sprite.Area.Height));

    private SKMatrix Matrix => new(Place.M11, Place.M21, Place.M31, Place.M12, Place.M22, Place.M32, 0, 0, 1);

    public void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { ColorF = new SKColorF(1, 1, 1, Alpha) };
        var unchanged = canvas.Save();
        canvas.Concat(Matrix);
        canvas.DrawImage(Sprite.Image, (SKRect)Sprite.Area, SKRect.Create(Sprite.Area.Width, Sprite.Area.Height), Pictures.Smooth, paint);
        canvas.RestoreToCount(unchanged);
    }
}

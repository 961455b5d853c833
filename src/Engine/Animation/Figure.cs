using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Animation;

/// <summary>A character put together from pictures on bones. Its root stands at the object's pivot.</summary>
public sealed class Figure : WorldGraphic, IScrubbed
{
    private readonly Dictionary<Material, Material> _replaced = [];

    [NotCloned]
    private readonly FigureParts _parts = new();
    [NotCloned]
    private bool _isArranged;
    [NotCloned]
    private FigurePose? _pose;

    /// <summary>The figure was made anew: it wears the default look, and nothing runs on its tracks.</summary>
    public event Action<Figure>? Rebuilt;

    /// <summary>Gives the figure its bones. It plays animations of any data.</summary>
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

    /// <summary>What the figure wears unless it is dressed.</summary>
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
            Arrange();
            var reach = _parts.Reach;
            var left = IsMirrored ? -reach.Right : reach.Left;
            return new(left / PixelsPerUnit, -reach.Bottom / PixelsPerUnit, reach.Width / PixelsPerUnit, reach.Height / PixelsPerUnit);
        }
    }

    private FigurePose? Pose
    {
        get
        {
            if (_pose is null && Data.OrNull() is { } data)
                (_pose = new(data.Rig)).Apply(Tracks);
            return _pose;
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
        if (Pose?.Apply(Tracks) == true)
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
        Arrange();
        canvas.Scale((IsMirrored ? -1 : 1) / PixelsPerUnit, 1 / PixelsPerUnit);
        _parts.Draw(canvas, colour);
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

    private void Arrange()
    {
        if (_isArranged)
            return;
        _isArranged = true;
        if (Look.OrNull() is { } look && Pose is { } pose)
            _parts.Arrange(Data!.Rig, pose, look, _replaced);
        else
            _parts.Clear();
    }
}

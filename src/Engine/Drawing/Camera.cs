using System.Numerics;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

/// <summary>Looks at the world along its z axis and draws what it sees, before all canvases that lie over everything.</summary>
public sealed class Camera : Component
{
    /// <summary>Objects on this layer are seen only by cameras that name it.</summary>
    public const string HiddenLayer = "NotDisplay";

    private static readonly List<Camera> Running = [];

    /// <summary>The cameras at work, in the order in which they draw.</summary>
    public static IReadOnlyList<Camera> All => Running;

    /// <summary>Parallel view; otherwise distant things are smaller.</summary>
    public bool IsOrthographic { get; set => Set(ref field, value); } = true;

    /// <summary>Half the height of what a parallel view shows, in world units.</summary>
    public float OrthographicSize { get; set => Set(ref field, value); } = 3.2f;

    /// <summary>The height of the angle that a perspective view shows, in degrees.</summary>
    public float FieldOfView { get; set => Set(ref field, value); } = 60;

    /// <summary>How near something may be and still be seen.</summary>
    public float NearLimit { get; set => Set(ref field, value); } = 0.1f;

    /// <summary>How far away something may be and still be seen.</summary>
    public float FarLimit { get; set => Set(ref field, value); } = 1000;

    /// <summary>Cameras of a higher order draw over those of a lower one.</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            Sort();
            Visuals.MarkStructure();
        }
    }

    /// <summary>The layers that the camera sees; none named: all but the hidden one.</summary>
    public IReadOnlyCollection<string>? Layers
    {
        get;
        set
        {
            field = value;
            Visuals.MarkStructure();
        }
    }

    /// <summary>What the camera fills its picture with first; none: it draws over what is there.</summary>
    public Colour? Background { get; set => Set(ref field, value); } = Colour.Black;

    /// <summary>The texture that the camera draws into instead of the screen.</summary>
    public Texture? Target
    {
        get;
        set
        {
            field = value;
            Visuals.MarkStructure();
            RefitCanvases();
        }
    }

    public Vector2 PixelSize => Target.OrNull() is { } target ? new(target.Width, target.Height) : new(Screen.Width, Screen.Height);

    public Vector3 Forward => Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, Transform.LocalToWorld));

    /// <summary>Finds a camera at work by the name of its object.</summary>
    public static Camera? Find(string name) => Running.Find(c => c.Name == name);

    /// <summary>The pixel of a point, from the lower left corner; z is the distance before the camera.</summary>
    public Vector3 ToScreen(Vector3 world)
    {
        var point = Vector4.Transform(new Vector4(world, 1), WorldToPixels());
        return new(point.X / point.W, PixelSize.Y - point.Y / point.W, point.Z);
    }

    /// <summary>The point in the world at a pixel and, as z, a distance before the camera.</summary>
    public Vector3 ToWorld(Vector3 screen)
    {
        var fromMiddle = (new Vector2(screen.X, screen.Y) - PixelSize / 2) * UnitsPerPixel(screen.Z);
        return Vector3.Transform(new(fromMiddle, screen.Z), Place);
    }

    public bool Sees(string layer) => Layers?.Contains(layer) ?? layer != HiddenLayer;

    /// <summary>Takes over place, view, limits and background of another camera.</summary>
    public void CopyFrom(Camera other)
    {
        (Transform.Position, Transform.Angles) = (other.Transform.Position, other.Transform.Angles);
        (IsOrthographic, OrthographicSize, FieldOfView) = (other.IsOrthographic, other.OrthographicSize, other.FieldOfView);
        (NearLimit, FarLimit, Background) = (other.NearLimit, other.FarLimit, other.Background);
        (Order, Layers, Target) = (other.Order, other.Layers, other.Target);
    }

    /// <summary>How large a pixel is at a distance before the camera.</summary>
    internal float UnitsPerPixel(float distance) =>
        2 / PixelSize.Y * (IsOrthographic ? OrthographicSize : distance * HalfHeightPerDistance);

    /// <summary>Leads from the world to pixels with y pointing down; x and y are to be divided by w, z is the distance.</summary>
    internal Matrix4x4 WorldToPixels()
    {
        Matrix4x4.Invert(Place, out var view);
        var size = PixelSize;
        var scale = size.Y / 2 / (IsOrthographic ? OrthographicSize : HalfHeightPerDistance);
        var middle = size / 2;
        return view * (IsOrthographic
            ? new Matrix4x4(scale, 0, 0, 0, 0, -scale, 0, 0, 0, 0, 1, 0, middle.X, middle.Y, 0, 1)
            : new Matrix4x4(scale, 0, 0, 0, 0, -scale, 0, 0, middle.X, middle.Y, 1, 1, 0, 0, 0, 0));
    }

    protected internal override void OnActivate()
    {
        Running.Add(this);
        Sort();
    }

    protected internal override void OnDeactivate() => Running.Remove(this);

    private float HalfHeightPerDistance => MathF.Tan(FieldOfView * MathF.PI / 360);

    /// <summary>Where the camera stands and looks; its scale has no meaning.</summary>
    private Matrix4x4 Place
    {
        get
        {
            var world = Transform.LocalToWorld;
            return Matrix4x4.Decompose(world, out _, out var turn, out var position)
                ? Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(position)
                : Matrix4x4.CreateTranslation(world.Translation);
        }
    }

    // Cameras of one order keep the sequence in which they began to work.
    private static void Sort()
    {
        var sorted = Running.OrderBy(c => c.Order).ToArray();
        Running.Clear();
        Running.AddRange(sorted);
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Visuals.Mark();
        RefitCanvases();
    }

    /// <summary>What hangs before the camera follows its transform.</summary>
    private void RefitCanvases() => Owner?.Transform.MarkChanged();
}

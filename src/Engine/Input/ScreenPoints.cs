using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Input;

/// <summary>Leads between the pixels of the screen and points in an object, through the camera of its canvas if it has one.</summary>
public static class ScreenPoints
{
    /// <summary>The point of the object's plane that is seen at a pixel, measured from its pivot.</summary>
    public static Vector2 FromScreen(this Transform target, Vector2 pixel) => target.ToLocal(pixel, CameraOf(target));

    /// <summary>The pixel at which a point of the object is seen.</summary>
    public static Vector2 ToScreen(this Transform target, Vector2 local)
    {
        var world = target.ToWorld(new(local, 0));
        var pixel = CameraOf(target)?.ToScreen(world) ?? world;
        return new(pixel.X, pixel.Y);
    }

    private static Camera? CameraOf(Transform target) => target.Owner.GetAbove<Canvas>()?.Root.Camera.OrNull();
}

using System.Numerics;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

/// <summary>Tells what lies under a point of the screen.</summary>
public static class Pointed
{
    private static readonly DisplayList List = DisplayList.OfScreen();

    /// <summary>The hit targets under a pixel, counted from the screen's lower left corner, topmost first.</summary>
    public static IEnumerable<Graphic> At(Vector2 pixel)
    {
        List.Refresh();
        for (var i = List.Graphics.Count - 1; i >= 0; i--)
        {
            if (i < List.Graphics.Count && List.Graphics[i].IsHitAt(new(pixel.X, Screen.Height - pixel.Y)))
                yield return List.Graphics[i].Graphic;
        }
    }

    /// <summary>The point of an object's plane under a pixel, measured from its pivot.</summary>
    /// <param name="camera">The camera that shows the object; none for a canvas that lies over everything.</param>
    public static Vector2 ToLocal(this Transform transform, Vector2 pixel, Camera? camera = null)
    {
        if (camera is null)
            return transform.ToLocal(new Vector3(pixel, 0)).AsVector2();
        var (near, far) = (transform.ToLocal(camera.ToWorld(new(pixel, 1))), transform.ToLocal(camera.ToWorld(new(pixel, 2))));
        var slope = far.Z - near.Z;
        return slope == 0 ? near.AsVector2() : Vector3.Lerp(near, far, -near.Z / slope).AsVector2();
    }
}

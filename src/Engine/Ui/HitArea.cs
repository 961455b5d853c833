using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Ui;

/// <summary>Catches pointers over its rectangle and shows nothing.</summary>
public class HitArea : Graphic
{
    protected internal override void Draw(SKCanvas canvas, SKSize size, Colour colour) { }
}

using System.Numerics;
using Clubroom.Engine.Objects;
using SkiaSharp;

namespace Clubroom.Engine.Drawing;

/// <summary>
/// Draws sprites from copies that have the size, the put-together borders and the colour in which the screen shows them,
/// so that drawing what rests or slides is a plain copy of pixels. Other threads make them: no frame waits for one.
/// </summary>
internal static class SpritePainter
{
    private const int MostCopies = 4000;

    /// <summary>In so many frames a look has to be needed before it gets a copy: to make one takes as long as to draw without it.</summary>
    private const int FramesBeforeCopy = 3;

    /// <summary>Images of so many pixels are put aside when for some seconds nothing showed them, or nothing but their copies was needed.</summary>
    private const int LargeImage = 200 * 200;
    private const double KeepTime = 5;

    /// <summary>With a graphics card no copies stand in for an image that is read again: a screen that comes back would have to wait.</summary>
    private const double KeepTimeByCard = 60;

    private static readonly SKSamplingOptions Sharp = new(SKFilterMode.Nearest);
    private static readonly SKSamplingOptions Linear = new(SKFilterMode.Linear);

    private static readonly Dictionary<Look, Copy> Copies = [];
    private static readonly HashSet<Sprite> Copied = [];
    // Weak: while nothing is drawn, as in a minimised window, nobody clears it up.
    private static readonly List<WeakReference<Sprite>> Read = [];
    private static readonly HashSet<Sprite> Awaited = [];
    private static double _nextTidying;
    private static double _drawnAt;
    private static long _bytes;
    private static long _uses;

    /// <summary>How much memory the copies may take: it grows with the screen.</summary>
    private static long Limit => (32 << 20) + Screen.Width * Screen.Height * 4L * 6;

    public static void Draw(SKCanvas canvas, Sprite sprite, SKRect place, Colour colour, ImageType type)
    {
        var matrix = canvas.TotalMatrix;
        var scale = matrix.Scale;
        var size = new SKSizeI((int)MathF.Round(place.Width * scale.X), (int)MathF.Round(place.Height * scale.Y));
        if (size.Width <= 0 || size.Height <= 0 || colour.A <= 0)
            return;
        if (canvas.Context is not null)
        {
            DrawByCard(canvas, sprite, place, size, colour, type);
            return;
        }

        var (left, top) = (place.Left * matrix.ScaleX + matrix.TransX, place.Top * matrix.ScaleY + matrix.TransY);
        var isOnPixels = matrix.IsFlat && matrix.ScaleX > 0 && matrix.ScaleY > 0 && IsWhole(left) && IsWhole(top);
        var tint = colour with { A = 1 };
        SKImage? copy = null;
        if (isOnPixels || type != ImageType.Simple)
            copy = Find(new(sprite.ImageId, sprite.Area, type, size, type == ImageType.Simple ? default : scale, tint), sprite);
        if (copy is null && type == ImageType.Simple)
        {
            // It has another size than the screen shows, so its pixels can't just be copied.
            (copy, isOnPixels) = (FindLarger(sprite, size, tint) ?? FindStandIn(sprite, tint), false);
        }
        using var paint = Pictures.PaintIn(copy is null ? colour : Colour.White with { A = colour.A });
        if (copy is null)
        {
            Draw(canvas, sprite, place, type, paint);
        }
        else if (isOnPixels && scale == Vector2.One)
        {
            canvas.DrawImage(copy, MathF.Round(left) - matrix.TransX, MathF.Round(top) - matrix.TransY, Sharp, paint);
        }
        else if (isOnPixels)
        {
            canvas.Save();
            canvas.ResetMatrix();
            canvas.DrawImage(copy, MathF.Round(left), MathF.Round(top), Sharp, paint);
            canvas.Restore();
        }
        else
        {
            canvas.DrawImage(copy, place, Linear, paint);
        }
    }

    /// <summary>A graphics card sizes and colours pictures while it draws: copies would only fill its memory.</summary>
    private static void DrawByCard(SKCanvas canvas, Sprite sprite, SKRect place, SKSizeI size, Colour colour, ImageType type)
    {
        using var paint = Pictures.PaintIn(colour);
        // Smaller versions, which the processor has to make, are for what shrinks to less than half.
        if (type == ImageType.Simple && size.Width * 2 >= sprite.Area.Width && size.Height * 2 >= sprite.Area.Height)
            canvas.DrawImage(sprite.Picture, place, Linear, paint);
        else
            Draw(canvas, sprite, place, type, paint);
    }

    private static bool IsWhole(float value) => MathF.Abs(value - MathF.Round(value)) < 0.01f;

    /// <summary>Draws without a copy.</summary>
    private static void Draw(SKCanvas canvas, Sprite sprite, SKRect place, ImageType type, SKPaint? paint)
    {
        if (type == ImageType.Simple)
        {
            canvas.DrawImage(sprite.Picture, place, Pictures.Smooth, paint);
            return;
        }
        var (picture, pixelsPerUnit) = (sprite.Picture, sprite.PixelsPerUnit);
        canvas.Save();
        canvas.Translate(place.Left, place.Top);
        canvas.Scale(1 / pixelsPerUnit);
        var pixels = SKRect.Create(place.Width * pixelsPerUnit, place.Height * pixelsPerUnit);
        if (type == ImageType.Tiled)
        {
            using var tiles = paint?.Clone() ?? new SKPaint();
            tiles.Shader = picture.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, Pictures.Smooth);
            canvas.DrawRect(pixels, tiles);
        }
        else
        {
            var border = sprite.Border * pixelsPerUnit;
            var middle = new SKRectI((int)border.X, (int)border.Y, picture.Width - (int)border.Z, picture.Height - (int)border.W);
            var belt = (int)(sprite.Belt * pixelsPerUnit);
            if (belt == 0)
            {
                canvas.DrawImageNinePatch(picture, middle, pixels, SKFilterMode.Linear, paint);
            }
            else
            {
                var beltTop = (middle.Top + middle.Bottom - belt) / 2;
                canvas.DrawImageLattice(
                    picture, [middle.Left, middle.Right], [middle.Top, beltTop, beltTop + belt, middle.Bottom], pixels, SKFilterMode.Linear, paint);
            }
        }
        canvas.Restore();
    }

    /// <summary>Finds the copy of a look, or has it made while drawing goes on without it.</summary>
    private static SKImage? Find(Look look, Sprite sprite)
    {
        if (look.Type == ImageType.Simple && look.Size == sprite.Area.Size && look.Tint == Colour.White)
            return sprite.IsAtHand ? sprite.Picture : null;
        if (look.Bytes > Limit / 4)
            return null;
        if (!Copies.TryGetValue(look, out var copy))
            Copies[look] = copy = new Copy();
        copy.Use();
        if (copy.Picture is null && copy.Frames >= FramesBeforeCopy && sprite.IsAtHand)
            Make(copy, look, sprite);
        return copy.Picture;
    }

    /// <summary>
    /// What turns, grows or lies between pixels is drawn from a copy in its colour that is less than twice as large: of a
    /// picture that grows slowly, a copy of each size would take ten times as long as to draw it.
    /// </summary>
    private static SKImage? FindLarger(Sprite sprite, SKSizeI size, Colour tint)
    {
        var larger = sprite.Area.Size;
        while (larger.Width >= 2 * size.Width && larger.Height >= 2 * size.Height)
            larger = new((larger.Width + 1) / 2, (larger.Height + 1) / 2);
        return Find(new(sprite.ImageId, sprite.Area, ImageType.Simple, larger, default, tint), sprite);
    }

    /// <summary>
    /// While an image is read that was put aside, its largest copy serves: nobody sees that it is a little blurred for a
    /// moment, but anybody sees a frame that waits.
    /// </summary>
    private static SKImage? FindStandIn(Sprite sprite, Colour tint)
    {
        if (sprite.IsAtHand)
            return null;
        var copy = Copies
            .Where(c => c.Value.Picture is not null && c.Key == c.Key with { Image = sprite.ImageId, Area = sprite.Area, Type = ImageType.Simple, Tint = tint })
            .Select(c => c.Value.Picture).MaxBy(picture => picture!.Width);
        if (copy is not null)
            Awaited.Add(sprite);
        return copy;
    }

    private static void Make(Copy copy, Look look, Sprite sprite)
    {
        copy.Making ??= Task.Run(Prepare(look, sprite));
        if (!copy.Making.IsCompleted)
            return;
        copy.Picture = copy.Making.GetAwaiter().GetResult();
        _bytes += look.Bytes;
        if (sprite.Area.Width * sprite.Area.Height >= LargeImage)
            Copied.Add(sprite);
        if (_bytes > Limit || Copies.Count > MostCopies)
            Shrink();
    }

    /// <summary>Notes down how a look is drawn, for another thread: the sprite may be gone by then.</summary>
    private static Func<SKImage> Prepare(Look look, Sprite sprite)
    {
        var isSolid = look.Type != ImageType.Sliced && sprite.IsSolid;
        var info = new SKImageInfo(look.Size.Width, look.Size.Height, SKImageInfo.PlatformColorType, isSolid ? SKAlphaType.Opaque : SKAlphaType.Premul);
        var scale = look.Type == ImageType.Simple ? Vector2.One : look.Scale;
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(info.Rect);
        canvas.Scale(scale.X, scale.Y);
        Draw(canvas, sprite, SKRect.Create(look.Size.Width / scale.X, look.Size.Height / scale.Y), look.Type, paint: null);
        var drawing = recorder.EndRecording();
        return () =>
        {
            using (drawing)
            {
                using var surface = SKSurface.Create(info);
                surface.Canvas.DrawPicture(drawing);
                if (look.Tint != Colour.White)
                    Pictures.Multiply(surface, look.Tint);
                return surface.Snapshot();
            }
        };
    }

    /// <summary>Puts large images aside that nothing shows, or whose copies are enough; who needs them again has them read again.</summary>
    public static void Tidy(bool isByCard)
    {
        Awaited.RemoveWhere(sprite =>
        {
            // Marked in every frame until then, so that there is a next one.
            sprite.MarkStale();
            return sprite.IsAtHand || sprite.IsDestroyed;
        });
        // A screen at rest is not drawn: what it showed the last time, it has shown until now.
        var shownUntil = _drawnAt;
        _drawnAt = GameClock.Time;
        if (GameClock.Time < _nextTidying)
            return;
        _nextTidying = GameClock.Time + 1;
        var keepTime = isByCard ? KeepTimeByCard : KeepTime;
        Copied.RemoveWhere(sprite => PutAside(sprite, GameClock.Time - sprite.LastUse > keepTime));
        Read.RemoveAll(entry => !entry.TryGetTarget(out var sprite) || PutAside(sprite, shownUntil - Math.Max(sprite.LastShown, sprite.LastUse) > keepTime));
    }

    /// <summary>Has an image that was read put aside as soon as nothing shows it any longer.</summary>
    public static void Watch(Sprite sprite)
    {
        if (sprite.Area.Width * sprite.Area.Height >= LargeImage)
            Read.Add(new(sprite));
    }

    /// <returns>Whether there is nothing left to put aside.</returns>
    private static bool PutAside(Sprite sprite, bool isIdle)
    {
        if (!isIdle || sprite.IsBeingRead)
            return sprite.IsDestroyed;
        sprite.PutAside();
        return true;
    }

    /// <summary>Gives up the copies that have gone unused for longest.</summary>
    private static void Shrink()
    {
        foreach (var (look, copy) in Copies.OrderBy(c => c.Value.LastUse).ToArray())
        {
            if (_bytes <= Limit * 3 / 4 && Copies.Count <= MostCopies * 3 / 4)
                return;
            Copies.Remove(look);
            if (copy.Picture is null)
                continue;
            copy.Picture.Dispose();
            _bytes -= look.Bytes;
        }
    }

    private readonly record struct Look(uint Image, SKRectI Area, ImageType Type, SKSizeI Size, Vector2 Scale, Colour Tint)
    {
        public long Bytes => Size.Width * 4L * Size.Height;

        // Looked up for every sprite in every frame: what tells most looks apart is enough.
        public override int GetHashCode() => ((int)Image * 31 + Area.Left) * 31 + Size.Width * 8191 + Size.Height;
    }

    private sealed class Copy
    {
        private int _lastFrame = -1;

        public Task<SKImage>? Making { get; set; }

        public SKImage? Picture { get; set; }

        public long LastUse { get; private set; }

        /// <summary>In how many frames it was needed.</summary>
        public int Frames { get; private set; }

        public void Use()
        {
            if (_lastFrame != GameClock.Frame)
                Frames++;
            _lastFrame = GameClock.Frame;
            LastUse = ++_uses;
        }
    }
}

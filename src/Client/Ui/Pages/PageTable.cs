using System.Numerics;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui.Pages;

/// <summary>Places cells in rows. Columns share the width by what stands in them, rows are as high as they need.</summary>
public sealed class PageTable : LayoutGroup
{
    /// <summary>The smallest part of the width that a column gets, compared with an equal share.</summary>
    private const float SmallestShare = 0.5f;

    public int Columns { get; set; } = 1;

    public float Spacing { get; set; } = 2;

    public override Vector2 PreferredSize => new(Transform.Size.X, HeightsOf(ActiveChildren()).Sum(height => height + Spacing) - Spacing);

    protected override int Settings() => HashCode.Combine(Columns, Spacing);

    protected override void PlaceChildren(IReadOnlyList<Transform> children)
    {
        var (widths, heights) = (WidthsOf(children), HeightsOf(children));
        var corner = Vector2.Zero;
        for (var i = 0; i < children.Count; i++)
        {
            if (i % Columns == 0)
                corner = new(0, i == 0 ? 0 : corner.Y + heights[i / Columns - 1] + Spacing);
            Place(children[i], corner, new(widths[i % Columns], heights[i / Columns]), InnerSize);
            corner.X += widths[i % Columns] + Spacing;
        }
    }

    private float[] WidthsOf(IReadOnlyList<Transform> cells)
    {
        var room = Math.Max(0, InnerSize.X - Spacing * (Columns - 1));
        var wishes = new float[Columns];
        for (var i = 0; i < cells.Count; i++)
            wishes[i % Columns] = Math.Max(wishes[i % Columns], ContentSize(cells[i].Owner).X);
        var least = room / Columns * SmallestShare;
        var shares = Array.ConvertAll(wishes, wish => Math.Clamp(wish, least, room));
        return Array.ConvertAll(shares, share => room == 0 ? 0 : share * room / shares.Sum());
    }

    private float[] HeightsOf(IReadOnlyList<Transform> cells) =>
        [.. cells.Chunk(Columns).Select(row => row.Max(cell => ContentSize(cell.Owner).Y))];
}

/// <summary>Shows a picture as wide as it is, or as the page at most, and as high as that makes it.</summary>
public sealed class PagePicture : Arranger
{
    private Image _image = null!;

    /// <summary>The width that the page asks for; 0: the picture's own.</summary>
    public int Width { get; set; }

    public void Show(byte[] file)
    {
        if (!this.IsAlive() || Pictures.Decode(file) is not { } picture)
            return;
        _image.Sprite = new(picture);
        _image.Enabled = true;
    }

    protected override bool Arrange()
    {
        if (_image.Sprite is not { Size: var natural })
            return false;
        var width = Math.Min(Width > 0 ? Width : natural.X, Transform.Size.X);
        var size = Transform.Size with { Y = width * natural.Y / natural.X };
        var hasChanged = size != Transform.Size;
        Transform.Size = size;
        return hasChanged;
    }

    protected override void OnDestroy() => _image.Sprite?.Image.Dispose();
}

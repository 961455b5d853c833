using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

/// <summary>Pictures that go by names.</summary>
public sealed class SpriteAtlas(IEnumerable<Sprite> sprites) : EngineObject
{
    private readonly Sprite[] _sprites = [.. sprites];

    public IReadOnlyList<Sprite> Sprites => _sprites;

    /// <summary>A copy of the named picture, to be destroyed by whoever asked for it.</summary>
    public Sprite? Copy(string name) =>
        Find(name) is { } found ? new(found.Image, found.Area, found.PixelsPerUnit, found.Border) { Name = name } : null;

    public Sprite? Find(string name) => Array.Find(_sprites, s => s.Name == name);

    public Sprite? Find(int index) => _sprites.ElementAtOrDefault(index);
}

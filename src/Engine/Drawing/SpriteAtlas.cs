/*
 * Copies the sprites into an array and finds them by name or index, giving null if none fits.
 */
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

/// <summary>Pictures that go by names.</summary>
public sealed class SpriteAtlas(IEnumerable<Sprite> sprites) : EngineObject
{
    private readonly Sprite[] _sprites = [.. sprites];

    /// <summary>
    /// Of equal names, the first wins.
    /// </summary>
    public Sprite? Find(string name) => Array.Find(_sprites, s => s.Name == name);

    public Sprite? Find(int index) => _sprites.ElementAtOrDefault(index);
}

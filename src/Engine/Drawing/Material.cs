using System.Numerics;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

/// <summary>One of the engine's own effects with its values; a graphic without material is drawn plainly.</summary>
public sealed class Material(string shader) : EngineObject
{
    private readonly Dictionary<string, Vector4> _values = [];
    private readonly Dictionary<string, Sprite> _pictures = [];

    /// <summary>The name of the effect: such as "Wipe".</summary>
    public string Shader { get; } = shader;

    /// <summary>Grows with every change of a value.</summary>
    internal long Stamp { get; private set; }

    public float this[string name]
    {
        get => GetVector(name).X;
        set => SetVector(name, new(value, 0, 0, 0));
    }

    public Vector4 GetVector(string name, Vector4 otherwise = default) => _values.GetValueOrDefault(name, otherwise);

    public void SetVector(string name, Vector4 value)
    {
        if (_values.TryGetValue(name, out var old) && old == value)
            return;
        _values[name] = value;
        MarkChanged();
    }

    /// <summary>A picture that the effect works with, beside the one that it is given to.</summary>
    public Sprite? GetPicture(string name) => _pictures.GetValueOrDefault(name);

    public void SetPicture(string name, Sprite picture)
    {
        _pictures[name] = picture;
        MarkChanged();
    }

    public Colour GetColour(string name)
    {
        var value = GetVector(name, Vector4.One);
        return new(value.X, value.Y, value.Z, value.W);
    }

    public void SetColour(string name, Colour colour) => SetVector(name, new(colour.R, colour.G, colour.B, colour.A));

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name };
        foreach (var (name, value) in _values)
            copy._values[name] = value;
        foreach (var (name, picture) in _pictures)
            copy._pictures[name] = picture;
        return copy;
    }

    private void MarkChanged()
    {
        Stamp = Graphic.NextStamp();
        Visuals.Mark();
    }
}

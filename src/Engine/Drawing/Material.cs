using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Drawing;

/// <summary>One of the engine's own effects with its values; a graphic without material is drawn plainly.</summary>
public sealed class Material(string shader) : EngineObject
{
    private readonly Dictionary<string, float> _floats = [];

    public string Shader { get; } = shader;

    public float this[string name]
    {
        get => _floats.GetValueOrDefault(name);
        set
        {
            _floats[name] = value;
            Visuals.Mark();
        }
    }

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name };
        foreach (var (name, value) in _floats)
            copy[name] = value;
        return copy;
    }
}

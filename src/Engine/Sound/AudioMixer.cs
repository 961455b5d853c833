/*
 * Turns the given names into groups once, in their order, for Find to search.
 */
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Sound;

/// <summary>Names the groups that sources send their sound to.</summary>
public sealed class AudioMixer : EngineObject
{
    public AudioMixer(string name, params string[] groups)
    {
        Name = name;
        Groups = [.. groups.Select(group => new AudioGroup(group))];
    }

    public IReadOnlyList<AudioGroup> Groups { get; }

    public AudioGroup? Find(string name) => Groups.FirstOrDefault(group => group.Name == name);
}

/// <summary>
/// Compares by value: equally named groups of different mixers are equal.
/// </summary>
public sealed record AudioGroup(string Name);

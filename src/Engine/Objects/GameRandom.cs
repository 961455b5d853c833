namespace Clubroom.Engine.Objects;

/// <summary>The only source of chance in the game: with a seed, the game always goes the same way.</summary>
public static class GameRandom
{
    public static Random Source { get; private set; } = new();

    public static void Seed(int seed) => Source = new(seed);
}

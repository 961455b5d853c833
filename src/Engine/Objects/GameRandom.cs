namespace Clubroom.Engine.Objects;

/// <summary>The only source of chance in the game.</summary>
public static class GameRandom
{
    public static Random Source { get; } = new();
}

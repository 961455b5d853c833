namespace Clubroom.Protocol.Api;

/// <summary>The version of this game, as Directory.Build.props names it for all its parts.</summary>
public static class GameVersion
{
    public static Version Current { get; } = new(typeof(GameVersion).Assembly.GetName().Version!.ToString(3));
}

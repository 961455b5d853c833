using System.Text;
using Clubroom.Engine.Files;

namespace Clubroom.Server.Players;

/// <summary>
/// Names the newest version of the game that has written to a folder. An older one would take what it doesn't know for
/// damage, so it has to ask here before it looks at anything else.
/// </summary>
internal static class FolderVersion
{
    /// <summary>Both say the same, for either of them may be damaged.</summary>
    private static readonly string[] Files = ["version", "version.old"];

    /// <summary>Puts the game's own version in, unless a newer one has been here.</summary>
    /// <returns>Whether the game may use the folder; if not, nothing in it was touched.</returns>
    public static bool Enter(string folder, Version game)
    {
        var named = Files.Select(name => Path.Combine(folder, name)).ToDictionary(file => file, Read);
        if (named.Values.Any(version => version > game))
            return false;
        foreach (var (file, version) in named)
        {
            if (version != game)
                SafeFile.Write(file, SealedFile.Seal(Encoding.ASCII.GetBytes($"{game}")));
        }
        return true;
    }

    /// <summary>None if the file is missing or damaged. What is whole, but no version, comes from a game that names them in another way.</summary>
    private static Version? Read(string file) =>
        !File.Exists(file) || SealedFile.Open(SafeFile.Insist(() => File.ReadAllBytes(file))) is not { } content ? null
        : Version.TryParse(Encoding.ASCII.GetString(content), out var version) ? version
        : new(int.MaxValue, 0);
}

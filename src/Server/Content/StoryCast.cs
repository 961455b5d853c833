using System.Globalization;
using System.Text.RegularExpressions;
using static Define.Story;

namespace Clubroom.Server.Content;

/// <summary>A student who appears in a story, as its script says.</summary>
/// <param name="storyType">A Define.Story.StoryType.</param>
internal sealed record StoryCast(int storyType, int advId, int characterId);

/// <summary>Reads all scripts for those who enter the stage.</summary>
internal static partial class StoryCasts
{
    /// <param name="folder">The folder content/.</param>
    public static Table Read(string folder) => Table.Of(
        nameof(StoryCast),
        [
            .. from file in Directory.EnumerateFiles(Path.Combine(folder, SCENARIOS_ASSET_PATH), "*.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
               where Enum.TryParse<StoryType>(Path.GetFileName(Path.GetDirectoryName(file)), out _)
               from student in Entrance().Matches(File.ReadAllText(file)).Select(entrance => entrance.Groups["student"].Value).Distinct()
               select new Dictionary<string, string>
               {
                   [nameof(StoryCast.storyType)] = $"{(int)Enum.Parse<StoryType>(Path.GetFileName(Path.GetDirectoryName(file))!)}",
                   [nameof(StoryCast.advId)] = $"{int.Parse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture)}",
                   [nameof(StoryCast.characterId)] = student,
               },
        ]);

    /// <summary>The costumes and poses in which students stand on the stage of any story, by their numbers.</summary>
    /// <param name="folder">The folder content/.</param>
    public static ILookup<string, string> ReadStands(string folder) =>
        Directory.EnumerateFiles(Path.Combine(folder, SCENARIOS_ASSET_PATH), "*.txt", SearchOption.AllDirectories)
            .SelectMany(file => Entrance().Matches(File.ReadAllText(file)))
            .Select(entrance => (Student: entrance.Groups["student"].Value, Stand: entrance.Groups["stand"].Value))
            .Distinct().Order().ToLookup(entrance => entrance.Student, entrance => entrance.Stand);

    /// <summary>Name, place, depth and then the student and her costume.</summary>
    [GeneratedRegex("""^@Chara\("[^"]*",\s*\d+,\s*\d+,\s*(?<student>\d+),\s*(?<stand>\d+),""", RegexOptions.Multiline)]
    private static partial Regex Entrance();
}

using System.Security.Cryptography;
using System.Text.RegularExpressions;
using Clubroom.Engine.Drawing.Text;

namespace Clubroom.Server.Tests.Content;

/// <summary>Looks at all texts: they keep to one word for one thing, as content/words.md lists them, and can be drawn.</summary>
public sealed partial class WordTests
{
    private static readonly string[] Endings = [".csv", ".xml", ".json", ".txt", ".html", ".cs"];

    [Fact]
    public void Nothing_has_a_second_name()
    {
        var content = PackTests.RealContent();
        var unwanted = File.ReadLines(Path.Combine(content, "words.md"))
            .Select(line => line.Split('|')).Where(cells => cells.Length == 5)
            .SelectMany(cells => cells[3].Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)).Where(word => word is not ("never" or "---")).ToArray();
        Assert.True(unwanted.Length > 10);

        Assert.Equal("", string.Join('\n', Files().AsParallel().SelectMany(file => File.ReadLines(file).SelectMany((line, index) =>
            unwanted.Where(Key().Replace(line, "").Contains).Select(word => $"{file}:{index + 1}: {word}")))));
    }

    /// <summary>Whoever changes them has every player agree anew.</summary>
    /// <param name="agreed">As players' files name what they have agreed to.</param>
    [Theory]
    [InlineData("service/android", "f6629ab7b4a77866")]
    [InlineData("privacy/sp", "69cca0afce225100")]
    public void The_terms_keep_the_words_that_players_have_agreed_to(string page, string agreed) =>
        Assert.StartsWith(agreed, Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes($"{PackTests.RealContent()}/pages/terms/{page}.html"))));

    [Fact]
    public void The_games_font_has_every_character()
    {
        // Those who made the libraries may have names for which it takes a font of the machine.
        var characters = Files().Where(file => !file.Contains("/pages/terms/license/")).AsParallel().SelectMany(file => File.ReadAllText(file).Distinct()).Distinct().ToArray();
        Assert.True(characters.Length > 1000);
        Assert.Equal("", string.Concat(characters.Where(character => !char.IsControl(character) && !char.IsSurrogate(character) && !Fonts.Has(character))));
    }

    private static IEnumerable<string> Files() => new[] { PackTests.RealContent(), Path.Combine(PackTests.RealContent(), "../src") }
        .SelectMany(folder => Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
        .Where(file => Endings.Contains(Path.GetExtension(file)) && !file.Contains("/obj/"));

    /// <summary>Keys of texts, and what exceptions say: no player reads them.</summary>
    [GeneratedRegex(@"\[@[^\]]*\]|""[^""]*_[^""]*""|Exception\(\$?""[^""]*""")]
    private static partial Regex Key();
}

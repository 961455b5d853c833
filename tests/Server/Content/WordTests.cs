using System.Text.RegularExpressions;

namespace Clubroom.Server.Tests.Content;

/// <summary>Keeps to one word for one thing, as content/words.md lists them.</summary>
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

        var files = new[] { content, Path.Combine(content, "../src") }
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            .Where(file => Endings.Contains(Path.GetExtension(file)) && !file.Contains("/obj/"));
        Assert.Equal("", string.Join('\n', files.AsParallel().SelectMany(file => File.ReadLines(file).SelectMany((line, index) =>
            unwanted.Where(Key().Replace(line, "").Contains).Select(word => $"{file}:{index + 1}: {word}")))));
    }

    /// <summary>Keys of texts, which nobody reads.</summary>
    [GeneratedRegex(@"\[@[^\]]*\]|""[^""]*_[^""]*""")]
    private static partial Regex Key();
}

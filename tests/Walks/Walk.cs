using System.Text.RegularExpressions;

namespace Clubroom.Walks;

/// <summary>One line of a walk: a command and its words. Words with blanks stand in quotes.</summary>
public sealed record Step(int Line, string Command, string[] Words)
{
    public string this[int index] => index < Words.Length
        ? Words[index]
        : throw new WalkException($"'{Command}' needs more words.");
}

/// <summary>A game played from a text file. "like NAME" has it do all that the walk of this name beside it does.</summary>
public sealed partial record Walk(string Name, Step[] Steps)
{
    public static Walk Read(string file) => new(
        Path.GetFileNameWithoutExtension(file),
        [.. File.ReadLines(file).Select(ReadStep).OfType<Step>().SelectMany(step => step.Command == "like" ? Read(Path.Combine(Path.GetDirectoryName(file)!, $"{step[0]}.walk")).Steps : [step])]);

    /// <summary>What is left after a line, with all that was said about the whole walk.</summary>
    public Walk From(int line) => this with { Steps = [.. Steps.Where(s => s.Line > line || s.Command is "allow" or "size" or "clock")] };

    private static Step? ReadStep(string line, int index)
    {
        var words = Word().Matches(line).Select(m => m.Groups["quoted"] is { Success: true } quoted ? quoted.Value : m.Value).ToArray();
        return words is [] || words[0].StartsWith('#') ? null : new(index + 1, words[0], words[1..]);
    }

    [GeneratedRegex("\"(?<quoted>[^\"]*)\"|\\S+")]
    private static partial Regex Word();
}

/// <summary>Why a walk cannot go on.</summary>
public sealed class WalkException(string reason) : Exception(reason);

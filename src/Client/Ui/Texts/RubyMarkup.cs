namespace Clubroom.Client.Ui.Texts;

/// <summary>A character that is shown.</summary>
/// <param name="SourceIndex">Its place in the text with its marks.</param>
/// <param name="ParsedIndex">Its place among the characters that are shown with it.</param>
public readonly record struct CharacterData(char Value, int SourceIndex, int ParsedIndex);

/// <summary>The reading of some characters.</summary>
/// <param name="TargetIndex">The first of them.</param>
/// <param name="TargetCount">How many they are.</param>
public sealed record RubyData(List<CharacterData> Characters, int TargetIndex, int TargetCount);

/// <summary>Reads text in which "[漢字:かんじ]" gives a reading and a backslash makes the next mark an ordinary character.</summary>
public sealed class RubyMarkup
{
    private readonly List<CharacterData> _characters = [];
    private readonly List<RubyData> _rubies = [];
    private int _rubyCount;

    public RubyMarkup(string source)
    {
        Source = source;
        for (var at = 0; at < source.Length;)
            at = source[at] == '[' && FindGroup(at) is { } group ? AddGroup(at, group.Colon, group.End) : Add(_characters, at, 0, source.Length);
        Text = Join(_characters);
        Ruby = Join(_rubies.SelectMany(ruby => ruby.Characters));
    }

    public string Source { get; }

    public IReadOnlyList<CharacterData> Characters => _characters;

    public IReadOnlyList<RubyData> Rubies => _rubies;

    /// <summary>The text without readings and marks.</summary>
    public string Text { get; }

    /// <summary>All readings, one after the other.</summary>
    public string Ruby { get; }

    private static string Join(IEnumerable<CharacterData> characters) => string.Concat(characters.Select(c => c.Value));

    /// <summary>The colon and the end of the group that begins at a bracket; none if it is an ordinary one.</summary>
    private (int Colon, int End)? FindGroup(int start)
    {
        var colon = -1;
        for (var i = start + 1; i < Source.Length; i++)
        {
            switch (Source[i])
            {
                case '\\':
                    i++;
                    break;
                case ':' when colon >= 0:
                    return null;
                case ':':
                    colon = i;
                    break;
                case ']':
                    return colon < 0 ? null : (colon, i);
            }
        }
        return null;
    }

    private int AddGroup(int start, int colon, int end)
    {
        var first = _characters.Count;
        for (var at = start + 1; at < colon;)
            at = Add(_characters, at, 0, colon);
        var ruby = new List<CharacterData>();
        for (var at = colon + 1; at < end;)
            at = Add(ruby, at, _rubyCount, end);

        // A reading of nothing has no place to stand.
        if (_characters.Count > first)
        {
            _rubies.Add(new(ruby, first, _characters.Count - first));
            _rubyCount += ruby.Count;
        }
        return end + 1;
    }

    /// <summary>Adds the character at a place, without the backslash that a mark has before it.</summary>
    /// <param name="offset">How many characters stand before the list's own.</param>
    /// <returns>The place after it.</returns>
    private int Add(List<CharacterData> characters, int at, int offset, int end)
    {
        if (Source[at] == '\\' && at + 1 < end && Source[at + 1] is '[' or ':' or ']' or '\\')
            at++;
        characters.Add(new(Source[at], at, offset + characters.Count));
        return at + 1;
    }
}

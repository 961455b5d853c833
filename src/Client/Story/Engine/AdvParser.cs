/*
 * Builds an AdvData from a script in a single pass over its lines. Parse hands plain or deciphered
 * text to _Parse, which feeds each line to a Reader and then collects the pages with Finish. The
 * Reader keeps one open step and one open page: commands and spoken lines go into the step, an
 * arrow line closes it, and a page mark closes both, though only once more content or the end
 * arrives. Finish has to come last, as it stores what is still open. An unreadable number, an
 * unknown command or a script without pages ends the parse with an InvalidDataException.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace RvAppBase.Adv;

/// <summary>Turns the text of a script into pages. Each line is a command, a part of what is said, or a mark between pages.</summary>
public static partial class AdvParser
{
    /// <param name="isResources">The script is built into the program, in plain text; all others are enciphered.</param>
    public static AdvData Parse(string? scenarioAsset, bool isResources)
    {
        if (scenarioAsset is null)
            throw new InvalidDataException("[ADV]スクリプトアセットが取得できませんでした");
        return _Parse(isResources ? scenarioAsset : Constant.DefaultCipher.DecryptString(scenarioAsset));
    }

    internal static AdvData _Parse(string scenario)
    {
        if (scenario == "")
            throw new InvalidDataException("[ADV] スクリプトの内容が取得できませんでした");
        var time = Stopwatch.StartNew();
        // Drops the cached table of words, so the first command of this script builds it again by
        // reflection.
        AdvCommandLibrary.ClearLibrary();
        var reader = new Reader();
        // A final line break would leave an empty last line, and reading that would clear
        // _endsWithBreak. Without it, "A\n---\n" is read as "A" and "---" and gives two pages.
        foreach (var line in scenario.ReplaceLineEndings("\n").Split('\n').AsSpan(..^(scenario.EndsWith('\n') ? 1 : 0)))
            reader.Read(line);
        var data = reader.Finish();
        Log.Info($"<color=yellow>[ADV]ParseTime: {time.ElapsedMilliseconds} ms</color>");
        return data;
    }

    /// <summary>A backslash makes the next character an ordinary one, or a line break or a tab.</summary>
    internal static string _ReplaceEscape(string line) => Escape().Replace(line, match => match.Value switch
    {
        @"\n" => "\n",
        @"\r" => "\r",
        @"\t" => "\t",
        @"\\" => @"\",
        @"\" => "",
        var other => other,
    });

    /// <summary>The values in a line's brackets. Text in quotes can hold neither a quote nor a comma nor a closing bracket.</summary>
    internal static List<object> _ParseArgs(string line)
    {
        var (values, value) = (new List<object>(), new StringBuilder());
        // Everything before the first bracket is skipped. A quote sets isString, which holds until
        // the next comma or closing bracket, not just until the closing quote.
        var (isOpen, isString) = (false, false);
        foreach (var letter in line)
        {
            switch (letter)
            {
                case '(' when !isString:
                    isOpen = true;
                    break;
                case var _ when !isOpen:
                    break;
                case '"':
                    isString = true;
                    break;
                case ',' or ')':
                    // An unquoted gap is no value and moves later ones forward: (1,,2) gives 1 and
                    // 2, while a quoted empty text is kept.
                    if (ReadValue(value.ToString(), isString, line) is { } read)
                        values.Add(read);
                    value.Clear();
                    isString = false;
                    break;
                case var _ when isString || !char.IsWhiteSpace(letter):
                    value.Append(letter);
                    break;
            }
        }
        return values;
    }

    internal static AdvCommandBase? _ParseCommand(string line)
    {
        var command = line.TrimStart('@');
        var end = command.AsSpan().IndexOfAny([' ', '\t', '　', '(']);
        return AdvCommandLibrary.CreateCommand(end < 0 ? command : command[..end], [.. _ParseArgs(line)]);
    }

    /// <summary>
    /// Only a dot makes a number a float: 2 is an int and 2.0 a float, which matters for the
    /// constructor that has to match. The invariant culture keeps the dot a decimal point
    /// everywhere.
    /// </summary>
    private static object? ReadValue(string text, bool isString, string line)
    {
        if (isString)
            return text;
        try
        {
            return text switch
            {
                "" => null,
                "true" => true,
                "false" => false,
                _ when text.Contains('.') => float.Parse(text, CultureInfo.InvariantCulture),
                _ => int.Parse(text, CultureInfo.InvariantCulture),
            };
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            throw new InvalidDataException($"<color=yellow>[ADV]コマンド引数の解析に失敗しました。---> {text}</color>\n{line}\n{error.Message}", error);
        }
    }

    /// <summary>
    /// The following character is optional, so that a lone backslash at the end of a line matches
    /// too.
    /// </summary>
    [GeneratedRegex(@"\\.?")]
    private static partial Regex Escape();

    /// <summary>
    /// This cuts inside quotes as well, so no text can contain two slashes in a row.
    /// </summary>
    [GeneratedRegex("//.*")]
    private static partial Regex Comment();

    /// <summary>Collects pages line by line.</summary>
    private sealed class Reader
    {
        private readonly AdvData _data = new();
        private readonly Stack<string> _flags = new();
        private readonly StringBuilder _message = new();
        private Block _block = new();
        private Entry _entry = new();
        private int _messages;
        private bool _isInComment;
        /// <summary>
        /// A mark only notes the break; the next command or spoken line carries it out. Marks in a
        /// row thus make one break, and the new page gets the flags as they stand after all of
        /// them.
        /// </summary>
        private bool _isBreakPending;
        private bool _endsWithBreak;

        public void Read(string line)
        {
            var key = Comment().Replace(line.Trim(), "");
            _endsWithBreak = false;
            if (!IsComment(key) && _ReplaceEscape(key) is var escaped && !string.IsNullOrWhiteSpace(escaped))
                Take(escaped, Comment().Replace(line, ""));
        }

        /// <summary>The pages. A script that ends with a mark has one page more, so that its last words stay until the next tap.</summary>
        public AdvData Finish()
        {
            if (_isBreakPending)
                TakeBreak();
            TakeBreak();
            if (_data.BlockList.Count == 0)
                throw new InvalidDataException("[ADV] The script has no page.");
            // Added directly, because CloseEntry would drop so empty a step. The page needs no
            // flags.
            if (_endsWithBreak)
                _data.BlockList.Add(new() { Entries = { new() } });
            return _data;
        }

        /// <summary>Comments end on a later line than they begin: one that opens and closes on one line goes on.</summary>
        private bool IsComment(string key)
        {
            if (key.StartsWith("/*", StringComparison.Ordinal))
                return _isInComment = true;
            // A line with this ending is dropped whole, even if no comment was open.
            if (!key.EndsWith("*/", StringComparison.Ordinal))
                return _isInComment;
            _isInComment = false;
            return true;
        }

        /// <summary>
        /// The key decides what a line is; spoken text is stored from raw, which keeps its
        /// indentation and the backslashes that Message.ParseReplaceKeyword reads later.
        /// </summary>
        private void Take(string key, string raw)
        {
            // Has to be tested before the plain page mark, which begins with the same dashes. The
            // wait belongs to the step that the arrow opens, not to the one it closes.
            if (key.StartsWith("---", StringComparison.Ordinal) && key.Contains('>'))
            {
                CloseEntry();
                if (_ParseArgs(key) is [var wait, ..])
                    _entry.WaitTime = Convert.ToSingle(wait, CultureInfo.InvariantCulture);
            }
            else if (key.StartsWith("#---", StringComparison.Ordinal))
            {
                if (_ParseArgs(key) is not [var flag, ..])
                    throw new InvalidDataException($"[ADV] 条件付きブロックのキーワードが取得できませんでした --> {key}");
                _flags.Push(flag.ToString()!);
                _isBreakPending = true;
            }
            else if (key.EndsWith("---#", StringComparison.Ordinal))
            {
                _flags.Pop();
                _isBreakPending = true;
            }
            else if (key.StartsWith("---", StringComparison.Ordinal) && key.EndsWith('-'))
            {
                _isBreakPending = _endsWithBreak = true;
            }
            else
            {
                if (_isBreakPending)
                    TakeBreak();
                if (!key.StartsWith('@'))
                    Say(raw);
                else if (_ParseCommand(key) is { } command)
                    _entry.Commands.Add(command);
            }
        }

        private void Say(string line)
        {
            if (_entry.IsMessageQueue)
                _message.Append('\n');
            _message.Append(line);
            _entry.IsMessageQueue = true;
        }

        /// <summary>
        /// Stores the step unless it is empty, so Count is always its index in the page's Entries.
        /// The message index grows together with Message.Add and so points at the step's own text.
        /// A step that only waits is kept.
        /// </summary>
        private void CloseEntry()
        {
            if (_entry.IsMessageQueue)
            {
                _block.Message.Add(_message.ToString());
                _message.Clear();
                _entry.MessageQueueIndex = _messages++;
            }
            if (!_entry.IsEmpty)
                _block.Entries.Add(_entry);
            _entry = new() { Count = _block.Entries.Count };
        }

        private void TakeBreak()
        {
            CloseEntry();
            if (_block.Entries.Count > 0)
                _data.BlockList.Add(_block);
            _messages = 0;
            _block = new();
            // Copies the flags, so later marks don't change this page. Inside nested conditions it
            // needs all of them.
            _block.FlagKeywords.AddRange(_flags);
            // Replaces the step that CloseEntry opened, whose Count still refers to the page
            // before.
            _entry = new();
            _isBreakPending = false;
        }
    }
}

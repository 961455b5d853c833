using System.Text;
using Clubroom.Engine.Drawing.Text;

namespace RvAppBase.Adv;

/// <summary>What a page says. Its parts are typed one after the other; those before stay.</summary>
public sealed class Message
{
    /// <summary>Characters that are shown even if the font lacks them.</summary>
    private const string NO_CONVART_CHARACTERS = "辻";

    private const char Missing = '〓';

    private readonly List<string> _messages = [];
    private readonly List<string> _Datas = [];
    private Action? _onTyped;

    public IReadOnlyList<string> Messages => _messages;

    /// <summary>How many parts have been shown.</summary>
    public int Length => _Datas.Count;

    /// <summary>Everything that has been shown.</summary>
    public string Text => this[Length - 1];

    public bool IsAllShown => Length == _messages.Count;

    /// <summary>The text up to a part, as far as it has been shown.</summary>
    public string this[int index] => string.Concat(_Datas.Take(index + 1));

    /// <summary>Puts the story's words in place of "[$Word]". A backslash makes a bracket an ordinary one.</summary>
    public static string ParseReplaceKeyword(string text, AdvBehaviour behaviour)
    {
        var (output, keyword) = (new StringBuilder(), (StringBuilder?)null);
        for (var i = 0; i < text.Length; i++)
        {
            var next = i + 1 < text.Length ? text[i + 1] : '\0';
            switch (text[i])
            {
                case '\\' when next is '[' or ']' or '\\':
                    (keyword ?? output).Append(text[++i]);
                    break;
                case '[' when next == '$' && keyword is null:
                    keyword = new();
                    break;
                case ']' when keyword is not null:
                    output.Append(behaviour.GetReplaceWord(keyword.ToString()));
                    keyword = null;
                    break;
                default:
                    (keyword ?? output).Append(text[i]);
                    break;
            }
        }
        for (var i = 0; i < output.Length; i++)
        {
            if (char.IsControl(output[i]) || char.IsSurrogate(output[i]) || Fonts.Has(output[i]) || NO_CONVART_CHARACTERS.Contains(output[i]))
                continue;
            Log.Warning($"[ADV] フォントアセットに含まれないフォントが使用されています！ --> {output[i]}");
            output[i] = Missing;
        }
        return output.ToString();
    }

    public void Add(string message) => _messages.Add(message);

    /// <summary>Types a part after those before it.</summary>
    /// <param name="onTyped">Called once, when the last letter has been typed or the reader has cut the typing short.</param>
    public void Exec(AdvBehaviour behaviour, int step, Action onTyped)
    {
        _onTyped = onTyped;
        Read(behaviour, step);
        behaviour.MessageLabel.PlayFeed(this[step - 1].Length, this[step].Length, behaviour.CharacterFeedSpeed, Tell);
    }

    /// <summary>Shows everything that the page says.</summary>
    public void Skip(AdvBehaviour behaviour)
    {
        if (_messages.Count == 0)
            return;
        Read(behaviour, _messages.Count - 1);
        behaviour.MessageLabel.Skip();
        Tell();
    }

    /// <summary>Forgets what has been shown, for a page that is played anew.</summary>
    internal void Init()
    {
        _Datas.Clear();
        _onTyped = null;
    }

    private void Read(AdvBehaviour behaviour, int step)
    {
        _Datas.Clear();
        _Datas.AddRange(_messages.Take(step + 1).Select(message => ParseReplaceKeyword(message, behaviour)));
        behaviour.MessageLabel.Text = Text;
    }

    private void Tell()
    {
        var onTyped = _onTyped;
        _onTyped = null;
        onTyped?.Invoke();
    }
}

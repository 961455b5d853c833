using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Clubroom.Client.Story;

public sealed class LogLabelViewModel : ViewModelBase
{
    public string LogText = "";
    public AnimModel? LogAnimation;
}

public sealed class GameLogContentViewModel : ViewModelBase;

/// <summary>Shows writers of stories what the story player complains about, over the story itself.</summary>
public sealed partial class GameLogContentView : ViewBase<GameLogContentViewModel>
{
    public const int MAX_LOG_LENGTH = 100;

    private static readonly string[] Marks = ["[ADV]", "ADV:"];

    private readonly ConcurrentQueue<string> _lines = [];
    private SceneObject? _LogLabel;

    public override void Unload() => Log.Written -= Listen;

    /// <summary>What shows of a message: its first line, cut where it gets long; none if it is not about the story. Its colours are for consoles.</summary>
    internal static string? LineOf(LogLevel level, string text)
    {
        if (level == LogLevel.Info || !Marks.Any(text.Contains))
            return null;
        var line = ColourTag().Replace(text.Split('\n')[0].TrimEnd('\r'), "");
        return line.Length > MAX_LOG_LENGTH ? line[..MAX_LOG_LENGTH] + "..." : line;
    }

    protected override void _Start()
    {
        if (_LogLabel is null)
        {
            Log.Warning($"{_Mono.Name}: there is no label for the log.");
            return;
        }
        _LogLabel.Active = false;
        Log.Written -= Listen;
        Log.Written += Listen;
    }

    protected override void _OnUpdate()
    {
        while (_lines.TryDequeue(out var line))
            Show(line);
    }

    [GeneratedRegex("</?color[^>]*>")]
    private static partial Regex ColourTag();

    /// <summary>Messages may come from any thread.</summary>
    private void Listen(LogLevel level, string text, Exception? exception)
    {
        if (LineOf(level, text) is { } line)
            _lines.Enqueue(line);
    }

    private void Show(string line)
    {
        var label = _LogLabel!.Clone(_Mono.Owner);
        label.Active = true;
        var view = label.Get<ViewMono>()!;
        view.InstantiateAfterBind(new LogLabelViewModel
        {
            LogText = line,
            LogAnimation = new AnimModel().Add("LogLabel").OnComplete(() =>
            {
                view.Unload();
                label.Destroy();
            }),
        });
    }
}

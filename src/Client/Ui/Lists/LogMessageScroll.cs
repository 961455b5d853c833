using System.Collections;

namespace Clubroom.Client.Ui.Lists;

/// <summary>One line of a running log.</summary>
public sealed class LogMessageViewModel : ViewModelBase
{
    public string MessageLabel = "";
    public ViewState State = ViewState.Invisible;
}

/// <summary>A log that moves up by a line for each new message.</summary>
public sealed class LogMessageScrollViewModel : ViewModelBase
{
    /// <summary>How many lines can be seen at once.</summary>
    public int ViewPanelCount = 1;

    public bool IsPause;

    /// <summary>Called when the log has caught up with all messages.</summary>
    public Action? OnEndQueue;

    public LogMessageViewModel[] List = [];

    /// <summary>How many messages have been added to the list.</summary>
    public int Pos { get; private set; }

    /// <summary>Begins anew with room for a number of lines; it grows when it is full.</summary>
    public void Init(int lines)
    {
        List = [.. Enumerable.Range(0, lines).Select(_ => new LogMessageViewModel())];
        Pos = 0;
    }

    public void AddMessage(string message)
    {
        // The first message comes on the lowest line that can be seen.
        var line = Pos + ViewPanelCount - 1;
        if (line >= List.Length)
            List = [.. List, .. Enumerable.Range(0, Math.Max(List.Length, line + 1)).Select(_ => new LogMessageViewModel())];
        (List[line].MessageLabel, List[line].State) = (message, ViewState.Normal);
        Pos++;
    }
}

/// <summary>Glides from line to line, rests on each long enough for it to be read, and longest on the last one.</summary>
public sealed class LogMessageScrollView : ViewBase<LogMessageScrollViewModel>
{
    private const float GlideTime = 1 / 6f;
    private const float LineTime = 0.4f;
    private const float RestTime = 1.2f;

    private RvbScroll? _Scroll;
    private Routine? _moving;
    private int _CurrentPos;
    private bool _HasQueue;

    public override void Unload()
    {
        _moving?.Stop();
        PanelBinding.Release(_Scroll);
    }

    protected override void _Start()
    {
        _Scroll ??= _Mono.Owner.Get<RvbScroll>();
        PanelBinding.Connect(_Scroll, "Scroll", () => _ViewModel!.List);
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { } model)
            return;
        _CurrentPos = Math.Min(_CurrentPos, model.Pos);
        _Scroll?.Init(model.List.Length, Place(model, _CurrentPos));
        RefreshFieldData();
    }

    protected override void _OnUpdate()
    {
        if (_ViewModel is not { } model || _moving is { IsDone: false })
            return;
        if (_CurrentPos < model.Pos)
        {
            _HasQueue = true;
            _moving = Routines.Start(Move(model));
        }
        else if (_HasQueue)
        {
            _HasQueue = false;
            model.OnEndQueue?.Invoke();
            ViewMono.RefreshAll();
        }
    }

    /// <summary>Where the list stands when a number of lines have gone up.</summary>
    private static float Place(LogMessageScrollViewModel model, float lines) => lines / Math.Max(1, model.List.Length - model.ViewPanelCount);

    /// <summary>Ends with the view: who has left a practice that stood still would never see it go on.</summary>
    private IEnumerator Move(LogMessageScrollViewModel model)
    {
        for (var passed = 0f; passed < GlideTime; passed += model.IsPause ? 0 : GameClock.FrameTime)
        {
            _Scroll?.ScrollPosition = Place(model, _CurrentPos + passed / GlideTime);
            yield return null;
            if (!_Mono.IsAlive())
                yield break;
        }
        _CurrentPos++;
        _Scroll?.ScrollPosition = Place(model, _CurrentPos);
        for (var rested = 0f; model.IsPause || rested < (_CurrentPos < model.Pos ? LineTime : RestTime); rested += GameClock.FrameTime)
        {
            yield return null;
            if (!_Mono.IsAlive())
                yield break;
        }
    }
}

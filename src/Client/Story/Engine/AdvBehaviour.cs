using System.Collections;
using Clubroom.Client.Story;
using Clubroom.Client.Ui.Texts;
using Clubroom.Engine.Window;

namespace RvAppBase.Adv;

/// <summary>
/// Plays a story, page by page. A tap shows the rest of the page's text, the next one turns the page; in auto mode pages
/// turn by themselves.
/// </summary>
public partial class AdvBehaviour : Component, ILockable
{
    /// <summary>Where messages stand.</summary>
    public MessageBox MessageBox = null!;

    /// <summary>The objects of the scene that commands work with.</summary>
    public AdvSerializedObject? SerializedObject;

    [NotCloned]
    private readonly List<string> _FlagKeyWords = [];
    [NotCloned]
    private readonly Dictionary<Type, AdvInstanceManagerBase> _InstanceManagerList = [];
    [NotCloned]
    private AdvData? _Data;
    [NotCloned]
    private Block? _CurrentBlock;
    [NotCloned]
    private bool _IsEnd;
    [NotCloned]
    private bool _IsMassageExec;
    [NotCloned]
    private bool _IsMassageEnd;
    [NotCloned]
    private bool _SkipEntryWait;
    [NotCloned]
    private Routine? _BlockCoroutine;
    [NotCloned]
    private Routine? _AutoCoroutine;

    public enum States
    {
        /// <summary>The story is being loaded.</summary>
        Awake = 0,

        /// <summary>The page waits for the reader.</summary>
        Ready = 1,

        /// <summary>The page is under way.</summary>
        Play = 2,
    }

    [field: NotCloned]
    public AdvModel? Model { get; protected set; }

    /// <summary>The number of the page, counted from 0; -1 before the first.</summary>
    [field: NotCloned]
    public int CurrentPage { get; private set; } = -1;

    [field: NotCloned]
    public States State
    {
        get;
        private set
        {
            field = value;
            MessageBox.WaitObject?.Active = value == States.Ready;
        }
    }

    /// <summary>Pages are passed by, up to the one where the reader left the story.</summary>
    [field: NotCloned]
    public bool IsRecovery { get; private set; }

    /// <summary>Neither taps nor auto mode turn the page.</summary>
    [field: NotCloned]
    public bool IsLock
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (State == States.Ready)
                WaitAuto();
        }
    }

    public bool IsAuto
    {
        get => Model?.IsAuto ?? false;
        internal set
        {
            App.KeepsAwake = value;
            if (value && State == States.Ready)
                WaitAuto();
        }
    }

    public int CharacterFeedSpeed => Model!.CharacterFeedSpeed;

    public RubyText MessageLabel => MessageBox.MessageLabel!;

    public RubyText? NameLabel => MessageBox.NameLabel;

    internal IReadOnlyList<string> ChosenFlags => _FlagKeyWords;

    /// <summary>What a tap does: it shows what the page has left to say, or turns the page.</summary>
    /// <param name="isForce">Turn the page, even if the story is locked or the page is under way.</param>
    public void ExecNext(bool isForce)
    {
        if (_Data is null || _IsEnd || (IsLock && !isForce))
            return;
        if (State == States.Play && !isForce)
        {
            Hurry();
            return;
        }
        Complete();
        if (Turn())
            _BlockCoroutine = Routines.Start(ExecBlock());
        else
            TellEnd();
    }

    public void Pause()
    {
        IsLock = true;
        if (_CurrentBlock is not { } block)
            return;
        foreach (var command in block.Commands)
            command.Pause(this);
        block.Message.Skip(this);
        State = States.Ready;
    }

    public void Resume()
    {
        IsLock = false;
        foreach (var command in _CurrentBlock?.Commands ?? [])
            command.Resume(this);
    }

    /// <summary>Begins the story anew, without the choices that were made.</summary>
    public void Replay()
    {
        Complete();
        Reset();
        (State, IsLock) = (States.Ready, false);
        Model?.OnStart?.Invoke();
        ExecNext(isForce: false);
    }

    public void End()
    {
        if (_IsEnd)
            return;
        _IsEnd = true;
        Complete();
        Model?.OnComplete?.Invoke();
    }

    /// <summary>Brings the page to its end at once: all it says and does is done.</summary>
    public void Complete()
    {
        _BlockCoroutine?.Stop();
        if (_CurrentBlock is not { } block)
            return;
        foreach (var command in block.Commands)
            command.Complete(this);
        block.Message.Skip(this);
        _CurrentBlock = null;
        State = States.Ready;
    }

    /// <summary>Shows what the page has left to say.</summary>
    public void MessageSkip()
    {
        if (!_IsMassageExec)
            return;
        _IsMassageExec = false;
        _CurrentBlock?.Message.Skip(this);
        State = States.Ready;
    }

    /// <summary>What the reader has seen so far, page by page.</summary>
    public List<AdvLogModel> GetLogModels() => GetLogModels(CurrentPage);

    public List<AdvLogModel> GetLogModels(int progress)
    {
        var log = new List<AdvLogModel>();
        for (var page = 0; page <= progress && GetBlock(page, out var found) is { } block; page = found + 1)
            log.Add(new(block.Message.Text, [.. block.Commands]));
        return log;
    }

    /// <summary>What the commands of a story share, made when it is first asked for.</summary>
    public T GetInstanceManager<T>() where T : AdvInstanceManagerBase, new()
    {
        if (!_InstanceManagerList.TryGetValue(typeof(T), out var manager))
            _InstanceManagerList[typeof(T)] = manager = new T();
        return (T)manager;
    }

    public void DisposeInstanceManager()
    {
        foreach (var manager in _InstanceManagerList.Values)
            manager.Dispose();
        _InstanceManagerList.Clear();
    }

    /// <summary>What the story's screen has for commands.</summary>
    public T GetArgumentData<T>(string key) where T : class
    {
        if (!Model!.Arguments.TryGetValue(key, out var value))
            throw new KeyNotFoundException($"[ADV] The story's screen has no '{key}'.");
        return value.GetType() == typeof(T)
            ? (T)value
            : throw new InvalidCastException($"[ADV] データの型が一致しません！ Key: {key} / Type: {value.GetType()} != {typeof(T)}");
    }

    public void AddFlag(string flagKeyword)
    {
        if (!_FlagKeyWords.Contains(flagKeyword))
            _FlagKeyWords.Add(flagKeyword);
    }

    public bool HasFlag(IReadOnlyList<string> flagKeywords) =>
        flagKeywords.All(flag => flag == "" || _FlagKeyWords.Contains(flag) || Model?.FlagKeywords.Contains(flag) == true);

    public string GetReplaceWord(string keyword)
    {
        keyword = keyword.TrimStart('$');
        if (Model!.ReplaceKeywords.TryGetValue(keyword, out var word))
            return word;
        Log.Warning($"[ADV] 置き換えるキーワードを取得できませんでした --> {keyword}");
        return $"<color=red>{keyword}</color>";
    }

    /// <summary>The first page from a number on whose flags are all set.</summary>
    private Block? GetBlock(int page, out int current)
    {
        for (current = page; current < _Data!.BlockList.Count; current++)
        {
            if (HasFlag(_Data.BlockList[current].FlagKeywords))
                return _Data.BlockList[current];
        }
        current = page;
        return null;
    }

    /// <summary>Takes the next page; false if there is none.</summary>
    private bool Turn()
    {
        _AutoCoroutine?.Stop();
        _CurrentBlock = GetBlock(CurrentPage + 1, out var page);
        CurrentPage = page;
        if (_CurrentBlock is null)
            return false;
        Model!.OnNextPage?.Invoke(page);
        return true;
    }

    private void TellEnd()
    {
        if (_IsEnd)
            return;
        _IsEnd = true;
        Model!.OnComplete?.Invoke();
    }

    private IEnumerator ExecBlock()
    {
        var block = _CurrentBlock!;
        State = States.Play;
        (_IsMassageExec, _SkipEntryWait, _IsMassageEnd) = (false, false, false);
        block.Message.Init();
        foreach (var command in block.Commands)
            command.Init();
        foreach (var entry in block.Entries)
        {
            for (var start = GameClock.Time; !_SkipEntryWait && GameClock.Time < start + entry.WaitTime - 1e-5;)
                yield return null;
            yield return Exec(block, entry);
        }

        State = States.Ready;
        _CurrentBlock = null;
        if (GetBlock(CurrentPage + 1, out _) is null)
            TellEnd();
        else
            WaitAuto();
    }

    /// <summary>Does what a step says, and waits until all of it is done.</summary>
    private IEnumerator Exec(Block block, Entry entry)
    {
        var pending = entry.Commands.Count;
        foreach (var command in entry.Commands)
            command.Exec(this, () => pending--);

        var end = 0.0;
        if (entry.IsMessageQueue && State == States.Play)
        {
            pending++;
            _IsMassageExec = true;
            block.Message.Exec(this, entry.MessageQueueIndex, () =>
            {
                pending--;
                _IsMassageEnd = block.Message.IsAllShown;
                // The reader may go on as soon as there is nothing more to read.
                MessageBox.WaitObject?.Active = _IsMassageEnd && !IsLock;
                if (entry.Commands is not [.., { _IsSpoken: true }])
                    end = GameClock.Time + Model!.NoScenarioVoiceWaitTime;
            });
            if (!MessageBox.Owner.Active)
                block.Message.Skip(this);
        }
        while (pending > 0 || GameClock.Time < end)
            yield return null;
    }

    /// <summary>A tap on a page under way: what is skippable ends, and what is not yet said is shown. If all is said, the page turns.</summary>
    private void Hurry()
    {
        if (_CurrentBlock is not { } block)
            return;
        _SkipEntryWait = true;
        foreach (var command in block.Commands)
            command.Skip(this);
        if (_IsMassageEnd)
            ExecNext(isForce: true);
        else
            MessageSkip();
    }

    /// <summary>Turns the page after a while, if auto mode is on by then.</summary>
    private void WaitAuto()
    {
        _AutoCoroutine?.Stop();
        if (IsAuto)
            _AutoCoroutine = Routines.Start(Auto());
    }

    private IEnumerator Auto()
    {
        yield return Wait.Seconds(Model!.AutoModeWaitTime);
        if (IsAuto)
            ExecNext(isForce: false);
    }
}

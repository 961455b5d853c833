using Clubroom.Client.Story;

namespace RvAppBase.Adv;

/// <summary>A story that a screen wants to play: its script, what the script may use, and whom to tell how far it has come.</summary>
public sealed class AdvModel : IElementModel, IUnloadable
{
    private readonly Dictionary<string, Action> _Events = [];
    private AdvBehaviour? _Behaviour;
    private bool _isOver;

    private AdvModel(string? path, string? asset) => (Path, Asset) = (path, asset);

    /// <summary>Where the script lies.</summary>
    public string? Path { get; }

    /// <summary>The script itself, if the screen has it already.</summary>
    public string? Asset { get; }

    /// <summary>What scripts put in place of "[$Word]".</summary>
    public Dictionary<string, string> ReplaceKeywords { get; } = [];

    /// <summary>What commands ask the screen for, by its name.</summary>
    public Dictionary<string, object> Arguments { get; } = [];

    /// <summary>Flags that are set from the beginning.</summary>
    public List<string> FlagKeywords { get; } = [];

    /// <summary>The page to begin with; what comes before it is done, but not shown.</summary>
    public int StartPageNum { get; set; }

    /// <summary>Pages turn by themselves.</summary>
    public bool IsAuto
    {
        get;
        set
        {
            field = value;
            _Behaviour?.IsAuto = value;
        }
    }

    /// <summary>How many seconds a page that has been read out stays.</summary>
    public float AutoModeWaitTime { get; set; } = 2;

    /// <summary>How many fixed steps a letter takes.</summary>
    public int CharacterFeedSpeed { get; set; } = 5;

    /// <summary>How many seconds a text without a voice gets after its last letter.</summary>
    public float NoScenarioVoiceWaitTime { get; set; } = 1;

    /// <summary>The story has ended.</summary>
    public Action? OnComplete { get; set => field = Refreshing(value); }

    /// <summary>Everything is loaded: the first page begins.</summary>
    public Action? OnStart { get; set => field = Refreshing(value); }

    /// <summary>A page was chosen; its number, counted from 0.</summary>
    public Action<int>? OnNextPage { get; set; }

    /// <summary>The choices that the player has made.</summary>
    public IReadOnlyList<string> ChosenFlags => _Behaviour?.ChosenFlags ?? [];

    public static implicit operator AdvModel(string path) => new(path, null);

    public static implicit operator string?(AdvModel model) => model.Path;

    /// <param name="script">The text of the script itself.</param>
    public static AdvModel OfScript(string script) => new(null, script);

    public void AddEvent(string key, Action action) => _Events[key] = Refreshing(action)!;

    public void RemoveEvent(string key) => _Events.Remove(key);

    public Action? GetEvent(string key) => _Events.GetValueOrDefault(key);

    /// <summary>Has a player take the story, unless it is over: until its scene goes, the view still shows it.</summary>
    public void Attach(AdvBehaviour? behaviour)
    {
        if (behaviour is null || _isOver)
            return;
        _Behaviour = behaviour;
        behaviour.Attach(this);
    }

    /// <summary>Goes on as a reader's tap does.</summary>
    public void Next() => _Behaviour?.ExecNext(isForce: false);

    public void Pause() => _Behaviour?.Pause();

    public void Resume() => _Behaviour?.Resume();

    public void Replay() => _Behaviour?.Replay();

    /// <summary>Ends the story wherever it stands.</summary>
    public void End() => _Behaviour?.End();

    public void DisposeInstanceManager() => _Behaviour?.DisposeInstanceManager();

    public List<AdvLogModel>? GetLogModel() => _Behaviour?.GetLogModels();

    /// <summary>Ends the story for good and gives back everything that it has loaded.</summary>
    public void Unload()
    {
        _isOver = true;
        _Behaviour?.Unload(isAssetUnload: true);
        _Behaviour = null;
    }

    void IElementModel.Show(SceneObject target, bool isChanged, bool isSync) => Attach(target.Get<AdvBehaviour>());

    private static Action? Refreshing(Action? action) => action is null ? null : () =>
    {
        action();
        ViewMono.RefreshAll();
    };
}

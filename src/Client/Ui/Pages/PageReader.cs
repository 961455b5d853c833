using System.Collections;
using AngleSharp.Html.Dom;
using AngleSharp.Html.Parser;
using Clubroom.Engine.Input;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui.Pages;

/// <summary>
/// Shows web pages as texts, pictures and simple forms; nothing runs in them. Links to the page's own site open here, all
/// others in the system's browser. The built-in layout "WebPage" says how everything looks.
/// </summary>
public sealed class PageReader : Component, IKeyReader
{
    /// <summary>Links with this scheme call the game.</summary>
    public const string GameScheme = "clubroom";

    private const string BackKey = "PageReader";
    private const float FadeTime = 0.14f;

    private SceneObject _frame = null!;
    private SceneObject _page = null!;
    private SceneObject _failure = null!;
    private SceneObject _waiting = null!;
    private SceneObject _samples = null!;
    private ScrollView _scroll = null!;
    private Button _backButton = null!;
    private Button _retryButton = null!;
    private CanvasGroup _group = null!;

    [NotCloned]
    private readonly List<Visit> _visits = [];
    [NotCloned]
    private int _at = -1;
    [NotCloned]
    private PageCall? _call;
    [NotCloned]
    private Routine? _loading;
    [NotCloned]
    private bool _holdsBackKey;

    public PageClient Client { get; } = new();

    /// <summary>Told the address of each page that is there, or that cannot be had.</summary>
    public Action<string>? PageFinished { get; set; }

    /// <summary>Told the links of the page that call the game.</summary>
    public Action<Uri>? MessageReceived { get; set; }

    /// <summary>Whether the last page could not be had.</summary>
    public bool IsMissing => _failure.Active;

    public bool IsShown { set => _frame.Active = value; }

    public float Opacity { set => _group.Alpha = value; }

    /// <summary>Whether the back key leads to the page before, as long as there is one.</summary>
    [field: NotCloned]
    public bool AnswersBackKey
    {
        get;
        set
        {
            field = value;
            HoldBackKey();
        }
    } = true;

    public bool CanGoBack => _at > 0;

    public bool CanGoForward => _at + 1 < _visits.Count;

    private Transform Content => _scroll.Content!;

    /// <summary>Loads a page, behind which there is no way back.</summary>
    public void Open(string address, IReadOnlyDictionary<string, string> headers)
    {
        _visits.Clear();
        _at = -1;
        HoldBackKey();
        Load(new(new(address)) { Headers = headers });
    }

    public void GoBack() => GoTo(_at - 1);

    public void GoForward() => GoTo(_at + 1);

    /// <summary>Fades away as popups do, and is gone.</summary>
    public void Leave()
    {
        _loading?.Stop();
        Routines.Start(Fade());
    }

    protected override void OnCreate()
    {
        _backButton.Clicked = GoBack;
        // What a form has sent may have arrived: it is not sent again.
        _retryButton.Clicked = () =>
        {
            if (_call is { Form: null })
                Load(_call);
            else
                GoTo(_at);
        };
    }

    /// <summary>Up, down and the space bar move the page until a control is chosen, the keys for pages always.</summary>
    public bool Reads(Key key) => key is Key.Up or Key.Down or Key.Space && HasKeys && !IsSomethingChosen;

    protected override void OnFrame()
    {
        if (!HasKeys)
            return;
        foreach (var stroke in RawInput.TextSteps.OfType<KeyStroke>())
        {
            if (!IsSomethingChosen || stroke.Key is Key.PageUp or Key.PageDown or Key.Home or Key.End)
                Press(stroke.Key);
        }
    }

    protected override void OnDestroy()
    {
        _loading?.Stop();
        _visits.Clear();
        _at = -1;
        HoldBackKey();
    }

    private static bool IsSomethingChosen => EventSystem.Current?.Module.KeyTarget is not null;

    private bool HasKeys => EventSystem.Current is { } events && events.Module.Reaches(Owner) && events.Selected?.Get<InputField>() is null;

    private IEnumerator Fade()
    {
        for (; this.IsAlive() && IsActive && _group.Alpha > 0; _group.Alpha -= GameClock.FrameTime / FadeTime)
            yield return null;
        if (this.IsAlive())
            Owner.Destroy();
    }

    private void Load(PageCall call)
    {
        _call = call;
        _loading?.Stop();
        _loading = Routines.Start(LoadRoutine(call));
    }

    private IEnumerator LoadRoutine(PageCall call)
    {
        _waiting.Active = true;
        var (address, data, error) = (call.Address, Array.Empty<byte>(), (string?)null);
        yield return Client.Fetch(call, (answered, request) => (address, data, error) = (answered, request.Data, request.Error));
        var parsing = Task.Run(() => new HtmlParser().ParseDocument(new MemoryStream(data)));
        yield return Wait.For(() => parsing.IsCompleted);
        (_waiting.Active, IsShown) = (false, true);
        if (error is null)
            GameLoop.Guard(this, () => Enter(new(address, parsing.Result)));
        else
            Fail(address, error);
        PageFinished?.Invoke(address.AbsoluteUri);
    }

    private void Fail(Uri address, string error)
    {
        Log.Warning($"{address}: {error}");
        (_page.Active, _failure.Active) = (false, true);
    }

    private void Enter(Visit visit)
    {
        _visits.RemoveRange(_at + 1, _visits.Count - _at - 1);
        _visits.Add(visit);
        GoTo(_visits.Count - 1);
    }

    private void GoTo(int index)
    {
        if (index < 0 || index >= _visits.Count)
            return;
        if (_at >= 0)
            _visits[_at].Place = Content.AnchoredPosition.Y;
        _at = index;
        Show(_visits[index]);
        HoldBackKey();
    }

    private void Show(Visit visit)
    {
        (_page.Active, _failure.Active) = (true, false);
        foreach (var child in Content.Owner.Children.ToArray())
            child.Destroy();
        var writer = new PageWriter(visit.Address, _samples, Client) { Follow = Follow, Send = Load };
        writer.Write(visit.Document.Body!, Content.Owner);
        Arranger.Rebuild(Content);
        ScrollTo(visit.Place ?? PlaceOf(writer, visit.Address.Fragment));
    }

    private float PlaceOf(PageWriter writer, string fragment) =>
        writer.Anchors.TryGetValue(Uri.UnescapeDataString(fragment.TrimStart('#')), out var target)
            ? Content.Rect.Top - Content.ToLocal(target.Transform.ToWorld(new(0, target.Transform.Rect.Top, 0))).Y
            : 0;

    private void ScrollTo(float place)
    {
        _scroll.StopMovement();
        var hidden = Math.Max(0, Content.Size.Y - _scroll.Viewport!.Size.Y);
        Content.AnchoredPosition = Content.AnchoredPosition with { Y = Math.Clamp(place, 0, hidden) };
    }

    private void Press(Key key)
    {
        var (place, view) = (Content.AnchoredPosition.Y, _scroll.Viewport!.Size.Y);
        switch (key)
        {
            case Key.Up:
                ScrollTo(place - _scroll.WheelStep);
                break;
            case Key.Down:
                ScrollTo(place + _scroll.WheelStep);
                break;
            case Key.PageUp:
                ScrollTo(place - view * 0.9f);
                break;
            case Key.PageDown or Key.Space:
                ScrollTo(place + view * 0.9f);
                break;
            case Key.Home:
                ScrollTo(0);
                break;
            case Key.End:
                ScrollTo(float.MaxValue);
                break;
        }
    }

    /// <param name="isOutside">The page wants a window of its own for it.</param>
    private void Follow(string link, bool isOutside)
    {
        var here = _visits[_at];
        if (!Uri.TryCreate(here.Address, link, out var address))
            return;
        if (address.Scheme == GameScheme)
            MessageReceived?.Invoke(address);
        else if (isOutside || !PageAddress.IsSameSite(address, here.Address))
            WebBrowserManager.OpenURL(address.AbsoluteUri);
        else if (address.Fragment != "" && address.PathAndQuery == here.Address.PathAndQuery)
            Enter(new(address, here.Document));
        else
            Load(new(address));
    }

    private void HoldBackKey()
    {
        _backButton.Owner.Active = CanGoBack;
        var holds = AnswersBackKey && CanGoBack;
        if (holds == _holdsBackKey)
            return;
        _holdsBackKey = holds;
        if (holds)
            RvbKeyInputManager.BackKey.Push(GoBack, BackKey);
        else
            RvbKeyInputManager.BackKey.Pop(BackKey);
    }

    /// <summary>A page that was seen, and how far down.</summary>
    private sealed record Visit(Uri Address, IHtmlDocument Document)
    {
        public float? Place { get; set; }
    }
}

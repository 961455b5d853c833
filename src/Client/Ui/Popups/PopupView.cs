using System.Collections;
using Clubroom.Engine.Files;
using Clubroom.Engine.Input;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui.Popups;

/// <summary>The popup's own object inside its view, with its effects.</summary>
public sealed class Popup : Component
{
    public RvbPartsAnimation ShowAnimation = new();
    public RvbPartsAnimation HideAnimation = new();
    public BlurImage? BlurImage;
    public SceneObject Window = null!;

    public Action? OnDestroyCallback { get; set; }

    /// <summary>The higher one of two popups stands above the other.</summary>
    internal int Height => Owner.Get<Canvas>()?.SortingOrder ?? 0;

    /// <summary>The sheets that rise with the popup; those of popups inside it rise by themselves.</summary>
    internal IEnumerable<Canvas> Sheets => Owner.GetBelow<Canvas>(withInactive: true).Where(sheet => sheet.OverridesSorting && sheet.Owner.GetAbove<Popup>() == this);

    protected override void OnDestroy() => OnDestroyCallback?.Invoke();
}

/// <summary>Something in the head of a popup's window, out of sight while the window of a popup above would cut it.</summary>
public sealed class PopupHead : Component
{
    protected override void OnLateFrame()
    {
        var isWhole = !PopupView.IsCut(Transform);
        foreach (var part in Owner.GetBelow<Graphic>())
            part.Enabled = isWhole;
    }
}

/// <summary>Opens and closes a popup as its view model says, above every popup that is open already.</summary>
public class PopupView : ViewBase<PopupViewModelBase>
{
    /// <summary>How far letters and icons of a head reach up and down from their middle.</summary>
    private const float HalfLine = 16;

    private static readonly Dictionary<Canvas, (int Default, int Opened)> _OrderInLayers = [];

    /// <summary>All that are open or about to be.</summary>
    private static readonly List<PopupView> _shown = [];

    private Popup? _Popup;
    private bool _IsActive;
    private bool _isMoving;

    /// <summary>Counts how often the popup was asked to open or put away: an animation of an earlier time has nothing to say.</summary>
    private int _turn;

    public static bool IsOpenPopup => _shown.Count > 0;

    public static void ResetPopup()
    {
        _shown.Clear();
        _OrderInLayers.Clear();
    }

    /// <summary>Lays all open popups behind their screen, for what covers both, or back over it.</summary>
    public static void LayBehind(bool isBehind)
    {
        foreach (var (canvas, order) in _OrderInLayers)
            canvas.SortingOrder = isBehind ? -1 : order.Opened;
    }

    /// <summary>Puts all popups but errors away at once, as their screen goes. Whoever has opened them goes too, and isn't told.</summary>
    public static void PutAllAway()
    {
        foreach (var popup in _shown.Where(popup => popup._Mono.IsAlive() && popup._ViewModel is not IErrorPopup).ToArray())
            popup.PutAway();
    }

    /// <summary>Whether the window of a popup above reaches to the middle of something in this one.</summary>
    internal static bool IsCut(Transform part)
    {
        var height = part.Owner.GetAbove<Popup>()!.Height;
        return _shown.Exists(shown => shown._Popup is { Owner.Active: true } other && other.Height > height && Reaches(other.Window.Transform, part));
    }

    public override void Unload()
    {
        Forget();
        foreach (var view in _Popup?.Owner.GetBelow<ViewMono>(withInactive: true) ?? [])
        {
            if (view != _Mono)
                view.Unload();
        }
    }

    protected override void _Start()
    {
        _Popup ??= _Mono.Owner.GetBelow<Popup>(withInactive: true).FirstOrDefault();
        if (_Popup is null)
            return;
        foreach (var closing in _Popup.Owner.GetBelow<PopupButton>(withInactive: true))
            closing.Button.Clicked = () => CloseBy(closing.Index);
        _Popup.Owner.Active = false;
        _Popup.OnDestroyCallback = Forget;
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { } model || _Popup is null || _isMoving || _IsActive == model.IsShow)
            return;
        (_IsActive, _isMoving) = (model.IsShow, true);
        _Input.Lock = true;
        if (_IsActive)
            Open(model);
        else
            Close(model);
    }

    private static bool Reaches(Transform window, Transform part) =>
        window.Rect.Grow(HalfLine).Contains(window.FromScreen(part.ToScreen(part.Rect.Center)));

    /// <summary>Hands over to whoever opened the popup. The lock goes as that of a tap does, unless they write to it.</summary>
    private static void HandOver(Popup popup, Action? callback)
    {
        if (InputInterfaceBase.InputLock)
            InputInterfaceBase.EndByItself();
        Call(popup, callback);
    }

    private static void Call(Popup popup, Action? callback)
    {
        if (callback is not null)
            GameLoop.Guard(popup, callback);
        ViewMono.RefreshAll();
    }

    private void CloseBy(int index)
    {
        (_ViewModel!.SelectIndex, _ViewModel.IsShow) = (index, false);
        Refresh();
    }

    private void Open(PopupViewModelBase model)
    {
        _shown.Add(this);
        if (_Popup!.BlurImage is { } blur)
            blur.Show(() => Routines.Start(_ShowRoutine(model)));
        else
            Routines.Start(_ShowRoutine(model));
    }

    private IEnumerator _ShowRoutine(PopupViewModelBase model)
    {
        var turn = ++_turn;
        if (model.IsAssetSync && AssetManager.SyncLoadingCount > 0)
        {
            var indicator = Resources.Load<SceneObject>("AsyncLoadingContent")?.Clone(_Popup!.Owner.Parent);
            while (AssetManager.SyncLoadingCount > 0)
                yield return null;
            indicator?.Destroy();
        }
        if (!_Popup.IsAlive() || turn != _turn)
            yield break;
        _Popup.Owner.Active = true;
        _OpenOrderInLayerControl(model);
        _Popup.ShowAnimation.Play(() =>
        {
            if (turn != _turn)
                return;
            _isMoving = false;
            RvbInputModule.Current?.BeginAnew();
            HandOver(_Popup, model.OnShow);
            // Somebody may have asked to close it while it opened.
            _OnValueChange();
        });
    }

    private void Close(PopupViewModelBase model)
    {
        // Asked to open again while it closes, the model holds the next question by the time this one is answered.
        var (answer, onComplete) = (model.SelectIndex, model.OnComplete);
        _shown.Remove(this);
        Call(_Popup!, () => model.OnHideBefore?.Invoke(answer));
        var turn = ++_turn;
        _Popup!.HideAnimation.Play(() =>
        {
            if (turn != _turn)
                return;
            _isMoving = false;
            _CloseOrderInLayerControl();
            _Popup.Owner.Active = model.IsShow;
            _Popup.BlurImage?.Hide();
            HandOver(_Popup, () => onComplete?.Invoke(answer));
            _OnValueChange();
        });
    }

    /// <summary>Lifts the popup's canvases over those of all open popups. An error lies above all of them from the beginning.</summary>
    private void _OpenOrderInLayerControl(PopupViewModelBase model)
    {
        if (model is IErrorPopup)
            return;
        foreach (var canvas in _Popup!.Sheets)
        {
            var before = canvas.SortingOrder;
            var top = _OrderInLayers.Count == 0 ? 0 : _OrderInLayers.Values.Max(o => o.Opened);
            if (top >= before)
                canvas.SortingOrder = top + 1;
            _OrderInLayers[canvas] = (before, canvas.SortingOrder);
        }
    }

    private void _CloseOrderInLayerControl()
    {
        foreach (var canvas in _Popup!.Sheets)
        {
            if (_OrderInLayers.Remove(canvas, out var order))
                canvas.SortingOrder = order.Default;
        }
    }

    private void PutAway()
    {
        _turn++;
        _shown.Remove(this);
        _CloseOrderInLayerControl();
        (_IsActive, _isMoving, _ViewModel!.IsShow, _Popup!.Owner.Active) = (false, false, false, false);
        _Popup.BlurImage?.Hide();
        _ViewModel.OnPutAway?.Invoke();
    }

    private void Forget()
    {
        _shown.Remove(this);
        foreach (var canvas in _Popup?.Owner.Below().SelectMany(o => o.Components).OfType<Canvas>() ?? [])
            _OrderInLayers.Remove(canvas);
    }
}

/// <summary>Marks the view model of a popup that reports an error.</summary>
public interface IErrorPopup;

/// <summary>Closes the popup around it with this index.</summary>
public sealed class PopupButton : Component
{
    public int Index;

    public Button Button => Owner.Get<Button>()!;
}

using System.Collections;

namespace Clubroom.Client.Ui;

/// <summary>Notices that show one after another, each as a view model of its own.</summary>
public sealed class RvbToastViewModel<T> : ViewModelBase where T : ViewModelBase
{
    public bool IsSetModel;
    public List<T> ToastModels = [];

    /// <summary>Holds back the notices that are still to come.</summary>
    public bool Lock;

    /// <summary>Called once a notice has appeared.</summary>
    public Action? OnShow;

    public TapAction? TapAction;

    /// <summary>Called once a notice is gone.</summary>
    public Action? OnClose;

    /// <summary>Adds a notice, unless it waits already.</summary>
    public T? AddModel
    {
        set
        {
            if (value is null || ToastModels.Contains(value))
                return;
            ToastModels.Add(value);
            IsSetModel = true;
        }
    }

    /// <summary>Takes the first notice out.</summary>
    public T? PopModel
    {
        get
        {
            if (ToastModels is not [var first, ..])
                return null;
            ToastModels.RemoveAt(0);
            return first;
        }
    }
}

/// <summary>The one object in which all notices of a view show, with its effects.</summary>
public sealed class RvbToast : Component, IPanelOwner
{
    public RvbPartsAnimation ShowAnimation = new();
    public RvbPartsAnimation WaitAnimation = new();
    public RvbPartsAnimation HideAnimation = new();

    SceneObject IPanelOwner.PanelTemplate => Owner;
}

/// <summary>Shows the notices of a screen, first come, first shown.</summary>
public sealed class RvbToastView<T> : ViewBase<RvbToastViewModel<T>> where T : ViewModelBase
{
    private RvbToast? _Toast;
    private RvbButton? _ToastButton;
    private ViewMono? _ToastMono;
    private bool _IsPlaying;

    protected override void _Start()
    {
        _Toast ??= _Mono.Owner.GetBelow<RvbToast>(withInactive: true).FirstOrDefault();
        _ToastButton ??= _Mono.Owner.Get<RvbButton>();
        _ToastMono = _Toast?.Owner.Get<ViewMono>();
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { } model || _Toast is null)
            return;
        model.IsSetModel = false;
        RefreshFieldData();
        if (!_IsPlaying)
            Routines.Start(_ShowToast(model, _Toast));
    }

    private IEnumerator _ShowToast(RvbToastViewModel<T> model, RvbToast toast)
    {
        _IsPlaying = true;
        while (toast.IsAlive() && !model.Lock && model.PopModel is { } notice)
        {
            if (_ToastMono?.View is { } view)
            {
                view.GetViewModel<T>().Import(notice);
                view.Refresh();
            }
            yield return toast.ShowAnimation.PlayRoutine();
            Tell(model.OnShow);
            yield return toast.WaitAnimation.PlayRoutine();
            SetInteractable(false);
            yield return toast.HideAnimation.PlayRoutine();
            SetInteractable(true);
            Tell(model.OnClose);
        }
        _IsPlaying = false;
    }

    private void SetInteractable(bool isInteractable)
    {
        if (_ToastButton.IsAlive())
            _ToastButton.Interactable = isInteractable;
    }

    private void Tell(Action? listener)
    {
        if (listener is not null)
            GameLoop.Guard(_Mono, listener);
        ViewMono.RefreshAll();
    }
}

using Clubroom.Client.Analytics;
using static Define.Recovery;

namespace Clubroom.Client.Screens.Recovery;

/// <summary>What the two popups that restore something are handed alike.</summary>
public abstract class RecoveryUsePopupLinkerModel : PopupLinkerModelBase
{
    public bool IsRecoveryStamina;
    public bool IsShowDeficiency;
    public Action<RecoveryCompletePopupLinkerModel>? ShowRecoveryCompletePopup;

    /// <summary>Given what closes the list of options.</summary>
    public Action<Action?>? ShowRecoveryFailurePopup;

    /// <summary>Closes the list of options; none if there is no list.</summary>
    public Action? CloseRecoveryPopup;

    public Action<Item?>? OnRecovery;
    public Action<RecoveryConfirmPopupLinkerModel>? ShowConfirmPopupAction;

    internal RecoveryKind Kind => new(IsRecoveryStamina);
}

/// <summary>Restores stamina or SP, after a question if that leads beyond what screens can show.</summary>
public abstract class RecoveryUsePopupController<T, ARGS> : PopupControllerBase<T, ARGS>
    where T : RecoveryValuesViewModel where ARGS : RecoveryUsePopupLinkerModel, new()
{
    protected T _ViewModel { get; private set; } = null!;

    protected ARGS _Linker { get; private set; } = null!;

    /// <summary>The value when the popup opened.</summary>
    protected int _Current { get; private set; }

    /// <summary>The recovery leads to the highest value there is.</summary>
    protected bool _IsOverRecovery { get; private set; }

    protected override void _Action(T viewModel, ARGS? args)
    {
        (_ViewModel, _Linker, _IsOverRecovery) = (viewModel, args!, false);
        _Current = _Linker.Kind.Current;
        viewModel.ShowBefore(_Linker.Kind, _Current);
        _Show();
        _ShowPopup(viewModel, args);
    }

    protected abstract void _Show();

    /// <summary>Asks the server.</summary>
    protected abstract void _Send();

    protected void _Recover(int gain)
    {
        var after = _Current + gain;
        if (_Current >= MAX_NUM)
            _Linker.ShowRecoveryFailurePopup?.Invoke(_Linker.CloseRecoveryPopup);
        else if (!_Linker.Kind.IsOver(after))
            _Send();
        else
            Confirm(after);
    }

    /// <summary>Shows what came of it, in place of this popup.</summary>
    protected void _Finish(bool isSuccess, RecoveryCompletePopupLinkerModel result)
    {
        if (isSuccess)
        {
            result.IsRecoveryStamina = _Linker.IsRecoveryStamina;
            result.IsOverRecovery = _IsOverRecovery;
            result.CloseRecoveryPopup = _Linker.CloseRecoveryPopup;
            _Linker.ShowRecoveryCompletePopup?.Invoke(result);
        }
        else
        {
            _Linker.ShowRecoveryFailurePopup?.Invoke(_Linker.CloseRecoveryPopup);
        }
        _ClosePopup(_ViewModel);
    }

    protected void _SendEvent(ItemType type, int id, int before, int after) => KpiEvents.Send("stamina_sp_recover", () => new Kpi.StaminaSpRecover
    {
        type = _Linker.IsRecoveryStamina ? 1 : 2,
        item_type = (int)type,
        item_id = id,
        recovery_num = after - before,
        before_num = before,
        after_num = after,
    });

    private void Confirm(int after)
    {
        _IsOverRecovery = after >= MAX_NUM;
        _Linker.ShowConfirmPopupAction?.Invoke(new()
        {
            IsRecoveryStamina = _Linker.IsRecoveryStamina,
            RecoveryAction = _Send,
            MaxNum = _Linker.Kind.Max,
            BeforeNum = _Current,
            AfterNum = after,
        });
    }
}

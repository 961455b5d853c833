/*
 * Drives the three popups around the end of a recovery: the question before it, the result after
 * it and the notice that it failed. Each controller fills its view model in _Action, using
 * RecoveryKind to choose between the stamina and SP twins of an element, and then shows the popup.
 * The question starts the recovery by wrapping the linker's OnComplete. The result popup may be
 * skipped by a saved setting, but either way it checks whether the player still lacks stamina or
 * SP, and reopens or closes the recovery popup accordingly.
 */
using static Define.Recovery;

namespace Clubroom.Client.Screens.Recovery;

public sealed class RecoveryConfirmPopupLinkerModel : PopupLinkerModelBase
{
    public bool IsRecoveryStamina;
    public Action? RecoveryAction;
    public int MaxNum, BeforeNum, AfterNum;
}

public sealed class RecoveryConfirmPopupViewModel : PopupViewModelBase
{
    public ViewState StaminaConfirmLabel_State, SPConfirmLabel_State;
    public ViewState UpperStaminaLabel_State, UpperSpLabel_State;
    public string UpperNumLabel = "";
    public ViewState AfterStaminaLabel_State, AfterSPLabel_State;
    /// <summary>
    /// CurrentNum and CurrentOverNum hold the same text; their states show one or the other,
    /// depending on whether the value is beyond the display limit.
    /// </summary>
    public string CurrentNum = "", CurrentOverNum = "", CurrentMaxNum = "";
    public ViewState CurrentNum_State, CurrentOverNum_State;
    public string RecoveryAfterNum = "", RecoveryAfterMaxNum = "";
    public TapAction? OkButton;
    public ViewState CautionStaminaTextContent_State, CautionSPTextContent_State;

    /// <summary>
    /// Close is the yes here: OkButton answers with it, and RecoverAfter starts the recovery on it.
    /// Cancel is the answer of the back key.
    /// </summary>
    public enum PopupState { Close = 0, Cancel = 1 }
}

/// <summary>Asks before a recovery that leads beyond what screens can show.</summary>
public sealed class RecoveryConfirmPopupController : PopupControllerBase<RecoveryConfirmPopupViewModel, RecoveryConfirmPopupLinkerModel>
{
    protected override void _Action(RecoveryConfirmPopupViewModel viewModel, RecoveryConfirmPopupLinkerModel? args)
    {
        var kind = new RecoveryKind(args!.IsRecoveryStamina);
        (viewModel.StaminaConfirmLabel_State, viewModel.SPConfirmLabel_State) = kind.States;
        (viewModel.UpperStaminaLabel_State, viewModel.UpperSpLabel_State) = kind.States;
        (viewModel.AfterStaminaLabel_State, viewModel.AfterSPLabel_State) = kind.States;
        viewModel.UpperNumLabel = viewModel.CurrentMaxNum = viewModel.RecoveryAfterMaxNum = $"{args.MaxNum}";
        // Text gives the number itself up to and including the display limit, and the fixed limit
        // text beyond it.
        viewModel.CurrentNum = viewModel.CurrentOverNum = kind.Text(args.BeforeNum);
        viewModel.CurrentNum_State = ViewStateUtil.IsVisible(!kind.IsOver(args.BeforeNum));
        viewModel.CurrentOverNum_State = ViewStateUtil.IsVisible(kind.IsOver(args.BeforeNum));
        viewModel.RecoveryAfterNum = kind.Text(args.AfterNum);
        // The caution depends on the shared constant MAX_NUM, not on the player's own MaxNum. An
        // amount of exactly MAX_NUM brings no caution.
        viewModel.CautionStaminaTextContent_State = ViewStateUtil.IsVisible(kind.IsStamina && args.AfterNum > MAX_NUM);
        viewModel.CautionSPTextContent_State = ViewStateUtil.IsVisible(!kind.IsStamina && args.AfterNum > MAX_NUM);
        viewModel.OkButton = () => _ClosePopup(viewModel, RecoveryConfirmPopupViewModel.PopupState.Close);
        // Has to come before _ShowPopup, so that the popup is shown with the wrapped OnComplete in
        // place.
        RecoverAfter(args);
        _ShowPopup(viewModel, args);
    }

    protected override void _AndroidBack(RecoveryConfirmPopupViewModel viewModel) => _ClosePopup(viewModel, RecoveryConfirmPopupViewModel.PopupState.Cancel);

    /// <summary>After a yes, input stays locked until the recovery is through.</summary>
    private static void RecoverAfter(RecoveryConfirmPopupLinkerModel linker)
    {
        // Keeps the caller's handler before it is replaced; reading linker.OnComplete inside the
        // lambda would make the lambda call itself without end.
        var cancel = linker.OnComplete;
        linker.OnComplete = answer =>
        {
            // On a yes the caller's handler is not called at all, just RecoveryAction; a different
            // answer goes to the handler unchanged.
            if (answer == (int)RecoveryConfirmPopupViewModel.PopupState.Close)
                linker.RecoveryAction?.Invoke();
            else
                cancel(answer);
        };
    }
}

public sealed class RecoveryCompletePopupLinkerModel : PopupLinkerModelBase
{
    public bool IsRecoveryStamina;

    /// <summary>Items were used, or else notes.</summary>
    public bool IsItemRecovery;

    /// <summary>
    /// Set by the caller and not worked out here; it turns on the caution of the kind that was
    /// restored.
    /// </summary>
    public bool IsOverRecovery;
    public string ItemName = "";

    /// <summary>How many items there were before, or how many notes there are now.</summary>
    public int PossessionItemNum;

    public RecoverypopupItemRecoveryContents? ItemData;
    public RecoverypopupNotesRecoveryContents? NotesData;

    /// <summary>The screen needs a certain amount, and this much.</summary>
    public bool IsDeficiency;
    /// <summary>
    /// The one that matches IsRecoveryStamina is compared with the amount after the recovery, and
    /// just when IsDeficiency is set.
    /// </summary>
    public int DeficientStamina, DeficientSpNum;

    /// <summary>Opens the list of options again.</summary>
    public Action? ShowRecoveryPopup;
    public Action? CloseRecoveryPopup;
}

public sealed class RecoveryCompletePopupViewModel : PopupViewModelBase
{
    public ViewState StaminaTitleLabel_State, SpTitleLabel_State;
    public string UseItemName = "";
    public ViewState UseItemName_State, UseNotesName_State;
    public string UseItemNum = "";
    public ViewState RecoveryStaminaName_State, RecoverySpName_State;
    public string RecoveryNum = "";
    public string CurrentUseItemNum = "", AfterUseItemNum = "";
    public ViewState StaminaRecoveryContent_State;
    public string RecoveryAfterStaminaNum = "", RecoveryAfterMaxStaminaNum = "";
    public ViewState SpRecoveryContent_State;
    public string RecoveryAfterSpNum = "", RecoveryAfterMaxSpNum = "";
    public ViewState StaminaCautionContent_State, SpCautionContent_State;
    public ViewState NoteIcon_State;
    public RvbToggleViewModel DontShowNextConfigToggle = new();
    public TapAction? CancelButton;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Shows what a recovery cost and brought, unless the player has seen it often enough; then goes on if more is needed.</summary>
public sealed class RecoveryCompletePopupController : PopupControllerBase<RecoveryCompletePopupViewModel, RecoveryCompletePopupLinkerModel>
{
    private RecoveryCompletePopupLinkerModel _Linker = null!;

    /// <summary>
    /// Worked out anew from _Linker on each read, so _Linker must be set first. Notes data also
    /// serves when an item recovery comes without ItemData; with neither, the three numbers are 0.
    /// </summary>
    private (int Used, int Recovered, int After) Result => _Linker switch
    {
        { IsItemRecovery: true, ItemData: { } items } => (items.UsedNum, items.RecoveryNum, items.RecoveryAfterNum),
        { NotesData: { } notes } => (notes.UsedNum, notes.RecoveryNum, notes.RecoveryAfterNum),
        _ => default,
    };

    protected override void _Action(RecoveryCompletePopupViewModel viewModel, RecoveryCompletePopupLinkerModel? args)
    {
        _Linker = args!;
        // With the setting saved as true nothing is shown, but the caller still gets its answer
        // and the check for a remaining lack still runs, in the same order as when the popup is
        // closed by hand.
        if (_LocalData.Load(LocalDataKeys.RecoveryResultConfig, false))
        {
            _Linker.OnComplete((int)RecoveryCompletePopupViewModel.PopupState.Cancel);
            _CheckDificient();
            return;
        }
        ShowCost(viewModel);
        ShowGain(viewModel, new(_Linker.IsRecoveryStamina));
        // The popup appears just while the setting is off, so the toggle starts off as well.
        viewModel.DontShowNextConfigToggle.IsInit = false;
        // Saved at the moment of the change, not on closing, and so effective from the next
        // recovery.
        viewModel.DontShowNextConfigToggle.OnValueChange = isOn => _LocalData.Save(LocalDataKeys.RecoveryResultConfig, isOn);
        // The button takes the path of the back key, so that neither way of closing leaves out
        // _CheckDificient.
        viewModel.CancelButton = () => _AndroidBack(viewModel);
        _ShowPopup(viewModel, args);
    }

    protected override void _AndroidBack(RecoveryCompletePopupViewModel viewModel)
    {
        _ClosePopup(viewModel, RecoveryCompletePopupViewModel.PopupState.Cancel);
        _CheckDificient();
    }

    private void ShowCost(RecoveryCompletePopupViewModel viewModel)
    {
        // The item count dates from before the recovery, but the notes total is read after it, so
        // the notes used are added back. With 50 notes now and 10 used, before is 60 and after is
        // 50; with 8 items and 3 used, it goes from 8 to 5.
        var before = _Linker.IsItemRecovery ? _Linker.PossessionItemNum : VirtualMoneyInfo.GetTotalNotesNum() + Result.Used;
        viewModel.UseItemName = _Linker.ItemName;
        viewModel.UseItemName_State = ViewStateUtil.IsVisible(_Linker.IsItemRecovery);
        viewModel.UseNotesName_State = viewModel.NoteIcon_State = ViewStateUtil.IsVisible(!_Linker.IsItemRecovery);
        viewModel.UseItemNum = $"{Result.Used}";
        viewModel.CurrentUseItemNum = Util.Item.GetItemNumText(before);
        viewModel.AfterUseItemNum = Util.Item.GetItemNumText(before - Result.Used);
    }

    private void ShowGain(RecoveryCompletePopupViewModel viewModel, RecoveryKind kind)
    {
        (viewModel.StaminaTitleLabel_State, viewModel.SpTitleLabel_State) = kind.States;
        (viewModel.StaminaRecoveryContent_State, viewModel.SpRecoveryContent_State) = kind.States;
        (viewModel.RecoveryStaminaName_State, viewModel.RecoverySpName_State) = kind.States;
        viewModel.RecoveryNum = $"{Result.Recovered}";
        // The name becomes RecoveryAfterStaminaNum or RecoveryAfterSpNum, so these fields must
        // keep their spelling. Unlike in the question popup, the amount is not replaced by the
        // limit text.
        viewModel[$"RecoveryAfter{kind.Name}Num"] = Util.String.GetSeparatedNum(Result.After);
        viewModel[$"RecoveryAfterMax{kind.Name}Num"] = $"{kind.Max}";
        viewModel.StaminaCautionContent_State = ViewStateUtil.IsVisible(kind.IsStamina && _Linker.IsOverRecovery);
        viewModel.SpCautionContent_State = ViewStateUtil.IsVisible(!kind.IsStamina && _Linker.IsOverRecovery);
    }

    private void _CheckDificient()
    {
        // With 30 needed, 20 after the recovery opens the options again, while exactly 30 closes
        // them. Where no need was given, it goes straight to closing.
        if (_Linker.IsDeficiency && Result.After < (_Linker.IsRecoveryStamina ? _Linker.DeficientStamina : _Linker.DeficientSpNum))
        {
            _Linker.ShowRecoveryPopup?.Invoke();
            return;
        }
        _Linker.CloseRecoveryPopup?.Invoke();
    }
}

public sealed class RecoveryFailurePopupLinkerModel : PopupLinkerModelBase
{
    public bool IsRecoveryStamina;
    public Action? CloseRecoveryPopup;
}

public sealed class RecoveryFailurePopupViewModel : PopupViewModelBase
{
    public ViewState StaminaTitleLabel_State, SpTitleLabel_State;
    public ViewState StaminaFailureLabel_State, SpFailureLabel_State;
    public TapAction? CancelButton;

    public enum PopupState { Ok = 0 }
}

/// <summary>Tells that nothing could be restored.</summary>
public sealed class RecoveryFailurePopupController : PopupControllerBase<RecoveryFailurePopupViewModel, RecoveryFailurePopupLinkerModel>
{
    /// <summary>
    /// Kept in a field because _AndroidBack receives the view model but not the linker.
    /// </summary>
    private Action? _CloseRecoveryPopup;

    protected override void _Action(RecoveryFailurePopupViewModel viewModel, RecoveryFailurePopupLinkerModel? args)
    {
        var kind = new RecoveryKind(args!.IsRecoveryStamina);
        _CloseRecoveryPopup = args.CloseRecoveryPopup;
        (viewModel.StaminaTitleLabel_State, viewModel.SpTitleLabel_State) = kind.States;
        (viewModel.StaminaFailureLabel_State, viewModel.SpFailureLabel_State) = kind.States;
        // Button and back key share one path, so the recovery popup is closed along with this one
        // either way.
        viewModel.CancelButton = () => _AndroidBack(viewModel);
        _ShowPopup(viewModel, args);
    }

    protected override void _AndroidBack(RecoveryFailurePopupViewModel viewModel)
    {
        // The recovery popup's callback runs first, before this popup closes itself; the result
        // popup works the other way round and closes itself first.
        _CloseRecoveryPopup?.Invoke();
        _ClosePopup(viewModel, RecoveryFailurePopupViewModel.PopupState.Ok);
    }
}

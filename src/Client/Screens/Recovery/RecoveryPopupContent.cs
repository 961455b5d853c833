namespace Clubroom.Client.Screens.Recovery;

/// <summary>What a screen wants restored, and how much of it.</summary>
public sealed class RecoveryPopupContentLinkerModel
{
    /// <summary>Stamina, or else SP.</summary>
    public bool IsRecoveryStamina;

    /// <summary>SP is needed at a boost's rate, not for several plays.</summary>
    public bool IsBoost;

    /// <summary>The screen needs a certain amount: tell what is missing, and go on until it is there.</summary>
    public bool IsShowDeficiency;

    /// <summary>What one play costs.</summary>
    public int UseStamina, UseSp;

    public int ChallengeNum;
    public int BoostRate;

    /// <summary>Told of each recovery, with the item that was used; none for notes.</summary>
    public Action<Item?>? OnRecovery;

    /// <summary>Use this item, without a choice.</summary>
    public Item? DirectUseItem;

    /// <summary>Called when the result has been seen.</summary>
    public Action? OnComplete;

    /// <summary>Told whether notes were bought, when their shop closes and at the end.</summary>
    public Action<bool>? OnNotesShopPopupCompleted;
}

public sealed class RecoveryPopupContentViewModel : ViewModelBase
{
    public RecoveryPopupController RecoveryPopup = new();
    public RecoveryUseItemPopupController RecoveryUseItemPopup = new();
    public RecoveryUseNotePopupController RecoveryUseNotePopup = new();
    public RecoveryCompletePopupController RecoveryCompletePopup = new();
    public RecoveryFailurePopupController RecoveryFailurePopup = new();
    public RecoveryConfirmPopupController RecoveryConfirmPopup = new();
    public DefaultPopupContoroller ItemExpiredPopup = new();
}

/// <summary>Restores stamina or SP: the player chooses an item or notes, confirms, and sees what it brought.</summary>
public sealed class RecoveryPopupContentController : Controller<RecoveryPopupContentViewModel, RecoveryPopupContentLinkerModel>
{
    private RecoveryPopupContentViewModel _ViewModel = null!;
    private RecoveryPopupContentLinkerModel _Linker = null!;
    private bool _IsBuyNotes;

    protected override string _SharedPath => "Assets/App/Scenes/Recovery/AssetBundles/Recovery.prefab";

    protected override void _Action(RecoveryPopupContentViewModel viewModel, RecoveryPopupContentLinkerModel? args)
    {
        (_ViewModel, _Linker, _IsBuyNotes) = (viewModel, args!, false);
        if (_Linker.DirectUseItem is { } item)
            UseItem(item, null);
        else
            ShowOptions();
    }

    private void ShowOptions() => _ViewModel.RecoveryPopup.ActionArgs = new()
    {
        IsRecoveryStamina = _Linker.IsRecoveryStamina,
        IsBoost = _Linker.IsBoost,
        IsShowDeficiency = _Linker.IsShowDeficiency,
        UseStamina = _Linker.UseStamina,
        UseSp = _Linker.UseSp,
        ChallengeNum = _Linker.ChallengeNum,
        BoostRate = _Linker.BoostRate,
        ShowUseRecoveryItemPopup = UseItem,
        ShowUseRecoveryNotePopup = UseNotes,
    };

    private void UseItem(Item item, Action? closeOptions) => _ViewModel.RecoveryUseItemPopup.ActionArgs = new()
    {
        IsRecoveryStamina = _Linker.IsRecoveryStamina,
        IsShowDeficiency = _Linker.IsShowDeficiency,
        Item = item,
        OnRecovery = _Linker.OnRecovery,
        CloseRecoveryPopup = closeOptions,
        ShowConfirmPopupAction = Confirm,
        ShowRecoveryCompletePopup = ShowResult,
        ShowRecoveryFailurePopup = ShowFailure,
        ShowExpiredPopup = () => _ViewModel.ItemExpiredPopup.ActionArgs = new()
        {
            TitleLabel = "期限がすぎました",
            BodyLabel = "このアイテムの有効期限はすぎています。\nほかのものをえらんでください。",
            OnComplete = _ => ShowOptions(),
        },
    };

    private void UseNotes(MstVirtualStaminaRecoveries? stamina, MstVirtualSpRecoveries? sp, Action? closeOptions) => _ViewModel.RecoveryUseNotePopup.ActionArgs = new()
    {
        IsRecoveryStamina = _Linker.IsRecoveryStamina,
        IsShowDeficiency = _Linker.IsShowDeficiency,
        StaminaNotesData = stamina,
        SPNotesData = sp,
        OnRecovery = _Linker.OnRecovery,
        CloseRecoveryPopup = closeOptions,
        ShowConfirmPopupAction = Confirm,
        ShowRecoveryCompletePopup = ShowResult,
        ShowRecoveryFailurePopup = ShowFailure,
        OnNotesShopPopupCompleted = isBuy =>
        {
            _IsBuyNotes |= isBuy;
            // The options behind tell how many notes there are.
            if (isBuy && closeOptions is not null)
                ShowOptions();
            _Linker.OnNotesShopPopupCompleted?.Invoke(isBuy);
        },
    };

    private void Confirm(RecoveryConfirmPopupLinkerModel linker) => _ViewModel.RecoveryConfirmPopup.ActionArgs = linker;

    private void ShowResult(RecoveryCompletePopupLinkerModel linker)
    {
        linker.IsDeficiency = _Linker.IsShowDeficiency;
        (linker.DeficientStamina, linker.DeficientSpNum) = (_Linker.UseStamina * _Linker.ChallengeNum, _Linker.UseSp * _Linker.ChallengeNum);
        linker.ShowRecoveryPopup = ShowOptions;
        linker.OnComplete = _ =>
        {
            _Linker.OnComplete?.Invoke();
            _Linker.OnNotesShopPopupCompleted?.Invoke(_IsBuyNotes);
        };
        _ViewModel.RecoveryCompletePopup.ActionArgs = linker;
    }

    private void ShowFailure(Action? closeOptions) => _ViewModel.RecoveryFailurePopup.ActionArgs = new()
    {
        IsRecoveryStamina = _Linker.IsRecoveryStamina,
        CloseRecoveryPopup = closeOptions,
    };
}

/*
 * Runs the panel with which a player chooses how many items of one kind to use. The plus and minus
 * buttons change the chosen count in an item shared with the page, then call OnChange. The panel
 * doesn't redraw itself at that point: new numbers and button states appear when BulkUpdateAction
 * is called with the current level state.
 */
using Clubroom.Client.Screens.Profile;
using static Define.CardEnhance;

namespace Clubroom.Client.Screens.Cards;

public sealed class LevelUpItemControllerLinkerModel
{
    /// <summary>What the player has.</summary>
    public required Item LevelUpItem;

    /// <summary>What is chosen of it. The panel changes it, and tells the page.</summary>
    public required Item UseLevelUpItem;

    /// <summary>
    /// The state when the panel opens. Later ones come through BulkUpdateAction and aren't written
    /// back here.
    /// </summary>
    public required LevelUpState LevelUpState;
    public required Action OnChange;

    /// <summary>Set by the panel: shows what the page has chosen, and whether more can be added.</summary>
    public Action<LevelUpState>? BulkUpdateAction;
}

public sealed class LevelUpItemControllerViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string ItemNum = "", UseNum = "";
    public HoldButtonViewModel ButtonMinusImp = new(), ButtonPlusImp = new();
    public ViewState ButtonMinusImp_State, ButtonPlusImp_State;
    public ItemDetailPopupController ItemDetailPopup = new();
}

/// <summary>One kind of item that gives a card experience: how many are there, how many shall be used.</summary>
public sealed class LevelUpItemControllerController : Controller<LevelUpItemControllerViewModel, LevelUpItemControllerLinkerModel>
{
    private LevelUpItemControllerViewModel _ViewModel = null!;
    private LevelUpItemControllerLinkerModel _Linker = null!;
    private LevelUpState _State;

    /// <summary>
    /// The linker must not be null, although the signature allows it.
    /// </summary>
    protected override void _Action(LevelUpItemControllerViewModel viewModel, LevelUpItemControllerLinkerModel? linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker!);
        viewModel.ItemThumbnail = new(_Linker.LevelUpItem, showCount: false)
        {
            ThumRoot_Long = () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = _Linker.LevelUpItem },
        };
        viewModel.ButtonMinusImp = new() { HoldTapAction = () => Change(-1) };
        viewModel.ButtonPlusImp = new() { HoldTapAction = () => Change(1) };
        _Linker.BulkUpdateAction = Show;
        Show(_Linker.LevelUpState);
    }

    private void Change(int by)
    {
        var (held, chosen) = (_Linker.LevelUpItem.ItemNum, _Linker.UseLevelUpItem);
        // Tested here as well as in the button's state, so that adding stops at the stock or the
        // highest level however the call comes. Taking away stays possible there.
        if (by > 0 && !CanAdd)
            return;
        // With 0 chosen, minus is clamped back to 0; nothing has changed then, and the page isn't
        // told.
        var wanted = Math.Clamp(chosen.ItemNum + by, 0, held);
        if (wanted == chosen.ItemNum)
            return;
        chosen.ItemNum = wanted;
        _Linker.OnChange();
    }

    /// <summary>
    /// Either of the two flags forbids adding, even with items left.
    /// </summary>
    private bool CanAdd => _Linker.UseLevelUpItem.ItemNum < _Linker.LevelUpItem.ItemNum && (_State & (LevelUpState.LevelMax | LevelUpState.ProcLevelMax)) == 0;

    private void Show(LevelUpState state)
    {
        // Stored first, because CanAdd reads it for the plus button below.
        _State = state;
        // The stock is shown without what is chosen: 12 held and 5 chosen read as 7 and 5.
        var (held, chosen) = (_Linker.LevelUpItem.ItemNum, _Linker.UseLevelUpItem.ItemNum);
        (_ViewModel.ItemNum, _ViewModel.UseNum) = (Util.String.GetSeparatedNum(held - chosen), Util.String.GetSeparatedNum(chosen));
        _ViewModel.ButtonPlusImp_State = ViewStateUtil.IsEnable(CanAdd);
        _ViewModel.ButtonMinusImp_State = ViewStateUtil.IsEnable(chosen > 0);
    }
}

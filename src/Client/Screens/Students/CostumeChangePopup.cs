/*
 * Shows a student's costumes in a pager and reports which one the player has chosen. The
 * controller makes one panel for each costume: an owned one can be selected, a missing one opens
 * the explanation of how to get it. The selection lives in two fields that change together, the
 * costume's id for the result and the panel for the mark. Nothing is saved here; when the popup
 * closes, OnCompleteCostumeChange receives the button and the id.
 */
using Clubroom.Client.Screens.Events;

namespace Clubroom.Client.Screens.Students;

public sealed class CostumeChangePopupLinkerModel : PopupLinkerModelBase
{
    public int MstCharaId;

    /// <summary>What the student wears now.</summary>
    public int SelectedCostumeId;

    public CostumeData[] CostumeList = [];

    /// <summary>Given name and description of a costume that the player lacks, and whether an event gives it.</summary>
    public Action<string, string, bool>? ShowHowToObtainItPopup;

    public Action<CostumeChangePopupViewModel.PopupState, int>? OnCompleteCostumeChange;
}

public sealed class CostumeChangePopupViewModel : PopupViewModelBase
{
    public RvbPagerViewModel<CostumeCharaPanelViewModel> CostumeChangePager = new();
    public TapAction? PrevAllow, NextAllow;
    public ViewState PrevAllow_State = ViewState.Invisible, NextAllow_State = ViewState.Invisible;

    /// <summary>
    /// The number that the popup hands to OnComplete is cast to this enum, so the values must fit
    /// its buttons.
    /// </summary>
    public enum PopupState { Cancel = 0, Ok = 1 }
}

public sealed class CostumeCharaPanelViewModel : ViewModelBase
{
    public Asset? CharaStand_Image;
    public ViewState CharaStand_State;
    public string CostumeNameLabel = "";
    public ViewState SelectImage_State = ViewState.Invisible;
    public ViewState NonReleaseImage_State = ViewState.Invisible;
    public TapAction? TapButton;
}

/// <summary>Lets the player choose a student's costume; the one that is worn comes first.</summary>
public sealed class CostumeChangePopupController : PopupControllerBase<CostumeChangePopupViewModel, CostumeChangePopupLinkerModel>
{
    /// <summary>
    /// Panels on one page; used only to work out whether a further page exists.
    /// </summary>
    private const int MAX_PANEL_NUM = 5;

    private CostumeChangePopupViewModel _ViewModel = null!;
    private CostumeChangePopupLinkerModel _Linker = null!;
    private CostumeCharaPanelViewModel? _SelectHaveCharaPanel;
    private int _selectedCostumeId;

    protected override void _Action(CostumeChangePopupViewModel viewModel, CostumeChangePopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _selectedCostumeId, _SelectHaveCharaPanel) = (viewModel, args!, args!.SelectedCostumeId, null);
        // False sorts before true, so the worn costume comes first and the rest keep their order.
        // Owned may already call Select, so the fields above must be reset before this runs.
        viewModel.CostumeChangePager.List =
            [.. _Linker.CostumeList.OrderBy(costume => costume.MstCostumeId != _selectedCostumeId).Select(costume => costume.IsOpen ? Owned(costume) : Missing(costume))];
        viewModel.CostumeChangePager.InitPage = 0;
        viewModel.CostumeChangePager.OnChangePage = (page, _) => _UpdatePager(page);
        viewModel.PrevAllow = () => TurnPage(-1);
        viewModel.NextAllow = () => TurnPage(1);
        // Sets the arrows for the first page; it reads the length of List, which must be filled by
        // now.
        _UpdatePager(0);
        // The id is read when the popup closes, and it is passed on Cancel too, with the last
        // costume tapped. The receiver has to look at the state.
        _Linker.OnComplete = state => _Linker.OnCompleteCostumeChange?.Invoke((CostumeChangePopupViewModel.PopupState)state, _selectedCostumeId);
        _ShowPopup(viewModel, _Linker);
    }

    /// <summary>
    /// Has no bounds of its own; it relies on the arrows being hidden at both ends.
    /// </summary>
    private void TurnPage(int by) => _ViewModel.CostumeChangePager.ShowPage += by;

    private void _UpdatePager(int page)
    {
        _ViewModel.PrevAllow_State = ViewStateUtil.IsVisible(page > 0);
        // With 11 costumes, pages 0 and 1 show the arrow (5 < 11, 10 < 11) and page 2 does not.
        // With exactly 10, page 1 is the last, as 10 < 10 fails.
        _ViewModel.NextAllow_State = ViewStateUtil.IsVisible((page + 1) * MAX_PANEL_NUM < _ViewModel.CostumeChangePager.List!.Length);
    }

    private CostumeCharaPanelViewModel Owned(CostumeData costume)
    {
        var panel = new CostumeCharaPanelViewModel
        {
            CharaStand_Image = Rpath.CostumeBustUpChara(_Linker.MstCharaId, costume.MstCostumeId),
            CostumeNameLabel = Find(costume).name ?? "",
        };
        if (costume.MstCostumeId == _selectedCostumeId)
            Select(panel);
        panel.TapButton = () =>
        {
            _selectedCostumeId = costume.MstCostumeId;
            Select(panel);
        };
        return panel;
    }

    /// <summary>
    /// Leaves the selection alone. Its costume is looked up on tap, whereas an owned one is looked
    /// up while the list is built.
    /// </summary>
    private CostumeCharaPanelViewModel Missing(CostumeData costume) => new()
    {
        CharaStand_State = ViewState.Invisible,
        NonReleaseImage_State = ViewState.Normal,
        TapButton = () => _Linker.ShowHowToObtainItPopup?.Invoke(Find(costume).name ?? "", costume.ReleaseDescription, IsFromEvent(costume)),
    };

    /// <summary>
    /// True if the first of the student's cards that carries this costume is given by an event now;
    /// false if no card carries it.
    /// </summary>
    private bool IsFromEvent(CostumeData costume) =>
        Array.Find(MasterUtil.GetTable<MstCards>(), card => card.mstCharacterId == _Linker.MstCharaId && card.afterSdCostumeId == costume.MstCostumeId) is { } card
        && EventCards.IsGivenNow(card.id);

    /// <summary>
    /// Costume ids are matched together with the student. A missing row throws, for the panels
    /// can't do without a name.
    /// </summary>
    private MstCostumes Find(CostumeData costume) =>
        Array.Find(MasterUtil.GetTable<MstCostumes>(), mst => mst.characterId == _Linker.MstCharaId && mst.costumeId == costume.MstCostumeId)
        ?? throw new KeyNotFoundException($"マスタが取得できませんでした ---> {nameof(MstCostumes)}");

    private void Select(CostumeCharaPanelViewModel panel)
    {
        // The old mark goes before the new one is set, so tapping the selected panel again leaves
        // it marked.
        _SelectHaveCharaPanel?.SelectImage_State = ViewState.Invisible;
        _SelectHaveCharaPanel = panel;
        panel.SelectImage_State = ViewState.Normal;
    }
}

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
    public RvbScrollViewModel<CostumeCharaPanelViewModel> CostumeChangeScroll = new();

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
    private CostumeChangePopupLinkerModel _Linker = null!;
    private CostumeCharaPanelViewModel? _SelectHaveCharaPanel;
    private int _selectedCostumeId;

    protected override void _Action(CostumeChangePopupViewModel viewModel, CostumeChangePopupLinkerModel? args)
    {
        (_Linker, _selectedCostumeId, _SelectHaveCharaPanel) = (args!, args!.SelectedCostumeId, null);
        viewModel.CostumeChangeScroll.List =
            [.. _Linker.CostumeList.OrderBy(costume => costume.MstCostumeId != _selectedCostumeId).Select(costume => costume.IsOpen ? Owned(costume) : Missing(costume))];
        viewModel.CostumeChangeScroll.ScrollPositon = 0;
        _Linker.OnComplete = state => _Linker.OnCompleteCostumeChange?.Invoke((CostumeChangePopupViewModel.PopupState)state, _selectedCostumeId);
        _ShowPopup(viewModel, _Linker);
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
            _Input.Lock = false;
        };
        return panel;
    }

    private CostumeCharaPanelViewModel Missing(CostumeData costume) => new()
    {
        CharaStand_State = ViewState.Invisible,
        NonReleaseImage_State = ViewState.Normal,
        TapButton = () =>
        {
            _Linker.ShowHowToObtainItPopup?.Invoke(Find(costume).name ?? "", costume.ReleaseDescription, false);
            _Input.Lock = false;
        },
    };

    private MstCostumes Find(CostumeData costume) =>
        Array.Find(MasterUtil.GetTable<MstCostumes>(), mst => mst.characterId == _Linker.MstCharaId && mst.costumeId == costume.MstCostumeId)
        ?? throw new KeyNotFoundException($"マスタが取得できませんでした ---> {nameof(MstCostumes)}");

    private void Select(CostumeCharaPanelViewModel panel)
    {
        _SelectHaveCharaPanel?.SelectImage_State = ViewState.Invisible;
        _SelectHaveCharaPanel = panel;
        panel.SelectImage_State = ViewState.Normal;
    }
}

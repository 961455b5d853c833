/*
 * Browses the assets that a checked story uses, with one roll for the category and one for the
 * paths in it. Choosing a category refills the second roll, and choosing a path decides whether
 * the load button is enabled. The button hands the current _kind and _path to the load popup, and
 * cancel returns through the linker's callback.
 */
using Clubroom.Client.Story;

namespace Clubroom.Client.Screens.Debug;

public sealed class SupportDebugContentLinkerModel
{
    /// <summary>Knows what the story shows and plays.</summary>
    public SupportAdvBehaviour SupportAdvBehaviour = null!;

    /// <summary>What of it nobody has.</summary>
    public List<SupportAdvBehaviour.CommandData> NotFoundAssetList = [];

    public Action? OnDebugComplete;
}

public sealed class SupportDebugContentViewModel : ViewModelBase
{
    public RvbDrumrollViewModel<SupportPanelViewModel> AssetCategoryDrumroll = new(), AssetPathDrumroll = new();
    public string TotalCategoryFileNumLabel = "", TotalAssetFileNumLabel = "";
    public TapAction? AssetLoadButton, CancelButton;
    public ViewState AssetLoadButton_ViewState;
    public AssetLoadPopupContentController AssetLoadPopupContent = new();
}

/// <summary>Everything that a story shows and plays, by its kind; each can be looked at or heard.</summary>
public sealed class SupportDebugContentController : Controller<SupportDebugContentViewModel, SupportDebugContentLinkerModel>
{
    private SupportDebugContentViewModel _ViewModel = null!;
    private SupportDebugContentLinkerModel _Linker = null!;
    /// <summary>
    /// The current choice, read when the load button is tapped and not when it is bound.
    /// </summary>
    private string _kind = "", _path = "";

    protected override void _Action(SupportDebugContentViewModel viewModel, SupportDebugContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // The keys are copied to an array so that a column of the roll can serve as an index to
        // its category.
        var (kinds, roll) = (_Linker.SupportAdvBehaviour.CategoryList.Keys.ToArray(), viewModel.AssetCategoryDrumroll);
        roll.List = Array.ConvertAll(kinds, kind => new SupportPanelViewModel(kind));
        roll.OnChangeColumn = ShowKind;
        roll.InitColumn = 0;
        viewModel.TotalCategoryFileNumLabel = $"{_Linker.SupportAdvBehaviour.CommandList.Count}";
        viewModel.AssetLoadButton = () => viewModel.AssetLoadPopupContent.ActionArgs = new() { AssetCategory = _kind, AssetPath = _path };
        viewModel.CancelButton = () => _Linker.OnDebugComplete?.Invoke();
        // Fills the second roll at once, without waiting for the first to be moved.
        ShowKind(0);

        void ShowKind(int column)
        {
            SupportPanelViewModel.Choose(roll.List, column);
            _kind = kinds[column];
            ShowAssets(_Linker.SupportAdvBehaviour.CategoryList[_kind]);
        }
    }

    private void ShowAssets(List<SupportAdvBehaviour.CommandData> assets)
    {
        var roll = _ViewModel.AssetPathDrumroll;
        // The common folder is cut from the label only; _path keeps the full path, which loading
        // and the comparison with missing assets need.
        roll.List = [.. assets.Select(asset => new SupportPanelViewModel(asset.Path.Replace("Assets/GameResources/ja/", "")))];
        roll.OnChangeColumn = Choose;
        roll.InitColumn = 0;
        _ViewModel.TotalAssetFileNumLabel = $"{assets.Count}";
        // Disabled first, because an empty category chooses no path and would otherwise keep the
        // button state of the one before.
        _ViewModel.AssetLoadButton_ViewState = ViewState.Disable;
        if (assets.Count > 0)
            Choose(0);

        void Choose(int column)
        {
            SupportPanelViewModel.Choose(roll.List, column);
            _path = assets[column].Path;
            // A path on the missing list can be selected and read, but not loaded.
            _ViewModel.AssetLoadButton_ViewState = ViewStateUtil.IsEnable(!_Linker.NotFoundAssetList.Exists(missing => missing.Path == _path));
        }
    }
}

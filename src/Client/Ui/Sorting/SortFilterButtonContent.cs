using static Define.SortFilter;
using static Define.Thumbnail;

namespace Clubroom.Client.Ui.Sorting;

/// <summary>What a screen hands to the bar above its list.</summary>
public sealed class SortFilterButtonContentLinkerModel
{
    public ContentKeys ContensKey;

    /// <summary>Shows the list anew by the player's choice, and gives its thumbnails if it has any.</summary>
    public Func<SortFilterData, ThumbnailViewModelBase[]?>? SortAndFilter;

    /// <summary>The thumbnails that the list shows now.</summary>
    public ThumbnailViewModelBase[]? ThumbnailViewModelList;

    /// <summary>The list is another player's: turning it round is not remembered.</summary>
    public bool IsShowOtherUserInfo;
}

public sealed class SortFilterButtonContentViewModel : ViewModelBase
{
    public TapAction? ChangeViewButton;
    public ViewState ChangeViewButton_State;

    /// <summary>Names what stands under the thumbnails.</summary>
    public string DescriptionLabel = "";

    public TapAction? SortFilterButton;
    public string SortLabel = "", FilterLabel = "";
    public ViewState SortLabel_State, Slash_State, FilterLabel_State;

    /// <summary>An attribute's mark takes the place of the common icon.</summary>
    public ViewState SortIcon_State, RhythmIcon_State, MelodyIcon_State, HarmonyIcon_State;

    public TapAction? OrderButton;
    public ViewState OrderButton_State, AscendingLabel_State, DescendingLabel_State;

    public SortFilterPopupController SortFilterPopup = new();
}

/// <summary>
/// The bar above a list: tells how it is sorted and whether it leaves anything out, turns it round, opens the popup for all
/// of that, and changes what stands under its thumbnails.
/// </summary>
public sealed class SortFilterButtonContentController : Controller<SortFilterButtonContentViewModel, SortFilterButtonContentLinkerModel>
{
    private SortFilterButtonContentViewModel _ViewModel = null!;
    private SortFilterButtonContentLinkerModel _Linker = null!;
    private SortFilterDefine _define = null!;
    private SortFilterData _data = null!;
    private ThumbnailViewModelBase[] _thumbnails = [];

    /// <summary>Lasts as long as the bar: a list that is built anew keeps what the player has chosen to see.</summary>
    private Under _CurrentThumView;

    protected override void _Action(SortFilterButtonContentViewModel viewModel, SortFilterButtonContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        (_define, _data) = (SortFilterDefine.Get(args!.ContensKey), SortFilterUtil.LoadSortFilterData(args.ContensKey));
        _thumbnails = args.ThumbnailViewModelList ?? [];
        if (_CurrentThumView == Under.None)
            _CurrentThumView = GetThumUnderType(_data.SortType);

        viewModel.SortFilterButton = OpenPopup;
        viewModel.OrderButton = TurnOrder;
        viewModel.ChangeViewButton = ChangeView;
        ShowOffer();
        ShowChoice();
        ShowUnder();
    }

    private void ShowOffer()
    {
        var (sorts, filters) = (_define.SortTypes != SortTypes.None, _define.FilterTypes != FilterTypes.None);
        _ViewModel.SortLabel_State = _ViewModel.OrderButton_State = ViewStateUtil.IsVisible(sorts);
        _ViewModel.FilterLabel_State = ViewStateUtil.IsVisible(filters || !sorts);
        _ViewModel.Slash_State = ViewStateUtil.IsVisible(sorts && filters);
        _ViewModel.ChangeViewButton_State = ViewStateUtil.IsVisible(_define.ThumViews != ThumViewFlags.None && _Linker.ThumbnailViewModelList is not null);
    }

    private void ShowChoice()
    {
        _ViewModel.SortLabel = GetSortName(_data.SortType);
        _ViewModel.FilterLabel = GetFilterName(_data.IsEnableFilter);
        _ViewModel.SortIcon_State = ViewStateUtil.IsVisible(_data.SortType is not (SortTypes.Rhythm or SortTypes.Melody or SortTypes.Harmony));
        _ViewModel.RhythmIcon_State = ViewStateUtil.IsVisible(_data.SortType == SortTypes.Rhythm);
        _ViewModel.MelodyIcon_State = ViewStateUtil.IsVisible(_data.SortType == SortTypes.Melody);
        _ViewModel.HarmonyIcon_State = ViewStateUtil.IsVisible(_data.SortType == SortTypes.Harmony);
        _ViewModel.AscendingLabel_State = ViewStateUtil.IsVisible(_data.Order == Order.Ascending);
        _ViewModel.DescendingLabel_State = ViewStateUtil.IsVisible(_data.Order == Order.Descending);
    }

    private void ShowUnder()
    {
        _ViewModel.DescriptionLabel = GetUnderName(_CurrentThumView);
        if (_ViewModel.ChangeViewButton_State != ViewState.Normal)
            return;
        foreach (var thumbnail in _thumbnails)
            thumbnail.ChangeCardUnder(_CurrentThumView);
    }

    private void Apply()
    {
        _thumbnails = _Linker.SortAndFilter?.Invoke(_data) ?? [];
        ShowChoice();
        ShowUnder();
    }

    private void OpenPopup() => _ViewModel.SortFilterPopup.ActionArgs = new()
    {
        ContensKey = _Linker.ContensKey,
        SortAndFilter = data =>
        {
            _data = data;
            _CurrentThumView = GetThumUnderType(data.SortType);
            Apply();
        },
    };

    private void TurnOrder()
    {
        _data.Order = _data.Order == Order.Ascending ? Order.Descending : Order.Ascending;
        if (!_Linker.IsShowOtherUserInfo)
            SortFilterUtil.SaveSortFilterData(_Linker.ContensKey, _data);
        Apply();
    }

    /// <summary>Goes on to the next value that the list offers, from the last to the first.</summary>
    private void ChangeView()
    {
        var offered = Enumerable.Range((int)Under.CardLevel, (int)Under.SkillLevel).Where(under => ((int)_define.ThumViews & (1 << under)) != 0).ToList();
        _CurrentThumView = (Under)offered.Find(under => under > (int)_CurrentThumView);
        if (_CurrentThumView == Under.None)
            _CurrentThumView = (Under)offered.FirstOrDefault();
        ShowUnder();
    }
}

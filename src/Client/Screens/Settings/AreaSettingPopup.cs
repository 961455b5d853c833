/*
 * Runs the popup in which the player picks an area, in two steps: a region button opens the list
 * of its prefectures, and a prefecture reports its id and closes the popup. The table Regions
 * drives the setup of the map, and fields of the view model are reached by names built from it.
 * Choosing goes through OpenList, Choose and CloseList, where the closing animation has to
 * complete before the popup itself closes. The caller supplies the areas and the current id
 * through the linker, and gets back an action that closes the list.
 */
using Clubroom.Protocol.Rules;

namespace Clubroom.Client.Screens.Settings;

public sealed class AreaSettingPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>All areas; without them nothing is shown.</summary>
    public MstObservatories[]? MstObservatorieses;

    /// <summary>Where the player lives by now.</summary>
    public int AreaId;

    /// <summary>
    /// Called with the areaId of the chosen prefecture before the closing animation starts; without
    /// it the choice only closes the popup.
    /// </summary>
    public Action<int>? SelectAreaId;

    /// <summary>Set by the popup: puts its list of prefectures away, if it is open.</summary>
    public Action? CloseAreaListContents;
}

public sealed class AreaSettingPopupViewModel : PopupViewModelBase
{
    public TapAction? HokkaidoTohokuButton, KantoButton, ChubuButton, KinkiButton, ChugokuShikokuButton, KyushuOkinawaButton;
    public TapAction? ReturnAreaSettingButton;
    public RvbScrollViewModel<PrefectureButtonPanelViewModel> PrefectureButtonScroll = new();
    public ViewState PrefectureList_State;
    public AnimModel? AreaListAnimation_AnimModel;

    // Of each region, by its number: its land in the colours of the season, the season's mark, and what shows that it is chosen.
    public Asset? Land1, Land2, Land3, Land4, Land5, Land6;
    /// <summary>
    /// The digits of these fields and of Land and Rim are the numbers of AreaGroupId. The
    /// controller builds the names from them, so a renamed field fails only at run time.
    /// </summary>
    public Asset? Mark1, Mark2, Mark3, Mark4, Mark5, Mark6;
    public ViewState Rim1, Rim2, Rim3, Rim4, Rim5, Rim6;

    public string RegionLabel = "";
    public Asset? Scenery;
    public string SceneryLabel = "", SeasonLabel = "";
}

public sealed class PrefectureButtonPanelViewModel : ViewModelBase
{
    public TapAction? PrefectureButton;
    public ViewState PrefectureButton_State, Chosen = ViewState.Invisible;
    public string PrefectureDefaultLabel = "", PrefectureDisableLabel = "";
}

/// <summary>Lets players choose where they live: first the region, on a map of the seasons, then the prefecture.</summary>
public sealed class AreaSettingPopupController : PopupControllerBase<AreaSettingPopupViewModel, AreaSettingPopupLinkerModel>
{
    /// <summary>Plays backwards, from the end at which the list is gone.</summary>
    private const string ListIn = "AreaListPopupInEffect";

    /// <summary>
    /// Played by CloseList; its completion hides the list and runs whatever was to follow.
    /// </summary>
    private const string ListOut = "AreaListPopupInEffectEnd";

    /// <summary>
    /// Ties each region to its label and to the name of its button field. The order does not
    /// matter, since the table is either walked as a whole or searched by region.
    /// </summary>
    private static readonly (AreaGroupId Region, string Name, string Button)[] Regions =
    [
        (AreaGroupId.HokkaidoTohoku, "北海道・東北", nameof(AreaSettingPopupViewModel.HokkaidoTohokuButton)),
        (AreaGroupId.Kanto, "関東", nameof(AreaSettingPopupViewModel.KantoButton)),
        (AreaGroupId.Chubu, "中部", nameof(AreaSettingPopupViewModel.ChubuButton)),
        (AreaGroupId.Kinki, "近畿", nameof(AreaSettingPopupViewModel.KinkiButton)),
        (AreaGroupId.ChugokuShikoku, "中国・四国", nameof(AreaSettingPopupViewModel.ChugokuShikokuButton)),
        (AreaGroupId.KyushyuOkinawa, "九州・沖縄", nameof(AreaSettingPopupViewModel.KyushuOkinawaButton)),
    ];

    private AreaSettingPopupViewModel _ViewModel = null!;
    private AreaSettingPopupLinkerModel _Linker = null!;
    /// <summary>
    /// Cleared when closing begins, not when the animation ends, so CloseAreaListContents does
    /// nothing while the list is already on its way out.
    /// </summary>
    private bool _isListOpen;

    /// <summary>
    /// args must not be null, as its members are used at once. CloseAreaListContents is set before
    /// the check for missing areas, so the caller can call it even when the popup was not shown.
    /// </summary>
    protected override void _Action(AreaSettingPopupViewModel viewModel, AreaSettingPopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _isListOpen) = (viewModel, args!, false);
        _Linker.CloseAreaListContents = () =>
        {
            if (_isListOpen)
                CloseList(null);
        };
        if (_Linker.MstObservatorieses is null)
            return;

        foreach (var (region, _, button) in Regions)
        {
            viewModel[button] = (TapAction)(() => OpenList(region));
            var season = Seasons.At(Util.Date.FixedTime, region);
            // Region 2 writes Land2 and Mark2. The land depends on region and season, the mark on
            // the season alone, so regions in the same season share a mark.
            viewModel[$"Land{(int)region}"] = (Asset)Rpath.AreaLand((int)region, (int)season);
            viewModel[$"Mark{(int)region}"] = (Asset)Rpath.AreaSeason((int)season);
        }
        viewModel.ReturnAreaSettingButton = () => CloseList(null);
        viewModel.PrefectureList_State = ViewState.Invisible;
        ShowRegion(Seasons.RegionOf(_Linker.AreaId));
        _ShowPopup(viewModel, args);
    }

    /// <summary>Marks a region on the map, and shows what its season looks like.</summary>
    private void ShowRegion(AreaGroupId shown)
    {
        // Sets the rim of every region, not just the new one, so the region marked before loses
        // its mark.
        foreach (var (region, _, _) in Regions)
            _ViewModel[$"Rim{(int)region}"] = ViewStateUtil.IsVisible(region == shown);
        var season = Seasons.At(Util.Date.FixedTime, shown);
        // The region has to be in Regions: for any other, Find gives an empty tuple whose Name is
        // null.
        _ViewModel.RegionLabel = Array.Find(Regions, region => region.Region == shown).Name;
        _ViewModel.Scenery = Rpath.AreaWindow((int)season);
        // The season comes from the date and the region together, so the scenery can change from
        // one region to the next on the same day. The last case takes every season not named above
        // it.
        _ViewModel.SceneryLabel = season switch
        {
            Season.Spring => "まどの外、さいてるよ！",
            Season.Summer => "海が、きらきらしてます！",
            Season.Autumn => "葉っぱ、赤くなってきた！",
            _ => "窓の外、雪です！",
        };
        _ViewModel.SeasonLabel = shown switch
        {
            AreaGroupId.HokkaidoTohoku => "春と夏は3週間おそく、\n秋と冬は3週間早い",
            AreaGroupId.KyushyuOkinawa => "春と夏は2週間早く、\n秋と冬は2週間おそい",
            _ => "季節は、こよみのとおり",
        };
    }

    private void OpenList(AreaGroupId region)
    {
        _isListOpen = true;
        ShowRegion(region);
        // Button and Chosen are opposites: the player's own prefecture gets the mark in place of
        // the button, the others the button. In a region where the player does not live, all get
        // buttons.
        _ViewModel.PrefectureButtonScroll.List =
        [
            .. _Linker.MstObservatorieses!.Where(area => area.areaGroupId == (int)region).Select(area => new PrefectureButtonPanelViewModel
            {
                PrefectureDefaultLabel = area.prefecture ?? "",
                PrefectureDisableLabel = area.prefecture ?? "",
                PrefectureButton_State = ViewStateUtil.IsVisible(area.areaId != _Linker.AreaId),
                Chosen = ViewStateUtil.IsVisible(area.areaId == _Linker.AreaId),
                PrefectureButton = () => Choose(area.areaId),
            }),
        ];
        // The list becomes visible before its animation starts, as CloseList left it invisible.
        _ViewModel.PrefectureList_State = ViewState.Normal;
        _ViewModel.AreaListAnimation_AnimModel = new AnimModel().Add(ListIn, timeScale: -1).HoldTap();
    }

    /// <summary>
    /// Reports the choice first and closes the popup only once the list is gone. The linker's
    /// AreaId is not changed here, so taking over the new id is up to SelectAreaId.
    /// </summary>
    private void Choose(int areaId)
    {
        _Linker.SelectAreaId?.Invoke(areaId);
        CloseList(() => _ClosePopup(_ViewModel));
    }

    /// <summary>
    /// Runs then after the animation, once the list is invisible. The return button and
    /// CloseAreaListContents pass null, which leaves the popup open on the map.
    /// </summary>
    private void CloseList(Action? then)
    {
        _isListOpen = false;
        _ViewModel.AreaListAnimation_AnimModel = new AnimModel().Add(ListOut).OnComplete(() =>
        {
            _ViewModel.PrefectureList_State = ViewState.Invisible;
            then?.Invoke();
        });
    }
}

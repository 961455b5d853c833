/*
 * Drives two popups around an event's ranking: one to choose a zone of ranks, one to show the
 * final result with its prizes. Each controller fills its view model from the linker model and
 * then shows the popup. The zone popup writes the choice back into its linker model, where the
 * opener finds it; the result popup only displays.
 */
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Events;

public sealed class RankingZoneSelectPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The zone that is chosen, before and afterwards.</summary>
    public int SelectIndex;

    /// <summary>The first rank of each.</summary>
    public int[] ZoneList = [];
}

public sealed class RankingZoneSelectPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<RankingZonePanelViewModel> ToggleScroll = new();
    public ViewState OkButton_State;
}

public sealed class RankingZonePanelViewModel : ViewModelBase
{
    public RvbToggleViewModel ToggleButtonSquare = new();
    public string OnLabel = "", OffLabel = "";
}

/// <summary>Lets the player choose a part of the ranking; exactly one is chosen at any time.</summary>
public sealed class RankingZoneSelectPopupController : PopupControllerBase<RankingZoneSelectPopupViewModel, RankingZoneSelectPopupLinkerModel>
{
    protected override void _Action(RankingZoneSelectPopupViewModel viewModel, RankingZoneSelectPopupLinkerModel? args)
    {
        // Without zones there is nothing to confirm, so OK is disabled.
        viewModel.OkButton_State = ViewStateUtil.IsEnable(args!.ZoneList.Length > 0);
        // Choose reads this variable and the lambdas below refer to Choose, so it needs a value
        // before they are created. The finished array then takes its place.
        RankingZonePanelViewModel[] panels = [];
        viewModel.ToggleScroll.List = panels = [.. args.ZoneList.Select((rank, index) =>
        {
            var text = LocalizeUtil.GetUIFormatText("[@#イベントランキング一覧_帯域設定ＰＵ_順位ボタン]", [Util.String.GetSeparatedNum(rank)]);
            return new RankingZonePanelViewModel
            {
                OnLabel = text,
                OffLabel = text,
                ToggleButtonSquare = new() { IsOn = index == args.SelectIndex, OnValueChangeWithAfterState = isOn => Choose(index, isOn) },
            };
        })];
        _ShowPopup(viewModel, args);

        // Returns the state that the toggle has after the tap. With zone 1 chosen, a tap on zone 3
        // switches panel 1 off, stores 3 and returns true.
        bool Choose(int index, bool isOn)
        {
            // The chosen zone answers true even when it is being switched off, which keeps one
            // zone chosen. Another zone that goes off just answers false.
            if (index == args.SelectIndex || !isOn)
                return index == args.SelectIndex;
            // Has to run before SelectIndex changes, as it still points to the previous zone here;
            // it must be a valid index into the zones.
            panels[args.SelectIndex].ToggleButtonSquare.IsOn = false;
            // Takes effect at the tap and doesn't wait for OK.
            args.SelectIndex = index;
            return true;
        }
    }
}

public sealed class RankingResultPopupLinkerModel : PopupLinkerModelBase
{
    public MypageRankingResult ApiData = new();
}

public sealed class RankingResultPopupViewModel : PopupViewModelBase
{
    public string ResultRankLabel = "";
    public ViewState ResultRankGroup_State;
    public ViewState Gold, Silver, Bronze, Participation;
    public ViewState PrizeContent_State, NoPrizeLabel_State;
    public RvbScrollViewModel<ThumbnailViewModelBase> PrizeListScroll = new();
    public ItemDetailDirectorController ItemDetailPopup = new();
}

/// <summary>Tells how an event has ended for the player, and what that brings.</summary>
public sealed class RankingResultPopupController : PopupControllerBase<RankingResultPopupViewModel, RankingResultPopupLinkerModel>
{
    protected override void _Action(RankingResultPopupViewModel viewModel, RankingResultPopupLinkerModel? args)
    {
        var result = args!.ApiData;
        // The ranks are those of the event's top page: 3, 2, 1, and 99 for taking part. Any other
        // value shows no medal.
        viewModel.Gold = ViewStateUtil.IsVisible(result.MedalRank == 3);
        viewModel.Silver = ViewStateUtil.IsVisible(result.MedalRank == 2);
        viewModel.Bronze = ViewStateUtil.IsVisible(result.MedalRank == 1);
        viewModel.Participation = ViewStateUtil.IsVisible(result.MedalRank == 99);
        // A place counts only with gold and above 0; the label below is filled anyway and hidden
        // by this state.
        viewModel.ResultRankGroup_State = ViewStateUtil.IsVisible(result is { MedalRank: 3, Ranking: > 0 });
        viewModel.ResultRankLabel = Util.String.GetSeparatedNum(result.Ranking);
        viewModel.PrizeContent_State = ViewStateUtil.IsVisible(result.RewardList.Length > 0);
        viewModel.NoPrizeLabel_State = ViewStateUtil.IsVisible(result.RewardList.Length == 0);
        viewModel.PrizeListScroll.List = [.. result.RewardList.Select(item => new ThumbnailViewModelBase(item, showCount: true)
        {
            ThumRoot_Long = () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = item },
        })];
        _ShowPopup(viewModel, args);
    }
}

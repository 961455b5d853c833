/*
 * Holds the values that a panel of ranking prizes displays, with a larger variant that inherits
 * the first ten slots and adds five more.
 */
namespace Clubroom.Client.Screens.Events;

/// <summary>What a place in an event's ranking brings: up to ten prizes.</summary>
public class RankPrizePanelViewModel : ViewModelBase
{
    public string MinRankLabel = "", MaxRankLabel = "", BorderPointLabel = "";
    public ViewState RankLabels_State, Border_State, NeedPoint_State;
    public ViewState RankBannersBronze_State, RankBannersSilver_State, RankBannersGold_State, RankBannersParticipation_State;
    public ViewState BorderPoint_State, AggregatingLabel_State;

    /// <summary>
    /// The slots are separate fields and not a list, so code that fills a panel addresses each
    /// prize by its number and sets the thumbnail together with its state.
    /// </summary>
    public ThumbnailViewModelBase Prize01Thumbnail = new(), Prize02Thumbnail = new(), Prize03Thumbnail = new(), Prize04Thumbnail = new(), Prize05Thumbnail = new();
    public ThumbnailViewModelBase Prize06Thumbnail = new(), Prize07Thumbnail = new(), Prize08Thumbnail = new(), Prize09Thumbnail = new(), Prize10Thumbnail = new();
    public ViewState Prize01Thumbnail_State, Prize02Thumbnail_State, Prize03Thumbnail_State, Prize04Thumbnail_State, Prize05Thumbnail_State;
    public ViewState Prize06Thumbnail_State, Prize07Thumbnail_State, Prize08Thumbnail_State, Prize09Thumbnail_State, Prize10Thumbnail_State;
}

/// <summary>The same for places that bring up to fifteen.</summary>
public sealed class RankPrizePanelOverTenViewModel : RankPrizePanelViewModel
{
    /// <summary>
    /// These continue the numbering of the base class: twelve prizes take its ten slots plus
    /// Prize11 and Prize12.
    /// </summary>
    public ThumbnailViewModelBase Prize11Thumbnail = new(), Prize12Thumbnail = new(), Prize13Thumbnail = new(), Prize14Thumbnail = new(), Prize15Thumbnail = new();
    public ViewState Prize11Thumbnail_State, Prize12Thumbnail_State, Prize13Thumbnail_State, Prize14Thumbnail_State, Prize15Thumbnail_State;
}

namespace Clubroom.Client.Screens.Stages;

/// <summary>A practice stage on the map: its name, who practises there, and whether they have something to tell.</summary>
public sealed class StageMapPanelViewModel : StateByChangeCanvasViewModelBase
{
    public Asset? Character01, Character02, Character03;
    public ViewState Character01_State, Character02_State, Character03_State;
    public ViewState MiniTalkIcon01_State, MiniTalkIcon02_State, MiniTalkIcon03_State;
    public ViewState NextMiniTalkIcon01_State, NextMiniTalkIcon02_State, NextMiniTalkIcon03_State;
    public string NotActiveTitleLabel = "", ActiveTitleLabel = "";
    public ViewState NotActiveIcon01, NotActiveIcon02, NotActiveIcon03;
    public ViewState ActiveIcon01, ActiveIcon02, ActiveIcon03;
    public TapAction? PanelButton;
    public ViewState LockPanel_State;
    [Optional] public ViewState NewIcon = ViewState.Invisible;
    public AnimModel? AnimationSet;
}

/// <summary>The concert at the end of a chapter's road, or an event's small one with its tickets or its time.</summary>
public sealed class StageMapConcertPanelViewModel : StateByChangeCanvasViewModelBase
{
    [Optional] public Asset? ConcertThumbnail, ConcertIcon;
    [Optional] public ViewState LockPanel_State;
    public TapAction? PanelButton;
    public ViewState PanelButton_State;
    public AnimModel? AnimationSet;
    public string NotActiveTitleLabel = "", ActiveTitleLabel = "";
    public ViewState NotActiveIcon01, NotActiveIcon02, NotActiveIcon03, NotActiveConcertIcon;
    public ViewState ActiveIcon01, ActiveIcon02, ActiveIcon03, ActiveConcertIcon;
    [Optional] public ViewState NotActiveTicketConcertIcon, ActiveTicketConcertIcon, ActiveRemaindTime_State, TicketContentList_State;
    public string RemaindTimeLabel = "";
    public string TicketNumLabel01 = "", TicketNumLabel02 = "", TicketNumLabel03 = "";
}

/// <summary>An event's great concert: how many places open before it does and what opens it, then how eager everybody is. The plays left stand on its panel in the drum roll.</summary>
public sealed class StageMapSpConcertPanelViewModel : StateByChangeCanvasViewModelBase
{
    public string NotActiveTitleLabel = "", ActiveTitleLabel = "";
    public TapAction? PanelButton;
    public ViewState PanelButton_State;
    public AnimModel? AnimationSet;
    public ViewState NotActiveIcon00, NotActiveIcon01, NotActiveIcon02, NotActiveIcon03, NotActiveConcertIcon;
    public ViewState ActiveIcon00, ActiveIcon01, ActiveIcon02, ActiveIcon03, ActiveConcertIcon;
    public ViewState ActiveRemaindTime_State;
    public string RemaindTimeLabel = "";
    public ViewState Calender_State, After_State;
    public string CountLabelBefore = "", CountLabelAfter = "";
    public ViewState MotivationContent_State;
    public Asset? MotivationIcon;
    public string MotivationExpLabel = "";
    public RvbMeterViewModel MotivationExpMeter = new();
    public TapAction? ButtonMotivationInfo;
    public ViewState ReleaseTextContent_State;
    public string ReleaseTextLabel = "";
    public ViewState ElementLotteryAnimation_State;
    public ElementLotteryAnimationViewModel ElementLotteryAnimation = new();
    public AnimModel? MotivationAnimationSet;
}

/// <summary>The map of a chapter or an event, with up to seven practices and two concerts along its road.</summary>
public sealed class StageMapAreaViewModel : ViewModelBase
{
    public StageMapPanelViewModel StageMapPanel01 = new(), StageMapPanel02 = new(), StageMapPanel03 = new(), StageMapPanel04 = new();
    public StageMapPanelViewModel StageMapPanel05 = new(), StageMapPanel06 = new();
    [Optional] public StageMapPanelViewModel StageMapPanel07 = new();
    public ViewState StageMapPanel01_State, StageMapPanel02_State, StageMapPanel03_State, StageMapPanel04_State;
    public ViewState StageMapPanel05_State, StageMapPanel06_State;
    [Optional] public ViewState StageMapPanel07_State;
    public StageMapConcertPanelViewModel StageMapConcertPanel = new();
    public ViewState StageMapConcertPanel_State;
    [Optional] public StageMapSpConcertPanelViewModel StageMapSpConcertPanel = new();
    [Optional] public ViewState StageMapSpConcertPanel_State;
}

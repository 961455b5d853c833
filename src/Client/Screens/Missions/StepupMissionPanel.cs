using static Define.StepupMission;

namespace Clubroom.Client.Screens.Missions;

/// <summary>A mission as the server tells of it, with its record and its panel.</summary>
public sealed class StepupMissionDetailCombine
{
    public StepupMissionDetailCombine(StepupMissionMissionData mission, MstStepupMissionDetails[] details)
    {
        MissionData = mission;
        MstMissionDetail = MasterUtil.First(details, detail => detail.id == mission.MstMissionDetailId);
        ViewModel = new(this);
    }

    public StepupMissionMissionData MissionData { get; }

    public MstStepupMissionDetails MstMissionDetail { get; }

    public StepupMissionPanelViewModel ViewModel { get; }

    public Item Reward => Item.Create(MstMissionDetail.itemId, MstMissionDetail.itemType, MstMissionDetail.itemNum);

    /// <summary>The reward was received on this visit.</summary>
    public bool IsGetReward => MissionData.RewardItem is { ItemType: not 0 };
}

/// <summary>A mission of a page. Whatever was reached since the last visit is stamped before the player's eyes.</summary>
public sealed class StepupMissionPanelViewModel : ViewModelBase
{
    public AnimModel? AnimModel;

    /// <summary>The object that shows the panel just now; pages share their objects.</summary>
    public SceneObject? MissionPanel;

    public string MissionName = "", Description = "";
    public RvbMeterViewModel ProgressMeter = new();
    public string ProgressCurrent = "", ProgressMax = "";
    public ThumbnailViewModelBase ItemThum = new();

    public StepupMissionPanelViewModel()
    {
    }

    public StepupMissionPanelViewModel(StepupMissionDetailCombine data)
    {
        var mission = data.MissionData;
        Data = data;
        (MissionName, Description) = (data.MstMissionDetail.title ?? "", data.MstMissionDetail.text ?? "");
        ProgressMeter = new() { Size = [0, mission.ProgressMax], InitValue = mission.Progress };
        (ProgressCurrent, ProgressMax) = ($"{mission.Progress}", $"{mission.ProgressMax}");
        PanelAnim = StepupMissionPanelAnimBase.CreatePanelAnim((PanelStatus)mission.Status);
        AnimModel = PanelAnim.GetInitAnim(this);
        IsPanelInit = (PanelStatus)mission.Status is not PanelStatus.Get;
    }

    /// <summary>None for a place on the page without a mission.</summary>
    public StepupMissionDetailCombine? Data { get; }

    public StepupMissionPanelAnimBase? PanelAnim { get; }

    /// <summary>The panel has shown how its mission stands in the end.</summary>
    public bool IsPanelInit { get; private set; }

    public void ShowGetAnim(Action? onComplete) => AnimModel = PanelAnim?.GetAfterShowSceneAnim(() =>
    {
        onComplete?.Invoke();
        IsPanelInit = true;
    });

    public void ShowStatePanel() => AnimModel = PanelAnim?.GetStatePanelAnim(this);
}

/// <summary>Puts a panel that the pager has given to another mission straight into the state of that one.</summary>
public sealed class StepupMissionPanelView : ViewBase<StepupMissionPanelViewModel>
{
    private StepupMissionDetailCombine? _Data;

    protected override void _OnValueChange()
    {
        _Mono.Owner.Active = _ViewModel!.Data is not null;
        if (_ViewModel.Data is not { } data || data == _Data || !_ViewModel.IsPanelInit)
            return;
        _ViewModel.ShowStatePanel();
        _Data = data;
        ViewMono.RefreshAll();
    }
}

/// <summary>How a panel shows the state of its mission: when it is made, once the screen stands, and when it is shown again.</summary>
public abstract class StepupMissionPanelAnimBase
{
    protected const string
        DEFAULT_ANIM = "stepup_mission_panel_init", GET_ANIM = "stepup_mission_panel_clear", GET_INIT_ANIM = "stepup_mission_panel_clear_init",
        GETED_ANIM = "stepup_mission_panel_cleared";

    public static StepupMissionPanelAnimBase CreatePanelAnim(PanelStatus status) => status switch
    {
        PanelStatus.None => new StepupMissionDefaultAnim(),
        PanelStatus.Get => new StepupMissionGetAnim(),
        PanelStatus.Geted => new StepupMissionGetedAnim(),
        _ => throw new InvalidOperationException($"Undefined type ---> {status}"),
    };

    public abstract AnimModel GetInitAnim(StepupMissionPanelViewModel viewModel);

    public abstract AnimModel GetAfterShowSceneAnim(Action onComplete);

    public abstract AnimModel GetStatePanelAnim(StepupMissionPanelViewModel viewModel);
}

/// <summary>Still to be done.</summary>
public sealed class StepupMissionDefaultAnim : StepupMissionPanelAnimBase
{
    public override AnimModel GetInitAnim(StepupMissionPanelViewModel viewModel) => new AnimModel().Add(DEFAULT_ANIM);

    public override AnimModel GetAfterShowSceneAnim(Action onComplete) => new AnimModel().Add(DEFAULT_ANIM).OnComplete(onComplete);

    public override AnimModel GetStatePanelAnim(StepupMissionPanelViewModel viewModel) => new AnimModel().Add(DEFAULT_ANIM);
}

/// <summary>Reached since the last visit.</summary>
public sealed class StepupMissionGetAnim : StepupMissionPanelAnimBase
{
    public override AnimModel GetInitAnim(StepupMissionPanelViewModel viewModel) => new AnimModel().Add(DEFAULT_ANIM);

    public override AnimModel GetAfterShowSceneAnim(Action onComplete) => new AnimModel().Add(GET_ANIM).OnComplete(onComplete);

    public override AnimModel GetStatePanelAnim(StepupMissionPanelViewModel viewModel) => new AnimModel().Add(GET_INIT_ANIM);
}

/// <summary>Reached some time ago.</summary>
public sealed class StepupMissionGetedAnim : StepupMissionPanelAnimBase
{
    public override AnimModel GetInitAnim(StepupMissionPanelViewModel viewModel) => new AnimModel().Add(GETED_ANIM, onStart: () => _IsStartAnim(viewModel));

    public override AnimModel GetAfterShowSceneAnim(Action onComplete) => new AnimModel().Add(GETED_ANIM).OnComplete(onComplete);

    public override AnimModel GetStatePanelAnim(StepupMissionPanelViewModel viewModel) => new AnimModel().Add(GETED_ANIM, onStart: () => _IsStartAnim(viewModel));

    /// <summary>By now the panel's object may show another mission.</summary>
    private static bool _IsStartAnim(StepupMissionPanelViewModel viewModel) =>
        viewModel.MissionPanel?.GetAbove<ViewMono>()?.View?.Model is StepupMissionPanelViewModel { Data.MissionData.Status: (int)PanelStatus.Geted };
}

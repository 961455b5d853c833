using Clubroom.Client.Media.Students;
using Clubroom.Client.Net;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Ui.Popups;
using RvAppBase;

namespace Clubroom.Client.Screens.Missions;

public sealed class MissionLinkerModel : MainContentLinkerBase
{
    /// <summary>The list that is shown first.</summary>
    public MissionTab ShowTab = MissionTab.Daily;

    /// <summary>Where the way back leads; none for the home.</summary>
    public Action? BackAction;

    /// <summary>Who stands beside the missions; 0 for anybody.</summary>
    public int CharacterId;

    public MissionContents? ApiData;
}

public sealed class MissionViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public StandCharaViewModel StandChara = new();
    public CharaLabelViewModel CharaSerif = new();
    public SoundViewModel Sound = new();
    public MissionScrollContentController ScrollContent = new();
    public ReceiveRewardController ReceiveRewardPopup = new();
    public DefaultPopupContoroller NoticePopup = new();
}

/// <summary>What the player is asked to do, today, this week and always, with a student who cheers.</summary>
/// <remarks>Events add what restores their challenges to the rewards.</remarks>
public sealed class MissionController : MainContentControllerBase<MissionViewModel, MissionLinkerModel>
{
    private const string ANIM_NAME = "mission_fade_in_out";
    private const int BGM_ID = 2, Room = 1, Greeting = 2;

    private MissionViewModel _ViewModel = null!;
    private MissionLinkerModel _Linker = null!;

    protected override void _OnBeforeActionApi(MissionLinkerModel linker, Action onComplete)
    {
        if (linker.CharacterId < 1)
            linker.CharacterId = Util.Character.GetRandomCharaId();
        _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.BackGround(Room) });
        SrvnTask.Start(
        [
            done => linker.Preload([Rpath.StandChara(linker.CharacterId, 1)], done),
            done => _Api(new MissionGet(), (answer, _) =>
            {
                HeaderInfo.SetData(answer.HeaderData);
                linker.ApiData = answer;
                done();
            }),
        ], onComplete);
    }

    protected override void _OnAction(MissionViewModel viewModel, MissionLinkerModel linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker);
        _SetBgm?.Invoke(BGM_ID);
        _ShowHeader(viewModel.Header, new() { BackButtonAction = linker.BackAction, MissionBackButtonAction = linker.BackAction });
        ShowLists(Lists(linker.ApiData!), linker.ShowTab);
        ShowStudent();
        _ShowContent(viewModel, ANIM_NAME, null);
    }

    protected override void _OnEnd(MissionViewModel viewModel, MissionLinkerModel linker, Action onEnd)
    {
        viewModel.FadeAnimation = new AnimModel().Add(ANIM_NAME, timeScale: -1).OnComplete(onEnd);
        ViewMono.RefreshAll();
    }

    private static MissionInfoCombine Lists(MissionContents answer) =>
        new(answer.DailyMissionInfo, answer.WeeklyMissionInfo, answer.NormalMissionInfo, answer.EventMissionInfo, answer.CampaignMissionInfo);

    private void ShowStudent()
    {
        var student = MasterUtil.Get<MstCharacters>(_Linker.CharacterId);
        var line = MasterUtil.GetFirst<MstCharacterSerifs>(line => line.mstCharacterId == student.id && line.type == Greeting);
        (_ViewModel.StandChara.AssetPath, _ViewModel.StandChara.MstCharaId) = (Rpath.StandChara(student.id, 1), student.id);
        (_ViewModel.CharaSerif.MstChara, _ViewModel.CharaSerif.NameLabel, _ViewModel.CharaSerif.MessageLabel) = (student, student.name ?? "", line.serif ?? "");
        _ViewModel.CharaSerif.VoiceIcon = ViewState.Normal;
        _ViewModel.Sound = new() { Type = SoundManager.Types.Voice, LoadPath = Rpath.Voice(student.id, line.voiceId), MstCharaId = student.id, State = SoundModel.States.Play };
    }

    private void ShowLists(MissionInfoCombine lists, MissionTab tab) => _ViewModel.ScrollContent.ActionArgs = new()
    {
        Tab = tab,
        Lists = lists,
        IsShowEventTab = _Linker.ApiData!.IsShowEventTab,
        ShowCampaignId = _Linker.ApiData.ShowCampaignId,
        ChangeContent = _ChangeContent,
        OnClaimed = (changed, open) =>
        {
            _ShowHeader(_ViewModel.Header, new() { BackButtonAction = _Linker.BackAction, OnlyRefreshUserStatus = true });
            ShowLists(changed, open);
        },
        ShowRewards = rewards => _ViewModel.ReceiveRewardPopup.ActionArgs = new() { ItemList = rewards },
        ShowOverLimit = () => _ViewModel.NoticePopup.ActionArgs = new()
        {
            TitleLabel = "持ちきれません",
            BodyLabel = "これ以上は持てないものがあります。\nつかってから、もう一度受け取ってください。",
        },
        OnExpired = (code, open) => _ViewModel.NoticePopup.ActionArgs = new()
        {
            TitleLabel = "受け取れませんでした",
            BodyLabel = code == RvbExceptionCode.EVENT_EXPIRED ? "イベントの期間が終わりました。" : "その課題の時間は終わりました。",
            OnComplete = _ => _Api(new MissionGet(), (answer, _) =>
            {
                HeaderInfo.SetData(answer.HeaderData);
                _Linker.ApiData = answer;
                ShowLists(Lists(answer), code == RvbExceptionCode.EVENT_EXPIRED ? MissionTab.Daily : open);
                _Input.Lock = false;
            }),
        },
    };
}

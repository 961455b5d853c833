/*
 * Runs the mission screen around the scrolling lists: header, music, a student with a spoken line,
 * and the popups. _OnBeforeActionApi chooses the student, then loads the background, the student's
 * assets and the missions into the linker; _OnAction relies on all of that. ShowLists gives the
 * list controller its data and the callbacks through which claims and expiries come back, and it
 * runs again with new lists after each of them. Rewards pass through ShowRewards, which decides
 * between the popups and their order.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Home;

namespace Clubroom.Client.Screens.Missions;

public sealed class MissionLinkerModel : MainContentLinkerBase
{
    /// <summary>The list that is shown first.</summary>
    public MissionTab ShowTab = MissionTab.Daily;

    /// <summary>Where the way back leads; none for the home.</summary>
    public Action? BackAction;

    /// <summary>Who stands beside the missions; 0 for anybody.</summary>
    public int CharacterId;

    public int CostumeId = 1;

    /// <summary>
    /// Filled by _OnBeforeActionApi before the screen is shown, and replaced when an expiry loads
    /// the missions again.
    /// </summary>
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
    public EventPresentChallengeRecoveryPopupController EventPresentChallengeRecoveryPopup = new();
    public DefaultPopupContoroller NoticePopup = new();
}

/// <summary>What the player is asked to do, today, this week and always, with a student who cheers.</summary>
public sealed class MissionController : MainContentControllerBase<MissionViewModel, MissionLinkerModel>
{
    private const string ANIM_NAME = "mission_fade_in_out";
    /// <summary>
    /// Greeting is the line type that LineOf looks for; it only happens to equal the number of the
    /// music.
    /// </summary>
    private const int BGM_ID = 2, Greeting = 2;

    private MissionViewModel _ViewModel = null!;
    private MissionLinkerModel _Linker = null!;

    protected override void _OnBeforeActionApi(MissionLinkerModel linker, Action onComplete)
    {
        // The choice is written back to the linker before the tasks start, since the preload needs
        // the id and ShowStudent must later show the same student.
        if (linker.CharacterId < 1)
            linker.CharacterId = Util.Character.GetRandomCharaId();
        SrvnTask.Start(
        [
            done => ShowHomeBackground(MypageController.MypageBackgroundId, done),
            done => linker.Preload([Rpath.StandChara(linker.CharacterId, linker.CostumeId), Rpath.Voice(linker.CharacterId, LineOf(linker.CharacterId).voiceId)], done),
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
        _ShowHeader(viewModel.Header, new() { BackButtonAction = linker.BackAction, MissionBackButtonAction = linker.BackAction, ChangeMypageBackground = ShowHomeBackground });
        ShowLists(new(linker.ApiData!), linker.ShowTab);
        ShowStudent();
        _ShowContent(viewModel, ANIM_NAME, null);
    }

    /// <summary>
    /// Plays the opening clip backwards and lets the screen end only when it is through.
    /// </summary>
    protected override void _OnEnd(MissionViewModel viewModel, MissionLinkerModel linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add(ANIM_NAME, timeScale: -1).OnComplete(onEnd);

    /// <summary>The missions lie over the home, whichever way led here.</summary>
    private void ShowHomeBackground(int id, Action? then) => _SetBackground?.Invoke(new()
    {
        BackgroundImagePath = Rpath.MypageBackgrounds(id),
        IsBackgroundPrefab = true,
        OnComplete = then,
    });

    /// <summary>
    /// Preload and ShowStudent both ask here, so the voice that is loaded is the one that plays.
    /// </summary>
    private static MstCharacterSerifs LineOf(int student) => MasterUtil.GetFirst<MstCharacterSerifs>(line => line.mstCharacterId == student && line.type == Greeting);

    private void ShowStudent()
    {
        var student = MasterUtil.Get<MstCharacters>(_Linker.CharacterId);
        var line = LineOf(student.id);
        (_ViewModel.StandChara.AssetPath, _ViewModel.StandChara.MstCharaId) = (Rpath.StandChara(student.id, _Linker.CostumeId), student.id);
        (_ViewModel.CharaSerif.MstChara, _ViewModel.CharaSerif.NameLabel, _ViewModel.CharaSerif.MessageLabel) = (student, student.name ?? "", line.serif ?? "");
        _ViewModel.CharaSerif.VoiceIcon = ViewState.Normal;
        _ViewModel.Sound = new() { Type = SoundManager.Types.Voice, LoadPath = Rpath.Voice(student.id, line.voiceId), MstCharaId = student.id, State = SoundModel.States.Play };
    }

    /// <summary>
    /// Builds a new linker each time, so the badges and tabs are wired afresh. The lists come as an
    /// argument, but the event tab and both ids come from ApiData, which must be replaced first if
    /// they have changed.
    /// </summary>
    private void ShowLists(MissionInfoCombine lists, MissionTab tab) => _ViewModel.ScrollContent.ActionArgs = new()
    {
        Tab = tab,
        Lists = lists,
        IsShowEventTab = _Linker.ApiData!.IsShowEventTab,
        ShowEventId = _Linker.ApiData.ShowEventId,
        ShowCampaignId = _Linker.ApiData.ShowCampaignId,
        ChangeContent = _ChangeContent,
        OnClaimed = (changed, open) =>
        {
            // A claim refreshes only the player's status in the header. ApiData stays, so the tabs
            // offered are those of the last full load, and the player stays on the tab of the
            // claim.
            _ShowHeader(_ViewModel.Header, new() { BackButtonAction = _Linker.BackAction, OnlyRefreshUserStatus = true });
            ShowLists(changed, open);
        },
        ShowRewards = ShowRewards,
        ShowOverLimit = () => _ViewModel.NoticePopup.ActionArgs = new()
        {
            TitleLabel = "持ちきれません",
            BodyLabel = "これ以上は持てないものがあります。\n使ってから、もう一度受け取ってください。",
        },
        OnExpired = (code, open) => _ViewModel.NoticePopup.ActionArgs = new()
        {
            TitleLabel = "受け取れませんでした",
            BodyLabel = code == RvbExceptionCode.EVENT_EXPIRED ? "イベントの期間が終わりました。" : "その課題の時間は終わりました。",
            OnComplete = _ => _Api(new MissionGet(), (answer, _) =>
            {
                HeaderInfo.SetData(answer.HeaderData);
                _Linker.ApiData = answer;
                // After an expired event its tab may be gone, so Daily opens; after a single
                // expired mission the same tab opens again. The reload starts only once the notice
                // is closed.
                ShowLists(new(answer), code == RvbExceptionCode.EVENT_EXPIRED ? MissionTab.Daily : open);
            }),
        },
    };

    /// <summary>What lets the player try an event again is shown on its own, with the way there.</summary>
    private void ShowRewards(Item[] rewards, ChallengeCountInfo? challenges)
    {
        _ViewModel.StandChara.FaceId = Define.Character.FaceType.Smile;
        var recovery = Array.Find(rewards, IsRecovery);
        var others = Array.FindAll(rewards, item => !IsRecovery(item));
        // A recovery on its own skips the general popup. With a coin and a recovery, the general
        // popup shows the coin, and the recovery follows when that is closed. Without a recovery
        // only the general popup opens.
        if (recovery is not null && others.Length == 0)
        {
            ShowRecovery(recovery, challenges);
            return;
        }
        _ViewModel.ReceiveRewardPopup.ActionArgs = new()
        {
            ItemList = [.. Util.Item.MergeItemList(others)],
            OnComplete = _ =>
            {
                if (recovery is not null)
                    ShowRecovery(recovery, challenges);
            },
        };

        static bool IsRecovery(Item item) => item.ItemType == (int)ItemType.EventChallengeRecovery;
    }

    private void ShowRecovery(Item item, ChallengeCountInfo? challenges) => _ViewModel.EventPresentChallengeRecoveryPopup.ActionArgs = new()
    {
        ItemInfo = item,
        Info = challenges ?? new(),
        OnComplete = answer =>
        {
            // Only Ok leads to the event; any other answer leaves the player with the missions.
            if (answer == (int)EventPresentChallengeRecoveryPopupViewModel.PopupState.Ok)
                Util.Event.ChangeSceneToEvent(_ChangeContent);
        },
    };
}

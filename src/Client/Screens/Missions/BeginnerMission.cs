/*
 * Runs the mission card of a new player. _OnBeforeActionApi posts to the server and keeps the
 * answer in the linker, from which _OnAction builds the panels. Once the card has faded in, a
 * queue of steps stamps what is newly done, celebrates a full card and shows the rewards; Finish
 * then offers the SSR card or hands over to the tutorial. A mission with status Received is newly
 * done and still to be stamped, one with Clear already has its stamp. ClosedContents keeps the
 * card from being faded out twice.
 */
using System.Globalization;
using Clubroom.Client.Analytics;
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Accounts;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Screens.Settings;
using Clubroom.Client.Screens.Title.Tutorial;
using static Define.BeginnerMission;
using static Define.Campaign;
using static Define.TutorialDefine;
using static RvAppBase.SceneDefine;
using Faces = Define.Character.FaceType;
using MissionType = Define.Kpi.MissionType;

namespace Clubroom.Client.Screens.Missions;

public sealed class BeginnerMissionLinkerModel : MainContentLinkerBase
{
    /// <summary>Where the way back leads; the notice of an event needs its id.</summary>
    public ContentId ChangeSceneContentId = ContentId.Mypage;
    public int EventId;

    /// <summary>
    /// Filled by _OnBeforeActionApi before _OnAction reads it; the properties of the controller
    /// rely on its not being null.
    /// </summary>
    public BeginnerMissionContents? ApiData;
}

public sealed class BeginnerMissionViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public StandCharaViewModel StandChara = new();
    public ListViewModel<BeginnerMissionPanelViewModel> MissionList = new();
    public string StampNum = "";
    public BlurImageViewModel BlurImage = new();
    public AnimModel? CutinAnim;
    public StandCharaViewModel CutinChara = new();
    public SoundViewModel Voice = new();
    public PresentReceivePopupController PresentReceivePopup = new();
    public SSRCardPresentPopupContentController SSRCardPresentPopupContent = new();
    public ItemDetailPopupController ItemDetailPopup = new();
    public CardDetailPopupController CardDetailPopup = new();
    public SettingPopupContentController SettingPopupController = new();

    [Bind(Hierarchy = R.Hierarchies.InheritContent)]
    public InheritContentController InheritContent = new();

    [Bind(Hierarchy = R.Hierarchies.InquiryConfirmPopup)]
    public InquiryConfirmPopupController InquiryConfirmPopup = new();
    public TutorialContentController TutorialContent = new();
}

/// <summary>A place on the card: what is to be done, how far it is, and where it gets its stamp.</summary>
public sealed class BeginnerMissionPanelViewModel : ViewModelBase
{
    public AnimModel? AnimModel;
    public ThumbnailViewModelBase Thumbnail = new();
    public string TitleLabel = "";
    public ViewState ProgressMeter_State;
    public RvbMeterViewModel ProgressMeter = new();
    public string ProgressCurrent = "", ProgressMax = "";
    public TapAction? ContentButton;
    public ViewState ContentButton_State;
    public string ContentNameLabel = "";
    public ViewState ClubIcon_State, CardIcon_State, MypageIcon_State, BoardIcon_State, ProfileIcon_State, SettingIcon_State;

    /// <summary>Marks the mission that a new player had best do now.</summary>
    public ViewState Next_State;

    public BeginnerMissionPanelViewModel()
    {
    }

    /// <summary>
    /// A null jump means that no button leads to the mission's place, and the button is hidden.
    /// </summary>
    public BeginnerMissionPanelViewModel(BeginnerMissionData data, MstRookieMissions mission, Item reward, TapAction? jump)
    {
        var status = (Status)data.Status;
        // Only a Clear mission starts with its stamp. A newly done one starts without, so that
        // Stamp can bring it down before the player's eyes.
        AnimModel = new AnimModel().Add(status == Status.Clear ? "beginner_mission_panel_clear_init" : "beginner_mission_panel_init");
        Thumbnail = new(reward, showCount: true);
        TitleLabel = mission.text ?? "";
        (ProgressMeter.Size, ProgressMeter.InitValue) = ([0, data.ProgressMax], data.Progress);
        // A target of 1 needs no meter: 2 of 3 is shown, 0 of 1 is not.
        ProgressMeter_State = ViewStateUtil.IsVisible(data.ProgressMax > 1 && status != Status.Clear);
        (ProgressCurrent, ProgressMax) = ($"{data.Progress}", $"{data.ProgressMax}");
        // The scene id is written with at least two digits to match the text key: scene 5 looks up
        // [@#新任課題_各課題項目_シーンID05].
        ContentNameLabel = LocalizeUtil.GetUILocalizeText(string.Create(CultureInfo.InvariantCulture, $"[@#新任課題_各課題項目_シーンID{mission.sceneId:D2}]"));
        ContentButton = jump;
        // Missions already done keep their action but lose the button.
        ContentButton_State = ViewStateUtil.IsVisible(jump is not null && status == Status.InProgress);
        // Each icon belongs to one or more places, and a mission shows the one whose places
        // include its scene id. A scene id named in none of these lines leaves the panel without
        // an icon.
        ClubIcon_State = Icon(ContentId.ChapterSelect);
        CardIcon_State = Icon(ContentId.CardEnhance);
        MypageIcon_State = Icon(ContentId.Mypage, ContentId.MypageSettingPopup);
        BoardIcon_State = Icon(ContentId.MyBoard);
        ProfileIcon_State = Icon(ContentId.Profile, ContentId.UserCommentPopup);
        SettingIcon_State = Icon(ContentId.Setting, ContentId.Inherit, ContentId.Title);

        ViewState Icon(params ContentId[] places) => ViewStateUtil.IsVisible(places.Contains((ContentId)mission.sceneId));
    }
}

/// <summary>The missions of a new player: a card on which each gets a stamp once it is done. A full card brings an SSR card to choose.</summary>
public sealed class BeginnerMissionController : MainContentControllerBase<BeginnerMissionViewModel, BeginnerMissionLinkerModel>
{
    private const int BGM_ID = 2, Desk = 10021, Guide = 1;
    /// <summary>
    /// Delay between the starts of two neighbouring stamps.
    /// </summary>
    private const float StampPause = 0.16f;

    /// <summary>Each is the voice of the student with the same number.</summary>
    private static readonly int[] COMPLETE_VOICE_ID_LIST = [1, 2, 3, 4, 5];

    private BeginnerMissionViewModel _ViewModel = null!;
    private BeginnerMissionLinkerModel _Linker = null!;

    /// <summary>
    /// Stamps shown so far. Begins with the Clear missions and grows by one with each stamp that
    /// falls.
    /// </summary>
    private int _stamps;

    /// <summary>The content has been put away already, for something that takes its place.</summary>
    private bool ClosedContents;

    private BeginnerMissionData[] Missions => _Linker.ApiData!.MissionDataList;

    /// <summary>
    /// Worked out afresh from the server's answer at each use. Stamping does not change the status,
    /// so the later steps still find the same missions.
    /// </summary>
    private BeginnerMissionData[] NewlyDone => Array.FindAll(Missions, mission => mission.Status == (int)Status.Received);

    /// <summary>Everything is done, and the SSR card for it has not been taken.</summary>
    private bool IsCardDue => !Array.Exists(Missions, mission => mission.Status == (int)Status.InProgress)
        && HeaderInfo.UserStatus.BeginnerMissionStatus != (int)Status.Received;

    protected override void _OnBeforeActionApi(BeginnerMissionLinkerModel linker, Action onComplete) => SrvnTask.Start(
    [
        done => _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.BackGround(Desk), OnComplete = done }),
        done => linker.Preload([Rpath.StandChara(Guide, 1)], done),
        done => _Api(new BeginnerMissionPost(), (answer, _) =>
        {
            // Has to be done before the content is shown, because IsCardDue reads the user status
            // from HeaderInfo.
            HeaderInfo.SetData(answer.HeaderData);
            linker.ApiData = answer;
            // One event is sent for each mission that this answer reports as newly done.
            foreach (var mission in answer.MissionDataList.Where(mission => mission.Status == (int)Status.Received))
                KpiEvents.Send("mission_receive", () => new Kpi.MissionReceive { mission_type = (int)MissionType.Beginner, mission_id = mission.MstMissionId });
            done();
        }),
    ], onComplete);

    protected override void _OnAction(BeginnerMissionViewModel viewModel, BeginnerMissionLinkerModel linker)
    {
        (_ViewModel, _Linker, ClosedContents) = (viewModel, linker, false);
        _SetBgm?.Invoke(BGM_ID);
        _ShowHeader(viewModel.Header, new() { BackButtonAction = GoBack });
        viewModel.TutorialContent.ActionArgs = new()
        {
            IsTutorial = linker.IsTutorial,
            TutorialRoot = linker.TutorialRoot,
            TutorialType = TutorialType.BeginnerMission,
        };
        // The card was filled on an earlier visit but the SSR card was not taken. There is nothing
        // to stamp, so the content is not shown and the offer comes at once. ClosedContents is set
        // because _OnEnd would otherwise fade out a content that never appeared.
        if (IsCardDue && NewlyDone.Length == 0)
        {
            ClosedContents = true;
            OfferCard();
            return;
        }
        viewModel.StandChara = new() { AssetPath = Rpath.StandChara(Guide, 1), MstCharaId = Guide, FaceId = Faces.Smile };
        // The panels keep the order of Missions; StampAll finds a panel by its mission's index.
        viewModel.MissionList.List = Array.ConvertAll(Missions, Panel);
        // Newly done missions are left out, as Stamp counts them one by one. With 3 Clear and 2
        // Received of 8, the label starts at 3/8 and ends at 5/8.
        ShowCount(Missions.Count(mission => mission.Status == (int)Status.Clear));
        // The steps wait for the fade, so that no stamp falls on a card still coming in.
        _ShowContent(viewModel, "beginner_mission_fade_in", () => SrvnQueue.Start(Steps(), Finish));
    }

    protected override void _OnEnd(BeginnerMissionViewModel viewModel, BeginnerMissionLinkerModel linker, Action onEnd)
    {
        // If PutAway has run, or the content was not shown at all, the end is reported directly;
        // otherwise only after the fade.
        if (ClosedContents)
            onEnd();
        else
            PutAway(onEnd);
        viewModel.TutorialContent.StopTutorial();
    }

    private BeginnerMissionPanelViewModel Panel(BeginnerMissionData data)
    {
        var mission = MasterUtil.Get<MstRookieMissions>(data.MstMissionId);
        var reward = RewardOf(data);
        // Settings and inheritance open over this screen once the card is put away; the other
        // places change the content or the scene.
        var panel = new BeginnerMissionPanelViewModel(data, mission, reward, JumpTo((ContentId)mission.sceneId));
        // Marks the first mission in the server's order that is still in progress, and none when
        // all are done.
        panel.Next_State = ViewStateUtil.IsVisible(data == Array.Find(Missions, other => other.Status == (int)Status.InProgress));
        // A long press opens the details: cards have their own popup, and are shown there as not
        // owned; all other rewards use the item popup.
        panel.Thumbnail.ThumRoot_Long = () =>
        {
            if (reward.ItemType == (int)ItemType.Card)
                _ViewModel.CardDetailPopup.ActionArgs = new() { MstCardId = reward.ItemId, IsUnowned = true };
            else
                _ViewModel.ItemDetailPopup.ActionArgs = new() { Item = reward };
        };
        return panel;
    }

    /// <summary>
    /// The answer carries only the mission's id and progress here, so the reward is taken from the
    /// master table. ShowRewards uses the same method, so the popup and the panel agree.
    /// </summary>
    private static Item RewardOf(BeginnerMissionData data)
    {
        var mission = MasterUtil.Get<MstRookieMissions>(data.MstMissionId);
        return Item.Create(mission.itemId, mission.itemType, mission.itemNum);
    }

    /// <summary>The way to where a mission is done; none where no button leads.</summary>
    private TapAction? JumpTo(ContentId place) => place switch
    {
        ContentId.ChapterSelect or ContentId.CardEnhance or ContentId.Mypage or ContentId.MyBoard => () => _ChangeContent?.Invoke((int)place, null, true),
        ContentId.MypageSettingPopup => () => _ChangeContent?.Invoke((int)ContentId.Mypage, new MypageLinker { OpenMypageSettingPopup = true }, true),
        ContentId.Profile or ContentId.UserCommentPopup => () => _ChangeContent?.Invoke((int)ContentId.Profile, new ProfileLinkerModel
        {
            OpenMessagePopup = place is ContentId.UserCommentPopup,
            BackAction = () => _ChangeContent?.Invoke((int)ContentId.BeginnerMission, null, true),
        }, true),
        ContentId.Title => () => _ChangeScene(R.Scenes.Title),
        ContentId.Setting => () => PutAway(OpenSettings),
        ContentId.Inherit => () => PutAway(OpenInheritance),
        _ => null,
    };

    /// <summary>Whoever looks at the settings has done the mission, whether they change any or not.</summary>
    private void OpenSettings() => _ViewModel.SettingPopupController.ActionArgs = new()
    {
        FirstTab = SettingPopupContentLinkerModel.TabTypes.Other,
        OnCompleteSettingPopup = OpenAgain,
        OnCancelPopup = OpenAgain,
    };

    /// <summary>
    /// The card has been put away by now, so closing this popup has to bring it back through
    /// OpenAgain.
    /// </summary>
    private void OpenInheritance() => _ViewModel.InheritContent.ActionArgs = new()
    {
        ContentId = ContentId.BeginnerMission,
        ShowInquiryPoopupActtion = inquiry => _ViewModel.InquiryConfirmPopup.ActionArgs = inquiry,
        OnClosePopup = _ => OpenAgain(),
    };

    /// <summary>
    /// Passes the same linker on, so the way back and the event's id are kept.
    /// </summary>
    private void OpenAgain() => _ChangeContent?.Invoke((int)ContentId.BeginnerMission, _Linker, true);

    /// <summary>What happens to the missions that are newly done.</summary>
    private Queue<SrvnQueue.Action> Steps()
    {
        // The order matters: stamps first, then the cheer for a full card, then the rewards. If
        // the last open mission is newly done, all three run and Finish offers the SSR card.
        var steps = new Queue<SrvnQueue.Action>();
        steps.Enqueue(StampAll);
        // Cannot be met without newly done missions, because _OnAction has already turned off that
        // case.
        if (IsCardDue)
            steps.Enqueue(Celebrate);
        if (NewlyDone.Length > 0)
            steps.Enqueue(ShowRewards);
        return steps;
    }

    /// <summary>
    /// Keeps the number as well as showing it, so that Stamp can count on from it.
    /// </summary>
    private void ShowCount(int stamps)
    {
        _stamps = stamps;
        _ViewModel.StampNum = $"{stamps}/{Missions.Length}";
    }

    /// <summary>The stamps come down in one rhythm; nobody waits for the ink of each to dry.</summary>
    private void StampAll(Action next)
    {
        // Keeps taps away while the steps run; Finish lifts the lock when the mission card stays
        // on the screen.
        _Input.Lock = true;
        // Each stamp's delay grows with its place among the newly done: three of them start at 0,
        // 0.16 and 0.32. The panel, however, is looked up by the index in Missions, since the list
        // also holds missions that are not newly done. The next step begins when all have reported
        // their end.
        SrvnTask.Start([.. NewlyDone.Select((mission, place) => (SrvnTask.Action)(done =>
            _Timer = new(StampPause * place, _ => Stamp(_ViewModel.MissionList.List![Array.IndexOf(Missions, mission)], done))))], next);
    }

    private void Stamp(BeginnerMissionPanelViewModel panel, Action next)
    {
        ShowCount(_stamps + 1);
        // Brings the panel to the look that its constructor gives a Clear mission. The meter of a
        // newly done mission with a target above 1 is still showing until now.
        panel.ContentButton_State = panel.ProgressMeter_State = ViewState.Invisible;
        panel.AnimModel = new AnimModel().Add("beginner_mission_panel_clear").OnComplete(next);
    }

    private void Celebrate(Action next)
    {
        // One number picks both the student's picture and her voice, so each entry of the list
        // must be valid for both.
        var student = COMPLETE_VOICE_ID_LIST[Random.Shared.Next(COMPLETE_VOICE_ID_LIST.Length)];
        _ViewModel.BlurImage.Show();
        // Voice and cut-in wait until the picture is loaded, so that she is not heard before she
        // can be seen.
        _ViewModel.CutinChara = new() { AssetPath = Rpath.StandChara(student, 1), MstCharaId = student, FaceId = Faces.Smile, OnLoaded = Cheer };

        void Cheer()
        {
            _ViewModel.Voice = new() { Type = SoundManager.Types.Voice, LoadPath = Rpath.ContentsVoice(student), MstCharaId = student, State = SoundModel.States.Play };
            // The queue goes on only after the cut-in has been shown and hidden again; without the
            // call to next, neither the rewards nor Finish would come.
            _ViewModel.CutinAnim = new AnimModel().Add("beginner_mission_clear_show").Add("beginner_mission_clear_hide").OnComplete(() =>
            {
                _ViewModel.BlurImage.Hide();
                next();
            });
        }
    }

    /// <summary>
    /// Equal rewards are merged into one row. When the player closes the popup, the money is
    /// updated first and the header redrawn after it, so that it shows the new amount.
    /// </summary>
    private void ShowRewards(Action next) => _ViewModel.PresentReceivePopup.ActionArgs = new()
    {
        ReceiveItems = [.. Util.Item.MergeItemList(NewlyDone.Select(RewardOf))],
        OnComplete = _ => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
        {
            _ViewModel.Header.ActionArgs = new() { OnlyRefreshVirtualMoneyData = true };
            next();
        }),
    };

    private void Finish()
    {
        if (IsCardDue)
        {
            // The card fades out before the offer appears. PutAway also sets ClosedContents, so
            // leaving from the offer does not start a second fade.
            PutAway(OfferCard);
            return;
        }
        // The tutorial goes on only after all steps, when the player can act again.
        _ViewModel.TutorialContent.SetTutorialNext();
        _Input.Lock = false;
    }

    /// <summary>
    /// The way back is the same whatever the popup answers.
    /// </summary>
    private void OfferCard() => _ViewModel.SSRCardPresentPopupContent.ActionArgs = new() { SsrCampaignType = SsrCampaignType.Mission, OnComplete = _ => GoBack() };

    private void PutAway(Action then)
    {
        // Set before the animation starts, so an end that comes during the fade does not begin
        // another.
        ClosedContents = true;
        _ViewModel.FadeAnimation = new AnimModel().Add("beginner_mission_fade_out", timeScale: -1).OnComplete(then);
    }

    /// <summary>Home, where the tutorial comes to its end.</summary>
    private void GoBack()
    {
        // The notice of an event is the only other target used: any further value of
        // ChangeSceneContentId leads home as well.
        if (_Linker.ChangeSceneContentId is ContentId.EventNotice)
            _ChangeContent?.Invoke((int)ContentId.EventNotice, new EventNoticeContentLinkerModel { EventId = _Linker.EventId }, false);
        else
            _ChangeContent?.Invoke((int)ContentId.Mypage, new MypageLinker { IsTutorial = _Linker.IsTutorial, TutorialRoot = TutorialRoot.End }, false);
    }
}

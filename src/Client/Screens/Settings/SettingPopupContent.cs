/*
 * Runs the settings screen from loading to storing. The server's answer and this machine's stored
 * values make up one UserSettingData, whose deep copy is handed to the popup for editing. Close
 * decides by the popup's answer whether the copy is stored or dropped, and Store compares the two
 * to touch just the notifications, configuration and server data that differ. Opening the area
 * popup can count for a mission, which has to reach the server even when the player cancels.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Platform;
using Util;
using static Define.MobileNotification;
using Status = Define.BeginnerMission.Status;

namespace Clubroom.Client.Screens.Settings;

public sealed class SettingPopupContentLinkerModel
{
    /// <summary>Offer more than sound and text.</summary>
    public bool IsShowOtherSetting = true;

    /// <summary>
    /// Unless the caller sets another status, opening the area popup counts for the mission, as
    /// OpenAreas looks for InProgress alone.
    /// </summary>
    public Status BeginnerMissionStatus = Status.InProgress;

    /// <summary>Called after the settings were stored, or else after they were left as they are.</summary>
    public Action? OnCompleteSettingPopup, OnCancelPopup;

    /// <summary>
    /// Gets the BackgroundId from the server's answer and a callback, which must be called to let
    /// the later steps of Send's queue go on.
    /// </summary>
    public Action<int, Action?>? ChangeMypageBackground;

    /// <summary>Shows how the missions of new players stand now.</summary>
    public Action<Action?>? ChangeMypageBeginnerMission;

    public TabTypes FirstTab;

    public enum TabTypes { Sound = 0, Text = 1, Other = 2 }
}

public sealed class SettingPopupContentViewModel : ViewModelBase
{
    public SettingPopupController SettingPopup = new();
    public AreaSettingPopupController AreaSettingPopup = new();
}

/// <summary>Lets the player change the settings, which are heard and seen at once, and stores or undoes the changes.</summary>
public sealed class SettingPopupContentController : Controller<SettingPopupContentViewModel, SettingPopupContentLinkerModel>
{
    private const int Save = 1;

    private SettingPopupContentViewModel _ViewModel = null!;
    private SettingPopupContentLinkerModel _Linker = null!;
    private UserSettingData _BeforeSettingData = null!;
    private UserSettingData _AfterSettingData = null!;

    /// <summary>Looking at the area is a new player's mission, of which the server learns by a call.</summary>
    private bool _isMissionDone;

    protected override string _SharedPath => "Assets/App/Scenes/Setting/AssetBundles/Setting.prefab";

    protected override void _Action(SettingPopupContentViewModel viewModel, SettingPopupContentLinkerModel? args)
    {
        (_ViewModel, _Linker, _isMissionDone) = (viewModel, args ?? new(), false);
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = nameof(SceneDefine.ContentId.Setting) });
        _Api(new SettingPost().Body(new()), (answer, _) =>
        {
            _BeforeSettingData = new(answer.AreaId, answer.PushSettings);
            // The copy must be made before the popup gets its arguments; with one shared object,
            // Store would find no difference and Close nothing to go back to.
            _AfterSettingData = _BeforeSettingData.DeepCopy();
            viewModel.SettingPopup.ActionArgs = new()
            {
                IsShowOtherSetting = _Linker.IsShowOtherSetting,
                FirstTab = _Linker.FirstTab,
                AftereUserSettingData = _AfterSettingData,
                MypageSettingCharaId = answer.MypageSettingCharaId,
                OpenAreaSettingPopup = OpenAreas,
                OnComplete = Close,
            };
        });
    }

    private void OpenAreas(MstObservatories[] areas, Action<int> select)
    {
        // Opening is enough, whether or not an area is then chosen.
        _isMissionDone = _Linker.BeginnerMissionStatus == Status.InProgress;
        _ViewModel.AreaSettingPopup.ActionArgs = new() { MstObservatorieses = areas, AreaId = _AfterSettingData.AreaId, SelectAreaId = select };
    }

    private void Close(int answer)
    {
        if (answer == Save)
        {
            Store(_Linker.OnCompleteSettingPopup);
            return;
        }
        // From here both fields name the same object, so a Store below finds no difference, writes
        // the old values again and calls the server for the mission only.
        _AfterSettingData = _BeforeSettingData;
        // Volumes are heard while they are being changed, so the old ones have to be applied
        // again.
        Config.ApplyVolumes(_BeforeSettingData.SoundConfig);
        if (_isMissionDone)
            Store(_Linker.OnCompleteSettingPopup);
        else
            _Linker.OnCancelPopup?.Invoke();
    }

    private void Store(Action? then)
    {
        var (before, after) = (_BeforeSettingData, _AfterSettingData);
        KpiEvents.Send("user_setting", () => Event(after));
        after.Save();
        UpdateNotification(before.IsNoticeStaminaRecovery, after.IsNoticeStaminaRecovery, NotificationId.Stamina);
        UpdateNotification(before.IsNoticeSpRecovery, after.IsNoticeSpRecovery, NotificationId.Sp);
        if (before.spConfig.IsHighPerformance != after.spConfig.IsHighPerformance)
            Config.SetSpConfig(after.spConfig);

        // The server is called only for what it keeps: the mission, the area and the birthday and
        // event notices. If just a volume changed, then runs at once.
        if (_isMissionDone || before.AreaId != after.AreaId || ChangedPushes().Length > 0)
            Send(then);
        else
            then?.Invoke();
    }

    /// <summary>
    /// Acts on a switch alone: true to false cancels the pending notification, false to true sends
    /// the recovery one, and equal values leave things as they are.
    /// </summary>
    private static void UpdateNotification(bool before, bool after, NotificationId id)
    {
        if (before && !after)
            MobileNotificationManager.CancelPendingNotification(id);
        else if (after && !before)
            MobileNotificationManager.SendRecoveryNotification(id, 0);
    }

    /// <summary>Tells the server what it keeps of the settings, if that has changed.</summary>
    private void Send(Action? then) => _Api(
        new SettingSavePost().Body(new() { AreaId = _AfterSettingData.AreaId, IsOpenAreaPopup = _isMissionDone, PushSettings = ChangedPushes() }),
        (answer, _) =>
        {
            // The background comes before the missions, and then runs after both. A step whose
            // callback is null is left out, so the queue may be empty.
            var steps = new Queue<SrvnQueue.Action>();
            if (_BeforeSettingData.AreaId != _AfterSettingData.AreaId && _Linker.ChangeMypageBackground is { } changeBackground)
                steps.Enqueue(next => changeBackground(answer.BackgroundId, next));
            if (_isMissionDone && _Linker.ChangeMypageBeginnerMission is { } showMissions)
                steps.Enqueue(next => showMissions(next));
            SrvnQueue.Start(steps, () => then?.Invoke());
        });

    /// <summary>
    /// One entry for each notice that was switched: Birthday from on to off and Event untouched
    /// gives a single entry with PushType 1 and IsEnable 0.
    /// </summary>
    private SettingPushSettings[] ChangedPushes()
    {
        var (before, after) = (_BeforeSettingData, _AfterSettingData);
        return
        [
            .. Push(UserSettingData.PushType.Birthday, before.IsNoticeBirthday, after.IsNoticeBirthday),
            .. Push(UserSettingData.PushType.Event, before.IsNoticeEvent, after.IsNoticeEvent),
        ];

        static SettingPushSettings[] Push(UserSettingData.PushType type, bool before, bool after) =>
            before == after ? [] : [new() { PushType = (int)type, IsEnable = after ? 1 : 0 }];
    }

    private static Kpi.UserSetting Event(UserSettingData settings)
    {
        var sound = settings.SoundConfig;
        return new()
        {
            prefecture = settings.AreaId,
            bgm_volume = Percent(sound.Bgm),
            bgm_mute = Mute(sound.Bgm),
            se_volume = Percent(sound.Se),
            se_mute = Mute(sound.Se),
            voice_volume = Percent(sound.Voice),
            voice_mute = Mute(sound.Voice),
        };

        // Cuts off the fraction: a volume of 0.555 is sent as 55.
        static int Percent(SoundConfigModel.SoundData channel) => (int)(channel.Volume * 100);
        static int Mute(SoundConfigModel.SoundData channel) => channel.IsMute ? 2 : 1;
    }
}

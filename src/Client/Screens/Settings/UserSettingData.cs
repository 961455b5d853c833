/*
 * Holds one set of settings in memory. Constructing it reads this machine's part from local
 * storage in the field initializers, then the constructor fills in the server's part from its
 * arguments. A caller edits a DeepCopy and compares it with the first object; Save writes back
 * only the local part, so the area, birthday and event values have to be sent separately.
 */
using Util;

namespace Clubroom.Client.Screens.Settings;

/// <summary>Everything that the settings screen edits: what this machine keeps, and what the server keeps of it.</summary>
public sealed class UserSettingData
{
    public SoundConfigModel SoundConfig = Config.LoadConfig<SoundConfigModel>(LocalDataKeys.SoundConfig);
    public float AutoModeWaitTime = Local.Load(LocalDataKeys.AutoModeWaitTime, 1f);
    /// <summary>
    /// Falls back to 4 and keeps to 0 to 9: a stored 12 is read as 9.
    /// </summary>
    public int CharacterFeedSpeed = System.Math.Clamp(Local.Load(LocalDataKeys.CharacterFeedSpeed, 4), 0, 9);
    public bool IsNoticeBirthday, IsNoticeEvent;
    public bool IsNoticeStaminaRecovery = Local.Load(LocalDataKeys.LocalNotificationStaminaRecovery, Define.MobileNotification.IS_SEND_STAMINA_RECOVERY);
    public bool IsNoticeSpRecovery = Local.Load(LocalDataKeys.LocalNotificationSpRecovery, Define.MobileNotification.IS_SEND_SP_RECOVERY);
    public SpConfigModel spConfig = Config.LoadConfig<SpConfigModel>(LocalDataKeys.SpConfig);
    public int AreaId;
    public bool ShowRecoveryResult = Local.Load(LocalDataKeys.RecoveryResultConfig, false);

    public UserSettingData(int areaId, SettingPushSettings[] pushSettings)
    {
        AreaId = areaId;
        IsNoticeBirthday = IsOn(PushType.Birthday);
        IsNoticeEvent = IsOn(PushType.Event);
        // A type without an entry counts as off, and so does any IsEnable other than 1.
        bool IsOn(PushType type) => pushSettings.Any(setting => setting.PushType == (int)type && setting.IsEnable == 1);
    }

    /// <summary>What the server may tell a player who isn't playing.</summary>
    public enum PushType { Birthday = 1, Event = 2 }

    private static LocalDataInterface Local => new();

    /// <summary>A copy to edit, which leaves this one as it is.</summary>
    public UserSettingData DeepCopy()
    {
        // MemberwiseClone copies values but shares objects, so both configurations are built anew
        // below; a field of a mutable reference type added to this class needs the same.
        var copy = (UserSettingData)MemberwiseClone();
        copy.SoundConfig = new()
        {
            Bgm = Copy(SoundConfig.Bgm),
            Se = Copy(SoundConfig.Se),
            Voice = Copy(SoundConfig.Voice),
            IsAllSoundMute = SoundConfig.IsAllSoundMute,
        };
        copy.spConfig = new() { IsHighPerformance = spConfig.IsHighPerformance, AcceptScreenRotate = spConfig.AcceptScreenRotate };
        return copy;
    }

    /// <summary>Keeps what belongs to this machine; birthdays, events and the area are the server's.</summary>
    public void Save()
    {
        // Each key here must be the one its field is loaded with, or the saved value isn't found
        // the next time.
        Config.SaveConfig(LocalDataKeys.SoundConfig, SoundConfig);
        Local.Save(LocalDataKeys.AutoModeWaitTime, AutoModeWaitTime);
        Local.Save(LocalDataKeys.CharacterFeedSpeed, CharacterFeedSpeed);
        Local.Save(LocalDataKeys.LocalNotificationStaminaRecovery, IsNoticeStaminaRecovery);
        Local.Save(LocalDataKeys.LocalNotificationSpRecovery, IsNoticeSpRecovery);
        Config.SaveConfig(LocalDataKeys.SpConfig, spConfig);
        Local.Save(LocalDataKeys.RecoveryResultConfig, ShowRecoveryResult);
    }

    private static SoundConfigModel.SoundData Copy(SoundConfigModel.SoundData channel) => new() { Volume = channel.Volume, IsMute = channel.IsMute };
}

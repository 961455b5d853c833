/*
 * Stores settings objects as JSON text on the device, one entry for each LocalDataKeys value, and
 * puts the loaded ones into effect. InitConfig loads the sound settings and hands them to
 * ApplyVolumes, then lets SetSpConfig load its own. SaveConfig applies nothing, so whoever changes
 * a setting has to save it and also call the matching method that applies it. The initializers of
 * the model classes' fields are the defaults as long as nothing is stored.
 */
using System.Text;

namespace Util;

/// <summary>The player's settings on this machine: volumes, frames a second, and what was offered for download.</summary>
public static class Config
{
    public static void SaveConfig(LocalDataKeys key, object config) =>
        new LocalDataInterface().Save(key, Encoding.UTF8.GetString(ApiJson.Write(config)));

    /// <summary>
    /// A missing or empty entry gives a new T, so callers get defaults and need no check for a
    /// first start.
    /// </summary>
    public static T LoadConfig<T>(LocalDataKeys key) where T : new() => new LocalDataInterface().Load(key, null) is { Length: > 0 } text
        ? ApiJson.Read<T>(Encoding.UTF8.GetBytes(text))!
        : new();

    public static float GetDefaultVolume(SoundManager.Types type) => type switch
    {
        SoundManager.Types.BGM => Define.Config.NATIVE_BGM_DEFAULT_VALUE,
        SoundManager.Types.SE => Define.Config.NATIVE_SE_DEFAULT_VALUE,
        SoundManager.Types.Voice => Define.Config.NATIVE_VOICE_DEFAULT_VALUE,
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    /// <summary>Puts what is stored into effect.</summary>
    public static void InitConfig()
    {
        ApplyVolumes(LoadConfig<SoundConfigModel>(LocalDataKeys.SoundConfig));
        SetSpConfig();
    }

    public static void ApplyVolumes(SoundConfigModel sound)
    {
        // Movies have no setting of their own and follow the background music.
        ViewMono.BgmVolume = ViewMono.MovieVolume = sound.VolumeOf(sound.Bgm);
        ViewMono.SeVolume = sound.VolumeOf(sound.Se);
        ViewMono.VoiceVolume = sound.VolumeOf(sound.Voice);
    }

    /// <summary>
    /// A config passed in takes effect without being stored; without one, the stored settings are
    /// read.
    /// </summary>
    public static void SetSpConfig(SpConfigModel? config = null)
    {
        config ??= LoadConfig<SpConfigModel>(LocalDataKeys.SpConfig);
        GameClock.TargetFrameRate = config.IsHighPerformance ? Define.Config.HIGH_PERFORMANCE_FPS : Define.Config.LOW_PERFORMANCE_FPS;
    }

    public static bool GetBulkDownLoadSpConfig() => LoadConfig<BulkDownLoadSpConfig>(LocalDataKeys.ShowFirstBulkDownLoadPopup).IsShowDownLoadPopup;

    /// <summary>
    /// Only ever writes true; before the first call the flag reads as false.
    /// </summary>
    public static void SetBulkDownLoadSpConfig() =>
        SaveConfig(LocalDataKeys.ShowFirstBulkDownLoadPopup, new BulkDownLoadSpConfig { IsShowDownLoadPopup = true });
}

public sealed class SoundConfigModel
{
    public SoundData Bgm = new(), Se = new(), Voice = new();
    public bool IsAllSoundMute = Define.Config.MUTE_DEFAULT_VALUE;

    /// <summary>What a channel sounds like with its mutes.</summary>
    public float VolumeOf(SoundData channel) => IsAllSoundMute || channel.IsMute ? 0 : channel.Volume;

    public sealed class SoundData
    {
        public float Volume = Define.Config.NATIVE_BGM_DEFAULT_VALUE;
        /// <summary>
        /// Muting leaves Volume alone, so the former level is back once the mute is lifted.
        /// </summary>
        public bool IsMute = Define.Config.MUTE_DEFAULT_VALUE;
    }
}

public sealed class SpConfigModel
{
    /// <summary>Phones save their battery; a desktop has no reason to.</summary>
    public bool IsHighPerformance = true;

    public bool AcceptScreenRotate = true;
}

public sealed class BulkDownLoadSpConfig
{
    public bool IsShowDownLoadPopup;
}

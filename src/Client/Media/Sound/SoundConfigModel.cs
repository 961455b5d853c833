namespace RvAppBase;

/// <summary>How loud the player wants music, effects and voices.</summary>
public sealed class SoundConfigModel
{
    public SoundData Bgm = new();
    public SoundData Se = new();
    public SoundData Voice = new();
    public bool IsAllSoundMute;

    public sealed class SoundData
    {
        public float Volume = 0.5f;
        public bool IsMute;
    }
}

/*
 * The sound manager's play and stop events keep a set of the voices now playing, and a flag tells
 * which way the music's volume moves. Each frame takes one step that way and passes the result to
 * the BGM sources as ducking. New music skips the fade and jumps to full volume.
 */
namespace RvAppBase;

/// <summary>Lowers the music as long as somebody speaks. Music that begins meanwhile stays loud.</summary>
public sealed class SoundVolumeManager : Component
{
    private const float VOLUME_DEFAULT = 1;
    private const float DUCKING_BGM_DIVISOR = 2;
    private const float TIME_FADE_OUT = 0.3f;
    private const float TIME_FADE_IN = 5;
    private const float FADE_IN_START_DELAY_TIME = 0.5f;

    private readonly HashSet<AudioItem> _speaking = [];
    private float _CurrentBGMVolume = VOLUME_DEFAULT;
    private bool _isLowered;
    private float _silence;

    protected override void OnCreate()
    {
        SoundManager.OnPlay += Begin;
        SoundManager.OnStop += End;
    }

    protected override void OnDestroy()
    {
        SoundManager.OnPlay -= Begin;
        SoundManager.OnStop -= End;
    }

    protected override void OnFrame()
    {
        // Silence counts only while the set is empty and restarts whenever a voice ends, so a
        // short gap between two lines doesn't raise the music.
        if (_speaking.Count == 0 && (_silence += GameClock.FrameTime) >= FADE_IN_START_DELAY_TIME)
            _isLowered = false;
        const float low = VOLUME_DEFAULT / DUCKING_BGM_DIVISOR;
        // Scaled to the whole way of 0.5, so a frame of 0.03 s lowers 1 to 0.95.
        var change = GameClock.FrameTime * (VOLUME_DEFAULT - low);
        SetVolume(_isLowered
            ? Math.Max(low, _CurrentBGMVolume - change / TIME_FADE_OUT)
            : Math.Min(VOLUME_DEFAULT, _CurrentBGMVolume + change / TIME_FADE_IN));
    }

    private void Begin(AudioItem item)
    {
        // A voice that joins others doesn't lower music that has begun since.
        if (item.Type == SoundManager.Types.Voice && _speaking.Add(item) && _speaking.Count == 1)
            _isLowered = true;
        if (item.Type != SoundManager.Types.BGM)
            return;
        _isLowered = false;
        SetVolume(VOLUME_DEFAULT);
    }

    private void End(AudioItem item)
    {
        if (_speaking.Remove(item))
            _silence = 0;
    }

    private void SetVolume(float volume)
    {
        if (_CurrentBGMVolume == volume)
            return;
        _CurrentBGMVolume = volume;
        foreach (var item in SoundManager.Sources.Where(item => item.Type == SoundManager.Types.BGM))
            item.Ducking = volume;
    }
}

/*
 * Drives SoundManager frame by frame and compares the last sample of the mix with the sum of the
 * levels that should be sounding. The constructor sets short fade times and hooks Listen to the
 * output; Hear runs frames and then checks what Listen has kept. Since the manager is static,
 * Dispose silences all types and waits before it unhooks.
 */
using Clubroom.Engine.Objects;
using Clubroom.Engine.Sound;

namespace Clubroom.Client.Tests.Media;

/// <summary>
/// Listens to the mix while screens ask for sounds. Every clip is one long note of a level of its own, so that what is
/// heard tells what plays how loud.
/// </summary>
public sealed class SoundManagerTests : IDisposable
{
    private readonly GameFiles _files = new();
    private float _heard;

    public SoundManagerTests()
    {
        // The settings are saved before Init, so that the waits below can be reckoned from these
        // fades: 0.5 seconds for music, 0.2 for effects and voices.
        new ProjectSetting { SoundBgmCrossFadeTime = 0.5f, SoundBgmStopFadeTime = 0.5f, SoundSeStopFadeTime = 0.2f, SoundVoiceStopFadeTime = 0.2f }.Save();
        ProjectSetting.Init(() => { });
        ControllerBase.IsComponentEnabled = true;
        SoundOutput.Heard += Listen;
    }

    public void Dispose()
    {
        foreach (var type in Enum.GetValues<SoundManager.Types>())
            SoundManager.Play(null, type);
        // Seven seconds outlast the fades and the slow return of music after a voice, so the next
        // test starts from silence and full level.
        Pass(7);
        SoundOutput.Heard -= Listen;
        ControllerBase.IsComponentEnabled = false;
        _files.Dispose();
    }

    [Fact]
    public void Music_steps_back_while_two_voices_speak_and_returns_when_both_have_ended()
    {
        SoundManager.Play(Sound("song", 60, 0.4f), SoundManager.Types.BGM);
        Hear(0.6f, 0.4f);
        // The voices have level 0, so what is heard is the music alone: 0.4 normally, 0.2 while a
        // voice speaks.
        var (first, second) = (Sound("first", 60, 0), Sound("second", 2, 0));
        SoundManager.Play(first, SoundManager.Types.Voice);
        Hear(0.5f, 0.2f);
        SoundManager.Play(second, SoundManager.Types.Voice);
        first.State = SoundModel.States.Stop;
        Hear(1, 0.2f);
        // Ending what has ended doesn't count as another end.
        first.State = SoundModel.States.Play;
        first.State = SoundModel.States.Stop;
        Hear(1, 0.2f);
        // Halfway from 0.2 to 0.4 after about three seconds: the music takes some six seconds to
        // return, though it steps back within 0.3.
        Hear(3, 0.3f, within: 0.02f);
        SoundManager.Play(Sound("third", 60, 0), SoundManager.Types.Voice);
        Hear(0.3f, 0.2f);
        SoundManager.Play(null, SoundManager.Types.Voice);
        Hear(6, 0.4f);
    }

    [Fact]
    public void Behind_the_loading_screen_only_music_begins_that_is_meant_to()
    {
        ControllerBase.IsComponentEnabled = false;
        SoundManager.Play(Sound("voice", 60, 0.2f), SoundManager.Types.Voice);
        Hear(0.5f, 0);
        var home = new SoundModel(null, Sound("home", 60, 0.4f).Clip!, isPlayForce: false) { IsHeardWhileLoading = true };
        SoundManager.Play(home, SoundManager.Types.BGM);
        Hear(0.6f, 0.4f);
        // Music at half its level and the voice add up to 0.2 + 0.2 = 0.4.
        ControllerBase.IsComponentEnabled = true;
        // The voice speaks now, and the music steps back for it.
        Hear(1, 0.4f);
    }

    [Fact]
    public void A_sound_replayed_while_it_fades_out_is_heard_whole_and_ends_once()
    {
        var ends = 0;
        var voice = Sound("voice", 1, 0.3f);
        voice.OnComplete = () => ends++;
        SoundManager.Play(voice, SoundManager.Types.Voice);
        Hear(0.5f, 0.3f);
        voice.State = SoundModel.States.Stop;
        // Half of the 0.2 second fade has passed, so half of 0.3 is left, and the end is not told
        // before the fade is over.
        Hear(0.1f, 0.15f, within: 0.04f);
        Assert.Equal(0, ends);

        voice.State = SoundModel.States.Play;
        SoundManager.Play(voice, SoundManager.Types.Voice);
        Pass(0.3f);
        // 0.8 seconds after the replay the voice still sounds. Had it gone on from the 0.6 seconds
        // already played, its one second would be over.
        Hear(0.5f, 0.3f);
        Hear(0.4f, 0);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void Pieces_fade_into_each_other_and_one_that_plays_stays()
    {
        var (first, second) = (Sound("a", 60, 0.4f), Sound("b", 60, 0.4f));
        SoundManager.Play(first, SoundManager.Types.BGM);
        Hear(0.6f, 0.4f);
        SoundManager.Play(second, SoundManager.Types.BGM);
        // In the middle of the cross-fade both pieces stand near 0.2, so the sum stays at 0.4.
        Hear(0.25f, 0.4f, within: 0.02f);
        Hear(0.5f, 0.4f);
        Assert.Equal(SoundModel.States.Stop, first.State);
        Assert.True(SoundManager.BgmPath == second && !first.IsPlaying && second.IsPlaying);
        SoundManager.SetVolume(SoundManager.Types.BGM, 0.5f);
        Hear(0.1f, 0.2f);
        // The volume belongs to the static manager and would halve the music of later tests.
        SoundManager.SetVolume(SoundManager.Types.BGM, 1);
    }

    [Fact]
    public void One_effect_asked_for_twice_sounds_once_and_a_full_pool_gives_up_the_oldest()
    {
        SoundManager.Play(Sound("music", 60, 0.01f), SoundManager.Types.BGM);
        SoundManager.Play(Sound("se", 60, 0.02f), SoundManager.Types.SE);
        SoundManager.Play(Sound("se", 60, 0.02f), SoundManager.Types.SE);
        // Two models with the same name add 0.02 only once to the music's 0.01.
        Hear(0.6f, 0.03f);

        var ended = new List<int>();
        for (var i = 0; i < SoundManager.AUDIO_COUNT; i++)
        {
            // The loop variable is shared by all lambdas, so each callback needs its own copy of
            // the number.
            var (number, sound) = (i, Sound($"se{i}", 60, 0.02f));
            sound.OnComplete = () => ended.Add(number);
            SoundManager.Play(sound, SoundManager.Types.SE);
            Pass(0.05f);
        }
        // The earlier "se" and number 0 have given way, which leaves the music and AUDIO_COUNT - 1
        // effects.
        Hear(0.1f, 0.01f + 0.02f * (SoundManager.AUDIO_COUNT - 1));
        Assert.Equal([0], ended);
    }

    private static SoundModel Sound(string name, float seconds, float level)
    {
        // The level must stay below 1, because 32768 does not fit into a short.
        var samples = new short[(int)(seconds * 44100)];
        Array.Fill(samples, (short)(level * 32768));
        return new(name, new AudioClip(name, samples, 1, 44100), isPlayForce: false);
    }

    private static void Pass(float seconds)
    {
        // Halves round to the even number: 0.25 seconds are 12.5 frames and run as 12.
        for (var frames = MathF.Round(seconds * 50); frames > 0; frames--)
            GameLoop.Run(0.02);
    }

    private void Hear(float after, float level, float within = 0.002f)
    {
        Pass(after);
        Assert.Equal(level, _heard, within);
    }

    private void Listen(ReadOnlySpan<float> samples) => _heard = samples.Length > 0 ? samples[^1] : _heard;
}

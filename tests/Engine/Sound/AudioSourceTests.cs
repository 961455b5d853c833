/*
 * Plays computed clips and compares the mixed output sample by sample. Source puts a clip on a new
 * object in the active scene, Run steps the game in hundredths of a second, and SoundOutput.Heard
 * hands mixed blocks to Listen, which gathers the left channel in _heard. The output and the scene
 * are static and outlive a test, so the constructor subscribes, and Dispose unsubscribes and
 * destroys the objects.
 */
using Clubroom.Engine.Objects;
using Clubroom.Engine.Sound;

namespace Clubroom.Engine.Tests.Sound;

/// <summary>Listens to what would come out of a sound card. A hundredth of a second has 441 samples.</summary>
public sealed class AudioSourceTests : IDisposable
{
    private readonly List<float> _heard = [];

    public AudioSourceTests() => SoundOutput.Heard += Listen;

    public void Dispose()
    {
        SoundOutput.Heard -= Listen;
        // Destroying may change Roots, so the loop goes over a copy.
        foreach (var root in Scene.Active.Roots.ToArray())
            root.Destroy();
        GameLoop.Run(0.01);
        GameLoop.Run(0.01);
    }

    [Fact]
    public void Sources_of_one_frame_start_on_one_sample_and_loop_without_a_seam()
    {
        // In a ramp the value of a sample tells its index. The song jumps from 700 back to 200, so
        // at output 999 it is at 499, and at 1200, after the second jump, at 200 again. The voice
        // ends at 1000.
        var (song, voice) = (Source(Ramp(1000)), Source(Ramp(1000)));
        (song.IsLooping, song.LoopStart, song.LoopEnd) = (true, 200, 700);
        song.Play();
        voice.Play();
        Assert.True(song.IsPlaying);
        Run(3);

        Assert.Equal(Value(0) * 2, _heard[0], 1e-5);
        Assert.Equal(Value(699) * 2, _heard[699], 1e-5);
        Assert.Equal(Value(200) + Value(700), _heard[700], 1e-5);
        Assert.Equal(Value(499) + Value(999), _heard[999], 1e-5);
        Assert.Equal(Value(500), _heard[1000], 1e-5);
        Assert.Equal(Value(200), _heard[1200], 1e-5);
        Assert.False(voice.IsPlaying);
        Assert.Equal(200 + 1323 - 1200, song.Position);
    }

    [Fact]
    public void Frames_move_sounds_on_when_the_card_takes_none()
    {
        var song = Source(Flat(44100, 0.5f));
        song.Play();
        Run(1);
        // Once the card itself asks for samples, it alone moves the song: 882 pairs are supplied,
        // and the five frames after that add nothing. After 600 ms without a request the frames
        // take over again and add 5 * 441 = 2205.
        SoundOutput.Supply(new float[882 * 2]);
        Run(5);
        Assert.Equal(441 + 882, song.Position);

        // Another program has taken the card.
        Thread.Sleep(600);
        Run(5);
        Assert.Equal(441 + 882 + 2205, song.Position);
    }

    [Fact]
    public void A_voice_over_ducked_music_stops_and_replays_without_a_click()
    {
        var (song, voice) = (Source(Flat(44100, 0.5f)), Source(Flat(44100, 0.25f)));
        song.IsLooping = true;
        song.Play();
        Run(2);
        // The song ducked to 0.25 and the voice at 0.25 make 0.5.
        song.Ducking = 0.5f;
        voice.Play();
        Run(2);
        Assert.Equal(0.5f, _heard[^1], 1e-4);

        voice.Stop();
        Assert.False(voice.IsPlaying);
        voice.Play();
        Assert.Equal(0, voice.Position);
        Run(2);
        Assert.Equal(0.5f, _heard[^1], 1e-4);

        voice.Pause();
        song.Fade = 0;
        Run(2);
        Assert.Equal(0, _heard[^1]);
        Assert.Equal(882, voice.Position);
        song.Fade = song.Ducking = 1;
        voice.Play();
        Run(2);
        Assert.Equal(0.75f, _heard[^1], 1e-4);
        // Only a beginning may jump.
        var jumps = _heard.Zip(_heard.Skip(1)).Count(pair => MathF.Abs(pair.Second - pair.First) > 0.01f);
        // The song's beginning is the first sample heard and has none before it, so the two jumps
        // are the voice's two plays from position 0. Ducking, stopping, fading and going on after
        // a pause have to be gradual.
        Assert.Equal(2, jumps);
    }

    [Fact]
    public void Sounds_that_are_too_loud_together_are_lowered_and_not_cut_off()
    {
        var wave = new AudioClip("wave", [.. Enumerable.Range(0, 44100).Select(i => (short)(i % 2 == 0 ? 24576 : 12288))], 1, 44100);
        var (first, second) = (Source(wave), Source(wave));
        first.Play();
        second.Play();
        // Together the samples reach 1.5 and 0.75; lowered by a third they are 1 and 0.5, so the
        // wave keeps its shape. Cutting off would leave the lower one at 0.75.
        Run(2);
        Assert.Equal(1, _heard.Max(), 1e-5);
        Assert.Equal(0.5f, _heard[^1], 1e-3);
        Assert.Equal(1, _heard[^2], 1e-3);

        second.Stop();
        // With one source left, the volume is back to full within this half second.
        Run(50);
        Assert.Equal(0.75f, _heard[^2], 1e-5);
    }

    [Fact]
    public void The_latest_samples_are_as_loud_as_they_sound_and_another_clip_ends_them()
    {
        var source = Source(Ramp(2000));
        source.Volume = 0.5f;
        source.Play();
        Run(1);
        var latest = new float[1024];
        source.ReadLatest(latest);
        // The 441 samples heard fill the buffer from index 583 to its end, and what lies before
        // them is 0.
        Assert.Equal(0, latest[1023 - 441]);
        Assert.Equal(Value(440) / 2, latest[^1], 1e-5);

        source.Clip = Ramp(50);
        Assert.False(source.IsPlaying);
        source.ReadLatest(latest);
        Assert.All(latest, sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void Nothing_is_read_past_the_end_of_a_clip()
    {
        var (sought, empty) = (Source(Ramp(2000)), Source(Ramp(0)));
        sought.Play();
        empty.Play();
        sought.Time = sought.Clip!.Length;
        Run(1);
        Assert.False(sought.IsPlaying || empty.IsPlaying);
        Assert.All(_heard, sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void A_wave_file_is_read_whatever_surrounds_its_samples_and_at_its_own_rate()
    {
        byte[] file =
        [
            .. "RIFF"u8, 0, 0, 0, 0, .. "WAVE"u8, .. "LIST"u8, 3, 0, 0, 0, 1, 2, 3, 0,
            .. "fmt "u8, 16, 0, 0, 0, 1, 0, 2, 0, 0x22, 0x56, 0, 0, 0, 0, 0, 0, 4, 0, 16, 0,
            .. "data"u8, 255, 255, 255, 255, 0, 64, 0, 192, 0, 64, 0, 192, 9,
        ];
        var clip = AudioClip.Read("click", file);
        Assert.Equal((2, 22050, 2), (clip.Channels, clip.SampleRate, clip.Samples));
        // Two samples at half the output rate fill four outputs, and then comes silence.
        Source(clip).Play();
        var right = 0f;
        // Blocks interleave left and right, so index 3 is the right side of the second pair.
        void ListenRight(ReadOnlySpan<float> samples) => right = samples[3];
        SoundOutput.Heard += ListenRight;
        Run(1);
        SoundOutput.Heard -= ListenRight;
        Assert.Equal([0.5f, 0.5f, 0.5f, 0.5f, 0], _heard[..5]);
        Assert.Equal(-0.5f, right);

        Assert.Throws<InvalidDataException>(() => AudioClip.Read("text", "hello"u8.ToArray()));
        Assert.Throws<InvalidDataException>(() => AudioClip.Read("broken", "OggS and nothing more"u8.ToArray()));
    }

    private static float Value(int sample) => sample / 32768f;

    /// <summary>
    /// Samples are shorts, so beyond a length of 32768 the values would wrap round.
    /// </summary>
    private static AudioClip Ramp(int length) => new("ramp", [.. Enumerable.Range(0, length).Select(i => (short)i)], 1, 44100);

    /// <summary>
    /// The value has to stay below 1, because 32768 does not fit a short.
    /// </summary>
    private static AudioClip Flat(int length, float value) => new("flat", [.. Enumerable.Repeat((short)(value * 32768), length)], 1, 44100);

    private static AudioSource Source(AudioClip clip)
    {
        var target = new SceneObject("Source");
        target.MoveTo(Scene.Active);
        var source = target.Add<AudioSource>();
        source.Clip = clip;
        return source;
    }

    private static void Run(int hundredths)
    {
        for (var i = 0; i < hundredths; i++)
            GameLoop.Run(0.01);
    }

    private void Listen(ReadOnlySpan<float> samples)
    {
        for (var i = 0; i < samples.Length; i += 2)
            _heard.Add(samples[i]);
    }
}

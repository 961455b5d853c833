/*
 * Checks which layers of a practice's music sound as students begin and stop to play.
 * PracticeMusic names the paths it needs, the test gives it a source of constant loudness for
 * each, and the game loop then mixes them. Listen keeps the last sample that was put out, and
 * HeardAfter turns it back into a sum of the layer constants.
 */
using Clubroom.Client.Play.Practice;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Sound;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Tests;
using MasterModel;

namespace Clubroom.Client.Tests.Play;

/// <summary>Every layer has a loudness of its own, twice that of the one before: the sum tells which of them sound.</summary>
public sealed class PracticeMusicTests : IDisposable
{
    private const int Trumpet = 1, Flute = 6, Tuba = 3;
    /// <summary>
    /// Powers of two in the order of PracticeMusic.Paths: path 3 has the loudness 100 &lt;&lt; 3 =
    /// 800, which is heard as 8. If the order of the paths changes, these must follow.
    /// </summary>
    private const int Ground = 1, Fever = 2, FirstTrumpet = 4, TheFlute = 8, SecondTrumpet = 16;
    private const int Unit = 100;

    private readonly SceneObject _stage = new("Music");
    private readonly PracticeMusic _music;
    private float _heard;

    public PracticeMusicTests()
    {
        MasterUtil.Tables = new TestContent(new MstInstruments(Trumpet, 1, 1), new MstInstruments(Flute, 6, 6));
        _stage.MoveTo(Scene.Active);
        _music = new([new() { InstrumentId = Trumpet }, new() { InstrumentId = Flute }, new() { InstrumentId = Trumpet, IsConductor = true }]);
        _music.SetSources(_music.Paths.Index().ToDictionary(path => path.Item, path => Source(Unit << path.Index)));
        // The event is static, so Dispose has to take the listener off again, or later tests would
        // go on calling this instance.
        SoundOutput.Heard += Listen;
    }

    public void Dispose()
    {
        SoundOutput.Heard -= Listen;
        _music.Stop();
        _stage.Destroy();
        GameLoop.Run(0.01);
    }

    [Fact]
    public void Layers_come_and_go_in_half_a_second_and_stay_on_one_sample()
    {
        _music.Start();
        // 0.6 seconds are a little more than a fade takes, so no layer is halfway when its
        // loudness is read.
        Assert.Equal(Ground, HeardAfter(0.6f));
        _music.SetInstrument(Trumpet, true);
        _music.SetInstrument(Flute, true);
        Assert.Equal(Ground + FirstTrumpet + TheFlute, HeardAfter(0.6f));

        // Two who play the same have a line each; there is no third, and nobody brought a tuba.
        _music.SetInstrument(Trumpet, true);
        _music.SetInstrument(Trumpet, true);
        _music.SetInstrument(Tuba, true);
        Assert.Equal(Ground + FirstTrumpet + TheFlute + SecondTrumpet, HeardAfter(0.6f));
        // One stop silences the first trumpet, however often it was started, and the second plays
        // on. Fever takes the place of the ground layer: 2 + 8 + 16 = 26.
        _music.SetInstrument(Trumpet, false);
        _music.SetFever(true);
        Assert.Equal(Fever + TheFlute + SecondTrumpet, HeardAfter(0.6f));
        // Silent layers run along too; one that started only when needed would be out of step.
        Assert.Single(_stage.GetAll<AudioSource>().Select(source => source.Position).Distinct());

        _music.End();
        Assert.Equal(0, HeardAfter(0.6f));
        Assert.All(_stage.GetAll<AudioSource>(), source => Assert.False(source.IsPlaying));
    }

    private int HeardAfter(float seconds)
    {
        // Goes in frames of a sixtieth of a second, so that fades advance as they do in the game.
        for (var passed = 0f; passed < seconds; passed += 1 / 60f)
            GameLoop.Run(1 / 60.0);
        return (int)MathF.Round(_heard * 32768 / Unit);
    }

    private AudioSource Source(int loudness)
    {
        var source = _stage.Add<AudioSource>();
        // One second of a single value, looped as a whole, so the moment of listening doesn't
        // matter. All five layers together reach 3100, far below the 32767 at which a sum would be
        // cut off.
        source.Clip = new("layer", [.. Enumerable.Repeat((short)loudness, 44100)], 1, 44100) { LoopEnd = 44100 };
        return source;
    }

    /// <summary>
    /// A block without samples keeps the value heard before.
    /// </summary>
    private void Listen(ReadOnlySpan<float> samples) => _heard = samples.Length > 0 ? samples[^1] : _heard;
}

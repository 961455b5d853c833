using System.Collections;
using Clubroom.Engine.Sound;

namespace Clubroom.Client.Play.Practice;

/// <summary>
/// The music of a practice. Its layers - a ground, one with more fire, and a line for each instrument - all run from the same
/// sample on, and come and go by their loudness alone.
/// </summary>
internal sealed class PracticeMusic
{
    private const float FadeTime = PracticeDefine.BGM_FADE_DURATION / 60f;

    private readonly Layer _PracticeBgm = new(Rpath.PracticeBgm(PracticeDefine.BGM_ID, 1));
    private readonly Layer _PracticeFeverBgm = new(Rpath.PracticeBgm(PracticeDefine.BGM_ID, 2));
    private readonly List<(int InstrumentId, Layer Layer)> _InstrumentBgm = [];
    private Routine? _mixing;
    private bool _isFever;

    /// <param name="students">Two who play the same have a line each. Whoever conducts in the end plays before.</param>
    public PracticeMusic(IEnumerable<PracticeDeckCharacter> students)
    {
        foreach (var student in students)
        {
            var category = CategoryOf(student);
            var path = Rpath.InstrumentBgm(PracticeDefine.BGM_ID, category, 1);
            if (_InstrumentBgm.Any(channel => channel.Layer.Path == path))
                path = Rpath.InstrumentBgm(PracticeDefine.BGM_ID, category, 2);
            if (_InstrumentBgm.All(channel => channel.Layer.Path != path))
                _InstrumentBgm.Add((student.InstrumentId, new(path)));
        }
    }

    public IEnumerable<string> Paths => Layers.Select(layer => layer.Path);

    private IEnumerable<Layer> Layers => _InstrumentBgm.Select(channel => channel.Layer).Prepend(_PracticeFeverBgm).Prepend(_PracticeBgm);

    /// <summary>Which of the music's lines and notes an instrument plays.</summary>
    public static int CategoryOf(PracticeDeckCharacter student) => MasterUtil.Get<MstInstruments>(student.InstrumentId).category;

    public void SetSources(IReadOnlyDictionary<string, AudioSource> sources)
    {
        foreach (var layer in Layers)
            layer.Source = sources[layer.Path];
    }

    /// <summary>Begins anew, with the ground alone.</summary>
    public void Start()
    {
        foreach (var layer in Layers)
        {
            (layer.IsHeard, layer.Share) = (layer == _PracticeBgm, layer == _PracticeBgm ? 1 : 0);
            layer.Source!.Stop();
            layer.Source.IsLooping = true;
            layer.Source.Volume = layer.Share * ViewMono.BgmVolume;
            layer.Source.Play();
        }
        _mixing ??= Routines.Start(Mix());
    }

    public void SetFever(bool isFever) => (_PracticeBgm.IsHeard, _PracticeFeverBgm.IsHeard) = (!isFever, isFever);

    /// <summary>Lets one more student with this instrument be heard, or one less.</summary>
    public void SetInstrument(int instrumentId, bool isHeard) =>
        _InstrumentBgm.Find(channel => channel.InstrumentId == instrumentId && channel.Layer.IsHeard != isHeard).Layer?.IsHeard = isHeard;

    /// <summary>Makes way for another music, and comes back as it was; the instruments wait for their players.</summary>
    public void Pause()
    {
        _isFever = _PracticeFeverBgm.IsHeard;
        End();
    }

    public void Resume()
    {
        Start();
        SetFever(_isFever);
    }

    /// <summary>Fades everything out, and ends.</summary>
    public void End()
    {
        foreach (var layer in Layers)
            layer.IsHeard = false;
    }

    /// <summary>Leaves everything at once, as the scene does at its end.</summary>
    public void Stop()
    {
        _mixing?.Stop();
        _mixing = null;
    }

    private IEnumerator Mix()
    {
        do
        {
            yield return null;
            foreach (var layer in Layers)
            {
                if (!layer.Source.IsAlive())
                    yield break;
                var step = GameClock.FrameTime / FadeTime;
                layer.Share = Math.Clamp(layer.Share + (layer.IsHeard ? step : -step), 0, 1);
                layer.Source.Volume = layer.Share * ViewMono.BgmVolume;
            }
        }
        while (Layers.Any(layer => layer.IsHeard || layer.Share > 0));
        foreach (var layer in Layers)
            layer.Source!.Stop();
        _mixing = null;
    }

    private sealed class Layer(string path)
    {
        public string Path => path;

        public AudioSource? Source { get; set; }

        public bool IsHeard { get; set; }

        /// <summary>How much of its loudness the layer has at the moment.</summary>
        public float Share { get; set; }
    }
}

/*
 * Loads and plays the voices, notes and check music of a practice. _LoadSound picks the paths, has
 * IntaractiveMusic load them together with the layers of _music, and keeps the resulting sources
 * in fields, which stay null until then. The linkers' callbacks later play them through Play and
 * FadeOut. The result's music goes another way, through _Sound.Bgm.
 */
using System.Collections;
using Clubroom.Engine.Sound;

namespace Clubroom.Client.Play.Practice;

// What is to be heard beside the music of the waves. Everything is loaded before the practice begins.
public sealed partial class PracticeController
{
    private const int ResultBgm = 5;

    private PracticeMusic _music = null!;
    private AudioSource _LetsCheckBgm = null!, _LetsCheckStartVoice = null!, _LetsCheckResultVoice = null!, _ResultSdVoice = null!, _ResultCardVoice = null!;

    /// <summary>The note with which each student counts in her points.</summary>
    private AudioSource[] _InstrumentSe = [];

    private static void Play(AudioSource? source, float volume)
    {
        // An order beyond the last student arrives here as null and stays silent.
        if (source is null)
            return;
        // A source that is still sounding starts over.
        source.Stop();
        source.Volume = volume;
        source.Play();
    }

    private static void FadeOut(AudioSource source) => Routines.Start(FadeOutRoutine(source));

    private static IEnumerator FadeOutRoutine(AudioSource source)
    {
        // 30 sixtieths make half a second; with 0.125 seconds left, Fade is 0.25.
        const float time = PracticeDefine.BGM_FADE_DURATION / 60f;
        for (var left = time; left > 0 && source.IsAlive(); left -= GameClock.FrameTime)
        {
            source.Fade = left / time;
            yield return null;
        }
        // The source may be destroyed during the fade, when the sounds are unloaded.
        if (!source.IsAlive())
            yield break;
        source.Stop();
        // Fade outlives the stop, so without this the next Play would be almost silent.
        source.Fade = 1;
    }

    private static T Any<T>(IReadOnlyList<T> choices) => choices[Random.Shared.Next(choices.Count)];

    private void PlayResultBgm()
    {
        var bgm = new SoundModel(Rpath.Bgm(ResultBgm));
        Define.Sound.SetLoop(bgm, Define.Sound.BgmType.Normal, ResultBgm);
        _Sound.Bgm = bgm;
    }

    private void _LoadSound(Action done)
    {
        var bgm = Rpath.Bgm(_MstMusics.letsCheckBgmId);
        var startVoice = _Linker.IsTutorial
            ? Rpath.Voice(PracticeDefine.TUTORIAL_CHECK_START_CHARA_ID, PracticeDefine.TUTORIAL_CHECK_START_VOICE_ID)
            : Rpath.Voice(Any(_ApiData.Characters).CharacterId, Any(PracticeDefine.CHECK_START_VOICE_ID));
        var resultVoice = _Linker.IsTutorial
            ? Rpath.Voice(PracticeDefine.TUTORIAL_CHECK_RESULT_CHARA_ID, PracticeDefine.TUTORIAL_CHECK_RESULT_VOICE_ID)
            : Rpath.Voice(Any(_ApiData.Characters).CharacterId, Any(PracticeDefine.CHECK_RESULT_VOICE_ID));
        // In the order of _SortedCharacters, so an index into _InstrumentSe is a student's place.
        // Students with equal paths share one source.
        string[] notes = [.. _SortedCharacters.Select(NoteOf)];

        _ViewModel.IntaractiveMusic.LoadPathList = [.. _music.Paths.Concat([bgm, startVoice, resultVoice, _ResultLinker.SdVoicePath, _ResultLinker.CardVoicePath, .. notes]).Distinct()];
        _ViewModel.IntaractiveMusic.OnLoaded = sources =>
        {
            _music.SetSources(sources);
            (_LetsCheckBgm, _LetsCheckStartVoice, _LetsCheckResultVoice) = (sources[bgm], sources[startVoice], sources[resultVoice]);
            (_ResultSdVoice, _ResultCardVoice) = (sources[_ResultLinker.SdVoicePath], sources[_ResultLinker.CardVoicePath]);
            _InstrumentSe = [.. notes.Select(note => sources[note])];
            // The view calls OnLoaded again at a later change when nothing is missing; left in
            // place, it would report the preload as done twice.
            _ViewModel.IntaractiveMusic.OnLoaded = null;
            done();
        };
    }

    /// <summary>The note that the piece has for a student's place.</summary>
    private string NoteOf(PracticeDeckCharacter student, int place)
    {
        // Places count from 0 and orders from 1: place 0 looks for order 1. Without a row the
        // error is logged and the interval becomes place + 1.
        var score = Array.Find(_MstMusicScores, mst => mst.order == place + 1);
        if (score is null)
            Log.Error($"[Practice] MstMusicScores is not Found -> {place}");
        return Rpath.InstrumentSe(PracticeDefine.BGM_ID, PracticeMusic.CategoryOf(student), score?.interval ?? place + 1, student.IsConductor);
    }
}

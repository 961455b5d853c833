/*
 * Plays an event's concert inside the practice scene, either alone or between two waves. Load
 * gives the linker its stages and callbacks and hands it to the concert's controller; PlayConcert
 * may be called only after OnLoaded has come back. Concerts between waves and replays go through
 * ChangeTo, which swaps the stages while the screen is covered. _concert holds the linker in use,
 * so leaving or replaying ends the concert that is really running.
 */
namespace Clubroom.Client.Play.Practice;

// The concerts of events are played in this scene, on their own or while a practice waits between two waves.
public sealed partial class PracticeController
{
    private EventConcertLinkerModel _concert = null!;

    private void PlayConcertAlone(EventConcertLinkerModel concert)
    {
        // Set before Load, so that a concert that is ready at once can still clear it.
        var isLoading = true;
        ShowConcert();
        Load(concert, () => isLoading = false);
        _ShowScene(() => concert.PlayConcert!(), isSync: true, () => isLoading);
    }

    /// <param name="onBack">Goes on with the practice; told which concerts don't wait any more.</param>
    private void PlayConcertBetween(EventConcertLinkerModel concert, Action<HashSet<int>> onBack)
    {
        concert.BackPractice = () => _ViewModel.GUIRootFadeAnim = new AnimModel().Add(PracticeAnimationDefine.CUTIN_START_FADE_OUT).OnComplete(() =>
        {
            // Reads _concert and not the parameter: after a replay another linker is in use, and
            // Replay has handed this same callback on to it.
            _Sound.Bgm = null;
            _concert.ActionEnd!();
            _ClearViewState();
            _ViewModel.TimelineCamera_State = _ViewModel.PracticeBackground_State = _ViewModel.Practice_State = ViewState.Normal;
            _music.Resume();
            onBack(_concert.ClearConcertIds);
        });
        ChangeTo(concert, () =>
        {
            // The practice's stage was only resting: two stages can't play at once.
            _ViewModel.PracticeTimeline.Stop();
            _music.Pause();
            ShowConcert();
        });
    }

    /// <summary>Covers the screen until the concert can begin.</summary>
    private void ChangeTo(EventConcertLinkerModel concert, Action whileCovered)
    {
        var cover = new AnimModel();
        _ViewModel.GUIRootFadeAnim = cover.Add(PracticeAnimationDefine.CUTIN_START_FADE_OUT, onComplete: () =>
        {
            whileCovered();
            _ShowForceApiLoading();
            Load(concert, () =>
            {
                _HideApiLoading();
                concert.PlayConcert!();
                // The callback below left the animation paused under cover; this lets it run on to
                // the fade-in.
                cover.State = AnimModel.States.Play;
            });
            return AnimModel.States.Pause;
        }).Add(PracticeAnimationDefine.CUTIN_START_FADE_IN);
    }

    private void ShowConcert()
    {
        _ClearViewState();
        _ViewModel.TimelineCamera_State = ViewState.Invisible;
        _ViewModel.EventConcert_State = ViewState.Normal;
    }

    private void Load(EventConcertLinkerModel concert, Action onLoaded)
    {
        _concert = concert;
        (concert.ConcertTimeline, concert.AnniversaryConcertTimeline) = (_ViewModel.ConcertTimeline, _ViewModel.AnniversaryConcertTimeline);
        concert.OnLoaded = onLoaded;
        concert.ReplayConcert = Replay;
        _ViewModel.EventConcert.ActionArgs = concert;
    }

    private void Replay(EventConcertLinkerModel next)
    {
        (next.ClearConcertIds, next.BackPractice) = (_concert.ClearConcertIds, _concert.BackPractice);
        // ChangeTo runs this before Load replaces _concert, so ActionEnd still reaches the old
        // concert.
        ChangeTo(next, () =>
        {
            _Sound.Bgm = null;
            _concert.ActionEnd!();
        });
    }
}

using Clubroom.Client.Screens.Formation;
using Clubroom.Engine.Window;
using static Define.Stage;

namespace Clubroom.Client.Play.Practice;

// In a raid a concert may appear after a wave. It can be played at once, put off or given up; then the practice goes on.
public sealed partial class PracticeMainController
{
    /// <summary>A concert has appeared, in this practice or before it, and waits.</summary>
    private bool _IsAppearanceConcert;

    /// <summary>When it goes again, in seconds since the program's start.</summary>
    private double _concertEnd;

    private void TakeOpenConcert() =>
        (_IsAppearanceConcert, _concertEnd) = (_ApiData.IsAppearanceConcert, _MainLinker.ApiClinentTime + _ApiData.ConcertRemainSeconds);

    /// <summary>Once the time of the concert that waits is over, another one may appear after a later wave.</summary>
    private void DrawConcertsAgain(int index, Action next)
    {
        if (!_IsAppearanceConcert || _concertEnd >= GameClock.RealTime)
        {
            next();
            return;
        }
        _IsAppearanceConcert = false;
        _Api(new PracticeRelotteryPost().Body(new() { event_id = _ApiData.EventId, practice_wave = index }), (answer, _) =>
        {
            foreach (var appearance in answer.AppearanceConcertIds)
                _ApiData.Waves.ElementAtOrDefault(appearance.WaveNum)?.AppearanceConcertId = appearance.ConcertId;
            next();
        });
    }

    /// <param name="resume">Told whether a concert was played, which has left the screen covered.</param>
    private void _ShowConcertPopup(int index, int concertId, Action<bool> resume)
    {
        App.KeepsAwake = false;
        _Api(new PracticePausePost().Body(new() { event_id = _ApiData.EventId, practice_wave = index, isAppearanceConcert = true }), (_, _) =>
        {
            _IsAppearanceConcert = true;
            _Api(new RaidPreparationstageTypemstStageIdGet().Path((int)StageType.Concert, concertId), (answer, _) =>
            {
                var data = new PreparationApiData(answer);
                _concertEnd = GameClock.RealTime + data.ConcertRemainTime;
                Announce(concertId, data.ConcertLevel, () => OfferConcert(concertId, data, resume));
            }, error => _Expired(error, resume));
        }, error => _Expired(error, resume));
    }

    private void Announce(int concertId, int level, Action next)
    {
        _ViewModel.ConcertNameLabel = MasterUtil.Get<MstEventConcerts>(concertId).name ?? "";
        _ViewModel.ConcertLevelLabel = $"Lv{level}";
        _ViewModel.EventIcon = Rpath.EventConcertApearanceIcon(_ApiData.EventId);
        _ViewModel.CutinConcertAnim = new AnimModel().Add(PracticeAnimationDefine.CUTIN_START_CONCERT).OnComplete(next);
    }

    private void OfferConcert(int concertId, PreparationApiData data, Action<bool> resume) => _ViewModel.PreparationPopupContent.ActionArgs = new()
    {
        StageType = StageType.Concert,
        ApiData = data,
        MstId = concertId,
        EventId = _ApiData.EventId,
        IsParcticeToConcert = true,
        PlayConcert = concert => _MainLinker.PlayEventConcert!(concert, over =>
        {
            _IsAppearanceConcert &= !over.Contains(concertId);
            resume(true);
        }),
        OnCancel = () => resume(false),
        OnRetire = () =>
        {
            _IsAppearanceConcert = false;
            resume(false);
        },
        OnExpired = code => _Expired(new(code, ""), resume),
    };

    /// <summary>There is no concert any more. A practice outlives its event and goes on.</summary>
    private void _Expired(RvbExceptionModel error, Action<bool> resume)
    {
        if (error.Code == RvbExceptionCode.EVENT_EXPIRED)
            _ViewModel.EventExpiredPopup.ActionArgs = new() { OnComplete = _ => resume(false) };
        else if (error.Code == RvbExceptionCode.STAGE_EXPIRED)
            _ViewModel.ConcertExpiredPopup.ActionArgs = new() { OnComplete = _ => LeaveForStages() };
        else
            RvbExceptionManager.ThrowException(error);
    }
}

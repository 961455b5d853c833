/*
 * Sends a tap on start down one of several ways: expiry, recovery of what is lacking, a practice,
 * a concert of the main story, or a concert of an event. The practice and the main story's concert
 * hand their request to Begin, which runs it as a step beside the voice and the loading of the
 * scene. Both keep the server's answer in a local linker, which Begin asks for only when its steps
 * are through.
 */
using Clubroom.Client.Platform;
using Clubroom.Client.Play;
using static Define.MobileNotification;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

// From the tap on start to the scene that plays: a student speaks while the server works the play out and the scene loads.
public sealed partial class PreparationPopupController
{
    private const int TUTORIAL_VOICE_CHARACTER_ID = 1;
    private const int StartVoice = 88;

    /// <summary>
    /// With a cost of 10, 3 plays and a boost of 2 this is 60. Start compares it with the player's
    /// strength, and ShowCost prints it.
    /// </summary>
    private int TotalCost => _Stage.Cost * _ChallengeCount * _Boost;

    private void Start()
    {
        // The order counts: time and strength are checked before any play is begun, and strength
        // that just equals the cost is enough.
        if (RemainSeconds <= 0)
            Expire(RvbExceptionCode.STAGE_EXPIRED);
        else if (_Stage.Strength < TotalCost)
            Recover();
        else if (_Stage.Type == StageType.Practice)
            _StartPractice();
        else if (_Stage.EventId == 0)
            _StartNormalConcert();
        else if (_Stage.HasBonus)
            ConfirmBoost();
        else
            _StartEventConcert();
    }

    /// <summary>
    /// The amounts are for a single play, with the count beside them: cost 10, boost 2 and 3 plays
    /// give a UseSp of 20 and a ChallengeNum of 3.
    /// </summary>
    private void Recover() => _ViewModel.RecoveryPopupContent.ActionArgs = new()
    {
        IsRecoveryStamina = _Stage.Type == StageType.Practice,
        IsShowDeficiency = true,
        IsBoost = _Stage.HasGoal,
        BoostRate = _Boost,
        UseStamina = _Stage.Cost,
        UseSp = _Stage.Cost * _Boost,
        ChallengeNum = _ChallengeCount,
        OnRecovery = _ =>
        {
            // Recovering only refreshes the numbers, here and in the header; the player has to tap
            // start again, which repeats the checks.
            ShowStatus();
            _Linker.UpdateHeader?.Invoke(new HeaderLinker { OnlyRefreshUserStatus = true });
        },
    };

    private void _StartPractice()
    {
        // Still null when Begin is called, so Begin gets a function that reads it later, after the
        // answer has filled it.
        PracticeLinker? linker = null;
        Begin(
            R.Scenes.Practice,
            done => _Api(new PracticeStartPost().Body(new()
            {
                event_type = (int)_Stage.EventType,
                practice_id = _Linker.MstId,
                deck_id = _FormationIndex + 1,
                exec_count = _ChallengeCount,
                remember_exec_count = _RememberChallengeCount,
            }), (answer, _) =>
            {
                linker = new() { ApiData = answer.Data, ApiClinentTime = (float)GameClock.RealTime, IsTutorial = _Linker.IsTutorial, TutorialRoot = _Linker.TutorialRoot };
                if (_Linker.IsTutorial)
                    Util.HelpPopup.AddDisplayed([Define.TutorialDefine.PRACTICE_HELP_ID], isEvent: false);
                Report(answer.Data!);
                MobileNotificationManager.SendRecoveryNotification(NotificationId.Stamina, TotalCost);
                // Stays last: it completes the step, and the change of scene that may follow reads
                // the linker.
                done();
            }, Refuse),
            () => linker);
    }

    private void _StartNormalConcert()
    {
        ConcertLinkerModel? linker = null;
        Begin(
            R.Scenes.Concert,
            done => _Api(new ConcertPlaymstConcertIdPost().Path(_Linker.MstId).Body(new()
            {
                deck_id = _FormationIndex + 1,
                play_num = _ChallengeCount,
                remember_exec_count = _RememberChallengeCount,
            }), (answer, _) =>
            {
                linker = new() { ConcertId = _Linker.MstId, ApiData = answer };
                MobileNotificationManager.SendRecoveryNotification(NotificationId.Sp, TotalCost);
                done();
            }),
            () => linker);
    }

    private void Begin(SceneId scene, SrvnTask.Action play, Func<object?> linker)
    {
        const string timer = "[Preparation] ChangeScene";
        DebugTimer.Start(timer);
        SrvnTask.Start(
            [
                DebugTimer.Step(timer, "Voice Played", Speak),
                DebugTimer.Step(timer, "Api Complete", Once(play)),
                DebugTimer.Step(timer, "Scene Loaded", done => AssetManager.LoadScene(scene, done)),
            ],
            () =>
            {
                DebugTimer.End(timer);
                _ChangeScene(scene, linker());
            });
    }

    /// <summary>It is paid for as soon as the server has answered: while the student still speaks, nobody starts it again.</summary>
    private SrvnTask.Action Once(SrvnTask.Action play) => done => play(() =>
    {
        _Input.Lock = true;
        done();
    });

    /// <summary>One of the formation's students gives the sign.</summary>
    private void Speak(Action done)
    {
        // An empty formation must not reach the draw, as there would be no card to take at index
        // 0.
        var cards = Formation.CardFormations!.CardDetails;
        var speaker = _Linker.IsTutorial || cards.Length == 0
            ? TUTORIAL_VOICE_CHARACTER_ID
            : MasterUtil.Get<MstCards>(cards[Random.Shared.Next(cards.Length)].MstCardId).mstCharacterId;
        _ViewModel.Voice = new()
        {
            Type = SoundManager.Types.Voice,
            LoadPath = Rpath.Voice(speaker, StartVoice),
            OnComplete = done,
        };
    }
}

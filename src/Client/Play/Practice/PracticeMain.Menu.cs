/*
 * Opens the menu over a practice and handles pausing and giving up. OpenMenu holds timeline, log
 * and back key through Rest and fills the menu popup, whose two ways out lead over a confirmation
 * to Pause or Retire. Both ask the server first: on success LeaveForStages changes the scene, on
 * failure the player stays in the open menu, and closing that ends the rest.
 */
using Clubroom.Client.Screens.Stages;
using Clubroom.Engine.Window;

namespace Clubroom.Client.Play.Practice;

// The menu: a rest, and the two ways out of a practice.
public sealed partial class PracticeMainController
{
    private const string AND_PRACTICE_SHOW_MENU = nameof(AND_PRACTICE_SHOW_MENU);

    private void SetUpMenu()
    {
        _ViewModel.MenuButton = OpenMenu;
        _OSEvent.AndroidBackKey.Push(_MainLinker.IsTutorial ? null : OpenMenu, AND_PRACTICE_SHOW_MENU);
    }

    private void OpenMenu()
    {
        // The back key gets here without the button, so the button's visibility decides for both.
        if (_ViewModel.MenuButton_State == ViewState.Invisible)
            return;
        Rest(true);
        // Wave is the last one whose finds count: while wave 4 runs it is 3, and 4 once the drops
        // of wave 4 have landed.
        _ViewModel.MenuPopup.ActionArgs = new()
        {
            ApiData = _ApiData,
            Wave = Math.Max(_MainLinker.GetProgress!() - 1, _landedWave),
            ShowPausePopup = () => _ViewModel.PausePopup.ActionArgs = Confirm(Pause),
            ShowRetirePopup = () => _ViewModel.RetirePopup.ActionArgs = Confirm(Retire),
            OnComplete = _ => Rest(false),
        };
    }

    private void Rest(bool isResting)
    {
        if (isResting)
        {
            // Taken off for the rest and put back after it, so that _Play still finds the entry to
            // pop when the practice ends.
            _OSEvent.AndroidBackKey.Pop(AND_PRACTICE_SHOW_MENU);
            _Timeline.Pause();
        }
        else
        {
            _OSEvent.AndroidBackKey.Push(OpenMenu, AND_PRACTICE_SHOW_MENU);
            _Timeline.Resume();
        }
        _ViewModel.LogMessageScroll.IsPause = isResting;
        App.KeepsAwake = !isResting;
    }

    private PracticeConfirmPopupLinkerModel Confirm(Action onOk) => new()
    {
        StageId = _ApiData.StageId,
        EventId = _ApiData.EventId,
        ChallengeCount = _ApiData.ChallengeCount,
        OnComplete = answer =>
        {
            if (answer == (int)PracticeConfirmPopupViewModel.PopupState.Ok)
                onOk();
        },
    };

    /// <summary>
    /// Reports the wave now running, not the last finished one. The timeline already rests.
    /// </summary>
    private void Pause() => _Api(
        new PracticePausePost().Body(new() { event_id = _ApiData.EventId, practice_wave = _MainLinker.GetProgress!() }), (_, _) => LeaveForStages(), Stay);

    private void Retire() => _Api(new ChapterSelectInterruptionDiscardPost().Body(new() { event_id = _ApiData.EventId }), (_, _) => LeaveForStages(), Stay);

    /// <summary>The server won't let the player go: the menu is open still, and the practice can go on.</summary>
    private void Stay(RvbExceptionModel error) => _ViewModel.RefusedPopup.ActionArgs = new()
    {
        TitleLabel = "いまは、はなれられません",
        BodyLabel = "うまくいきませんでした。\nこのまま曲練をつづけるか、あとでもう一度ためしてください。",
    };

    /// <summary>Back to the chapter from which the practice was started.</summary>
    private void LeaveForStages() => _ChangeScene(R.Scenes.Main, new MainLinker
    {
        ContentId = (int)SceneDefine.ContentId.StageSelect,
        ContentLinker = new StageSelectContentLinkerModel { EventId = _ApiData.EventId, MstChapterId = _MstPractice.mstChapterId },
    });
}

/*
 * Gives new players their own buttons on the results screen: keep, draw anew and card details take
 * the place of finish. Drawing anew posts another tutorial draw and replays the motion with its
 * results. Keeping asks first, then has the server store the result and moves on to the story list
 * or home, depending on TutorialRoot.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Title.Tutorial;
using static Define.TutorialDefine;
using TutorialId = Define.Analytics.TutorialId;

namespace Clubroom.Client.Screens.Gacha;

// New players draw until they like what has come; only then are the cards theirs.
public sealed partial class GachaResultController
{
    private void PrepareTutorial()
    {
        _ViewModel.ButtonFinish_State = ViewStateUtil.IsVisible(!_Linker.IsTutorial);
        _ViewModel.ButtonKeep_State = _ViewModel.ButtonTutorialRetry_State = _ViewModel.ButtonCardDetail_State = ViewStateUtil.IsVisible(_Linker.IsTutorial);
        (_ViewModel.ButtonKeep, _ViewModel.ButtonTutorialRetry) = (AskToKeep, DrawAnew);
        _ViewModel.ButtonCardDetail = () => _ViewModel.TutorialGachaDetailPopup.ActionArgs = new()
        {
            GachaCardDetailPopupAction = card => _ViewModel.TutorialGachaCardDetailPopup.ActionArgs = new() { Card = card },
        };
    }

    /// <summary>
    /// Needs ReplayGachaMotion and both master rows in the linker. The motion starts from the
    /// callback of the money update, hence after it.
    /// </summary>
    private void DrawAnew() => _Api(new TutorialGachaPlayPost(), (draw, _) => VirtualMoneyInfo.UpdateVirtualMoneyNum(_ =>
        _Linker.ReplayGachaMotion!(GachaMotionLinker.Tutorial(draw.GachaResults, _Linker.MstGacha!.id, _Linker.MstGachaDetail!.id, _Linker.TutorialRoot))));

    private void AskToKeep() => _ViewModel.TutorialGachaConfirmPopup.ActionArgs = new()
    {
        OnComplete = answer =>
        {
            // Any other answer leaves the player on the results, free to draw anew.
            if (answer == (int)TutorialGachaConfirmPopupViewModel.PopupState.Ok)
                Keep();
        },
    };

    private void Keep()
    {
        TutorialSteps.Send(TutorialId.GachaDecided);
        _Api(new TutorialGachaResultStoragePost(), (_, _) =>
            _ChangeScene(_Linker.TutorialRoot is TutorialRoot.Gacha ? TutorialScenes.StoryList(TutorialRoot.Gacha) : TutorialScenes.Home(TutorialRoot.Normal)));
    }
}

/*
 * Fits the gacha screen to a new player's first draw. PrepareTutorial swaps the usual header and
 * history button for the tutorial's header, sets up its popup and takes over the back key.
 * DrawFirst loads the motion scene and posts the draw, and changes scene when both are done.
 */
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Gacha;

// A new player's first draw: nothing else is on offer, and there is no way but on.
public sealed partial class GachaController
{
    private void PrepareTutorial()
    {
        _ViewModel.Header_State = _ViewModel.ButtonGachaHistory_State = ViewStateUtil.IsVisible(!_Linker.IsTutorial);
        _ViewModel.TutorialHeader_State = ViewStateUtil.IsVisible(_Linker.IsTutorial);
        _ViewModel.TutorialContent.ActionArgs = new()
        {
            IsTutorial = _Linker.IsTutorial,
            TutorialType = TutorialType.GachaSelect,
            TutorialRoot = _Linker.TutorialRoot,
            TutorialInterruptAction = new(
            [
                next => _ViewModel.TutorialGachaPopup.ActionArgs = new()
                {
                    OnComplete = _ => next(),
                },
            ]),
        };
        // An entry without an action, so that back doesn't lead out of the tutorial.
        if (_Linker.IsTutorial)
            _OSEvent.AndroidBackKey.Push(null, nameof(PrepareTutorial));
    }

    private void ShowTutorialCards() => _ViewModel.TutorialGachaDetailPopup.ActionArgs = new()
    {
        GachaCardDetailPopupAction = card => _ViewModel.TutorialGachaCardDetailPopup.ActionArgs = new() { Card = card },
    };

    /// <summary>Costs nothing, so nobody is asked.</summary>
    private void DrawFirst(MstGachaDetails button)
    {
        // Keeps a second tap from posting another draw; nothing in this method unlocks it again.
        _Input.Lock = true;
        // Filled by the second step and read only in the final callback, after both steps have
        // reported done.
        GachaResultData[] results = [];
        SrvnTask.Start(
        [
            done => AssetManager.Load(R.Scenes.GachaMotion.Path, false, _ => done(), typeof(Scene)),
            done => _Api(new TutorialGachaPlayPost(), (draw, _) =>
            {
                results = draw.GachaResults;
                VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => done());
            }),
        ], () => _ChangeScene(R.Scenes.GachaMotion, GachaMotionLinker.Tutorial(results, button.mstGachaId, button.id, _Linker.TutorialRoot)));
    }
}

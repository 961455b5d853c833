/*
 * Sets up two sample scenes around playing: the preparation popup and the recovery popup. Both
 * work by setting the ActionArgs of a popup's controller with fixed values, from a button or, for
 * the first preparation, from the callback given to _ShowScene.
 */
using Clubroom.Client.Screens.Formation;
using Clubroom.Client.Screens.Recovery;
using static Define.Stage;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Samples;

public sealed class PreparationPopupTestViewModel : ViewModelBase
{
    public PreparationController PreparationPopupContent = new();
    public TapAction? ButtonMain;
}

/// <summary>The preparation of the first practice; the button brings that of the first concert.</summary>
public sealed class PreparationPopupTestController : Controller<PreparationPopupTestViewModel>
{
    protected override void _Action(PreparationPopupTestViewModel viewModel)
    {
        // Both stage types use the same popup controller, so a later call replaces the arguments
        // of the earlier one. MstId stays 1, and only the type differs.
        void Prepare(StageType type) => viewModel.PreparationPopupContent.ActionArgs = new() { StageType = type, MstId = 1 };
        viewModel.ButtonMain = () => Prepare(StageType.Concert);
        _ShowScene(() =>
        {
            // Input is locked before the preparation gets its arguments, and both steps wait for
            // the callback of _ShowScene.
            InputInterfaceBase.LockForNow();
            Prepare(StageType.Practice);
        });
    }
}

public sealed class RecoveryPopupSceneViewModel : ViewModelBase
{
    public HeaderController Header = new();
    public TapAction? TestButton, Test2Button;

    [Bind(Hierarchy = R.Hierarchies.RecoveryPopup)]
    public RecoveryPopupContentController RecoveryPopupContent = new();
}

/// <summary>The recovery of stamina and SP for somebody who needs more for the next plays.</summary>
public sealed class RecoveryPopupSceneController : Controller<RecoveryPopupSceneViewModel>
{
    protected override void _Action(RecoveryPopupSceneViewModel viewModel)
    {
        viewModel.Header.ActionArgs = new() { SceneId = ContentId.StageSelect, ChangeContent = SampleScenes.OpenContent, BackButtonAction = SampleScenes.Leave };
        viewModel.TestButton = () => viewModel.RecoveryPopupContent.ActionArgs = new() { IsRecoveryStamina = true, IsShowDeficiency = true, UseStamina = 30, UseSp = 1, ChallengeNum = 2 };
        // Leaves IsRecoveryStamina at its default, where the first button sets it to true, and
        // asks for 20 stamina and 3 challenges instead of 30 and 2.
        viewModel.Test2Button = () => viewModel.RecoveryPopupContent.ActionArgs = new() { IsShowDeficiency = true, UseStamina = 20, UseSp = 1, ChallengeNum = 3 };
        _ShowScene();
    }
}

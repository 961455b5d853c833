/*
 * Prepares the general popups of the tutorial: the choice of its order, the download size, the
 * welcome at the end and a plain question. As a rule _Action fills the view model, ties the
 * linker's callbacks to it and then shows the popup. The start popup also keeps state in its
 * controller: Choose records the root that is picked, and the wrapped OnComplete reports it when
 * the popup is answered.
 */
using Clubroom.Client.Screens.Cards;
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Title.Tutorial;

public sealed class TutorialStartPopupLinkerModel : PopupLinkerModelBase
{
    public Action<TutorialRoot>? SelectTutorialRoot;
}

public sealed class TutorialStartPopupViewModel : PopupViewModelBase
{
    public TutorialProgressRootController NormalTutorialProgressRootController = new();
    public ViewState NormalSelectPanel_State = ViewState.Invisible, NormalSelectIcon_State = ViewState.Invisible;
    public RvbToggleViewModel NormalToggleButton = new();
    public ViewState NormalToggleButton_State;

    public TutorialProgressRootController GachaTutorialProgressRootController = new();
    public ViewState GachaSelectPanel_State = ViewState.Invisible, GachaSelectIcon_State = ViewState.Invisible;
    public RvbToggleViewModel GachaToggleButton = new();
    public ViewState GachaToggleButton_State;

    public AnimModel? AnimModel;

    public enum PopupState { Ok = 0 }
}

/// <summary>Lets a new player choose: first the stories, or first the gacha.</summary>
public sealed class TutorialStartPopupController : PopupControllerBase<TutorialStartPopupViewModel, TutorialStartPopupLinkerModel>
{
    /// <summary>
    /// Follows the toggles through Choose and is read when the popup is answered. _Action sets it
    /// to Normal first, so there is a choice even if the player touches nothing.
    /// </summary>
    private TutorialRoot _chosen;
    /// <summary>
    /// Tells a choice made by the player from the one that _Action makes before the popup is up.
    /// </summary>
    private bool _isShown;

    protected override void _Action(TutorialStartPopupViewModel viewModel, TutorialStartPopupLinkerModel? args)
    {
        // Reset on each opening, or the preset choice would play the toggle animation the second
        // time.
        _isShown = false;
        viewModel.NormalTutorialProgressRootController.ActionArgs = new() { TutorialRoot = TutorialRoot.Normal };
        viewModel.GachaTutorialProgressRootController.ActionArgs = new() { TutorialRoot = TutorialRoot.Gacha };
        viewModel.NormalToggleButton.OnValueChange = isOn => Choose(viewModel, isOn, TutorialRoot.Normal);
        viewModel.GachaToggleButton.OnValueChange = isOn => Choose(viewModel, isOn, TutorialRoot.Gacha);
        // Keeps the caller's own handler so that the wrapper can run it first and then report the
        // root. Calling args.OnComplete inside the wrapper instead would make it call itself
        // without end.
        var complete = args!.OnComplete;
        args.OnComplete = answer =>
        {
            complete(answer);
            args.SelectTutorialRoot?.Invoke(_chosen);
        };
        // Comes before _ShowPopup so that the popup opens with one side already marked.
        Choose(viewModel, isOn: true, TutorialRoot.Normal);
        _ShowPopup(viewModel, args, () => _isShown = true, notAndroidBack: true);
    }

    private void Choose(TutorialStartPopupViewModel viewModel, bool isOn, TutorialRoot root)
    {
        // A toggle that goes off is ignored. Otherwise the side being left could overwrite the
        // choice that was just made.
        if (!isOn)
            return;
        _chosen = root;
        // The chosen side is switched on but its toggle is disabled, so it can't be tapped off and
        // leave no choice. With Gacha, isNormal is false: the gacha toggle is on and disabled, the
        // normal one is off and enabled, and the panel and icon show on the gacha side.
        var isNormal = root == TutorialRoot.Normal;
        (viewModel.NormalToggleButton.Init, viewModel.GachaToggleButton.Init) = (isNormal, !isNormal);
        (viewModel.NormalToggleButton_State, viewModel.GachaToggleButton_State) = (ViewStateUtil.IsEnable(!isNormal), ViewStateUtil.IsEnable(isNormal));
        viewModel.NormalSelectPanel_State = viewModel.NormalSelectIcon_State = ViewStateUtil.IsVisible(isNormal);
        viewModel.GachaSelectPanel_State = viewModel.GachaSelectIcon_State = ViewStateUtil.IsVisible(!isNormal);
        // A new AnimModel is made for each choice, so that changing back and forth plays it again.
        if (_isShown)
            viewModel.AnimModel = new AnimModel().Add("tutorial_start_toggle_se");
    }
}

public sealed class TutorialBulkDownLoadConfirmPopupLinkerModel : PopupLinkerModelBase;

public sealed class TutorialBulkDownLoadConfirmPopupViewModel : PopupViewModelBase
{
    public string CapacityLabel = "";

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Says how much there is to download before the first story.</summary>
public sealed class TutorialBulkDownLoadConfirmPopupController
    : PopupControllerBase<TutorialBulkDownLoadConfirmPopupViewModel, TutorialBulkDownLoadConfirmPopupLinkerModel>
{
    /// <summary>
    /// Shows the popup from the callback of the size query, because the label needs the size; the
    /// caller gets no popup before that.
    /// </summary>
    protected override void _Action(TutorialBulkDownLoadConfirmPopupViewModel viewModel, TutorialBulkDownLoadConfirmPopupLinkerModel? args) =>
        AssetManager.GetDownloadSize(Define.ResourcePath.RESOURCE_PATH, (size, _) =>
        {
            Log.Info($"DownLoadSize ---> {size}");
            viewModel.CapacityLabel = DownloadSize.Format(size);
            _ShowPopup(viewModel, args);
        });
}

public sealed class TutorialClearPopupLinkerModel : CardThanksPopupLinkerModel;

public sealed class TutorialClearPopupViewModel : PopupViewModelBase
{
    public TapAction? ChoiceButton;

    public enum PopupState { Close = 0 }
}

/// <summary>Welcomes a player who has been through the tutorial, and leads to a card to choose.</summary>
public sealed class TutorialClearPopupController : PopupControllerBase<TutorialClearPopupViewModel, TutorialClearPopupLinkerModel>
{
    protected override void _Action(TutorialClearPopupViewModel viewModel, TutorialClearPopupLinkerModel? args)
    {
        // Gives the caller a way to close this popup from outside, since the card choice is opened
        // by the caller's own action.
        args!.ClosePopup = () => _ClosePopup(viewModel);
        // The action is looked up at the tap, so it may still be set after _Action. Without one
        // the tap does nothing, and the popup stays open unless the caller closes it.
        viewModel.ChoiceButton = () => args.OpenSSRCardChoicePopup?.Invoke();
        _ShowPopup(viewModel, args);
    }
}

public sealed class TutorialPopupBaseLinkerModel : PopupLinkerModelBase;

public sealed class TutorialPopupBaseViewModel : PopupViewModelBase
{
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>A question of the tutorial that has to be answered.</summary>
public sealed class TutorialPopupBaseController : PopupControllerBase<TutorialPopupBaseViewModel, TutorialPopupBaseLinkerModel>
{
    /// <summary>
    /// Passes notAndroidBack like the start popup, as both wait for a choice among their own
    /// buttons.
    /// </summary>
    protected override void _Action(TutorialPopupBaseViewModel viewModel, TutorialPopupBaseLinkerModel? args) =>
        _ShowPopup(viewModel, args, notAndroidBack: true);
}

/*
 * Asks whether to go back to the title and reboots the client if the answer is 1. The outer
 * controller assigns the popup's ActionArgs before it shows its own scene; the popup controller
 * then fills in the texts, puts its own OnComplete into those args and shows itself.
 */
namespace Clubroom.Client.Screens.Title;

public sealed class TitleBackViewModel : ViewModelBase
{
    public TitleBackPopupController TitleBackPopup = new();
}

/// <summary>Answers the back key where a screen has nothing to go back to: by the title, if the player agrees.</summary>
public sealed class TitleBackController : Controller<TitleBackViewModel>
{
    protected override void _Action(TitleBackViewModel viewModel)
    {
        viewModel.TitleBackPopup.ActionArgs = new();
        _ShowScene();
    }
}

public sealed class TitleBackPopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public string BodyLabel = "";
}

public sealed class TitleBackPopupController : PopupControllerBase<TitleBackPopupViewModel, DefaultPopupLinker>
{
    protected override void _Action(TitleBackPopupViewModel viewModel, DefaultPopupLinker? args)
    {
        (viewModel.TitleLabel, viewModel.BodyLabel) = ("確認", "タイトルに戻ります、よろしいですか？");
        args!.OnComplete = answer =>
        {
            // With another answer nothing is rebooted and no scene is changed here.
            if (answer == 1)
                _ReBoot();
        };
        _ShowPopup(viewModel, args);
    }
}

namespace Clubroom.Client.Screens.Students;

public sealed class HowToObtainItPopupLinkerModel : PopupLinkerModelBase
{
    public string NameLabel = "";
    public string DescriptionLabel = "";

    /// <summary>Offer to go to the event that gives it.</summary>
    public bool IsChangeSceneEvent;

    /// <summary>The way to the event, for players who accept.</summary>
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
}

public sealed class HowToObtainItPopupViewModel : PopupViewModelBase
{
    public string NameLabel = "";
    public string DescriptionLabel = "";
    public ViewState OkButton_State;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Tells how to get something that the player lacks.</summary>
public sealed class HowToObtainItPopupController : PopupControllerBase<HowToObtainItPopupViewModel, HowToObtainItPopupLinkerModel>
{
    protected override void _Action(HowToObtainItPopupViewModel viewModel, HowToObtainItPopupLinkerModel? args)
    {
        viewModel.NameLabel = args!.NameLabel;
        viewModel.DescriptionLabel = Util.String.ToCodeNewLine(args.DescriptionLabel);
        viewModel.OkButton_State = ViewStateUtil.IsVisible(args.IsChangeSceneEvent);
        args.OnComplete = answer =>
        {
            if (answer == (int)HowToObtainItPopupViewModel.PopupState.Ok)
                Util.Event.ChangeSceneToEvent(args.ChangeContent);
        };
        _ShowPopup(viewModel, args);
    }
}

/*
 * Shows a maintenance notice from built-in text at once, then asks the server and puts its words
 * in their place if they have a title. Show may therefore run twice, and each run writes all the
 * labels of the notice. The scene's loading depends on _isAnswered and on Patience, whichever ends
 * the wait first.
 */
using Clubroom.Client.Platform;
using Clubroom.Client.Ui.Pages;

namespace Clubroom.Client.Screens.Title;

public sealed class MaintenanceViewModel : ViewModelBase
{
    public TapAction? TwitterButton;
    public TapAction? TitleButton;
    public string MaintenanceTitleLabel = "";
    public string ServiceStartLabel = "";
    public ViewState ServiceStartLabel_State = ViewState.Invisible;
    public ViewState MaintenanceContent_State = ViewState.Invisible;
    public string TimeLabel = "";
    public string MaintenanceLabel = "";
    public string UserIdLabel = "";
    public ViewState UserIdLabelContents_State = ViewState.Invisible;
}

/// <summary>Tells why the server plays with nobody, and until when.</summary>
public sealed class MaintenanceController : Controller<MaintenanceViewModel>
{
    private const int WithEndTime = 1;

    /// <summary>How long the screen waits for the server's own words.</summary>
    private const double Patience = 3;

    private MaintenanceViewModel _ViewModel = null!;
    private bool _isAnswered;

    protected override void _Action(MaintenanceViewModel viewModel)
    {
        _ViewModel = viewModel;
        BindButtons();
        _HideApiLoading();

        // A server under maintenance may not even say so: until it does, what is built in has to do.
        Show(new()
        {
            PopupTitle = LocalizeUtil.GetUILocalizeText("[@#メンテナンス_応答なし_タイトル]"),
            PopupMessage = LocalizeUtil.GetUILocalizeText("[@#メンテナンス_応答なし_本文]"),
        });
        _Api(new MaintenanceGet(), (answer, _) =>
        {
            FlagManager.SetMaintenanceFlag(true);
            // Without a title the built-in text stays, but the flag is set and the user id is
            // shown all the same, unless it is 0.
            if (answer.message is { PopupTitle.Length: > 0 } message)
                Show(message);
            _ViewModel.UserIdLabel = $"{answer.UserId}";
            _ViewModel.UserIdLabelContents_State = ViewStateUtil.IsVisible(answer.UserId != 0);
            _isAnswered = true;
        });
        var end = GameClock.RealTime + Patience;
        // Holds until the answer comes or 3 seconds have passed. A later answer still changes the
        // labels.
        _ShowScene(hideLoading: () => !_isAnswered && GameClock.RealTime < end);
    }

    private void BindButtons()
    {
        SoundModel sound = Rpath.TwitterButtonSe();
        _ViewModel.TwitterButton = () =>
        {
            // The page opens only when the button's sound has ended, so this is set before the
            // sound starts.
            sound.OnComplete = () => WebBrowserManager.OpenURL(new Uri(new(ProjectSetting.GetAssetUrl), Constant.SOCIAL_MEDIA_URL).AbsoluteUri);
            _Sound.Se = sound;
        };
        _ViewModel.TitleButton = _ReBoot;
    }

    private void Show(MaintenanceMessage message)
    {
        // Type 1 shows the message together with an end; any other type shows the message alone.
        // The labels of the layout not used are emptied, so that nothing stays from an earlier
        // call.
        var hasEnd = message.MaintenanceType == WithEndTime;
        _ViewModel.MaintenanceTitleLabel = message.PopupTitle;
        _ViewModel.MaintenanceContent_State = ViewStateUtil.IsVisible(hasEnd);
        _ViewModel.ServiceStartLabel_State = ViewStateUtil.IsVisible(!hasEnd);
        (_ViewModel.TimeLabel, _ViewModel.MaintenanceLabel) = hasEnd ? (message.EndAt, message.PopupMessage) : ("", "");
        _ViewModel.ServiceStartLabel = hasEnd ? "" : message.PopupMessage;
    }
}

/*
 * Draws the banner button for what is on just now and decides where a tap on it leads. The
 * controller hides everything, then CreateLogButton picks a subclass of LogoButtonBase by the
 * banner's category, and its constructor calls _Draw, which fills the shared view model. Nothing
 * stores the created object; it lives on in the tap action wherever that goes through OpenInTime,
 * which needs the moment of drawing kept in it. Taps reach their destination through the linker's
 * ChangeContent, so without that callback no content changes.
 */
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Gacha;
using Define;
using static Define.Event;

namespace Clubroom.Client.Screens.Frame;

public sealed class EventLogoLinkerModel
{
    /// <summary>What is on; none hides the button.</summary>
    public OpenBanners? OpenBanner;

    /// <summary>
    /// Takes the content's id as a number and the linker for that content, or null where it needs
    /// none.
    /// </summary>
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
    public bool IsMypage;
}

public sealed class EventLogoViewModel : ViewModelBase
{
    public ViewState EventLogoButton_ViewState;
    public TapAction? EventLogoButton;
    public Asset? EventLogoImage;
    public string EventLogoLabel = "";
    public ViewState LogoBadge_State;

    /// <summary>The event is open.</summary>
    public ViewState EventBalloon_ViewState;

    /// <summary>What a gacha has to say, and whether one of its cards is its picture.</summary>
    public ViewState GachaBalloon_ViewState, GachaPickUpText_ViewState;
    public string GachaBalloonLabel = "";

    public DateExpiredPopupController DateExpiredPopup = new();
}

/// <summary>The button of something that is on just now: an event, a gacha or a row of special missions.</summary>
public sealed class EventLogoController : Controller<EventLogoViewModel, EventLogoLinkerModel>
{
    protected override void _Action(EventLogoViewModel viewModel, EventLogoLinkerModel? args)
    {
        // The subclasses only switch on what they need, so whatever an earlier banner left visible
        // has to go first. With no banner, or one whose master row is missing, the button simply
        // stays hidden.
        viewModel.EventLogoButton_ViewState = viewModel.LogoBadge_State = viewModel.GachaBalloon_ViewState = viewModel.GachaPickUpText_ViewState = viewModel.EventBalloon_ViewState = ViewState.Invisible;
        if (args?.OpenBanner is { } banner)
            LogoButtonBase.CreateLogButton((Banner.IconType)banner.CategoryId, viewModel, args);
    }
}

public abstract class LogoButtonBase
{
    /// <summary>
    /// Field initialisers run before the constructor body, so this is set by the time _Draw runs.
    /// The banner's time limit counts from here.
    /// </summary>
    private readonly double _shownAt = GameClock.RealTime;

    /// <summary>
    /// Draws from the base constructor, so a _Draw must rely on its parameters and not on anything
    /// a subclass constructor body would set up.
    /// </summary>
    protected LogoButtonBase(EventLogoViewModel viewModel, EventLogoLinkerModel linker) => _Draw(viewModel, linker);

    /// <summary>
    /// Creating the object is what draws the button, so a caller may drop the result. A category
    /// without a subclass throws instead of leaving an empty button.
    /// </summary>
    public static LogoButtonBase CreateLogButton(Banner.IconType type, EventLogoViewModel viewModel, EventLogoLinkerModel linker) => type switch
    {
        Banner.IconType.Gachas => new GachaLogo(viewModel, linker),
        Banner.IconType.StepupMission => new StepupMissionLogo(viewModel, linker),
        Banner.IconType.Events => new EventLogo(viewModel, linker),
        _ => throw new InvalidOperationException($"Undefined BannerType! ---> {type}"),
    };

    protected abstract void _Draw(EventLogoViewModel viewModel, EventLogoLinkerModel linker);

    /// <summary>Goes on, unless the time of the banner has run out while it was shown.</summary>
    protected void OpenInTime(EventLogoViewModel viewModel, EventLogoLinkerModel linker, Banner.ExpiredContentType type, Action open)
    {
        // The limit is cut by one second: with LimitSeconds at 60, a tap 59 seconds after drawing
        // still opens, one at 59.5 gets the popup. A limit below 1 never opens.
        if (GameClock.RealTime - _shownAt <= linker.OpenBanner!.LimitSeconds - 1)
        {
            open();
            return;
        }
        // The destination is not opened at all here; when the popup completes, the player is sent
        // to Mypage instead.
        viewModel.DateExpiredPopup.ActionArgs = new()
        {
            BannerContentType = type,
            IsMypage = linker.IsMypage,
            OnComplete = _ => linker.ChangeContent?.Invoke((int)SceneDefine.ContentId.Mypage, null, true),
        };
    }
}

/// <summary>The button of a campaign whose missions come page by page.</summary>
public sealed class StepupMissionLogo(EventLogoViewModel viewModel, EventLogoLinkerModel linker) : LogoButtonBase(viewModel, linker)
{
    protected override void _Draw(EventLogoViewModel viewModel, EventLogoLinkerModel linker)
    {
        var banner = linker.OpenBanner!;
        // The row is looked up before anything is drawn, because the end date in the label comes
        // from it and not from the banner.
        if (MasterUtil.Find<MstStepupMissions>(banner.Id) is not { } campaign)
            return;
        viewModel.EventLogoImage = Rpath.BannerButton(Banner.IconType.StepupMission, banner.Id, 0);
        viewModel.EventLogoLabel = LocalizeUtil.GetUIFormatText("[@#マイページ_基本画面_イベントロゴボタン開催中]", [Util.Date.LastDay(campaign.endAt)]);
        viewModel.EventLogoButton_ViewState = ViewState.Normal;
        // Of the three kinds of button, only this one can show the badge.
        viewModel.LogoBadge_State = ViewStateUtil.IsVisible(banner.IsShowBadge);
        viewModel.EventLogoButton = () => OpenInTime(viewModel, linker, Banner.ExpiredContentType.Event, () =>
            linker.ChangeContent?.Invoke((int)SceneDefine.ContentId.StepupMission, null, true));
    }
}

/// <summary>The button of a gacha that will end; it leads to that one.</summary>
public sealed class GachaLogo(EventLogoViewModel viewModel, EventLogoLinkerModel linker) : LogoButtonBase(viewModel, linker)
{
    protected override void _Draw(EventLogoViewModel viewModel, EventLogoLinkerModel linker)
    {
        var banner = linker.OpenBanner!;
        // The card id goes into the image path, so a gacha can have a picture per card; the other
        // kinds pass 0.
        viewModel.EventLogoImage = Rpath.BannerButton(Banner.IconType.Gachas, banner.Id, banner.CardId);
        viewModel.EventLogoLabel = LocalizeUtil.GetUIFormatText("[@#マイページ_基本画面_イベントロゴボタン開催中]", [Util.Date.LastDay(banner.DateText)]);
        (viewModel.GachaBalloon_ViewState, viewModel.GachaBalloonLabel) = (ViewStateUtil.IsVisible(banner.BalloonText != ""), banner.BalloonText);
        // A card id of 0 means that no card is featured, and the pick-up text stays hidden.
        viewModel.GachaPickUpText_ViewState = ViewStateUtil.IsVisible(banner.CardId != 0);
        viewModel.EventLogoButton_ViewState = ViewState.Normal;
        viewModel.EventLogoButton = () => OpenInTime(viewModel, linker, Banner.ExpiredContentType.Gacha, () =>
            linker.ChangeContent?.Invoke((int)SceneDefine.ContentId.Gacha, new GachaLinker { FirstSelectGachaId = banner.Id }, true));
    }
}

/// <summary>The button of an event: announced, open, or ended and still open for its results.</summary>
public sealed class EventLogo(EventLogoViewModel viewModel, EventLogoLinkerModel linker) : LogoButtonBase(viewModel, linker)
{
    protected override void _Draw(EventLogoViewModel viewModel, EventLogoLinkerModel linker)
    {
        var banner = linker.OpenBanner!;
        if (MasterUtil.Find<MstEvents>(banner.Id) is not { } row)
            return;
        viewModel.EventLogoImage = Rpath.BannerButton(Banner.IconType.Events, banner.Id, 0);
        viewModel.EventLogoButton_ViewState = ViewState.Normal;
        // Shared by the open and the ended state, which lead to the same content and differ only
        // in whether the time limit is checked first.
        TapAction open = () => linker.ChangeContent?.Invoke((int)SceneDefine.ContentId.RaidEvent, new RaidEventLinker { EventId = row.id }, true);
        switch ((EventState)banner.Status)
        {
            case EventState.Opend:
                viewModel.EventBalloon_ViewState = ViewState.Normal;
                viewModel.EventLogoLabel = LocalizeUtil.GetUIFormatText("[@#マイページ_基本画面_イベントロゴボタン開催中]", [Util.Date.LastDay(row.endAt)]);
                viewModel.EventLogoButton = open;
                break;
            case EventState.End:
                viewModel.EventLogoLabel = LocalizeUtil.GetUILocalizeText("[@#マイページ_基本画面_イベントロゴボタン開催終了]");
                // Results can be seen only for a while, so this tap goes through OpenInTime. The
                // inner lambda turns the TapAction into the Action expected there.
                viewModel.EventLogoButton = () => OpenInTime(viewModel, linker, Banner.ExpiredContentType.Event, () => open());
                break;
            // Before the start there is no event to enter: the label gives the start date and the
            // tap leads to the notice.
            case EventState.Prestart:
                viewModel.EventLogoLabel = LocalizeUtil.GetUIFormatText("[@#マイページ_基本画面_イベントロゴボタン開催予定]", [Util.String.GetDateTextSeparateShash(row.startAt!)]);
                viewModel.EventLogoButton = () => linker.ChangeContent?.Invoke((int)SceneDefine.ContentId.EventNotice, new EventNoticeContentLinkerModel { EventId = row.id }, true);
                break;
        }
    }
}

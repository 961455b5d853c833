namespace Clubroom.Client.Screens.Home;

public sealed class GiftLimitPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>What the student can't take now; for the opener.</summary>
    public Item? GiftItem;
}

public sealed class GiftLimitPopupViewModel : PopupViewModelBase
{
    // Without a text of the opener's, the layout's stays.
    public string? TitleLabel;
    public string? BodyLabel;
    public string? NoticeLabel;

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Tells that a student can't take a gift; whoever opens it fills in why.</summary>
public sealed class GiftLimitPopupController : PlainPopupController<GiftLimitPopupViewModel, GiftLimitPopupLinkerModel>;

/// <summary>A gift to choose for a student.</summary>
public sealed class GiftItemPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string ItemNameLabel = "";
    public string DescriptionLabel = "";
    public TapAction? UseButton;
    public ViewState FavoriteImage_State = ViewState.Invisible;
}

/*
 * Carries the bound values of one row of the purchase history and computes nothing, so whoever
 * builds the row has to fill in its texts, thumbnail and button.
 */
namespace Clubroom.Client.Screens.Shop;

/// <summary>Something that the player has bought.</summary>
public sealed class HistoryProductPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase HistoryThumSquare = new();
    public string ProductNameLabel = "";
    public string ProductDetailLabel = "";
    public string BuyDateLabel = "";
    public ViewState ProductDetailButton_ViewState;
    public TapAction? ProductDetailButton;
}

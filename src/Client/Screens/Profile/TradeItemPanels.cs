namespace Clubroom.Client.Screens.Profile;

/// <summary>What one side gives in a trade; empty until the other side has chosen.</summary>
public sealed class InOutItemPanelContentViewModel : ViewModelBase
{
    public string ItemName = "";
    public ViewState ItemName_State = ViewState.Invisible;
    public ThumbnailViewModelBase Thumbnail = new();
    public ViewState Thumbnail_State = ViewState.Invisible;
    public ViewState OutMyLabel_State, OutOtherLabel_State, InMyLabel_State, InOtherLabel_State;

    public InOutItemPanelContentViewModel() : this(isOther: true) { }

    public InOutItemPanelContentViewModel(bool isOther)
    {
        InOtherLabel_State = OutOtherLabel_State = ViewStateUtil.IsVisible(isOther);
        InMyLabel_State = OutMyLabel_State = ViewStateUtil.IsVisible(!isOther);
    }

    /// <param name="tellMore">What a long press does.</param>
    public InOutItemPanelContentViewModel(Item item, bool isOther, LongTapAction? tellMore = null) : this(isOther)
    {
        ItemName_State = Thumbnail_State = ViewState.Normal;
        ItemName = TradeDefine.NameOf(item);
        Thumbnail.SetItem(item, showCount: false);
        Thumbnail.ThumRoot_Long = tellMore;
    }
}

/// <summary>An item of a trade with how many the player has before and after it.</summary>
public sealed class InOutItemDetailPanelContentViewModel : ViewModelBase
{
    public ThumbnailViewModelBase Thumbnail = new();
    public ViewState Thumbnail_State = ViewState.Invisible;
    public string ItemName = "";
    public string BeforeHaveNumLabel = "";
    public string AfterHaveNumLabel = "";

    /// <summary>Chooses the item; the empty place with its plus does the same.</summary>
    public TapAction? ChangeButton, PlaceButton;

    public InOutItemDetailPanelContentViewModel() { }

    /// <param name="tellMore">What a long press does.</param>
    public InOutItemDetailPanelContentViewModel(Item item, LongTapAction? tellMore = null)
    {
        Thumbnail_State = ViewState.Normal;
        Thumbnail.SetItem(item, showCount: false);
        Thumbnail.ThumRoot_Long = tellMore;
        ItemName = TradeDefine.NameOf(item);
        BeforeHaveNumLabel = AfterHaveNumLabel = Util.String.GetSeparatedNum(item.ItemNum);
    }
}

/*
 * Holds what one cell of a decoration list shows: a picture, a name, a mark for new things, and
 * the cover and frame that tell its state. Either constructor first lets the item or set fill in
 * its own picture through SetThumbnail, then wires the taps and ends in Show, which turns the
 * flags into view states. Pictures and names start invisible, so whatever isn't filled in stays
 * hidden.
 */
using static Define.Profile;

namespace Clubroom.Client.Screens.Board;

/// <summary>A set or a single thing in a list of decorations.</summary>
public sealed class DecorationPanelViewModel : ViewModelBase
{
    public TapAction? DecorationButton;
    public LongTapAction? DecorationButton_Long;
    public ThumbnailViewModelBase? ItemThum;
    public Asset? PlateThum, BadgeThum, SetThum;
    public ViewState ItemThum_State = ViewState.Invisible, PlateThum_State = ViewState.Invisible, BadgeThum_State = ViewState.Invisible, SetThum_State = ViewState.Invisible;
    public string DecorationName = "", AchieveName = "";
    public ViewState DecorationName_State = ViewState.Invisible, AchieveName_State = ViewState.Invisible;
    public ViewState NewIcon_State;

    /// <summary>The cover over what is in use or can't be chosen, and the word for the first.</summary>
    public ViewState Used_State, UsedLabel_State;

    public ViewState SelectFrame_State;

    public DecorationPanelViewModel() { }

    public DecorationPanelViewModel(MyBoardItemBase item, DecorationPanelData data, Action<MyBoardItemBase> onTap, Action<MyBoardItemBase> onLongTap)
    {
        // Has to come first: ItemThum is null until the item has filled it in, and the check below
        // would then skip the taps of the picture.
        item.SetThumbnail(this);
        (DecorationButton, DecorationButton_Long) = (() => onTap(item), () => onLongTap(item));
        // The picture has tap actions of its own, so it gets the same two as the panel around it.
        if (ItemThum is { } thumbnail)
            (thumbnail.ThumRoot, thumbnail.ThumRoot_Long) = (() => onTap(item), () => onLongTap(item));
        Show(item.IsNew, data);
    }

    public DecorationPanelViewModel(MyBoardSetItemBase set, DecorationPanelData data, Action<MyBoardSetItemBase> onTap)
    {
        set.SetThumbnail(this);
        DecorationButton = () => onTap(set);
        Show(set.IsNew, data);
    }

    /// <summary>Shows a title, or one that stands for all of its form.</summary>
    public void SetTitle(AchieveFormType form, string path, string name)
    {
        // Only the picture of the given form is turned on; a form other than these two throws
        // before the name is set.
        switch (form)
        {
            case AchieveFormType.Plate:
                (PlateThum, PlateThum_State) = (path, ViewState.Normal);
                break;
            case AchieveFormType.PinBadge:
                (BadgeThum, BadgeThum_State) = (path, ViewState.Normal);
                break;
            default:
                throw new InvalidOperationException($"未定義のタイプです ---> {(int)form}");
        }
        (AchieveName, AchieveName_State) = (name, ViewState.Normal);
    }

    private void Show(bool isNew, DecorationPanelData data)
    {
        NewIcon_State = ViewStateUtil.IsVisible(isNew);
        Used_State = ViewStateUtil.IsVisible(data.IsUsed || data.Disable);
        // Disable wins over IsUsed: with both true the cover shows without its word, with IsUsed
        // alone both show, and with Disable alone just the cover.
        UsedLabel_State = ViewStateUtil.IsVisible(data.IsUsed && !data.Disable);
        SelectFrame_State = ViewStateUtil.IsVisible(data.IsSelect);
    }

    public readonly record struct DecorationPanelData(bool IsSelect = false, bool IsUsed = false, bool Disable = false);
}

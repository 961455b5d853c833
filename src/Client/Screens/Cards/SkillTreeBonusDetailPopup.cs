/*
 * Fills the popup that shows the prizes of record notes. The caller passes the prizes and the card
 * in a linker; the controller hides all three groups, lets the type of the first prize pick one,
 * and shows the popup once the view model is filled. A skill prize becomes before-and-after level
 * texts, while lines and items become rows in one of two scroll lists. Each row comes from the
 * constructor for an item or the one for a line.
 */
using static Define.Card;

namespace Clubroom.Client.Screens.Cards;

public sealed class SkillTreeBonusDetailPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Prizes of one kind: skill levels, lines or items.</summary>
    public Item[] Items = [];

    public CardDetail Card = new();
}

public sealed class SkillTreeBonusDetailPopupViewModel : PopupViewModelBase
{
    public ViewState SkillBonusGroup_State, ItemSerifBonusGroup_State, PortrateItemBonusGroup_State;
    public ViewState RhythmIcon, MelodyIcon, HarmonyIcon;
    public string SkillName = "", SkillEffect = "";
    public string BeforeCurrentSkillLevel = "", AfterCurrentSkillLevel = "", MaxSkillLevel = "";
    public RvbScrollViewModel<SkillTreeBonusItemDetailPanelViewModel> ItemBonusScroll = new(), PortrateItemScroll = new();
}

public sealed class SkillTreeBonusItemDetailPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThum = new();
    public ViewState ItemThum_State;

    /// <summary>Stands for a line, which has no picture of its own.</summary>
    [Optional]
    public ViewState SerifThumbnail_State;

    public string ItemName = "", ItemDescription = "";

    public SkillTreeBonusItemDetailPanelViewModel() { }

    public SkillTreeBonusItemDetailPanelViewModel(Item item)
    {
        var mst = Util.Item.GetMstItem(item);
        (ItemThum, ItemName, ItemDescription) = (new(item, showCount: false), mst.name ?? "", mst.description ?? "");
        SerifThumbnail_State = ViewState.Invisible;
    }

    /// <summary>
    /// A line has no item master to read, so the row is worded from the line's order and the card's
    /// name, and the item thumbnail is hidden. Order 2 gives the name "とっておきのひとこと 2".
    /// </summary>
    public SkillTreeBonusItemDetailPanelViewModel(MstSerifs line, MstCards card)
    {
        ItemThum_State = ViewState.Invisible;
        ItemName = $"とっておきのひとこと {line.order}";
        ItemDescription = $"{card.name}{Text("1")}{line.order}{Text("2")}";

        // The two halves around the number share one text key that differs in its last digit.
        static string Text(string part) => LocalizeUtil.GetUILocalizeText($"[@#カード強化：レコード_解放ボーナス詳細_セリフ：アイテム説明{part}]");
    }
}

/// <summary>Shows what notes of a record bring besides values.</summary>
public sealed class SkillTreeBonusDetailPopupController : PopupControllerBase<SkillTreeBonusDetailPopupViewModel, SkillTreeBonusDetailPopupLinkerModel>
{
    protected override void _Action(SkillTreeBonusDetailPopupViewModel viewModel, SkillTreeBonusDetailPopupLinkerModel? linker)
    {
        var (items, card) = (linker!.Items, linker.Card);
        viewModel.SkillBonusGroup_State = viewModel.ItemSerifBonusGroup_State = viewModel.PortrateItemBonusGroup_State = ViewState.Invisible;
        // The first prize decides for the whole array, so callers must pass at least one prize and
        // keep kinds apart; an empty array throws here.
        switch ((ItemType)items[0].ItemType)
        {
            case ItemType.SkillLevel:
                viewModel.SkillBonusGroup_State = ViewState.Normal;
                _InitSkillBonus(viewModel, card, items[0]);
                break;
            case ItemType.GrowUpSerif:
                viewModel.ItemSerifBonusGroup_State = ViewState.Normal;
                viewModel.ItemBonusScroll.List = _ShowLines(card.MstCardId, items);
                break;
            default:
                // One BeforePortrait is enough to send the whole array to the portrait list.
                // Without one, the items use the same group and list as lines do.
                var isPortrait = items.Any(item => item.ItemType == (int)ItemType.BeforePortrait);
                viewModel.PortrateItemBonusGroup_State = ViewStateUtil.IsVisible(isPortrait);
                viewModel.ItemSerifBonusGroup_State = ViewStateUtil.IsVisible(!isPortrait);
                (isPortrait ? viewModel.PortrateItemScroll : viewModel.ItemBonusScroll).List = Array.ConvertAll(items, item => new SkillTreeBonusItemDetailPanelViewModel(item));
                break;
        }
        _ShowPopup(viewModel, linker);
    }

    /// <summary>
    /// The later level is the card's level plus the prize's ItemNum, so the card must be as it was
    /// before the release: level 3 with ItemNum 1 shows 3 and 4.
    /// </summary>
    private static void _InitSkillBonus(SkillTreeBonusDetailPopupViewModel viewModel, CardDetail card, Item skillItem)
    {
        var skill = Util.CardSkill.GetSkillData(card.MstCardId);
        (viewModel.RhythmIcon, viewModel.MelodyIcon, viewModel.HarmonyIcon) = AttributeIcons.Of((AttributeType)skill.Element);
        (viewModel.SkillName, viewModel.SkillEffect) = (MasterUtil.Get<MstCards>(card.MstCardId).skillName ?? "", skill.Description ?? "");
        (viewModel.BeforeCurrentSkillLevel, viewModel.AfterCurrentSkillLevel) = ($"{card.SkillLevel}", $"{card.SkillLevel + skillItem.ItemNum}");
        viewModel.MaxSkillLevel = $"{Util.Card.GetMaxSkillLevel(card.MstCardId)}";
    }

    /// <summary>
    /// For a line prize, ItemId holds the order of the line among the card's Record lines, not the
    /// id of an item, so card, type and order are all needed to find it.
    /// </summary>
    private static SkillTreeBonusItemDetailPanelViewModel[] _ShowLines(int mstCardId, Item[] items)
    {
        var mst = MasterUtil.Get<MstCards>(mstCardId);
        return Array.ConvertAll(items, item => new SkillTreeBonusItemDetailPanelViewModel(
            MasterUtil.GetFirst<MstSerifs>(line => line.mstCardId == mstCardId && line.type == (int)SerifType.Record && line.order == item.ItemId), mst));
    }
}

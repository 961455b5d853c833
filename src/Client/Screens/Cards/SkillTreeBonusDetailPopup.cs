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
    public ViewState SkillBonusGroup_State, ItemSerifBonusGroup_State;
    public ViewState RhythmIcon, MelodyIcon, HarmonyIcon;
    public string SkillName = "", SkillEffect = "";
    public string BeforeCurrentSkillLevel = "", AfterCurrentSkillLevel = "", MaxSkillLevel = "";
    public RvbScrollViewModel<SkillTreeBonusItemDetailPanelViewModel> ItemBonusScroll = new();
}

public sealed class SkillTreeBonusItemDetailPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThum = new();
    public ViewState ItemThum_State, SerifThumbnail_State;
    public string ItemName = "", ItemDescription = "";

    public SkillTreeBonusItemDetailPanelViewModel() { }

    public SkillTreeBonusItemDetailPanelViewModel(Item item)
    {
        var mst = Util.Item.GetMstItem(item);
        (ItemThum, ItemName, ItemDescription) = (new(item, showCount: false), mst.name ?? "", mst.description ?? "");
        SerifThumbnail_State = ViewState.Invisible;
    }

    public SkillTreeBonusItemDetailPanelViewModel(MstSerifs line, MstCards card)
    {
        ItemThum_State = ViewState.Invisible;
        ItemName = $"とっておきのひとこと {line.order}";
        ItemDescription = $"{card.name}{Text("1")}{line.order}{Text("2")}";

        static string Text(string part) => LocalizeUtil.GetUILocalizeText($"[@#カード強化：レコード_解放ボーナス詳細_セリフ：アイテム説明{part}]");
    }
}

/// <summary>Shows what notes of a record bring besides values.</summary>
public sealed class SkillTreeBonusDetailPopupController : PopupControllerBase<SkillTreeBonusDetailPopupViewModel, SkillTreeBonusDetailPopupLinkerModel>
{
    protected override void _Action(SkillTreeBonusDetailPopupViewModel viewModel, SkillTreeBonusDetailPopupLinkerModel? linker)
    {
        var (items, card) = (linker!.Items, linker.Card);
        var (kind, mst) = ((ItemType)items[0].ItemType, MasterUtil.Get<MstCards>(card.MstCardId));
        viewModel.SkillBonusGroup_State = ViewStateUtil.IsVisible(kind == ItemType.SkillLevel);
        viewModel.ItemSerifBonusGroup_State = ViewStateUtil.IsVisible(kind != ItemType.SkillLevel);
        if (kind == ItemType.SkillLevel)
        {
            var skill = Util.CardSkill.GetSkillData(mst.id);
            (viewModel.RhythmIcon, viewModel.MelodyIcon, viewModel.HarmonyIcon) = AttributeIcons.Of((AttributeType)skill.Element);
            (viewModel.SkillName, viewModel.SkillEffect) = (mst.skillName ?? "", skill.Description ?? "");
            (viewModel.BeforeCurrentSkillLevel, viewModel.AfterCurrentSkillLevel) = ($"{card.SkillLevel}", $"{card.SkillLevel + items[0].ItemNum}");
            viewModel.MaxSkillLevel = $"{Util.Card.GetMaxSkillLevel(mst.id)}";
        }
        else
            viewModel.ItemBonusScroll.List = Array.ConvertAll(items, item => kind == ItemType.GrowUpSerif
                ? new SkillTreeBonusItemDetailPanelViewModel(MasterUtil.GetFirst<MstSerifs>(line => line.mstCardId == mst.id && line.type == (int)SerifType.Record && line.order == item.ItemId), mst)
                : new(item));
        _ShowPopup(viewModel, linker);
    }
}

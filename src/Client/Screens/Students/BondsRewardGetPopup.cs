/*
 * Lists what students' grown bonds have brought, one panel for each reward, in the order of the
 * students and of their rewards. The controller flattens the linker's entries and picks a box for
 * each reward by its type: story, line or, for all other types, item. An item also turns on the
 * popup's notice about presents, so the panels must be built before the popup is shown.
 */
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Students;

public sealed class BondsRewardGetPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>An entry for each student whose bond has grown.</summary>
    public BondsRewardModel[] RewardList = [];
}

public sealed class BondsRewardModel
{
    /// <summary>
    /// The student the rewards belong to. Titles of stories and names of lines are looked up with
    /// this id together with the reward's, so a wrong student finds the wrong row or none.
    /// </summary>
    public int MstCharaId;
    /// <summary>
    /// OfLevel fills this with one item for each matching row of the prize table: three rows for a
    /// level give three items, and no row gives an empty list.
    /// </summary>
    public Item[] ReleaseBondsRewardList = [];

    /// <summary>All that reaching a level brings.</summary>
    public static BondsRewardModel OfLevel(int mstCharaId, int level) => new()
    {
        MstCharaId = mstCharaId,
        ReleaseBondsRewardList =
        [
            .. MasterUtil.GetTable<MstCharacterBondLevelPrizes>()
                .Where(mst => mst.mstCharacterId == mstCharaId && mst.level == level)
                .Select(mst => Item.Create(mst.itemId, mst.itemType, mst.itemNum)),
        ],
    };
}

public sealed class BondsRewardGetPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<BondsRewardPanelViewModel> BondsRewardScroll = new();

    /// <summary>Items have gone to the presents.</summary>
    public ViewState AttentionContent_State = ViewState.Invisible;

    public ItemDetailPopupController ItemDetailPopup = new();

    public enum PopupState { Cancel = 0 }
}

/// <summary>A story, a line or an item that a bond has brought: one of three boxes shows.</summary>
public sealed class BondsRewardPanelViewModel : ViewModelBase
{
    /// <summary>
    /// All start hidden, and the controller turns on just one, so a new panel is needed for each
    /// reward.
    /// </summary>
    public ViewState ItemBondsRewardContentBox = ViewState.Invisible, VoiceBondsRewardContentBox = ViewState.Invisible, StoryBondsRewardContentBox = ViewState.Invisible;
    public ThumbnailViewModelBase ItemPrizeThumbnail = new();
    public string ItemNameLabel = "";
    public string ItemNumLabel = "";
    public ThumbnailViewModelBase VoicePrizeThumbnail = new();
    public string VoiceNameLabel = "";
    public ThumbnailViewModelBase StoryPrizeThumbnail = new();
    public string StoryCharaNameLabel = "";
    public string StoryTitleLabel = "";
}

/// <summary>Shows what growing bonds have brought.</summary>
public sealed class BondsRewardGetPopupController : PopupControllerBase<BondsRewardGetPopupViewModel, BondsRewardGetPopupLinkerModel>
{
    protected override void _Action(BondsRewardGetPopupViewModel viewModel, BondsRewardGetPopupLinkerModel? args)
    {
        // Hidden again before the panels are built, as Panel only ever turns it on. Resetting it
        // after the list would wipe out what the items have set.
        viewModel.AttentionContent_State = ViewState.Invisible;
        // The list is filled at once and not lazily, so the notice is settled by the time the
        // popup shows.
        viewModel.BondsRewardScroll.List =
        [
            .. args!.RewardList.SelectMany(student => student.ReleaseBondsRewardList.Select(reward => Panel(viewModel, student.MstCharaId, reward))),
        ];
        viewModel.BondsRewardScroll.ScrollPositon = 0;
        _ShowPopup(viewModel, args);
    }

    private static BondsRewardPanelViewModel Panel(BondsRewardGetPopupViewModel viewModel, int charaId, Item reward)
    {
        var panel = new BondsRewardPanelViewModel();
        switch ((ItemType)reward.ItemType)
        {
            case ItemType.BondsStory:
                _SetBondsStoryPanel(panel, charaId, reward);
                break;
            case ItemType.BondsVoice:
                _SetBondsVoicePanel(panel, charaId, reward);
                break;
            default:
                // One item is enough: two lines and a story leave the notice hidden, while adding
                // a single item shows it.
                viewModel.AttentionContent_State = ViewState.Normal;
                _SetBondsItemPanel(viewModel, panel, reward);
                break;
        }
        return panel;
    }

    private static void _SetBondsStoryPanel(BondsRewardPanelViewModel panel, int charaId, Item reward)
    {
        panel.StoryBondsRewardContentBox = ViewState.Normal;
        panel.StoryPrizeThumbnail.SetItem(Picture(reward), showCount: false);
        panel.StoryCharaNameLabel = MasterUtil.Get<MstCharacters>(charaId).name ?? "";
        // The reward's ItemId is compared with advId, the story's script, and not with the id of
        // the story's own row.
        panel.StoryTitleLabel = MasterUtil.GetFirst<MstCharacterStories>(mst => mst.mstCharacterId == charaId && mst.advId == reward.ItemId).title ?? "";
    }

    private static void _SetBondsVoicePanel(BondsRewardPanelViewModel panel, int charaId, Item reward)
    {
        // The value of MstVoices.type under which the names of these lines are sought.
        const int lines = 1;
        // The name takes two steps. The reward's ItemId finds the student's bond line by voiceId,
        // and the level of that line then finds the voice whose option equals it. A line of level
        // 7 takes its name from the student's voice with option 7.
        var line = MasterUtil.GetFirst<MstCharacterBondSerifs>(mst => mst.mstCharacterId == charaId && mst.voiceId == reward.ItemId);
        panel.VoiceBondsRewardContentBox = ViewState.Normal;
        panel.VoicePrizeThumbnail.SetItem(Picture(reward), showCount: false);
        panel.VoiceNameLabel = MasterUtil.GetFirst<MstVoices>(mst => mst.mstCharacterId == charaId && mst.type == lines && mst.option == line.level).name ?? "";
    }

    private static void _SetBondsItemPanel(BondsRewardGetPopupViewModel viewModel, BondsRewardPanelViewModel panel, Item reward)
    {
        panel.ItemBondsRewardContentBox = ViewState.Normal;
        // Only items open the details on a long press, which is why this method needs the popup's
        // view model and the other two don't. The thumbnail is replaced as a whole, since it has
        // to show the reward's own id and not the shared picture.
        panel.ItemPrizeThumbnail = new(reward, showCount: false) { ThumRoot_Long = () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = reward } };
        panel.ItemNameLabel = Util.Item.GetMstItem(reward).name ?? "";
        panel.ItemNumLabel = $"{reward.ItemNum}";
    }

    /// <summary>All stories share one picture, and so do all lines.</summary>
    private static Item Picture(Item reward) => Item.Create(1, reward.ItemType, reward.ItemNum);
}

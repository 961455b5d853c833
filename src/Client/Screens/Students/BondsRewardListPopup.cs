/*
 * Builds the popup that lists one student's prizes for each bond level. The controller takes the
 * student from the linker, groups her rows of the prize table by level and turns each group into
 * one panel. A panel has a box for a story, a voice and another item, and reveals just the boxes
 * whose kind occurs in the group. Whether a prize counts as acquired follows from the student's
 * present bond level alone. The list and the scroll position are filled in before _ShowPopup is
 * called.
 */
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Students;

public sealed class StudentBondsRewardListPopupLinkerModel : PopupLinkerModelBase
{
    public StudentNotebookData StudentNotebookData = new();
}

public sealed class StudentBondsRewardListPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<BondsPrizePanelViewModel> ViewportBase = new();
    public ItemDetailPopupController ItemDetailPopup = new();

    public enum PopupState { Cancel = 0 }
}

/// <summary>What a bond level brings: a story, a line and an item at most.</summary>
public sealed class BondsPrizePanelViewModel : ViewModelBase
{
    public string HeadLineLabel = "";
    public ItemBondsPrizeContentBoxViewModel ItemBondsPrizeContentBox = new();
    public VoiceBondsPrizeContentBoxViewModel VoiceBondsPrizeContentBox = new();
    public StoryBondsPrizeContentBoxViewModel StoryBondsPrizeContentBox = new();
    /// <summary>
    /// Hidden until Panel fills the matching box, so a level with only a voice leaves the story and
    /// item boxes out of sight.
    /// </summary>
    public ViewState ItemBondsPrizeContentBox_State = ViewState.Invisible, VoiceBondsPrizeContentBox_State = ViewState.Invisible,
        StoryBondsPrizeContentBox_State = ViewState.Invisible;
}

/// <summary>A story that comes with a bond level.</summary>
public sealed class StoryBondsPrizeContentBoxViewModel : ViewModelBase
{
    public ThumbnailViewModelBase StoryThumbnail = new();
    public string StoryCharaNameLabel = "", StoryTitleLabel = "";
    public ViewState AcquiredStoryImage_State;

    public StoryBondsPrizeContentBoxViewModel() { }

    public StoryBondsPrizeContentBoxViewModel(Item item, string student, string title, bool isAcquired)
    {
        StoryThumbnail = new(item, showCount: false);
        (StoryCharaNameLabel, StoryTitleLabel) = (student, title);
        AcquiredStoryImage_State = ViewStateUtil.IsVisible(isAcquired);
    }
}

/// <summary>What a bond with a student brings.</summary>
public sealed class ItemBondsPrizeContentBoxViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string ItemNameLabel = "";
    public string ItemNumLabel = "";
    public ViewState AcquiredItemImage_State;

    public ItemBondsPrizeContentBoxViewModel() { }

    public ItemBondsPrizeContentBoxViewModel(Item item, bool isAcquired)
    {
        // The count has a label of its own here, so the thumbnail is told to leave it out.
        ItemThumbnail.SetItem(item, showCount: false);
        ItemNameLabel = Util.Item.GetMstItem(item).name ?? "";
        ItemNumLabel = $"{item.ItemNum}";
        AcquiredItemImage_State = ViewStateUtil.IsVisible(isAcquired);
    }
}

/// <summary>All that the bond with a student brings, level by level.</summary>
public sealed class StudentBondsRewardListPopupController : PopupControllerBase<StudentBondsRewardListPopupViewModel, StudentBondsRewardListPopupLinkerModel>
{
    /// <summary>
    /// Needs args, since the student comes from it. The scroll position is the share of levels
    /// already reached: with 10 levels, 4 of them at or below the student's, it is 0.4. The cast to
    /// float keeps that from being cut to 0, and an empty list gets 0 instead of 0 / 0.
    /// </summary>
    protected override void _Action(StudentBondsRewardListPopupViewModel viewModel, StudentBondsRewardListPopupLinkerModel? args)
    {
        var student = args!.StudentNotebookData;
        // A level without a row forms no group and gets no panel. Groups arise in table order,
        // hence the sort by level.
        var levels = MasterUtil.GetTable<MstCharacterBondLevelPrizes>()
            .Where(prize => prize.mstCharacterId == student.MstCharaId).GroupBy(prize => prize.level).OrderBy(level => level.Key).ToArray();
        viewModel.ViewportBase.List = [.. levels.Select(level => Panel(viewModel, student, level.Key, [.. level]))];
        // The next level to reach comes first; what has come already lies above.
        viewModel.ViewportBase.ScrollPositon = levels.Length == 0 ? 0 : levels.Count(level => level.Key <= student.BondsLevel) / (float)levels.Length;
        _ShowPopup(viewModel, args);
    }

    private static BondsPrizePanelViewModel Panel(StudentBondsRewardListPopupViewModel viewModel, StudentNotebookData student, int level, MstCharacterBondLevelPrizes[] prizes)
    {
        const int lines = 1;
        // The present level counts as reached: at bond level 5 the prizes of level 5 are acquired,
        // those of level 6 are not.
        var isAcquired = student.BondsLevel >= level;
        var panel = new BondsPrizePanelViewModel { HeadLineLabel = $"{level}" };
        // Find takes the first row of this kind; a second story in the same level would not be
        // shown.
        if (Array.Find(prizes, prize => prize.itemType == (int)ItemType.BondsStory) is { } story)
        {
            panel.StoryBondsPrizeContentBox_State = ViewState.Normal;
            // The row's itemId serves to find the title, through advId; the thumbnail's item is
            // made with id 1 instead.
            panel.StoryBondsPrizeContentBox = new(Item.Create(1, story.itemType, story.itemNum), MasterUtil.Get<MstCharacters>(student.MstCharaId).name ?? "",
                MasterUtil.GetFirst<MstCharacterStories>(mst => mst.mstCharacterId == student.MstCharaId && mst.advId == story.itemId).title ?? "", isAcquired);
        }
        if (Array.Find(prizes, prize => prize.itemType == (int)ItemType.BondsVoice) is { } voice)
        {
            panel.VoiceBondsPrizeContentBox_State = ViewState.Normal;
            // The name is found by student, type and bond level, which option holds; the row's
            // itemId plays no part.
            panel.VoiceBondsPrizeContentBox = new(Item.Create(1, voice.itemType, voice.itemNum),
                MasterUtil.GetFirst<MstVoices>(mst => mst.mstCharacterId == student.MstCharaId && mst.type == lines && mst.option == level).name ?? "", isAcquired);
        }
        // Whatever is neither story nor voice lands here, so a new item type would be shown as an
        // ordinary item.
        if (Array.Find(prizes, prize => (ItemType)prize.itemType is not (ItemType.BondsStory or ItemType.BondsVoice)) is { } other)
        {
            // Keeps its real id, because the box looks up the name by this item and the detail
            // popup receives it.
            var item = Item.Create(other.itemId, other.itemType, other.itemNum);
            panel.ItemBondsPrizeContentBox_State = ViewState.Normal;
            panel.ItemBondsPrizeContentBox = new(item, isAcquired);
            // Set from outside, because the box's constructor doesn't know the popup's view model.
            panel.ItemBondsPrizeContentBox.ItemThumbnail.ThumRoot_Long = () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = item };
        }
        return panel;
    }
}

using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Play.Results;

/// <summary>Something that a stage gives or has given; held longer, it tells about itself.</summary>
public sealed class ResultDropItemViewModel : ViewModelBase
{
    [Optional]
    public AnimModel? Anim;

    public ThumbnailViewModelBase ThumSquare = new();
    public ViewState ThumSquare_State;

    /// <summary>Marks the reward of a goal.</summary>
    public ViewState MissionReward_State;

    public ResultDropItemViewModel() { }

    public ResultDropItemViewModel(Item item, bool isReward, ItemDetailPopupController details, bool showCount = true)
    {
        ThumSquare = new(item, showCount) { ThumRoot_Long = () => details.ActionArgs = new() { Item = item } };
        MissionReward_State = ViewStateUtil.IsVisible(isReward);
    }

    /// <summary>Everything once, in the order in which it was found.</summary>
    public static IEnumerable<Item> Merge(IEnumerable<Item> items) => items
        .GroupBy(item => (item.ItemId, item.ItemType))
        .Select(same => Item.Create(same.Key.ItemId, same.Key.ItemType, same.Sum(item => item.ItemNum)));
}

using Clubroom.Client.Delivery;
using Clubroom.Client.Ui.Lists;

namespace Clubroom.Client.Screens.Gallery;

public sealed class SampleCardViewModel : ViewModelBase
{
    private static readonly int[] Cards = [104, 202, 303, 401, 504, 603, 702, 804, 901, 1002, 1103, 1205];

    public TapAction CardButton = () => InputInterfaceBase.InputLock = false;
    public Asset CardImage;
    public string LevelLabel;

    public SampleCardViewModel(int number)
    {
        CardImage = $"Assets/App/Scenes/Gallery/Resources/gallery/cards/{Cards[number % Cards.Length]:00000}.png";
        LevelLabel = $"Lv. {number + 1}";
    }

    public static SampleCardViewModel[] Make(int count) => [.. Enumerable.Range(0, count).Select(number => new SampleCardViewModel(number))];
}

/// <summary>Lists, pagers and pickers.</summary>
public sealed class ListsPageViewModel : ViewModelBase
{
    public RvbScrollViewModel<SampleCardViewModel> CardScroll = new() { List = SampleCardViewModel.Make(1000) };
}

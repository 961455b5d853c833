using Clubroom.Client.Ui.Lists;

namespace Clubroom.Client.Screens.Gallery;

public sealed class SamplePanelViewModel : ViewModelBase
{
    public string NumberLabel = "";
}

/// <summary>Lists, pagers and pickers.</summary>
public sealed class ListsPageViewModel : ViewModelBase
{
    public RvbScrollViewModel<SamplePanelViewModel> CardScroll = new() { List = Samples(1000) };

    private static SamplePanelViewModel[] Samples(int count) =>
        [.. Enumerable.Range(1, count).Select(number => new SamplePanelViewModel { NumberLabel = $"{number}" })];
}

/*
 * Fills scrolls, a pager, a drumroll and a stepwise list with samples made in memory. Make turns
 * the indexes from 0 to count - 1 into view models while ListsPageViewModel is built. The
 * constructor then ties page changes, column changes and the button to the labels and PrizeList.
 */
namespace Clubroom.Client.Screens.Gallery;

public sealed class SampleCardViewModel(int number) : ViewModelBase
{
    private static readonly int[] Cards = [104, 202, 303, 401, 504, 603, 702, 804, 901, 1002, 1103, 1205];

    [Optional]
    public TapAction CardButton = () => { };
    public Asset CardImage = Picture(number);
    [Optional]
    public string LevelLabel = $"Lv. {number + 1}";

    /// <summary>
    /// Goes round the twelve card ids: number 13 gives index 1, so 202, written as 00202. A
    /// negative number would give a negative index and throw.
    /// </summary>
    public static string Picture(int number) =>
        $"Assets/App/Scenes/Gallery/Resources/gallery/cards/{Cards[number % Cards.Length]:00000}.png";
}

public sealed class SampleStudentViewModel(int number) : ViewModelBase
{
    /// <summary>
    /// Students count from 1 and pictures from 0, hence the step back: student 1 gets the picture
    /// of card 104.
    /// </summary>
    public Asset CardImage = SampleCardViewModel.Picture(number - 1);
    public string NumberLabel = $"{number}";
}

public sealed class SampleMonthViewModel(int month) : ViewModelBase
{
    public string MonthLabel = $"{month}月";
}

public sealed class SamplePrizeViewModel(int number) : ViewModelBase
{
    public string NumberLabel = $"{number:#,0}";
}

/// <summary>Lists, pagers and pickers.</summary>
public sealed class ListsPageViewModel : ViewModelBase
{
    public RvbScrollViewModel<SampleCardViewModel> CardScroll = new() { List = Make(1000, i => new SampleCardViewModel(i)) };
    public RvbScrollViewModel<SampleCardViewModel> SmallScroll = new() { List = Make(40, i => new SampleCardViewModel(i)), ScrollPositon = 1 };
    public RvbPagerViewModel<SampleStudentViewModel> StudentPager = new() { List = Make(5, i => new SampleStudentViewModel(i + 1)) };
    public RvbDrumrollViewModel<SampleMonthViewModel> MonthRoll = new() { List = Make(12, i => new SampleMonthViewModel(i + 1)), InitColumn = 3 };
    public string PageLabel = "1人目";
    public string PickLabel = "";
    public ListViewModel<SamplePrizeViewModel> PrizeList = new() { List = Make(4, i => new SamplePrizeViewModel(1000 * (i + 1))), WaitCreate = true };
    public TapAction NextButton;

    /// <summary>
    /// These handlers use other members of the instance, which field initializers may not do.
    /// </summary>
    public ListsPageViewModel()
    {
        StudentPager.OnChangePage = (page, _) => PageLabel = $"{page + 1}人目";
        // Columns count from 0, so column 3 reads as month 4.
        MonthRoll.OnChangeColumn = column => PickLabel = $"{column + 1}月をえらんでいます";
        NextButton = () => PrizeList.StepNext();
    }

    private static T[] Make<T>(int count, Func<int, T> make) => [.. Enumerable.Range(0, count).Select(make)];
}

/*
 * Builds the row of tutorial steps and the corner bar that holds it.
 * TutorialProgressRootController turns a road, a place and an optional skip into icons: Steps lays
 * out the road, Create fills each icon, then MarkProgress and MarkSkip mark them by place.
 * TutorialProgressContentController passes road and place on to such a row and opens or closes the
 * bar at a tap, while its view shifts the strip. Places count from 1 and arrays from 0, so a place
 * is reduced by one wherever it indexes an icon.
 */
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Title.Tutorial;

/// <summary>One of the nine steps on the bar.</summary>
public sealed class TutorialProgressIconContentViewModel : ViewModelBase
{
    public ViewState StartBackground_State = ViewState.Invisible;
    public ViewState CenterBackground_State;
    public ViewState GoalBackground_State = ViewState.Invisible;
    public string StoryProgressLabel = "";
    public ViewState ProgressImageShadow_State = ViewState.Invisible;
    public ViewState ProgressImageStory_State = ViewState.Invisible;
    public string StoryProgressTimeLabel = "";
    public ViewState ProgressImageClub_State = ViewState.Invisible;
    public string ClubProgressTimeLabel = "";
    public ViewState ProgressImageGacha_State = ViewState.Invisible;
    public string GachaProgressTimeLabel = "";
    public ViewState ProgressImageEnd_State = ViewState.Invisible;
    public ViewState ClearIcon_State = ViewState.Invisible;
    public ViewState NowProgress_State = ViewState.Invisible;
    public ViewState SkipProgress_State = ViewState.Invisible;
}

public sealed class TutorialProgressRootLinkerModel
{
    public TutorialRoot TutorialRoot;

    /// <summary>What the row shows as skipped.</summary>
    public TutorialSkip TutorialSkip;

    /// <summary>The player's place from 1 to 9; 0 for none.</summary>
    public int NowProgress;
}

public sealed class TutorialProgressRootViewModel : ViewModelBase
{
    public RvbMeterViewModel ProgressMeter = new();
    public ListViewModel<TutorialProgressIconContentViewModel> ProgressContentList = new();
}

/// <summary>Shows the steps of a road through the tutorial, and the player's place on it.</summary>
public sealed class TutorialProgressRootController : Controller<TutorialProgressRootViewModel, TutorialProgressRootLinkerModel>
{
    /// <summary>
    /// Both roads in Steps have this many entries: six stories, one club, one gacha and the end.
    /// The meter and the closed bar's clamp rely on it, so a road of another length needs a change
    /// here too.
    /// </summary>
    public const int MAX_PROGRESS_NUM = 9;

    public enum IconType
    {
        Story = 0,
        Club = 1,
        Gacha = 2,
        End = 3,
    }

    /// <summary>The place to which a skip leads.</summary>
    public static int TargetOf(TutorialRoot root, TutorialSkip skip) => (root, skip) switch
    {
        (TutorialRoot.Normal, TutorialSkip.Story) => NORMAL_STORY_SKIP_PROGRESS,
        (TutorialRoot.Normal, TutorialSkip.Club) => NORMAL_CLUB_SKIP_PROGRESS,
        (TutorialRoot.Gacha, TutorialSkip.Story) => GACHA_STORY_SKIP_PROGRESS,
        (TutorialRoot.Gacha, TutorialSkip.Club) => GACHA_CLUB_SKIP_PROGRESS,
        _ => throw new ArgumentException("不正なスキップ処理"),
    };

    protected override void _Action(TutorialProgressRootViewModel viewModel, TutorialProgressRootLinkerModel? args)
    {
        // The meter counts from 0 and places from 1: place 1 stands at 0 and place 9 at 8, the end
        // of the range.
        viewModel.ProgressMeter.Size = [0, MAX_PROGRESS_NUM - 1];
        viewModel.ProgressMeter.InitValue = args!.NowProgress - 1;
        viewModel.ProgressContentList.List = CreateIcons(args);
    }

    /// <summary>
    /// The order matters: MarkProgress puts a shadow on every step after the player's, and MarkSkip
    /// then takes it off the target. A root without a road gives an empty array, which has to
    /// return before the first and last icons are touched.
    /// </summary>
    internal static TutorialProgressIconContentViewModel[] CreateIcons(TutorialProgressRootLinkerModel args)
    {
        var icons = Steps(args.TutorialRoot).Select(step => Create(step.Type, step.Story)).ToArray();
        if (icons.Length == 0)
            return icons;
        (icons[0].CenterBackground_State, icons[0].StartBackground_State) = (ViewState.Invisible, ViewState.Normal);
        (icons[^1].CenterBackground_State, icons[^1].GoalBackground_State) = (ViewState.Invisible, ViewState.Normal);
        if (args.NowProgress != 0)
            MarkProgress(icons, args.NowProgress);
        if (args.TutorialSkip != TutorialSkip.None)
            MarkSkip(icons, args.NowProgress, TargetOf(args.TutorialRoot, args.TutorialSkip));
        return icons;
    }

    /// <summary>
    /// Story numbers are labels, not places. On the Normal road story 6 stands at place 7, behind
    /// the club; on the Gacha road the leading gacha step moves it to place 8.
    /// </summary>
    private static (IconType Type, int Story)[] Steps(TutorialRoot root)
    {
        static IEnumerable<(IconType, int)> Stories(int from, int to) => Enumerable.Range(from, to - from + 1).Select(n => (IconType.Story, n));
        return root switch
        {
            TutorialRoot.Normal => [.. Stories(1, 5), (IconType.Club, 0), .. Stories(6, 6), (IconType.Gacha, 0), (IconType.End, 0)],
            TutorialRoot.Gacha => [(IconType.Gacha, 0), .. Stories(1, 5), (IconType.Club, 0), .. Stories(6, 6), (IconType.End, 0)],
            _ => [],
        };
    }

    /// <summary>
    /// Story numbers begin at 1, so story 1 takes the first entry of PROGRESS_TIME_REQUIRED_STORY,
    /// which needs one for each story up to 6. The other types ignore the story number.
    /// </summary>
    private static TutorialProgressIconContentViewModel Create(IconType type, int story) => type switch
    {
        IconType.Story => new()
        {
            ProgressImageStory_State = ViewState.Normal,
            StoryProgressLabel = $"{PROGRESS_STORY_LABEL}{story}",
            StoryProgressTimeLabel = PROGRESS_TIME_REQUIRED_STORY[story - 1] + MINUTE_LABEL,
        },
        IconType.Club => new() { ProgressImageClub_State = ViewState.Normal, ClubProgressTimeLabel = PROGRESS_TIME_REQUIRED_CLUB + MINUTE_LABEL },
        IconType.Gacha => new() { ProgressImageGacha_State = ViewState.Normal, GachaProgressTimeLabel = PROGRESS_TIME_REQUIRED_GACHA + MINUTE_LABEL },
        _ => new() { ProgressImageEnd_State = ViewState.Normal },
    };

    /// <summary>
    /// With now at 3, places 1 and 2 get the clear icon, 3 the current mark and 4 to 9 the shadow.
    /// </summary>
    private static void MarkProgress(TutorialProgressIconContentViewModel[] icons, int now)
    {
        for (var place = 1; place <= icons.Length; place++)
        {
            if (place < now)
                icons[place - 1].ClearIcon_State = ViewState.Normal;
            else if (place == now)
                icons[place - 1].NowProgress_State = ViewState.Normal;
            else
                icons[place - 1].ProgressImageShadow_State = ViewState.Normal;
        }
    }

    /// <summary>
    /// The player's step and the target stay out of the skipped span: from place 3 to a target of
    /// 6, places 4 and 5 are marked and 6 just loses its shadow.
    /// </summary>
    private static void MarkSkip(TutorialProgressIconContentViewModel[] icons, int now, int target)
    {
        for (var place = now + 1; place < target; place++)
            icons[place - 1].SkipProgress_State = ViewState.Normal;
        icons[target - 1].ProgressImageShadow_State = ViewState.Invisible;
    }
}

public sealed class TutorialProgressContentLinkerModel
{
    public TutorialRoot TutorialRoot;
    public int NowProgress;
}

public sealed class TutorialProgressContentViewModel : ViewModelBase
{
    public bool IsChange;
    public int TutorialProgress;
    public TapAction? ShadowImage;
    public ViewState ShadowImage_State = ViewState.Invisible;
    public AnimModel? AnimationSet;
    public TutorialProgressRootController TutorialProgressRoot = new();
    public TapAction? TutorialProgressBackground_Button;

    /// <summary>
    /// Each assignment raises IsChange, even one with the same value, so the view places the strip
    /// again. The initial true goes straight to the backing field and leaves IsChange false.
    /// </summary>
    public bool IsClose
    {
        get;
        set => (field, IsChange) = (value, true);
    } = true;
}

/// <summary>The bar in the corner of the screen: three steps wide until it is tapped.</summary>
public sealed class TutorialProgressContentController : Controller<TutorialProgressContentViewModel, TutorialProgressContentLinkerModel>
{
    protected override void _Action(TutorialProgressContentViewModel viewModel, TutorialProgressContentLinkerModel? args)
    {
        viewModel.TutorialProgress = args!.NowProgress;
        // Needed even if the bar is closed already: the setter raises IsChange, without which the
        // view would not move the strip to the new TutorialProgress.
        viewModel.IsClose = true;
        viewModel.ShadowImage_State = ViewState.Invisible;
        viewModel.TutorialProgressRoot.ActionArgs = new() { TutorialRoot = args.TutorialRoot, NowProgress = args.NowProgress };
        viewModel.ShadowImage = viewModel.TutorialProgressBackground_Button = () => Toggle(viewModel);
    }

    private static void Toggle(TutorialProgressContentViewModel viewModel)
    {
        viewModel.IsClose = !viewModel.IsClose;
        if (!viewModel.IsClose)
            viewModel.ShadowImage_State = ViewState.Normal;
        // One clip serves both ways, at time scale 1 to close and -1 to open. Opening shows the
        // shadow at once, closing keeps it until the clip ends. The callback reads IsClose at that
        // moment, so a second tap in between is respected.
        viewModel.AnimationSet = new AnimModel().Add("progress_close", timeScale: viewModel.IsClose ? 1 : -1).OnComplete(() => viewModel.ShadowImage_State = ViewStateUtil.IsVisible(!viewModel.IsClose));
    }
}

/// <summary>Moves the strip of steps so that the closed bar shows the player's own.</summary>
public sealed class TutorialProgressContentView : ViewBase<TutorialProgressContentViewModel>
{
    private const float DEFULT_OFFSET = 6;
    private const float OBJECT_SPACING = -2;

    private readonly Transform? _ProgressRootObject;
    private readonly Transform? _ProgressContentSize;

    /// <summary>Where the strip begins: the closed bar has room for the player's step, the one before and the one after.</summary>
    internal static float OffsetOf(bool isClosed, int progress, float stepWidth)
    {
        // The clamp keeps three steps in view at both ends: place 1 hides none, place 5 hides
        // three and shows 4 to 6, place 9 hides six and shows 7 to 9. With steps 50 wide, place 5
        // gives 6 - 48 * 3 = -138.
        var before = isClosed ? Math.Clamp(progress - 2, 0, TutorialProgressRootController.MAX_PROGRESS_NUM - 3) : 0;
        return DEFULT_OFFSET - (stepWidth + OBJECT_SPACING) * before;
    }

    protected override void _OnValueChange()
    {
        // While either transform is missing IsChange stays set, so the move is left for a later
        // call instead of being lost.
        if (_ViewModel is not { IsChange: true } model || _ProgressRootObject is null || _ProgressContentSize is null)
            return;
        model.IsChange = false;
        var place = _ProgressRootObject.AnchoredPosition;
        _ProgressRootObject.AnchoredPosition = place with { X = OffsetOf(model.IsClose, model.TutorialProgress, _ProgressContentSize.Size.X) };
        RefreshFieldData();
    }
}

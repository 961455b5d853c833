/*
 * Runs the screen of one login campaign, from the day panels and the heading to the steps that
 * give today's reward. The controller builds the panels first, since their number decides which of
 * the prepared lists is shown, and then goes through background, music and scene before Play
 * starts the queue. The chosen list gets the panels through its own linker and splits them over
 * its lines. Skipping and playing to the end both leave through the linker's OnComplete, which
 * must be set beforehand, as must SetBg and OnStart.
 */
using static Define.LoginBonus;

namespace Clubroom.Client.Screens.Missions;

public sealed class CampaignLoginBonusLinkerModel : CampaignBonusLinkerBase;

/// <summary>What a campaign says about itself.</summary>
public sealed class CampaignWordsViewModel : ViewModelBase
{
    public string TitleLabel = "", MessageLabel = "";
}

public sealed class CampaignLoginBonusViewModel : TapToGoOnViewModel
{
    /// <summary>Beside a student, or in the middle of the screen.</summary>
    public CampaignWordsViewModel ListLeft = new(), ListCenter = new();
    public ViewState ListLeft_State, ListCenter_State;

    public LoginBonusDayLabelViewModel TermLeft = new(), TermCenter = new();
    public ViewState TermLeft_State, TermCenter_State;

    /// <summary>One list for each number of days.</summary>
    public CampaignLoginBonusListController LeftDays03 = new(), LeftDays07 = new(), LeftDays10 = new();
    public CampaignLoginBonusListController CenterDays03 = new(), CenterDays07 = new(), CenterDays10 = new(), CenterDays14 = new();
    public ViewState LeftDays03_State, LeftDays07_State, LeftDays10_State;
    public ViewState CenterDays03_State, CenterDays07_State, CenterDays10_State, CenterDays14_State;

    public TapAction? SkipButton;
}

/// <summary>Shows the days of a campaign, of which each login brings one.</summary>
public sealed class CampaignLoginBonusController : Controller<CampaignLoginBonusViewModel, CampaignLoginBonusLinkerModel>
{
    private const int BGM_ID = 2;
    private const string White = "#F5F8FB", Blue = "#0E90FA";
    /// <summary>
    /// Each name must be a list field of CampaignLoginBonusViewModel with a partner ending in
    /// _State. ShowList reaches both by text, so the compiler does not notice a renamed field.
    /// </summary>
    private static readonly string[] Lists = ["LeftDays03", "LeftDays07", "LeftDays10", "CenterDays03", "CenterDays07", "CenterDays10", "CenterDays14"];

    private CampaignLoginBonusViewModel _ViewModel = null!;
    private CampaignLoginBonusLinkerModel _Linker = null!;
    private LoginBonusDays _days = null!;

    private LoginBonusCampaignData ApiData => _Linker.ApiData;

    protected override void _Action(CampaignLoginBonusViewModel viewModel, CampaignLoginBonusLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _Linker.ActionEnd = () => _ActionEnd();
        // Needs _Linker, because Day reads ApiData from it, and must come before ShowList, which
        // counts the panels.
        _days = new(ApiData.MstLoginBonusId, ApiData.GetRewardOrder, Day);
        viewModel.ScreenTap_State = ViewState.Invisible;
        ShowList();
        ShowTerm();
        viewModel.SkipButton = () => _Linker.OnComplete!();
        // Nested so that Play comes last: the loaded background leads to StartWithBgm, that to
        // WhenShown, and that to Play.
        _Linker.SetBg!(Rpath.BackGround(_Linker.MstLoginBonus!.backgroundId), () => _Linker.StartWithBgm(BGM_ID, () => _Linker.WhenShown(Play)));
    }

    private static string OrDefault(string? code, string standard) => string.IsNullOrEmpty(code) ? standard : code;

    /// <summary>
    /// Builds the panel of one reward row. The row whose order equals GetRewardOrder is today's: if
    /// that is 3, the third day gets the brass bar and the 今日 label, and the others get the plain
    /// bar and an empty label. Text colours fall back to White on Blue where the campaign's data
    /// leaves them null or empty.
    /// </summary>
    private LoginBonusPanelViewModel Day(MstLoginBonusRewards reward) => new()
    {
        ThumSquare = new(Item.Create(reward.itemId, reward.itemType, reward.itemNum), showCount: true),
        Bar = new(reward.order == ApiData.GetRewardOrder ? ChimeBar.Brass : "#FFFDF8", new(128, 160)),
        TodayLabel = reward.order == ApiData.GetRewardOrder ? "今日" : "",
        DayLabel_State = ViewState.Normal,
        DayLabel = new()
        {
            Text = LocalizeUtil.GetUILocalizeText("[@#期間限定ログインボーナス_ログインボーナス基本画面_報酬日数]", $"{reward.order}"),
            TextColor = OrDefault(ApiData.TextColor, White),
            BgColor = OrDefault(ApiData.TextBgColor, Blue),
        },
    };

    private void ShowList()
    {
        var days = _days.Panels.Length;
        // More than 10 days rule out the place beside a student, even for the type Campaign.
        var isWithStudent = days <= 10 && (LoginBonusTypes)_Linker.MstLoginBonus!.bonusType == LoginBonusTypes.Campaign;
        // The arms are tried from the top. With a student, 9 days take LeftDays10 and 5 days fall
        // through to LeftDays07; 12 days take CenterDays14.
        var list = (isWithStudent, days) switch
        {
            (_, > 10) => "CenterDays14",
            (_, 3) => "CenterDays03",
            (true, 9 or 10) => "LeftDays10",
            (false, 9 or 10) => "CenterDays10",
            (true, _) => "LeftDays07",
            _ => "CenterDays07",
        };
        foreach (var name in Lists)
            _ViewModel[$"{name}_State"] = ViewStateUtil.IsVisible(name == list);
        _ViewModel[list] = new CampaignLoginBonusListLinkerModel { PanelViewModelList = _days.Panels };

        (_ViewModel.ListLeft_State, _ViewModel.ListCenter_State) = (ViewStateUtil.IsVisible(isWithStudent), ViewStateUtil.IsVisible(!isWithStudent));
        var words = isWithStudent ? _ViewModel.ListLeft : _ViewModel.ListCenter;
        // Both keys end in the id of the campaign, so a new campaign needs a title and a message
        // of its own among the localized texts.
        words.TitleLabel = LocalizeUtil.GetUILocalizeText($"[@#期間限定ログインボーナス_ログインボーナス基本画面_題名{ApiData.MstLoginBonusId}]");
        words.MessageLabel = LocalizeUtil.GetUILocalizeText($"[@#期間限定ログインボーナス_ログインボーナス基本画面_ひとこと{ApiData.MstLoginBonusId}]");
    }

    /// <summary>A campaign without an end has no days to tell.</summary>
    private void ShowTerm()
    {
        var bonus = _Linker.MstLoginBonus!;
        // An endAt in the year 9999 counts as no end and hides both labels.
        var hasEnd = Util.Date.Read(bonus.endAt).Year < 9999;
        var isCentred = (LoginBonusTypes)bonus.bonusType != LoginBonusTypes.Campaign;
        _ViewModel.TermLeft_State = ViewStateUtil.IsVisible(hasEnd && !isCentred);
        _ViewModel.TermCenter_State = ViewStateUtil.IsVisible(hasEnd && isCentred);
        _ViewModel[isCentred ? "TermCenter" : "TermLeft"] = new LoginBonusDayLabelViewModel
        {
            Text = _Linker.WriteTerm(),
            TextColor = OrDefault(ApiData.TermTextColor, White),
            BgColor = OrDefault(ApiData.TermBgColor, Blue),
        };
    }

    /// <summary>
    /// Each step gets a next that lets the following one run. The queue is built only here, after
    /// the scene is shown, and OnComplete follows its last step.
    /// </summary>
    private void Play() => SrvnQueue.Start(new([Begin, _days.Stamp, next => _days.Give(_Linker, next), _days.PointToNext, _ViewModel.AwaitTap]), _Linker.OnComplete);

    /// <summary>
    /// The tap is awaited before OnStart lifts the white cover, and the scene's OnStart keeps input
    /// locked for a campaign until the cover is gone. The days' Stamp step waits for AwaitTap to
    /// call next.
    /// </summary>
    private void Begin(Action next)
    {
        _ViewModel.AwaitTap(next);
        _Linker.OnStart!(false);
    }
}

public sealed class CampaignLoginBonusListLinkerModel
{
    public LoginBonusPanelViewModel[] PanelViewModelList = [];
}

public sealed class CampaignLoginBonusListViewModel : ViewModelBase
{
    public LoginBonusPanelViewModel SingleLoginBonusPanel = new();
    public ListViewModel<LoginBonusPanelViewModel> Line01 = new(), Line02 = new();
    public ViewState Single_State, Line01_State, Line02_State;
}

/// <summary>Lays the days of a campaign out in one line or two.</summary>
public sealed class CampaignLoginBonusListController : Controller<CampaignLoginBonusListViewModel, CampaignLoginBonusListLinkerModel>
{
    protected override void _Action(CampaignLoginBonusListViewModel viewModel, CampaignLoginBonusListLinkerModel? args)
    {
        var panels = args!.PanelViewModelList;
        // Three days stay on one line. Other counts are halved, with the odd one in the first
        // line: 7 gives 4 and 3, 10 gives 5 and 5.
        var first = panels.Length == 3 ? 3 : (panels.Length + 1) / 2;
        viewModel.Single_State = ViewStateUtil.IsVisible(panels.Length == 1);
        viewModel.Line01_State = ViewStateUtil.IsVisible(panels.Length > 1);
        // With 3 panels first is 3 as well, so nothing is left for the second line and it is
        // hidden.
        viewModel.Line02_State = ViewStateUtil.IsVisible(panels.Length > 1 && panels.Length > first);
        // An empty array takes the else branch too: first is 0, both slices are empty, and the
        // three states are hidden.
        if (panels is [var single])
            viewModel.SingleLoginBonusPanel = single;
        else
            (viewModel.Line01.List, viewModel.Line02.List) = (panels[..first], panels[first..]);
    }
}

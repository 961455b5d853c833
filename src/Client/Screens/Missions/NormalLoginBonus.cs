using Clubroom.Client.Media;
using Clubroom.Client.Media.Students;
using Clubroom.Client.Ui.Texts;
using Clubroom.Client.Ui.Thumbnails;
using Clubroom.Engine.Drawing;

namespace Clubroom.Client.Screens.Missions;

public sealed class NormalLoginBonusLinkerModel : LoginBonusLinkerBase
{
    public LoginBonusNormalContents ApiData = new();
}

/// <summary>A day's bar of the chime that the week is.</summary>
public sealed class LoginBonusPanelViewModel : ViewModelBase
{
    public AnimModel? AnimModel;
    public LoginBonusDayLabelViewModel DayLabel = new();
    public ThumbnailViewModelBase ThumSquare = new();
    public ViewState Today_State, Stamp_State;
    public string TodayLabel = "";
}

public sealed class LoginBonusDayLabelViewModel : ViewModelBase
{
    [Optional]
    public string Text = "", TextColor = "#2B2746", BgColor = "#FFFFFF";
}

/// <summary>A label whose colours come as codes.</summary>
public sealed class LoginBonusDayLabelView : ViewBase<LoginBonusDayLabelViewModel>
{
    private Label? _text;
    private Image? _background;

    protected override void _Start()
    {
        _text = _Mono.Owner.GetBelow<Label>(withInactive: true).FirstOrDefault();
        _background = _Mono.Owner.GetBelow<Image>(withInactive: true).FirstOrDefault();
    }

    protected override void _OnValueChange()
    {
        if (_ViewModel is not { } model || _text is null || _background is null)
            return;
        (_text.Text, _text.Colour, _background.Colour) = (model.Text, Colour.Parse(model.TextColor), Colour.Parse(model.BgColor));
    }
}

public sealed class NormalLoginBonusViewModel : ViewModelBase
{
    public AnimModel? AnimModel;
    public StandCharaViewModel StandChara = new();
    public CharaLabelViewModel CharaSerif = new();
    public RubyText? MessageLabel;
    public SoundViewModel Voice = new();

    public ListViewModel<LoginBonusPanelViewModel> PrizeList = new();

    /// <summary>The way to the next present for all logins together.</summary>
    public string TotalDayLabel = "";
    public RvbMeterViewModel TotalMeter = new();
    public string CountDownLabel = "";
    public ThumbnailViewModelBase TotalBonusThumbnail = new();
    public ViewState DayCountDown_State, TotalBonusThumbnail_State;

    public TapAction? ScreenTap;
    public ViewState ScreenTap_State = ViewState.Invisible;
    public TapAction? SkipButton;
}

/// <summary>The present of every day: a student says good morning, and the next bar of the week's chime sounds.</summary>
public sealed class NormalLoginBonusController : Controller<NormalLoginBonusViewModel, NormalLoginBonusLinkerModel>
{
    private const int BGM_ID = 2, Morning = 9;
    private static readonly string[] Tones = ["ド", "レ", "ミ", "ファ", "ソ", "ラ", "シ"];
    private static readonly string[] Colours = ["#E08A84", "#E0AF5A", "#FFC94D", "#8CC8F5", "#C3A6F2", "#FF9A85", "#7FD6B4"];

    private NormalLoginBonusViewModel _ViewModel = null!;
    private NormalLoginBonusLinkerModel _Linker = null!;
    private MstLoginBonusRewards[] _rewards = [];
    private MstTotalLoginBonusRewards[] _totals = [];

    private LoginBonusNormalContents ApiData => _Linker.ApiData;

    protected override void _Action(NormalLoginBonusViewModel viewModel, NormalLoginBonusLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _Linker.ActionEnd = () => _ActionEnd();
        _rewards = [.. MasterUtil.GetTable<MstLoginBonusRewards>().Where(mst => mst.mstLoginBonusId == ApiData.MstLoginBonusId)];
        _totals = [.. MasterUtil.GetTable<MstTotalLoginBonusRewards>().Where(mst => mst.mstLoginBonusId == ApiData.MstLoginBonusId).OrderBy(mst => mst.totalDayCount)];
        ShowWeek(ApiData.GetRewardOrder);
        ShowTotal();
        var student = MasterUtil.Get<MstCharacters>(ApiData.CharacterId);
        viewModel.CharaSerif = new() { MstChara = student, NameLabel = student.givenName ?? "" };
        viewModel.MessageLabel!.Text = "";
        viewModel.SkipButton = () => _Linker.OnComplete!();
        SrvnTask.Start(
        [
            done => viewModel.StandChara = new() { AssetPath = Rpath.StandChara(student.id, 1), MstCharaId = student.id, OnLoaded = done },
            done => _Linker.SetBg!(Rpath.BackGround(_Linker.MstLoginBonus!.backgroundId), done),
        ], () => _Linker.StartWithBgm(BGM_ID, () =>
        {
            if (_Linker.IsShowScene)
                Play();
            else
                _Linker.ShowSceneAction = Play;
        }));
    }

    private void Play()
    {
        SrvnQueue.Start(new([Greet, AwaitTap, Stamp, GiveReward, GiveTotal, AwaitTap]), _Linker.OnComplete);
        ViewMono.RefreshAll();
    }

    private void ShowWeek(int today) => _ViewModel.PrizeList.List =
    [
        .. _rewards.Select((reward, i) => new LoginBonusPanelViewModel
        {
            DayLabel = new() { Text = Tones[i % Tones.Length], BgColor = Colours[i % Colours.Length] },
            ThumSquare = new(Item.Create(reward.itemId, reward.itemType, reward.itemNum), showCount: true),
            Today_State = ViewStateUtil.IsVisible(reward.order == today),
            Stamp_State = ViewStateUtil.IsVisible(reward.order < today),
            TodayLabel = $"{reward.order}日目",
        }),
    ];

    /// <summary>Past the last of these presents there is only the number of days.</summary>
    private void ShowTotal()
    {
        var days = ApiData.TotalLoginCount;
        var next = Array.Find(_totals, total => total.totalDayCount >= days);
        _ViewModel.TotalDayLabel = $"通算{days}日";
        _ViewModel.DayCountDown_State = _ViewModel.TotalBonusThumbnail_State = ViewStateUtil.IsVisible(next is not null);
        if (next is null)
            return;
        var before = _totals.LastOrDefault(total => total.totalDayCount < days)?.totalDayCount ?? 0;
        (_ViewModel.TotalMeter.Size, _ViewModel.TotalMeter.InitValue) = ([before, next.totalDayCount], days);
        _ViewModel.CountDownLabel = days == next.totalDayCount ? "きょうです！" : $"あと{next.totalDayCount - days}日";
        _ViewModel.TotalBonusThumbnail.SetItem(Item.Create(next.itemId, next.itemType, next.itemNum), showCount: true);
    }

    private void Greet(Action next)
    {
        var line = MasterUtil.GetTable<MstLoginBonusSerifs>()
            .FirstOrDefault(mst => mst.loginBonusType == _Linker.MstLoginBonus!.bonusType && mst.mstCharacterId == ApiData.CharacterId)?.serif ?? "";
        _Linker.OnStart!(true);
        _ViewModel.AnimModel = new AnimModel().Add("loginbonus_fade_in").Add("loginbonus_serif_show").OnComplete(() =>
        {
            _ViewModel.Voice = new() { LoadPath = Rpath.Voice(ApiData.CharacterId, Morning), MstCharaId = ApiData.CharacterId, Type = SoundManager.Types.Voice };
            _ViewModel.MessageLabel!.Text = line;
            _ViewModel.MessageLabel.PlayFeed(0, line.Length - 1, 1, next);
        });
    }

    private void AwaitTap(Action next)
    {
        _Input.Lock = false;
        _ViewModel.ScreenTap_State = ViewState.Normal;
        _ViewModel.ScreenTap = () =>
        {
            _ViewModel.ScreenTap_State = ViewState.Invisible;
            next();
        };
        ViewMono.RefreshAll();
    }

    private void Stamp(Action next)
    {
        if (Array.FindIndex(_rewards, reward => reward.order == ApiData.GetRewardOrder) is >= 0 and var today)
        {
            _ViewModel.PrizeList.List![today].Stamp_State = ViewState.Normal;
            _ViewModel.PrizeList.List[today].AnimModel = new AnimModel().Add("loginbonus_get").OnComplete(next);
        }
        else
        {
            next();
        }
    }

    private void GiveReward(Action next)
    {
        if (Array.Find(_rewards, reward => reward.order == ApiData.GetRewardOrder) is { } reward)
            _Linker.Give(Item.Create(reward.itemId, reward.itemType, reward.itemNum), next);
        else
            next();
    }

    /// <summary>A round number of days brings a present of its own.</summary>
    private void GiveTotal(Action next)
    {
        if (Array.Find(_totals, total => total.id == ApiData.GetTotalRewardId) is { } total)
            _Linker.Give(Item.Create(total.itemId, total.itemType, total.itemNum), next);
        else
            next();
    }
}

/*
 * Runs the daily login bonus: the view model is filled from the server's answer and the master
 * tables, then the show plays as a queue of steps. _Action prepares days, total and student, waits
 * for the pictures to load, and then starts the music and Play. A step is handed the continuation
 * that starts the next one, so a step that never passes it on halts the show. _totalToday decides
 * whether the feast is part of the queue, and Skip may swap the running queue for a shorter one.
 * _days is replaced when a new cycle begins, so later steps have to read the field afresh.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Ui.Texts;
using static Clubroom.Client.Screens.Missions.LoginBonusAnimDefine;

namespace Clubroom.Client.Screens.Missions;

public sealed class NormalLoginBonusLinkerModel : LoginBonusLinkerBase
{
    /// <summary>
    /// Must be set before the controller starts: _Action reads it at once, and later steps read it
    /// again through the property of the same name.
    /// </summary>
    public LoginBonusNormalContents ApiData = new();
}

public sealed class NormalLoginBonusViewModel : TapToGoOnViewModel
{
    public AnimModel? AnimModel;
    public StandCharaViewModel StandChara = new();
    public CharaLabelViewModel CharaSerif = new();
    public RubyText? MessageLabel;
    public SoundViewModel Voice = new();

    public ListViewModel<LoginBonusPanelViewModel> PrizeList = new();

    /// <summary>The way to the next present for all logins together.</summary>
    public string LoginDaysLabel = "", TotalBonusLabel = "", CountDownLabel = "", RewardDayLabel = "";
    public RvbMeterViewModel TotalMeter = new();
    public LoginBonusPanelViewModel TotalBonusThumbnail = new();
    /// <summary>
    /// With a total to show, either the countdown or the reward day is visible, never both; without
    /// one, these and the thumbnail are hidden.
    /// </summary>
    public ViewState DayCountDown_State, RewardDay_State = ViewState.Invisible, TotalBonusThumbnail_State;

    /// <summary>The feast for a round number of days.</summary>
    public AnimModel? TotalBonusCutinAnim;
    public SpineViewModel SpineCharacterLeft = new(), SpineCharacterRight = new();
    public ThumbnailViewModelBase TotalBonusCutinThumbnail = new();
    public string TotalDayLabel = "";

    public TapAction? SkipButton;
    public ViewState SkipButton_State;
}

/// <summary>The present of every day: a student says good morning, and the next bar of the week's chime sounds.</summary>
public sealed class NormalLoginBonusController : Controller<NormalLoginBonusViewModel, NormalLoginBonusLinkerModel>
{
    private const int BGM_ID = 2, Morning = 9;
    /// <summary>
    /// Counted from the tap on skip that leads to the feast until the button comes back.
    /// </summary>
    private const float SHOW_SKIP_BUTTON_SEC = 1.5f;
    private static readonly string[] Tones = ["ド", "レ", "ミ", "ファ", "ソ", "ラ", "シ"];
    /// <summary>
    /// Indexed with the same place as Tones, so it needs at least as many entries.
    /// </summary>
    private static readonly string[] Colours = ["#FF9A85", "#FFC94D", "#7FD6B4", "#8CC8F5", "#C3A6F2", "#FF9A85", "#7FD6B4"];

    private NormalLoginBonusViewModel _ViewModel = null!;
    private NormalLoginBonusLinkerModel _Linker = null!;
    private LoginBonusDays _days = null!;
    private MstTotalLoginBonusRewards[] _totals = [];
    /// <summary>
    /// Null on a day without a total reward; then TotalSteps is empty and Skip closes the screen
    /// straight away.
    /// </summary>
    private MstTotalLoginBonusRewards? _totalToday;
    /// <summary>
    /// The queue under way, kept so that Skip can stop it. Null until Play has run.
    /// </summary>
    private SrvnQueue.Operator? _steps;
    /// <summary>
    /// Set when the feast begins; from then on Skip leaves the screen instead of leading to the
    /// feast.
    /// </summary>
    private bool _isTotalShown;

    private LoginBonusNormalContents ApiData => _Linker.ApiData;

    protected override void _Action(NormalLoginBonusViewModel viewModel, NormalLoginBonusLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _Linker.ActionEnd = () => _ActionEnd();
        // The order matters: NextTotal takes the first match and ShowTotal the last one below, so
        // both rely on rising day counts.
        _totals = [.. MasterUtil.GetTable<MstTotalLoginBonusRewards>().Where(mst => mst.mstLoginBonusId == ApiData.MstLoginBonusId).OrderBy(mst => mst.totalDayCount)];
        _totalToday = Array.Find(_totals, total => total.id == ApiData.GetTotalRewardId);
        ShowDays(ApiData.GetRewardOrder);
        // On a day with a total reward that one is shown first, to be stamped; TurnToNextTotal
        // replaces it later.
        ShowTotal(_totalToday ?? NextTotal());
        var student = MasterUtil.Get<MstCharacters>(ApiData.CharacterId);
        viewModel.CharaSerif = new() { MstChara = student, NameLabel = student.givenName ?? "" };
        viewModel.MessageLabel!.Text = "";
        viewModel.SkipButton = Skip;
        // Nothing is played until these have reported done. The last entry is null without a total
        // reward, as there are no guests to dress.
        SrvnTask.Start(
        [
            done => viewModel.StandChara = new() { AssetPath = Rpath.StandChara(student.id, 1), MstCharaId = student.id, OnLoaded = done },
            done => _Linker.SetBg!(Rpath.BackGround(_Linker.MstLoginBonus!.backgroundId), done),
            _totalToday is null ? null : DressGuests,
        ], () => _Linker.StartWithBgm(BGM_ID, () => _Linker.WhenShown(Play)));
    }

    /// <summary>
    /// _days.Stamp is bound to the object that _days holds while this list is built, which is right
    /// as it runs before BeginNewCycle. The steps written as lambdas look the field up when they
    /// run.
    /// </summary>
    private void Play() =>
        _steps = SrvnQueue.Start(new([Greet, _ViewModel.AwaitTap, _days.Stamp, next => _days.Give(_Linker, next), BeginNewCycle, .. TotalSteps(), .. ClosingSteps()]), _Linker.OnComplete);

    private SrvnQueue.Action[] TotalSteps() => _totalToday is null ? [] : [StampTotal, Celebrate, _ViewModel.AwaitTap, EndFeast, TurnToNextTotal];

    /// <summary>By then the days may be those of a new cycle.</summary>
    private SrvnQueue.Action[] ClosingSteps() => [next => _days.PointToNext(next), _ViewModel.AwaitTap, Hush];

    /// <param name="today">0 before the first day.</param>
    private void ShowDays(int today)
    {
        // With today 0 no bar is marked, as orders count from 1.
        _days = new(ApiData.MstLoginBonusId, today, reward => Bar(reward, reward.order == today));
        _ViewModel.PrizeList.List = _days.Panels;
    }

    /// <summary>Each bar is shorter than the one before; today's is in brass and larger than all.</summary>
    private static LoginBonusPanelViewModel Bar(MstLoginBonusRewards reward, bool isToday)
    {
        var item = Item.Create(reward.itemId, reward.itemType, reward.itemNum);
        // Orders count from 1 and wrap after seven tones: order 1 gives place 0, ド and height 284;
        // order 7 gives place 6, シ and height 224; order 8 starts again at ド.
        var place = (reward.order - 1) % Tones.Length;
        return new()
        {
            Bar = isToday ? new(ChimeBar.Brass, new(116, 340)) : new(Colours[place], new(78, 284 - 10 * place)),
            ToneLabel = Tones[place],
            TodayNotes_State = ViewStateUtil.IsVisible(isToday),
            TodayLabel = isToday ? LocalizeUtil.GetUILocalizeText("[@#期間限定ログインボーナス_ログインボーナス基本画面_報酬日数]", $"{reward.order}") : "",
            ThumSquare = new ThumbnailViewModelBase().SetItemImageOnly(item),
            CountLabel = Util.Item.GetThumbnailNumText(reward.itemNum),
        };
    }

    /// <summary>
    /// Today's total is left out because its day count may equal the login count. With totals at
    /// 10, 20 and 30 on day 20, the answer is 30 if 20 was received today. Null when none is left.
    /// </summary>
    private MstTotalLoginBonusRewards? NextTotal() => Array.Find(_totals, total => total != _totalToday && total.totalDayCount >= ApiData.TotalLoginCount);

    /// <summary>Past the last of these presents there is only the number of days.</summary>
    private void ShowTotal(MstTotalLoginBonusRewards? total)
    {
        var days = ApiData.TotalLoginCount;
        // On day 18 with a total at 20 this is 2, and the label reads あと2日. At 0 or below the
        // reward day takes the place of the countdown.
        var left = (total?.totalDayCount ?? 0) - days;
        _ViewModel.LoginDaysLabel = $"通算{days}日";
        _ViewModel.TotalBonusThumbnail_State = ViewStateUtil.IsVisible(total is not null);
        _ViewModel.DayCountDown_State = ViewStateUtil.IsVisible(total is not null && left > 0);
        _ViewModel.RewardDay_State = ViewStateUtil.IsVisible(total is not null && left <= 0);
        if (total is null)
            return;
        // The meter runs from the previous total to this one, or from 0 for the first. With totals
        // at 10 and 20 on day 13 it spans 10 to 20 and stands at 13.
        var before = _totals.LastOrDefault(mst => mst.totalDayCount < total.totalDayCount)?.totalDayCount ?? 0;
        (_ViewModel.TotalMeter.Size, _ViewModel.TotalMeter.InitValue) = ([before, total.totalDayCount], days);
        _ViewModel.TotalBonusLabel = LocalizeUtil.GetUILocalizeText("[@#ログインボーナス_ログインボーナス基本画面_通算報酬]", $"{total.totalDayCount}");
        _ViewModel.CountDownLabel = $"あと{left}日";
        _ViewModel.TotalDayLabel = _ViewModel.RewardDayLabel = $"{total.totalDayCount}";
        _ViewModel.TotalBonusThumbnail = new() { ThumSquare = new(Item.Create(total.itemId, total.itemType, total.itemNum), showCount: true) };
    }

    /// <summary>
    /// Is put among the loading tasks when _totalToday is set, so the field can be read without a
    /// check. Reports done after both figures have loaded.
    /// </summary>
    private void DressGuests(Action done)
    {
        _ViewModel.TotalBonusCutinThumbnail.SetItem(Item.Create(_totalToday!.itemId, _totalToday.itemType, _totalToday.itemNum), showCount: true);
        SrvnTask.Start([Dress(_ViewModel.SpineCharacterLeft, ApiData.LeftSdCharacterId), Dress(_ViewModel.SpineCharacterRight, ApiData.RightSdCharacterId)], done);
    }

    /// <summary>
    /// Returns a task rather than loading at once; the figure's own OnEndLoad reports it done.
    /// </summary>
    private static SrvnTask.Action Dress(SpineViewModel figure, int student) => done =>
    {
        figure.AtlasPathList = [Rpath.SpineCostumeSet(student, 1, Util.Character.GetDefaultSdInstrumentId(student))];
        figure.AnimationPathList = [Rpath.SpineCharacterCommonAnimation()];
        figure.OnEndLoad = done;
    };

    /// <summary>
    /// Voice and text wait for the fade in to end. The next step is handed to PlayFeed, so it
    /// follows the text and not the voice.
    /// </summary>
    private void Greet(Action next)
    {
        var line = GreetingOfTheDay();
        _Linker.OnStart!(true);
        _ViewModel.AnimModel = new AnimModel().Add(NORMAL_FADE_IN).Add(NORMAL_SERIF_SHOW).OnComplete(() =>
        {
            _ViewModel.Voice = new() { LoadPath = Rpath.Voice(ApiData.CharacterId, Morning), MstCharaId = ApiData.CharacterId, Type = SoundManager.Types.Voice };
            _ViewModel.MessageLabel!.Text = line;
            _ViewModel.MessageLabel.PlayFeed(0, line.Length - 1, 1, next);
        });
    }

    /// <summary>The students take turns, and each has another greeting the next time.</summary>
    private string GreetingOfTheDay()
    {
        // Grouped by student, so that Count below is the number of students who have a greeting
        // for this type of bonus.
        var greetings = MasterUtil.GetTable<MstLoginBonusSerifs>().Where(mst => mst.loginBonusType == _Linker.MstLoginBonus!.bonusType).ToLookup(mst => mst.mstCharacterId, mst => mst.serif);
        // A lookup gives an empty sequence for a student it doesn't know, so no greeting ends in
        // an empty line and not in an exception.
        string?[] own = [.. greetings[ApiData.CharacterId]];
        // Integer division moves on by one greeting for each full round of students. With 3
        // students and 2 greetings, day 7 gives 7 / 3 = 2, 2 % 2 = 0, the first; day 9 gives 3 % 2
        // = 1, the second. Count can't be 0 here, as own would then be empty too.
        return own.Length == 0 ? "" : own[ApiData.TotalLoginCount / greetings.Count % own.Length] ?? "";
    }

    /// <summary>The first day comes again after the last.</summary>
    private void BeginNewCycle(Action next)
    {
        if (!_days.IsLast)
        {
            next();
            return;
        }
        Animate(next, new AnimModel().Add(NORMAL_LOGIN_BONUS_FADE_OUT, onComplete: () =>
        {
            // Swapped between fade out and fade in, so that the player doesn't see the bars
            // change. From here on _days is another object.
            ShowDays(today: 0);
            return AnimModel.States.Play;
        }).Add(NORMAL_LOGIN_BONUS_FADE_IN));
    }

    private void StampTotal(Action next)
    {
        // After a skip, _ShowSkipButton lifts this lock again when its timer runs out.
        _Input.Lock = true;
        _ViewModel.TotalBonusThumbnail.Play(PANEL_GET_TOTAL, next);
    }

    private void Celebrate(Action next)
    {
        // Set before the animation starts, so that a skip during the feast already closes the
        // screen.
        _isTotalShown = true;
        _ViewModel.SpineCharacterLeft.AnimModel = new SpineAnimModel().Add(SpineAnimationDefine.COMMON_HAPPY_R, isLoop: true);
        _ViewModel.SpineCharacterRight.AnimModel = new SpineAnimModel().Add(SpineAnimationDefine.COMMON_HAPPY_L, isLoop: true);
        _ViewModel.TotalBonusCutinAnim = new AnimModel().Add(NORMAL_TOTAL_IN).OnComplete(next);
    }

    private void EndFeast(Action next) => _ViewModel.TotalBonusCutinAnim = new AnimModel().Add(NORMAL_TOTAL_OUT).OnComplete(next);

    /// <summary>
    /// The total changes while it is faded out. NextTotal passes over today's, and when it finds
    /// none ShowTotal hides the thumbnail and both labels.
    /// </summary>
    private void TurnToNextTotal(Action next) => Animate(next, new AnimModel().Add(TOTAL_LOGIN_BONUS_FADE_OUT, onComplete: () =>
    {
        ShowTotal(NextTotal());
        return AnimModel.States.Play;
    }).Add(TOTAL_LOGIN_BONUS_FADE_IN));

    private void Animate(Action next, AnimModel animation) => _ViewModel.AnimModel = animation.OnComplete(next);

    private void Hush(Action next)
    {
        // Stops the greeting should it still be sounding when the player leaves, then goes on
        // without waiting.
        _ViewModel.Voice.State = SoundModel.States.Stop;
        next();
    }

    /// <summary>Nobody misses the feast for a round number of days: before it, skipping only leads there.</summary>
    private void Skip()
    {
        // No feast today, or it has begun: nothing is left that must be seen, so the queue is
        // stopped and the screen reports its end itself.
        if (_totalToday is null || _isTotalShown)
        {
            _steps?.Stop();
            _Linker.OnComplete!();
            return;
        }
        // The old queue has to stop before the new one starts, or both would drive the same view
        // model. The new one leaves out greeting, stamp, handing over and new cycle, and begins
        // with the stamp on the total.
        _steps?.Stop();
        _ViewModel.ScreenTap_State = _ViewModel.SkipButton_State = ViewState.Invisible;
        _Timer = new(SHOW_SKIP_BUTTON_SEC, _ => _ShowSkipButton());
        _steps = SrvnQueue.Start(new([.. TotalSteps(), .. ClosingSteps()]), _Linker.OnComplete);
    }

    /// <summary>Behind the feast, everything that was skipped has happened.</summary>
    private void _ShowSkipButton()
    {
        // The short queue has no BeginNewCycle, so its result is set here without animation: after
        // the last day a fresh cycle, otherwise today's stamp. The closing steps then point to the
        // next day from the right state.
        if (_days.IsLast)
            ShowDays(today: 0);
        else
            _days.SkipStamp();
        _Input.Lock = false;
        _ViewModel.SkipButton_State = ViewState.Normal;
    }
}

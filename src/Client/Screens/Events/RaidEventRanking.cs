/*
 * Shows one stretch of an event's ranking at a time, with the player's band of places between its
 * neighbours. The controller shares its EventData with the event screen: Fetch updates that
 * object, _RefreshList rebuilds rows, labels, buttons and bands from it, and a scroll to a row may
 * follow. The scroll has to come last because the refresh sends the list back to its head. Rows
 * and bands are view models that work out their whole look in their constructors, except for the
 * next medal, which is added to the player's own row afterwards.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Screens.Events;

public sealed class RaidEventRankingLinker
{
    /// <summary>
    /// The controller of the event passes its own object, so a fetch on this page also changes the
    /// points and place seen by the other pages and popups.
    /// </summary>
    public RaidEventController.EventData EventData = new();
    public Action? ShowRewardList;

    /// <summary>The player to whom the list scrolls when it is first shown; 0 for nobody.</summary>
    public int ShowRankingUserId;

    public Action<int, RaidEventLinker.OpenPopupTypes>? ShowCardDetail;
    public Action<RaidEventRankingUserData>? ChangeProfile;
    public Action<RankingZoneSelectPopupLinkerModel>? ShowZoneSelectPopup;
}

public sealed class RaidEventRankingViewModel : ViewModelBase
{
    public BlurImageViewModel BlurBg = new();
    public StandCharaViewModel StandChara = new();
    public string UpdateTimeLabel = "", PointLabel = "", MyRankLabel = "";
    public ViewState MyRankGroup_State, NonExistContent = ViewState.Invisible;
    public RvbScrollViewModel<RaidEventRankingPanelViewModel> RankingList = new();

    /// <summary>The player's own band and its neighbours.</summary>
    public RankingBandViewModel UpperBand = new(), MiddleBand = new(), LowerBand = new();

    public TapAction? MyRankButton, OtherRankButton, RewardButton, PrevButton, NextButton;
    public ViewState MyRankButton_State, OtherRankButton_State, PrevButton_State, NextButton_State;
    public string PrevButtonDefaultLabel = "", NextButtonDefaultLabel = "";
}

/// <summary>Somebody in the ranking.</summary>
public sealed class RaidEventRankingPanelViewModel : ViewModelBase
{
    /// <summary>
    /// Ranks 1 to 3 each have a look of their own; from 4 on the normal one is used.
    /// </summary>
    private const int Places = 3;

    public ThumbnailViewModelBase RankingUserThumbnail = new();
    public ViewState RankingFirst_State, RankingSecond_State, RankingThird_State, RankingNormal_State, TopRank_State, NormalRank_State;
    public string TopRankLabel = "", NormalRankLabel = "", UserNameLabel = "", UserRankLabel = "", PointLabel = "", UserMessageLabel = "";
    public TapAction? ProfileButton;
    public UIAchieveViewModel Achieve01 = new(), Achieve02 = new();
    public ViewState Achieve01_State, Achieve02_State;

    /// <summary>The player's own row is larger than the others.</summary>
    public ViewState Self_State, Others_State;

    /// <summary>
    /// Filled on the player's own row only; on other rows these stay null and the labels below
    /// empty.
    /// </summary>
    public Asset? SelfGround, SelfStudent;
    public string SelfRankLabel = "", SelfLevelLabel = "", SelfNameLabel = "", SelfMessageLabel = "", SelfPointLabel = "";

    /// <summary>How far the next medal is; hidden if there is none to win.</summary>
    public ViewState SelfNext_State = ViewState.Invisible;

    public string SelfNextLabel = "", SelfMissingLabel = "";
    public RvbMeterViewModel SelfNextMeter = new();

    public RaidEventRankingPanelViewModel() { }

    public RaidEventRankingPanelViewModel(RaidEventRankingUserData user)
    {
        RankingUserThumbnail = new(user.Card!, new() { DisableCollision = true });
        RankingFirst_State = ViewStateUtil.IsVisible(user.Ranking == 1);
        RankingSecond_State = ViewStateUtil.IsVisible(user.Ranking == 2);
        RankingThird_State = ViewStateUtil.IsVisible(user.Ranking == 3);
        TopRank_State = ViewStateUtil.IsVisible(user.Ranking <= Places);
        RankingNormal_State = NormalRank_State = ViewStateUtil.IsVisible(user.Ranking > Places);
        // Both labels get the same text, and the states above decide which of them is seen.
        TopRankLabel = NormalRankLabel = Util.String.GetSeparatedNum(user.Ranking);
        (UserNameLabel, UserRankLabel, UserMessageLabel) = (user.UserName, $"{user.UserRank}", user.Message);
        PointLabel = Util.String.GetSeparatedNum(user.Point);
        (Achieve01_State, Achieve01) = Title(user.Achievement01);
        (Achieve02_State, Achieve02) = Title(user.Achievement02);
        (Self_State, Others_State) = (ViewStateUtil.IsVisible(user.IsSelf), ViewStateUtil.IsVisible(!user.IsSelf));
        // Has to come last, since ShowSelf copies labels that are set above.
        if (user.IsSelf)
            ShowSelf(user.Card!);
    }

    private void ShowSelf(CardDetail card)
    {
        // The master row gives rarity and element for the ground, while the student's picture is
        // chosen from the card itself.
        var row = MasterUtil.Get<MstCards>(card.MstCardId);
        (SelfGround, SelfStudent) = (Rpath.CardGround(row.rarity, row.element), Rpath.SteppingStudent(card));
        (SelfRankLabel, SelfLevelLabel, SelfNameLabel, SelfMessageLabel, SelfPointLabel) = (NormalRankLabel, UserRankLabel, UserNameLabel, UserMessageLabel, PointLabel);
    }

    /// <summary>Says on the player's own row how far the next medal is.</summary>
    public void ShowNextMedal(EventTopContents standing)
    {
        (SelfNextLabel, var missing) = RaidEventTopController.NextMedalOf(standing);
        // NextMedalOf gives an empty text for the missing points when there is no medal to win,
        // and that hides the whole group.
        SelfNext_State = ViewStateUtil.IsVisible(missing != "");
        SelfMissingLabel = $"{missing}pt";
        // The scale ends at the points needed for the medal: with 1,200 points and 300 missing it
        // runs from 0 to 1,500 and starts at 1,200.
        SelfNextMeter = new() { Size = [0, standing.TotalPoint + standing.NextMedalRankPoint], InitValue = standing.TotalPoint };
    }

    /// <summary>
    /// A missing title and one with ItemId 0 count alike as none: hidden, with an empty model in
    /// place of null.
    /// </summary>
    private static (ViewState State, UIAchieveViewModel Model) Title(UserAchievement? title) =>
        title is { ItemId: not 0 } ? (ViewState.Normal, new(title)) : (ViewState.Invisible, new());
}

/// <summary>A group of places, and what they bring.</summary>
public sealed class RankingBandViewModel : ViewModelBase
{
    /// <summary>
    /// Values of medalRank in the master table; a band with any other value is shown as
    /// participation.
    /// </summary>
    private const int Gold = 3, Silver = 2, Bronze = 1;

    public ViewState Gold_State, Silver_State, Bronze_State, Participation_State, Own_State;
    public string NameLabel = "", PlacesLabel = "";
    public ListViewModel<BandPrizeViewModel> Prizes = new();

    public RankingBandViewModel() { }

    public RankingBandViewModel(MstEventRankingBorders band, bool isOwn)
    {
        Gold_State = ViewStateUtil.IsVisible(band.medalRank == Gold);
        Silver_State = ViewStateUtil.IsVisible(band.medalRank == Silver);
        Bronze_State = ViewStateUtil.IsVisible(band.medalRank == Bronze);
        Participation_State = ViewStateUtil.IsVisible(band.medalRank is not (Gold or Silver or Bronze));
        Own_State = ViewStateUtil.IsVisible(isOwn);
        NameLabel = LocalizeUtil.GetUILocalizeText(band.medalRank is Gold or Silver or Bronze ? $"[@#イベントTOP_イベントTOP_賞ランク{band.medalRank}]" : "[@#イベントTOP_イベントTOP_賞ランクなし]");
        // A firstRank of 0 marks a band reached by points instead of place, and its label says
        // from 1pt. Otherwise 101 and 500 give "101～500位".
        PlacesLabel = band.firstRank == 0 ? "1ptから" : $"{Util.String.GetSeparatedNum(band.firstRank)}～{Util.String.GetSeparatedNum(band.lastRank)}位";
        // Prizes have to match both the event and the band; those of type DefaultAchieve are left
        // out of the display.
        Prizes.List = [.. MasterUtil.GetTable<MstEventRankingAchieves>()
            .Where(prize => prize.eventId == band.eventId && prize.mstEventRankingBorderId == band.id && prize.itemType != (int)ItemType.DefaultAchieve)
            .Select(prize => new BandPrizeViewModel(Item.Create(prize.itemId, prize.itemType, prize.itemNum)))];
    }
}

public sealed class BandPrizeViewModel : ViewModelBase
{
    private const int Myriad = 10_000;

    public Asset? Picture;
    public string NumLabel = "";

    public BandPrizeViewModel() { }

    public BandPrizeViewModel(Item prize)
    {
        Picture = Rpath.ItemThumbnail(prize.ItemId, prize.ItemType);
        // The division drops the rest: 25,000 becomes "2万", while 9,999 is still written out in
        // full.
        NumLabel = prize.ItemNum >= Myriad ? $"{prize.ItemNum / Myriad}万" : $"{prize.ItemNum}";
    }
}

/// <summary>The ranking of an event, page by page, with what the places bring.</summary>
public sealed class RaidEventRankingController : Controller<RaidEventRankingViewModel, RaidEventRankingLinker>
{
    /// <summary>
    /// ZoneStep is the number of places in one zone of the popup; ShownBands has to match the three
    /// bands of the view model and the pattern in ShowBands.
    /// </summary>
    private const int ZoneStep = 100, ShownBands = 3;

    private RaidEventRankingViewModel _ViewModel = null!;
    private RaidEventRankingLinker _Linker = null!;
    /// <summary>
    /// Kept between openings, so the popup starts from the zone chosen last.
    /// </summary>
    private readonly RankingZoneSelectPopupLinkerModel _zones = new();

    private RaidEventController.EventData Data => _Linker.EventData;

    /// <summary>
    /// Min throws on an empty list. _RefreshList therefore checks for that first and disables the
    /// two paging buttons, whose actions read this.
    /// </summary>
    private int FirstRank => Data.RankingUserDataList.Min(user => user.Ranking);

    protected override void _Action(RaidEventRankingViewModel viewModel, RaidEventRankingLinker? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.BlurBg.Show();
        ShowStudent();
        // The rank is worked out at the tap, from the list then shown: with 101 as the first rank
        // and 50 rows to a page, it asks for 151.
        viewModel.NextButton = () => Fetch(FirstRank + Data.RankingListNum, isJump: false);
        // Going back stops at 1, so from first rank 21 with 50 rows to a page it asks for 1 and
        // not for -29.
        viewModel.PrevButton = () => Fetch(Math.Max(1, FirstRank - Data.RankingListNum), isJump: true);
        viewModel.MyRankButton = () => Fetch(Data.Ranking, isJump: true, () => ScrollTo(user => user.IsSelf));
        viewModel.OtherRankButton = ChooseZone;
        viewModel.RewardButton = () => args!.ShowRewardList!();
        _RefreshList();
        // Read once and cleared, because the same linker comes back when the page is reopened;
        // from then on the list scrolls to the player's own row. The local copy keeps the value
        // for the search below.
        var shown = args!.ShowRankingUserId;
        args.ShowRankingUserId = 0;
        ScrollTo(user => shown == 0 ? user.IsSelf : user.UserId == shown);
    }

    /// <summary>The one whose card the event gives away cheers.</summary>
    private void ShowStudent()
    {
        const int won = 3;
        // The first matching row decides, so one student is shown even if several cards match.
        var card = MasterUtil.GetFirst<MstSpecialEffectCards>(card => card.eventId == Data.EventId && card.specialEffectType == won).mstCardId;
        var student = MasterUtil.Get<MstCards>(card).mstCharacterId;
        _ViewModel.StandChara = new() { AssetPath = Rpath.StandChara(student, Define.Character.STAGE_COSTUME), MstCharaId = student, FaceId = Define.Character.FaceType.Smile };
    }

    /// <summary>
    /// Data has to be updated before the refresh, which reads nothing else, and then has to run
    /// after it, since the refresh resets the scroll position.
    /// </summary>
    private void Fetch(int rank, bool isJump, Action? then = null) =>
        _Api(new EventRankingPost().Body(new() { ShowRank = rank, IsJumpRank = isJump, EventId = Data.EventId }), (answer, _) =>
        {
            Data.Update(answer);
            _RefreshList();
            then?.Invoke();
        });

    private void _RefreshList()
    {
        var (users, isEmpty) = (Data.RankingUserDataList, Data.RankingUserDataList.Length == 0);
        _ViewModel.UpdateTimeLabel = LocalizeUtil.GetUIFormatText("[@#イベントランキング一覧_ランキングＴＯＰ_更新日時表示]", [Data.LastUpdateTime, ""]);
        // Without points a dash stands in place of 0; without a place the whole group of the own
        // rank is hidden.
        _ViewModel.PointLabel = Data.Point < 1 ? "-" : Util.String.GetSeparatedNum(Data.Point);
        (_ViewModel.MyRankGroup_State, _ViewModel.MyRankLabel) = (ViewStateUtil.IsVisible(Data.Ranking >= 1), Util.String.GetSeparatedNum(Data.Ranking));
        _ViewModel.RankingList.List = [.. users.Select(ShowUser)];
        _ViewModel.RankingList.ScrollPositon = 0;
        _ViewModel.NonExistContent = ViewStateUtil.IsVisible(isEmpty);
        _ViewModel.PrevButtonDefaultLabel = LocalizeUtil.GetUIFormatText("[@#イベントランキング一覧_ランキングＴＯＰ_前順位ボタン]", [$"{Data.RankingListNum}"]);
        _ViewModel.NextButtonDefaultLabel = LocalizeUtil.GetUIFormatText("[@#イベントランキング一覧_ランキングＴＯＰ_後順位ボタン]", [$"{Data.RankingListNum}"]);
        // The check for an empty list comes first and keeps FirstRank, and Max below, from
        // throwing.
        _ViewModel.PrevButton_State = ViewStateUtil.IsEnable(!isEmpty && FirstRank > 1);
        // More can follow only if the last rank shown is below the number of players: a list
        // ending at 200 of 250 enables the button, one ending at 250 does not.
        _ViewModel.NextButton_State = ViewStateUtil.IsEnable(!isEmpty && users.Max(user => user.Ranking) < Data.RankingPlayerNum);
        _ViewModel.MyRankButton_State = ViewStateUtil.IsEnable(Data.Ranking >= 1);
        _ViewModel.OtherRankButton_State = ViewStateUtil.IsEnable(Data.RankingPlayerNum >= 1);
        ShowBands();
    }

    private RaidEventRankingPanelViewModel ShowUser(RaidEventRankingUserData user)
    {
        var panel = new RaidEventRankingPanelViewModel(user) { ProfileButton = () => _Linker.ChangeProfile!(user) };
        // The figures for the next medal come from the latest top answer, because updates with a
        // ranking answer leave TopApiData as it is.
        if (user.IsSelf)
            panel.ShowNextMedal(Data.TopApiData);
        return panel;
    }

    /// <summary>Shows the band to which the player belongs between its neighbours, or the last ones to who has no place yet.</summary>
    private void ShowBands()
    {
        // The steps below count on the table's order: neighbours in it are shown as neighbours.
        var bands = MasterUtil.GetTable<MstEventRankingBorders>().Where(band => band.eventId == Data.EventId).ToArray();
        // The first match wins, and a lastRank of 0 matches any place, so such an open band has to
        // stand after those with limits. Without a place the result is -1.
        var own = Data.Ranking < 1 ? -1 : Array.FindIndex(bands, band => band.lastRank == 0 || (band.firstRank <= Data.Ranking && Data.Ranking <= band.lastRank));
        // Puts the own band in the middle where possible. With six bands, own 3 gives 2, own 0
        // gives 0, own 5 gives 3, and -1 also gives 3, the last three bands. The inner Max keeps
        // the upper limit from falling below 0, for which Clamp would throw.
        var first = Math.Clamp(own < 0 ? bands.Length : own - 1, 0, Math.Max(bands.Length - ShownBands, 0));
        // The index counts from the first band shown, so first is added before comparing; an own
        // of -1 matches none.
        RankingBandViewModel[] shown = [.. bands.Skip(first).Take(ShownBands).Select((band, index) => new RankingBandViewModel(band, isOwn: first + index == own))];
        // Matches exactly three bands; with fewer the view keeps the bands it had.
        if (shown is [var upper, var middle, var lower])
            (_ViewModel.UpperBand, _ViewModel.MiddleBand, _ViewModel.LowerBand) = (upper, middle, lower);
    }

    private void ScrollTo(Predicate<RaidEventRankingUserData> isWanted)
    {
        var index = Array.FindIndex(Data.RankingUserDataList, isWanted);
        // If nobody matches, the list stays where _RefreshList put it, at its head.
        if (index >= 0)
            _ViewModel.RankingList.ScrollPositon = _GetScrollPosForIndex(index, Data.RankingUserDataList.Length);
    }

    /// <summary>The position of the list that brings a row to its middle.</summary>
    private static float _GetScrollPosForIndex(int index, int count)
    {
        // The last two rows give the very end and the first two the very start, as they can't be
        // brought to the middle. The end is checked first, so in a list of one or two rows the
        // result is 1.
        if (index >= count - 2)
            return 1;
        // Shifts the row's centre by -1 to 1 rows, depending on how far down it stands. Index 5 of
        // 10 gives a shift of 0.2, so (0.2 + 5 + 0.5) / 10 = 0.57.
        return index <= 1 ? 0 : (float.Lerp(-1, 1, Math.Clamp((index + 1f) / count, 0, 1)) + index + 0.5f) / count;
    }

    private void ChooseZone()
    {
        // Rounds up, so a last zone that is only partly filled counts too: 250 players give three
        // zones, starting at 1, 101 and 201.
        _zones.ZoneList = [.. Enumerable.Range(0, (Data.RankingPlayerNum + ZoneStep - 1) / ZoneStep).Select(zone => zone * ZoneStep + 1)];
        // The index is left from the last opening and may lie beyond the end if there are fewer
        // zones now.
        if (_zones.SelectIndex >= _zones.ZoneList.Length)
            _zones.SelectIndex = 0;
        // The chosen zone is read when the popup answers, after the player has had the chance to
        // change SelectIndex. Any answer other than 1 leaves the list as it is.
        _zones.OnComplete = answer =>
        {
            if (answer == 1)
                Fetch(_zones.ZoneList[_zones.SelectIndex], isJump: true);
        };
        _Linker.ShowZoneSelectPopup!(_zones);
    }
}

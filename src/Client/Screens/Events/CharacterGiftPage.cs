/*
 * Runs the event page on which keepsakes are given to students, first as a list and then as a view
 * of one student. _Action stores the linker and the server's content, wires the buttons and shows
 * the list; a tap there sets _ShowCharacterIndex and opens the student's view. Student, Gift,
 * IsGiftLimit and Least are worked out from that index and content on each read, so replacing the
 * content changes them all. Choose sets _giftNum, Send posts it, and Thank plays the animation
 * before it takes over the new content and shows the student again.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Screens.Students;
using static Define.Event;

namespace Clubroom.Client.Screens.Events;

/// <summary>
/// Handed over by whoever opens the page. ApiData must already hold a CharacterGiftItem when
/// _Action runs, since the list reads it at once; the nullable callbacks may be left out and are
/// then skipped.
/// </summary>
public sealed class CharacterGiftPageLinkerModel
{
    /// <summary>Plays the change from one view to another, and runs what it is given while nothing can be seen.</summary>
    public Action<Action> ChangeContentAnimationAction = change => change();

    public Action<EventTopState>? SetTopStateAction;
    public RaidEventCharacterGiftContent ApiData = new();
    public int EventId;

    /// <summary>Tells that the event is over.</summary>
    public Action? ShowEndPopup;

    /// <summary>
    /// Called only by way of the how-to-get popup, when the player picks a place to go from there.
    /// </summary>
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
}

public sealed class CharacterGiftPageViewModel : ViewModelBase
{
    public BlurImageViewModel BlurImage = new();
    /// <summary>
    /// Both parts start hidden; ShowView then shows the one that fits the state and hides the
    /// other.
    /// </summary>
    public ViewState CharacterGiftScrollContent_State = ViewState.Invisible, CharacterGiftTop_State = ViewState.Invisible;
    public RvbScrollViewModel<CharacterGiftScrollPanelViewModel> CharacterGiftScroll = new();
    public Asset? HeldGift;
    public string HeldGiftLabel = "";
    public ViewState ChangeCharaArrowButton_State = ViewState.Invisible;
    public TapAction? ButtonAllowTriangleLeft, ButtonAllowTriangleRight;
    public StudentColoursModel? Colours;
    public StandCharaViewModel StandChara = new();
    public string CharacterNameLabel = "";
    public string ItemNameLabel = "";
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string UseNumLabel = "";
    public HoldButtonViewModel ButtonPlusImp = new(), ButtonMinusImp = new();
    public ViewState ButtonPlusImp_State, ButtonMinusImp_State;
    public TapAction? ResetButton, MaxButton;
    public ViewState ResetButton_State, MaxButton_State;
    /// <summary>
    /// Both run from 0 to what the student needs: the first shows her count with the chosen gifts
    /// added, the second her count without them.
    /// </summary>
    public RvbMeterViewModel GiftGainMeter = new(), GiftBeforeMeter = new();
    public ViewState NoItemLabelContent = ViewState.Invisible, MaxItemLabelContent = ViewState.Invisible;
    public string GiftItemTotalCountLabel = "";
    public TapAction? GiveButton, HowToGetButton;
    public ViewState GiveButton_State, HowToGetButton_State;
    public AnimModel? GiftAnimModel;
    public ThumbnailViewModelBase BondsUpItemThumbnail = new();
    public SoundViewModel PriseVoiceSound = new();
    public EventGiftDirectionController EventGiftDirection = new();
    public GiftLimitPopupController GiftLimitPopup = new();
    public HowToGetPopupController HowToGetPopup = new();
}

/// <summary>A student of the event, and how many keepsakes she has.</summary>
public sealed class CharacterGiftScrollPanelViewModel : ViewModelBase
{
    public Asset? CharacterThumbnail;
    public string CharacterNameLabel = "", CurrentGiftCountLabel = "", MaxGiftCountLabel = "";
    public TapAction? CharacterGiftButton;
}

/// <summary>The page of an event on which the player gives its keepsake to the students.</summary>
public sealed class CharacterGiftPageController : Controller<CharacterGiftPageViewModel, CharacterGiftPageLinkerModel>
{
    /// <summary>
    /// The 9999 limits only what the label shows, not how many can be given.
    /// </summary>
    private const int MAX_SHOW_GIFT_ITEM_NUM = 9999, ThanksVoice = 142;
    private const string PRIZE_ANIMATION_01 = "praise_animation_favorite_01", PRIZE_ANIMATION_02 = "praise_animation_favorite_02";

    private CharacterGiftPageViewModel _ViewModel = null!;
    private CharacterGiftPageLinkerModel _Linker = null!;
    private RaidEventCharacterGiftContent _CharacterGiftContent = new();
    /// <summary>
    /// A position in CharacterGiftList, not a character id. It stays as it is when Thank replaces
    /// the content, so the page relies on the server keeping the students in the same order.
    /// </summary>
    private int _ShowCharacterIndex;
    /// <summary>
    /// Set only by Choose, which keeps it in range; Send posts it and Thank adds it to the meter.
    /// </summary>
    private int _giftNum;

    protected override string _SharedPath => "Assets/App/Scenes/EventGift/AssetBundles/CharacterGiftPage.prefab";

    private RaidEventCharacterGiftData Student => _CharacterGiftContent.CharacterGiftList[_ShowCharacterIndex];

    private Item Gift => _CharacterGiftContent.CharacterGiftItem!;

    /// <summary>
    /// Compares with &gt;= because a student can still be given keepsakes after she has all she
    /// needs, so her count may pass the need.
    /// </summary>
    private bool IsGiftLimit => Student.GiftCount >= Student.NeedGiftNum;

    /// <summary>
    /// The lowest number that can be chosen: 1 while any keepsake is held, 0 when none is, so it
    /// stays within the stock.
    /// </summary>
    private int Least => Math.Min(1, Gift.ItemNum);

    protected override void _Action(CharacterGiftPageViewModel viewModel, CharacterGiftPageLinkerModel? args)
    {
        (_ViewModel, _Linker, _CharacterGiftContent) = (viewModel, args!, args!.ApiData);
        viewModel.BlurImage.Show();
        viewModel.ButtonAllowTriangleLeft = () => TurnPage(-1);
        viewModel.ButtonAllowTriangleRight = () => TurnPage(1);
        viewModel.ButtonMinusImp.HoldTapAction = () => Choose(_giftNum - 1);
        viewModel.ButtonPlusImp.HoldTapAction = () => Choose(_giftNum + 1);
        viewModel.ResetButton = () => Choose(Least);
        viewModel.MaxButton = () => Choose(Gift.ItemNum);
        viewModel.GiveButton = Give;
        viewModel.HowToGetButton = ShowHowToGet;
        _ShowCharacterGiftScroll();
    }

    private void _ShowCharacterGiftScroll()
    {
        ShowView(EventTopState.CharacterGiftScroll);
        _ViewModel.HeldGift = Rpath.ItemThumbnail(Gift.ItemId, Gift.ItemType);
        _ViewModel.HeldGiftLabel = $"{Util.Item.GetMstItem(Gift).name}　あと{Util.String.GetSeparatedNum(Gift.ItemNum)}個";
        _ViewModel.CharacterGiftScroll.List = [.. _CharacterGiftContent.CharacterGiftList.Select((student, index) => new CharacterGiftScrollPanelViewModel
        {
            CharacterThumbnail = Rpath.CharaBustupThumbnail(student.CharacterId),
            CharacterNameLabel = MasterUtil.Get<MstCharacters>(student.CharacterId).name ?? "",
            CurrentGiftCountLabel = Util.String.GetSeparatedNum(student.GiftCount),
            MaxGiftCountLabel = Util.String.GetSeparatedNum(student.NeedGiftNum),
            CharacterGiftButton = () =>
            {
                // Has to be set before the change starts, because _ShowCharacterGiftTop finds its
                // student through this index.
                _ShowCharacterIndex = index;
                _Linker.ChangeContentAnimationAction(_ShowCharacterGiftTop);
            },
        })];
    }

    private void ShowView(EventTopState state)
    {
        _Linker.SetTopStateAction?.Invoke(state);
        _ViewModel.CharacterGiftScrollContent_State = ViewStateUtil.IsVisible(state == EventTopState.CharacterGiftScroll);
        // The arrows follow the student's view, so TurnPage can't be tapped from the list, where
        // no student has been picked yet.
        _ViewModel.CharacterGiftTop_State = _ViewModel.ChangeCharaArrowButton_State = ViewStateUtil.IsVisible(state == EventTopState.CharacterGiftTop);
    }

    private void TurnPage(int by)
    {
        var count = _CharacterGiftContent.CharacterGiftList.Length;
        // Adding count keeps the sum from going below zero, as % would then give a negative index.
        // With 5 students, going left from 0 gives (0 - 1 + 5) % 5 = 4, and going right from 4
        // gives 10 % 5 = 0.
        _ShowCharacterIndex = (_ShowCharacterIndex + by + count) % count;
        _ShowCharacterGiftTop();
    }

    private void _ShowCharacterGiftTop()
    {
        ShowView(EventTopState.CharacterGiftTop);
        var (student, hasGifts) = (Student, Gift.ItemNum > 0);
        _ViewModel.Colours = new(student.CharacterId);
        _ViewModel.CharacterNameLabel = MasterUtil.Get<MstCharacters>(student.CharacterId).name ?? "";
        (_ViewModel.StandChara.MstCharaId, _ViewModel.StandChara.AssetPath) = (student.CharacterId, Rpath.StandChara(student.CharacterId, student.CostumeId));
        _ViewModel.ItemNameLabel = Util.Item.GetMstItem(Gift).name ?? "";
        _ViewModel.ItemThumbnail = new(Gift, showCount: true);

        float[] size = [0, student.NeedGiftNum];
        // New meters are made for each student, because the range depends on her need; Thank later
        // moves this one to the new count.
        _ViewModel.GiftBeforeMeter = new() { Size = size, InitValue = student.GiftCount };
        // Starts with the least choice already added, in step with the Choose(Least) below.
        _ViewModel.GiftGainMeter = new() { Size = size, InitValue = student.GiftCount + Least };
        _ViewModel.GiftItemTotalCountLabel = $"x{Util.String.GetSeparatedNum(student.GiftCount)}";
        // The way to get more is offered just when none is held; Choose hides the give button on
        // the same condition.
        _ViewModel.NoItemLabelContent = _ViewModel.HowToGetButton_State = ViewStateUtil.IsVisible(!hasGifts);
        _ViewModel.MaxItemLabelContent = ViewStateUtil.IsVisible(IsGiftLimit);
        // Starts the choice anew for each student shown and after each gift, as the former number
        // could be more than this student needs or than is left. It comes after the meters are
        // made, since it writes to the gain meter.
        Choose(Least);
    }

    /// <summary>Not more than she needs, until she has them all.</summary>
    private void Choose(int count)
    {
        var student = Student;
        // With 20 held and 7 of 10 given, the most is min(20, 10 - 7) = 3; once she has 10, it is
        // all 20. It is not below Least in either case, which Math.Clamp needs, as it throws when
        // the lower bound is above the upper.
        var most = IsGiftLimit ? Gift.ItemNum : Math.Min(Gift.ItemNum, student.NeedGiftNum - student.GiftCount);
        // Callers may pass any number: the minus button can ask for one too few, and the max
        // button asks for the whole stock and relies on this to cut it down.
        _giftNum = Math.Clamp(count, Least, most);
        _ViewModel.UseNumLabel = _giftNum > MAX_SHOW_GIFT_ITEM_NUM ? $"{Util.String.GetSeparatedNum(MAX_SHOW_GIFT_ITEM_NUM)}+" : Util.String.GetSeparatedNum(_giftNum);
        // At the limit the bar is left alone, since more gifts can't fill it any further.
        if (!IsGiftLimit)
            _ViewModel.GiftGainMeter.Value = student.GiftCount + _giftNum;
        _ViewModel.ButtonMinusImp_State = _ViewModel.ResetButton_State = ViewStateUtil.IsEnable(_giftNum > Least);
        _ViewModel.ButtonPlusImp_State = _ViewModel.MaxButton_State = ViewStateUtil.IsEnable(_giftNum < most);
        _ViewModel.GiveButton_State = ViewStateUtil.IsVisible(Gift.ItemNum > 0);
    }

    private void Give()
    {
        // Below the limit the gift goes out at once, since Choose allows no more than she needs.
        // Past it the gifts no longer count towards the need, so the popup must be answered with
        // Ok first.
        if (!IsGiftLimit)
        {
            Send();
            return;
        }
        _ViewModel.GiftLimitPopup.ActionArgs = new()
        {
            GiftItem = Gift,
            OnComplete = state =>
            {
                if (state == (int)GiftLimitPopupViewModel.PopupState.Ok)
                    Send();
            },
        };
    }

    private void Send()
    {
        var request = new RaidEventCharacterGiftmstCharaIdGiftPost().Path(Student.CharacterId)
            .Body(new() { EventGiftItem = new() { ItemId = Gift.ItemId, ItemType = Gift.ItemType, ItemNum = _giftNum } });
        _Api(request, (answer, _) => Thank(answer), error =>
        {
            // A refusal has been told; the player may try again.
            if (error.Code == RvbExceptionCode.EVENT_EXPIRED)
                _Linker.ShowEndPopup?.Invoke();
        });
    }

    private void Thank(RaidEventCharacterGiftmstCharaIdGiftContents answer)
    {
        // Taken now because the callbacks below run later; student stays the old record, with the
        // count from before the gift, even after the content is replaced.
        var (student, given) = (Student, _giftNum);
        var after = answer.CharacterGiftContents!;
        // The totals come from the answer, as _CharacterGiftContent still holds the old ones here;
        // the student is looked up by id, not by position.
        KpiEvents.Send("present_event", () => new Kpi.PresentEvent
        {
            event_id = _Linker.EventId,
            character_id = student.CharacterId,
            chara_present_num = given,
            chara_total_present_num = after.CharacterGiftList.First(other => other.CharacterId == student.CharacterId).GiftCount,
            remain_item_num = after.CharacterGiftItem!.ItemNum,
        });
        HeaderInfo.SetData(answer.HeaderData);
        _ViewModel.BondsUpItemThumbnail = new(Gift, showCount: false);
        _ViewModel.GiftAnimModel = new AnimModel()
            .Add(PRIZE_ANIMATION_01, onComplete: () =>
            {
                // Say hands over the sound for the view to play, and its last argument puts the
                // normal face back after the smile set below.
                SpokenLine.Say(student.CharacterId, ThanksVoice, sound => _ViewModel.PriseVoiceSound = sound, () => _ViewModel.StandChara.FaceId = Define.Character.FaceType.Normal);
                return AnimModel.States.Play;
            })
            .Add(PRIZE_ANIMATION_02, onStart: () =>
            {
                _ViewModel.StandChara.FaceId = Define.Character.FaceType.Smile;
                // Old count plus gifts: 7 and 3 move the bar to 10. The old record is right here,
                // because the new one already includes the gifts.
                _ViewModel.GiftBeforeMeter.Value = student.GiftCount + given;
                return true;
            })
            .OnComplete(() =>
            {
                // Replaced only when the animation is over, and before either view below, so that
                // the student's view is built from the new counts and stock.
                _CharacterGiftContent = after;
                if (answer.IsDirection)
                    ShowDirection(student.CharacterId);
                else
                    _ShowCharacterGiftTop();
            });
    }

    private void ShowDirection(int student)
    {
        _ShowForceApiLoading();
        _ViewModel.EventGiftDirection.LoadPath = Rpath.EventGiftDirection(_Linker.EventId);
        // Comes back to the student's view when the direction ends; the content is already the new
        // one by then.
        _ViewModel.EventGiftDirection.ActionArgs = new() { EventId = _Linker.EventId, MstCharaId = student, OnComplete = _ShowCharacterGiftTop };
    }

    private void ShowHowToGet()
    {
        // Asks for what she still lacks, but for at least 1: 7 of 10 gives 3, while 12 of 10 would
        // give -2 and becomes 1.
        var missing = Math.Max(1, Student.NeedGiftNum - Student.GiftCount);
        var popup = new HowToGetPopupLinkerModel { NotEnoughItemList = [new() { Item = Gift, NotEnoughNum = missing }] };
        // Set after the popup model is made, because the callback needs the model itself:
        // ClosePopup is read when the player leaves, not now.
        popup.ChangeContent = (content, linker, isForced) =>
        {
            _Linker.ChangeContent?.Invoke(content, linker, isForced);
            popup.ClosePopup?.Invoke();
        };
        _ViewModel.HowToGetPopup.ActionArgs = popup;
    }
}

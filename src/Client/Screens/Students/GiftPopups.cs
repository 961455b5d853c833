/*
 * Holds the popups for giving presents to a student and for telling how the bond has grown. The
 * first lists the gifts and passes the tapped one to its caller; the second lets the player set a
 * count and returns an item with that count, or null. Both draw their meters from
 * BondsLevel.MeterSize, in total points rather than points within the level. The count stops at
 * what the next level needs, so one gift round is previewed as one level at most. No popup here
 * changes the student's data; that is left to the callbacks.
 */
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Profile;
using Clubroom.Protocol.Rules;

namespace Clubroom.Client.Screens.Students;

public sealed class StudentGiftPopupLinkerModel : PopupLinkerModelBase
{
    public StudentNotebookData Student = new();

    /// <summary>The gifts that the player owns.</summary>
    public Item[] BondsUpItems = [];

    public Action<Item>? OnShowGiftGivePopupAction;

    /// <summary>Given back by the popup: closes the list after a gift.</summary>
    public Action? OnCloseStudentGiftPopupAction;
}

public sealed class StudentGiftPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<GiftItemPanelViewModel> GiftItemScroll = new();
    public ViewState GiftItemScroll_State;
    public ViewState EmptyLabel_State = ViewState.Invisible;
    public string BondsLevelNumLabel = "";
    public RvbMeterViewModel BondsMeter = new();
    public ViewState MaxBondsLabelContent_State = ViewState.Invisible;
    public ItemDetailPopupController ItemDetailPopup = new();
    public string CancelButtonPosDefaultLabel = "";

    public enum PopupState { Cancel = 0 }
}

/// <summary>Lets the player choose a gift for a student; what she likes best comes first.</summary>
public sealed class StudentGiftPopupController : PopupControllerBase<StudentGiftPopupViewModel, StudentGiftPopupLinkerModel>
{
    protected override void _Action(StudentGiftPopupViewModel viewModel, StudentGiftPopupLinkerModel? args)
    {
        var student = args!.Student;
        // Filled in by the popup, so the caller can use it only after this action has run.
        args.OnCloseStudentGiftPopupAction = () => _ClosePopup(viewModel);
        viewModel.BondsLevelNumLabel = $"{student.BondsLevel}";
        viewModel.MaxBondsLabelContent_State = ViewStateUtil.IsVisible(BondsLevel.IsLast(student.BondsLevel));
        // The meter's range and value are both totals: a level from 100 to 250 with 180 points
        // fills 80 of 150.
        viewModel.BondsMeter.Size = BondsLevel.MeterSize(student);
        viewModel.BondsMeter.InitValue = student.BondsNum;

        var hasGifts = args.BondsUpItems.Length > 0;
        viewModel.GiftItemScroll_State = ViewStateUtil.IsVisible(hasGifts);
        viewModel.EmptyLabel_State = ViewStateUtil.IsVisible(!hasGifts);
        // With gifts the button cancels a choice; with an empty list it merely closes.
        viewModel.CancelButtonPosDefaultLabel =
            LocalizeUtil.GetUILocalizeText(hasGifts ? "[@#生徒名簿_ご褒美PU_キャンセルボタン]" : "[@#生徒名簿_ご褒美アイテム未所持PU_とじるボタン]");
        // The panels keep the order of BondsUpItems, so any sorting has to be done by the caller.
        viewModel.GiftItemScroll.List = [.. args.BondsUpItems.Select(item => Panel(viewModel, args, item))];
        viewModel.GiftItemScroll.ScrollPositon = 0;
        _ShowPopup(viewModel, args);
    }

    private static GiftItemPanelViewModel Panel(StudentGiftPopupViewModel viewModel, StudentGiftPopupLinkerModel linker, Item item)
    {
        var mst = Util.Item.GetMstItem(item);
        return new()
        {
            ItemThumbnail = new(item, showCount: true) { ThumRoot_Long = () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = item } },
            ItemNameLabel = mst.name ?? "",
            DescriptionLabel = mst.description ?? "",
            FavoriteImage_State = ViewStateUtil.IsVisible(GiftRules.IsFavourite(item, linker.Student.MstCharaId)),
            UseButton = () => linker.OnShowGiftGivePopupAction?.Invoke(item),
        };
    }
}

public sealed class StudentGiftGivePopupLinkerModel : PopupLinkerModelBase
{
    public StudentNotebookData Student = new();

    /// <summary>The chosen gift, with how many the player owns.</summary>
    public Item BondsUpItem = new();

    /// <summary>Told what to give; none if the player has thought better of it.</summary>
    public Action<Item?>? OnCompleteGiftGive;
}

public sealed class StudentGiftGivePopupViewModel : PopupViewModelBase
{
    public ThumbnailViewModelBase ItemThumbnail = new();
    public string ItemNameLabel = "";
    public string UseNumLabel = "";
    public HoldButtonViewModel ButtonMinusImp = new(), ButtonPlusImp = new();
    public ViewState ButtonMinusImp_State, ButtonPlusImp_State;
    public TapAction? ResetButton, MaxButton;
    public ViewState ResetButton_State, MaxButton_State;
    public string BondsLevelNumLabel = "";
    public RvbMeterViewModel BondsBeforeMeter = new(), BondsGainMeter = new();
    public ViewState BondsAttentionLabelContent_State, MaxBondsLabelContent_State = ViewState.Invisible;

    /// <summary>
    /// OnComplete compares its number with Ok; any other answer gives nothing.
    /// </summary>
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Asks how many of a gift to give, and shows how far they lead; one level at a time is enough.</summary>
public sealed class StudentGiftGivePopupController : PopupControllerBase<StudentGiftGivePopupViewModel, StudentGiftGivePopupLinkerModel>
{
    private StudentGiftGivePopupViewModel _ViewModel = null!;
    private StudentGiftGivePopupLinkerModel _Linker = null!;
    /// <summary>
    /// Runs from 1 to Owned, and is changed after the start only by Choose.
    /// </summary>
    private int _count;

    private StudentNotebookData Student => _Linker.Student;

    /// <summary>
    /// BondsUpItem.ItemNum is the stock, not the number to give; that is _count.
    /// </summary>
    private int Owned => _Linker.BondsUpItem.ItemNum;

    private bool IsLast => BondsLevel.IsLast(Student.BondsLevel);

    /// <summary>
    /// Needs at least one owned gift, because Choose clamps between 1 and Owned, and Math.Clamp
    /// throws if the upper bound is the smaller.
    /// </summary>
    protected override void _Action(StudentGiftGivePopupViewModel viewModel, StudentGiftGivePopupLinkerModel? args)
    {
        (_ViewModel, _Linker, _count) = (viewModel, args!, 1);
        viewModel.ItemThumbnail.SetItem(args!.BondsUpItem, showCount: true);
        viewModel.ItemNameLabel = Util.Item.GetMstItem(args.BondsUpItem).name ?? "";
        viewModel.MaxBondsLabelContent_State = ViewStateUtil.IsVisible(IsLast);
        viewModel.BondsAttentionLabelContent_State = ViewStateUtil.IsVisible(!IsLast);

        var size = BondsLevel.MeterSize(Student);
        viewModel.BondsLevelNumLabel = $"{Student.BondsLevel}";
        (viewModel.BondsBeforeMeter.Size, viewModel.BondsGainMeter.Size) = (size, size);
        viewModel.BondsBeforeMeter.InitValue = Student.BondsNum;
        // Previews the single gift that _count starts with, cut off at the end of the meter.
        viewModel.BondsGainMeter.InitValue = Math.Min(Student.BondsNum + PointsOf(1), size[1]);
        // The level shown goes up by one when the gain meter comes to rest at its end, and back
        // when it rests below. After the last level the meter is full anyway, so that case is left
        // out.
        viewModel.BondsGainMeter.OnComplete = (value, _) => viewModel.BondsLevelNumLabel = $"{Student.BondsLevel + (!IsLast && value >= size[1] ? 1 : 0)}";

        viewModel.ButtonMinusImp.HoldTapAction = () => Choose(_count - 1);
        // Checks IsEnough itself instead of relying on the button's state, so a held button can't
        // run past the count that suffices.
        viewModel.ButtonPlusImp.HoldTapAction = () =>
        {
            if (!IsEnough(_count))
                Choose(_count + 1);
        };
        viewModel.ResetButton = () => Choose(1);
        // Picks the smallest count that reaches the next level, or all if none does. With 100
        // points to go and 30 for each gift, it is 4 for an owner of 10 and 2 for an owner of 2.
        // After the last level it is 1.
        viewModel.MaxButton = () => Choose(Enumerable.Range(1, Owned).FirstOrDefault(IsEnough, Owned));
        Show();

        // A new item is made, because the linker's own carries the whole stock as its count.
        args.OnComplete = state => args.OnCompleteGiftGive?.Invoke(state == (int)StudentGiftGivePopupViewModel.PopupState.Ok
            ? Item.Create(args.BondsUpItem.ItemId, args.BondsUpItem.ItemType, _count)
            : null);
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// The rules take the count from the item, so one is made with the count in question; the
    /// student matters as well.
    /// </summary>
    private int PointsOf(int count) =>
        GiftRules.PointsOf(Item.Create(_Linker.BondsUpItem.ItemId, _Linker.BondsUpItem.ItemType, count), Student.MstCharaId);

    /// <summary>So many lead to the next level. After the last one, one is a gift like any other.</summary>
    private bool IsEnough(int count) => IsLast || Student.BondsNum + PointsOf(count) >= BondsLevel.MeterSize(Student)[1];

    private void Choose(int count)
    {
        // Clamping here lets the minus button ask for 0 and still end at 1.
        _count = Math.Clamp(count, 1, Owned);
        // Capped at the meter's end: with 240 points, an end of 250 and a gift of 30, it shows
        // 250, not 270.
        _ViewModel.BondsGainMeter.Value = Math.Min(Student.BondsNum + PointsOf(_count), BondsLevel.MeterSize(Student)[1]);
        Show();
    }

    private void Show()
    {
        _ViewModel.UseNumLabel = $"{_count}";
        _ViewModel.ButtonMinusImp_State = _ViewModel.ResetButton_State = ViewStateUtil.IsEnable(_count > 1);
        // Plus and Max go off together, either when the stock is used up or when the count
        // suffices. After the last level one gift suffices, so both are off from the start.
        _ViewModel.ButtonPlusImp_State = _ViewModel.MaxButton_State = ViewStateUtil.IsEnable(_count < Owned && !IsEnough(_count));
    }
}

public sealed class BondsLimitedConfirmPopupViewModel : PopupViewModelBase
{
    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Asks whether a gift is meant for a student who can't become a closer friend.</summary>
public sealed class BondsLimitedConfirmPopupController : PlainPopupController<BondsLimitedConfirmPopupViewModel, PopupLinkerModelBase>;

public sealed class BondsUpPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Both levels come from the caller and are shown as they are, without a check that the second
    /// is higher.
    /// </summary>
    public int MstCharaId, BeforeBondsLevel, AfterBondsLevel;
}

public sealed class BondsUpPopupViewModel : PopupViewModelBase
{
    public string BondsUpCharaLabel = "", BeforeBondsLevelLabel = "", AfterBondsLevelLabel = "";

    public enum PopupState { Cancel = 0 }
}

/// <summary>Tells that the bond with a student has grown.</summary>
public sealed class BondsUpPopupController : PopupControllerBase<BondsUpPopupViewModel, BondsUpPopupLinkerModel>
{
    protected override void _Action(BondsUpPopupViewModel viewModel, BondsUpPopupLinkerModel? args)
    {
        viewModel.BondsUpCharaLabel = $"{MasterUtil.Get<MstCharacters>(args!.MstCharaId).name}と、もっとなかよくなりました！";
        viewModel.BeforeBondsLevelLabel = $"{args.BeforeBondsLevel}";
        viewModel.AfterBondsLevelLabel = $"{args.AfterBondsLevel}";
        _ShowPopup(viewModel, args);
    }
}

/// <summary>How far a bond has grown.</summary>
internal static class BondsLevel
{
    /// <summary>
    /// From this level on no next threshold is looked up, so raising it requires bond points in the
    /// master data for the new levels.
    /// </summary>
    private const int Last = 18;

    /// <summary>
    /// Levels above the last count as last too. MeterSize then gives 0 to the student's own points,
    /// which fills the meter; Math.Max keeps the range from being empty at 0 points.
    /// </summary>
    public static bool IsLast(int level) => level >= Last;

    /// <summary>From where the student's level began to where the next one begins; a full meter after the last.</summary>
    public static float[] MeterSize(StudentNotebookData student) => IsLast(student.BondsLevel)
        ? [0, Math.Max(1, student.BondsNum)]
        : [Util.Character.GetMstCharacterBondExp(student.MstCharaId, student.BondsLevel), Util.Character.GetMstCharacterBondExp(student.MstCharaId, student.BondsLevel + 1)];
}

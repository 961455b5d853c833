/*
 * Builds the popup that offers record notes for release, and a second one that asks before the
 * currency, also called notes, is paid in place of items. The caller fills a linker; _Action
 * merges its notes, writes parameters, bonuses and costs into the view model and then shows the
 * popup. What SetCosts finds missing decides which buttons appear. Paying in currency goes through
 * SkillTreeNotesExecPopup, whose ExecAction closes the first popup with NotesRelease. The EX
 * controller replaces only the parameter rows.
 */
using Clubroom.Client.Screens.Profile;
using Clubroom.Protocol.Rules;

namespace Clubroom.Client.Screens.Cards;

public sealed class SkillTreeReleasePopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Passed on to the confirmation popup, which opens the notes shop through it.
    /// </summary>
    public CardEnhancePopupActionData PopupActionData = null!;

    /// <summary>Told how the popup was closed, whether to skip the motion, and what was offered.</summary>
    public Action<SkillTreeReleasePopupViewModel.PopupState, bool, SkillTreeNotesDetail> OnClose = (_, _, _) => { };

    /// <summary>
    /// Only the toggle's first position; the player's choice comes back through OnClose.
    /// </summary>
    public bool IsSkipMotion;

    /// <summary>The notes to take, by their steps.</summary>
    public SkillTreeSummaryNotes[] SummaryNotes = [];

    public CardDetail Card = new();
    /// <summary>
    /// What the player holds. SetCosts compares each cost with it.
    /// </summary>
    public Item[] PossessionItems = [];
    public Action<Item[]> OpenBonusDetailPopup = _ => { };
    public Action<List<NotEnoughItemData>> OpenHowToGetItemPopupAction = _ => { };
}

public sealed class SkillTreeReleasePopupViewModel : PopupViewModelBase
{
    public ViewState ParameterUpGroup_State, BonusGroup_State;
    public ViewState RhythmParameterGroup_State, MelodyParameterGroup_State, HarmonyParameterGroup_State;
    public string BeforeRhythmParameter = "", AfterRhythmParameter = "";
    public string BeforeMelodyParameter = "", AfterMelodyParameter = "";
    public string BeforeHarmonyParameter = "", AfterHarmonyParameter = "";

    public TapAction? SkillBonus, SerifBonus, ItemBonus;
    public ViewState SkillBonus_State, SerifBonus_State, ItemBonus_State;

    public RvbScrollViewModel<SkillTreeUseItemPanelViewModel> UseItemScroll = new();
    public string PossessionCoinNum = "", NeedCoinNum = "";
    public ViewState DeficiencyItemCaution, DeficiencyCoinCaution;

    public TapAction? ItemReleaseButton, NotesReleaseButton, HowToGetButton;
    public ViewState ItemReleaseButton_State, NotesReleaseButton_State, HowToGetButton_State;
    public string ReleaseLabel = "", NotesReleaseLabel = "";
    public RvbToggleViewModel SkipToggle = new();
    public SkillTreeNotesExecPopupController SkillTreeNotesExecPopup = new();
    public ItemDetailPopupController ItemDetailPopup = new();

    /// <summary>
    /// Tells OnClose how to pay: ItemRelease with the listed items, NotesRelease with the currency
    /// after the confirmation.
    /// </summary>
    public enum PopupState { Cancel = 0, ItemRelease = 1, NotesRelease = 2 }
}

/// <summary>What the notes of a record cost, of one kind of item.</summary>
public sealed class SkillTreeUseItemPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ItemThum = new();
    public string ItemName = "", PossessionItemNum = "", NeedItemNum = "";
}

/// <summary>Offers notes of a record: what they bring, what they cost, and what is missing.</summary>
public class SkillTreeReleasePopupController : PopupControllerBase<SkillTreeReleasePopupViewModel, SkillTreeReleasePopupLinkerModel>
{
    protected override void _Action(SkillTreeReleasePopupViewModel viewModel, SkillTreeReleasePopupLinkerModel? linker)
    {
        // Both lambdas below capture the local isSkipMotion, so OnClose gets the toggle's last
        // position, while linker.IsSkipMotion keeps its first value.
        var (notes, isSkipMotion) = (SkillTreeNotesDetail.MergeNotes(linker!.SummaryNotes), linker.IsSkipMotion);
        linker.OnComplete = answer => linker.OnClose((SkillTreeReleasePopupViewModel.PopupState)answer, isSkipMotion, notes);
        viewModel.SkipToggle.Init = isSkipMotion;
        viewModel.SkipToggle.OnValueChange = isOn => isSkipMotion = isOn;

        _SetParameterView(viewModel, linker.Card, notes);
        SetBonuses(viewModel, linker, notes);
        // Must run before the buttons are set, since its list decides which of them show. Nothing
        // missing gives the release button; anything missing gives the how-to-get button instead
        // and, for a single note, the paying button as well.
        var missing = SetCosts(viewModel, linker, notes);
        var (isShort, isSingle) = (missing.Count > 0, linker.SummaryNotes.Length == 1);

        viewModel.ReleaseLabel = isSingle ? "解放する" : Text("まとめて解放ボタン", $"{linker.SummaryNotes.Length}");
        viewModel.ItemReleaseButton = () => _ClosePopup(viewModel, SkillTreeReleasePopupViewModel.PopupState.ItemRelease);
        viewModel.ItemReleaseButton_State = ViewStateUtil.IsVisible(!isShort);
        viewModel.HowToGetButton = () => linker.OpenHowToGetItemPopupAction(missing);
        viewModel.HowToGetButton_State = ViewStateUtil.IsVisible(isShort);
        viewModel.NotesReleaseLabel = Text("ノーツ解放ボタン", Util.String.GetSeparatedNum(notes.NeedNotes));
        // The currency can replace items only for a single note. This matches MergeNotes, which
        // leaves NeedNotes at 0 for several.
        viewModel.NotesReleaseButton_State = ViewStateUtil.IsVisible(isShort && isSingle);
        // The tap only hands arguments to the nested popup. This popup closes when ExecAction runs
        // there, so until the payment is confirmed the offer stays as it is.
        viewModel.NotesReleaseButton = () => viewModel.SkillTreeNotesExecPopup.ActionArgs = new()
        {
            NeedNotesNum = notes.NeedNotes,
            PopupActionData = linker.PopupActionData,
            ExecAction = () => _ClosePopup(viewModel, SkillTreeReleasePopupViewModel.PopupState.NotesRelease),
        };
        _ShowPopup(viewModel, linker);
    }

    /// <summary>The card's values before and after.</summary>
    protected virtual void _SetParameterView(SkillTreeReleasePopupViewModel viewModel, CardDetail card, SkillTreeNotesDetail notes) => ShowParameters(
        viewModel,
        (card.RhythmParam + card.RhythmCardAllPotential, notes.AddCardParameterRhythmNum),
        (card.MelodyParam + card.MelodyCardAllPotential, notes.AddCardParametermMelodyNum),
        (card.HarmonyParam + card.HarmonyCardAllPotential, notes.AddCardParameterHarmonyNum));

    /// <summary>
    /// Fills the three rows from the value before and the gain. A gain of 50 on 1200 shows 1200 and
    /// 1250; a gain of 0 hides its row.
    /// </summary>
    protected static void ShowParameters(SkillTreeReleasePopupViewModel viewModel, (int Before, int Gain) rhythm, (int Before, int Gain) melody, (int Before, int Gain) harmony)
    {
        (viewModel.BeforeRhythmParameter, viewModel.AfterRhythmParameter, viewModel.RhythmParameterGroup_State) = Write(rhythm);
        (viewModel.BeforeMelodyParameter, viewModel.AfterMelodyParameter, viewModel.MelodyParameterGroup_State) = Write(melody);
        (viewModel.BeforeHarmonyParameter, viewModel.AfterHarmonyParameter, viewModel.HarmonyParameterGroup_State) = Write(harmony);
        // The group follows the sum of the gains: 0, 50 and 0 show it, three zeros hide it
        // together with its rows.
        viewModel.ParameterUpGroup_State = ViewStateUtil.IsVisible(rhythm.Gain + melody.Gain + harmony.Gain > 0);

        static (string, string, ViewState) Write((int Before, int Gain) value) =>
            (Util.String.GetSeparatedNum(value.Before), Util.String.GetSeparatedNum(value.Before + value.Gain), ViewStateUtil.IsVisible(value.Gain > 0));
    }

    /// <summary>
    /// The tap actions are set even where there is no prize. The null-forgiving mark on
    /// SkillUpPrize rests on SkillBonus_State, which shows that button only when the prize exists.
    /// </summary>
    private static void SetBonuses(SkillTreeReleasePopupViewModel viewModel, SkillTreeReleasePopupLinkerModel linker, SkillTreeNotesDetail notes)
    {
        viewModel.SkillBonus_State = ViewStateUtil.IsVisible(notes.SkillUpPrize is not null);
        viewModel.SerifBonus_State = ViewStateUtil.IsVisible(notes.SerifPrize.Count > 0);
        viewModel.ItemBonus_State = ViewStateUtil.IsVisible(notes.ItemPrize.Count > 0);
        viewModel.BonusGroup_State = ViewStateUtil.IsVisible(notes.SkillUpPrize is not null || notes.SerifPrize.Count + notes.ItemPrize.Count > 0);
        viewModel.SkillBonus = () => linker.OpenBonusDetailPopup([notes.SkillUpPrize!]);
        viewModel.SerifBonus = () => linker.OpenBonusDetailPopup([.. notes.SerifPrize]);
        viewModel.ItemBonus = () => linker.OpenBonusDetailPopup([.. notes.ItemPrize]);
    }

    /// <returns>What the player has too little of.</returns>
    private static List<NotEnoughItemData> SetCosts(SkillTreeReleasePopupViewModel viewModel, SkillTreeReleasePopupLinkerModel linker, SkillTreeNotesDetail notes)
    {
        // Splits the costs into coins (true) and everything else (false). A lookup gives an empty
        // sequence for an absent key, so a price without coins, or with nothing but coins, needs
        // no check.
        var costs = notes.NeedItemList.ToLookup(item => item.ItemType == (int)ItemType.VirtualCoin);
        // Compare adds to this list while the labels are written, so the order below matters:
        // first the item rows, then the item warning, then the coins.
        var missing = new List<NotEnoughItemData>();
        // Sorted by type, then rarity, then id. The collection expression runs the query at once;
        // left lazy, Compare would not have run yet when missing is counted below.
        viewModel.UseItemScroll.List = [.. costs[false].OrderBy(item => item.ItemType).ThenBy(item => Util.Item.GetMstItem(item).rarity).ThenBy(item => item.ItemId).Select(item => new SkillTreeUseItemPanelViewModel
        {
            ItemThum = new(item, showCount: false) { ThumRoot_Long = () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = item } },
            ItemName = Util.Item.GetMstItem(item).name ?? "",
            PossessionItemNum = Compare(item),
            NeedItemNum = Util.String.GetSeparatedNum(item.ItemNum),
        })];
        viewModel.UseItemScroll.ScrollPositon = 0;
        // Only costs other than coins have been compared so far, so any entry means a shortage of
        // items.
        viewModel.DeficiencyItemCaution = ViewStateUtil.IsVisible(missing.Count > 0);

        // Without a coin cost the default coin model takes its place, so that the coin labels are
        // still filled.
        var coins = costs[true].FirstOrDefault() ?? Util.Item.GetDefaultCoinModel();
        // The count before the coins are compared. If 2 items are missing and coins too, the list
        // grows from 2 to 3 and the coin warning shows; if it stays at 2, the coins suffice.
        var held = missing.Count;
        (viewModel.PossessionCoinNum, viewModel.NeedCoinNum) = (Compare(coins), Util.String.GetSeparatedNum(coins.ItemNum));
        viewModel.DeficiencyCoinCaution = ViewStateUtil.IsVisible(missing.Count > held);
        return missing;

        // Writes the held amount and, as a side effect, records a shortage. Call it once for each
        // cost, or the same shortage is listed twice. With 3 held and 5 needed, NotEnoughNum is 2;
        // with 5 held nothing is added.
        string Compare(Item cost)
        {
            var num = linker.PossessionItems.Find(cost).ItemNum;
            if (num < cost.ItemNum)
                missing.Add(new() { Item = cost, NotEnoughNum = cost.ItemNum - num });
            return CardNumbers.WriteCost(num, num < cost.ItemNum);
        }
    }

    /// <summary>
    /// Holds the start that the popup's text keys share, so callers give only the last part and the
    /// number to put in.
    /// </summary>
    private static string Text(string key, string num) => LocalizeUtil.GetUILocalizeText($"[@#カード強化：レコード_レコード解放PU_{key}]", num);
}

/// <summary>For the EX record, whose notes give to all cards of the student.</summary>
public sealed class SkillTreeReleasePopupExController : SkillTreeReleasePopupController
{
    /// <summary>
    /// Pairs the card's potentials with the character parameter gains, whereas the base adds card
    /// parameter gains to parameter and potential together.
    /// </summary>
    protected override void _SetParameterView(SkillTreeReleasePopupViewModel viewModel, CardDetail card, SkillTreeNotesDetail notes) => ShowParameters(
        viewModel,
        (card.RhythmCardPotential, notes.AddCharaParameterRhythmNum),
        (card.MelodyCardPotential, notes.AddCharaParametermMelodyNum),
        (card.HarmonyCardPotential, notes.AddCharaParameterHarmonyNum));
}

public sealed class SkillTreeNotesExecPopupLinkerModel : PopupLinkerModelBase
{
    public int NeedNotesNum;
    public CardEnhancePopupActionData PopupActionData = null!;
    /// <summary>
    /// Run after the confirmation has closed itself; the release popup uses it to close in turn.
    /// </summary>
    public Action ExecAction = () => { };
}

public sealed class SkillTreeNotesExecPopupViewModel : PopupViewModelBase
{
    public string NotesExecBodyLabel = "", BeforeHaveNotesNum = "", AfterHaveNotesNum = "";
    public TapAction? ExecButton, NotesBuyButton;
    public ViewState ExecButton_State, NotesBuyButton_State, NoticeNotesShortage;
}

/// <summary>Asks before notes are paid for a note of a record.</summary>
public sealed class SkillTreeNotesExecPopupController : PopupControllerBase<SkillTreeNotesExecPopupViewModel, SkillTreeNotesExecPopupLinkerModel>
{
    protected override void _Action(SkillTreeNotesExecPopupViewModel viewModel, SkillTreeNotesExecPopupLinkerModel? linker)
    {
        _Init(viewModel, linker!);
        _ShowPopup(viewModel, linker);
    }

    /// <summary>
    /// Apart from _Action because the notes shop calls it again: the held amount is then read anew,
    /// and the buttons change from buying to paying once it suffices.
    /// </summary>
    private void _Init(SkillTreeNotesExecPopupViewModel viewModel, SkillTreeNotesExecPopupLinkerModel linker)
    {
        var (held, price) = (VirtualMoneyInfo.GetTotalNotesNum(), linker.NeedNotesNum);
        // Exactly enough is enough: 100 held at a price of 100 leaves 0. With 80 held the rest
        // would be -20, which Math.Max turns into 0 while isShort marks the shortage.
        var isShort = held < price;
        viewModel.NotesExecBodyLabel = LocalizeUtil.GetUILocalizeText("[@#カード強化：レコード_レコード解放確認PU_確認文言]", $"{price}");
        (viewModel.BeforeHaveNotesNum, viewModel.AfterHaveNotesNum) = (Util.String.GetSeparatedNum(held), CardNumbers.WriteCost(Math.Max(0, held - price), isShort));
        viewModel.ExecButton_State = ViewStateUtil.IsVisible(!isShort);
        viewModel.NotesBuyButton_State = viewModel.NoticeNotesShortage = ViewStateUtil.IsVisible(isShort);
        viewModel.ExecButton = () =>
        {
            // This popup closes first, because ExecAction goes on to close the one that opened it.
            _ClosePopup(viewModel);
            linker.ExecAction();
        };
        viewModel.NotesBuyButton = () => linker.PopupActionData.OpenNotesShop(() => _Init(viewModel, linker));
    }
}

/*
 * Lets a player spend held items and coins to raise a card's level, with a forecast before
 * anything is spent. The controller's _Action loads the held items, works out the best choice and
 * fills panels, story label and meters. A change of the choice, from a panel or from the max and
 * reset buttons, ends in ShowChoice, which recomputes the page from _UseLevelUpItems and passes
 * the new state to the panels. Exec sends the choice through the API action, plays the motion and
 * fills the meter; Finish then runs _Action again on the same view model, so that the page starts
 * anew from the updated card.
 */
using Clubroom.Protocol.Rules;
using static Define.CardEnhance;
using static Define.Rarity;
using static RvAppBase.ViewState;

namespace Clubroom.Client.Screens.Cards;

public sealed class LevelUpContentsControllerLinkerModel
{
    public required CardEnhanceActionData ActionData;
    public required CardEnhanceApiActionData ApiActionData;

    /// <summary>The chosen card as the server last described it.</summary>
    public required Func<CardDetail> GetCardDetail;

    public required Action<List<NotEnoughItemData>> ShowHowToGetItemPopupAction;

    /// <summary>Shows a card's level and parameters beside the page; true for those that it could have.</summary>
    public required Action<CardDetail, bool> ShowLevelChangeAction;

    public required Action<LevelUpAnimParam> ExecLevelUpAction;
    public required Action RefreshLeftContent;
    public required Action<StoryDetail[]> ShowReleaseStoryListPopup;
}

public sealed class LevelUpContentsControllerViewModel : ViewModelBase
{
    /// <summary>
    /// SetPanels reaches these through names built as UseItemContents01 and so on, so a rename here
    /// must be followed there.
    /// </summary>
    public LevelUpItemControllerController UseItemContents01 = new(), UseItemContents02 = new(), UseItemContents03 = new();
    public string CurrentLevel = "", MaxLevel = "";

    // The card's next story, for SSR cards.
    public ViewState StoryRelease_State;
    public string ReleaseLevel = "";
    public ViewState ReleaseLabelContent_State = Invisible, StoryAllReleaseLabel_State = Invisible;

    // What the card has, over what it will have.
    public RvbMeterViewModel GainExpMeter = new(), CurrentExpMeter = new();
    public ViewState CurrentExpMeter_State;
    public string CurrentExp = "", MaxExp = "";
    public string PossessionCoinNum = "", CostCoinNum = "";

    /// <summary>Cautions: the highest level is reached, no items, too few coins.</summary>
    public ViewState Coution01, Coution02, Coution03;

    /// <summary>The choice reaches the highest level.</summary>
    public ViewState Description_State;

    public TapAction? ResetButton, MaxButton, HowToGetButton, ExecButton;
    public ViewState ResetButton_State, MaxButton_State, HowToGetButton_State, ExecButton_State;
}

/// <summary>Feeds items to a card, and shows beforehand what will come of it.</summary>
public sealed class LevelUpContentsControllerController : Controller<LevelUpContentsControllerViewModel, LevelUpContentsControllerLinkerModel>
{
    /// <summary>
    /// Keyed by item id, so the held list must not name an id twice, or ShowChoice would update
    /// just the last of its panels.
    /// </summary>
    private readonly Dictionary<int, LevelUpItemControllerLinkerModel> _Panels = [];
    private LevelUpContentsControllerViewModel _ViewModel = null!;
    private LevelUpContentsControllerLinkerModel _Linker = null!;
    private MstCards _MstCard = null!;

    /// <summary>One entry for each kind of item.</summary>
    private Item[] _UseLevelUpItems = [];
    /// <summary>
    /// Number held, experience and price of each kind, at the same index as in _UseLevelUpItems.
    /// Sum and State pair the two arrays by position, so neither may be sorted or filtered alone.
    /// </summary>
    private LevelUpItem[] _Items = [];
    /// <summary>
    /// Item id to the number that the max button picks. State reads it with the indexer, which
    /// throws on a missing id, so it needs an entry for each kind, also for one that it leaves at
    /// zero.
    /// </summary>
    private Dictionary<int, int> _IdealLevelUpItems = [];

    /// <summary>
    /// Asks the linker at each use. Code that compares before and after must hold on to the earlier
    /// result, as Exec does.
    /// </summary>
    private CardDetail Card => _Linker.GetCardDetail();

    private int Coins => _Linker.ActionData.GetVertualCoin();

    private int GainExpSum => Sum(item => item.Exp);

    private int CostCoinSum => Sum(item => item.RequiredCoin);

    /// <summary>
    /// Both sides are running totals, not experience within a level: with 12,000 needed for the
    /// highest level and 4,500 gained so far, 7,500 is missing.
    /// </summary>
    private int MissingExp => CardGrowth.ExpAt(Card.MaxCardLevel, _MstCard.rarity) - Card.CurrentExp;

    protected override void _Action(LevelUpContentsControllerViewModel viewModel, LevelUpContentsControllerLinkerModel? linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker!);
        _MstCard = MasterUtil.Get<MstCards>(Card.MstCardId);
        var held = _Linker.ActionData.GetLevelUpItems();
        _Items = Array.ConvertAll(held, item =>
        {
            // An item without a row in the master table stops the page here, since neither its
            // experience nor its price would be known.
            var mst = MasterUtil.Find<MstItemCardExps>(item.ItemId) ?? throw new KeyNotFoundException($"MstItemCardExpsがありません。-----> ItemId:{item.ItemId}");
            return new LevelUpItem(item.ItemId, item.ItemNum, mst.exp, mst.requiredCoin);
        });
        // Numbers begin at zero, so nothing is chosen when the page opens. The panels are handed
        // these same objects, which is how a choice is shared between them and this controller.
        _UseLevelUpItems = Array.ConvertAll(held, item => Item.Create(item.ItemId, item.ItemType, 0));
        // Must come before SetPanels and Show: both call State, which reads this dictionary and
        // both item arrays.
        _IdealLevelUpItems = LevelUpItem.Choose(_Items, MissingExp, Coins);
        SetPanels(held);
        SetStory();
        SetMeters();
        Show();

        viewModel.MaxButton = () => Choose(_IdealLevelUpItems);
        viewModel.ResetButton = () => Choose([]);
        viewModel.HowToGetButton = () => _Linker.ShowHowToGetItemPopupAction(MissingItems());
        viewModel.ExecButton = Exec;
    }

    /// <summary>
    /// Multiplies the value of one item by the number chosen and adds up the kinds: 3 items of 100
    /// experience and 2 of 500 give 1,300. Without items the sum is 0.
    /// </summary>
    private int Sum(Func<LevelUpItem, int> of) => _Items.Zip(_UseLevelUpItems, (item, used) => of(item) * used.ItemNum).Sum();

    private void SetPanels(Item[] held)
    {
        _Panels.Clear();
        for (var i = 0; i < held.Length; i++)
        {
            _Panels[held[i].ItemId] = new() { LevelUpItem = held[i], UseLevelUpItem = _UseLevelUpItems[i], LevelUpState = State(), OnChange = ShowChoice };
            // Index 0 goes to UseItemContents01. The view model has three such fields, so at most
            // three kinds are expected; with fewer, the remaining fields are left as they are.
            _ViewModel[$"UseItemContents{i + 1:00}"] = _Panels[held[i].ItemId];
        }
    }

    private void SetStory()
    {
        // Takes the first match in table order, so it is the nearest story only as long as a
        // card's rows stand in order of needLevel.
        var next = MasterUtil.GetTable<MstCardStories>().FirstOrDefault(story => story.mstCardId == _MstCard.id && story.needLevel > Card.CurrentCardLevel);
        _ViewModel.StoryRelease_State = ViewStateUtil.IsVisible((RarityType)_MstCard.rarity == RarityType.SSR);
        (_ViewModel.ReleaseLabelContent_State, _ViewModel.StoryAllReleaseLabel_State) = (ViewStateUtil.IsVisible(next is not null), ViewStateUtil.IsVisible(next is null));
        _ViewModel.ReleaseLevel = $"{next?.needLevel}";
    }

    /// <summary>Both meters run over all levels that the card can still reach.</summary>
    private void SetMeters()
    {
        // At the highest level the range would hold a single point, so [0, 1] gives the meter a
        // length. Otherwise each level adds its running total: level 10 of 12 gives the totals for
        // 10, 11 and 12, which makes two stretches.
        float[] levels = Card.CurrentCardLevel == Card.MaxCardLevel
            ? [0, 1]
            : [.. Enumerable.Range(Card.CurrentCardLevel, Card.MaxCardLevel - Card.CurrentCardLevel + 1).Select(level => (float)CardGrowth.ExpAt(level, _MstCard.rarity))];
        // The handlers are cleared because FillMeter hangs its own on the current meter, and they
        // would otherwise still be there when the page starts anew.
        foreach (var meter in new[] { _ViewModel.CurrentExpMeter, _ViewModel.GainExpMeter })
            (meter.Size, meter.InitValue, meter.OnLevelChange, meter.OnComplete) = (levels, Card.CurrentExp, null, null);
    }

    /// <summary>
    /// Works out the flags from the card, the coins and the present choice at each call, so it must
    /// be asked again after a change.
    /// </summary>
    private LevelUpState State()
    {
        var state = LevelUpState.None;
        var held = _Items.Where(item => item.Held > 0).ToArray();
        Add(LevelUpState.LevelMax, Card.CurrentCardLevel == Card.MaxCardLevel);
        Add(LevelUpState.LevelUpItemLack, held.Length == 0);
        // Set when not even one of the cheapest held items can be paid for: with prices of 100 and
        // 300, 99 coins set it and 100 don't. The length is checked first because Min throws on an
        // empty sequence.
        Add(LevelUpState.VirtualCoinLack, held.Length > 0 && Coins < held.Min(item => item.RequiredCoin));
        // The gain must be above zero, or a card with nothing missing would count as reaching the
        // top without any choice.
        Add(LevelUpState.ProcLevelMax, GainExpSum > 0 && GainExpSum >= MissingExp);
        Add(LevelUpState.ProcVirtualCoinMax, CostCoinSum > Coins);
        // A kind of which none is held counts as used up, so with no items at all this is set from
        // the start.
        Add(LevelUpState.ProcLevelUpItemMax, _Items.Zip(_UseLevelUpItems, (item, used) => used.ItemNum == item.Held).All(isAll => isAll));
        // Show disables the max button on this flag. When the best choice is to use nothing, it is
        // set as soon as the page opens.
        Add(LevelUpState.CurrentUseMaxItem, _UseLevelUpItems.All(used => used.ItemNum == _IdealLevelUpItems[used.ItemId]));
        return state;

        void Add(LevelUpState flag, bool isSet) => state |= isSet ? flag : 0;
    }

    /// <summary>Shows what the choice costs and what will come of it.</summary>
    private void Show()
    {
        var (state, isChosen) = (State(), GainExpSum > 0);
        var isMax = state.HasFlag(LevelUpState.LevelMax);
        // Decides which button is shown: the one that tells how to get items, or the one that
        // levels up. It stays false at the highest level, where more items or coins wouldn't help.
        var lacks = !isMax && (state & (LevelUpState.LevelUpItemLack | LevelUpState.VirtualCoinLack | LevelUpState.ProcVirtualCoinMax)) != 0;
        var risen = CardGrowth.Forecast(Card, GainExpSum);
        var rises = risen.CurrentCardLevel > Card.CurrentCardLevel;

        _ViewModel.CurrentLevel = CardNumbers.Write(risen.CurrentCardLevel, rises);
        _ViewModel.MaxLevel = $"{Card.MaxCardLevel}";
        _ViewModel.CurrentExp = isMax ? "-" : CardNumbers.Write(risen.CurrentExp, isChosen);
        // Shows the total for the level after the forecast one, held to the highest: with a
        // maximum of 60, a choice that reaches 60 shows the total for 60, not for 61.
        _ViewModel.MaxExp = isMax ? "-" : Util.String.GetSeparatedNum(CardGrowth.ExpAt(Math.Min(risen.CurrentCardLevel + 1, Card.MaxCardLevel), _MstCard.rarity));
        _ViewModel.GainExpMeter.Value = risen.CurrentExp;
        // What the card has belongs to a level that will be behind it.
        _ViewModel.CurrentExpMeter_State = ViewStateUtil.IsVisible(!rises);
        _ViewModel.PossessionCoinNum = Util.String.GetSeparatedNum(Coins);
        _ViewModel.CostCoinNum = isMax ? "-" : CardNumbers.WriteCost(CostCoinSum, CostCoinSum > Coins);
        _Linker.ShowLevelChangeAction(risen, rises);

        _ViewModel.Coution01 = ViewStateUtil.IsVisible(isMax);
        _ViewModel.Coution02 = ViewStateUtil.IsVisible(!isMax && state.HasFlag(LevelUpState.LevelUpItemLack));
        _ViewModel.Coution03 = ViewStateUtil.IsVisible(!isMax && (state & (LevelUpState.ProcVirtualCoinMax | LevelUpState.VirtualCoinLack)) != 0);
        // A choice that reaches the top but costs too much shows the caution about coins instead.
        _ViewModel.Description_State = ViewStateUtil.IsVisible(state.HasFlag(LevelUpState.ProcLevelMax) && !lacks);

        _ViewModel.HowToGetButton_State = ViewStateUtil.IsVisible(lacks);
        _ViewModel.ExecButton_State = lacks ? Invisible : ViewStateUtil.IsEnable(isChosen);
        _ViewModel.ResetButton_State = ViewStateUtil.IsEnable(isChosen);
        _ViewModel.MaxButton_State = ViewStateUtil.IsEnable(!isMax && !state.HasFlag(LevelUpState.CurrentUseMaxItem));
    }

    /// <summary>
    /// Replaces the whole choice: an id that is missing from nums gets zero, which is how the reset
    /// button works with an empty dictionary.
    /// </summary>
    private void Choose(Dictionary<int, int> nums)
    {
        foreach (var used in _UseLevelUpItems)
            used.ItemNum = nums.GetValueOrDefault(used.ItemId);
        ShowChoice();
    }

    /// <summary>
    /// Show doesn't reach the panels, so they get the new state here. In _Action that isn't needed,
    /// because SetPanels has just given it to them.
    /// </summary>
    private void ShowChoice()
    {
        Show();
        foreach (var panel in _Panels.Values)
            panel.BulkUpdateAction?.Invoke(State());
    }

    private List<NotEnoughItemData> MissingItems()
    {
        var missing = new List<NotEnoughItemData>();
        // DefaultIfEmpty turns an empty list into 0, so Min doesn't throw and no coins are
        // reported missing on its account.
        var cheapest = _Items.Where(item => item.Held > 0).Select(item => item.RequiredCoin).DefaultIfEmpty().Min();
        if (_Items.All(item => item.Held == 0))
            missing.AddRange(_UseLevelUpItems.Select(item => new NotEnoughItemData { Item = item, NotEnoughNum = 1 }));
        // Measures the coins against the choice or one of the cheapest held items, whichever costs
        // more: with 50 coins, nothing chosen and a cheapest price of 100, 50 are missing.
        if (Math.Max(CostCoinSum, cheapest) is var cost && cost > Coins)
            missing.Add(new() { Item = Util.Item.GetDefaultCoinModel(), NotEnoughNum = cost - Coins });
        return missing;
    }

    /// <summary>Input stays locked from the tap until everything that comes of it has been seen.</summary>
    private void Exec()
    {
        // Kept from before the call, because the gains, the meter's level label and the released
        // stories are all counted from it.
        var before = Card;
        _Linker.ApiActionData.ApiLevelEnhance(before.MstCardId, _UseLevelUpItems, CostCoinSum, after => SrvnTask.Start(
            [
                done => _Linker.ExecLevelUpAction(new()
                {
                    AddRhythmParam = after.RhythmParam - before.RhythmParam,
                    AddMelodyParam = after.MelodyParam - before.MelodyParam,
                    AddHarmonyParam = after.HarmonyParam - before.HarmonyParam,
                    AddLevelParam = after.CurrentCardLevel - before.CurrentCardLevel,
                    BeforeCard = before,
                    AfterCard = after,
                    OnComplete = done,
                }),
                done => FillMeter(before, after, done),
            ],
            () => Finish(before, after)));
    }

    private void FillMeter(CardDetail before, CardDetail after, Action onComplete)
    {
        // Show hides the current meter when the choice raises the level, so the forecast is
        // emptied and the current meter brought back for the filling.
        _ViewModel.GainExpMeter.InitValue = 0;
        _ViewModel.CurrentExpMeter_State = Normal;
        // risen counts from the old level: 2 on a card that was at level 10 shows 12.
        _ViewModel.CurrentExpMeter.OnLevelChange = risen => _ViewModel.CurrentLevel = $"{before.CurrentCardLevel + risen}";
        _ViewModel.CurrentExpMeter.OnComplete = (_, _) => onComplete();
        // Set after both handlers, so that neither a level change nor the end of the filling is
        // missed.
        _ViewModel.CurrentExpMeter.Value = after.CurrentExp;
    }

    private void Finish(CardDetail before, CardDetail after)
    {
        _Linker.RefreshLeftContent();
        // Sets the choice back to zero and works out the best choice, next story and meters for
        // the card as it now is.
        _Action(_ViewModel, _Linker);
        ToastViewModel.Lock = false;
        // The old level is left out and the new one included: a story at level 20 is released by
        // going from 18 to 20, but not from 20 to 25.
        StoryDetail[] stories = [.. MasterUtil.GetTable<MstCardStories>()
            .Where(story => story.mstCardId == _MstCard.id && before.CurrentCardLevel < story.needLevel && story.needLevel <= after.CurrentCardLevel)
            .Select(story => new StoryDetail { MstStoryId = story.id, StoryType = (int)Define.Story.StoryType.Card, Status = 1 })];
        if (stories.Length > 0)
            _Linker.ShowReleaseStoryListPopup(stories);
    }
}

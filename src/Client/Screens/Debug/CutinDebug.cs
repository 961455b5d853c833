/*
 * Lets a developer look through the card pictures in the layouts of the practice result and of the
 * concert cut-in. The start button reads an id and hands it as ActionArgs to the controllers whose
 * toggles are on; their _Action gets it as args. Both keep a CardRound of their own between
 * starts, so each moves through the card table at its own pace. The concert shows one card on two
 * sides with each start, the practice result fills up to five panels.
 */
using System.Globalization;
using Clubroom.Client.Play.Concert;
using Clubroom.Client.Play.Results;
using Clubroom.Engine.Ui;
using static Define.Card;
using static Define.ConcertDefine;

namespace Clubroom.Client.Screens.Debug;

public sealed class CutinDebugViewModel : ViewModelBase
{
    public PracticeResultCutinDebugController PracticeResult = new();
    public ViewState PracticeResult_State = ViewState.Invisible;
    public ConcertCutinDebugController ConcertCutin = new();
    public ViewState ConcertCutin_State = ViewState.Invisible;
    public RvbToggleViewModel PracticeResultToggle = new(), ConcertToggle = new();
    public InputFieldModel CardIdInput = new() { ContentType = TextContent.IntegerNumber };
    public TapAction? CutinStart;
}

/// <summary>Shows the pictures of the cards as a practice's result and a concert do, without playing either.</summary>
public sealed class CutinDebugController : Controller<CutinDebugViewModel>
{
    protected override void _Action(CutinDebugViewModel viewModel)
    {
        _Sound.Bgm = null;
        viewModel.PracticeResultToggle.OnValueChange = isOn => viewModel.PracticeResult_State = ViewStateUtil.IsVisible(isOn);
        viewModel.ConcertToggle.OnValueChange = isOn => viewModel.ConcertCutin_State = ViewStateUtil.IsVisible(isOn);
        viewModel.CutinStart = () =>
        {
            // Empty text, text that is no integer and numbers too large for an int all become -1,
            // so a bad entry goes on with the next card instead of failing.
            var card = int.TryParse(viewModel.CardIdInput.Text, CultureInfo.InvariantCulture, out var id) ? id : -1;
            if (viewModel.PracticeResultToggle.IsOn)
                viewModel.PracticeResult.ActionArgs = new() { CardId = card };
            if (viewModel.ConcertToggle.IsOn)
                viewModel.ConcertCutin.ActionArgs = new() { CardId = card };
            // With the field emptied, the next tap parses to -1 and moves on; if the id stayed,
            // each tap would show the same card again.
            viewModel.CardIdInput.Text = "";
        };
        _ShowScene();
    }
}

/// <summary>Where to begin; -1 goes on where the last start ended.</summary>
public sealed class PracticeResultCutinDebugLinker
{
    /// <summary>
    /// The receivers test for more than zero, so 0 has the same effect as -1.
    /// </summary>
    public int CardId = -1;
}

/// <summary>Goes through all cards by their ids, round and round.</summary>
internal sealed class CardRound
{
    /// <summary>
    /// Next relies on this order: Array.Find takes the first match, which is the lowest id that is
    /// not below _nextId only because the array is sorted.
    /// </summary>
    private readonly MstCards[] _cards = [.. MasterUtil.GetTable<MstCards>().OrderBy(card => card.id)];
    private int _nextId;

    /// <summary>
    /// The id need not exist. With cards 104 and 204, GoTo(150) makes Next give 204.
    /// </summary>
    public void GoTo(int cardId) => _nextId = cardId;

    /// <returns>Null if there are no cards at all.</returns>
    public MstCards? Next()
    {
        // Beyond the highest id nothing is found and the round begins again with the first card;
        // if 604 is the last, _nextId is then 605 and the lowest id follows.
        var card = Array.Find(_cards, card => card.id >= _nextId) ?? _cards.FirstOrDefault();
        if (card is not null)
        {
            _nextId = card.id + 1;
            Log.Info($"カード {card.id}");
        }
        return card;
    }
}

public sealed class ConcertCutinDebugViewModel : ViewModelBase
{
    public AnimModel? ConcertAnim;
    public ConcertCutInController LeftCutIn = new(), RightCutIn = new();
}

/// <summary>Shows a card from both sides of the stage.</summary>
public sealed class ConcertCutinDebugController : Controller<ConcertCutinDebugViewModel, PracticeResultCutinDebugLinker>
{
    /// <summary>
    /// Made with the first start, which is when the card table is read, and then kept, or -1 would
    /// have no place to go on from.
    /// </summary>
    private CardRound? _cards;

    protected override void _Action(ConcertCutinDebugViewModel viewModel, PracticeResultCutinDebugLinker? args)
    {
        _cards ??= new();
        // A linker has to be passed, for a null args would throw here.
        if (args!.CardId > 0)
            _cards.GoTo(args.CardId);
        if (_cards.Next() is not { } card)
            return;
        CutInType[] sides = [CutInType.Left, CutInType.Right];
        // The cut-ins and the animation are set in the callback, after both pictures have been
        // asked for together, so that neither side begins without its picture.
        AssetManager.LoadList([.. sides.Select(side => Rpath.ConcertCutin(card.id, side, SettingType.BeforeOverLimit))], false, () =>
        {
            viewModel.LeftCutIn.ActionArgs = CutIn(card, CutInType.Left);
            viewModel.RightCutIn.ActionArgs = CutIn(card, CutInType.Right);
            viewModel.ConcertAnim = new AnimModel().Set("cutin_left").Set("cutin_right");
        });
    }

    /// <summary>
    /// The setting and the side have to match those in the paths loaded above, or the cut-in would
    /// want a picture that was not loaded for it.
    /// </summary>
    private static ConcertCutInLinkerModel CutIn(MstCards card, CutInType side) =>
        new() { CardId = card.id, CardSettingType = SettingType.BeforeOverLimit, CutInType = side };
}

public sealed class PracticeResultCutinDebugViewModel : ViewModelBase
{
    public ResultCardController ResultCard01 = new(), ResultCard02 = new(), ResultCard03 = new(), ResultCard04 = new(), ResultCard05 = new();
}

/// <summary>Has the next cards come in one after another, as after a practice, each with both of its pictures.</summary>
public sealed class PracticeResultCutinDebugController : Controller<PracticeResultCutinDebugViewModel, PracticeResultCutinDebugLinker>
{
    private CardRound? _cards;

    /// <summary>The card whose second picture comes next.</summary>
    private MstCards? _half;

    /// <summary>
    /// The cards of the latest start. ShowCard compares its own array with this one by reference,
    /// so a chain left over from an earlier start ends at its next step.
    /// </summary>
    private PracticeCardInfo[] _Infos = [];

    protected override void _Action(PracticeResultCutinDebugViewModel viewModel, PracticeResultCutinDebugLinker? args)
    {
        _cards ??= new();
        if (args!.CardId > 0)
        {
            _cards.GoTo(args.CardId);
            // A typed id outranks a second picture that is still due; otherwise the first panel
            // would show the old card.
            _half = null;
        }
        ResultCardController[] panels = [viewModel.ResultCard01, viewModel.ResultCard02, viewModel.ResultCard03, viewModel.ResultCard04, viewModel.ResultCard05];
        // NextInfo runs once for each panel, in order, and moves the round with it. Cards B, C and
        // D of higher rarity give B, B, C, C, D, and the next start begins with the second picture
        // of D. Nulls come only from an empty table; they are dropped, and ShowCard then does
        // nothing.
        var infos = _Infos = [.. panels.Select(_ => NextInfo()).OfType<PracticeCardInfo>()];
        ShowCard(0);

        // Each panel starts the next one from its OnCardIn, until the cards run out.
        void ShowCard(int panel)
        {
            // Another start has cards of its own.
            if (infos == _Infos && panel < infos.Length)
                panels[panel].ActionArgs = new() { CardInfo = infos[panel], OnCardIn = () => ShowCard(panel + 1) };
        }
    }

    /// <summary>Cards of the lowest rarity have only one picture.</summary>
    private PracticeCardInfo? NextInfo()
    {
        // Both halves are read before _half changes below. While a second picture is due, Next is
        // not called, so the round stands still.
        var (card, isSecond) = (_half ?? _cards!.Next(), _half is not null);
        if (card is null)
            return null;
        // The card is remembered only after its first picture and only if it has a second one.
        _half = isSecond || card.rarity == 1 ? null : card;
        return new()
        {
            CardDetail = new()
            {
                MstCardId = card.id,
                CurrentCardLevel = 1,
                MaxCardLevel = 60,
                SettingIllustType = (int)(isSecond ? SettingType.AfterOverLimit : SettingType.BeforeOverLimit),
            },
            Level = 1,
            LevelExp = 1,
            GainLevelExp = 1,
            BondsRank = 1,
            BondsExp = 1,
            GainBondsExp = 1,
        };
    }
}

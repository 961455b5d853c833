/*
 * Shows one card of the formation with its score, in one of two layouts chosen by IsSpecialStage.
 * The controller fills the score and the special marks of both layouts, makes one visible, and
 * then loads either the card's picture or the standing student. The view only adds the band's
 * colour, which it takes from the view model when values change.
 */
using Clubroom.Client.Media.Students;
using static Define.Card;
using static Define.ConcertDefine;

namespace Clubroom.Client.Play.Concert;

public sealed class EventConcertCutInLinkerModel
{
    public EventConcertCutin CutinData = new();
    public CutInType CutInType;

    /// <summary>The student herself stands out over the whole window, in place of her card.</summary>
    public bool IsSpecialStage;
}

/// <summary>Marks a card that is special in an event: very, a little, or because the event gives it.</summary>
public sealed class SpecialCardViewModel : ViewModelBase
{
    public ViewState HighSpEffect_State, SpEffect_State, DistributeSpEffect_State;

    /// <summary>
    /// Lights at most one mark, since an effect has a single value; any value other than these
    /// three hides them all.
    /// </summary>
    public void Show(SpecialEffectType effect) => (HighSpEffect_State, SpEffect_State, DistributeSpEffect_State) =
        (ViewStateUtil.IsVisible(effect is SpecialEffectType.High), ViewStateUtil.IsVisible(effect is SpecialEffectType.Weak), ViewStateUtil.IsVisible(effect is SpecialEffectType.Distribute));
}

public sealed class EventConcertCutInViewModel : ViewModelBase
{
    public Asset? CardPos;

    /// <summary>What the card is worth; it counts up by itself.</summary>
    public RvbMeterViewModel NormalMeter = new(), LargeMeter = new();

    public SpecialCardViewModel EventSESp = new(), LargeSp = new();

    /// <summary>
    /// Always set as opposites, so exactly one layout is visible.
    /// </summary>
    public ViewState Small_State, Large_State;
    public StandCharaViewModel Student = new();
    public string NameLabel = "";

    /// <summary>The student's own.</summary>
    public string BandColour { get; set; } = "";
}

public sealed class EventConcertCutInView : ViewBase<EventConcertCutInViewModel>
{
    private Graphic? _Band;

    protected override void _OnValueChange()
    {
        // Without a colour the band keeps the one it has, and an empty string never reaches Parse.
        if (_Band is not null && _ViewModel is { BandColour: not "" } model)
            _Band.Colour = Colour.Parse(model.BandColour);
    }
}

/// <summary>A card of the formation, close by, with its score.</summary>
public sealed class EventConcertCutInController : Controller<EventConcertCutInViewModel, EventConcertCutInLinkerModel>
{
    protected override void _Action(EventConcertCutInViewModel viewModel, EventConcertCutInLinkerModel? args)
    {
        var card = args!.CutinData;
        (viewModel.Small_State, viewModel.Large_State) = (ViewStateUtil.IsVisible(!args.IsSpecialStage), ViewStateUtil.IsVisible(args.IsSpecialStage));
        viewModel.EventSESp.Show((SpecialEffectType)card.SpecialEffectType);
        viewModel.LargeSp.Show((SpecialEffectType)card.SpecialEffectType);
        // The upper end of Size and Value are the same score: 12,000 gives Size 0 to 12,000 and
        // Value 12,000.
        viewModel.NormalMeter = new() { Size = [0, card.CardScore], Value = card.CardScore };
        viewModel.LargeMeter = new() { Size = [0, card.CardScore], Value = card.CardScore };
        // Only the picture of the visible layout is set. The stage lists the same paths in
        // OwnAssets, with cards for both sides, so a change to a path here has to be made there
        // too.
        if (args.IsSpecialStage)
            ShowStudent(viewModel, card);
        else
            viewModel.CardPos = Rpath.ConcertCutin(card.CutinCardId, args.CutInType, (SettingType)card.SettingIllustType);
    }

    /// <summary>The student of a card, dressed for the stage.</summary>
    public static string StandOf(EventConcertCutin cutIn) =>
        Rpath.StandChara(MasterUtil.Get<MstCards>(cutIn.CutinCardId).mstCharacterId, Define.Character.STAGE_COSTUME);

    private static void ShowStudent(EventConcertCutInViewModel viewModel, EventConcertCutin cutIn)
    {
        // The cut-in knows only its card, so the student is found in two steps: card to
        // mstCharacterId, then to the student's own data for name and colour.
        var student = MasterUtil.Get<MstCharacters>(MasterUtil.Get<MstCards>(cutIn.CutinCardId).mstCharacterId);
        // Uses StandOf, as the stage's asset list does, so that both name the same picture.
        viewModel.Student = new() { AssetPath = StandOf(cutIn), MstCharaId = student.id, FaceId = Define.Character.FaceType.Smile };
        (viewModel.NameLabel, viewModel.BandColour) = ($"{student.givenName}のカードスコア", student.mainColor ?? "");
    }
}

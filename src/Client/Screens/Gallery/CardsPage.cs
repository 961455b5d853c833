/*
 * Lets one look at the cards of a rarity in five steps and try what can be done with them. A
 * toggle picks the rarity, ShowCards builds the five steps with their thumbnails, and choosing a
 * step puts it into the large frame and ties the buttons to it. Those buttons start the motions,
 * lines and sharing for that card, while the draw and introduction buttons do not depend on the
 * choice. ChosenLabel is shared: the choice, the detail popup and the end of a motion write to it.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Gacha;
using static Define.Rarity;

namespace Clubroom.Client.Screens.Gallery;

public sealed class CardsPageViewModel : ViewModelBase
{
    public CardViewModelBase LargeCard = new();
    public RvbToggleViewModel NToggle = new(), RToggle = new(), SRToggle = new(), SSRToggle = new() { Init = true };
    public ListViewModel<CardViewModelBase> Steps = new();
    public ListViewModel<CardThumWithNumViewModel> Thumbnails = new();
    public string ChosenLabel = "";
    public TapAction? GotButton, LimitButton, DrawButton, LinesButton, IntroductionButton, ShareButton;
    public GrowUpSerifMotionViewModel GrowUpLines = new();
    public CharaGetMotionController CharaGetMotion = new();
    public CardDetailPopupController CardDetailPopup = new();
    public CardIntroductionPopupController CardIntroductionPopup = new();
    public GachaShareController GachaShare = new();
}

/// <summary>A card of each rarity in its frame, from new to as good as it gets, and with what an event adds.</summary>
public sealed class CardsPageController : Controller<CardsPageViewModel>
{
    protected override void _Action(CardsPageViewModel viewModel) => _InitGame(() => _InitMaster(() =>
    {
        viewModel.NToggle.OnValueChange = Show(RarityType.N);
        viewModel.RToggle.OnValueChange = Show(RarityType.R);
        viewModel.SRToggle.OnValueChange = Show(RarityType.SR);
        viewModel.SSRToggle.OnValueChange = Show(RarityType.SSR);
        viewModel.DrawButton = () => PresentDraw(viewModel);
        viewModel.IntroductionButton = () =>
        {
            // Takes the first row, so the table needs at least one.
            var bonus = MasterUtil.GetTable<MstSpecialEffectCards>()[0];
            viewModel.CardIntroductionPopup.ActionArgs = new() { MstCardId = bonus.mstCardId, EventId = bonus.eventId };
        };
        // Called by hand so that the page is filled before it appears; SSRToggle starts switched
        // on to match.
        Show(RarityType.SSR)(true);
        _ShowScene();

        // A toggle that goes off is ignored, since the one that comes on fills the page.
        Action<bool> Show(RarityType rarity) => isOn =>
        {
            if (isOn)
                ShowCards(viewModel, [.. MasterUtil.GetTable<MstCards>().Where(mst => mst.rarity == (int)rarity)]);
        };
    }));

    private void ShowCards(CardsPageViewModel viewModel, MstCards[] cards)
    {
        // Needs at least one card, for the remainder as well as for cards[0], whose limit caps all
        // five steps. With two cards and a limit of 4, the cards alternate 0, 1, 0, 1, 0,
        // OverLimit runs from 0 to 4 and the effect goes 0, 1, 2, 3, 0.
        var steps = Enumerable.Range(0, 5).Select(step => new CardDetail
        {
            MstCardId = cards[step % cards.Length].id,
            OverLimit = Math.Min(step, cards[0].maxOverLimit),
            SettingIllustType = 1,
            SpecialEffectType = step % 4,
        }).ToArray();
        viewModel.Steps.List = [.. steps.Select(card => Framed(card, () => Choose(card)))];
        // The first thumbnail shows how a card looks that the player does not have: greyed out and
        // without a number.
        viewModel.Thumbnails.List = [.. steps.Select((card, i) => new CardThumWithNumViewModel
        {
            ThumSquareM = new(card, null),
            CardNum = $"{i}",
            CardNumContent_ViewState = ViewStateUtil.IsVisible(i > 0),
            CardNotHasContent_ViewState = ViewStateUtil.IsVisible(i == 0),
            Grayout_ViewState = ViewStateUtil.IsVisible(i == 0),
        })];
        // Starts with the last step, the one with the highest limit. Until this call the buttons
        // tied to a card have no action.
        Choose(steps[^1]);

        void Choose(CardDetail card)
        {
            viewModel.LargeCard = Framed(card, () => viewModel.CardDetailPopup.ActionArgs = new()
            {
                MstCardId = card.MstCardId,
                OnCompleteCardDetail = (_, setting) => viewModel.ChosenLabel = $"{setting.SettingIllustType} {setting.SettingCostumeType}",
            });
            viewModel.GotButton = () => Present(viewModel, new(card.MstCardId, 0));
            // At least 1 is passed, because 0 is what GotButton uses for a new card; a card with
            // an OverLimit of 0 can thus show this motion too.
            viewModel.LimitButton = () => Present(viewModel, new(card.MstCardId, Math.Max(1, card.OverLimit)));
            viewModel.ShareButton = () => viewModel.GachaShare.ActionArgs = new() { Result = new() { CardDetail = card, OverLimitNum = card.OverLimit } };
            viewModel.LinesButton = () => viewModel.GrowUpLines.MstSerifs =
                [.. MasterUtil.GetTable<MstSerifs>().Where(line => line.mstCardId == card.MstCardId && line.type == (int)Define.Card.SerifType.Record)];
            viewModel.ChosenLabel = MasterUtil.Get<MstCards>(card.MstCardId).name ?? "";
        }
    }

    private static void Present(CardsPageViewModel viewModel, CharaGetMotionModel card) => viewModel.CharaGetMotion.ActionArgs = new()
    {
        GetCharacterModels = [card],
        FirstPlayAnimation = card.IsOverLimit ? CharaGetMotionPhase.CardEnhance : CharaGetMotionPhase.SihouetteZoom,
        IsAutoStart = true,
        OnCompleteAllAnimation = () => viewModel.ChosenLabel = "おしまい",
    };

    /// <summary>Ten cards as a draw brings them: the colours of their silhouettes rise.</summary>
    private static void PresentDraw(CardsPageViewModel viewModel)
    {
        // The fixed seed gives the same colours at each press.
        var random = new Random(7);
        // One SSR and up to three of each other rarity: with four rarities that is 1 + 3 + 3 + 3 =
        // 10, the rarest first.
        var cards = MasterUtil.GetTable<MstCards>().GroupBy(mst => mst.rarity).SelectMany(group => group.Take(group.Key == (int)RarityType.SSR ? 1 : 3)).OrderByDescending(mst => mst.rarity);
        // The third to fifth values never fall. Next leaves out its upper bound, so a rarity of 4
        // gives 1 to 3, then 3, then 4. For a rarity of 1, Max keeps the range valid and all three
        // are 1.
        viewModel.CharaGetMotion.ActionArgs = new()
        {
            GetCharacterModels = [.. cards.Select(mst => new CharaGetMotionModel(mst.id, 0, null, new(mst.rarity, 0, random.Next(1, Math.Max(2, mst.rarity)), Math.Max(1, mst.rarity - 1), mst.rarity, 1)))],
            IsAutoStart = true,
            OnCompleteAllAnimation = () => viewModel.ChosenLabel = "おしまい",
        };
    }

    private static CardViewModelBase Framed(CardDetail card, TapAction? tap)
    {
        var frame = new CardViewModelBase { ThumRoot = tap };
        CardThumbnailUtil.SetData(frame, card, isIllustSetting: true, showSpEffect: true);
        return frame;
    }
}

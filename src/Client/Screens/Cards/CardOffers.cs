/*
 * Runs two offers that let the player choose a card, one from a campaign and one for an exchange
 * ticket, both on top of CardPresentPopupContent. Each controller loads the offered cards from the
 * server, passes them on with a function that claims the chosen one, and keeps the outcome in a
 * local that its callbacks share and finally report to the opener. When the player leaves to read
 * a card's story, CardOffers.Back describes where to return to, and a SelectCardId other than 0
 * then reopens the offer at that card.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Title.Tutorial;
using Define;
using Kpi;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Cards;

public sealed class SSRCardPresentPopupContentLinkerModel
{
    /// <summary>
    /// Picks the popup of thanks and the place a story leads back to, and goes to the server with
    /// the chosen card.
    /// </summary>
    public Campaign.SsrCampaignType SsrCampaignType;

    /// <summary>Told whether the player has taken a card.</summary>
    public Action<bool> OnComplete = _ => { };

    /// <summary>The card whose story the player has just read; 0 for none.</summary>
    public int SelectCardId;
}

/// <summary>What a popup is opened with that thanks the player with a card to choose.</summary>
public abstract class CardThanksPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Set by the popup: closes it.</summary>
    public Action? ClosePopup;

    /// <summary>
    /// Filled in by the controller before the popup opens: closes the thanks and loads the offer.
    /// </summary>
    public Action? OpenSSRCardChoicePopup;
}

public sealed class SSRCardPresentPopupContentViewModel : ViewModelBase
{
    [Optional]
    public TutorialClearPopupController TutorialClearPopup = new();

    [Optional]
    public MissionCPPopupController MissionCPPopup = new();

    public CardPresentPopupContentController CardPresentPopupContent = new();
}

/// <summary>Thanks the player with an SSR card to choose: once after the tutorial, once after the missions for beginners.</summary>
public sealed class SSRCardPresentPopupContentController : Controller<SSRCardPresentPopupContentViewModel, SSRCardPresentPopupContentLinkerModel>
{
    protected override void _Action(SSRCardPresentPopupContentViewModel viewModel, SSRCardPresentPopupContentLinkerModel? linker)
    {
        // The callbacks below share isTaken. It turns true only when the server has answered the
        // claim, so closing the list without a choice reports false.
        var (type, isTaken) = (linker!.SsrCampaignType, false);
        // A player who comes back from a story skips the thanks and goes straight to the offer.
        if (linker.SelectCardId != 0)
            Offer();
        else if (type == Campaign.SsrCampaignType.Mission)
            viewModel.MissionCPPopup.ActionArgs = Thanks<MissionCPPopupLinkerModel>();
        else
            viewModel.TutorialClearPopup.ActionArgs = Thanks<TutorialClearPopupLinkerModel>();

        T Thanks<T>() where T : CardThanksPopupLinkerModel, new()
        {
            var (popup, isLeft) = (new T(), true);
            popup.OpenSSRCardChoicePopup = () =>
            {
                // Has to be cleared before the popup closes: OnComplete would otherwise take the
                // closing for a refusal and report false while the offer is still to come.
                isLeft = false;
                popup.ClosePopup!();
                Offer();
            };
            popup.OnComplete = _ =>
            {
                if (isLeft)
                    linker.OnComplete(false);
            };
            return popup;
        }

        void Offer() => _Api(new CampaignSsrGet(), (offer, _) => viewModel.CardPresentPopupContent.ActionArgs = new()
        {
            CampaignCards = offer.Cards,
            AdvProfile = offer.AdvProfile,
            SelectCardId = linker.SelectCardId,
            OnComplete = () => linker.OnComplete(isTaken),
            CreateNextSceneData = card => type == Campaign.SsrCampaignType.Mission
                ? CardOffers.Back(ContentId.BeginnerMission, new BeginnerMissionLinkerModel())
                : CardOffers.Back(ContentId.Mypage, new MypageLinker { SsrCardPresentSelectCardId = card.MstCardId }),
            ApiReceive = (card, then) => _Api(new CampaignSsrReceivePost().Body(new() { SsrCampaignType = (int)type, MstCardId = card.MstCardId }), (answer, _) =>
            {
                // Set before the callback goes on, because OnComplete reads it once the animation
                // and the receipt are over.
                isTaken = true;
                var got = answer.CardDetail!;
                KpiEvents.Send("ssr_campaign", () => new SsrCampaign { reason_type = (int)type, card_id = card.MstCardId });
                // Here card still holds the steps from before the claim, and got those after it. A
                // card already at the maximum gains no step, so only the first event is sent for
                // it.
                if (card.OverLimit < Define.Card.OVER_LIMIT_MAX_COUNT)
                    KpiEvents.Send("card_overlimit", () => new CardOverlimit { card_id = got.MstCardId, overlimit_num = got.OverLimit, overlimit_resource = 1 });
                then(got, answer.Items);
            }),
        });
    }
}

public sealed class CardExchangeContentLinkerModel
{
    public int MstCardExchangeTicketId;

    /// <summary>The card whose story the player has just read; 0 for none.</summary>
    public int SelectCardId;

    /// <summary>The ticket ends some day.</summary>
    public bool IsCardExchangeLimit;

    /// <summary>Told how many tickets are left, or -1 when none was spent.</summary>
    public Action<int> OnClose = _ => { };
}

public sealed class CardExchangeContentViewModel : ViewModelBase
{
    public CardPresentPopupContentController CardPresentPopupContent = new();
    public DateExpiredPopupController DateExpiredPopup = new();
}

/// <summary>Exchanges a ticket for a card.</summary>
public sealed class CardExchangeContentController : Controller<CardExchangeContentViewModel, CardExchangeContentLinkerModel>
{
    protected override void _Action(CardExchangeContentViewModel viewModel, CardExchangeContentLinkerModel? linker)
    {
        // -1 stands for no ticket spent, which 0 can't, since 0 is what remains after the last
        // one. If the player has three tickets and exchanges one, the server answers 2 and OnClose
        // gets 2; closing without a choice gives -1.
        var (ticket, left) = (linker!.MstCardExchangeTicketId, -1);
        _Api(new CardExchangeTicketmstExchangeTicketIdGet().Path(ticket), (offer, _) => viewModel.CardPresentPopupContent.ActionArgs = new()
        {
            CampaignCards = offer.Cards,
            AdvProfile = offer.AdvProfile,
            SelectCardId = linker.SelectCardId,
            IsCardExchangeLimit = linker.IsCardExchangeLimit,
            OnComplete = () => linker.OnClose(left),
            CreateNextSceneData = card => CardOffers.Back(ContentId.Mypage, new MypageLinker { CardExchangeSelectCardId = card.MstCardId }),
            ApiReceive = (card, then) => _Api(new CardExchangeTicketmstExchangeTicketIdReceivePost().Path(ticket).Body(new() { MstCardId = card.MstCardId }), (answer, _) =>
            {
                left = answer.RestTicketNum;
                KpiEvents.Send("item_update", () => new ItemUpdate(Item.Create(ticket, (int)ItemType.CardExchangeTicket, 1), isConsume: true));
                then(answer.CardDetail!, answer.Items);
            }, Refuse),
        }, Refuse);

        // Serves both calls, as a ticket can run out before the list opens or while the player is
        // choosing. An expired ticket leads through a notice to Mypage, whatever the notice
        // answers, and OnClose is not called on this way; other errors go to the exception
        // manager.
        void Refuse(RvbExceptionModel error)
        {
            if (error.Code != RvbExceptionCode.ITEM_EXPIRED_CODE)
            {
                RvbExceptionManager.ThrowException(error);
                return;
            }
            viewModel.DateExpiredPopup.ActionArgs = new()
            {
                BannerContentType = Banner.ExpiredContentType.Item,
                OnComplete = _ => _ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)SceneDefine.ContentId.Mypage }),
            };
        }
    }
}

/// <summary>
/// Both offers build their way back here. The linker has to be the kind the content takes, since
/// the base type accepts others too.
/// </summary>
internal static class CardOffers
{
    /// <summary>Where the offer opens again after a card's story has been read.</summary>
    public static NextSceneData Back(ContentId content, MainContentLinkerBase linker) => new(R.Scenes.Main, new MainLinker { ContentId = (int)content, ContentLinker = linker });
}

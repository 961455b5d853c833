/*
 * Prepares the introduction of a gacha's cards and fills the list they are shown in.
 * GachaCardGuide builds the arguments of the introduction popup, along with the scene that follows
 * a card's story. GachaCardList hands its local Sort to the sort bar, so the first display and
 * each later change of order rebuild the list in the same way.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Ui.Sorting;
using Kpi;
using static Define.SortFilter;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Gacha;

/// <summary>Introduces the cards of a gacha; whoever tastes the story of one comes back to where it was chosen.</summary>
/// <param name="list">What the list of gachas was opened with.</param>
public sealed class GachaCardGuide(int gachaId, AdvProfile? reader, GachaLinker list)
{
    /// <summary>
    /// The way back opens the same gacha, view and card, and passes on the back target of the list,
    /// which would otherwise be lost after the story.
    /// </summary>
    public CardIntroductionPopupLinkerModel Introduce(CardIntroductionThumModel card, GachaViewState view)
    {
        var id = card.CardDetail.MstCardId;
        // EventId comes from the row that matches both this card and this gacha; without one it is
        // 0.
        return new()
        {
            MstCardId = id,
            CardNum = card.CardNum,
            EventId = MasterUtil.GetTable<MstSpecialEffectCards>().FirstOrDefault(row => row.mstCardId == id && row.mstGachaId == gachaId)?.eventId ?? 0,
            AdvProfile = reader,
            OnRead = () => KpiEvents.Send("read_trial", () => new ReadTrial { gacha_id = gachaId, card_id = id }),
            NextSceneData = new(R.Scenes.Main, new MainLinker
            {
                ContentId = (int)ContentId.Gacha,
                ContentLinker = new GachaLinker
                {
                    FirstSelectGachaId = gachaId,
                    FirstShowGachaView = view,
                    FirstShowCardId = id,
                    BackContent = list.BackContent,
                    BackContentLinker = list.BackContentLinker,
                },
            }),
        };
    }
}

/// <summary>Shows the cards of a gacha in the order of the player's choice.</summary>
internal static class GachaCardList
{
    /// <param name="showEmpty">Told whether to say that there is nothing to see.</param>
    public static void Show(
        ContentKeys key, CardIntroductionThumModel[] cards, RvbScrollViewModel<CardThumWithNumViewModel> scroll, SortFilterButtonContentController bar,
        Action<ViewState> showEmpty, Action<CardIntroductionThumModel> onTap, Action<CardIntroductionThumModel> onLongTap)
    {
        // Sort runs at once with the saved order, so the list is filled before the bar gets its
        // arguments.
        bar.ActionArgs = new() { ContensKey = key, ThumbnailViewModelList = Sort(SortFilterUtil.LoadSortFilterData(key)), SortAndFilter = Sort };

        ThumbnailViewModelBase[] Sort(SortFilterData order)
        {
            // The panels are made anew each time, so the scroll returns to the top, and emptiness
            // is judged by what Exec returns, not by the cards passed in.
            scroll.List = Array.ConvertAll(SortFilterUtil.Exec(order, cards), Panel);
            scroll.ScrollPositon = 0;
            showEmpty(ViewStateUtil.IsVisible(scroll.List.Length == 0));
            // The bar gets the thumbnails of the very panels on display, in the same order.
            return Array.ConvertAll(scroll.List, panel => panel.ThumSquareM);
        }

        CardThumWithNumViewModel Panel(CardIntroductionThumModel card)
        {
            // A count of 0 swaps the number for the mark of a missing card. Graying depends on
            // CanReceive alone, so a card with copies can be gray too.
            var panel = new CardThumWithNumViewModel
            {
                CardNum = $"{card.CardNum}",
                CardNumContent_ViewState = ViewStateUtil.IsVisible(card.CardNum > 0),
                CardNotHasContent_ViewState = ViewStateUtil.IsVisible(card.CardNum == 0),
                Grayout_ViewState = ViewStateUtil.IsVisible(!card.CanReceive),
            };
            panel.ThumSquareM.SetCard(card.CardDetail, new() { ShowSpEffect = true });
            panel.ThumSquareM.ThumRoot = () => onTap(card);
            panel.ThumSquareM.ThumRoot_Long = () => onLongTap(card);
            return panel;
        }
    }
}

/*
 * Runs the repeatable draw of the tutorial. Draw puts its result in the player's Gacha.First,
 * replacing the one before, and Show presents it without handing out cards. Only Keep gives the
 * cards to the player, after which CanDraw bars further draws and a second Keep. Draw and Keep
 * also move the tutorial's progress on through TutorialRoad.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using Clubroom.Server.Plays;
using MasterModel;
using static Define.TutorialDefine.TutorialProgressType;

namespace Clubroom.Server.Answers;

/// <summary>A new player's first draw, which can be repeated until the cards please; they are the player's once they are kept.</summary>
internal sealed class TutorialGachaAnswers : AnswerFamily
{
    private static readonly int Button = GachaCounter.TutorialButton;

    public TutorialGachaAnswers()
    {
        // The cards on offer are wrapped as OwnedCard only to be described; they are not added to
        // the player's own.
        On(new TutorialGachaDetailGet(), call => new() { Cards = call.Player.Describe([.. GachaCounter.CardsOf(GachaId).Select(id => new OwnedCard { MstCardId = id })], call.Now) });
        On(new TutorialGachaPlayPost(), call => new() { GachaResults = Draw(call) });
        // A stored draw is shown again unchanged, so asking for the result twice does not draw
        // anew. Only without one is a draw made here.
        On(new TutorialGachaResultGet(), call => new()
        {
            MstGachaId = GachaId,
            MstGachaDetailId = Button,
            GachaResults = call.Player.Gacha.First is { } draw ? Show(call, draw) : Draw(call),
        });
        On(new TutorialGachaResultStoragePost(), Keep);
    }

    private static int GachaId => MasterUtil.Get<MstGachaDetails>(Button).mstGachaId;

    /// <summary>
    /// True in the tutorial both before the first draw and while the last one is not kept, since
    /// the pattern fails to match on null as well as on IsKept false.
    /// </summary>
    private static bool CanDraw(Player player) => player.IsTutorial && player.Gacha.First is not { IsKept: true };

    /// <summary>
    /// Once drawing is barred this changes nothing and returns the stored draw, or an empty array
    /// if there is none.
    /// </summary>
    private static GachaResultData[] Draw(Call call)
    {
        var player = call.Player;
        if (CanDraw(player))
        {
            // The draw is fixed in an array because it is used twice below, for the cards and for
            // their gains, and both must see the same cards.
            int[] cards = [.. GachaRules.Draw(MasterUtil.Get<MstGachaDetails>(Button), call.Desk.Chance).Select(drawn => drawn.Card.id)];
            // Zip pairs by position, so GainsOf has to return its gains in the order of the cards.
            player.Gacha.First = new()
            {
                GachaId = GachaId,
                ButtonId = Button,
                Cards = [.. cards.Zip(player.GainsOf(cards), (card, gain) => new DrawnCard { GachaId = GachaId, MstCardId = card, OverLimit = gain.OverLimit, Pieces = gain.Pieces.ItemNum, DrawnAt = call.Now })],
            };
            // Drawing again at the confirmation sets the progress to GachaExec directly; from
            // other steps only the call to Reach below decides.
            if (player.TutorialProgress is GachaPriorityConfirm)
                player.TutorialProgress = GachaExec;
            TutorialRoad.Reach(player, NormalGachaExec, GachaExec);
        }
        return player.Gacha.First is { } draw ? Show(call, draw) : [];
    }

    /// <summary>The cards as they will be once they are the player's.</summary>
    private static GachaResultData[] Show(Call call, OpenDraw draw) => GachaAnswers.Show(call, draw, drawn => CardCase.Make(drawn.MstCardId, drawn.OverLimit));

    private static void Keep(Call call)
    {
        var player = call.Player;
        if (!CanDraw(player) || player.Gacha.First is not { } draw)
            return;
        // Marking the draw as kept makes CanDraw false, so a repeated request returns early and
        // the cards are not given twice.
        draw.IsKept = true;
        foreach (var drawn in draw.Cards)
        {
            GachaAnswers.Take(call, draw.GachaId, drawn.MstCardId);
            player.Do(Deed.DrawCard);
        }
        // Only the first practice and the first concert formation are improved.
        Strengthen(player.Formations.Practice[0], draw);
        Strengthen(player.Formations.Concert[0], draw);
        TutorialRoad.Reach(player, NormalBeginnerMission, GachaResult);
    }

    /// <summary>The best new cards take the places of weaker ones of the same students, who speak in the tutorial where they stand.</summary>
    private static void Strengthen(Formation formation, OpenDraw draw)
    {
        for (var place = 0; place < formation.CardIds.Count; place++)
        {
            var old = MasterUtil.Get<MstCards>(formation.CardIds[place]);
            // Only cards of the student already in this place are considered, so the line-up of
            // students stays the same. Without such a card best is null, the comparison below is
            // false and the old card stays, as it does on equal rarity. With an old card of rarity
            // 2 and new ones of 3 and 4, the 4 moves in.
            var best = draw.Cards.Select(drawn => MasterUtil.Get<MstCards>(drawn.MstCardId)).Where(card => card.mstCharacterId == old.mstCharacterId).MaxBy(card => card.rarity);
            if (best?.rarity > old.rarity)
                formation.CardIds[place] = best.id;
        }
    }
}

/*
 * Books the points that a player gains in an event and hands out the prizes they reach. GainPoints
 * raises the round's total, lets Between find the prizes from the old total to the new one, passes
 * each to Hand, and returns those that are to be shown. No list of prizes already given is kept
 * here: the growing total alone keeps one from coming twice. StoryOf tells which prizes are
 * stories, both for Hand and for StoriesOf.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Story;

namespace Clubroom.Server.Events;

/// <summary>Hands out what an event's points bring, each prize once.</summary>
internal static class EventPrizes
{
    /// <summary>Adds points and gives every prize that they pass.</summary>
    /// <returns>The prizes; the stages that have opened are left to the stage selection, which announces them.</returns>
    public static EventReward[] GainPoints(this Player player, EventTurn turn, int points, DateTime now)
    {
        var round = player.RoundOf(turn);
        // Kept before the total is raised, as it is the lower bound for the prizes.
        var before = round.Points;
        // Points gained after the event's end count here as well as in LatePoints, so they still
        // bring prizes.
        round.Points += points;
        if (now > turn.Period.End)
            round.LatePoints += points;
        // Do is given the new running total, not just the points of this gain.
        player.Do(Deed.GainEventPoint, player.Deeds.GetValueOrDefault(Deed.GainEventPoint) + points);

        var passed = Between(turn.Id, before, round.Points).ToArray();
        // Handing out comes before describing, because a card prize is looked up among the
        // player's cards below.
        foreach (var prize in passed)
            player.Hand(turn, prize.Item!, now);
        // Stages are left out of the answer only; stories stay in it.
        return [.. passed.Where(prize => !EventStages.IsStage((ItemType)prize.Item!.ItemType)).Select(prize =>
        {
            // First throws if the player doesn't own the card by now.
            if ((ItemType)prize.Item!.ItemType is ItemType.Card)
                prize.CardDetail = player.Describe(player.Cards.First(card => card.MstCardId == prize.Item.ItemId), now);
            return prize;
        })];
    }

    /// <summary>Opens the stories whose points the player has reached before.</summary>
    public static Item[] StoriesOf(this Player player, int eventId) =>
    [
        .. MasterUtil.GetTable<MstEventAchieves>()
            .Where(prize => prize.eventId == eventId && StoryOf((ItemType)prize.itemType) is { } type && player.Stories.Find(type, prize.itemId) is not null)
            .Select(prize => Item.Create(prize.itemId, prize.itemType, prize.itemNum)),
    ];

    /// <summary>The kind of story that a prize opens; none for all else.</summary>
    public static StoryType? StoryOf(ItemType type) => type switch
    {
        ItemType.EventMainStoryOpen => StoryType.EventMain,
        ItemType.EventExtraStoryOpen => StoryType.EventExtra,
        ItemType.EventLessonStoryOpen => StoryType.EventLesson,
        _ => null,
    };

    /// <summary>
    /// The lower bound is excluded and the upper one included. Going from 900 to 1100 brings prizes
    /// at 1000 and 1100 but not at 900, and the next gain starts above 1100. TakeWhile stops at the
    /// first repeating prize beyond the total, so those must come in rising order.
    /// </summary>
    private static IEnumerable<EventReward> Between(int eventId, int before, int after) =>
    [
        .. MasterUtil.GetTable<MstEventAchieves>()
            .Where(prize => prize.eventId == eventId && before < prize.point && prize.point <= after)
            .OrderBy(prize => prize.point)
            .Select(prize => new EventReward { Point = prize.point, Item = Item.Create(prize.itemId, prize.itemType, prize.itemNum) }),
        .. EventRules.LoopRewardsAfter(eventId, before)
            .TakeWhile(prize => prize.Point <= after)
            .Select(prize => new EventReward { Point = prize.Point, Item = Item.Create(prize.Reward.itemId, prize.Reward.itemType, prize.Reward.itemNum), IsLoop = true }),
    ];

    /// <summary>
    /// A story is opened, a stage is passed over without booking anything, and all else is given or
    /// sent with a text that names the event.
    /// </summary>
    private static void Hand(this Player player, EventTurn turn, Item prize, DateTime now)
    {
        if (StoryOf((ItemType)prize.ItemType) is { } story)
            player.Stories.Open(story, prize.ItemId);
        else if (!EventStages.IsStage((ItemType)prize.ItemType))
            player.GiveOrSend(prize, $"「{turn.Mst.name}」のごほうび", now);
    }
}

using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>What the names and comments of the crowd are put together from.</summary>
internal sealed record CrowdName(int id, string first, string last, string? comment);

/// <summary>The thousands who stand in an event's ranking: each comes out of an id alone, and turns up nowhere else.</summary>
internal static class RankingCrowd
{
    public const int FirstId = 910_000_001, LastId = 910_020_000;

    public static bool Has(int id) => id is >= FirstId and <= LastId;

    public static Person Meet(int id)
    {
        var (dice, names) = (People.Dice(id, default, "crowd"), MasterUtil.GetTable<CrowdName>());
        // The first ones in a ranking have come furthest in the game.
        var rank = 130 - (int)(120 * Math.Sqrt((id - FirstId) / (double)(LastId - FirstId))) - dice.Next(8);
        var card = Pick(MasterUtil.GetTable<MstCards>());
        return new Teacher(
            id, $"{Pick(names).first}{Pick(names).last}", dice.Next(2), $"{dice.Next(1, 13)}/{dice.Next(1, 29)}", Pick(names).comment ?? "", rank,
            card.id, Math.Min(rank, Define.Card.DEFAULT_MAX_LEVEL), dice.Next(card.maxOverLimit + 1),
            $"{(int)ItemType.DefaultAchieve}:{dice.Next(1, 6)}", comesEvery: 1, friendNum: dice.Next(FriendBook.MaxFriends), hides: null, place: 0, isBanned: 0, board: null).Meet();

        T Pick<T>(T[] rows) => rows[dice.Next(rows.Length)];
    }
}

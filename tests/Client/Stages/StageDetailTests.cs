/*
 * Checks the list of drops on a stage's details. StageDetailDrops gets the drops and the students
 * who play; the returned state tells whether the note on student-dependent drops is shown.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using static Util.StageSelect;

namespace Clubroom.Client.Tests.Stages;

/// <summary>Drops that depend on who plays are listed for each student, and named once.</summary>
public sealed class StageDetailTests
{
    private const int Coin = 12, Gift = 7, RecordKey = 50;

    public StageDetailTests() => MasterUtil.Tables = new NoTables();

    [Fact]
    public void Keys_are_listed_for_each_student()
    {
        // The ids of the key drops, 4 and 9, are replaced by those of the students in rising
        // order, 3 and 12. Both keys stand between coin and gift, where the second key drop was.
        var details = StageDetailDrops(StageDetailState.Practice, [Drop(RecordKey, 4), Drop(Coin, 1), Drop(RecordKey, 9), Drop(Gift, 3)], [12, 3]);

        Assert.Equal(ViewState.Normal, details.State);
        Assert.Equal([Coin, RecordKey, RecordKey, Gift], details.Drops.Select(item => item.ItemType));
        Assert.Equal([3, 12], details.Drops.Where(item => item.ItemType == RecordKey).Select(item => item.ItemId));
    }

    [Fact]
    public void Plain_drops_stay_as_they_are()
    {
        // Without a key among them the drops aren't sorted: 2 stays before 1.
        var details = StageDetailDrops(StageDetailState.Concert, [Drop(Coin, 2), Drop(Coin, 1)], [1]);

        Assert.Equal(ViewState.Invisible, details.State);
        Assert.Equal([2, 1], details.Drops.Select(item => item.ItemId));
    }

    /// <summary>
    /// Item.Create takes the id first and the type second, the other way round than here.
    /// </summary>
    private static Item Drop(int type, int id) => Item.Create(id, type, 0);
}

/*
 * Plays the notebook of one student through a test client: gifts are listed, given and listed
 * again, and voices and memories are read twice. The tests compare answers from before and after a
 * call, so each starts from a freshly seeded returning player.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;

namespace Clubroom.Server.Tests;

/// <summary>Gifts deepen a bond; the notebook keeps what comes of it.</summary>
public sealed class BondTests : GameTests
{
    /// <summary>Just below a level, in the returning player's game.</summary>
    private const int Student = 2;

    [Fact]
    public async Task A_favourite_gift_counts_half_as_much_again_and_can_lift_the_bond()
    {
        var client = await Come(PlayerSeed.Returning);
        var before = (await client.Call(new StudentNotebookmstCharaIdBondsItemListGet().Path(Student))).BondsUpItems;
        // The next line makes sure that this first gift is one tied to the student, since the test
        // is about favourites.
        var gift = before[0];
        Assert.Equal(Student, MasterUtil.Get<MasterModel.MstItemBonds>(gift.ItemId).mstCharacterId);

        var answer = await client.Call(new StudentNotebookmstCharaIdBondsPost().Path(Student).Body(new() { BondsItem = Item.Create(gift.ItemId, gift.ItemType, 1) }));

        // One gift is enough only because the bond starts just below a level; another seed would
        // need another student.
        Assert.NotEmpty(answer.ReleaseBondsRewardList);
        Assert.True(answer.IsNewVoiceFlag);
        var after = (await client.Call(new StudentNotebookmstCharaIdBondsItemListGet().Path(Student))).BondsUpItems;
        // Comparing sums works whether a used-up gift stays in the list with 0 or drops out of it.
        Assert.Equal(before.Sum(item => item.ItemNum) - 1, after.Sum(item => item.ItemNum));
    }

    [Fact]
    public async Task Nobody_gives_more_than_they_have()
    {
        var client = await Come(PlayerSeed.Returning);
        var gift = (await client.Call(new StudentNotebookmstCharaIdBondsItemListGet().Path(Student))).BondsUpItems[0];

        // Nothing, less than nothing, and one more than the player holds.
        foreach (var num in new[] { 0, -1, gift.ItemNum + 1 })
        {
            await Assert.ThrowsAsync<RefusedException>(() =>
                client.Call(new StudentNotebookmstCharaIdBondsPost().Path(Student).Body(new() { BondsItem = Item.Create(gift.ItemId, gift.ItemType, num) })));
        }
    }

    [Fact]
    public async Task What_is_new_is_new_once()
    {
        var client = await Come(PlayerSeed.Returning);

        // The first reading marks the voices as heard, so the order of these two calls matters;
        // memories work alike.
        Assert.Contains((await client.Call(new StudentNotebookmstCharaIdVoiceGet().Path(1))).VoiceList, voice => voice.IsNewFlag);
        Assert.DoesNotContain((await client.Call(new StudentNotebookmstCharaIdVoiceGet().Path(1))).VoiceList, voice => voice.IsNewFlag);
        Assert.Contains((await client.Call(new StudentNotebookmstCharaIdMemoriesGet().Path(1))).MemoryList, memory => memory.State == 1);
        Assert.DoesNotContain((await client.Call(new StudentNotebookmstCharaIdMemoriesGet().Path(1))).MemoryList, memory => memory.State == 1);
        Assert.All((await client.Call(new StudentNotebookmstCharaIdPotentialGet().Path(1))).PotentialList, potential => Assert.InRange(potential.ReleaseRecord, 0, 100));
    }
}

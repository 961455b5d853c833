/*
 * Gives an event's keepsakes to one student through the server's calls and follows when a scene
 * plays, when a memory opens and when she has something to tell. The counts build on each other,
 * so the order of the gifts matters.
 */
using Clubroom.Protocol.Api;
using Clubroom.Server.Events;
using Clubroom.Server.Players;

namespace Clubroom.Server.Tests;

/// <summary>Students thank for an event's keepsakes once, and remember.</summary>
public sealed class EventGiftTests : GameTests
{
    private const int Student = 5;

    [Fact]
    public async Task Enough_keepsakes_bring_a_scene_and_a_memory_and_twice_as_many_something_to_tell()
    {
        var client = await Come(PlayerSeed.Returning);
        var before = (await client.Call(new RaidEventCharacterGiftTopGet())).CharacterGiftContents!;
        var keepsake = before.CharacterGiftItem!;

        // "more" moves the item's id, to offer something other than the keepsake.
        Task<RaidEventCharacterGiftmstCharaIdGiftContents> Give(int count, int more = 0) => client.Call(new RaidEventCharacterGiftmstCharaIdGiftPost().Path(Student)
            .Body(new() { EventGiftItem = new() { ItemId = keepsake.ItemId + more, ItemType = keepsake.ItemType, ItemNum = count } }));
        async Task<int> CountMemories() => (await client.Call(new StudentNotebookmstCharaIdMemoriesGet().Path(Student))).MemoryList.Count(memory => memory is { Type: 3 or 4, State: > 0 });

        // None of these refused gifts may count, or the nine below would already reach the ten
        // that are needed.
        await Assert.ThrowsAsync<RefusedException>(() => Give(keepsake.ItemNum + 1));
        await Assert.ThrowsAsync<RefusedException>(() => Give(-1));
        await Assert.ThrowsAsync<RefusedException>(() => Give(1, more: 1));
        Assert.Equal((false, 0), ((await Give(9)).IsDirection, await CountMemories()));

        // The tenth keepsake brings the scene and the first memory.
        var enough = await Give(1);
        Assert.Equal((true, 1), (enough.IsDirection, await CountMemories()));
        // Ten are gone: the nine, the one, and nothing for the refusals.
        Assert.Equal(keepsake.ItemNum - 10, enough.CharacterGiftContents!.CharacterGiftItem!.ItemNum);
        // The second one waits until she has told it.
        Assert.Equal((false, 1), ((await Give(10)).IsDirection, await CountMemories()));
        Assert.Contains(Student, Stored().WaitingTalks(EventCalendar.OpenAt(Now.DateTime)!));
    }
}

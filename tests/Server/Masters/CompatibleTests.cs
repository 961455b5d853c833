/*
 * Gives the Compatible lookups a handful of made-up rows and checks which of them they choose for
 * a stage, its drops and its practice students. The event type decides between the ordinary tables
 * and those for events, while level, term or chapter narrows the choice. MasterUtil.Tables is
 * static, so each test replaces it before its first lookup and has to bring every row it needs.
 */
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Server.Tests.Masters;

public class CompatibleTests
{
    /// <summary>
    /// Only id, chapter and type matter to these tests; the other values are filler.
    /// </summary>
    private static MstEventConcerts Concert(int id, int chapter, ConcertType type) =>
        new(id, chapter, (int)type, $"concert {id}", 1, 7, 1, 500, 2, 1);

    /// <summary>
    /// The row's id joins concert and level, as 12 for concert 1 at level 2, and stays unique while
    /// levels are below ten. The 300 is what comes out as borderS.
    /// </summary>
    private static MstTicketEventNormalConcertLevels TicketLevel(int concert, int level, int tickets) =>
        new(concert * 10 + level, concert, level, tickets, 100, 200, 300, 1, 2, 3, 4, 5, 6, 7, 8);

    [Theory]
    [InlineData(EventTypes.None, "main", 3, "MstConcerts")]
    [InlineData(EventTypes.RaidEvent, "concert 5", 12, "MstEventConcerts")]
    public void A_stage_is_read_from_the_tables_of_its_kind(EventTypes type, string name, int chapter, string source)
    {
        // Both tables have a stage 5, so only the event type can tell them apart.
        MasterUtil.Tables = new Rows(
            new MstConcerts(5, 3, "main", 1, 2, 4, 1, 1000, 2000, 3000, 50, 1), Concert(5, 12, ConcertType.SSR));

        var concert = MstConcertCompatible.GetMstConcert(5, type, 0);
        Assert.Equal((name, chapter), (concert.name, concert.mstChapterId));
        Assert.Equal(source, (concert.MstConcert as object ?? concert.MstEventConcert)!.GetType().Name);
    }

    [Fact]
    public void A_ticket_events_level_decides_which_concert_of_the_chapter_is_played()
    {
        MasterUtil.Tables = new Rows(
            Concert(1, 4, ConcertType.R), Concert(2, 4, ConcertType.R), Concert(3, 5, ConcertType.R),
            TicketLevel(3, 2, 9), TicketLevel(1, 2, 6), TicketLevel(2, 2, 7));

        // Stage 2 only leads to chapter 4. At level 2 that chapter has rows for concerts 1 and 2,
        // and the first is played, for 6 tickets. Concert 3 comes first in the level table but
        // belongs to chapter 5.
        var concert = MstConcertCompatible.GetMstConcert(2, EventTypes.TicketEvent, 2);
        Assert.Equal((1, 6, 300), (concert.id, concert.consumeTicketNum, concert.borderS));
    }

    /// <summary>
    /// Stage 9 is asked for at level 0 and the missing stage is what gets told, so it is checked
    /// before the level. In the third case the stage exists, but only in the event table.
    /// </summary>
    [Theory]
    [InlineData(9, EventTypes.TicketEvent, 0, "イベントコンサートマスタが見つかりません！ stageId:9")]
    [InlineData(1, EventTypes.TicketEvent, 0, "レベルが0です")]
    [InlineData(1, EventTypes.None, 1, "コンサートマスタが見つかりません！ stageId:1")]
    [InlineData(1, (EventTypes)7, 1, "ConcertTypeが不正です -->  7")]
    public void A_failed_lookup_says_what_is_missing(int stage, EventTypes type, int level, string message)
    {
        MasterUtil.Tables = new Rows(Concert(1, 4, ConcertType.R));
        Assert.Equal(message, Assert.ThrowsAny<Exception>(() => MstConcertCompatible.GetMstConcert(stage, type, level)).Message);
    }

    /// <summary>
    /// Term 0 means no campaign. Term 3 has no rows and gives an empty list instead of falling back
    /// to the usual 11. In an event the term is ignored. Item 44 belongs to another practice and
    /// must not turn up.
    /// </summary>
    [Theory]
    [InlineData(EventTypes.None, 0, new[] { 11 })]
    [InlineData(EventTypes.None, 2, new[] { 22 })]
    [InlineData(EventTypes.None, 3, new int[0])]
    [InlineData(EventTypes.RevivalTicketEvent, 2, new[] { 33 })]
    public void A_drop_campaign_replaces_the_usual_drops_outside_events(EventTypes type, int term, int[] items)
    {
        MasterUtil.Tables = new Rows(
            new MstPracticeDrops(1, 49, 11), new MstPracticeLimitedDrops(2, 1, 49, 22), new MstEventPracticeDrops(1, 49, 33),
            new MstPracticeDrops(2, 49, 44));
        Assert.Equal(items, MstPracticeDropsCompatible.Get(1, type, term).Select(item => item.ItemId));
    }

    /// <summary>
    /// A row of the chapter itself wins. Chapter 4 has none: student 1 has rows in 3 and 5 and the
    /// earlier one is taken, student 2 only has one in 6, so that serves.
    /// </summary>
    [Theory]
    [InlineData(5, 1, 51)]
    [InlineData(4, 1, 31)]
    [InlineData(4, 2, 62)]
    public void In_practice_a_student_stands_in_where_she_has_no_place(int chapter, int character, int expected)
    {
        MasterUtil.Tables = new Rows(
            new MstStageCharacters(31, 3, 1, 1, "a"), new MstStageCharacters(51, 5, 1, 1, "b"), new MstStageCharacters(62, 6, 2, 1, "c"));
        Assert.Equal(expected, MstStageCharacterCompatible.GetMstPracticeStageCharacter(chapter, character, EventTypes.None).id);
        // Outside practice nobody stands in, and the same gap is an error.
        if (chapter == 4)
            Assert.Throws<KeyNotFoundException>(() => MstStageCharacterCompatible.GetMstStageCharacter(4, character, EventTypes.None));
    }
}

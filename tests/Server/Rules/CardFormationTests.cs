/*
 * Checks the rules for formations on small master tables made up here: who supports from outside,
 * which unison skills are active, and how a formation is copied. Tests that need master data put
 * their own rows into MasterUtil.Tables, which is shared static state, before they call
 * CardFormationUtil.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Tests.Masters;
using MasterModel;
using static Define.Card;

namespace Clubroom.Server.Tests.Rules;

public class CardFormationTests
{
    /// <summary>Card 11 is the first of student 1, card 12 her second.</summary>
    private static readonly object[] Cards =
        [.. from student in Enumerable.Range(1, 4) from n in Enumerable.Range(1, 2) select new MstCards(student * 10 + n, student, "", "", "", 4, 1, 1, "", 1, 1, 4, 1, 2, 1, 2, "", "")];

    private static MstUnisonSkills Skill(int id, AttributeType element, int rate, int eventId = 0, int student = 1) =>
        new(id, eventId, 0, student, 0, 0, 0, $"{id}", "", (int)element, rate, 1);

    private static CardDetail Card(int id, int rhythm) => new() { MstCardId = id, RhythmParam = rhythm };

    /// <summary>
    /// The first place is left empty on purpose, so the given cards start at index 1 and the rules
    /// have to cope with a gap.
    /// </summary>
    private static CardFormation Formation(params int[] cards) => new() { CardDetails = [null!, .. cards.Select(id => Card(id, 1))] };

    [Fact]
    public void Every_student_outside_the_formation_supports_it_with_her_best_card()
    {
        MasterUtil.Tables = new Rows(Cards);
        // Student 1 is in the formation, so her card 12 is out despite its 9000. Student 2 sends
        // 22, as 14 beats 10. Student 3 has two cards with 5, and the tie goes to 31.
        CardDetail[] owned = [Card(11, 900), Card(21, 10), Card(31, 5), Card(22, 14), Card(32, 5), Card(12, 9000)];

        var support = CardFormationUtil.GetSurpportParameters(Formation(11), owned, AttributeType.Rhythm, true);
        Assert.Equal([22, 31], support.Select(card => card.CardDetail.MstCardId));
        Assert.Equal(2, CardFormationUtil.GetSurpportTotalParameter(support, AttributeType.Rhythm, true));
    }

    [Theory]
    [InlineData(AttributeType.Rhythm, new int[0], "3* 7* 5 6")]
    [InlineData(AttributeType.Melody, new int[0], "6* 3 5 7")]
    [InlineData(AttributeType.None, new int[0], "6* 7* 3 5")]
    [InlineData(AttributeType.Rhythm, new[] { 4 }, "8* 3* 5 6 7")]
    public void The_two_strongest_skills_for_the_stage_are_active(AttributeType stage, int[] events, string expected)
    {
        // On a Rhythm stage 3 and 7 win with 30 each; 6 has 40 but the wrong element and follows
        // among the inactive ones, which are sorted by id. Skill 8 appears only when its event 4
        // is running, and then pushes 7 out. Skill 9 is never listed, since student 2 is not in
        // the formation.
        MasterUtil.Tables = new Rows(
        [
            .. Cards, Skill(5, AttributeType.Rhythm, 10), Skill(3, AttributeType.RhythmHarmony, 30), Skill(7, AttributeType.Rhythm, 30),
            Skill(6, AttributeType.Melody, 40), Skill(8, AttributeType.All, 50, eventId: 4), Skill(9, AttributeType.Rhythm, 99, student: 2),
        ]);
        var skills = CardFormationUtil.GetUnisonSkills(Formation(11, 31), stage, events, null);
        Assert.Equal(expected, string.Join(' ', skills.Select(skill => skill.Data.id + (skill.IsActive ? "*" : ""))));
    }

    [Fact]
    public void A_copy_can_be_edited_and_keeps_empty_places()
    {
        var formation = Formation(11);
        var copy = CardFormationUtil.CopyCardFormation(formation);
        // Changing a card of the copy must not reach the formation it came from, so the cards have
        // to be copied along with the list.
        copy.CardDetails[1].MstCardId = 12;
        Assert.Null(copy.CardDetails[0]);
        Assert.Equal(11, formation.CardDetails[1].MstCardId);
    }
}

/*
 * Checks whom PracticeCast.Sort seats, and in which order, when the same student comes with
 * several cards.
 */
using Clubroom.Client.Play.Practice;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Tests;

namespace Clubroom.Client.Tests.Play;

public sealed class PracticeCastTests
{
    public PracticeCastTests() => MasterUtil.Tables = new TestContent();

    [Fact]
    public void Everybody_sits_down_once_stage_characters_first_and_the_conductor_before_all()
    {
        PracticeDeckCharacter Student(int id, int score, bool isStage = false, bool isConductor = false) =>
            new() { CharacterId = id, Score = score, IsStageCharacter = isStage, IsConductor = isConductor };

        // Student 1 keeps the better card (70), and two equal cards of student 2 give one seat.
        // Student 4 sits as a stage character with 20, although another card has 90. Student 3 has
        // a score of 0 and gets no seat.
        var cast = PracticeCast.Sort(new()
        {
            Characters = [Student(1, 50), Student(2, 30), Student(1, 70), Student(2, 30), Student(3, 0), Student(4, 90), Student(5, 10, isConductor: true), Student(4, 20, isStage: true)],
        });
        Assert.Equal([(5, 10), (4, 20), (1, 70), (2, 30)], cast.Select(student => (student.CharacterId, student.Score)));
    }
}

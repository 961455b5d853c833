/*
 * Checks that the chapter 1 milestone is withheld until its practices and its concert all hold a
 * result.
 */
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Stage;

namespace Clubroom.Server.Tests;

public sealed class AchievementTests : GameTests
{
    private const string FirstChapter = "clubroom_chapter_1";

    [Fact]
    public void A_chapter_is_done_when_all_its_stages_are_cleared_however_often_one_of_them_was_played()
    {
        var player = new Player { IsTutorial = false };
        // Progress is full from the start, so the loop also proves that progress alone doesn't
        // earn the milestone.
        player.Stages.Chapters[1] = new() { Progress = 100 };
        var stages = MasterUtil.GetTable<MstPractices>().Where(practice => practice.mstChapterId == 1).Select(practice => player.Stages.Practices[practice.id] = new())
            .Append(player.Stages.Concerts[1] = new()).ToArray();
        foreach (var stage in stages)
        {
            // Runs before the stage is noted, so even the last round has one stage missing.
            player.EarnAchievements();
            Assert.DoesNotContain(FirstChapter, player.Milestones.Reached);
            stage.Note(30, 1, ConcertRank.B);
        }
        player.EarnAchievements();
        Assert.Contains(FirstChapter, player.Milestones.Reached);
    }
}

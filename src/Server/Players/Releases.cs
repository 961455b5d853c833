using Clubroom.Protocol.Masters;
using static Define.Stage;
using static Define.Story;

namespace Clubroom.Server.Players;

/// <summary>What opens what in the main story: one thing, and the condition for it.</summary>
/// <param name="kind">A <see cref="ReleaseKind"/>, whose id is openId.</param>
/// <param name="needs">A <see cref="ReleaseNeed"/> for needId; none for what is open from the start.</param>
/// <param name="needNum">The progress, in percent, that a chapter needs.</param>
/// <param name="text">The condition; with a progress, what the player can look forward to.</param>
internal sealed record Release(int id, string kind, int openId, string? needs, int needId, int needNum, string? text)
{
    public ReleaseKind Kind => Enum.Parse<ReleaseKind>(kind);

    /// <summary>None for what is open from the start.</summary>
    public ReleaseNeed? Need => string.IsNullOrEmpty(needs) ? null : Enum.Parse<ReleaseNeed>(needs);
}

/// <summary>What can be opened; a student by the id of MstStageCharacters.</summary>
internal enum ReleaseKind { Chapter, Practice, Student, Concert, MainStory, Lesson }

/// <summary>A main story read, a chapter's progress, or a stage cleared.</summary>
internal enum ReleaseNeed { Story, Progress, Practice, Concert }

/// <summary>Opens chapters, stages, students and stories to a player, by the table of what opens what.</summary>
internal static class Releases
{
    /// <summary>From this rank on, a practice or concert counts as cleared.</summary>
    public const ConcertRank Cleared = ConcertRank.B;

    /// <summary>The main stories that belong to the tutorial. Whoever has skipped them finds them unread. The last one comes with the first practice.</summary>
    public const int TutorialStories = 7;

    /// <summary>Opens all that the player has earned. It can be asked at any time: nothing opens twice.</summary>
    public static void OpenWhatIsDue(this Player player, DateTime now)
    {
        if (!player.IsTutorial)
        {
            for (var story = 1; story <= TutorialStories; story++)
                player.Stories.Open(StoryType.Main, story, isAnnounced: true);
        }
        foreach (var release in MasterUtil.GetTable<Release>().Where(player.Meets))
            player.Open(release);
        foreach (var story in StoryCatalog.All(player, now).Where(story => story.IsDue(player)))
            player.Stories.Open(story.Type, story.Id);
    }

    /// <summary>Why something is still locked.</summary>
    public static string ConditionOf(ReleaseKind kind, int id) => RowOf(kind, id) switch
    {
        null => "",
        { Need: ReleaseNeed.Progress } row => $"第{row.needId}章を{row.needNum}%まで進める（曲練をするたびに進みます）",
        var row => row.text ?? "",
    };

    /// <summary>What a chapter's progress opens next; nothing when it has opened all.</summary>
    public static Release? NextOf(int chapterId, int progress) => MasterUtil.GetTable<Release>()
        .Where(release => release.Need is ReleaseNeed.Progress && release.needId == chapterId && release.needNum > progress)
        .MinBy(release => release.needNum);

    private static Release? RowOf(ReleaseKind kind, int id) =>
        Array.Find(MasterUtil.GetTable<Release>(), release => release.openId == id && release.Kind == kind);

    private static bool Meets(this Player player, Release release) => release.Need is not { } need || need switch
    {
        ReleaseNeed.Story => player.Stories.HasRead(StoryType.Main, release.needId),
        ReleaseNeed.Progress => player.Stages.Chapters.GetValueOrDefault(release.needId)?.Progress >= release.needNum,
        ReleaseNeed.Practice => player.Stages.Practices.GetValueOrDefault(release.needId)?.BestRank >= Cleared,
        _ => player.Stages.Concerts.GetValueOrDefault(release.needId)?.BestRank >= Cleared,
    };

    private static void Open(this Player player, Release release)
    {
        // Nobody is told of what was never locked.
        var (id, isOld) = (release.openId, release.Need is null);
        switch (release.Kind)
        {
            case ReleaseKind.Chapter:
                if (player.Stages.Chapters.TryAdd(id, new()) && !isOld)
                    player.Milestones.NewChapterId = id;
                break;
            case ReleaseKind.Practice:
                player.Stages.Practices.TryAdd(id, new() { IsAnnounced = isOld });
                break;
            case ReleaseKind.Student:
                player.Stages.Students.TryAdd(id, new() { IsAnnounced = isOld });
                break;
            case ReleaseKind.Concert:
                player.Stages.Concerts.TryAdd(id, new());
                break;
            case ReleaseKind.MainStory:
                player.Stories.Open(StoryType.Main, id, isOld);
                break;
            case ReleaseKind.Lesson:
                player.Stories.Open(StoryType.Lesson, id);
                break;
        }
    }
}

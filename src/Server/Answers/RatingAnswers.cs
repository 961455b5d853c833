using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>Has the game ask its players once whether they like it: when they have come to the end of the first chapter.</summary>
internal sealed class RatingAnswers : AnswerFamily
{
    private const int FirstChapter = 1;

    public RatingAnswers() => On(new SpReviewPost(), call => call.Player.IsAskedToRate = true);

    public static bool IsDue(Player player) => player is { IsTutorial: false, IsAskedToRate: false } && MasterUtil.GetTable<MstConcerts>()
        .Any(concert => concert.mstChapterId == FirstChapter && player.Stages.Concerts.GetValueOrDefault(concert.id)?.BestRank >= Releases.Cleared);
}

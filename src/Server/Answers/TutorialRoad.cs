using Clubroom.Server.Players;

namespace Clubroom.Server.Answers;

/// <summary>
/// How far a new player has come on one of the two roads through the tutorial: stories first, or the gacha first. The
/// client opens the screen that belongs to the step.
/// </summary>
internal static class TutorialRoad
{
    /// <summary>The step at which the player chooses a road.</summary>
    public const int Crossroads = 4;

    private const int GachaFirst = 200;

    /// <summary>Notes a step in its number on either road; a step back, and one after the tutorial, changes nothing.</summary>
    public static void Reach(Player player, int storiesFirst, int gachaFirst)
    {
        if (player.IsTutorial)
            player.TutorialProgress = Math.Max(player.TutorialProgress, player.TutorialProgress >= GachaFirst ? gachaFirst : storiesFirst);
    }
}

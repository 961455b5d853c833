/*
 * Numbers the points a new player passes in the opening of the game, in one enum without logic.
 * The ten thousands part the groups: 1 and 2 for steps, 3 for skips, 4 for the prologue's stories,
 * 5 for the opening movie.
 */
namespace Define;

public static class Analytics
{
    /// <summary>The steps of a new player that are reported. Numbers and names are what the reports hold.</summary>
    public enum TutorialId
    {
        CreateUserData = 10001,
        PassingPrologueZero = 10002,
        PassingOpeningMovie = 10003,
        ShowTutorialStartPU = 10004,
        TutorialStartSelectGachaFirst = 10005,
        TutorialStartSelectGachaLast = 10006,

        GachaDecided = 20001,
        RegisterUserProfile = 20002,
        PassingStoryPart = 20003,
        TransitionPracticeResult = 20004,
        PassingGamePart = 20005,
        TransitionBegginerMission = 20006,
        PassingTutorialHelpPopup = 20007,
        TutorialComplete = 20008,

        PrologueSkip = 30001,
        PracticeSkip = 30002,
        PrologueContinusPlaySkip = 30003,

        // Each story of the prologue: started, skipped, read to its end.
        PrologueZeroStart = 40001, PrologueZeroSkip, PrologueZeroDontSkip,
        /// <summary>
        /// Only the start has its number written; the other two count on from it, so
        /// PrologueOneSkip is 41102 and PrologueOneDontSkip 41103. A name put between them would
        /// shift those after it.
        /// </summary>
        PrologueOneStart = 41101, PrologueOneSkip, PrologueOneDontSkip,
        PrologueOneLatterHarfStart = 41201, PrologueOneLatterHarfSkip, PrologueOneLatterHarfDontSkip,
        PrologueTwoStart = 42001, PrologueTwoSkip, PrologueTwoDontSkip,
        PrologueThreeStart = 43001, PrologueThreeSkip, PrologueThreeDontSkip,
        PrologueFourStart = 44001, PrologueFourSkip, PrologueFourDontSkip,
        PrologueFiveStart = 45001, PrologueFiveSkip, PrologueFiveDontSkip,
        PrologueSixStart = 46001, PrologueSixSkip, PrologueSixDontSkip,

        /// <summary>
        /// Keeps the order of a story's three values, with each number written out.
        /// </summary>
        OpeningMovieStart = 50001,
        OpeningMovieSkip = 50002,
        OpeningMovieDontSkip = 50003,
    }
}

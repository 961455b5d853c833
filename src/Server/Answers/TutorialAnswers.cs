using Clubroom.Protocol.Api;

namespace Clubroom.Server.Answers;

/// <summary>The first steps of a new player, from the prologue to the day on which the game is theirs.</summary>
internal sealed class TutorialAnswers : AnswerFamily
{
    public TutorialAnswers()
    {
        On(new TutorialGet(), call => new()
        {
            IsTutorial = call.Player.IsTutorial,
            TutorialProgress = call.Player.TutorialProgress,
            AdvName = call.Player.AdvName,
            Gender = call.Player.Gender,
        });
        On(new TutorialProgressPost(), (call, step) => { call.Player.TutorialProgress = step.TutorialProgress; });
    }
}

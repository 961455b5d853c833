/*
 * Answers two calls about an account: one tells whose it is, the other deletes the player and then
 * ends the session.
 */
using Clubroom.Protocol.Api;
using Clubroom.Server.Players;

namespace Clubroom.Server.Answers;

/// <summary>Deletes players who want to go.</summary>
internal sealed class AccountAnswers : AnswerFamily
{
    public AccountAnswers()
    {
        On(new AccountCheckGet(), call => new() { UserId = call.Player.Id, UserName = call.Player.Name, Rank = PlayerRank.At(call.Player.Exp).Level });
        On(new AccountDeletePost(), (call, _) =>
        {
            call.Desk.Players.Delete(call.Player);
            // Deleting doesn't touch the session here, so it needs its own step.
            call.Desk.Sessions.End(call.Player.Id);
        });
    }
}

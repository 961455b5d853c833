using Clubroom.Protocol.Api;

namespace Clubroom.Server.Answers;

/// <summary>Who the player is, and how others see them.</summary>
internal sealed class ProfileAnswers : AnswerFamily
{
    public ProfileAnswers()
    {
        On(new ProfileChangeUserNamePost(), (call, change) => { call.Player.Name = change.ChangeUserName; return new(); });
        On(new ProfileChangeAdvNamePost(), (call, change) => { call.Player.AdvName = change.ChangeAdvName; return new(); });
        On(new ProfileChangeGenderPost(), (call, change) => { call.Player.Gender = change.ChangeGender; return new(); });
    }
}

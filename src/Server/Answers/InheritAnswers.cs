using Clubroom.Protocol.Api;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using static Define.InheritDefines;

namespace Clubroom.Server.Answers;

/// <summary>Takes players to another device by their id and a password.</summary>
internal sealed class InheritAnswers : AnswerFamily
{
    /// <summary>Tells the client that there is a password. The password itself is nobody's business.</summary>
    private const string IsSet = "set";

    public InheritAnswers()
    {
        On(new InheritIndexGet(), call => Describe(call.Player));
        On(new InheritUpdatePasswordPost(), SetPassword);
        On(new InheritConfirmPost(), (call, pair) => new()
        {
            inherit_user_param = Introduce(Prove(call, pair.inherit_id, pair.password)),
            user_param = Introduce(call.Player),
        });
        On(new InheritExecutePost(), TakeOver);
    }

    /// <summary>A player as the one reads about them who takes them over or gives them up.</summary>
    public static InheritUserParam Introduce(Player player) => new()
    {
        user_id = player.Id,
        name = player.IsTutorial ? "" : player.Name,
        lv = PlayerRank.At(player.Exp).Level,
        last_login_at = ApiJson.Date(player.LastLoginAt),
    };

    private static InheritUserInheritContent Describe(Player player) => new()
    {
        user_inherit = new() { user_id = player.Id, inherit_password = player.Credentials.HasPassword ? IsSet : "" },
    };

    private static InheritUserInheritContent SetPassword(Call call, InheritUpdatePasswordSchemaPost typed)
    {
        if (typed.password != typed.confirm_password || !TransferPassword.IsValid(typed.password))
            throw Wrong();
        call.Player.Credentials.SetPassword(typed.password);
        call.Player.Do(Deed.SecureData);
        return Describe(call.Player);
    }

    private static InheritExecuteContents TakeOver(Call call, InheritExecuteSchemaPost pair)
    {
        var player = Prove(call, pair.inherit_id, pair.password);
        call.Desk.Players.Secure(player);
        return new() { registered_uuid = player.IssueIdentity() };
    }

    /// <summary>The player to whom the pair belongs. No answer tells whether it was the id or the password that was wrong.</summary>
    private static Player Prove(Call call, string typedId, string password)
    {
        var id = typedId.Trim().TrimStart('0');
        if (id == $"{call.Player.Id}")
            throw new Refusal(ERROR_CODE_SAME_USER_DATA, "いま使っているデータです");
        if (call.Desk.PasswordLock.IsClosed(id, call.Now))
            throw new Refusal(ERROR_CODE_FAILED_LIMIT_OVER, "1時間ほどしてから、もう一度お試しください");
        var player = int.TryParse(id, out var number) ? call.Desk.Players.Find(number) : null;
        if (Credentials.Fits(player?.Credentials, password))
            return player!;
        call.Desk.PasswordLock.Count(id, call.Now);
        throw Wrong();
    }

    private static Refusal Wrong() => new(ERROR_CODE_INPUT_INVALID, "IDかパスワードが違います");
}

/*
 * Shows, sets and cuts the link between a player and a Google Play id, which is kept in the
 * player's Credentials. Two requests depend on each other: LookUp notes in the session which
 * player it found, and Cut then accepts that player besides the caller. A successful Link or Cut
 * answers through LinksOf, so the client sees the state after the change. The other services'
 * requests are registered together and refused with one message.
 */
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;

namespace Clubroom.Server.Answers;

/// <summary>Links players with their account of the platform's game services, which then keeps a key to the game.</summary>
internal sealed class LinkAnswers : AnswerFamily
{
    public LinkAnswers()
    {
        On(new UserGetThirdPartiesAccountGet(), call => LinksOf(call.Player));
        On(new InheritGooglePlayIndexPost(), (call, account) => LookUp(call, account.google_play_id));
        On(new UserIntegrateGooglePlayAccountPost(), (call, account) => Link(call, account.google_play_id));
        On(new UserSegregateGooglePlayAccountPost(), (call, other) => Cut(call, other.user_id));

        // There is nobody here who could say whether such a sign-in is true.
        Refuse(
            "この方法では連携できません",
            new InheritAppleIndexPost(), new InheritAppleExecutePost(), new UserIntegrateAppleAccountPost(), new UserSegregateAppleAccountPost(),
            new InheritFacebookIndexPost(), new InheritFacebookExecutePost(), new UserIntegrateFacebookAccountPost(), new UserSegregateFacebookAccountPost(),
            new InheritTwitterIndexPost(), new InheritTwitterExecutePost(), new UserIntegrateTwitterAccountPost(), new UserSegregateTwitterAccountPost(),
            new InheritTwitterIndexSrvnGet(), new InheritTwitterExecuteSrvnPost(), new InheritTwitterSaveAccountPost(), new InheritTwitterSegregatePost(),
            new InheritGameCenterIndexPost(), new UserIntegrateGameCenterAccountPost(), new UserSegregateGameCenterAccountPost());
    }

    private static InheritUserThirdPartiesAccountContent LinksOf(Player player) => new()
    {
        user_third_parties_account = new() { user_id = player.Id, google_play_id = player.Credentials.GooglePlayId },
    };

    private static InheritGooglePlayIndexContents LookUp(Call call, string account)
    {
        var linked = call.Desk.Players.FindByLink(account);
        // If nobody has this account the session gets 0, so a failed search also takes back the
        // permission that an earlier one gave to Cut.
        call.Session.FoundPlayer = linked?.Id ?? 0;
        return new()
        {
            google_play_id = account,
            inherit_user_param = linked is null ? new() : InheritAnswers.Introduce(linked),
            user_param = InheritAnswers.Introduce(call.Player),
        };
    }

    /// <summary>Another player's account stays theirs; the empty answer says so.</summary>
    private static InheritUserThirdPartiesAccountContent Link(Call call, string account)
    {
        // A refused link changes nothing and throws nothing: the answer carries the caller's id
        // without a Google Play id. An account that is already the caller's own passes, so linking
        // it twice does no harm.
        if (account == "" || (call.Desk.Players.FindByLink(account) is { } owner && owner != call.Player))
            return new() { user_third_parties_account = new() { user_id = call.Player.Id } };
        call.Player.Credentials.GooglePlayId = account;
        // This follows the stored link, so a refused one doesn't count as the deed.
        call.Player.Do(Deed.SecureData);
        return LinksOf(call.Player);
    }

    /// <summary>Cuts the caller's own link, or that of the player whom this session has just found by the account.</summary>
    private static InheritUserThirdPartiesAccountContent Cut(Call call, int playerId)
    {
        // For caller 7 whose session has found player 12, the id 7 picks the caller, 12 picks the
        // found player if Find still returns one, and 13 is refused.
        var player = playerId == call.Player.Id ? call.Player
            : playerId == call.Session.FoundPlayer && call.Desk.Players.Find(playerId) is { } found ? found
            : throw new Refusal(RvbExceptionCode.ApiException, "このデータの連携は解除できません");
        // The answer describes the player whose link was cut, who need not be the caller.
        player.Credentials.GooglePlayId = "";
        return LinksOf(player);
    }
}

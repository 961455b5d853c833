using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Clubroom.Server.Calls;

/// <summary>Who is on the way to the sign-in page of the social network. A token opens it once.</summary>
internal sealed class SignIns
{
    private readonly ConcurrentDictionary<string, int> _players = [];

    public string Open(int playerId)
    {
        var token = RandomNumberGenerator.GetHexString(32, lowercase: true);
        _players[token] = playerId;
        return token;
    }

    /// <summary>The player to whom the token was given; nobody if it was used, or never given.</summary>
    public int? Take(string token) => _players.TryRemove(token, out var playerId) ? playerId : null;
}

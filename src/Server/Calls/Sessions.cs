using System.Collections.Concurrent;
using System.Security.Cryptography;
using Clubroom.Protocol.Ciphers;

namespace Clubroom.Server.Calls;

/// <summary>Who is logged in, by the token that the login handed out. A client may go on using an older token.</summary>
internal sealed class Sessions(SessionTokenCipher cipher)
{
    private readonly ConcurrentDictionary<string, Session> _byToken = [];

    /// <param name="device">The digest of the identity by which the player has come.</param>
    public Session Open(int playerId, string device)
    {
        var key = RandomNumberGenerator.GetHexString(32, lowercase: true);
        var session = new Session(cipher.Encrypt(key), key, playerId, device);
        return _byToken[session.Token] = session;
    }

    public Session? Find(string token) => _byToken.GetValueOrDefault(token);

    /// <summary>The key inside a token of this server, which outlives the session: a new login may still be enciphered with it.</summary>
    public string? KeyOf(string token)
    {
        try
        {
            return token.Length == 0 ? null : Find(token)?.Key ?? cipher.Decrypt(token);
        }
        catch (Exception e) when (e is CryptographicException or FormatException or System.Text.Json.JsonException)
        {
            return null;
        }
    }

    public void Clear() => _byToken.Clear();

    /// <summary>Ends all sessions of a player, on whatever device.</summary>
    public void End(int playerId)
    {
        foreach (var session in _byToken.Values.Where(session => session.PlayerId == playerId))
            _byToken.TryRemove(session.Token, out _);
    }
}

/// <param name="Token">What the client sends to name the session.</param>
/// <param name="Key">What the bodies of the session's calls are enciphered with.</param>
/// <param name="Device">The digest of the identity that it began with.</param>
internal sealed record Session(string Token, string Key, int PlayerId, string Device)
{
    /// <summary>The player to whom the outside account leads that was last looked up here; 0 for none.</summary>
    public int FoundPlayer { get; set; }
}

using System.Security.Cryptography;
using System.Text;

namespace Clubroom.Server.Players;

/// <summary>What proves that somebody is this player, beside the identity of their device. Digests only: nobody can log in with what stands in a file.</summary>
internal sealed class Credentials
{
    private const int Rounds = 200_000;
    private const int Length = 32;

    /// <summary>Identities that were handed out to other devices. The first that logs in takes the place of all others.</summary>
    public List<string> Issued = [];

    /// <summary>Identities that no longer count. They are never given to anybody else.</summary>
    public List<string> Ended = [];

    /// <summary>The account of the platform's game services that leads here; empty if none does.</summary>
    public string GooglePlayId = "";

    public byte[] Salt = [], PasswordHash = [];

    /// <summary>Nothing else is left of the player then.</summary>
    public bool IsDeleted;

    public bool HasPassword => PasswordHash.Length > 0;

    /// <summary>Whether there is a way back to the player once the device is lost.</summary>
    public bool IsSecured => HasPassword || GooglePlayId != "";

    public static string Digest(string identity) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(identity)));

    public void SetPassword(string password)
    {
        Salt = RandomNumberGenerator.GetBytes(Length);
        PasswordHash = Hash(password, Salt);
    }

    /// <summary>Takes as long where there is no player or no password: nobody learns from it which ids are worth a try.</summary>
    public static bool Fits(Credentials? credentials, string password)
    {
        var hash = Hash(password, credentials?.Salt ?? []);
        return credentials is { HasPassword: true } && CryptographicOperations.FixedTimeEquals(hash, credentials.PasswordHash);
    }

    private static byte[] Hash(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Rounds, HashAlgorithmName.SHA256, Length);
}

/// <summary>How a player moves from one device to another.</summary>
internal static class Moves
{
    /// <summary>Hands out an identity for another device. Until it logs in with it, nothing changes for the one before.</summary>
    public static string IssueIdentity(this Player player)
    {
        var identity = Guid.NewGuid().ToString();
        player.Credentials.Issued.Add(Credentials.Digest(identity));
        return identity;
    }

    /// <summary>Ends the identity before, and all others that were handed out, once the player has come with a new one.</summary>
    public static void MoveTo(this Player player, string device)
    {
        var credentials = player.Credentials;
        credentials.Ended.AddRange(credentials.Issued.Append(player.Device).Where(other => other != device));
        (player.Device, credentials.Issued) = (device, []);
        // The game services keep the identity that has just ended.
        credentials.GooglePlayId = "";
    }
}

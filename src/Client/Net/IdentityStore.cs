using System.Security.Cryptography;
using Clubroom.Client.Platform;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Net;

/// <summary>
/// Keeps the device's user id, the account's only credential. The version under store review has one of its own.
/// </summary>
public static class IdentityStore
{
    private static string Key => FlagManager.IsReview ? Constant.ReviewUuidKey : Constant.UuidKey;

    /// <summary>The id; empty if this device never had one.</summary>
    /// <exception cref="InvalidDataException">There is one, but it can't be read. A new one must not take its place.</exception>
    public static string GetUuid()
    {
        try
        {
            return Preferences.Get(Key) is { Length: > 0 } text ? Constant.DefaultCipher.DecryptString(text) : "";
        }
        catch (Exception e) when (e is FormatException or CryptographicException or System.Text.Json.JsonException)
        {
            throw new InvalidDataException("The device's user id cannot be read.", e);
        }
    }

    public static void SetUuid(string uuid)
    {
        ArgumentException.ThrowIfNullOrEmpty(uuid);
        Preferences.Set(Key, Constant.DefaultCipher.EncryptString(uuid));
    }

    public static void DeleteUuid() => Preferences.Delete(Key);
}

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

    /// <summary>Keeps the id of the player who was given up, until the new one has logged in.</summary>
    private static string EarlierKey => $"{Key}_earlier";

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
        Replace(Constant.DefaultCipher.EncryptString(uuid));
    }

    public static void DeleteUuid() => Preferences.Delete(Key);

    /// <summary>Goes on as another player from the next login on; false, and nothing has changed, if this is no id.</summary>
    public static bool TakeOver(string uuid)
    {
        if (!Guid.TryParse(uuid, out _))
            return false;
        Preferences.Set(EarlierKey, Preferences.Get(Key));
        Replace(Constant.DefaultCipher.EncryptString(uuid));
        return true;
    }

    /// <summary>Goes back to the player before, whose id still counts; false if there is none.</summary>
    public static bool GoBack()
    {
        if (Preferences.Get(EarlierKey) is not { Length: > 0 } earlier)
            return false;
        Replace(earlier);
        Preferences.Delete(EarlierKey);
        return true;
    }

    /// <summary>The player has logged in: there is no way back any more.</summary>
    public static void Settle() => Preferences.Delete(EarlierKey);

    /// <summary>Writes the id twice. If the file is damaged, the one before it must not bring back another player, or none.</summary>
    private static void Replace(string text)
    {
        Preferences.Set(Key, text);
        Preferences.Set(Key, text);
    }
}

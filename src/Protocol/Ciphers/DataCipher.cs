using System.Buffers.Binary;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

namespace Clubroom.Protocol.Ciphers;

/// <summary>
/// The one symmetric cipher of the game: AES-256-CBC whose keys are derived from <paramref name="secret"/> and a key
/// base. It protects calls, master tables, settings and everything stored on the player's machine.
/// </summary>
/// <remarks>
/// The binary form is a 16-byte initialisation vector followed by the ciphertext; the text form is its Base64.
/// Only a null key base means <paramref name="defaultKeyBase"/>: the empty text is a key base of its own.
/// </remarks>
public sealed class DataCipher(string secret, string defaultKeyBase = "")
{
    private const int VectorLength = 16;

    /// <param name="randomise">False gives equal bytes for equal data, for packed files that are named by their content.</param>
    public byte[]? Encrypt(byte[]? data, bool randomise = true, string? keyBase = null)
    {
        try
        {
            ArgumentNullException.ThrowIfNull(data);
            using var aes = CreateAes(keyBase);
            var vector = randomise
                ? RandomNumberGenerator.GetBytes(VectorLength)
                : HMACSHA256.HashData(Encoding.UTF8.GetBytes(secret), data)[..VectorLength];
            return [.. vector, .. aes.EncryptCbc(data, vector)];
        }
        catch (Exception e) when (e is CryptographicException or ArgumentException)
        {
            return Failed(e);
        }
    }

    /// <summary>
    /// The plaintext in a buffer as long as the ciphertext: 1 to 16 zero bytes follow it. Null if the data or the key is
    /// wrong.
    /// </summary>
    public byte[]? Decrypt(byte[]? data, string? keyBase = null)
    {
        try
        {
            ArgumentNullException.ThrowIfNull(data);
            ArgumentOutOfRangeException.ThrowIfLessThan(data.Length, VectorLength);
            using var aes = CreateAes(keyBase);
            var ciphertext = data.AsSpan(VectorLength);
            var plain = new byte[ciphertext.Length];
            var length = aes.DecryptCbc(ciphertext, data.AsSpan(0, VectorLength), plain);
            plain.AsSpan(length).Clear();
            return plain;
        }
        catch (Exception e) when (e is CryptographicException or ArgumentException)
        {
            return Failed(e);
        }
    }

    public string EncryptString(string text, bool randomise = true) => ToText(Encoding.UTF8.GetBytes(text), randomise);

    public string DecryptString(string text) => Encoding.UTF8.GetString(FromText(text)).TrimEnd('\0');

    public string EncryptInt(int value, bool randomise = true)
    {
        var bytes = new byte[sizeof(int)];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, value);
        return ToText(bytes, randomise);
    }

    public int DecryptInt(string text) => BinaryPrimitives.ReadInt32LittleEndian(FromText(text));

    public string EncryptFloat(float value, bool randomise = true)
    {
        var bytes = new byte[sizeof(float)];
        BinaryPrimitives.WriteSingleLittleEndian(bytes, value);
        return ToText(bytes, randomise);
    }

    public float DecryptFloat(string text) => BinaryPrimitives.ReadSingleLittleEndian(FromText(text));

    public string EncryptBool(bool value, bool randomise = true) => ToText([value ? (byte)1 : (byte)0], randomise);

    public bool DecryptBool(string text) => FromText(text)[0] != 0;

    public static byte[] Hmac(string message, string key) =>
        HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(message));

    /// <summary>64 lower-case hexadecimal digits, used where a name must not show on disk or in an address.</summary>
    public static string HmacHex(string message, string key) => Convert.ToHexStringLower(Hmac(message, key));

    private Aes CreateAes(string? keyBase)
    {
        var aes = Aes.Create();
        aes.Key = Hmac(keyBase ?? defaultKeyBase, secret);
        return aes;
    }

    private string ToText(byte[] plain, bool randomise) =>
        Convert.ToBase64String(Encrypt(plain, randomise) ?? throw new CryptographicException("The value can't be enciphered."));

    private byte[] FromText(string text) =>
        Decrypt(Convert.FromBase64String(text)) ?? throw new CryptographicException("The text was not enciphered with this key.");

    private static byte[]? Failed(Exception e)
    {
        Trace.TraceWarning(e.Message);
        return null;
    }
}

using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Clubroom.Protocol.Ciphers;

/// <summary>The envelope of a session token: vector and ciphertext in Base64, and the code that vouches for both.</summary>
public sealed record CryptModel(string iv, string value, string mac);

/// <summary>Seals and opens the tokens in which the server hands over session keys.</summary>
/// <remarks>
/// A token is the percent-encoded Base64 of a JSON <see cref="CryptModel"/>; its value is a serialized text under
/// AES-CBC with the application key, which has 16, 24 or 32 bytes.
/// </remarks>
public sealed class SessionTokenCipher(string appKey)
{
    private readonly byte[] _key = Encoding.UTF8.GetBytes(appKey);

    public string Encrypt(string text)
    {
        using var aes = CreateAes();
        var vector = RandomNumberGenerator.GetBytes(16);
        var iv = Convert.ToBase64String(vector);
        var value = Convert.ToBase64String(aes.EncryptCbc(SerializedText.Write(text), vector));
        var envelope = JsonSerializer.SerializeToUtf8Bytes(new CryptModel(iv, value, Sign(iv, value)));
        return Uri.EscapeDataString(Convert.ToBase64String(envelope));
    }

    /// <exception cref="CryptographicException">The token was not made with this application key.</exception>
    public string Decrypt(string token)
    {
        var envelope = ParseEnvelope(Uri.UnescapeDataString(token));
        if (!IsAuthentic(envelope))
            throw new CryptographicException("The session token is not authentic.");

        using var aes = CreateAes();
        var plain = aes.DecryptCbc(Convert.FromBase64String(envelope.value), Convert.FromBase64String(envelope.iv));
        return SerializedText.Read(plain);
    }

    public static CryptModel ParseEnvelope(string base64) =>
        JsonSerializer.Deserialize<CryptModel>(Convert.FromBase64String(base64))
        ?? throw new FormatException("The session token is empty.");

    private bool IsAuthentic(CryptModel envelope) =>
        CryptographicOperations.FixedTimeEquals(
            Encoding.UTF8.GetBytes(envelope.mac ?? ""),
            Encoding.UTF8.GetBytes(Sign(envelope.iv, envelope.value)));

    private string Sign(string iv, string value) => DataCipher.HmacHex(iv + value, appKey);

    private Aes CreateAes()
    {
        var aes = Aes.Create();
        aes.Key = _key;
        return aes;
    }
}

/*
 * Checks the data cipher, the gzip codec and the session token cipher by round trips, fixed
 * lengths, an independent derivation and damaged input. Deciphered data keeps zeros where the
 * padding was, which is why some tests cut the result and the codec has to ignore a tail.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Clubroom.Protocol.Ciphers;

namespace Clubroom.Client.Tests.Ciphers;

public class CipherTests
{
    private const string AppKey = "0123456789abcdef0123456789abcdef";

    [Theory]
    [InlineData("", 32, 16)]
    [InlineData("abc", 32, 16)]
    [InlineData("0123456789abcdef", 48, 32)]
    public void Data_keeps_its_layout(string text, int packedLength, int plainLength)
    {
        var cipher = new DataCipher("secret", "base");

        var packed = cipher.Encrypt(Encoding.UTF8.GetBytes(text))!;
        var plain = cipher.Decrypt(packed)!;

        // The 16 bytes of the vector come first, then whole padded blocks: "abc" gives 16 + 16. A
        // text of exactly 16 bytes gets a further block of padding, so 16 + 32.
        Assert.Equal(packedLength, packed.Length);
        Assert.Equal(plainLength, plain.Length);
        Assert.Equal(text.PadRight(plainLength, '\0'), Encoding.UTF8.GetString(plain));
    }

    [Fact]
    public void Ciphertext_matches_an_independent_derivation()
    {
        var packed = new DataCipher("secret").Encrypt("春の歌"u8.ToArray(), keyBase: "session")!;

        using var aes = Aes.Create();
        // The secret is the HMAC key and the key base its message; the 32 bytes that result make
        // an AES-256 key.
        aes.Key = HMACSHA256.HashData("secret"u8, "session"u8);
        Assert.Equal("春の歌"u8.ToArray(), aes.DecryptCbc(packed[16..], packed[..16]));
    }

    [Fact]
    public void Only_a_null_key_base_means_the_default()
    {
        var cipher = new DataCipher("secret", "base");
        var packed = cipher.Encrypt([1, 2, 3])!;

        Assert.NotNull(cipher.Decrypt(packed, "base"));
        // An empty key base counts as given and does not fall back to "base". The range cuts off
        // the zeros left by the padding.
        Assert.Equal([1, 2, 3], new DataCipher("secret").Decrypt(cipher.Encrypt([1, 2, 3], keyBase: "")!)![..3]);
        // A wrong key may give null or other bytes, and both pass here.
        Assert.NotEqual([1, 2, 3], cipher.Decrypt(packed, "")?[..3]);
    }

    [Fact]
    public void Vectors_are_new_each_time_unless_asked_otherwise()
    {
        var cipher = new DataCipher("secret");

        // A new vector each time makes equal data look different; without it the output is
        // repeatable.
        Assert.NotEqual(cipher.Encrypt([1]), cipher.Encrypt([1]));
        Assert.Equal(cipher.Encrypt([1], randomise: false), cipher.Encrypt([1], randomise: false));
    }

    [Fact]
    public void Damaged_data_gives_null_and_leaves_the_cipher_usable()
    {
        var cipher = new DataCipher("secret");

        Assert.Null(cipher.Decrypt(null));
        // 15 bytes are too few for a vector, and 23 leave 7 after it, which is no whole block.
        Assert.Null(cipher.Decrypt(new byte[15]));
        Assert.Null(cipher.Decrypt(new byte[23]));
        Assert.Equal("いまも使える", cipher.DecryptString(cipher.EncryptString("いまも使える")));
    }

    [Fact]
    public void Typed_values_come_back()
    {
        var cipher = new DataCipher("secret");

        Assert.Equal(-1, cipher.DecryptInt(cipher.EncryptInt(-1)));
        Assert.Equal(0.25f, cipher.DecryptFloat(cipher.EncryptFloat(0.25f)));
        Assert.True(cipher.DecryptBool(cipher.EncryptBool(true)));
        Assert.False(cipher.DecryptBool(cipher.EncryptBool(false)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1024)]
    [InlineData(100_000)]
    public void Gzip_ignores_the_zeros_after_deciphered_data(int length)
    {
        var data = new byte[length];
        new Random(1).NextBytes(data);

        // The 16 zeros imitate the tail that DataCipher leaves behind the data.
        Assert.Equal(data, GzipCodec.Decompress([.. GzipCodec.Compress(data), .. new byte[16]]));
    }

    [Theory]
    [InlineData("")]
    [InlineData("8f14e45fceea167a5a36dedd4bea2543")]
    [InlineData("鍵\";")]
    public void Session_tokens_open_escaped_and_unescaped(string text)
    {
        var cipher = new SessionTokenCipher(AppKey);
        var token = cipher.Encrypt(text);

        Assert.Equal(text, cipher.Decrypt(token));
        // The token comes out escaped for a URL, and it must open in both forms.
        Assert.Equal(text, cipher.Decrypt(Uri.UnescapeDataString(token)));
    }

    [Fact]
    public void A_forged_session_token_is_refused()
    {
        var cipher = new SessionTokenCipher(AppKey);
        var envelope = SessionTokenCipher.ParseEnvelope(Uri.UnescapeDataString(cipher.Encrypt("key")));
        string Token(CryptModel model) => Convert.ToBase64String(JsonSerializer.SerializeToUtf8Bytes(model));

        // The unchanged envelope has to open first. This shows that the helper builds valid
        // tokens, so the refusals below come from the changed vector, the missing mac and the
        // other key.
        Assert.Equal("key", cipher.Decrypt(Token(envelope)));
        Assert.Throws<CryptographicException>(() => cipher.Decrypt(Token(envelope with { iv = Convert.ToBase64String(new byte[16]) })));
        Assert.Throws<CryptographicException>(() => cipher.Decrypt(Token(envelope with { mac = null! })));
        Assert.Throws<CryptographicException>(() => new SessionTokenCipher("fedcba9876543210").Decrypt(Token(envelope)));
    }
}

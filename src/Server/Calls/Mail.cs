using Clubroom.Protocol.Api;
using Clubroom.Protocol.Ciphers;
using Microsoft.AspNetCore.Http;

namespace Clubroom.Server.Calls;

/// <summary>Reads calls from the wire and puts answers on it, compressed and enciphered with their session's key.</summary>
internal sealed class Mail(string appKey, Sessions sessions)
{
    /// <summary>The most that a call may send, packed or not. No screen sends a hundredth of it.</summary>
    public const int MaxBody = 1 << 20;

    private readonly DataCipher _cipher = new(appKey);

    public static async Task<byte[]> Receive(HttpRequest request)
    {
        using var body = new MemoryStream();
        await request.Body.CopyToAsync(body);
        return body.ToArray();
    }

    /// <summary>The JSON of a call's body.</summary>
    public byte[] Unpack(HttpRequest request, byte[] body)
    {
        if (request.ContentType != ApiDefine.APPLICATION_OCTET_STREAM || body.Length == 0)
            return body;

        var key = sessions.KeyOf(request.Headers[ApiDefine.X_VRQ_SESSION].ToString());
        var packed = key is null ? null : _cipher.Decrypt(body, key);
        return packed is null
            ? throw Refusal.AtTheDoor(ApiStatus.Authorization, "The body is enciphered with another key.")
            : GzipCodec.Decompress(packed, MaxBody);
    }

    /// <summary>Packs an answer in the way in which its call can read it.</summary>
    /// <param name="opened">The session that begins with this answer: the client takes its key over before it reads on.</param>
    public Reply Pack(HttpRequest request, byte[] answer, Session? opened = null)
    {
        var key = opened?.Key ?? sessions.KeyOf(request.Headers[ApiDefine.X_VRQ_SESSION].ToString());
        return key is null || request.Headers.ContainsKey(ApiDefine.X_VRQ_NO_ENCRYPT)
            ? new(answer, Kind: null, opened?.Token)
            : Encipher(answer, key) with { NewSession = opened?.Token };
    }

    /// <summary>Packs an answer that is a file, and no JSON even where nothing is enciphered.</summary>
    public Reply PackBundle(HttpRequest request, byte[] bundle)
    {
        var reply = Pack(request, bundle);
        return reply with { Kind = reply.Kind ?? ResponseMetaData.NoncompressedPlainRijndael256 };
    }

    public Reply Encipher(byte[] answer, string key) =>
        new(_cipher.Encrypt(GzipCodec.Compress(answer), keyBase: key)!, ResponseMetaData.CompressedJsonAes);

    public static Task Send(HttpResponse response, Reply reply)
    {
        response.ContentType = reply.Kind is null ? ApiDefine.APPLICATION_JSON : ApiDefine.APPLICATION_OCTET_STREAM;
        response.ContentLength = reply.Body.Length;
        if (reply.Kind is { } kind)
            response.Headers[ApiDefine.X_VRQ_RESPONSE] = kind.ToString();
        if (reply.NewSession is { } token)
            response.Headers[ApiDefine.X_VRQ_SESSION] = token;
        return response.Body.WriteAsync(reply.Body).AsTask();
    }
}

/// <summary>A finished answer as it goes over the wire.</summary>
/// <param name="Kind">How the body is packed; none for plain JSON.</param>
/// <param name="NewSession">The token of the session that begins with this answer.</param>
internal sealed record Reply(byte[] Body, int? Kind, string? NewSession = null)
{
    /// <summary>The call was turned away before it began.</summary>
    public bool IsRefusal { get; init; }
}

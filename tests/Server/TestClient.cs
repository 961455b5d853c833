/*
 * Speaks to a local server over HTTP for the other tests. Call sends a typed request and gives its
 * contents or throws RefusedException; underneath, Write builds the message and Ask sends it and
 * unpacks the answer. Session and Key link the calls: an answer with a session header replaces
 * both, and later messages are written with them. Until the login has brought a key, bodies go out
 * as plain JSON.
 */
using System.Net.Http.Headers;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Ciphers;

namespace Clubroom.Server.Tests;

/// <summary>The least that speaks to the server as the game does.</summary>
internal sealed class TestClient(LocalServer server, string device = "a device")
{
    /// <summary>
    /// Shared by all clients, so nothing that belongs to one player may be set on it. Session and
    /// request id go on each message instead.
    /// </summary>
    private static readonly HttpClient Http = new();

    private readonly DataCipher _cipher = new(server.AppKey);

    public string Session { get; set; } = "";

    public string Key { get; set; } = "";

    /// <summary>
    /// Turned off, the client asks for plain answers by a header and sends its own bodies as JSON.
    /// </summary>
    public bool IsEncrypted { get; init; } = true;

    public static async Task<TestClient> LogIn(LocalServer server, string device = "a device")
    {
        var client = new TestClient(server, device);
        await client.LogIn();
        return client;
    }

    public Task<PtgLoginContents> LogIn() => Call(new PtgLoginPost().Body(new() { token = device }));

    /// <summary>
    /// The answer is read first for its status alone, because a refusal has another shape than the
    /// contents of T. A fixed id lets a test send the same request twice.
    /// </summary>
    public async Task<T> Call<T>(IRequest<ResponseSchema<T>> request, string? id = null)
    {
        var answer = await Ask(request.Parameters, id);
        return ApiJson.Read<ApiBaseModel>(answer)!.status == ApiStatus.Ok
            ? ApiJson.Read<ResponseSchema<T>>(answer)!.contents!
            : throw new RefusedException(ApiJson.Read<ApiErrorBaseModel>(answer)!);
    }

    /// <summary>Sends a call and gives the answer's JSON.</summary>
    public async Task<byte[]> Ask(RequestParameterBase call, string? id = null)
    {
        using var answer = await Http.SendAsync(Write(call, id ?? Guid.NewGuid().ToString("N")));
        // Refusals also come with status 200 and are told apart only by the JSON.
        Assert.Equal(200, (int)answer.StatusCode);
        // This has to come before the body is unpacked: an answer that brings a new session is
        // decrypted with the new key.
        if (answer.Headers.TryGetValues(ApiDefine.X_VRQ_SESSION, out var session))
            (Session, Key) = (session.Single(), new SessionTokenCipher(server.AppKey).Decrypt(session.Single()));

        var body = await answer.Content.ReadAsByteArrayAsync();
        if (answer.Content.Headers.ContentType!.MediaType == ApiDefine.APPLICATION_JSON)
            return body;
        Assert.Equal("12", answer.Headers.GetValues(ApiDefine.X_VRQ_RESPONSE).Single());
        // Undoes the packing in reverse order, so decryption comes before decompression.
        return GzipCodec.Decompress(_cipher.Decrypt(body, call is DataMasterdatanameGet ? "" : Key)!);
    }

    /// <summary>Sends what no request record would write, in the open.</summary>
    public async Task<ApiErrorBaseModel> Send(string method, string path, string body)
    {
        // Takes method, path and body as bare text, so a test can send what the typed requests
        // would not allow. The answer is read as an error, and Session and Key stay as they were.
        using var message = new HttpRequestMessage(new(method), server.Address + path) { Content = new StringContent(body) };
        message.Content.Headers.ContentType = new(ApiDefine.APPLICATION_JSON);
        message.Headers.Add(ApiDefine.X_VRQ_REQUEST_ID, Guid.NewGuid().ToString("N"));
        message.Headers.Add(ApiDefine.X_VRQ_SESSION, Session);
        message.Headers.Add(ApiDefine.X_VRQ_NO_ENCRYPT, "True");
        using var answer = await Http.SendAsync(message);
        return ApiJson.Read<ApiErrorBaseModel>(await answer.Content.ReadAsByteArrayAsync())!;
    }

    private HttpRequestMessage Write(RequestParameterBase call, string id)
    {
        var message = new HttpRequestMessage(new(call.RequestType.ToString().ToUpperInvariant()), server.Address + call.RequestPath);
        message.Headers.Add(ApiDefine.X_VRQ_REQUEST_ID, id);
        if (Session.Length > 0)
            message.Headers.Add(ApiDefine.X_VRQ_SESSION, Session);
        if (!IsEncrypted)
            message.Headers.Add(ApiDefine.X_VRQ_NO_ENCRYPT, "True");
        // A call without a body gets no content, and so no content type either.
        if (call.RequestBody is null)
            return message;

        var body = ApiJson.Write(call.RequestBody);
        // Compression and encryption need a key, so the login itself goes out as plain JSON even
        // when IsEncrypted is set. The content type below must follow the same choice, since it
        // says how the body is to be read.
        var isPacked = IsEncrypted && Key.Length > 0;
        message.Content = new ByteArrayContent(isPacked ? _cipher.Encrypt(GzipCodec.Compress(body), keyBase: Key)! : body);
        message.Content.Headers.ContentType = new MediaTypeHeaderValue(isPacked ? ApiDefine.APPLICATION_OCTET_STREAM : ApiDefine.APPLICATION_JSON);
        return message;
    }
}

/// <summary>
/// Carries the server's refusal, so that tests can check its code through Error. It needs an answer
/// with errors in it, as the message is built from them at once.
/// </summary>
internal sealed class RefusedException(ApiErrorBaseModel answer) : Exception($"{answer.status} {answer.errors!.message}")
{
    public string Status => answer.status;
    public ApiErrorModel Error => answer.errors!;
}

namespace Clubroom.Protocol.Api;

/// <summary>The names of the headers and media types by which client and server understand each other.</summary>
public static class ApiDefine
{
    public const string APPLICATION_JSON = "application/json";
    public const string APPLICATION_OCTET_STREAM = "application/octet-stream";
    public const string CONTENT_TYPE = "Content-Type";
    public const string COOKIE = "Cookie";
    public const string X_VRQ_SESSION = "X-VRQ-SESSION";
    public const string X_VRQ_SESSION_NAME = "X-VRQ-SESSION-NAME";
    public const string X_VRQ_RESPONSE = "X-VRQ-RESPONSE";
    public const string X_VRQ_REQUEST_ID = "X-VRQ-REQUEST-ID";
    public const string X_VRQ_NO_ENCRYPT = "X-VRQ-NO-ENCRYPT";
    public const string X_VRQ_DEVICE = "X-VRQ-DEVICE";
    public const string ENGINE_VERSION = "X-VRQ-ENGINE-VERSION";
    public const string X_VRQ_APP_VERSION = "X-VRQ-APP-VERSION";
    public const string X_VRQ_ASSET_VERSION = "X-VRQ-ASSET-VERSION";
    public const string X_VRQ_RAW_VERSION = "X-VRQ-RAW-VERSION";
    public const string X_VRQ_MASTER_VERSION = "X-VRQ-MASTER-VERSION";

    /// <summary>The session cookie's name.</summary>
    public const string VRQ_SESSION = "vrq_session";

    public const string VRQ_DEVICE_EDITOR = "editor";
    public const string VRQ_DEVICE_WEBGL = "webgl";
    public const string VRQ_DEVICE_ANDROID = "android";
    public const string VRQ_DEVICE_IOS = "ios";
}

/// <summary>How a packed body is packed, from the code in its <see cref="ApiDefine.X_VRQ_RESPONSE"/> header.</summary>
/// <remarks>
/// The tens digit says compressed JSON (1), compressed (2), JSON (3) or neither (4); the units digit names the cipher,
/// of which the client knows the second.
/// </remarks>
public readonly record struct ResponseMetaData(int Kind)
{
    public const int CompressedJsonRijndael256 = 11, CompressedJsonAes = 12;
    public const int CompressedPlainRijndael256 = 21, CompressedPlainJsonAes = 22;
    public const int NoncompressedJsonRijndael256 = 31, NoncompressedJsonAes = 32;
    public const int NoncompressedPlainRijndael256 = 41, NoncompressedPlainJsonAes = 42;

    public bool IsCompressed => Kind is 11 or 12 or 21 or 22;
    public bool IsJson => Kind is 11 or 12 or 31 or 32;
    public bool IsAesEncrypted => Kind is 12 or 22 or 32 or 42;
}

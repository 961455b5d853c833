using static Clubroom.Protocol.Api.RequestParameterBase;

namespace Clubroom.Client.Net;

/// <summary>A call as the viewer of calls lists it.</summary>
public sealed class ApiViewData
{
    public enum ApiResponseType
    {
        Success = 0,
        Error = 1,
        HttpError = 2,
    }

    // Which of its sections are unfolded.
    public bool IsRequestOpen = true, IsResponseOpen = true, IsStackTracOpen = true, IsRequestHeaderOpen, IsResponseHeadersOpen;

    public MethodType MethodType;
    public string RequestPath = "", RequestFullPath = "";
    public DateTime RequestDateTime;

    /// <summary>Seconds until the answer came; negative while it is under way.</summary>
    public float RequestTime = -1;

    public ApiResponseType ResponseType;
    public int StatusCode;
    public string RequestText = "", RequestHeaders = "", ResponseText = "", ResponseHeaders = "";

    // Who called.
    public string ClassName = "", MethodName = "", FilePath = "";
    public int FileLineNumber;
}

/// <summary>How calls look.</summary>
public static class ApiStyleUtils
{
    public static string GetApiColor(MethodType method) => method switch
    {
        MethodType.Get => "#1087ff",
        MethodType.Post => "#00ff88",
        MethodType.Put => "#ff8d00",
        MethodType.Delete => "#fb0000",
        _ => "#00000000",
    };
}

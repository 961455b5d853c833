using Clubroom.Protocol.Api;

namespace Clubroom.Server.Calls;

/// <summary>Ends a call with an error that the client is told of. What the call had changed by then is undone.</summary>
internal sealed class Refusal(ApiErrorModel error) : Exception(error.message)
{
    /// <summary>An error that reaches the screen that called, which knows its code.</summary>
    public Refusal(ulong code, string message)
        : this(new ApiErrorModel { status = ApiStatus.Error, severity = ApiErrorModel.Warning, code = code, message = message })
    {
    }

    public ApiErrorModel Error => error;

    /// <summary>Turns away what no client of the game would send. Nothing has failed here: the log needs no trace.</summary>
    public static Refusal Unreadable(string message) => new(RvbExceptionCode.ApiException, message);

    /// <summary>An error that no screen can answer: the player begins anew.</summary>
    public static Refusal Final(ulong code, string message) =>
        new(new ApiErrorModel { status = ApiStatus.Error, severity = "ERROR", code = code, message = message });

    /// <summary>Turns a call away before it has begun.</summary>
    public static Refusal AtTheDoor(string status, string message) => new(new ApiErrorModel { status = status, message = message });
}

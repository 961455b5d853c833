using System.Diagnostics;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Net;

/// <summary>Where an error comes from, for those who have to mend it.</summary>
public sealed record RvbDebugModel(string Message = "", string EndPoint = "", string StackTrace = "")
{
    public string PrettyString => $"Message : {Message}\nEndPoint : {EndPoint}\nStackTrace : {StackTrace}";

    public static implicit operator RvbDebugModel(ErrorDebug debug) => new(debug.input_message, debug.endpoint, debug.trace);
}

/// <summary>An error on its way to the player.</summary>
/// <param name="ApiError">What the server said; none if the client itself failed.</param>
public sealed record RvbExceptionModel(ulong Code, string Label, ApiErrorModel? ApiError = null, RvbDebugModel? ClientDebug = null)
{
    public bool IsBackEnd => ApiError is not null;

    public RvbDebugModel ErrorDebug => ApiError?.debug ?? ClientDebug ?? new RvbDebugModel();
}

/// <summary>What the client says where the server said nothing.</summary>
public static class RvbExceptionMessage
{
    public static string CRITICAL_MESSAGE => Constant.CRITICAL_MESSAGE;
    public static string API_ERROR_MESSAGE => Constant.API_ERROR_MESSAGE;
    public static string ASSET_LOAD_ERROR_MESSAGE => Constant.ASSET_LOAD_ERROR_MESSAGE;
    public static string TIMEOUT_ERROR_MESSAGE => Constant.TIMEOUT_ERROR_MESSAGE;
    public static string PAYMENT_ERROR_MESSAGE => Constant.PAYMENT_ERROR_MESSAGE;
    public static string NETWORK_ERROR_MESSAGE => Constant.NETWORK_ERROR_MESSAGE;
}

/// <summary>Brings errors that no screen handles to the one place that shows them.</summary>
public static class RvbExceptionManager
{
    private static Action<RvbExceptionModel>? _receiver;
    private static RvbExceptionModel? _early;
    private static bool _isReceiving;
    private static int _mainThread;

    /// <summary>Takes errors over from now on, and the first of those before it.</summary>
    public static void SetUpReceiver(Action<RvbExceptionModel> receiver)
    {
        if (_receiver is not null)
            return;
        _receiver = receiver;
        _mainThread = Environment.CurrentManagedThreadId;
        Log.Written += OnLog;
        if (_early is { } early)
            Receive(early);
    }

    /// <param name="error">The server's error, whose own code and message count if it has them.</param>
    /// <param name="handler">Handles the error in place of the one receiver.</param>
    public static void ThrowException(ulong code, string message, ApiErrorModel? error, Action<RvbExceptionModel>? handler = null) => (handler ?? Receive)(new(
        error is { code: > 0 } ? error.code : code,
        error is { message.Length: > 0 } ? error.message : message,
        error));

    public static void ThrowException(ulong code, string message, RvbDebugModel debug, Action<RvbExceptionModel>? handler = null) =>
        (handler ?? Receive)(new(code, message, ClientDebug: debug));

    /// <summary>Passes on an error that a screen was asked about and has no answer to.</summary>
    public static void ThrowException(RvbExceptionModel model) => Receive(model);

    /// <summary>Names whoever called the method that asks.</summary>
    public static RvbDebugModel CreateDebugModel(string message, string? stackTrace = null)
    {
        var caller = new StackFrame(2).GetMethod();
        return new(message, $"{caller?.DeclaringType?.FullName}@{caller?.Name}", stackTrace ?? new StackTrace(1).ToString());
    }

    private static void Receive(RvbExceptionModel model)
    {
        if (_receiver is null)
        {
            _early ??= model;
            return;
        }
        if (_isReceiving)
        {
            Log.Warning($"An error inside the display of another one: {model.Code} {model.Label}");
            return;
        }
        _isReceiving = true;
        try
        {
            _receiver(model);
        }
        finally
        {
            _isReceiving = false;
        }
    }

    /// <summary>An exception in the log is one that nobody handled. Those of other threads belong to the local server.</summary>
    private static void OnLog(LogLevel level, string text, Exception? exception)
    {
        if (exception is null || Environment.CurrentManagedThreadId != _mainThread)
            return;
        var code = SafeFile.IsDiskFull(exception) ? RvbExceptionCode.InsufficientStorageException
            : SafeFile.IsOutOfReach(exception) ? RvbExceptionCode.DataFolderException
            : RvbExceptionCode.ClientException;
        ThrowException(code, RvbExceptionMessage.CRITICAL_MESSAGE, new RvbDebugModel(text, "", exception.ToString()));
    }
}

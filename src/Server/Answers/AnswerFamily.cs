using System.Text.Json;
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;

namespace Clubroom.Server.Answers;

/// <summary>The rules by which one family of screens is answered. Every family is found by itself; nothing lists them.</summary>
/// <remarks>
/// A rule reads and changes <see cref="Call.Player"/> as it likes: a finished call is stored whole, a refused one leaves no
/// trace.
/// </remarks>
internal abstract class AnswerFamily
{
    public delegate object? Rule(Call call, byte[] body);

    public Dictionary<Type, Rule> Rules { get; } = [];

    /// <summary>The requests that are answered without a login.</summary>
    public HashSet<Type> OpenToStrangers { get; } = [];

    protected void On<TContents>(IRequest<ResponseSchema<TContents>> request, Func<Call, TContents> rule) =>
        Rules.Add(request.GetType(), (call, _) => rule(call));

    protected void On<TBody, TContents>(
        IRequest<TBody, ResponseSchema<TContents>> request, Func<Call, TBody, TContents> rule) where TBody : new() =>
        Rules.Add(request.GetType(), (call, body) => rule(call, Read<TBody>(body)));

    protected void On(IRequest<ResponseSchema<Empty>> request, Action<Call> rule) =>
        On(request, call => { rule(call); return new Empty(); });

    protected void On<TBody>(IRequest<TBody, ResponseSchema<Empty>> request, Action<Call, TBody> rule) where TBody : new() =>
        On(request, (call, body) => { rule(call, body); return new Empty(); });

    protected void Open(params IEnumerable<RequestParameterBase> requests) =>
        OpenToStrangers.UnionWith(requests.Select(request => request.GetType()));

    /// <summary>Turns calls away that nobody here can serve: an empty answer would look like a success.</summary>
    protected void Refuse(string reason, params IEnumerable<RequestParameterBase> requests)
    {
        foreach (var request in requests)
            Rules.Add(request.GetType(), (_, _) => throw new Refusal(RvbExceptionCode.ApiException, reason));
    }

    /// <summary>No body and an empty one mean the same.</summary>
    private static TBody Read<TBody>(byte[] body) where TBody : new()
    {
        if (body.Length == 0)
            return new();
        try
        {
            return HasNullInList(body) ? throw new JsonException("A list has a gap.") : ApiJson.Read<TBody>(body) ?? new();
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException)
        {
            throw Refusal.Unreadable(error.Message);
        }
    }

    /// <summary>Rules rely on every entry of a list.</summary>
    private static bool HasNullInList(byte[] body)
    {
        var reader = new Utf8JsonReader(body);
        for (var around = new Stack<bool>(); reader.Read();)
        {
            if (reader.TokenType is JsonTokenType.StartArray or JsonTokenType.StartObject)
                around.Push(reader.TokenType == JsonTokenType.StartArray);
            else if (reader.TokenType is JsonTokenType.EndArray or JsonTokenType.EndObject)
                around.Pop();
            else if (reader.TokenType == JsonTokenType.Null && around.TryPeek(out var isList) && isList)
                return true;
        }
        return false;
    }
}

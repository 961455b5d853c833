using System.Collections.Frozen;
using Clubroom.Protocol.Api;
using MethodType = Clubroom.Protocol.Api.RequestParameterBase.MethodType;

namespace Clubroom.Server.Calls;

/// <summary>One method and path of the API, found in its request record.</summary>
internal sealed record Endpoint(Type Request, Route Route, Type Contents)
{
    private readonly string[] _parts = Route.Path.Split('/');

    public static FrozenDictionary<Type, Endpoint> All { get; } = typeof(RequestParameterBase).Assembly.GetExportedTypes()
        .Where(type => type is { IsSealed: true } && type.IsSubclassOf(typeof(RequestParameterBase)))
        .Select(type => Of((RequestParameterBase)Activator.CreateInstance(type)!))
        .ToFrozenDictionary(endpoint => endpoint.Request);

    private static readonly FrozenDictionary<Route, Endpoint> Literals = All.Values
        .Where(endpoint => !endpoint.HasPlaceholders)
        .GroupBy(endpoint => endpoint.Route)
        .ToFrozenDictionary(same => same.Key, same => same.First());

    private static readonly Endpoint[] Patterns = [.. All.Values.Where(endpoint => endpoint.HasPlaceholders)];

    private bool HasPlaceholders => Route.Path.Contains('{');

    /// <summary>Paths without placeholders come first, so that "friend/search" is never taken for a player's id.</summary>
    public static Endpoint? Find(string httpMethod, string path) =>
        !Enum.TryParse<MethodType>(httpMethod, ignoreCase: true, out var method) ? null
        : Literals.GetValueOrDefault(new(method, path))
        ?? Patterns.FirstOrDefault(endpoint => endpoint.Route.Method == method && endpoint.Matches(path.Split('/')));

    /// <summary>What a path has in place of the placeholders, in their order.</summary>
    public string[] ReadPath(string path) => [.. path.Split('/').Where((_, i) => _parts[i].StartsWith('{'))];

    private bool Matches(string[] path) =>
        path.Length == _parts.Length && path.Zip(_parts).All(p => p.Second.StartsWith('{') || p.First == p.Second);

    private static Endpoint Of(RequestParameterBase request) => new(
        request.GetType(),
        new(request.RequestType, request.Pattern.Split('?')[0]),
        request.ResponseType.GetField(nameof(ResponseSchema<>.contents))?.FieldType ?? typeof(Empty));
}

/// <summary>What a call is told by. Two requests may share a route: the second login says less of its device.</summary>
internal readonly record struct Route(MethodType Method, string Path);

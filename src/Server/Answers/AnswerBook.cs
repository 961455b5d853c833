/*
 * Gathers the rules of every AnswerFamily subclass into one table by route when constructed, then
 * answers each call from it.
 */
using System.Collections.Frozen;
using Clubroom.Engine.Objects;
using Clubroom.Server.Calls;

namespace Clubroom.Server.Answers;

/// <summary>The rules of all families. A call that none of them knows gets an empty record of its type.</summary>
internal sealed class AnswerBook
{
    private readonly FrozenDictionary<Route, AnswerFamily.Rule> _rules;
    private readonly FrozenSet<Route> _openToStrangers;

    public AnswerBook()
    {
        // Reflection creates the families, so each needs a public constructor without parameters
        // and must not be abstract.
        var families = typeof(AnswerFamily).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(AnswerFamily)))
            .Select(type => (AnswerFamily)Activator.CreateInstance(type)!)
            .ToArray();
        // Families register by request type, but calls arrive with an endpoint, so the keys are
        // turned into routes.
        _rules = families.SelectMany(family => family.Rules).ToFrozenDictionary(rule => Endpoint.All[rule.Key].Route, rule => rule.Value);
        _openToStrangers = families.SelectMany(family => family.OpenToStrangers).Select(request => Endpoint.All[request].Route).ToFrozenSet();
    }

    public bool IsOpenToStrangers(Endpoint endpoint) => _openToStrangers.Contains(endpoint.Route);

    public object? Answer(Endpoint endpoint, Call call, byte[] body)
    {
        if (_rules.TryGetValue(endpoint.Route, out var rule))
            return rule(call, body);
        // A missing rule is logged, not refused: the caller still gets a record.
        Log.Info($"No rule answers {endpoint.Route.Method} {endpoint.Route.Path}.");
        return EmptyRecord.Create(endpoint.Contents, call);
    }
}

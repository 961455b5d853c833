using System.Reflection;
using System.Text.RegularExpressions;

namespace RvAppBase;

/// <summary>A component that names a plain class to work for its object.</summary>
public abstract class ScriptMono : Component
{
    public string ScriptName = "";

    public Type? ScriptType => ScriptTypes.Find(ScriptName);
}

/// <summary>The controllers, views and view models that layouts may name: nothing else is ever created by name.</summary>
public static partial class ScriptTypes
{
    private static readonly Dictionary<string, Type> Known = [];

    /// <summary>Classes of other namespaces that share their plain name with a known one.</summary>
    private static readonly Dictionary<string, Type> Namesakes = [];

    static ScriptTypes() => Add(typeof(ScriptTypes).Assembly);

    public static void Add(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes().Where(IsScript))
        {
            Known[type.FullName!] = type;
            if (!Known.TryAdd(type.Name, type) && Known[type.Name] != type)
                Namesakes[type.Name] = type;
        }
    }

    /// <summary>
    /// A type by its plain or full name; closed generics are written "ListViewModel`1[PresentPanelViewModel]", open ones
    /// by their name alone.
    /// </summary>
    /// <exception cref="InvalidOperationException">Two classes have this plain name.</exception>
    public static Type? Find(string? name)
    {
        if (name is null || name.IndexOf('`') <= 0)
            return name is null ? null : Look(name) ?? Look(name + "`1");
        var parts = name.Split('`', 2);
        if (Arguments().Match(parts[1]) is not { Success: true } match)
            throw new FormatException($"generic parse error {name}");
        var arguments = match.Groups[2].Value.Split(',', StringSplitOptions.TrimEntries).Select(Find).ToArray();
        return arguments.Any(a => a is null) ? null : Look($"{parts[0]}`{match.Groups[1].Value}")?.MakeGenericType(arguments!);
    }

    private static Type? Look(string name) => Namesakes.TryGetValue(name, out var other)
        ? throw new InvalidOperationException($"'{name}' may be {Known[name]} or {other}: give one another name.")
        : Known.GetValueOrDefault(name);

    private static bool IsScript(Type type) =>
        type is { IsAbstract: false }
        && (type.IsSubclassOf(typeof(ControllerInterface)) || type.IsAssignableTo(typeof(ViewBase)) || type.IsSubclassOf(typeof(ViewModelBase)));

    [GeneratedRegex(@"^([0-9]+)\[(.*)\]$")]
    private static partial Regex Arguments();
}

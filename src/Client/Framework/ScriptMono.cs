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

    static ScriptTypes() => Add(typeof(ScriptTypes).Assembly);

    public static void Add(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes().Where(IsScript))
        {
            Known[type.Name] = type;
            Known[type.FullName!] = type;
        }
    }

    /// <summary>
    /// A type by its plain or full name; closed generics are written "ListViewModel`1[PresentPanelViewModel]", open ones
    /// by their name alone.
    /// </summary>
    public static Type? Find(string? name)
    {
        if (name is null || name.IndexOf('`') <= 0)
            return name is null ? null : Known.GetValueOrDefault(name) ?? Known.GetValueOrDefault(name + "`1");
        var parts = name.Split('`', 2);
        if (Arguments().Match(parts[1]) is not { Success: true } match)
            throw new FormatException($"generic parse error {name}");
        var arguments = match.Groups[2].Value.Split(',', StringSplitOptions.TrimEntries).Select(Find).ToArray();
        return arguments.Any(a => a is null) ? null : Known.GetValueOrDefault($"{parts[0]}`{match.Groups[1].Value}")?.MakeGenericType(arguments!);
    }

    private static bool IsScript(Type type) =>
        type is { IsAbstract: false }
        && (type.IsSubclassOf(typeof(ControllerInterface)) || type.IsAssignableTo(typeof(ViewBase)) || type.IsSubclassOf(typeof(ViewModelBase)));

    [GeneratedRegex(@"^([0-9]+)\[(.*)\]$")]
    private static partial Regex Arguments();
}

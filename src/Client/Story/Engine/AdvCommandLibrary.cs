using System.Reflection;

namespace RvAppBase.Adv;

/// <summary>Makes commands by the words that scripts call them by.</summary>
public static class AdvCommandLibrary
{
    private static Dictionary<string, Type>? _Singleton;

    /// <summary>The class for each word. A game's own class takes the place of the framework's.</summary>
    public static IReadOnlyDictionary<string, Type> Library => _Singleton ??= Build();

    public static void ClearLibrary() => _Singleton = null;

    /// <returns>None if the values don't suit the command: the line is left out then.</returns>
    public static AdvCommandBase? CreateCommand(string commandName, params object[] args)
    {
        if (!Library.TryGetValue(commandName, out var type))
            throw new InvalidDataException($"<color=red>[ADV] 指定されたコマンドが見つかりませんでした ---> {commandName}</color>");
        try
        {
            return (AdvCommandBase?)Activator.CreateInstance(type, Pack(type, args));
        }
        catch (Exception error) when (error is MissingMethodException or TargetInvocationException or InvalidCastException)
        {
            var values = args.Length > 0 ? $"({string.Join(", ", args.Select(value => $"{value} ({value.GetType().Name})"))})" : "";
            Log.Warning($"<color=yellow>ADV: コマンドの引数が間違っています ---> {commandName}{values}</color>\n{error.InnerException ?? error}");
            return null;
        }
    }

    /// <summary>Gathers the last values for a command that takes any number of them.</summary>
    private static object[] Pack(Type type, object[] args)
    {
        var parameters = type.GetConstructors()[0].GetParameters();
        if (parameters.Length == 0 || parameters[^1].ParameterType != typeof(int[]) || args.Length < parameters.Length - 1)
            return args;
        var single = parameters.Length - 1;
        return [.. args[..single], args[single..].Cast<int>().ToArray()];
    }

    private static Dictionary<string, Type> Build()
    {
        var library = new Dictionary<string, Type>();
        foreach (var type in typeof(AdvCommandBase).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(AdvCommandBase)) && !type.IsAbstract))
        {
            var phrase = type.GetCustomAttribute<AdvCommandAttribute>()?.Phrase ?? type.FullName!;
            if (!library.TryGetValue(phrase, out var stored) || type.IsSubclassOf(stored) || IsFramework(stored))
                library[phrase] = type;
            else if (!stored.IsSubclassOf(type) && !IsFramework(type))
                Log.Warning($"<color=yellow>[ADV] コマンドのフレーズが重複しています！ --> {phrase}</color>\n{stored} & {type}");
        }
        return library;
    }

    private static bool IsFramework(Type type) => type.Namespace == typeof(AdvCommandBase).Namespace;
}

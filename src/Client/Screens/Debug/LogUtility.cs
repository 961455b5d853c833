/*
 * Turns any object into indented text by walking through its fields with reflection, calling
 * itself for nested values and list elements.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text;

namespace Clubroom.Client.Screens.Debug;

/// <summary>Writes out everything that a record holds.</summary>
public static class LogUtility
{
    public static string GetField(object? value, int depth = 0)
    {
        if (value is null)
            return "null";
        var type = value.GetType();
        // Numbers, strings, dates and enums end the recursion. Arrays such as int[] also belong to
        // the System namespace and must be let through to be listed.
        if (type.IsEnum || type.Namespace == nameof(System) && value is not Array)
            return Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
        // Elements keep the depth of their list, while fields go one deeper. Fields declared by a
        // base class are left out.
        var parts = value is IEnumerable list
            ? list.Cast<object?>().Select((element, i) => $"{i}: {GetField(element, depth)}").ToArray()
            : Array.ConvertAll(type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly),
                field => $"{NameOf(field)} = {GetField(field.GetValue(value), depth + 1)}");
        if (parts.Length == 0 && value is not IEnumerable)
            return $"(Class {type.Name} that do not have fields)";
        var text = new StringBuilder($"({type.Name.Split('`')[0]})");
        foreach (var part in parts)
            text.Append('\n').Append(' ', depth * 4).Append(part);
        return text.ToString();
    }

    /// <summary>What stands behind a property is called as the property is.</summary>
    private static string NameOf(FieldInfo field) => field.Name is ['<', .. var name] ? name[..name.IndexOf('>')] : field.Name;
}

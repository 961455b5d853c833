/*
 * Builds typed objects from JSON by reflection. Read goes by the wanted type first and by the kind
 * of JSON second; JSON objects pass through ReadRecord to Fill, which calls Read again for each
 * member, so nesting is followed by recursion. Texts become assets through the given lookup or go
 * to the type's own Parse method. Unknown members and missing assets end in a FormatException.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Animation;

/// <summary>
/// Makes values and records out of JSON. A record's members go by their names, whatever the case; those of records
/// inside it may stand beside them. Assets are named by path.
/// </summary>
internal sealed class JsonValues(Func<string, Type, object?> assets)
{
    private static readonly JsonDocumentOptions Options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public static JsonElement Parse(ReadOnlyMemory<byte> json)
    {
        // The clone outlives the document, whose elements can't be read once it is disposed.
        using var document = JsonDocument.Parse(json, Options);
        return document.RootElement.Clone();
    }

    /// <summary>Reads keys such as [0.3, 1], [0.3, 1, "ease-out"] or, with the slopes on both sides, [0.3, 1, 0, 2].</summary>
    public static Curve ReadCurve(JsonElement keys)
    {
        if (keys.ValueKind == JsonValueKind.Number)
            return Curve.Constant(keys.GetSingle());
        // One key of another length sends them all to the builder, where a third value must be the
        // name of an ease. An empty list passes this test too and makes a curve without keys.
        if (keys.EnumerateArray().All(key => key.GetArrayLength() == 4))
            return new([.. keys.EnumerateArray().Select(key => new CurveKey(key[0].GetSingle(), key[1].GetSingle(), key[2].GetSingle(), key[3].GetSingle()))]);
        var curve = new CurveBuilder();
        foreach (var key in keys.EnumerateArray())
            curve.Add(key[0].GetSingle(), key[1].GetSingle(), ReadEase(key));
        return curve.Build();
    }

    /// <summary>How a curve goes on from a key.</summary>
    public static Ease ReadEase(JsonElement key) => key.GetArrayLength() > 2 ? Eases.Parse(key[2].GetString()!) : Ease.Linear;

    public T Read<T>(JsonElement json) => (T)Read(json, typeof(T))!;

    /// <summary>Fills the members of a record, except those that have been read already.</summary>
    public void Fill(object record, JsonElement json, params string[] except)
    {
        foreach (var value in json.EnumerateObject())
        {
            if (except.Contains(value.Name))
                continue;
            if (Find(record, value.Name, depth: 3) is not var (owner, member))
                throw new FormatException($"{record.GetType().Name} has no member '{value.Name}'.");
            if (member is FieldInfo field)
                field.SetValue(owner, Read(value.Value, field.FieldType));
            else
                ((PropertyInfo)member).SetValue(owner, Read(value.Value, ((PropertyInfo)member).PropertyType));
        }
    }

    private static (object Owner, MemberInfo Member)? Find(object record, string name, int depth)
    {
        if (ClipTarget.FindMember(record.GetType(), name) is { } member)
            return (record, member);
        if (depth == 0)
            return null;
        // The record's own members come first, then its public fields are searched, at most three
        // levels down, which also ends cycles. Engine objects are left out, so a name doesn't
        // reach into an asset. An inner record that is still null is passed over.
        return record.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
            .Where(field => field.FieldType is { IsClass: true, IsArray: false } && !field.FieldType.IsAssignableTo(typeof(EngineObject)))
            .Select(field => field.GetValue(record))
            .Select(inner => inner is null or string or IEnumerable ? null : Find(inner, name, depth - 1))
            .FirstOrDefault(found => found is not null);
    }

    private object? Read(JsonElement json, Type type)
    {
        // A boxed value fits its nullable type as well, so the inner type is enough.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (json.ValueKind == JsonValueKind.Null)
            return null;
        if (type == typeof(Curve))
            return ReadCurve(json);
        if (type == typeof(string) || type.IsPrimitive)
            return json.Deserialize(type);
        if (type.IsEnum)
            return json.ValueKind == JsonValueKind.Number ? Enum.ToObject(type, json.GetInt32()) : Enum.Parse(type, json.GetString()!, ignoreCase: true);
        if (ItemType(type) is { } item)
            return ReadList(json, item);
        // An array for a type that is no list holds constructor arguments, all floats: [1, 2] for
        // a Vector2 calls new Vector2(1, 2). A bare number goes to Parse as it was written.
        return json.ValueKind switch
        {
            JsonValueKind.String => ReadText(json.GetString()!, type),
            JsonValueKind.Array => Activator.CreateInstance(type, [.. json.EnumerateArray().Select(number => (object)number.GetSingle())]),
            JsonValueKind.Number => ReadText(json.GetRawText(), type),
            _ => ReadRecord(json, type),
        };
    }

    private object ReadRecord(JsonElement json, Type type)
    {
        // Without a public parameterless constructor the object starts as zeros and no initializer
        // runs. A struct stays boxed here, so what Fill sets is kept.
        var record = type.GetConstructor([]) is { } create ? create.Invoke(null) : RuntimeHelpers.GetUninitializedObject(type);
        Fill(record, json);
        return record;
    }

    /// <summary>One value in place of a list is a list of one.</summary>
    private Array ReadList(JsonElement json, Type item)
    {
        JsonElement[] values = json.ValueKind == JsonValueKind.Array ? [.. json.EnumerateArray()] : [json];
        var list = Array.CreateInstance(item, values.Length);
        for (var i = 0; i < values.Length; i++)
            list.SetValue(Read(values[i], item), i);
        return list;
    }

    /// <summary>
    /// Gradient, for example, is read by its static Parse. Exceptions from there come through
    /// unwrapped; a type without such a method gives null and so the FormatException.
    /// </summary>
    private object ReadText(string text, Type type) => type.IsAssignableTo(typeof(EngineObject))
        ? assets(text, type) ?? throw new FormatException($"There is no {type.Name} '{text}'.")
        : type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)])?.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [text], null)
            ?? throw new FormatException($"'{text}' is no {type.Name}.");

    /// <summary>
    /// ReadList makes an array whatever the collection, so the member's type must accept one:
    /// IReadOnlyList&lt;float&gt; does, List&lt;float&gt; doesn't.
    /// </summary>
    private static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.IsAssignableTo(typeof(IEnumerable)) ? type.GetGenericArguments()[0]
        : null;
}

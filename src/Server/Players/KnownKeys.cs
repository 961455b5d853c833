using System.Text.Json;
using System.Text.Json.Serialization;

namespace Clubroom.Server.Players;

/// <summary>
/// Reads what a player's file keeps by the names of an enum, and passes over names that the game no longer has: a file
/// with one of them is no damaged file.
/// </summary>
internal sealed class KnownKeys<TKey, TValue> : JsonConverter<Dictionary<TKey, TValue>> where TKey : struct, Enum
{
    public override Dictionary<TKey, TValue> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        var known = new Dictionary<TKey, TValue>();
        foreach (var (name, value) in JsonSerializer.Deserialize<Dictionary<string, TValue>>(ref reader, options) ?? [])
        {
            if (Enum.TryParse<TKey>(name, out var key))
                known[key] = value;
        }
        return known;
    }

    public override void Write(Utf8JsonWriter writer, Dictionary<TKey, TValue> counts, JsonSerializerOptions options) => JsonSerializer.Serialize(writer, counts, options);
}

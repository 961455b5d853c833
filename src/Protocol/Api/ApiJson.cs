/*
 * Serialises API records through one shared set of options, which Write and both Read methods use
 * and BoardLayout copies for its own text. For each listed type a Lenient converter hands the
 * reader to a small function, such as Number, Flag or Text, that accepts several JSON forms of the
 * same value. KeepDefaults works beside them on reference-type members, so that initialisers such
 * as empty arrays survive a null.
 */
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Clubroom.Protocol.Api;

/// <summary>
/// Reads and writes the API's records: public fields by their exact names, forgiving about how a peer writes
/// numbers, flags and texts. A null never replaces a member's default.
/// </summary>
public static class ApiJson
{
    public const string DateFormat = "yyyy-MM-dd HH:mm:ss";

    /// <summary>
    /// Float and double have no converter here, so they must arrive as plain JSON numbers. An
    /// unknown member name is ignored without an error.
    /// </summary>
    public static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepDefaults } },
        Converters =
        {
            new Lenient<int>((ref r) => (int)Number(ref r), (w, value) => w.WriteNumberValue(value)),
            new Lenient<long>((ref r) => Number(ref r), (w, value) => w.WriteNumberValue(value)),
            new Lenient<ulong>((ref r) => Unsigned(ref r), (w, value) => w.WriteNumberValue(value)),
            new Lenient<bool>((ref r) => Flag(ref r), (w, value) => w.WriteBooleanValue(value)),
            new Lenient<string>((ref r) => Text(ref r), (w, value) => w.WriteStringValue(value)),
            new Lenient<DateTime>((ref r) => Date(Text(ref r)), (w, value) => w.WriteStringValue(Date(value))),
            new Lenient<Empty>(Skip, (w, _) => { w.WriteStartObject(); w.WriteEndObject(); }),
        },
    };

    /// <summary>
    /// The runtime type decides what is written, so inherited fields go out too. Null members are
    /// left out, but zeros, false and empty arrays are sent.
    /// </summary>
    public static byte[] Write(object record) => JsonSerializer.SerializeToUtf8Bytes(record, record.GetType(), Options);

    public static object? Read(ReadOnlySpan<byte> json, Type type) => JsonSerializer.Deserialize(json, type, Options);

    public static T? Read<T>(ReadOnlySpan<byte> json) => JsonSerializer.Deserialize<T>(json, Options);

    /// <summary>A date as the API writes it; no date is an empty text.</summary>
    public static string Date(DateTime date) =>
        date == default ? "" : date.ToString(DateFormat, CultureInfo.InvariantCulture);

    /// <summary>
    /// A text that can't be parsed becomes the default date instead of an error.
    /// </summary>
    private static DateTime Date(string text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, out var date) ? date : default;

    private static void KeepDefaults(JsonTypeInfo type)
    {
        foreach (var member in type.Properties)
        {
            // Initialisers have run before members are set, so skipping the call leaves an array
            // at []. Value types need no wrapper: a null int has become 0 in its converter.
            if (member.Set is { } set && !member.PropertyType.IsValueType)
                member.Set = (record, value) => { if (value is not null) set(record, value); };
        }
    }

    private static long Number(ref Utf8JsonReader reader) => reader.TokenType switch
    {
        JsonTokenType.Number => reader.TryGetInt64(out var number) ? number : (long)reader.GetDouble(),
        JsonTokenType.True => 1,
        JsonTokenType.False or JsonTokenType.Null => 0,
        JsonTokenType.String => Number(reader.GetString()!),
        _ => throw new JsonException(),
    };

    /// <summary>
    /// Whole numbers are tried first because a double holds them exactly only up to 2^53. "12.7"
    /// fails as a long, parses as a double and is cut to 12.
    /// </summary>
    private static long Number(string text) =>
        text.Length == 0 ? 0
        : long.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number
        : double.TryParse(text, CultureInfo.InvariantCulture, out var real) ? (long)real
        : throw new JsonException($"\"{text}\" is no number");

    /// <summary>
    /// Values above long.MaxValue, such as 18446744073709551615, have to be caught before Number,
    /// which works in long.
    /// </summary>
    private static ulong Unsigned(ref Utf8JsonReader reader) =>
        reader.TokenType == JsonTokenType.Number && reader.TryGetUInt64(out var number) ? number
        : reader.TokenType == JsonTokenType.String && ulong.TryParse(reader.GetString(), CultureInfo.InvariantCulture, out number) ? number
        : (ulong)Number(ref reader);

    /// <summary>
    /// "True" is taken by bool.TryParse; "1" falls through to Number and is true, while "yes" ends
    /// in a JsonException.
    /// </summary>
    private static bool Flag(ref Utf8JsonReader reader) =>
        reader.TokenType == JsonTokenType.String && bool.TryParse(reader.GetString(), out var flag) ? flag
        : Number(ref reader) != 0;

    /// <summary>
    /// A number keeps its digits as sent, so 1.50 becomes "1.50".
    /// </summary>
    private static string Text(ref Utf8JsonReader reader) => reader.TokenType switch
    {
        JsonTokenType.String => reader.GetString()!,
        JsonTokenType.Number => System.Text.Encoding.UTF8.GetString(reader.ValueSpan),
        JsonTokenType.True => "true",
        JsonTokenType.False => "false",
        JsonTokenType.Null => "",
        _ => throw new JsonException(),
    };

    private static Empty Skip(ref Utf8JsonReader reader)
    {
        // A converter must stop on the last token of its value. Skip moves there from the start of
        // an object or array and stays put on a single value.
        reader.Skip();
        return new();
    }

    /// <summary>
    /// Func can't pass the reader by ref, and a copy would not advance the serializer's own
    /// position.
    /// </summary>
    private delegate T Reading<T>(ref Utf8JsonReader reader);

    private sealed class Lenient<T>(Reading<T> read, Action<Utf8JsonWriter, T> write) : JsonConverter<T>
    {
        /// <summary>
        /// Without this the serializer would settle a null string itself, and Text would not get to
        /// turn it into "".
        /// </summary>
        public override bool HandleNull => true;
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => read(ref reader);
        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => write(writer, value);
    }
}

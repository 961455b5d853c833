using System.Text;

namespace Clubroom.Protocol.Ciphers;

/// <summary>A text in PHP's serialized form, <c>s:5:"hello";</c>, where the number counts bytes.</summary>
internal static class SerializedText
{
    public static byte[] Write(string text) =>
        Encoding.UTF8.GetBytes($"s:{Encoding.UTF8.GetByteCount(text)}:\"{text}\";");

    /// <summary>Reads the first value and ignores what follows it.</summary>
    public static string Read(ReadOnlySpan<byte> data)
    {
        if (!data.StartsWith("s:"u8))
            throw new FormatException("The value is not a serialized text.");

        var rest = data[2..];
        var colon = rest.IndexOf((byte)':');
        if (colon < 0 || !int.TryParse(rest[..colon], out var length) || length < 0)
            throw new FormatException("The serialized text has no length.");

        var quoted = rest[(colon + 1)..];
        if (quoted.Length < length + 2 || quoted[0] != '"' || quoted[length + 1] != '"')
            throw new FormatException("The serialized text has another length than it says.");
        return Encoding.UTF8.GetString(quoted.Slice(1, length));
    }
}

using System.IO.Hashing;
using System.Text;
using System.Text.Json;

namespace Clubroom.Engine.Files;

/// <summary>What stood in a file can't be read any more.</summary>
public sealed class LostFileException(string message) : Exception(message);

/// <summary>
/// A file that can't be made again. It ends with a checksum, and the one before it stays beside it: whatever happens to
/// one of them, the other one is there.
/// </summary>
public static class SealedFile
{
    private const string Mark = "\n#";
    private const int SealLength = 18;

    public static void Write(string path, ReadOnlySpan<byte> content) => SafeFile.Write(path, Seal(content), keepsEarlier: true);

    /// <summary>Reads the latest of the two that is whole, and mends the other one with it.</summary>
    /// <param name="read">Throws, or gives nothing, if the content makes no sense.</param>
    /// <returns>Nothing if there is no file at all.</returns>
    /// <exception cref="LostFileException">Both are damaged. They are kept aside, and the next time there is no file.</exception>
    public static T? Read<T>(string path, Func<byte[], T?> read) where T : class
    {
        var files = new[] { path, SafeFile.EarlierOf(path) }.Where(File.Exists).Select(file => (Path: file, Bytes: SafeFile.Insist(() => File.ReadAllBytes(file)))).ToArray();
        if (files.Length == 0)
            return null;
        var found = Array.ConvertAll(files, file => Try(file.Bytes, read));
        var whole = Array.FindIndex(found, content => content is not null);
        for (var i = 0; i < files.Length; i++)
        {
            if (whole < 0)
                SafeFile.Move(files[i].Path, files[i].Path + ".damaged");
            else if (found[i] is null)
                SafeFile.Write(files[i].Path, files[whole].Bytes);
        }
        return whole >= 0 ? found[whole] : throw new LostFileException($"{path} is damaged, and so is the file before it. They are kept aside.");
    }

    /// <summary>Content with its checksum.</summary>
    public static byte[] Seal(ReadOnlySpan<byte> content) => [.. content, .. SealOf(content)];

    /// <summary>The content without its checksum; nothing if there is none or they don't fit.</summary>
    public static byte[]? Open(byte[] file)
    {
        if (!HasSeal(file))
            return null;
        var content = file[..^SealLength];
        return file.AsSpan(^SealLength..).SequenceEqual(SealOf(content)) ? content : null;
    }

    private static T? Try<T>(byte[] file, Func<byte[], T?> read) where T : class
    {
        try
        {
            // Files of earlier versions have no checksum.
            return (HasSeal(file) ? Open(file) : file) is { } content ? read(content) : null;
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidDataException)
        {
            // A file that was cut off before its checksum looks like one of an earlier version.
            return null;
        }
    }

    private static bool HasSeal(byte[] file) => file.Length >= SealLength && file.AsSpan(^SealLength..).StartsWith(Encoding.ASCII.GetBytes(Mark));

    private static byte[] SealOf(ReadOnlySpan<byte> content) => Encoding.ASCII.GetBytes($"{Mark}{XxHash64.HashToUInt64(content):x16}");
}

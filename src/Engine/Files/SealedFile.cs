using System.IO.Hashing;
using System.Text;
using System.Text.Json;

namespace Clubroom.Engine.Files;

/// <summary>What stands in a file can't be read.</summary>
public class LostFileException(string message) : Exception(message);

/// <summary>A file that nobody has damaged makes no sense to this version of the game. It stays for one that knows it.</summary>
public sealed class StrangeFileException(string message) : LostFileException(message);

/// <summary>
/// A file that can't be made again. It ends with a checksum, and the one before it stays beside it: whatever happens to
/// one of them, the other one is there.
/// </summary>
public static class SealedFile
{
    private const string Mark = "\n#";
    private const int SealLength = 18;

    public static void Write(string path, ReadOnlySpan<byte> content) => SafeFile.Write(path, Seal(content), keepsEarlier: true);

    /// <summary>Reads the latest of the two that makes sense, and puts it in the other one's place too, if that one doesn't.</summary>
    /// <param name="read">Throws, or gives nothing, if the content makes no sense.</param>
    /// <returns>Nothing if there is no file at all.</returns>
    /// <exception cref="StrangeFileException">Neither makes sense, though one of them isn't damaged. Both stay where they are.</exception>
    /// <exception cref="LostFileException">Both are damaged. They are kept aside, and the next time there is no file.</exception>
    public static T? Read<T>(string path, Func<byte[], T?> read) where T : class
    {
        var files = new[] { path, SafeFile.EarlierOf(path) }.Where(File.Exists).Select(file => Examine(file, read)).ToArray();
        if (files.Length == 0)
            return null;
        if (Array.Find(files, file => file.Content is not null) is { } known)
        {
            foreach (var other in files.Where(file => file.Content is null))
            {
                if (other.IsWhole)
                    SafeFile.Move(other.Path, $"{other.Path}.{Encoding.ASCII.GetString(other.Bytes[^(SealLength - Mark.Length)..])}");
                SafeFile.Write(other.Path, known.Bytes);
            }
            return known.Content;
        }
        if (Array.Exists(files, file => file.IsWhole))
            throw new StrangeFileException($"This version of the game can't make sense of {path}, which isn't damaged. It stays as it is.");
        foreach (var file in files)
            SafeFile.Move(file.Path, file.Path + ".damaged");
        throw new LostFileException($"{path} is damaged, and so is the file before it. They are kept aside.");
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

    private static Finding<T> Examine<T>(string path, Func<byte[], T?> read) where T : class
    {
        var bytes = SafeFile.Insist(() => File.ReadAllBytes(path));
        return new(path, bytes, Open(bytes) is not null, Try(bytes, read));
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

    /// <param name="IsWhole">It has a checksum, and that is right.</param>
    /// <param name="Content">None if it makes no sense.</param>
    private sealed record Finding<T>(string Path, byte[] Bytes, bool IsWhole, T? Content) where T : class;
}

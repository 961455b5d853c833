using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Ciphers;

namespace Clubroom.Client.Net;

/// <summary>
/// One file on the player's machine whose name, and if wanted content, nobody can read there. Values are read in the
/// order in which they were written.
/// </summary>
/// <remarks>
/// A written file takes the old one's place in <see cref="Close"/>. A store that is disposed without it, because
/// something failed on the way, leaves the old file as it was.
/// </remarks>
public sealed partial class SecureFileStore : IDisposable
{
    private bool _isEncrypted;
    private DataCipher _cipher = null!;
    private Stream? _stream;

    /// <summary>The file that gets what was written; none while reading or appending.</summary>
    private string? _target;

    private BinaryWriter? _writer;
    private BinaryReader? _reader;

    public enum OpenMode { Write = 2, Read = 3, Append = 6 }

    public bool HasMore => _stream is { } stream && stream.Position < stream.Length;

    private BinaryWriter Writer => _writer ?? throw new InvalidOperationException("No file is open for writing.");

    private BinaryReader Reader => _reader ?? throw new InvalidOperationException("No file is open for reading.");

    /// <summary>Whether there is such a file or, for a path that ends in a slash, such a folder.</summary>
    public static bool Exists(string path) => IsFolder(path) ? Directory.Exists(path) : File.Exists(DiskPath(path));

    /// <summary>Deletes a file or, for a path that ends in a slash, a folder and all in it, but only below the data folder.</summary>
    public static void Delete(string path)
    {
        if (!Exists(path))
            return;
        if (!IsFolder(path))
            File.Delete(DiskPath(path));
        else if (IsBelowDataFolder(path))
            Directory.Delete(path, recursive: true);
        else
            Log.Error($"{path} is no folder of the game's data; it stays.");
    }

    /// <summary>The name on disk: the same for the same name, and telling nothing of it but its ending.</summary>
    public static string HashFileName(string name, string salt)
    {
        var hash = Rfc2898DeriveBytes.Pbkdf2(name, Encoding.UTF8.GetBytes(salt), iterations: 32, HashAlgorithmName.SHA1, outputLength: 32);
        // Blockers of advertisements refuse files with "ad" in their names.
        var hidden = Advertisement().Replace(Convert.ToBase64String(hash).TrimEnd('='), "__");
        return hidden.Replace('+', '_').Replace('/', '_') + Path.GetExtension(name);
    }

    /// <summary>Where a file really lies.</summary>
    public static string DiskPath(string path) =>
        Path.Combine(Path.GetDirectoryName(path) ?? "", HashFileName(Path.GetFileName(path), Constant.FileNameSaltKey));

    /// <summary>Closes what is open and opens another file; false, with nothing open, if that fails.</summary>
    public bool Open(string path, OpenMode mode, bool isEncrypted)
    {
        Dispose();
        _isEncrypted = isEncrypted;
        try
        {
            _cipher = Constant.DefaultCipher;
            var file = DiskPath(path);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            _target = mode == OpenMode.Write ? file : null;
            _stream = mode switch
            {
                OpenMode.Write => new MemoryStream(),
                OpenMode.Append => SafeFile.Insist(() => new FileStream(file, FileMode.Append)),
                _ => SafeFile.Insist(() => File.OpenRead(file)),
            };
        }
        catch (Exception e) when (IsFileProblem(e))
        {
            Dispose();
            return false;
        }
        if (mode == OpenMode.Read)
            _reader = new(_stream);
        else
            _writer = new(_stream);
        return true;
    }

    /// <summary>Hands over to the system what has been appended so far: it lasts, even if the game dies.</summary>
    public void Flush() => _writer?.Flush();

    /// <summary>Ends the file; false if what was written could not be kept.</summary>
    public bool Close()
    {
        try
        {
            if (_target is not null)
                SafeFile.Write(_target, ((MemoryStream)_stream!).ToArray());
            else
                _stream?.Flush();
            return true;
        }
        catch (Exception e) when (IsFileProblem(e))
        {
            Log.Error($"A file could not be saved: {e.Message}", e);
            return false;
        }
        finally
        {
            Dispose();
        }
    }

    public void Dispose()
    {
        _stream?.Dispose();
        (_stream, _writer, _reader, _target) = (null, null, null, null);
    }

    public void WriteInt(int value)
    {
        if (_isEncrypted)
            Writer.Write(_cipher.EncryptInt(value));
        else
            Writer.Write(value);
    }

    public int ReadInt() => _isEncrypted ? _cipher.DecryptInt(Reader.ReadString()) : Reader.ReadInt32();

    public void WriteFloat(float value)
    {
        if (_isEncrypted)
            Writer.Write(_cipher.EncryptFloat(value));
        else
            Writer.Write(value);
    }

    public float ReadFloat() => _isEncrypted ? _cipher.DecryptFloat(Reader.ReadString()) : Reader.ReadSingle();

    public void WriteBool(bool value)
    {
        if (_isEncrypted)
            Writer.Write(_cipher.EncryptBool(value));
        else
            Writer.Write(value);
    }

    public bool ReadBool() => _isEncrypted ? _cipher.DecryptBool(Reader.ReadString()) : Reader.ReadBoolean();

    public void WriteString(string value) => Writer.Write(_isEncrypted ? _cipher.EncryptString(value) : value);

    public string ReadString() => _isEncrypted ? _cipher.DecryptString(Reader.ReadString()) : Reader.ReadString();

    public void WriteBytes(byte[] value)
    {
        var bytes = _isEncrypted ? _cipher.Encrypt(value)! : value;
        Writer.Write(bytes.Length);
        Writer.Write(bytes);
    }

    /// <summary>Bytes that were enciphered come with 1 to 16 zeros at their end.</summary>
    public byte[] ReadBytes()
    {
        var length = Reader.ReadInt32();
        if (length < 0 || length > _stream!.Length - _stream.Position)
            throw new EndOfStreamException("The file is shorter than it says.");
        var bytes = Reader.ReadBytes(length);
        return _isEncrypted ? _cipher.Decrypt(bytes) ?? throw new CryptographicException("The file was enciphered with another key.") : bytes;
    }

    public void WriteRawBytes(byte[] value) => Writer.Write(value);

    private static bool IsFolder(string path) => path.EndsWith('/');

    private static bool IsBelowDataFolder(string path) =>
        Path.GetRelativePath(AppFolders.Data, path) is var way && way != "." && !way.StartsWith("..", StringComparison.Ordinal) && !Path.IsPathRooted(way);

    private static bool IsFileProblem(Exception e) => e is IOException or UnauthorizedAccessException;

    [GeneratedRegex("ad", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Advertisement();
}

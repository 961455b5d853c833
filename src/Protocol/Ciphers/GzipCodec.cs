using System.IO.Compression;

namespace Clubroom.Protocol.Ciphers;

/// <summary>Packs whole bodies and table files as one gzip member.</summary>
public static class GzipCodec
{
    /// <summary><see cref="GZipStream"/> writes nothing at all for no data, which is no member.</summary>
    private static readonly byte[] EmptyMember = [0x1f, 0x8b, 8, 0, 0, 0, 0, 0, 0, 3, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    public static byte[] Compress(byte[] data)
    {
        if (data.Length == 0)
            return [.. EmptyMember];

        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal))
            gzip.Write(data);
        return packed.ToArray();
    }

    /// <summary>Bytes after the member are ignored: deciphered data ends in up to 16 zero bytes.</summary>
    /// <exception cref="InvalidDataException">This is no such member, or more than the limit comes out of it.</exception>
    public static byte[] Decompress(byte[] data, int limit = int.MaxValue)
    {
        using var gzip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
        using var plain = new MemoryStream();
        var part = new byte[81920];
        for (int read; (read = gzip.Read(part)) > 0;)
        {
            if (plain.Length + read > limit)
                throw new InvalidDataException($"More than {limit} bytes are packed here.");
            plain.Write(part, 0, read);
        }
        return plain.ToArray();
    }
}

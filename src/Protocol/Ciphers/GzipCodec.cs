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
    public static byte[] Decompress(byte[] data)
    {
        using var gzip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
        using var plain = new MemoryStream();
        gzip.CopyTo(plain);
        return plain.ToArray();
    }
}

using System.Security.Cryptography;
using Clubroom.Protocol.Ciphers;

namespace Clubroom.Protocol.Masters;

/// <summary>A master table as a server offers it for download.</summary>
/// <param name="Name">Its file name under the address of master data.</param>
/// <param name="Md5">Tells a client whether the table that it holds is still current.</param>
public sealed record MasterTableFile(string Name, string Md5, byte[] Content)
{
    /// <param name="table">What <see cref="MasterTable.Write(IReadOnlyCollection{object[]})"/> gives.</param>
    public static MasterTableFile Pack(string tableName, byte[] table, string appKey)
    {
        var md5 = Convert.ToHexStringLower(MD5.HashData(table));
        var content = new DataCipher(appKey).Encrypt(GzipCodec.Compress(table), randomise: false, keyBase: "")!;
        return new($"{DataCipher.HmacHex(tableName, appKey)}.{md5}", md5, content);
    }

    /// <summary>The table's bytes, or null when the content is damaged or was made with another key.</summary>
    public static byte[]? Unpack(byte[] content, string appKey) =>
        new DataCipher(appKey).Decrypt(content, keyBase: "") is { } packed ? GzipCodec.Decompress(packed) : null;
}

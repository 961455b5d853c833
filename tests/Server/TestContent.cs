using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;

namespace Clubroom.Server.Tests;

/// <summary>A content pack of a few rows that a test names.</summary>
internal sealed class TestContent(params object[] rows) : IContentPack, IMasterTables
{
    public MasterInfoItem[] MasterList { get; init; } = [];

    public IMasterTables TablesOn(DateOnly day) => this;

    public MasterInfoItem[] MasterListOn(DateOnly day) => MasterList;

    public byte[] Catalog => [4, 5, 6];

    public string RawInfo => "<info><raw></raw></info>";

    public T[] GetTable<T>() where T : class => [.. rows.OfType<T>()];

    /// <summary>What the pages say, by their paths.</summary>
    public Dictionary<string, string> Pages { get; } = [];

    public string VersionOfPage(string path) => Pages.GetValueOrDefault(path, "");

    public Stream? Open(string path) => path == "android/assets/ui/common.1" ? new MemoryStream([1, 2, 3]) : null;
}

using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;

namespace Clubroom.Server;

/// <summary>What the server delivers beside its answers.</summary>
public interface IContentPack
{
    /// <summary>The rows by which the server itself goes on a day of the game.</summary>
    IMasterTables TablesOn(DateOnly day);

    /// <summary>The tables that players need on that day.</summary>
    MasterInfoItem[] MasterListOn(DateOnly day);

    /// <summary>The bundle, without a filler byte, that lists the assets.</summary>
    byte[] Catalog { get; }

    /// <summary>The XML that lists the raw files.</summary>
    string RawInfo { get; }

    /// <summary>Another text as soon as a page says something else; nothing if there is no such page.</summary>
    string VersionOfPage(string path);

    /// <summary>A file of the asset host by its path, such as "android/assets/ui/common.12"; nothing if there is none.</summary>
    Stream? Open(string path);

    /// <summary>The text of a page; empty if there is no such page.</summary>
    string ReadPage(string path)
    {
        using var page = Open(path);
        if (page is null)
            return "";
        using var reader = new StreamReader(page);
        return reader.ReadToEnd();
    }
}

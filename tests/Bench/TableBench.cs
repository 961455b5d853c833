/*
 * Times unpacking and reading a master table of 100,000 rows. Run builds the rows from the members
 * of the table's type and packs them once, untimed; the median then covers both Unpack and Read.
 */
using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Bench;

/// <summary>Reads a large master table as it comes from the server.</summary>
internal static class TableBench
{
    /// <summary>
    /// Packing and unpacking have to use the same key.
    /// </summary>
    private const string Key = "0123456789abcdef";

    public static void Run()
    {
        var members = MasterTable.MembersOf(typeof(MstMypageConversationSerifs));
        // Values stay between 0 and 99, so they fit even the smallest number types.
        var rows = Enumerable.Range(0, 100_000).Select(i => Array.ConvertAll(members, object? (member) =>
            member.ParameterType == typeof(string) ? $"あの……最初の音、{i % 100}" : Convert.ChangeType(i % 100, member.ParameterType))).ToArray();
        var file = MasterTableFile.Pack("mstMypageConversationSerifs", MasterTable.Write(rows), Key);
        var time = Report.Median(() => MasterTable.Read<MstMypageConversationSerifs>(MasterTableFile.Unpack(file.Content, Key)!), runs: 9);
        Report.Add("100,000 rows of a master table are read", time, "ms", 200);
    }
}

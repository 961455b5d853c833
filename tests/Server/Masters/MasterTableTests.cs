/*
 * Checks that MasterTable turns rows into MessagePack bytes and back, that MasterTableFile packs
 * those bytes under a key, and that MasterUtil looks records up. The cases give tables as spaced
 * hex, which Bytes decodes. The lookup tests set MasterUtil.Tables first, because Get and Find
 * search what the same flow of control has put there.
 */
using Clubroom.Protocol.Masters;
using MessagePack;

namespace Clubroom.Server.Tests.Masters;

/// <summary>
/// A row is written as an array without names, so the order of these parameters is the format.
/// </summary>
public sealed record Piece(int id, string? name, int letsCheckBgmId, int concertBgmId);

public sealed record Sample(int number, string? text, byte small, bool flag, ulong large);

public class MasterTableTests
{
    /// <summary>
    /// Several values sit on either side of a change of length: -32 fits in the one byte E0, while
    /// -33 needs D0DF. The null row of the last case is written as C0, and Read leaves it out.
    /// </summary>
    public static TheoryData<string, Piece?[]> Tables => new()
    {
        { "90", [] },
        { "91 94 03 A3616263 CCC8 CE00011170", [new(3, "abc", 200, 70000)] },
        { "91 94 D0DF C0 E0 CC80", [new(-33, null, -32, 128)] },
        { "91 94 D18000 A0 CD0100 D2FFFF7FFF", [new(-32768, "", 256, -32769)] },
        { "92 C0 94 00 C0 00 7F", [null, new(0, null, 0, 127)] },
    };

    [Theory, MemberData(nameof(Tables))]
    public void A_table_is_written_in_its_smallest_form_and_read_back(string hex, Piece?[] rows)
    {
        var table = Bytes(hex);
        Assert.Equal(table, MasterTable.Write(rows));
        Assert.Equal(rows.OfType<Piece>(), MasterTable.Read<Piece>(table));
    }

    [Fact]
    public void Every_kind_of_member_keeps_its_value()
    {
        Sample[] rows = [new(int.MinValue, "吹奏楽♪", 255, true, ulong.MaxValue), new(0, null, 0, false, 0)];
        Assert.Equal(rows, MasterTable.Read<Sample>(MasterTable.Write(rows)));
    }

    /// <summary>
    /// A nil table reads as no rows. In the longest case the row has seven values for four members,
    /// so the map with an array inside it, the nil and the last text must each be stepped over
    /// whole.
    /// </summary>
    [Theory]
    [InlineData("C0")]
    [InlineData("91 90", 0, null, 0, 0)]
    [InlineData("91 92 05 A161", 5, "a", 0, 0)]
    [InlineData("91 97 05 A161 06 07 82 01 02 03 92 01 02 C0 A162", 5, "a", 6, 7)]
    public void Missing_members_are_empty_and_unknown_ones_skipped(string hex, params object?[] row)
    {
        var read = MasterTable.Read<Piece>(Bytes(hex));
        Assert.Equal(row, read.SelectMany(piece => new object?[] { piece.id, piece.name, piece.letsCheckBgmId, piece.concertBgmId }));
    }

    [Theory]
    [InlineData("91 91 A161")] // a text where a number belongs
    [InlineData("91 92 01 02")] // a number where a text belongs
    [InlineData("91 91 CE80000000")] // beyond the range of the member
    [InlineData("91 05")] // no row
    [InlineData("91 94 05")] // cut short
    public void A_wrong_value_fails_the_table(string hex) =>
        Assert.Throws<MessagePackSerializationException>(() => MasterTable.Read<Piece>(Bytes(hex)));

    [Fact]
    public void A_packed_table_opens_with_its_own_key_only()
    {
        var table = MasterTable.Write<Piece>([new(1, "春の行進", 2, 3)]);
        var file = MasterTableFile.Pack("mstMusics", table, "key");

        Assert.Matches("^[0-9a-f]{64}\\." + file.Md5 + "$", file.Name);
        Assert.Equal(file.Content, MasterTableFile.Pack("mstMusics", table, "key").Content);
        Assert.Equal(table, MasterTableFile.Unpack(file.Content, "key"));
        Assert.Null(MasterTableFile.Unpack(file.Content[..^1], "key"));
        // Null and an exception both pass here, so the test does not depend on which of them a
        // wrong key brings.
        Assert.ThrowsAny<Exception>(() => MasterTableFile.Unpack(file.Content, "other") ?? throw new InvalidDataException());
    }

    [Fact]
    public async Task Each_flow_of_control_has_its_own_tables()
    {
        MasterUtil.Tables = new Rows(new Piece(1, "ours", 0, 0));
        // Both records have id 1, so tables leaking out of the task would show as the other name.
        await Task.Run(() => MasterUtil.Tables = new Rows(new Piece(1, "the server's", 0, 0)), TestContext.Current.CancellationToken);
        Assert.Equal("ours", MasterUtil.Get<Piece>(1).name);
    }

    [Fact]
    public void A_failed_lookup_names_the_record()
    {
        MasterUtil.Tables = new Rows();
        var error = Assert.Throws<KeyNotFoundException>(() => MasterUtil.Get<Piece>(1));
        Assert.Equal("マスタが取得できませんでした ---> " + typeof(Piece).FullName, error.Message);
        Assert.Null(MasterUtil.Find<Piece>(1));
        Assert.Equal(0, MasterUtil.First([3, 5, 7], number => number > 7));
    }

    private static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));
}

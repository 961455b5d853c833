/*
 * Writes small bundles in memory and opens them again, whole, cut short or altered. Damage has to
 * show as null from Open and not as an exception, since callers take null to mean no bundle. Open
 * bundles are also findable by asset name until they are closed, so the tests close what they
 * open.
 */
using System.Text;
using Clubroom.Engine.Files;

namespace Clubroom.Server.Tests.Content;

public sealed class BundleTests
{
    private const string Page = "Assets/App/Page.prefab";

    [Fact]
    public void What_was_written_is_read_again()
    {
        var bytes = Write("<page/>");
        using var bundle = Bundle.Open(bytes)!;

        Assert.Equal([Page], bundle.Names);
        Assert.False(bundle.IsScene);
        var page = bundle.Find(Page)!;
        Assert.Equal("template", page.Kind);
        Assert.Equal([1, 2, 3, 4], page.Border!);
        Assert.Equal("<page/>", Encoding.UTF8.GetString(bundle.Read(page)));
        // The same input has to give the same bytes.
        Assert.Equal(bytes, Write("<page/>"));
    }

    [Fact]
    public void Damaged_files_are_no_bundle()
    {
        var bytes = Write("<page/>");
        Assert.Null(Bundle.Open(bytes[..^8]));
        Assert.Null(Bundle.Open([]));
        Assert.Null(Bundle.Open("no/such/file"));

        var file = Path.GetTempFileName();
        // Cut at the end, a single byte, and an empty file; IsWhole must agree with Open on each.
        foreach (var content in new[] { bytes[..^8], bytes[..1], [] })
        {
            File.WriteAllBytes(file, content);
            Assert.Null(Bundle.Open(file));
            Assert.False(Bundle.IsWhole(file));
        }
        File.Delete(file);
    }

    [Fact]
    public void A_single_wrong_byte_in_a_picture_is_noticed()
    {
        var bytes = Bundle.Write(new([], [new("Assets/a.png", "sprite", "a.png")]), new Dictionary<string, byte[]> { ["a.png"] = [11, 22, 33, 44, 55, 66] });
        // Finds the picture by its first four bytes and turns 11 into 12. This relies on the
        // picture lying in the bundle uncompressed; otherwise the index is -1 and the line throws.
        bytes[bytes.AsSpan().IndexOf(new byte[] { 11, 22, 33, 44 })]++;
        Assert.Null(Bundle.Open(bytes));
    }

    [Fact]
    public void Assets_are_found_in_other_open_bundles_until_these_are_closed()
    {
        using var first = Bundle.Open(Write("<page/>"))!;
        using var second = Bundle.Open(Bundle.Write(new([new("main", "main.zeph")], []), new Dictionary<string, byte[]>()))!;

        Assert.True(second.IsScene);
        Assert.Same(first, Bundle.HolderOf(Page));
        // Closed by hand while the second bundle stays open, so the null below is due to this call
        // alone.
        first.Close(withObjects: true);
        Assert.Null(Bundle.HolderOf(Page));
    }

    private static byte[] Write(string page) => Bundle.Write(
        new([], [new(Page, "template", "0.xml") { Border = [1, 2, 3, 4] }]),
        new Dictionary<string, byte[]> { ["0.xml"] = Encoding.UTF8.GetBytes(page) });
}

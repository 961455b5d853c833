using System.Text;
using Clubroom.Engine.Files;

namespace Clubroom.Server.Tests.Content;

public sealed class BundleTests
{
    private const string Page = "Assets/App/Page.prefab";

    [Fact]
    public void WhatWasWrittenIsReadAgain()
    {
        var bytes = Write("<page/>");
        using var bundle = Bundle.Open(bytes)!;

        Assert.Equal([Page], bundle.Names);
        Assert.False(bundle.IsScene);
        var page = bundle.Find(Page)!;
        Assert.Equal("template", page.Kind);
        Assert.Equal([1, 2, 3, 4], page.Border!);
        Assert.Equal("<page/>", Encoding.UTF8.GetString(bundle.Read(page)));
        Assert.Equal(bytes, Write("<page/>"));
    }

    [Fact]
    public void DamagedFilesAreNoBundle()
    {
        var bytes = Write("<page/>");
        Assert.Null(Bundle.Open(bytes[..^8]));
        Assert.Null(Bundle.Open([]));
        Assert.Null(Bundle.Open("no/such/file"));

        var file = Path.GetTempFileName();
        foreach (var content in new[] { bytes[..^8], bytes[..1], [] })
        {
            File.WriteAllBytes(file, content);
            Assert.Null(Bundle.Open(file));
            Assert.False(Bundle.IsWhole(file));
        }
        File.Delete(file);
    }

    [Fact]
    public void ASingleWrongByteInAPictureIsNoticed()
    {
        var bytes = Bundle.Write(new([], [new("Assets/a.png", "sprite", "a.png")]), new Dictionary<string, byte[]> { ["a.png"] = [11, 22, 33, 44, 55, 66] });
        bytes[bytes.AsSpan().IndexOf(new byte[] { 11, 22, 33, 44 })]++;
        Assert.Null(Bundle.Open(bytes));
    }

    [Fact]
    public void AssetsAreFoundInOtherOpenBundlesUntilTheseAreClosed()
    {
        using var first = Bundle.Open(Write("<page/>"))!;
        using var second = Bundle.Open(Bundle.Write(new([new("main", "main.zeph")], []), new Dictionary<string, byte[]>()))!;

        Assert.True(second.IsScene);
        Assert.Same(first, second.Holder(Page));
        first.Close(withObjects: true);
        Assert.Null(second.Holder(Page));
    }

    private static byte[] Write(string page) => Bundle.Write(
        new([], [new(Page, "template", "0.xml") { Border = [1, 2, 3, 4] }]),
        new Dictionary<string, byte[]> { ["0.xml"] = Encoding.UTF8.GetBytes(page) });
}

/*
 * Reads the game's layouts with the client's own components and templates, to find any that the
 * reader can't take. The content pack supplies the catalogue, the catalogue gives path and address
 * of each prefab, and the pack then finds the bundle by that address.
 */
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Layouts;
using Clubroom.Protocol.Ciphers;
using Clubroom.Server.Content;

namespace Clubroom.Client.Tests.Framework;

public sealed partial class LayoutTests
{
    /// <summary>Of layouts that differ in numbers only, one stands for all.</summary>
    [Fact]
    public void Every_layout_of_the_game_can_be_read()
    {
        using var files = new GameFiles();
        var layouts = new LayoutReader().AddComponents(typeof(Label).Assembly).AddClient();
        foreach (var file in Directory.GetFiles(Path.Combine(GameFiles.Content, "templates")))
            layouts.AddTemplates(File.ReadAllText(file), file);

        var pack = new ContentPack(new(GameFiles.Content, Path.Combine(AppFolders.Data, "content"), "0123456789abcdef", new DataCipher("secret")));
        using var catalog = Bundle.Open(pack.AssetInfo(), offset: 0)!;
        // Turns each catalogue entry into its first asset's path and the address of its bundle.
        // Runs of digits become "#" for the comparison, so a/7.prefab and a/12.prefab both read
        // a/#.prefab and only the first is kept.
        var items = JsonDocument.Parse(catalog.Read(catalog.Find("Assets/asset_info.asset")!)).RootElement.GetProperty("Items").EnumerateArray()
            .Select(item => (Path: item.GetProperty("Assets")[0].GetString()!, Address: $"android/assets/{item.GetProperty("Url")}.{item.GetProperty("Version")}"))
            .Where(item => item.Path.EndsWith(".prefab")).DistinctBy(item => Number().Replace(item.Path, "#")).ToList();

        // Assert.All passes on an empty list, so this makes sure that there is something to check.
        Assert.True(items.Count > 20);
        Assert.All(items, item =>
        {
            using var bundle = Bundle.Open(pack.Find(item.Address)!)!;
            Assert.NotNull(layouts.Read(Encoding.UTF8.GetString(bundle.Read(bundle.Find(item.Path)!)), item.Path));
        });
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Number();
}

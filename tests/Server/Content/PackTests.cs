/*
 * Builds a small content folder in a temporary place, packs it and checks which files come out,
 * under which names and with what reports. ContentPack is tested directly, and DeliveredContent as
 * the server start that uses it. Tests pick a cache folder by name: the same name means that a
 * later pack finds the earlier files, another name means starting from nothing. Write changes the
 * content between two packs, and a new pack or DeliveredContent has to be made to see the change.
 */
using System.Text.Json;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Ciphers;
using Clubroom.Server.Content;

namespace Clubroom.Server.Tests.Content;

/// <summary>Packs a small content folder of its own, with the art of the real one.</summary>
public sealed class PackTests : IDisposable
{
    private const string Screen = "Assets/App/Scenes/Home/AssetBundles/";

    /// <summary>
    /// xUnit creates the class anew for each test, so each has its own folder, which Dispose
    /// deletes.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("clubroom").FullName;

    public PackTests()
    {
        foreach (var folder in (string[])["art", "scores"])
            Copy(Path.Combine(RealContent(), folder), Path.Combine(_folder, "content", folder));
        Write("tables/MstCharacters.csv", "id,name\n1,こはる\n2,りつ\n");
        // Makes one picture for each row of the table. The id is filled up to five digits, so row
        // 1 becomes Faces/00001.png, the name that Home.xml uses.
        Write("assets.xml", """
            <assets in="Assets/GameResources/ja/">
              <each character="MstCharacters">
                <picture path="Faces/{id}.png" art="figure/icon.svg#icon" size="32x32" box="0 0 128 128" student="{id:koharu ritsu}" face="smile"/>
              </each>
            </assets>
            """);
        // The screen refers to its panel and to a picture in different ways: the panel is packed
        // into the screen's bundle, while the picture stays a bundle of its own. Several tests
        // depend on this difference.
        Write(Screen + "Home.xml", """<object panel="Panel.xml"><Image sprite="Assets/GameResources/ja/Faces/00001.png"/></object>""");
        Write(Screen + "Panel.xml", "<object/>");
    }

    [Fact]
    public void The_same_content_gives_the_same_files()
    {
        // The two caches share nothing, so equal files can't come from reuse. Names are compared
        // first, to tell a changed name from changed content.
        var first = PackAll("a");
        Assert.Equal(first.Keys, PackAll("b").Keys);
        Assert.Equal(first, PackAll("b"));
    }

    [Fact]
    public void Only_what_changed_is_packed_again()
    {
        var before = PackAll("a");
        Write(Screen + "Panel.xml", "<object name=\"Other\"/>");
        // Uses the same cache as before, so that unchanged files can be kept.
        var after = PackAll("a");

        // The panel itself, and the screen that takes it along.
        Assert.Equal(
            ["App_Scenes_Home_AssetBundles_Home.prefab", "App_Scenes_Home_AssetBundles_Panel.prefab"],
            after.Keys.Except(before.Keys).Select(Path.GetFileNameWithoutExtension).Order());
        // A file that kept its name must have kept its content too, or clients holding that
        // version would be out of date.
        Assert.All(before.Where(file => after.ContainsKey(file.Key)), file => Assert.Equal(file.Value, after[file.Key]));
    }

    [Fact]
    public void Clients_find_files_through_the_catalog()
    {
        var pack = Pack("a");
        using var catalog = Bundle.Open(pack.AssetInfo(), offset: 0)!;
        var items = System.Text.Json.JsonDocument.Parse(catalog.Read(catalog.Find("Assets/asset_info.asset")!)).RootElement.GetProperty("Items");
        // An item lists the assets in its bundle, with the one it is named after in first place.
        var home = items.EnumerateArray().Single(item => item.GetProperty("Assets")[0].GetString() == Screen + "Home.prefab");

        // Single proves that the panel is not listed as a dependency; it is found inside the
        // opened bundle below.
        Assert.Equal("Assets/GameResources/ja/Faces/00001.png", home.GetProperty("Dependencies").EnumerateArray().Single().GetString());
        // An address is made of the item's url and version, joined by a dot.
        var file = pack.Find($"android/assets/{home.GetProperty("Url")}.{home.GetProperty("Version")}")!;
        using var bundle = Bundle.Open(file)!;
        Assert.True(bundle.Contains(Screen + "Panel.prefab"));
        // A path that climbs out of the folder finds nothing.
        Assert.Null(pack.Find("android/assets/../../secret.1"));
    }

    [Fact]
    public void Broken_content_is_reported()
    {
        // One mistake of each kind: a missing panel, a missing part of a drawing, a misspelt deed,
        // a misspelt time, and a word where a number belongs. All have to appear in one report, so
        // the first must not stop the rest from being checked.
        Write(Screen + "Home.xml", """<object panel="Lost.xml"/>""");
        Write("assets.xml", """<assets><picture path="Assets/a.png" art="figure/icon.svg#lost" size="8x8"/></assets>""");
        Write("server/StepupGoal.csv", "id,deed,target\n1,ReadStory,3\n2,ReadStroy,3\n");
        Write("server/HomeBanner.csv", "iconId,startAt\n1,evry14 05:00\n");
        Write("server/Mission.csv", "id,target\n1,often\n");

        var report = Pack("a").Report;
        Assert.Contains(report, line => line.Contains("Home.prefab names") && line.Contains("Lost.prefab"));
        Assert.Contains(report, line => line.StartsWith("Assets/a.png can't be made"));
        // Rows are counted from 1 without the heading, so the misspelt deed in the third line of
        // the text is row 2.
        Assert.Contains(report, line => line.StartsWith("StepupGoal, row 2") && line.Contains("ReadStroy"));
        Assert.Contains(report, line => line.StartsWith("HomeBanner, row 1") && line.Contains("evry14"));
        Assert.Contains(report, line => line.StartsWith("Mission, row 1") && line.Contains("often"));
    }

    [Fact]
    public void Packing_ahead_never_ends_the_game()
    {
        // Built-in pictures are made side by side, and kept one by one.
        Write("assets.xml", """<assets><picture path="Assets/App/Resources/a.png" art="figure/icon.svg#icon" size="8x8" student="koharu" face="smile"/></assets>""");
        Write("Assets/App/Resources/b.xml", "<object/>");
        Write("pages/terms.html", "");
        var content = new DeliveredContent(Settings("lost"), new(2030, 4, 1));
        var pack = Pack("lost");
        // Has the built-in files made while the folder can still be written to; only the packing
        // after this is meant to fail.
        _ = content.BuiltIn;
        Directory.Delete(Path.Combine(_folder, "lost"), recursive: true);
        // A file under the folder's name keeps the folder from simply being created again.
        File.WriteAllText(Path.Combine(_folder, "lost"), "no folder any more");

        // Must return quietly although nothing can be written. The next line shows that the same
        // packing does throw when called directly, so the failure is real.
        content.PackAhead();
        Assert.ThrowsAny<Exception>(() => pack.PackAll(workers: 1, TestContext.Current.CancellationToken));
    }

    [Fact]
    public void Damaged_files_are_packed_anew()
    {
        Write("Assets/App/Resources/greeting.txt", "はじめまして");
        Write("Assets/GameResources/ja/letter.txt", "またね");
        Write("pages/terms.html", "");
        var settings = Settings("a");
        var first = new DeliveredContent(settings, new(2030, 4, 1));
        var (builtIn, letter) = (first.BuiltIn, AddressOf(first, "letter"));
        // Opening the letter has it packed into the cache, so that there is a file to damage.
        using (first.Open(letter)) { }
        // Damages whatever the cache holds, not only the bundles.
        foreach (var file in Directory.GetFiles(settings.Cache))
            Damage(file);

        var next = new DeliveredContent(settings, new(2030, 4, 1));
        // The mended file has the same path as before, so the path alone doesn't tell that it was
        // damaged.
        Assert.True(Bundle.IsWhole(next.BuiltIn) && next.BuiltIn == builtIn);
        using var delivered = new MemoryStream();
        using (var stream = next.Open(letter)!)
            stream.CopyTo(delivered);
        using var bundle = Bundle.Open(delivered.ToArray())!;
        Assert.Contains("Assets/GameResources/ja/letter.txt", bundle.Names);

        static void Damage(string file)
        {
            var bytes = File.ReadAllBytes(file);
            // Flips one bit in the middle and leaves the length as it was, so a check of the size
            // wouldn't notice.
            bytes[bytes.Length / 2] ^= 4;
            File.WriteAllBytes(file, bytes);
        }

        // Looks the address up in the catalog, as a client does. Single fails if the name fits
        // more than one item.
        static string AddressOf(DeliveredContent content, string name)
        {
            using var catalog = Bundle.Open(content.Catalog, 0)!;
            var items = JsonDocument.Parse(catalog.Read(catalog.Find("Assets/asset_info.asset")!)).RootElement.GetProperty("Items").EnumerateArray();
            var item = items.Single(item => item.GetProperty("Url").GetString()!.Contains(name));
            return $"android/assets/{item.GetProperty("Url")}.{item.GetProperty("Version")}";
        }
    }

    [Fact]
    public void Later_starts_show_what_has_changed()
    {
        Write("Assets/App/Resources/greeting.txt", "はじめまして");
        Write("pages/terms.html", "");
        // A time relative to the day, which must not make the packed files differ from one day to
        // the next.
        Write("tables/MstMissionCampaigns.csv", "id,startAt\n1,today 05:00\n");
        DeliveredContent Open(int day) => new(Settings("a"), new(2030, 4, day));
        static string StartOn(DeliveredContent content, int day) => content.TablesOn(new(2030, 4, day)).GetTable<MasterModel.MstMissionCampaigns>().Single().startAt!;

        var first = Open(1);
        var same = Open(1);
        Assert.Equal((first.BuiltIn, "2030-04-01 05:00:00"), (same.BuiltIn, StartOn(same, 1)));
        Assert.Equal(first.Catalog, same.Catalog);
        var tomorrow = Open(2);
        // The content opened on the first day also gives the second day's date when asked for it,
        // so dates are worked out on request and not fixed at the start.
        Assert.Equal(("2030-04-02 05:00:00", "2030-04-02 05:00:00"), (StartOn(tomorrow, 2), StartOn(first, 2)));
        // A new day alone must not change the catalog, or clients would load everything again.
        Assert.Equal(first.Catalog, tomorrow.Catalog);
        Write("Assets/App/Resources/greeting.txt", "おかえりなさい");
        // Changed content gets a new path, while the same content kept its path above.
        Assert.NotEqual(first.BuiltIn, Open(2).BuiltIn);
    }

    [Fact]
    public void What_came_with_the_program_need_not_be_packed_again()
    {
        Write("Assets/App/Resources/greeting.txt", "はじめまして");
        Write("pages/terms.html", "");
        // Leaves its files in the packed folder beside the content, which is copied along below.
        Pack("publisher").Ship(new(2030, 4, 1), workers: 2);
        // Players have it in another place, written at another time.
        Copy(Path.Combine(_folder, "content"), Path.Combine(_folder, "player/content"));
        Copy(Path.Combine(_folder, "packed"), Path.Combine(_folder, "player/packed"));
        // All times differ from those at packing, so a comparison by time would take every file
        // for changed.
        foreach (var file in Directory.GetFiles(Path.Combine(_folder, "player/content"), "*", SearchOption.AllDirectories))
            File.SetLastWriteTimeUtc(file, new(2031, 1, 1));
        var settings = Settings("player/cache") with { Folder = Path.Combine(_folder, "player/content") };
        DeliveredContent Open() => new(settings, new(2030, 4, 2));

        var first = Open();
        // The built-in bundle is used from where it was shipped and not copied to the cache.
        Assert.Equal(settings.Shipped, Path.GetDirectoryName(first.BuiltIn));
        first.PackAhead();
        // Packing ahead finds everything shipped, so the plan is the only file it writes.
        Assert.StartsWith("plan.", Path.GetFileName(Assert.Single(Directory.GetFiles(settings.Cache))));

        // What is damaged or has changed since is packed for this player, and nothing else.
        File.WriteAllText(first.BuiltIn, "damaged");
        var mended = Open().BuiltIn;
        // The replacement goes into the player's cache; the shipped folder is left alone.
        Assert.True(Bundle.IsWhole(mended) && Path.GetDirectoryName(mended) == settings.Cache);
        // Write puts paths below the first content folder, so this one climbs out of it to reach
        // the player's copy.
        Write("../player/content/" + Screen + "Panel.xml", "<object name=\"Other\"/>");
        Open().PackAhead();
        // The changed panel brings the screen that contains it along, and no other screen file is
        // packed. The extension cut off here is the version.
        Assert.Equal(
            ["App_Scenes_Home_AssetBundles_Home.prefab", "App_Scenes_Home_AssetBundles_Panel.prefab"],
            Directory.GetFiles(settings.Cache, "App_*").Select(Path.GetFileNameWithoutExtension).Order());
    }

    [Fact]
    public void Anything_in_the_catalog_can_be_had_at_a_later_start()
    {
        Write("Assets/App/Resources/greeting.txt", "はじめまして");
        Write("pages/terms.html", "");
        // The first start makes only the built-in files, so the screen asked for below isn't
        // packed yet.
        _ = new DeliveredContent(Settings("a"), new(2030, 4, 1)).BuiltIn;
        var later = new DeliveredContent(Settings("a"), new(2030, 4, 1));
        var version = Pack("a").Versions()[Screen + "Home.prefab"];
        // Addresses leave out the leading Assets/, so this asks for
        // App/Scenes/Home/AssetBundles/Home.prefab with its version. The file has to be packed on
        // request, without this start having been asked for the catalog.
        using var file = later.Open($"android/assets/{Screen["Assets/".Length..]}Home.prefab.{version}");
        Assert.NotNull(file);
        Assert.Null(later.Open("android/assets/../a/key"));
    }

    /// <summary>Beside what gaps.txt lists for screens that are still to come.</summary>
    [Fact]
    public void The_game_lacks_no_asset_text_or_row()
    {
        var gaps = File.ReadAllLines(Path.Combine(RealContent(), "../tests/Server/Content/gaps.txt"));
        // Empty lines in the list are skipped because each text contains the empty one, and a
        // single blank line would excuse every report.
        Assert.DoesNotContain(new ContentPack(Settings("own") with { Folder = RealContent() }).Report, line => !gaps.Any(gap => gap != "" && line.Contains(gap)));
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private ContentSettings Settings(string cache) =>
        new(Path.Combine(_folder, "content"), Path.Combine(_folder, cache), "0123456789abcdef", new DataCipher("secret"));

    private ContentPack Pack(string cache) => new(Settings(cache));

    /// <summary>The packed files by name, as text that can be compared.</summary>
    private Dictionary<string, string> PackAll(string cache)
    {
        Pack(cache).PackAll(workers: 2);
        // The .json files are left out, so only the packed files count. Base64 turns the bytes
        // into strings, which compare by value where arrays wouldn't.
        return Directory.GetFiles(Path.Combine(_folder, cache)).Where(file => !file.EndsWith(".json")).Order(StringComparer.Ordinal)
            .ToDictionary(file => Path.GetFileName(file), file => Convert.ToBase64String(File.ReadAllBytes(file)));
    }

    private void Write(string path, string text)
    {
        var file = Path.Combine(_folder, "content", path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>
    /// File.Copy throws if the target exists, so this works only into places that don't have the
    /// files yet.
    /// </summary>
    private static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }
    }

    internal static string RealContent()
    {
        // Climbs from the folder of the test program until one holds content/assets.xml. Outside
        // such a tree the parents run out and the loop ends in a null reference.
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder!.FullName, "content", "assets.xml")))
            folder = folder.Parent;
        return Path.Combine(folder.FullName, "content");
    }
}

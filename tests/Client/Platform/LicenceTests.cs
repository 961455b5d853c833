/*
 * Compares the libraries that the client and the server need with the names on the licence page.
 * The needs come from the deps.json that the build puts beside the tests, and Follow walks through
 * them from the two programs.
 */
using System.Text.Json;

namespace Clubroom.Client.Tests.Platform;

/// <summary>Whoever made something that the game ships is named on the page of rights.</summary>
public sealed class LicenceTests
{
    [Fact]
    public void The_page_of_rights_names_every_library_that_the_game_brings_along()
    {
        using var build = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Clubroom.Client.Tests.deps.json")));
        // Keys have the form name/version, so the part before the slash is the name that
        // dependencies refer to. A library without dependencies gets an empty list.
        var needs = build.RootElement.GetProperty("targets").GetProperty(build.RootElement.GetProperty("runtimeTarget").GetProperty("name").GetString()!).EnumerateObject().ToDictionary(
            library => library.Name.Split('/')[0],
            library => library.Value.TryGetProperty("dependencies", out var others) ? others.EnumerateObject().Select(other => other.Name).ToArray() : []);
        var shipped = new HashSet<string>();
        // Starting from the two programs leaves out what only the tests need.
        Follow("Clubroom.Client");
        Follow("Clubroom.Server");

        var page = File.ReadAllText(Path.Combine(GameFiles.Content, "pages/terms/license/android.html"));
        // Assert.All passes on an empty set, so this makes sure that the walk found something.
        Assert.True(shipped.Count > 15);
        Assert.All(shipped.Where(library => !library.StartsWith("Clubroom.")), library => Assert.Contains($"<strong>{Project(library)}</strong>", page));

        void Follow(string library)
        {
            // Add is false for a library that was seen before, which ends the walk there, even in
            // a circle.
            if (shipped.Add(library))
                Array.ForEach(needs[library], Follow);
        }

        // Parts of one project have one entry.
        static string Project(string library) => library.Split('.')[0] is "SkiaSharp" or "HarfBuzzSharp" or "MessagePack" ? library.Split('.')[0] : library;
    }
}

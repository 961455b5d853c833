/*
 * Turns a timeline's JSON into a TimelineAsset with one flat list of tracks, each group just
 * before what it holds. Read starts ReadTracks, which sends an entry with a "group" key to
 * ReadGroup, once for each name there, and other entries to ReadTrack. ReadGroup calls ReadTracks
 * again for its contents, so groups can nest. Track and clip classes are found by reflection.
 */
using System.Text;
using System.Text.Json;

namespace Clubroom.Engine.Animation;

/// <summary>
/// Reads timelines. The type of a track names its class, and "XTrack" has clips of the class "XClip" beside it: a new
/// kind of track needs nothing here.
/// </summary>
internal static class TimelineFiles
{
    /// <summary>
    /// Built once, at the first lookup, from the assemblies loaded by then: a class from a later
    /// one is not found, and two track classes with the same short name make it throw.
    /// </summary>
    private static readonly Lazy<Dictionary<string, Type>> Kinds = new(() => AppDomain.CurrentDomain.GetAssemblies()
        .Where(assembly => assembly.GetName().Name!.StartsWith("Clubroom."))
        .SelectMany(assembly => assembly.GetTypes())
        .Where(type => type.IsSubclassOf(typeof(TimelineTrack)) && !type.IsAbstract)
        .ToDictionary(type => type.Name));

    public static TimelineAsset Read(string name, JsonElement json, JsonValues values) =>
        new(name, [.. ReadTracks(json.GetProperty("tracks"), null, values)]);

    private static IEnumerable<TimelineTrack> ReadTracks(JsonElement tracks, TimelineTrack? parent, JsonValues values) =>
        tracks.EnumerateArray().SelectMany(track => track.TryGetProperty("group", out var names)
            ? values.Read<string[]>(names).SelectMany(name => ReadGroup(name, track, parent, values))
            : [ReadTrack(track, parent, values)]);

    /// <summary>
    /// In "Character1" each "{n}" becomes 2. Nested groups are replaced along with the rest, so an
    /// outer number wins over theirs; a group without a number leaves "{n}" standing.
    /// </summary>
    private static IEnumerable<TimelineTrack> ReadGroup(string name, JsonElement json, TimelineTrack? parent, JsonValues values)
    {
        var group = new TimelineGroup { Name = name, Parent = parent };
        var tracks = json.GetProperty("tracks");
        // Outside of texts JSON has no such place.
        if (group.Place is { } place)
            tracks = JsonValues.Parse(Encoding.UTF8.GetBytes(tracks.GetRawText().Replace("{n}", $"{place}")));
        return ReadTracks(tracks, group, values).Prepend(group);
    }

    private static TimelineTrack ReadTrack(JsonElement json, TimelineTrack? parent, JsonValues values)
    {
        var kind = Find(json.GetProperty("type").GetString()!);
        var track = (TimelineTrack)Activator.CreateInstance(kind)!;
        (track.Name, track.Parent) = (kind.Name, parent);
        values.Fill(track, json, "type", "clips");
        // The clip class must share the track's namespace and assembly, since the full name is
        // looked up there.
        var settings = kind.Assembly.GetType(kind.FullName![..^"Track".Length] + "Clip")
            ?? throw new FormatException($"{kind.Name} has no clips beside it.");
        track.Clips = [.. json.GetProperty("clips").EnumerateArray().Select(clip => ReadClip(clip, settings, parent, values)).OrderBy(clip => clip.Start)];
        return track;
    }

    private static Type Find(string kind) => Kinds.Value.TryGetValue(kind, out var type) ? type : throw new FormatException($"There is no track '{kind}'.");

    private static TimelineClip ReadClip(JsonElement json, Type kind, TimelineTrack? parent, JsonValues values)
    {
        var settings = (TimelineSettings)Activator.CreateInstance(kind)!;
        var clip = new TimelineClip { Name = kind.Name, Start = json.GetProperty("start").GetSingle(), Settings = settings };
        // Staggers the clips of numbered groups: start 1 and step 0.5 in "Character2", whose place
        // is 3, give 1 + 0.5 * 2 = 2. Only the nearest group counts; without a number nothing is
        // added.
        if (json.TryGetProperty("step", out var step))
            clip.Start += step.GetSingle() * ((parent as TimelineGroup)?.Place - 1 ?? 0);
        if (json.TryGetProperty("length", out var length))
            clip.Length = length.GetSingle();
        if (json.TryGetProperty("name", out var name))
            clip.Name = name.GetString()!;
        values.Fill(settings, json, "start", "step", "length", "name");
        return clip;
    }
}

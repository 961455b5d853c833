/*
 * Feeds timelines written as JSON to a TimelinePlayer and compares the calls their clips receive
 * with an expected list. Create packs the text into a bundle, loads it as an asset and gives it to
 * a player on a new scene object. The JSON names LoggedTrack, whose clips use LoggedClip as
 * settings, which in turn hands out copies of a LoggedPiece. These write to the static list
 * LoggedPiece.Steps, and Take reads and empties it, so an assertion sees only what happened since
 * the last Take.
 */
using System.Text;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Tests.Animation;

public sealed class TimelinePlayerTests
{
    [Fact]
    public void Scrubbing_sets_up_prepares_works_and_tears_down_in_order()
    {
        // Clip b stands before a but starts later; the log below has a first, so clips are taken
        // by start. The group repeats its tracks for both names.
        var player = Create("""
            { "tracks": [
              { "group": ["Character0", "Character3"], "tracks": [
                { "type": "LoggedTrack", "clips": [{ "start": 1, "length": 1, "Text": "b" }, { "start": 0, "Text": "a", "Rate": [[0, 0], [1, 2]] }] }] },
              { "type": "LoggedTrack", "clips": [{ "start": 3, "length": 1, "Text": "end" }] }] }
            """);
        Assert.Equal(["Character0", "LoggedTrack", "Character3", "LoggedTrack", "LoggedTrack"], player.Asset!.Tracks.Select(t => t.Name));
        Assert.Equal("Character3", player.Asset.Tracks[3].Parent!.Name);

        // Rate runs from 0 at 0 to 2 at 1, so a local time of 0.25 gives 0.5.
        player.Time = 0.25f;
        player.Evaluate();
        // The clip without a length takes its own: half a second.
        Assert.Equal(
            ["mix", "make a", "make b", "mix", "make a", "make b", "mix", "make end",
             "a set up", "b set up", "a set up", "b set up", "end set up",
             "a prepares", "a prepares", "a works at 0.25 of 0.5: 0.5", "a works at 0.25 of 0.5: 0.5"],
            Take());
        Assert.Equal(4, player.Length);

        // 0.75 lies between the end of a at 0.5 and the start of b at 1, so nothing works, and
        // nothing is torn down either.
        player.Time = 0.75f;
        player.Evaluate();
        Assert.Empty(Take());

        player.Time = 1;
        player.Evaluate();
        Assert.Equal(["b prepares", "b prepares", "b works at 0 of 1: 0", "b works at 0 of 1: 0"], Take());

        // Past the end the time counts as 4, the length, where the last clip still works at its
        // full second.
        player.Time = 9;
        player.Evaluate();
        Assert.Equal(["end prepares", "end works at 1 of 1: 0"], Take());

        player.Owner.Destroy();
        Assert.Equal(["a torn down", "b torn down", "a torn down", "b torn down", "end torn down"], Take());
    }

    [Fact]
    public void Game_time_moves_a_timeline_to_its_end_where_it_stops_or_holds()
    {
        var player = Create("""{ "tracks": [{ "type": "LoggedTrack", "clips": [{ "start": 0, "length": 0.25, "Text": "a" }] }] }""");
        player.Play();
        Take();
        GameLoop.Run(0.1);
        GameLoop.Run(0.1);
        Assert.Equal(["a prepares", "a works at 0.1 of 0.25: 0", "a prepares", "a works at 0.2 of 0.25: 0"], Take());
        // The third step reaches 0.3, past 0.25: the piece is torn down without working once more.
        GameLoop.Run(0.1);
        Assert.Equal(["a torn down"], Take());
        Assert.False(player.IsPlaying);

        player.HoldsAtEnd = true;
        player.Play();
        for (var i = 0; i < 4; i++)
            GameLoop.Run(0.1);
        Assert.Equal("a works at 0.25 of 0.25: 0", Take()[^1]);
    }

    [Fact]
    public void A_group_gives_its_place_to_texts_and_starts()
    {
        var player = Create("""
            { "tracks": [{ "group": ["Character0", "Character3"], "tracks": [
              { "type": "LoggedTrack", "clips": [{ "start": 1, "step": 0.5, "length": 1, "Text": "P{n}" }] }] }] }
            """);
        // Character3 gives n = 3 + 1 = 4 and the start 1 + 3 × 0.5 = 2.5.
        Assert.Equal([("P1", 1), ("P4", 2.5f)], player.Asset!.Tracks.SelectMany(track => track.Clips).Select(clip => (((LoggedClip)clip.Settings!).Behaviour.Text, clip.Start)));
    }

    [Fact]
    public void A_wrong_member_is_named()
    {
        var error = Assert.Throws<InvalidDataException>(() => Create(
            """{ "tracks": [{ "type": "LoggedTrack", "clips": [{ "start": 0, "length": 1, "Txet": "a" }] }] }"""));
        Assert.Contains("LoggedClip has no member 'Txet'", error.Message);
    }

    private static List<string> Take()
    {
        var taken = LoggedPiece.Steps.ToList();
        LoggedPiece.Steps.Clear();
        return taken;
    }

    private static TimelinePlayer Create(string timeline)
    {
        AnimationFiles.Register((_, _) => null);
        using var bundle = Bundle.Open(Bundle.Write(
            new([], [new("t.playable", "timeline", "0")]), new Dictionary<string, byte[]> { ["0"] = Encoding.UTF8.GetBytes(timeline) }))!;
        var target = new SceneObject("Timeline");
        target.MoveTo(Scene.Active);
        var player = target.Add<TimelinePlayer>();
        player.Asset = bundle.Load<TimelineAsset>("t.playable");
        // Empties the log of whatever loading or an earlier test left in it.
        Take();
        return player;
    }
}

public sealed class LoggedTrack : TimelineTrack
{
    /// <summary>
    /// Gives each settings object its clip, which CreatePiece reads, so the player has to ask for
    /// the mixer first.
    /// </summary>
    protected override TimelinePiece? CreateMixer(TimelinePlayer player)
    {
        LoggedPiece.Steps.Add("mix");
        foreach (var clip in Clips)
            ((LoggedClip)clip.Settings!).Clip = clip;
        return null;
    }
}

public sealed class LoggedClip : TimelineSettings
{
    public LoggedPiece Behaviour = new();

    public TimelineClip? Clip { get; set; }

    protected override TimelinePiece? CreatePiece(TimelinePlayer player)
    {
        LoggedPiece.Steps.Add($"make {Behaviour.Text}");
        // A length of zero means none was given; writing it to the clip lets the player see 0.5 as
        // well.
        if (Clip!.Length == 0)
            Clip.Length = 0.5f;
        return Behaviour.Copy();
    }
}

public sealed class LoggedPiece : TimelinePiece
{
    public static readonly List<string> Steps = [];

    public string Text = "";
    public Curve Rate = Curve.Constant(0);

    protected override void OnSetUp() => Steps.Add($"{Text} set up");

    protected override void OnPrepare() => Steps.Add($"{Text} prepares");

    protected override void OnWork() =>
        Steps.Add(FormattableString.Invariant($"{Text} works at {Time:0.##} of {Length:0.##}: {Rate.At(Time):0.##}"));

    protected override void OnTearDown() => Steps.Add($"{Text} torn down");
}

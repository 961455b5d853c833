using System.Globalization;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Animation;

/// <summary>Tracks with clips on them: what happens when.</summary>
public sealed class TimelineAsset : EngineObject
{
    public TimelineAsset(string name, IReadOnlyList<TimelineTrack> tracks)
    {
        Name = name;
        Tracks = tracks;
    }

    /// <summary>All tracks in order; those of a group follow it.</summary>
    public IReadOnlyList<TimelineTrack> Tracks { get; }

    /// <summary>When the last clip ends, in seconds.</summary>
    public float Length => Tracks.SelectMany(track => track.Clips).Select(clip => clip.End).DefaultIfEmpty(0).Max();
}

/// <summary>A row of a timeline; a kind of track makes the pieces that do its work.</summary>
public class TimelineTrack : EngineObject
{
    /// <summary>The group around the track.</summary>
    public TimelineTrack? Parent { get; set; }

    public bool IsGroup => this is TimelineGroup;

    /// <summary>The clips by their start.</summary>
    public IReadOnlyList<TimelineClip> Clips { get; set; } = [];

    /// <summary>Makes the piece that watches over the track's clips. It may still set their lengths.</summary>
    protected internal virtual TimelinePiece? CreateMixer(TimelinePlayer player) => null;
}

/// <summary>Holds other tracks together under a name.</summary>
public sealed class TimelineGroup : TimelineTrack
{
    /// <summary>Which of several like it the group is, counted from 1: "Character0" is the first.</summary>
    public int? Place => int.TryParse(Name.AsSpan(Name.AsSpan().LastIndexOfAnyExceptInRange('0', '9') + 1), CultureInfo.InvariantCulture, out var number) ? number + 1 : null;
}

/// <summary>A stretch of a track.</summary>
public sealed class TimelineClip
{
    public string Name { get; set; } = "";

    public float Start { get; set; }

    public float Length { get; set; }

    public float End => Start + Length;

    /// <summary>What the clip is to do.</summary>
    public TimelineSettings? Settings { get; set; }
}

/// <summary>What a clip is to do, as its timeline says; makes the piece that does it.</summary>
public abstract class TimelineSettings : EngineObject
{
    /// <summary>Makes the clip's piece. It may still set the clip's length.</summary>
    protected internal virtual TimelinePiece? CreatePiece(TimelinePlayer player) => null;
}

/// <summary>A part of a running timeline: the work of a clip, or of the mixer over all clips of a track.</summary>
public class TimelinePiece
{
    /// <summary>Seconds since the piece's start; a clip's piece keeps its last time once the clip is over.</summary>
    public float Time { get; internal set; }

    public float Length { get; internal set; }

    /// <summary>1 while the clip is on, else 0.</summary>
    public float Weight { get; internal set; }

    /// <summary>A mixer's clips in the order of their starts; one without a piece has an idle one here.</summary>
    public IReadOnlyList<TimelinePiece> Inputs { get; internal set; } = [];

    /// <summary>A piece of the same kind with the same values.</summary>
    public TimelinePiece Copy() => (TimelinePiece)MemberwiseClone();

    /// <summary>Once, when the whole timeline has been built.</summary>
    protected internal virtual void OnSetUp() { }

    /// <summary>At every instant, before any piece works.</summary>
    protected internal virtual void OnPrepare() { }

    /// <summary>At every instant, after all pieces have prepared.</summary>
    protected internal virtual void OnWork() { }

    /// <summary>Once, when the timeline is stopped, built anew or destroyed.</summary>
    protected internal virtual void OnTearDown() { }
}

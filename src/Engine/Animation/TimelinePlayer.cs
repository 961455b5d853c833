using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Animation;

/// <summary>Plays a timeline on its object: by game time, or instant by instant as its owner sets the time.</summary>
public sealed class TimelinePlayer : Component
{
    [NotCloned]
    private TimelineRow[]? _rows;
    [NotCloned]
    private float _length;

    /// <summary>What is played; another one stops the player.</summary>
    public TimelineAsset? Asset
    {
        get;
        set
        {
            if (field == value)
                return;
            Stop();
            field = value;
        }
    }

    /// <summary>Where the player stands, in seconds.</summary>
    public float Time { get; set; }

    /// <summary>The asset's length; from the first instant on as its clips have set it.</summary>
    public float Length => _rows is null ? Asset?.Length ?? 0 : _length;

    /// <summary>Whether the timeline starts with the component.</summary>
    public bool PlaysByItself { get; set; }

    /// <summary>Whether only the owner moves the time.</summary>
    public bool IsManual { get; set; }

    /// <summary>Whether the last instant stays past the end; otherwise the player stops there.</summary>
    public bool HoldsAtEnd { get; set; }

    /// <summary>Whether the clips of the last instant go on past the end, as loops can.</summary>
    public bool GoesOnAtEnd { get; set; }

    [field: NotCloned]
    public bool IsPlaying { get; private set; }

    /// <summary>Lets game time move the timeline on from where it stands.</summary>
    public void Play()
    {
        IsPlaying = Asset is not null;
        Evaluate();
    }

    /// <summary>Tears everything down and goes back to the beginning.</summary>
    public void Stop()
    {
        IsPlaying = false;
        Time = 0;
        TearDown();
    }

    /// <summary>Makes all running pieces anew, as after a change of the asset.</summary>
    public void Rebuild()
    {
        TearDown();
        if (Asset.OrNull() is not { } asset)
            return;
        // Mixers and clips may set the lengths of clips: only then do the intervals stand.
        _rows = [.. asset.Tracks.Select(track => new TimelineRow(track, this))];
        _length = asset.Length;
        foreach (var row in _rows)
            row.SetUp(_length);
    }

    /// <summary>Works out the instant at which the player stands.</summary>
    public void Evaluate()
    {
        if (_rows is null)
            Rebuild();
        if (_rows is not { } rows)
            return;
        var instant = Math.Max(0, Math.Min(Time, MathF.BitDecrement(Length)));
        var overtime = GoesOnAtEnd ? Math.Max(0, Time - Length) : 0;
        foreach (var row in rows)
            row.Prepare(instant, overtime);
        foreach (var row in rows)
            row.Work();
    }

    protected internal override void OnActivate()
    {
        if (PlaysByItself)
            Play();
    }

    protected internal override void OnAnimate()
    {
        if (!IsPlaying || IsManual)
            return;
        Time += GameClock.FrameTime;
        if (Time < Length || HoldsAtEnd || GoesOnAtEnd)
            Evaluate();
        else
            Stop();
    }

    protected internal override void OnDestroy() => TearDown();

    private void TearDown()
    {
        var rows = _rows;
        _rows = null;
        foreach (var row in rows ?? [])
            row.TearDown();
    }
}

/// <summary>A track at work: its mixer and the pieces of its clips.</summary>
internal sealed class TimelineRow
{
    private readonly IReadOnlyList<TimelineClip> _clips;
    private readonly TimelinePiece _mixer;
    private readonly TimelinePiece[] _pieces;

    public TimelineRow(TimelineTrack track, TimelinePlayer player)
    {
        _clips = track.Clips;
        _mixer = track.CreateMixer(player) ?? new TimelinePiece();
        _pieces = [.. _clips.Select(clip => clip.Settings?.CreatePiece(player) ?? new TimelinePiece())];
        _mixer.Inputs = _pieces;
    }

    private IEnumerable<TimelinePiece> All => _pieces.Prepend(_mixer);

    public void SetUp(float length)
    {
        (_mixer.Length, _mixer.Weight) = (length, 1);
        for (var i = 0; i < _pieces.Length; i++)
            _pieces[i].Length = _clips[i].Length;
        foreach (var piece in All)
            piece.OnSetUp();
    }

    public void Prepare(float instant, float overtime)
    {
        _mixer.Time = instant;
        for (var i = 0; i < _pieces.Length; i++)
        {
            var isOn = _clips[i].Start <= instant && instant < _clips[i].End;
            _pieces[i].Weight = isOn ? 1 : 0;
            if (isOn)
                _pieces[i].Time = instant - _clips[i].Start + overtime;
        }
        _mixer.OnPrepare();
        foreach (var piece in _pieces)
        {
            if (piece.Weight > 0)
                piece.OnPrepare();
        }
    }

    public void Work()
    {
        foreach (var piece in _pieces)
        {
            if (piece.Weight > 0)
                piece.OnWork();
        }
        _mixer.OnWork();
    }

    public void TearDown()
    {
        foreach (var piece in All)
            piece.OnTearDown();
    }
}

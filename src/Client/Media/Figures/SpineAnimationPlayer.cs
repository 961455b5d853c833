namespace RvAppBase;

/// <summary>Lets a clip move a small figure: the clip chooses an animation by number, and its time poses the figure.</summary>
public sealed class SpineAnimationPlayer : Component
{
    /// <summary>The player of the clip.</summary>
    public ClipPlayer? Animation;

    /// <summary>The object whose <see cref="SpineView"/> knows the animations.</summary>
    public ViewMono? ViewMono;

    /// <summary>The animations by number; 0 is none.</summary>
    public string[] AnimationList = [""];

    /// <summary>Set by the clip.</summary>
    public int AnimationIndex { get; set; }

    public bool IsLoop;

    private int _AnimationIndex;
    private float _StartTime;
    [NotCloned]
    private FigureTrack? _Entry;

    public bool IsPlaying => Animation?.IsPlaying == true;

    private SpineModel? Model => (ViewMono?.View as SpineView)?.SpineModel;

    protected override void OnLateFrame()
    {
        if (AnimationIndex == 0 || Animation?.States.LastOrDefault(state => state.IsOn) is not { } clip)
            return;
        if (AnimationIndex != _AnimationIndex)
            Begin(clip.Time);
        if (_Entry is null || Model is not { } model)
            return;
        var time = clip.Time - _StartTime;
        _Entry.Time = IsLoop && _Entry.End > 0 ? time - MathF.Floor(time / _Entry.End) * _Entry.End : Math.Min(time, _Entry.End);
        model.Skeleton.Figure.Advance(0);
    }

    protected override void OnDeactivate() => AnimationIndex = _AnimationIndex = 0;

    /// <summary>The figure may still be on its way: then the next frame tries again.</summary>
    private void Begin(float time)
    {
        _Entry = null;
        if (AnimationIndex >= AnimationList.Length || Model?.Find(AnimationList[AnimationIndex]) is not { } animation)
            return;
        (_AnimationIndex, _StartTime) = (AnimationIndex, time);
        Model.Skeleton.Figure.Tracks.Clear();
        _Entry = Model.Skeleton.SetAnimation(0, animation, IsLoop);
        _Entry.Speed = 0;
    }
}

namespace RvAppBase;

/// <summary>Gives a small figure that stands in a scene more to wear than its costume, and animations to choose from.</summary>
public sealed class PracticeSpineBehaviour : Component
{
    public SrvnSkeletonAnimation? Spine;
    public FigureAtlas[] Atlas = [];
    public FigureData[] Animation = [];

    [NotCloned]
    private FigureAtlas[] _worn = [];

    public IEnumerable<string> AnimationNames => Animation.SelectMany(data => data.Animations).Select(animation => animation.Name);

    public FigureAnimation? GetSpineAnimation(string name) => Animation.FindAnimation(name).Animation;

    /// <summary>Puts everything on, also after the figure has been made anew.</summary>
    /// <param name="extra">What comes on top, this time.</param>
    public void Apply(params FigureAtlas[] extra)
    {
        if (Spine is not { } spine || Atlas.Length == 0)
            return;
        _worn = [.. Atlas, .. extra];
        spine.Figure.Rebuilt -= PutOnAgain;
        spine.Figure.Rebuilt += PutOnAgain;
        spine.PutOn(_worn);
    }

    protected override void OnStart() => Apply();

    protected override void OnDestroy() => Spine?.Figure.Rebuilt -= PutOnAgain;

    private void PutOnAgain(Figure figure) => Spine!.PutOn(_worn);
}

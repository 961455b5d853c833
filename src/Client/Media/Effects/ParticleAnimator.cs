namespace RvAppBase;

/// <summary>Lets a clip start and stop particles, which then always fall the same way.</summary>
public sealed class ParticleAnimator : Component
{
    private const int Seed = 100;

    public Particles[] Particles = [];

    /// <summary>Set by the clip.</summary>
    public bool IsPlay { get; set; }

    /// <summary>Moves all particles forward in the drawing order.</summary>
    public int OrderInLayerOffset;

    private bool _IsPlay;

    protected override void OnCreate()
    {
        foreach (var particles in Particles)
        {
            particles.SortingOrder += OrderInLayerOffset;
            particles.PlaysByItself = false;
            particles.Seed ??= Seed;
            particles.Stop(withBelow: false);
        }
    }

    protected override void OnLateFrame()
    {
        if (IsPlay == _IsPlay)
            return;
        _IsPlay = IsPlay;
        // Followers are driven by those that they follow.
        foreach (var particles in Particles.Except(Particles.SelectMany(p => p.Followers)))
        {
            particles.Stop(withBelow: false);
            if (IsPlay)
                particles.Play(withBelow: false);
        }
    }
}

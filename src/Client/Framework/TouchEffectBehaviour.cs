using System.Collections;
using Clubroom.Engine.Input;

namespace RvAppBase;

/// <summary>Notes that spring up under the finger, and follow it while it is held.</summary>
public sealed class TouchEffectBehaviour : Component
{
    private static CanvasGroup? _group;

    /// <summary>Shows a tap; each one gets a copy.</summary>
    public SceneObject Tap = null!;

    /// <summary>Follows a held finger.</summary>
    public SceneObject LongTap = null!;

    /// <summary>Pictures of the screen are taken without what shows the touches.</summary>
    public static bool IsVisible { set => _group.OrNull()?.Alpha = value ? 1 : 0; }

    protected override void OnCreate()
    {
        _group = Owner.GetOrAdd<CanvasGroup>();
        Tap.Active = false;
        Follow(false);
    }

    protected override void OnFrame()
    {
        if (RawInput.PointerWentDown)
        {
            Routines.Start(ShowTap());
            Follow(true);
        }
        else if (RawInput.PointerWentUp)
        {
            Follow(false);
        }
        if (RawInput.PointerIsDown)
            MoveToPointer(LongTap);
    }

    private void MoveToPointer(SceneObject effect)
    {
        var place = Transform.FromScreen(RawInput.PointerPosition);
        effect.Transform.LocalPosition = new(place, 0);
    }

    private void Follow(bool isHeld)
    {
        if (isHeld)
            MoveToPointer(LongTap);
        foreach (var particles in LongTap.GetBelow<Particles>(withInactive: true))
        {
            particles.IsEmitting = isHeld;
            if (isHeld)
                particles.Play();
        }
        foreach (var trail in LongTap.GetBelow<Trail>(withInactive: true))
            trail.Enabled = isHeld;
    }

    private IEnumerator ShowTap()
    {
        var effect = Tap.Clone(Owner);
        effect.Active = true;
        MoveToPointer(effect);
        yield return Wait.Seconds(effect.GetBelow<Particles>().Select(p => p.End).DefaultIfEmpty().Max());
        effect.Destroy();
    }
}

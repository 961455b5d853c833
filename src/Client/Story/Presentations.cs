using System.Numerics;
using Clubroom.Engine.Drawing;

namespace Clubroom.Client.Story;

/// <summary>Lets a clip fade parts of the story's screen together; what can't be seen can't be tapped either.</summary>
public sealed class AdvUICanvasAlpha : Component
{
    public float CanvasAlpha = 1;

    public CanvasGroup[] syncCanvasGroupArray = [];

    protected override void OnLateFrame()
    {
        foreach (var group in syncCanvasGroupArray)
        {
            group.Alpha = CanvasAlpha;
            group.Owner.Active = CanvasAlpha != 0;
        }
    }
}

/// <summary>Takes a character from where she stands in a story to her place in a presentation, as far as a clip says.</summary>
public sealed class AdvCharaStandMove : Component
{
    /// <summary>From 0, where she stood, to 1.</summary>
    public float MoveQuantity;

    public Transform moveEndPosition = null!;

    [NotCloned]
    private Vector3? _initPosition;

    /// <summary>Remembers where she stands now.</summary>
    public void Init() => _initPosition = Owner.Transform.LocalPosition;

    protected override void OnLateFrame()
    {
        if (_initPosition is { } start)
            Owner.Transform.LocalPosition = Vector3.Lerp(start, moveEndPosition.LocalPosition, Math.Clamp(MoveQuantity, 0, 1));
    }
}

using System.Numerics;
using Clubroom.Client.Media.Animation;

namespace Clubroom.Client.Story;

/// <summary>Lets a clip fade parts of the story's screen together; what can't be seen can't be tapped either.</summary>
public sealed class AdvUICanvasAlpha : Component
{
    public float CanvasAlpha { get; set; } = 1;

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

/// <summary>Puts a story's scene back as it was before the story that was played on it last.</summary>
public sealed class AdvInitBehaviour : Component
{
    /// <summary>Commands put things below these.</summary>
    public SceneObject[] DestroyChildObjectRoots = [];

    /// <summary>Commands switch what stands below these on.</summary>
    public SceneObject[] HideChildObjectRoots = [];

    /// <summary>Has a clip "content_init" that poses everything else which commands change.</summary>
    public ClipPlayer? ContentInit;

    public void Exec()
    {
        foreach (var root in DestroyChildObjectRoots)
            root.DestroyChildren();
        foreach (var shown in HideChildObjectRoots.SelectMany(root => root.Children))
            shown.Active = false;
        ContentInit.SetFirst("content_init");
    }
}

/// <summary>Takes a character from where she stands in a story to her place in a presentation, as far as a clip says.</summary>
public sealed class AdvCharaStandMove : Component
{
    /// <summary>From 0, where she stood, to 1.</summary>
    public float MoveQuantity { get; set; }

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

/// <summary>What presentations of a character have in common: a copy of her that leaves the stage.</summary>
internal static class Presentations
{
    /// <summary>Copies a picture of a character in her size and with her face, and moves its parent to where she stands.</summary>
    /// <param name="staysThere">Leave the parent where it is.</param>
    public static SceneObject CopyStand(this AdvCharacter character, SceneObject stand, SceneObject parent, bool staysThere = false)
    {
        var copy = stand.Clone(parent);
        copy.Transform.LocalPosition = default;
        copy.Transform.LocalScale = character.StandObject.Transform.LocalScale;
        character.ShowFaceOn(copy);
        if (!staysThere)
            parent.Transform.Position = character.StandObject.Transform.Position;
        return copy;
    }

    /// <summary>Moves the marker at which a face is to arrive to where the figure has to stand for that.</summary>
    public static void LiftToFace(Transform marker, SceneObject stand)
    {
        if (stand.Find("FacePos") is { } face)
            marker.Position += new Vector3(0, stand.Transform.Position.Y - face.Transform.Position.Y, 0);
    }
}

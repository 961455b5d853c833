using System.Numerics;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Input;

/// <summary>What one pointer is doing: a mouse button or a finger. Handlers get the same record for a whole gesture.</summary>
public sealed class PointerEvent(int id = PointerEvent.LeftButton)
{
    /// <summary>The other buttons of the mouse count down from here.</summary>
    public const int LeftButton = -1;

    /// <summary>The Enter key presses the control that was chosen with the keyboard like a finger.</summary>
    public const int EnterKey = int.MaxValue;

    /// <summary>A finger's id from 0 up, or one of the mouse buttons.</summary>
    public int Id { get; } = id;

    /// <summary>A finger or the left button: what presses controls.</summary>
    public bool IsPrimary => Id >= LeftButton;

    /// <summary>In window pixels from the lower left corner, as all positions here.</summary>
    public Vector2 Position { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>Where the press had moved far enough to be a drag.</summary>
    public Vector2 DragStart { get; set; }

    /// <summary>How far the pointer moved since the last frame.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>How many notches the wheel turned; positive is up and right.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>The topmost object under the pointer.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>The objects that the pointer has entered: the one under it and all above that one in the tree.</summary>
    public List<SceneObject> Hovered { get; } = [];

    /// <summary>The object that took the press, until the release.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>The object that gets this press's drag once the pointer has moved far enough.</summary>
    public SceneObject? Dragged { get; set; }

    public bool IsDragging { get; set; }

    /// <summary>Whether the release may still make a click.</summary>
    public bool IsClickEligible { get; set; }

    /// <summary>How many clicks in quick succession this press would make.</summary>
    public int ClickCount { get; set; }

    /// <summary>The object that a release must find again for a click.</summary>
    internal SceneObject? Clicked { get; set; }

    /// <summary>The pointer's place in an object, measured from its pivot.</summary>
    public Vector2 ToLocal(Transform target) => target.FromScreen(Position);
}

using System.Numerics;
using Clubroom.Engine.Input;

namespace Clubroom.Walks;

/// <summary>
/// What a walk touches the game with, after "mouse" or "finger". "tap", "hold" and "drag" do it all at once; "point NAME",
/// "press NAME", "move X Y" and "release" leave time to look in between; "pinch NAME 60 300" spreads two fingers.
/// </summary>
internal sealed class Hand
{
    private const long Finger = 1;
    private const long SecondFinger = 2;
    private bool _isDown;

    public bool IsFinger { get; set; }

    public Vector2 Place { get; private set; }

    public void MoveTo(Vector2 place)
    {
        Place = place;
        if (!IsFinger)
            RawInput.Move(place);
        else if (_isDown)
            RawInput.TouchMove(Finger, place);
    }

    public void Press()
    {
        _isDown = true;
        if (IsFinger)
            RawInput.TouchDown(Finger, Place);
        else
            RawInput.Press(MouseButton.Left);
    }

    public void Release()
    {
        _isDown = false;
        if (IsFinger)
            RawInput.TouchUp(Finger, Place);
        else
            RawInput.Release(MouseButton.Left);
    }

    /// <summary>Puts two fingers down side by side around a place.</summary>
    public void PressTwo(Vector2 place, float distance)
    {
        RawInput.TouchDown(Finger, place - new Vector2(distance / 2, 0));
        RawInput.TouchDown(SecondFinger, place + new Vector2(distance / 2, 0));
    }

    public void Spread(Vector2 place, float distance)
    {
        RawInput.TouchMove(Finger, place - new Vector2(distance / 2, 0));
        RawInput.TouchMove(SecondFinger, place + new Vector2(distance / 2, 0));
    }

    public void ReleaseTwo(Vector2 place)
    {
        RawInput.TouchUp(SecondFinger, place);
        RawInput.TouchUp(Finger, place);
    }
}

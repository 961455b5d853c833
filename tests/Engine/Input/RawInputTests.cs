/*
 * Checks how RawInput hands queued mouse, key and touch input to frames. Input is reported between
 * frames, and its state changes only when the Stage runs one, so each test queues first, runs, and
 * then reads the static properties.
 */
using System.Numerics;
using Clubroom.Engine.Input;
using Clubroom.Engine.Tests.Ui;

namespace Clubroom.Engine.Tests.Input;

public sealed class RawInputTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Press_and_release_in_one_frame_are_seen_in_two_and_where_they_happened()
    {
        // The first frame takes the move and the press. The release has to wait for the second,
        // and all that came after it waits too, to keep the order: Escape goes down in frame two
        // and up in frame three.
        RawInput.Move(new(10, 10));
        RawInput.Press(MouseButton.Left);
        RawInput.Move(new(300, 10));
        RawInput.Release(MouseButton.Left);
        RawInput.Press(Key.Escape);
        RawInput.Release(Key.Escape);

        _stage.Run();
        Assert.True(RawInput.PointerWentDown && RawInput.WentDown(MouseButton.Left) && RawInput.PointerIsDown);
        Assert.Equal(new Vector2(10, 10), RawInput.PointerPosition);

        _stage.Run();
        Assert.True(RawInput.PointerWentUp && RawInput.WentUp(MouseButton.Left) && !RawInput.PointerIsDown);
        Assert.Equal(new Vector2(300, 10), RawInput.PointerPosition);
        Assert.True(RawInput.WentDown(Key.Escape));

        _stage.Run();
        Assert.False(RawInput.PointerWentUp);
        Assert.True(RawInput.WentUp(Key.Escape) && !RawInput.IsDown(Key.Escape));
    }

    [Fact]
    public void The_first_finger_counts_as_the_pointer_until_the_last_is_lifted()
    {
        RawInput.TouchDown(7001, new(100, 100));
        RawInput.TouchDown(7002, new(200, 200));
        _stage.Run();
        // The system's ids 7001 and 7002 become small numbers, counted from 0.
        Assert.Equal([0, 1], RawInput.Touches.Select(t => t.Id));
        Assert.All(RawInput.Touches, t => Assert.Equal(TouchPhase.Began, t.Phase));
        Assert.True(RawInput.PointerWentDown);

        RawInput.TouchMove(7001, new(110, 100));
        RawInput.TouchUp(7001, new(120, 100));
        _stage.Run();
        // Move and lift in one frame merge into one touch that ends at the last place.
        Assert.Equal(new Touch(0, new(120, 100), TouchPhase.Ended), RawInput.Touches[0]);
        Assert.True(RawInput.PointerIsDown && !RawInput.PointerWentUp);
        // The remaining finger takes over as the pointer, so there is no release yet.
        Assert.Equal(new Vector2(200, 200), RawInput.PointerPosition);

        RawInput.TouchDown(7003, new(50, 50));
        _stage.Run();
        // The new finger gets the freed number 0 but stands last in the list.
        Assert.Equal([1, 0], RawInput.Touches.Select(t => t.Id));

        RawInput.TouchUp(7002, new(200, 200));
        RawInput.TouchUp(7003, new(50, 50), isCancelled: true);
        _stage.Run();
        Assert.True(RawInput.PointerWentUp);
        // An ended touch is still listed in the frame that ends it and is gone in the next.
        _stage.Run();
        Assert.Empty(RawInput.Touches);
    }
}

/*
 * Checks the waits that `Timetable` gives between frames, on a clock that the tests move forward
 * by hand.
 */
using Clubroom.Engine.Window;

namespace Clubroom.Engine.Tests.Window;

public sealed class TimetableTests
{
    /// <summary>
    /// Waits run up to 1 ms too long and one frame takes 20 ms. Sixty frames must still end at 1 s,
    /// so later waits have to be shorter.
    /// </summary>
    [Fact]
    public void A_late_frame_is_made_up_for()
    {
        var timetable = new Timetable();
        var now = TimeSpan.FromSeconds(10);
        var begun = now += timetable.WaitAt(now);
        for (var frame = 0; frame < 60; frame++)
        {
            var work = TimeSpan.FromMilliseconds(frame == 30 ? 20 : 4);
            now += work + timetable.WaitAt(now + work) + TimeSpan.FromMilliseconds(frame % 2);
        }
        Assert.Equal(1, (now - begun).TotalSeconds, 0.002);
    }

    [Fact]
    public void Neither_a_pause_nor_hurried_frames_are_made_up_for()
    {
        var timetable = new Timetable();
        var now = TimeSpan.FromSeconds(5);
        Assert.Equal(0, timetable.WaitAt(now).TotalSeconds);
        // Waits that piled up would grow with each early call; each must stay near one frame, 1/60
        // s.
        for (var hurried = 0; hurried < 100; hurried++)
            Assert.InRange(timetable.WaitAt(now += TimeSpan.FromMilliseconds(1)).TotalSeconds, 0.015, 0.017);
    }
}

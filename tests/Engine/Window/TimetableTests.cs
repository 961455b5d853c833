using Clubroom.Engine.Window;

namespace Clubroom.Engine.Tests.Window;

public sealed class TimetableTests
{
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
    public void After_a_long_pause_frames_are_not_hurried()
    {
        var timetable = new Timetable();
        timetable.WaitAt(TimeSpan.FromSeconds(1));
        Assert.Equal(0, timetable.WaitAt(TimeSpan.FromSeconds(5)).TotalSeconds);
        Assert.Equal(1 / 60.0, timetable.WaitAt(TimeSpan.FromSeconds(5)).TotalSeconds, 1e-4);
    }
}

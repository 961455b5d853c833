/*
 * Runs coroutines through frames of 0.02 seconds and checks in which frame each part runs and that
 * a failure stays with the routine that threw it. Each test starts routines, steps GameLoop, and
 * then reads what the local functions recorded.
 */
using System.Collections;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Tests.Objects;

public sealed class RoutineTests
{
    [Fact]
    public void The_first_part_runs_in_the_start_call_and_each_wait_ends_in_its_frame()
    {
        var log = new List<string>();
        var frame = GameClock.Frame;
        void Note(string what) => log.Add($"{what} {GameClock.Frame - frame}");

        IEnumerator Inner()
        {
            Note("inner");
            yield return null;
        }

        IEnumerator Outer()
        {
            Note("first");
            yield return null;
            Note("next");
            // Five frames of 0.02 seconds make 0.1, so a wait begun in frame 1 ends in frame 6.
            // Inner starts in that same frame, and Outer goes on in frame 7, as soon as Inner has
            // ended.
            yield return Wait.Seconds(0.1f);
            Note("later");
            yield return Inner();
            Note("last");
        }

        var outer = Routines.Start(Outer());
        Assert.Equal(["first 0"], log);
        for (var i = 0; i < 12; i++)
            GameLoop.Run(0.02);
        Assert.Equal(["first 0", "next 1", "later 6", "inner 6", "last 7"], log);
        Assert.True(outer.IsDone);
    }

    [Fact]
    public void A_routine_can_stop_itself_and_a_failing_one_harms_no_other()
    {
        var steps = 0;
        Routine? self = null;
        IEnumerator Stopping()
        {
            yield return null;
            steps++;
            // self is set only when Start returns; the yield above puts this step in a later
            // frame, when it is there.
            self!.Stop();
            yield return null;
            steps++;
        }

        IEnumerator Failing()
        {
            yield return null;
            throw new InvalidOperationException("broken");
        }

        var errors = new List<string>();
        void Listen(LogLevel level, string text, Exception? exception) => errors.Add(text);
        Log.Written += Listen;
        Routines.Start(Failing());
        self = Routines.Start(Stopping());
        for (var i = 0; i < 3; i++)
            GameLoop.Run(0.02);
        Log.Written -= Listen;
        Assert.Equal(1, steps);
        Assert.Contains("broken", Assert.Single(errors));
    }
}

/*
 * Checks the order of steps in SrvnQueue, the joint end of tasks in SrvnTask and the lock that
 * CommandManager keeps while animations play.
 */
using Srvn;

namespace Clubroom.Client.Tests.Framework;

public class QueueTests
{
    [Fact]
    public void Steps_follow_each_other_until_the_queue_is_stopped()
    {
        var log = new List<string>();
        SrvnQueue.Start(new([next => { log.Add("1"); next(); }, next => { log.Add("2"); next(); }]), () => log.Add("end"));

        System.Action later = () => { };
        var run = SrvnQueue.Start(new([next => { log.Add("a"); later = next; }, next => { log.Add("b"); next(); }]), () => log.Add("never"));
        run.Stop();
        // The first step hands out its continuation instead of calling it. Calling it after Stop
        // must run neither "b" nor the end.
        later();

        Assert.Equal(["1", "2", "end", "a"], log);
    }

    [Fact]
    public void Tasks_are_done_when_the_last_one_is()
    {
        var waiting = new List<System.Action>();
        var done = 0;
        // The null entry needs no answer, so two calls are enough, in whatever order they come.
        SrvnTask.Start([waiting.Add, null, waiting.Add], () => done++);
        waiting[1]();
        Assert.Equal(0, done);
        waiting[0]();
        Assert.Equal(1, done);
        // With no tasks at all the end is reported at once.
        SrvnTask.Start([], () => done++);
        Assert.Equal(2, done);
    }

    private sealed class Player : ILockable
    {
        public bool IsLock { get; set; }
    }

    [Fact]
    public void A_story_waits_for_all_its_animations_but_for_none_of_an_earlier_story()
    {
        var (left, next) = (new Player(), new Player());
        // This player belongs to an earlier story. Its end must not count for the next one, whose
        // two animations each need an end of their own before the lock opens.
        CommandManager.PlayAnimation(left);
        CommandManager.PlayAnimation(next);
        CommandManager.PlayAnimation(next);
        CommandManager.EndAnimation(next);
        CommandManager.EndAnimation(left);
        Assert.True(next.IsLock);
        CommandManager.EndAnimation(next);
        Assert.False(next.IsLock);
    }
}

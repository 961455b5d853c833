namespace Srvn;

/// <summary>Runs steps one after another; each starts the next by calling what it is given.</summary>
public static class SrvnQueue
{
    public delegate void Action(System.Action next);

    public static Queue<Action> GetQueue() => new();

    /// <summary>Starts the first step at once. Steps may be added while the queue runs.</summary>
    /// <param name="onComplete">Runs after the last step, unless the queue was stopped.</param>
    public static Operator Start(Queue<Action> queue, System.Action? onComplete = null)
    {
        var run = new Operator();
        void Next()
        {
            if (run.IsStop)
                return;
            if (queue.TryDequeue(out var step))
                step(Next);
            else
                onComplete?.Invoke();
        }
        Next();
        return run;
    }

    /// <summary>A queue under way.</summary>
    public sealed class Operator
    {
        public bool IsStop { get; private set; }

        public void Stop() => IsStop = true;
    }
}

/// <summary>Starts tasks together and tells when all of them are done.</summary>
public static class SrvnTask
{
    public delegate void Action(System.Action completeTask);

    /// <param name="taskList">Each task calls what it is given exactly once; a missing task is done at once.</param>
    public static void Start(Action?[] taskList, System.Action onComplete)
    {
        // One more than there are tasks, so that nothing is complete before all have started.
        var left = taskList.Length + 1;
        void Complete()
        {
            if (--left <= 0)
                onComplete();
        }

        foreach (var task in taskList)
        {
            if (task is null)
                Complete();
            else
                task(Complete);
        }
        Complete();
    }
}

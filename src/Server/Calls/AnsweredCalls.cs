namespace Clubroom.Server.Calls;

/// <summary>
/// The answers of the last minutes by request id. A client that got no answer sends its call again under the same id: it
/// gets the answer again, and nothing is drawn or paid twice.
/// </summary>
internal sealed class AnsweredCalls
{
    private const long KeptMilliseconds = 5 * 60 * 1000;

    private readonly Dictionary<string, Lazy<Reply>> _replies = [];
    private readonly Queue<(string Id, long Time)> _order = [];

    /// <summary>Does a call, unless it has been done; a refused call was not done and may come again.</summary>
    public Reply Once(string id, Func<Reply> call)
    {
        if (id.Length == 0)
            return call();

        var reply = Remember(id, call).Value;
        if (reply.IsRefusal)
        {
            lock (_replies)
                _replies.Remove(id);
        }
        return reply;
    }

    private Lazy<Reply> Remember(string id, Func<Reply> call)
    {
        lock (_replies)
        {
            while (_order.TryPeek(out var oldest) && Environment.TickCount64 - oldest.Time > KeptMilliseconds)
                _replies.Remove(_order.Dequeue().Id);

            if (!_replies.TryGetValue(id, out var reply))
            {
                _replies[id] = reply = new(call);
                _order.Enqueue((id, Environment.TickCount64));
            }
            return reply;
        }
    }
}

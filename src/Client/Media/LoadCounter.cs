namespace Clubroom.Client.Media;

/// <summary>Counts what a scene still waits for. After a reset, the answers to earlier requests count no more.</summary>
internal sealed class LoadCounter
{
    private int _round;

    public int Count { get; private set; }

    /// <returns>To be called once when the request has been answered.</returns>
    public Action Begin()
    {
        var round = _round;
        Count++;
        return () => Count -= round == _round ? 1 : 0;
    }

    public void Reset()
    {
        _round++;
        Count = 0;
    }
}

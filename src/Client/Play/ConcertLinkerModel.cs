namespace Clubroom.Client.Play;

/// <summary>What the concert scene is opened with.</summary>
public sealed class ConcertLinkerModel
{
    public int ConcertId;
    public ConcertContents ApiData = new();

    /// <summary>A concert that was broken off begins anew.</summary>
    public ConcertReplayContents ReplayApiData { set => ApiData = value; }
}

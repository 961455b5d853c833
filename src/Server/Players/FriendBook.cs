namespace Clubroom.Server.Players;

/// <summary>Whom a player knows, and who has asked whom, by the ids of the others. The newest come first.</summary>
internal sealed class FriendBook
{
    public const int MaxFriends = 30, MaxSent = 10, MaxReceived = 10;

    public List<int> Friends = [];
    public List<FriendRequest> Sent = [], Received = [];

    /// <summary>Whom the last search has found.</summary>
    public List<int> Found = [];

    /// <summary>Up to when requests of others have arrived.</summary>
    public DateTime HeardAt;

    public bool IsFull => Friends.Count >= MaxFriends;

    public bool Knows(int id) => Friends.Contains(id) || Sent.Exists(request => request.Id == id) || Received.Exists(request => request.Id == id);

    public void Befriend(int id)
    {
        Forget(id);
        Friends.Insert(0, id);
    }

    public void Forget(int id)
    {
        Friends.Remove(id);
        Sent.RemoveAll(request => request.Id == id);
        Received.RemoveAll(request => request.Id == id);
    }
}

internal sealed class FriendRequest
{
    public int Id;
    public DateTime At;
}

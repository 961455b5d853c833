namespace Clubroom.Server.Players;

/// <summary>Whom a player knows, and who has asked whom, by the ids of the others.</summary>
internal sealed class FriendBook
{
    public const int MaxFriends = 30, MaxSent = 10, MaxReceived = 10;

    public List<int> Friends = [];
    public List<FriendRequest> Sent = [], Received = [];

    public bool IsFull => Friends.Count >= MaxFriends;
}

internal sealed class FriendRequest
{
    public int Id;
    public DateTime At;
}

namespace Clubroom.Client.Screens.Profile;

// What other screens hand over to show a player, or to ask something of one.

/// <summary>Opens a player's profile.</summary>
public sealed class ProfileLinkerModel : MainContentLinkerBase
{
    /// <summary>0 for the player's own.</summary>
    public int UserId;

    /// <summary>Asks the player for a comment at once.</summary>
    public bool OpenMessagePopup;

    /// <summary>The way back; none leads home.</summary>
    public Action? BackAction;

    internal ProfileuserIdContents? Response { get; set; }
}

/// <summary>Opens the friends, on the tab and at the place where the player has left them.</summary>
public sealed class FriendContentLinkerModel : MainContentLinkerBase
{
    /// <summary>What the server said, once the content has asked it.</summary>
    public FriendContents? Response;

    public string? BackGroundPath;
    public FriendContentController.FriendTabType TabType = FriendContentController.FriendTabType.Friend;

    /// <summary>Whom the search had found; none to search anew.</summary>
    public FriendUser[]? SerchFriends;

    /// <summary>The player's own id, if it is known.</summary>
    public int UserId;

    public float SerchScrollPos;

    /// <summary>The way back; none leads home.</summary>
    public Action? BackAction;
}

/// <summary>Has the player decide over a friendship.</summary>
public sealed class FriendPopupContentLinkerModel
{
    public FriendContents FriendContentData = new();
    public UserProfile Profile = new();
    public FriendPopupController.FriendPopupType PopupType;

    /// <summary>Given the lists as they are then; not called when the player thinks better of it.</summary>
    public Action<FriendContents>? OnComplete;
}

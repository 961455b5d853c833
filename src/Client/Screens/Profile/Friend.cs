namespace Clubroom.Client.Screens.Profile;

public sealed partial class FriendContentController
{
    public enum FriendTabType { Friend = 1, SendRequest = 2, ReceiveRequest = 3, Serch = 4 }
}

public sealed partial class FriendPopupController
{
    public enum FriendPopupType { Accept = 1, Request = 2, Reject = 3, Cancel = 4, Remove = 5 }
}

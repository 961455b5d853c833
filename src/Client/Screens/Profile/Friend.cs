namespace Clubroom.Client.Screens.Profile;

public sealed partial class FriendContentController
{
    public enum FriendTabType { Friend = 1, SendRequest = 2, ReceiveRequest = 3, Serch = 4 }
}

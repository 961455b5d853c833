/*
 * Turns one player into a list panel whose buttons depend on the tab and on the room left on both
 * sides. The constructor works out the states once from the lists it is given, so
 * FriendContentController makes new panels after a change. A tap decides nothing here: it calls
 * ask with the kind of decision, or showProfile.
 */
using static Clubroom.Client.Screens.Profile.FriendContentController;
using static Clubroom.Client.Screens.Profile.FriendPopupController;

namespace Clubroom.Client.Screens.Profile;

/// <summary>A player among friends, with what can be decided on the tab that shows them.</summary>
public sealed class FriendUserProfilePanelViewModel : UserProfilePanelViewModelBase
{
    public TapAction? AcceptButton, RejectButton, RemoveButton, RequestButton, CancelButton, ProfileButton;
    public ViewState AcceptButton_State, RejectButton_State, RemoveButton_State, RequestButton_State, CancelButton_State;

    /// <summary>The other player has no room for another friend, so a request can't be answered.</summary>
    public ViewState FullBalloon_State;

    public FriendUserProfilePanelViewModel() { }

    public FriendUserProfilePanelViewModel(FriendUser user, FriendContents friends, FriendTabType tab, Action<FriendPopupType, UserProfile> ask, Action showProfile) : base(user.UserProfile!)
    {
        // Full at the limit or beyond: 50 of 50 counts as full, 49 of 50 doesn't.
        var isFull = user.FriendNum >= user.FriendNumMax;
        var hasRoom = friends.Friends.Length < friends.MaxFriendNum;
        // Accepting makes a friend on both sides, so both need room.
        AcceptButton_State = On(FriendTabType.ReceiveRequest, hasRoom && !isFull);
        RejectButton_State = On(FriendTabType.ReceiveRequest);
        RemoveButton_State = On(FriendTabType.Friend);
        // Needs room among the player's own friends and among the requests already sent; whether
        // the other player is full isn't checked here.
        RequestButton_State = On(FriendTabType.Serch, hasRoom && friends.WaitingFriends.Length < friends.MaxWaitingFriendNum);
        CancelButton_State = On(FriendTabType.SendRequest);
        // The pattern covers both tabs before && applies, so isFull is required on either of them.
        FullBalloon_State = ViewStateUtil.IsVisible(isFull && tab is FriendTabType.ReceiveRequest or FriendTabType.SendRequest);

        AcceptButton = () => ask(FriendPopupType.Accept, user.UserProfile!);
        RejectButton = () => ask(FriendPopupType.Reject, user.UserProfile!);
        RemoveButton = () => ask(FriendPopupType.Remove, user.UserProfile!);
        RequestButton = () => ask(FriendPopupType.Request, user.UserProfile!);
        CancelButton = () => ask(FriendPopupType.Cancel, user.UserProfile!);
        ProfileButton = () => showProfile();

        // A button of another tab is hidden, while one that belongs here but can't be used stays
        // visible and disabled.
        ViewState On(FriendTabType its, bool isPossible = true) => tab != its ? ViewState.Invisible : ViewStateUtil.IsEnable(isPossible);
    }
}

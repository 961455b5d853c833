/*
 * Runs the friend screen with its four tabs: friends, sent requests, received requests and players
 * found by search. _OnBeforeActionApi fetches the friend lists into the linker, which _OnAction
 * needs before it can set up the tabs and show a list. Show redraws everything that depends on
 * _tab, _friends and _found, so a change to any of these has to be followed by it. Decisions go
 * through Ask to FriendPopupContent, which hands back the updated lists. A visit to a profile
 * takes along a back action that reopens this screen with the tab, the found players and the
 * scroll position.
 */
using static Clubroom.Client.Screens.Profile.FriendPopupController;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Profile;

public sealed class FriendContentViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public string CurrentFriendNum = "", MaxFriendNum = "", CurrentRequestNum = "", MaxRequestNum = "", CurrentAcceptNum = "", MaxAcceptNum = "";
    public ViewState MaxFriendBalloon_State, RequestNumGroup_State, AcceptNumGroup_State;

    /// <summary>Friends, sent requests, received requests, and others to find.</summary>
    public RvbToggleViewModel Toggle01 = new(), Toggle02 = new(), Toggle03 = new(), Toggle04 = new();

    public RvbScrollViewModel<FriendUserProfilePanelViewModel> FriendScroll = new();
    public ViewState NonFriendLabel_State, NonRequestLabel_State, NonAcceptLabel_State;
    public ViewState Caution01_State, Caution02_State, UnderButtonGroup_State;
    public TapAction? UpdateButton, SerchButton, TradeButton;
    public FriendPopupContentController FriendPopupContent = new();
    public SerchUserPopupController SerchUserContent = new();
}

/// <summary>The player's friends, those who are asked or asking, and others whom the player may ask.</summary>
public sealed class FriendContentController : MainContentControllerBase<FriendContentViewModel, FriendContentLinkerModel>
{
    private const int BGM_ID = 2, SchoolYard = 10016;
    private const string ANIM_NAME = "top_fade_in";

    private FriendContentViewModel _ViewModel = null!;
    private FriendContentLinkerModel _Linker = null!;
    /// <summary>
    /// The same object goes to the panels and to the decision popup, which writes new lists into it
    /// or hands back another object.
    /// </summary>
    private FriendContents _friends = null!;
    /// <summary>
    /// Kept apart from _friends because it comes from the search call; it is carried to the profile
    /// and back so that the same people reappear.
    /// </summary>
    private FriendUser[] _found = [];
    private FriendTabType _tab;

    /// <summary>
    /// The numbers are part of the toggles' names: SetTabs turns Serch = 4 into "Toggle04".
    /// Renumbering a value or renaming a toggle breaks that link.
    /// </summary>
    public enum FriendTabType { Friend = 1, SendRequest = 2, ReceiveRequest = 3, Serch = 4 }

    protected override void _OnBeforeActionApi(FriendContentLinkerModel linker, Action onComplete)
    {
        _SetBackground?.Invoke(new() { BackgroundImagePath = Rpath.BackGround(SchoolYard) });
        _Api(new FriendGet(), (answer, _) =>
        {
            linker.Response = answer;
            // Called only after Response is set, since _OnAction reads it without a null check.
            onComplete();
        });
    }

    protected override void _OnAction(FriendContentViewModel viewModel, FriendContentLinkerModel linker)
    {
        (_ViewModel, _Linker, _friends, _found, _tab) = (viewModel, linker, linker.Response!, linker.SerchFriends ?? [], linker.TabType);
        _SetBgm?.Invoke(BGM_ID);
        _ShowHeader(viewModel.Header, new() { BackButtonAction = GoBack });
        // Needs _ViewModel and _tab, which the assignment at the top has set.
        SetTabs();
        viewModel.UpdateButton = Search;
        viewModel.SerchButton = AskForId;
        viewModel.TradeButton = () => _ChangeContent?.Invoke((int)ContentId.Trade, null, false);
        // A search tab opened without found players has to fetch some first. With players carried
        // over, they are shown as they were and the scroll position is restored; without them,
        // another tab starts at 0.
        if (_tab is FriendTabType.Serch && linker.SerchFriends is null)
            Search();
        else
            Show(linker.SerchFriends is null ? 0 : linker.SerchScrollPos);
        _ShowContent(viewModel, ANIM_NAME, null);
    }

    /// <summary>
    /// Plays the opening animation with a time scale of -1 and leaves onEnd to its completion, so
    /// the screen's end waits for the fade.
    /// </summary>
    protected override void _OnEnd(FriendContentViewModel viewModel, FriendContentLinkerModel linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add(ANIM_NAME, timeScale: -1).OnComplete(onEnd);

    private void GoBack()
    {
        // A caller's own way back comes first; without one, the button leads to Mypage.
        if (_Linker.BackAction is { } back)
            back();
        else
            _ChangeContent?.Invoke((int)ContentId.Mypage, null, true);
    }

    private void SetTabs()
    {
        foreach (var tab in Enum.GetValues<FriendTabType>())
        {
            // The view model is indexed by member name, and D2 pads the number to two digits:
            // Friend = 1 gives "Toggle01".
            var toggle = (RvbToggleViewModel)_ViewModel[$"Toggle{(int)tab:D2}"]!;
            toggle.Init = tab == _tab;
            toggle.OnValueChange = isOn =>
            {
                // Switching tabs can also report the toggle that goes off; only the one that goes
                // on may choose the list.
                if (!isOn)
                    return;
                // Must be set before Search or Show, because Show picks its list by _tab.
                _tab = tab;
                if (tab is FriendTabType.Serch)
                    Search();
                else
                    Show();
            };
        }
    }

    /// <summary>
    /// Replaces the found players and keeps the UserId that came with them, which AskForId later
    /// hands to the search popup. The list then starts from the top.
    /// </summary>
    private void Search() => _Api(new FriendSearchGet(), (answer, _) =>
    {
        (_found, _Linker.UserId) = (answer.SearchUsers, answer.UserId);
        Show();
    });

    /// <param name="place">Where the list stands, from 0 to 1.</param>
    private void Show(float place = 0)
    {
        // WaitingFriends are those the player has asked, and ApplyingFriends are those who have
        // asked the player.
        var players = _tab switch
        {
            FriendTabType.Friend => _friends.Friends,
            FriendTabType.SendRequest => _friends.WaitingFriends,
            FriendTabType.ReceiveRequest => _friends.ApplyingFriends,
            _ => _found,
        };
        ShowCounts();
        // Panels are made anew because their button states are worked out in the constructor from
        // the counts in _friends.
        _ViewModel.FriendScroll.List = [.. players.Select(player => new FriendUserProfilePanelViewModel(player, _friends, _tab, Ask, () => ShowProfile(player)))];
        _ViewModel.FriendScroll.ScrollPositon = place;
        // Each empty-list label belongs to one tab; an empty search result shows none of the
        // three.
        _ViewModel.NonFriendLabel_State = ViewStateUtil.IsVisible(_tab is FriendTabType.Friend && players.Length == 0);
        _ViewModel.NonRequestLabel_State = ViewStateUtil.IsVisible(_tab is FriendTabType.SendRequest && players.Length == 0);
        _ViewModel.NonAcceptLabel_State = ViewStateUtil.IsVisible(_tab is FriendTabType.ReceiveRequest && players.Length == 0);
        _ViewModel.Caution01_State = ViewStateUtil.IsVisible(_tab is FriendTabType.SendRequest);
        _ViewModel.Caution02_State = ViewStateUtil.IsVisible(_tab is FriendTabType.ReceiveRequest);
        _ViewModel.UnderButtonGroup_State = ViewStateUtil.IsVisible(_tab is FriendTabType.Serch);
    }

    /// <summary>
    /// Writes the counts for friends and both kinds of requests whatever the tab, then shows the
    /// request groups only on their own tabs.
    /// </summary>
    private void ShowCounts()
    {
        (_ViewModel.CurrentFriendNum, _ViewModel.MaxFriendNum) = Count(_friends.Friends, _friends.MaxFriendNum);
        (_ViewModel.CurrentRequestNum, _ViewModel.MaxRequestNum) = Count(_friends.WaitingFriends, _friends.MaxWaitingFriendNum);
        (_ViewModel.CurrentAcceptNum, _ViewModel.MaxAcceptNum) = Count(_friends.ApplyingFriends, _friends.MaxApplyingFriendNum);
        // Warns on the sent requests tab that the player's own friend list is full.
        _ViewModel.MaxFriendBalloon_State = ViewStateUtil.IsVisible(_tab is FriendTabType.SendRequest && _friends.Friends.Length >= _friends.MaxFriendNum);
        _ViewModel.RequestNumGroup_State = ViewStateUtil.IsVisible(_tab is FriendTabType.SendRequest);
        _ViewModel.AcceptNumGroup_State = ViewStateUtil.IsVisible(_tab is FriendTabType.ReceiveRequest);

        // The current number turns red once the limit is reached: 30 of 30 is red, 29 of 30 keeps
        // the default colour.
        static (string Current, string Most) Count(FriendUser[] players, int most) =>
            (Util.String.GetColorText($"{players.Length}", players.Length >= most ? ColorPalette.Red : ColorPalette.Default), $"{most}");
    }

    /// <summary>
    /// Opens the decision popup for one player. OnComplete doesn't come when the player backs out
    /// or when a request is refused, so the list then stays as it is.
    /// </summary>
    private void Ask(FriendPopupType type, UserProfile player) => _ViewModel.FriendPopupContent.ActionArgs = new()
    {
        FriendContentData = _friends,
        Profile = player,
        PopupType = type,
        OnComplete = friends =>
        {
            // Needed because after a failed acceptance the popup hands back newly fetched lists in
            // another object.
            _friends = friends;
            // The others stay in their places, and somebody new comes in for who was asked.
            if (_tab is FriendTabType.Serch)
                Search();
            else
                Show();
        },
    };

    /// <summary>
    /// Looks a player up by ID and passes the one found on to Ask as a new request, so both ways of
    /// asking share the same confirmation and result.
    /// </summary>
    private void AskForId() => _ViewModel.SerchUserContent.ActionArgs = new()
    {
        UserId = _Linker.UserId,
        SerchType = SerchUserPopupController.SerchType.Friend,
        OnCompleteAction = found => Ask(FriendPopupType.Request, ((FriendSearchuserIdContents)found).SearchUser!.UserProfile!),
    };

    /// <summary>From the profile, the way back leads to the same tab and the same people.</summary>
    private void ShowProfile(FriendUser player) => _ChangeContent?.Invoke((int)ContentId.Profile, new ProfileLinkerModel
    {
        UserId = player.UserProfile!.UserId,
        BackAction = () => _ChangeContent?.Invoke((int)ContentId.Friend, new FriendContentLinkerModel
        {
            TabType = _tab,
            SerchFriends = _tab is FriendTabType.Serch ? _found : null,
            UserId = _Linker.UserId,
            SerchScrollPos = _ViewModel.FriendScroll.ScrollPositon,
            BackAction = _Linker.BackAction,
        }, true),
    }, true);
}

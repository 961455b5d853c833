using Clubroom.Client.Screens.Recovery;
using Clubroom.Client.Screens.Shop;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Frame;

/// <summary>What a content hands to the header above it; everything is optional.</summary>
public sealed class HeaderLinker
{
    /// <summary>Refresh currencies and status only.</summary>
    public bool OnlyRefreshUserStatus;

    /// <summary>Refresh the balance of notes only.</summary>
    public bool OnlyRefreshVirtualMoneyData;

    public ContentId SceneId;

    /// <summary>The key of the title, where it is not the content's usual one.</summary>
    public string? Title;

    public int EventId;
    public Action? BackButtonAction;
    public Action? MissionBackButtonAction;
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
    public Action<int, Action?>? ChangeMypageBackground;
    public Action<Action?>? ChangeMypageBeginnerMission;

    /// <summary>Told whether the player bought something in the notes shop.</summary>
    public Action<NotesShopNoteNumModel?, bool>? OnNotesShopPopupCompleted;

    public Action? OnPresnetPopupCompleted;

    /// <summary>Given back by the header: opens its notes shop.</summary>
    public Action? OpenNotesShopPopup;

    /// <summary>SP was unlocked on this very visit.</summary>
    public bool IsOpenSp;

    /// <summary>Told of each recovery of stamina or SP, with the item that was used; none for notes.</summary>
    public Action<Item?>? OnRecovery;
}

public sealed class HeaderViewModel : ViewModelBase
{
    public string ContentsTitleLabel = "";
    public ViewState ContentsTitleLabel_State;
    public TapAction? ButtonHowToPlay;
    public ViewState ButtonHowToPlay_State;
    public HeaderUserStatusController BlueBackContent = new();
    public string NotesNumLabel = "";
    public TapAction? NotesShopButton;
    public string CoinNumLabel = "";
    public string MemoryPieceNumLabel = "";
    public string MedalNumLabel = "";
    public ViewState MemoryPieceNumLabelContent, MedalNumLabelContent;
    public TapAction? ButtonBack;
    public ViewState ButtonBack_State;
    public TapAction? ButtonMenu;

    [Bind(Hierarchy = R.Hierarchies.RecoveryPopup)]
    public RecoveryPopupContentController RecoveryPopupContent = new();

    [Bind(Hierarchy = R.Hierarchies.GlobalMenuContent)]
    public GlobalMenuContentController GlobalMenuContent = new();

    [Bind(Hierarchy = R.Hierarchies.HelpPopup)]
    public HelpPopupController HelpPopup = new();
}

/// <summary>The header of every content: title, currencies, the player's status and the ways out.</summary>
public sealed class HeaderController : Controller<HeaderViewModel, HeaderLinker>
{
    private static HeaderController? _shown;

    private HeaderViewModel _ViewModel = null!;
    private HeaderLinker _Linker = null!;

    /// <summary>Shows on the header that stands what the player has now.</summary>
    internal static void Update()
    {
        if (_shown is { IsAlive: true } header)
            header.ShowData();
    }

    /// <summary>Asks the server for what the header shows, after an answer that did not tell. With the status comes an update.</summary>
    internal static void Ask(bool forStatus, bool forNotes)
    {
        if (_shown is not { IsAlive: true } header)
            return;
        if (forStatus)
            header._Api(new HeaderGet(), null);
        if (forNotes)
            VirtualMoneyInfo.UpdateVirtualMoneyNum();
    }

    protected override void _Action(HeaderViewModel viewModel, HeaderLinker? args)
    {
        (_shown, _ViewModel) = (this, viewModel);
        var linker = args ?? new();
        if (linker.OnlyRefreshVirtualMoneyData)
        {
            ShowNotes();
            return;
        }
        if (linker.OnlyRefreshUserStatus)
        {
            ShowData();
            return;
        }

        _Linker = linker;
        // The home's student is the title there, and there is nowhere to go back to.
        var isHome = linker.SceneId == ContentId.Mypage;
        viewModel.ContentsTitleLabel = isHome ? "" : GetTitle(linker);
        viewModel.ContentsTitleLabel_State = viewModel.ButtonBack_State = ViewStateUtil.IsVisible(!isHome);
        ShowData(linker.IsOpenSp);
        viewModel.ButtonMenu = OpenMenu;
        linker.OpenNotesShopPopup = () => NotesShop.Open(LeaveNotesShop);
        viewModel.NotesShopButton = () => linker.OpenNotesShopPopup();
        viewModel.ButtonBack = GoBack;
        viewModel.ButtonHowToPlay_State = ViewStateUtil.IsVisible(linker.EventId != 0 || MainContents.Describe(linker.SceneId)?.HasHelp == true);
        viewModel.ButtonHowToPlay = () => viewModel.HelpPopup.ActionArgs = new()
        {
            ContentId = linker.SceneId,
            EventId = linker.EventId,
        };
    }

    private static string GetTitle(HeaderLinker linker)
    {
        if ((linker.Title ?? MainContents.Describe(linker.SceneId)?.Title) is { Length: > 0 } key)
            return LocalizeUtil.GetUILocalizeText($"[@#{key}]");
        Log.Error($"{linker.SceneId} has no title: name it in its [MainContentController].");
        return "";
    }

    private void ShowData(bool isOpenSp = false)
    {
        ShowNotes();
        var status = HeaderInfo.UserStatus;
        _ViewModel.CoinNumLabel = Util.Item.GetItemNumText(status.CoinNum);
        _ViewModel.MemoryPieceNumLabel = Util.Item.GetItemNumText(status.MemoryPieceNum);
        _ViewModel.MedalNumLabel = Util.Item.GetItemNumText(status.MedalNum);
        var isHome = _Linker.SceneId == ContentId.Mypage;
        _ViewModel.MemoryPieceNumLabelContent = ViewStateUtil.IsVisible(isHome);
        _ViewModel.MedalNumLabelContent = ViewStateUtil.IsVisible(isHome || _Linker.SceneId == ContentId.MyBoard);
        _ViewModel.BlueBackContent.ActionArgs = new HeaderUserStatusLinkerModel
        {
            IsOpenSp = isOpenSp,
            HasRank = isHome,
            ShowRecoveryPopup = OpenRecovery,
            UpdateNoteNum = ShowNotes,
            OnNotesShopPopupCompleted = isHome ? isBuy => _Linker.OnNotesShopPopupCompleted?.Invoke(null, isBuy) : null,
        };
    }

    private void ShowNotes() => _ViewModel.NotesNumLabel = Util.Item.GetItemNumText(VirtualMoneyInfo.GetTotalNotesNum());

    private void OpenRecovery(RecoveryPopupContentLinkerModel recovery)
    {
        recovery.OnRecovery += _Linker.OnRecovery;
        _ViewModel.RecoveryPopupContent.ActionArgs = recovery;
    }

    private void OpenMenu() => _ViewModel.GlobalMenuContent.ActionArgs = new GlobalMenuContentLinkerModel
    {
        ChangeContent = _Linker.ChangeContent,
        MissionBackButtonAction = _Linker.MissionBackButtonAction,
        ChangeMypageBackground = _Linker.ChangeMypageBackground,
        ChangeMypageBeginnerMission = _Linker.ChangeMypageBeginnerMission,
        OnPresnetPopupCompleted = _Linker.OnPresnetPopupCompleted,
        SceneId = _Linker.SceneId,
        EventId = _Linker.EventId,
        OnNotesShopPopupCompleted = LeaveNotesShop,
    };

    private void LeaveNotesShop(NotesShopNoteNumModel? notes, bool isBuy)
    {
        ShowNotes();
        _Linker.OnNotesShopPopupCompleted?.Invoke(notes, isBuy);
    }

    private void GoBack()
    {
        if (_Linker.BackButtonAction is { } goBack)
        {
            goBack();
            return;
        }
        Log.Error("バックボタンにアクションが設定されていません");
    }
}

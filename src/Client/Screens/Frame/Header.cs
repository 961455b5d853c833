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
    public int EventId;
    public Action? BackButtonAction;
    public Action? MissionBackButtonAction;
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;
    public Action<int, Action?>? ChangeMypageBackground;
    public Action<Action?>? ChangeMypageBeginnerMission;

    /// <summary>Told whether the player bought something in the notes shop.</summary>
    public Action<bool>? OnNotesShopPopupCompleted;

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
    private static readonly Dictionary<ContentId, string> Titles = new()
    {
        [ContentId.ChapterSelect] = "楽曲選択画面_章選択画面：共通_ヘッダータイトル",
        [ContentId.CardContents] = "カードTOP_#カードTOP_ヘッダータイトル",
        [ContentId.CardEnhance] = "カード強化：Lv強化_強化カード選択画面_タイトル",
        [ContentId.Gacha] = "ガチャ_ガチャTOP_ヘッダータイトル",
        [ContentId.GachaResult] = "ガチャ演出_ガチャリザルト_タイトル",
        [ContentId.MainStoryAlbum] = "メインストーリーアルバム_アルバム_ヘッダータイトル",
        [ContentId.StoryList] = "ストーリー一覧_ストーリーTOP_ヘッダータイトル",
        [ContentId.MyBoard] = "マイボードTOP_マイボードTOP画面_タイトル",
        [ContentId.StudentNoteBook] = "生徒名簿_生徒名簿TOP_生徒名簿",
        [ContentId.Mission] = "課題_基本画面_ヘッダー",
        [ContentId.CardFormation] = "カード編成_カード編成TOP_タイトル",
        [ContentId.Trade] = "トレード_トレード一覧画面_タイトル",
        [ContentId.RaidEvent] = "イベントTOP_イベントTOP_ヘッダータイトル",
        [ContentId.Profile] = "プロフィール_プロフィール（成績タブ）_タイトル",
        [ContentId.ItemList] = "アイテム一覧_アイテム一覧画面_タイトル",
        [ContentId.EventNotice] = "イベント紹介_登場部員ページ_ヘッダータイトル",
        [ContentId.BeginnerMission] = "新任課題_基本画面_新任課題",
        [ContentId.Friend] = "フレンド_フレンド一覧_タイトル",
        [ContentId.EventNoticeSummary] = "イベント紹介_あらすじページ_ヘッダータイトル",
        [ContentId.StepupMission] = ".5イベント_特別課題_ヘッダータイトル",
        [ContentId.RaidEvent_Ranking] = "イベントランキング一覧_ランキングＴＯＰ_ヘッダータイトル",
    };

    private static readonly ContentId[] WithHelp =
    [
        ContentId.CardEnhance, ContentId.StoryList, ContentId.MyBoard, ContentId.StudentNoteBook, ContentId.CardFormation, ContentId.Trade,
    ];

    private static HeaderController? _shown;

    private HeaderViewModel _ViewModel = null!;
    private HeaderLinker _Linker = null!;

    /// <summary>Shows on the header that stands what the player has now, asking the server for what is not known.</summary>
    internal static void Update(bool asksForStatus, bool asksForNotes)
    {
        if (_shown is not { IsAlive: true } header)
            return;
        // The answer comes here again, with the status.
        if (asksForStatus)
            header._Api(new HeaderGet(), null);
        else
            header.ShowData();
        if (asksForNotes)
            VirtualMoneyInfo.UpdateVirtualMoneyNum(_ => header.ShowNotes());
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
        viewModel.ContentsTitleLabel = GetTitle(linker);
        // The home's student is the title there, and there is nowhere to go back to.
        viewModel.ContentsTitleLabel_State = viewModel.ButtonBack_State = ViewStateUtil.IsVisible(linker.SceneId != ContentId.Mypage);
        ShowData(linker.IsOpenSp);
        viewModel.ButtonMenu = OpenMenu;
        linker.OpenNotesShopPopup = EarnNotesPopupController.Show;
        viewModel.NotesShopButton = EarnNotesPopupController.Show;
        viewModel.ButtonBack = GoBack;
        viewModel.ButtonHowToPlay_State = ViewStateUtil.IsVisible(WithHelp.Contains(linker.SceneId) || linker.EventId != 0);
        viewModel.ButtonHowToPlay = () => viewModel.HelpPopup.ActionArgs = new()
        {
            ContentId = linker.SceneId,
            EventId = linker.EventId,
        };
    }

    private static string GetTitle(HeaderLinker linker)
    {
        if (linker.SceneId == ContentId.StageSelect)
        {
            var type = MasterUtil.Find<MstEvents>(linker.EventId)?.eventType ?? 0;
            return Text(type == 0 ? "ステージ選択画面_ステージ選択画面：画面左_ヘッダータイトル" : "イベントステージ選択画面_イベントステージ選択_ヘッダータイトル");
        }
        return Titles.TryGetValue(linker.SceneId, out var key) ? Text(key) : linker.SceneId.ToString();
    }

    private static string Text(string key) => LocalizeUtil.GetUILocalizeText($"[@#{key}]");

    private void ShowData(bool isOpenSp = false)
    {
        ShowNotes();
        var status = HeaderInfo.UserStatus;
        _ViewModel.CoinNumLabel = Util.Item.GetItemNumText(status.CoinNum);
        _ViewModel.MemoryPieceNumLabel = Util.Item.GetItemNumText(status.MemoryPieceNum);
        _ViewModel.MedalNumLabel = Util.Item.GetItemNumText(status.MedalNum);
        var isHome = _Linker.SceneId == ContentId.Mypage;
        _ViewModel.MemoryPieceNumLabelContent = _ViewModel.MedalNumLabelContent = ViewStateUtil.IsVisible(isHome);
        _ViewModel.BlueBackContent.ActionArgs = new HeaderUserStatusLinkerModel
        {
            IsOpenSp = isOpenSp,
            HasRank = isHome,
            ShowRecoveryPopup = OpenRecovery,
            UpdateNoteNum = ShowNotes,
            OnNotesShopPopupCompleted = isHome ? _Linker.OnNotesShopPopupCompleted : null,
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
        OnNotesShopPopupCompleted = isBuy =>
        {
            _Input.Lock = false;
            ShowNotes();
            _Linker.OnNotesShopPopupCompleted?.Invoke(isBuy);
        },
    };

    private void GoBack()
    {
        if (_Linker.BackButtonAction is { } goBack)
        {
            goBack();
            return;
        }
        Log.Error("バックボタンにアクションが設定されていません");
        _Input.Lock = false;
    }
}

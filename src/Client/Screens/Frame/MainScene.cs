/*
 * Declares the view model of the main scene and two popups. MainViewModel holds one controller for
 * each content, and the attribute on the field ties it to a SceneDefine.ContentId and names its
 * localization keys, its help flag and its kind of expiry. ChangeDayPopupController just opens its
 * popup, while DateExpiredPopupController first turns the linker's Banner.ExpiredContentType into
 * a title and a body. Gacha, Event and Campaign occur both on the fields here and as cases in
 * Keys, so a new kind of expiry needs a case there as well.
 */
using Clubroom.Client.Screens.Board;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Formation;
using Clubroom.Client.Screens.Gacha;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Screens.Students;
using Define;

namespace Clubroom.Client.Screens.Frame;

/// <summary>The main scene: one field for each content that it can show, over a common background.</summary>
public class MainViewModel : ViewModelBase
{
    public SchoolAnbientSoundViewModel SchoolAnbientSound = new();
    public ViewState Contents_State;
    public MainSceneBackgroundController BackgroundContent = new();
    public ChangeDayPopupController ChangeDayPopup = new();

    /// <summary>
    /// The content controllers are built together with this view model, not when a content opens,
    /// so work in their constructors would delay the whole scene. Mypage is the only content
    /// without a Title.
    /// </summary>
    [MainContentController(SceneDefine.ContentId.Mypage, MissionButton = "課題_遷移先ラベル_遷移先7")]
    public MypageController Contents_Mypage = new();

    /// <summary>
    /// StageSelect and MyBoard carry Campaign too, so the expiry type alone does not identify a
    /// content; Keys gives all three the same text.
    /// </summary>
    [MainContentController(SceneDefine.ContentId.ChapterSelect, Title = "楽曲選択画面_章選択画面：共通_ヘッダータイトル",
        MissionButton = "課題_遷移先ラベル_遷移先2", HowToGetButton = "遷移ボタン2", Expired = Banner.ExpiredContentType.Campaign)]
    public ChapterSelectContentController Contents_ChapterSelect = new();

    [MainContentController(SceneDefine.ContentId.Mission, Title = "課題_基本画面_ヘッダー", HowToGetButton = "遷移ボタン4")]
    public MissionController Contents_Mission = new();

    [MainContentController(SceneDefine.ContentId.StepupMission, Title = ".5イベント_特別課題_ヘッダータイトル", Expired = Banner.ExpiredContentType.Event)]
    public StepupMissionContentController Contents_StepupMission = new();

    [MainContentController(SceneDefine.ContentId.BeginnerMission, Title = "新任課題_基本画面_新任課題")]
    public BeginnerMissionController Contents_BeginnerMission = new();

    [MainContentController(SceneDefine.ContentId.StageSelect, Title = "ステージ選択画面_ステージ選択画面：画面左_ヘッダータイトル", Expired = Banner.ExpiredContentType.Campaign)]
    public StageSelectContentController Contents_StageSelect = new();

    [MainContentController(SceneDefine.ContentId.CardContents, Title = "カードTOP_#カードTOP_ヘッダータイトル", MissionButton = "課題_遷移先ラベル_遷移先4")]
    public CardContentsController Contents_CardContents = new();

    /// <summary>
    /// Has the same MissionButton key as CardContents, so that key does not lead back to a single
    /// content.
    /// </summary>
    [MainContentController(SceneDefine.ContentId.CardEnhance, Title = "カード強化：Lv強化_強化カード選択画面_タイトル", HasHelp = true, MissionButton = "課題_遷移先ラベル_遷移先4")]
    public CardEnhanceContentController Contents_CardEnhance = new();

    [MainContentController(SceneDefine.ContentId.Gacha, Title = "ガチャ_ガチャTOP_ヘッダータイトル",
        MissionButton = "課題_遷移先ラベル_遷移先1", HowToGetButton = "遷移ボタン1", Expired = Banner.ExpiredContentType.Gacha)]
    public GachaController Contents_Gacha = new();

    [MainContentController(SceneDefine.ContentId.CardFormation, Title = "カード編成_カード編成TOP_タイトル", HasHelp = true)]
    public CardFormationContentController Contents_CardFormation = new();

    [MainContentController(SceneDefine.ContentId.StoryList, Title = "ストーリー一覧_ストーリーTOP_ヘッダータイトル", HasHelp = true, MissionButton = "課題_遷移先ラベル_遷移先8")]
    public StoryListContentController Contents_StoryList = new();

    /// <summary>
    /// The numbers in the two button keys are independent: 遷移先3 goes with 遷移ボタン5 here, while
    /// MyBoard pairs 5 with 3. Do not derive one from the other.
    /// </summary>
    [MainContentController(SceneDefine.ContentId.StudentNoteBook, Title = "生徒名簿_生徒名簿TOP_生徒名簿",
        HasHelp = true, MissionButton = "課題_遷移先ラベル_遷移先3", HowToGetButton = "遷移ボタン5")]
    public StudentNotebookController Contents_StudentNoteBook = new();

    [MainContentController(SceneDefine.ContentId.MainStoryAlbum, Title = "メインストーリーアルバム_アルバム_ヘッダータイトル")]
    public MainStoryAlbumContentController Contents_MainStoryAlbum = new();

    [MainContentController(SceneDefine.ContentId.MyBoard, Title = "マイボードTOP_マイボードTOP画面_タイトル",
        HasHelp = true, MissionButton = "課題_遷移先ラベル_遷移先5", HowToGetButton = "遷移ボタン3", Expired = Banner.ExpiredContentType.Campaign)]
    public MyBoardContentController Contents_MyBoard = new();

    [MainContentController(SceneDefine.ContentId.RaidEvent, Title = "イベントTOP_イベントTOP_ヘッダータイトル",
        MissionButton = "課題_遷移先ラベル_遷移先6", HowToGetButton = "遷移ボタン6", Expired = Banner.ExpiredContentType.Event)]
    public RaidEventController Contents_RaidEvent = new();

    [MainContentController(SceneDefine.ContentId.EventNotice, Title = "イベント紹介_登場部員ページ_ヘッダータイトル")]
    public EventNoticeContentController Contents_EventNotice = new();

    [MainContentController(SceneDefine.ContentId.Profile, Title = "プロフィール_プロフィール（成績タブ）_タイトル")]
    public ProfileController Contents_Profile = new();

    [MainContentController(SceneDefine.ContentId.ItemList, Title = "アイテム一覧_アイテム一覧画面_タイトル")]
    public ItemListContentController Contents_ItemList = new();

    [MainContentController(SceneDefine.ContentId.Friend, Title = "フレンド_フレンド一覧_タイトル")]
    public FriendContentController Contents_Friend = new();

    [MainContentController(SceneDefine.ContentId.Trade, Title = "トレード_トレード一覧画面_タイトル", HasHelp = true)]
    public TradeContentController Contents_Trade = new();
}

public sealed class ChangeDayPopupLinkerModel : PopupLinkerModelBase;

/// <summary>Tells that a new day of the game has begun; it leads home and cannot be put off.</summary>
public sealed class ChangeDayPopupController : PopupControllerBase<ChangeDayPopupViewModel, ChangeDayPopupLinkerModel>
{
    /// <summary>
    /// Passes args on unread, so null gets as far as _ShowPopup. The notAndroidBack argument is
    /// what differs from the call in DateExpiredPopupController.
    /// </summary>
    protected override void _Action(ChangeDayPopupViewModel viewModel, ChangeDayPopupLinkerModel? args) =>
        _ShowPopup(viewModel, args, notAndroidBack: true);
}

public sealed class ChangeDayPopupViewModel : PopupViewModelBase;

public sealed class DateExpiredPopupLinker : PopupLinkerModelBase
{
    /// <summary>
    /// Selects the pair of texts in Keys; a value without a case there leaves both labels empty.
    /// </summary>
    public Banner.ExpiredContentType BannerContentType;

    /// <summary>Opened from a banner of the home.</summary>
    public bool IsMypage;
}

/// <summary>Tells that what the player asked for has ended.</summary>
public sealed class DateExpiredPopupController : PopupControllerBase<DateExpiredPopupViewModel, DateExpiredPopupLinker>
{
    protected override void _Action(DateExpiredPopupViewModel viewModel, DateExpiredPopupLinker? args)
    {
        // Args must not be null here, since Keys reads the linker straight away. The labels are
        // filled before _ShowPopup is called.
        var (title, body) = Keys(args!);
        viewModel.TitleLabel = Text(title);
        viewModel.BodyLabel = Text(body);
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// An empty key skips the lookup and stays empty. Any other is wrapped for LocalizeUtil, so
    /// "abc" is asked for as "[@#abc]".
    /// </summary>
    private static string Text(string key) => key == "" ? "" : LocalizeUtil.GetUILocalizeText($"[@#{key}]");

    /// <summary>
    /// Puts the keys together from fixed pieces. They have to match the localization entries
    /// character for character, full-width brackets included, so a change of spelling here loses
    /// the text.
    /// </summary>
    private static (string Title, string Body) Keys(DateExpiredPopupLinker linker)
    {
        const string common = "エラーポップアップ_3.ゲーム内共通_";
        // Matters for Gacha and Event only; the other cases have one text wherever the popup was
        // opened from. Gacha from the home gives 期限切れガチャ（マイペバナー）タイトル after the common prefix.
        var from = linker.IsMypage ? "（マイペバナー）" : "（グローバルメニューでマイぺ外の時）";
        return linker.BannerContentType switch
        {
            Banner.ExpiredContentType.Gacha => ($"{common}期限切れガチャ{from}タイトル", $"{common}期限切れガチャ{from}本文"),
            Banner.ExpiredContentType.Event => ($"{common}期限切れイベント{from}タイトル", $"{common}期限切れイベント{from}本文"),
            Banner.ExpiredContentType.NotesShop => ($"{common}期限切れ販売物タイトル", $"{common}期限切れ販売物本文"),
            Banner.ExpiredContentType.Campaign => ("マイページバナー_期限切れPU_PU名", "マイページバナー_期限切れPU_文言"),
            Banner.ExpiredContentType.Item => ($"{common}期限切れアイテム使用タイトル", $"{common}期限切れアイテム使用本文"),
            _ => ("", ""),
        };
    }
}

public sealed class DateExpiredPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// Holds the finished text, not the key.
    /// </summary>
    public string TitleLabel = "";
    public string BodyLabel = "";
}

using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Formation;
using Clubroom.Client.Screens.Gacha;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Missions;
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

    [MainContentController(SceneDefine.ContentId.Mypage)]
    public MypageController Contents_Mypage = new();

    [MainContentController(SceneDefine.ContentId.ChapterSelect)]
    public ChapterSelectContentController Contents_ChapterSelect = new();

    [MainContentController(SceneDefine.ContentId.Mission)]
    public MissionController Contents_Mission = new();

    [MainContentController(SceneDefine.ContentId.StepupMission)]
    public StepupMissionContentController Contents_StepupMission = new();

    [MainContentController(SceneDefine.ContentId.BeginnerMission)]
    public BeginnerMissionController Contents_BeginnerMission = new();

    [MainContentController(SceneDefine.ContentId.StageSelect)]
    public StageSelectContentController Contents_StageSelect = new();

    [MainContentController(SceneDefine.ContentId.CardContents)]
    public CardContentsController Contents_CardContents = new();

    [MainContentController(SceneDefine.ContentId.CardEnhance)]
    public CardEnhanceContentController Contents_CardEnhance = new();

    [MainContentController(SceneDefine.ContentId.Gacha)]
    public GachaController Contents_Gacha = new();

    [MainContentController(SceneDefine.ContentId.CardFormation)]
    public CardFormationContentController Contents_CardFormation = new();

    [MainContentController(SceneDefine.ContentId.StoryList)]
    public StoryListContentController Contents_StoryList = new();

    [MainContentController(SceneDefine.ContentId.StudentNoteBook)]
    public StudentNotebookController Contents_StudentNoteBook = new();

    [MainContentController(SceneDefine.ContentId.MainStoryAlbum)]
    public MainStoryAlbumContentController Contents_MainStoryAlbum = new();
}

public sealed class ChangeDayPopupLinkerModel : PopupLinkerModelBase;

/// <summary>Tells that a new day of the game has begun; it leads home and cannot be put off.</summary>
public sealed class ChangeDayPopupController : PopupControllerBase<ChangeDayPopupViewModel, ChangeDayPopupLinkerModel>
{
    protected override void _Action(ChangeDayPopupViewModel viewModel, ChangeDayPopupLinkerModel? args) =>
        _ShowPopup(viewModel, args, notAndroidBack: true);
}

public sealed class ChangeDayPopupViewModel : PopupViewModelBase;

public sealed class DateExpiredPopupLinker : PopupLinkerModelBase
{
    public Banner.ExpiredContentType BannerContentType;

    /// <summary>Opened from a banner of the home.</summary>
    public bool IsMypage;
}

/// <summary>Tells that what the player asked for has ended.</summary>
public sealed class DateExpiredPopupController : PopupControllerBase<DateExpiredPopupViewModel, DateExpiredPopupLinker>
{
    protected override void _Action(DateExpiredPopupViewModel viewModel, DateExpiredPopupLinker? args)
    {
        var (title, body) = Keys(args!);
        viewModel.TitleLabel = Text(title);
        viewModel.BodyLabel = Text(body);
        _ShowPopup(viewModel, args);
    }

    private static string Text(string key) => key == "" ? "" : LocalizeUtil.GetUILocalizeText($"[@#{key}]");

    private static (string Title, string Body) Keys(DateExpiredPopupLinker linker)
    {
        const string common = "エラーポップアップ_3.ゲーム内共通_";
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
    public string TitleLabel = "";
    public string BodyLabel = "";
}

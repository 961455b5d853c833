/*
 * Turns the buttons of the main page into jumps to screens, popups and test scenes. BindScreens
 * holds mostly those that change the scene, BindParts those that open a part on this very page by
 * setting its ActionArgs. Number fields are read by Read when a button is tapped, not when it is
 * bound, so what was typed last counts. The list of places is drawn from MainContents and
 * SceneId.All, so a scene added there gets a row without a button being written for it.
 */
using System.Globalization;
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Samples;
using Clubroom.Client.Screens.Shop;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Screens.Title.Tutorial;
using Clubroom.Engine.Ui;
using static Define.CardEnhance;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Debug;

public sealed class DebugBootMainViewModel : ViewModelBase
{
    // Screens.
    public TapAction? TitleContentButton, MypageButton, ChapterButton, PracticeButton, StoryListButton, AlbumButton, GachaButton, MyBoardButton;
    public TapAction? CardTopButton, CardFormationButton, ProfileButton, ItemListButton, FriendButton, TradeButton, StepupMissionButton;
    public TapAction? CardEnhanceButton, StudentNotebookButton, CardDetailButton;
    /// <summary>
    /// The content type does not spare the parsing: a field may still be empty, which Read turns
    /// into a fallback.
    /// </summary>
    public InputFieldModel CardContentsCardIdInput = Number(), CardContentsEnhanceInput = Number(), StudentNotebookCharaIdInput = Number(), CardDetailInput = Number();

    // Parts of screens.
    public TapAction? EventTalkButton, CharaGetMotionTestButton, CoinShopButton, EventLessonButton, TutorialGachaDetailButton, MainStoryReleaseButton;
    public EventGiftTalkController EventGiftTalk = new();
    public CharaGetMotionController CharaGetMotion = new();
    public CoinShopContentController CoinShopContent = new();
    public EventLessonStoryContentController EventLesson = new();
    public CardDetailPopupController CardDetailPopup = new();
    public TutorialGachaDetailPopupController TutorialGachaDetailPopup = new();
    public TutorialGachaCardDetailPopupController TutorialGachaCardDetailPopup = new();
    public StoryReleasePopupController MainStoryReleasePopup = new();

    // Test scenes.
    public TapAction? PaymentTestButton, SoundTestButton, FaceMotionTestButton, SpineCheckTestButton, LoadingSampleButton;

    // Events of the attribution service that no screen sends.
    public TapAction? CompletionEventButton, LoginEventButton, TestEventButton;

    /// <summary>Every content and every scene that there is.</summary>
    public RvbScrollViewModel<DebugBootPlacePanelViewModel> PlaceScroll = new();

    /// <summary>
    /// Makes a new model with each call, so that no two fields share their text.
    /// </summary>
    private static InputFieldModel Number() => new() { ContentType = TextContent.IntegerNumber };
}

public sealed class DebugBootPlacePanelViewModel(string kind, string name, TapAction open) : ViewModelBase
{
    public string KindLabel = kind, NameLabel = name;
    public TapAction OpenButton = open;
}

/// <summary>Leads straight into any screen, with what it needs to be opened with.</summary>
public sealed class DebugBootMainController : Controller<DebugBootMainViewModel>
{
    /// <summary>The cards whose presentation is the longest, one for each of six students.</summary>
    private static readonly int[] PresentedCards = [104, 204, 304, 404, 504, 604];

    /// <summary>
    /// The buttons reach the view model through this field when tapped, so it is set before
    /// anything is bound.
    /// </summary>
    private DebugBootMainViewModel _ViewModel = null!;

    protected override void _Action(DebugBootMainViewModel viewModel)
    {
        _ViewModel = viewModel;
        VirtualMoneyInfo.UpdateVirtualMoneyNum(null);
        BindScreens();
        BindParts();
        viewModel.PaymentTestButton = () => SampleScenes.Open(R.Scenes.PaymentTest);
        viewModel.SoundTestButton = () => SampleScenes.Open(R.Scenes.SoundTest);
        viewModel.FaceMotionTestButton = () => SampleScenes.Open(R.Scenes.FaceMotionTest);
        viewModel.SpineCheckTestButton = () => SampleScenes.Open(R.Scenes.SpineCheckTest);
        viewModel.LoadingSampleButton = () => SampleScenes.Open(R.Scenes.LoadingSample);
        viewModel.CompletionEventButton = AttributionTrial.SendTutorialCompletion;
        viewModel.LoginEventButton = AttributionTrial.SendLogin;
        viewModel.TestEventButton = AttributionTrial.SendCustomTest;
        // Both sequences are lazy and are run through here, once for each start, with the contents
        // ahead of the scenes.
        viewModel.PlaceScroll.List = [.. Contents(), .. Scenes()];
    }

    /// <summary>
    /// Gives the fallback for empty text, text that is no integer and numbers beyond an int: "104"
    /// gives 104, "" and "99999999999" give otherwise. A typed 0 is a valid number and comes back
    /// as 0 whatever the fallback is. Whether the id exists is not looked up here.
    /// </summary>
    private static int Read(InputFieldModel input, int otherwise = 0) =>
        int.TryParse(input.Text, CultureInfo.InvariantCulture, out var number) ? number : otherwise;

    private void BindScreens()
    {
        // Title and Practice are scenes of their own. The contents below live within the main
        // scene, so To has to name both the scene and the content.
        _ViewModel.TitleContentButton = () => _ChangeScene(R.Scenes.Title);
        _ViewModel.PracticeButton = () => _ChangeScene(R.Scenes.Practice);
        _ViewModel.MypageButton = To(ContentId.Mypage);
        _ViewModel.ChapterButton = To(ContentId.ChapterSelect);
        _ViewModel.StoryListButton = To(ContentId.StoryList);
        _ViewModel.AlbumButton = To(ContentId.MainStoryAlbum);
        _ViewModel.GachaButton = To(ContentId.Gacha);
        _ViewModel.MyBoardButton = To(ContentId.MyBoard);
        _ViewModel.CardTopButton = To(ContentId.CardContents);
        _ViewModel.CardFormationButton = To(ContentId.CardFormation);
        _ViewModel.ProfileButton = To(ContentId.Profile);
        _ViewModel.ItemListButton = To(ContentId.ItemList);
        _ViewModel.FriendButton = To(ContentId.Friend);
        _ViewModel.TradeButton = To(ContentId.Trade);
        _ViewModel.StepupMissionButton = To(ContentId.StepupMission);
        // An empty field reads as 0, which Enhancement takes as "no card" and answers with the top
        // page.
        _ViewModel.CardEnhanceButton = () => _ChangeMainScene(ContentId.CardEnhance, Enhancement(Read(_ViewModel.CardContentsCardIdInput)));
        // No fallback is given, so an empty field passes 0 as the character's id.
        _ViewModel.StudentNotebookButton = () => _ChangeMainScene(
            ContentId.StudentNoteBook, new StudentNotebookLinkerModel { MstCharacterId = Read(_ViewModel.StudentNotebookCharaIdInput) });
        // Without a number the first row of the card table is shown. That row is looked up with
        // each tap, even if a number was typed, so the table must not be empty. The setting chosen
        // in the popup is only logged.
        _ViewModel.CardDetailButton = () => _ViewModel.CardDetailPopup.ActionArgs = new()
        {
            MstCardId = Read(_ViewModel.CardDetailInput, MasterUtil.GetTable<MstCards>()[0].id),
            OnCompleteCardDetail = (_, setting) => Log.Info($"{setting.SettingIllustType} {setting.SettingCostumeType}"),
        };
    }

    private void BindParts()
    {
        // Takes the first row of the table, which therefore needs at least one.
        _ViewModel.EventTalkButton = () => _ViewModel.EventGiftTalk.ActionArgs = new() { MstEventCharaGiftSerif = MasterUtil.GetTable<MstEventCharacterGiftSerifs>()[0] };
        // The upper bound of Next is excluded: the index runs from 0 to 5 over the six cards, and
        // the second number is 0, 1 or 2. Each tap draws anew.
        _ViewModel.CharaGetMotionTestButton = () => _ViewModel.CharaGetMotion.ActionArgs = new()
        {
            GetCharacterModels = [new(PresentedCards[Random.Shared.Next(PresentedCards.Length)], Random.Shared.Next(3))],
            FirstPlayAnimation = CharaGetMotionPhase.CardEnhance,
            IsAutoStart = true,
        };
        _ViewModel.CoinShopButton = () => _ViewModel.CoinShopContent.ActionArgs = new();
        _ViewModel.EventLessonButton = () => _ViewModel.EventLesson.ActionArgs = new() { Stories = MasterUtil.GetTable<MstEventChapterStories>() };
        // The two popups are linked here: choosing a card in the first one opens the second one
        // with that card.
        _ViewModel.TutorialGachaDetailButton = () => _ViewModel.TutorialGachaDetailPopup.ActionArgs = new()
        {
            GachaCardDetailPopupAction = card => _ViewModel.TutorialGachaCardDetailPopup.ActionArgs = new() { Card = card },
        };
        // Shows the last four stories in the order of the table, or fewer if there are no more.
        // Gender and name are fixed values, so the popup does not depend on the player. Afterwards
        // it leads to Mypage, with a linker of its own where To would pass null.
        _ViewModel.MainStoryReleaseButton = () => _ViewModel.MainStoryReleasePopup.ActionArgs = new()
        {
            StoryDetails = [.. MasterUtil.GetTable<MstMainStories>().TakeLast(4).Select(story => new StoryDetail { MstStoryId = story.id, StoryType = (int)Define.Story.StoryType.Main })],
            Gender = 1,
            AdvName = "仮",
            NextSceneData = new(R.Scenes.Main, new MainLinker { ContentId = (int)ContentId.Mypage, ContentLinker = new MypageLinker() }),
        };
    }

    /// <summary>
    /// The field for the enhancement has to hold a number that EnhanceType knows, since a cast from
    /// int accepts any value. Card "104" with that field empty gives the detail page of card 104
    /// with type 0; with both fields empty it is the top page.
    /// </summary>
    private CardEnhanceContentLinkerModel Enhancement(int card) => new()
    {
        CardContentsType = card == 0 ? CardContentsType.EnhanceTop : CardContentsType.EnhanceDetail,
        EnhanceType = (EnhanceType)Read(_ViewModel.CardContentsEnhanceInput),
        CardId = card,
    };

    /// <summary>
    /// Contents that MainContents does not report as existing are left out, so no row is made for
    /// them. The label is the name of the enum value, and the action is the same that the buttons
    /// get from To.
    /// </summary>
    private IEnumerable<DebugBootPlacePanelViewModel> Contents() =>
        from content in MainContents.Of(typeof(MainViewModel))
        where MainContents.Exists(content.Id)
        select new DebugBootPlacePanelViewModel("画面", content.Id.ToString(), To(content.Id));

    /// <summary>
    /// Opens every scene through SampleScenes, as the buttons of the test scenes do, and not
    /// through _ChangeScene.
    /// </summary>
    private static IEnumerable<DebugBootPlacePanelViewModel> Scenes() =>
        SceneId.All.Select(scene => new DebugBootPlacePanelViewModel("場面", scene.Name, () => SampleScenes.Open(scene)));

    /// <summary>
    /// Only builds the action; the scene changes when it is called. The null linker is passed on as
    /// it is.
    /// </summary>
    private TapAction To(ContentId content) => () => _ChangeMainScene(content, null);

    /// <param name="linker">None: the content is opened as when nobody says otherwise.</param>
    private static void _ChangeMainScene(ContentId content, MainContentLinkerBase? linker) =>
        _ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)content, ContentLinker = linker });
}

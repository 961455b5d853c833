/*
 * Opens popups about rewards, stories and stages, one per button. _Action keeps the view model
 * and, once game and master data are loaded, calls four Set methods that store the button
 * handlers. A handler opens its popup by setting ActionArgs on the popup controller in the view
 * model. Opened makes the answer appear in AnswerLabel; the popups for skipping a story and for
 * missing assets bring their own callbacks instead.
 */
using Clubroom.Client.Play.Practice;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Screens.Title;
using static Define.Story;

namespace Clubroom.Client.Screens.Gallery;

/// <summary>
/// The buttons are null until the controller has set them, whereas the popup controllers exist from
/// the start, so a handler can set their ActionArgs without a check.
/// </summary>
public sealed class SharedPageViewModel : ViewModelBase
{
    public TapAction? HelpButton;
    public TapAction? ItemButton;
    public TapAction? ReceivedButton;
    public TapAction? CompleteButton;
    public TapAction? PiecesButton;
    public TapAction? SkipButton;
    public TapAction? AlbumButton;
    public TapAction? StillButton;
    public TapAction? StoriesButton;
    public TapAction? NewStoriesButton;
    public TapAction? MissingButton;
    public TapAction? NextMainButton;
    public TapAction? NextButton;
    public TapAction? RestartButton;
    public TapAction? RewardButton;
    public TapAction? AllReadButton;
    public TapAction? StagesButton;
    public TapAction? StudentsButton;
    public TapAction? FreeButton;
    public TapAction? CodeButton;
    public TapAction? PracticeButton;
    public TapAction? GiveUpButton;

    public GameHelpPopupController GameHelpPopup = new();
    public ItemDetailPopupController ItemDetailPopup = new();
    public ReceiveRewardController ReceiveRewardPopup = new();
    public CompleteRewardPopupController CompleteRewardPopup = new();
    public MemoryPieceCheckPopupController MemoryPieceCheckPopup = new();
    public SkipStoryPopupContentController SkipStoryPopupContent = new();
    public ReleaseAlbumPopupController ReleaseAlbumPopup = new();
    public SpecialStoryStillReleasePopupController SpecialStoryStillReleasePopup = new();
    public ReleaseStoryListController ReleaseStoryListPopup = new();
    public StoryReleasePopupController StoryReleasePopup = new();
    public NotFoundAssetListPopupContentController NotFoundAssetListPopupContent = new();

    public NextMainStoryPlayPopupController NextMainStoryPlayPopup = new();
    public NextStoryPlayPopupController NextStoryPlayPopup = new();
    public StoryRestartPopupController StoryRestartPopup = new();
    public StoryRewardPopupController StoryRewardPopup = new();
    public StoryCompletePopupController StoryCompletePopup = new();
    public ReleaseStagePopupController ReleaseStagePopup = new();
    public ReleaseStageCharacterPopupController ReleaseStageCharacterPopup = new();
    public FreeModeReleasePopupController FreeModeReleasePopup = new();
    public SerialCodePopupController SerialCodePopup = new();
    public PracticeRestartPopupController PracticeRestartPopup = new();
    public PracticeRetireConfirmPopupController PracticeRetireConfirmPopup = new();

    public string AnswerLabel = "";
}

/// <summary>The popups that several screens share, with samples from the master tables.</summary>
public sealed class SharedPageController : Controller<SharedPageViewModel>
{
    /// <summary>
    /// Assigned before loading starts, because the Set methods and Opened use it without a null
    /// check.
    /// </summary>
    private SharedPageViewModel _ViewModel = null!;

    protected override void _Action(SharedPageViewModel viewModel)
    {
        _ViewModel = viewModel;
        _InitGame(() => _InitMaster(() =>
        {
            // The Set methods read master tables, so they belong inside the _InitMaster callback.
            // They come before _ShowScene, so that the buttons have their handlers when the scene
            // appears.
            SetRewardButtons();
            SetStoryButtons();
            SetNextStoryButtons();
            SetStageButtons();
            viewModel.CodeButton = () => viewModel.SerialCodePopup.ActionArgs = Opened(new SerialCodePopupLinkerModel());
            viewModel.HelpButton = () => viewModel.GameHelpPopup.ActionArgs = Opened(new GameHelpPopupLinkerModel { IsHelpFirtView = true });
            _ShowScene();
        }));
    }

    /// <summary>
    /// Builds the items now and not at the tap: a missing row would throw before _ShowScene is
    /// reached, instead of breaking a single button.
    /// </summary>
    private void SetRewardButtons()
    {
        // First throws if the table holds no SSR card. The card serves twice, as one of the items
        // and for the popup about memory pieces.
        var card = MasterUtil.GetTable<MstCards>().First(mst => mst.rarity == (int)Define.Rarity.RarityType.SSR);
        // The order counts, because the handlers below pick by index and range: 0 is FreeMoney, 1
        // Card, 2 CardBuildUp, 3 DefaultAchieve, 4 CharaFamiliarity and 5 Medal. A new item is
        // best added at the end.
        Item[] items =
        [
            Item.Create(1, (int)ItemType.FreeMoney, 300),
            Item.Create(card.id, (int)ItemType.Card, 1),
            Item.Create(MasterUtil.GetTable<MstItemCardExps>()[0].id, (int)ItemType.CardBuildUp, 12),
            Item.Create(MasterUtil.GetTable<MstUserAchievementNormals>()[0].id, (int)ItemType.DefaultAchieve, 1),
            Item.Create(MasterUtil.GetTable<MstItemBonds>()[0].id, (int)ItemType.CharaFamiliarity, 5),
            Item.Create(MasterUtil.GetTable<MstItemMedals>()[0].id, (int)ItemType.Medal, 20),
        ];
        _ViewModel.ItemButton = () => _ViewModel.ItemDetailPopup.ActionArgs = Opened(new ItemDetailPopupLinkerModel { Item = items[2] });
        _ViewModel.ReceivedButton = () => _ViewModel.ReceiveRewardPopup.ActionArgs = Opened(new ReceiveRewardLinkerModel { ItemList = items });
        // The end of a range is left out: 1..4 gives the items 1, 2 and 3, so the card, the
        // CardBuildUp item and the title.
        _ViewModel.CompleteButton = () => _ViewModel.CompleteRewardPopup.ActionArgs =
            Opened(new CompleteRewardPopupLinkerModel { RewardItems = items[1..4], IsComplete = true });
        // A range of one still gives an array, here with FreeMoney alone, which is what ItemList
        // takes.
        _ViewModel.RewardButton = () => _ViewModel.StoryRewardPopup.ActionArgs = Opened(new StoryRewardPopupLinkerModel { ItemList = items[..1] });
        _ViewModel.PiecesButton = () => _ViewModel.MemoryPieceCheckPopup.ActionArgs =
            Opened(new MemoryPieceCheckPopupLinkerModel { SelectCampaignCard = new() { MstCardId = card.id, HasCard = true } });
    }

    private void SetStoryButtons()
    {
        // Takes the first row of four story tables. The StoryType has to go with the table by
        // hand, since Sample cannot check that the two match.
        StoryDetail[] stories =
        [
            Sample<MstMainStories>(StoryType.Main, mst => mst.id),
            Sample<MstCharacterStories>(StoryType.Character, mst => mst.id),
            Sample<MstCardStories>(StoryType.Card, mst => mst.id),
            Sample<MstEventChapterStories>(StoryType.EventLesson, mst => mst.id),
        ];
        _ViewModel.StoriesButton = () => _ViewModel.ReleaseStoryListPopup.ActionArgs = Opened(new ReleaseStoryListLinkerModel { ReleaseStoryList = stories });
        // Takes the second to fourth main story, read at the tap. A table with fewer rows gives a
        // shorter list and does not throw.
        _ViewModel.NewStoriesButton = () => _ViewModel.StoryReleasePopup.ActionArgs = Opened(new StoryReleasePopupLinkerModel
        {
            StoryDetails = [.. MasterUtil.GetTable<MstMainStories>().Skip(1).Take(3).Select(mst => new StoryDetail { StoryType = (int)StoryType.Main, MstStoryId = mst.id })],
        });
        _ViewModel.AlbumButton = () => _ViewModel.ReleaseAlbumPopup.ActionArgs = Opened(new ReleaseAlbumPopupLinkerModel { ChapterId = 1 });
        _ViewModel.StillButton = () => _ViewModel.SpecialStoryStillReleasePopup.ActionArgs = Opened(new SpecialStoryStillReleasePopupLinkerModel { StoryStillId = 2 });
        // Skipping and reading on have a callback each, so the label gets a sentence of its own
        // rather than the answer that Opened would write.
        _ViewModel.SkipButton = () => _ViewModel.SkipStoryPopupContent.ActionArgs = new()
        {
            OnSkipStory = () => _ViewModel.AnswerLabel = "とばしました",
            OnSkipCancel = () => _ViewModel.AnswerLabel = "つづきを読みます",
        };
        // OnComplete takes no argument here, so Opened does not fit. The label says that two are
        // missing, which goes with the two entries in the list; another entry needs another text.
        _ViewModel.MissingButton = () => _ViewModel.NotFoundAssetListPopupContent.ActionArgs = new()
        {
            NotFoundAssetList =
            [
                new("@bg 99 フェード", "Assets/GameResources/ja/Images/BackGround/00099/Textures/background.png"),
                new("@se うみねこ", "Assets/GameResources/ja/Sounds/Se/seagulls.ogg"),
            ],
            OnComplete = () => _ViewModel.AnswerLabel = "2つ足りません",
        };
    }

    private void SetNextStoryButtons()
    {
        // This linker takes the story type as a number, the one for NextButton as the enum itself,
        // hence the cast only here.
        _ViewModel.NextMainButton = () => _ViewModel.NextMainStoryPlayPopup.ActionArgs =
            Opened(new NextMainStoryPlayPopupLinkerModel { StoryType = (int)StoryType.Main, StoryId = 3 });
        // Needs a second row in MstCharacterStories. The table is read at the tap, so with a
        // single row it is the tap that would throw, not the setup of the page.
        _ViewModel.NextButton = () => _ViewModel.NextStoryPlayPopup.ActionArgs = Opened(new NextStoryPlayPopupLinkerModel
        {
            StoryType = StoryType.Character,
            StoryId = MasterUtil.GetTable<MstCharacterStories>()[1].id,
        });
        _ViewModel.RestartButton = () => _ViewModel.StoryRestartPopup.ActionArgs = Opened(new StoryRestartPopupLinkerModel());
        _ViewModel.AllReadButton = () => _ViewModel.StoryCompletePopup.ActionArgs = Opened(new StoryCompletePopupLinkerModel());
    }

    /// <summary>
    /// Chapter, event and character numbers are written out here, while the cards of the paused
    /// practice come from the master table.
    /// </summary>
    private void SetStageButtons()
    {
        _ViewModel.StagesButton = () => _ViewModel.ReleaseStagePopup.ActionArgs = Opened(new ReleaseStagePopupLinkerModel { ReleaseChapter = 2 });
        _ViewModel.StudentsButton = () => _ViewModel.ReleaseStageCharacterPopup.ActionArgs =
            Opened(new ReleaseStageCharacterPopupLinkerModel { EventId = 1, ReleaseCharacterIdArray = [4, 9, 11] });
        _ViewModel.FreeButton = () => _ViewModel.FreeModeReleasePopup.ActionArgs = Opened(new FreeModeReleasePopupLinkerModel());

        // Built once and shared by both practice popups, so a change that one of them made to it
        // would reach the other. DistinctBy keeps the first card of each character and Take stops
        // at five: cards of the characters 1, 1 and 2 give the first and the third. A small table
        // gives fewer than five.
        var paused = new PauseData
        {
            MstId = 1,
            ChallengeCount = 3,
            CardFormations = new() { CardDetails = [.. MasterUtil.GetTable<MstCards>().DistinctBy(mst => mst.mstCharacterId).Take(5).Select(mst => new CardDetail { MstCardId = mst.id })] },
        };
        _ViewModel.PracticeButton = () => _ViewModel.PracticeRestartPopup.ActionArgs = Opened(new PracticeRestartPopupLinkerModel { PauseData = paused });
        _ViewModel.GiveUpButton = () => _ViewModel.PracticeRetireConfirmPopup.ActionArgs = Opened(new PracticeRetireConfirmPopupLinkerModel { PauseData = paused });
    }

    /// <summary>
    /// T is only known to be a class, so the caller passes how to read the id. The table needs at
    /// least one row, as row 0 is taken without a check.
    /// </summary>
    private static StoryDetail Sample<T>(StoryType type, Func<T, int> id) where T : class =>
        new() { StoryType = (int)type, MstStoryId = id(MasterUtil.GetTable<T>()[0]) };

    /// <summary>
    /// Sets OnComplete on the linker that comes in and returns that same one, so a handler can
    /// build it and hand it over in one expression. An OnComplete set by the caller beforehand
    /// would be replaced. The label gets the answer as text, which is empty for null.
    /// </summary>
    private T Opened<T>(T linker) where T : PopupLinkerModelBase
    {
        linker.OnComplete = answer => _ViewModel.AnswerLabel = $"{answer}";
        return linker;
    }
}

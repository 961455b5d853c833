/*
 * Gives the popups, lists and toasts that other screens will use a page of their own, filled with
 * sample data. _Action keeps the view model, wires each button and fills the lists that need no
 * tap, then shows the scene. A button opens its part by assigning ActionArgs to that part's
 * controller, so nothing is opened before a tap. The private records at the end are small versions
 * of the story commands, just enough for the story log's sample lines.
 */
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Story;

namespace Clubroom.Client.Screens.Home;

public sealed class HomeSamplesViewModel : ViewModelBase
{
    public TapAction? StoryLogButton;
    public TapAction? StoryErrorButton;
    public TapAction? MessageButton;
    public TapAction? ToastButton;
    public TapAction? GachaHelpButton;
    public TapAction? GiftLimitButton;
    public TapAction? CardMotionButton;
    public TapAction? ChallengeButton;
    public TapAction? WholeBodyButton;
    public TapAction? HelpButton;

    public LogStoryPopupController LogStoryPopup = new();
    public HelpPopupController HelpPopup = new();
    public CampaignGachaHelpPopupController CampaignGachaHelpPopup = new();
    public GiftLimitPopupController GiftLimitPopup = new();
    public PresentCardMotionConfirmPopupController PresentCardMotionConfirmPopup = new();
    public EventPresentChallengeRecoveryPopupController EventPresentChallengeRecoveryPopup = new();
    public ToastContentController ToastContent = new();
    public CampaignIconListController CampaignIcons = new();
    public LogMessageScrollViewModel MessageLog = new();
    public WholeBodyDisplayViewerController WholeBodyDisplayViewerContent = new();
    /// <summary>
    /// Hidden until OpenWholeBody sets it to Normal; the viewer's own back action hides it again.
    /// </summary>
    public ViewState WholeBodyDisplayViewerContent_State = ViewState.Invisible;
    public RvbScrollViewModel<VoicePanelViewModel> VoiceScroll = new();
    public VoiceBondsPrizeContentBoxViewModel VoiceBondsPrizeContentBox = new();
}

/// <summary>Opens what other screens will use of the home's parts, with samples, for whoever works on them.</summary>
public sealed class HomeSamplesController : Controller<HomeSamplesViewModel>
{
    /// <summary>
    /// Empty until _Action runs. The methods behind the buttons read it, and they are only wired
    /// there, after it is set.
    /// </summary>
    private HomeSamplesViewModel _ViewModel = null!;
    private int _count;

    protected override void _Action(HomeSamplesViewModel viewModel)
    {
        _ViewModel = viewModel;
        viewModel.StoryLogButton = OpenStoryLog;
        viewModel.StoryErrorButton = () => Log.Warning("[ADV] 3行目: 部員「みお」がいません。\nat AdvPlayer");
        // The counter rises before the text is built, so the first tap reads 1 and each further
        // tap adds a line with the next number.
        viewModel.MessageButton = () => viewModel.MessageLog.AddMessage($"{++_count}人目の部員が、音をそろえた！");
        viewModel.ToastButton = AddToasts;
        viewModel.GachaHelpButton = () => viewModel.CampaignGachaHelpPopup.ActionArgs = new() { GachaId = 2, MstTutorialId = 1 };
        viewModel.GiftLimitButton = () => viewModel.GiftLimitPopup.ActionArgs = new();
        viewModel.CardMotionButton = () => viewModel.PresentCardMotionConfirmPopup.ActionArgs = new();
        // The sample shows a change from 3 to 5, so both values differ and can be told apart in
        // the popup.
        viewModel.ChallengeButton = () => viewModel.EventPresentChallengeRecoveryPopup.ActionArgs = new()
        {
            ItemInfo = Item.Create(2, (int)ItemType.EventChallengeRecovery, 2),
            Info = new() { BeforeValue = 3, AfterValue = 5 },
        };
        viewModel.WholeBodyButton = OpenWholeBody;
        viewModel.HelpButton = () => viewModel.HelpPopup.ActionArgs = new() { ContentId = SceneDefine.ContentId.Tutorial, IsAllView = true };
        viewModel.MessageLog.ViewPanelCount = 5;
        viewModel.MessageLog.Init(20);
        // The first icon leaves its counts and target at their defaults; the second fills them,
        // with 2 of 5, so both forms can be seen.
        viewModel.CampaignIcons.ActionArgs = new()
        {
            CampaignIconData =
            [
                new() { IconId = 1, RemainTime = 90_000, Type = (int)Define.Campaign.CampaignType.DoubleDrop },
                new() { IconId = 2, RemainTime = 3_599, Type = (int)Define.Campaign.CampaignType.BirthdaySpecial, CurrentNum = 2, MaxNum = 5, TargetId = 104 },
            ],
        };
        // The first panel is a released voice with its name, new mark and play button; the second
        // hides the released part and gives the locked image a tap that does nothing.
        viewModel.VoiceScroll.List =
        [
            new() { VoiceNameLabel = "朝のあいさつ", VoiceNonReleaseImage_State = ViewState.Invisible, NewIcon_State = ViewState.Normal, VoicePlayButton = () => { } },
            new() { VoiceRelease_State = ViewState.Invisible, VoiceNonReleaseImage = () => { } },
        ];
        viewModel.VoiceBondsPrizeContentBox = new(Item.Create(1, (int)ItemType.BondsVoice, 1), "ないしょの話", isAcquired: true);
        // Comes last, when the lists above already have their content.
        _ShowScene();
    }

    /// <summary>
    /// Each line tries another form: a colour tag, a reading in brackets with a line break and a
    /// voice, a chosen answer, and two other box styles, the last with a speaker as well.
    /// </summary>
    private void OpenStoryLog() => _ViewModel.LogStoryPopup.ActionArgs = new()
    {
        AdvLogModels =
        [
            new("音楽室の扉は、<color=#D93A32>半分だけ</color>開いていた。", [new Box("Default")]),
            new("[先生:せんせい]、おはようございます！\n今日は一番のりですね。", [new Speaker("こはる", 1), new Voice(Clubroom.Protocol.Paths.Rpath.Voice(1, 2))]),
            new("鍵は、どこで見つけたの？", [new Answer("鍵は、どこで見つけたの？")]),
            new("えへへ……それは、まだひみつです！", [new Box("Cloud")]),
            new("まって！ だれか来る！", [new Box("Explosion"), new Speaker("りつ", 2)]),
        ],
    };

    /// <summary>
    /// The three samples cover a goal under way (2 of 3), one just reached (10 of 10) and one not
    /// begun (0 of 1) with another toast type.
    /// </summary>
    private void AddToasts() => _ViewModel.ToastContent.ActionArgs = new()
    {
        Infos =
        [
            new() { Title = "曲練を3回しよう", CurrentNum = 2, MaxNum = 3 },
            new() { Title = "部員と話そう", CurrentNum = 10, MaxNum = 10 },
            new() { Title = "新しい課題が届きました", CurrentNum = 0, MaxNum = 1, ToastType = 1 },
        ],
    };

    private void OpenWholeBody()
    {
        _ViewModel.WholeBodyDisplayViewerContent_State = ViewState.Normal;
        _ViewModel.WholeBodyDisplayViewerContent.ActionArgs = new()
        {
            StudentNotebookData = new() { MstCharaId = 1, MstCostumeId = 2 },
            BackButtonAction = () => _ViewModel.WholeBodyDisplayViewerContent_State = ViewState.Invisible,
        };
    }

    private sealed record Box(string Style) : IMessageBoxCommand;

    private sealed record Speaker(string ParsedName, int WindowType) : ICharacterNameCommand;

    private sealed record Answer(string Label) : ISelectCommand
    {
        /// <summary>
        /// The log line stands for a reply already given, so it counts as the selected one.
        /// </summary>
        public bool Selected => true;
    }

    private sealed record Voice(string Path) : IVoiceCommand
    {
        /// <summary>
        /// The path becomes a SoundModel through that type's implicit conversion from a string.
        /// </summary>
        public SoundModel GetSoundModel() => Path;
    }
}

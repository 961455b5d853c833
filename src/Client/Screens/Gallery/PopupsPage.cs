using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Ui.Sorting;
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Gallery;

public sealed class PopupsPageViewModel : ViewModelBase
{
    public TapAction? HelpButton;
    public HowToPlayPopupContentController HowToPlayPopupContent = new();
    public TapAction? SearchButton;
    public SerchUserPopupController SearchPopup = new();
    public string FoundLabel = "";
    public SearchLeftContentController SearchLeftContent = new();
    public SortFilterButtonContentController SortFilterButtonContent = new();
    public RvbScrollViewModel<ThumbnailViewModelBase> CardScroll = new();
}

/// <summary>Popups over a list of cards that can be sorted.</summary>
public sealed class PopupsPageController : Controller<PopupsPageViewModel>
{
    protected override void _Action(PopupsPageViewModel viewModel)
    {
        viewModel.HelpButton = () => viewModel.HowToPlayPopupContent.ActionArgs = new() { isFirstShowHowToPlay = true };
        viewModel.SearchButton = () => viewModel.SearchPopup.ActionArgs = new()
        {
            UserId = 123456789,
            SerchType = SerchUserPopupController.SerchType.Friend,
            OnCompleteAction = _ => viewModel.FoundLabel = "見つけた！",
        };
        _InitGame(() => _InitMaster(() => ShowCards(viewModel, [.. MasterUtil.GetTable<MstCards>().Select(SampleOf)])));
    }

    private static CardDetail SampleOf(MstCards card, int index) => new()
    {
        MstCardId = card.id,
        CurrentCardLevel = 1 + index * 7 % 60,
        MaxCardLevel = 60,
        RhythmParam = 300 + index * 97 % 900,
        MelodyParam = 300 + index * 61 % 900,
        HarmonyParam = 300 + index * 43 % 900,
        SkillLevel = 1 + index % 5,
        CreatedAt = new DateTime(2026, 4, 1).AddDays(index % 30),
    };

    private void ShowCards(PopupsPageViewModel viewModel, CardDetail[] cards)
    {
        viewModel.SortFilterButtonContent.ActionArgs = new()
        {
            ContensKey = ContentKeys.CardEnhance,
            ThumbnailViewModelList = Show(SortFilterUtil.LoadSortFilterData(ContentKeys.CardEnhance)),
            SortAndFilter = Show,
        };
        viewModel.SearchLeftContent.ActionArgs = new()
        {
            StoryType = Define.Story.StoryType.Card,
            CharacterIds = [1, 3, 8],
            SearchResultNum = 12,
            ShowsSarchPopupAction = () => { },
        };
        _ShowScene();

        ThumbnailViewModelBase[] Show(SortFilterData choice) =>
            viewModel.CardScroll.List = [.. SortFilterUtil.Exec(choice, cards, includeSpEffect: true).Select(card => new ThumbnailViewModelBase(card, new()))];
    }
}

/*
 * Serves two displays of a student's cards. StudentCardListController sorts and filters the cards
 * it is given and makes a panel for each: an owned card opens its details, and a missing one tells
 * how to get it. Show builds the whole list anew at the start and again whenever the sort button
 * reports a new wish. StudentPotentialListPopupController fills a popup with the sums of the
 * student and one row for each card's record, from which the player can go on to enhance the card.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Ui.Sorting;
using static Define.CardEnhance;
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Students;

public sealed class StudentCardListLinkerModel
{
    /// <summary>
    /// Each entry needs its CardDetail, even for a card that the player lacks: sorting, lookup and
    /// names all go by it.
    /// </summary>
    public CardData[] CardList = [];

    /// <summary>Given name and description of a card that the player lacks, and whether an event gives it.</summary>
    public Action<string, string, bool>? ShowHowToObtainItPopup;
}

public sealed class StudentCardListViewModel : ViewModelBase
{
    public RvbScrollViewModel<StudentCardPanelViewModel> CardListScroll = new();
    public SortFilterButtonContentController SortFilterButtonContent = new();
    [Bind(Hierarchy = R.Hierarchies.CardDetailPopup)]
    public CardDetailPopupController CardDetailPopup = new();
    public ViewState EmptyLabel_State = ViewState.Invisible;
}

/// <summary>A card of hers, or the place of one that the player lacks.</summary>
public sealed class StudentCardPanelViewModel : ViewModelBase
{
    /// <summary>
    /// Keeps this default for a card that the player lacks, where Card_State hides it.
    /// </summary>
    public CardViewModelBase Card = new();
    public ViewState Card_State, NonGetCardImage_State;
    public TapAction? NonGetCardImage;
    public string CardNameLabel = "";
}

/// <summary>All cards that there are of a student.</summary>
public sealed class StudentCardListController : Controller<StudentCardListViewModel, StudentCardListLinkerModel>
{
    private StudentCardListViewModel _ViewModel = null!;
    private StudentCardListLinkerModel _Linker = null!;

    protected override void _Action(StudentCardListViewModel viewModel, StudentCardListLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // Uses the saved wish under the same key that the sort button is given below, so that list
        // and button begin alike.
        Show(SortFilterUtil.LoadSortFilterData(ContentKeys.StudentRosterCardList));
        viewModel.SortFilterButtonContent.ActionArgs = new()
        {
            ContensKey = ContentKeys.StudentRosterCardList,
            SortAndFilter = wish =>
            {
                Show(wish);
                return null;
            },
        };
    }

    private void Show(SortFilterData wish)
    {
        // Sorting works on the bare CardDetail, which says nothing of IsOpen or
        // ReleaseDescription. The next step therefore finds the CardData of each result again by
        // MstCardId; ids must be unique in CardList, as the first match is taken.
        var cards = SortFilterUtil.Exec(wish, [.. _Linker.CardList.Select(card => card.CardDetail!)], includeSpEffect: false);
        _ViewModel.CardListScroll.List = [.. cards.Select(card => Panel(Array.Find(_Linker.CardList, data => data.CardDetail!.MstCardId == card.MstCardId)!))];
        _ViewModel.CardListScroll.ScrollPositon = 0;
        // Counts what is left after filtering, so the label also appears when cards exist but none
        // fits the wish.
        _ViewModel.EmptyLabel_State = ViewStateUtil.IsVisible(cards.Length == 0);
    }

    private StudentCardPanelViewModel Panel(CardData data)
    {
        var card = data.CardDetail!;
        var panel = new StudentCardPanelViewModel
        {
            Card_State = ViewStateUtil.IsVisible(data.IsOpen),
            NonGetCardImage_State = ViewStateUtil.IsVisible(!data.IsOpen),
            CardNameLabel = MasterUtil.Get<MstCards>(card.MstCardId).name ?? "",
        };
        // Set after the panel is made because it reads the panel's own name. Whether an event
        // gives the card is asked at the tap, not when the list is built.
        panel.NonGetCardImage = () => _Linker.ShowHowToObtainItPopup?.Invoke(panel.CardNameLabel, data.ReleaseDescription, EventCards.IsGivenNow(card.MstCardId));
        if (!data.IsOpen)
            return panel;

        // A local function, so that it can call itself from the popup. Each call puts a new view
        // model in panel.Card, built from the same CardDetail, with a tap that opens the details
        // again.
        void ShowCard() => panel.Card = new(card)
        {
            ThumRoot = () => _ViewModel.CardDetailPopup.ActionArgs = new()
            {
                MstCardId = card.MstCardId,
                ShowSpEffect = true,
                OnCompleteCardDetail = (_, setting) =>
                {
                    // Sorting shows the chosen picture, too.
                    setting.PutOn(card);
                    // The setting has just been written to the card; building its view model anew
                    // shows the change on this one panel without sorting the list again.
                    ShowCard();
                },
            },
        };
        ShowCard();
        return panel;
    }
}

public sealed class StudentPotentialListPopupLinkerModel : PopupLinkerModelBase
{
    public StudentNotebookData StudentNotebookData = new();
    public PotentialList[] PotentialList = [];
    public Action<CardEnhanceContentLinkerModel>? ChangeCardEnhance;
}

public sealed class StudentPotentialListPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<CardPotentialPanelViewModel> PotentialListScroll = new();
    public string SumRhythmNumLabel = "", SumMelodyNumLabel = "", SumHarmonyNumLabel = "";
    public ViewState EmptyLabel_State = ViewState.Invisible;

    public enum PopupState { Cancel = 0 }
}

/// <summary>What the records of a student's cards give to all of them.</summary>
public sealed class StudentPotentialListPopupController : PopupControllerBase<StudentPotentialListPopupViewModel, StudentPotentialListPopupLinkerModel>
{
    /// <summary>
    /// The three sums are taken from StudentNotebookData as they are, not added up from the rows.
    /// ReleaseRecord decides what a row shows: at 0 the label for unreleased and the button, at 45
    /// "レコード 45%" and the button, at 100 the percentage and the mark for complete, but no button.
    /// </summary>
    protected override void _Action(StudentPotentialListPopupViewModel viewModel, StudentPotentialListPopupLinkerModel? args)
    {
        var student = args!.StudentNotebookData;
        viewModel.SumRhythmNumLabel = $"{student.PotentialRhythmParam}";
        viewModel.SumMelodyNumLabel = $"{student.PotentialMelodyParam}";
        viewModel.SumHarmonyNumLabel = $"{student.PotentialHarmonyParam}";
        viewModel.EmptyLabel_State = ViewStateUtil.IsVisible(args.PotentialList.Length == 0);
        viewModel.PotentialListScroll.List = [.. args.PotentialList.Select(card => new CardPotentialPanelViewModel
        {
            CardThumbnail = new(new CardDetail { MstCardId = card.MstCardId }, null),
            CardNameLabel = MasterUtil.Get<MstCards>(card.MstCardId).name ?? "",
            RhythmNumLabel = $"{card.PotentialRhythmParam}",
            MelodyNumLabel = $"{card.PotentialMelodyParam}",
            HarmonyNumLabel = $"{card.PotentialHarmonyParam}",
            ReleaseNumLabel = $"レコード {card.ReleaseRecord}%",
            ReleaseNumLabel_State = ViewStateUtil.IsVisible(card.ReleaseRecord > 0),
            UnReleaseLabel_State = ViewStateUtil.IsVisible(card.ReleaseRecord == 0),
            NewImage_State = ViewStateUtil.IsVisible(card.IsNewGet),
            CompleteImage_State = ViewStateUtil.IsVisible(card.ReleaseRecord == 100),
            RecordButton_State = ViewStateUtil.IsVisible(card.ReleaseRecord != 100),
            RecordButton = () => args.ChangeCardEnhance?.Invoke(new()
            {
                CardId = card.MstCardId,
                CardContentsType = CardContentsType.EnhanceDetail,
                EnhanceType = EnhanceType.Recode,
                ChangeSceneContentId = SceneDefine.ContentId.StudentNoteBook,
            }),
        })];
        viewModel.PotentialListScroll.ScrollPositon = 0;
        // Comes last, when all labels and rows have been filled.
        _ShowPopup(viewModel, args);
    }
}

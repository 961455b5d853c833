/*
 * Runs the content where cards are enhanced, showing either the list of cards or the detail of
 * one. Before it opens, the card data is fetched unless the linker already holds it; opening then
 * sets up the header, the first entry of the back stack and the list. The list is handed the call
 * that swaps it for the detail and stacks the way back. List and detail share one linker data
 * object and read cards through getters, so a card replaced in the arrays here is seen at their
 * next read.
 */
using Clubroom.Client.Screens.Shop;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Story;
using Clubroom.Client.Ui.Sorting;
using static Define.CardEnhance;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Cards;

public sealed class CardEnhanceContentViewModel : MainContentViewModelBase
{
    public HeaderController Header = new();
    public CardListControllerController CardList = new();
    public ViewState CardList_State, EnhanceDetailContents_State = ViewState.Invisible;
    public CardEnhanceDetailControllerController EnhanceDetailContents = new();
    public ViewState ScreenTapBlock = ViewState.Invisible;
    public CardDetailPopupController CardDetailPopup = new();

    [Bind(Hierarchy = R.Hierarchies.HelpPopup)]
    public HelpPopupController HelpPopup = new();

    /// <summary>The list, or else the one card that is being enhanced.</summary>
    public bool IsShowCardListContent
    {
        get;
        set
        {
            // Both states follow from the one value. Until the first assignment they keep their
            // initial values and are not tied together.
            field = value;
            (CardList_State, EnhanceDetailContents_State) = (ViewStateUtil.IsVisible(value), ViewStateUtil.IsVisible(!value));
        }
    }
}

/// <summary>
/// Where cards are made stronger. It owns the player's cards as the server last described them; list, detail and pages read
/// them here and have their requests sent here.
/// </summary>
public sealed partial class CardEnhanceContentController : MainContentControllerBase<CardEnhanceContentViewModel, CardEnhanceContentLinkerModel>
{
    private const string Fade = "enhance_fade_in_out_01";

    /// <summary>
    /// The last entry is the nearest way back. From a detail opened out of the list, the first
    /// "back" shows the list and the second leaves for the card contents.
    /// </summary>
    private readonly Stack<Action> _BackActionStack = [];
    private CardEnhanceContentViewModel _ViewModel = null!;
    private CardEnhanceContentLinkerModel _Linker = null!;
    /// <summary>
    /// The same object that the linker holds, so a card replaced in its array is still there when
    /// the linker is used again.
    /// </summary>
    private CardsListContents _ApiData = null!;
    /// <summary>
    /// The result of the last sort and filter. It may lack cards of the full list, and the detail
    /// turns through it by index.
    /// </summary>
    private CardDetail[] _SortedCardList = [];
    private CardEnhanceLinkerData _LinkerData = null!;
    /// <summary>
    /// Null until the list is first shown; each new list linker binds it again.
    /// </summary>
    private Action? _UpdateCardListThumbnail;

    /// <summary>What the content shows, as its parts see it.</summary>
    public sealed class CardEnhanceLinkerData
    {
        public int CardId;
        public CardContentsType CardContentsType;

        /// <summary>The events that are on.</summary>
        public int[] EventIds = [];
    }

    private CardDetail[] _CardList => _ApiData.Cards;

    protected override void _OnBeforeActionApi(CardEnhanceContentLinkerModel linker, Action onComplete)
    {
        if (linker.CardListResponse is not null)
        {
            onComplete();
            return;
        }
        // The end is reported only after the answer is stored, since _OnAction takes it from the
        // linker without a check for null.
        _Api(new CardsListGet(), (answer, _) =>
        {
            linker.CardListResponse = answer;
            onComplete();
        });
    }

    protected override void _OnAction(CardEnhanceContentViewModel viewModel, CardEnhanceContentLinkerModel linker)
    {
        (_ViewModel, _Linker, _ApiData) = (viewModel, linker, linker.CardListResponse!);
        // The event ids are a snapshot: an event that starts later is not among them until the
        // content is opened again.
        _LinkerData = new()
        {
            CardId = linker.CardId,
            CardContentsType = linker.CardContentsType,
            EventIds = [.. HeaderInfo.UserStatus.OpenEvents.Where(e => e.EventStatus == 1).Select(e => e.EventId)],
        };
        _SetBackground!(new() { BackgroundImagePath = Rpath.BackGround(CardContentsController.Background) });
        _SetBgm!(CardContentsController.BGM_ID);

        // Entries of an earlier opening would otherwise stay below the new one.
        _BackActionStack.Clear();
        _BackActionStack.Push(() => _ChangeContent!((int)ContentId.CardContents, linker.TopLinker, false));
        _RefreshHeader();
        viewModel.IsShowCardListContent = true;
        _ShowCardList();
        _ShowContent(viewModel, Fade, ShowHelp);
    }

    protected override void _OnEnd(CardEnhanceContentViewModel viewModel, CardEnhanceContentLinkerModel linker, Action onEnd) =>
        viewModel.FadeAnimation = new AnimModel().Add(Fade, timeScale: -1).OnComplete(onEnd);

    private void ShowHelp()
    {
        var pages = Util.HelpPopup.GetReleaseTutorialIds(ContentId.CardEnhance);
        if (pages.Length > 0)
            _ViewModel.HelpPopup.ActionArgs = new() { ContentId = ContentId.CardEnhance, IsForceDisplay = true, ForceDisplayMstTutorialIds = pages };
    }

    /// <summary>A further "back" may come before the content has changed.</summary>
    private void GoBack()
    {
        // With one entry left, the first call takes it and starts the change of content; a second
        // finds the stack empty and does nothing, where Pop would throw.
        if (_BackActionStack.TryPop(out var back))
            back();
    }

    private void _RefreshHeader() => _ShowHeader(_ViewModel.Header, new()
    {
        BackButtonAction = GoBack,
        // Presents may have brought cards and items.
        OnPresnetPopupCompleted = () =>
        {
            // Dropping the answer makes _OnBeforeActionApi ask again; otherwise the reopened
            // content would show the cards from before the presents.
            _Linker.CardListResponse = null;
            _ChangeContent!((int)ContentId.CardEnhance, _Linker, true);
        },
    });

    private void _ShowCardList()
    {
        // Sorted before the linker is handed over, so the list finds an ordered array at its first
        // read. This also runs on return from the detail, so an enhanced card can take a new
        // place.
        Sort(SortFilterUtil.LoadSortFilterData(Define.SortFilter.ContentKeys.CardEnhance));
        var linker = new CardListControllerLinkerModel
        {
            LinkerData = _LinkerData,
            GetCardList = () => _CardList,
            GetSortedCardList = () => _SortedCardList,
            ExecSortFilter = Sort,
            ShowCardEnhanceDetailContents = _ShowCardEnhanceDetail,
        };
        // The callback is looked up at the moment of the call: the list may set it later, and
        // until then nothing happens.
        _UpdateCardListThumbnail = () => linker.UpdateCardListThumbnail?.Invoke();
        _ViewModel.CardList.ActionArgs = linker;

        // Starts from the full list, so filters do not add up over several calls.
        void Sort(SortFilterData choice) => _SortedCardList = SortFilterUtil.Exec(choice, _CardList, includeSpEffect: true);
    }

    /// <param name="onlyCard">Shows this card alone; otherwise the player can turn to the others of the list.</param>
    private void _ShowCardEnhanceDetail(int index, CardDetail? onlyCard)
    {
        // The index counts in the array that GetCardList gives. For a lone card that array has one
        // element, so the index must then be 0. None becomes LevelUp because the detail fills no
        // page for None.
        var detail = new CardEnhanceDetailControllerLinkerModel
        {
            LinkerData = _LinkerData,
            SelectCardIndex = index,
            EnhanceType = _Linker.EnhanceType == EnhanceType.None ? EnhanceType.LevelUp : _Linker.EnhanceType,
            ActionData = _CreateEnhanceAction(onlyCard?.MstCardId),
            PopupActionData = new() { ShowCardDetailPopup = _ShowCardDetailPopup, OpenNotesShop = NotesShop.Open },
            ApiActionData = _CreateApiAction(),
            ChangeContent = _ChangeContent,
        };
        _ViewModel.IsShowCardListContent = false;
        _ViewModel.EnhanceDetailContents.ActionArgs = detail;
        // Without a way of its own, nothing is stacked, and "back" goes to the entry below, the
        // card contents.
        if (BackFrom(detail) is { } back)
            _BackActionStack.Push(back);
    }

    /// <summary>
    /// The way is chosen when the detail opens, but the card id is read when "back" is pressed.
    /// </summary>
    private Action? BackFrom(CardEnhanceDetailControllerLinkerModel detail) => _Linker.ChangeSceneContentId switch
    {
        ContentId.None => () => ReturnToList(detail),
        ContentId.StoryList => () => _ChangeContent!((int)ContentId.StoryList,
            new StoryListContentLinkerModel { State = StoryListDefine.StoryType.CardStorySelect, TargetId = _Linker.CardId }, false),
        ContentId.StudentNoteBook => () => _ChangeContent!((int)ContentId.StudentNoteBook,
            new StudentNotebookLinkerModel { IsBackAcion = true, MstCharacterId = MasterUtil.Get<MstCards>(_Linker.CardId).mstCharacterId }, false),
        _ => null,
    };

    /// <summary>
    /// GoBack has already taken this entry off, so the next "back" leads to the card contents. The
    /// detail is ended before the list is built anew and made visible.
    /// </summary>
    private void ReturnToList(CardEnhanceDetailControllerLinkerModel detail)
    {
        detail.ActionEnd?.Invoke();
        _LinkerData.CardId = 0;
        _ShowCardList();
        _ViewModel.IsShowCardListContent = true;
    }

    /// <summary>
    /// Functions let the pages see the state after a request without being handed new data. A lone
    /// card is looked up by id at each call, so its replacement is found too. Coins come from the
    /// user status, not from the card answer.
    /// </summary>
    private CardEnhanceActionData _CreateEnhanceAction(int? onlyCard) => new()
    {
        GetCardList = () => onlyCard is null ? _SortedCardList : [Find(onlyCard.Value)],
        GetCardDetail = Find,
        GetVertualCoin = () => HeaderInfo.UserStatus.CoinNum,
        GetLevelUpItems = () => _ApiData.LevelItems,
        GetSkillTreeItems = () =>
        [
            Item.Create(1, (int)ItemType.VirtualCoin, HeaderInfo.UserStatus.CoinNum),
            .. _ApiData.SkillElementItems, .. _ApiData.SkillInstrumentItems, .. _ApiData.SkillCharacterItems,
        ],
        GetOverLimitItem = () => _ApiData.OverLimitItem!,
        GetSkillSkipFlag = () => _ApiData.SkillSkipFlag,
        GetOverLimitSkipFlag = () => _ApiData.OverLimitSkipFlag,
        RefreshTapBlock = state => _ViewModel.ScreenTapBlock = state,
        UpdateCardListThumbnail = _ => _UpdateCardListThumbnail?.Invoke(),
    };

    /// <summary>
    /// Searches the full list, so a card hidden by the filter is found as well.
    /// </summary>
    private CardDetail Find(int id) =>
        Array.Find(_CardList, card => card.MstCardId == id) ?? throw new KeyNotFoundException($"対象のカードが見つかりませんでした ===> {id}");

    private void _ShowCardDetailPopup(CardDetail card, Action<CardDetail> onComplete) => _ViewModel.CardDetailPopup.ActionArgs = new()
    {
        MstCardId = card.MstCardId,
        ShowSpEffect = true,
        EventIds = _LinkerData.EventIds,
        OnCompleteCardDetail = (_, setting) =>
        {
            // Looked up by id again, because the card passed in may have been replaced in the
            // meantime.
            var own = Find(card.MstCardId);
            setting.PutOn(own);
            onComplete(own);
        },
    };

    /// <summary>Takes over a card that the server has described anew, and what it adds to all cards of its student.</summary>
    private void _RefreshCards(CardDetail updated)
    {
        // Both arrays need the new card: the detail usually reads the sorted one, while Find reads
        // the full one.
        Replace(_CardList);
        Replace(_SortedCardList);
        var student = MasterUtil.Get<MstCards>(updated.MstCardId).mstCharacterId;
        // If cards 1 and 2 belong to one student and card 1 was enhanced, card 2 gets the three
        // new values here without another request.
        foreach (var card in _CardList.Where(card => MasterUtil.Get<MstCards>(card.MstCardId).mstCharacterId == student))
        {
            (card.RhythmCardAllPotential, card.MelodyCardAllPotential, card.HarmonyCardAllPotential) =
                (updated.RhythmCardAllPotential, updated.MelodyCardAllPotential, updated.HarmonyCardAllPotential);
        }

        void Replace(CardDetail[] cards)
        {
            // Gives -1 when the filter has left the card out of the sorted list; that array then
            // stays as it is.
            var index = Array.FindIndex(cards, card => card.MstCardId == updated.MstCardId);
            if (index >= 0)
                cards[index] = updated;
        }
    }
}

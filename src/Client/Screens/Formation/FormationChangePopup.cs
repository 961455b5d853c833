/*
 * Runs the popup in which the player edits one formation. _Action works on a copy of the linker's
 * formation: a tap on a listed card goes to _JoinCard, a tap on a placed one to _RemoveCard, and
 * an automatic proposal replaces all cards. Each of these ends in Refresh, which redraws places,
 * totals and skills and then the list of cards still free. OK sends the card ids to the server,
 * and the formation it answers with goes to the opener. _FormationData and _SortedCardList are the
 * state that the methods share.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Ui.Sorting;
using Clubroom.Protocol.Rules;
using static Define.Card;
using static Define.CardFormationDefine;
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Formation;

public sealed class FormationChangePopupViewModel : PopupViewModelBase
{
    public SortFilterButtonContentController SortFilterButtonContent = new();
    public RvbScrollViewModel<ThumbnailViewModelBase> ThumbnailScroll = new();
    public ViewState NoFilterLabel_State;
    public string GroupNameLabel = "";
    /// <summary>
    /// ShowPlace finds these by name through the view model's indexer, so their names and two-digit
    /// numbers must stay as they are.
    /// </summary>
    public ThumbnailViewModelBase ThumSquare01 = new(), ThumSquare02 = new(), ThumSquare03 = new(), ThumSquare04 = new(), ThumSquare05 = new();
    public UnisonSkillLabelViewModel UnisonSkill01 = new(), UnisonSkill02 = new();

    // What the formation comes to: plain, and with what a running event adds.
    public ViewState Status, StatusSp = ViewState.Invisible;
    /// <summary>
    /// ShowStatus builds these names from text, with "Sp" at the end for the second set, so a plain
    /// field and its partner must be renamed together.
    /// </summary>
    public string TotalValue = "", RhythmValue = "", MelodyValue = "", HarmonyValue = "";
    public string TotalValueSp = "", RhythmValueSp = "", MelodyValueSp = "", HarmonyValueSp = "";

    public TapAction? ButtonSurpportMember, ButtonUnisonSkill, ButtonAutoChange, OkButton;
    public ViewState OkButton_State;

    public SurpportMemberPopupController SurpportMemberPopup = new();
    public UnisonSkillPopupController UnisonSkillPopup = new();
    public FormationAutoChangePopupController FormationAutoChangePopup = new();
    public CardDetailPopupController CardDetailPopup = new();
    public DefaultPopupContoroller PlayedMemberPopup = new();

    public enum PopupState { Apply = 1, Cancel = 2 }

    /// <summary>
    /// Bounds the loop that draws the places and also stops _JoinCard from adding more cards; it
    /// has to match the number of ThumSquare fields.
    /// </summary>
    public int ThumCount => 5;
}

/// <summary>Lets the player put cards into a formation and take them out; the server learns of it when all is right.</summary>
public sealed class FormationChangePopupController : PopupControllerBase<FormationChangePopupViewModel, FormationChangePopupLinker>
{
    private const string PLAYED_MEMBER_TITLE = "[@#カード編成_演奏済み部員PU_演奏済み部員タイトル]", PLAYED_MEMBER_BODY = "[@#カード編成_演奏済み部員PU_演奏済み部員本文]";

    private FormationChangePopupViewModel _ViewModel = null!;
    private FormationChangePopupLinker _Linker = null!;
    private CardFormation _FormationData = null!;
    /// <summary>
    /// The last result of sorting and filtering, with the formation's own cards still in it. They
    /// are left out only when the list is drawn, so a card that is taken out of the formation
    /// returns to its sorted position without a new sort.
    /// </summary>
    private CardDetail[] _SortedCardList = [];

    protected override string _SharedPath => "Assets/App/Scenes/Formation/AssetBundles/FormationChangePopup.prefab";

    /// <summary>Without a stage, the formation's own attribute is meant.</summary>
    private AttributeType Effective => _Linker.EfectiveAttribute is AttributeType.None ? (AttributeType)_Linker.Formation.FormationElement : _Linker.EfectiveAttribute;

    /// <summary>
    /// Builds a new array without the empty places on every read, so writing into the result does
    /// not change the formation.
    /// </summary>
    private CardDetail[] Members => [.. _FormationData.CardDetails.Where(card => card is not null)];

    protected override void _Action(FormationChangePopupViewModel viewModel, FormationChangePopupLinker? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // The methods below write into CardDetails and replace it, which would show unsaved
        // changes to the opener if they worked on its own object.
        _FormationData = CardFormationUtil.CopyCardFormation(_Linker.Formation);
        BindButtons();
        _RefleshFormationData();
        // The first call needs a real choice: with null it would draw from _SortedCardList, which
        // is still empty.
        _RefreshHaveCardList(SortFilterUtil.LoadSortFilterData(ContentKeys.Formation));
        _ShowPopup(viewModel, _Linker);
    }

    private void BindButtons()
    {
        // The arguments are made at the tap and not while binding, so the other popup gets the
        // formation with the changes made so far.
        _ViewModel.ButtonSurpportMember = () => _ViewModel.SurpportMemberPopup.ActionArgs = new()
        {
            Cards = _Linker.Cards,
            Formation = _FormationData,
            EventIds = _Linker.EventIds,
            ShowSpEffect = _Linker.ShowSpEffect,
            EfectiveAttribute = Effective,
            OnComplete = _ => _RefreshHaveCardList(null),
        };
        _ViewModel.ButtonUnisonSkill = () => _ViewModel.UnisonSkillPopup.ActionArgs = new()
        {
            Formation = _FormationData,
            EventIds = _Linker.EventIds,
            AnnivMusicId = _Linker.AnnivMusicId,
            AnnivPlayedMemberIds = _Linker.PlayedMemberIds,
            EfectiveAttribute = Effective,
        };
        _ViewModel.ButtonAutoChange = () => _ViewModel.FormationAutoChangePopup.ActionArgs = new()
        {
            IsApplyImmediately = false,
            StageType = _Linker.StageType,
            FormationType = _Linker.FormationType,
            Cards = _Linker.Cards,
            ShowSpEffect = _Linker.ShowSpEffect,
            Formation = _FormationData,
            EventId = _Linker.EventIds.FirstOrDefault(),
            EfectiveAttribute = Effective,
            OnExec = proposal =>
            {
                // The order of the proposed ids decides the places. An id that is not among the
                // player's cards gives null, which ShowPlace draws as an empty place and Members
                // skips. Nothing is sent here; the proposal is stored when OK is tapped.
                _FormationData.CardDetails = [.. proposal.FormationCardIds.Select(id => Array.Find(_Linker.Cards, card => card.MstCardId == id)!)];
                Refresh();
            },
        };
        _ViewModel.OkButton = Save;
    }

    /// <summary>
    /// Must follow every change of CardDetails, because both the places and the list of free cards
    /// depend on who is in the formation.
    /// </summary>
    private void Refresh()
    {
        _RefleshFormationData();
        _RefreshHaveCardList(null);
    }

    /// <summary>Shows the five places and what the formation comes to.</summary>
    private void _RefleshFormationData()
    {
        for (var place = 0; place < _ViewModel.ThumCount; place++)
            ShowPlace(place);
        ShowStatus();

        // There are labels for two skills. With fewer, ElementAtOrDefault gives null, and the
        // label made from it replaces the skill that was shown before.
        var skills = CardFormationUtil.GetActiveUnisonSkills(_FormationData, _Linker.EfectiveAttribute, _Linker.EventIds, _Linker.AnnivMusicId);
        _ViewModel.UnisonSkill01 = new(skills.ElementAtOrDefault(0)?.Data);
        _ViewModel.UnisonSkill02 = new(skills.ElementAtOrDefault(1)?.Data);
        _ViewModel.GroupNameLabel = _FormationData.TeamName;
        _ViewModel.OkButton_State = ViewStateUtil.IsEnable(_IsEnoughMember());
    }

    /// <summary>
    /// The thumbnail object stays the same from one redraw to the next, so an empty place must
    /// clear the image and both tap actions; otherwise the card that was there before would still
    /// react.
    /// </summary>
    private void ShowPlace(int place)
    {
        // Places count from 0 and names from 1: place 0 is ThumSquare01, place 4 is ThumSquare05.
        var thumbnail = (ThumbnailViewModelBase)_ViewModel[$"ThumSquare{place + 1:00}"]!;
        // CardDetails can be shorter than five, as removing a card shortens it. A place past its
        // end and a null inside it are both treated as empty.
        if (_FormationData.CardDetails.ElementAtOrDefault(place) is not { } card)
        {
            (thumbnail.ThumbnailImage, thumbnail.ThumRoot, thumbnail.ThumRoot_Long) = (null, null, null);
            thumbnail.SetEmpty(new() { DisableCollision = true });
            return;
        }
        thumbnail.SetCard(card, new() { ShowSpEffect = _Linker.ShowSpEffect });
        // Captures the parameter, which is separate for each call. The caller's loop variable is
        // shared by all rounds and would be 5 by the time of a tap.
        thumbnail.ThumRoot = () => _RemoveCard(place);
        thumbnail.ThumRoot_Long = () => _OpenCardDetail(thumbnail, card);
    }

    private void ShowStatus()
    {
        var (sp, cards) = (_Linker.ShowSpEffect, Array.ConvertAll(Members, Util.Event.GetCardParameter));
        // The second set of values shows only if bonuses are switched on and at least one member
        // has an effect; otherwise the plain set shows.
        var isSpecial = sp && Members.Any(card => card.SpecialEffectType != 0);
        var support = CardFormationUtil.GetSurpportTotalParameter(_FormationData, _Linker.Cards, _Linker.EfectiveAttribute, sp, Util.Event.GetRunningId());
        // Only the visible set is written. The other keeps its old text, which its invisible state
        // hides.
        var ending = isSpecial ? "Sp" : "";
        (_ViewModel.Status, _ViewModel.StatusSp) = (ViewStateUtil.IsVisible(!isSpecial), ViewStateUtil.IsVisible(isSpecial));
        // Support counts in the total alone, not in the three single values below.
        _ViewModel[$"TotalValue{ending}"] = Util.String.GetSeparatedNum(cards.Sum(card => card.GetTotal(sp)) + support);
        _ViewModel[$"RhythmValue{ending}"] = Util.String.GetSeparatedNum(cards.Sum(card => card.GetRhythmTotal(sp)));
        _ViewModel[$"MelodyValue{ending}"] = Util.String.GetSeparatedNum(cards.Sum(card => card.GetMelodyTotal(sp)));
        _ViewModel[$"HarmonyValue{ending}"] = Util.String.GetSeparatedNum(cards.Sum(card => card.GetHarmonyTotal(sp)));
    }

    /// <summary>Lists the cards that are not in the formation.</summary>
    /// <param name="choice">How to sort and filter them; none: as before.</param>
    private ThumbnailViewModelBase[]? _RefreshHaveCardList(SortFilterData? choice)
    {
        // With null the order, the filter and the scroll position stay, so adding or removing a
        // card does not make the list jump to the top.
        if (choice is not null)
        {
            // Without a result from the sort nothing is touched, and the list on the screen stays.
            if (SortFilterUtil.Exec(choice, _Linker.Cards, _Linker.ShowSpEffect) is not { } sorted)
                return null;
            _SortedCardList = sorted;
            _ViewModel.ThumbnailScroll.ScrollPositon = 0;
        }
        // OrderBy puts false before true and keeps the order of equals, so cards that have played
        // go last and both groups stay sorted: A, B (played), C becomes A, C, B. For other
        // formation types HasPlayed is false throughout and nothing moves.
        ThumbnailViewModelBase[] thumbnails = [.. _SortedCardList.Where(card => !_IsFormationCard(card.MstCardId)).OrderBy(HasPlayed).Select(Thumbnail)];
        // The sort button gets this method as its callback, so a new choice comes back in above as
        // a non-null argument.
        _ViewModel.SortFilterButtonContent.ActionArgs = new()
        {
            ContensKey = ContentKeys.Formation,
            ThumbnailViewModelList = thumbnails,
            SortAndFilter = _RefreshHaveCardList,
        };
        _ViewModel.ThumbnailScroll.List = thumbnails;
        _ViewModel.NoFilterLabel_State = ViewStateUtil.IsVisible(thumbnails.Length == 0);
        return thumbnails;
    }

    private ThumbnailViewModelBase Thumbnail(CardDetail card)
    {
        // Marks a card whose student is already in the formation, as a tap will exchange the two
        // in _JoinCard. The mark holds for the members at this moment, which is why the list is
        // rebuilt after each change.
        var isExchange = _Linker.FormationType is FormationType.AnniversaryConcert && Members.Any(member => StudentOf(member) == StudentOf(card));
        var thumbnail = new ThumbnailViewModelBase(card, new() { ShowSpEffect = _Linker.ShowSpEffect, TopRight = isExchange ? ThumbnailUtil.TopRight.FormationChange : ThumbnailUtil.TopRight.None })
        {
            GrayOutImageState = HasPlayed(card),
        };
        thumbnail.ThumRoot = () =>
        {
            // A grey thumbnail can still be tapped; it then explains itself and never reaches
            // _JoinCard.
            if (HasPlayed(card))
            {
                _ViewModel.PlayedMemberPopup.ActionArgs = new() { TitleLabel = LocalizeUtil.GetUILocalizeText(PLAYED_MEMBER_TITLE), BodyLabel = LocalizeUtil.GetUILocalizeText(PLAYED_MEMBER_BODY) };
                return;
            }
            _JoinCard(card);
        };
        thumbnail.ThumRoot_Long = () => _OpenCardDetail(thumbnail, card);
        return thumbnail;
    }

    /// <summary>Whoever has played in an anniversary's concert today rests until all have.</summary>
    private bool HasPlayed(CardDetail card) => _Linker.FormationType is FormationType.AnniversaryConcert && _Linker.PlayedMemberIds.Contains(StudentOf(card));

    /// <summary>
    /// Different cards can show the same student, so the anniversary rules compare this id and not
    /// the card id.
    /// </summary>
    private static int StudentOf(CardDetail card) => MasterUtil.Get<MstCards>(card.MstCardId).mstCharacterId;

    /// <summary>Puts a card into the first free place, if there is one; an anniversary's formation has each student once.</summary>
    private void _JoinCard(CardDetail card)
    {
        // The new card takes the place of the student's other card, even when the formation is
        // full: A1, B1 with B2 tapped becomes A1, B2. FindIndex gives -1 if the student is not
        // there, and the card is then added below.
        if (_Linker.FormationType is FormationType.AnniversaryConcert && Array.FindIndex(Members, member => StudentOf(member) == StudentOf(card)) is >= 0 and var own)
        {
            _FormationData.CardDetails[own] = card;
            Refresh();
            return;
        }
        // With five members a tap does nothing.
        if (Members is not { Length: var count } members || count >= _ViewModel.ThumCount)
            return;
        _FormationData.CardDetails = [.. members, card];
        Refresh();
    }

    /// <summary>Takes a card out; those behind it move up.</summary>
    private void _RemoveCard(int place)
    {
        // The place must be emptied first, since Members drops exactly the nulls: from A, B, C,
        // removing place 1 leaves A, C in an array of two.
        _FormationData.CardDetails[place] = null!;
        _FormationData.CardDetails = Members;
        Refresh();
    }

    private bool _IsEnoughMember() => Members.Length >= GetFormationMemberNum(_Linker.FormationType);

    private bool _IsFormationCard(int cardId) => Members.Any(card => card.MstCardId == cardId);

    /// <summary>
    /// The callback runs with the server's answer, so the popup stays open until the formation is
    /// stored.
    /// </summary>
    private void Save() => _DeckChangeApi(formation =>
    {
        // This handler takes precedence and receives the closing as an action, so the popup
        // remains until the handler calls it. The return keeps OnExec from running as well.
        if (_Linker.OnExecWaitClosePopup is { } wait)
        {
            wait(formation, () => _ClosePopup(_ViewModel, FormationChangePopupViewModel.PopupState.Apply));
            return;
        }
        _Linker.OnExec?.Invoke(formation);
        _ClosePopup(_ViewModel, FormationChangePopupViewModel.PopupState.Apply);
    });

    private void _DeckChangeApi(Action<CardFormation> onSaved)
    {
        // The ids go out in the order of the places, without gaps.
        int[] cards = [.. Members.Select(card => card.MstCardId)];
        // The anniversary's formation is sent without type and number; the others need both to say
        // which one is meant.
        if (_Linker.FormationType is FormationType.AnniversaryConcert)
            _Api(new AnniversaryDeckChangePost().Body(new() { MstCardIds = cards }), (answer, _) => onSaved(answer.Formation!));
        else
            _Api(new DeckChangePost().Body(new() { DeckType = (int)_Linker.StageType, DeckNo = _Linker.Formation.FormationId, MstCardIds = cards }), (answer, _) => onSaved(answer.Formation!));
    }

    private void _OpenCardDetail(ThumbnailViewModelBase thumbnail, CardDetail card) => _ViewModel.CardDetailPopup.ActionArgs = new()
    {
        MstCardId = card.MstCardId,
        ShowSpEffect = _Linker.ShowSpEffect,
        EventIds = _Linker.EventIds,
        AnnivMusicId = _Linker.AnnivMusicId,
        AnnivPlayedMemberIds = _Linker.PlayedMemberIds,
        OnCompleteCardDetail = (_, setting) =>
        {
            _UpdateAllIllustSettings(card.MstCardId, setting);
            // Redrawing the formation does not rebuild the list, so the thumbnail that was pressed
            // gets its new picture directly.
            thumbnail.ThumbnailImage = Rpath.CardThumbnail(card.MstCardId, (int)setting.SettingIllustType);
            _RefleshFormationData();
        },
    };

    /// <summary>The card is known here, to whoever opened the popup, and in the formation that is being changed.</summary>
    private void _UpdateAllIllustSettings(int cardId, CardSetting setting)
    {
        // The same card can be a separate object in each of these arrays, and one left out would
        // go on showing the old picture.
        foreach (var card in _Linker.Cards.Concat(_Linker.Formation.CardDetails).Concat(Members).Where(card => card.MstCardId == cardId))
            setting.PutOn(card);
    }
}

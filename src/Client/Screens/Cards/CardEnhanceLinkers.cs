using Clubroom.Protocol.Rules;
using static Define.CardEnhance;

namespace Clubroom.Client.Screens.Cards;

// What the enhancement of cards is opened with, and what it hands to its list, its detail and its pages.

/// <summary>What the top of the card screens is opened with. It is kept while the player is further inside.</summary>
public sealed class CardContentsLinkerModel : MainContentLinkerBase
{
    /// <summary>Who stands there. It is asked for once.</summary>
    public CardsTopContents? ApiData;
}

public sealed class CardEnhanceContentLinkerModel : MainContentLinkerBase
{
    /// <summary>The card top to which "back" returns; none when the content was opened from elsewhere.</summary>
    public CardContentsLinkerModel? TopLinker;

    /// <summary>The answer of "cards/list", if it was fetched already.</summary>
    public CardsListContents? CardListResponse;

    /// <summary>EnhanceDetail opens <see cref="CardId"/> at once.</summary>
    public CardContentsType CardContentsType;

    public EnhanceType EnhanceType;
    public int CardId;

    /// <summary>Where "back" leads from the detail; None for the card list.</summary>
    public SceneDefine.ContentId ChangeSceneContentId;
}

/// <summary>What the pages of the enhancement read and call. Every getter tells how things are at that moment.</summary>
public sealed class CardEnhanceActionData
{
    /// <summary>The cards that the detail pages through.</summary>
    public required Func<CardDetail[]> GetCardList;

    public required Func<int, CardDetail> GetCardDetail;
    public required Func<int> GetVertualCoin;
    public required Func<Item[]> GetLevelUpItems;

    /// <summary>Coins first, then the items of records.</summary>
    public required Func<Item[]> GetSkillTreeItems;

    public required Func<Item> GetOverLimitItem;
    public required Func<bool> GetSkillSkipFlag;
    public required Func<bool> GetOverLimitSkipFlag;

    /// <summary>Raises and lowers the shield that keeps taps off the whole content.</summary>
    public required Action<ViewState> RefreshTapBlock;

    public required Action<CardDetail[]> UpdateCardListThumbnail;
}

public sealed class CardEnhancePopupActionData
{
    /// <summary>Opens the card's popup, and gives back the card as the player leaves it.</summary>
    public required Action<CardDetail, Action<CardDetail>> ShowCardDetailPopup;

    /// <summary>Opens the notes shop, and tells when it is closed.</summary>
    public required Action<Action> OpenNotesShop;
}

/// <summary>The four requests that enhance a card. Each ends with the card as the server then describes it.</summary>
public sealed class CardEnhanceApiActionData
{
    /// <summary>Takes the card's id, the items to use, their price in coins.</summary>
    public required Action<int, Item[], int, Action<CardDetail>> ApiLevelEnhance;

    public required Action<int, CardsEnhancemstCardIdSkillSchemaPost, SkillTreeNotesDetail, Action<CardDetail>> ApiSkillEnhance;
    public required Action<int, CardsEnhancemstCardIdSkillExSchemaPost, SkillTreeNotesDetail, Action<CardDetail>> ApiSkillExEnhance;

    /// <summary>Takes the card's id, whether the motion is skipped, the items used.</summary>
    public required Action<int, bool, Item[], Action<CardDetail>> ApiOverLimitEnhance;
}

/// <summary>What a level-up has brought, for the motion that shows it.</summary>
public sealed class LevelUpAnimParam
{
    public int AddRhythmParam, AddHarmonyParam, AddMelodyParam;

    /// <summary>0 when the card has only gained experience.</summary>
    public int AddLevelParam;

    public required CardDetail BeforeCard, AfterCard;
    public required Action OnComplete;
}

/// <summary>What the notes of a record have brought on which the student lands, for the motion that shows it.</summary>
public sealed class SkillTreeEnhanceAnimParam
{
    public int AddRhythmParam, AddHarmonyParam, AddMelodyParam, AddSkillLevel;

    /// <summary>The card with the values to show afterwards.</summary>
    public required CardDetail Card;

    /// <summary>Only the first landing of a release that brings values has a voice.</summary>
    public bool IsFirst;

    /// <summary>Whether there are values to show: lines and pictures bring none.</summary>
    public bool HasValues => this is not { AddRhythmParam: 0, AddHarmonyParam: 0, AddMelodyParam: 0, AddSkillLevel: 0 };

    public Action? OnComplete;
}

/// <summary>What the record page hands to each of its two blackboards.</summary>
public sealed class SkillTreeBlackBoardContentsLinkerModel
{
    /// <summary>
    /// Offers the notes up to a step. If the player takes them, calls back with whether to skip the motion and the card as
    /// it was before.
    /// </summary>
    public required Action<SkillTreeSummaryNotes[], int, Action<bool, CardDetail>> OpenReleasePopup;

    public required Func<CardDetail> GetCardDetail;

    /// <summary>The notes of the board's record by their steps; the start note has step 0.</summary>
    public required Func<SkillTreeSummaryNotes[]> GetSummaryNotesList;

    /// <summary>The highest step for which the player has the items.</summary>
    public required Func<int> GetCanGetStep;

    public required Action<SkillTreeSummaryNotes[], Action> ShowGrowUpSerifMotion;
    public required Action<Action> ShowRecordClearMotion;
    public required Action<SkillTreeEnhanceAnimParam> ShowExecRecordMotion;
    public required Action UpdateCardEnhanceContents;
    public required Action<ViewState> RefreshTapBlock;

    // Called by the board with what the page may ask of it.

    public required Action<Action<bool>> SetActionSetSpineViewState;
    public required Action<Action> SetActionRefreshSpine;
}

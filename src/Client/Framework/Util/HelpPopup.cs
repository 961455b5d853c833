namespace Util;

/// <summary>
/// Knows which help pages the player has seen, so that a screen offers each of them once by itself. The screen after one
/// that did so keeps its pages for the next visit.
/// </summary>
public static class HelpPopup
{
    private static readonly HashSet<int> _DisplayedMstTutrialIds = [];
    private static readonly HashSet<int> _DisplayedMstEventTutrialIds = [];
    private static bool _isNextScreenSilent;

    /// <summary>Takes over what the server knows.</summary>
    public static void Init(IEnumerable<int> tutorialIds, IEnumerable<int> eventTutorialIds)
    {
        _DisplayedMstTutrialIds.Clear();
        _DisplayedMstEventTutrialIds.Clear();
        _DisplayedMstTutrialIds.UnionWith(tutorialIds);
        _DisplayedMstEventTutrialIds.UnionWith(eventTutorialIds);
    }

    public static bool IsDisplayed(int tutorialId, bool isEvent) => Displayed(isEvent).Contains(tutorialId);

    public static void AddDisplayed(int[] ids, bool isEvent) => Displayed(isEvent).UnionWith(ids);

    public static int[] GetNotDisplayedTutorialIds(IEnumerable<int> showTutorialIds, bool isEvent) =>
        [.. showTutorialIds.Where(id => !IsDisplayed(id, isEvent))];

    /// <summary>Notes that help has opened by itself.</summary>
    public static void LetNextScreenRest() => _isNextScreenSilent = true;

    /// <summary>The new pages of a screen: those that need no occasion, and others that the server names.</summary>
    public static int[] GetReleaseTutorialIds(SceneDefine.ContentId contentId, params int[] mstTutrialIds) =>
        UnlessSilent([.. NewPages(page => page.releaseType == (int)TutorialReleaseType.Default && page.sceneId == (int)contentId).Union(mstTutrialIds)]);

    /// <summary>The new pages for an occasion, of whichever screen.</summary>
    public static int[] GetReleaseTutorialIds(TutorialReleaseType tutorialReleaseType) => UnlessSilent(PagesFor(tutorialReleaseType));

    /// <summary>Whether an occasion has new pages, for what points at them.</summary>
    public static bool HasPagesFor(TutorialReleaseType tutorialReleaseType) => PagesFor(tutorialReleaseType).Length > 0;

    /// <summary>The new pages of an event for an occasion.</summary>
    public static int[] GetReleaseTutorialIds(TutorialReleaseType tutorialReleaseType, int eventId) => GetReleaseTutorialIds([tutorialReleaseType], eventId);

    /// <summary>The new pages of an event for all that a screen has an occasion for. Its first page, on how to get there, opens only when asked for.</summary>
    public static int[] GetReleaseTutorialIds(TutorialReleaseType[] occasions, int eventId) => UnlessSilent(GetNotDisplayedTutorialIds(
        MasterUtil.GetTable<MstEventTutorialImages>()
            .Where(page => page.eventId == eventId && page.orderNo > 1 && occasions.Contains((TutorialReleaseType)page.releaseType))
            .Select(page => page.id),
        isEvent: true));

    private static int[] PagesFor(TutorialReleaseType occasion) => NewPages(page => page.releaseType == (int)occasion);

    private static int[] UnlessSilent(int[] pages)
    {
        var isSilent = _isNextScreenSilent;
        _isNextScreenSilent = false;
        return isSilent ? [] : pages;
    }

    private static int[] NewPages(Func<MstTutorialImages, bool> isWanted) =>
        GetNotDisplayedTutorialIds(MasterUtil.GetTable<MstTutorialImages>().Where(isWanted).Select(page => page.id), isEvent: false);

    private static HashSet<int> Displayed(bool isEvent) => isEvent ? _DisplayedMstEventTutrialIds : _DisplayedMstTutrialIds;
}

/// <summary>The occasion that brings a help page. The numbers stand in the tables.</summary>
public enum TutorialReleaseType
{
    Default = 0,
    ScenarioConcert = 1,
    EventConcert = 2,
    NormalConcert = 3,
    Fever = 4,
    MinitalkCharacter = 5,
    StageCharacter = 6,
    StageResult = 7,
    FormationSettingPopup = 8,
    FavoriteButton = 9,
    PreparationPopup = 10,
    MyBoardEdit = 12,
    TutorialPreparationPopup = 13,
    AdvForceAuto = 14,
    TicketEventConcertPreparationPopup = 15,
    TicketEventSpConcertPreparationPopup = 16,
    TicketEventBoostItem = 17,
    TicketEventStageSelect = 18,
    TicketEventSpConcertRelease = 19,
    TicketEventPractice = 20,
    AnnivSpConcertPreparationPopup = 21,
    AnnivEncoreConcertRelease = 22,
    CoinShopSpecialTab = 23,
}

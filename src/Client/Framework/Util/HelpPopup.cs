namespace Util;

/// <summary>Knows which help pages the player has seen, so that a screen offers each of them once by itself.</summary>
public static class HelpPopup
{
    private static readonly HashSet<int> _DisplayedMstTutrialIds = [];
    private static readonly HashSet<int> _DisplayedMstEventTutrialIds = [];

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

    /// <summary>The new pages of a screen that need no occasion.</summary>
    public static int[] GetReleaseTutorialIds(SceneDefine.ContentId contentId) => GetNotDisplayedTutorialIds(
        MasterUtil.GetTable<MstTutorialImages>().Where(page => page.releaseType == 0 && page.sceneId == (int)contentId).Select(page => page.id), isEvent: false);

    private static HashSet<int> Displayed(bool isEvent) => isEvent ? _DisplayedMstEventTutrialIds : _DisplayedMstTutrialIds;
}

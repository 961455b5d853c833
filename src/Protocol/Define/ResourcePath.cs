/*
 * Holds one fixed list of path beginnings, shared by its readers. Images and Sounds are listed by
 * subfolder, so a new folder beside those named matches nothing until it gets an entry.
 */
namespace Define;

/// <summary>
/// Only the first entry ends in a slash: in a plain prefix test, ja/Concert would also match a
/// sibling such as ja/ConcertExtra.
/// </summary>
public static class ResourcePath
{
    /// <summary>How the paths begin of everything that a bulk download fetches.</summary>
    public static readonly IReadOnlyList<string> RESOURCE_PATH =
    [
        "Assets/App/",
        "Assets/GameResources/ja/Characters",
        "Assets/GameResources/ja/Cards",
        "Assets/GameResources/ja/Images/ChapterTitle",
        "Assets/GameResources/ja/Images/Concert",
        "Assets/GameResources/ja/Images/HowToImages",
        "Assets/GameResources/ja/Images/Instrument",
        "Assets/GameResources/ja/Images/RecordIcons",
        "Assets/GameResources/ja/Images/Stage",
        "Assets/GameResources/ja/Images/Tips",
        "Assets/GameResources/ja/Animations",
        "Assets/GameResources/ja/Spine",
        "Assets/GameResources/ja/Titles",
        "Assets/GameResources/ja/Concert",
        "Assets/GameResources/ja/Timeline",
        "Assets/GameResources/ja/Sounds/Bgm",
        "Assets/GameResources/ja/Sounds/Se",
        "Assets/GameResources/ja/Sounds/ContentsVoice",
        "Assets/GameResources/ja/Sounds/ScenarioSe",
    ];
}

using Clubroom.Client.Analytics;

namespace Clubroom.Client.Story;

/// <summary>Opens a story that the player has chosen from a list.</summary>
internal static class StoryStart
{
    public static void Open(AdvLinker story)
    {
        KpiEvents.Send("story_start", () => new Kpi.StoryStart
        {
            story_type = story.StoryType,
            story_id = story.StoryId,
            voice_select = story.IsVoiceDownload ? 1 : 2,
            play_situation = (int)story.PlaySituation,
        });
        ControllerBase.ChangeScene(R.Scenes.Adv, story);
    }
}

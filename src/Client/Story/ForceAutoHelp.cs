/*
 * Decides whether a help popup has to come before a story, and passes control on through the
 * callback then. Stories other than main event stories, events without help pages and scripts
 * without a ForceAutoCommand go straight on.
 */
using Clubroom.Client.Story.Commands;
using static Define.Story;

namespace Clubroom.Client.Story;

/// <summary>Stories of events may turn their pages by themselves; before the first of them, the help explains it.</summary>
internal static class ForceAutoHelp
{
    public static void Explain(AdvStory story, AdvCommandCheckViewModel check, HelpPopupController help, Action then)
    {
        if (story.StoryType != (int)StoryType.EventMain)
        {
            then();
            return;
        }
        var eventId = MasterUtil.Get<MstEventMainStories>(story.StoryId).eventId;
        var pages = Util.HelpPopup.GetReleaseTutorialIds(Util.TutorialReleaseType.AdvForceAuto, eventId);
        if (pages.Length == 0)
        {
            then();
            return;
        }
        // The answer comes through a callback, so Explain may return before then has run. If the
        // command is found, then is left to the popup's OnComplete; calling it here too would
        // start the next step twice.
        check.Init(Rpath.ScenarioScript(story.StoryType, story.AdvId), typeof(ForceAutoCommand), isContained =>
        {
            if (!isContained)
            {
                then();
                return;
            }
            help.ActionArgs = new()
            {
                ContentId = SceneDefine.ContentId.StageSelect,
                EventId = eventId,
                IsForceDisplay = true,
                ForceDisplayMstTutorialIds = pages,
                OnComplete = _ => then(),
            };
        });
    }
}

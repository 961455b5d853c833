/*
 * Lists the chapter's stories and plays the one chosen. A lesson plays on this same screen and
 * then calls what it was given to go on with, be it the list or the next piece of news. Any other
 * story leaves the screen and carries WayBack, which leads to this chapter again.
 */
using Clubroom.Client.Story;
using static Define.Story;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Stages;

// The chapter's stories, read from its stages.
public sealed partial class StageSelectContentController
{
    /// <summary>Leads back to this chapter from a story.</summary>
    private NextSceneData WayBack => new(R.Scenes.Main, new MainLinker
    {
        ContentId = (int)ContentId.StageSelect,
        ContentLinker = new StageSelectContentLinkerModel { MstChapterId = _Linker.MstChapterId, EventId = _Linker.EventId },
    });

    /// <summary>Lists the stories. A lesson takes the place of the list, which then comes back.</summary>
    private void ListStories(bool fromLessons) => _ViewModel.MainStoryListPopup.ActionArgs = new()
    {
        StoryData = Answer.StoryData!,
        EventId = _Linker.EventId,
        IsShowRightTab = fromLessons,
        PlayAdvAction = PlayStory,
        PlayEventLessonMotion = lesson => PlayLessons([lesson.MstStoryId], isNew: false, () => ListStories(fromLessons: true)),
    };

    /// <param name="isNew">They come on for the first time, one after another.</param>
    private void PlayLessons(int[] ids, bool isNew, Action then) => _ViewModel.EventLessonStory.ActionArgs = new()
    {
        Stories = Array.ConvertAll(ids, MasterUtil.Get<MstEventChapterStories>),
        IsShowSdMotion = isNew,
        OnComplete = () =>
        {
            // Marks the lessons in the answer already held, so that the list shows them as
            // released when it comes back without asking the server.
            foreach (var lesson in Answer.StoryData!.LessonStories.Where(lesson => ids.Contains(lesson.MstStoryId)))
                lesson.Status = (int)StoryListDefine.PanelState.Release;
            then();
        },
    };

    private void PlayStory(AdvLinker story)
    {
        // The list gives type and id; the rest that the story needs is filled in here, before
        // either way below hands it on.
        story.AdvId = StoryUtil.GetAdvId(story.StoryType, story.StoryId);
        (story.FirstName, story.Gender, story.NextSceneData) = (Answer.AdvName, Answer.Gender, WayBack);
        (story.IsSave, story.IsTutorial, story.PlaySituation) = (true, _Linker.IsTutorial, PlaySituation.StoryList);
        // Main stories go by the voice popup, the others by a check for help that is due. Both are
        // given StoryStart.Open as their last step.
        if (story.StoryType == (int)StoryType.Main)
            _ViewModel.VoicePlayPopup.ActionArgs = VoicePlayPopupLinkerModel.For(story, StoryStart.Open);
        else
            ForceAutoHelp.Explain(story, _ViewModel.AdvCommandCheck, _ViewModel.HelpPopup, () => StoryStart.Open(story));
    }
}

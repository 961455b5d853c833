/*
 * Makes the scene data that sends the tutorial to a screen of the main scene. Each public method
 * pairs a content id with its linker, and Content marks that linker as part of the tutorial, adds
 * the road and wraps it for the main scene.
 */
using Clubroom.Client.Screens.Gacha;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Story;
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Title.Tutorial;

/// <summary>The screens of the main scene that the tutorial leads through.</summary>
public static class TutorialScenes
{
    public static NextSceneData StoryList(TutorialRoot root) =>
        Content(SceneDefine.ContentId.StoryList, new StoryListContentLinkerModel { State = StoryListDefine.StoryType.MainStorySelect, TargetId = 0 }, root);

    public static NextSceneData ChapterSelect(TutorialRoot root) =>
        Content(SceneDefine.ContentId.ChapterSelect, new ChapterSelectContentLinkerModel(), root);

    public static NextSceneData Gacha(TutorialRoot root) => Content(SceneDefine.ContentId.Gacha, new GachaLinker(), root);

    public static NextSceneData Home(TutorialRoot root) => Content(SceneDefine.ContentId.Mypage, new MypageLinker(), root);

    /// <summary>
    /// Writes to the linker it is given, so callers pass a new one each time.
    /// </summary>
    private static NextSceneData Content(SceneDefine.ContentId content, MainContentLinkerBase linker, TutorialRoot root)
    {
        (linker.IsTutorial, linker.TutorialRoot) = (true, root);
        return new(R.Scenes.Main, new MainLinker { ContentId = (int)content, ContentLinker = linker });
    }
}

using Clubroom.Client.Delivery;
using Clubroom.Client.Screens.Debug;
using Clubroom.Client.Screens.Frame;
using Clubroom.Client.Screens.Samples;
using Clubroom.Engine.Objects;
using RvAppBase;

namespace Clubroom.Walks;

// Going to scenes and contents without a tap, alone or to all of them. New contents join by themselves.
public sealed partial class WalkRun
{
    private static SceneDefine.ContentId[] AllContents =>
        [.. MainContents.Of(typeof(MainViewModel)).Select(content => content.Id).Where(MainContents.Exists)];

    private static SceneDefine.ContentId Content(Step step) => Enum.Parse<SceneDefine.ContentId>(step[0], ignoreCase: true);

    private static void Open(string scene) => ControllerBase.ChangeScene(R.Scenes.Bundled(scene));

    /// <summary>Leaves a scene for another in every frame in which the loading screen still goes away.</summary>
    private void Rush(string scene, string next)
    {
        var isOver = false;
        for (var frame = 0; !isOver; frame++)
        {
            Open(scene);
            Until(() => Scene.Active.Name == scene && LoadingContentBehaviour.IsLeaving, () => $"{scene} did not open.");
            Pass(frame * Frame);
            isOver = !LoadingContentBehaviour.IsLeaving;
            Open(next);
            Until(() => Scene.Active.Name == next && !LoadingContentBehaviour.IsEnable && !IsLocked, () => $"{next} did not open {frame} frames later.");
        }
    }

    /// <summary>Waits for a content of the main scene; one that does not come by itself is asked for.</summary>
    private void OpenContent(SceneDefine.ContentId content)
    {
        MainController.ChangeContent((int)content, null, isInitScene: true);
        Until(() => !MainController.IsChanging && Sight.Sees($"{content}.ContentRoot") && !IsLocked, () => $"{content} did not open{(IsLocked ? ", input is locked" : "")}.");
    }

    /// <summary>Sees that what was pressed last leads to a content, and goes home.</summary>
    private void ExpectWayTo(SceneDefine.ContentId content)
    {
        // Nobody can leave before the help of a first visit stands.
        Until(() => !MainController.IsChanging && !IsLocked && Sight.Sees($"{content}.ContentRoot"), () => $"{content} did not open.");
        OpenContent(SceneDefine.ContentId.Mypage);
    }

    private void VisitAllContents() => Revisit(_ =>
    {
        foreach (var content in AllContents.Append(SceneDefine.ContentId.Mypage))
        {
            OpenContent(content);
            Pass(1);
        }
    });

    /// <summary>Opens every sample scene from the gallery's list, takes its picture and comes back.</summary>
    private void VisitSamples()
    {
        foreach (var (scene, title) in SampleScenes.All)
        {
            Hold($"[{title}].OpenButton", 0);
            // One goes on to another scene at once.
            for (var looks = 0; looks < 2; looks++)
            {
                Until(() => Scene.Active.Name is var now && now != R.Scenes.Gallery.Name && now != R.Scenes.Boot.Name && !LoadingContentBehaviour.IsEnable && !IsLocked, () => $"{scene} did not open.");
                Pass(1);
            }
            WaitForPictures();
            Shoot($"{walk.Name}-{scene.TrimStart('_')}");
            if (_troubles.Count > 0)
                throw new WalkException($"{scene} reported an error.");
            SampleScenes.Leave();
            Until(() => Sight.Sees($"[{title}].OpenButton") && !IsLocked, () => $"{scene} does not lead back.");
        }
    }

    /// <summary>"visit menu KIND": opens all of a kind that the developers' menu lists, each from the menu.</summary>
    private void VisitMenu(string kind)
    {
        for (var i = 0; i < OpenMenu().Length; i++)
        {
            var (menu, place) = (Scene.Active, OpenMenu()[i]);
            if (place.KindLabel != kind)
                continue;
            place.OpenButton();
            Until(() => Scene.Active != menu && !LoadingContentBehaviour.IsEnable && !MainController.IsChanging && !IsLocked, () => $"{place.NameLabel} did not open.");
            Pass(0.5f);
        }
    }

    private DebugBootPlacePanelViewModel[] OpenMenu()
    {
        const string menu = "debug_boot";
        if (Scene.Active.Name != menu)
            Open(menu);
        DebugBootPlacePanelViewModel[] Places() => (Sight.Find("MainContents")?.Get<ViewMono>()?.View?.GetViewModel() as DebugBootMainViewModel)?.PlaceScroll.List ?? [];
        Until(() => Scene.Active.Name == menu && !IsLocked && Places().Length > 0, () => "The menu did not open.");
        return Places();
    }

    /// <summary>Does the same five times. Whatever a visit leaves behind would be there more often than after the second.</summary>
    private static void Revisit(Action<int> visit)
    {
        const int rounds = 5;
        var left = new List<Dictionary<string, int>>();
        for (var round = 0; round < rounds; round++)
        {
            visit(round);
            // Pictures that are still on their way have a sign in their place, which goes with their coming. Toasts come when they like.
            var all = Scene.Active.Roots.Concat(Scene.Persistent.Roots).SelectMany(root => root.Below()).ToArray();
            left.Add(new(AssetManager.Users)
            {
                ["timers"] = ViewMono.TimerCount,
                ["back actions"] = RvbKeyInputManager.BackKey.Count,
                ["objects"] = all.Length - all.Where(its => its.Name is "AsyncLoadingContent(Clone)" or "ToastPanel(Clone)").Sum(waiting => waiting.Below().Count()),
            });
        }
        // Music that still fades from one scene into the next has two users for a moment.
        var more = left[^1].Where(use => Math.Min(use.Value, left[^2].GetValueOrDefault(use.Key)) > Math.Max(1, left[1].GetValueOrDefault(use.Key))).ToArray();
        if (more.Length > 0)
            throw new WalkException($"Visits leave behind: {string.Join(", ", more.Select(use => $"{use.Key} ({left[1].GetValueOrDefault(use.Key)}, then {use.Value})"))}");
    }

    /// <summary>Asks for one content after the other before the first has come or gone: the last one must stay, alone.</summary>
    private void RushThroughContents()
    {
        var random = new Random(1);
        for (var round = 0; round < 20 * AllContents.Length; round++)
        {
            var last = SceneDefine.ContentId.Mypage;
            for (var i = random.Next(2, 5); i > 0; i--)
            {
                last = AllContents[random.Next(AllContents.Length)];
                MainController.ChangeContent((int)last, null, isInitScene: random.Next(2) == 0);
                Pass(random.NextSingle() * 0.4f);
            }
            Until(() => !MainController.IsChanging && AllContents.Where(content => Sight.Sees($"{content}.ContentRoot")).SequenceEqual([last]) && !IsLocked,
                () => $"{last} did not open in round {round}{(IsLocked ? ", input is locked" : "")}.");
        }
    }
}

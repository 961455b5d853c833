/*
 * Shows the titles and closing signs of a story, and holds the commands that let time pass or
 * switch automatic reading. The title commands fill in pictures or text, switch their objects on
 * and play a clip in _Exec; _Complete then shows the last state of a clip. Chapter and main title
 * are switched off again there, while the overlaid title and the closing signs stay. What depends
 * on the story, such as its names and the callbacks to the player screen, comes from the
 * behaviour's argument data.
 */
using System.Collections;
using RvAppBase.Adv;
using static Define.Story;

namespace Clubroom.Client.Story.Commands;

/// <summary>Opens a chapter with its number and its title.</summary>
[AdvCommand("ChapterTitle", Description = "章タイトルを表示します。")]
public sealed class ChapterTitleCommand(int chapterId, int backgroundId) : AdvCommandBase
{
    /// <summary>
    /// Played by _Exec and shown at its end by _Complete, so both must use the same name.
    /// </summary>
    private const string CLIP = "adv_chapter_title";
    private const string ACTION_KEY = "ChapterTitle";

    [AdvHierarchyItem]
    public ClipPlayer ChapterTitleAnimation = null!;

    [AdvHierarchyItem]
    public Image Background = null!, ChapterName = null!, ChapterTitle = null!;

    /// <summary>
    /// The three paths are keys: _GetAssetPaths requests the sprites under them and _Exec fetches
    /// them by the same values.
    /// </summary>
    private readonly string _backgroundPath = Rpath.BackGround(backgroundId);
    private readonly string _numberPath = Rpath.ChapterNumber(chapterId);
    private readonly string _titlePath = Rpath.ChapterTitle(chapterId);

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => new Dictionary<string, Type>
    {
        [_backgroundPath] = typeof(Sprite),
        [_numberPath] = typeof(Sprite),
        [_titlePath] = typeof(Sprite),
    };

    /// <summary>
    /// Has no yield of its own, so all of the setup happens on the call and only the clip is waited
    /// for. The sprites are set before the objects become active, or the pictures of an earlier
    /// chapter could show.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        CommandManager.PlayAnimation(behaviour);
        behaviour.GetArgumentData<AndroidBackData>(nameof(AndroidBackData)).SetAndroidBack?.Invoke(null, ACTION_KEY);
        Background.Sprite = behaviour.GetPrepareAsset<Sprite>(_backgroundPath);
        ChapterName.Sprite = behaviour.GetPrepareAsset<Sprite>(_numberPath);
        ChapterTitle.Sprite = behaviour.GetPrepareAsset<Sprite>(_titlePath);
        Background.Owner.Active = ChapterTitleAnimation.Owner.Active = true;
        return PlayToEnd(ChapterTitleAnimation, CLIP);
    }

    /// <summary>
    /// Deletes the back entry under the key that _Exec used and shows the clip's end while its
    /// object is still active; only then are title and background switched off.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        behaviour.GetArgumentData<AndroidBackData>(nameof(AndroidBackData)).DeleteAndroidBack?.Invoke(ACTION_KEY);
        ShowEnd(ChapterTitleAnimation, CLIP);
        Background.Owner.Active = ChapterTitleAnimation.Owner.Active = false;
        CommandManager.EndAnimation(behaviour);
    }
}

/// <summary>Opens a story with its title and the sign of its kind.</summary>
[AdvCommand("MainTitle", Description = "ストーリーのタイトルを表示します。")]
public sealed class MainTitleCommand : AdvCommandBase
{
    private const string ACTION_KEY = "MainTitle";
    /// <summary>
    /// In seconds: how long the title stands between its coming and its going.
    /// </summary>
    private const float ReadingTime = 2;

    [AdvHierarchyItem]
    public ClipPlayer TitleAnimation = null!;

    /// <summary>Holds a sign for every kind of story.</summary>
    [AdvHierarchyItem]
    public SceneObject TitleIconParent = null!;

    [AdvHierarchyItem]
    public Label TitleLabel = null!, SubTitleLabel = null!;

    /// <summary>
    /// Fills in the title and its sign, then plays three parts in turn: the coming clip, the time
    /// for reading and the going clip.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        CommandManager.PlayAnimation(behaviour);
        behaviour.GetArgumentData<AndroidBackData>(nameof(AndroidBackData)).SetAndroidBack?.Invoke(null, ACTION_KEY);
        var story = behaviour.GetArgumentData<ScenarioTitleInfo>(nameof(ScenarioTitleInfo));
        TitleAnimation.Owner.Active = true;
        story.ShowMainTitle();
        (TitleLabel.Text, SubTitleLabel.Text) = (story.Title, story.SubTitle);
        // Throws if there is no sign for this kind of story, so such a story gets no further than
        // this.
        ShowIcon((StoryType)story.StoryType);
        var (come, go) = ClipsOf((StoryType)story.StoryType);
        // An empty name means that this kind has no clip; the title then simply stands for the
        // reading time.
        if (come != "")
            yield return PlayToEnd(TitleAnimation, come);
        yield return Wait.Seconds(ReadingTime);
        if (go != "")
            yield return PlayToEnd(TitleAnimation, go);
    }

    /// <summary>
    /// Gives back what _Exec took: the back entry, the title object, and HideMainTitle as the
    /// counterpart of ShowMainTitle.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        behaviour.GetArgumentData<AndroidBackData>(nameof(AndroidBackData)).DeleteAndroidBack?.Invoke(ACTION_KEY);
        ShowEnd(TitleAnimation, AdvDefine.ADV_NORMAL_TITLE_OUT);
        TitleAnimation.Owner.Active = false;
        behaviour.GetArgumentData<ScenarioTitleInfo>(nameof(ScenarioTitleInfo)).HideMainTitle();
        CommandManager.EndAnimation(behaviour);
    }

    /// <summary>
    /// Compares by the order of the enum values, so a kind inserted between Main and Card gets the
    /// normal clips, and one between EventMain and EventLesson those of events. Kinds outside both
    /// ranges get empty names.
    /// </summary>
    private static (string Come, string Go) ClipsOf(StoryType type) => type switch
    {
        >= StoryType.Main and <= StoryType.Card => (AdvDefine.ADV_NORMAL_TITLE_IN, AdvDefine.ADV_NORMAL_TITLE_OUT),
        >= StoryType.EventMain and <= StoryType.EventLesson => (AdvDefine.ADV_EVENT_TITLE_IN, AdvDefine.ADV_EVENT_TITLE_OUT),
        _ => ("", ""),
    };

    /// <summary>
    /// Switches all signs off and then one on, so none is left over from an earlier title. The name
    /// is made from the enum member: StoryType.Main looks for IconMain. A number without a member
    /// gives Icon and that number.
    /// </summary>
    private void ShowIcon(StoryType type)
    {
        foreach (var other in TitleIconParent.Children)
            other.Active = false;
        var icon = TitleIconParent.Children.FirstOrDefault(icon => icon.Name == $"Icon{type}");
        (icon ?? throw new KeyNotFoundException($"アイコンが見つかりませんでした --> Icon{type}")).Active = true;
    }

    /// <summary>What is written over the story.</summary>
    /// <param name="ShowMainTitle">Told when the title comes, which takes no taps.</param>
    public sealed record ScenarioTitleInfo(int StoryType, string Title, string SubTitle, Action ShowMainTitle, Action HideMainTitle);
}

/// <summary>Writes chapter, number and title over a scene, where they stay.</summary>
/// <param name="animName">How the words come, or go.</param>
[AdvCommand("Title", Description = "章と話数とタイトルを、場面に重ねて出します。")]
public sealed class TitleCommand(string animName) : AdvCommandBase
{
    /// <summary>
    /// May be missing, as may the label: Write checks for both, and the clip calls are handed the
    /// null as it is.
    /// </summary>
    [AdvHierarchyItem]
    public ClipPlayer? TitleAnimation;

    [AdvHierarchyItem]
    public Label? TitleLabel;

    /// <summary>
    /// Writes before playing, so that the words are already right when the clip brings them in.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        Write(behaviour);
        return PlayToEnd(TitleAnimation, animName);
    }

    /// <summary>
    /// Writes once more, so that the words and the clip's last state are right even if _Exec did
    /// not get to run. Writing twice gives the same text.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        Write(behaviour);
        ShowEnd(TitleAnimation, animName);
    }

    /// <summary>
    /// Leaves before asking for the story's data if there is no label. Chapter 3, story 2 gives 第3章
    /// 2話, then a space and the story's title.
    /// </summary>
    private void Write(AdvBehaviour behaviour)
    {
        TitleAnimation?.Owner.Active = true;
        if (TitleLabel is null)
            return;
        var story = behaviour.GetArgumentData<ScenarioInfo>(nameof(ScenarioInfo));
        TitleLabel.Text = $"第{story.Chapter}章 {story.Story}話 {story.StoryTitle}";
    }
}

/// <summary>Tells that a story has been read to its end.</summary>
[AdvCommand("StoryClear", Description = "ストーリークリアを表示します。")]
public sealed class StoryClearCommand : AdvCommandBase
{
    private const string CLIP = "adv_story_clear";

    [AdvHierarchyItem]
    public ClipPlayer StoryClearAnimation = null!;

    /// <summary>
    /// Switches the object on before its clip is started on it.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        StoryClearAnimation.Owner.Active = true;
        return PlayToEnd(StoryClearAnimation, CLIP);
    }

    /// <summary>
    /// Shows the clip's end but does not switch the object off, so the sign stays in view.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour) => ShowEnd(StoryClearAnimation, CLIP);
}

/// <summary>Tells that another story goes on where this one ends.</summary>
[AdvCommand("ToBeContinued", Description = "つづくを表示します。")]
public sealed class ToBeContinuedCommand : AdvCommandBase
{
    private const string CLIP = "adv_to_be_continue";

    [AdvHierarchyItem]
    public ClipPlayer ToBeContinuedAnimation = null!;

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        ToBeContinuedAnimation.Owner.Active = true;
        return PlayToEnd(ToBeContinuedAnimation, CLIP);
    }

    /// <summary>
    /// As with StoryClearCommand, the object stays active and keeps the last state of its clip.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour) => ShowEnd(ToBeContinuedAnimation, CLIP);
}

/// <summary>Stands in scripts where nothing is to happen yet.</summary>
[AdvCommand("Continued")]
public sealed class ContinuedCommand : AdvCommandBase;

/// <summary>Lets some time pass.</summary>
[AdvCommand("Wait", Description = "指定した秒数だけ待ちます。")]
public sealed class WaitCommand(float time) : AdvCommandBase
{
    protected internal override bool _CanSkip => true;

    /// <summary>
    /// Reports an animation for the length of the wait, although nothing moves.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        CommandManager.PlayAnimation(behaviour);
        yield return Wait.Seconds(time);
    }

    /// <summary>
    /// The end is reported here and not after the wait in _Exec, because a tap may cut the wait
    /// short and the report would then be left out.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour) => CommandManager.EndAnimation(behaviour);
}

/// <summary>From here on the story reads itself.</summary>
[AdvCommand("ForceAuto", Description = "ここから自動で読みすすめます。")]
public sealed class ForceAutoCommand(int characterFeedSpeed, float autoModeWaitTime) : AdvCommandBase
{
    /// <summary>
    /// Does nothing while pages are being recovered, so passing this command by does not switch
    /// automatic reading on.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        if (!behaviour.IsRecovery)
            behaviour.GetArgumentData<ForceAutoInfo>(nameof(ForceAutoInfo)).SetAutoMode(characterFeedSpeed, autoModeWaitTime);
    }
}

/// <summary>From here on the player turns the pages again.</summary>
[AdvCommand("UnForceAuto", Description = "自動で読みすすめるのをやめます。")]
public sealed class UnForceAutoCommand : AdvCommandBase
{
    /// <summary>
    /// Skipped on recovery just like its counterpart ForceAutoCommand; otherwise it hands over the
    /// current page along with the request to stop.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        if (!behaviour.IsRecovery)
            behaviour.GetArgumentData<ForceAutoInfo>(nameof(ForceAutoInfo)).UnAutoMode(behaviour.CurrentPage);
    }
}

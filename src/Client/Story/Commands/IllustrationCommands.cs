/*
 * Shows and removes framed pictures of two kinds, the story's own and those sent as messages, each
 * kind with its own root, places and methods in the IllustrationBoxInstanceManager. The showing
 * commands build their box in _Exec, fade it in if asked, and settle it in _Complete, which builds
 * the box itself if _Exec has not. The clearing commands fade out in _Exec and remove in
 * _Complete. A picture is cleared by the key it was shown with, and by the command of its own
 * kind.
 */
using System.Collections;
using RvAppBase.Adv;

namespace Clubroom.Client.Story.Commands;

/// <summary>The clips by which framed pictures come and go.</summary>
internal static class IllustrationClips
{
    /// <summary>
    /// Both kinds of box are played with these names, so the ClipPlayer of each must know them.
    /// </summary>
    public const string In = "illustration_fade_in";
    public const string Out = "illustration_fade_out";
}

/// <summary>Shows a framed picture; the story waits until it stands.</summary>
[AdvCommand("Illustration", Description = "イラストを表示します。")]
public sealed class IllustrationBoxCommand(string key, int posId, int illustrationId, int isFade) : AdvCommandBase
{
    [AdvHierarchyItem]
    public SceneObject IllustrationBoxRoot = null!;

    [AdvHierarchyItem]
    public SceneObject IllustrationBoxPositions = null!;

    private readonly string _path = Rpath.Illustration(illustrationId);
    /// <summary>
    /// Carries the box from _Exec to _Complete, so that both work on the same one.
    /// </summary>
    private AdvIllustrationBox? _box;

    public override string ToString() => $"Illustration ( {key}, {posId}, {illustrationId} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<Sprite>(_path);

    /// <summary>
    /// Forgets the box of an earlier run; otherwise _Complete could settle on that one instead of
    /// building anew.
    /// </summary>
    protected override void _Init() => _box = null;

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        // Is paired with EndAnimation in _Complete and comes even without a fade, so _Complete has
        // to follow for the pair to close.
        CommandManager.PlayAnimation(behaviour);
        _box = Build(behaviour);
        if (isFade != 0)
            yield return PlayToEnd(_box.Root.Get<ClipPlayer>(), IllustrationClips.In);
    }

    protected override void _Complete(AdvBehaviour behaviour)
    {
        try
        {
            // Also runs when isFade is 0, so a box that was not faded in is still brought to the
            // clip's end.
            ShowEnd((_box ??= Build(behaviour)).Root.Get<ClipPlayer>(), IllustrationClips.In);
        }
        finally
        {
            // Stands in a finally so that the animation is reported as ended even if building the
            // box or showing its end throws.
            CommandManager.EndAnimation(behaviour);
        }
    }

    private AdvIllustrationBox Build(AdvBehaviour behaviour)
    {
        // A posId without a place gives null, which is passed on as it is.
        var box = behaviour.GetInstanceManager<IllustrationBoxInstanceManager>().GetIllustrationBoxObject(key, IllustrationBoxPositions.At(posId), IllustrationBoxRoot);
        // If the box has no Image, the assignment is skipped as a whole and the sprite is not even
        // fetched.
        box.Image?.Sprite = behaviour.GetPrepareAsset<Sprite>(_path);
        return box;
    }
}

/// <summary>Shows a picture that somebody has sent as a message, while the story goes on.</summary>
[AdvCommand("LineIllustration", Description = "メッセージで届いたイラストを表示します。")]
public sealed class LineIllustrationCommand(string key, int posId, int illustrationId, int isFade) : AdvCommandBase
{
    [AdvHierarchyItem]
    public SceneObject LineIllustrationRoot = null!;

    [AdvHierarchyItem]
    public SceneObject LineIllustrationPositions = null!;

    private readonly string _path = Rpath.Illustration(illustrationId);
    private AdvIllustrationBox? _box;

    public override string ToString() => $"LineIllustration ( {key}, {posId}, {illustrationId} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<Sprite>(_path);

    protected override void _Init() => _box = null;

    /// <summary>
    /// Differs from IllustrationBoxCommand in leaving out PlayAnimation, and _Complete accordingly
    /// has no EndAnimation; adding one without the other would break the pair.
    /// </summary>
    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        _box = Build(behaviour);
        if (isFade != 0)
            yield return PlayToEnd(_box.Root.Get<ClipPlayer>(), IllustrationClips.In);
    }

    /// <summary>
    /// Reuses the box from _Exec, or builds it now if _Exec never got that far; _Init has cleared
    /// any older one.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour) => ShowEnd((_box ??= Build(behaviour)).Root.Get<ClipPlayer>(), IllustrationClips.In);

    private AdvIllustrationBox Build(AdvBehaviour behaviour)
    {
        var box = behaviour.GetInstanceManager<IllustrationBoxInstanceManager>().GetLineIllustrationBoxObject(key, LineIllustrationPositions.At(posId), LineIllustrationRoot);
        box.Image?.Sprite = behaviour.GetPrepareAsset<Sprite>(_path);
        return box;
    }
}

/// <summary>Takes a framed picture away, or all of them at once.</summary>
[AdvCommand("ClearIllustration", Description = "イラストを消します。")]
public sealed class ClearIllustrationBoxCommand(string key, int isFade) : AdvCommandBase
{
    public override string ToString() => key;

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        // Fades a single box only: the name for all is no key to look up, so those boxes vanish
        // together in _Complete. An unknown key is passed over without a wait.
        if (isFade != 0 && key != AdvDefine.ADV_TARGET_ALL && behaviour.GetInstanceManager<IllustrationBoxInstanceManager>().GetIllustrationBox(key) is { } box)
            yield return PlayToEnd(box.Root.Get<ClipPlayer>(), IllustrationClips.Out);
    }

    /// <summary>
    /// Does the removal itself, so the picture goes whether or not it was faded out before.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        var boxes = behaviour.GetInstanceManager<IllustrationBoxInstanceManager>();
        if (key == AdvDefine.ADV_TARGET_ALL)
            boxes.AllClearIllustrationBox();
        else
            boxes.ClearIllustrationBox(key);
    }
}

/// <summary>Takes a picture away that somebody has sent, or all of them at once.</summary>
[AdvCommand("ClearLineIllustration", Description = "メッセージのイラストを消します。")]
public sealed class ClearLineIllustrationBoxCommand(string key, int isFade) : AdvCommandBase
{
    public override string ToString() => key;

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        // As with framed pictures, the fade is for one named box; for all of them _Exec ends at
        // once.
        if (isFade != 0 && key != AdvDefine.ADV_TARGET_ALL)
            yield return PlayToEnd(behaviour.GetInstanceManager<IllustrationBoxInstanceManager>().GetLineIllustrationBox(key).Root.Get<ClipPlayer>(), IllustrationClips.Out);
    }

    protected override void _Complete(AdvBehaviour behaviour)
    {
        var boxes = behaviour.GetInstanceManager<IllustrationBoxInstanceManager>();
        if (key == AdvDefine.ADV_TARGET_ALL)
            boxes.AllClearLineIllustrationBox();
        else
            boxes.ClearLineIllustrationBox(key);
    }
}

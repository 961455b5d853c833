/*
 * Sets what is seen behind and over the stage: backgrounds, still or moving, and pictures that
 * fill the screen. Each showing command names its assets in _GetAssetPaths and fetches them by the
 * same paths later. The background commands share one Image and one holder object and switch
 * between them, while the still commands share StillPosition, whose children are the picture now
 * shown. StillAnimationCommand alone takes time, so it plays in _Exec and leaves the lasting
 * picture to _Complete.
 */
using System.Collections;
using RvAppBase.Adv;

namespace Clubroom.Client.Story.Commands;

/// <summary>Shows a place.</summary>
[AdvCommand("Bg", Description = "背景を表示します。")]
public sealed class BackGroundCommand(int backgroundId) : AdvCommandBase
{
    /// <summary>Shows places that are pictures.</summary>
    [AdvHierarchyItem]
    public Image BackGroundImage = null!;

    /// <summary>Holds places that are more than a picture.</summary>
    [AdvHierarchyItem]
    public SceneObject BackGroundObj = null!;

    private readonly string _path = Rpath.BackGround(backgroundId);

    public override string ToString() => $"Bg ( {backgroundId} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<Sprite>(_path);

    /// <summary>
    /// Switches the picture on and the holder off, so that only one kind of place is seen. What is
    /// in the holder stays there, hidden, until AnimationBackGroundCommand empties it.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour)
    {
        (BackGroundImage.Owner.Active, BackGroundObj.Active) = (true, false);
        BackGroundImage.Sprite = behaviour.GetPrepareAsset<Sprite>(_path);
    }
}

/// <summary>Shows a place that is more than a picture.</summary>
[AdvCommand("AnimBg", Description = "動く背景を表示します。")]
public sealed class AnimationBackGroundCommand(int backgroundId) : AdvCommandBase
{
    [AdvHierarchyItem]
    public Image BackGroundImage = null!;

    [AdvHierarchyItem]
    public SceneObject BackGroundObj = null!;

    [AdvHierarchyItem]
    public Canvas ParentCanvas = null!;

    private readonly string _path = Rpath.AnimationBackGround(backgroundId);

    public override string ToString() => $"AnimBg ( {backgroundId} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<SceneObject>(_path);

    protected override void _Complete(AdvBehaviour behaviour)
    {
        (BackGroundImage.Owner.Active, BackGroundObj.Active) = (false, true);
        // Must come before the clone is made, as that becomes a child of the same object and would
        // be destroyed with the rest.
        BackGroundObj.DestroyChildren();
        // Inactive canvases are included, so one that is switched on later has the right order
        // too. All get the same order, one above the parent's: with a parent at 10, each stands at
        // 11, whatever order the asset gave them.
        foreach (var canvas in behaviour.GetPrepareAsset<SceneObject>(_path)?.Clone(BackGroundObj).GetBelow<Canvas>(withInactive: true) ?? [])
            canvas.SortingOrder = ParentCanvas.SortingOrder + 1;
    }
}

/// <summary>Shows no place at all.</summary>
[AdvCommand("ClearBg", Description = "背景を消します。")]
public sealed class ClearBackGroundCommand : AdvCommandBase
{
    [AdvHierarchyItem]
    public Image BackGroundImage = null!;

    [AdvHierarchyItem]
    public SceneObject BackGroundObj = null!;

    protected internal override bool _CanSkip => true;

    /// <summary>
    /// Only hides both; the sprite and the holder's children stay until another command replaces
    /// them.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour) => BackGroundImage.Owner.Active = BackGroundObj.Active = false;
}

/// <summary>Fills the screen with a picture.</summary>
/// <param name="stillType">1: a story's, 2 and 3: a card's, before and after its last step.</param>
[AdvCommand("Still", Description = "スチルを表示します。")]
public sealed class StillCommand(int stillType, int stillId) : AdvCommandBase
{
    [AdvHierarchyItem]
    public Transform StillPosition = null!;

    /// <summary>
    /// StillPath takes the id first and the type second, the reverse of StillAnimationTexturePath;
    /// both are numbers, so the compiler would not notice a swap.
    /// </summary>
    private readonly string _path = Rpath.StillPath(stillId, stillType);

    public override string ToString() => $"Still ( {stillType}, {stillId} ) ";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<SceneObject>(_path);

    protected override void _Complete(AdvBehaviour behaviour)
    {
        // Empties the place first, so there is one picture at a time; if the new one was not
        // prepared, the place stays empty.
        StillPosition.Owner.DestroyChildren();
        behaviour.GetPrepareAsset<SceneObject>(_path)?.Clone(StillPosition.Owner).Transform.Fill();
    }
}

/// <summary>Lets a picture appear in three moments.</summary>
[AdvCommand("StillAnim", Description = "スチルを三枚の絵で表示します。")]
public sealed class StillAnimationCommand(int stillType, int stillId) : AdvCommandBase
{
    [AdvHierarchyItem]
    public Transform StillPosition = null!;

    [AdvHierarchyItem]
    public ClipPlayer StillAnim = null!;

    [AdvHierarchyItem]
    public Image FirstStillImage = null!, SecondStillImage = null!, LastStillImage = null!;

    private readonly string _stillPath = Rpath.StillPath(stillId, stillType);
    private readonly string _firstStillPath = Rpath.StillAnimationTexturePath(stillType, stillId, "first_still");
    private readonly string _secondStillPath = Rpath.StillAnimationTexturePath(stillType, stillId, "second_still");
    /// <summary>
    /// The lasting picture, made in _Exec but kept hidden until _Complete shows it.
    /// </summary>
    private SceneObject? _StillObj;

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => new Dictionary<string, Type>
    {
        [_stillPath] = typeof(SceneObject),
        [_firstStillPath] = typeof(Sprite),
        [_secondStillPath] = typeof(Sprite),
    };

    /// <summary>
    /// Drops the reference from an earlier run, so that _Complete does not take up a picture that
    /// may have been destroyed since.
    /// </summary>
    protected override void _Init() => _StillObj = null;

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        CommandManager.PlayAnimation(behaviour);
        FirstStillImage.Sprite = behaviour.GetPrepareAsset<Sprite>(_firstStillPath);
        SecondStillImage.Sprite = behaviour.GetPrepareAsset<Sprite>(_secondStillPath);
        StillPosition.Owner.DestroyChildren();
        _StillObj = Build(behaviour);
        // Stays hidden during the clip, while LastStillImage stands in with the same sprite;
        // _Complete swaps the two.
        _StillObj?.Active = false;
        // The third moment has no texture path of its own: its sprite comes from the Image on the
        // lasting picture, and is null if there is none.
        LastStillImage.Sprite = _StillObj?.Get<Image>()?.Sprite;
        LastStillImage.Owner.Active = true;
        yield return PlayToEnd(StillAnim, AdvDefine.ADV_SCREEN_STILL);
    }

    protected override void _Complete(AdvBehaviour behaviour)
    {
        // Builds the picture here if _Exec has not, so the end result is the same when the clip
        // was never played.
        _StillObj ??= Build(behaviour);
        _StillObj?.Active = true;
        ShowEnd(StillAnim, AdvDefine.ADV_SCREEN_STILL);
        // Comes after the real picture is active, so the two change places without leaving the
        // screen bare.
        LastStillImage.Owner.Active = false;
        CommandManager.EndAnimation(behaviour);
    }

    /// <summary>
    /// Gives null when the picture was not prepared, and the callers' null checks then leave out
    /// whatever concerns it.
    /// </summary>
    private SceneObject? Build(AdvBehaviour behaviour)
    {
        var still = behaviour.GetPrepareAsset<SceneObject>(_stillPath)?.Clone(StillPosition.Owner);
        still?.Transform.Fill();
        still?.Layer = AdvDefine.ADV_CANVAS_LAYER_NAME;
        return still;
    }
}

/// <summary>Takes the picture away that fills the screen.</summary>
[AdvCommand("ClearStill", Description = "スチルを消します。")]
public sealed class ClearStillCommand : AdvCommandBase
{
    [AdvHierarchyItem]
    public Transform StillPosition = null!;

    protected override void _Complete(AdvBehaviour behaviour) => StillPosition.Owner.DestroyChildren();
}

/// <summary>Puts a picture on any image below the player of the story; where there is none, nothing happens.</summary>
/// <param name="target">The image's path of names.</param>
[AdvCommand("SetImage", Description = "指定した画像を差しかえます。")]
public sealed class SetImageCommand(string target, int id) : AdvCommandBase
{
    /// <summary>
    /// Pads the number to five digits, so 42 gives the folder 00042.
    /// </summary>
    private readonly string _ImagePath = $"Assets/GameResources/Images/Backgrounds/{id:D5}/page.png";

    protected override IReadOnlyDictionary<string, Type> _GetAssetPaths(AdvBehaviour behaviour) => Asset<Sprite>(_ImagePath);

    /// <summary>
    /// The picture is requested through _GetAssetPaths in any case, but fetched here only if the
    /// target exists and has an Image, since the right side of a null-conditional assignment is
    /// otherwise not evaluated.
    /// </summary>
    protected override void _Complete(AdvBehaviour behaviour) =>
        behaviour.Owner.Find(target)?.Get<Image>()?.Sprite = behaviour.GetPrepareAsset<Sprite>(_ImagePath);
}

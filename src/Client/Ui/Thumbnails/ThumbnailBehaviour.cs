/*
 * Draws a ThumbnailData by switching a fixed set of scene parts on or off and choosing their
 * sprites. Attach does all of it in one pass and sets each part whether it is needed or not, so
 * nothing of an earlier entry stays behind. FrameOf and Pick choose sprites by number, and Show
 * hides an image that gets none. The two picture objects are only switched here; their content
 * isn't set.
 */
using static Define.Rarity;
using static Define.Thumbnail;
using AttributeType = Define.Card.AttributeType;
using SpecialEffectType = Define.Card.SpecialEffectType;

namespace Clubroom.Client.Ui.Thumbnails;

/// <summary>What a thumbnail shows.</summary>
public sealed record ThumbnailData
{
    /// <summary>
    /// Decides on background and frame, and with IsPhotoItem on which picture is seen.
    /// </summary>
    public ThumbnailType Type { get; init; }
    public RarityType RarityType { get; init; }
    /// <summary>
    /// Takes the frame from OverLimitFrames; without effect on board decorations.
    /// </summary>
    public bool IsOverLimitMax { get; init; }
    public AttributeType AttributeType { get; init; }
    public SpecialEffectType SpecialEffectType { get; init; }

    /// <summary>A decoration that is a photo.</summary>
    public bool IsPhotoItem { get; init; }

    /// <summary>
    /// From here to GrayOutImageState, each flag switches one part, whatever the Type.
    /// </summary>
    public bool FormationIconState { get; init; }
    public bool FormationChangeIconState { get; init; }
    public bool SelectImageState { get; init; }
    public bool FavoriteImageState { get; init; }
    public bool GrayOutImageState { get; init; }

    /// <summary>Whether the thumbnail can be touched.</summary>
    public bool CollisionState { get; init; } = true;

    /// <summary>The label under the picture, and what it says.</summary>
    public Under UnderType { get; init; }
    public string UnderText { get; init; } = "";
}

/// <summary>Puts a thumbnail together: each time from nothing, as lists use the same object for many entries.</summary>
public sealed class ThumbnailBehaviour : Component
{
    // Pictures to choose from: by rarity from N to SSR, by attribute from rhythm to harmony, by effect from high to distributed.
    public Sprite[] Frames = [];
    /// <summary>
    /// Must keep the order of Frames, as the same rarity number picks from either.
    /// </summary>
    public Sprite[] OverLimitFrames = [];
    public Sprite[] Tags = [];
    public Sprite[] Attributes = [];
    public Sprite[] SpecialEffects = [];
    public Sprite? FrameMyboard;

    // The thumbnail's parts.
    public SceneObject Background = null!;
    public SceneObject ThumbnailImage = null!;
    public SceneObject PhotoImage = null!;
    public Image Frame = null!;
    public Image FrameTag = null!;
    public Image FraneAlignmentIcon = null!;
    public Image SpecialEffectIcon = null!;
    public SceneObject FormationIcon = null!;
    public SceneObject FormationChangeIcon = null!;
    public SceneObject FavoriteIcon = null!;
    public SceneObject SelectImage = null!;
    public SceneObject GrayOutImage = null!;
    public SceneObject Empty = null!;
    public SceneObject UnderLabel = null!;
    public Graphic Collision = null!;

    public void Attach(ThumbnailData data)
    {
        // Leaves out Empty and ItemImageOnly.
        var isFramed = data.Type is ThumbnailType.Item or ThumbnailType.Card or ThumbnailType.MyboardItem;
        Background.Active = isFramed;
        PhotoImage.Active = data.IsPhotoItem;
        // Never active together with PhotoImage.
        ThumbnailImage.Active = data.Type != ThumbnailType.Empty && !data.IsPhotoItem;
        Empty.Active = data.Type == ThumbnailType.Empty;

        Show(Frame, isFramed ? FrameOf(data) : null);
        var attribute = Pick(Attributes, (int)data.AttributeType);
        Show(FraneAlignmentIcon, attribute);
        // The tag depends on the attribute too: without an attribute sprite it stays hidden,
        // whatever the rarity.
        Show(FrameTag, attribute is null ? null : Pick(Tags, (int)data.RarityType));
        Show(SpecialEffectIcon, Pick(SpecialEffects, (int)data.SpecialEffectType));

        UnderLabel.Active = data.UnderType != Under.None;
        // Looks among inactive objects as well, because the line above may just have switched the
        // label off. First throws if there is no Label below.
        UnderLabel.GetBelow<Label>(withInactive: true).First().Text = data.UnderText;

        FormationIcon.Active = data.FormationIconState;
        FormationChangeIcon.Active = data.FormationChangeIconState;
        FavoriteIcon.Active = data.FavoriteImageState;
        SelectImage.Active = data.SelectImageState;
        GrayOutImage.Active = data.GrayOutImageState;
        Collision.IsHitTarget = data.CollisionState;
    }

    /// <summary>
    /// Switches off the whole object of the image, and drops its old sprite as well.
    /// </summary>
    private static void Show(Image part, Sprite? sprite)
    {
        part.Owner.Active = sprite is not null;
        part.Sprite = sprite;
    }

    /// <summary>None for 0, the first for 1.</summary>
    private static Sprite? Pick(Sprite[] sprites, int number) => sprites.ElementAtOrDefault(number - 1);

    /// <summary>
    /// Rarity number 3 takes the third sprite of the chosen array; a number past its end gives
    /// null, and so no frame.
    /// </summary>
    private Sprite? FrameOf(ThumbnailData data) => data.Type == ThumbnailType.MyboardItem
        ? FrameMyboard
        : Pick(data.IsOverLimitMax ? OverLimitFrames : Frames, (int)data.RarityType);
}

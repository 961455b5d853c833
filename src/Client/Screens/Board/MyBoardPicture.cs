/*
 * Builds a board out of sight from a layout and renders it into a texture. Draw starts Run as a
 * routine, which gathers the image paths, waits for the sprites, fills a clone of the template and
 * hands the picture to the caller. Show fills the fixed places, Stick adds the stickers. The
 * sprites are held only until the routine ends, the picture belongs to the caller.
 */
using System.Collections;
using System.Numerics;

namespace Clubroom.Client.Screens.Board;

/// <summary>Draws the pictures of boards that lists and questions show, while the player does something else.</summary>
public static class MyBoardPicture
{
    public const int Width = 1136, Height = 576;

    /// <summary>
    /// Tints the copy of a sticker's own sprite that Stick lays beneath it.
    /// </summary>
    private static readonly Colour ShadowColour = new(0.17f, 0.15f, 0.27f, 0.25f);

    /// <param name="template">A board without anything on it.</param>
    /// <param name="onDrawn">Gets the picture, and has to destroy it.</param>
    public static void Draw(SceneObject template, MyBoardLayoutData layout, Action<Texture> onDrawn) => Routines.Start(Run(template, layout, onDrawn));

    private static IEnumerator Run(SceneObject template, MyBoardLayoutData layout, Action<Texture> onDrawn)
    {
        // Interiors with id 0 are left out below, so their places stay as the template has them.
        MyBoardItemBase Part(ItemType type, int id) => MyBoardItemBase.GetCoreData((int)type, id, default);
        (string Place, MyBoardItemBase Part)[] parts =
        [
            ("BoardBack", Part(ItemType.Board, layout.BoardId)), ("BoardFrame", Part(ItemType.BoardFrame, layout.BoardFrameId)),
            .. new[] { ("PreviewLeft", layout.LeftInteriorId), ("PreviewRight", layout.RightInteriorId) }.Where(interior => interior.Item2 != 0)
                .Select(interior => (interior.Item1, Part(ItemType.Interior, interior.Item2))),
        ];
        // Distinct matters for the unloading too: a sticker used three times is loaded once and
        // unloaded once. Each sticker needs its Core here.
        string[] paths = [.. parts.Select(part => part.Part).Concat(layout.StickerDataList.Select(sticker => sticker.Core!)).Select(part => part.GetImagePath()).Distinct()];
        // Remembers the scene, since it may change during the wait.
        var (scene, isLoaded) = (Scene.Active, false);
        AssetManager.LoadList(paths, false, () => isLoaded = true);
        try
        {
            // Waits for its own list and also until nothing else is loading.
            while (!isLoaded || AssetManager.IsLoading)
                yield return null;
            // Whoever wants it is gone, and so is what it is drawn from.
            if (Scene.Active != scene)
                yield break;

            var board = template.CloneTemplate();
            foreach (var (place, part) in parts)
                Show(board.Find(place)!, part, isLeft: place == "PreviewLeft");
            // Stickers added later lie over earlier ones, so the lowest depth goes first.
            foreach (var sticker in layout.StickerDataList.OrderBy(sticker => sticker.Depth))
                Stick(sticker, board.Find("StickerItemContent")!);
            var picture = new Texture(Width, Height);
            picture.Show(board);
            board.Destroy();
            onDrawn(picture);
            // Follows onDrawn, so that the views are refreshed with the picture already in place.
            ViewMono.RefreshAll();
        }
        finally
        {
            // Runs as well when the scene has changed and nothing was drawn.
            foreach (var path in paths)
                AssetManager.Unload(path);
        }
    }

    private static void Show(SceneObject place, MyBoardItemBase part, bool isLeft)
    {
        place.Active = true;
        var image = place.Get<Image>()!;
        (image.Sprite, image.Enabled) = (AssetManager.GetLoaded<Sprite>(part.GetImagePath()), true);
        if (part is MyBoardItemInterior interior && interior.IsMirrored(isLeft))
            place.Transform.LocalScale = new(-1, 1, 1);
    }

    /// <summary>
    /// Position, turn and scale go on a parent, under which the shadow and then the picture are
    /// added, so the picture covers its shadow.
    /// </summary>
    private static void Stick(StickerItemData sticker, SceneObject board)
    {
        var place = new SceneObject("Sticker", board).Transform;
        (place.LocalPosition, place.Angle, place.LocalScale) = (new(sticker.PosX, sticker.PosY, 0), sticker.RotaZ, new(sticker.Scale));
        foreach (var (offset, colour) in new[] { (StickerItem.LyingShadow, ShadowColour), (Vector2.Zero, Colour.White) })
        {
            var image = new SceneObject("Picture", place.Owner).Add<Image>();
            (image.Sprite, image.Colour) = (AssetManager.GetLoaded<Sprite>(sticker.Core!.GetImagePath()), colour);
            image.Transform.Size = image.PreferredSize;
            // Undoes the parent's turn and scale, so that shadows fall the same way on all
            // stickers. With a turn of 90 and a scale of 2, an offset of (4, 0) becomes (0, -2),
            // which the parent turns back into (4, 0).
            image.Transform.AnchoredPosition = sticker.OnPaper(offset);
        }
    }
}

using System.Numerics;
using Clubroom.Engine.Input;
using Clubroom.Server;
using Clubroom.Walks;
using RvAppBase;

namespace Clubroom.Bench;

/// <summary>Decorates a board that is as full as can be: one of thirty stickers is dragged, turned and scaled.</summary>
internal static class BoardBench
{
    private const double Frame = 1000 / 60.0;
    private const int Frames = 240, Most = Define.MyBoard.MAX_PASTE_ITEM_CAPACITY;

    public static void Run() => Visit.Open(SceneDefine.ContentId.MyBoard, PlayerSeed.Returning, () =>
    {
        Visit.Tap("[公開中].EditButton");
        Visit.Until(() => Sight.Sees("OpenListButton"));
        Visit.Tap("StickerItemContent.Photo");
        while (Sight.TextOf(Sight.Find("CurrentCapacity")!) != $"{Most}")
            Visit.Tap("CopyButton");
        // Without its handles the sticker itself lies under the pointer.
        Visit.Tap(Sight.PlaceOf(Sight.Find("RootTopLeft")!));
        Visit.Until(() => !Sight.Sees("CopyButton"));
        Move("dragged", "StickerItemContent.Photo", reach: 150);
        Move("turned", "FixedOperationObject.Rotation", reach: 60);
        Move("scaled", "OperationObject.TopLeft", reach: 20);
    });

    private static void Move(string what, string path, float reach)
    {
        var start = Sight.PlaceOf(Sight.Find(path)!);
        RawInput.Move(start);
        RawInput.Press(MouseButton.Left);
        var times = new List<double>();
        for (var i = 0; i < Frames; i++)
        {
            // Copies lie towards the lower right corner: there is more room to the left.
            var (sin, cos) = MathF.SinCos(i / 20f);
            RawInput.Move(start + reach * new Vector2(cos - 1, sin));
            times.Add(Visit.Time());
        }
        RawInput.Release(MouseButton.Left);
        Visit.Time();
        Report.AddFrames($"a frame while one of {Most} stickers is {what}", times, Frame);
    }
}

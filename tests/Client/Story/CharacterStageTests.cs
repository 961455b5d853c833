/*
 * Checks how characters are put on the stage of a story, changed, dimmed and cleared away. The
 * test builds two small templates by hand, a root and a stand with two faces, and
 * CharacterInstanceManager makes copies of them below the stage. The templates must stay
 * untouched, as each later character is copied from them.
 */
using Clubroom.Client.Story;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Story;

public sealed class CharacterStageTests
{
    [Fact]
    public void A_character_takes_the_place_of_whoever_had_its_key_and_is_dimmed_with_all_its_faces()
    {
        var (stage, root, stand) = (new SceneObject("Center"), new SceneObject("Root"), new SceneObject("Stand"));
        root.Add<Canvas>();
        _ = (new SceneObject("Pos", root), new SceneObject("EmotionArea", root));
        var coming = new SceneObject("Coming", root);
        // The template is invisible until its "come" clip has raised alpha to 1, which makes it
        // visible below whether that clip was skipped.
        coming.Add<CanvasGroup>().Alpha = 0;
        coming.Add<ClipPlayer>().Clips = [new Clip("come", 0.3f, false, new NumberCurve("", "alpha", Curve.Lines((0, 0), (0.3f, 1))))];
        var face = new SceneObject("Face", stand);
        var (smile, anger) = (new SceneObject("smile", face).Add<Image>(), new SceneObject("anger", face).Add<Image>());
        new SceneObject("FacePos", stand).Transform.LocalPosition = new(5, 300, 0);

        var characters = new CharacterInstanceManager();
        var first = characters.CreateCharacter("a", stand, stage, root, depth: 3, charaId: 1, faceId: 3, height: -20);
        // Same key as before, so the first character has to go. It is gone at once, without a
        // frame in between.
        var second = characters.CreateCharacter("a", stand, stage, root, depth: 5, charaId: 1, faceId: 4, height: -20);
        Assert.False(first.Root.IsAlive());
        Assert.Same(second, Assert.Single(characters.GetCharacters()));
        // The lowest depth is 0 although the only character stands at 5.
        Assert.Equal((5, 0), (characters.GetMaxDepthNum(), characters.GetMinDepthNum()));
        // The emotion area takes its height from FacePos in the stand, while the height argument
        // moves the stand itself.
        Assert.Equal((-20, 300), (second.StandObject.Transform.LocalPosition.Y, second.EmotionArea!.LocalPosition.Y));
        Assert.Equal([("smile", false), ("anger", true)], FaceOf(second.StandObject));
        // She only changes her pose, and needn't fade in once more.
        Assert.Equal(1, second.Root.Find("Coming")!.Get<CanvasGroup>()!.Alpha);
        second.ChangeFace(3);
        // The copy for a presentation takes over the face of the moment, not the one she was
        // created with.
        Assert.Equal([("smile", true), ("anger", false)], FaceOf(second.CopyStand(stand, new SceneObject("Presentation"))));

        characters.LowlightCharacter("a");
        // Hidden faces are dimmed as well; otherwise a change of face would bring back a bright
        // one on a dim body.
        Assert.All(second.StandObject.GetBelow<Image>(withInactive: true), image => Assert.Equal(0.5f, image.Colour.R));
        Assert.Equal((Colour.White, Colour.White), (smile.Colour, anger.Colour));
        characters.Dispose();
        Assert.Empty(stage.Children);

        static IEnumerable<(string, bool)> FaceOf(SceneObject figure) => figure.Find("Face")!.Children.Select(part => (part.Name, part.Active));
    }
}

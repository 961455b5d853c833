/*
 * Checks that a playing story stops for good when its scene is replaced, whatever it is doing
 * then. The constructor connects a self-turning model to a stage, and its callbacks count starts
 * and pages in _begun and _pages. The tests let stage time pass and compare those two counts,
 * which are their only evidence of what the story did.
 */
using Clubroom.Client.Delivery;
using Clubroom.Client.Tests.Ui;
using Clubroom.Engine.Objects;
using RvAppBase.Adv;

namespace Clubroom.Client.Tests.Story;

/// <summary>A story that turns its own pages, behind a curtain that rises when it begins.</summary>
public sealed class StoryEndTests : IDisposable
{
    private const string Script = """
        @TextBox("Default")
        @Wait(0.5)
        おはようございます！
        ---
        @TextBox("HIDE")
        @Wait(0.5)
        ---
        また明日！
        ---
        """;

    private readonly WidgetStage _stage = new("""
        <object name='Curtain' active='false'>
          <object name='Player'><AdvBehaviour messageBox='Box'/></object>
          <object name='Box'><MessageBox messageLabel='Words'><styles><TextBoxStyle name='Default'/></styles></MessageBox><object name='Words'><Label fontSize='20'/><RubyText/></object></object>
        </object>
        """);

    private readonly AdvModel _story = AdvModel.OfScript(Script);
    private int _begun, _pages;

    public StoryEndTests()
    {
        AssetManager.Init(() => { });
        var curtain = _stage.Get<Transform>("Curtain").Owner;
        (_story.IsAuto, _story.AutoModeWaitTime, _story.NoScenarioVoiceWaitTime, _story.CharacterFeedSpeed) = (true, 0.1f, 0, 1);
        // The handlers are set before Attach, so no start or page can go uncounted. Player and box
        // lie under the inactive curtain until this callback raises it.
        _story.OnStart = () =>
        {
            _begun++;
            curtain.Active = true;
        };
        _story.OnNextPage = _ => _pages++;
        _story.Attach(_stage.Get<AdvBehaviour>());
    }

    [Theory]
    [InlineData(0, 0)] // It is still loading.
    [InlineData(0.2, 1)] // A command is under way.
    [InlineData(0.57, 1)] // The page is about to turn.
    [InlineData(0.8, 2)]
    public void With_its_scene_a_story_ends(double seconds, int pages)
    {
        _stage.Wait(seconds);
        Assert.Equal(pages, _pages);
        Scene.Load("empty");
        // Five seconds outlast the script's two half-second waits, so a story still alive would
        // raise the counts. Cut off while loading, it must not begin later either: Math.Min(0, 1)
        // expects 0 starts.
        _stage.Wait(5);
        Assert.Equal((Math.Min(pages, 1), pages), (_begun, _pages));
    }

    /// <summary>Until the scene goes, its views are shown as before.</summary>
    [Fact]
    public void A_story_that_was_given_back_does_not_begin_again()
    {
        // No stage time has passed yet, so the story is taken back before OnStart could run.
        _story.Unload();
        _story.Attach(_stage.Get<AdvBehaviour>());
        _stage.Wait(1);
        Assert.Equal(0, _begun);
    }

    public void Dispose() => _stage.Dispose();
}

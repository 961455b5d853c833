/*
 * Runs SpineAnimModel queues on a bare skeleton with one bone and three timed animations.
 * Initialize ties a queue to the figure, and Pass then advances the skeleton directly, without the
 * game loop. Callbacks record in _seen what has ended, which shows when the queue moves on.
 */
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Media;

public sealed class SpineAnimModelTests
{
    private readonly SpineModel _figure = new(new SceneObject("Figure").Add<SrvnSkeletonAnimation>());
    private readonly List<string> _seen = [];

    public SpineAnimModelTests() => _figure.Refresh(
        [new(new([new("root", -1, default)], []), [new("short", 0.5f), new("long", 1), new("round_R", 0.5f)])],
        null, isFlip: false);

    [Fact]
    public void A_queue_goes_on_when_all_tracks_have_ended_and_passes_over_what_does_not_exist()
    {
        var queue = new SpineAnimModel(onComplete: () => _seen.Add("end"))
            .Add(["short", "long"], _seen.Add)
            .Add("missing", () => _seen.Add("missing"))
            .Add("round_R", () => _seen.Add("round"), isLoop: true);
        queue.Initialize(_figure);
        // After 0.6 seconds "short" has ended on its track but "long" has not, so the queue must
        // still wait with its next entry.
        Pass(0.6f);
        Assert.Equal(["short"], _seen);
        queue.Pause();
        Pass(5);
        Assert.Equal(["short"], _seen);
        queue.Resume();
        // At 1.2 seconds "long" is over too. "missing" takes no time, yet its callback runs.
        Pass(0.6f);
        Assert.Equal(["short", "long", "missing"], _seen);
        Pass(1);
        Assert.Equal(["short", "long", "missing", "round", "round"], _seen);
        // A looping entry reports each round but doesn't give way by itself; PlayNext moves past
        // it and so ends the queue.
        queue.PlayNext();
        Assert.Equal((SpineAnimModel.States.Stop, "end"), (queue.State, _seen[^1]));
    }

    [Fact]
    public void A_looping_queue_plays_again_but_not_without_animations()
    {
        var queue = new SpineAnimModel(isLoop: true, onComplete: () => _seen.Add("end")).Add("missing").Add("short");
        queue.Initialize(_figure);
        // Three rounds of 0.5 seconds fit into 1.6, as "missing" adds nothing to a round.
        Pass(1.6f);
        Assert.Equal(["end", "end", "end"], _seen);
        Assert.Equal(SpineAnimModel.States.Play, queue.State);

        _seen.Clear();
        // No frame is run here: the end is told once, inside Initialize. Looping over nothing
        // playable would otherwise never return.
        new SpineAnimModel(isLoop: true, onComplete: () => _seen.Add("end")).Add("missing").Initialize(_figure);
        Assert.Equal(["end"], _seen);
    }

    [Fact]
    public void A_queue_that_left_its_figure_goes_on_with_the_next_one()
    {
        var queue = new SpineAnimModel().Add("short").Add("round_R", () => _seen.Add("round"), isLoop: true);
        queue.Initialize(_figure);
        Pass(0.6f);
        queue.LetGo();
        Pass(5);
        Assert.Empty(_seen);
        queue.Initialize(_figure);
        // 0.6 seconds are enough for "round_R" only if the queue goes on where it left off;
        // beginning with "short" would take a whole second.
        Pass(0.6f);
        Assert.Equal(["round"], _seen);
    }

    private void Pass(float seconds)
    {
        for (var passed = 0f; passed < seconds - 0.01f; passed += 0.1f)
            _figure.Skeleton.Figure.Advance(0.1f);
    }
}

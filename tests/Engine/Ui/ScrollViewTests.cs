/*
 * Checks a vertical `ScrollView` through its position, keys, drags, flicks and the wheel. The
 * constructor puts content of 1300 into a view of 300, which leaves 1000 to scroll, and pins it to
 * the upper edge, so that `AnchoredPosition.Y` is the distance scrolled down from the start. Input
 * goes through the `Stage` or `RawInput` and takes effect as frames run. `_reports` gathers what
 * `ValueChanged` is given.
 */
using System.Numerics;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;

namespace Clubroom.Engine.Tests.Ui;

public sealed class ScrollViewTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly ScrollView _scroll;
    private readonly List<Vector2> _reports = [];

    public ScrollViewTests()
    {
        var view = _stage.Add("View", 100, 100, 200, 300);
        var content = _stage.Add("Content", 0, 0, 200, 1300, view);
        (content.Transform.AnchorMin, content.Transform.AnchorMax, content.Transform.Pivot) = (new(0, 1), new(0, 1), new(0, 1));
        // With anchors and pivot in the upper left corner, zero means that the top of the content
        // meets the top of the view.
        content.Transform.AnchoredPosition = Vector2.Zero;

        _scroll = view.Add<ScrollView>();
        (_scroll.Viewport, _scroll.Content, _scroll.Horizontal) = (view.Transform, content.Transform, false);
        _scroll.ValueChanged = _reports.Add;
        _stage.Run();
        // Drops what the first layout reported, so that a test counts its own reports alone.
        _reports.Clear();
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// 1 is the top and 0 the bottom: 0.25 leaves 0.75 * 1000 = 750 above the view. When the
    /// content grows to 2300 it stays at 750, now out of 2000, which reads as 1 - 750 / 2000 =
    /// 0.625. Reports wait for the frame and come once for both changes.
    /// </summary>
    [Fact]
    public void The_position_runs_from_the_bottom_up_and_follows_the_present_sizes()
    {
        Assert.Equal(1, _scroll.VerticalPosition);
        _scroll.VerticalPosition = 0.25f;
        Assert.Equal(750, _scroll.Content!.AnchoredPosition.Y, 0.01f);

        _scroll.Content.Size = new(200, 2300);
        Assert.Equal(0.625f, _scroll.VerticalPosition, 0.001f);
        Assert.Empty(_reports);
        _stage.Run();
        Assert.Equal(0.625f, Assert.Single(_reports).Y, 0.001f);
        _stage.Run();
        Assert.Single(_reports);
    }

    [Fact]
    public void Arrows_turn_what_only_shows_something_but_pass_by_what_has_controls()
    {
        _scroll.Viewport!.Size = new(1000, 500);
        _stage.Add("close", 0, 0, 50, 50).Add<Button>();
        PressDown();
        PressDown();
        var turned = _scroll.VerticalPosition;
        Assert.True(turned < 1);

        // This button belongs to the view, unlike the one before. Now that there is something
        // inside to go to, the arrow must no longer turn the list.
        _stage.Add("entry", 0, 0, 50, 50, _scroll.Owner).Add<Button>();
        PressDown();
        Assert.Equal(turned, _scroll.VerticalPosition);

        // The release gets a frame of its own, so that the next press counts as a new one.
        void PressDown()
        {
            RawInput.Press(Key.Down);
            _stage.Run();
            RawInput.Release(Key.Down);
            _stage.Run();
        }
    }

    [Fact]
    public void An_arrow_leads_to_the_next_entry_even_out_of_sight_and_shows_it_whole()
    {
        // Entry 0 lies at the top, from 1200 to 1300, and each further one 100 lower. The first
        // three fill the view.
        for (var i = 0; i < 13; i++)
            _stage.Add($"{i}", 0, 1200 - 100 * i, 200, 100, _scroll.Content!.Owner).Add<Button>();
        RawInput.Press(Key.Tab);
        _stage.Run();
        RawInput.Release(Key.Tab);
        for (var i = 1; i < 6; i++)
        {
            RawInput.Press(Key.Down);
            _stage.Run();
            RawInput.Release(Key.Down);
            // Leaves the list time to bring the entry into view.
            _stage.Run(12);
            Assert.Equal($"{i}", _stage.Events.Module.KeyTarget?.Name);
        }
        // Entry 5 reaches from 500 to 600 below the top. Scrolling by 600 - 300 = 300 is just
        // enough to show it whole.
        Assert.Equal(300, _scroll.Content!.AnchoredPosition.Y, 0.01f);
    }

    [Fact]
    public void Content_that_fits_stays_at_its_start()
    {
        _scroll.Content!.Size = new(200, 100);
        _scroll.VerticalPosition = 0;
        Assert.Equal(Vector2.Zero, _scroll.Content.AnchoredPosition);
        Assert.Equal(new Vector2(0, 1), _scroll.NormalizedPosition);
        // With nothing to scroll, the position is taken from the content's pivot, so it changes
        // along with it.
        _scroll.Content.Pivot = new(0.5f, 0);
        Assert.Equal(new Vector2(0.5f, 0), _scroll.NormalizedPosition);
    }

    [Fact]
    public void Writing_no_number_does_nothing_and_only_free_content_leaves_its_ends()
    {
        _scroll.VerticalPosition = 0.5f;
        // This makes both parts NaN. Let through, it would spread into the content's position and
        // stay there.
        _scroll.NormalizedPosition = new(float.NaN);
        Assert.Equal(0.5f, _scroll.VerticalPosition);
        _scroll.VerticalPosition = -1;
        Assert.Equal(0, _scroll.VerticalPosition);
        _scroll.Movement = ScrollMovement.Unrestricted;
        _scroll.VerticalPosition = -1;
        _stage.Run(5);
        Assert.Equal(-1, _scroll.VerticalPosition, 0.001f);
    }

    /// <summary>
    /// The pointer goes up by 200, but the first 10 are spent before a drag begins, hence 190. At
    /// 20 a frame and 60 frames a second the speed is about 1200, and it must run out to exactly
    /// zero.
    /// </summary>
    [Fact]
    public void A_drag_moves_the_content_and_a_flick_lets_it_glide_to_rest()
    {
        _stage.Press(200, 150);
        _stage.MoveTo(200, 350, frames: 10);
        Assert.Equal(190, _scroll.Content!.AnchoredPosition.Y, 0.01f);
        Assert.InRange(_scroll.Velocity.Y, 1000, 1300);
        _stage.Release();
        _stage.Run(10);
        var gliding = _scroll.Content.AnchoredPosition.Y;
        Assert.InRange(gliding, 300, 450);

        _stage.Run(400);
        Assert.Equal(Vector2.Zero, _scroll.Velocity);
        Assert.True(_scroll.Content.AnchoredPosition.Y > gliding);
        Assert.Equal(0, _scroll.Content.AnchoredPosition.X);

        // A press holds a gliding list.
        _scroll.Velocity = new(0, 500);
        _stage.Press(200, 150);
        Assert.Equal(Vector2.Zero, _scroll.Velocity);
        _stage.Release();
    }

    [Fact]
    public void A_drag_that_rests_before_its_end_lets_nothing_glide()
    {
        _stage.Press(200, 150);
        _stage.MoveTo(200, 350, frames: 5);
        // Holding still for half a second has to use up the speed before the release can pass it
        // on.
        _stage.Run(30);
        _stage.Release();
        _stage.Run();
        Assert.Equal(190, _scroll.Content!.AnchoredPosition.Y, 0.5f);
    }

    /// <summary>
    /// A pull of 150 less the first 10 would put the content at -140. Unrestricted content goes
    /// there and stays, clamped content does not move, and elastic content follows part of the way
    /// and is back within 60 frames of the release.
    /// </summary>
    [Theory]
    [InlineData(ScrollMovement.Elastic, -120, -30)]
    [InlineData(ScrollMovement.Clamped, 0, 0)]
    [InlineData(ScrollMovement.Unrestricted, -140, -140)]
    public void Past_its_end_content_moves_as_told_and_comes_back(ScrollMovement movement, float lowest, float highest)
    {
        _scroll.Movement = movement;
        _stage.Press(200, 350);
        _stage.MoveTo(200, 200, frames: 10);
        _stage.Run(60);
        Assert.InRange(_scroll.Content!.AnchoredPosition.Y, lowest - 0.01f, highest + 0.01f);
        _stage.Release();
        _stage.Run(60);
        Assert.Equal(movement == ScrollMovement.Unrestricted ? -140 : 0, _scroll.Content.AnchoredPosition.Y, 0.01f);
    }

    [Fact]
    public void The_wheel_scrolls_to_the_end_and_no_further()
    {
        // The wheel acts on what is under the pointer, so the pointer has to be over the view
        // first.
        _stage.MoveTo(200, 200);
        RawInput.Turn(new(0, -2));
        _stage.Run();
        // One step of the wheel is worth 48. Ten steps back would be 480, far more than the 96
        // there are.
        Assert.Equal(96, _scroll.Content!.AnchoredPosition.Y, 0.01f);
        RawInput.Turn(new(0, 10));
        _stage.Run();
        Assert.Equal(0, _scroll.Content.AnchoredPosition.Y, 0.01f);
    }

    [Fact]
    public void A_list_at_rest_draws_nothing()
    {
        _stage.Press(200, 150);
        _stage.MoveTo(200, 350, frames: 3);
        _stage.Release();
        _stage.Run(600);
        var isDrawn = false;
        // The callback runs when there is something to draw. The first of these frames is not
        // judged; the second must leave it alone.
        GameLoop.Run(1 / 60.0, () => { });
        GameLoop.Run(1 / 60.0, () => isDrawn = true);
        Assert.False(isDrawn);
    }
}

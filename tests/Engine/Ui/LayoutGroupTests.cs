/*
 * Checks where layout groups put their children and how fitters size objects around them. The
 * tests build a small tree on a `Stage`, run frames so that the layout is worked out, and compare
 * the outcome with sums done by hand. `Fitted` makes a group that takes the size of its content,
 * `Child` puts a rectangle into a group, and `Areas` reads where things ended up. A changed size
 * or text shows in the layout after the next frame, or at once through `Arranger.Rebuild`.
 */
using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;

namespace Clubroom.Engine.Tests.Ui;

public sealed class LayoutGroupTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Children_stand_in_order_inside_the_padding()
    {
        // Padding counts left, top, right, bottom. The upper edge lies at 100 - 20 = 80, so a
        // begins at 80 - 20 = 60 and c at 80 - 40 = 40. The inactive b takes neither room nor
        // spacing, which puts c at 10 + 50 + 5 = 65.
        var group = _stage.Add("Row", 0, 0, 300, 100).Add<HorizontalGroup>();
        (group.Padding, group.Spacing, group.Alignment) = (new(10, 20, 30, 40), 5, new(0, 1));
        var (a, b, c) = (Child(group, 50, 20), Child(group, 30, 10), Child(group, 40, 40));
        b.Active = false;
        _stage.Run();
        Assert.Equal([(10, 60, 50, 20), (65, 40, 40, 40)], Areas(a, c));

        b.Active = true;
        // The index decides the order, so c now comes first. Pushed to the right, the row begins
        // at 10 + (260 - 130) = 140, and a stands at 40 + (40 - 20) / 2 = 50.
        c.Index = 0;
        group.Alignment = new(1, 0.5f);
        _stage.Run();
        // 130 are used of 260, 40 of 40; the shorter ones stand in the middle of the row.
        Assert.Equal([(140, 40, 40, 40), (185, 50, 50, 20), (240, 55, 30, 10)], Areas(c, a, b));
    }

    /// <summary>
    /// 210 less one gap of 10 leaves 100 for each child, whatever size it had before. The first one
    /// stands on top.
    /// </summary>
    [Fact]
    public void Children_can_fill_a_column()
    {
        var group = _stage.Add("Column", 0, 0, 100, 210).Add<VerticalGroup>();
        (group.Spacing, group.FillWidth, group.FillHeight) = (10, true, true);
        var (a, b) = (Child(group, 1, 1), Child(group, 2, 2));
        _stage.Run();
        Assert.Equal([(0, 110, 100, 100), (0, 0, 100, 100)], Areas(a, b));
    }

    /// <summary>
    /// Three cells and two gaps take 3 * 30 + 2 * 5 = 100, exactly the width, so the fourth cell
    /// begins a new row at 80 - 20 - 10 = 50. The children's own 1 x 1 counts for nothing.
    /// </summary>
    [Fact]
    public void A_grid_breaks_into_rows()
    {
        var group = _stage.Add("Grid", 0, 0, 100, 100).Add<GridGroup>();
        (group.CellSize, group.Spacing) = (new(30, 20), new(5, 10));
        var cells = Enumerable.Range(0, 4).Select(_ => Child(group, 1, 1)).ToArray();
        _stage.Run();
        Assert.Equal([(0, 80, 30, 20), (35, 80, 30, 20), (70, 80, 30, 20), (0, 50, 30, 20)], Areas(cells));
        Assert.Equal(new Vector2(100, 50), group.PreferredSize);
    }

    [Fact]
    public void Nested_fitters_settle_in_the_same_frame_and_in_a_hidden_part_once_it_shows()
    {
        var outer = Fitted<VerticalGroup>("Outer", _stage.Root);
        outer.Padding = new(5, 5, 5, 5);
        var inner = Fitted<HorizontalGroup>("Inner", outer.Owner);
        var (a, _) = (Child(inner, 40, 20), Child(inner, 60, 30));
        // The outer size depends on the inner one, 40 + 60 = 100 by 30, to which the padding adds
        // 10 each way. One frame must settle both.
        _stage.Run();
        Assert.Equal(new Vector2(110, 40), outer.Transform.Size);

        // While hidden, the part keeps its old size, but the change must not be lost: once shown
        // it measures 100 + 60 + 10 = 170 by 50 + 10 = 60.
        outer.Owner.Active = false;
        a.Transform.Size = new(100, 50);
        _stage.Run();
        Assert.Equal(new Vector2(110, 40), outer.Transform.Size);
        outer.Owner.Active = true;
        _stage.Run();
        Assert.Equal(new Vector2(170, 60), outer.Transform.Size);

        a.Transform.Size = new(10, 10);
        // No frame runs here, so the call itself has to settle the inner group too: 10 + 60 + 10 =
        // 80 by 30 + 10 = 40.
        Arranger.Rebuild(outer.Transform);
        Assert.Equal(new Vector2(80, 40), outer.Transform.Size);
    }

    [Fact]
    public void Without_content_nothing_is_left_of_a_fitted_object()
    {
        var row = Fitted<HorizontalGroup>("Row", _stage.Root);
        var text = new SceneObject("Text", row.Owner);
        var label = text.Add<Label>();
        label.Text = "歌";
        text.Add<SizeFitter>().FitWidth = true;
        _stage.Run();
        Assert.Equal(20, row.Transform.Size.X);
        label.Text = "";
        _stage.Run();
        Assert.Equal(0, row.Transform.Size.X);
        label.Text = "歌う";
        _stage.Run();
        Assert.Equal(40, row.Transform.Size.X);
        // Losing a child must start a new layout just as a new text does, or the row would keep
        // its width of 40.
        text.Destroy();
        _stage.Run();
        Assert.Equal(Vector2.Zero, row.Transform.Size);
    }

    [Fact]
    public void Rebuilding_whenever_the_size_changes_comes_to_rest()
    {
        var outer = Fitted<VerticalGroup>("Outer", _stage.Root);
        var rebuilder = outer.Owner.Add<Rebuilder>();
        var inner = Fitted<VerticalGroup>("Inner", outer.Owner);
        var child = Child(inner, 40, 20);
        _stage.Run();
        // The first layout has resized things already; from here on only the change below counts.
        rebuilder.Count = 0;
        child.Transform.Size = new(80, 20);
        _stage.Run(3);
        Assert.Equal(new Vector2(80, 20), outer.Transform.Size);
        Assert.Equal(1, rebuilder.Count);
    }

    [Fact]
    public void Animation_may_move_children_until_the_layout_changes()
    {
        var group = _stage.Add("Row", 0, 0, 300, 100).Add<HorizontalGroup>();
        var child = Child(group, 50, 20);
        _stage.Run();
        var place = child.Transform.AnchoredPosition;
        // A move alone must not call for a new layout, or the group would undo it in the next
        // frame. A new child does, and then the first one goes back to its place.
        child.Transform.AnchoredPosition += new Vector2(0, 7);
        _stage.Run(2);
        Assert.Equal(place + new Vector2(0, 7), child.Transform.AnchoredPosition);
        Child(group, 10, 10);
        _stage.Run();
        Assert.Equal(place, child.Transform.AnchoredPosition);
    }

    private T Fitted<T>(string name, SceneObject parent) where T : LayoutGroup, new()
    {
        var made = new SceneObject(name, parent);
        var group = made.Add<T>();
        var fitter = made.Add<SizeFitter>();
        (fitter.FitWidth, fitter.FitHeight) = (true, true);
        return group;
    }

    private SceneObject Child(LayoutGroup group, float width, float height) => _stage.Add("Child", 0, 0, width, height, group.Owner);

    /// <summary>Left, bottom, width and height in the parent, counted from its lower left corner.</summary>
    private static (int, int, int, int)[] Areas(params SceneObject[] objects) => Array.ConvertAll(objects, o =>
    {
        // `Rect.Position` is a corner seen from the object's own pivot, and `LocalPosition` leads
        // from the parent's pivot to this one. Taking off the parent's corner makes the result
        // independent of both pivots.
        var corner = new Vector2(o.Transform.LocalPosition.X, o.Transform.LocalPosition.Y) + o.Transform.Rect.Position - o.Parent!.Transform.Rect.Position;
        return ((int)MathF.Round(corner.X), (int)MathF.Round(corner.Y), (int)o.Transform.Size.X, (int)o.Transform.Size.Y);
    });

    /// <summary>
    /// Asks for a layout from within a resize. If a rebuild that changes nothing reported a resize
    /// again, this would never end.
    /// </summary>
    private sealed class Rebuilder : Component
    {
        public int Count;

        protected override void OnResize()
        {
            Count++;
            foreach (var fitter in Owner.GetBelow<SizeFitter>())
                Arranger.Rebuild(fitter.Transform);
        }
    }
}

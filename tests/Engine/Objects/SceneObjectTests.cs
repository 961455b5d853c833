/*
 * Checks the life of scene objects and their components: callback order, cloning, and the geometry
 * of nested transforms. Tests build small trees, put them into Scene.Active through InScene or
 * MoveTo, and step frames with GameLoop.Run. Probe records callbacks, Waker runs an action at a
 * chosen moment of a frame, and Holder carries references for the cloning test. The geometry tests
 * run no frames, since places and sizes have to be right as soon as they are read.
 */
using System.Collections;
using System.Numerics;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Tests.Objects;

public sealed class SceneObjectTests
{
    [Fact]
    public void Callbacks_run_in_order_and_only_while_active()
    {
        var root = InScene("Root");
        // Built inactive, the probe gets no callback at all, not even create, until it is first
        // active in the scene.
        var probe = new SceneObject("Probe") { Active = false }.Add<Probe>();
        probe.Owner.MoveTo(root);
        GameLoop.Run(0.02);
        Assert.Empty(probe.Calls);

        probe.Owner.Active = true;
        Assert.Equal(["create", "activate"], probe.Calls);
        GameLoop.Run(0.02);
        Assert.Equal(["create", "activate", "start", "frame", "late"], probe.Calls);

        probe.Calls.Clear();
        // Switching off the root reaches the probe below it, and the frame run meanwhile adds
        // nothing. Start is not repeated when it comes back.
        root.Active = false;
        GameLoop.Run(0.02);
        root.Active = true;
        GameLoop.Run(0.02);
        Assert.Equal(["deactivate", "activate", "frame", "late"], probe.Calls);

        probe.Calls.Clear();
        root.Destroy();
        Assert.False(probe.IsAlive());
        Assert.Equal(["deactivate", "destroy"], probe.Calls);
        GameLoop.Run(0.02);
        Assert.DoesNotContain(root, Scene.Active.Roots);
    }

    [Theory]
    [InlineData("start")]
    [InlineData("step")]
    [InlineData("frame")]
    [InlineData("routine")]
    [InlineData("animate")]
    [InlineData("late")]
    public void Whenever_a_component_comes_to_life_it_starts_first(string moment)
    {
        var probe = new SceneObject("Probe") { Active = false }.Add<Probe>();
        probe.Owner.MoveTo(Scene.Active);
        // OnStart runs in the first frame and not in Add, so Moment and Wake are still set in
        // time.
        var waker = InScene("Waker").Add<Waker>();
        (waker.Moment, waker.Wake) = (moment, () => probe.Owner.Active = true);

        // The routine wakes the probe only in the second frame, after its yield, so a third is
        // needed to give the probe a whole frame.
        for (var frame = 0; frame < 3; frame++)
            GameLoop.Run(0.02);

        Assert.Equal(["create", "activate", "start"], probe.Calls[..3]);
        Assert.Single(probe.Calls, "start");
        Assert.Contains("frame", probe.Calls);
    }

    [Fact]
    public void References_inside_a_copy_point_into_the_copy()
    {
        var template = new SceneObject("Panel");
        var child = new SceneObject("Child", template);
        var holder = child.Add<Holder>();
        holder.Target = template;
        holder.All = [template, child];
        holder.Outside = InScene("Outside");
        // A delegate is not carried over into the copy, while a plain object such as Part is
        // copied together with the references in it.
        holder.Tapped = () => { };
        holder.Part = new Part { Target = child };

        var copy = template.Clone(InScene("Root"));
        var copied = copy.Find("Child")!.Get<Holder>()!;
        Assert.Same(copy, copied.Target);
        Assert.Equal([copy, copied.Owner], copied.All);
        Assert.Same(holder.Outside, copied.Outside);
        Assert.Null(copied.Tapped);
        Assert.Same(copied.Owner, copied.Part!.Target);
        Assert.False(template.IsLive);
    }

    [Fact]
    public void A_rectangle_follows_its_anchors()
    {
        var parent = InScene("Parent").Transform;
        parent.Size = new(200, 100);
        var child = new SceneObject("Child", parent.Owner).Transform;
        // The margins leave 200 - 10 - 30 = 160 by 100 - 20 - 40 = 40. Around the parent's centre
        // the child runs from -90 to 70 across and from -10 to 30 upwards, so its own centre is at
        // (-10, 10).
        child.Fill(left: 10, top: 20, right: 30, bottom: 40);
        Assert.Equal(new Vector2(160, 40), child.Size);
        Assert.Equal(new Vector3(-10, 10, 0), child.LocalPosition);

        parent.Size = new(400, 100);
        Assert.Equal(new Vector2(360, 40), child.Size);

        // Doubled, (-10, 10) is (-20, 20), and the quarter turn makes it (-20, -20).
        parent.Angle = 90;
        parent.LocalScale = new(2);
        Assert.True(Vector3.Distance(child.Position, new(-20, -20, 0)) < 1e-4);
        // To look the same without its parent, the child has to take over the parent's scale of 2.
        child.Owner.MoveTo(Scene.Active, keepPlace: true);
        Assert.True(Vector3.Distance(child.Position, new(-20, -20, 0)) < 1e-4);
        Assert.Equal(new Vector3(2), child.LocalScale);
    }

    /// <summary>Stories and concerts flatten their figures that way.</summary>
    [Fact]
    public void Below_a_flattened_object_places_hold_and_depths_are_kept()
    {
        var flat = new SceneObject("Flat", InScene("World")).Transform;
        (flat.LocalScale, flat.Angle, flat.LocalPosition) = (new(2, 2, 0), 90, new(10, 20, 3));
        var child = new SceneObject("Child", new SceneObject("Between", flat.Owner)).Transform;
        child.LocalPosition = new(0, 0, 5);

        // The target lies (4, 6) from the flat object; turned back by 90 degrees that is (6, -4),
        // and halved (3, -2). A depth scale of 0 cannot be undone, so the local depth of 5 stays.
        child.Position = new(14, 26, 3);
        Assert.True(Vector3.Distance(child.LocalPosition, new(3, -2, 5)) < 1e-4, $"{child.LocalPosition}");
        Assert.True(Vector3.Distance(child.Position, new(14, 26, 3)) < 1e-4, $"{child.Position}");

        child.Owner.MoveTo(Scene.Active, keepPlace: true);
        child.LocalScale = new(4);
        // Width and height scales are halved to keep the size; depth cannot be divided by 0, so
        // its 4 stays.
        child.Owner.MoveTo(flat.Owner, keepPlace: true);
        Assert.True(Vector3.Distance(child.Position, new(14, 26, 3)) < 1e-4, $"{child.Position}");
        Assert.Equal(new Vector3(2, 2, 4), child.LocalScale);
    }

    private static SceneObject InScene(string name)
    {
        var root = new SceneObject(name);
        root.MoveTo(Scene.Active);
        return root;
    }

    private sealed class Holder : Component
    {
        public SceneObject? Target;
        public SceneObject[]? All;
        public SceneObject? Outside;
        public Action? Tapped;
        public Part? Part;
    }

    private sealed class Part
    {
        public SceneObject? Target;
    }

    /// <summary>Does something at a moment of the frame.</summary>
    private sealed class Waker : Component
    {
        public string Moment = "";
        public Action Wake = () => { };

        protected override void OnStart()
        {
            At("start");
            Routines.Start(Routine());
        }

        protected override void OnStep() => At("step");
        protected override void OnFrame() => At("frame");
        protected override void OnAnimate() => At("animate");
        protected override void OnLateFrame() => At("late");

        private IEnumerator Routine()
        {
            yield return null;
            At("routine");
        }

        private void At(string moment)
        {
            if (moment == Moment)
                Wake();
        }
    }

    /// <summary>
    /// Step and animate are not recorded, which is why the expected lists leave them out.
    /// </summary>
    private sealed class Probe : Component
    {
        public readonly List<string> Calls = [];

        protected override void OnCreate() => Calls.Add("create");
        protected override void OnActivate() => Calls.Add("activate");
        protected override void OnStart() => Calls.Add("start");
        protected override void OnFrame() => Calls.Add("frame");
        protected override void OnLateFrame() => Calls.Add("late");
        protected override void OnDeactivate() => Calls.Add("deactivate");
        protected override void OnDestroy() => Calls.Add("destroy");
    }
}

using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Input;

/// <summary>
/// Goes from control to control with the arrow keys or Tab. It chooses only what a pointer could press as well: nothing
/// below a popup and nothing out of sight.
/// </summary>
internal sealed class KeyNavigation(PointerModule module)
{
    /// <summary>How many seconds a key is held before it repeats, and between two repeats.</summary>
    public const double RepeatDelay = 0.5, RepeatTime = 0.1;

    private static readonly Dictionary<Key, Vector2> Ways = new()
    {
        [Key.Left] = -Vector2.UnitX, [Key.Right] = Vector2.UnitX, [Key.Up] = Vector2.UnitY, [Key.Down] = -Vector2.UnitY, [Key.Tab] = Vector2.Zero,
    };

    private double _repeatsAt;

    /// <summary>The chosen control; none once a pointer is used again.</summary>
    public SceneObject? Target { get => field is { IsActive: true } ? field.OrNull() : null; private set; }

    public void Process()
    {
        if (RawInput.PointerWentDown)
            Target = null;
        // A popup has opened above the choice.
        if (Target is { } chosen && !IsWithinReach(chosen) && FindMain() is { } main)
            Choose(main);
        foreach (var (key, way) in Ways)
        {
            if (!IsDue(key) || IsTaken(key))
                continue;
            Go(way);
            return;
        }
    }

    /// <summary>What the topmost popup or the screen is about, if anything.</summary>
    public SceneObject? FindMain() => Targets(target => target.IsMain).LastOrDefault();

    /// <summary>Whether something in the scene reads the key itself.</summary>
    public static bool IsTaken(Key key) => Scene.Active.GetAll<IKeyReader>(withInactive: false).Any(reader => reader.Reads(key));

    private bool IsDue(Key key)
    {
        if (RawInput.WentDown(key))
            _repeatsAt = GameClock.RealTime + RepeatDelay;
        else if (!RawInput.IsDown(key) || GameClock.RealTime < _repeatsAt)
            return false;
        else
            _repeatsAt += RepeatTime;
        return true;
    }

    /// <summary>A list turns for as long as it has more to show on the way; then the way leads out of it.</summary>
    private void Go(Vector2 way)
    {
        var next = Next(way);
        var list = way == Vector2.Zero ? null : EventSystem.FindHandler<IWheelHandler>(Target);
        if (list is not null && next?.IsBelow(list) != true && Turn(list, way))
            return;
        Choose(next ?? Target);
    }

    private void Choose(SceneObject? target)
    {
        Target = target;
        EventSystem.Current?.Select(target);
    }

    private bool Turn(SceneObject list, Vector2 way)
    {
        var before = AreaOf(Target!);
        EventSystem.Send<IWheelHandler>(list, handler => handler.OnWheel(new() { Wheel = way }));
        return AreaOf(Target!) != before;
    }

    /// <summary>The next control on the way; without a way, in the order of the scene. Arrows begin with what the screen is about.</summary>
    private SceneObject? Next(Vector2 way)
    {
        var targets = Targets(_ => true).ToList();
        var at = targets.IndexOf((Target ?? EventSystem.Current?.Selected)!);
        if (targets.Count == 0)
            return null;
        if (at < 0)
            return way == Vector2.Zero ? targets[0] : FindMain() ?? targets.MinBy(target => Vector2.Distance(AreaOf(target).Center, new Vector2(Screen.Width, Screen.Height) / 2));
        if (way == Vector2.Zero)
            return targets[(at + (RawInput.IsDown(Key.Shift) ? targets.Count - 1 : 1)) % targets.Count];

        var from = AreaOf(targets[at]);
        return targets.Select(target => (Target: target, Distance: Distance(from, AreaOf(target), way)))
            .Where(found => found.Distance < float.MaxValue).OrderBy(found => found.Distance).FirstOrDefault().Target;
    }

    private IEnumerable<SceneObject> Targets(Func<IKeyTarget, bool> isWanted) => Scene.Active.GetAll<IKeyTarget>(withInactive: false)
        .Where(target => target.CanBeChosen && isWanted(target)).Select(target => ((Component)target).Owner).Where(IsWithinReach);

    private bool IsWithinReach(SceneObject target) =>
        module.Reaches(target) && EventSystem.FindHandler<IClickHandler>(module.FindTarget(AreaOf(target).Center)) == target;

    /// <summary>How far one has to go: a gap to the side counts three times, and what lies beside or behind is no choice.</summary>
    private static float Distance(Rect from, Rect to, Vector2 way)
    {
        var distance = to.Center - from.Center;
        var ahead = Vector2.Dot(distance, way);
        var side = new Vector2(way.Y, way.X);
        var aside = Math.Abs(Vector2.Dot(distance, side));
        var gap = Math.Max(0, aside - Math.Abs(Vector2.Dot(from.Size + to.Size, side)) / 2);
        var inside = Math.Max(Math.Abs(Vector2.Dot(from.Size, way)) / 2, Math.Abs(Vector2.Dot(from.Size + to.Size, way)) / 4);
        return ahead < inside ? float.MaxValue : ahead + 3 * gap + aside / 10;
    }

    internal static Rect AreaOf(SceneObject target)
    {
        var (low, high) = (target.Transform.ToScreen(target.Transform.Rect.Position), target.Transform.ToScreen(target.Transform.Rect.At(Vector2.One)));
        return new(low, high - low);
    }
}

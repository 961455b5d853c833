using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;

namespace Clubroom.Engine.Input;

/// <summary>
/// Goes from control to control with the arrow keys or Tab. It chooses only what a pointer could press as well: nothing
/// below a popup and nothing out of sight.
/// </summary>
/// <remarks>
/// The first arrow leads to what Enter would press anyway, or else to the middle of the screen. Up and down lead out of a line
/// of text, and the arrows along a slider move it.
/// </remarks>
internal sealed class KeyNavigation(PointerModule module)
{
    /// <summary>How many seconds a key is held before it repeats, and between two repeats.</summary>
    public const double RepeatDelay = 0.5, RepeatTime = 0.1;

    /// <summary>For how many frames a list may turn until what comes next is in sight.</summary>
    private const int TurningFrames = 12;

    private static readonly Dictionary<Key, Vector2> Ways = new()
    {
        [Key.Left] = -Vector2.UnitX, [Key.Right] = Vector2.UnitX, [Key.Up] = Vector2.UnitY, [Key.Down] = -Vector2.UnitY, [Key.Tab] = Vector2.Zero,
    };

    /// <summary>After so many frames the choice that nobody has made goes on to what the screen is about by then.</summary>
    private const int OfferFrames = 8;

    /// <summary>What was chosen below the popups that are open, the topmost last, and whether it was only offered.</summary>
    private readonly List<(SceneObject Target, bool IsOffered)> _covered = [];

    /// <summary>Where the choice stands, and in which list if in any.</summary>
    private (SceneObject? List, Rect Area) _place;

    private double _repeatsAt;
    private bool _isInUse, _beginsAnew;

    /// <summary>The player has not moved the choice: it stands on what Enter would press anyway, whatever that is.</summary>
    private bool _isOffered;
    private (Vector2 Way, int LastFrame) _turning;

    private static Vector2 Middle => new Vector2(Screen.Width, Screen.Height) / 2;

    /// <summary>The chosen control; none once a pointer is used again.</summary>
    public SceneObject? Target { get => field is { IsActive: true } ? field.OrNull() : null; private set; }

    /// <summary>Something has opened above all else: who uses the keyboard sees at once what Enter would press.</summary>
    public void BeginAnew() => _beginsAnew = _isInUse;

    public void Process()
    {
        if (RawInput.PointerWentDown)
        {
            (Target, _place, _isInUse, _beginsAnew, _isOffered) = (null, default, false, false, false);
            _covered.Clear();
        }
        _isInUse |= RawInput.TextSteps.Any(step => step is KeyStroke);
        StayInList();
        FollowPopups();
        if (GameClock.Frame <= _turning.LastFrame)
            TurnOn(_turning.Way);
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

    /// <summary>A popup that opens above the choice offers its own; once it has closed, the choice is as before.</summary>
    private void FollowPopups()
    {
        _covered.RemoveAll(covered => covered.Target is not { IsActive: true } || !covered.Target.IsAlive());
        if (Target is null && _covered is [.., var before] && IsWithinReach(before.Target))
        {
            _covered.RemoveAt(_covered.Count - 1);
            Choose(before.Target, before.IsOffered);
        }
        else if (IsOfferDue() && FindMain() is { } main && main != Target)
            Choose(main, isOffered: true);
        _beginsAnew = false;
    }

    private bool IsOfferDue() => _beginsAnew || (_isOffered && GameClock.Frame % OfferFrames == 0) || (Target is { } chosen && !IsWithinReach(chosen));

    /// <summary>Where a list has taken the choice away, as a pager does when it turns, the nearest control in it takes over.</summary>
    private void StayInList()
    {
        if (Target is not null)
            return;
        if (_place.List.OrNull() is not { IsActive: true } list)
            _place = default;
        else if (Targets(target => IsOnWay(target) && ((Component)target).Owner.IsBelow(list)).MinBy(FromPlace) is { } nearest)
            Choose(nearest);

        float FromPlace(SceneObject target) => Vector2.Distance(AreaOf(target).Center, _place.Area.Center);
    }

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
        {
            _turning = (way, GameClock.Frame + TurningFrames);
            return;
        }
        if (next is null && way != Vector2.Zero)
            TurnWhatIsRead(way);
        // Where a pointer has pressed last, the choice begins even if no way leads on.
        Choose(next ?? Target ?? (EventSystem.Current?.Selected is { } pressed && IsWithinReach(pressed) ? pressed : null));
    }

    /// <summary>Goes to the next entry as soon as it has come into sight. What stops by itself, as a roll does, takes the choice along.</summary>
    private void TurnOn(Vector2 way)
    {
        if (EventSystem.FindHandler<ScrollView>(Target) is not { } list || !list.Get<ScrollView>()!.RestsAnywhere)
            return;
        if (Next(way) is { } next && next.IsBelow(list))
            Choose(next);
        else
            Turn(list, way);
    }

    /// <summary>A list in the middle that only shows something has no control to go to; it is turned from beside it.</summary>
    private void TurnWhatIsRead(Vector2 way)
    {
        if (EventSystem.FindHandler<ScrollView>(module.FindTarget(Middle)) is { } list && !Targets(IsOnWay).Any(target => target.IsBelow(list)))
            EventSystem.Send<IWheelHandler>(list, handler => handler.OnWheel(new() { Wheel = way }));
    }

    private void Choose(SceneObject? target, bool isOffered = false)
    {
        if (Target is { } last && last != target && !IsWithinReach(last))
            _covered.Add((last, _isOffered));
        (Target, _turning, _isOffered) = (target, default, isOffered);
        EventSystem.Current?.Select(target);
        if (target is null)
            return;
        var list = EventSystem.FindHandler<ScrollView>(target);
        list?.Get<ScrollView>()!.Reveal(target.Transform);
        _place = (list, AreaOf(target));
    }

    private bool Turn(SceneObject list, Vector2 way)
    {
        if (list.Get<ScrollView>() is not { } scroll || !(way.X == 0 ? scroll.Vertical : scroll.Horizontal))
            return false;
        var before = AreaOf(Target!);
        EventSystem.Send<IWheelHandler>(list, handler => handler.OnWheel(new() { Wheel = way }));
        return scroll.IsTurning || AreaOf(Target!) != before;
    }

    /// <summary>The next control on the way; without a way, in the order of the scene. Arrows begin with what the screen is about.</summary>
    private SceneObject? Next(Vector2 way)
    {
        var last = Target ?? EventSystem.Current?.Selected;
        if (way == Vector2.Zero)
            return NextInOrder(last);
        var targets = Targets(IsOnWay).ToArray();
        if (last is null || !IsWithinReach(last))
            return FindMain() ?? targets.MinBy(target => DistanceToMiddle(AreaOf(target)));

        var from = AreaOf(last);
        return targets.Select(target => (Target: target, Distance: Distance(from, AreaOf(target), way)))
            .Where(found => found.Distance < float.MaxValue).OrderBy(found => found.Distance).FirstOrDefault().Target;
    }

    private SceneObject? NextInOrder(SceneObject? last)
    {
        var targets = Targets(_ => true).ToList();
        var at = targets.IndexOf(last!);
        if (at < 0)
            return targets.FirstOrDefault();
        return targets[(at + (RawInput.IsDown(Key.Shift) ? targets.Count - 1 : 1)) % targets.Count];
    }

    private static bool IsOnWay(IKeyTarget target) => !target.IsAside;

    private IEnumerable<SceneObject> Targets(Func<IKeyTarget, bool> isWanted) => Scene.Active.GetAll<IKeyTarget>(withInactive: false)
        .Where(target => target.CanBeChosen && isWanted(target)).Select(target => ((Component)target).Owner).Where(IsWithinReach);

    private bool IsWithinReach(SceneObject target) =>
        module.Reaches(target) && EventSystem.FindHandler<IKeyTarget>(module.FindTarget(AreaOf(target).Center)) == target;

    /// <summary>How far a control's edge is from the middle of the screen; among those that reach it, the centre decides.</summary>
    private static (float Edge, float Centre) DistanceToMiddle(Rect area)
    {
        var aside = Vector2.Abs(area.Center - Middle);
        return (Vector2.Max(aside - area.Size / 2, Vector2.Zero).Length(), aside.Length());
    }

    /// <summary>
    /// How far one has to go: a gap to the side counts three times, and what lies beside or behind is no choice. To the left and
    /// right, all that stands in the same row comes before anything else.
    /// </summary>
    private static float Distance(Rect from, Rect to, Vector2 way)
    {
        // What covers the screen has the others on it, not around it.
        if (from.Contains(to.Center))
            from = new(from.Center, Vector2.Zero);
        var distance = to.Center - from.Center;
        var ahead = Vector2.Dot(distance, way);
        var side = new Vector2(way.Y, way.X);
        var aside = Math.Abs(Vector2.Dot(distance, side));
        var gap = Math.Max(0, aside - Math.Abs(Vector2.Dot(from.Size + to.Size, side)) / 2);
        var inside = Math.Max(Math.Abs(Vector2.Dot(from.Size, way)) / 2, Math.Abs(Vector2.Dot(from.Size + to.Size, way)) / 4);
        var otherRow = way.X != 0 && aside > Math.Max(from.Size.Y, to.Size.Y) / 2 ? Screen.Width : 0;
        return ahead < inside ? float.MaxValue : ahead + 3 * gap + aside / 10 + otherRow;
    }

    internal static Rect AreaOf(SceneObject target)
    {
        var (low, high) = (target.Transform.ToScreen(target.Transform.Rect.Position), target.Transform.ToScreen(target.Transform.Rect.At(Vector2.One)));
        return new(low, high - low);
    }
}

using System.Numerics;
using Clubroom.Engine.Input;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Screens.Title.Tutorial;

/// <summary>What the tutorial can point at on a screen, and what its script can have the overlay do.</summary>
/// <remarks>
/// It stands inside the "tutorial-overlay" with which the layout of such a screen ends. The screen hands its field
/// TutorialContent its own steps and calls SetTutorialNext whenever it has done its part; what follows stands in
/// TutorialContentScenarioScript. A part that loads itself, such as the preparation, goes on with the script of the screen
/// around it, whose overlay has hierarchy="Tutorial".
/// </remarks>
public sealed class TutorialBehavior : Component
{
    /// <summary>Added to the size of every target.</summary>
    public Vector2 FocusMargin;

    public TargetObjectDictionary[] TargetObjectDictionaries = [];

    /// <summary>How the configured object leads to the target.</summary>
    public enum BindType
    {
        Normal = 0,

        /// <summary>The target is one of its list's panels.</summary>
        ScrollBase = 1,

        /// <summary>The target is a button below it.</summary>
        PopupStateButton = 2,

        /// <summary>The target is found by the names of elements, from view to view.</summary>
        BindHierarchies = 3,
    }

    /// <summary>The corner of the target at which the finger stands.</summary>
    public enum FingerPosition
    {
        RightUp = 0,
        RightDown = 1,
        LeftUp = 2,
        LeftDown = 3,
    }

    /// <summary>Darkens all but a target; given its name and what a tap on it starts.</summary>
    [field: NotCloned]
    public Action<string, Action<Action>?>? SetTargetFocusAction { get; set; }

    /// <summary>Plays a story over the screen; given its script and what follows.</summary>
    [field: NotCloned]
    public Action<int, Action>? ShowAdvActon { get; set; }

    /// <summary>The screen's own steps, in order.</summary>
    [field: NotCloned]
    public Queue<Action<Action>> TutorialInterruptAction { get; set; } = [];

    [field: NotCloned]
    public Action? StopTutorialAction { get; set; }

    [field: NotCloned]
    public Action<bool>? OtherInputLockAction { get; set; }

    [field: NotCloned]
    public Action<SceneId, object?>? SceneChangeAction { get; set; }

    /// <summary>The object to point at, if it is there by now.</summary>
    public SceneObject? GetTargetObject(string name)
    {
        if (Find(name) is not { TargetObjectObject: { } start } target || !start.IsAlive())
            return null;
        return target.BindType switch
        {
            BindType.ScrollBase => start.GetBelow<PanelList>().FirstOrDefault()?.GetPanels().ElementAtOrDefault(target.PanelIndex),
            BindType.PopupStateButton => start.GetBelow<Button>().LastOrDefault(b => b.Name == target.ButtonName)?.Owner ?? start,
            BindType.BindHierarchies => target.BindNames.Aggregate(start, (at, element) => at.Find(element) ?? at),
            _ => start,
        };
    }

    public FingerPosition GetFingerPosition(string name) => Find(name)?.FingerPosition ?? FingerPosition.RightDown;

    public Padding GetTargetSpecilMargin(string name) => Find(name)?.SpecilMargin ?? default;

    private TargetObjectDictionary? Find(string name) => Array.Find(TargetObjectDictionaries, target => target.TargetName == name);
}

/// <summary>A thing that the finger can point at.</summary>
public sealed class TargetObjectDictionary
{
    public string TargetName = "";
    public SceneObject? TargetObjectObject;
    public TutorialBehavior.FingerPosition FingerPosition = TutorialBehavior.FingerPosition.RightDown;

    /// <summary>Widens the frame on each side.</summary>
    public Padding SpecilMargin;

    public TutorialBehavior.BindType BindType;
    public int PanelIndex;
    public string ButtonName = "";
    public string[] BindNames = [];
}

/// <summary>Keeps a list from moving, as long as the finger points at something in it: takes its drags, and the wheel.</summary>
internal sealed class HeldList : Component, IDragHandler, IWheelHandler
{
    public void OnDrag(PointerEvent pointer) { }

    public void OnWheel(PointerEvent pointer) { }
}

/// <summary>A screen's part in the tutorial: says what happens each time that the screen has done its own part.</summary>
public abstract class TutorialContentBaseBehavior : Component
{
    protected TutorialBehavior _TutorialBehavior => Owner.Get<TutorialBehavior>()!;

    /// <param name="progress">0 at the first call on a screen.</param>
    public abstract void NextTutorial(int progress);

    public void StopTutorial() => _TutorialBehavior.StopTutorialAction?.Invoke();

    /// <summary>Plays a story; then the player may not touch anything until the next step says so.</summary>
    protected void PlayStory(int id, Action next) => _TutorialBehavior.ShowAdvActon!(id, next);

    protected void Focus(string target, Action<Action>? onTap = null) => _TutorialBehavior.SetTargetFocusAction!(target, onTap);

    protected Action<Action> TakeStep() => _TutorialBehavior.TutorialInterruptAction.Dequeue();

    protected static void LockInput() => InputInterfaceBase.InputLock = true;
}

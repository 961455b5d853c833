using System.Reflection;
using System.Text.RegularExpressions;

namespace RvAppBase;

/// <summary>How a bound element shows itself.</summary>
public enum ViewState
{
    Normal = 0,
    Invisible = 1,
    Disable = 2,
}

public static class ViewStateUtil
{
    public static ViewState IsVisible(bool evaluate) => evaluate ? ViewState.Normal : ViewState.Invisible;

    public static ViewState IsEnable(bool evaluate) => evaluate ? ViewState.Normal : ViewState.Disable;
}

/// <summary>Switches the taps of a button on and off without touching its handlers.</summary>
[Flags]
public enum ActionState
{
    TapEnabled = 1,
    LongTapEnabled = 10,
    ScreenTapEnabled = 100,
    TapDisabled = 1000,
    LongTapDisabled = 10000,
    ScreenTapDisabled = 100000,
    Enabled = TapEnabled | LongTapEnabled | ScreenTapEnabled,
    Disabled = TapDisabled | LongTapDisabled | ScreenTapDisabled,
}

public enum AnimState
{
    Play = 0,
    Pause = 1,
}

public delegate void TapAction();

public delegate void LongTapAction();

/// <summary>A value that a model and whoever works for it share.</summary>
public sealed class Pointer<TYPE>(TYPE value)
{
    public TYPE Value = value;

    public static implicit operator TYPE?(Pointer<TYPE>? pointer) => pointer is null ? default : pointer.Value;
}

/// <summary>
/// All that a view shows, as public fields named after its elements. Controllers fill view models
/// and never touch the scene; the view compares the fields on every refresh.
/// </summary>
public abstract class ViewModelBase
{
    /// <summary>An element by name. For a child controller it stands for the arguments handed to it.</summary>
    public object? this[string name]
    {
        get => Field(name).GetValue(this) is ControllerInterface controller ? controller.PendingArgs : Field(name).GetValue(this);
        set
        {
            var field = Field(name);
            if (field.FieldType.IsSubclassOf(typeof(ControllerInterface)))
                ((ControllerInterface)field.GetValue(this)!)._SetArgs(value);
            else
                field.SetValue(this, value is string path ? FromPath(field.FieldType, path) : value);
        }
    }

    /// <summary>How many elements have this name followed by a number.</summary>
    public int Count(string name) => Count(new Regex($"^{Regex.Escape(name)}[0-9]+$"));

    public int Count(Regex reg) => GetType().GetFields().Count(f => reg.IsMatch(f.Name));

    /// <summary>Takes over every element of a model of the same kind.</summary>
    public void Import(ViewModelBase other)
    {
        if (other.GetType() != GetType())
            throw new InvalidOperationException($"{GetType().FullName} != {other.GetType().FullName}");
        foreach (var field in GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
            field.SetValue(this, field.GetValue(other));
    }

    /// <summary>Assets, sounds and movies can be given as their path.</summary>
    private static object FromPath(Type type, string path) =>
        type != typeof(string) && type.GetMethod("op_Implicit", [typeof(string)]) is { } convert && convert.ReturnType == type
            ? convert.Invoke(null, [path])!
            : path;

    private FieldInfo Field(string name) =>
        GetType().GetField(name, BindingFlags.Instance | BindingFlags.Public)
        ?? throw new InvalidOperationException($"{GetType().FullName} {name} not found!");
}

/// <summary>A countdown that the view root runs. It ends with a refresh.</summary>
public sealed class TimerModel(float time, Action<TimerModel>? onComplete)
{
    public readonly float Time = time;

    /// <summary>The seconds left.</summary>
    public readonly Pointer<float> CurrentTime = new(time);

    public readonly Action<TimerModel>? OnComplete = onComplete;
    public bool IsActive = true;

    private ControllerInterface? _owner;
    private int _turn;
    private bool _isRepeating;

    internal int MadeIn { get; } = GameClock.Frame;

    /// <summary>Whether the timer is wanted, and so is the action that started it.</summary>
    internal bool IsDue => IsActive && (_owner is null || (_owner.IsAlive && _owner.Turn == _turn));

    /// <summary>Whether the timer leads to something, rather than only counting on.</summary>
    internal bool IsAwaited => IsDue && !_isRepeating && OnComplete is not null;

    internal void BelongTo(ControllerInterface owner) => (_owner, _turn) = (owner, owner.Turn);

    /// <summary>Does something every second until it is no longer active or the scene ends.</summary>
    public static TimerModel EverySecond(Action tick) => new(1, timer =>
    {
        tick();
        ViewMono.TimerList.Add(timer);
    })
    {
        _isRepeating = true,
    };
}

/// <summary>A list of which a list view makes one panel per entry.</summary>
public class ListViewModel<T> : ViewModelBase
{
    public bool IsChange;

    /// <summary>How many panels there are.</summary>
    public int CurrentStep;

    /// <summary>Told that there are panels for all entries.</summary>
    public Action? OnComplete;

    /// <summary>Each panel after the first waits for a <see cref="StepNext"/>.</summary>
    public bool WaitCreate;

    public T[]? List { get; set => (field, IsChange, AllowedSteps) = (value, true, 0); }

    internal int AllowedSteps { get; private set; }

    public void StepNext() => AllowedSteps++;
}

/// <summary>A list whose panels are made one by one.</summary>
public class LateInstantiateViewModel<T> : ListViewModel<T>;

/// <summary>Base of models whose view fades instead of hiding.</summary>
public class StateByChangeCanvasViewModelBase : ViewModelBase
{
    [Optional]
    public ViewState ObjectState;
}

/// <summary>An element without an object of its own: the view itself shows it, or some layouts do without.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class OptionalAttribute : Attribute;

/// <summary>Has an asset element load at once.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SyncAttribute : Attribute;

/// <summary>Has a text element drawn with the sprites of its label's set where they exist.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BitMapFontAttribute : Attribute;

/// <summary>Binds an element to an object tagged anywhere in the scene.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BindAttribute : Attribute
{
    public R.Hierarchies Hierarchy { get; set; }
}

using System.Reflection;
using System.Text;
using Clubroom.Client.Media.Animation;
using Clubroom.Engine.Ui;

namespace RvAppBase;

/// <summary>A value of a view model that shows itself on the object it is bound to.</summary>
public interface IElementModel
{
    /// <param name="target">The bound object.</param>
    /// <param name="isChanged">Whether the element holds another value than at the last refresh.</param>
    /// <param name="isSync">Whether the element asks to be loaded at once.</param>
    void Show(SceneObject target, bool isChanged, bool isSync);
}

/// <summary>A value of a view model that holds something to release when its screen ends.</summary>
public interface IUnloadable
{
    void Unload();
}

/// <summary>A control whose taps a view model handles.</summary>
public interface ITappable
{
    /// <summary>Replaces the handler of taps.</summary>
    void SetTap(Action handler);

    /// <summary>Replaces the handler of long taps.</summary>
    void SetLongTap(Action handler);

    bool IsTapEnabled { set; }

    bool IsLongTapEnabled { set; }
}

/// <summary>One field of a view model and the object that shows it.</summary>
internal sealed class ViewElement(FieldInfo field, ViewMono view)
{
    private static readonly HashSet<(Type Model, string Element)> Missing = [];

    private readonly BindAttribute? _bind = field.GetCustomAttribute<BindAttribute>();
    private readonly bool _isSync = field.IsDefined(typeof(SyncAttribute));
    // Models, handlers and controllers may change inside: they are visited on every refresh.
    private readonly bool _isVisitedAlways = !field.FieldType.IsValueType && field.FieldType != typeof(string) && !typeof(Delegate).IsAssignableFrom(field.FieldType);

    private SceneObject? _target;
    private Selectable[] _selectables = [];
    private object? _shown;
    private bool _isShown;

    /// <summary>Finds the element's object and fills the fields that take something from it.</summary>
    /// <param name="isRebound">The view showed another model before, whose parts are not this one's.</param>
    public void Bind(ViewModelBase model, bool isRebound)
    {
        _target = view.FindElement(field.Name) ?? FindTagged();
        if (_target is null)
            return;
        _selectables = [.. _target.GetAll<Selectable>()];
        var type = field.FieldType;
        if (type == typeof(SceneObject))
            field.SetValue(model, _target);
        else if (type.IsSubclassOf(typeof(Component)))
            field.SetValue(model, _target.Components.FirstOrDefault(type.IsInstanceOfType));
        else if (type.IsSubclassOf(typeof(ViewModelBase)) && ChildView(type) is { } child)
            field.SetValue(model, child.GetViewModel(field.GetValue(model) ?? (isRebound ? Activator.CreateInstance(type) : null)));
        else if (type.IsSubclassOf(typeof(ControllerInterface)))
            BindController(model, (ControllerInterface?)field.GetValue(model));
    }

    /// <summary>The controller that stands in the scene takes the field over, with what another was handed meanwhile.</summary>
    private void BindController(ViewModelBase model, ControllerInterface? held)
    {
        var found = ControllerOf(_target!, field.FieldType);
        if (found is not null && held is { IsChange: true } && held != found)
            found._Replace(held);
        field.SetValue(model, found ?? held ?? Activator.CreateInstance(field.FieldType));
    }

    /// <summary>Shows the value if it changed; tells whether the view should react.</summary>
    public bool Refresh(ViewModelBase model)
    {
        var value = field.GetValue(model);
        var isChanged = !_isShown || !Equals(value, _shown);
        if (!isChanged && !_isVisitedAlways)
            return false;
        (_shown, _isShown) = (value, true);
        return Show(value, isChanged) | isChanged;
    }

    public bool Accept(ViewModelBase model)
    {
        var value = field.GetValue(model);
        var isChanged = !_isShown || !Equals(value, _shown);
        (_shown, _isShown) = (value, true);
        return isChanged;
    }

    private static ControllerInterface? ControllerOf(SceneObject target, Type type) =>
        target.Get<ControllerMono>()?.Controller?.Interface is { } found && found.GetType() == type ? found : null;

    private SceneObject? FindTagged() => _bind is null ? null : BindHierarchy.GetInstance(_bind.Hierarchy).FirstOrDefault();

    private ViewBase? ChildView(Type modelType) =>
        _target!.Get<ViewMono>() is { View: { } view } mono && mono.CanShow(modelType) ? view : null;

    private bool Show(object? value, bool isChanged)
    {
        if (value is null)
            return false;
        if ((_target ??= FindTagged()) is null)
        {
            if (IsVisible(value) && !field.IsDefined(typeof(OptionalAttribute)))
                ReportMissing(view.View!.Model!.GetType());
            return false;
        }
        if (!_target.IsAlive())
            return false;
        switch (value)
        {
            case ViewModelBase model when ChildView(model.GetType()) is { } child && child.Model != model:
                child.GetViewModel(model);
                return true;
            case ControllerInterface controller:
                ChildController.Show(controller, _target);
                break;
            case IElementModel model:
                model.Show(_target, isChanged, _isSync);
                break;
            case string text when isChanged:
                return ShowText(text);
            case TapAction tap when isChanged:
                Tappable().SetTap(Handler(tap.Invoke));
                break;
            case LongTapAction tap when isChanged:
                Tappable().SetLongTap(Handler(tap.Invoke));
                break;
            case ViewState state when isChanged:
                ShowState(state);
                break;
            case ActionState state when isChanged && _target.Get<ITappable>() is { } control:
                ShowActions(state, control);
                break;
            case AnimState state when isChanged:
                AnimationManager.SetPaused(_target, state == AnimState.Pause);
                break;
        }
        return false;
    }

    /// <summary>Whether a player would miss the value on the screen.</summary>
    private static bool IsVisible(object value) =>
        value is string { Length: > 0 } or ViewState or ActionState or AnimState or TapAction or LongTapAction or IElementModel or ViewModelBase or ControllerInterface { IsChange: true };

    private void ReportMissing(Type model)
    {
        if (!Missing.Add((model, field.Name)))
            return;
        var place = _bind is null ? $"no object below '{view.Name}' goes by that name" : $"nothing in the scene has the hierarchy {_bind.Hierarchy}";
        Log.Error($"{model.Name}.{field.Name} has something to show, but {place}.");
    }

    private bool ShowText(string text)
    {
        if (_target!.Get<Label>() is not { } label)
            return false;
        if (field.IsDefined(typeof(BitMapFontAttribute)))
            text = WithSprites(text, label);
        if (label.Text == text)
            return false;
        label.Text = text;
        return true;
    }

    private static string WithSprites(string text, Label label)
    {
        var sprites = label.Sprites ?? Label.CommonSprites;
        var rich = new StringBuilder();
        foreach (var c in text)
            rich.Append(sprites?.Find(c.ToString()) is not null ? $"<sprite name=\"{c}\">" : c);
        return rich.ToString();
    }

    private void ShowState(ViewState state)
    {
        _target!.Active = state != ViewState.Invisible;
        if (state == ViewState.Invisible)
            return;
        foreach (var selectable in _selectables)
            selectable.Interactable = state == ViewState.Normal;
    }

    private static void ShowActions(ActionState state, ITappable control)
    {
        if (state.HasFlag(ActionState.TapEnabled) || state.HasFlag(ActionState.ScreenTapEnabled))
            control.IsTapEnabled = true;
        if (state.HasFlag(ActionState.LongTapEnabled))
            control.IsLongTapEnabled = true;
        if (state.HasFlag(ActionState.TapDisabled) || state.HasFlag(ActionState.ScreenTapDisabled))
            control.IsTapEnabled = false;
        if (state.HasFlag(ActionState.LongTapDisabled))
            control.IsLongTapEnabled = false;
    }

    private ITappable Tappable() => _target!.Get<ITappable>() ?? throw new InvalidOperationException(
        $"{view.Name}.{field.Name}: ボタンコンポーネントが存在しません");

    /// <summary>Every tap locks input until all that it led to is over.</summary>
    private Action Handler(Action tap) => () =>
    {
        ViewMono.OnTap?.Invoke($"Tap: {view.Name}.{view.ViewModelName} -> {_target!.Name}");
        InputInterfaceBase.LockForNow();
        try
        {
            tap();
        }
        catch
        {
            InputInterfaceBase.InputLock = false;
            throw;
        }
        finally
        {
            ViewMono.RefreshAll();
        }
    };
}

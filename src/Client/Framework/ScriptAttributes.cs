using Clubroom.Engine.Layouts;

namespace RvAppBase;

/// <summary>Lets layouts name the classes that work for their objects.</summary>
public static class ScriptAttributes
{
    /// <summary>
    /// Adds controller="…Controller", model="…ViewModel", view="…View" (without one: a plain view), bind="A B" for
    /// elements that go by other names than the object, hierarchy="…" for objects that others look for, key="[@#…]" for a
    /// label's text, and closes="1" for a button that closes its popup with that answer.
    /// </summary>
    public static LayoutReader AddClient(this LayoutReader layouts) => layouts
        .AddComponents(typeof(ScriptAttributes).Assembly)
        .AddAttribute("controller", (target, name) => target.GetOrAdd<ControllerMono>().ScriptName = Known(name))
        .AddAttribute("view", (target, name) => target.GetOrAdd<ViewMono>().ScriptName = Known(name))
        .AddAttribute("model", (target, name) => target.GetOrAdd<ViewMono>().ViewModelName = Known(name))
        .AddAttribute("bind", (target, names) => target.GetOrAdd<ElementNames>().Names = names.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        .AddAttribute("closes", (target, index) => target.GetOrAdd<PopupButton>().Index = int.Parse(index))
        .AddAttribute("key", (target, key) => target.GetOrAdd<LocalizeTMP>().MstLocalizeKey = key)
        .AddAttribute("hierarchy", (target, name) => target.GetOrAdd<BindHierarchy>().Hierarchy = Enum.Parse<R.Hierarchies>(name));

    private static string Known(string name) =>
        ScriptTypes.Find(name) is null ? throw new InvalidOperationException($"there is no class '{name}'.") : name;
}

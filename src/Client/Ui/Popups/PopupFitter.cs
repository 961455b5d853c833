using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui.Popups;

/// <summary>Keeps the window of a popup only as high as its list needs, at most as high as the layout has it.</summary>
public sealed class PopupFitter : Arranger
{
    /// <summary>Fills what the rest of the popup leaves free.</summary>
    public ScrollView List = null!;

    /// <summary>How low the window may become.</summary>
    public float Least;

    [NotCloned]
    private float? _most;

    protected override bool Arrange()
    {
        var window = Owner.Parent!.Transform;
        var size = window.Size;
        _most ??= size.Y;
        var needed = size.Y - List.Viewport!.Size.Y + List.Content!.Size.Y;
        window.Size = size with { Y = Math.Clamp(needed, Least, _most.Value) };
        return window.Size != size;
    }
}

namespace Clubroom.Engine.Input;

/// <summary>Learns when a pointer comes over the object or anything below it, and when it leaves.</summary>
public interface IHoverHandler
{
    void OnPointerEnter(PointerEvent pointer);
    void OnPointerExit(PointerEvent pointer);
}

public interface IPressHandler
{
    void OnPointerDown(PointerEvent pointer);
    void OnPointerUp(PointerEvent pointer);
}

public interface IClickHandler
{
    void OnPointerClick(PointerEvent pointer);
}

public interface IDragHandler
{
    /// <summary>A press that may become a drag of this object.</summary>
    void OnPrepareDrag(PointerEvent pointer) { }

    void OnBeginDrag(PointerEvent pointer) { }
    void OnDrag(PointerEvent pointer);
    void OnEndDrag(PointerEvent pointer) { }
}

public interface IWheelHandler
{
    void OnWheel(PointerEvent pointer);
}

/// <summary>A control that the keyboard can choose and press.</summary>
public interface IKeyTarget : ISelectHandler
{
    bool CanBeChosen { get; }

    /// <summary>Whether Enter presses it while nothing else is chosen.</summary>
    bool IsMain { get; }

    /// <summary>Whether arrows go past it, on their way between what is pressed; Tab stops there too.</summary>
    bool IsAside => false;
}

/// <summary>Reads some keys itself, which then choose and press nothing.</summary>
public interface IKeyReader
{
    bool Reads(Key key);
}

/// <summary>Can be the one selected object, which the keyboard writes to.</summary>
public interface ISelectHandler
{
    void OnSelect();
    void OnDeselect();
}

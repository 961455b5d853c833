namespace Clubroom.Engine.Objects;

/// <summary>Knows whether anything visible has changed since the last picture: if not, none is drawn.</summary>
public static class Visuals
{
    /// <summary>Something visible changed.</summary>
    public static bool IsStale { get; private set; } = true;

    /// <summary>Grows whenever objects or components came, went, moved in the tree or were switched.</summary>
    public static int Structure { get; private set; }

    public static void Mark() => IsStale = true;

    public static void MarkStructure()
    {
        Structure++;
        IsStale = true;
    }

    internal static void MarkDrawn() => IsStale = false;
}

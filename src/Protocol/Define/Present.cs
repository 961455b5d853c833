namespace Define;

/// <summary>The tabs of the present box, as the server numbers them.</summary>
public static class Present
{
    public enum TabType
    {
        All = 1,
        TimeBound = 2,
        NoTimeLimit = 3,
    }
}

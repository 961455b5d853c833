namespace Define;

/// <summary>How players sort and filter lists.</summary>
public static class SortFilter
{
    public enum Order
    {
        Ascending = 0,
        Descending = 1,
    }
}

namespace Util;

public static class Math
{
    /// <summary>One element, each as likely as the others.</summary>
    public static T GetExtractRandomObject<T>(IReadOnlyList<T>? list) => list switch
    {
        null => throw new ArgumentNullException(nameof(list), "ターゲットがnullです"),
        [] => throw new ArgumentException("要素が空です", nameof(list)),
        _ => list[Random.Shared.Next(list.Count)],
    };
}

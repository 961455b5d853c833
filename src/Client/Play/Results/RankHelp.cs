namespace Clubroom.Client.Play.Results;

/// <summary>Says beside a result what is missing: below rank B nothing new opens, and below A there is more to learn.</summary>
internal static class RankHelp
{
    /// <param name="isCleared">Now or at some time before.</param>
    public static string WordsFor(int score, int borderB, bool isCleared) => score < borderB && !isCleared ? $"あと{borderB - score:N0}点でクリア！" : "ランクを上げるコツは？";
}

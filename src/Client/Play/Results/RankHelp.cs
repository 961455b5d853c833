namespace Clubroom.Client.Play.Results;

/// <summary>Says beside a result what is missing: below rank B nothing new opens, and below A there is more to learn.</summary>
internal static class RankHelp
{
    public static string WordsFor(int score, int borderB) => score < borderB ? $"あと{borderB - score:N0}点でクリア！" : "ランクを上げるコツは？";
}

namespace Define;

/// <summary>The ranks and effects of concerts, as the server and the master tables number them.</summary>
public static class ConcertDefine
{
    public enum Rank
    {
        RankC = 1,
        RankB = 2,
        RankA = 3,
        RankS = 4,
    }

    public enum CutInType
    {
        Right = 1,
        Left = 2,
    }

    public enum LogType
    {
        Motivation = 0,
        BoostItem = 1,
    }

    public enum UnisonSkillEffectType
    {
        Small = 1,
        Middle = 2,
        Large = 3,
    }
}

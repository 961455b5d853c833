using static Define.Stage;

namespace Clubroom.Server.Players;

/// <summary>The chapters and stages that are open to a player, by their ids, and what has been reached there.</summary>
internal sealed class StageBook
{
    public Dictionary<int, OpenChapter> Chapters = [];
    public Dictionary<int, OpenStage> Practices = [], Concerts = [];

    /// <summary>The students who have joined the practices, by the ids of MstStageCharacters.</summary>
    public Dictionary<int, StageStudent> Students = [];

    /// <summary>The chapter whose stages were shown last.</summary>
    public int LastChapterId = 1;

    /// <summary>How many runs the player wants to start at once; 0 if that need not be remembered.</summary>
    public int PracticeRuns, ConcertRuns;

    public IEnumerable<Opened> All => [.. Practices.Values, .. Concerts.Values, .. Students.Values];

    /// <summary>The cakes that were earned in campaigns, by the campaigns' icons.</summary>
    public Rounds<Counter> Cakes = new();

    public bool HasNewStage => Practices.Values.Concat(Concerts.Values).Any(stage => stage.Runs == 0);
}

internal sealed class OpenChapter
{
    /// <summary>Percent.</summary>
    public int Progress;

    /// <summary>The fever gauge, which goes on from practice to practice, and the waves of a fever that are left.</summary>
    public int Fever, FeverWaves;
}

/// <summary>Something that opens once, and that the player is told of once.</summary>
internal abstract class Opened
{
    public bool IsAnnounced;
}

internal sealed class OpenStage : Opened
{
    public int Runs, BestScore;
    public ConcertRank BestRank;

    public PracticeState State => this switch
    {
        { BestRank: ConcertRank.S } => PracticeState.Complete,
        { BestRank: >= Releases.Cleared } => PracticeState.Clear,
        { Runs: > 0 } => PracticeState.Release,
        _ => PracticeState.New,
    };

    /// <summary>How many of the three goals are reached: cleared, rank A and rank S.</summary>
    public int Goals => Math.Max(0, BestRank - ConcertRank.C);

    /// <summary>Notes runs that all ended alike.</summary>
    public void Note(int runs, int score, ConcertRank rank)
    {
        Runs += runs;
        BestScore = Math.Max(BestScore, score);
        BestRank = (ConcertRank)Math.Max((int)BestRank, (int)rank);
    }
}

internal sealed class StageStudent : Opened
{
    /// <summary>One for each practice with her; mini talks wait for it.</summary>
    public int Proficiency;
}

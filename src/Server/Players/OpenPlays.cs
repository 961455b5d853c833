using Clubroom.Protocol.Api;

namespace Clubroom.Server.Players;

/// <summary>A practice that was paid for and worked out, and whose result has not been booked yet.</summary>
internal sealed class OpenPractice
{
    public PracticeData Data = new();

    /// <summary>When its event began, which may be over or come again by its result; no date for the main story.</summary>
    public DateTime EventStart;

    /// <summary>The formation as it was at the start.</summary>
    public CardFormation Formation = new();

    public int SupportPoint;

    /// <summary>What each run brings, the one that is watched first.</summary>
    public List<PracticeResultDetail> Runs = [];
}

/// <summary>A concert that was paid for and worked out, and whose result has not been booked yet.</summary>
internal sealed class OpenConcert
{
    public int ConcertId, Runs;
    public ConcertPlaymstConcertIdContents Play = new();

    /// <summary>The formation as it was at the start.</summary>
    public CardFormation Formation = new();
}

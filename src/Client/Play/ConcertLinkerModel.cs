namespace Clubroom.Client.Play;

/// <summary>What the concert scene is opened with.</summary>
public sealed class ConcertLinkerModel
{
    public int ConcertId;
    public ConcertPlaymstConcertIdContents ApiData = new();

    /// <summary>A concert that was broken off begins anew.</summary>
    public ConcertReplayContents ReplayApiData
    {
        set => ApiData = new()
        {
            Gender = value.Gender,
            TotalCardParam = value.TotalCardParam,
            UnisonSkills = value.UnisonSkills,
            ResultScore = value.ResultScore,
            CardSkills = value.CardSkills,
            SupportPoint = value.SupportPoint,
        };
    }
}

namespace Clubroom.Client.Screens.Events;

public sealed class RaidEventLinker : MainContentLinkerBase
{
    public int EventId;

    /// <summary>Opens the ranking where this player stands; none for the top.</summary>
    public ShowUserData? ShowUser;

    public EventTopContents? TopApiData;
    public EventRankingContents? RankingApiData;

    /// <summary>The list of prizes from which a card was looked at, to be opened again.</summary>
    public OpenPopupTypes OpenPopupType;

    /// <summary>The server says that the event is over.</summary>
    public bool IsEventFinish;

    public enum OpenPopupTypes
    {
        None = 0,
        PointPrize = 1,
        RankingPrize = 2,
    }

    public sealed class ShowUserData
    {
        public int Rank = 1;

        /// <summary>0 for nobody.</summary>
        public int UserId;
    }
}

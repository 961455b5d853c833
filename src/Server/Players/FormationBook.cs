using static Define.CardFormationDefine;
using static Define.Stage;

namespace Clubroom.Server.Players;

/// <summary>The formations that a player has put together for practices and for concerts.</summary>
internal sealed class FormationBook
{
    /// <summary>How many there are of each kind.</summary>
    public const int Formations = 5;

    public List<Formation> Practice = [], Concert = [];

    /// <summary>Which formation a preparation shows first.</summary>
    public FormationSetting PracticeSetting = FormationSetting.LastTime, ConcertSetting = FormationSetting.LastTime;

    /// <summary>The numbers of those used last, counted from 1.</summary>
    public int LastPractice = 1, LastConcert = 1;

    /// <summary>Makes all formations that there are, of the first cards that the player has got.</summary>
    public void Fill(IEnumerable<OwnedCard> cards)
    {
        int[] first = [.. cards.Take(FORMATION_NUM_MIN).Select(card => card.MstCardId)];
        Practice = [.. Enumerable.Range(1, Formations).Select(number => new Formation { Name = $"曲練チーム{number}", CardIds = [.. first] })];
        Concert = [.. Enumerable.Range(1, Formations).Select(number => new Formation { Name = $"合奏チーム{number}", CardIds = [.. first] })];
    }

    public List<Formation> Of(StageType type) => type is StageType.Concert ? Concert : Practice;
}

/// <summary>Five cards under a name.</summary>
internal sealed class Formation
{
    public string Name = "";
    public List<int> CardIds = [];
}

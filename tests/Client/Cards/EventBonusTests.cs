/*
 * Checks which of two consecutive events raises a card's value, with the test class itself serving
 * as the master tables. The server time chooses the event: a rhythm of 100 becomes 120 under the
 * first and 150 under the second.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Client.Tests.Cards;

public sealed class EventBonusTests : IMasterTables
{
    /// <summary>Two events promise something for the same card; what counts is the one that runs.</summary>
    [Theory]
    [InlineData("2026-04-10", 120)]
    [InlineData("2026-05-10", 150)]
    public void A_card_gets_the_bonus_of_the_event_that_runs(string today, int expected)
    {
        MasterUtil.Tables = this;
        Util.Date.SaveServerTime(DateTime.Parse(today));
        var card = new CardDetail { MstCardId = 7, SpecialEffectType = (int)Define.Card.SpecialEffectType.High, RhythmParam = 100 };
        Assert.Equal(expected, Util.Event.GetCardParameter(card).GetRhythmTotal(includeSp: true));
    }

    /// <summary>
    /// Any type but MstEvents gets the bonus rows, so asking for a third table would fail at the
    /// cast.
    /// </summary>
    public T[] GetTable<T>() where T : class => typeof(T) == typeof(MstEvents)
        ? (T[])(object)new[] { Event(1, "2026-04-01", "2026-05-01"), Event(2, "2026-05-01", "2026-06-01") }
        : (T[])(object)new[] { Bonus(1, 120), Bonus(2, 150) };

    private static MstEvents Event(int id, string start, string end) => new(id, "", 1, "", 0, start, start, end, 0, 0);

    private static MstSpecialEffectCards Bonus(int eventId, int rate) =>
        new(eventId, 7, (int)Define.Card.SpecialEffectType.High, 0, rate, rate, rate, rate, rate, 0, 0, 0, 0, 0);
}

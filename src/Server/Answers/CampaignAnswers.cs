/*
 * Answers the calls of campaigns outside the game: daily links, a token for a partner's page and
 * the conditions for early tickets. Only the links depend on the date; the tickets depend on what
 * the player has done.
 */
using System.Security.Cryptography;
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Campaign;

namespace Clubroom.Server.Answers;

/// <summary>Campaigns that go on outside of the game: a page to visit each day, a partner's page, and tickets ahead of the sale.</summary>
internal sealed class CampaignAnswers : AnswerFamily
{
    private const string Site = "https://clubroom.example";
    private const int Days = 7;
    private const int WantedRank = 10;
    private const int WantedDays = 7;

    public CampaignAnswers()
    {
        // Links count from 0 inside but from 1 in the address. On day 2, links 0 and 1 are over,
        // link 2 ("days/3") is active and 3 to 6 are still to come.
        On(new InstantWincampaignIdGet(), call => new()
        {
            LinkList = [.. Enumerable.Range(0, Days).Select(day => new TwitterInstantWinLinkData
            {
                CampaignUrl = $"{Site}/days/{day + 1}",
                State = (int)StateOf(day, DayOf(call)),
            })],
        });
        // 32 hex digits hold 128 random bits.
        On(new RoootCreateTokenGet(), _ => new() { AssociateToken = RandomNumberGenerator.GetHexString(32, lowercase: true) });
        On(new AdvanceTicketGet(), Tickets);
    }

    private static InstantWinLinkState StateOf(int day, int today) =>
        day < today ? InstantWinLinkState.End : day == today ? InstantWinLinkState.Active : InstantWinLinkState.Schedule;

    /// <summary>How many days of the campaign have passed.</summary>
    private static int DayOf(Call call)
    {
        var campaign = Call.Row<MstTwitterCampaigns>(call.Id());
        // Compares club days, not elapsed hours. The first day gives 0, earlier ones a negative
        // number, so every link is scheduled; from 7 on, all have ended.
        return ClubTime.DayOf(call.Now).DayNumber - ClubTime.DayOf(Period.Of(campaign.startAt, campaign.endAt).Start).DayNumber;
    }

    private static AdvanceTicketContents Tickets(Call call)
    {
        // One concert is enough, so the deed's mere presence decides.
        AdvanceTicketRequestConditions[] conditions =
        [
            new() { Description = $"先生のランクが{WantedRank}以上", IsClear = PlayerRank.At(call.Player.Exp).Level >= WantedRank },
            new() { Description = $"{WantedDays}日以上ログイン", IsClear = call.Player.LoginBonuses.Days >= WantedDays },
            new() { Description = "合奏に1回以上参加", IsClear = call.Player.Deeds.ContainsKey(Deed.PlayConcert) },
        ];
        return new()
        {
            RequestConditions = conditions,
            CanRequest = conditions.All(condition => condition.IsClear),
            OpenUrl = $"{Site}/tickets",
            OfficialUrl = Site,
        };
    }
}

/*
 * Lists the presents waiting for a player, takes out one or a whole tab, and shows the history.
 * Both ways of taking choose from player.Waiting and leave it to player.Take whether a present can
 * be received. The answers part received from refused items and list the box anew afterwards.
 */
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using static Define.Present;

namespace Clubroom.Server.Answers;

/// <summary>The present box: what is in it, taking things out, and what has been taken.</summary>
internal sealed class PresentAnswers : AnswerFamily
{
    public PresentAnswers()
    {
        On(new PresentsGet(), call => new() { Presents = List(call) });
        On(new PresentspresentIdReceivePost(), TakeOne);
        On(new PresentsReceivePost(), (call, choice) => TakeTab(call, (TabType)choice.PresentTabType));
        On(new PresentsHistoriesGet(), call => new()
        {
            Histories = [.. call.Player.Box.History.Select(present => new PresentHistoryData
            {
                Item = present.Item,
                Description = present.Description,
                GetTimeText = ApiJson.Date(present.SentAt),
                ReceiveTimeText = ApiJson.Date(present.ReceivedAt),
            })],
        });
    }

    /// <summary>
    /// An ExpiresAt without a value means no time limit and gives 0 seconds. Otherwise the cast
    /// drops fractions: 90.7 seconds left become 90.
    /// </summary>
    private static PresentData[] List(Call call) => Array.ConvertAll(call.Player.Waiting(call.Now), present => new PresentData
    {
        Id = present.Id,
        Item = present.Item,
        Description = present.Description,
        GetTimeText = ApiJson.Date(present.SentAt),
        LimitFlag = present.ExpiresAt != default,
        LimitSeconds = present.ExpiresAt == default ? 0 : (int)(present.ExpiresAt - call.Now).TotalSeconds,
    });

    private static PresentspresentIdReceiveContents TakeOne(Call call)
    {
        // An id that isn't among the waiting presents gets the same refusal, whatever the reason
        // for its absence.
        var present = Array.Find(call.Player.Waiting(call.Now), present => present.Id == call.Id())
            ?? throw Expired();
        var isTaken = call.Player.Take(present, call.Now);
        return new()
        {
            ReceivePresent = isTaken ? present.Item : new(),
            NotReceivePresent = isTaken ? new() : present.Item,
            Presents = List(call),
        };
    }

    private static Refusal Expired() => new(RvbExceptionCode.PRESENT_EXPIRED_CODE, "受け取り期限がすぎています");

    private static PresentsReceiveContents TakeTab(Call call, TabType tab)
    {
        // The time-bound tab takes presents with an expiry; a tab that is neither that nor All
        // takes those without.
        var chosen = call.Player.Waiting(call.Now)
            .Where(present => tab is TabType.All || (tab is TabType.TimeBound) == (present.ExpiresAt != default))
            .ToArray();
        if (chosen.Length == 0)
            throw Expired();
        // ToLookup runs at once and calls Take a single time per present, so the box is up to date
        // when List reads it. A result that didn't occur gives an empty group.
        var taken = chosen.ToLookup(present => call.Player.Take(present, call.Now), present => present.Item);
        return new()
        {
            ReceivePresents = [.. taken[true]],
            NotReceivePresents = [.. taken[false]],
            Presents = List(call),
        };
    }
}

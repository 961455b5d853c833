using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;

namespace Clubroom.Server.Answers;

/// <summary>How many notes the player has. Nothing is sold here for money, so no payment is ever left unfinished.</summary>
internal sealed class NotesAnswers : AnswerFamily
{
    /// <summary>Tells the payment that there is nothing to recover.</summary>
    private const int NothingNext = 4;

    public NotesAnswers()
    {
        On(new ZkCommonGet(), call => new()
        {
            PaidVirtualMoneyNum = $"{call.Player.PaidNotes}",
            FreeVirtualMoneyNum = $"{call.Player.FreeNotes}",
            Recovery = new() { Next = NothingNext, Message = TakeNews(call.Desk) },
        });
        On(new NotesInfoGet(), call => new() { PaidVirtualMoneyNum = call.Player.PaidNotes, FreeVirtualMoneyNum = call.Player.FreeNotes });
        On(new NotesHistoryGet(), call => new() { PaidVirtualMoneyNum = call.Player.PaidNotes, FreeVirtualMoneyNum = call.Player.FreeNotes });
    }

    private static int[] TakeNews(CallDesk desk)
    {
        var news = desk.LateNews;
        desk.LateNews = [];
        return news;
    }
}

using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Answers;
using Clubroom.Server.Players;
using static Define.Support;
using static Define.TutorialDefine;

namespace Clubroom.Server.Calls;

/// <summary>A call under way, as the rules see it that answer it.</summary>
/// <param name="player">Who calls; nobody when a stranger does.</param>
/// <param name="path">What stands in the path for its placeholders.</param>
/// <param name="session">The session it belongs to; none for a stranger's, and for those that the server makes itself.</param>
internal sealed class Call(CallDesk desk, Player? player, string[] path, Session? session = null)
{
    public CallDesk Desk => desk;

    public Session Session => session ?? throw new InvalidOperationException("This call belongs to no session.");

    public Player Player => player ?? throw new InvalidOperationException("Nobody has logged in for this call.");

    /// <summary>The time at the club, the same throughout the call.</summary>
    public DateTime Now { get; } = desk.Now;

    /// <summary>The session that begins with this call's answer.</summary>
    public Session? NewSession { get; private set; }

    /// <summary>The number that stands in the path for a placeholder.</summary>
    public int Id(int place = 0) => int.TryParse(path[place], out var id) ? id : throw Refusal.Unreadable($"'{path[place]}' is no number.");

    /// <summary>The other player whom the path names; who doesn't exist is refused.</summary>
    public Person Person() => desk.People.Find(Id()) ?? throw new Refusal(RvbExceptionCode.TARGET_USER_NOT_EXIST_CODE, "ユーザーが見つかりません");

    /// <summary>The row that a call names; what doesn't exist is refused.</summary>
    public static T Row<T>(int id) where T : class =>
        MasterUtil.Find<T>(id) ?? throw new Refusal(RvbExceptionCode.ApiException, "そのようなものはありません");

    /// <summary>All cards of the player, as the client knows them.</summary>
    public CardDetail[] Cards() => Player.Describe(Player.Cards, Now);

    /// <summary>Greets the player of a device, whom this may be the first time to see.</summary>
    /// <exception cref="Refusal">The identity has ended: the player has gone on with another one, or is deleted.</exception>
    public Player LogIn(string identity)
    {
        var device = Credentials.Digest(identity);
        if (desk.Players.FindByEnded(device) is { } former)
        {
            throw former.Credentials.IsDeleted
                ? Refusal.Final(RvbExceptionCode.ACCOUNT_DELETE_CODE, "このデータはもうありません")
                : Refusal.Final(RvbExceptionCode.ACCOUNT_MOVED_CODE, "このデータは別の端末に移りました");
        }
        var visitor = desk.Players.FindByDevice(device) ?? Welcome(desk.Players.Add(device));
        if (visitor.Device != device)
        {
            visitor.MoveTo(device);
            desk.Players.Secure(visitor);
        }
        visitor.NoticeAbsence(Now);
        (visitor.LastLoginAt, visitor.LatestLoginAt) = (Now, ClubTime.Later(Now, visitor.LatestLoginAt));
        visitor.OpenWhatIsDue(Now);
        NewSession = desk.Sessions.Open(visitor.Id, device);
        return visitor;
    }

    private Player Welcome(Player newcomer)
    {
        var conditions = desk.Conditions;
        Seeds.Fill(newcomer, desk.Newcomers, Now);
        if (newcomer.IsTutorial && conditions.FirstStep > 0)
        {
            newcomer.OpenWhatIsDue(Now);
            TutorialRoad.Lead(newcomer, (TutorialProgressType)conditions.FirstStep, request => desk.Perform(request, newcomer));
        }
        if (!newcomer.IsTutorial)
            TitleAnswers.Agree(newcomer, desk.Content, TermsServiceType.TermsAndPrivacyPolicy);
        if (conditions.FirstPresent is { } present)
            newcomer.Send(present, "ようこそ", Now);
        if (conditions.FirstNewChapter is > 0 and var chapter)
        {
            newcomer.Milestones = new() { HasReadEverything = true, NewChapterId = chapter, Achievements = ["every_story"] };
            foreach (var story in newcomer.Stories.Stories.Where(story => !story.IsRead))
                story.IsAnnounced = false;
        }
        newcomer.Toasts.Clear();
        if (conditions.FirstParts is { } parts)
            PlayerParts.Set(newcomer, parts);
        return newcomer;
    }
}

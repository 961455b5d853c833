/*
 * Serves the notices, the help pages and the support form, and writes the client's error reports
 * to the log. The notice requests share Home.NoticesReadAt: opening the notices sets it to now,
 * while reading a single one moves it forward to that notice's time. HelpTopics groups the
 * tutorial images by scene for both the list of topics and the pages of one, so an id from the
 * list finds its pages.
 */
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using MasterModel;

namespace Clubroom.Server.Answers;

/// <summary>The club's notices, the help pages that explain a screen once, and what support asks for.</summary>
internal sealed class NoticeAnswers : AnswerFamily
{
    private const int BeginnerDays = 30, LongestReport = 500;

    public NoticeAnswers()
    {
        On(new NoticeOpenPost(), Open);
        On(new InfoGet(), call => { call.Player.Home.NoticesReadAt = call.Now; });
        On(new InfoListGet(), ShowLatest);
        On(new InfoDetailidGet(), call =>
        {
            // The search goes through the notices listed for this call, so an id outside that list
            // is refused.
            var notice = Array.Find(Notices.List(call), notice => notice.Id == call.Id()) ?? throw new Refusal(RvbExceptionCode.ApiException, "そのお知らせはありません");
            // The mark moves forward and not back: if it stands at noon, a notice from 9:00 leaves
            // it there and one from 15:00 moves it to 15:00.
            if (notice.Since > call.Player.Home.NoticesReadAt)
                call.Player.Home.NoticesReadAt = notice.Since;
        });
        // The scene's id serves as the topic's id. Grouping keeps the order of the pages, so the
        // title is that of the page with the lowest orderNo. Priorities count from 1 in the order
        // of the scenes.
        On(new HelpGet(), _ => new() { result = [.. HelpTopics().Select((topic, i) => new HelpResult { help_id = topic.Key, title = topic.First().title!, priority = i + 1 })] });
        On(new HelpListidGet(), ShowHelp);
        On(new HelpPopupShowHelpPopupPost(), (call, shown) =>
        {
            // Help for events is remembered apart from general help, which comes with event id 0.
            var seen = shown.EventId == 0 ? call.Player.SeenHelp : call.Player.SeenEventHelp;
            // Except drops the ids already seen and repeats within the request, so nothing is
            // added twice. It reads the whole list before giving out its first id, which is why
            // adding to that same list works.
            seen.AddRange(shown.MstId.Except(seen));
        });
        On(new SupportAutoInputIdsGet(), DescribeForSupport);
        // What the client posts isn't used; the answer is the same as for the plain request.
        On(new SupportAutoInputIdsPost(), (call, _) => DescribeForSupport(call));
        // The text comes from the client, so it is cut to its first 500 characters, and control
        // characters become spaces to keep line breaks out of the log entry.
        On(new ErrorIndexGet(), (call, report) =>
            Log.Warning($"The game of player {call.Player.Id} reports: {string.Concat(report.message.Take(LongestReport).Select(c => char.IsControl(c) ? ' ' : c))}"));
    }

    private static NoticeOpenContents Open(Call call)
    {
        // Opening the notices counts as having read them. The three platforms get the same time of
        // the latest notice, and a player is a beginner until exactly 30 days after being created.
        call.Player.Home.NoticesReadAt = call.Now;
        var latest = (int)ClubTime.ToUnixSeconds(Notices.LatestAt(call));
        return new()
        {
            IsBeginner = call.Now < call.Player.CreatedAt.AddDays(BeginnerDays),
            PcOpenNoticeTime = latest,
            IosOpenNoticeTime = latest,
            AndOpenNoticeTime = latest,
        };
    }

    /// <summary>The list has room for one notice.</summary>
    private static InfoListContents ShowLatest(Call call) => Notices.List(call).MaxBy(notice => notice.Since) is { } latest
        ? new() { id = latest.Id, title = latest.Title, body = latest.Body, start_at = ApiJson.Date(latest.Since) }
        : new();

    /// <summary>The help pages, by the screens that they explain.</summary>
    private static IEnumerable<IGrouping<int, MstTutorialImages>> HelpTopics() =>
        MasterUtil.GetTable<MstTutorialImages>().OrderBy(page => page.orderNo).GroupBy(page => page.sceneId).OrderBy(topic => topic.Key);

    private static HelpListidContents ShowHelp(Call call)
    {
        // A scene without tutorial images has no topic, so its id is refused. The pages of a topic
        // are sent in the order of their orderNo.
        var topic = HelpTopics().FirstOrDefault(topic => topic.Key == call.Id()) ?? throw new Refusal(RvbExceptionCode.ApiException, "そのヘルプはありません");
        return new()
        {
            result = [.. topic.Select(page => new HelpListidResult { help_detail_id = page.id, help_id = topic.Key, help_no = page.orderNo, title = page.title!, description = page.text! })],
        };
    }

    /// <summary>Who asks, and what the fields of the form are called.</summary>
    private static SupportAutoInputIdsContents DescribeForSupport(Call call) => new()
    {
        UserId = call.Player.Id,
        Nickname = call.Player.Name,
        AutoInputParam = new()
        {
            ParamUserId = "user_id",
            ParamAppVersion = "app_version",
            ParamDevice = "device",
            ParamOS = "os",
            ParamNickname = "nickname",
            ParamRestoredUserName = "restored_user_name",
            ParamProfileBirthDay = "profile_birthday",
            ParamLastLoginDate = "last_login_date",
            ParamPaymentBirthDay = "payment_birthday",
            ParamNotesPurchasedDate = "notes_purchased_date",
            ParamUsedSerialCode = "used_serial_code",
            ParamLastGetCard = "last_get_card",
        },
    };
}

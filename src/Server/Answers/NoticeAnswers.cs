using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;

namespace Clubroom.Server.Answers;

/// <summary>The club's notices, the help pages that explain a screen once, and what support asks for.</summary>
internal sealed class NoticeAnswers : AnswerFamily
{
    private const int BeginnerDays = 30;

    public NoticeAnswers()
    {
        On(new NoticeOpenPost(), Open);
        On(new HelpPopupShowHelpPopupPost(), (call, shown) =>
        {
            var seen = shown.EventId == 0 ? call.Player.SeenHelp : call.Player.SeenEventHelp;
            seen.AddRange(shown.MstId.Except(seen));
        });
        On(new SupportAutoInputIdsGet(), DescribeForSupport);
        On(new SupportAutoInputIdsPost(), (call, _) => DescribeForSupport(call));
    }

    private static NoticeOpenContents Open(Call call)
    {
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

using System.Globalization;
using System.Net;
using System.Text;
using System.Text.RegularExpressions;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using static Define.Event;

namespace Clubroom.Server.Answers;

/// <summary>The page of notices, whose entries carry the time at which they were published. The events of the day come first.</summary>
internal static partial class Notices
{
    private const string Page = "html/View/information.html", Beginning = "<body>\n";

    /// <summary>The page as it is at a time; none for another address.</summary>
    public static Stream? Open(string path, IContentPack content, DateTime now)
    {
        if (path != Page)
            return null;
        MasterUtil.Tables = content.TablesOn(ClubTime.DayOf(now));
        return new MemoryStream(Encoding.UTF8.GetBytes(Read(content, now)));
    }

    /// <summary>When the newest notice was published that players may read by now; no date without one.</summary>
    public static DateTime LatestAt(Call call) => List(call).Select(notice => notice.Since).DefaultIfEmpty().Max();

    /// <summary>The notices that players may read by now, numbered from the last one on the page up, for new ones come on top.</summary>
    public static Notice[] List(Call call)
    {
        var articles = Article().Matches(Read(call.Desk.Content, call.Now));
        return [.. articles.Select((article, i) => new Notice(articles.Count - i, WebUtility.HtmlDecode(article.Groups["title"].Value), article.Groups["body"].Value.Trim()))
            .Where(notice => notice.Since <= call.Now)];
    }

    private static string Read(IContentPack content, DateTime now) =>
        content.ReadPage(Page).ReplaceLineEndings("\n").Replace(Beginning, $"{Beginning}{string.Concat(EventCalendar.At(now).Where(turn => turn.State is not EventState.End).Select(Tell))}");

    private static string Tell(EventTurn turn)
    {
        var (since, title) = turn.IsOpen ? (turn.Period.Start, "開催中！") : (Period.Of(turn.Mst.preStartAt, null).Start, "がはじまります");
        return $"""
            <article>
            <h2>イベント「{WebUtility.HtmlEncode(turn.Mst.name)}」{title}</h2>
            <p><time datetime="{since:yyyy-MM-dd HH:mm:ss}">{since:yyyy年M月d日}</time></p>
            <p>{WebUtility.HtmlEncode(turn.Mst.summary ?? "").ReplaceLineEndings("<br>")}</p>
            <p>開催期間：{turn.Period.Start:M月d日}から{turn.Period.LastDay:M月d日}まで</p>
            </article>

            """;
    }

    [GeneratedRegex("""<time datetime="([^"]+)">""")]
    private static partial Regex Time();

    [GeneratedRegex("<article>\\s*<h2>(?<title>.*?)</h2>(?<body>.*?)</article>", RegexOptions.Singleline)]
    private static partial Regex Article();

    /// <summary>One entry of the page.</summary>
    /// <param name="Body">What stands below the title, as HTML.</param>
    public sealed record Notice(int Id, string Title, string Body)
    {
        /// <summary>No date for what was always there.</summary>
        public DateTime Since { get; } = Time().Match(Body) is { Success: true } time ? DateTime.Parse(time.Groups[1].Value, CultureInfo.InvariantCulture) : default;
    }
}

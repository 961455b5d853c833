using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Story;

namespace Clubroom.Server.Answers;

/// <summary>The album of the main story, to which certain stories add a page.</summary>
internal sealed class AlbumAnswers : AnswerFamily
{
    /// <summary>The main stories that bring the pages; the first page is always there.</summary>
    private static readonly int[] Stories = [1, 7, 10, 12, 14, 17];

    public AlbumAnswers()
    {
        On(new MainStoryAlbumGet(), Show);
        On(new MainStoryAlbumSaveShowPagePost(), (call, turned) => { call.Player.Stories.AlbumSpread = turned.ShowLastPageNum; });
    }

    /// <summary>Tells of new pages once.</summary>
    /// <returns>The chapter of the newest page; 0 if there is none.</returns>
    public static int AnnouncePage(Player player)
    {
        var pages = PagesOf(player);
        if (pages <= Math.Max(1, player.Stories.AnnouncedPages))
            return 0;
        player.Stories.AnnouncedPages = pages;
        return MasterUtil.Get<MstMainStories>(Stories[pages - 1]).mstChapterId;
    }

    private static int PagesOf(Player player) => 1 + Stories.Skip(1).TakeWhile(story => player.Stories.HasRead(StoryType.Main, story)).Count();

    private static MainStoryAlbumContents Show(Call call)
    {
        var shelf = call.Player.Stories;
        var spreads = Enumerable.Range(1, PagesOf(call.Player)).Chunk(2).ToArray();
        return new()
        {
            IsFirstOpen = shelf.AlbumSpread == 0,
            ShowPageNum = Math.Clamp(shelf.AlbumSpread, 1, spreads.Length),
            MaxPageNum = spreads.Length,
            SpreadPageList = [.. spreads.Select(pages => new SpreadPageList
            {
                LeftAlbumPage = Page(pages[0]),
                RightAlbumPage = pages.Length > 1 ? Page(pages[1]) : new(),
            })],
        };
    }

    private static StoryAlbumPage Page(int id) => new() { PageId = id, PageTitle = MasterUtil.Find<MstAlbums>(id)?.title ?? "" };
}

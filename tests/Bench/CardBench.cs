/*
 * Opens the card screen and, for twelve cards in turn, times the way from a tap on the thumbnail
 * to the visible popup. Closing the popup and moving on to the next card happen after the clock
 * was read, so they don't count.
 */
using System.Diagnostics;
using Clubroom.Server;
using Clubroom.Walks;
using RvAppBase;

namespace Clubroom.Bench;

/// <summary>Looks at one card after the other: from the tap to its popup.</summary>
internal static class CardBench
{
    private const int Looks = 12;

    public static void Run() => Visit.Open(SceneDefine.ContentId.CardEnhance, PlayerSeed.Plenty, () =>
    {
        Visit.Tap(" (_ClonePanel_0).ThumRoot");
        Visit.Until(() => Sight.Sees("LevelUpContents.MaxButton"));

        var times = new List<double>();
        for (var i = 0; i < Looks; i++)
        {
            var clock = Stopwatch.StartNew();
            Visit.Tap("CardThumbnail.ThumRoot");
            Visit.Until(() => Sight.Sees("CardDetailPopup.CloseButton"), andFree: false);
            times.Add(clock.Elapsed.TotalSeconds);
            Visit.Tap("CardDetailPopup.CloseButton");
            Visit.Until(() => !Sight.Sees("CardDetailPopup.CloseButton"));
            Visit.Tap("ButtonAllowTriangleRight");
        }
        Report.Add("from a tap on a card to its popup, the first time", times[0], "s", 0.3);
        // Sorting loses the order, so the first look must be reported before it. Index 6 of 12 is
        // the upper of the two middle times.
        times.Sort();
        Report.Add("  and usually", times[Looks / 2], "s", 0.3);
    });
}

using System.Globalization;
using Clubroom.Client.Screens.Gacha;
using Clubroom.Desktop;
using Clubroom.Protocol.Api;

namespace Clubroom.Walks;

/// <summary>
/// Has the server make trouble, or decide what new players begin with.
/// <code>
/// server maintenance TITLE MESSAGE
/// server refuses CODE MESSAGE   warns: the same, left to the screen that asks
/// server loses PATH             files that begin so can't be had
/// server mumbles COUNT          as many answers don't arrive
/// server forgets                everybody has to log in again
/// server moves PLAYER           who goes on with another device, while this one still runs
/// server leaves                 it can't be reached any more
/// server answers                all is well again
/// server draws NUMBER           chance takes the course of this number from here
/// server campaign ID            a campaign outside of the game, shown at home
/// server recovers NUMBERS       what was completed late, as the home tells it
///
/// server begins STEP            how far new players have come in the tutorial
/// server has PARTS              what else they have, as stored: "'FreeNotes':7,'Items':[{'ItemType':12,'ItemId':1,'ItemNum':50}],'Deeds':{'LogIn':4}",
///                               or in the middle of an event "'Events':[{'EventId':2,'Start':'2026-04-13 05:00:00','Points':100000}]"
/// server sends TYPE ID COUNT    a present that waits for them
/// server opens CHAPTER          a new chapter, after they have read everything before
/// </code>
/// </summary>
public sealed partial class WalkRun
{
    private static void CommandServer(Step step)
    {
        var server = Game.Server!;
        var conditions = server.Conditions;
        (server.Maintenance, conditions.Fault, conditions.LostFiles) = (null, null, null);
        switch (step[0])
        {
            case "maintenance":
                server.Maintenance = new(DateTime.MinValue, new(2030, 4, 1, 15, 0, 0), step[1], step[2]);
                break;
            case "refuses" or "warns":
                conditions.Fault = new() { status = ApiStatus.Error, severity = step[0] is "warns" ? "WARNING" : "ERROR", code = ulong.Parse(step[1], CultureInfo.InvariantCulture), message = step[2] };
                break;
            case "loses":
                conditions.LostFiles = step[1];
                break;
            case "answers":
                break;
            case "mumbles":
                conditions.LostAnswers = int.Parse(step[1], CultureInfo.InvariantCulture);
                break;
            case "forgets":
                server.EndSessions();
                break;
            case "moves":
                server.MoveAway(int.Parse(step[1], CultureInfo.InvariantCulture));
                break;
            case "leaves":
                server.DisposeAsync().AsTask().Wait();
                break;
            case "campaign":
                conditions.ExternalCampaignId = int.Parse(step[1], CultureInfo.InvariantCulture);
                break;
            case "sends":
                conditions.FirstPresent = Item.Create(int.Parse(step[2], CultureInfo.InvariantCulture), int.Parse(step[1], CultureInfo.InvariantCulture), int.Parse(step[3], CultureInfo.InvariantCulture));
                break;
            case "has":
                conditions.FirstParts = $"{{{step[1].Replace('\'', '"')}}}";
                break;
            case "recovers":
                conditions.LateNews = [.. step.Words[1..].Select(number => int.Parse(number, CultureInfo.InvariantCulture))];
                break;
            case "opens":
                conditions.FirstNewChapter = int.Parse(step[1], CultureInfo.InvariantCulture);
                break;
            case "draws":
                SetLuck(int.Parse(step[1], CultureInfo.InvariantCulture));
                break;
            case "begins":
                conditions.FirstStep = int.Parse(step[1], CultureInfo.InvariantCulture);
                break;
            default:
                throw new WalkException($"The server can't do '{step[0]}'.");
        }
    }

    private static void SetLuck(int seed) => (Game.Server!.Conditions.Chance, GachaMotionSimulator.Chance) = (new(seed), new(seed));
}

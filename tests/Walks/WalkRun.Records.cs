using System.Globalization;
using System.Text.Json.Nodes;
using Clubroom.Client.Platform;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Kpi;
using MasterModel;
using RvAppBase;

namespace Clubroom.Walks;

// Listens to what the game tells those who study how it is played.
public sealed partial class WalkRun
{
    private readonly List<string> _sent = [];

    /// <summary>How many of each thing the game has reported as won or spent since the last tally.</summary>
    private readonly Dictionary<string, int> _reported = [];

    private Dictionary<string, int>? _owned;

    private void HearRecords()
    {
        FirebaseManager.EventSent += (name, fields) =>
        {
            Keep(name, fields.Select(field => $"{field.Key}={field.Value}"));
            if (name == "item_update")
                Count(_reported, fields.ToDictionary().GetValueOrDefault);
        };
        AnalyticsManager.EventSent += (name, fields) => Keep(name, fields.Select(field => $"{field.Key}={field.Value}"));

        void Keep(string name, IEnumerable<string> fields)
        {
            var record = string.Join(' ', fields.Prepend(name));
            _sent.Add(record);
            if (isTalkative)
                Console.WriteLine($"{GameClock.RealTime:0.00} Record {record}");
        }
    }

    /// <summary>"sent RECORD FIELD=VALUE ...": a record that has come after those that earlier steps have found.</summary>
    private void ExpectSent(Step step)
    {
        int Find() => _sent.FindIndex(record => step.Words.All(record.Split(' ').Contains));
        Until(() => Find() >= 0, () => $"The analytics have got:\n{string.Join('\n', _sent)}");
        _sent.RemoveRange(0, Find() + 1);
    }

    /// <summary>"tally": since the last such step, the player's things have changed by just what was reported.</summary>
    private void Tally()
    {
        Until(() => Client.Net.ApiConnection.GetOpenCount == 0, () => "The server doesn't answer.");
        var owned = CountHoldings();
        if (_owned is { } before)
        {
            var wrong = owned.Keys.Union(before.Keys).Union(_reported.Keys)
                .Select(thing => (Thing: thing, Change: owned.GetValueOrDefault(thing) - before.GetValueOrDefault(thing), Told: _reported.GetValueOrDefault(thing)))
                .Where(entry => entry.Change != entry.Told).ToArray();
            if (wrong.Length > 0)
                throw new WalkException(string.Join('\n', wrong.Select(entry => $"Of {entry.Thing} the player has {entry.Change:+0;-0;0}, the analytics were told {entry.Told:+0;-0;0}.")));
        }
        _owned = owned;
        _reported.Clear();
    }

    /// <summary>What the server has stored of the only player, as the analytics name it.</summary>
    private Dictionary<string, int> CountHoldings()
    {
        var file = Directory.GetFiles(Path.Combine(_data, "server", "players"), "*.json").Single(path => !path.EndsWith(".box.json", StringComparison.Ordinal));
        var player = JsonNode.Parse(SealedFile.Open(File.ReadAllBytes(file)))!;
        var things = player["Items"]!.AsArray().Select(item => Item.Create((int)item!["ItemId"]!, (int)item["ItemType"]!, (int)item["ItemNum"]!))
            .Concat(player["Titles"]!["Owned"]!.AsArray().Select(owned => TitleOf(owned!["Title"]!)))
            .Append(Item.Create(1, (int)ItemType.FreeMoney, (int)player["FreeNotes"]!))
            .Append(Item.Create(1, (int)ItemType.PaidMoney, player["NotePurchases"]!.AsArray().Sum(purchase => (int)purchase!["Left"]!)));
        var owned = new Dictionary<string, int>();
        foreach (var thing in things)
        {
            var record = new ItemUpdate(thing, isConsume: false);
            Count(owned, field => record.GetType().GetField(field)!.GetValue(record));
        }
        return owned;
    }

    private static Item TitleOf(JsonNode title)
    {
        var (id, owner) = ((int)title["Id"]!, (int)title["Owner"]!);
        return Item.Create(owner == 0 ? id : Util.UserAchieve.IdOf(id, owner), (int)title["Kind"]!, 1);
    }

    /// <param name="field">Gives the fields of an "item_update".</param>
    private static void Count(Dictionary<string, int> things, Func<string, object?> field)
    {
        var thing = $"{field("item_type")}:{field("item_id1")}:{field("item_id2")}";
        things[thing] = things.GetValueOrDefault(thing) + Convert.ToInt32(field("change_num"), CultureInfo.InvariantCulture);
    }
}

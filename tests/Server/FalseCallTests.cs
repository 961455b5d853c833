/*
 * Sends the server calls that make no sense and checks that it neither falls over nor gives
 * anything away. One test fills nearly every known request with random values from Any and Make,
 * and IsSound then judges the stored player. Another sends text that cannot be read and watches
 * the log for exceptions. The last one sends well-formed calls that the player has no right to and
 * compares the stored wealth before and after each. State is judged by Stored(), not by what an
 * answer claims.
 */
using System.Reflection;
using System.Text;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;

namespace Clubroom.Server.Tests;

/// <summary>Calls that no screen would send.</summary>
public sealed class FalseCallTests : GameTests
{
    /// <summary>
    /// Small numbers that may hit real ids, numbers that hit nothing, and both ends of int, where a
    /// sum or a change of sign overflows.
    /// </summary>
    private static readonly int[] Numbers = [-1, 0, 1, 2, 5, 101, 999_999, int.MinValue, int.MaxValue];

    /// <summary>What a rule refuses is a warning; an error is a rule that fell over.</summary>
    [Fact]
    public async Task Whatever_a_call_says_the_server_keeps_its_feet()
    {
        // The fixed seed gives the same random numbers on every run, so a failure can be repeated.
        // All calls go to one player, so later ones meet whatever the earlier ones changed.
        var (client, random, broken) = (await Come(PlayerSeed.Plenty), new Random(7), new SortedDictionary<string, string>());
        // Each round draws new arguments for the same requests.
        for (var round = 0; round < 4; round++)
        {
            // The check on the name also leaves out the calls for login bonuses; the test of
            // unearned gains below sends those.
            foreach (var type in Endpoint.All.Keys.Where(type => type != typeof(AssetInfoGet) && !type.Name.Contains("Login") && !type.Name.Contains("AccountDelete")))
            {
                // Path and Body differ from request to request, so the matching method is looked
                // up only at run time.
                dynamic request = Activator.CreateInstance(type)!;
                request = request.Path(Any(random), Any(random), Any(random));
                // A request without a Body method of one parameter is sent with its path alone.
                // The cast to object keeps the reflection call itself from being bound
                // dynamically.
                if (type.GetMethods().FirstOrDefault(method => method.Name == "Body" && method.GetParameters() is [_]) is { } body)
                    request = body.Invoke((object)request, new[] { Make(body.GetParameters()[0].ParameterType, random) })!;
                var answer = Encoding.UTF8.GetString(await client.Ask((RequestParameterBase)request));
                // The first failure of each request is kept, from its message on and for at most
                // 700 characters. The smaller number keeps the cut inside a short answer: with 600
                // characters left, 600 are taken.
                if (answer.Contains("\"severity\":\"ERROR\""))
                    broken.TryAdd(type.Name, answer[answer.IndexOf("\"message\"", StringComparison.Ordinal)..][..Math.Min(700, answer.Length - answer.IndexOf("\"message\"", StringComparison.Ordinal))]);
            }
        }
        // Failures are gathered and told together, so one run names every request that broke.
        Assert.True(broken.Count == 0, string.Join('\n', broken.Select(call => $"{call.Key}: {call.Value}")));
        Assert.True(IsSound(Stored()));
    }

    /// <summary>
    /// An unknown path, a path that ends in a word, an object as an id, a list that breaks off, and
    /// a null among numbers.
    /// </summary>
    [Theory]
    [InlineData("GET", "no/such/call", "")]
    [InlineData("GET", "student_notebook/koharu", "")]
    [InlineData("POST", "mission/receive_reward", "{\"MissionId\":{}}")]
    [InlineData("POST", "mission/receive_reward", "[1")]
    [InlineData("POST", "deck/change", "{\"MstCardIds\":[101,null]}")]
    public async Task What_cannot_be_read_is_refused_without_a_trace(string method, string path, string body)
    {
        var client = await Come(PlayerSeed.Plenty);
        var failures = new List<string>();
        // Only log entries that carry an exception count as failures; a plain warning about the
        // refusal is allowed.
        void Listen(LogLevel level, string text, Exception? error) => failures.AddRange(error is null ? [] : [text]);
        Log.Written += Listen;
        var answer = await client.Send(method, path, body);
        // The listener has to go again, or it would go on collecting what is logged after this
        // call.
        Log.Written -= Listen;
        // A missing debug part and an empty trace are treated alike: the client must get no stack
        // trace.
        Assert.Equal((ApiStatus.Error, RvbExceptionCode.ApiException, ""), (answer.status, answer.errors!.code, answer.errors.debug?.trace ?? ""));
        Assert.Empty(failures);
    }

    /// <summary>Real calls at the wrong time, again, or with numbers that nobody has: they neither give nor take.</summary>
    [Fact]
    public async Task Nobody_comes_by_what_they_have_not_earned()
    {
        var client = await Come(PlayerSeed.Plenty, player => player.Box = new());
        // The first home may itself bring things, so it comes before anything is measured.
        await client.Call(new MypageGet());
        var (card, read) = (Stored().Cards[0].MstCardId, Stored().Stories.Stories.First(story => story.IsRead));
        var honey = Stored().Items.First(item => item.ItemType == (int)ItemType.StaminaRecovery);
        var memo = Stored().Items.First(item => item.ItemType == (int)ItemType.CardBuildUp);
        // The memo taken twice asks for double the whole stock, and the pair of 1 and -9 adds up
        // to less than nothing. The recovery calls try a negative number, one more than there is,
        // and an item of the wrong type. The rest repeat what is done, such as a read story or the
        // tutorial, ask for results of plays that never began, or press gacha buttons through the
        // call of another kind.
        RequestParameterBase[] attacks =
        [
            new CardsEnhancemstCardIdLevelPost().Path(card).Body(new() { LevelItems = [memo, memo] }),
            new CardsEnhancemstCardIdLevelPost().Path(card).Body(new() { LevelItems = [Item.Create(memo.ItemId, memo.ItemType, 1), Item.Create(memo.ItemId, memo.ItemType, -9)] }),
            new RecoverypopupItemRecoveryPost().Body(new() { UseItemId = honey.ItemId, UseItemType = honey.ItemType, UseNum = -3 }),
            new RecoverypopupItemRecoveryPost().Body(new() { UseItemId = honey.ItemId, UseItemType = honey.ItemType, UseNum = honey.ItemNum + 1 }),
            new RecoverypopupItemRecoveryPost().Body(new() { UseItemId = memo.ItemId, UseItemType = memo.ItemType, UseNum = 1 }),
            new DeckChangePost().Body(new() { DeckType = 1, DeckNo = 1, MstCardIds = [card, card, card, card, card] }),
            new StoryReadPost().Body(new() { StoryType = (int)read.Type, StoryId = read.Id }),
            new StoryReadPost().Body(new() { StoryType = (int)read.Type, StoryId = 999 }),
            new PracticeResultPost().Body(new() { practice_id = 1 }),
            new ConcertResultPost(),
            new GachaResultPost().Body(new() { ButtonId = 13 }),
            new GachaExecPost().Body(new() { ButtonId = 11 }),
            new GachaFreeExecPost().Body(new() { ButtonId = 13 }),
            new GachaTicketExecPost().Body(new() { ButtonId = 13 }),
            new TutorialProgressPost().Body(new() { TutorialProgress = 4 }),
            new TutorialGachaPlayPost(),
            new TutorialGachaResultStoragePost(),
            new TutorialPrologueSkipPost(),
            new TutorialPracticeSkipPost(),
            new TutorialFinishPost(),
            new LoginBonusNormalPost(),
            new LoginBonusCampaignPost(),
            new LoginBonusComebackPost(),
            new LoginBonusUserPost(),
            new LoginBonusPlayedPost().Body(new() { mst_login_bonus_id = 101 }),
            new MissionReceiveRewardPost().Body(new() { MissionId = 3004, MissionTypeId = 3 }),
            new MissionReceiveRewardPost().Body(new() { MissionId = 1001, MissionTypeId = 3 }),
        ];
        var gains = new List<string>();
        foreach (var attack in attacks)
        {
            // Measured anew for each call, so a gain is blamed on the call that brought it and not
            // on those after it.
            var before = Wealth(Stored());
            // The answer is ignored, since it does not matter here whether a call is refused or
            // quietly does nothing.
            await client.Ask(attack);
            if (Wealth(Stored()) is var after && after != before)
                gains.Add($"{attack.GetType().Name} {Encoding.UTF8.GetString(ApiJson.Write(attack.RequestBody ?? ""))}: {before} became {after}");
        }
        Assert.True(gains.Count == 0, string.Join('\n', gains));

        // Puts everything a call could raise or use up into one text, so a change in either
        // direction shows. The items are added as long, because a sum of int throws when it
        // overflows.
        static string Wealth(Player player) =>
            $"{player.FreeNotes} notes, {player.PaidNotes} paid, {player.Items.Sum(item => (long)item.ItemNum)} things, {player.Box.Presents.Count} presents, {player.Cards.Count} cards with {player.Cards.Sum(card => card.Exp + card.OverLimit)}, stamina {player.Stamina.Value}, {player.Stories.Stories.Count} stories";
    }

    /// <summary>
    /// The rules a stored player must keep. Nothing is negative, an item that is used up has no
    /// entry, and a limit of 0 means there is none. Items and cards appear once each, and every
    /// team has five different cards that the player owns. A birthday of 0 is allowed.
    /// </summary>
    private static bool IsSound(Player player) =>
        player.FreeNotes >= 0 && player.NotePurchases.TrueForAll(notes => notes.Left >= 0) && player.Stamina.Value >= 0 && player.Sp.Value >= 0
        && player is { BirthMonth: >= 0 and <= 12, BirthDay: >= 0 and <= 31 }
        && player.Items.TrueForAll(item => item.ItemNum > 0 && Util.Item.GetMstItem(item) is { } mst && (mst.limit == 0 || item.ItemNum <= mst.limit))
        && player.Items.DistinctBy(item => (item.ItemType, item.ItemId)).Count() == player.Items.Count
        && player.Cards.DistinctBy(card => card.MstCardId).Count() == player.Cards.Count
        && player.Cards.TrueForAll(card => card.OverLimit is >= 0 and <= Define.Card.OVER_LIMIT_MAX_COUNT && card.Exp >= 0)
        && player.Formations.Practice.Concat(player.Formations.Concert).All(team =>
            team.CardIds.Count == 5 && team.CardIds.Distinct().Count() == 5 && team.CardIds.TrueForAll(id => player.Cards.Exists(card => card.MstCardId == id)));

    private static int Any(Random random) => Numbers[random.Next(Numbers.Length)];

    /// <summary>
    /// Builds a random value of any type a request body uses, going down into arrays and objects.
    /// The simple types come first: further down a number would always be 0, and a string or an
    /// array, having no constructor without parameters, would be null.
    /// </summary>
    private static object? Make(Type type, Random random)
    {
        if (type == typeof(int))
            return Any(random);
        if (type == typeof(bool))
            return random.Next(2) == 0;
        if (type == typeof(string))
            return new[] { "", "a", "ミオ", new string('長', 500), "\0{0}%s" }[random.Next(5)];
        if (type.IsArray)
        {
            // The upper bound is exclusive, so arrays have 0 to 6 elements, the empty one
            // included.
            var array = Array.CreateInstance(type.GetElementType()!, random.Next(7));
            for (var i = 0; i < array.Length; i++)
                array.SetValue(Make(type.GetElementType()!, random), i);
            return array;
        }
        // Other value types keep their default, and a class that cannot be made without arguments
        // becomes null.
        if (type.IsValueType || type.GetConstructor([]) is null)
            return type.IsValueType ? Activator.CreateInstance(type) : null;
        var made = Activator.CreateInstance(type)!;
        // Only public fields are filled; properties keep what the constructor gave them.
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
            field.SetValue(made, Make(field.FieldType, random));
        return made;
    }
}

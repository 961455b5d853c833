/*
 * Checks how SortFilterUtil stores a choice of sorting and filters and how its Exec overloads
 * apply one to cards, gacha offers, titles, board sets, board parts and trades, and how
 * MemberFilter keeps its toggles in step with the chosen ids. The constructor puts the small
 * Masters tables and a fixed server time into static state that the code under test reads. Choice
 * turns short texts such as FilterRarity=9 into a SortFilterData, while Card, Trade and the nested
 * classes supply the items. Expected values follow from the rows in Masters, so a change there
 * reaches many tests.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;
using Clubroom.Client.Net;
using Clubroom.Client.Screens.Board;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Ui.Sorting;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.SortFilter;

namespace Clubroom.Client.Tests.Ui;

public sealed class SortingTests : IDisposable
{
    private readonly GameFiles _files = new();

    public SortingTests()
    {
        MasterUtil.Tables = new Masters();
        Util.Date.SaveServerTime(new(2026, 4, 1));
    }

    public void Dispose() => _files.Dispose();

    [Fact]
    public void A_choice_survives_a_restart_and_can_be_forgotten()
    {
        var first = SortFilterUtil.LoadSortFilterData(ContentKeys.CardEnhance);
        Assert.Equal((SortTypes.Rarity, Order.Descending, false), (first.SortType, first.Order, first.IsEnableFilter));
        (first.SortType, first.Order, first.FilterRarity) = (SortTypes.TotalPower, Order.Ascending, FilterRarity.SR | FilterRarity.SSR);
        first.FilterCharacterIds = [3, 1];
        SortFilterUtil.SaveSortFilterData(ContentKeys.CardEnhance, first);

        // Reading after a restart shows that the choice comes from storage and not from memory.
        _files.Restart();
        var again = SortFilterUtil.LoadSortFilterData(ContentKeys.CardEnhance);
        // SR is 4 and SSR is 8, which makes 12.
        Assert.Equal((SortTypes.TotalPower, Order.Ascending, 12), (again.SortType, again.Order, (int)again.FilterRarity));
        Assert.Equal([3, 1], again.FilterCharacterIds);
        Assert.True(again.IsEnableFilter);
        // Pins the stored text itself: field order, field names and enum numbers. Changing any of
        // them would make choices that players have already saved unreadable or wrong.
        Assert.StartsWith("{\"Order\":0,\"SortType\":32,\"FilterSpecialEffect\":0,\"FilterRarity\":12,", new LocalDataInterface().Load(LocalDataKeys.SortFilterCardEnhance, ""));

        SortFilterUtil.InitSortFilterData(ContentKeys.CardEnhance);
        Assert.Equal(SortTypes.Rarity, SortFilterUtil.LoadSortFilterData(ContentKeys.CardEnhance).SortType);
    }

    /// <summary>
    /// The cases are an empty text, JSON that breaks off, a JSON null and an array in place of an
    /// object. Each must give the defaults of the story list, which differ from those of
    /// CardEnhance.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"Order\":")]
    [InlineData("null")]
    [InlineData("[1]")]
    public void Damaged_choices_begin_anew(string stored)
    {
        new LocalDataInterface().Save(LocalDataKeys.SortFilterStoryList, stored);
        var data = SortFilterUtil.LoadSortFilterData(ContentKeys.StoryList);
        Assert.Equal((SortTypes.Member, Order.Ascending), (data.SortType, data.Order));
    }

    // Cards 1 to 4 have the rarities N to SSR and the elements 1, 2, 3, 1; 5 is like 4, but from an earlier day.
    [Theory]
    [InlineData("", SortTypes.None, Order.Ascending, "3 1 5 4 2")]
    [InlineData("", SortTypes.Rarity, Order.Descending, "5 4 3 2 1")]
    [InlineData("", SortTypes.Rarity, Order.Ascending, "1 2 3 4 5")]
    [InlineData("", SortTypes.CardLevel, Order.Descending, "5 4 3 2 1")]
    [InlineData("", SortTypes.Acquisition, Order.Descending, "3 1 5 4 2")]
    [InlineData("", SortTypes.UserName, Order.Descending, "3 1 5 4 2")]
    [InlineData("FilterRarity=9", SortTypes.None, Order.Ascending, "1 5 4")]
    [InlineData("FilterAttribute=6", SortTypes.None, Order.Ascending, "3 2")]
    [InlineData("FilterSpecialEffect=1", SortTypes.None, Order.Ascending, "3")]
    [InlineData("FilterSpecialEffect=7", SortTypes.None, Order.Ascending, "3 1")]
    [InlineData("FilterCardLevel=1", SortTypes.None, Order.Ascending, "5 4")]
    [InlineData("FilterRecord=1", SortTypes.None, Order.Ascending, "5 4")]
    [InlineData("FilterRecord=2", SortTypes.None, Order.Ascending, "3 1 2")]
    [InlineData("FilterRecord=3", SortTypes.None, Order.Ascending, "3 1 5 4 2")]
    [InlineData("FilterOverLimit=1 FilterRarity=8", SortTypes.None, Order.Ascending, "4")]
    public void Cards_are_chosen_and_ordered(string filters, SortTypes sortType, Order order, string expected)
    {
        // The given order, 3 1 5 4 2, is the expected result wherever the sort type does not apply
        // to cards, as with None and UserName. Card 99 has no master row and is missing from all
        // expected lists. Cards 4 and 5 tie on rarity, and the tie turns with the order: 5 comes
        // first descending and 4 first ascending. Filter values are bits: rarity 9 is 1 and 8, so
        // N and SSR, and attribute 6 is 2 and 4, so elements 2 and 3.
        CardDetail[] cards =
        [
            Card(3, level: 30, effect: 1), Card(1, level: 10, effect: 3), Card(5, level: 60, step: 2), Card(4, level: 60, step: 2, overLimit: 4),
            Card(2, level: 20, effect: 9), Card(99),
        ];
        // Each card is a day older than the one before it, so Acquisition descending gives back
        // the given order.
        for (var i = 0; i < cards.Length; i++)
            cards[i].CreatedAt = new DateTime(2026, 1, 31).AddDays(-i);
        Assert.Equal(expected, string.Join(' ', SortFilterUtil.Exec(Choice(filters, sortType, order), cards, includeSpEffect: false).Select(card => card.MstCardId)));
    }

    [Fact]
    public void What_a_gacha_offers_breaks_ties_by_rarity_whatever_the_order()
    {
        CardIntroductionThumModel[] cards = [.. new[] { 2, 5, 4, 1 }.Select(id => new CardIntroductionThumModel { CardDetail = Card(id) })];
        int[] Ids(Order order) => [.. SortFilterUtil.Exec(Choice("", SortTypes.Member, order), cards).Select(card => card.CardDetail.MstCardId)];
        // Card 1 belongs to character 1 and the rest to character 2. Ascending, the rest follow by
        // falling rarity, with 5 before 4 on equal rarity; descending is the exact reverse, ties
        // included.
        Assert.Equal([1, 5, 4, 2], Ids(Order.Ascending));
        Assert.Equal([2, 4, 5, 1], Ids(Order.Descending));
    }

    [Theory]
    [InlineData("", SortTypes.Id, Order.Ascending, "73:1 73:2 77:1 83:1 12:5")]
    [InlineData("", SortTypes.Member, Order.Ascending, "12:5 83:1 77:1 73:1 73:2")]
    [InlineData("FilterPlace=2", SortTypes.None, Order.Ascending, "12:5 77:1 73:2")]
    [InlineData("FilterAchieveType=1", SortTypes.None, Order.Ascending, "83:1")]
    [InlineData("FilterCharacterIds=2", SortTypes.None, Order.Ascending, "12:5 77:1 83:1")]
    [InlineData("FilterAchieveHaveState=1", SortTypes.None, Order.Ascending, "73:1")]
    public void Titles_are_chosen_and_ordered(string filters, SortTypes sortType, Order order, string expected)
    {
        // The title 73:99 has no master row and is missing from all expected lists. Only 73:1 is
        // owned, which is what FilterAchieveHaveState=1 picks out.
        UserAchievement[] titles =
        [
            new() { ItemType = 12, ItemId = 5 }, new() { ItemType = 83, ItemId = 1, OptionId = 4 }, new() { ItemType = 77, ItemId = 1, OptionId = 2 },
            new() { ItemType = 73, ItemId = 1, IsHaving = true }, new() { ItemType = 73, ItemId = 2 }, new() { ItemType = 73, ItemId = 99 },
        ];
        var sorted = SortFilterUtil.Exec(Choice(filters, sortType, order), titles).Select(title => $"{title.ItemType}:{title.ItemId}").ToList();
        // Compares the titles regardless of their order; the sequence itself is compared for
        // Member only.
        Assert.Equal(expected.Split(' ').Order(), sorted.Order());
        if (sortType == SortTypes.Member)
            Assert.Equal(expected, string.Join(' ', sorted));
    }

    [Fact]
    public void Sets_and_parts_of_a_board_keep_their_own_order()
    {
        MyBoardSetItemBase[] sets = [new Set(1, rarity: 2, chara: 3), new Set(2, rarity: 4, chara: 1), new Set(3, rarity: 4, chara: 3), new Set(4, rarity: 0, chara: 1)];
        // Sets 2 and 3 share the highest rarity, and 2 comes first although the order is
        // descending.
        Assert.Equal([2, 3, 1, 4], SortFilterUtil.Exec(Choice("", SortTypes.Rarity, Order.Descending), sets).Select(set => set.SetId));
        // Set 4 has rarity 0 and still passes a filter for rarity 4, whose bit is 8. Take cuts off
        // set 2, which has that rarity too.
        Assert.Equal([4, 3], SortFilterUtil.Exec(Choice("FilterRarity=8", SortTypes.Id, Order.Descending), sets).Select(set => set.SetId).Take(2));
        // Without a choice the very same array comes back, not a copy.
        Assert.Same(sets, SortFilterUtil.Exec(null, sets));

        MyBoardItemBase[] parts = [new Part(70, 8), new Part(70, 2), new Title(73, 5)];
        // Parts go by item type first and by id within it, so 5 of type 73 follows 8 of type 70.
        Assert.Equal([2, 8, 5], SortFilterUtil.Exec(Choice("", SortTypes.Id, Order.Ascending), parts).Select(part => part.ItemData.ItemId));
    }

    /// <summary>
    /// Trades are named by the item types they take in and give out. The mixed trade 50-72 is
    /// expected under either filter, a trade of 50 for 50 only under the one for characters, and 72
    /// for 72 only under the one for instruments.
    /// </summary>
    [Theory]
    [InlineData("", "50-50 72-72 50-72 50-50")]
    [InlineData("FilterCharacterIds=1", "50-50 50-72")]
    [InlineData("FilterInstrumentIds=3", "72-72 50-72")]
    public void Trades_concern_what_is_chosen(string filters, string expected)
    {
        TradeInfo[] trades = [Trade(50, 1, 50, 2), Trade(72, 3, 72, 4), Trade(50, 5, 72, 6), Trade(50, 7, 50, 8)];
        Assert.Equal(expected, string.Join(' ', SortFilterUtil.Exec(Choice(filters, SortTypes.None, Order.Descending), trades)
            .Select(trade => $"{trade.InItem!.ItemType}-{trade.OutItem!.ItemType}")));
    }

    [Fact]
    public void Instruments_and_years_follow_the_chosen_students()
    {
        var (content, data) = (new FilterContentViewModel(), new SortFilterData { FilterInstrumentIds = [9] });
        var members = new MemberFilter(content);
        // Bind takes a function for the data and comes before Show, which fills the rows that are
        // read next.
        members.Bind(() => data);
        members.Show();
        var rows = content.InstrumentAndCharacter.List!;
        // Writes + or - for each row's instrument toggle with a digit for each of its students,
        // then the two grade toggles, the chosen character ids and the chosen instrument ids. The
        // ids appear in the order in which they were added.
        string State() => $"{string.Join(' ', rows.Select(row => (row.InstrumentToggle.IsOn ? "+" : "-") + string.Concat(row.Character.List!.Select(toggle => toggle.IsOn ? 1 : 0))))}"
            + $" {(content.GradeFirstToggle.IsOn ? 1 : 0)}{(content.GradeSecondToggle.IsOn ? 1 : 0)} {string.Join(',', data.FilterCharacterIds)} {string.Join(',', data.FilterInstrumentIds)}";

        // The first row is a pair of instruments with both students, the second an instrument that nobody plays.
        Assert.Equal("-00 + 00  9", State());
        // Student 1 is the only one in the first grade, so that grade switches on as well; the
        // instrument pair waits for student 2.
        rows[0].Character.List![0].OnValueChange!(true);
        Assert.Equal("-10 + 10 1 9", State());
        // The second grade adds student 2, which completes the row, so instruments 3 and 4 join
        // the 9 that was already there.
        content.GradeSecondToggle.OnValueChange!(true);
        Assert.Equal("+11 + 11 1,2 9,3,4", State());
        // Losing one student switches off the pair and its grade, and takes 3 and 4 out again. The
        // second row has no students, so its toggle only removes 9.
        rows[0].Character.List![0].OnValueChange!(false);
        rows[1].InstrumentToggle.OnValueChange!(false);
        Assert.Equal("-01 - 01 2 ", State());
        // The instrument toggle works the other way too: it chooses the missing student, who is
        // added at the end, hence 2,1.
        rows[0].InstrumentToggle.OnValueChange!(true);
        Assert.Equal("+11 - 11 2,1 3,4", State());
    }

    [Fact]
    public void A_thousand_cards_take_less_than_five_milliseconds()
    {
        var cards = Enumerable.Range(0, 1000).Select(i => Card(i % 5 + 1, level: i * 7 % 60, effect: 0)).ToArray();
        var data = Choice("FilterRarity=14 FilterAttribute=7", SortTypes.TotalPower, Order.Descending);
        // The best of 50 runs counts, so that compiling on the first run or a busy machine does
        // not decide the result.
        var best = Enumerable.Range(0, 50).Min(_ =>
        {
            var start = Stopwatch.GetTimestamp();
            // Rarity 14 is 2, 4 and 8, which leaves out only card 1, a fifth of the thousand;
            // attribute 7 lets all three elements through.
            Assert.Equal(800, SortFilterUtil.Exec(data, cards, includeSpEffect: true).Length);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        });
        Assert.True(best < 5, $"It took {best:0.0} ms.");
    }

    /// <summary>
    /// The message ends in the enum value as text: a name where there is one, and the bare number
    /// for a value such as 11 that has no name.
    /// </summary>
    [Theory]
    [InlineData(ContentKeys.None, "None")]
    [InlineData((ContentKeys)11, "11")]
    public void Lists_that_nobody_described_say_so(ContentKeys key, string name) =>
        Assert.Equal($"未定義のタイプです ---> {name}", Assert.Throws<InvalidOperationException>(() => SortFilterUtil.LoadSortFilterData(key)).Message);

    /// <summary>
    /// Reads pairs of field name and number, separated by spaces. The name must match a public
    /// field of SortFilterData exactly. An enum field takes the number as its flags, so
    /// FilterRarity=9 sets two of them; other fields are given a list with that one number, so
    /// FilterCharacterIds=2 becomes [2].
    /// </summary>
    private static SortFilterData Choice(string filters, SortTypes sortType, Order order)
    {
        var data = new SortFilterData { SortType = sortType, Order = order };
        foreach (var filter in filters.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var (name, value) = (filter.Split('=')[0], int.Parse(filter.Split('=')[1]));
            var field = typeof(SortFilterData).GetField(name)!;
            field.SetValue(data, field.FieldType.IsEnum ? Enum.ToObject(field.FieldType, value) : new List<int> { value });
        }
        return data;
    }

    /// <summary>
    /// The maximum level is fixed at 60, so level 60 means fully raised. RhythmParam follows the
    /// level, which gives cards of different levels different power.
    /// </summary>
    private static CardDetail Card(int id, int level = 1, int effect = 0, int step = 0, int overLimit = 0) =>
        new() { MstCardId = id, CurrentCardLevel = level, MaxCardLevel = 60, SpecialEffectType = effect, SkillStep = step, OverLimit = overLimit, RhythmParam = level };

    private static TradeInfo Trade(int inType, int inId, int outType, int outId) => new() { InItem = Item.Create(inId, inType, 1), OutItem = Item.Create(outId, outType, 1) };

    /// <summary>
    /// A board set with just the values that sorting and filtering ask for. The rarity is cast
    /// unchecked, so a test can pass 0 as well.
    /// </summary>
    private sealed class Set : MyBoardSetItemBase
    {
        private readonly int _rarity, _chara;

        public Set(int id, int rarity, int chara) => (SetId, _rarity, _chara) = (id, rarity, chara);

        public override int GetCharaId() => _chara;
        public override Define.Rarity.RarityType GetRarity() => (Define.Rarity.RarityType)_rarity;
        public override DateTime GetStartAt() => default;
        public override void SetThumbnail(DecorationPanelViewModel viewModel) { }
    }

    private sealed class Part : MyBoardItemBase
    {
        public Part(int type, int id) => ItemData = Item.Create(id, type, 1);

        public override int GetCharaId() => 0;
        public override DateTime GetStartAt() => default;
    }

    private sealed class Title : MyBoardAchieveStickerBase
    {
        public Title(int type, int id) => ItemData = Item.Create(id, type, 1);

        public override int GetCharaId() => 0;
        public override DateTime GetStartAt() => default;
    }

    /// <summary>
    /// Replaces the game's master tables with a few rows. Cards 1 to 5 get their rarity by capping
    /// the id at 4, so 4 and 5 share one, and their element by counting 1, 2, 3, 1, with 5 set to 1
    /// by hand. Characters 1 and 2 differ in grade and instrument, which the member filter needs in
    /// order to tell them apart.
    /// </summary>
    private sealed class Masters : IMasterTables
    {
        private readonly Dictionary<Type, Array> _tables = new()
        {
            [typeof(MstCards)] = Enumerable.Range(1, 5).Select(id => New<MstCards>() with
            {
                id = id,
                mstCharacterId = id is 2 or 4 or 5 ? 2 : 1,
                rarity = Math.Min(id, 4),
                element = id == 5 ? 1 : (id - 1) % 3 + 1,
                recordType = 1,
                recordExType = 9,
                startAt = id == 5 ? "2026-01-01 12:00:00" : "2026-02-01 12:00:00",
            }).ToArray(),
            [typeof(MstCharacters)] = new[]
            {
                New<MstCharacters>() with { id = 1, type = 1, grade = 1, instrumentId = 3 },
                New<MstCharacters>() with { id = 2, type = 1, grade = 2, instrumentId = 4 },
            },
            [typeof(MstFilterInstruments)] = new MstFilterInstruments[] { new(1, 2, 9, 0), new(2, 1, 3, 4) },
            [typeof(MstCardEnhanceSkillAssets)] = new MstCardEnhanceSkillAssets[] { new(1, 1, 1, 1), new(1, 2, 1, 1) },
            [typeof(MstUserAchievementNormals)] = new[] { New<MstUserAchievementNormals>() with { id = 1, gettingFrom = 1 }, New<MstUserAchievementNormals>() with { id = 2, gettingFrom = 2 } },
            [typeof(MstUserAchievementCharacters)] = new[] { New<MstUserAchievementCharacters>() with { id = 1, gettingFrom = 2 } },
            [typeof(MstUserAchievementCards)] = new[] { New<MstUserAchievementCards>() with { id = 1, gettingFrom = 1 } },
        };

        /// <summary>
        /// A table that is not listed comes back empty instead of throwing. The cast holds because
        /// each array is stored under its own element type.
        /// </summary>
        public T[] GetTable<T>() where T : class => (T[])_tables.GetValueOrDefault(typeof(T), Array.Empty<T>());

        /// <summary>
        /// Makes a row without running its constructor, so that the with expressions need to name
        /// only the columns that matter. The others keep their default, which is null for texts.
        /// </summary>
        private static T New<T>() => (T)RuntimeHelpers.GetUninitializedObject(typeof(T));
    }
}

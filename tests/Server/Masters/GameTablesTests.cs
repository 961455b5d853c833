/*
 * Reads the CSV tables under content/tables and checks what must hold between them: complete steps
 * for cards, lines and voices for students, stories for the tutorial. The tests get their rows
 * from All, which asks one static Folder; that parses a table when it is first wanted and keeps
 * it. Many checks compare whole sequences, so the order of the rows in a CSV file counts as well
 * as their content.
 */
using System.Runtime.CompilerServices;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Content;
using MasterModel;
using static Define.Character;

namespace Clubroom.Server.Tests.Masters;

/// <summary>What screens rely on in the game's own tables, beyond references that lead somewhere.</summary>
public class GameTablesTests
{
    /// <summary>
    /// Static, because xUnit makes a new instance for each test and the tables would otherwise be
    /// parsed again.
    /// </summary>
    private static readonly IMasterTables Tables = new Folder();

    private static T[] All<T>() where T : class => Tables.GetTable<T>();

    [Fact]
    public void Every_record_has_a_table()
    {
        // Compared in both directions: a record without a file fails, and so does a file without a
        // record.
        var files = Directory.GetFiles(Folder.Path, "*.csv").Select(Path.GetFileNameWithoutExtension);
        // Where music goes round follows from the scores.
        Assert.Equal(MasterTable.Records.Values.Select(record => record.Name).Order(), files.Append(nameof(MstBgmDetails)).Order());
    }

    [Fact]
    public void Every_card_has_records_whose_steps_all_cost_and_give_something()
    {
        foreach (var card in All<MstCards>())
        {
            Assert.Single(All<MstCardParameters>(), mst => mst.mstCardId == card.id);
            foreach (var type in new[] { card.recordType, card.recordExType })
            {
                var steps = All<MstCardEnhanceSkillAssets>().Where(mst => mst.recordType == type).Select(mst => mst.skillStep).ToArray();
                Assert.NotEmpty(steps);
                // The steps must run 1, 2, 3 and so on in file order, so a gap, a duplicate or a
                // misplaced row fails.
                Assert.Equal(Enumerable.Range(1, steps.Length), steps);
                // Prizes and note items need exactly one row for each step, in the same order.
                Assert.Equal(steps, All<MstCardEnhanceSkillPrizes>().Where(mst => mst.recordType == type).Select(mst => mst.skillStep));
                Assert.Equal(steps, All<MstCardEnhanceSkillNotesItems>().Where(mst => mst.recordType == type).Select(mst => mst.skillStep));
            }
            // The lines given as prizes must be the card's serifs of type 3, one for one and in
            // the same order. Only recordType is searched, not recordExType.
            var lines = All<MstCardEnhanceSkillPrizes>()
                .Where(mst => mst.recordType == card.recordType && mst.itemType == (int)ItemType.GrowUpSerif).Select(mst => mst.itemId);
            Assert.Equal(lines, All<MstSerifs>().Where(mst => mst.mstCardId == card.id && mst.type == 3).Select(mst => mst.order));
        }
    }

    [Fact]
    public void Every_student_speaks_plays_and_can_become_a_friend()
    {
        foreach (var student in All<MstCharacters>().Where(mst => mst.type == (int)CharacterType.Student))
        {
            var bond = All<MstCharacterBondSerifs>().Where(mst => mst.mstCharacterId == student.id).ToArray();
            // Range takes a count, not an end: if the top level were 5, it would give 2, 3, 4, 5.
            // Level 1 has no line.
            Assert.Equal(Enumerable.Range(2, MAX_BONDS_LEVEL - 1), bond.Select(mst => mst.level));
            Assert.All(bond, line => Assert.Single(
                All<MstVoices>(), mst => mst.mstCharacterId == student.id && mst.type == 1 && mst.option == line.level));
            Assert.Single(All<MstCharacterExpParameters>(), mst => mst.mstCharacterId == student.id);
            Assert.Equal([1, 2], All<MstCharacterSerifs>().Where(mst => mst.mstCharacterId == student.id).Select(mst => mst.type));
            Assert.Contains(All<MstStageCharacters>(), mst => mst.mstCharacterId == student.id);
            Assert.Contains(All<MstPracticeStartCharacterSerifs>(), mst => mst.mstCharacterId == student.id);
            // A new music needs one row for each student, and a new student one for each music.
            Assert.All(All<MstMusics>(), music => Assert.Single(
                All<MstCharacterPlayedInstruments>(), mst => mst.mstCharacterId == student.id && mst.mstMusicId == music.id));
        }
    }

    [Fact]
    public void The_tutorial_finds_its_stories_and_its_stage()
    {
        // The first seven rows must be stories 1 to 7 in this order; later rows are free.
        Assert.Equal(Enumerable.Range(1, 7), All<MstMainStories>().Select(mst => mst.id).Take(7));
        Assert.Contains(All<MstPractices>(), mst => mst.id == 1);
    }

    private sealed class Folder : IMasterTables
    {
        /// <summary>
        /// The values are arrays of different record types, hence object; GetTable casts back to
        /// the type used as the key.
        /// </summary>
        private readonly Dictionary<Type, object> _tables = [];

        /// <summary>
        /// The base is the path of this source file, so the first step up only drops the file name
        /// and the other three leave Masters, Server and tests. Moving the file to another depth
        /// breaks the path.
        /// </summary>
        public static string Path { get; } = System.IO.Path.GetFullPath("../../../../content/tables", Here());

        public T[] GetTable<T>() where T : class
        {
            if (!_tables.TryGetValue(typeof(T), out var table))
            {
                var file = System.IO.Path.Combine(Path, typeof(T).Name + ".csv");
                // The CSV is turned into bytes for one fixed day and read back with
                // MasterTable.Read, so the tests see the rows as that reader delivers them. The
                // file must be named exactly like the record type.
                _tables[typeof(T)] = table = MasterTable.Read<T>(Table.Read(file).On(new(2026, 4, 1)).ToBytes(typeof(T)));
            }
            return (T[])table;
        }

        /// <summary>
        /// Must be called without an argument, since only then is the caller's source path filled
        /// in.
        /// </summary>
        private static string Here([CallerFilePath] string file = "") => file;
    }
}

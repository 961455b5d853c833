/*
 * Works out from the master tables and the player's own records which lines, memories and card
 * potentials of a student are open, and which of them are new. VoicesOf and MemoriesOf judge each
 * master row afresh whenever they are called, by bond level, gifts, heard lines and birthday
 * bonuses, so no list of open things has to be kept in step. New means open but missing from the
 * seen lists in the student's bond. HasNews joins the three checks and feeds the roster badge of
 * the header, and SeeVoices records lines as seen, which takes their mark away.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Events;
using MasterModel;
using static Define.Story;

namespace Clubroom.Server.Players;

/// <summary>What the notebook keeps of a student: her voice, her memories, and which of them the player has yet to look at.</summary>
internal static class Notebook
{
    /// <summary>The kinds of lines, as in MstVoices; those from <see cref="EventGift"/> on come with events.</summary>
    public const int Bond = 1, Gift = 2, Favourite = 3, Cake = 4, Home = 5, EventGift = 10_006;

    /// <summary>
    /// These are values of memoryType, and they decide how memoryId is read: for a bond memory it
    /// names a row of MstCharacterBondSerifs, for a birthday it isn't used, and for all other types
    /// it names a line of an event.
    /// </summary>
    private const int BondMemory = 1, BirthdayMemory = 2;

    /// <summary>The login bonus for a student's birthday has this number and hers.</summary>
    public const int BirthdayBonus = 100;

    /// <summary>
    /// Stops at the first kind with news. Stories come first, as they need no list to be built.
    /// </summary>
    public static bool HasNews(this Player player, int characterId) =>
        player.HasNewStory(characterId) || player.HasNewVoice(characterId) || player.HasNewMemory(characterId);

    /// <summary>
    /// A story that the shelf doesn't hold fails the pattern as well, so only one that the player
    /// has and hasn't read counts as news.
    /// </summary>
    public static bool HasNewStory(this Player player, int characterId) => MasterUtil.GetTable<MstCharacterStories>()
        .Any(story => story.mstCharacterId == characterId && player.Stories.Find(StoryType.Character, story.id) is { IsRead: false });

    /// <summary>
    /// Builds her whole list of lines before it looks for a mark, so the mark here can't differ
    /// from the one that the list shows.
    /// </summary>
    public static bool HasNewVoice(this Player player, int characterId) => player.VoicesOf(characterId).Any(voice => voice.IsNewFlag);

    /// <summary>
    /// State 1 is open but not yet seen; 0 is still closed and 2 has been seen.
    /// </summary>
    public static bool HasNewMemory(this Player player, int characterId) => player.MemoriesOf(characterId).Any(memory => memory.State == 1);

    /// <summary>The student at home tells of a birthday. Nobody gives away her own party: then it is the one whom the player knows best.</summary>
    public static int WhoTellsOfBirthday(this Player player, int celebrated) => player.Home.CharacterId != celebrated
        ? player.Home.CharacterId
        : Wardrobe.Students().Where(student => student.id != celebrated).MaxBy(student => player.Bonds.GetValueOrDefault(student.id)?.Points ?? 0)!.id;

    /// <summary>All her lines; those that nobody has heard yet say what opens them.</summary>
    public static CardSerif[] VoicesOf(this Player player, int characterId)
    {
        // Both hold for the whole list, so they are fetched once and not again for each row.
        var (bond, level) = (player.BondWith(characterId), player.BondLevelOf(characterId));
        return
        [
            .. MasterUtil.GetTable<MstVoices>().Where(voice => voice.mstCharacterId == characterId).Select(voice =>
            {
                // What option means depends on the type. For Bond it is the level: an option of 5
                // opens at level 5, and BondLine finds the id of that line. Gifts are found by
                // student and type alone. For Home and event lines option is the id itself. The
                // last arm takes every type not named above it. The id is looked up even while a
                // line is closed, so its row has to exist in any case.
                var (id, isOpen, condition) = voice.type switch
                {
                    Bond => (BondLine(characterId, voice.option), level >= voice.option, $"なかよし度をレベル{voice.option}にする"),
                    Gift or Favourite or Cake => (GiftLine(characterId, voice.type), bond.Gifts.Contains(voice.type), HowToGive(voice.type)),
                    Home => (voice.option, bond.HomeLines.Contains(voice.option), "マイページで、このセリフを聞く"),
                    _ => (voice.option, player.HasHeard(MasterUtil.Get<MstEventCharacterGiftSerifs>(voice.option)), "イベントで、おくりものをする"),
                };
                // A closed line is never marked new, so the mark appears only once the line opens.
                return new CardSerif
                {
                    MstSerifId = id,
                    SerifType = voice.type,
                    IsOpen = isOpen,
                    Condition = isOpen ? "" : condition,
                    IsNewFlag = isOpen && !bond.SeenVoices.Contains(KeyOf(voice.type, id)),
                };
            }),
        ];
    }

    public static StudentNotebookMemoryData[] MemoriesOf(this Player player, int characterId)
    {
        // Fetched once for all rows, as in VoicesOf.
        var (bond, level) = (player.BondWith(characterId), player.BondLevelOf(characterId));
        return
        [
            .. MasterUtil.GetTable<MstCharacterMemories>().Where(memory => memory.mstCharacterId == characterId).Select(memory =>
            {
                // A birthday memory opens with the login bonus of that birthday: for student 3 the
                // key is 100 + 3 = 103, the same number that goes out as MstId.
                var isOpen = memory.memoryType switch
                {
                    BondMemory => level >= MasterUtil.Get<MstCharacterBondSerifs>(memory.memoryId).level,
                    BirthdayMemory => player.LoginBonuses.Taken.ContainsKey(BirthdayBonus + characterId),
                    _ => player.HasHeard(MasterUtil.Get<MstEventCharacterGiftSerifs>(memory.memoryId)),
                };
                return new StudentNotebookMemoryData
                {
                    MstMemoryId = memory.id,
                    MstId = memory.memoryType is BirthdayMemory ? BirthdayBonus + characterId : 0,
                    Type = memory.memoryType,
                    State = !isOpen ? 0 : bond.SeenMemories.Contains(memory.id) ? 2 : 1,
                    ReleaseText = memory.releaseText ?? "",
                };
            }),
        ];
    }

    /// <summary>What each of her cards gives to all of them.</summary>
    public static PotentialList[] PotentialsOf(this Player player, int characterId)
    {
        var seen = player.BondWith(characterId).SeenPotentials;
        return
        [
            .. player.Cards.Where(card => card.Mst.mstCharacterId == characterId).Select(card =>
            {
                var potential = CardCase.PotentialOf(card);
                // ReleaseRecord is the share of record steps taken, in whole percent and rounded
                // down: 3 + 1 steps out of 5 + 3 give 50, and 1 out of 3 gives 33. Math.Max keeps
                // the division from failing when neither record type has any steps.
                return new PotentialList
                {
                    MstCardId = card.MstCardId,
                    PotentialRhythmParam = potential.RhythmParam,
                    PotentialMelodyParam = potential.MelodyParam,
                    PotentialHarmonyParam = potential.HarmonyParam,
                    ReleaseRecord = 100 * (card.SkillStep + card.SkillStepEx) / Math.Max(1, StepsOf(card.Mst.recordType) + StepsOf(card.Mst.recordExType)),
                    IsNewGet = !seen.Contains(card.MstCardId),
                };
            }),
        ];
    }

    public static void SeeVoices(this Player player, int characterId, IEnumerable<CardSerif> voices) =>
        player.BondWith(characterId).SeenVoices.AddRange(voices.Where(voice => voice.IsNewFlag).Select(voice => KeyOf(voice.SerifType, voice.MstSerifId)));

    private static int StepsOf(int recordType) => MasterUtil.GetTable<MstCardEnhanceSkillAssets>().Count(step => step.recordType == recordType);

    /// <summary>
    /// The level is the option of the bond line in MstVoices, so the two tables have to agree on
    /// it.
    /// </summary>
    private static int BondLine(int characterId, int level) =>
        MasterUtil.GetFirst<MstCharacterBondSerifs>(line => line.mstCharacterId == characterId && line.level == level).id;

    private static int GiftLine(int characterId, int type) =>
        MasterUtil.GetFirst<MstCharacterGiftSerifs>(line => line.mstCharacterId == characterId && line.type == type).id;

    /// <summary>
    /// Called for the three gift types only; the last arm serves Gift.
    /// </summary>
    private static string HowToGive(int type) => type switch
    {
        Favourite => "好きなものをおくる",
        Cake => "誕生日のケーキをおくる",
        _ => "おくりものをする",
    };

    /// <summary>Lines of different kinds have the same ids.</summary>
    private static int KeyOf(int type, int id) => type % EventGift * 1_000_000 + id;
}

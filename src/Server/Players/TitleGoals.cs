using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Rarity;

namespace Clubroom.Server.Players;

/// <summary>What a title asks for. Titles that name a student come with the bond, those of events as prizes.</summary>
/// <param name="title">As <see cref="Title.Read"/> reads it; a title that names a card can be earned with each of them.</param>
/// <param name="counts">A <see cref="Deed"/>, or one of the names in <see cref="TitleGoals"/>.</param>
/// <param name="needId">The chapter or the event that it is about.</param>
internal sealed record TitleGoal(int id, string title, string counts, int needId, int target);

/// <summary>Gives players the titles that they have earned, whenever that was.</summary>
internal static class TitleGoals
{
    private const string Event = "Event";

    /// <summary>Every title that there is by now, whether or not anybody has it.</summary>
    public static IEnumerable<Title> Titles(DateTime now)
    {
        var events = MasterUtil.GetTable<TitleGoal>().Where(goal => goal.counts == Event).ToDictionary(goal => Title.Read(goal.title), goal => MasterUtil.Get<MstEvents>(goal.needId));
        var normals = MasterUtil.GetTable<MstUserAchievementNormals>()
            .Where(title => HasBegun(title.startAt, now)).Select(title => new Title(ItemType.DefaultAchieve, title.id))
            .Where(title => !events.TryGetValue(title, out var its) || HasBegun(its.startAt, now));
        var students =
            from title in MasterUtil.GetTable<MstUserAchievementCharacters>()
            where HasBegun(title.startAt, now)
            from student in Wardrobe.Students()
            select new Title(ItemType.CharaAchieve, title.id, student.id);
        var cardsByNow = MasterUtil.GetTable<MstCards>().Where(card => HasBegun(card.startAt, now)).ToArray();
        var cards =
            from title in MasterUtil.GetTable<MstUserAchievementCards>()
            where HasBegun(title.startAt, now)
            let limit = Find(title.id).counts == "CardLimit"
            from card in cardsByNow
            where !(limit && card.maxOverLimit == 0)
            select new Title(ItemType.CardAchieve, title.id, card.id);
        return [.. normals, .. students, .. cards];

        static TitleGoal Find(int card) => MasterUtil.GetFirst<TitleGoal>(goal => goal.title == $"{(int)ItemType.CardAchieve}:{card}");
    }

    /// <summary>Adds what has been reached since this was last asked.</summary>
    public static void EarnTitles(this Player player, DateTime now)
    {
        var owned = player.Titles.Owned.Select(owned => owned.Title).ToHashSet();
        foreach (var goal in MasterUtil.GetTable<TitleGoal>())
        {
            var title = Title.Read(goal.title);
            IEnumerable<Title> earned = title.Kind is ItemType.CardAchieve
                ? player.Cards.Select(card => title with { Owner = card.MstCardId }).Zip(player.Cards).Where(pair => !owned.Contains(pair.First) && Meets(pair.Second, goal)).Select(pair => pair.First)
                : !owned.Contains(title) && player.Meets(goal) ? [title] : [];
            foreach (var its in earned)
                player.Award(its, now);
        }
    }

    private static bool Meets(this Player player, TitleGoal goal) => goal.target <= goal.counts switch
    {
        Event => -1,
        "LoginDays" => player.LoginBonuses.Days,
        "Chapter" => MasterUtil.GetTable<MstConcerts>().Count(concert => concert.mstChapterId == goal.needId && player.Stages.Concerts.GetValueOrDefault(concert.id)?.BestRank >= Releases.Cleared),
        "Cards" => player.Cards.Count,
        "SsrCards" => player.Cards.Count(card => card.Mst.rarity == (int)RarityType.SSR),
        "EveryBond" => Wardrobe.Students().Min(student => player.BondLevelOf(student.id)),
        "Friends" => player.Friends.Friends.Count,
        var deed => player.Deeds.GetValueOrDefault(Enum.Parse<Deed>(deed)),
    };

    private static bool Meets(OwnedCard card, TitleGoal goal) => goal.counts switch
    {
        "CardLimit" => card.OverLimit > 0 && card.OverLimit == card.Mst.maxOverLimit,
        "CardLevel" => card.OverLimit == card.Mst.maxOverLimit && card.Level == card.MaxLevel,
        _ => card.SkillStep > 0 && card.SkillStep == StepsOf(card.Mst.recordType) && card.SkillStepEx == StepsOf(card.Mst.recordExType),
    };

    private static int StepsOf(int record) =>
        MasterUtil.GetTable<MstCardEnhanceSkillAssets>().Where(note => note.recordType == record).Select(note => note.skillStep).DefaultIfEmpty().Max();

    private static bool HasBegun(string? startAt, DateTime now) => Period.Of(startAt, null).Start <= now;
}

using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;

namespace Clubroom.Server.Players;

/// <summary>A student who can take part in a practice.</summary>
/// <param name="studentId">One of MstStageCharacters.</param>
internal sealed record PracticeStudent(int practiceId, int studentId);

/// <summary>The students who practise along with the player's cards, as soon as they have joined.</summary>
internal static class StageStudents
{
    /// <summary>What a student brings to the score, in percent of what rank B takes. Every practice with her adds a point.</summary>
    private const int ShareOfBorder = 5;

    public static MstStageCharacters[] JoinedAt(Player player, int practiceId) =>
    [
        .. MasterUtil.GetTable<PracticeStudent>()
            .Where(place => place.practiceId == practiceId && player.Stages.Students.ContainsKey(place.studentId))
            .Select(place => MasterUtil.Get<MstStageCharacters>(place.studentId)),
    ];

    /// <param name="runs">How often the practice is about to be played.</param>
    public static StageCharacter[] At(Player player, int practiceId, int runs) => Array.ConvertAll(JoinedAt(player, practiceId), student =>
    {
        var proficiency = player.Stages.Students[student.id].Proficiency;
        return new StageCharacter
        {
            CharacterId = student.mstCharacterId,
            CostumeId = Define.Character.SCHOOL_UNIFORM,
            ProficiencyNum = proficiency,
            IsRelease = true,
            HasStageCharacterStory = TalksOf(student).Any(),
            IsMiniTalkActive = TalksOf(student).Any(talk => proficiency < talk.needNum && talk.needNum <= proficiency + runs),
            Score = MasterUtil.Get<MstPractices>(practiceId).borderB * ShareOfBorder / 100 + proficiency,
        };
    });

    public static IEnumerable<MstStageCharacterStories> TalksOf(MstStageCharacters student) =>
        MasterUtil.GetTable<MstStageCharacterStories>().Where(talk => talk.mstStageCharacterId == student.id);
}

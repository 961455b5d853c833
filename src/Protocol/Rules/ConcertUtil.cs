using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Stage;

namespace Clubroom.Protocol.Rules;

/// <summary>The ranks of the main story's stages, and who takes part in a unison skill.</summary>
public static class ConcertUtil
{
    /// <returns>A Define.ConcertDefine.Rank.</returns>
    public static int GetResultRank(int concertId, int score) => (int)MasterUtil.Get<MstConcerts>(concertId).RankOf(score);

    public static int[] GetUnisonSkillCharas(int unisonSkillId) =>
        [.. CardFormationUtil.CharactersOf(MasterUtil.Get<MstUnisonSkills>(unisonSkillId))];

    public static ConcertRank RankOf(this MstConcerts concert, int score) =>
        EventRules.RankOf(score, concert.borderS, concert.borderA, concert.borderB);
}

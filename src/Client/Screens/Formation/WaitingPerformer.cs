using Clubroom.Client.Play.Practice;
using static Define.Card;
using static Define.Character;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

/// <summary>A student who stands on the place of a concert before it begins, dressed for it.</summary>
/// <param name="Instrument">The picture of what she plays.</param>
internal sealed record WaitingPerformer(int Student, int Costume, int Instrument, bool IsInMiddle)
{
    /// <summary>The place in the middle: small stages fill up from the side, great ones from the middle.</summary>
    private const int Middle = 3, GreatMiddle = 1;

    private const int Shown = 3;

    /// <summary>What she has to say about the middle, if that is her place.</summary>
    public string Line => IsInMiddle ? PracticeTimelines.OpeningLine(timelineId: 1, Student, Middle).Serif ?? "" : "";

    /// <summary>A few of those who will play; first comes whoever has the middle place.</summary>
    public static WaitingPerformer[] Of(PreparationStage stage, CardDetail[] team) =>
    [
        .. (stage.Concert!.MstConcert is { } concert ? CastOf(concert) : team.Select((card, i) => Of(stage, card, i + 1)))
            .OrderByDescending(performer => performer.IsInMiddle)
            .DistinctBy(performer => performer.Student)
            .Take(Shown),
    ];

    private static IEnumerable<WaitingPerformer> CastOf(MstConcerts concert)
    {
        var music = MasterUtil.Get<MstChapters>(concert.mstChapterId).mstMusicId;
        return MasterUtil.GetTable<MstConcertCharacters>().Where(mst => mst.mstConcertId == concert.id).Select((mst, i) => new WaitingPerformer(
            mst.mstCharacterId,
            concert.costumeId,
            MasterUtil.Get<MstInstruments>(MasterUtil.GetFirst<MstCharacterPlayedInstruments>(played => played.mstCharacterId == mst.mstCharacterId && played.mstMusicId == music).mstInstrumentId).imageId,
            i + 1 == Middle));
    }

    private static WaitingPerformer Of(PreparationStage stage, CardDetail card, int place)
    {
        var mst = MasterUtil.Get<MstCards>(card.MstCardId);
        var own = (SettingType)card.SettingCostumeType is SettingType.AfterOverLimit ? mst.afterSdCostumeId : mst.beforeSdCostumeId;
        var isSpecial = (ConcertStageType)stage.Concert!.MstEventConcert!.stageType is ConcertStageType.Special;
        return new(mst.mstCharacterId, Math.Max(own, isSpecial ? STAGE_COSTUME : SCHOOL_UNIFORM), Util.Character.GetDefaultSdInstrumentId(mst.mstCharacterId), place == (isSpecial ? GreatMiddle : Middle));
    }
}

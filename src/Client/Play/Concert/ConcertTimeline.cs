using Clubroom.Protocol.Rules;
using Srvn.Timeline;
using static Define.Card;
using static Define.ConcertDefine;

namespace Clubroom.Client.Play.Concert;

/// <summary>What the scene of a concert of the main story tells its stage, and the other way round.</summary>
public sealed class ConcertTimelineLinkerModel : ConcertStageLinkerModel
{
    public ConcertContents ApiData = new();

    /// <summary>Begins the concert; set as soon as everything is there that it will show.</summary>
    public Action? OnShowScene;

    /// <summary>Goes to the end at once.</summary>
    public Action? OnSkip;
}

public sealed class ConcertTimelineViewModel : ConcertStageViewModel;

/// <summary>The stage of a concert of the main story, which has a cast of its own, whoever is in the formation.</summary>
public sealed class ConcertTimelineController : ConcertStageController<ConcertTimelineViewModel, ConcertTimelineLinkerModel>
{
    protected override ConcertContents Data => _Linker.ApiData;

    protected override Rank ResultRank => (Rank)ConcertUtil.GetResultRank(_Linker.ConcertId, _Linker.ApiData.ResultScore);

    private MstConcerts Concert => MasterUtil.Get<MstConcerts>(_Linker.ConcertId);

    private IEnumerable<MstConcertCharacters> Characters => MasterUtil.GetTable<MstConcertCharacters>().Where(mst => mst.mstConcertId == _Linker.ConcertId);

    protected override void GetReady(PracticeTimelineViewModel timeline)
    {
        _Linker.OnShowScene = () => timeline.Play(0, null);
        _Linker.OnSkip = timeline.Skip;
    }

    protected override PracticeTimelineData Cast()
    {
        var musicId = MasterUtil.Get<MstChapters>(Concert.mstChapterId).mstMusicId;
        return new()
        {
            TimelinePath = Rpath.ConcertTimeline(_Linker.ConcertId),
            TeacherData = new() { Gender = _Linker.ApiData.Gender },
            CharacterData = [.. Characters.Select((mst, place) => new PracticeCharacterModel
            {
                Order = place + 1,
                CharacterId = mst.mstCharacterId,
                CostumeId = Concert.costumeId,
                InstrumentId = MasterUtil.GetFirst<MstCharacterPlayedInstruments>(played => played.mstCharacterId == mst.mstCharacterId && played.mstMusicId == musicId).mstInstrumentId,
            })],
        };
    }

    protected override IEnumerable<string> OwnAssets() => Characters.SelectMany(student => new[]
    {
        Rpath.ConcertCutin(student.catInCardId, CutInType.Left, SettingType.BeforeOverLimit),
        Rpath.ConcertCutin(student.catInCardId, CutInType.Right, SettingType.BeforeOverLimit),
    });

    protected override int UnisonStandOf(int student) => Concert.costumeId;
}

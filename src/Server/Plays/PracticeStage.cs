using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Answers;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Server.Plays;

/// <summary>A practice of the main story or of an event, with what the player has reached there.</summary>
internal sealed class PracticeStage
{
    private readonly Player _player;

    /// <param name="turn">None for the main story.</param>
    public PracticeStage(Player player, int id, EventTurn? turn)
    {
        (_player, Turn) = (player, turn);
        Book = turn is null ? player.Stages : player.OpenStages(turn);
        Mst = MstPracticeCompatible.GetMstParactice(id, EventType);
    }

    public EventTurn? Turn { get; }

    public EventTypes EventType => Turn?.Type ?? EventTypes.None;

    public MstPracticeCompatible Mst { get; }

    public StageBook Book { get; }

    public OpenStage Record => Book.Practices[Mst.id];

    public OpenChapter Chapter => Book.Chapters[Mst.mstChapterId];

    /// <summary>How far the player has come in the chapter, in percent.</summary>
    public int Progress => Turn is null ? Chapter.Progress : EventProgress.PercentOf(_player.RoundOf(Turn));

    private int MusicId => MstChapterCompatible.GetMstChapter(Mst.mstChapterId, EventType).mstMusicId;

    /// <summary>A practice that the player may begin.</summary>
    /// <param name="eventType">The kind of the event that must be open; 0 for the main story.</param>
    public static PracticeStage Enter(Call call, int eventType, int id)
    {
        var turn = eventType == 0 ? null
            : EventCalendar.OpenAt(call.Now) is { } open && open.Type == (EventTypes)eventType ? open
            : throw EventCalendar.Over();
        PreparationAnswers.Enter(turn is null ? call.Player.Stages.Practices : call.Player.OpenStages(turn).Practices, id);
        return new(call.Player, id, turn);
    }

    /// <summary>Those who practise here along with the cards.</summary>
    /// <param name="runs">How often the practice is about to be played.</param>
    public StageCharacter[] Students(int runs) => Turn is null
        ? StageStudents.At(_player, Mst.id, runs)
        : Array.ConvertAll(EventStages.StudentsAt(Mst), student => EventStages.Describe(Book, Mst, student));

    /// <summary>The talk that so many runs bring with one of them; events have none.</summary>
    public MstStageCharacterStories? TalkWith(StageCharacter student, int runs) => Turn is not null ? null
        : StageStudents.TalksOf(StageStudents.JoinedAt(_player, Mst.id).First(place => place.mstCharacterId == student.CharacterId))
            .FirstOrDefault(talk => student.ProficiencyNum < talk.needNum && talk.needNum <= student.ProficiencyNum + runs);

    public int InstrumentOf(int characterId)
    {
        var played = Turn is null
            ? Array.Find(MasterUtil.GetTable<MstCharacterPlayedInstruments>(), part => (part.mstCharacterId, part.mstMusicId) == (characterId, MusicId))?.mstInstrumentId
            : EventInstruments.Of(characterId, Mst.mstChapterId, EventType, EventProgress.ReachedIn(_player, Turn));
        return played is > 0 and var instrument ? instrument : MasterUtil.Get<MstCharacters>(characterId).instrumentId;
    }

    public ConcertRank RankOf(int score) => EventRules.RankOf(score, Mst.borderS, Mst.borderA, Mst.borderB);

    /// <summary>Notes runs that all ended alike: the goals, the chapter's progress, and how well its students know the stage.</summary>
    public void Note(int runs, int score)
    {
        Record.Note(runs, score, RankOf(score));
        if (Turn is null)
            Chapter.Progress = Math.Min(100, Chapter.Progress + PlayRules.ProgressFor(RankOf(score)) * runs);
        int[] students = Turn is null
            ? [.. StageStudents.JoinedAt(_player, Mst.id).Select(student => student.id)]
            : [.. EventStages.StudentsAt(Mst).Select(student => student.id)];
        foreach (var student in students)
            Book.Students[student].Proficiency += runs;
    }
}

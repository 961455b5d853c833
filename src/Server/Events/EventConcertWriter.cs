/*
 * Turns a formation into the complete replay of an event's concert. Write has PlayScores work out
 * the score first, then adds the player's standing in the event, the piece, the cut-ins and,
 * through Cast, the students on stage. Scores and Write both ask AnniversaryTeam for the piece at
 * the call's time, so the piece that is scored is also the one that is shown. SpecialPoints stands
 * apart from that path and only sums what the cards add, by kind of effect.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Card;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Server.Events;

/// <summary>Works an event's concert out whole before it begins: who stands on stage, which cards are shown, and the score.</summary>
internal static class EventConcertWriter
{
    private const int OnStage = 5, OnSpecialStage = 10;

    /// <summary>
    /// The piece matters to the score only in an anniversary's concerts; all others pass 0.
    /// </summary>
    public static PlayScores Scores(Call call, EventConcert concert, CardFormation formation, CardDetail[] cards) =>
        new(formation, cards, concert.Element, concert.Turn.Id, concert.IsAnniversary ? AnniversaryTeam.MusicOf(concert.Turn, call.Now) : 0);

    public static ConcertEventReplayContents Write(Call call, EventConcert concert, CardFormation formation, int boost, int boostItem)
    {
        var (player, cards, turn) = (call.Player, call.Cards(), concert.Turn);
        // This has to come first: it creates the replay that the lines below fill, and the cut-ins
        // read its CardSkills.
        var play = Scores(call, concert, formation, cards).OfConcert<ConcertEventReplayContents>(concert.Mst.stageBonus, boost);
        play.Gender = player.Gender;
        (play.ConcertLevel, play.EventChapterId, play.EventId) = (concert.Level, concert.Mst.mstEventChapterId, turn.Id);
        play.Progress = EventProgress.ReachedIn(player, turn);
        // The points as they stand now; nothing in this method adds what the concert brings.
        play.EventPoint = player.RoundOf(turn).Points;
        // A raid shows level 0, whatever motivation the round holds.
        play.MotivationLevel = turn.Type is EventTypes.RaidEvent ? 0 : EventRules.MotivationLevel(player.RoundOf(turn).Concerts.MotivationExp);
        play.EventPointBoostItems = boostItem == 0 ? [] : [Item.Create(boostItem, (int)ItemType.EventPointboost, 1)];
        play.MusicId = concert.IsAnniversary ? AnniversaryTeam.MusicOf(turn, call.Now) : 0;
        play.FormationCardIds = Array.ConvertAll(formation.CardDetails, card => card.MstCardId);
        play.Characters = Cast(concert, formation);
        // Each card needs an entry in CardSkills with its id, for its score is read from there;
        // without one this throws.
        play.Cutins = Array.ConvertAll(formation.CardDetails, card => new EventConcertCutin
        {
            CutinCardId = card.MstCardId,
            SettingIllustType = card.SettingIllustType,
            SettingCostumeType = card.SettingCostumeType,
            CardScore = Array.Find(play.CardSkills, skill => skill.MstCardId == card.MstCardId)!.CardScore,
            SpecialEffectType = card.SpecialEffectType,
        });
        return play;
    }

    /// <summary>The event's points that a formation's cards add, by their kinds: high, weak, and given away by the event.</summary>
    public static int[] SpecialPoints(CardFormation formation, int eventId) =>
        Array.ConvertAll([SpecialEffectType.High, SpecialEffectType.Weak, SpecialEffectType.Distribute], effect =>
            formation.CardDetails.Where(card => card.SpecialEffectType == (int)effect).Sum(card => Teams.PointsOf(card, eventId)));

    /// <summary>The formation's students, each once, and then others of the event until the stage is full.</summary>
    private static EventConcertChara[] Cast(EventConcert concert, CardFormation formation)
    {
        int[] own = [.. formation.CardDetails.Select(card => MasterUtil.Get<MstCards>(card.MstCardId).mstCharacterId).Distinct()];
        // Union keeps the order and drops repeats, so the formation's students stay in front and
        // none of them returns as a filler.
        int[] all = [.. own.Union(MasterUtil.GetTable<MstEventStageCharacters>().Where(student => student.eventId == concert.Turn.Id).Select(student => student.mstCharacterId))];
        // An anniversary has no limit. Elsewhere students beyond the limit are cut, fillers first
        // because they come last.
        var places = concert.IsAnniversary ? all.Length : (ConcertStageType)concert.Mst.stageType is ConcertStageType.Special ? OnSpecialStage : OnStage;
        // With 3 own students and 5 places, indexes 3 and 4 are fillers: they stand at positions 4
        // and 5 and are marked IsStageChara.
        return [.. all.Take(places).Select((student, i) => new EventConcertChara { MstCharaId = student, PositionId = i + 1, IsStageChara = i >= own.Length })];
    }
}

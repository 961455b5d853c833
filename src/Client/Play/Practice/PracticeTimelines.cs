/*
 * Turns the data of a practice into the view model of its timelines, one entry per wave in the
 * order of the data. Create picks the timeline of each wave and has CastOf set up its students.
 * CastOf draws one speaker and a limited number of moody students anew for each wave, so two calls
 * with the same data can differ. The spoken line comes from OpeningLine in the first wave and from
 * Line in the later ones.
 */
using Srvn.Timeline;
using static Clubroom.Client.Play.Practice.PracticeDefine;

namespace Clubroom.Client.Play.Practice;

/// <summary>Puts the students of a practice on the stages of its waves, and draws who speaks and who shows her mood.</summary>
internal static class PracticeTimelines
{
    /// <summary>
    /// The first wave is the opening: it gets id 0 and the path of a start timeline. Later waves
    /// keep their own TimelineId and use the ordinary path.
    /// </summary>
    public static PracticeTimelineViewModel Create(PracticeData data, bool isTutorial) => new()
    {
        TimelineData = [.. data.Waves.Select((wave, i) => new PracticeTimelineData
        {
            PracticeTimelineId = i > 0 ? wave.TimelineId : 0,
            TimelinePath = i > 0 ? Rpath.PracticeTimeline(wave.TimelineId) : Rpath.PracticeStartTimeline(wave.TimelineId),
            CharacterData = CastOf(data, wave, isOpening: i == 0, isTutorial),
        })],
    };

    private static PracticeCharacterModel[] CastOf(PracticeData data, PracticeWave wave, bool isOpening, bool isTutorial)
    {
        // Shuffled positions in wave.Characters, whose head is the draw for moods. With three
        // students and a limit of two, an order of 2, 0, 1 lets students 2 and 0 show a mood and
        // sets NoEmote for student 1.
        var places = Enumerable.Range(0, wave.Characters.Length).ToArray();
        Random.Shared.Shuffle(places);
        // Min keeps the range within the array when a wave has fewer students than the limit.
        var moody = places[..Math.Min(EMOTE_MAX_NUM, places.Length)];
        // Holds a PracticeOrder and not an index, as it is compared with that below. The
        // tutorial's opening has a fixed speaker; otherwise one is drawn, which needs at least one
        // student in the wave.
        var speaker = isOpening && isTutorial ? TUTORIAL_START_VOICE_ORDER : wave.Characters[Random.Shared.Next(wave.Characters.Length)].PracticeOrder;
        return [.. wave.Characters.Select((student, i) =>
        {
            // DeckIndex counts from one, so 1 means data.Characters[0].
            var deck = data.Characters[student.DeckIndex - 1];
            // All but the speaker get the default pair, two nulls, which end up as empty texts
            // below. A speaker without a matching line is silent in the same way.
            var (serif, voice) = student.PracticeOrder != speaker ? default
                : isOpening ? OpeningLine(wave.TimelineId, deck.CharacterId, student.PracticeOrder)
                : Line(wave.TimelineId, deck.CharacterId);
            return new PracticeCharacterModel
            {
                Order = student.PracticeOrder,
                CharacterId = deck.CharacterId,
                CostumeId = deck.CostumeId,
                InstrumentId = deck.InstrumentId,
                UseSkill = student.SkillId != 0,
                NoEmote = !moody.Contains(i),
                Serif = serif ?? "",
                VoicePath = voice is { } id ? Rpath.Voice(deck.CharacterId, id) : "",
            };
        })];
    }

    private static (string? Serif, int? Voice) Line(int timelineId, int characterId) =>
        PracticeCharacterModel.LineOf(timelineId, characterId) is { } line ? (line.serif, line.voiceId) : default;

    /// <summary>What a student says at the beginning about the place where she plays.</summary>
    public static (string? Serif, int? Voice) OpeningLine(int timelineId, int characterId, int order) =>
        MasterUtil.GetTable<MstPracticeStartCharacterSerifs>().FirstOrDefault(mst => mst.timelineId == timelineId && mst.mstCharacterId == characterId) is not { } line
            ? default
            : order switch
            {
                1 => (line.order1, line.voiceId1),
                2 => (line.order2, line.voiceId2),
                3 => (line.order3, line.voiceId3),
                4 => (line.order4, line.voiceId4),
                5 => (line.order5, line.voiceId5),
                _ => default,
            };
}

/*
 * Checks the record that is written when a practice starts. It is built in one go from the saved
 * progress, the deck, the stage and the students, and most of its fields are lists joined into
 * text, so the order and the separators are part of what is tested.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;

namespace Clubroom.Client.Tests.Play;

public sealed class PlayEventTests
{
    private const int Melody = 2;

    private readonly CardFormation _formation = new()
    {
        FormationId = 3,
        ActiveUnisonSkillIds = [55],
        CardDetails =
        [
            new() { MstCardId = 1001, RhythmParam = 10, MelodyParam = 3200, MelodyCardPotential = 40, CurrentCardLevel = 30, OverLimit = 1, SkillStep = 2, SkillStepEx = 3, SkillLevel = 4 },
            new() { MstCardId = 1502, MelodyParam = 2900, HarmonyParam = 5 },
        ],
    };

    [Fact]
    public void The_start_of_a_practice_tells_who_plays_and_how_strong_they_are()
    {
        var stage = new MstPracticeCompatible(null, null, 8, 5, borderB: 1000, borderA: 7000, borderS: 9000, 2, 1, Melody);
        StageCharacter Student(int id, int proficiency = 0) => new() { CharacterId = id, Score = 100, HasStageCharacterStory = proficiency > 0, ProficiencyNum = proficiency };
        var record = new Kpi.PracticeStart(
            new() { Progress = 12, Fever = 1, CurrentWave = 1, Waves = [new(), new() { FeverBefore = 60 }] },
            new() { CardFormations = _formation, EvaluationPredictionValue = 6700 },
            stage,
            new() { StageCharacters = [Student(12, 10), Student(3), Student(7, 40)] });

        // The gauge of 60 stands only in the second wave, so CurrentWave 1 is an index that starts
        // at zero.
        Assert.Equal((2, 8, 12, 60, 1, 3), (record.chapter_id, record.stage_id, record.stage_progress, record.fever_gauge_num, record.active_fever_wave_num, record.deck_id));
        // Students are sorted by id, and the other two lists keep that order but leave out whoever
        // has no story: 12 and 7 give "7,12" with "40,10".
        Assert.Equal(("3,7,12", "7,12", "40,10"), (record.join_character_id, record.minitalk_character_id, record.proficiency_num));
        // 6115 is the sum of all parameters of both cards: 10 + 3200 + 2900 + 5.
        Assert.Equal("3,6700,600,6115,55,0", record.score);
        // The stage asks for melody, so only that parameter and its potential are listed; "#"
        // parts the cards.
        Assert.Equal(("1001,3200,40,1001#1502,2900,0,1502", "30,1,2,3,4#0,0,0,0,0"), (record.card_attribute_power, record.card_lv));
    }
}

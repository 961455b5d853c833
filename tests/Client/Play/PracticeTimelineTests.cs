/*
 * Checks how a practice's timeline turns time into calls and states. Each test sets the callbacks
 * it cares for, attaches a timeline written as JSON, and calls Evaluate with rising times; the
 * callbacks write to _told, whose order is then compared. Two tests at the end need no stage: they
 * check the time an animation is sampled at and the terms under which a clip is shown.
 */
using System.Text;
using Clubroom.Engine.Animation;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Define;
using Srvn.Timeline;

namespace Clubroom.Client.Tests.Play;

public sealed class PracticeTimelineTests : IDisposable
{
    private readonly PracticeTimeline _stage = new SceneObject("Stage").Add<PracticeTimeline>();
    private readonly List<string> _told = [];

    public PracticeTimelineTests() => _stage.Owner.MoveTo(Scene.Active);

    public void Dispose() => _stage.Owner.Destroy();

    [Fact]
    public void A_wave_tells_each_of_its_moments_once_and_asks_again_until_it_is_answered()
    {
        // The drop is asked for at 2, 2.25 and 2.5 seconds and answered at the third time. A
        // fourth question would find the queue empty and throw.
        var answers = new Queue<bool>([false, false, true]);
        _stage.OnDropItem = () => Tell("drop", answers.Dequeue());
        _stage.OnSkillCutin = order => Tell($"skill {order}", true);
        _stage.OnPlayInstrument = id => _told.Add($"play {id}");
        _stage.OnStopInstrument = id => _told.Add($"stop {id}");
        _stage.OnCompleteWave = () => _told.Add("end");
        // The group names three characters but only two students are attached, so the third place
        // must stay silent. Skills are told with a student's Order, here 1 and 3, not with the
        // place in the list.
        Attach("""
            { "tracks": [
              { "group": ["Character0", "Character1", "Character2"], "tracks": [
                { "type": "InteractiveMusicTrack", "clips": [{ "start": 0, "length": 2 }] },
                { "type": "SkillTimingTrack", "clips": [{ "start": 0.5, "step": 0.5 }] }] },
              { "type": "DropItemTrack", "clips": [{ "start": 2, "length": 1 }] },
              { "type": "NextWaveTrack", "clips": [{ "start": 3, "length": 0.5 }, { "start": 3.5, "length": 0.5 }] }] }
            """, new() { Order = 1, InstrumentId = 7 }, new() { Order = 3, InstrumentId = 2 });

        var states = new List<PracticeTimeline.States>();
        // A quarter has an exact binary value, so the 17 steps hit 2, 3 and 4 precisely, where
        // clips begin and end.
        for (var time = 0f; time <= 4; time += 0.25f)
            states.Add(_stage.Evaluate(time));
        Assert.Equal(["play 7", "play 2", "skill 1", "skill 3", "stop 7", "stop 2", "drop", "drop", "drop", "end"], _told);
        Assert.True(_stage is { HasDropItemClip: true, HasNextWaveClip: true });
        // The eight are the steps from 0 to 1.75; at 2 the drop begins and the state changes. The
        // instruments stop in that same step, before the first drop is asked for.
        Assert.Equal(8, states.Count(state => state == PracticeTimeline.States.Playing));
        Assert.Equal(PracticeTimeline.States.Complete, states[^1]);
        // The second NextWave clip ends at 4, so 3.9 still lies ahead of the end, even when asked
        // after it.
        Assert.Equal(PracticeTimeline.States.AheadComplete, _stage.Evaluate(3.9f));
    }

    [Fact]
    public void A_student_who_leaves_in_the_middle_falls_silent()
    {
        _stage.OnStopInstrument = id => _told.Add($"stop {id}");
        Attach("""{ "tracks": [{ "group": "Character0", "tracks": [{ "type": "InteractiveMusicTrack", "clips": [{ "start": 0, "length": 2 }] }] }] }""",
            new PracticeCharacterModel { Order = 1, InstrumentId = 7 });
        _stage.Evaluate(1);
        // The clip runs until 2, so at 1 the instrument still sounds, and End itself has to stop
        // it.
        _stage.End();
        Assert.Equal(["stop 7"], _told);
    }

    [Fact]
    public void Support_points_count_in_concerts_that_do_not_show_them()
    {
        // The callback gets the clip's start, 1, and not 1.2, when the start was noticed. The
        // later steps don't count it again.
        _stage.OnSupportPoint = (time, rate) => _told.Add($"{time} {rate}");
        Attach("""{ "tracks": [{ "type": "SupportPointTrack", "clips": [{ "start": 1 }] }, { "type": "LoopTrack", "clips": [{ "start": 0, "length": 4 }] }] }""");
        foreach (var time in (float[])[0.5f, 1.2f, 1.8f, 2.5f, 3])
            _stage.Evaluate(time);
        Assert.Equal(["1 1"], _told);
    }

    [Fact]
    public void Only_unison_skills_that_exist_are_shown()
    {
        // Place 0 has a skill, place 1 a skill whose id is 0, and place 2 none at all; the last
        // two must not be shown.
        _stage.OnUnisonSkill = place => place == 0 ? new() { UnisonSkillId = 3 } : place == 1 ? new() : null;
        _stage.OnUnisonSkillAnim = (place, time) => _told.Add($"{place} {time}");
        Attach("""{ "tracks": [{ "type": "UnisonSkillTimingTrack", "clips": [{ "start": 0 }, { "start": 1 }, { "start": 2 }] }] }""");
        foreach (var time in (float[])[0.5f, 1.5f, 2.5f])
            _stage.Evaluate(time);
        // At 1.5 the first clip is already over and is told its end, 1, so that its animation
        // isn't left in the middle. At 2.5 nothing more is told.
        Assert.Equal(["0 0.5", "0 1"], _told);
    }

    /// <summary>
    /// The animation lasts 2 seconds and StartTime is a share of it: 0.25 * 2 + 0.5 * 2 = 1.5. Past
    /// the end the time is held, 1 * 2 + 0.3 giving 2, or wrapped in a loop, 5 giving 1. In reverse
    /// it counts back from the end: 2 - 0.5.
    /// </summary>
    [Theory]
    [InlineData(1, 1, false, false, 0.3f, 2)]
    [InlineData(0, 0, true, false, 0.3f, 0)]
    [InlineData(0, 1, true, false, 5, 1)]
    [InlineData(0.25f, 2, false, false, 0.5f, 1.5f)]
    [InlineData(0, 1, false, true, 0.5f, 1.5f)]
    public void A_clips_time_leads_to_a_time_of_its_animation(float start, float speed, bool isLoop, bool isReverse, float time, float expected) =>
        Assert.Equal(expected, new AnimationParameters { StartTime = start, Speed = speed, IsLoop = isLoop, IsReverse = isReverse }.GetSampleTime(time, 2));

    [Fact]
    public void Terms_ask_for_rank_and_difficulty_once_they_are_on()
    {
        // As long as Enable is off, the other terms are ignored and everything passes. Once it is
        // on, rank and kind of concert must both fit, and a scenario counts as special just as SP
        // does.
        var terms = new ClipTermsParameter { RankS = true, Special = true };
        Assert.True(terms.Check(ConcertDefine.Rank.RankC, Stage.ConcertType.Normal));
        terms.Enable = true;
        Assert.True(terms.Check(ConcertDefine.Rank.RankS, Stage.ConcertType.Scenario));
        Assert.False(terms.Check(ConcertDefine.Rank.RankA, Stage.ConcertType.SP));
        Assert.False(terms.Check(ConcertDefine.Rank.RankS, Stage.ConcertType.Normal));
    }

    private bool Tell(string what, bool answer)
    {
        _told.Add(what);
        return answer;
    }

    private void Attach(string timeline, params PracticeCharacterModel[] students)
    {
        // No animation file is ever found; these timelines need none.
        AnimationFiles.Register((_, _) => null);
        // Goes through a real bundle, so the reading of timelines is tested too. The bundle is
        // closed when this method returns, while the timeline is evaluated later, so loading must
        // have read all of it.
        using var bundle = Bundle.Open(Bundle.Write(new([], [new("t.playable", "timeline", "0")]), new Dictionary<string, byte[]> { ["0"] = Encoding.UTF8.GetBytes(timeline) }))!;
        _stage.Attach(students, bundle.Load<TimelineAsset>("t.playable")!, null);
    }
}

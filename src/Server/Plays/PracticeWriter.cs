/*
 * Computes all runs of a practice in advance and returns them as an OpenPractice. Write casts the
 * cards and students, then has Play build an opening and four waves for each run, and Sum turn
 * them into a result. Only the first run's waves go into the data; the others leave just their
 * results. The fever gauge and the random numbers are shared by all runs of a writer, so runs and
 * waves must be worked out one after another, in order. The stage itself isn't changed here: the
 * gauge's end state is handed back in the data.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Answers;
using Clubroom.Server.Calls;
using Clubroom.Server.Events;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Card;
using static Define.PracticeLog;
using static Define.Story;

namespace Clubroom.Server.Plays;

/// <summary>Works a practice out whole before it begins: who plays in which wave, what they find, and when fever breaks out.</summary>
internal sealed class PracticeWriter
{
    private const int Waves = 4, Seats = 5, MostStudents = 8;
    private const int FeverMax = 100, FeverWaves = 2;

    /// <summary>From this wave on it is evening, or night where it was evening: the same place has other backgrounds for them, so much higher.</summary>
    private const int LateWave = 3, Later = 100, Night = 200;

    private readonly PlayRules _rules = PlayRules.Current;
    /// <summary>
    /// Drops, skills, timelines and the wording of the log all take numbers from this one sequence,
    /// so one more or one fewer call changes everything decided after it.
    /// </summary>
    private readonly Random _random;
    private readonly PracticeLines _log;
    private readonly PracticeStage _stage;
    /// <summary>
    /// The cards come first, then the students of the stage. DeckIndex counts from 1 in this array,
    /// so readers subtract 1.
    /// </summary>
    private readonly PracticeDeckCharacter[] _characters;
    private readonly Item[] _drops;
    private readonly DateTime _now;
    /// <summary>
    /// The gauge runs from 0 to FeverMax; _feverWaves counts the waves of fever still to be played.
    /// Both start from the chapter's values and carry over from run to run.
    /// </summary>
    private int _fever, _feverWaves;

    private PracticeWriter(PracticeStage stage, PracticeDeckCharacter[] characters, Guid id, DateTime now)
    {
        (_stage, _characters, _fever, _feverWaves, _now) = (stage, characters, stage.Chapter.Fever, stage.Chapter.FeverWaves, now);
        // The first four bytes of the id are the seed. This has to come before the log is made,
        // which shares the generator.
        _random = new(BitConverter.ToInt32(id.ToByteArray()));
        _log = new(_random);
        _drops = MstPracticeDropsCompatible.Get(stage.Mst.id, stage.EventType, StageCampaigns.LimitedDrops(now));
    }

    public static OpenPractice Write(Call call, PracticeStage stage, CardFormation formation, int runs)
    {
        var (player, cards, id) = (call.Player, call.Cards(), NewId(call.Desk.Chance));
        var (practice, eventId) = (stage.Mst, stage.Turn?.Id ?? 0);
        var writer = new PracticeWriter(stage, Cast(stage, formation, cards, runs), id, call.Now);
        var (data, details) = (new PracticeData
        {
            UuId = id.ToString("N"),
            EventId = eventId,
            IsFreeMode = stage.Turn is not null && !EventProgress.IsInStory(stage.Turn, player.RoundOf(stage.Turn)),
            StageId = practice.id,
            ChallengeCount = runs,
            LetsCheckBgId = writer.Background,
            Progress = stage.Turn is null ? stage.Progress : EventProgress.ReachedIn(player, stage.Turn),
            MaxRecordScore = stage.Record.BestScore,
            Fever = stage.Chapter.Fever,
            FeverMax = FeverMax,
            AdvName = player.AdvName,
            Gender = player.Gender,
            Characters = writer._characters,
        }, new List<PracticeResultDetail>());
        data.Waves = writer.Play();
        // Comes after the first run, whose waves are in the data by now, and before the others. It
        // gets the writer's generator, so moving it could change what the later runs roll.
        if (stage.Turn is not null)
            RaidConcerts.Announce(stage.Turn, player.RoundOf(stage.Turn), data, call.Now, writer._random);
        // The first run is summed here and the loop plays the rest: for 3 runs it goes round
        // twice. Each Play goes on with the gauge as the one before left it.
        details.Add(writer.Sum(data.Waves));
        while (details.Count < runs)
            details.Add(writer.Sum(writer.Play()));
        (data.AfterFever, data.AfterFeverWaveNum) = (writer._fever, writer._feverWaves);
        return new()
        {
            Data = data,
            EventStart = stage.Turn?.Period.Start ?? default,
            Formation = formation,
            SupportPoint = CardFormationUtil.GetSurpportTotalParameter(formation, cards, (AttributeType)practice.element, includeSp: eventId != 0, eventId),
            Runs = details,
        };
    }

    /// <summary>All else that chance decides in a practice follows from its id.</summary>
    private static Guid NewId(Random chance)
    {
        var id = new byte[16];
        chance.NextBytes(id);
        return new(id);
    }

    private int Background => MstPlaceCompatible.GetMstPlace(_stage.Mst.mstPlaceId, _stage.EventType).backgroundId;

    /// <summary>The cards of the formation, and then the students of the stage, of whom one conducts the practices of events.</summary>
    private static PracticeDeckCharacter[] Cast(PracticeStage stage, CardFormation formation, CardDetail[] cards, int runs)
    {
        // Scores are matched to cards by position, so both must keep the order of the formation.
        // Students fill what is left of MostStudents: five cards leave room for three.
        var scores = new PlayScores(formation, cards, (AttributeType)stage.Mst.element, stage.Turn?.Id ?? 0).OfPractice();
        PracticeDeckCharacter[] cast =
        [
            .. formation.CardDetails.Zip(scores, (card, score) =>
            {
                var mst = MasterUtil.Get<MstCards>(card.MstCardId);
                return new PracticeDeckCharacter
                {
                    CardDetail = card,
                    CharacterId = mst.mstCharacterId,
                    CostumeId = card.SettingCostumeType == (int)SettingType.AfterOverLimit ? mst.afterSdCostumeId : mst.beforeSdCostumeId,
                    InstrumentId = stage.InstrumentOf(mst.mstCharacterId),
                    Score = score,
                };
            }),
            .. stage.Students(runs).Take(MostStudents - formation.CardDetails.Length).Select((student, i) =>
            {
                // The talk is looked up for all runs together, so a student can release one talk
                // at most in the whole practice.
                var talk = stage.TalkWith(student, runs);
                return new PracticeDeckCharacter
                {
                    CharacterId = student.CharacterId,
                    CostumeId = student.CostumeId,
                    InstrumentId = stage.InstrumentOf(student.CharacterId),
                    Score = student.Score,
                    IsStageCharacter = true,
                    IsConductor = stage.Turn is not null && i == 0,
                    ReleaseStoryId = talk?.id ?? 0,
                    ReleaseStoryType = talk is null ? 0 : (int)StoryType.MiniTalk,
                };
            }),
        ];
        // Needs the finished cast, since a card and a student of the stage may be the same
        // character.
        DressAlike(cast);
        return cast;
    }

    /// <summary>However often a student is in the cast, she wears one costume from the first wave to the result: that of her card, or what she conducts in.</summary>
    private static void DressAlike(PracticeDeckCharacter[] cast)
    {
        foreach (var same in cast.GroupBy(student => student.CharacterId))
        {
            // Cards stand before students in the cast, so the first of a group is a card whenever
            // there is one; only a conductor goes before it.
            var costume = (same.FirstOrDefault(student => student.IsConductor) ?? same.First()).CostumeId;
            foreach (var student in same)
                student.CostumeId = costume;
        }
    }

    /// <summary>The opening, in which the students of the cards come in, and the waves.</summary>
    private PracticeWave[] Play()
    {
        var background = Background;
        int[] timelines = [.. Enumerable.Range(1, Waves)];
        _random.Shuffle(timelines);
        // Where the next wave begins in the cast. The lambda below moves it on, so the waves must
        // be made once and in order.
        var next = 0;
        return
        [
            new() { TimelineId = 1, BackgroundId = background, Characters = Seat([.. Enumerable.Range(0, _characters.Length).Where(i => !_characters[i].IsStageCharacter)]) },
            .. timelines.Select((timeline, i) =>
            {
                // Goes round the whole cast from there. With eight different characters the waves
                // seat places 0 to 4, then 5, 6, 7, 0, 1, then 2 to 6, then 7, 0, 1, 2, 3. All
                // places are passed on, not just five, so that Seat can skip a character who comes
                // twice and still fill its seats.
                var places = Enumerable.Range(next, _characters.Length).Select(place => place % _characters.Length).ToArray();
                next += Seats;
                // A background of 12 stays 12 in waves 1 and 2 and becomes 112 in waves 3 and 4;
                // 112 becomes 212, and 212 stays.
                return PlayWave(i + 1, timeline, background + (i + 1 >= LateWave && background < Night ? Later : 0), Seat(places));
            }),
        ];
    }

    /// <summary>Gives seats to different students, in the order in which they come. Few sit in the middle, where the soloist is.</summary>
    private PracticeWaveCharacter[] Seat(int[] places)
    {
        int[] seated = [.. places.DistinctBy(place => _characters[place].CharacterId).Take(Seats)];
        // Five students sit at 1 to 5, three at 2 to 4 and one at 3. Whole-number division puts
        // two at 2 and 3.
        var first = (Seats - seated.Length) / 2 + 1;
        return Array.ConvertAll(seated, place => new PracticeWaveCharacter { DeckIndex = place + 1, PracticeOrder = first + Array.IndexOf(seated, place) });
    }

    private PracticeWave PlayWave(int number, int timeline, int background, PracticeWaveCharacter[] students)
    {
        // Settled before anything happens, so a gauge that fills up in this wave brings fever only
        // from the next one on.
        var isFever = _feverWaves > 0;
        _log.Tell(number == 1 ? LogMessageTypes.StartPractice : LogMessageTypes.StartWave);
        // Told in the first wave of a fever, and again in the first wave of a run that begins with
        // fever left over.
        if (_feverWaves == FeverWaves || isFever && number == 1)
            _log.Tell(LogMessageTypes.StartFever);

        var before = _fever;
        // Must come before the skill, which adds its find to the DropItems set here.
        foreach (var student in students)
            student.DropItems = Find(student, isFever);
        // One roll decides whether there is a skill at all, a second one who uses it; a wave has
        // one at most.
        var heat = _rules.feverOfWave + (_random.Next(100) < _rules.skillPercent ? UseSkill(students[_random.Next(students.Length)], isFever) : 0);
        // Has to stand between reading the gauge for FeverBefore and for FeverAfter. FeverRemain
        // is read afterwards too, so it shows 1 in the first wave of a fever and 0 in the second.
        Warm(heat, isFever);
        return new()
        {
            TimelineId = timeline,
            BackgroundId = background,
            IsFever = isFever,
            FeverBefore = before,
            FeverAfter = _fever,
            FeverRemain = isFever ? _feverWaves : 0,
            FeverRemainMax = isFever ? FeverWaves : 0,
            Characters = students,
            LogMessages = _log.Take(),
        };
    }

    /// <summary>What a student finds; in a fever there is always something.</summary>
    private Item[] Find(PracticeWaveCharacter student, bool isFever)
    {
        var found = new List<Item>();
        // The usual find is rolled in a fever as well, so a student can then find two things.
        if (_random.Next(100) < _rules.dropPercent)
            found.Add(Draw(student, LogMessageTypes.DropItem));
        if (isFever)
            found.Add(Draw(student, LogMessageTypes.FeverDropItem));
        return [.. found];
    }

    private Item Draw(PracticeWaveCharacter student, LogMessageTypes moment)
    {
        var character = _characters[student.DeckIndex - 1].CharacterId;
        // Each row is equally likely, so a thing on two rows comes twice as often. The list must
        // not be empty. The character is needed for rows that name no item of their own.
        var item = _rules.Make(_drops[_random.Next(_drops.Length)], character);
        // The log may leave the line out once it has enough of them; the item is given all the
        // same.
        _log.Tell(moment, character, item: item);
        return item;
    }

    /// <summary>A skill finds something more, warms the practice up, or does both.</summary>
    /// <returns>What it adds to the fever gauge.</returns>
    private int UseSkill(PracticeWaveCharacter student, bool isFever)
    {
        var character = _characters[student.DeckIndex - 1].CharacterId;
        var place = MstStageCharacterCompatible.GetMstPracticeStageCharacter(_stage.Mst.mstChapterId, character, _stage.EventType);
        // Sum counts the skills used by this number and takes 0 for none.
        student.SkillId = place.mstStageCharacterSkillId;
        _log.Tell(LogMessageTypes.ExecSkill, character, skill: place.skillName);

        var type = MasterUtil.Get<MstStageCharacterSkills>(student.SkillId).skillType;
        // Outside a fever, type 1 only finds, type 2 only warms and other types do both. In a
        // fever the gauge can't rise, so each type finds something instead.
        var (finds, warms) = (type != 2 || isFever, type != 1 && !isFever);
        if (finds)
            student.DropItems = [.. student.DropItems, Draw(student, LogMessageTypes.SkillDropItem)];
        if (warms)
            _log.Tell(LogMessageTypes.SkillGainFever, character);
        return warms ? _rules.feverOfSkill : 0;
    }

    /// <summary>Moves the gauge on. Once it is full, the next waves are fever, be it in the next practice.</summary>
    private void Warm(int heat, bool isFever)
    {
        if (!isFever)
        {
            _log.Tell(LogMessageTypes.GainFever);
            // From 90, a heat of 15 gives 100 and the rest is lost; two waves of fever follow.
            // From 60 it gives 75, and none follow.
            _fever = Math.Min(FeverMax, _fever + heat);
            _feverWaves = _fever == FeverMax ? FeverWaves : 0;
            return;
        }
        _feverWaves--;
        // The gauge stays full until the last wave of fever, then drops to 0 at once and fills
        // anew.
        _fever = _feverWaves > 0 ? FeverMax : 0;
        if (_feverWaves == 0)
            _log.Tell(LogMessageTypes.EndFever);
    }

    private PracticeResultDetail Sum(PracticeWave[] waves)
    {
        // The rank comes from the scores of the whole cast, not from the waves, so it is the same
        // for each run. Skills are counted by character, even if she sits in the cast twice.
        // Campaigns multiply the finds before they are merged.
        var students = waves.SelectMany(wave => wave.Characters).ToArray();
        return new()
        {
            ScoreRank = (int)_stage.RankOf(_characters.Sum(character => character.Score)),
            ActiveFeverWaveNum = waves.Count(wave => wave.IsFever),
            ActiveCharacterSkills =
            [
                .. students.Where(student => student.SkillId != 0)
                    .CountBy(student => _characters[student.DeckIndex - 1].CharacterId)
                    .Select(uses => new PracticeActiveCharacterSkill { MstCharacterId = uses.Key, ActiveSkillNum = uses.Value }),
            ],
            DropItems = [.. Util.Item.MergeItemList(StageCampaigns.Multiply(students.SelectMany(student => student.DropItems), _now))],
        };
    }
}

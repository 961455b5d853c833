/*
 * Shows the student notebook and lets the player choose a student's costume. The list takes a
 * summary of each student from Describe; a student's page is put together from her cards, the
 * stills of stories and cards, and her costumes. Cards and stills that the player lacks are sent
 * too, marked as closed and with a hint on how to get them. Of these requests, the costume choice
 * is the one that writes to the player here.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.StudentNoteBook;

namespace Clubroom.Server.Answers;

/// <summary>A still of a story that is wider than the screen.</summary>
internal sealed record WideStill(int id);

/// <summary>The student notebook: all students, and each one's own page.</summary>
internal sealed class NotebookAnswers : AnswerFamily
{
    public NotebookAnswers()
    {
        On(new StudentNotebookGet(), call => new() { StudentNotebooks = [.. Wardrobe.Students().Select(student => Describe(call.Player, student.id))] });
        // The id in the request is the student's, and each of these lists and flags is asked for
        // with it.
        On(new StudentNotebookmstCharaIdGet(), call => new()
        {
            CardList = CardsOf(call, call.Id()),
            StillList = new() { StoryStillList = StoryStillsOf(call.Player, call.Id()), CardStillList = CardStillsOf(call.Player, call.Id()) },
            CostumeList = call.Player.CostumesOf(call.Id()),
            IsNewVoiceFlag = call.Player.HasNewVoice(call.Id()),
            IsNewStoryFlag = call.Player.HasNewStory(call.Id()),
            IsNewMemoriesFlag = call.Player.HasNewMemory(call.Id()),
        });
        On(new StudentNotebookmstCharaIdCostumePost(), (call, choice) =>
        {
            // The choice must be among this student's costumes and open, so another student's
            // costume is refused like one that is still locked.
            if (!call.Player.CostumesOf(call.Id()).Any(costume => costume.MstCostumeId == choice.CostumeId && costume.IsOpen))
                throw new Refusal(RvbExceptionCode.ApiException, "その衣装はまだえらべません");
            call.Player.BondWith(call.Id()).CostumeId = choice.CostumeId;
        });
    }

    private static StudentNotebookData Describe(Player player, int student)
    {
        // The potentials of all her cards that the player owns are added up, so a student without
        // cards gets 0 in the three values. The array keeps PotentialOf from running again for
        // each sum. A student without a bond entry likewise has 0 points.
        var potentials = player.Cards.Where(card => card.Mst.mstCharacterId == student).Select(CardCase.PotentialOf).ToArray();
        return new()
        {
            MstCharaId = student,
            MstCostumeId = player.CostumeOf(student),
            BondsLevel = player.BondLevelOf(student),
            BondsNum = player.Bonds.GetValueOrDefault(student)?.Points ?? 0,
            PotentialRhythmParam = potentials.Sum(potential => potential.RhythmParam),
            PotentialMelodyParam = potentials.Sum(potential => potential.MelodyParam),
            PotentialHarmonyParam = potentials.Sum(potential => potential.HarmonyParam),
            IsNewFlag = player.HasNews(student),
        };
    }

    /// <summary>Stills of the stories in which the student appears: single ones first, then sets, then wide ones.</summary>
    private static StoryStillData[] StoryStillsOf(Player player, int student)
    {
        var stills = MasterUtil.GetTable<MstStoryStills>();
        // The index can name several students for one still, so a still may appear on more than
        // one page.
        var hers = MasterUtil.GetTable<MstStoryStillSearchIndexes>().Where(index => index.mstCharacterId == student).Select(index => index.mstStoryStillId).ToHashSet();
        // A still that is its own parent heads its group, and the heads alone are listed; the
        // student must be indexed under the head's id. KindOf counts the head too: a count of 1 is
        // a single still, 3 is a set of three, and a wide still is wide whatever its count. The
        // sort is stable, so stills of one type keep the order of the table.
        return
        [
            .. stills.Where(still => still.parentStillId == still.id && hers.Contains(still.id)).Select(still =>
            {
                // The title serves twice, as headline and in the hint that says which story opens
                // the still. Reading that story is the whole condition.
                var title = MasterUtil.Get<MstMainStories>(still.storyId).title ?? "";
                return new StoryStillData
                {
                    HeadLine = title,
                    StillId = still.id,
                    StillType = (int)KindOf(still),
                    IsOpen = player.Stories.HasRead(Define.Story.StoryType.Main, still.storyId),
                    ReleaseDescription = $"メインストーリー「{title}」を読む",
                };
            }).OrderBy(still => still.StillType),
        ];
    }

    /// <summary>One that others are listed under is a set.</summary>
    private static PanelStillType KindOf(MstStoryStills still) =>
        MasterUtil.Find<WideStill>(still.id) is not null ? PanelStillType.SingleWide
        : MasterUtil.GetTable<MstStoryStills>().Count(other => other.parentStillId == still.id) > 1 ? PanelStillType.Multi
        : PanelStillType.Single;

    /// <summary>
    /// Gives one entry for each still of a card, not for each card. With stills at 0 and 4, a card
    /// owned at limit break 2 opens the first and leaves the second closed. A card that the player
    /// lacks is null here, which closes even the still at 0.
    /// </summary>
    private static CardStillData[] CardStillsOf(Player player, int student) =>
    [
        .. from still in MasterUtil.GetTable<MstCardStills>()
           join card in MasterUtil.GetTable<MstCards>() on still.mstCardId equals card.id
           where card.mstCharacterId == student
           let owned = player.Cards.Find(owned => owned.MstCardId == card.id)
           select new CardStillData
           {
               CardId = card.id,
               OverLimit = still.overLimit,
               IsOpen = owned is not null && owned.OverLimit >= still.overLimit,
               ReleaseDescription = still.overLimit == 0 ? $"「{card.name}」を手に入れる" : $"「{card.name}」を上限解放する",
           },
    ];

    /// <summary>Her cards; those that the player lacks come as they would be on the first day.</summary>
    private static CardData[] CardsOf(Call call, int student)
    {
        // Cards whose start is still to come are left out, so the page doesn't give them away. For
        // a card that the player lacks, a new one with just its id stands in; it isn't added to
        // the player's cards.
        var cards = MasterUtil.GetTable<MstCards>()
            .Where(mst => mst.mstCharacterId == student && Period.Of(mst.startAt, null).Start <= call.Now)
            .Select(mst => call.Player.Cards.Find(card => card.MstCardId == mst.id) ?? new() { MstCardId = mst.id })
            .ToArray();
        return
        [
            .. call.Player.Describe(cards, call.Now).Select(card => new CardData
            {
                CardDetail = card,
                IsOpen = call.Player.Owns(card.MstCardId),
                ReleaseDescription = call.Player.Owns(card.MstCardId) ? "" : "ガチャで仲間になることがあります。",
            }),
        ];
    }
}

/*
 * Answers the calls about a player's cards: the top and list screens, a single card, its look, and
 * three ways of strengthening it by levels, limit steps and record steps. The constructor ties
 * each request to a lambda or a method. The strengthening methods follow one course: find the
 * owned card, refuse what the rules forbid, pay through the player, change the card, report the
 * deed, and describe the card and the remaining stock. Their own checks come before the first
 * payment, so a wish refused there costs nothing.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using MasterModel;
using static Define.Card;

namespace Clubroom.Server.Answers;

/// <summary>The player's cards: looking at them, choosing how they look, making them stronger.</summary>
internal sealed class CardAnswers : AnswerFamily
{
    public CardAnswers()
    {
        On(new CardsTopGet(), call => new()
        {
            CharacterId = call.Player.Home.CharacterId,
            CostumeId = call.Player.CostumeOf(call.Player.Home.CharacterId),
        });
        On(new CardsListGet(), call => new()
        {
            Cards = call.Player.Describe(call.Player.Cards, call.Now),
            LevelItems = AllOf<MstItemCardExps>(call.Player, ItemType.CardBuildUp),
            SkillElementItems = AllOf<MstItemCardSkillElements>(call.Player, ItemType.SkillElement),
            SkillInstrumentItems = AllOf<MstItemCardSkillInstruments>(call.Player, ItemType.SkillInstrument),
            SkillCharacterItems = KeysOf(call.Player),
            OverLimitItem = PiecesOf(call.Player),
            OverLimitSkipFlag = call.Player.SkipsOverLimitMotion,
            SkillSkipFlag = call.Player.SkipsRecordMotion,
        });
        On(new CardsuserIdmstCardIdGet(), ShowCard);
        On(new CardsmstCardIdChangeSettingPost(), ChangeSetting);
        On(new CardsEnhancemstCardIdLevelPost(), RaiseLevel);
        On(new CardsEnhancemstCardIdOverLimitPost(), RaiseLimit);
        // Both records go through ReleaseRecord: isExtra picks the list of notes and the step
        // counter on the card, the type argument picks the answer to fill.
        On(new CardsEnhancemstCardIdSkillPost(), (call, wish) => ReleaseRecord<CardsEnhancemstCardIdSkillContents>(call, isExtra: false, wish));
        On(new CardsEnhancemstCardIdSkillExPost(), (call, wish) => ReleaseRecord<CardsEnhancemstCardIdSkillExContents>(call, isExtra: true, wish));
    }

    /// <summary>Every item of a kind, also those that the player has none of.</summary>
    private static Item[] AllOf<T>(Player player, ItemType type) where T : class, IMstItem =>
        [.. MasterUtil.GetTable<T>().OrderBy(mst => mst.id).Select(mst => Item.Create(mst.id, (int)type, player.Count(type, mst.id)))];

    /// <summary>
    /// The answers have one field for both kinds, so they are joined: the ordinary ones first, then
    /// those of events, each part sorted by id.
    /// </summary>
    private static Item[] KeysOf(Player player) =>
        [.. AllOf<MstItemCardSkillCharacters>(player, ItemType.SkillCharacter), .. AllOf<MstItemCardSkillEventCards>(player, ItemType.EventSkillCharacter)];

    /// <summary>
    /// AllOf sorts by id, so this is the row with the lowest id. The table needs at least one row,
    /// as the index throws on an empty one.
    /// </summary>
    private static Item PiecesOf(Player player) => AllOf<MstItemCardOverlimits>(player, ItemType.CardPoint)[0];

    /// <summary>
    /// Looks only among the caller's own cards, by the first id of the call, and refuses if there
    /// is none. Callers therefore get a card that is not null, and what they change on it stays
    /// with the player.
    /// </summary>
    private static OwnedCard Find(Call call) => call.Player.Cards.Find(card => card.MstCardId == call.Id())
        ?? throw new Refusal(RvbExceptionCode.ApiException, "持っていないカードです");

    /// <summary>A card that its owner doesn't have is shown as a new one: so players look at what they can win.</summary>
    private static CardsuserIdmstCardIdContents ShowCard(Call call)
    {
        // A first id of 0 means the caller, any other the person it names. The card is then sought
        // and described from that owner's side, not the caller's.
        var owner = call.Id() == 0 ? call.Player : call.Person().Player;
        var owned = owner.Cards.Find(card => card.MstCardId == call.Id(1));
        var card = owned ?? new() { MstCardId = Call.Row<MstCards>(call.Id(1)).id };
        var student = card.Mst.mstCharacterId;
        // A unison skill is listed if the card's character takes part in it and it either belongs
        // to no event (eventId 0) or to one that is running now.
        return new()
        {
            CardDetail = owner.Describe(card, call.Now),
            CardDetailSerifs = CardLines.Of(card, isOwned: owned is not null),
            UnisonSkills = [.. MasterUtil.GetTable<MstUnisonSkills>()
                .Where(skill => CardFormationUtil.CharactersOf(skill).Contains(student) && (skill.eventId == 0 || IsOn(skill.eventId, call.Now)))
                .Select(skill => new UnisonSkill { MstUnisonSkillId = skill.id })],
        };
    }

    /// <summary>
    /// An event id without a row in the table counts as not running.
    /// </summary>
    private static bool IsOn(int eventId, DateTime now) =>
        MasterUtil.Find<MstEvents>(eventId) is { } its && Period.Of(its.startAt, its.endAt).Includes(now);

    private static void ChangeSetting(Call call, CardsmstCardIdChangeSettingSchemaPost setting)
    {
        var card = Find(call);
        var (illust, costume) = ((SettingType)setting.SettingIllustType, (SettingType)setting.SettingCostumeType);
        // A cast turns any number into an enum value, so IsDefined has to sort out the unknown
        // ones. A card with OverLimit 0 may only have both settings at their default: (default,
        // default) passes, a pair with one other value is refused. From OverLimit 1 on, each
        // defined pair is allowed.
        if (!Enum.IsDefined(illust) || !Enum.IsDefined(costume) || (card.OverLimit == 0 && (illust, costume) != default))
            throw new Refusal(RvbExceptionCode.ApiException, "まだえらべません");
        (card.IllustType, card.CostumeType) = (illust, costume);
    }

    private static CardsEnhancemstCardIdLevelContents RaiseLevel(Call call, CardsEnhancemstCardIdLevelSchemaPost chosen)
    {
        var (player, card) = (call.Player, Find(call));
        // Entries of 0 are dropped first, so a list of nothing but zeros counts as empty and is
        // refused. Negative numbers are refused before they can reach Pay, and a card at MaxLevel
        // is refused so that no items are spent on it in vain.
        var used = chosen.LevelItems.Where(item => item.ItemNum != 0).ToArray();
        if (used.Length == 0 || used.Any(item => item.ItemNum < 0) || card.Level == card.MaxLevel)
            throw new Refusal(RvbExceptionCode.ApiException, "きたえられません");

        // Experience is summed over all entries and given once after the loop. Three items with
        // exp 100 and requiredCoin 50 take 3 items and 150 coins and add 300. The products are
        // checked, so one too large throws instead of wrapping round to a wrong price.
        var exp = 0;
        foreach (var item in used)
        {
            var mst = Call.Row<MstItemCardExps>(item.ItemId);
            player.Pay(ItemType.CardBuildUp, mst.id, item.ItemNum, isReported: true);
            player.Pay(ItemType.VirtualCoin, 1, checked(mst.requiredCoin * item.ItemNum), isReported: true);
            exp += checked(mst.exp * item.ItemNum);
        }
        player.Train(card, exp, call.Now);
        player.Do(Deed.LevelCardUp);
        player.OpenWhatIsDue(call.Now);
        // Built after payment and training, so that it shows the card's new state and the items
        // that are left.
        return new()
        {
            Card = player.Describe(card, call.Now),
            LevelItems = AllOf<MstItemCardExps>(player, ItemType.CardBuildUp),
        };
    }

    private static CardsEnhancemstCardIdOverLimitContents RaiseLimit(Call call, CardsEnhancemstCardIdOverLimitSchemaPost choice)
    {
        var (player, card) = (call.Player, Find(call));
        // Two reasons to refuse: the card has reached the maximum of its master row, or the date
        // from which its limit may be raised has not come yet.
        if (card.OverLimit >= card.Mst.maxOverLimit || !Period.Of(card.Mst.overLimitReleaseAt, null).Includes(call.Now))
            throw new Refusal(RvbExceptionCode.ApiException, "これ以上は上限解放できません");

        // The price is that of the step about to be reached, so it must be paid before RaiseLimit:
        // a card at OverLimit 2 pays the rows of its rarity for 3. Raised first, it would be
        // charged for 4. A step may have several rows, and each is paid.
        foreach (var cost in MasterUtil.GetTable<MstCardEnhanceOverLimitItems>().Where(cost => cost.rarity == card.Mst.rarity && cost.overLimit == card.OverLimit + 1))
            player.Pay((ItemType)cost.itemType, 1, cost.itemNum, isReported: true);
        card.RaiseLimit();
        player.Do(Deed.RaiseOverLimit);
        // Kept on the player and sent back with the card list as OverLimitSkipFlag.
        player.SkipsOverLimitMotion = choice.OverLimitSkipFlag;
        return new()
        {
            Card = player.Describe(card, call.Now),
            OverLimitItem = PiecesOf(player),
        };
    }

    /// <summary>Takes the notes of a record up to a step: with items, or a single one with notes.</summary>
    private static T ReleaseRecord<T>(Call call, bool isExtra, CardSkillReleaseSchemaPost wish) where T : CardSkillReleaseContents, new()
    {
        var (player, card) = (call.Player, Find(call));
        var record = CardRecord.NotesOf(card.Mst, isExtra);
        // Takes the notes after the card's present step up to the wished one: from step 3 with
        // StepTo 5 these are 4 and 5. With StepTo 3 nothing is left, so asking again for a step
        // already taken is refused below.
        var notes = record.Where(note => note.Step > (isExtra ? card.SkillStepEx : card.SkillStep) && note.Step <= wish.StepTo).ToArray();
        // Each && pair is a reason of its own. Refused are an empty choice, a step past the
        // record's last, a note that needs a higher card level, more than one note when paying
        // with UseNotes, and the extra record while the ordinary one is unfinished.
        if (notes.Length == 0 || wish.StepTo > record[^1].Step || notes.Any(note => note.NeedCardLevel > card.Level)
            || wish.UseNotes && notes.Length > 1 || isExtra && card.SkillStep < CardRecord.NotesOf(card.Mst, isExtra: false)[^1].Step)
            throw new Refusal(RvbExceptionCode.ApiException, "まだ解放できません");

        // The check above lets only a single note through with UseNotes, so notes[0] is the whole
        // price. Otherwise the items of all chosen notes are paid.
        if (wish.UseNotes)
            player.Pay(ItemType.Money, 1, notes[0].NeedNotesNum);
        else
            foreach (var cost in notes.SelectMany(note => note.NeedItems))
                player.Pay((ItemType)cost.ItemType, cost.ItemId, cost.ItemNum, isReported: true);

        (isExtra ? ref card.SkillStepEx : ref card.SkillStep) = wish.StepTo;
        player.SkipsRecordMotion = wish.SkillSkipFlag;
        // All else that a note brings is part of the card.
        foreach (var prize in notes.Select(note => note.Prizes!).Where(prize => (ItemType)prize.ItemType is ItemType.BeforePortrait or ItemType.AfterPortrait))
            player.GiveOrSend(prize, $"「{card.Mst.nickname}」のレコード", call.Now);
        // Reported once for each note, not for each call: releasing steps 4 and 5 together counts
        // as two.
        foreach (var _ in notes)
            player.Do(Deed.ReleaseRecordStep);
        return new()
        {
            Card = player.Describe(card, call.Now),
            SkillElementItems = AllOf<MstItemCardSkillElements>(player, ItemType.SkillElement),
            SkillInstrumentItems = AllOf<MstItemCardSkillInstruments>(player, ItemType.SkillInstrument),
            SkillCharacterItems = KeysOf(player),
        };
    }
}

/*
 * Shows, fills, names and proposes the player's formations. Saving by hand and saving an automatic
 * team both end in Change, so a proposed team passes the same checks as a chosen one; the plain
 * proposal call saves nothing. TypeOf and NumberOf turn the raw numbers of a request into valid
 * ones or refuse. Formations count from 1 in requests and from 0 in the lists, hence the - 1 at
 * each access.
 */
using System.Globalization;
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;
using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Stage;

namespace Clubroom.Server.Answers;

/// <summary>The formations of five cards for practices and concerts.</summary>
internal sealed class DeckAnswers : AnswerFamily
{
    private const int LongestName = 10;

    public DeckAnswers()
    {
        On(new DeckGet(), call =>
        {
            var (player, cards) = (call.Player, call.Cards());
            return new()
            {
                PracticeFormations = player.Describe(StageType.Practice, cards),
                ConcertFormations = player.Describe(StageType.Concert, cards),
                Cards = cards,
                PracticeGroupSetType = (int)player.Formations.PracticeSetting,
                ConcertGroupSetType = (int)player.Formations.ConcertSetting,
            };
        });
        On(new DeckChangePost(), (call, change) => new() { Formation = Change(call, change.DeckType, change.DeckNo, change.MstCardIds) });
        On(new DeckAutoPost(), (call, wish) => new()
        {
            Formation = Change(call, wish.DeckType, wish.DeckNo, Propose(call, wish.StatusType, wish.Element, wish.EventId)),
        });
        // The three ids of the path are the aim, the element and the event, in this order.
        On(new DeckAutostatusTypeelementeventIdGet(), call => new() { CardIds = Propose(call, call.Id(), call.Id(1), call.Id(2)) });
        On(new DeckNamePost(), Rename);
        On(new DeckSettingPost(), (call, setting) =>
        {
            call.Player.Formations.PracticeSetting = Checked(setting.PracticeGroupSetType);
            call.Player.Formations.ConcertSetting = Checked(setting.ConcertGroupSetType);
        });
    }

    /// <summary>The number of a formation that the player has, counted from 1.</summary>
    public static int NumberOf(int number) =>
        number is >= 1 and <= FormationBook.Formations ? number : throw new Refusal(RvbExceptionCode.ApiException, "その編成はありません");

    private static CardFormation Change(Call call, int deckType, int number, int[] cards)
    {
        var (player, type) = (call.Player, TypeOf(deckType));
        // Both counts are needed: the distinct count alone would let 1, 2, 3, 4, 5, 5 pass, the
        // length alone 1, 1, 2, 3, 4. Each card must also belong to the player.
        if (cards.Distinct().Count() != FORMATION_NUM_MIN || cards.Length != FORMATION_NUM_MIN || !cards.All(player.Owns))
            throw new Refusal(RvbExceptionCode.ApiException, "編成には、持っているカードを5枚えらんでください");

        // NumberOf refuses a wrong number before anything is stored, so the old cards then stay as
        // they were.
        player.Formations.Of(type)[NumberOf(number) - 1].CardIds = [.. cards];
        // Described after saving, so that the active unison skills are those of the new cards; the
        // second deed below depends on them.
        var formation = player.Describe(type, number, call.Cards());
        player.Do(Deed.SaveFormation);
        if (formation.ActiveUnisonSkillIds.Length > 0)
            player.Do(Deed.FormUnisonSkill);
        return formation;
    }

    /// <summary>Screens outside of an event ask with no event, and mean the one that runs.</summary>
    private static int[] Propose(Call call, int aim, int element, int eventId) => Teams.Strongest(
        call.Cards(), (TeamAim)aim, (AttributeType)element,
        eventId != 0 ? eventId : Missions.RunningEvent(call.Now));

    private static DeckNameContents Rename(Call call, DeckNameSchemaPost change)
    {
        var name = change.DeckName;
        // Length is counted in text elements, so a character made of several code units, such as
        // an emoji, counts as one. The test for null comes first because StringInfo doesn't take
        // null.
        if (string.IsNullOrWhiteSpace(name) || new StringInfo(name).LengthInTextElements > LongestName || !TutorialAnswers.IsAllowed(name))
            throw new Refusal(RvbExceptionCode.NG_NAME_CODE, "使えない名前です");

        var type = TypeOf(change.DeckType);
        call.Player.Formations.Of(type)[NumberOf(change.DeckNo) - 1].Name = name;
        return new() { Formation = call.Player.Describe(type, change.DeckNo, call.Cards()) };
    }

    /// <summary>
    /// The cast accepts any number, so only values defined in StageType are let through.
    /// </summary>
    private static StageType TypeOf(int deckType) =>
        Enum.IsDefined((StageType)deckType) ? (StageType)deckType : throw new Refusal(RvbExceptionCode.ApiException, "その編成はありません");

    /// <summary>
    /// Doesn't refuse: whatever is not Element becomes LastTime.
    /// </summary>
    private static FormationSetting Checked(int setting) => (FormationSetting)setting is FormationSetting.Element ? FormationSetting.Element : FormationSetting.LastTime;
}

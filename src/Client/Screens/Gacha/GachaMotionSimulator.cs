using Clubroom.Protocol.Rules;
using static Define.Rarity;
using static MasterModel.GachaMotionDefine;

namespace Clubroom.Client.Screens.Gacha;

/// <summary>
/// Chooses how a draw is staged, once its cards are known: colours, sky and voices raise hopes that the cards fulfil.
/// </summary>
public sealed class GachaMotionSimulator
{
    // What is shown when no row of the tables fits: nothing may keep the player from cards that are paid for.
    private static readonly MstGachaMotionViewLots PlainView =
        new(0, 0, (int)Loading.Normal, (int)BackGround.BlueSky, (int)Lensflare.TypeA, 1);
    private static readonly MstGachaMotionButtonLots PlainButton = new(0, 0, (int)TapMotion.Normal, 1);

    private readonly Random _Random;
    private readonly GachaResultData[] _Results;

    /// <summary>What a draw's show is left to; walks give it a seed.</summary>
    public static Random Chance { get; set; } = Random.Shared;

    public GachaMotionSimulator(GachaResultData[] results, Random? random = null)
    {
        (_Results, _Random) = (results, random ?? Chance);
        var cards = Array.ConvertAll(results, result => MasterUtil.Get<MstCards>(result.CardDetail!.MstCardId));
        CharaSilhouetteResults = [.. results.Zip(cards, (result, card) => DrawSilhouette(card.rarity, result.IsPickUp))];

        var stars = Enumerable.Range(0, cards.Length).Where(i => cards[i].rarity == (int)RarityType.SSR).ToArray();
        (FirstFocusCharaId, SecondFocusCharaId, ThirdFocusCharaId) =
            (DrawFocus(SilhouetteColor.Gold), DrawFocus(SilhouetteColor.Silver), DrawFocus(SilhouetteColor.Blue));

        var pickup = (int)(stars.Any(i => results[i].IsPickUp) ? CardType.PickUp : CardType.Normal);
        var view = (int)(stars.Length switch { 0 => ViewSSRGetNum.Zero, 1 => ViewSSRGetNum.One, _ => ViewSSRGetNum.HigherTwo });
        GachaMotionResult = Draw(
            MasterUtil.GetTable<MstGachaMotionViewLots>().Where(lot => (lot.isPickupSsr, lot.ssrNumType) == (pickup, view)),
            lot => lot.percentage, PlainView);
        if (GachaMotionResult.voiceType == (int)Loading.PlayVoice && stars.Length > 0)
            OpenVoiceCharaId = cards[stars[_Random.Next(stars.Length)]].mstCharacterId;

        GachaMotionVibrationResult = (ViverationSSRGetNum)Math.Min(stars.Length, (int)ViverationSSRGetNum.HigherThree);
        var button = (int)(stars.Length < 3 ? ButtonSSRGetNum.LessThree : ButtonSSRGetNum.HigherThree);
        GachaButtonResult = Draw(
            MasterUtil.GetTable<MstGachaMotionButtonLots>().Where(lot => (lot.isPickupSsr, lot.ssrNumType) == (pickup, button)),
            lot => lot.percentage, PlainButton);
        IsSwipeToRainbow = stars.Length >= 2;

        // One of the students whose silhouettes turn from this colour to a rainbow.
        int DrawFocus(SilhouetteColor first)
        {
            var students = stars
                .Where(i => FinalColour(i) == SilhouetteColor.Rainbow && CharaSilhouetteResults[i].firstColor == (int)first)
                .Select(i => cards[i].mstCharacterId)
                .Distinct()
                .ToArray();
            return students.Length == 0 ? 0 : students[_Random.Next(students.Length)];
        }
    }

    /// <summary>The colours of each card's silhouette, in the order of the cards.</summary>
    public MstGachaMotionSilhouetteLots[] CharaSilhouetteResults { get; }

    /// <summary>Sky, lens flare and whether a voice opens the draw.</summary>
    public MstGachaMotionViewLots GachaMotionResult { get; }

    public MstGachaMotionButtonLots GachaButtonResult { get; }

    public bool IsSwipeToRainbow { get; }

    /// <summary>The student whose voice opens the draw; 0 for none.</summary>
    public int OpenVoiceCharaId { get; }

    /// <summary>The students who call out of the line of silhouettes; 0 for none.</summary>
    public int FirstFocusCharaId { get; }
    public int SecondFocusCharaId { get; }
    public int ThirdFocusCharaId { get; }

    public ViverationSSRGetNum GachaMotionVibrationResult { get; }

    /// <summary>Names the columns of <see cref="GetLog"/>.</summary>
    public string GetLogHeader()
    {
        const string rule = "------------------------------------------\n";
        var cards = Enumerable.Range(1, CharaSilhouetteResults.Length < 2 ? 1 : 10).Select(n => $"ID[c{n}],Rarity[c{n}],1st[c{n}],2nd[c{n}],3rd[c{n}],");
        return $"{rule}// GACHA SIMULATE LOG\n{rule}LensflareType,BgType,ButtonType,IsSwipeToRainbow,VoiceCharaId,{string.Concat(cards)}\n";
    }

    /// <summary>What was chosen, as a line of a table: for whoever wants to know why a draw looked as it did.</summary>
    public string GetLog()
    {
        var cards = _Results.Zip(CharaSilhouetteResults, (result, colours) =>
            $"{result.CardDetail!.MstCardId},{colours.rarity},{colours.firstColor},{colours.secondColor},{colours.thirdColor},");
        return $"{GachaMotionResult.lensflareType},{GachaMotionResult.backgroundType},{GachaButtonResult.tapType},{IsSwipeToRainbow},{OpenVoiceCharaId},{string.Concat(cards)}\n";
    }

    /// <summary>Only the first silhouette comes to its third colour within the line.</summary>
    private SilhouetteColor FinalColour(int i) =>
        (SilhouetteColor)(i == 0 ? CharaSilhouetteResults[i].thirdColor : CharaSilhouetteResults[i].secondColor);

    private MstGachaMotionSilhouetteLots DrawSilhouette(int rarity, bool isPickUp)
    {
        var colour = Math.Max(rarity - 1, (int)SilhouetteColor.Blue);
        return Draw(
            MasterUtil.GetTable<MstGachaMotionSilhouetteLots>().Where(lot => (lot.rarity, lot.isPickup) == (rarity, isPickUp ? 1 : 0)),
            lot => lot.percentage, new(rarity, 0, colour, colour, colour, 1));
    }

    private T Draw<T>(IEnumerable<T> lots, Func<T, int> weight, T fallback)
    {
        var fitting = lots.ToArray();
        return fitting.Length == 0 ? fallback : Lottery.Draw(fitting, weight, _Random);
    }
}

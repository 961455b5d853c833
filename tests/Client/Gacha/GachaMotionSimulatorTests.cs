/*
 * Checks how the cards of a draw decide its staging: background, taps, vibration, the voice that
 * calls and the silhouettes in the line. Each test fills MasterUtil.Tables with cards and lot rows
 * and then builds a GachaMotionSimulator, which works everything out in its constructor. The
 * tables must therefore be in place first. Where there are lots, the tests offer one row for each
 * outcome, so that the result does not hang on chance.
 */
using System.Runtime.CompilerServices;
using Clubroom.Client.Screens.Gacha;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using MasterModel;
using static MasterModel.GachaMotionDefine;

namespace Clubroom.Client.Tests.Gacha;

/// <summary>What a draw brings decides how it is staged.</summary>
public sealed class GachaMotionSimulatorTests
{
    /// <summary>
    /// Rarities as the cards carry them. The tests use a plain and a best card, and nothing
    /// between.
    /// </summary>
    private const int R = 2, Ssr = 4;

    /// <summary>
    /// `stars` is how many of the ten cards are Ssr. The vibration and the background stop growing:
    /// four such cards get the same sky as two, and the vibration for three or more. A single one
    /// is enough for a call, but the rainbow swipe needs two.
    /// </summary>
    [Theory]
    [InlineData(0, ViverationSSRGetNum.Zero, BackGround.BlueSky, TapMotion.Normal, false, false)]
    [InlineData(1, ViverationSSRGetNum.One, BackGround.Sunset, TapMotion.Normal, false, true)]
    [InlineData(2, ViverationSSRGetNum.Two, BackGround.BlueSkyAndRainbow, TapMotion.Normal, true, true)]
    [InlineData(4, ViverationSSRGetNum.HigherThree, BackGround.BlueSkyAndRainbow, TapMotion.SkipFirstTap, true, true)]
    public void The_best_cards_set_the_scene(int stars, ViverationSSRGetNum vibration, BackGround sky, TapMotion tap, bool isRainbowSwipe, bool isCalling)
    {
        // Card 2 is the Ssr one and belongs to character 2, hence the 2 expected as the calling
        // voice. Its call goes together with the rows for Loading.PlayVoice; the row for no stars
        // has Loading.Normal.
        MasterUtil.Tables = new Rows(
        [
            Card(1, R), Card(2, Ssr),
            new MstGachaMotionViewLots(0, 0, (int)Loading.Normal, (int)BackGround.BlueSky, 1, 1),
            new MstGachaMotionViewLots(0, 1, (int)Loading.PlayVoice, (int)BackGround.Sunset, 1, 1),
            new MstGachaMotionViewLots(0, 2, (int)Loading.PlayVoice, (int)BackGround.BlueSkyAndRainbow, 1, 1),
            new MstGachaMotionButtonLots(0, 1, (int)TapMotion.Normal, 1),
            new MstGachaMotionButtonLots(0, 2, (int)TapMotion.SkipFirstTap, 1),
        ]);
        // The best cards come first: with stars = 2, places 0 and 1 hold card 2 and the other
        // eight hold card 1.
        var staged = new GachaMotionSimulator([.. Enumerable.Range(0, 10).Select(i => Drawn(i < stars ? 2 : 1))]);
        Assert.Equal((vibration, (int)sky, (int)tap, isRainbowSwipe, isCalling ? 2 : 0),
            (staged.GachaMotionVibrationResult, staged.GachaMotionResult.backgroundType, staged.GachaButtonResult.tapType, staged.IsSwipeToRainbow, staged.OpenVoiceCharaId));
    }

    /// <summary>Only the first silhouette comes to its third colour within the line.</summary>
    [Theory]
    [InlineData(0, 1, 3, 4, 0, 0, 7)]
    [InlineData(0, 2, 2, 4, 0, 7, 0)]
    [InlineData(1, 2, 2, 4, 0, 0, 0)]
    [InlineData(1, 3, 4, 4, 7, 0, 0)]
    [InlineData(1, 4, 4, 4, 0, 0, 0)]
    public void Who_turns_to_a_rainbow_in_the_line_calls(int place, int first, int second, int third, int gold, int silver, int blue)
    {
        // One silhouette row for Ssr means that card 7 takes exactly these three colours; 4 is the
        // rainbow. Card 1 has no row and stays out of the matter.
        MasterUtil.Tables = new Rows([Card(1, R), Card(7, Ssr), new MstGachaMotionSilhouetteLots(Ssr, 0, first, second, third, 1)]);
        var staged = new GachaMotionSimulator([.. Enumerable.Range(0, 10).Select(i => Drawn(i == place ? 7 : 1))]);
        // The first colour picks the focus: 3 gives the first, 2 the second, 1 the third. With 3,
        // 4, 4 at place 1 the rainbow comes as second colour, so character 7 gets the first focus.
        // With 2, 2, 4 it comes as the third, which counts at place 0 but not at place 1. A
        // silhouette that begins as 4 does not turn and gets none.
        Assert.Equal((gold, silver, blue), (staged.FirstFocusCharaId, staged.SecondFocusCharaId, staged.ThirdFocusCharaId));
    }

    /// <summary>
    /// With cards but no lots, the simulator must not fail: it falls back to the blue sky, normal
    /// taps and no voice.
    /// </summary>
    [Fact]
    public void Without_rows_to_draw_from_the_cards_are_shown_plainly()
    {
        MasterUtil.Tables = new Rows([Card(1, R), Card(2, Ssr)]);
        var staged = new GachaMotionSimulator([Drawn(2), Drawn(1)]);
        // Even without rows the first colour follows the rarity, 3 for the Ssr card and 1 for the
        // R card, in the order drawn.
        Assert.Equal([3, 1], staged.CharaSilhouetteResults.Select(silhouette => silhouette.firstColor));
        Assert.Equal(((int)BackGround.BlueSky, (int)TapMotion.Normal, 0), (staged.GachaMotionResult.backgroundType, staged.GachaButtonResult.tapType, staged.OpenVoiceCharaId));
        // The log is compared whole, with its closing comma and line break, so a change in the
        // order or number of its fields shows here.
        Assert.Equal("1,1,1,False,0,2,4,3,3,3,1,2,1,1,1,\n", staged.GetLog());
    }

    /// <summary>A card of the student with the same number.</summary>
    private static MstCards Card(int id, int rarity) =>
        (MstCards)RuntimeHelpers.GetUninitializedObject(typeof(MstCards)) with { id = id, mstCharacterId = id, rarity = rarity };

    /// <summary>
    /// Sets the card number alone; rarity and character are looked up in the tables, so the card
    /// must have a row there.
    /// </summary>
    private static GachaResultData Drawn(int card) => new() { CardDetail = new() { MstCardId = card } };

    /// <summary>
    /// Picks the rows by their type, so one mixed list serves as all tables, and a table without
    /// rows is an empty array rather than null.
    /// </summary>
    private sealed class Rows(object[] rows) : IMasterTables
    {
        public T[] GetTable<T>() where T : class => [.. rows.OfType<T>()];
    }
}

/*
 * Checks that a jump starts exactly at its start, rises at once and comes down on the note, also
 * for higher, lower and distant notes.
 */
using System.Numerics;
using Clubroom.Client.Screens.Cards;

namespace Clubroom.Client.Tests.Cards;

public sealed class JumpArcTests
{
    [Theory]
    [InlineData(128, 0)]
    [InlineData(128, 120)]
    [InlineData(128, -120)]
    [InlineData(150, 0)]
    [InlineData(1500, 40)]
    public void Jumps_rise_first_and_end_on_the_note(float x, float y)
    {
        var (start, end) = (new Vector2(300, -20), new Vector2(300 + x, -20 + y));
        var arc = JumpArc.Between(start, end);
        // Samples every 0.01 and keeps the points left of the end.
        var way = Enumerable.Range(0, 6000).Select(i => arc.At(i / 100f)).TakeWhile(at => at.X < end.X).ToArray();
        Assert.Equal(start, way[0]);
        Assert.True(way[1].Y > start.Y);
        Assert.InRange((way[^1] - end).Length(), 0, 2);
    }
}

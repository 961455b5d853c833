/*
 * Checks that a sample position counted at 44100 Hz keeps its time at another rate: 22050 becomes
 * 24000 at 48000.
 */
using Clubroom.Client.Screens.Debug;

namespace Clubroom.Client.Tests.Media;

public sealed class LoopPointTests
{
    /// <summary>
    /// The last point times 48000 exceeds an int; divided by 44100 it gives about 4319722.4.
    /// </summary>
    [Theory]
    [InlineData(22050, 44100, 22050)]
    [InlineData(22050, 48000, 24000)]
    [InlineData(3968745, 48000, 4319722)]
    public void Points_keep_their_time_at_any_rate(int point, int rate, int expected) => Assert.Equal(expected, DebugBootSoundController.Convert(point, rate));
}

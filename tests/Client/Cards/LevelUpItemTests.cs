/*
 * Checks how many of each item are chosen for the wanted experience within the stock and the
 * coins.
 */
using Clubroom.Client.Screens.Cards;

namespace Clubroom.Client.Tests.Cards;

public class LevelUpItemTests
{
    /// <summary>Items of 1000, 300 and 100 experience, for 100, 30 and 10 coins.</summary>
    [Theory]
    [InlineData("5 10 20", 2500, 10_000, "2 1 2")]
    [InlineData("5 0 1", 2500, 10_000, "3 0 0")]
    [InlineData("5 0 20", 2500, 250, "2 0 5")]
    [InlineData("5 0 20", 2500, 200, "2 0 0")]
    [InlineData("0 0 0", 2500, 10_000, "0 0 0")]
    [InlineData("5 10 20", 0, 10_000, "0 0 0")]
    public void The_choice_comes_as_close_as_items_and_coins_allow(string held, int exp, int coins, string expected)
    {
        int[] nums = [.. held.Split(' ').Select(int.Parse)];
        // In the second row 2100 would fall short, so a third large item goes over to 3000. With
        // 250 coins, two large and five small spend everything.
        var chosen = LevelUpItem.Choose([new(1, nums[0], 1000, 100), new(2, nums[1], 300, 30), new(3, nums[2], 100, 10)], exp, coins);
        Assert.Equal(expected, string.Join(' ', chosen.OrderBy(item => item.Key).Select(item => item.Value)));
    }
}

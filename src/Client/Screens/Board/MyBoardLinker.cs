namespace Clubroom.Client.Screens.Board;

/// <summary>Opens the player's boards, or another player's.</summary>
public sealed class MyBoardContentLinkerModel : MainContentLinkerBase
{
    /// <summary>The other player's board.</summary>
    public MyboardUseruserIdBoardContents? PeepingData;

    /// <summary>The way back from it.</summary>
    public Action? BackActionOnOtherBoard;

    /// <summary>Opens the decoration shop at once.</summary>
    public bool IsShowDecorationShop;
}

namespace Clubroom.Client.Screens.Formation;

/// <summary>A formation that was put together by itself, with the cards that it took.</summary>
public sealed class AutoFormationExecData
{
    public CardFormation Formation = new();
    public int[] FormationCardIds = [];
}

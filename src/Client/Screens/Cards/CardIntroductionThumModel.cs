namespace Clubroom.Client.Screens.Cards;

/// <summary>A card in the list of what a gacha offers.</summary>
public sealed class CardIntroductionThumModel
{
    public CardDetail CardDetail = new();

    /// <summary>How many of it the player has.</summary>
    public int CardNum;

    public bool CanReceive = true;
}

namespace Clubroom.Client.Screens.Cards;

/// <summary>Writes the numbers of cards: what would rise stands out, and so does what the player can't pay.</summary>
internal static class CardNumbers
{
    private static readonly Colour Raised = Colour.Parse("#0F6E60"), Short = Colour.Parse("#D93A32");

    public static string Write(int number, bool isRaised) => In(number, isRaised ? Raised : null);

    public static string WriteCost(int number, bool isShort) => In(number, isShort ? Short : null);

    private static string In(int number, Colour? colour) => Util.String.GetSeparatedNum(number) is var text && colour is { } its ? Util.String.GetColorText(text, its) : text;
}

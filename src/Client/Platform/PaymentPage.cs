namespace Clubroom.Client.Platform;

/// <summary>The web site around the game, where players pay if the game runs in one.</summary>
public interface IPaymentPage
{
    /// <param name="items">What is bought, as JSON.</param>
    /// <param name="onFinish">Gets the page's answer, as JSON.</param>
    /// <param name="onError">Gets what kept the page from asking the player.</param>
    void Request(string items, Action<string> onFinish, Action<string> onError);
}

/// <summary>The page around this game; none where it has a window of its own, and a store.</summary>
public static class PaymentPage
{
    public static IPaymentPage? Current { get; set; }
}

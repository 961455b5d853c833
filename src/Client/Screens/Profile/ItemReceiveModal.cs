namespace Clubroom.Client.Screens.Profile;

/// <summary>What the player has just been given, up to five things.</summary>
public sealed class ItemReceiveModalLinkerModel : PopupLinkerModelBase
{
    public Item[] ItemList = [];

    /// <summary>Set by the modal: ends it.</summary>
    public Action? ActionEnd;
}

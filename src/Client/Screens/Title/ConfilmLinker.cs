namespace Clubroom.Client.Screens.Title;

/// <summary>What a player confirms before the data of another device take the place of those here.</summary>
public sealed class ConfilmLinker
{
    public string InheritId = "";
    public string InheritPassword = "";
    public InheritConfirmContents? ResponseInfo;
}

using Clubroom.Engine.Window;

namespace Clubroom.Client.Ui.Pages;

/// <summary>Leads to pages outside of the game. Where no browser opens, players get the address to take it to one.</summary>
public static class WebBrowserManager
{
    public static void OpenURL(string address)
    {
        // What is no web page was refused: nobody should take it anywhere.
        if (App.OpenPage(address) || !App.IsPage(address))
            return;
        App.Clipboard = address;
        BindHierarchy.Action<DefaultCancelOkPopupController>(R.Hierarchies.NoBrowserPopup, popup => popup.ActionArgs = new());
    }

    /// <summary>Opens the game's page in the store.</summary>
    public static void VersionUp() => OpenURL(ProjectSetting.GetAppStoreUrl);
}

namespace Clubroom.Client.Screens.Frame;

/// <summary>Answers entries to parts of the game that are not open yet.</summary>
public static class NotReleased
{
    public static void Show() => BindHierarchy.Action<SpNotReleasePopupController>(R.Hierarchies.SpNotReleasePopup, popup => popup.ActionArgs = new());
}

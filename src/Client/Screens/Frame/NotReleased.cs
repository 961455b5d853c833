namespace Clubroom.Client.Screens.Frame;

/// <summary>Answers the lock on SP, which opens with the first concert.</summary>
public static class NotReleased
{
    public static void Show() => BindHierarchy.Action<SpNotReleasePopupController>(R.Hierarchies.SpNotReleasePopup, popup => popup.ActionArgs = new());
}

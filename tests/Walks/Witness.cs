using Clubroom.Client.Ui.Popups;
using Clubroom.Engine.Objects;
using RvAppBase.Adv;

namespace Clubroom.Walks;

/// <summary>Remembers every popup that opens and every story that begins, in the order in which a player meets them.</summary>
internal sealed class Witness
{
    private readonly List<string> _told = [];
    private HashSet<string> _present = [];

    /// <summary>Looks at what there is in this frame.</summary>
    public void Look()
    {
        var popups = Scene.Active.GetAll<Popup>(withInactive: false).Select(popup => popup.Owner.Parent!.Name);
        var stories = Scene.Active.GetAll<AdvBehaviour>(withInactive: false).Select(player => player.Model?.Path).OfType<string>().Select(NameOf);
        HashSet<string> present = [.. popups, .. stories];
        _told.AddRange(present.Except(_present));
        _present = present;
    }

    /// <summary>All since the last time that somebody asked.</summary>
    public string[] Tell()
    {
        string[] told = [.. _told];
        _told.Clear();
        return told;
    }

    /// <summary>A story by its folder and number, such as "Tutorial/6".</summary>
    private static string NameOf(string path) =>
        $"{Path.GetFileName(Path.GetDirectoryName(path))}/{Path.GetFileNameWithoutExtension(path).TrimStart('0')}";
}

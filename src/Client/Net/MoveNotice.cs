namespace Clubroom.Client.Net;

/// <summary>
/// Sees to it that players learn once that their game has gone on with another device: right where they play or, if they
/// come back later, over the title.
/// </summary>
public static class MoveNotice
{
    /// <summary>The player has just been told: the next login, whenever it comes, finds the same.</summary>
    public static void MarkRead() => new LocalDataInterface().Save(LocalDataKeys.HasMovedUntold, false);

    /// <summary>Keeps the notice for the title, unless the player knows.</summary>
    public static void Leave()
    {
        var local = new LocalDataInterface();
        if (!local.KeyExists(LocalDataKeys.HasMovedUntold))
            local.Save(LocalDataKeys.HasMovedUntold, true);
    }

    /// <summary>Whether there is a notice. The next one is for another move.</summary>
    public static bool Take()
    {
        var local = new LocalDataInterface();
        var isUntold = local.Load(LocalDataKeys.HasMovedUntold, false);
        local.Delete(LocalDataKeys.HasMovedUntold);
        return isUntold;
    }
}

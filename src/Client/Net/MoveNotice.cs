namespace Clubroom.Client.Net;

/// <summary>
/// Sees to it that players learn once that their game has gone on with another device: right where they play or, if they
/// come back later, over the title.
/// </summary>
public static class MoveNotice
{
    /// <summary>The player has just been told: the login that follows finds the same.</summary>
    private static bool _isRead;

    public static void MarkRead() => _isRead = true;

    /// <summary>Keeps the notice for the title, unless the player knows.</summary>
    public static void Leave()
    {
        if (!_isRead)
            new LocalDataInterface().Save(LocalDataKeys.HasMovedUntold, true);
        _isRead = false;
    }

    /// <summary>Whether there is a notice, which is then gone.</summary>
    public static bool Take()
    {
        var local = new LocalDataInterface();
        if (!local.Load(LocalDataKeys.HasMovedUntold, false))
            return false;
        local.Delete(LocalDataKeys.HasMovedUntold);
        return true;
    }
}

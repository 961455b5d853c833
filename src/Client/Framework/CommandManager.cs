namespace Srvn;

/// <summary>A story player that can be made to wait instead of turning the page.</summary>
public interface ILockable
{
    bool IsLock { get; set; }
}

/// <summary>Keeps a story from going on while its animations run.</summary>
public static class CommandManager
{
    private static ILockable? _player;
    private static int _playAnimationCount;

    public static void PlayAnimation(ILockable player)
    {
        if (_player != player)
            (_player, _playAnimationCount) = (player, 0);
        _playAnimationCount++;
        player.IsLock = true;
    }

    /// <summary>Unlocks the player with its last animation. One that belongs to an earlier player changes nothing.</summary>
    public static void EndAnimation(ILockable player)
    {
        if (_player != player || --_playAnimationCount > 0)
            return;
        _playAnimationCount = 0;
        player.IsLock = false;
    }
}

namespace Clubroom.Client.Platform;

/// <summary>What the server said about this version and about itself.</summary>
public static class FlagManager
{
    private static bool? _isReview;

    /// <summary>Whether this is the version that the store reviews, which plays on a server and an account of its own.</summary>
    public static bool IsReview => _isReview ?? false;

    public static bool IsMaintenance { get; private set; }

    /// <summary>Maintenance that began without notice.</summary>
    public static bool IsHardMaintenance { get; private set; }

    /// <summary>Says it for the rest of the run.</summary>
    public static void SetReviewFlag(bool flag) =>
        _isReview = _isReview is null ? flag : throw new InvalidOperationException("IsReview is already set flag");

    public static void SetMaintenanceFlag(bool flag) => IsMaintenance = flag;

    public static void SetHardMaintenanceFlag(bool flag) => IsHardMaintenance = flag;
}

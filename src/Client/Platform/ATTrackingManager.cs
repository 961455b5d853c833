namespace Clubroom.Client.Platform;

/// <summary>Consent to being tracked, for which this system never asks.</summary>
public static class ATTrackingManager
{
    private const int DoesNotApply = -1;

    public static int GetTrackingAuthorizationStatus() => DoesNotApply;

    public static void RequestTrackingAuthorization(Action<int>? onComplete) => onComplete?.Invoke(DoesNotApply);
}

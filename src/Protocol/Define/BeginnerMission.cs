namespace Define;

/// <summary>How a beginner mission stands.</summary>
public static class BeginnerMission
{
    public enum Status
    {
        InProgress = 0,

        /// <summary>Its reward was received some time ago.</summary>
        Clear = 1,

        /// <summary>Its reward has just been received.</summary>
        Received = 2,
    }
}

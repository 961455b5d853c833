namespace Define;

/// <summary>How the pages and the missions of a step-up campaign stand.</summary>
public static class StepupMission
{
    public enum PageStatus
    {
        None = 0,
        Release = 1,
        Completed = 2,

        /// <summary>Completed on this very visit.</summary>
        Complete = 3,
    }

    public enum PanelStatus
    {
        None = 0,
        Geted = 1,

        /// <summary>Reached on this very visit.</summary>
        Get = 2,
    }
}

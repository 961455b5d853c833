namespace Define;

/// <summary>The log of a practice, as the server writes it and the client shows it.</summary>
public static class PracticeLog
{
    /// <summary>When a line of the practice's log is due.</summary>
    public enum LogMessageTypes
    {
        None = 0,
        StartPractice = 1,
        StartFever = 2,
        StartWave = 3,
        ExecSkill = 4,
        DropItem = 5,
        SkillDropItem = 6,
        SimultaneousDropItem = 7,
        FeverDropItem = 8,
        GainFever = 9,
        SimultaneousGainFever = 10,
        SkillGainFever = 11,
        EndFever = 12,
        ApealEvenConcert = 13,
    }
}

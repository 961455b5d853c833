namespace Clubroom.Client.Screens.Stages;

/// <summary>What the choice of stages is opened with: a chapter, of an event or of the main story.</summary>
public sealed class StageSelectContentLinkerModel : MainContentLinkerBase
{
    /// <summary>0 for the main story.</summary>
    public int EventId;

    public int MstChapterId = 1;

    // Kept by the screen itself from its load to its end.

    public StageSelecteventTypemstChapterIdContents? ApiData;

    /// <summary>Seconds since the program's start at which the answer arrived.</summary>
    public int EventConcertClinetTime;

    public List<string> PreloadPathList = [];

    /// <summary>The error of a load that failed; 0 for none.</summary>
    public ulong ExpiredCode;
}

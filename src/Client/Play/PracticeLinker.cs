using static Define.TutorialDefine;

namespace Clubroom.Client.Play;

/// <summary>The practice that the practice scene plays back, or a concert of an event.</summary>
public sealed class PracticeLinker
{
    public PracticeData? ApiData;

    /// <summary>In place of a practice.</summary>
    public EventConcertLinkerModel? EventConcertLinker;

    /// <summary>Seconds since the program's start at which the answer arrived.</summary>
    public float ApiClinentTime;

    public bool IsTutorial;
    public TutorialRoot TutorialRoot;
}

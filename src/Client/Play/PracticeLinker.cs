using static Define.TutorialDefine;

namespace Clubroom.Client.Play;

/// <summary>The practice that the practice scene plays back.</summary>
public sealed class PracticeLinker
{
    public PracticeData? ApiData;

    /// <summary>Seconds since the program's start at which the answer arrived.</summary>
    public float ApiClinentTime;

    public bool IsTutorial;
    public TutorialRoot TutorialRoot;
}

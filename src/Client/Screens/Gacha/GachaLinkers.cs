using Clubroom.Client.Screens.Title.Tutorial;

namespace Clubroom.Client.Screens.Gacha;

/// <summary>What the gacha list is opened with.</summary>
public sealed class GachaLinker : MainContentLinkerBase;

/// <summary>The draw that the presentation shows.</summary>
public sealed class GachaMotionLinker
{
    public GachaResultData[] GachaResults = [];
    public GachaResultContents? ResultData;

    /// <summary>How the draw is staged; the presentation decides when nobody has.</summary>
    public GachaMotionSimulator? Simulator;

    public int MstGachaId;
    public int MstGachaDetailId;
    public bool IsTutorial;
    public TutorialDefine.TutorialRoot TutorialRoot;
    public bool IsSkipAnimation;
}

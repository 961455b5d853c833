using static Define.TutorialDefine;
using static RvAppBase.SceneDefine;

namespace Clubroom.Client.Screens.Gacha;

/// <summary>What opens over the list of gachas.</summary>
public enum GachaViewState
{
    Top = 0,
    GachaDetail = 1,
    GachaDetailIntroduction = 2,
    GachaUpperLimitIntroduction = 3,
}

/// <summary>What the gacha list is opened with.</summary>
public sealed class GachaLinker : MainContentLinkerBase
{
    /// <summary>The gacha whose banner is chosen first; the first of the list if it is none of them.</summary>
    public int FirstSelectGachaId;

    /// <summary>Where players go on who come back from a card's story.</summary>
    public GachaViewState FirstShowGachaView;

    /// <summary>The card of that gacha whose introduction opens there; 0 for none.</summary>
    public int FirstShowCardId;

    /// <summary>Where the way back leads, and with what.</summary>
    public ContentId BackContent = ContentId.Mypage;
    public MainContentLinkerBase? BackContentLinker;

    /// <summary>What is on offer; kept by the screen itself from its load to its end.</summary>
    internal GachaContents Offers { get; set; } = new();
}

/// <summary>The draw that the presentation shows.</summary>
public sealed class GachaMotionLinker
{
    public GachaResultData[] GachaResults = [];
    public GachaResultContents? ResultData;

    /// <summary>How the draw is staged; the presentation decides when nobody has.</summary>
    public GachaMotionSimulator? Simulator;

    public int MstGachaId;
    public int MstGachaDetailId;

    /// <summary>What the player had before the draw was paid for.</summary>
    public int PaidNotes, FreeNotes;

    public bool IsTutorial;
    public TutorialRoot TutorialRoot;
    public bool IsSkipAnimation;

    /// <summary>A new player's first draw, of which the server has nothing more to tell.</summary>
    public static GachaMotionLinker Tutorial(GachaResultData[] results, int gachaId, int buttonId, TutorialRoot root) => new()
    {
        GachaResults = results,
        ResultData = new() { UpperLimitData = new() },
        Simulator = new(results),
        MstGachaId = gachaId,
        MstGachaDetailId = buttonId,
        IsTutorial = true,
        TutorialRoot = root,
    };
}

using Clubroom.Client.Screens.Gacha;
using static Define.Card;

namespace Clubroom.Client.Screens.Cards;

/// <summary>Where the presentation of a card begins.</summary>
public enum CharaGetMotionPhase
{
    None = -1,
    ShowSilhouette = 1,
    SihouetteZoom = 2,
    CardEnhance = 3,
    ShowStillSerif = 11,
    ShowStillName = 12,
    StillTapWait = 21,
}

/// <summary>The cards that the presentation of new cards shows, and how it begins and ends.</summary>
public sealed class CharaGetMotionLinker
{
    /// <summary>From one card to ten.</summary>
    public CharaGetMotionModel[] GetCharacterModels = [];

    /// <summary>How a draw is staged; none for cards that come otherwise.</summary>
    public GachaMotionSimulator? Simulator;

    public CharaGetMotionPhase FirstPlayAnimation = CharaGetMotionPhase.ShowSilhouette;

    /// <summary>Starts as soon as everything is loaded.</summary>
    public bool IsAutoStart;

    /// <summary>Leaves the back key alone; otherwise it does nothing until the end.</summary>
    public bool IsAllowAndroidBack;

    public Action? OnAssetLoaded;
    public Action? OnCompleteAllAnimation;

    // Set by the presentation, for whoever opened it.

    public Action? StartAnimationEvent;

    /// <summary>Goes on to the next card that is worth watching.</summary>
    public Action? SkipAnimationEvent;

    public Action? FinishAnimationEvent;
    public Action? OnTap;
}

/// <summary>A card that the player gets, or one that has gone a step beyond its limit.</summary>
public sealed class CharaGetMotionModel(
    int mstCardId, int overLimitNum, Item? overLimitItem = null, MstGachaMotionSilhouetteLots? charaSilhouetteData = null)
{
    public int MstCardId => mstCardId;

    /// <summary>The step that the card has reached; 0 for a new one.</summary>
    public int OverLimitNum => overLimitNum;

    public bool IsOverLimit => overLimitNum > 0;

    /// <summary>Memory pieces in place of a further step.</summary>
    public Item? OverLimitItem => overLimitItem;

    /// <summary>The colours of the silhouette in a draw.</summary>
    public MstGachaMotionSilhouetteLots? CharaSilhouetteData => charaSilhouetteData;

    public MstCards? MstCard { get; } = MasterUtil.Find<MstCards>(mstCardId);

    /// <summary>What the student says at this moment, if the card has a line for it.</summary>
    public MstSerifs? MstSerifs { get; } = Array.Find(MasterUtil.GetTable<MstSerifs>(), line =>
        line.mstCardId == mstCardId
        && line.type == (int)(overLimitNum > 0 ? SerifType.OverLimit : SerifType.GetCard)
        && line.order == Math.Max(1, overLimitNum));

    /// <summary>The place in the sequence.</summary>
    public int AnimationIndex { get; private set; }

    /// <summary>The student speaks in the dark before her card is seen.</summary>
    public bool IsPlayVoice { get; set; }

    public bool IsNewVoicePlayed { get; set; }

    /// <summary>The dark has lasted as long as it must.</summary>
    public bool IsTimerFinished { get; set; }

    /// <summary>False once the player has gone on to the card's line or name.</summary>
    public bool CanPlayVoiceAfterAnimation { get; set; } = true;

    /// <summary>Forgets an earlier presentation.</summary>
    public void InitAnimationParameter(int index)
    {
        AnimationIndex = index;
        IsPlayVoice = IsNewVoicePlayed = IsTimerFinished = false;
        CanPlayVoiceAfterAnimation = true;
    }
}

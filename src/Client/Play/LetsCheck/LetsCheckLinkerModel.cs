using Clubroom.Client.Story;

namespace Clubroom.Client.Play.LetsCheck;

/// <summary>What the practice scene lends to the let's check.</summary>
public sealed class LetsCheckLinkerModel
{
    public PracticeData ApiData = new();

    /// <summary>The students in the order of their seats.</summary>
    public PracticeDeckCharacter[] SortedCharas = [];

    public MstMusicCompatible? MstMusics;

    /// <summary>When each seat's score is due.</summary>
    public MstMusicScoreCompatible[] MstMusicScores = [];

    /// <summary>Fetches the result of the practice.</summary>
    public Action<Action<PracticeResultContents>>? PreLoadResult;

    public Action? OnEndCheck;
    public Action? BgmPlay, BgmStop;

    /// <summary>Sounds the note of a seat, from 0.</summary>
    public Action<int>? SePlay;

    public Action? PlayStartVoice, PlayResultVoice;
    public Action<AdvLinker>? PlayAdv;

    /// <summary>Waits for a tap anywhere.</summary>
    public Action<Action>? ShowScreenTap;
}

using Srvn.Timeline;

namespace Clubroom.Client.Play.Practice;

/// <summary>What the practice scene lends to the waves: its stage, its covers and its music.</summary>
public sealed class PracticeMainLinkerModel
{
    public States State;
    public PracticeData ApiData = new();
    public bool IsTutorial;
    public Action? OnLoadComplete, OnPlayComplete;
    public Action<PracticeTimelineViewModel>? SetTimeline;

    /// <summary>Covers or uncovers the scene by a clip, then calls back.</summary>
    public Action<string, Action>? PlayFade;

    public Action<bool>? SetFeverEffectState;
    public Action<string>? SetBg;

    /// <summary>Lets an instrument be heard, or no longer.</summary>
    public Action<int, bool>? SetInstrumentBgm;

    public Action? StartBgm;

    /// <summary>Seconds since the program's start at which the practice's answer arrived.</summary>
    public float ApiClinentTime;

    /// <summary>Plays a concert that has appeared, and tells which don't wait any more when the practice goes on.</summary>
    public Action<EventConcertLinkerModel, Action<HashSet<int>>>? PlayEventConcert;

    /// <summary>The wave at which to begin.</summary>
    public Func<int>? GetProgress;

    public Action<int>? SetProgress;

    /// <summary>The waves are handed this twice, to load and to play.</summary>
    public enum States
    {
        Processed = 0,
        PreLoad = 1,
        Play = 2,
    }
}

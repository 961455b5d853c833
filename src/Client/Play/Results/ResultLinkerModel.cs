using Srvn.Timeline;
using static Define.TutorialDefine;

namespace Clubroom.Client.Play.Results;

/// <summary>What the practice hands to its result, once to load it and once to play it.</summary>
public sealed class ResultLinkerModel
{
    public enum States { Processed = 0, PreLoad = 1, Play = 2 }

    public States State;

    /// <summary>The practice as the server started it.</summary>
    public PracticeData PracticeApiData = new();

    /// <summary>Takes the answer as soon as the result can be played.</summary>
    public Action<PracticeResultContents>? OnLoadComplete;

    /// <summary>Puts the students' farewell on the practice's stage.</summary>
    public Action<PracticeTimelineViewModel>? SetTimeline;

    public Action? PlaySdVoice;
    public Action? PlayCardVoice;
    public Action? PlayBgm;

    /// <summary>Lets the whole screen be tapped, once.</summary>
    public Action<Action>? ShowScreenTap;

    /// <summary>Tells that the server has no result for this practice, then goes on.</summary>
    public Action<Action>? ShowRefused;

    /// <summary>Voices that the practice loads with its own.</summary>
    public string CardVoicePath = "", SdVoicePath = "";

    /// <summary>The place, from 1 to 5, of the student who speaks; each has a timeline of its own.</summary>
    public int SdVoiceIndex;

    public bool IsTutorial;
    public TutorialRoot TutorialRoot;
}

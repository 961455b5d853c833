using Clubroom.Client.Story;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using RvAppBase;

namespace Clubroom.Walks;

/// <summary>Opens stories and reads them.</summary>
public sealed partial class WalkRun
{
    /// <summary>Opens a story from the home; "resumed" where it was left, "heard" with its voices.</summary>
    private void PlayStory(Define.Story.StoryType type, int id, string[] how)
    {
        ControllerBase.ChangeScene(R.Scenes.Adv, new AdvLinker
        {
            FirstName = "音無",
            StoryType = (int)type,
            StoryId = id,
            AdvId = type == Define.Story.StoryType.Tutorial ? id : StoryUtil.GetAdvId((int)type, id),
            IsSave = true,
            Restart = how.Contains("resumed"),
            IsVoiceDownload = how.Contains("heard"),
            NextSceneData = new(R.Scenes.Main, new MainLinker { ContentId = (int)SceneDefine.ContentId.Mypage }),
        });
        Pass(Frame);
    }

    /// <summary>Goes home from the middle of a story, from a later page each time.</summary>
    private void LeaveStories() => Revisit(round =>
    {
        PlayStory(Define.Story.StoryType.Main, 2, ["heard"]);
        Until(() => Sight.Sees("ScreenButton") && !IsLocked, () => "The story did not begin.");
        var reader = new Reader(takesLast: false);
        while (reader.Page < 2 + round * 5 && reader.GoOn())
            RunFrame();
        ControllerBase.ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)SceneDefine.ContentId.Mypage });
        Until(() => Scene.Active.Name == "main" && Sight.Sees("Mypage.ContentRoot") && !IsLocked, () => $"Home did not open{(IsLocked ? ", input is locked" : "")}.");
        Pass(1);
    });

    /// <summary>Taps a story on until something appears. Questions get the first answer, and who holds up a hand gets a clap.</summary>
    private void TurnPages(string until)
    {
        for (var taps = 0; !Sight.Sees(until); taps++)
        {
            if (taps > 20000)
                throw new WalkException($"'{until}' does not come in this story.");
            if (IsLocked)
            {
                // What the story waits for comes by itself.
            }
            else if (_hasOnlyKeys && Sight.Sees("ChoiceButton(Clone)"))
                PressWithKeys("ChoiceButton(Clone)");
            else if (_hasOnlyKeys)
                PressKey(Key.Enter);
            else
                _ = TapIfThere("ChoiceButton(Clone)") || TapIfThere("TouchButtonLeft") || TapIfThere("ScreenButton");
            RunFrame();
        }
    }

    /// <summary>The story may take a button away at any moment, which is no fault.</summary>
    private bool TapIfThere(string name)
    {
        if (Sight.Find(name) is not { IsActive: true } button || !Sight.IsPartOf(Sight.WhatIsAt(Sight.PlaceOf(button)), button))
            return false;
        Touch(button);
        return true;
    }

    private void ReadStories(Reader reader)
    {
        // What a script gets wrong is a warning to its writer, while the story goes on.
        Log.Written += (level, text, _) => Listen(level == LogLevel.Warning ? LogLevel.Error : level, text, null);
        ControllerBase.ChangeScene(R.Scenes.Adv, Reader.Begin());
        do
        {
            RunFrame();
            if (_troubles.Count > 0)
                throw new WalkException($"The game reported an error in {reader.Pages.LastOrDefault()}.");
        }
        while (reader.GoOn());
        if (isTalkative)
            Console.WriteLine($"{reader.Pages.Count} stories with {reader.Pages.Values.Sum()} pages");
    }
}

using System.Globalization;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Walks;

/// <summary>Comes to the club day after day.</summary>
public sealed partial class WalkRun
{
    /// <summary>What leads on from one thing to the next between the title and the home.</summary>
    private static readonly string[] WaysOn = ["ItemReceiveModal.CloseButton", "ButtonGetPresent", "ScreenTap", "StepTap"];

    /// <summary>Comes on a day, takes everything, and tells whether it was what is named, in this order.</summary>
    private void ComeOn(string day, string[] wanted)
    {
        SetClock(day);
        Open("login_bonus");
        Until(() => Scene.Active.Name == "login_bonus", () => "The day did not begin.");
        TakeMorning(wanted);
    }

    private void TakeMorning(string[] wanted)
    {
        var seen = new List<string>();
        var isNext = true;
        // A morning without anything leads home at once.
        Until(() =>
        {
            isNext |= Sight.Find("WhiteAnim")?.Get<CanvasGroup>() is { Alpha: > 0.99f };
            if (Scene.Active.Name == "login_bonus" && !IsLocked && WayOn() is { } way)
            {
                if (isNext)
                    seen.Add(ScreenOf(way));
                isNext = false;
                Touch(way);
            }
            return Sight.Sees("PresentButton") && !IsLocked;
        }, () => $"The player did not come home after {string.Join(", ", seen)}.", patience: 200);
        if (!seen.SequenceEqual(wanted))
            throw new WalkException($"This morning brought {string.Join(", ", seen)}, not {string.Join(", ", wanted)}.");
    }

    private static SceneObject? WayOn() => WaysOn.Select(Sight.Find)
        .FirstOrDefault(way => way is { IsActive: true } && Sight.IsPartOf(Sight.WhatIsAt(Sight.PlaceOf(way)), way));

    /// <summary>The screens stand side by side in their scene.</summary>
    private static string ScreenOf(SceneObject way)
    {
        while (way.Parent is { Name: not "LoginBonus" } parent)
            way = parent;
        return way.Name;
    }

    /// <summary>From then on the clock follows the game, not the machine.</summary>
    public static void SetClock(string time)
    {
        var start = DateTimeOffset.Parse($"{time} +9", CultureInfo.InvariantCulture).AddSeconds(-GameClock.RealTime);
        GameClock.Device = () => start.AddSeconds(GameClock.RealTime);
    }

    private static string ReadClock() => GameClock.Now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
}

/*
 * Checks which calls of DebugTimer write a line to the log, by collecting the label of each line.
 */
using System.Text.RegularExpressions;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Framework;

public sealed partial class DebugTimerTests
{
    [Fact]
    public void Tells_steps_and_the_end_of_what_runs_and_nothing_else()
    {
        var labels = new List<string>();
        // A line of another form doesn't match and adds an empty label, so it would spoil the list
        // too.
        void Listen(LogLevel level, string text, Exception? exception) => labels.Add(Line().Match(text).Groups["label"].Value);

        Log.Written += Listen;
        DebugTimer.Progress("walk", "too early");
        DebugTimer.Start("walk");
        DebugTimer.Progress("Walk", "another name");
        DebugTimer.Progress("walk", "half");
        DebugTimer.Progress("walk", "");
        DebugTimer.Progress("walk", null);
        DebugTimer.End("walk");
        DebugTimer.End("walk");
        using (new DebugTimer.Scope("nap")) { }
        Log.Written -= Listen;

        // Steps before the start, under "Walk" with a capital, or after the end leave no line. An
        // empty step gives "walk()", while null gives the bare name.
        Assert.Equal(["walk(half)", "walk()", "walk", "walk", "nap"], labels);
    }

    [GeneratedRegex(@"^\[\d+\.\d\d\](?<label>.*) : \d+\.\d\d ms$")]
    private static partial Regex Line();
}

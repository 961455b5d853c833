using System.Diagnostics;
using Clubroom.Client.Platform;
using Clubroom.Desktop;
using Clubroom.Desktop.Store;
using Clubroom.Engine.Objects;

namespace Clubroom.Walks;

/// <summary>
/// Has the store make trouble, and the game die at the worst moment.
/// <code>
/// store refuses        payments are declined
/// store hides          it takes payments, and says that it has not
/// store repeats        it hands over everything twice
/// store closes         it can't be reached, as beside a server elsewhere
/// store breaks         it fails as soon as somebody wants to buy
/// store works          all is well again
/// store page           players pay on the page around the game, from the next start on
///
/// dies TEXT            the game is killed once it says this; another one goes on below the next "reborn"
/// </code>
/// </summary>
public sealed partial class WalkRun
{
    private static void CommandStore(Step step)
    {
        if (step[0] == "page")
            PaymentPage.Current = Game.Store;
        else
            Game.Store!.Fault = step[0] == "works" ? StoreFault.None : Enum.Parse<StoreFault>(step[0], ignoreCase: true);
    }

    /// <summary>The first process of a walk starts all others, so it can't be killed itself: a "restart" comes before.</summary>
    private void DieAt(Step step)
    {
        if (dataFolder is null)
            throw new WalkException("The game can only die after a restart.");
        LeaveBookmark(walk.Steps.First(next => next.Line > step.Line && next.Command == "reborn"), device);
        Log.Written += (_, text, _) =>
        {
            if (text.Contains(step[0]))
                Process.GetCurrentProcess().Kill();
        };
    }
}

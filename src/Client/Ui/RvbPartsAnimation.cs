using System.Collections;
using Clubroom.Client.Media.Animation;

namespace Clubroom.Client.Ui;

/// <summary>An effect of a widget: one clip, forwards or backwards.</summary>
public sealed class RvbPartsAnimation
{
    public ClipPlayer? Animation;
    public string ClipName = "";
    public bool IsReverse;

    /// <summary>The effect goes on for as long as what it shows; its owner repeats it.</summary>
    public bool IsLoop;

    public bool Enabled = true;

    /// <summary>Whether there is a clip to play; one that can't be played has ended at once.</summary>
    public bool CanPlay => Enabled && Animation.GetStateSafe(ClipName) is not null;

    /// <summary>Plays the effect and calls back at its end.</summary>
    /// <param name="isSkip">Shows the end at once.</param>
    /// <returns>Whether there was anything to play.</returns>
    public bool Play(Action? action = null, bool isSkip = false, int layer = 0)
    {
        if (!CanPlay)
        {
            action?.Invoke();
            return false;
        }
        var state = Animation![ClipName]!;
        state.Layer = layer;
        Animation.SyncLayer(layer);
        if (isSkip)
        {
            Animation.Sample(ClipName, IsReverse ? 0 : state.Length);
            action?.Invoke();
        }
        else
        {
            Animation.Play(ClipName, IsReverse ? -1 : 1, action);
        }
        return true;
    }

    /// <summary>Plays the effect and lasts as long as it does.</summary>
    public IEnumerator PlayRoutine(bool isSkip = false, int layer = 0, Action? action = null)
    {
        if (!Play(action, isSkip, layer))
            yield break;
        while (Animation.GetStateSafe(ClipName) is { IsOn: true })
            yield return null;
    }

    /// <summary>Takes the effect back to its first pose.</summary>
    public void Stop()
    {
        Animation.SetFirst(ClipName);
        Animation?.StopSafe();
    }
}

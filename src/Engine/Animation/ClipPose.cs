/*
 * Moves a player's clips on in time and blends them into the properties they tie to. Advance
 * shifts the switched-on states, Apply hands their curve values to the shared ClipTargets and then
 * has them written, and finished runs are switched off last. States are visited from the highest
 * layer down, because what a higher clip has claimed of a property is closed to lower ones.
 */
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Animation;

/// <summary>The clips of one player, tied to the properties that they move. Posing them allocates nothing.</summary>
internal sealed class ClipPose
{
    private readonly ClipTargets _targets;
    private readonly List<ClipState> _states = [];
    private ClipState[] _fromTop = [];

    public ClipPose(SceneObject root, IReadOnlyList<Clip> clips)
    {
        _targets = new(root);
        foreach (var clip in clips)
            Add(clip);
    }

    public IReadOnlyList<ClipState> States => _states;

    public bool IsOn
    {
        get
        {
            foreach (var state in _fromTop)
            {
                if (state.IsOn)
                    return true;
            }
            return false;
        }
    }

    public ClipState? Find(string name)
    {
        foreach (var state in _states)
        {
            if (state.Name == name)
                return state;
        }
        return null;
    }

    public ClipState Add(Clip clip)
    {
        var state = new ClipState(this, clip);
        _states.Add(state);
        Sort();
        return state;
    }

    /// <summary>
    /// Clips on one layer keep the order in which they were added, as the sort is stable. The new
    /// array leaves a loop over the old one undisturbed.
    /// </summary>
    public void Sort() => _fromTop = [.. _states.OrderByDescending(s => s.Layer)];

    /// <summary>Moves all clips, poses them, and switches off those that have reached their end.</summary>
    public void Advance(float seconds)
    {
        foreach (var state in _fromTop)
        {
            if (state.IsOn)
                state.Advance(seconds);
        }
        Apply();
        // Stopping sets the time back to 0, so it must wait until the final pose is applied.
        foreach (var state in _fromTop)
        {
            if (state.IsOver)
                state.Stop();
        }
    }

    public void Apply()
    {
        foreach (var state in _fromTop)
        {
            if (!state.IsOn || state.Weight <= 0)
                continue;
            var time = Math.Clamp(state.Time, 0, state.Length);
            foreach (var link in _targets.LinksOf(state))
                link.Show(time, state.Weight);
        }
        _targets.Write();
    }
}

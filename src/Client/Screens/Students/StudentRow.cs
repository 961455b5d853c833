using System.Numerics;

namespace Clubroom.Client.Screens.Students;

/// <summary>Has the panels of a roll stand as for a photo: the nearer to the middle, the larger and the further in front.</summary>
public sealed class StudentRow : Component
{
    /// <summary>Holds the panels.</summary>
    public SceneObject Row = null!;

    public float Largest = 1.04f;

    /// <summary>At this distance a panel is half as large.</summary>
    public float HalfWay = 650;

    [NotCloned]
    private double _nextLook;

    protected override void OnLateFrame()
    {
        KeepReady();
        var panels = Row.Children.Where(panel => panel.Active).Select(panel => (Panel: panel, Distance: DistanceOf(panel))).OrderByDescending(entry => entry.Distance).ToArray();
        for (var i = 0; i < panels.Length; i++)
        {
            var (panel, distance) = panels[i];
            panel.Transform.LocalScale = new Vector3(Largest / (1 + distance / HalfWay));
            panel.Get<CanvasGroup>()?.Alpha = Math.Clamp(1.5f - distance / 600, 0, 1);
        }
        // What is drawn later lies in front.
        var first = Row.Children.Count - panels.Length;
        for (var i = 0; i < panels.Length; i++)
        {
            if (Row.Children[first + i] != panels[i].Panel)
                panels[i].Panel.Index = first + i;
        }
    }

    /// <summary>Each step of a turn draws the students in other sizes: their pictures must not be put aside meanwhile.</summary>
    private void KeepReady()
    {
        const int seconds = 2;
        if (GameClock.Time < _nextLook)
            return;
        _nextLook = GameClock.Time + seconds;
        foreach (var picture in Row.GetBelow<Image>())
            _ = picture.Sprite.OrNull()?.Image;
    }

    private float DistanceOf(SceneObject panel) => Math.Abs(Row.Parent!.Transform.ToLocal(panel.Transform.Position).X);
}

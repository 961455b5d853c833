using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Tests.Ui;

/// <summary>A screen of 1136 x 640 with one canvas, and pointers that act on it frame by frame.</summary>
internal sealed class Stage : IDisposable
{
    public Stage()
    {
        RawInput.ReleaseAll();
        RawInput.Move(new(-1));
        Run(2);
        Scene.Load("empty");
        Run();

        Screen.Set(1136, 640);
        var events = new SceneObject("EventSystem");
        events.MoveTo(Scene.Active);
        Events = events.Add<EventSystem>();
        Root = new SceneObject("Canvas");
        Root.MoveTo(Scene.Active);
        Root.Add<Canvas>();
        Run();
    }

    public EventSystem Events { get; }

    public SceneObject Root { get; }

    /// <summary>Puts a coloured rectangle on the canvas, or on an object there, by its distance from the lower left corner.</summary>
    public SceneObject Add(string name, float x, float y, float width, float height, SceneObject? parent = null)
    {
        var added = new SceneObject(name, parent ?? Root);
        (added.Transform.AnchorMin, added.Transform.AnchorMax, added.Transform.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (added.Transform.AnchoredPosition, added.Transform.SizeDelta) = (new(x, y), new(width, height));
        added.Add<Image>();
        return added;
    }

    public void Run(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
            GameLoop.Run(1 / 60.0);
    }

    public void Press(float x, float y)
    {
        RawInput.Move(new(x, y));
        RawInput.Press(MouseButton.Left);
        Run();
    }

    /// <summary>Moves in even steps, one a frame.</summary>
    public void MoveTo(float x, float y, int frames = 1)
    {
        var from = RawInput.MousePosition;
        for (var i = 1; i <= frames; i++)
        {
            RawInput.Move(Vector2.Lerp(from, new(x, y), i / (float)frames));
            Run();
        }
    }

    public void Release()
    {
        RawInput.Release(MouseButton.Left);
        Run();
    }

    public void Click(float x, float y)
    {
        Press(x, y);
        Release();
    }

    public void Dispose()
    {
        RawInput.ReleaseAll();
        Run(2);
        Scene.Load("empty");
        Run();
    }
}

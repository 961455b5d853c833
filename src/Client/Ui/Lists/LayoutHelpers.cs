using System.Numerics;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Ui.Lists;

/// <summary>Fits an object to its content, together with all objects inside that do so too.</summary>
public sealed class NestingContentSizeFitter : SizeFitter
{
    /// <summary>Does it now instead of before the next picture.</summary>
    public void Exec() => Rebuild(Transform);
}

/// <summary>Gives a row other margins and spacing, by a number: such as how many things stand in it.</summary>
public sealed class FlexLayoutBehaviour : Component
{
    public HorizontalGroup? HorizontalLayoutGroup;
    public Data[] Datas = [];

    public void Do(int index)
    {
        if (HorizontalLayoutGroup is null || index < 0 || index >= Datas.Length)
            return;
        (HorizontalLayoutGroup.Padding, HorizontalLayoutGroup.Spacing) = (Datas[index].Padding, Datas[index].Spacing);
        HorizontalLayoutGroup.Apply();
    }

    public sealed record Data(Padding Padding, int Spacing);
}

/// <summary>Holds a scroll view at a place; clips move it so.</summary>
public sealed class ScrollPosBehaviour : Component
{
    public float ScrollPos { get; set; }

    public bool Active { get; set; }

    protected override void OnFrame()
    {
        if (Active && Owner.Get<ScrollView>() is { } scroll)
            scroll.NormalizedPosition = new Vector2(ScrollPos);
    }
}

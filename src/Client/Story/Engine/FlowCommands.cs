using System.Collections;
using Clubroom.Client.Story;

namespace RvAppBase.Adv;

/// <summary>
/// Offers an answer; a page has one of them for each. The chosen one sets a flag, and the pages follow that are for it.
/// </summary>
[AdvCommand("Select", Description = "選択肢を表示します。")]
public class SelectCommand(string label, string flagKeyword) : AdvCommandBase, ISelectCommand
{
    /// <summary>The button that is copied for each answer.</summary>
    [AdvHierarchyItem]
    public SceneObject? ButtonTemplate;

    [AdvHierarchyItem]
    public Transform? ButtonParent;

    /// <summary>Turns the page; until there is an answer it can't, and the keyboard leads to the answers instead.</summary>
    [AdvHierarchyItem]
    public RvbButton? ScreenButton;

    private static bool _OnClick;

    private SceneObject? _Button;

    public string Label { get; } = label;

    public string FlagKeyword { get; } = flagKeyword;

    public bool Selected { get; private set; }

    public override string ToString() => $"{Label} ---> {FlagKeyword}";

    protected override void _Init() => Selected = false;

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        if (ButtonTemplate is null || ButtonParent is null)
            yield break;
        _Button = ButtonTemplate.Clone(ButtonParent.Owner);
        _Button.Active = true;
        _Button.GetBelow<Label>().FirstOrDefault()?.Text = Label;
        behaviour.IsLock = true;
        ScreenButton?.Interactable = false;
        yield return _Come(_Button);

        _OnClick = false;
        var button = _Button.Get<RvbButton>()!;
        button.SetTap(() => _OnClick = Selected = true);
        while (!_OnClick)
            yield return null;
        button.Interactable = false;
        yield return _Go(_Button);
        if (!Selected)
            yield break;
        behaviour.AddFlag(FlagKeyword);
        behaviour.IsLock = false;
        behaviour.ExecNext(isForce: true);
    }

    protected override void _Complete(AdvBehaviour behaviour)
    {
        _Button?.Destroy();
        _Button = null;
        ScreenButton?.Interactable = true;
        // What was chosen before a break stands in the log, too.
        Selected |= behaviour.IsRecovery && behaviour.HasFlag([FlagKeyword]);
        behaviour.IsLock = false;
    }

    protected override void _Pause(AdvBehaviour behaviour) => _Button?.Get<RvbButton>()?.Interactable = false;

    protected override void _Resume(AdvBehaviour behaviour)
    {
        if (_Button is null)
            return;
        _Button.Get<RvbButton>()?.Interactable = true;
        behaviour.IsLock = true;
    }

    /// <summary>How a button appears.</summary>
    protected virtual IEnumerator _Come(SceneObject button)
    {
        yield break;
    }

    /// <summary>How a button leaves once an answer has been chosen.</summary>
    protected virtual IEnumerator _Go(SceneObject button)
    {
        yield break;
    }
}

/// <summary>Ends the story.</summary>
[AdvCommand("End", Description = "ストーリーを終了します。")]
public sealed class EndCommand : AdvCommandBase
{
    protected override void _Complete(AdvBehaviour behaviour) => behaviour.End();
}

/// <summary>Keeps the story from going on.</summary>
[AdvCommand("Lock", Description = "タップを受けつけなくします。")]
public sealed class LockCommand : AdvCommandBase
{
    protected override void _Complete(AdvBehaviour behaviour) => behaviour.IsLock = true;
}

/// <summary>Lets the story go on.</summary>
[AdvCommand("UnLock", Description = "タップを受けつけるようにします。")]
public sealed class UnLockCommand : AdvCommandBase
{
    protected override void _Complete(AdvBehaviour behaviour) => behaviour.IsLock = false;
}

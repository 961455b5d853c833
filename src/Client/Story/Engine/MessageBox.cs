using System.Collections;
using Clubroom.Client.Story;
using Clubroom.Client.Ui.Texts;

namespace RvAppBase.Adv;

/// <summary>How the box looks that messages stand in, and how it comes and goes.</summary>
public sealed class TextBoxStyle
{
    public string Name = "";
    public RvbPartsAnimation ShowAnimation = new();
    public RvbPartsAnimation HideAnimation = new();
}

/// <summary>Holds what is said and who says it. Its looks are named; one name hides it.</summary>
public sealed class MessageBox : Component
{
    /// <summary>Hidden when nobody speaks.</summary>
    public SceneObject? NameObject;

    public RubyText? NameLabel;
    public RubyText? MessageLabel;

    /// <summary>Shown while the story waits for the reader.</summary>
    public SceneObject? WaitObject;

    public TextBoxStyle[] Styles = [];

    [NotCloned]
    private Action? _Callback;
    [NotCloned]
    private int _change;

    public static string HIDE_STYLE => Constant.HIDE_STYLE;

    /// <summary>The look that shows now; none while the box is hidden.</summary>
    [field: NotCloned]
    public TextBoxStyle? ShowStyle { get; private set; }

    /// <summary>The look that showed before it.</summary>
    [field: NotCloned]
    public TextBoxStyle? HideStyle { get; private set; }

    /// <summary>Hides the box at once and forgets what stood in it.</summary>
    public void Init()
    {
        Owner.Active = false;
        Clear();
        (_Callback, ShowStyle, HideStyle) = (null, null, null);
        _change++;
    }

    /// <summary>Changes the look; the box goes in the old one and comes back, empty, in the new one.</summary>
    public void Play(string key, Action callBack)
    {
        var style = Find(key);
        if (style == ShowStyle)
        {
            callBack();
            return;
        }
        (HideStyle, ShowStyle, _Callback) = (ShowStyle, style, callBack);
        var change = ++_change;
        Hide(() =>
        {
            if (change == _change)
                Show();
        });
    }

    /// <summary>Shows a look as if its change had come to its end.</summary>
    public void Skip(string key)
    {
        if (Find(key) is var style && style != ShowStyle)
            (HideStyle, ShowStyle) = (ShowStyle, style);
        Skip();
    }

    public void Skip()
    {
        _change++;
        HideStyle?.HideAnimation.Play(isSkip: true);
        Owner.Active = ShowStyle is not null;
        ShowStyle?.ShowAnimation.Play(isSkip: true);
        Tell();
    }

    private TextBoxStyle? Find(string key)
    {
        if (key == HIDE_STYLE)
            return null;
        var style = Array.Find(Styles, style => style.Name == key);
        if (style is null)
            Log.Warning($"[ADV]指定されたテキストボックスのスタイルが設定されていません！ --> {key}");
        return style;
    }

    private void Hide(Action next)
    {
        if (HideStyle is null)
            next();
        else
            HideStyle.HideAnimation.Play(next);
    }

    private void Show()
    {
        NameObject?.Active = false;
        Owner.Active = ShowStyle is not null;
        Clear();
        if (ShowStyle is null)
            Tell();
        else
            ShowStyle.ShowAnimation.Play(Tell);
    }

    private void Clear()
    {
        NameLabel?.Text = "";
        MessageLabel?.Text = "";
    }

    private void Tell()
    {
        var callback = _Callback;
        _Callback = null;
        callback?.Invoke();
    }
}

/// <summary>Changes the box that messages stand in.</summary>
[AdvCommand("TextBox", Description = "メッセージウィンドウの見た目を変えます。")]
public sealed class MessageBoxCommand(string style) : AdvCommandBase, IMessageBoxCommand
{
    public string Style { get; } = style;

    public override string ToString() => Style;

    protected override IEnumerator _Exec(AdvBehaviour behaviour)
    {
        CommandManager.PlayAnimation(behaviour);
        var isDone = false;
        BoxOf(behaviour).Play(Style, () => isDone = true);
        while (!isDone)
            yield return null;
    }

    protected override void _Complete(AdvBehaviour behaviour)
    {
        BoxOf(behaviour).Skip(Style);
        CommandManager.EndAnimation(behaviour);
    }

    private static MessageBox BoxOf(AdvBehaviour behaviour) =>
        behaviour.MessageBox.OrNull() ?? throw new InvalidOperationException("[ADV] MessageBoxコンポーネントが設定されていません！");
}

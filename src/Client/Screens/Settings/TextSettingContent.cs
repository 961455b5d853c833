using System.Collections;
using Clubroom.Client.Ui.Texts;

namespace Clubroom.Client.Screens.Settings;

public sealed class TextSettingContentViewModel : ViewModelBase
{
    /// <summary>How many fixed steps each letter takes.</summary>
    public int TextFeedSpeed;

    /// <summary>How many seconds the text stands before it begins anew.</summary>
    public float PageFeedSpeed;
}

/// <summary>Types a sample over and over, as fast as stories would.</summary>
public sealed class TextSettingContentView : ViewBase<TextSettingContentViewModel>
{
    private RubyText? _TextSettingLabel;
    private Routine? _typing;

    public override void Unload() => _typing?.Stop();

    protected override void _OnValueChange()
    {
        _typing?.Stop();
        _typing = null;
    }

    /// <summary>Begins anew after each change, as soon as the sample can be seen.</summary>
    protected override void _OnUpdate()
    {
        if (_TextSettingLabel is not null && _ViewModel is { } model && _typing is not { IsDone: false })
            _typing = Routines.Start(Type(_TextSettingLabel, model.TextFeedSpeed, model.PageFeedSpeed));
    }

    private static IEnumerator Type(RubyText sample, int feedSpeed, float pause)
    {
        var isTyped = false;
        sample.PlayFeed(0, sample.Text.Length - 1, feedSpeed, () => isTyped = true);
        while (!isTyped && sample.IsAlive() && sample.IsActive)
            yield return null;
        yield return Wait.Seconds(pause);
    }
}

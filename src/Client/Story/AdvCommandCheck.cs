/*
 * Looks through a script for one type of command without playing it. Init stores the question and
 * raises IsInit; the view then loads and parses the script, and passes the result to the callback.
 */
using RvAppBase.Adv;

namespace Clubroom.Client.Story;

public sealed class AdvCommandCheckViewModel : ViewModelBase
{
    /// <summary>A script waits to be looked through.</summary>
    public bool IsInit;

    public string Path = "";
    public Type? CheckCommandType;

    /// <summary>Told whether the script has the command.</summary>
    public Action<bool>? OnCehckComplete;

    public void Init(string path, Type command, Action<bool> answer)
    {
        (Path, CheckCommandType, IsInit) = (path, command, true);
        OnCehckComplete = isContained =>
        {
            answer(isContained);
            ViewMono.RefreshAll();
        };
    }
}

/// <summary>Finds out whether a story has a command before it is played.</summary>
public sealed class AdvCommandCheckView : ViewBase<AdvCommandCheckViewModel>
{
    protected override void _OnValueChange()
    {
        if (_ViewModel is not { IsInit: true } model)
            return;
        // Lowered first, so that further changes while the script is loading don't start a second
        // search.
        model.IsInit = false;
        RefreshFieldData();
        AssetManager.Load<string>(model.Path, false, script =>
        {
            if (script is null)
                throw new InvalidDataException($"[ADV] Asset is null --> {model.Path}");
            var isContained = false;
            // The type must match exactly: a command derived from the wanted one doesn't count.
            // One match is enough, as |= keeps it.
            AdvParser.Parse(script, isResources: false).CommandAction(command => isContained |= command.GetType() == model.CheckCommandType);
            AssetManager.Unload(model.Path);
            model.OnCehckComplete?.Invoke(isContained);
        });
    }
}

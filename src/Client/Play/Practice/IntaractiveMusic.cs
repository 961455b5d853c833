using Clubroom.Engine.Sound;

namespace Clubroom.Client.Play.Practice;

public sealed class IntaractiveMusicViewModel : ViewModelBase
{
    /// <summary>What is to be loaded, each path once; none releases everything.</summary>
    public string[]? LoadPathList;

    /// <summary>Given a source for each path as soon as all are here.</summary>
    public Action<IReadOnlyDictionary<string, AudioSource>>? OnLoaded;

    /// <summary>How loud new sources are.</summary>
    public float Volume;
}

/// <summary>Holds sounds that are to be heard together: it loads them, and leaves it to the screen when and how loud each one plays.</summary>
public sealed class IntaractiveMusicView : ViewBase<IntaractiveMusicViewModel>
{
    private readonly Dictionary<string, AudioSource> _LoadedList = [];
    private string[] _loading = [];

    public override void Unload()
    {
        _Unload([.. _LoadedList.Keys, .. _loading]);
        _loading = [];
    }

    protected override void _OnValueChange()
    {
        var wanted = _ViewModel!.LoadPathList ?? [];
        _Unload([.. _LoadedList.Keys.Except(wanted)]);
        string[] missing = [.. wanted.Except(_LoadedList.Keys)];
        if (missing.Length == 0)
        {
            if (wanted.Length > 0)
                _ViewModel.OnLoaded?.Invoke(_LoadedList);
            return;
        }
        if (_loading.Length > 0)
            throw new InvalidOperationException("重複してロードが実行されています。");
        _loading = missing;
        AssetManager.LoadList(missing, true, () => Take(missing));
    }

    private void Take(string[] paths)
    {
        // Released meanwhile: nobody waits for them any more.
        if (_loading != paths || !_Mono.IsAlive())
            return;
        _loading = [];
        foreach (var path in paths)
        {
            var source = _Mono.Owner.Add<AudioSource>();
            (source.Clip, source.Volume) = (AssetManager.GetLoaded<AudioClip>(path), _ViewModel!.Volume);
            _LoadedList[path] = source;
        }
        _ViewModel!.OnLoaded?.Invoke(_LoadedList);
        ViewMono.RefreshAll();
    }

    private void _Unload(string[] paths)
    {
        foreach (var path in paths)
        {
            if (_LoadedList.Remove(path, out var source))
            {
                source.Stop();
                source.Destroy();
            }
            AssetManager.Unload(path);
        }
    }
}

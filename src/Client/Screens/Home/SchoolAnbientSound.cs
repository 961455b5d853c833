/*
 * Fades two looping school sounds in and out as the open main content changes. On each update the
 * view passes the current content to both Ambience objects, and each moves its own volume towards
 * full or silence, so that one can fade out while the other fades in. A clip is loaded only when
 * its content is first opened, and released by Unload.
 */
using Clubroom.Engine.Sound;

namespace Clubroom.Client.Screens.Home;

public sealed class SchoolAnbientSoundViewModel : ViewModelBase
{
    /// <summary>The main content that is open.</summary>
    public int ContentId;
}

/// <summary>Lets the school be heard where the player chooses chapters and stages.</summary>
public sealed class SchoolAnbientSoundView : ViewBase<SchoolAnbientSoundViewModel>
{
    private const int SE_01 = 15;
    private const int SE_02 = 16;
    private const float SOUND_X_FADE_TIME = 1;

    private Ambience[] _sounds = [];

    public override void Unload() => Array.ForEach(_sounds, sound => sound.Unload());

    protected override void _Start() => _sounds =
    [
        new(_Mono.Owner.Add<AudioSource>(), SceneDefine.ContentId.ChapterSelect, Rpath.Se(SE_01)),
        new(_Mono.Owner.Add<AudioSource>(), SceneDefine.ContentId.StageSelect, Rpath.Se(SE_02)),
    ];

    protected override void _OnUpdate()
    {
        foreach (var sound in _sounds)
            sound.Follow((SceneDefine.ContentId)_ViewModel!.ContentId);
    }

    /// <summary>A sound that comes and goes with a main content, as loud as the music.</summary>
    private sealed class Ambience(AudioSource source, SceneDefine.ContentId content, string path)
    {
        /// <summary>
        /// Part of the music volume in use, from 0 for silent to 1 for full.
        /// </summary>
        private float _share;
        private bool _isLoaded;

        public void Follow(SceneDefine.ContentId open)
        {
            // A silent sound whose content is closed costs nothing more, and is not loaded before
            // it is needed.
            if (open != content && _share == 0)
                return;
            if (!_isLoaded)
                Load();
            // With a fade time of 1, a frame of 0.25 adds or takes 0.25, so four such frames make
            // a full fade. The clamp keeps the share in range and lets it reach exactly 0, on
            // which the early return and the pause depend.
            _share = Math.Clamp(_share + GameClock.FrameTime / (open == content ? SOUND_X_FADE_TIME : -SOUND_X_FADE_TIME), 0, 1);
            // Set on each update, so a change of the music volume is followed even after the fade.
            source.Volume = _share * ViewMono.BgmVolume;
            if (_share == 0)
                source.Pause();
            else
                source.Play();
        }

        public void Unload()
        {
            source.Stop();
            if (_isLoaded)
                AssetManager.Unload(path);
            _isLoaded = false;
        }

        private void Load()
        {
            // Set before the request, so the next update does not start a second load.
            _isLoaded = true;
            AssetManager.Load<AudioClip>(path, true, clip =>
            {
                // The clip may arrive after Unload or after the source is gone; it must not be
                // attached then.
                if (!source.IsAlive() || !_isLoaded)
                    return;
                (source.Clip, source.IsLooping) = (clip, true);
            });
        }
    }
}

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Window;
using SDL;
using static SDL.SDL3;

namespace Clubroom.Engine.Sound;

/// <summary>The way to the sound card. Where there is none, the game plays on in silence until one comes.</summary>
public sealed unsafe class SoundDevice : IDisposable
{
    private static readonly float[] Buffer = new float[8192];

    private SDL_AudioStream* _stream;
    private double _nextSearch = double.PositiveInfinity;
    private double _pause;

    public SoundDevice()
    {
        // With half of that, music has holes wherever other programs want the processor too.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_STREAM_NAME, SDL_GetAppMetadataProperty(SDL_PROP_APP_METADATA_NAME_STRING));
        Open();
        App.SoundCardsChanged += Follow;
        GameLoop.FrameBegins += Search;
    }

    public void Dispose()
    {
        GameLoop.FrameBegins -= Search;
        App.SoundCardsChanged -= Follow;
        Close();
    }

    private void Open()
    {
        Close();
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = SoundOutput.SampleRate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Supply, IntPtr.Zero);
        if (_stream is null)
            Log.Info($"There is no sound: {SDL_GetError()}");
        else
            SDL_ResumeAudioStreamDevice(_stream);
        // Cards that were there already are reported, too.
        SDL_PumpEvents();
        SDL_FlushEvent(SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED);
    }

    private void Close()
    {
        SDL_DestroyAudioStream(_stream);
        _stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Takes a card that has come. While others are left, the system itself goes on with one of them.</summary>
    private void Follow()
    {
        using var cards = SDL_GetAudioPlaybackDevices();
        if (cards is { Count: > 0 })
        {
            if (_stream is null)
                Open();
            return;
        }
        Close();
        (_pause, _nextSearch) = (1, GameClock.RealTime + 1);
    }

    /// <summary>A sound server that starts anew takes all cards along, and doesn't say when it is back.</summary>
    private void Search()
    {
        if (_stream is not null || GameClock.RealTime < _nextSearch)
            return;
        Open();
        _pause *= 2;
        _nextSearch = GameClock.RealTime + _pause;
    }

    /// <summary>Called on the card's own thread whenever it needs more.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Supply(IntPtr data, SDL_AudioStream* stream, int bytes, int total)
    {
        const int moment = 2 * sizeof(float);
        while (bytes >= moment)
        {
            var part = Buffer.AsSpan(0, Math.Min(Buffer.Length, bytes / moment * 2));
            SoundOutput.Supply(part);
            fixed (float* samples = part)
                SDL_PutAudioStreamData(stream, (IntPtr)samples, part.Length * sizeof(float));
            bytes -= part.Length * sizeof(float);
        }
    }
}

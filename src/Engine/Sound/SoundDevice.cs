using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Clubroom.Engine.Objects;
using SDL;
using static SDL.SDL3;

namespace Clubroom.Engine.Sound;

/// <summary>The sound card, as long as it is open. Where there is none, the game plays on in silence.</summary>
public sealed unsafe class SoundDevice : IDisposable
{
    private static readonly float[] Buffer = new float[8192];
    private readonly SDL_AudioStream* _stream;

    private SoundDevice(SDL_AudioStream* stream) => _stream = stream;

    public static SoundDevice? Open()
    {
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = SoundOutput.SampleRate };
        SDL_AudioStream* stream = null;
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Supply, IntPtr.Zero);
        if (stream == null)
        {
            Log.Info($"There is no sound: {SDL_GetError()}");
            return null;
        }
        SoundOutput.HasDevice = true;
        SDL_ResumeAudioStreamDevice(stream);
        return new(stream);
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(_stream);
        SoundOutput.HasDevice = false;
    }

    /// <summary>Called on the card's own thread whenever it needs more.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Supply(IntPtr data, SDL_AudioStream* stream, int bytes, int total)
    {
        const int moment = 2 * sizeof(float);
        while (bytes >= moment)
        {
            var part = Buffer.AsSpan(0, Math.Min(Buffer.Length, bytes / moment * 2));
            SoundOutput.Fill(part);
            fixed (float* samples = part)
                SDL_PutAudioStreamData(stream, (IntPtr)samples, part.Length * sizeof(float));
            bytes -= part.Length * sizeof(float);
        }
    }
}

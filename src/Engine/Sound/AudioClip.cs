using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Clubroom.Engine.Objects;
using NVorbis;

namespace Clubroom.Engine.Sound;

/// <summary>A sound as samples. Those of a long one may still be on their way while it plays already.</summary>
public sealed class AudioClip : EngineObject
{
    private readonly short[] _data;
    private volatile int _ready;

    /// <param name="data">The samples of all channels, one moment after the other.</param>
    public AudioClip(string name, short[] data, int channels, int sampleRate)
    {
        Name = name;
        (_data, _ready, Channels, SampleRate) = (data, data.Length, channels, sampleRate);
        LoopEnd = Samples;
    }

    private AudioClip(string name, VorbisReader reader) : this(name, new short[reader.TotalSamples * reader.Channels], reader.Channels, reader.SampleRate)
    {
        _ready = 0;
        Task.Run(() => Decode(reader));
    }

    public int Channels { get; }

    /// <summary>Samples of a channel to a second.</summary>
    public int SampleRate { get; }

    /// <summary>Samples of one channel.</summary>
    public int Samples => _data.Length / Channels;

    /// <summary>Seconds.</summary>
    public float Length => (float)Samples / SampleRate;

    /// <summary>The sample at which a looping source begins anew.</summary>
    public int LoopStart { get; set; }

    /// <summary>The sample before which a looping source goes back.</summary>
    public int LoopEnd { get; set; }

    /// <summary>Reads a 16-bit WAV or an OGG file, whichever the bytes are.</summary>
    /// <exception cref="InvalidDataException">They are neither, or damaged.</exception>
    public static AudioClip Read(string name, byte[] file)
    {
        if (file.AsSpan().StartsWith("RIFF"u8))
            return ReadWave(name, file);
        if (file.AsSpan().StartsWith("OggS"u8))
            return ReadOgg(name, file);
        throw new InvalidDataException($"{name} is neither a WAV nor an OGG file.");
    }

    /// <summary>A sample between -1 and 1; a clip of one channel sounds on both sides.</summary>
    internal float this[int sample, int channel]
    {
        get
        {
            var at = sample * Channels + (channel < Channels ? channel : 0);
            if (at >= _ready)
                WaitFor(at);
            return _data[at] / 32768f;
        }
    }

    private static AudioClip ReadWave(string name, ReadOnlySpan<byte> file)
    {
        var (channels, rate) = (0, 0);
        for (var at = 12; at + 8 <= file.Length;)
        {
            var kind = file.Slice(at, 4);
            var size = BinaryPrimitives.ReadInt32LittleEndian(file[(at + 4)..]);
            // A writer that was cut short, or streamed, leaves a wrong size: take what is there.
            var chunk = size < 0 || size > file.Length - at - 8 ? file[(at + 8)..] : file.Slice(at + 8, size);
            if (kind.SequenceEqual("fmt "u8) && chunk.Length >= 16)
            {
                if (BinaryPrimitives.ReadInt16LittleEndian(chunk[14..]) != 16)
                    throw new InvalidDataException($"{name} is no WAV file of 16 bits.");
                channels = BinaryPrimitives.ReadInt16LittleEndian(chunk[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
            }
            else if (kind.SequenceEqual("data"u8) && channels > 0 && rate > 0)
            {
                var samples = MemoryMarshal.Cast<byte, short>(chunk);
                return new(name, samples[..(samples.Length / channels * channels)].ToArray(), channels, rate);
            }
            at += 8 + chunk.Length + chunk.Length % 2;
        }
        throw new InvalidDataException($"{name} is a WAV file without sound.");
    }

    private static AudioClip ReadOgg(string name, byte[] file)
    {
        try
        {
            return new(name, new VorbisReader(new MemoryStream(file), closeOnDispose: true));
        }
        catch (Exception exception) when (exception is not InvalidDataException)
        {
            throw new InvalidDataException($"{name} is a damaged OGG file: {exception.Message}", exception);
        }
    }

    private void WaitFor(int sample) => SpinWait.SpinUntil(() => sample < _ready);

    /// <summary>Runs far ahead of what is heard. What can't be read stays silent.</summary>
    private void Decode(VorbisReader reader)
    {
        try
        {
            using var file = reader;
            var buffer = new float[4096 * Channels];
            while (_ready < _data.Length && !IsDestroyed && reader.ReadSamples(buffer, 0, buffer.Length) is > 0 and var read)
            {
                var part = _data.AsSpan(_ready, Math.Min(read, _data.Length - _ready));
                for (var i = 0; i < part.Length; i++)
                    part[i] = (short)(buffer[i] * short.MaxValue);
                _ready += part.Length;
            }
        }
        catch (Exception exception)
        {
            Log.Warning($"{Name} is a damaged OGG file: {exception.Message}");
        }
        finally
        {
            _ready = _data.Length;
        }
    }
}

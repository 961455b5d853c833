using System.Buffers.Binary;

namespace Clubroom.Server.Content.Sound;

/// <summary>A finished sound.</summary>
/// <param name="Repeat">The samples between which it goes round; none if it ends.</param>
public sealed record Recording(float[] Left, float[] Right, (int From, int To)? Repeat)
{
    /// <summary>Short sounds as a WAV file, which is there at once; long ones as OGG, which is small.</summary>
    public byte[] ToFile() => Left.Length > 4 * Synthesizer.Rate ? OggFile.Write([Left, Right]) : ToWav();

    /// <summary>16 bits; with one channel if both are the same.</summary>
    private byte[] ToWav()
    {
        var channels = Left.AsSpan().SequenceEqual(Right) ? 1 : 2;
        var wav = new byte[44 + Left.Length * 2 * channels];
        "RIFF"u8.CopyTo(wav);
        BinaryPrimitives.WriteInt32LittleEndian(wav.AsSpan(4), wav.Length - 8);
        "WAVEfmt "u8.CopyTo(wav.AsSpan(8));
        BinaryPrimitives.WriteInt32LittleEndian(wav.AsSpan(16), 16);
        BinaryPrimitives.WriteInt16LittleEndian(wav.AsSpan(20), 1);
        BinaryPrimitives.WriteInt16LittleEndian(wav.AsSpan(22), (short)channels);
        BinaryPrimitives.WriteInt32LittleEndian(wav.AsSpan(24), Synthesizer.Rate);
        BinaryPrimitives.WriteInt32LittleEndian(wav.AsSpan(28), Synthesizer.Rate * 2 * channels);
        BinaryPrimitives.WriteInt16LittleEndian(wav.AsSpan(32), (short)(2 * channels));
        BinaryPrimitives.WriteInt16LittleEndian(wav.AsSpan(34), 16);
        "data"u8.CopyTo(wav.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(wav.AsSpan(40), wav.Length - 44);
        for (var i = 0; i < Left.Length; i++)
        {
            BinaryPrimitives.WriteInt16LittleEndian(wav.AsSpan(44 + i * 2 * channels), Sample(Left[i]));
            if (channels == 2)
                BinaryPrimitives.WriteInt16LittleEndian(wav.AsSpan(46 + i * 4), Sample(Right[i]));
        }
        return wav;
    }

    private static short Sample(float value) => (short)MathF.Round(Math.Clamp(value, -1, 1) * 32000);
}

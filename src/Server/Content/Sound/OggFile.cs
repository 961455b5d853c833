using OggVorbisEncoder;

namespace Clubroom.Server.Content.Sound;

/// <summary>Writes long recordings in a tenth of their size.</summary>
internal static class OggFile
{
    private const float Quality = 0.45f;

    /// <summary>Samples that are lost on the way: the first block only prepares the second.</summary>
    private const int Lead = 1024;

    public static byte[] Write(float[][] recorded)
    {
        var channels = Array.ConvertAll(recorded, channel => (float[])[.. new float[Lead], .. channel]);
        var info = VorbisInfo.InitVariableBitRate(channels.Length, Synthesizer.Rate, Quality);
        // Any number will do, but the same one each time: the same music must give the same file.
        var pages = new OggStream(1);
        pages.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        pages.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        pages.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));

        using var file = new MemoryStream();
        Flush(force: true);
        var encoder = ProcessingState.Create(info);
        const int step = 4096;
        for (var at = 0; at < channels[0].Length; at += step)
        {
            encoder.WriteData(channels, Math.Min(step, channels[0].Length - at), at);
            if (at + step >= channels[0].Length)
                encoder.WriteEndOfStream();
            while (!pages.Finished && encoder.PacketOut(out var packet))
            {
                pages.PacketIn(packet);
                Flush(force: false);
            }
        }
        Flush(force: true);
        return file.ToArray();

        void Flush(bool force)
        {
            while (pages.PageOut(out var page, force))
            {
                file.Write(page.Header);
                file.Write(page.Body);
            }
        }
    }
}

namespace Clubroom.Client.Delivery;

/// <summary>A film that has been downloaded, for a player to read by itself.</summary>
public sealed class VideoPath(string url)
{
    public string url { get; set; } = url.StartsWith("file://") ? url["file://".Length..] : url;
}

using static Define.Story;

namespace Clubroom.Server.Players;

/// <summary>The stories that are open to a player, and the album that they fill.</summary>
internal sealed class StoryShelf
{
    public List<OpenStory> Stories = [];

    /// <summary>The spread of the album that was shown last, and how many pages the player has been told of.</summary>
    public int AlbumSpread, AnnouncedPages;

    public OpenStory? Find(StoryType type, int id) => Stories.Find(story => story.Type == type && story.Id == id);

    public bool HasRead(StoryType type, int id) => Find(type, id) is { IsRead: true };

    /// <summary>Opens a story; one that is open already stays as it is.</summary>
    /// <param name="isAnnounced">The player knows of it.</param>
    public void Open(StoryType type, int id, bool isAnnounced = false)
    {
        if (Find(type, id) is null)
            Stories.Add(new() { Type = type, Id = id, IsAnnounced = isAnnounced });
    }
}

internal sealed class OpenStory
{
    public StoryType Type;
    public int Id;
    public bool IsRead, IsFavorite;

    /// <summary>The popup of new main stories has shown it.</summary>
    public bool IsAnnounced;
}

namespace Define;

/// <summary>The small square pictures of cards, items and students, and the labels under them.</summary>
public static class Thumbnail
{
    public enum ThumbnailType
    {
        Item = 0,

        /// <summary>The picture alone, without a frame.</summary>
        ItemImageOnly = 1,

        Card = 2,
        MyboardItem = 3,
        Empty = 4,
    }

    public enum Under
    {
        None = 0,
        CardLevel = 1,
        TotalPower = 2,
        Rhythm = 3,
        Melody = 4,
        Harmony = 5,
        RecordProgress = 6,
        RecordEXProgress = 7,
        SkillLevel = 8,
        Num = 9,
    }
}

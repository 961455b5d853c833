namespace Define;

/// <summary>What a banner leads to.</summary>
public static class Banner
{
    /// <summary>Their names are the folders of the pictures.</summary>
    public enum IconType
    {
        Gachas = 1,
        Events = 2,
        Mypage = 3,
        Others = 4,
        StepupMission = 5,
    }

    public enum ExpiredContentType
    {
        None = 0,
        Gacha = 1,
        Event = 2,
        NotesShop = 3,
        Campaign = 4,
        EventNotice = 5,
        Item = 6,
    }
}

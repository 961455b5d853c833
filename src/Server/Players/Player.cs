using Clubroom.Protocol.Api;

namespace Clubroom.Server.Players;

/// <summary>Everything that the server remembers of one player. Each family of screens keeps its own part here.</summary>
internal sealed class Player
{
    public int Id;

    /// <summary>The digest of the device's identity, by which the player logs in.</summary>
    public string Device = "";

    public DateTime CreatedAt, LastLoginAt;

    public string Name = "", AdvName = "", Comment = "";
    public int Gender, BirthMonth, BirthDay, FavoriteCardId;
    public bool IsAchievementListOpen = true, IsResultOpen = true;

    public bool IsTutorial = true;
    public int TutorialProgress;
    public List<int> TutorialDraw = [];
    public bool HasAgreedToTerms;

    /// <summary>The help pages that have been shown once, of screens and of events.</summary>
    public List<int> SeenHelp = [], SeenEventHelp = [];

    public int Exp;
    public Gauge Stamina = new(), Sp = new();
    public int PaidNotes, FreeNotes;
    public List<Item> Items = [];
    public List<OwnedCard> Cards = [];

    public List<Present> Presents = [];
    public List<ReceivedPresent> PresentHistory = [];
    public int LastPresentId;

    public HomeChoice Home = new();
    public Milestones Milestones = new();
    public Settings Settings = new();

    /// <summary>The days of the last login bonus and the last birthday present, and how many bonuses there have been.</summary>
    public DateTime BonusDay, LastBirthday;
    public int BonusCount;

    public Dictionary<Deed, int> Deeds = [];
    public List<int> ReceivedBeginnerMissions = [];

    public bool IsBirthday(DateTime now) => (now.Month, now.Day) == (BirthMonth, BirthDay);
}

internal sealed class OwnedCard
{
    public int MstCardId, Exp, OverLimit, SkillStep, SkillStepEx, IllustType, CostumeType;
    public DateTime CreatedAt;
}

/// <summary>Something that waits in the box until the player takes it out.</summary>
internal sealed class Present
{
    public int Id;
    public Item Item = new();
    public string Description = "";
    public DateTime SentAt;

    /// <summary>No date for a present that stays.</summary>
    public DateTime ExpiresAt;
}

internal sealed class ReceivedPresent
{
    public Item Item = new();
    public string Description = "";
    public DateTime SentAt, ReceivedAt;
}

/// <summary>What the player has made of the home screen, and what has been seen there.</summary>
internal sealed class HomeChoice
{
    public int CharacterId = 1, CostumeId = 1;

    /// <summary>The lines that have been spoken on a day, which are not offered first again.</summary>
    public DateTime SpokenDay;
    public List<int> SpokenLines = [];

    public DateTime TalkedAt, NoticesReadAt;
}

/// <summary>What the player has reached and the home has still to celebrate.</summary>
internal sealed class Milestones
{
    public bool HasReadEverything;

    /// <summary>The chapter that has opened; 0 for none.</summary>
    public int NewChapterId;

    /// <summary>Those that the platform's game services don't know of yet.</summary>
    public List<string> Achievements = [];
}

internal sealed class Settings
{
    public int AreaId = 13;
    public bool TellsBirthdays = true, TellsEvents = true;
}

using System.Text.Json.Serialization;
using Clubroom.Protocol.Api;
using Clubroom.Server.Events;
using MasterModel;
using static Define.TutorialDefine;

namespace Clubroom.Server.Players;

/// <summary>Everything that the server remembers of one player. Each family of screens keeps its own part here.</summary>
internal sealed class Player
{
    /// <summary>What <see cref="StoredPlayer"/> has done for this player; those who are new need none of it.</summary>
    public HashSet<string> Steps = [];

    public int Id;

    /// <summary>The digest of the device's identity, by which the player logs in.</summary>
    public string Device = "";

    public Credentials Credentials = new();

    /// <summary>The account of the social network in whose name the player posts; empty if there is none.</summary>
    public string SocialName = "";

    public DateTime CreatedAt, LastLoginAt;

    /// <summary>The latest of all logins: at any of them the clock may have been wrong.</summary>
    public DateTime LatestLoginAt;

    public string Name = "", AdvName = "", Comment = "";
    public int Gender, BirthMonth, BirthDay, FavoriteCardId;
    public bool IsAchievementListOpen = true, IsResultOpen = true;

    public bool IsTutorial = true;
    public TutorialProgressType TutorialProgress;

    /// <summary>The versions of the pages to which the player has agreed.</summary>
    public string AgreedTerms = "", AgreedPrivacyPolicy = "";

    /// <summary>The help pages that have been shown once, of screens and of events.</summary>
    public List<int> SeenHelp = [], SeenEventHelp = [];

    public int Exp;
    public Gauge Stamina = new(), Sp = new();
    public int FreeNotes;

    /// <summary>The paid notes by the purchases that brought them, and those whose time was over before they were spent.</summary>
    public List<NotePurchase> NotePurchases = [], EndedNotePurchases = [];

    public PurchaseBook Purchases = new();

    /// <summary>What the player has, and what was theirs until it ended.</summary>
    public List<OwnedItem> Items = [], EndedItems = [];

    /// <summary>How many of each thing the call under way has added or taken.</summary>
    [JsonIgnore]
    public Dictionary<(ItemType Type, int Id), int> Changes = [];

    public List<OwnedCard> Cards = [];

    /// <summary>What the player last wanted when a card's record or limit was raised.</summary>
    public bool SkipsRecordMotion, SkipsOverLimitMotion;

    /// <summary>The campaigns of which the player has chosen a card.</summary>
    public List<Define.Campaign.SsrCampaignType> TakenCampaigns = [];

    public StoryShelf Stories = new();
    public StageBook Stages = new();
    public FormationBook Formations = new();

    /// <summary>The practice and the concert under way; at most one of each.</summary>
    public OpenPractice? Practice;
    public OpenConcert? Concert;

    /// <summary>By the ids of the students.</summary>
    public Dictionary<int, StudentBond> Bonds = [];

    /// <summary>The events in which the player has taken part, each time they were held.</summary>
    public List<EventRound> Events = [];

    /// <summary>What students have said to the keepsakes of events, by the ids of the lines.</summary>
    public HashSet<int> HeardEventLines = [];

    public GachaBook Gacha = new();

    /// <summary>By the ids of the coin shop's tabs.</summary>
    public Rounds<CoinShelf> CoinShelves = new();

    /// <summary>It outgrows everything else and changes seldom, so it has a file of its own.</summary>
    [JsonIgnore]
    public PresentBox Box = new();
    public int LastPresentId;

    /// <summary>The game has asked the player to rate it, which it does once.</summary>
    public bool IsAskedToRate;

    public HomeChoice Home = new();
    public Milestones Milestones = new();
    public Settings Settings = new();

    public LoginBonusBook LoginBonuses = new();

    /// <summary>All that the player has ever done, which every kind of mission counts by.</summary>
    [JsonConverter(typeof(KnownKeys<Deed, int>))]
    public Dictionary<Deed, int> Deeds = [];
    public List<int> ReceivedBeginnerMissions = [];
    public MissionBook Missions = new();

    public TitleBook Titles = new();
    public FriendBook Friends = new();
    public TradeBook Trades = new();
    public BoardBook Boards = new();
    public LikeBook Likes = new();

    public Unlisted Unlisted = new();

    /// <summary>News of missions that wait for the next answer with room for them.</summary>
    public List<ToastInfo> Toasts = [];

    public int PaidNotes => NotePurchases.Sum(purchase => purchase.Left);

    /// <summary>The card that stands for the player; until one is chosen, the first. Only who plays without any content has none.</summary>
    public OwnedCard? FavoriteCard => Cards.Find(card => card.MstCardId == FavoriteCardId) ?? Cards.FirstOrDefault();

    /// <summary>Brings the player to the present before a rule sees them.</summary>
    public void BeginCall(DateTime now)
    {
        Changes = [];
        this.ComeBack(now);
        this.PutEndedAside(now);
        NotePurchases.RemoveAll(purchase => purchase.Left == 0);
        this.TurnMissions(now);
        this.ServeVisitors(now);
    }

    /// <summary>From dawn to dawn. Who was born on 29 February celebrates a day earlier in common years.</summary>
    public bool IsBirthday(DateTime now)
    {
        var today = ClubTime.DayOf(now);
        return (today.Month, today.Day) == (BirthMonth, (BirthMonth, BirthDay) is (2, 29) && !DateTime.IsLeapYear(today.Year) ? 28 : BirthDay);
    }
}


/// <summary>What the player has made of the home screen, and what has been seen there.</summary>
internal sealed class HomeChoice
{
    public int CharacterId = 1;

    /// <summary>The lines that have been spoken on a day, which are not offered first again.</summary>
    public DateTime SpokenDay;
    public List<int> SpokenLines = [];

    public DateTime TalkedAt, NoticesReadAt;
    public int Visits;
}

/// <summary>What the player has reached and the home has still to celebrate.</summary>
internal sealed class Milestones
{
    public bool HasReadEverything;

    /// <summary>The chapter that has opened; 0 for none.</summary>
    public int NewChapterId;

    /// <summary>All achievements, by their ids at the platform's game services, and those that the services don't know of yet.</summary>
    public List<string> Reached = [], Achievements = [];
}

internal sealed class Settings
{
    public int AreaId = 13;
    public bool TellsBirthdays = true, TellsEvents = true;
}

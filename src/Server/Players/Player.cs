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
    public int Gender, BirthMonth, BirthDay;

    public bool IsTutorial = true;
    public int TutorialProgress;

    public int Exp;
    public Gauge Stamina = new(), Sp = new();

    public int PaidNotes, FreeNotes;
    public List<Item> Items = [];
}

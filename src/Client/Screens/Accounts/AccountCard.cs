using System.Globalization;

namespace Clubroom.Client.Screens.Accounts;

/// <summary>A player's game as the popups about accounts show it, so that nobody mistakes one for the other.</summary>
internal sealed class AccountCard(InheritUserParam player)
{
    public string Id => $"{player.user_id}";

    public string Name => player.name == "" ? "はじめたばかりのデータ" : player.name;

    public string Rank => $"{player.lv}";

    public string LastLogin => DateTime.TryParse(player.last_login_at, CultureInfo.InvariantCulture, out var time) ? time.ToString("yyyy/MM/dd", CultureInfo.InvariantCulture) : "";
}

/// <summary>A game that is given up, beside the one that comes in its place.</summary>
public abstract class ExchangeOfPlayersViewModel : PopupViewModelBase
{
    /// <summary>Who is given up.</summary>
    public string UserIDLabel = "", UserNameLabel = "", UserRankLabel = "", LastLoginLabel = "";

    /// <summary>Who comes.</summary>
    public string NextIDLabel = "", NextNameLabel = "", NextRankLabel = "", NextLoginLabel = "";

    public string WayBackLabel = "", OkLabel = "";
    public TapAction? OkButton;

    public enum PopupState { Cancel = 0 }

    internal void Show(InheritUserParam given, InheritUserParam next)
    {
        var (old, other) = (new AccountCard(given), new AccountCard(next));
        (UserIDLabel, UserNameLabel, UserRankLabel, LastLoginLabel) = (old.Id, old.Name, old.Rank, old.LastLogin);
        (NextIDLabel, NextNameLabel, NextRankLabel, NextLoginLabel) = (other.Id, other.Name, other.Rank, other.LastLogin);
        WayBackLabel = $"「{old.Name}」にまた戻るには、パスワードか連携が必要です。";
        OkLabel = $"「{other.Name}」を引き継ぐ";
    }
}

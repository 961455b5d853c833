/*
 * Answers what a client asks around its login: a new identity, the login itself, the download
 * lists and the maintenance notice. LogIn turns the device's token into a player through
 * Call.LogIn, after checking that the stored players could be read. The lists and the notice come
 * from the desk, not from the player.
 */
using System.Globalization;
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;

namespace Clubroom.Server.Answers;

/// <summary>The way in: versions, identity, login, and the lists of what can be downloaded.</summary>
internal sealed class LoginAnswers : AnswerFamily
{
    private const int Japanese = 1;

    public LoginAnswers()
    {
        Open(new VersionGet(), new EntrypathPost(), new UuidGet(), new PtgLoginPost(), new MaintenanceGet());
        On(new UuidGet(), _ => new() { uuid = Guid.NewGuid().ToString() });
        On(new PtgLoginPost(), LogIn);
        // The list is chosen by the club's day, so the same client may get another one after the
        // day changes.
        On(new MasterListGet(), call => new() { masters = call.Desk.Content.MasterListOn(ClubTime.DayOf(call.Now)) });
        On(new RawInfoGet(), call => call.Desk.Content.RawInfo);
        On(new MaintenanceGet(), ShowMaintenance);
    }

    /// <summary>A device that nobody knows gets a new player, so that a lost data folder doesn't lock anyone out.</summary>
    private static PtgLoginContents LogIn(Call call, PtgLoginSchemaPost device)
    {
        if (device.token.Length == 0)
            throw new Refusal(RvbExceptionCode.ApiException, "The device has no identity.");

        // Both checks on the players' files come before call.LogIn. Without them a device whose
        // player couldn't be read might pass for an unknown one and be given a new player.
        if (call.Desk.Players.HasStrangers)
            throw Refusal.Final(RvbExceptionCode.PlayerDataStrangeException, "A player's file makes no sense to this version.");
        if (call.Desk.Players.TakeLoss())
            throw Refusal.Final(RvbExceptionCode.PlayerDataLostException, "A player's file is damaged.");

        var player = call.LogIn(device.token);
        return new() { user_id = player.Id, language_type = Japanese, created_at = ApiJson.Date(player.CreatedAt) };
    }

    /// <summary>
    /// Without maintenance the client still gets a message object, just one with nothing filled in.
    /// The end time is written with the invariant culture because the slash and colon in the format
    /// would otherwise become the separators of the server's own culture.
    /// </summary>
    private static MaintenanceContents ShowMaintenance(Call call) => call.Desk.Maintenance is not { } maintenance ? new() { message = new() } : new()
    {
        message = new()
        {
            MaintenanceType = 1,
            PopupTitle = maintenance.Title,
            PopupMessage = maintenance.Message,
            EndAt = maintenance.EndAt.ToString("yyyy/MM/dd HH:mm", CultureInfo.InvariantCulture),
        },
    };
}

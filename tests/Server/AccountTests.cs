/*
 * Checks how a player's account passes to another device, how it is linked to an account of the
 * game services, and how it is deleted. To move one, `SetPassword` gives the player's id,
 * `Execute` on another device trades id and password for a new identity, and the first login with
 * that identity completes the move and shuts out the old device. The name given to
 * `TestClient.LogIn` stands for a device: the same name leads to the same account until that has
 * moved or is deleted. `Refuses` and `FailureOf` check the error codes.
 */
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Rules;
using Clubroom.Server.Players;
using static Define.InheritDefines;

namespace Clubroom.Server.Tests;

/// <summary>Players who go on with another device, and those who leave. Nobody may lose an account here, or take somebody else's.</summary>
public sealed class AccountTests : GameTests
{
    private const string Password = "Trumpet-4";

    /// <summary>
    /// Reads the folder anew at each use, to show that a secret does not stand there in plain text.
    /// </summary>
    private string PlayerFiles => string.Concat(Directory.GetFiles(PlayerFolder).Select(File.ReadAllText));

    /// <summary>
    /// The cases mark the limits: 8 and 16 characters pass, 7 and 17 do not. The trailing line
    /// break would slip past a pattern that ends in `$`, and the full-width digit past
    /// `char.IsDigit`.
    /// </summary>
    [Theory]
    [InlineData("Trumpet4", true)]
    [InlineData("aB3#$+-./:=?@[]^", true)]
    [InlineData("_`|aaaB3", true)]
    [InlineData("Trumpe4", false)]
    [InlineData("Trumpet4Trumpet44", false)]
    [InlineData("trumpet4", false)]
    [InlineData("TRUMPET4", false)]
    [InlineData("Trumpets", false)]
    [InlineData("Trumpet 4", false)]
    [InlineData("Trumpet4&", false)]
    [InlineData("Trumpet4\n", false)]
    [InlineData("Trumpet４", false)]
    public void A_password_has_letters_of_both_kinds_and_a_digit(string password, bool isValid) =>
        Assert.Equal(isValid, TransferPassword.IsValid(password));

    [Fact]
    public async Task A_password_is_told_to_nobody()
    {
        var client = await Come(PlayerSeed.Returning);
        Assert.Equal("", (await client.Call(new InheritIndexGet())).user_inherit!.inherit_password);
        Assert.True(await HasBadge(client));
        // The two entries differ in one capital letter alone, so the comparison must heed case.
        await Refuses(client, new InheritUpdatePasswordPost().Body(new() { password = Password, confirm_password = "trumpet-4" }), ERROR_CODE_INPUT_INVALID);
        await Refuses(client, new InheritUpdatePasswordPost().Body(new() { password = "short", confirm_password = "short" }), ERROR_CODE_INPUT_INVALID);

        await SetPassword(client);
        // Once a password is set, the server answers with a mark that tells so, never with the
        // password itself.
        var mark = (await client.Call(new InheritIndexGet())).user_inherit!.inherit_password;
        Assert.True(mark is not ("" or Password));
        Assert.False(await HasBadge(client));
        Assert.DoesNotContain(Password, PlayerFiles);
        // Two refused attempts came before; only the one that succeeded may count.
        Assert.Equal(1, Stored().Deeds[Deed.SecureData]);
    }

    [Fact]
    public async Task A_player_goes_on_with_another_device_and_comes_back()
    {
        var first = await Come(PlayerSeed.Returning);
        var id = await SetPassword(first);
        var second = await TestClient.LogIn(_server!, "another device");
        var other = await IdOf(second);
        // A device cannot take over the account it already has.
        await Refuses(second, Confirm(other, Password), ERROR_CODE_SAME_USER_DATA);

        var found = await second.Call(Confirm(id, Password));
        Assert.Equal((id, other), ($"{found.inherit_user_param!.user_id}", $"{found.user_param!.user_id}"));
        // Two identities are issued in turn. The second makes the first worthless, as the login
        // with `lost` shows further down.
        var (lost, identity) = (await Execute(second, id), await Execute(second, id));
        // Nothing has changed for anybody until the new identity is used.
        Assert.Equal(id, await IdOf(first));
        Assert.Equal(other, await IdOf(await TestClient.LogIn(_server!, "another device")));
        Assert.DoesNotContain(identity, PlayerFiles);

        // This login is the moment of the move. The old device's running session and its next
        // login are refused with different codes.
        var moved = await TestClient.LogIn(_server!, identity);
        Assert.Equal(id, await IdOf(moved));
        await Refuses(first, new MypageGet(), RvbExceptionCode.MULTIPLE_ACTIVATION_CODE);
        Assert.Equal(RvbExceptionCode.ACCOUNT_MOVED_CODE, await FailureOf(first.LogIn));
        Assert.Equal(RvbExceptionCode.ACCOUNT_MOVED_CODE, await FailureOf(() => TestClient.LogIn(_server!, lost)));

        // The first device begins anew, the account that was given up is still there, and the password still fits.
        first = await TestClient.LogIn(_server!, "the first device, once more");
        Assert.NotEqual(id, await IdOf(first));
        Assert.Equal(other, await IdOf(await TestClient.LogIn(_server!, "another device")));
        // The way back is the same as the way there, with the id and password unchanged, and it
        // shuts out the second device in turn.
        Assert.Equal(id, await IdOf(await TestClient.LogIn(_server!, await Execute(first, id))));
        await Refuses(moved, new MypageGet(), RvbExceptionCode.MULTIPLE_ACTIVATION_CODE);
    }

    /// <summary>
    /// Five wrong tries lock an id, after which the right password is refused too. Ids are counted
    /// apart, so each in the list gets its own five. Made-up ids, even one too long for a 64-bit
    /// number, get the same answers as the real one, which keeps a stranger from finding out who
    /// exists.
    /// </summary>
    [Fact]
    public async Task Nobody_can_try_out_passwords()
    {
        var owner = await Come(PlayerSeed.Returning);
        var id = await SetPassword(owner);
        var stranger = await TestClient.LogIn(_server!, "another device");
        foreach (var tried in new[] { id, "999999999", "123456789012345678901234567890", "" })
        {
            for (var i = 0; i < 5; i++)
                await Refuses(stranger, Confirm(tried, "Trumpet-5"), ERROR_CODE_INPUT_INVALID);
            await Refuses(stranger, Confirm(tried, Password), ERROR_CODE_FAILED_LIMIT_OVER);
        }
        // Neither a leading zero nor the other request opens a fresh count for the same id.
        await Refuses(stranger, new InheritExecutePost().Body(new() { inherit_id = $"0{id}", password = Password }), ERROR_CODE_FAILED_LIMIT_OVER);
        // The lock ends between 59 and 61 minutes after the wrong tries. The attempt at 59 minutes
        // must not prolong it.
        Now += TimeSpan.FromMinutes(59);
        await Refuses(stranger, Confirm(id, Password), ERROR_CODE_FAILED_LIMIT_OVER);
        Now += TimeSpan.FromMinutes(2);
        await stranger.Call(Confirm(id, Password));
    }

    [Fact]
    public async Task A_damaged_file_locks_nobody_out_and_brings_nobody_back()
    {
        var first = await Come(PlayerSeed.Returning);
        var id = await SetPassword(first);
        var identity = await Execute(await TestClient.LogIn(_server!, "another device"), id);
        // The identity has been issued but not used. Which device leads to which player must
        // outlast the loss of the player's file.
        Damage(id);
        first = await ComeAgain();
        Assert.Equal(id, await IdOf(first));
        Assert.Equal(id, await IdOf(await TestClient.LogIn(_server!, identity)));
        Damage(id);
        // From here on nothing can rest on what the old server held in memory. The move must still
        // be known, although the file is damaged again.
        await _server!.DisposeAsync();
        Assert.Equal(RvbExceptionCode.ACCOUNT_MOVED_CODE, await FailureOf(() => Come(PlayerSeed.New)));
        Assert.Equal(id, await IdOf(await TestClient.LogIn(_server!, identity)));
    }

    [Fact]
    public async Task An_account_of_the_game_services_leads_to_one_player()
    {
        const string service = "an account of the services";
        var first = await Come(PlayerSeed.Returning);
        var id = int.Parse(await IdOf(first));
        Assert.Equal(0, (await first.Call(LookUp(service))).inherit_user_param!.user_id);
        Assert.Equal(service, await Link(first, service));
        // A link is enough to put the badge out; no password was set here.
        Assert.False(await HasBadge(first));

        var second = await TestClient.LogIn(_server!, "another device");
        Assert.Equal("", await Link(second, service));
        // The second device has not yet looked the service account up, so it may not cut the link.
        // The check that follows shows that the link is still there.
        Assert.NotEqual(ERROR_CODE_INPUT_INVALID, (int)await FailureOf(() => second.Call(new UserSegregateGooglePlayAccountPost().Body(new() { user_id = id }))));
        Assert.Equal(service, (await first.Call(new UserGetThirdPartiesAccountGet())).user_third_parties_account!.google_play_id);

        // Who has signed in there may cut the link.
        Assert.Equal(id, (await second.Call(LookUp(service))).inherit_user_param!.user_id);
        await second.Call(new UserSegregateGooglePlayAccountPost().Body(new() { user_id = id }));
        Assert.Equal("", (await first.Call(new UserGetThirdPartiesAccountGet())).user_third_parties_account!.google_play_id);
        Assert.Equal(service, await Link(second, service));
    }

    /// <summary>
    /// The link belongs to the identity that made it, not to the player. After the move it leads to
    /// nobody, which the answer gives as id 0.
    /// </summary>
    [Fact]
    public async Task A_link_ends_with_the_identity_that_it_leads_to()
    {
        var first = await Come(PlayerSeed.Returning);
        var id = await SetPassword(first);
        await Link(first, "services");
        var moved = await TestClient.LogIn(_server!, await Execute(await TestClient.LogIn(_server!, "another device"), id));
        Assert.Equal(0, (await moved.Call(LookUp("services"))).inherit_user_param!.user_id);
    }

    [Fact]
    public async Task A_deleted_player_is_gone_for_good()
    {
        var client = await Come(PlayerSeed.Returning);
        var id = await SetPassword(client);
        await Link(client, "services");
        var second = await TestClient.LogIn(_server!, "another device");
        // Issued before the deletion and not used, this identity must not become a way back in.
        var issued = await Execute(second, id);
        Assert.Equal(id, $"{(await client.Call(new AccountCheckGet())).UserId}");
        await client.Call(new AccountDeletePost());
        // Leaves an unreadable file under the deleted id, so that the server cannot take it for a
        // player who merely needs restoring.
        Damage(id);
        await _server!.DisposeAsync();

        Assert.Equal(RvbExceptionCode.ACCOUNT_DELETE_CODE, await FailureOf(() => Come(PlayerSeed.New)));
        Assert.Equal(RvbExceptionCode.ACCOUNT_DELETE_CODE, await FailureOf(() => TestClient.LogIn(_server!, issued)));
        second = await TestClient.LogIn(_server!, "another device");
        // The right password gets the same answer as a wrong one.
        await Refuses(second, Confirm(id, Password), ERROR_CODE_INPUT_INVALID);
        await Refuses(second, new ProfileuserIdGet().Path(int.Parse(id)), RvbExceptionCode.TARGET_USER_NOT_EXIST_CODE);
        Assert.Equal(0, (await second.Call(LookUp("services"))).inherit_user_param!.user_id);
        // The id of a deleted player is not given to a newcomer.
        Assert.NotEqual(id, await IdOf(await TestClient.LogIn(_server!, "a third device")));
    }

    /// <summary>
    /// Writes something that is not JSON, and makes the file if there is none.
    /// </summary>
    private void Damage(string id) => File.WriteAllText(Path.Combine(PlayerFolder, $"{id}.json"), "damaged");

    private static async Task<string> IdOf(TestClient client) => $"{(await client.Call(new InheritIndexGet())).user_inherit!.user_id}";

    private static async Task<bool> HasBadge(TestClient client) => (await client.Call(new HeaderGet())).HeaderData!.UserStatus!.ShowDataLinkBadge;

    /// <summary>
    /// Returns the player's id, the other half of what a second device needs.
    /// </summary>
    private static async Task<string> SetPassword(TestClient client) =>
        $"{(await client.Call(new InheritUpdatePasswordPost().Body(new() { password = Password, confirm_password = Password }))).user_inherit!.user_id}";

    /// <summary>
    /// Returns the new identity without logging in with it, so by itself this moves nothing.
    /// </summary>
    private static async Task<string> Execute(TestClient client, string id) =>
        (await client.Call(new InheritExecutePost().Body(new() { inherit_id = id, password = Password, uuid = "whatever" }))).registered_uuid;

    /// <summary>
    /// Returns the service account that the server now holds for this player, so a link that was
    /// not made shows as a different value, not as an exception.
    /// </summary>
    private static async Task<string> Link(TestClient client, string service) =>
        (await client.Call(new UserIntegrateGooglePlayAccountPost().Body(new() { google_play_id = service }))).user_third_parties_account!.google_play_id;

    private static IRequest<ResponseSchema<InheritConfirmContents>> Confirm(string id, string password) =>
        new InheritConfirmPost().Body(new() { inherit_id = id, password = password });

    private static IRequest<ResponseSchema<InheritGooglePlayIndexContents>> LookUp(string service) =>
        new InheritGooglePlayIndexPost().Body(new() { google_play_id = service });

    private static async Task Refuses<T>(TestClient client, IRequest<ResponseSchema<T>> request, ulong code) =>
        Assert.Equal(code, await FailureOf(() => client.Call(request)));

    /// <summary>
    /// Fails if the call succeeds or throws something else, so a refusal cannot be mixed up with a
    /// crash.
    /// </summary>
    private static async Task<ulong> FailureOf(Func<Task> call) => (await Assert.ThrowsAsync<RefusedException>(call)).Error.code;
}

/*
 * Checks what ApiWatch.HideInJson blanks out of a message and what it leaves readable. Secrets are
 * recognised by their key, in snake or Pascal case and at any depth tried here, even when the
 * value is an object.
 */
using System.Text;
using Clubroom.Client.Net;

namespace Clubroom.Client.Tests.Net;

public sealed class ApiWatchTests
{
    [Theory]
    [InlineData("""{"uuid":"opensesame"}""")]
    [InlineData("""{"contents":{"registered_uuid":"opensesame"}}""")]
    [InlineData("""{"RegisteredUuid":"opensesame"}""")]
    [InlineData("""{"list":[{"password":"opensesame","confirm_password":"opensesame"}]}""")]
    [InlineData("""{"inherit_password":{"any":"opensesame"}}""")]
    [InlineData("""{"inherit_id":"opensesame"}""")]
    [InlineData("""{"access_token_secret":"opensesame"}""")]
    [InlineData("""{"AccessToken":"opensesame"}""")]
    [InlineData("""{"auth_code":"opensesame"}""")]
    [InlineData("""{"TwitterUserId":"opensesame"}""")]
    public void What_gives_access_to_an_account_is_hidden(string json) =>
        Assert.DoesNotContain("opensesame", ApiWatch.HideInJson(Encoding.UTF8.GetBytes(json)));

    /// <summary>
    /// The input has no space after the colon, but the output does, since the text is written anew.
    /// Japanese must come out as letters, not as escapes.
    /// </summary>
    [Fact]
    public void All_else_can_be_read() =>
        Assert.Contains("\"name\": \"朝凪\"", ApiWatch.HideInJson(Encoding.UTF8.GetBytes("""{"user":[{"name":"朝凪"}]}""")));
}

using System.Globalization;
using System.Text;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;

namespace Clubroom.Server.Answers;

/// <summary>Stands for the social network, which this server can't reach: one made-up account, whose posts become files.</summary>
internal sealed class ShareAnswers : AnswerFamily
{
    /// <summary>The kind of link by which players post; the other one takes players to another device, which needs the network itself.</summary>
    private const int Posting = 1;

    private const int MostLetters = 1000;

    private static readonly byte[] PngMark = [0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A];

    public ShareAnswers()
    {
        On(new TwitterUserIntegrateTypetypeGet(), call => new() { UserName = call.Id() == Posting ? call.Player.SocialName : "" });
        On(new TwitterHashTagGet(), _ => new() { HashTags = ["#Clubroom", "#音楽部"] });
        On(new TwitterCreateGameTokenPost(), (call, wish) => wish.IntegrateType == Posting ? new() { GameToken = call.Desk.SignIns.Open(call.Player.Id) } : throw Unreachable());
        On(new TwitterLogoutPost(), (call, _) => { call.Player.SocialName = ""; });
        On(new TwitterReserveTweetPost(), Keep);
    }

    private static void Keep(Call call, TwitterReserveTweetSchemaPost post)
    {
        var picture = new byte[post.TweetImage.Length];
        if (call.Player.SocialName == "" || post.TweetText.Length > MostLetters
            || !Convert.TryFromBase64String(post.TweetImage, picture, out var length) || !picture.AsSpan(0, length).StartsWith(PngMark))
            throw Unreachable();
        Directory.CreateDirectory(call.Desk.PostFolder);
        var name = Path.Combine(call.Desk.PostFolder, call.Now.ToString("yyyy-MM-dd HHmmss", CultureInfo.InvariantCulture));
        SafeFile.Write($"{name}.png", picture.AsSpan(0, length));
        SafeFile.Write($"{name}.txt", Encoding.UTF8.GetBytes(post.TweetText));
    }

    private static Refusal Unreachable() => new(RvbExceptionCode.ApiException, "SNSにつながりませんでした");
}

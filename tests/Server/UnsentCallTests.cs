/*
 * Covers calls that the game itself does not send. The first test sends a list of them for one
 * player and looks for a piece of text in each answer; the second sends wrong ones and calls of
 * closed shops, and demands a warning and an unchanged player. Both start with Pack, which fixes
 * the number of items for recovery. Cases of the first test build on each other, so their order
 * must be kept.
 */
using System.Text;
using System.Text.Json;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Players;
using MasterModel;
using BoardStatus = Define.MyBoard.BoardStatus;

namespace Clubroom.Server.Tests;

/// <summary>Calls that the API has and no screen of the game sends.</summary>
public sealed class UnsentCallTests : GameTests
{
    /// <summary>
    /// Honey and Mint are both 1, as ids count within their kind of item.
    /// </summary>
    private const int Honey = 1, Mint = 1, PracticeResult = 36;

    /// <summary>
    /// A layout with nothing on it, in the text form in which boards are sent and stored.
    /// </summary>
    private static readonly string Bare = new BoardLayout().Write();

    /// <summary>One after the other, for one player.</summary>
    [Fact]
    public async Task They_do_what_they_are_called()
    {
        var client = await Come(PlayerSeed.Returning, Pack);
        // Chosen by what they are and not by a fixed id, so the master data and the seed may
        // change.
        var (host, unread) = (FindTeacher(who => who.Meet().Board.Status is BoardStatus.Public), Stored().Stories.Stories.First(story => !story.IsRead));
        // Sent twice below: the first time brings the reward, the second time does not. The order
        // of the cases matters elsewhere too. Two of three Honey are used, so one is left and
        // strength rises by 40 to 78. Switching push messages without all_notice turns midnight
        // off as well. Reading info 4, not info 1, ends the notice on the home screen.
        var play = new StoryPlaySchemaPost { StoryType = (int)unread.Type, StoryId = unread.Id };
        (RequestParameterBase Call, string Answer)[] cases =
        [
            (new AchievementCheckPost(), """{"AchievedIds":[1,3,5,9]}"""),
            (new AchievementRecoveryPost().Body(new() { AchievedIds = [1, 9, 99] }), """{"AchievedIds":[3,5]}"""),
            (new PushSettingsSetFlagsPost().Body(new() { flags = new() { all_notice = 1, midnight = 1 } }), "{}"),
            (new PushSettingsGetFlagsPost(), """{"raid_help":0,"all_notice":1,"midnight":1}"""),
            (new SettingPost(), """[{"PushType":1,"IsEnable":1},{"PushType":2,"IsEnable":0}]"""),
            (new PushSettingsSetFlagsPost().Body(new() { flags = new() { raid_help = 1, midnight = 1 } }), "{}"),
            (new PushSettingsGetFlagsPost(), """{"raid_help":0,"all_notice":0,"midnight":0}"""),
            (new RecoverypopupStaminaRecoveryPost().Body(new() { UseItemId = Honey, UseNum = 2 }), """{"UsedNum":2,"RecoveryNum":40,"PossessionNum":1,"RecoveryAfterStamina":78,"IsUseAllItem":false,"""),
            (new RecoverypopupSPRecoveryGet(), """{"UsedNum":0,"RecoveryNum":0,"PossessionNum":3,"RecoveryAfterSP":10,"""),
            (new RecoverypopupSPRecoveryPost().Body(new() { UseNum = 2 }), """{"UsedNum":2,"RecoveryNum":2,"PossessionNum":1,"RecoveryAfterSP":12,"""),
            (new ProfileCheckShowMyboarduserIdGet().Path(host), """{"IsShowMyBoard":true,"LayoutData":"{\"StickerDataList\":[{"""),
            (new ProfileCheckShowMyboarduserIdGet().Path(FindTeacher(who => who.Meet().Board.Status is not BoardStatus.Public)), $$"""{"IsShowMyBoard":false,"LayoutData":{{Write(OwnedBoard.Empty)}},"""),
            (new MyboardChangePost().Body(new() { Board = new() { BoardId = 3, LayoutData = Bare, Status = (int)BoardStatus.Public } }), $$"""{"BoardId":3,"LayoutData":{{Write(Bare)}},"Status":2}"""),
            (new MyboardChangePost().Body(new() { Board = new() { BoardId = 3, Status = (int)BoardStatus.None } }), $$"""{"BoardId":3,"LayoutData":{{Write(OwnedBoard.Empty)}},"Status":0}"""),
            (new StorySearchGet().Body(new() { StoryType = play.StoryType, IsUnreadOnly = true }), $$"""{"SearchStoryList":[{"MstStoryId":{{unread.Id}},"StoryType":{{play.StoryType}},"Status":1,"""),
            (new StoryPlayPost().Body(play), """{"StoryResult":{"IsRewarded":true,"IsOverflow":false,"Item":{"ItemId":1,"ItemType":14,"ItemNum":20}},"""),
            (new StoryPlayPost().Body(play), """{"StoryResult":{"IsRewarded":false,"""),
            (new StoryPlayPost().Body(new() { StoryType = play.StoryType, StoryId = 999 }), """{"StoryResult":{"IsRewarded":false,"""),
            (new EventNoticeGet(), "\"GachaId\":2,\"CpGachaId\":3,"),
            (new HelpGet(), $$"""{"help_id":{{PracticeResult}},"title":"曲練の結果","""),
            (new HelpListidGet().Path(PracticeResult), $$"""{"result":[{"help_detail_id":9,"help_id":{{PracticeResult}},"help_no":1,"title":"曲練の結果","""),
            (new InfoListGet(), """{"id":4,"category":0,"category_tag":0,"title":"イベント「時計塔のオルガンを起こせ！」開催中！","body":"<p>"""),
            (new InfoDetailidGet().Path(1), "{}"),
            (new MypageGet(), "\"IsNoticeOpen\":true"),
            (new InfoDetailidGet().Path(4), "{}"),
            (new MypageGet(), "\"IsNoticeOpen\":false"),
            (new InfoGet(), "{}"),
            (new TermsPrivacyGet(), "<h1>プライバシーポリシー</h1>"),
            (new ErrorIndexGet().Body(new() { message = "a\nb" }), "{}"),
        ];
        var wrong = new List<string>();
        foreach (var (call, answer) in cases)
        {
            using var told = JsonDocument.Parse(await client.Ask(call));
            // Looks into the raw text of the contents, so an expected piece may break off anywhere
            // but must keep the order of the fields and the escapes. That is why layouts go
            // through Write before they are put into it.
            if (!told.RootElement.TryGetProperty("contents", out var contents) || !contents.GetRawText().Contains(answer))
                wrong.Add($"{call.GetType().Name} should say {answer} and answers {told.RootElement}");
        }
        // Wrong answers are listed together, as one early mistake may explain later ones.
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Fact]
    public async Task False_ones_and_those_of_closed_shops_are_refused_without_a_trace()
    {
        var client = await Come(PlayerSeed.Returning, Pack);
        // Whatever the first visit to the home screen stores must be in the snapshot below, and
        // not look like a trace of a refused call.
        await client.Call(new MypageGet());
        // The player has three of each item, so 4 is the first number that is too many, and
        // int.MaxValue tries an overflow. The boards asked for belong to nobody, to the player and
        // to a banned teacher. Of the changes to a board, one has no board, one a wrong number,
        // one an unknown status and one a layout with an unknown background id.
        RequestParameterBase[] calls =
        [
            new PushSettingsSetFlagsPost(),
            .. new[] { -3, 0, 4, int.MaxValue }.SelectMany(num => new RequestParameterBase[]
            {
                new RecoverypopupStaminaRecoveryPost().Body(new() { UseItemId = Honey, UseNum = num }),
                new RecoverypopupSPRecoveryPost().Body(new() { UseNum = num }),
            }),
            new RecoverypopupStaminaRecoveryPost().Body(new() { UseItemId = 999, UseNum = 1 }),
            .. new[] { 0, Stored().Id, MasterUtil.GetTable<Teacher>().First(who => who.isBanned == 1).id }.Select(id => new ProfileCheckShowMyboarduserIdGet().Path(id)),
            new MyboardChangePost(),
            new MyboardChangePost().Body(new() { Board = new() { BoardId = 4, LayoutData = Bare, Status = 1 } }),
            new MyboardChangePost().Body(new() { Board = new() { BoardId = 3, LayoutData = Bare, Status = 7 } }),
            new MyboardChangePost().Body(new() { Board = new() { BoardId = 3, LayoutData = new BoardLayout { BoardId = 999 }.Write(), Status = 2 } }),
            new HelpListidGet().Path(999),
            new InfoDetailidGet().Path(0),
            new InheritFacebookIndexPost().Body(new() { access_token = "1" }),
            new UserIntegrateTwitterAccountPost(),
            new InheritTwitterSaveAccountPost(),
            new UserIntegrateGameCenterAccountPost().Body(new() { game_center_id = "1" }),
            new GachaPaymentCompletePost(),
            new ShopAddCardFramePost().Query(1),
            new ShopGetProductListGet(),
            new ShopPaymentCompletePost().Body(new() { payment_id = "1" }),
            new ShopPaymentVirtualMoneyPost().Query("notes_1"),
            new ShopRecoverCostPost().Query(1, 1),
            new ShopRegistBirthdayPost().Query(20000101),
        ];
        // Taken once and not renewed in the loop, so after a call that leaves a trace the later
        // ones are reported too. The first one in the list is the one to look at.
        var (before, wrong) = (Write(Stored()), new List<string>());
        foreach (var call in calls)
        {
            var error = ApiJson.Read<ApiErrorBaseModel>(await client.Ask(call))!;
            // Three things are asked for: an error, of severity Warning, and a player that is
            // stored as before. The error's details are read just if the status is Error, as they
            // may be missing otherwise.
            if (error.status != ApiStatus.Error || error.errors!.severity != ApiErrorModel.Warning || Write(Stored()) != before)
                wrong.Add($"{call.GetType().Name} {Write(call.RequestBody ?? "")}: {error.status} {error.errors?.message}");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>Three of each that restores strength.</summary>
    private void Pack(Player player)
    {
        // What the seed brought is removed first, so that exactly three are there. The numbers in
        // the expected answers rest on this.
        player.Items.RemoveAll(item => (ItemType)item.ItemType is ItemType.StaminaRecovery or ItemType.SPRecovery);
        player.Give(Item.Create(Honey, (int)ItemType.StaminaRecovery, 3), Now.DateTime);
        player.Give(Item.Create(Mint, (int)ItemType.SPRecovery, 3), Now.DateTime);
    }

    /// <summary>
    /// Leaves out banned teachers, whose boards are refused. It throws if nobody fits, so a test
    /// can't go on with a wrong id.
    /// </summary>
    private static int FindTeacher(Func<Teacher, bool> isWanted) => MasterUtil.GetTable<Teacher>().First(who => who.isBanned == 0 && isWanted(who)).id;

    /// <summary>
    /// Uses the server's own writer, so that expected pieces are escaped in the same way as the
    /// answers.
    /// </summary>
    private static string Write(object value) => Encoding.UTF8.GetString(ApiJson.Write(value));
}

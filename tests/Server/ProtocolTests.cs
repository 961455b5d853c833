/*
 * Pins down how messages are read and written and how requests become paths. Reading is lenient
 * about types and nulls, while writing is strict about names and drops nulls. The path test takes
 * its cases from the Paths table and needs no server.
 */
using System.Text;
using Clubroom.Protocol.Api;

namespace Clubroom.Server.Tests;

public class ProtocolTests
{
    [Fact]
    public void Reads_what_a_careless_peer_writes()
    {
        // Text turns into a number, null into 0, true into 1 and 3.0 into 3, and a member that the
        // type does not know is skipped.
        var card = ApiJson.Read<CardDetail>("""
            {"MstCardId":"12","CurrentExp":null,"OverLimit":true,"SkillStep":3.0,"CreatedAt":"2026-04-01 09:30:00","Unknown":{"a":[1]}}
            """u8)!;
        Assert.Equal((12, 0, 1, 3), (card.MstCardId, card.CurrentExp, card.OverLimit, card.SkillStep));
        Assert.Equal(new DateTime(2026, 4, 1, 9, 30, 0), card.CreatedAt);

        var answer = ApiJson.Read<ResponseSchema<TradeInfo>>("""
            {"status":"OK","timestamp":"4102444800","contents":{"UserName":77,"OutItem":null,"SlotNum":""}}
            """u8)!;
        Assert.Equal(4102444800, answer.timestamp);
        Assert.Equal(("77", 0), (answer.contents!.UserName, answer.contents.SlotNum));

        // Null for a text or a list is read as an empty one, so callers need no null checks for
        // these members.
        var board = ApiJson.Read<BoardDetail>("""{"LayoutData":null}"""u8)!;
        Assert.Equal("", board.LayoutData);
        Assert.True(ApiJson.Read<OpenBanners>("""{"IsShowBadge":"1"}"""u8)!.IsShowBadge);
        // An array where an object is expected still gives an object.
        Assert.NotNull(ApiJson.Read<ResponseSchema<Empty>>("""{"contents":["anything",{}]}"""u8)!.contents);
        Assert.Empty(ApiJson.Read<TradeDetailslotNumContents>("""{"HistoryList":null}"""u8)!.HistoryList);
    }

    [Fact]
    public void Writes_members_by_their_names_and_leaves_out_what_is_null()
    {
        var json = Encoding.UTF8.GetString(ApiJson.Write(new MainStoryReleasePopupDisplayedSchemaPost
        {
            main_story_datas = [new() { MstStoryId = 4, ReleaseText = "はじまり" }],
        }));
        Assert.StartsWith("""{"main_story_datas":[{"MstStoryId":4,""", json);
        // Japanese letters are written as they are and not as escape sequences.
        Assert.Contains("はじまり", json);
        Assert.DoesNotContain("InItem", Encoding.UTF8.GetString(ApiJson.Write(new TradeSettingSchemaPost())));
    }

    /// <summary>
    /// Values are escaped one by one as UTF-8: a slash inside a value becomes %2F and does not
    /// split the path, and ö becomes %C3%B6. The release request carries its viewer id of 0 without
    /// a call to Query.
    /// </summary>
    public static TheoryData<RequestParameterBase, string> Paths => new()
    {
        { new TradeDetailslotNumGet().Path(3), "trade/detail/3" },
        { new CardsuserIdmstCardIdGet().Path(7, 1001), "cards/7/1001" },
        { new PtgReleasePost(), "ptg/release?opensocial_viewer_id=0" },
        { new ShopRecoverCostPost().Query(2, 5), "shop/recoverCost?cost_type=2&asset_type=5" },
        { new ShopPaymentVirtualMoneyPost().Query("a b&c"), "shop/paymentVirtualMoney?product_id=a%20b%26c" },
        { new RequestTestModel().Path("x/y", 2).Query("ö", 4), "hoge/piyo/x%2Fy/huga/2?param1=%C3%B6&param2=4" },
    };

    [Theory]
    [MemberData(nameof(Paths))]
    public void Fills_paths_and_queries(RequestParameterBase request, string path) => Assert.Equal(path, request.RequestPath);
}

/*
 * Describes the calls around players' boards. A request class built on Get or Post fixes the
 * route, a schema class wraps the contents class that receives the answer, and a post with a body
 * adds a SchemaPost class. ApiJson matches public fields by their exact names, so the field names
 * are part of the protocol: a renamed one still compiles but keeps its default without an error.
 * Arrays start empty and stay so on null, whereas members marked with ? must be checked before
 * use.
 */
namespace Clubroom.Protocol.Api;

/// <summary>Loads the player's boards.</summary>
public sealed class MyboardGet() : Get<MyboardSchema>("myboard");
public sealed class MyboardSchema : ResponseSchema<MyboardContents>;
public sealed class MyboardContents
{
    public HeaderData? HeaderData;
    public BoardDetail[] Boards = [];
    public int ReceiveGoodNum;
    public GoodMedalInfoData? MedalInfo;
}
/// <summary>
/// LayoutData is JSON inside a JSON string. BoardLayout.Read unpacks it and throws a JsonException
/// if the text is no layout.
/// </summary>
public sealed class BoardDetail { public int BoardId; public string LayoutData = ""; public int Status; }

/// <summary>Lists the decorations owned.</summary>
public sealed class MyboardItemGet() : Get<MyboardItemSchema>("myboard/item");
public sealed class MyboardItemSchema : ResponseSchema<MyboardItemContents>;
public sealed class MyboardItemContents
{
    /// <summary>
    /// Photos and stickers come in sets, so their decorations lie one level deeper than those in
    /// the flat arrays below.
    /// </summary>
    public DecorationSetDetail[] Photoes = [], Stickers = [];
    public MyboardItemAchieves[] Achieves = [];
    public DecorationDetail[] Interiors = [], Boards = [], BoardFrames = [];
}
public sealed class DecorationSetDetail { public int SetId; public DecorationDetail[] Decorations = []; }
/// <summary>
/// A missing or unreadable CreatedAt is the default date, not null, so compare it with default
/// before showing it.
/// </summary>
public sealed class DecorationDetail { public Item? Item; public bool IsNew; public DateTime CreatedAt; }
public sealed class MyboardItemAchieves { public int DecorationType; public AchieveInfo[] Decorations = []; }

/// <summary>Stores a board whole.</summary>
public sealed class MyboardChangePost() : Post<MyboardChangeSchemaPost, MyboardChangeSchema>("myboard/change");
/// <summary>
/// A Board left null is dropped from the body, which then is an empty object.
/// </summary>
public sealed class MyboardChangeSchemaPost { public MyboardChangeBoardPost? Board; }
/// <summary>
/// Status is sent even when it was not set, as 0, so fill all three fields from the board as it
/// should be afterwards.
/// </summary>
public sealed class MyboardChangeBoardPost { public int BoardId; public string LayoutData = ""; public int Status; }
public sealed class MyboardChangeSchema : ResponseSchema<MyboardChangeContents>;
public sealed class MyboardChangeContents { public BoardDetail[] Boards = []; }

/// <summary>Stores a board's layout.</summary>
public sealed class MyboardChangeDataPost()
    : Post<MyboardChangeDataSchemaPost, MyboardChangeDataSchema>("myboard/change/data");
/// <summary>
/// The layout travels in BoardData here, not in LayoutData, and without the Board wrapper that
/// myboard/change uses.
/// </summary>
public sealed class MyboardChangeDataSchemaPost { public int BoardId; public string BoardData = ""; }
public sealed class MyboardChangeDataSchema : ResponseSchema<MyboardChangeDataContents>;
public sealed class MyboardChangeDataContents { public ToastInfo[] ToastInfo = []; }

/// <summary>Makes a board public or private.</summary>
public sealed class MyboardChangeStatusPost()
    : Post<MyboardChangeStatusSchemaPost, MyboardChangeStatusSchema>("myboard/change/status");
public sealed class MyboardChangeStatusSchemaPost { public int BoardId, Status; }
public sealed class MyboardChangeStatusSchema : ResponseSchema<MyboardChangeStatusContents>;
public sealed class MyboardChangeStatusContents { public BoardDetail[] Boards = []; }

/// <summary>Suggests players whose boards to visit.</summary>
public sealed class MyboardUserGet() : Get<MyboardUserSchema>("myboard/user");
public sealed class MyboardUserSchema : ResponseSchema<MyboardUserContents>;
public sealed class MyboardUserContents
{
    public int UserId;
    /// <summary>
    /// FrendUsers has the spelling of the JSON member; with other letters the array would just stay
    /// empty.
    /// </summary>
    public UserProfileMyBoard[] RandomUsers = [], FrendUsers = [];
}
public sealed class UserProfileMyBoard { public UserProfile? Profile; public int BoardStatus; }

/// <summary>Visits a player's board.</summary>
public sealed class MyboardUseruserIdBoardGet() : Get<MyboardUseruserIdBoardSchema>("myboard/user/{user_id}/board");
public sealed class MyboardUseruserIdBoardSchema : ResponseSchema<MyboardUseruserIdBoardContents>;
public sealed class MyboardUseruserIdBoardContents
{
    public string UserName = "";
    public int UserId;
    /// <summary>
    /// The same text form as BoardDetail.LayoutData, to be read with BoardLayout.Read.
    /// </summary>
    public string LayoutData = "";
    public bool IsSendGood;
    public int TotalGoodNum, BoardStatus;
    public ToastInfo[] ToastInfo = [];
}

/// <summary>Lists the likes received and sent.</summary>
public sealed class MyboardGoodHistoryGet() : Get<MyboardGoodHistorySchema>("myboard/good/history");
public sealed class MyboardGoodHistorySchema : ResponseSchema<MyboardGoodHistoryContents>;
public sealed class MyboardGoodHistoryContents
{
    /// <summary>
    /// Either half may be null independently of the other.
    /// </summary>
    public MyboardGoodHistoryGoodReceiveData? GoodReceiveData;
    public MyboardGoodHistoryGoodSendData? GoodSendData;
}
public sealed class MyboardGoodHistoryGoodReceiveData
{
    public UserProfileMyBoard[] ReceiveUsers = [];
    /// <summary>
    /// Counts that are missing or null read as 0, so they can't be told apart from a real 0.
    /// </summary>
    public int DaylyReceiveNum, TotalReceiveNum, GetMedalCount, MaxGetMedalCount;
}
public sealed class MyboardGoodHistoryGoodSendData
{
    public UserProfileMyBoard[] SendUsers = [];
    public int DaylySendNum, GetMedalCount, MaxGetMedalCount;
}

/// <summary>Likes a player's board.</summary>
public sealed class MyboardGooduserIdSendPost() : Post<MyboardGooduserIdSendSchema>("myboard/good/{user_id}/send");
/// <summary>
/// The request has no body type; {user_id} in its route says whose board is liked.
/// </summary>
public sealed class MyboardGooduserIdSendSchema : ResponseSchema<MyboardGooduserIdSendContents>;
public sealed class MyboardGooduserIdSendContents
{
    public string UserName = "";
    public int TotalGoodNum;
    public GoodMedalInfoData? MedalInfo;
    public ToastInfo[] ToastInfo = [];
}

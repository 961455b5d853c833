namespace Clubroom.Protocol.Api;

// Records of the protocol that no call of this client sends or receives.

public sealed class Master { public MasterMasterInfoItem[] masters = []; }
public sealed class MasterMasterInfoItem
{
    public string name = "", md5 = "";
    public int size;
    public string updated_at = "";
}
public sealed class MasterMasterData { public string masterdata = ""; }
public sealed class TwitterRegisterKeySchemaPost
{
    public string TwitterUserId = "", AccessToken = "", AccessTokenSecret = "";
}
public sealed class SettingSavePushSettingsPost { public int PushType, IsEnable; }
public sealed class ProfileSchemaPost { public int ChangeInfoType, ChangeInfoStatus; }
public sealed class LoginBonusReward { public Item? Item; public int State; }
public sealed class MissionInfoData
{
    public int MissionId;
    public ItemList? ItemInfo;
    public string ContentsName = "";
    public int ContentsIconType, CurrentAchievementNum, NeedAchievementNum;
    public string MissionDescription = "";
    public int ChangeSceneId;
    public string ChangeSceneName = "";
    public bool IsRewardMission;
}
public sealed class PresentspresentIdReceiveSchemaPost { public bool CardMotionSkipFlag; }
public sealed class StepupBanners
{
    public int CategoryId, Id, CardId;
    public string DateText = "";
    public int Status;
    public string BalloonText = "";
    public int LimitSeconds;
    public bool IsShowBadge;
}
public sealed class Toast { public string Title = ""; public int CurrentNum, IsMaxFriendNum, ToastType; }
public sealed class MyboardChangeDataBoardPost { public int BoardId; public string LayoutData = ""; }
public sealed class MyboardChangeStatusBoardPost { public int BoardId, Status; }
public sealed class MyboardShopPurchaseBoardPost { public int[] SerifIds = []; }
public sealed class NoticeOpenSchemaPost { public Empty? contents; }
public sealed class NativePaymentNativeProductData
{
    public string product_name = "";
    public int use_asset_type;
    public string use_asset_id = "";
    public int price;
    public string image_url = "", description = "";
    public int limited_type, buy_limit_count, priority, group_id;
    public string start_at = "", end_at = "";
    public int present_message_id;
    public string payment_product_id = "";
    public int can_buy_count;
    public string id = "";
}
public sealed class SpNativePaymentPaymentEntryContents { public string paymentId = ""; }
public sealed class SpNativePaymentPaymentEntrySchemaPost { public string productId = ""; }
public sealed class SpNativePaymentPublicKeyContents { public string publicKey = ""; }
public sealed class SpNativePaymentVerifyContents
{
    public int status;
    public SpNativePaymentVerifyProductList[] productList = [];
}
public sealed class SpNativePaymentVerifyProductList
{
    public string id = "";
    public int status, before, after;
    public string product_id = "";
}
public sealed class SpNativePaymentVerifySchemaPost { public string receiptData = "", paymentId = ""; }
public sealed class ServerTime
{
    public string server = "", resource = "", zeph_webgl_app_version = "", zeph_webgl_asset_version = "",
        zeph_android_app_version = "", zeph_android_asset_version = "", zeph_ios_app_version = "",
        zeph_ios_asset_version = "";
}

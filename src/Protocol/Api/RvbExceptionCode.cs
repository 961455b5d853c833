/*
 * Names the numeric error codes as constants, typed ulong like ApiErrorModel.code so that the two
 * compare directly. The codes that the client raises itself stand last and share one number space
 * with those before them. Numbers are not unique: two pairs of names share a value, and code that
 * branches on the number can't tell the names of a pair apart. Being constants, the values are
 * compiled into the code that uses them, so a changed number reaches another assembly only when
 * that is rebuilt.
 */
namespace Clubroom.Protocol.Api;

/// <summary>The error codes by which client and server tell failures apart.</summary>
public static class RvbExceptionCode
{
    /// <summary>
    /// Equals the default of a ulong, so an ApiErrorModel whose code was never filled in compares
    /// equal to this.
    /// </summary>
    public const ulong ERROR_CODE_INIT = 0;
    public const ulong ACCOUNT_BAN_CODE = 501;
    public const ulong ACCOUNT_DELETE_CODE = 502;

    /// <summary>The player has gone on with another device while this one was away.</summary>
    public const ulong ACCOUNT_MOVED_CODE = 503;

    public const ulong ITEM_EXPIRED_CODE = 10000;
    public const ulong APP_VERSION_UPDATE = 11000;
    public const ulong ASSET_VERSION_UPDATE = 11001;
    public const ulong RAW_VERSION_UPDATE = 11002;
    public const ulong MASTER_VERSION_UPDATE = 11003;
    /// <summary>
    /// Has the same number as STRING_INPUT_ERROR: an error with code 13001 matches both names, and
    /// a switch that lists both as cases doesn't compile.
    /// </summary>
    public const ulong NG_NAME_CODE = 13001;
    public const ulong STRING_INPUT_ERROR = 13001;
    public const ulong TARGET_USER_BAN_CODE = 14001;
    public const ulong TARGET_USER_NOT_EXIST_CODE = 14002;
    public const ulong TARGET_USER_SELF_CODE = 14003;
    public const ulong PAID_STONE_EXPIRED_CODE = 15001;
    public const ulong RECEIPT_ERROR = 20001;
    public const ulong MULTIPLE_ACTIVATION_CODE = 47000;
    public const ulong FRIEND_TARGET_USER_NOT_EXIST_CODE = 50000;
    public const ulong FRIEND_REQUEST_CANCEL_CODE = 50010;
    public const ulong FRIEND_MAX_SELF_CODE = 50011;
    public const ulong FRIEND_MAX_TARGET_CODE = 50012;
    public const ulong TRADE_NOT_FOUND_CODE = 50100;
    public const ulong TRADE_NOT_UNDO_CODE = 50101;
    public const ulong EVENT_EXPIRED = 60000;
    public const ulong STAGE_EXPIRED = 60001;
    public const ulong EVENT_NOTICE_EXPIRED = 60010;
    public const ulong EVENT_NOTICE_STARTED = 60011;
    public const ulong EVENT_RECOVERY_COUNT_RESET = 61001;
    public const ulong PRESENT_EXPIRED_CODE = 70000;
    public const ulong GACHA_EXPIRED_CODE = 81042;
    public const ulong GACHA_CONDITION_ERROR = 81043;
    public const ulong MISSION_REWARD_TIME_OUT = 90000;
    public const ulong COIN_SHOP_LIMIT_DATE = 100000;
    public const ulong ROOM_FURNITURE_SHOP_EXPIRED_CODE = 1110040;
    public const ulong COSTUME_SHOP_EXPIRED_CODE = 1110130;
    /// <summary>
    /// Shares 12100011 with CARD_POINT_EXCHANGE_EXPIRED_CODE, so the screen that made the call has
    /// to know which exchange has expired; the number doesn't tell.
    /// </summary>
    public const ulong ITEM_EXCHANGE_EXPIRED_CODE = 12100011;
    public const ulong CARD_POINT_EXCHANGE_EXPIRED_CODE = 12100011;
    public const ulong DECORATION_SHOP_EXPIRED_CODE = 24100035;
    public const ulong STONE_SHORTFALL_CODE = 30000004;
    public const ulong STAMINA_ALREADY_CODE = 31000013;
    public const ulong NOT_HAVE_ITEM_USED_CODE = 31000021;
    public const ulong OVER_LIMITED_ITEM_USED_CODE = 31000022;
    public const ulong SP_ALREADY_CODE = 31000023;

    // Raised by the client itself.
    public const ulong ClientException = 99999;
    /// <summary>
    /// From here to 100604 the client's codes lie between COIN_SHOP_LIMIT_DATE (100000) and
    /// ROOM_FURNITURE_SHOP_EXPIRED_CODE (1110040). A test such as code &gt;= 100000 therefore
    /// doesn't single them out; compare with the names instead.
    /// </summary>
    public const ulong TimeOutException = 100408;
    public const ulong AssetLoadException = 100500;
    public const ulong ApiException = 100501;
    public const ulong ApiMakeRequestException = 100502;
    public const ulong ApiNativeMakeRequestException = 100503;
    public const ulong MasterLoadException = 100504;
    public const ulong AssetInfoLoadException = 100505;
    public const ulong RawInfoLoadException = 100506;
    public const ulong PaymentException = 100507;
    public const ulong ApiConflictException = 100600;
    public const ulong InsufficientStorageException = 100601;
    public const ulong PlayerDataLostException = 100602;
    public const ulong DataFolderException = 100603;
    public const ulong PlayerDataStrangeException = 100604;
}

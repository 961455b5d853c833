namespace Define;

/// <summary>The parts and states of decoration boards, as the server and the master tables number them.</summary>
public static class MyBoard
{
    public const int ORDER_IN_LAYER_STICKER_UI = 2;
    public const int ORDER_IN_LAYER_EDIT_UI = 3;
    public const int ZOOM_STAGE = 5;

    /// <summary>The most stickers on one board.</summary>
    public const int MAX_PASTE_ITEM_CAPACITY = 30;
    public const int DEFAULT_STICKER_ITEM_ROTATION = 0;
    public const float DEFAULT_STICKER_ITEM_SCALE = 1;
    public const float STICKER_ITEM_MIN_SCALE = 0.5f;
    public const int STICKER_ITEM_MAX_SCALE = 2;

    /// <summary>So many degrees around a right angle count as one.</summary>
    public const int STICKER_ITEM_DEGREE_90_TOLERANCE = 10;
    public const float STICKER_ITEM_PINCH_SCALE_RATE = 0.003f;

    /// <summary>How far a copy lies from its sticker.</summary>
    public const int COPY_ADD_X = 25;
    public const int COPY_ADD_Y = 25;

    /// <summary>The decimals that a stored layout keeps.</summary>
    public const int STICKER_ITEM_FLOOR_NUMBER_DIGITS = 3;

    /// <summary>Stickers that differ by no more lie at the same place.</summary>
    public const float STICKER_ITEM_FLOOR_ALLOWABLE_ERROR = 0.1f;
    public const int MAX_UNDO_LIST = 10;

    public enum ItemType
    {
        Sticker = 1,
        Interior = 2,
        Board = 3,
        BoardFrame = 4,
    }

    /// <summary>The item types that can be put on a board.</summary>
    public enum DecorationItemType
    {
        BeforePhoto = 62,
        AfterPhoto = 63,
        BeforePortrait = 64,
        AfterPortrait = 65,
        CharaSticker = 66,
        Sticker = 67,
        Interior = 69,
        Board = 70,
        BoardFrame = 71,
        Achieve = 73,
        CharaAchieve = 77,
        CardAchieve = 83,
        CostumeSticker = 109,
    }

    public enum BoardStatus
    {
        None = 0,
        Private = 1,
        Public = 2,
    }

    public enum CreateType
    {
        Free = 1,
        Template = 2,
    }

    /// <summary>Whether an interior is mirrored on the left side.</summary>
    public enum InteriorReverseType
    {
        DisAllow = 0,
        Allow = 1,
    }

    [Flags]
    public enum DecorationListTabType
    {
        All = 1,
        Photo = 2,
        Sticker = 4,
        Achieve = 8,
        Interior = 16,
        Board = 32,
        BoardFrame = 64,
    }

    public enum PurchasedNoticeType
    {
        None = 0,
        Show = 1,
    }
}

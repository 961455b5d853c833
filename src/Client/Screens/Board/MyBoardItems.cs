using static Define.Rarity;

namespace Clubroom.Client.Screens.Board;

/// <summary>Something that can be put on a decoration board.</summary>
public abstract class MyBoardItemBase
{
    public Item ItemData = new();
    public string ItemName = "";
    public bool IsNew;

    /// <summary>When the player got it.</summary>
    public DateTime CreatedAt;

    /// <summary>The character that it belongs to.</summary>
    public abstract int GetCharaId();

    /// <summary>From when on it is to be had.</summary>
    public abstract DateTime GetStartAt();

    public virtual Define.Profile.GetType GetAchieveType() => Define.Profile.GetType.Normal;
}

/// <summary>A title as a part of a board.</summary>
public abstract class MyBoardAchieveStickerBase : MyBoardItemBase;

/// <summary>A title that belongs to a card. Its id holds both the title's and the card's.</summary>
public class MyBoardItemCardAchieve : MyBoardAchieveStickerBase
{
    private const int ID_NUM_DIGIT = 10000;

    private MstCards? _Card;

    private MstUserAchievementCards Master => MasterUtil.Get<MstUserAchievementCards>(ItemData.ItemId / ID_NUM_DIGIT);

    private MstCards Card => _Card ?? throw new InvalidOperationException("カードが設定されていません");

    public void SetMstCard(int mstCardId) => _Card = MasterUtil.Get<MstCards>(mstCardId);

    public DateTime GetCardStartAt() => Util.Date.Read(Card.startAt);

    public override int GetCharaId() => Card.mstCharacterId;

    public override DateTime GetStartAt() => Util.Date.Read(Master.startAt);

    public override Define.Profile.GetType GetAchieveType() => (Define.Profile.GetType)Master.gettingFrom;
}

/// <summary>Parts of a board that lists show as one.</summary>
public abstract class MyBoardSetItemBase
{
    public int SetId;
    public MyBoardItemBase[] Decorations = [];

    public abstract int GetCharaId();

    public abstract RarityType GetRarity();

    public abstract DateTime GetStartAt();

    /// <summary>When the player got the latest of them; now, if there is none.</summary>
    public DateTime GetCreatedAt() => Decorations.Length == 0 ? Util.Date.FixedTime : Decorations.Max(part => part.CreatedAt);
}

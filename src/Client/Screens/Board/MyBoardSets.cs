/*
 * Bundles decorations into sets that a list can show as one entry. The two GetSetItemData methods
 * choose the subclass, convert the parts into MyBoardItemBase and pass them to Fill, which orders
 * them and derives IsNew. The subclasses supply the name, the thumbnail and the character, rarity
 * and start date of the set. Sets of photos and stickers take these from master tables, the titles
 * from fixed values.
 */
using static Define.Profile;
using static Define.Rarity;

namespace Clubroom.Client.Screens.Board;

/// <summary>Parts of a board that lists show as one.</summary>
public abstract class MyBoardSetItemBase
{
    /// <summary>
    /// What it refers to depends on the subclass: a card, a sticker series or the number of an
    /// AchieveFormType. Ids of different kinds of set can therefore be equal.
    /// </summary>
    public int SetId;
    public bool IsNew;
    public MyBoardItemBase[] Decorations = [];

    public string SetName { get; protected set; } = "";

    /// <summary>Photos of a card, or stickers of a series.</summary>
    public static MyBoardSetItemBase GetSetItemData(DecorationSetDetail detail)
    {
        // The first decoration decides for the whole set, so there must be at least one and the
        // others should be of the same family.
        MyBoardSetItemBase set = (ItemType)detail.Decorations[0].Item!.ItemType switch
        {
            ItemType.BeforePhoto or ItemType.AfterPhoto or ItemType.BeforePortrait or ItemType.AfterPortrait => new MyBoardSetItemPhoto(detail.SetId),
            ItemType.CharaSticker or ItemType.CostumeSticker => new MyBoardSetItemCharaSticker(detail.SetId),
            ItemType.Sticker => new MyBoardSetItemSticker(detail.SetId),
            var type => throw new InvalidOperationException($"未定義のタイプです ---> {(int)type}"),
        };
        set.Fill(detail.Decorations.Select(part =>
        {
            var item = MyBoardItemBase.GetCoreData(part.Item!, part.CreatedAt);
            // Has to be set before Fill looks for new parts. Fill enumerates this sequence once,
            // so each item is made and marked in one go.
            item.IsNew = part.IsNew;
            return item;
        }));
        return set;
    }

    /// <summary>The plates or the pin badges.</summary>
    public static MyBoardSetItemBase GetSetItemData(MyboardItemAchieves detail)
    {
        var set = new MyBoardSetItemAchieve((AchieveFormType)detail.DecorationType);
        set.Fill(detail.Decorations.Select(Read));
        return set;
    }

    public abstract void SetThumbnail(DecorationPanelViewModel viewModel);

    /// <summary>
    /// Clears the set and its parts together, as IsNew is only worked out in Fill and would not
    /// follow the parts.
    /// </summary>
    public void DownIsNew()
    {
        IsNew = false;
        foreach (var part in Decorations)
            part.IsNew = false;
    }

    public bool IsSelectFromChild(Item? select) => Array.Exists(Decorations, part => MyBoardItemBase.IsSame(part.ItemData, select));

    /// <summary>
    /// Sets that belong to no single character still return a value: Nobody for a plain sticker
    /// series, 0 for titles.
    /// </summary>
    public abstract int GetCharaId();

    public abstract RarityType GetRarity();

    public abstract DateTime GetStartAt();

    /// <summary>When the player got the latest of them; now, if there is none.</summary>
    public DateTime GetCreatedAt() => Decorations.Length == 0 ? Util.Date.FixedTime : Decorations.Max(part => part.CreatedAt);

    /// <summary>
    /// Keeps the given order unless a subclass overrides it. Fill calls it after the constructor
    /// has finished, so overrides can use their fields.
    /// </summary>
    protected virtual IEnumerable<MyBoardItemBase> InOrder(IEnumerable<MyBoardItemBase> parts) => parts;

    private static MyBoardItemBase Read(AchieveInfo title)
    {
        // A title with an option, such as one for a certain card, gets an id made of both numbers.
        // Without an option its own id serves.
        var id = title.OptionId == 0 ? title.ItemId : Util.UserAchieve.IdOf(title.ItemId, title.OptionId);
        var item = MyBoardItemBase.GetCoreData(Item.Create(id, title.ItemType, 1), title.ItemName, title.CreatedAt);
        item.IsNew = title.IsNew;
        // The combined id alone doesn't give these titles their card or character, so the option
        // id is handed on as well.
        if (item is MyBoardItemCardAchieve card)
            card.SetMstCard(title.OptionId);
        else if (item is MyBoardItemCharaAchieve student)
            student.SetMstChara(title.OptionId);
        return item;
    }

    private void Fill(IEnumerable<MyBoardItemBase> parts)
    {
        // Copies the result into an array, so that the parts are created once and later changes to
        // IsNew stay with them.
        Decorations = [.. InOrder(parts)];
        IsNew = Array.Exists(Decorations, part => part.IsNew);
    }
}

/// <summary>The photos of one card.</summary>
public sealed class MyBoardSetItemPhoto : MyBoardSetItemBase
{
    private readonly MstCards _MstCard;

    public MyBoardSetItemPhoto(int setId)
    {
        (SetId, _MstCard) = (setId, MasterUtil.Get<MstCards>(setId));
        SetName = _MstCard.name ?? "";
    }

    /// <summary>
    /// Uses the item thumbnail, drawn from the card, where the sticker sets show a set picture by
    /// path.
    /// </summary>
    public override void SetThumbnail(DecorationPanelViewModel viewModel)
    {
        (viewModel.ItemThum_State, viewModel.DecorationName_State) = (ViewState.Normal, ViewState.Normal);
        (viewModel.ItemThum, viewModel.DecorationName) = (new(), SetName);
        viewModel.ItemThum.SetMyBoardItem(_MstCard);
    }

    public override int GetCharaId() => _MstCard.mstCharacterId;

    public override RarityType GetRarity() => (RarityType)_MstCard.rarity;

    public override DateTime GetStartAt() => Util.Date.Read(_MstCard.startAt);
}

/// <summary>A series of stickers, the newest first.</summary>
public class MyBoardSetItemSticker : MyBoardSetItemBase
{
    private protected readonly MstStickerSeries _MstSeries;

    public MyBoardSetItemSticker(int setId)
    {
        (SetId, _MstSeries) = (setId, MasterUtil.Get<MstStickerSeries>(setId));
        SetName = _MstSeries.name ?? "";
    }

    /// <summary>
    /// Virtual, so that the stickers of a character change only the path and share the rest of
    /// SetThumbnail.
    /// </summary>
    private protected virtual string ThumbnailPath => Rpath.StickerSetThumbnail(SetId);

    public override void SetThumbnail(DecorationPanelViewModel viewModel)
    {
        (viewModel.SetThum_State, viewModel.DecorationName_State) = (ViewState.Normal, ViewState.Normal);
        (viewModel.SetThum, viewModel.DecorationName) = (ThumbnailPath, SetName);
    }

    public override int GetCharaId() => MyBoardItemBase.Nobody;

    public override RarityType GetRarity() => RarityType.N;

    public override DateTime GetStartAt() => Util.Date.Read(_MstSeries.startAt);

    /// <summary>
    /// Parts with the same start date are ordered by item id, so 7 and 3 come out as 3, 7 and the
    /// order doesn't depend on the server.
    /// </summary>
    protected override IEnumerable<MyBoardItemBase> InOrder(IEnumerable<MyBoardItemBase> parts) =>
        parts.OrderByDescending(part => part.GetStartAt()).ThenBy(part => part.ItemData.ItemId);
}

/// <summary>The stickers of one student.</summary>
public sealed class MyBoardSetItemCharaSticker(int setId) : MyBoardSetItemSticker(setId)
{
    private protected override string ThumbnailPath => Rpath.CharacterStickerSetThumbnail(_MstSeries.mstCharacterId);

    public override int GetCharaId() => _MstSeries.mstCharacterId;
}

/// <summary>All plates, or all pin badges.</summary>
public sealed class MyBoardSetItemAchieve : MyBoardSetItemBase
{
    /// <summary>
    /// Titles have no picture for the set, so the image of one fixed title stands for each form.
    /// </summary>
    private const int PLATE_THUM_ITEM_ID = 1, BADGE_THUM_ITEM_ID = 54;

    private readonly AchieveFormType _form;

    /// <summary>
    /// Lets through only the two forms that have a name, which is why SetThumbnail can treat
    /// whatever isn't a plate as a badge.
    /// </summary>
    public MyBoardSetItemAchieve(AchieveFormType form)
    {
        (SetId, _form) = ((int)form, form);
        SetName = LocalizeUtil.GetUILocalizeText(form switch
        {
            AchieveFormType.Plate => "[@#プロフィール_称号セットPU_切替ボタン：プレート]",
            AchieveFormType.PinBadge => "[@#プロフィール_称号セットPU_切替ボタン:ピンバッチ]",
            _ => throw new InvalidOperationException($"未定義のタイプです ---> {(int)form}"),
        });
    }

    public override void SetThumbnail(DecorationPanelViewModel viewModel) =>
        viewModel.SetTitle(_form, Rpath.Achieve(_form is AchieveFormType.Plate ? PLATE_THUM_ITEM_ID : BADGE_THUM_ITEM_ID), SetName);

    public override int GetCharaId() => 0;

    public override RarityType GetRarity() => RarityType.N;

    /// <summary>
    /// Titles have no common start, so the current time is given, read anew on each call.
    /// </summary>
    public override DateTime GetStartAt() => Util.Date.FixedTime;
}

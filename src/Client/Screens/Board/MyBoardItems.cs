/*
 * Turns an item's type and number into an object that knows its name, pictures, character and
 * starting date. GetCoreData chooses the class, stores the item and then takes the name from the
 * master row. The classes keep no row of their own item but look it up by ItemData at each use, so
 * ItemData must be set first. Titles of students and cards need a second step, SetMstChara or
 * SetMstCard, before their character can be asked for. Template places come from
 * GetTemplateCoreData and answer far fewer questions.
 */
using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

/// <summary>Something that can be put on a decoration board.</summary>
public abstract class MyBoardItemBase
{
    /// <summary>In place of a character: what belongs to nobody comes after all students.</summary>
    internal const int Nobody = 999999;

    /// <summary>
    /// GetCoreData replaces it. Objects from GetTemplateCoreData keep this new one, since the item
    /// given there serves only to choose the class.
    /// </summary>
    public Item ItemData = new();
    /// <summary>
    /// Stays empty for titles unless the overload that takes a name is used, because their Master
    /// is null.
    /// </summary>
    public string ItemName = "";
    public bool IsNew;

    /// <summary>When the player got it.</summary>
    public DateTime CreatedAt;

    /// <summary>The item's row; titles have their own tables, and places in templates none.</summary>
    protected virtual IMstItem? Master => null;

    /// <exception cref="InvalidOperationException">No board holds things of this type.</exception>
    /// <exception cref="KeyNotFoundException">The tables don't know the item.</exception>
    public static MyBoardItemBase GetCoreData(Item item, DateTime createdAt)
    {
        // The cast accepts any number without complaint, so an unknown type is caught only by the
        // last arm. A new type needs an arm here, and one in GetTemplateCoreData if templates may
        // hold it.
        MyBoardItemBase core = (DecorationItemType)item.ItemType switch
        {
            DecorationItemType.BeforePhoto => new MyBoardItemBeforePhoto(),
            DecorationItemType.AfterPhoto => new MyBoardItemAfterPhoto(),
            DecorationItemType.BeforePortrait => new MyBoardItemBeforePortrait(),
            DecorationItemType.AfterPortrait => new MyBoardItemAfterPortrait(),
            DecorationItemType.CharaSticker => new MyBoardItemCharaSticker(),
            DecorationItemType.Sticker => new MyBoardItemSticker(),
            DecorationItemType.CostumeSticker => new MyBoardItemCostumeSticker(),
            DecorationItemType.Interior => new MyBoardItemInterior(),
            DecorationItemType.Board => new MyBoardItemBoard(),
            DecorationItemType.BoardFrame => new MyBoardItemBoardFrame(),
            DecorationItemType.Achieve => new MyBoardItemAchieve(),
            DecorationItemType.CharaAchieve => new MyBoardItemCharaAchieve(),
            DecorationItemType.CardAchieve => new MyBoardItemCardAchieve(),
            _ => throw new InvalidOperationException($"存在しないタイプです = {item.ItemType}"),
        };
        (core.ItemData, core.CreatedAt) = (item, createdAt);
        // Has to follow the assignment of ItemData, by whose number Master finds its row. For
        // types with a Master this is also where an unknown item fails. Titles pass with an empty
        // name, and their row is first looked up when something asks for it.
        core.ItemName = core.Master?.name ?? "";
        return core;
    }

    /// <summary>
    /// Takes the type before the number, while Item.Create takes the number first. Both are int, so
    /// the compiler will not notice a swap.
    /// </summary>
    public static MyBoardItemBase GetCoreData(int itemType, int itemId, DateTime createdAt) => GetCoreData(Item.Create(itemId, itemType, 0), createdAt);

    /// <summary>
    /// For names that Master cannot give, such as those of titles. The name passed in replaces the
    /// one from the row, even if there was one.
    /// </summary>
    public static MyBoardItemBase GetCoreData(Item item, string itemName, DateTime createdAt)
    {
        var core = GetCoreData(item, createdAt);
        core.ItemName = itemName;
        return core;
    }

    /// <summary>Stands for whatever the player puts in a template's place for such an item.</summary>
    public static MyBoardItemBase GetTemplateCoreData(Item item) => (DecorationItemType)item.ItemType switch
    {
        DecorationItemType.BeforePhoto or DecorationItemType.AfterPhoto or DecorationItemType.BeforePortrait or DecorationItemType.AfterPortrait => new MyBoardItemTemplatePhoto(),
        DecorationItemType.CharaSticker or DecorationItemType.Sticker or DecorationItemType.CostumeSticker => new MyBoardItemTemplateSticker(),
        DecorationItemType.Achieve or DecorationItemType.CharaAchieve or DecorationItemType.CardAchieve => new MyBoardItemTemplateAchieve(),
        _ => throw new InvalidOperationException($"存在しないタイプです = {item.ItemType}"),
    };

    /// <summary>
    /// Compares type and number and no other part of the item. Null is the same as nothing, so two
    /// nulls give false.
    /// </summary>
    public static bool IsSame(Item? one, Item? other) => one is not null && other is not null && (one.ItemType, one.ItemId) == (other.ItemType, other.ItemId);

    /// <summary>The picture as it lies on the board.</summary>
    public virtual string GetImagePath() => throw new InvalidOperationException("子クラスで定義");

    /// <summary>
    /// Photos, stickers and titles all count as Sticker; the parts of a board override this with
    /// their own type.
    /// </summary>
    public virtual Define.MyBoard.ItemType GetMyBoardItemType() => Define.MyBoard.ItemType.Sticker;

    /// <summary>Fills the panel of a list.</summary>
    public virtual void SetThumbnail(DecorationPanelViewModel viewModel)
    {
        (viewModel.ItemThum_State, viewModel.DecorationName_State) = (ViewState.Normal, ViewState.Normal);
        (viewModel.ItemThum, viewModel.DecorationName) = (new ThumbnailViewModelBase().SetMyBoardItem(ItemData), ItemName);
    }

    /// <summary>The character that it belongs to.</summary>
    public abstract int GetCharaId();

    /// <summary>From when on it is to be had.</summary>
    public virtual DateTime GetStartAt() => Util.Date.Read(Master?.startAt);

    /// <summary>
    /// Only titles answer from their row. Other items give Normal, whatever way the player got
    /// them.
    /// </summary>
    public virtual Define.Profile.GetType GetAchieveType() => Define.Profile.GetType.Normal;

    /// <summary>How large it is when it is put on.</summary>
    public float GetDefaultScale() => DEFAULT_STICKER_ITEM_SCALE;

    /// <summary>
    /// Not virtual, like GetDefaultScale: the limits are the same for each kind of item.
    /// </summary>
    public float GetMinScale() => STICKER_ITEM_MIN_SCALE;
}

/// <summary>A photo of a card.</summary>
public abstract class MyBoardPhotoStickerBase : MyBoardItemBase
{
    /// <summary>
    /// The item's number is used in two tables, that of the photo and this one of cards. A photo
    /// therefore needs a row under the same number in both.
    /// </summary>
    private MstCards Card => MasterUtil.Get<MstCards>(ItemData.ItemId);

    /// <summary>All photos of a card show the same student: it takes the picture itself to tell them apart.</summary>
    public override void SetThumbnail(DecorationPanelViewModel viewModel)
    {
        (viewModel.SetThum_State, viewModel.DecorationName_State) = (ViewState.Normal, ViewState.Normal);
        (viewModel.SetThum, viewModel.DecorationName) = (GetImagePath(), ItemName);
    }

    /// <summary>
    /// The photo's character is that of its card.
    /// </summary>
    public override int GetCharaId() => Card.mstCharacterId;

    /// <summary>
    /// The card's date counts here, not the startAt of the photo's own row that the base method
    /// would read.
    /// </summary>
    public override DateTime GetStartAt() => Util.Date.Read(Card.startAt);
}

/// <summary>
/// The picture hangs on the row's seriesId, not on the item's number: an item 12 whose row has
/// seriesId 5 asks for StillPhoto(5, false).
/// </summary>
public sealed class MyBoardItemBeforePhoto : MyBoardPhotoStickerBase
{
    protected override MstPhotos Master => MasterUtil.Get<MstPhotos>(ItemData.ItemId);

    public override string GetImagePath() => Rpath.StillPhoto(Master.seriesId, false);
}

/// <summary>
/// Shares StillPhoto with MyBoardItemBeforePhoto. The flag true and the separate overlimit table
/// set the two apart.
/// </summary>
public sealed class MyBoardItemAfterPhoto : MyBoardPhotoStickerBase
{
    protected override MstPhotoOverlimits Master => MasterUtil.Get<MstPhotoOverlimits>(ItemData.ItemId);

    public override string GetImagePath() => Rpath.StillPhoto(Master.seriesId, true);
}

/// <summary>
/// Works like MyBoardItemBeforePhoto, but takes its row from the frame photos and its picture from
/// StillPortrait.
/// </summary>
public sealed class MyBoardItemBeforePortrait : MyBoardPhotoStickerBase
{
    protected override MstFramephotos Master => MasterUtil.Get<MstFramephotos>(ItemData.ItemId);

    public override string GetImagePath() => Rpath.StillPortrait(Master.seriesId, false);
}

/// <summary>
/// Is to MyBoardItemBeforePortrait what the after photo is to the before photo: another table, and
/// the flag true.
/// </summary>
public sealed class MyBoardItemAfterPortrait : MyBoardPhotoStickerBase
{
    protected override MstFramephotoOverlimits Master => MasterUtil.Get<MstFramephotoOverlimits>(ItemData.ItemId);

    public override string GetImagePath() => Rpath.StillPortrait(Master.seriesId, true);
}

/// <summary>A sticker of a series.</summary>
public abstract class MyBoardStickerBase : MyBoardItemBase;

/// <summary>
/// Neither path nor character comes from the item's number directly; the row gives the student and
/// the kind of sticker, which together name the picture.
/// </summary>
public sealed class MyBoardItemCharaSticker : MyBoardStickerBase
{
    protected override MstCharaStickers Master => MasterUtil.Get<MstCharaStickers>(ItemData.ItemId);

    public override string GetImagePath() => Rpath.MyBoardCharcterSticker(Master.mstCharacterId, Master.stickerType);

    public override int GetCharaId() => Master.mstCharacterId;
}

/// <summary>
/// Its picture is named by the item's number alone, so the row serves only for the name and the
/// starting date.
/// </summary>
public sealed class MyBoardItemSticker : MyBoardStickerBase
{
    protected override MstStickers Master => MasterUtil.Get<MstStickers>(ItemData.ItemId);

    public override string GetImagePath() => Rpath.MyBoardSticker(ItemData.ItemId);

    /// <summary>
    /// Gives 0 and not Nobody, so code that groups by character has to reckon with both.
    /// </summary>
    public override int GetCharaId() => 0;
}

/// <summary>
/// The picture is named by student and costume together, both from the row.
/// </summary>
public sealed class MyBoardItemCostumeSticker : MyBoardStickerBase
{
    protected override MstCostumeStickers Master => MasterUtil.Get<MstCostumeStickers>(ItemData.ItemId);

    public override string GetImagePath() => Rpath.MyBoardCostumeSticker(Master.mstCharacterId, Master.costumeId);

    public override int GetCharaId() => Master.mstCharacterId;
}

/// <summary>What a board is made of.</summary>
public abstract class MyBoardPartBase(Define.MyBoard.ItemType type) : MyBoardItemBase
{
    /// <summary>
    /// Gives back what the derived class passed to the constructor, so a new part needs no override
    /// of its own.
    /// </summary>
    public override Define.MyBoard.ItemType GetMyBoardItemType() => type;

    public override int GetCharaId() => 0;
}

/// <summary>A piece of furniture that stands beside a board.</summary>
public sealed class MyBoardItemInterior() : MyBoardPartBase(Define.MyBoard.ItemType.Interior)
{
    /// <summary>None where nothing stands.</summary>
    protected override MstInteriors? Master => ItemData.ItemId > 0 ? MasterUtil.Get<MstInteriors>(ItemData.ItemId) : null;

    /// <summary>On the left, some look the other way.</summary>
    public bool IsMirrored(bool isLeft) => isLeft && Master is { reverseType: (int)InteriorReverseType.Allow };

    /// <summary>
    /// Does not look at Master, so it builds a path for number 0 as well. Callers have to leave out
    /// an empty place first, as the editor's ShowInterior does.
    /// </summary>
    public override string GetImagePath() => Rpath.MyBoardInterior(ItemData.ItemId);
}

/// <summary>What everything else lies on.</summary>
public sealed class MyBoardItemBoard() : MyBoardPartBase(Define.MyBoard.ItemType.Board)
{
    /// <summary>
    /// Unlike furniture, a board has no empty case: number 0 is looked up like any other.
    /// </summary>
    protected override MstBoardBodies Master => MasterUtil.Get<MstBoardBodies>(ItemData.ItemId);

    public override string GetImagePath() => Rpath.MyBoardBack(ItemData.ItemId);
}

public sealed class MyBoardItemBoardFrame() : MyBoardPartBase(Define.MyBoard.ItemType.BoardFrame)
{
    /// <summary>
    /// As with the board, the number is looked up without an exception for 0.
    /// </summary>
    protected override MstBoardFrames Master => MasterUtil.Get<MstBoardFrames>(ItemData.ItemId);

    public override string GetImagePath() => Rpath.MyBoardFrame(ItemData.ItemId);
}

/// <summary>A title as a part of a board. The number of one that names a student or a card holds both.</summary>
public abstract class MyBoardAchieveStickerBase : MyBoardItemBase
{
    /// <summary>The picture in lists.</summary>
    protected virtual string ThumbnailPath => throw new InvalidOperationException("子クラスで定義");

    /// <summary>
    /// Throws at run time where a class does not override it. MyBoardItemTemplateAchieve is such a
    /// class, so neither GetAchieveType nor SetThumbnail can be used on a template's place.
    /// </summary>
    protected virtual IMstUserAchieve Title => throw new InvalidOperationException("子クラスで定義");

    /// <summary>
    /// The part of the number that finds the title's row. It is split anew at each use, so it
    /// follows ItemData.
    /// </summary>
    protected int TitleId => Util.UserAchieve.Split(ItemData.ItemId).TitleId;

    /// <summary>
    /// The other part: a student's number in MyBoardItemCharaAchieve, a card's in
    /// MyBoardItemCardAchieve.
    /// </summary>
    protected int OwnerId => Util.UserAchieve.Split(ItemData.ItemId).OwnerId;

    public override Define.Profile.GetType GetAchieveType() => (Define.Profile.GetType)Title.gettingFrom;

    /// <summary>
    /// The row decides the form in which the title is shown. ItemName must have been given through
    /// the overload of GetCoreData that takes a name, or the panel gets an empty one.
    /// </summary>
    public override void SetThumbnail(DecorationPanelViewModel viewModel) =>
        viewModel.SetTitle((Define.Profile.AchieveFormType)Title.myboardType, ThumbnailPath, ItemName);
}

/// <summary>
/// This title names no owner, so the whole number is the key of its row and is not split.
/// </summary>
public sealed class MyBoardItemAchieve : MyBoardAchieveStickerBase
{
    private MstUserAchievementNormals Normal => MasterUtil.Get<MstUserAchievementNormals>(ItemData.ItemId);

    protected override IMstUserAchieve Title => Normal;

    protected override string ThumbnailPath => Rpath.Achieve(ItemData.ItemId);

    public override string GetImagePath() => Rpath.AchieveSticker(ItemData.ItemId);

    public override int GetCharaId() => Nobody;

    public override DateTime GetStartAt() => Util.Date.Read(Normal.startAt);
}

/// <summary>A title that belongs to a student.</summary>
public sealed class MyBoardItemCharaAchieve : MyBoardAchieveStickerBase
{
    /// <summary>
    /// Null until SetMstChara is called, which GetCoreData does not do. Only GetCharaId needs it;
    /// paths and dates work without it.
    /// </summary>
    private MstCharacters? _Chara;

    private MstUserAchievementCharacters Character => MasterUtil.Get<MstUserAchievementCharacters>(TitleId);

    protected override IMstUserAchieve Title => Character;

    protected override string ThumbnailPath => Rpath.CharacterAchieve(OwnerId, TitleId);

    /// <summary>
    /// The row is fetched here and kept, so GetCharaId needs no further lookup.
    /// </summary>
    public void SetMstChara(int charaId) => _Chara = MasterUtil.Get<MstCharacters>(charaId);

    public override string GetImagePath() => Rpath.CharacterAchieveSticker(OwnerId, TitleId);

    public override int GetCharaId() => _Chara?.id ?? throw new InvalidOperationException("キャラが設定されていません");

    public override DateTime GetStartAt() => Util.Date.Read(Character.startAt);
}

/// <summary>A title that belongs to a card.</summary>
public sealed class MyBoardItemCardAchieve : MyBoardAchieveStickerBase
{
    /// <summary>
    /// Null until SetMstCard is called. GetCharaId and GetCardStartAt throw before that, while the
    /// pictures need only the number.
    /// </summary>
    private MstCards? _Card;

    private MstUserAchievementCards CardTitle => MasterUtil.Get<MstUserAchievementCards>(TitleId);

    private MstCards Card => _Card ?? throw new InvalidOperationException("カードが設定されていません");

    protected override IMstUserAchieve Title => CardTitle;

    protected override string ThumbnailPath => Rpath.CardAchieve(OwnerId, TitleId);

    public void SetMstCard(int mstCardId) => _Card = MasterUtil.Get<MstCards>(mstCardId);

    /// <summary>
    /// The day of the card itself. GetStartAt gives that of the title, and the two rows may differ.
    /// </summary>
    public DateTime GetCardStartAt() => Util.Date.Read(Card.startAt);

    public override string GetImagePath() => Rpath.CardAchieveSticker(OwnerId, TitleId);

    /// <summary>
    /// Goes through the card, since the title's number names a card and not a student.
    /// </summary>
    public override int GetCharaId() => Card.mstCharacterId;

    public override DateTime GetStartAt() => Util.Date.Read(CardTitle.startAt);
}

/// <summary>A template's place for a photo.</summary>
public sealed class MyBoardItemTemplatePhoto : MyBoardPhotoStickerBase;

/// <summary>A template's place for a sticker.</summary>
public sealed class MyBoardItemTemplateSticker : MyBoardStickerBase
{
    /// <summary>
    /// An empty place belongs to no student, so asking is treated as a mistake of the caller
    /// instead of being answered with 0.
    /// </summary>
    public override int GetCharaId() => throw new InvalidOperationException("子クラスで定義");

    /// <summary>
    /// Without this override the base method would go on with a null Master and read a date from
    /// null.
    /// </summary>
    public override DateTime GetStartAt() => throw new InvalidOperationException("子クラスで定義");
}

/// <summary>A template's place for a title.</summary>
public sealed class MyBoardItemTemplateAchieve : MyBoardAchieveStickerBase
{
    /// <summary>
    /// Throws like the place for a sticker. Code that sorts or filters by character must not be
    /// given template places.
    /// </summary>
    public override int GetCharaId() => throw new InvalidOperationException("子クラスで定義");

    /// <summary>
    /// Replaces the base method for the same reason as in MyBoardItemTemplateSticker: there is no
    /// row to take a date from.
    /// </summary>
    public override DateTime GetStartAt() => throw new InvalidOperationException("子クラスで定義");
}

/*
 * Turns items, cards, characters and decorations into a picture path and the ThumbnailData that a
 * thumbnail is drawn from. Every Set method of the view model replaces Data as a whole; the state
 * properties and ChangeCardUnder then copy it with one part changed, so a Set method has to come
 * first, and the next one drops those changes. ThumbnailUtil only forwards to the view model, with
 * defaults for the card options. ThumbnailView hands the result to ThumbnailBehaviour when values
 * change.
 */
using static Define.Rarity;
using static Define.Thumbnail;
using AttributeType = Define.Card.AttributeType;
using SpecialEffectType = Define.Card.SpecialEffectType;

namespace Clubroom.Client.Ui.Thumbnails;

/// <summary>The small square picture of anything that a player can get or own, and of students.</summary>
public sealed class ThumbnailViewModelBase : ViewModelBase
{
    /// <summary>
    /// SetItem sends these types to SetMyBoardItem, so they get neither count, rarity nor
    /// attribute.
    /// </summary>
    private static readonly ItemType[] Decorations =
    [
        ItemType.BeforePhoto, ItemType.AfterPhoto, ItemType.BeforePortrait, ItemType.AfterPortrait, ItemType.CharaSticker, ItemType.CostumeSticker,
        ItemType.Sticker, ItemType.Interior, ItemType.Board, ItemType.BoardFrame, ItemType.DefaultAchieve, ItemType.CharaAchieve, ItemType.CardAchieve,
    ];

    /// <summary>
    /// While this and ThumRoot_Long are both null, ThumbnailView makes the thumbnail untouchable,
    /// whatever CollisionState says.
    /// </summary>
    public TapAction? ThumRoot;
    public LongTapAction? ThumRoot_Long;
    public Asset? ThumbnailImage;
    /// <summary>
    /// Shown in place of ThumbnailImage when Data.IsPhotoItem is set; the other path may keep an
    /// older value, as its part is hidden.
    /// </summary>
    public Asset? PhotoImage;
    public ThumbnailData? Data;

    /// <summary>
    /// SetCard alone fills this, _CardDetail and _Option, and TextOf reads them: labels about
    /// levels, power or records need a card set before.
    /// </summary>
    private MstCards? _MstCard;
    private CardDetail? _CardDetail;
    /// <summary>
    /// Worked out when a power label first asks for it, and forgotten in SetCard, as it belongs to
    /// one card.
    /// </summary>
    private Util.Card.Parameter? _Parameter;
    private ThumbnailUtil.ThumbnailViewOption? _Option;

    public ThumbnailViewModelBase() { }

    public ThumbnailViewModelBase(Item item, bool showCount) => SetItem(item, showCount);

    public ThumbnailViewModelBase(CardDetail card, ThumbnailUtil.ThumbnailViewOption? option) => SetCard(card, option);

    /// <summary>
    /// Copies Data, so it throws while Data is still null.
    /// </summary>
    public bool FormationState { set => Data = Data! with { FormationIconState = value }; }

    public bool SelectImageState { get => Data!.SelectImageState; set => Data = Data! with { SelectImageState = value }; }

    public bool FavoriteImageState { set => Data = Data! with { FavoriteImageState = value }; }

    public bool GrayOutImageState { set => Data = Data! with { GrayOutImageState = value }; }

    /// <summary>Any reward or item. A card shows as players get it; decorations have no count.</summary>
    public ThumbnailViewModelBase SetItem(Item item, bool showCount)
    {
        var type = (ItemType)item.ItemType;
        // The CardDetail made here carries only the id, and the count travels in the option, where
        // TextOf finds it for Under.Num.
        if (type == ItemType.Card)
            return SetCard(new() { MstCardId = item.ItemId }, new() { Under = showCount ? Under.Num : Under.None, Num = item.ItemNum });
        if (Decorations.Contains(type))
            return SetMyBoardItem(item);

        var record = Util.Item.GetMstItem(item);
        ThumbnailImage = Rpath.ItemThumbnail(item.ItemId, item.ItemType);
        // Only skill elements have an attribute here; for other items the missing attribute also
        // hides the rarity tag in Attach.
        Data = new()
        {
            Type = ThumbnailType.Item,
            RarityType = (RarityType)record.rarity,
            AttributeType = record is MstItemCardSkillElements element ? (AttributeType)element.element : AttributeType.None,
            UnderType = showCount ? Under.Num : Under.None,
            UnderText = Util.Item.GetThumbnailNumText(item.ItemNum),
        };
        return this;
    }

    /// <summary>A card that somebody owns.</summary>
    public ThumbnailViewModelBase SetCard(CardDetail card, ThumbnailUtil.ThumbnailViewOption? option)
    {
        // An unknown card throws before anything is assigned, so the view model keeps what it had.
        _MstCard = MasterUtil.Find<MstCards>(card.MstCardId) ?? throw new KeyNotFoundException("マスタが存在しません");
        (_CardDetail, _Option, _Parameter) = (card, option, null);
        // The order counts: with IllustSetting false the picture follows from id and OverLimit
        // alone, even if IsWhole is set. No option at all ends in the last case.
        ThumbnailImage = option switch
        {
            { IllustSetting: false } => Rpath.CardThumbnail(card.MstCardId, card.OverLimit),
            { IsWhole: true } => Rpath.WholeCardThumbnail(card),
            _ => Rpath.CardThumbnail(card),
        };
        // A card that has no over-limit steps never counts as full: 0 of 0 gives false, 4 of 4
        // gives true. Without an option the card can be touched.
        Data = new()
        {
            Type = ThumbnailType.Card,
            RarityType = (RarityType)_MstCard.rarity,
            AttributeType = (AttributeType)_MstCard.element,
            IsOverLimitMax = _MstCard.maxOverLimit >= 1 && _MstCard.maxOverLimit == card.OverLimit,
            CollisionState = option is not { DisableCollision: true },
            FormationChangeIconState = option is { TopRight: ThumbnailUtil.TopRight.FormationChange },
            SpecialEffectType = option is { ShowSpEffect: true } ? (SpecialEffectType)card.SpecialEffectType : SpecialEffectType.None,
        };
        // Has to follow the assignments above: ChangeCardUnder copies Data, and TextOf reads
        // _Option and the card.
        if (option is not null)
            ChangeCardUnder(option.Under);
        return this;
    }

    /// <summary>Shows another label under the card.</summary>
    public void ChangeCardUnder(Under under) => Data = Data! with { UnderType = under, UnderText = TextOf(under) };

    /// <summary>
    /// Leaves the picture paths as they are, since Attach hides both pictures for this type.
    /// </summary>
    public ThumbnailViewModelBase SetEmpty(ThumbnailUtil.ThumbnailViewOption? option)
    {
        Data = new() { Type = ThumbnailType.Empty, CollisionState = option is not { DisableCollision: true } };
        return this;
    }

    /// <summary>
    /// This type gets no background and no frame in Attach.
    /// </summary>
    public ThumbnailViewModelBase SetItemImageOnly(Item item)
    {
        ThumbnailImage = Rpath.ItemThumbnail(item.ItemId, item.ItemType);
        Data = new() { Type = ThumbnailType.ItemImageOnly };
        return this;
    }

    /// <summary>
    /// Borrows the item type with rarity N to get a frame; the character's record is read only if
    /// the name is wanted.
    /// </summary>
    public ThumbnailViewModelBase SetChara(int characterId, bool showName = false)
    {
        ThumbnailImage = Rpath.CharaThumbnail(characterId);
        Data = new() { Type = ThumbnailType.Item, RarityType = RarityType.N };
        // Under.Num serves to switch the label on; the name is written straight into UnderText,
        // without TextOf.
        if (showName)
            Data = Data with { UnderType = Under.Num, UnderText = MasterUtil.Get<MstCharacters>(characterId).givenName ?? "" };
        return this;
    }

    /// <summary>A decoration of the player's board.</summary>
    public ThumbnailViewModelBase SetMyBoardItem(Item item)
    {
        // Both kinds of photo use the card picture of their seriesId, but look it up in different
        // tables: over-limit 0 before, 1 after. Other decorations give null and fall back to their
        // item picture.
        var photo = (ItemType)item.ItemType switch
        {
            ItemType.BeforePhoto => Rpath.CardThumbnail(MasterUtil.Get<MstPhotos>(item.ItemId).seriesId, 0),
            ItemType.AfterPhoto => Rpath.CardThumbnail(MasterUtil.Get<MstPhotoOverlimits>(item.ItemId).seriesId, 1),
            _ => null,
        };
        if (photo is null)
            ThumbnailImage = Rpath.ItemThumbnail(item.ItemId, item.ItemType);
        else
            PhotoImage = photo;
        Data = new() { Type = ThumbnailType.MyboardItem, IsPhotoItem = photo is not null };
        return this;
    }

    /// <summary>A card's picture as a decoration.</summary>
    public void SetMyBoardItem(IMstItem card)
    {
        // The rarity doesn't change the frame, as FrameOf gives this type the same one for all.
        ThumbnailImage = Rpath.CardThumbnail(card.id, 0);
        Data = new() { Type = ThumbnailType.MyboardItem, RarityType = (RarityType)card.rarity };
    }

    /// <summary>The player's notes, among what restores stamina and SP.</summary>
    public void SetRecoveryNotesItem(int rarity, int count)
    {
        // The picture is always that of item 1 of FreeMoney; rarity and count come from the
        // caller.
        ThumbnailImage = Rpath.ItemThumbnail(1, (int)ItemType.FreeMoney);
        Data = new() { Type = ThumbnailType.Item, RarityType = (RarityType)rarity, UnderType = Under.Num, UnderText = Util.Item.GetThumbnailNumText(count) };
    }

    private string TextOf(Under under)
    {
        var isWithEffect = _Option is { ShowSpEffect: true };
        // Only these four labels need the parameter, and switching between them reuses it: Rhythm
        // after Melody calculates nothing anew.
        var parameter = under is Under.TotalPower or Under.Rhythm or Under.Melody or Under.Harmony ? _Parameter ??= Util.Event.GetCardParameter(_CardDetail!) : null;
        return under switch
        {
            Under.CardLevel => Text("カードレベル", _CardDetail!.CurrentCardLevel),
            Under.TotalPower => Text("総合値", parameter!.GetTotal(isWithEffect)),
            Under.Rhythm => Text("リズム値", parameter!.GetRhythmTotal(isWithEffect)),
            Under.Melody => Text("メロディー値", parameter!.GetMelodyTotal(isWithEffect)),
            Under.Harmony => Text("ハーモニー値", parameter!.GetHarmonyTotal(isWithEffect)),
            Under.RecordProgress => RecordShare(_MstCard!.recordType, _CardDetail!.SkillStep),
            Under.RecordEXProgress => Text("レコードEX", RecordShare(_MstCard!.recordExType, _CardDetail!.SkillStepEx)),
            Under.SkillLevel => Text("スキルレベル", _CardDetail!.SkillLevel),
            Under.Num => Util.Item.GetThumbnailNumText(_Option?.Num ?? 0),
            _ => "",
        };
    }

    /// <summary>
    /// The key is put into a fixed pattern: "リズム値" becomes "[@#サムネイル情報_サムネイル表示_リズム値]", and the
    /// value goes along as text.
    /// </summary>
    private static string Text(string key, object value) => LocalizeUtil.GetUILocalizeText($"[@#サムネイル情報_サムネイル表示_{key}]", $"{value}");

    /// <summary>How much of a card's record is filled in; nothing of one that has no steps.</summary>
    private static string RecordShare(int recordType, int step)
    {
        // The highest step of this record type stands for 100%. DefaultIfEmpty makes it 0 for a
        // type without rows, where Max would throw.
        var steps = MasterUtil.GetTable<MstCardEnhanceSkillAssets>().Where(mst => mst.recordType == recordType).Select(mst => mst.skillStep).DefaultIfEmpty().Max();
        // Halves round to the even number: step 1 of 8 is 12.5 and shows 12%, step 3 of 8 is 37.5
        // and shows 38%.
        return $"{(steps == 0 ? 0 : MathF.Round((float)step / steps * 100))}%";
    }
}

/// <summary>Fills thumbnails for callers that hold them.</summary>
public static class ThumbnailUtil
{
    /// <summary>
    /// SetCard reacts to FormationChange only; the other values change nothing there.
    /// </summary>
    public enum TopRight
    {
        None = 0,
        Formation = 1,
        ProfileSetting = 2,
        CanOverLimit = 3,
        FormationChange = 4,
    }

    public static void SetItem(ThumbnailViewModelBase viewModel, Item item, bool showCount) => viewModel.SetItem(item, showCount);

    /// <summary>
    /// Passes true, which overwrites the option's own IllustSetting even where that is false.
    /// </summary>
    public static void SetCard(ThumbnailViewModelBase viewModel, CardDetail card, ThumbnailViewOption? option) => SetCard(viewModel, card, true, option);

    /// <param name="isIllustSetting">Show the picture that the player has chosen for the card.</param>
    public static void SetCard(ThumbnailViewModelBase viewModel, CardDetail card, bool isIllustSetting, ThumbnailViewOption? option) =>
        viewModel.SetCard(card, (option ?? new()) with { IllustSetting = isIllustSetting });

    /// <summary>
    /// Unlike its neighbours, accepts a null view model and then does nothing.
    /// </summary>
    public static void SetEmpty(ThumbnailViewModelBase? viewModel, ThumbnailViewOption? option) => viewModel?.SetEmpty(option);

    public static void ChangeCardUnder(ThumbnailViewModelBase viewModel, Under under) => viewModel.ChangeCardUnder(under);

    /// <summary>What a card's thumbnail shows beside the card.</summary>
    public sealed record ThumbnailViewOption
    {
        public TopRight TopRight { get; init; }
        public Under Under { get; init; }

        /// <summary>What the label <see cref="Under.Num"/> says.</summary>
        public int Num { get; init; }

        /// <summary>Count what a running event adds.</summary>
        public bool ShowSpEffect { get; init; }

        /// <summary>
        /// Set, it rules out touch for cards and empty places; unset, a tap action is still needed.
        /// </summary>
        public bool DisableCollision { get; init; }
        public bool IllustSetting { get; init; } = true;

        /// <summary>The whole card, for a thumbnail of its shape.</summary>
        public bool IsWhole { get; init; }
    }
}

/// <summary>Has the thumbnail drawn anew when its data change. One that does nothing lets pointers through.</summary>
public sealed class ThumbnailView : ViewBase<ThumbnailViewModelBase>
{
    private ThumbnailBehaviour? _Behaviour;

    protected override void _OnValueChange()
    {
        // Without Data nothing is drawn and the last look stays. The touch state goes into a copy,
        // so actions that are added later still count at the next change.
        if (_ViewModel is { Data: { } data } model)
            _Behaviour?.Attach(data with { CollisionState = data.CollisionState && (model.ThumRoot is not null || model.ThumRoot_Long is not null) });
    }
}

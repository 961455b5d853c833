/*
 * Builds asset paths for items, shops, gachas, banners, boards, titles and events. Ids are padded
 * with zeros to five digits, so 42 becomes 00042, while a longer id keeps all its digits. Private
 * helpers such as ItemFolder, BannerFolder and Event hold the folders that several methods share,
 * so a change to one moves every path built on it. The methods only put text together and don't
 * check that a file exists; ItemThumbnail and EventMotivationIcon also read master rows, and so
 * depend on MasterUtil finding the id.
 */
using Clubroom.Protocol.Masters;
using MasterModel;
using static Define.Banner;
using static Define.Campaign;

namespace Clubroom.Protocol.Paths;

public static partial class Rpath
{
    // Items

    public static string Item(int id, int type) => $"{ItemFolder(type, id)}/item.png";

    /// <summary>
    /// Sends each kind of item to the place where its picture lies. Photos and portraits reuse card
    /// stills, stickers are filed by student, and whatever has no case of its own falls back to
    /// Item. The parameters come as id, then type, as in Item, but ItemIcon takes the type first;
    /// both are ints, so the compiler won't notice a swap.
    /// </summary>
    public static string ItemThumbnail(int itemId, int itemType)
    {
        switch ((ItemType)itemType)
        {
            // The flag tells the picture before the over-limit (false) from the one after it
            // (true), here and in the three cases below.
            case ItemType.BeforePhoto: return StillPhotoIcon(itemId, false);
            case ItemType.AfterPhoto: return StillPhotoIcon(itemId, true);
            case ItemType.BeforePortrait: return StillPortraitIcon(itemId, false);
            case ItemType.AfterPortrait: return StillPortraitIcon(itemId, true);
            case ItemType.CharaSticker:
                // The item id alone doesn't give the path: the folders are named after the student
                // and the student's own sticker number, and both stand in the master row.
                var sticker = MasterUtil.Get<MstCharaStickers>(itemId);
                return CharaStickerThumbnail(sticker.mstCharacterId, sticker.stickerType);
            case ItemType.CostumeSticker:
                // Works like the student's sticker above, but the costume id takes the place of
                // the sticker number.
                var costume = MasterUtil.Get<MstCostumeStickers>(itemId);
                return CostumeStickerThumbnail(costume.mstCharacterId, costume.costumeId);
            // The item id of these titles is a combined one. Only the TitleId that Split takes out
            // of it names the folder, so the character's or card's share of the id doesn't reach
            // the path.
            case ItemType.CharaAchieve or ItemType.CardAchieve: return Item(Util.UserAchieve.Split(itemId).TitleId, itemType);
            default: return Item(itemId, itemType);
        }
    }

    /// <summary>
    /// Takes the type before the id, the reverse of Item and ItemThumbnail.
    /// </summary>
    public static string ItemIcon(int itemType, int itemId) => $"{ItemFolder(itemType, itemId)}/icon.png";

    public static string GachaTicketIcon(int ticketId) => ItemIcon((int)ItemType.GachaTicket, ticketId);

    public static string GachaTicketButtonIcon(int ticketId) =>
        $"{ItemFolder((int)ItemType.GachaTicket, ticketId)}/icon_button.png";

    public static string CardExchangeTicketBanner(int ticketId) =>
        $"{ItemFolder((int)ItemType.CardExchangeTicket, ticketId)}/banner.png";

    public static string ComebackSetImage(int itemType, int itemId) => $"{ItemFolder(itemType, itemId)}/comeback_itemset.png";

    /// <summary>
    /// The student's id stands where other items have their item id, and the sticker number adds a
    /// folder below it. Student 3 with sticker 2 ends in /00003/00002/item.png.
    /// </summary>
    public static string CharaStickerThumbnail(int charaId, int stickerType) =>
        $"{ItemFolder((int)ItemType.CharaSticker, charaId)}/{stickerType:D5}/item.png";

    /// <summary>
    /// Same layout as CharaStickerThumbnail, with the costume as the inner folder.
    /// </summary>
    public static string CostumeStickerThumbnail(int charaId, int costumeId) =>
        $"{ItemFolder((int)ItemType.CostumeSticker, charaId)}/{costumeId:D5}/item.png";

    /// <summary>
    /// The type is the outer folder and the id the inner one: type 7 and id 42 give
    /// Images/Items/00007/00042. Callers outside the sticker methods pass an item or ticket id, the
    /// sticker methods a student's id.
    /// </summary>
    private static string ItemFolder(int type, int id) => $"{Root}/Images/Items/{type:D5}/{id:D5}";

    // Shops

    public static string ShopHeadlineImage(int limitedType) => $"{ShopFrame(limitedType)}/headline.png";

    public static string ShopBottomImage(int limitedType) => $"{ShopFrame(limitedType)}/bottom.png";

    public static string ShopTagImage(int limitedType) => $"{ShopFrame(limitedType)}/tag.png";

    public static string ShopThumbnail(int imageId) => $"{Root}/Images/ProductImages/Shop/{imageId:D5}/thumbnail.png";

    public static string ShopDetailThumbnail(int imageId) =>
        $"{Root}/Images/ProductImages/Shop/{imageId:D5}/detail_thumbnail.png";

    public static string StickerSetThumbnail(int id) => $"{Root}/Images/ProductImages/Stickers/{id:D5}/thumbnail.png";

    public static string CharacterStickerSetThumbnail(int charid) =>
        $"{Root}/Images/ProductImages/CharacterStickers/{charid:D5}/thumbnail.png";

    /// <summary>
    /// The headline, bottom and tag of one limitedType lie together here, so a new type needs all
    /// three files in its folder.
    /// </summary>
    private static string ShopFrame(int limitedType) => $"{Root}/Images/NotesShop/FrameImages/{limitedType:D5}";

    // Gachas and introductions

    public static string GachaBackGround(int gachaId) => $"{Gacha(gachaId)}/gacha.png";

    public static string GachaBackGroundPrefab(int gachaId) => $"{Gacha(gachaId)}/gacha.prefab";

    public static string GachaCardBand(int gachaId, int cardId) => $"{Gacha(gachaId)}/Band/{cardId:D5}/gacha_band.png";

    /// <summary>
    /// Only 2 selects the evening prefab; every other id, 0 included, gets the normal one. The path
    /// is fixed under the app's scenes and doesn't start from Root.
    /// </summary>
    public static string GachaMotionBackGround(int gachaMotionBgId) =>
        $"Assets/App/Scenes/GachaMotion/AssetBundles/{(gachaMotionBgId == 2 ? "Evening" : "Normal")}.prefab";

    public static string GachaIntroductionMovie(int gachaId) => IntroductionMovie("Card", gachaId);

    public static string GachaIntroductionBackground(int gachaId) => Introduction("Card", gachaId, "background");

    public static string GachaIntroductionTitle(int gachaId) => Introduction("Card", gachaId, "title");

    public static string EventIntroductionMovie(int eventId) => IntroductionMovie("Event", eventId);

    public static string EventIntroductionBackground(int eventId) => Introduction("Event", eventId, "background");

    public static string EventIntroductionTitle(int eventId) => Introduction("Event", eventId, "title");

    public static string EventIntroductionSubTitle(int eventId) => Introduction("Event", eventId, "subtitle");

    public static string OtherIntroductionMovie(int movieId) => IntroductionMovie("Other", movieId);

    public static string OtherIntroductionBackground(int movieId) => Introduction("Other", movieId, "background");

    public static string OtherIntroductionTitle(int movieId) => Introduction("Other", movieId, "title");

    /// <summary>
    /// Base of a gacha's background, prefab and card bands. Its banners lie elsewhere, under
    /// BannerFolder.
    /// </summary>
    private static string Gacha(int id) => $"{Root}/Images/Gachas/{id:D5}";

    /// <summary>
    /// Movies lie below Movies/Introduction, but the pictures that go with them below Introduction,
    /// so moving one tree doesn't move the other. The kind is a folder name, here Card, Event or
    /// Other.
    /// </summary>
    private static string IntroductionMovie(string kind, int id) =>
        $"{Root}/Movies/Introduction/{kind}/{id:D5}/introduction_movie.mp4";

    /// <summary>
    /// The part ends the file name: Introduction("Event", 12, "title") ends in
    /// Introduction/Event/00012/introduction_title.png.
    /// </summary>
    private static string Introduction(string kind, int id, string part) =>
        $"{Root}/Introduction/{kind}/{id:D5}/introduction_{part}.png";

    // Where players live

    public static string AreaLand(int region, int season) => $"{Root}/Images/Area/Land/{region:D5}/{season:D5}.png";

    public static string AreaSeason(int season) => $"{Root}/Images/Area/Mark/{season:D5}.png";

    public static string AreaWindow(int season) => $"{Root}/Images/Area/Window/{season:D5}.png";

    // Banners and campaigns

    public static string Banner(IconType bannerType, int bannerId, bool isInfoSize) =>
        $"{BannerFolder(bannerType, bannerId)}/{(isInfoSize ? "information_banner" : "banner")}.png";

    /// <summary>All step-up missions share the pictures of the first, unless a card has one of its own.</summary>
    public static string BannerButton(IconType bannerType, int bannerId, int cardId) => cardId == 0
        ? $"{BannerFolder(bannerType, SharedId(bannerType, bannerId))}/banner_button.png"
        : $"{BannerFolder(bannerType, bannerId)}/banner_button_{cardId:D5}.png";

    /// <summary>
    /// A card has its own icon only for gachas: gacha 12 with card 345 gives
    /// Gachas/00012/banner_icon_00345.png, while card 0 gives plain banner_icon.png. For other
    /// types the card id is ignored. Step-up missions always take their icon from the shared
    /// folder, unlike BannerButton, which goes to the mission's own folder when a card is given.
    /// </summary>
    public static string BannerIcon(IconType bannerIconType, int bannerId, int cardId)
    {
        var file = cardId != 0 && bannerIconType is IconType.Gachas ? $"banner_icon_{cardId:D5}" : "banner_icon";
        return $"{BannerFolder(bannerIconType, SharedId(bannerIconType, bannerId))}/{file}.png";
    }

    public static string BannerEventTopIcon(int gachaId) => $"{BannerFolder(IconType.Gachas, gachaId)}/banner_cp_icon.png";

    public static string CampaignPopupIcon(int campaignId) =>
        $"{Root}/Images/Banners/Campaigns/{campaignId:D5}/banner_icon.png";

    /// <summary>
    /// The grey form is a separate file beside the coloured one, so an icon that can be greyed out
    /// needs both.
    /// </summary>
    public static string CampaignIcon(int bannerId, bool isGrayOut) =>
        $"{Root}/Images/Campaigns/Icons/{bannerId:D5}/{(isGrayOut ? "icon_gray_out" : "icon")}.png";

    /// <summary>
    /// The cast to int is needed for the padding, since an enum doesn't accept the format D5. The
    /// folder therefore carries the type's number, where BannerFolder uses the type's name.
    /// </summary>
    public static string ExternalCampaignMypageIcon(ExternalCampaignType campaignType, int id) =>
        $"{Root}/Images/ExternalCampaigns/MypageIcon/{(int)campaignType:D5}/{id:D5}/Prefabs/Icon.prefab";

    public static string AdvanceTicketBg(int id) =>
        $"{Root}/Images/ExternalCampaigns/AdvanceTicketBg/{id:D5}/Textures/bg.png";

    /// <summary>
    /// Maps every step-up mission to id 1, so mission 7 uses the folder StepupMission/00001; other
    /// types keep their id. BannerButton and BannerIcon go through this, but Banner doesn't, so
    /// each mission still has its own banner.
    /// </summary>
    private static int SharedId(IconType type, int id) => type is IconType.StepupMission ? 1 : id;

    /// <summary>
    /// The type is written by its enum name, so renaming a member of IconType changes the path and
    /// loses the files.
    /// </summary>
    private static string BannerFolder(IconType type, int id) => $"{Root}/Images/Banners/{type}/{id:D5}";

    // The player's board

    public static string MyBoardSticker(int id) => $"{Root}/Images/Stickers/{id:D5}/sticker.png";

    /// <summary>
    /// This is the picture for the board; the one for item lists comes from CharaStickerThumbnail
    /// and lies in another tree under the same two numbers.
    /// </summary>
    public static string MyBoardCharcterSticker(int charId, int type) =>
        $"{Root}/Images/CharacterStickers/Characters/{charId:D5}/{type:D5}/sticker.png";

    public static string MyBoardCostumeSticker(int charId, int costumeId) =>
        $"{Root}/Images/SdCostumeStickers/Characters/{charId:D5}/{costumeId:D5}/sticker.png";

    public static string MyBoardInterior(int id) => $"{Root}/Images/Interiors/{id:D5}/interior.png";

    public static string MyBoardBack(int id) => $"{Root}/Images/MyBoards/{id:D5}/board.png";

    public static string MyBoardFrame(int id) => $"{Root}/Images/MyBoardFrames/{id:D5}/board_frame.png";

    // Titles

    public static string Achieve(int id) => $"{Root}/Images/Achieves/Defaults/{id:D5}/achieve.png";

    public static string AchieveSticker(int id) => $"{Root}/Images/Achieves/Defaults/{id:D5}/sticker.png";

    /// <summary>
    /// The card names the outer folder and the title's number the inner one. UserAchievement passes
    /// its optionId as the card and its itemId as the type, so its arguments change places on the
    /// way here; the same holds for CharacterAchieve.
    /// </summary>
    public static string CardAchieve(int cardId, int type) => $"{Root}/Images/Achieves/Cards/{cardId:D5}/{type:D5}/achieve.png";

    public static string CardAchieveSticker(int cardId, int type) =>
        $"{Root}/Images/Achieves/Cards/{cardId:D5}/{type:D5}/sticker.png";

    public static string CharacterAchieve(int charId, int type) =>
        $"{Root}/Images/Achieves/Characters/{charId:D5}/{type:D5}/achieve.png";

    public static string CharacterAchieveSticker(int charId, int type) =>
        $"{Root}/Images/Achieves/Characters/{charId:D5}/{type:D5}/sticker.png";

    /// <param name="optionId">The character or card that the title belongs to.</param>
    public static string UserAchievement(int itemType, int itemId, int optionId) => (ItemType)itemType switch
    {
        ItemType.DefaultAchieve => Achieve(itemId),
        ItemType.CharaAchieve => CharacterAchieve(optionId, itemId),
        ItemType.CardAchieve => CardAchieve(optionId, itemId),
        _ => "",
    };

    // Events and login bonuses

    public static string EventTopBackground() => "Assets/App/Scenes/RaidEvent/AssetBundles/Backgorund.prefab";

    public static string EventTopStill(int id) => $"{Event(id)}/Prefabs/still.prefab";

    /// <summary>The place in it, without anybody.</summary>
    public static string EventTopPlace(int id) => $"{Event(id)}/Textures/still_place.png";

    public static string EventThumbnail(int id) => $"{Event(id)}/Textures/story_thumbnail.png";

    public static string EventTopClubButton(int id) => $"{Event(id)}/Textures/event_club_button_icon.png";

    public static string EventLogo(int eventId) => $"{Event(eventId)}/Textures/logo.png";

    /// <summary>The three who stand for an event, as they look at its main concert.</summary>
    public static string EventConcertStars(int id) => $"{Event(id)}/Textures/concert_stars.png";

    public static string EventConcertApearanceIcon(int id) => $"{Event(id)}/Prefabs/concert_appearance.prefab";

    public static string EventGiftDirection(int id) => $"{Event(id)}/AssetBundles/EventGiftDirection.prefab";

    /// <summary>
    /// The event row says whose icon is shown. Its motivationIconId is handed on as a character id,
    /// so the picture comes from that character's folder and not from the event's. The level is
    /// padded to two digits, so level 3 ends in icon_motivation_03.png.
    /// </summary>
    public static string EventMotivationIcon(int eventId, int level) =>
        MotivationIcon(MasterUtil.Get<MstEvents>(eventId).motivationIconId, level);

    /// <summary>How eager a character is for an event.</summary>
    public static string MotivationIcon(int characterId, int level) =>
        $"{Character(characterId)}/MotivationIcon/icon_motivation_{level:D2}.png";

    /// <summary>The layout of a login bonus that has a show of its own.</summary>
    public static string LoginBonus(string name) => $"Assets/App/Scenes/LoginBonus/AssetBundles/{name}.prefab";

    /// <summary>
    /// Passes LoginBonus a name that contains folders: bonus 12 ends in
    /// AssetBundles/Special/00012/SpecialLoginBonus.prefab.
    /// </summary>
    public static string SpecialLoginBonus(int loginBonusId) =>
        LoginBonus($"Special/{loginBonusId:D5}/SpecialLoginBonus");

    /// <summary>
    /// Base of an event's own pictures and prefabs. The id is used as given, so a revival doesn't
    /// switch to the revived event here; a caller who wants that has to pass the other id.
    /// </summary>
    private static string Event(int id) => $"{Root}/Images/Event/{id:D5}";
}

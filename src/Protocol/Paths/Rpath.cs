/*
 * Formats the ids of characters and cards into paths under Root. Character and CardFolder give the
 * folders, and the public methods add the rest. Cards have two sets of pictures, before and after
 * over-limit; callers choose one by a flag, by an over-limit number, or by handing over a
 * CardDetail, whose setting ChosenLimit reads. Ids are padded to five digits and longer ones are
 * not cut. Nothing is loaded or checked here, so a wrong id still yields a path.
 */
using Clubroom.Protocol.Api;
using static Define.Card;

namespace Clubroom.Protocol.Paths;

/// <summary>
/// Builds the path of every asset. The asset catalog lists assets under exactly these texts, misspellings included, and
/// the content pack keeps its files at the same places.
/// </summary>
public static partial class Rpath
{
    /// <summary>The folder of all delivered assets, whatever language the player reads.</summary>
    public const string LANG = "ja";

    /// <summary>
    /// Can be a constant because LANG is one. Paths that spell out "ja" themselves, as in
    /// CharacterBirthdayAtlas and TwitterButtonSe, do not follow a change of LANG.
    /// </summary>
    private const string Root = $"Assets/GameResources/{LANG}";

    // Characters

    public static string StandChara(int characterId, int costumeId) =>
        $"{Character(characterId)}/Stand/{costumeId:D5}/Prefabs/Stand.prefab";

    public static string CostumeStandChara(int characterId, int costumeId) =>
        $"{Character(characterId)}/CostumeStand/{costumeId:D5}/Textures/costume_stand.png";

    public static string CostumeBustUpChara(int characterId, int costumeId) =>
        $"{Character(characterId)}/CostumeBustUp/{costumeId:D5}/Textures/costume_bustup_thum.png";

    public static string CharaCostumeStandThumbnail(int charaId, int costumeId) =>
        $"{Character(charaId)}/CostumeStand/Textures/costume_stand.png";

    /// <summary>
    /// The folder is CostumeBustup here but CostumeBustUp in CostumeBustUpChara. Keep both
    /// spellings, as a lookup by exact text tells them apart.
    /// </summary>
    public static string CharaCostumeBustupThumbnail(int charaId, int costumeId) =>
        $"{Character(charaId)}/CostumeBustup/Textures/costume_bustup_thum.png";

    public static string StandCharaSilhouette(int characterId) => $"{Character(characterId)}/Silhouette/stand.png";

    public static string StandCharaSilhouetteGlow(int characterId) => $"{Character(characterId)}/Silhouette/glow.png";

    public static string HeadIcon(int charaId) => $"{Character(charaId)}/HeadIcon/Textures/normal.png";

    public static string CharaHeadIcon(int charaId) => HeadIcon(charaId);

    public static string CharaHeadIconSmall(int charaId) => $"{Character(charaId)}/HeadIcon/Textures/normal_s.png";

    public static string CharaHeadIconLerge(int charaId) => $"{Character(charaId)}/HeadIcon/Textures/normal_l.png";

    /// <summary>
    /// The alignment is padded to two digits: 3 ends in normal_stage_alignment_03.png.
    /// </summary>
    public static string CharaAlignmentHeadIcon(int charaId, int alignment) =>
        $"{Character(charaId)}/HeadIcon/Textures/normal_stage_alignment_{alignment:D2}.png";

    public static string CharaThumbnail(int charaId) => $"{Character(charaId)}/Thum/Textures/square.png";

    public static string CharaBustupThumbnail(int charaId) => $"{Character(charaId)}/Bustup/Textures/bustup_thum.png";

    public static string CharaSdImage(int characterId, int costumeId) =>
        $"{Character(characterId)}/SDImage/{costumeId:D5}/Textures/sd_image.png";

    public static string CardSign(int charaId) => $"{Character(charaId)}/Sign/name_sign.png";

    public static string CardSignLarge(int charaId) => $"{Character(charaId)}/Sign/name_sign_l.png";

    /// <summary>
    /// The file goes by the letters of the rarity, not its number: character 12 with rarity 3 ends
    /// in Characters/00012/Sign/name_sr.png. A rarity outside 1 to 4 throws, so a new one needs its
    /// letters here.
    /// </summary>
    public static string CardName(int charaId, int rarity) => $"{Character(charaId)}/Sign/name_{rarity switch
    {
        1 => "n",
        2 => "r",
        3 => "sr",
        4 => "ssr",
        _ => throw new ArgumentOutOfRangeException(nameof(rarity), rarity, null),
    }}.png";

    /// <summary>
    /// Returns what PathBase.ResourcesAsset makes of the path, as Tips does, and not the plain
    /// text.
    /// </summary>
    public static string ProfileImage(int charaId) =>
        PathBase.ResourcesAsset($"{Character(charaId)}/Profile/profile_image.png");

    public static string CharacterIntro(int charaId) => $"{Character(charaId)}/CharaIntro/Prefabs/CharaIntroRoot.prefab";

    public static string UserBirthdayMessage(int charaId) => $"{Character(charaId)}/user_birthday_message.png";

    /// <summary>
    /// The year is padded to five digits like an id, so 2024 becomes the folder 02024.
    /// </summary>
    public static string CharacterBirthdayPrefab(int charaId, int year) =>
        $"{Character(charaId)}/Birthday/{year:D5}/CharacterBirthdayLogo.prefab";

    public static string CharacterBirthdayLimitLabelPrefab(int charaId, int year) =>
        $"{Character(charaId)}/Birthday/{year:D5}/BirthDayBelt.prefab";

    /// <summary>
    /// Atlases lie together outside Root, and each name is the path of its source folder with
    /// underscores for slashes. Character 7 in 2024 gives
    /// Assets_GameResources_ja_Characters_00007_Birthday_02024_SpriteAtlas, which matches the
    /// folder of CharacterBirthdayPrefab; the two must change together.
    /// </summary>
    public static string CharacterBirthdayAtlas(int charaId, int year) =>
        "Assets/GameResources/BuildSpriteAtlas/"
        + $"Assets_GameResources_ja_Characters_{charaId:D5}_Birthday_{year:D5}_SpriteAtlas.spriteatlas";

    /// <summary>
    /// Goes by the id of a gacha instead of a character and year, so it lies under Introduction and
    /// not in a character's folder.
    /// </summary>
    public static string CharacterBirthdayPrefab2nd(int gachaId) =>
        $"{Root}/Introduction/Card/{gachaId:D5}/CharacterBirthdayLogo.prefab";

    public static string InstrumentIcon(int instrumentId) =>
        $"{Root}/Images/Instrument/{instrumentId:D5}/Textures/instrument_icon.png";

    public static string InstrumentIconFrame(int instrumentId) =>
        $"{Root}/Images/Instrument/{instrumentId:D5}/Textures/instrument_icon_frame_large.png";

    public static string RecordIcon(int iconId) => $"{Root}/Images/RecordIcons/{iconId:D5}/icon.png";

    private static string Character(int id) => $"{Root}/Characters/{id:D5}";

    // Cards

    public static string CardImage(int cardId, int overLimitNum) => $"{CardFolder(cardId, overLimitNum != 0)}/Textures/card.png";

    /// <summary>
    /// Only zero or not zero counts: overLimitNum 0 gives the BeforeOverLimit folder, while 1 and 4
    /// give the same AfterOverLimit one.
    /// </summary>
    public static string OverCardImage(int cardId, int overLimitNum) =>
        $"{CardFolder(cardId, overLimitNum != 0)}/Textures/card_over.png";

    public static string CardThumbnail(int cardId, int overLimitNum) =>
        $"{CardFolder(cardId, overLimitNum != 0)}/Textures/thum.png";

    /// <summary>The picture that the player has chosen for a card.</summary>
    public static string CardThumbnail(CardDetail card) => CardThumbnail(card.MstCardId, ChosenLimit(card));

    /// <summary>The same, of the whole card.</summary>
    public static string WholeCardThumbnail(CardDetail card) => $"{CardFolder(card.MstCardId, ChosenLimit(card) != 0)}/Textures/whole.png";

    /// <summary>Its student, who steps out of the frame.</summary>
    public static string SteppingStudent(CardDetail card) => $"{CardFolder(card.MstCardId, ChosenLimit(card) != 0)}/Textures/stepping.png";

    /// <summary>What is behind a student who steps out.</summary>
    public static string CardGround(int rarity, int element) => $"{Root}/Cards/Grounds/{rarity:D5}/{element:D5}.png";

    /// <summary>
    /// Callers only ask whether the result is 0, so 0 and 1 are enough to force a picture. A card
    /// with OverLimit 0 whose setting is AfterOverLimit gives 1 and shows the later picture. With
    /// any other setting the card's real over-limit decides.
    /// </summary>
    private static int ChosenLimit(CardDetail card) => (SettingType)card.SettingIllustType switch
    {
        SettingType.BeforeOverLimit => 0,
        SettingType.AfterOverLimit => 1,
        _ => card.OverLimit,
    };

    /// <summary>The card over the whole screen.</summary>
    public static string Card(int cardId, bool isOverLimit) => $"{CardFolder(cardId, isOverLimit)}/Prefabs/card.prefab";

    public static string CardResultCutin(int cardId, bool isOverLimit) =>
        $"{CardFolder(cardId, isOverLimit)}/Prefabs/ResultCutin.prefab";

    /// <summary>
    /// Takes no flag, since shader cards are looked up in the AfterOverLimit folder only.
    /// </summary>
    public static string ShaderCardImage(int cardId) => $"{CardFolder(cardId, true)}/Prefabs/ShaderCard.prefab";

    public static string ShaderCardOverImage(int cardId) => $"{CardFolder(cardId, true)}/Prefabs/ShaderCardOver.prefab";

    /// <summary>
    /// Card 123 before over-limit gives Cards/00123/BeforeOverLimit under Root.
    /// </summary>
    private static string CardFolder(int id, bool isOverLimit) => $"{Root}/Cards/{id:D5}/{OverLimitFolder(isOverLimit)}";

    /// <summary>
    /// These names are folders on both the card and the still side, as CardStill uses them too.
    /// </summary>
    private static string OverLimitFolder(bool isOverLimit) => isOverLimit ? "AfterOverLimit" : "BeforeOverLimit";
}

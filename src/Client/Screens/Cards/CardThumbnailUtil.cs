/*
 * Translates a card into the view model of its frame: picture, name, rarity, attribute and event
 * mark. SetData looks up the master row and hands it to the private setters, many of which build
 * property names as strings and write them through the view model's indexer. GetAssetPaths lists
 * the art to load beforehand and has to choose by the same rules as SetPicture, with HasFoil
 * shared between them. StepOut is a variation laid over a frame that SetData has filled.
 */
using static Define.Card;
using static Define.Rarity;

namespace Clubroom.Client.Screens.Cards;

/// <summary>What a card's frame shows.</summary>
public static class CardThumbnailUtil
{
    /// <param name="isIllustSetting">Show the picture that the player has chosen for the card.</param>
    /// <param name="showSpEffect">Mark what a running event adds.</param>
    public static void SetData(CardViewModelBase viewModel, CardDetail card, bool isIllustSetting, bool showSpEffect) =>
        SetData(viewModel, card, isIllustSetting && (SettingType)card.SettingIllustType == SettingType.BeforeOverLimit ? 0 : card.OverLimit, showSpEffect);

    /// <param name="overLimit">The over-limit count whose art is meant.</param>
    public static void SetData(CardViewModelBase viewModel, CardDetail card, int overLimit, bool showSpEffect)
    {
        // An id without a master row throws in FindCard, before the view model is touched.
        var mstCard = FindCard(card.MstCardId);
        SetPicture(viewModel, mstCard, overLimit);
        // The picture follows the overLimit parameter, but rarity and attribute follow the card's
        // real count. A card at 3 shown with art 0 keeps its three lit steps and its over-limit
        // frame.
        SetRarity(viewModel, mstCard, card.OverLimit);
        SetAttribute(viewModel, (AttributeType)mstCard.element, card.OverLimit >= 1);
        SetEffect(viewModel, showSpEffect ? (SpecialEffectType)card.SpecialEffectType : SpecialEffectType.None);
    }

    /// <summary>Lets the student step out of the frame. The layout gives what reaches over it more room than the card.</summary>
    public static void StepOut(CardViewModelBase viewModel, CardDetail card)
    {
        // Call this after SetData, which sets the same picture properties again and would undo it.
        // Name, rarity and attribute stay as they were.
        var mstCard = FindCard(card.MstCardId);
        (viewModel.ShaderCard, viewModel.ShaderOverCardImage) = (null, null);
        // The foil layers have to go, since a card at its last step would otherwise still show
        // them along with the ordinary images switched on below.
        viewModel.ShaderCard_State = viewModel.ShaderOverCardImage_State = ViewState.Invisible;
        (viewModel.DefaultCardImage, viewModel.OverCardImage) = (Rpath.CardGround(mstCard.rarity, mstCard.element), Rpath.SteppingStudent(card));
        viewModel.DefaultCardImage_State = viewModel.OverCardImage_State = ViewState.Normal;
    }

    /// <summary>The paths of a card's art, to load before it is shown.</summary>
    /// <param name="overLimit">The over-limit count whose art is meant.</param>
    public static List<string> GetAssetPaths(int mstCardId, int overLimit)
    {
        var card = FindCard(mstCardId);
        // Cards below SSR have no layer over the frame and no signature, so one picture is enough.
        if ((RarityType)card.rarity != RarityType.SSR)
            return [Rpath.CardImage(card.id, overLimit)];

        var sign = Rpath.CardSign(card.mstCharacterId);
        // Foil art replaces both the picture and the layer over it, and its paths don't depend on
        // the count.
        return HasFoil(card, overLimit)
            ? [Rpath.ShaderCardImage(card.id), Rpath.ShaderCardOverImage(card.id), sign]
            : [Rpath.CardImage(card.id, overLimit), Rpath.OverCardImage(card.id, overLimit), sign];
    }

    /// <summary>The paths of a card's art and name plate with the types that they are loaded as.</summary>
    public static Dictionary<string, Type> GetAssetPathDictionary(int mstCardId, int overLimit)
    {
        var card = FindCard(mstCardId);
        // ToDictionary throws on a repeated key, so a path added to GetAssetPaths must differ from
        // the others and from the name plate.
        return GetAssetPaths(mstCardId, overLimit)
            .Append(Rpath.CardName(card.mstCharacterId, card.rarity))
            .ToDictionary(path => path, AssetManager.GetTypeByExtension);
    }

    private static MstCards FindCard(int id) =>
        MasterUtil.Find<MstCards>(id) ?? throw new KeyNotFoundException("カードマスタが存在しません");

    /// <summary>An SSR card that has gone as far beyond its limit as it can.</summary>
    private static bool HasFoil(MstCards card, int overLimit) => card.maxOverLimit > 0 && overLimit == card.maxOverLimit;

    private static void SetPicture(CardViewModelBase viewModel, MstCards card, int overLimit)
    {
        var isSsr = (RarityType)card.rarity == RarityType.SSR;
        // With a maxOverLimit of 4, an SSR card has foil at 4 and the ordinary layers at 3. With a
        // maximum of 0 it has none, although 0 equals 0.
        var hasFoil = isSsr && HasFoil(card, overLimit);
        viewModel.ShaderCard_State = viewModel.ShaderOverCardImage_State = ViewStateUtil.IsVisible(hasFoil);
        viewModel.DefaultCardImage_State = ViewStateUtil.IsVisible(!hasFoil);
        viewModel.OverCardImage_State = ViewStateUtil.IsVisible(isSsr && !hasFoil);
        // Just the paths that will be seen are written. A reused view model may keep old paths in
        // the others, which the states above hide.
        if (hasFoil)
            (viewModel.ShaderCard, viewModel.ShaderOverCardImage) = (Rpath.ShaderCardImage(card.id), Rpath.ShaderCardOverImage(card.id));
        else
            viewModel.DefaultCardImage = Rpath.CardImage(card.id, overLimit);
        if (isSsr && !hasFoil)
            viewModel.OverCardImage = Rpath.OverCardImage(card.id, overLimit);

        viewModel.NameImage = Rpath.CardName(card.mstCharacterId, card.rarity);
        viewModel.NameSignImage_State = ViewStateUtil.IsVisible(isSsr);
        if (isSsr)
            viewModel.NameSignImage = Rpath.CardSign(card.mstCharacterId);
    }

    private static void SetRarity(CardViewModelBase viewModel, MstCards card, int overLimit)
    {
        // GetValues returns the values in ascending order, and the range leaves out the lowest.
        // Every other rarity is visited, not just the card's, so that parts left on by an earlier
        // card are switched off.
        foreach (var rarity in Enum.GetValues<RarityType>()[1..])
        {
            var isShown = card.rarity == (int)rarity;
            Show($"RarityIcon{rarity}", isShown);
            Show($"DefaultFrame{rarity}", isShown);
            // N has an icon and a frame but none of the parts below; going on would ask the
            // indexer for names made for the higher rarities.
            if (rarity == RarityType.N)
                continue;
            Show($"RarityBand{rarity}", isShown);
            Show($"GlitterContent{rarity}", isShown);
            Show($"GlitterContent{rarity}OverlimitGlitterImage", isShown && overLimit >= 1);
            Show($"RarityBand{rarity}OverLimitBand", isShown && overLimit >= 1);
            Show($"OverLimitIconContent{rarity}", isShown && overLimit >= 1);
            for (var step = 1; step <= OVER_LIMIT_MAX_COUNT; step++)
            {
                // With maxOverLimit 4 and overLimit 2, steps 1 and 2 are enabled, 3 and 4 are
                // disabled with their Disable part shown, and any step above 4 is invisible. With
                // overLimit 0 no step is shown.
                var (isThere, isReached) = (isShown && overLimit >= 1 && step <= card.maxOverLimit, step <= overLimit);
                // The step is padded to two digits, so step 1 ends in "OverLimitIcon01". These
                // names must match the view model's properties; the compiler can't check them.
                var icon = $"OverLimitIconContent{rarity}OverLimitIcon{step:00}";
                viewModel[$"{icon}Default_State"] = !isThere ? ViewState.Invisible : ViewStateUtil.IsEnable(isReached);
                Show($"{icon}Disable", isThere && !isReached);
            }
        }

        void Show(string part, bool isShown) => viewModel[$"{part}_State"] = ViewStateUtil.IsVisible(isShown);
    }

    private static void SetAttribute(CardViewModelBase viewModel, AttributeType attribute, bool isOverLimit)
    {
        // Both flames of the other attributes are switched off too. A Melody card at count 0 shows
        // just MeFrameDefaultAlignmentFlame, and from 1 on just the Overlimit one.
        foreach (var (part, its) in new[] { ("Rh", AttributeType.Rhythm), ("Me", AttributeType.Melody), ("Ha", AttributeType.Harmony) })
        {
            viewModel[$"{part}FrameDefaultAlignmentFlame_State"] = ViewStateUtil.IsVisible(attribute == its && !isOverLimit);
            viewModel[$"{part}FrameOverlimitAlignmentFlame_State"] = ViewStateUtil.IsVisible(attribute == its && isOverLimit);
        }
    }

    private static void SetEffect(CardViewModelBase viewModel, SpecialEffectType effect)
    {
        // None matches none of the three, which is how SetData clears the marks when showSpEffect
        // is false. Weak lights the Low mark.
        viewModel.High_State = ViewStateUtil.IsVisible(effect == SpecialEffectType.High);
        viewModel.Low_State = ViewStateUtil.IsVisible(effect == SpecialEffectType.Weak);
        viewModel.Distribute_State = ViewStateUtil.IsVisible(effect == SpecialEffectType.Distribute);
    }
}

/*
 * Presents a card at its highest level, with art and figure that can be switched between the looks
 * before and after its steps beyond the limit. Show draws the side through ShowSide and writes the
 * numbers once through ShowNumbers; the view change button flips _ShowType and draws only the side
 * again. The icon row for steps taken is a view model of its own, which the popups for going
 * beyond the limit use as well.
 */
using System.Globalization;
using static Define.Card;

namespace Clubroom.Client.Screens.Cards;

/// <summary>How many of a card's four steps beyond its limit are taken.</summary>
public sealed class OverLimitIconViewModel : ViewModelBase
{
    public ViewState OnOverLimitIcon01, OnOverLimitIcon02, OnOverLimitIcon03, OnOverLimitIcon04;

    /// <summary>
    /// Fills the icons from the first on: 2 shows the first two, 0 shows none, and a value above 4
    /// shows all four.
    /// </summary>
    public int OverLimitNum
    {
        set => (OnOverLimitIcon01, OnOverLimitIcon02, OnOverLimitIcon03, OnOverLimitIcon04) =
            (ViewStateUtil.IsVisible(value >= 1), ViewStateUtil.IsVisible(value >= 2), ViewStateUtil.IsVisible(value >= 3), ViewStateUtil.IsVisible(value >= 4));
    }
}

/// <summary>A card as good as it can get: its art, its student in small, its parameters and its skill.</summary>
public class SSRCardIntroductionPanelViewModel : ViewModelBase
{
    public CardViewModelBase Card = new();
    public ViewState CardAlignmentIcon01_State, CardAlignmentIcon02_State, CardAlignmentIcon03_State;
    public string CardNameLabel = "";
    public SpineViewModel SpineCharacter = new();
    public TapAction? SDTap;
    public string CurrentCardLevelNum = "", MaxCardLevelNum = "";
    public OverLimitIconViewModel OverLimitIcon = new();
    public string RhythmNum = "", MelodyNum = "", HarmonyNum = "";
    public ViewState SkillRhythmIcon_State, SkillMelodyIcon_State, SkillHarmonyIcon_State;
    public string SkillNameLabel = "";
    public string CurrentSkillLevelNum = "", MaxSkillLevelNum = "";
    public ViewState SpineMask_State = ViewState.Invisible;
    public string SkillEffectLabel = "";
    public TapAction? ViewChangeButton;

    /// <summary>
    /// Kept with _effect between taps, because each change of side builds a new frame that needs
    /// both.
    /// </summary>
    private SettingType _ShowType;
    private SpecialEffectType _effect;

    /// <summary>The numbers are those after the last step beyond the limit; art and figure begin before the first one.</summary>
    /// <param name="effect">What the card's frame marks as its gain in an event.</param>
    public void Show(int mstCardId, SpecialEffectType effect = SpecialEffectType.None)
    {
        var card = MasterUtil.Find<MstCards>(mstCardId)
            ?? throw new KeyNotFoundException($"MstCards not Found --> id: {mstCardId}");
        (_ShowType, _effect) = (SettingType.BeforeOverLimit, effect);
        ShowSide(card, isFirst: true);
        ShowNumbers(card, Util.Card.CreateCardDetailLvMaxParameter(mstCardId, SettingType.AfterOverLimit));
        SDTap = () => { };
        ViewChangeButton = () =>
        {
            // Flipped before the drawing, because ShowSide reads the side from the field.
            _ShowType = _ShowType == SettingType.BeforeOverLimit ? SettingType.AfterOverLimit : SettingType.BeforeOverLimit;
            ShowSide(card, isFirst: false);
        };
    }

    /// <summary>
    /// The invariant culture keeps the comma as separator whatever the device's language: 12345
    /// becomes 12,345.
    /// </summary>
    private static string Write(int number) => number.ToString("N0", CultureInfo.InvariantCulture);

    private void ShowNumbers(MstCards card, CardDetail best)
    {
        var (element, skill) = ((AttributeType)card.element, Util.CardSkill.GetSkillData(card.id));
        // Checked before any label is written, so an unknown element doesn't leave old and new
        // numbers mixed.
        if (element is not (AttributeType.Rhythm or AttributeType.Melody or AttributeType.Harmony))
            throw new InvalidOperationException($"未定義のタイプです ---> {card.element}");
        (CardAlignmentIcon01_State, CardAlignmentIcon02_State, CardAlignmentIcon03_State) = AttributeIcons.Of(element);
        (SkillRhythmIcon_State, SkillMelodyIcon_State, SkillHarmonyIcon_State) = AttributeIcons.Of((AttributeType)skill.Element);
        CardNameLabel = card.name ?? "";
        // best is already at its highest level, so the current and the highest number are the
        // same; the skill level below is treated likewise.
        CurrentCardLevelNum = MaxCardLevelNum = Write(best.MaxCardLevel);
        OverLimitIcon.OverLimitNum = best.OverLimit;
        (RhythmNum, MelodyNum, HarmonyNum) = (Write(best.RhythmParam), Write(best.MelodyParam), Write(best.HarmonyParam));
        SkillNameLabel = card.skillName ?? "";
        CurrentSkillLevelNum = MaxSkillLevelNum = Write(best.SkillLevel);
        SkillEffectLabel = skill.Description ?? "";
    }

    /// <summary>The figure is glad each time that it changes its clothes.</summary>
    private void ShowSide(MstCards card, bool isFirst)
    {
        var isAfter = _ShowType == SettingType.AfterOverLimit;
        var detail = Util.Card.CreateCardDetailLvMaxParameter(card.id, _ShowType);
        detail.SpecialEffectType = (int)_effect;
        var frame = new CardViewModelBase();
        CardThumbnailUtil.SetData(frame, detail, isIllustSetting: true, showSpEffect: true);
        // Assigned only after SetData has filled it, so the view is given a finished frame and not
        // one that changes piece by piece.
        Card = frame;
        var instrument = Util.Character.GetDefaultSdInstrumentId(card.mstCharacterId);
        // Only the costume depends on the side. The motions belong to the character, so the same
        // animation paths serve both.
        SpineCharacter.AtlasPathList = [Rpath.SpineCostumeSet(card.mstCharacterId, isAfter ? card.afterSdCostumeId : card.beforeSdCostumeId, instrument)];
        SpineCharacter.AnimationPathList = [Rpath.SpineCharacterAnimation(card.mstCharacterId), Rpath.SpineCharacterCommonAnimation()];
        var animation = new SpineAnimModel();
        // The first display goes straight to waiting. The waiting motion loops, so it has to be
        // added last, after the glad one.
        if (!isFirst)
            animation.Add(SpineAnimationDefine.COMMON_HAPPY_L);
        SpineCharacter.AnimModel = animation.Add(SpineAnimationDefine.CHARA_WAIT_L, isLoop: true);
    }
}

/*
 * Splits one attribute value, which may stand for a pair or for all three, into three separate
 * flags, which Of then turns into view states. RhythmHarmony, for example, gives (true, false,
 * true), and a value that none of the patterns names gives false three times.
 */
using static Define.Card;

namespace Clubroom.Client.Screens.Cards;

/// <summary>Which of the three attributes' marks stand beside a card or a skill.</summary>
internal static class AttributeIcons
{
    public static (ViewState Rhythm, ViewState Melody, ViewState Harmony) Of(AttributeType attribute)
    {
        var (rhythm, melody, harmony) = Parts(attribute);
        return (ViewStateUtil.IsVisible(rhythm), ViewStateUtil.IsVisible(melody), ViewStateUtil.IsVisible(harmony));
    }

    public static (bool Rhythm, bool Melody, bool Harmony) Parts(AttributeType attribute) => (
        attribute is AttributeType.Rhythm or AttributeType.RhythmMelody or AttributeType.RhythmHarmony or AttributeType.All,
        attribute is AttributeType.Melody or AttributeType.RhythmMelody or AttributeType.MelodyHarmony or AttributeType.All,
        attribute is AttributeType.Harmony or AttributeType.RhythmHarmony or AttributeType.MelodyHarmony or AttributeType.All);
}

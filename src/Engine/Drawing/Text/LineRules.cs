using System.Buffers;
using System.Globalization;

namespace Clubroom.Engine.Drawing.Text;

/// <summary>Where lines may end: Japanese between any two characters but for certain marks, other text between words.</summary>
internal static class LineRules
{
    private static readonly SearchValues<char> NeverFirst = SearchValues.Create(
        "、。，．・：；？！゛゜ヽヾゝゞ々ー）］｝」』】〉》〕〗〙｣’”…‥〜～ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ,.!?:;)]}%％‰℃､｡･ｰ");

    private static readonly SearchValues<char> NeverLast = SearchValues.Create("（［｛「『【〈《〔〖〘｢‘“([{$＄¥￥#＃№");

    /// <summary>How a verb ends that another one follows in the same word.</summary>
    private static readonly SearchValues<char> VerbLinks = SearchValues.Create("えきぎけげしせちびべみめりれ");

    /// <summary>What belongs to a の before it, as in 先生のは and 夏のには.</summary>
    private static readonly SearchValues<char> FollowNo = SearchValues.Create("はがをにでも");

    public static bool MayBreakBetween(char before, char after)
    {
        if (char.IsWhiteSpace(after) || after is '\u00A0' or '\u2060' || before is '\u00A0' or '\u2060')
            return false;
        if (char.IsWhiteSpace(before) || before is '\u200B' or '-')
            return true;
        if (NeverFirst.Contains(after) || NeverLast.Contains(before) || (before == after && before is '―' or '—'))
            return false;
        return !(IsOfWord(before) && IsOfWord(after));
    }

    /// <summary>
    /// Whether a reader would pause here: after a mark, and where the hiragana that end a Japanese phrase give way to another
    /// script, or after を and the の of a noun. お and ご are left out, as they mostly begin a word, and so is the middle of 受け取る and its like.
    /// </summary>
    public static bool BeginsPhrase(char earlier, char before, char after) =>
        IsPause(before) || before is 'を' || NeverLast.Contains(after) || (before is 'の' && !IsHiragana(earlier) && !FollowNo.Contains(after))
        || (IsHiragana(before) && before is not ('お' or 'ご') && !IsHiragana(after) && !JoinsVerbs(earlier, before, after));

    /// <summary>Whether a reader takes a breath after this character.</summary>
    public static bool IsPause(char character) => char.IsWhiteSpace(character) || character is '・' || (!IsKana(character) && NeverFirst.Contains(character));

    private static bool JoinsVerbs(char earlier, char link, char after) => IsKanji(earlier) && VerbLinks.Contains(link) && IsKanji(after);

    private static bool IsKanji(char character) => character is >= '\u4E00' and <= '\u9FFF';

    private static bool IsHiragana(char character) => character is >= 'ぁ' and <= 'ゟ';

    private static bool IsKana(char character) => IsHiragana(character) || character is >= 'ァ' and <= 'ヿ';

    /// <summary>Whether the character belongs to a script that writes words, which stay whole.</summary>
    private static bool IsOfWord(char character) => character < '\u2E80' && !char.IsWhiteSpace(character)
        && CharUnicodeInfo.GetUnicodeCategory(character) is not (UnicodeCategory.OtherSymbol or UnicodeCategory.MathSymbol);
}

/*
 * Turns the master data of a unison skill into what three displays need: the panel with its
 * variant for formations, the short label, and the help of an event. Their constructors copy the
 * texts and walk through UnisonSkillMembers.Of, whose numbers from 1 to 5 are built into member
 * names for the string indexer. Renaming an icon or name member therefore breaks the lookup
 * without an error from the compiler. The SkillAttribute setters spread one attribute value over
 * the view states.
 */
using Clubroom.Client.Screens.Cards;
using static Define.Card;
using static RvAppBase.ViewState;

namespace Clubroom.Client.Screens.Formation;

/// <summary>A unison skill with the students who play it together.</summary>
public class UnisonSkillPanelViewModel : ViewModelBase
{
    // The panel's ground has the colours of up to two attributes; a third one has a mark.
    public ViewState FirstRhythmBackGround_State = Invisible, FirstMelodyBackGround_State = Invisible, FirstHarmonyBackGround_State = Invisible;
    /// <summary>
    /// Rhythm has no second ground, because it takes the first whenever the skill has it.
    /// </summary>
    public ViewState SecondMelodyBackGround_State = Invisible, SecondHarmonyBackGround_State = Invisible;
    public ViewState TripleAttribute_State = Invisible;
    public ViewState SkillRhythmIcon_State = Invisible, SkillMelodyIcon_State = Invisible, SkillHarmonyIcon_State = Invisible;
    public string SkillNameLabel = "", SkillDescriptionLabel = "";

    public Asset? HeadIcon01, HeadIcon02, HeadIcon03, HeadIcon04, HeadIcon05;
    public ViewState HeadIcon01_State = Invisible, HeadIcon02_State = Invisible, HeadIcon03_State = Invisible, HeadIcon04_State = Invisible, HeadIcon05_State = Invisible;

    // Those who can't play any more.
    public Asset? GrayHeadIcon01, GrayHeadIcon02, GrayHeadIcon03, GrayHeadIcon04, GrayHeadIcon05;
    /// <summary>
    /// Of the coloured and the grey icon of a place at most one becomes visible, since the
    /// constructor composes a single name for each student.
    /// </summary>
    public ViewState GrayHeadIcon01_State = Invisible, GrayHeadIcon02_State = Invisible, GrayHeadIcon03_State = Invisible, GrayHeadIcon04_State = Invisible, GrayHeadIcon05_State = Invisible;

    public ViewState EventTag_State = Invisible;

    public UnisonSkillPanelViewModel() { }

    /// <param name="playedMemberIds">Students who have played already and are shown in grey.</param>
    public UnisonSkillPanelViewModel(MstUnisonSkills skill, int[]? playedMemberIds)
    {
        // Runs the setter below, which sets the icons and all the grounds in one go.
        SkillAttribute = (AttributeType)skill.element;
        // An event id of 0 means that the skill belongs to no event.
        EventTag_State = ViewStateUtil.IsVisible(skill.eventId != 0);
        (SkillNameLabel, SkillDescriptionLabel) = (skill.name ?? "", skill.description ?? "");
        foreach (var (number, student) in UnisonSkillMembers.Of(skill))
        {
            // Without a list nobody counts as having played. A student in place 2 who is on the
            // list gives "GrayHeadIcon02", otherwise "HeadIcon02".
            var icon = $"{(playedMemberIds?.Contains(student) == true ? "Gray" : "")}HeadIcon{number:00}";
            this[icon] = Rpath.CharaHeadIcon(student);
            this[$"{icon}_State"] = Normal;
        }
    }

    /// <summary>
    /// Can only be set. Each assignment writes all the icon and ground states, so nothing of an
    /// earlier attribute remains. The grounds go by rank: rhythm before melody before harmony.
    /// </summary>
    public AttributeType SkillAttribute
    {
        set
        {
            (SkillRhythmIcon_State, SkillMelodyIcon_State, SkillHarmonyIcon_State) = AttributeIcons.Of(value);
            var (rhythm, melody, harmony) = AttributeIcons.Parts(value);
            // Rhythm leads whenever it is there, so its ground shows exactly when its icon does.
            FirstRhythmBackGround_State = SkillRhythmIcon_State;
            FirstMelodyBackGround_State = ViewStateUtil.IsVisible(melody && !rhythm);
            FirstHarmonyBackGround_State = ViewStateUtil.IsVisible(harmony && !rhythm && !melody);
            SecondMelodyBackGround_State = ViewStateUtil.IsVisible(melody && rhythm);
            // Harmony comes second when just one of the others is there: rhythm with harmony gives
            // a first rhythm and a second harmony ground. Alone it takes the first ground, and
            // with both others it is left to the mark for three.
            SecondHarmonyBackGround_State = ViewStateUtil.IsVisible(harmony && rhythm != melody);
            TripleAttribute_State = ViewStateUtil.IsVisible(rhythm && melody && harmony);
        }
    }
}

/// <summary>A unison skill that a formation has; two at most are active.</summary>
public sealed class FormationUnisonSkillPanelViewModel : UnisonSkillPanelViewModel
{
    /// <summary>
    /// The constructors leave both hidden; whoever builds the panel knows which skills are active
    /// and sets them.
    /// </summary>
    public ViewState ActiveSkillOutLine_State = Invisible, ActiveSkillIcon_State = Invisible;

    public FormationUnisonSkillPanelViewModel() { }

    public FormationUnisonSkillPanelViewModel(MstUnisonSkills skill, int[]? playedMemberIds) : base(skill, playedMemberIds) { }
}

/// <summary>An active unison skill in short, or the place that waits for one.</summary>
public sealed class UnisonSkillLabelViewModel : ViewModelBase
{
    public ViewState EmptyLabel_State = Invisible, Info_State = Invisible;
    public ViewState SkillRhythmIcon_State = Invisible, SkillMelodyIcon_State = Invisible, SkillHarmonyIcon_State = Invisible;
    public string SkillNameLabel = "";
    [Optional]
    public string SkillDescriptionLabel = "";
    public Asset? HeadIcon01, HeadIcon02, HeadIcon03, HeadIcon04, HeadIcon05;
    public ViewState HeadIcon01_State = Invisible, HeadIcon02_State = Invisible, HeadIcon03_State = Invisible, HeadIcon04_State = Invisible, HeadIcon05_State = Invisible;
    [Optional]
    public ViewState EventTag_State = Invisible;

    public UnisonSkillLabelViewModel() { }

    /// <summary>
    /// Null stands for a free place: only the empty label shows, and the early return leaves the
    /// icons and texts at their hidden or empty defaults.
    /// </summary>
    public UnisonSkillLabelViewModel(MstUnisonSkills? skill)
    {
        (EmptyLabel_State, Info_State) = (ViewStateUtil.IsVisible(skill is null), ViewStateUtil.IsVisible(skill is not null));
        if (skill is null)
            return;
        SkillAttribute = (AttributeType)skill.element;
        EventTag_State = ViewStateUtil.IsVisible(skill.eventId != 0);
        (SkillNameLabel, SkillDescriptionLabel) = (skill.name ?? "", skill.description ?? "");
        foreach (var (number, student) in UnisonSkillMembers.Of(skill))
        {
            this[$"HeadIcon{number:00}"] = Rpath.CharaHeadIcon(student);
            this[$"HeadIcon{number:00}_State"] = Normal;
        }
    }

    /// <summary>
    /// Sets the icons alone, as the label has no coloured grounds.
    /// </summary>
    public AttributeType SkillAttribute
    {
        set => (SkillRhythmIcon_State, SkillMelodyIcon_State, SkillHarmonyIcon_State) = AttributeIcons.Of(value);
    }
}

/// <summary>A unison skill as the help of an event explains it.</summary>
public sealed class UnisonSkillHelpViewModel : ViewModelBase
{
    public string UnisonSkillNameLabel = "", TipsLabel = "";
    public ViewState Character01_State, Character02_State, Character03_State, Character04_State, Character05_State;
    public Asset? Character01HeadIcon, Character02HeadIcon, Character03HeadIcon, Character04HeadIcon, Character05HeadIcon;
    public string CharacterName01 = "", CharacterName02 = "", CharacterName03 = "", CharacterName04 = "", CharacterName05 = "";

    public UnisonSkillHelpViewModel() { }

    public UnisonSkillHelpViewModel(MstUnisonSkills skill)
    {
        (UnisonSkillNameLabel, TipsLabel) = (skill.name ?? "", LocalizeUtil.GetUILocalizeText("[@#イベントTOP_イベントヘルプPU_ユニゾンスキル条件1]"));
        // These states have no initial value of their own, so all five are hidden first and the
        // loop then shows the places in use. After the loop this would hide them again.
        Character01_State = Character02_State = Character03_State = Character04_State = Character05_State = Invisible;
        foreach (var (number, student) in UnisonSkillMembers.Of(skill))
        {
            // The number stands in the middle of the names for state and icon but at the end of
            // the name label, as the members above are spelled.
            this[$"Character{number:00}_State"] = Normal;
            this[$"Character{number:00}HeadIcon"] = Rpath.CharaHeadIconLerge(student);
            this[$"CharacterName{number:00}"] = MasterUtil.Get<MstCharacters>(student).name ?? "";
        }
    }
}

/// <summary>
/// Places are numbered before the zeros are dropped, so gaps stay: ids 7, 0, 9, 0, 0 give (1, 7)
/// and (3, 9), and place 2 remains hidden in each display.
/// </summary>
internal static class UnisonSkillMembers
{
    /// <summary>The students of a skill with their places, from 1.</summary>
    public static IEnumerable<(int Number, int Student)> Of(MstUnisonSkills skill) => new[]
    {
        skill.unisonTargetCharacterId1, skill.unisonTargetCharacterId2, skill.unisonTargetCharacterId3,
        skill.unisonTargetCharacterId4, skill.unisonTargetCharacterId5,
    }.Select((student, i) => (i + 1, student)).Where(member => member.student != 0);
}

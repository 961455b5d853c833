using Clubroom.Protocol.Rules;
using static Define.Card;

namespace Clubroom.Client.Screens.Cards;

/// <summary>A note of a record as the blackboard shows it for one card.</summary>
public sealed class SkillTreeNotesData
{
    public RecordIconType IconType;
    public int Position;
    public int Step;

    /// <summary>The card has the level that the note asks for.</summary>
    public bool IsRelease;

    /// <summary>The level stands at the first note that asks for it.</summary>
    public bool IsNeedLevelView;
    public bool IsStandChara;

    /// <summary>The first one that the card hasn't got.</summary>
    public bool IsNext;
    public bool IsGet;

    /// <summary>The player's items suffice for all notes up to this one.</summary>
    public bool CanGet;
    public int ReleaseLevel;

    /// <summary>What the note adds to a parameter; 0 for other prizes.</summary>
    public int GetParamNum;

    /// <summary>Any note, for samples.</summary>
    public SkillTreeNotesData()
    {
        Position = Random.Shared.Next(1, 5);
        IconType = Random.Shared.Next(2) == 0 ? RecordIconType.Rhythm : RecordIconType.Melody;
    }

    /// <param name="canGetStep">The furthest step that the player's items reach.</param>
    public SkillTreeNotesData(SkillTreeSummaryNotes notesData, CardDetail cardDetail, int canGetStep, bool isEx)
    {
        (IconType, Position, Step, ReleaseLevel) = (notesData.IconType, notesData.Position, notesData.Step, notesData.NeedCardLevel);
        IsRelease = cardDetail.CurrentCardLevel >= notesData.NeedCardLevel;
        var taken = isEx ? cardDetail.SkillStepEx : cardDetail.SkillStep;
        (IsGet, IsNext) = (taken >= Step, taken + 1 == Step);
        CanGet = canGetStep >= Step;
        if (notesData.Prizes is { ItemType: (int)ItemType.CardParameter or (int)ItemType.CharacterParameter } prize)
            GetParamNum = prize.ItemNum;
    }
}

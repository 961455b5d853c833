using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

/// <summary>The stage that is prepared, be it a practice or a concert.</summary>
internal sealed class PreparationStage
{
    public PreparationStage(StageType type, int id)
    {
        if (type == StageType.Practice)
            Practice = MstPracticeCompatible.GetMstParactice(id, EventTypes.None);
        else
            Concert = MstConcertCompatible.GetMstConcert(id, EventTypes.None, 1);
    }

    public MstPracticeCompatible? Practice { get; }

    public MstConcertCompatible? Concert { get; }

    public StageType Type => Practice is null ? StageType.Concert : StageType.Practice;

    public FormationType FormationType => Practice is null ? FormationType.Concert : FormationType.Practice;

    public AttributeType Element => (AttributeType)(Practice?.element ?? Concert!.element);

    public MstPlaces Place => MasterUtil.Get<MstPlaces>(Practice?.mstPlaceId ?? Concert!.mstPlaceId);

    public MstChapters Chapter => MasterUtil.Get<MstChapters>(Practice?.mstChapterId ?? Concert!.mstChapterId);

    /// <summary>Practices are known by their place, concerts have names.</summary>
    public string Name => (Practice is null ? Concert!.name : Place.name) ?? "";

    /// <summary>What a single play takes: stamina for a practice, SP for a concert.</summary>
    public int Cost => Practice?.consumeStamina ?? Concert!.consumeSp;

    /// <summary>How much the player has of what the stage takes.</summary>
    public int Strength => Practice is null ? HeaderInfo.GetCurrentSpInfo() : HeaderInfo.GetCurrentStaminaInfo();

    /// <summary>What the stage itself adds to a formation's score: its students, or a bonus.</summary>
    public int BonusOf(PreparationApiData data) => Practice is null ? Concert!.stageBonus : data.StageCharacters.Sum(student => student.Score);

    /// <summary>Concerts are played several times at once only after a first rank.</summary>
    public bool CanRepeat(PreparationApiData data) => Practice is not null || data.Rank != 0;
}

using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Event;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

/// <summary>The stage that is prepared: a practice or a concert, of the main story or of an event.</summary>
internal sealed class PreparationStage
{
    private readonly int _id;
    private int _level = 1;

    public PreparationStage(StageType type, int id, int eventId)
    {
        (_id, EventId, EventType) = (id, eventId, (EventTypes)Util.StageSelect.EventTypeOf(eventId));
        if (type == StageType.Practice)
            Practice = MstPracticeCompatible.GetMstParactice(id, EventType);
        else
            Concert = MstConcertCompatible.GetMstConcert(id, EventType, _level);
        Element = (AttributeType)(Practice?.element ?? Concert!.element);
    }

    /// <summary>0 for the main story.</summary>
    public int EventId { get; }

    public EventTypes EventType { get; }

    public MstPracticeCompatible? Practice { get; }

    public MstConcertCompatible? Concert { get; private set; }

    public StageType Type => Practice is null ? StageType.Concert : StageType.Practice;

    public FormationType FormationType => Practice is not null ? FormationType.Practice : IsAnniversary ? FormationType.AnniversaryConcert : FormationType.Concert;

    /// <summary>The concerts of events have theirs drawn or chosen.</summary>
    public AttributeType Element { get; set; }

    /// <summary>The level at which an event's concert is to be played.</summary>
    public int Level
    {
        get => _level;
        set
        {
            _level = value;
            if (Concert is not null)
                Concert = MstConcertCompatible.GetMstConcert(_id, EventType, value);
        }
    }

    public bool IsAnniversary => Concert?.concertType is ConcertType.Anniversary or ConcertType.AnniversaryEncore;

    /// <summary>It has come with a level of its own.</summary>
    public bool HasFixedLevel => Concert is not null && (EventType is EventTypes.RaidEvent || Concert.concertType is ConcertType.AnniversaryEncore);

    /// <summary>Takes tickets, and can be played at any level and with any attribute.</summary>
    public bool TakesTickets => Concert is not null && EventType > EventTypes.RaidEvent && Concert.concertType < ConcertType.SP;

    /// <summary>A score clears it, and it can be made to count several times.</summary>
    public bool HasGoal => Concert is not null && (EventType is EventTypes.RaidEvent || Concert.concertType is ConcertType.SP);

    /// <summary>Its points grow with the motivation, and with an item.</summary>
    public bool HasBonus => EventType > EventTypes.RaidEvent && (IsAnniversary || HasGoal);

    public MstPlaceCompatible Place => MstPlaceCompatible.GetMstPlace(Practice?.mstPlaceId ?? Concert!.mstPlaceId, EventType);

    public MstChapterCompatible Chapter => MstChapterCompatible.GetMstChapter(Practice?.mstChapterId ?? Concert!.mstChapterId, EventType);

    /// <summary>Practices are known by their place, concerts have names.</summary>
    public string Name => (Practice is null ? Concert!.name : Place.name) ?? "";

    /// <summary>What a single play takes: stamina for a practice, SP for a concert.</summary>
    public int Cost => Practice?.consumeStamina ?? Concert!.consumeSp;

    /// <summary>How much the player has of what the stage takes.</summary>
    public int Strength => Practice is null ? HeaderInfo.GetCurrentSpInfo() : HeaderInfo.GetCurrentStaminaInfo();

    /// <summary>Only who has played a concert well can play it several times at once; those of events with tickets are free to everybody.</summary>
    public bool CanRepeat(PreparationApiData data) => Practice is not null || TakesTickets || EventType is EventTypes.None && data.Rank != 0;

    /// <summary>What the stage adds to a formation's score.</summary>
    public int BonusOf(PreparationApiData data) => Practice is null ? Concert!.stageBonus : data.StageCharacters.Sum(student => student.Score);
}

/*
 * Fills the panels for a card's line, one to read and one to play. The constructors ask SerifTags
 * for the source tag and the number, then use IsOpen to show either the open or the locked side.
 * They read the line once, so a line that opens later needs a new view model. The constructors
 * without parameters leave every state Invisible.
 */
using static Define.Card;
using static RvAppBase.ViewState;

namespace Clubroom.Client.Screens.Cards;

/// <summary>A card's line to read; as long as it is locked, what opens it.</summary>
public sealed class CardSerifTextPanelViewModel : ViewModelBase
{
    public ViewState UnlockSerif = Invisible, LockSerif = Invisible;
    public ViewState GetSerifTagLabel_State = Invisible, RecordSerifTagLabel_State = Invisible, OverLimitSerifTagLabel_State = Invisible;
    public string SerifNumLabel = "";
    public ViewState SerifNumLabel_State = Invisible;
    public string SerifLabel = "", SerifConditionLabel = "";

    public CardSerifTextPanelViewModel() { }

    /// <summary>
    /// The tag and number come from the master row, while IsOpen and Condition come from the
    /// player's line. An undefined type throws in SerifTags.Of before anything is set.
    /// </summary>
    public CardSerifTextPanelViewModel(MstSerifs serif, CardDetailSerif line)
    {
        (GetSerifTagLabel_State, OverLimitSerifTagLabel_State, RecordSerifTagLabel_State) = SerifTags.Of(serif.type);
        (SerifNumLabel, SerifNumLabel_State) = SerifTags.NumberOf(serif.type, serif.order);
        (UnlockSerif, LockSerif) = (ViewStateUtil.IsVisible(line.IsOpen), ViewStateUtil.IsVisible(!line.IsOpen));
        // The two texts exclude each other: a locked line leaves SerifLabel empty, so its words
        // can't show through, and an open one leaves the condition empty.
        if (line.IsOpen)
            SerifLabel = serif.serif ?? "";
        else
            SerifConditionLabel = line.Condition;
    }
}

/// <summary>A card's line to watch and hear.</summary>
public sealed class CardSerifAnimationPanelViewModel : ViewModelBase
{
    public ViewState UnlockPanel = Invisible, LockPanel = Invisible;
    public ViewState LockGetSerifTagLabel_State = Invisible, UnlockGetSerifTagLabel_State = Invisible;
    public ViewState LockRecordSerifTagLabel_State = Invisible, UnlockRecordSerifTagLabel_State = Invisible;
    public ViewState LockOverLimitSerifTagLabel_State = Invisible, UnlockOverLimitSerifTagLabel_State = Invisible;
    public string LockSerifNumLabel = "", UnlockSerifNumLabel = "";
    public ViewState LockSerifNumLabel_State = Invisible, UnlockSerifNumLabel_State = Invisible;
    public TapAction? PlaySerifButton;
    public string SerifConditionLabel = "";

    public CardSerifAnimationPanelViewModel() { }

    /// <summary>
    /// Both sides get the same tag and number, because the layout holds a copy for each and the
    /// panel states decide which is seen. When play is null the button of an open line is still
    /// set, but a tap does nothing. A locked line keeps a null button.
    /// </summary>
    public CardSerifAnimationPanelViewModel(CardDetailSerif line, Action? play)
    {
        (UnlockGetSerifTagLabel_State, UnlockOverLimitSerifTagLabel_State, UnlockRecordSerifTagLabel_State) =
            (LockGetSerifTagLabel_State, LockOverLimitSerifTagLabel_State, LockRecordSerifTagLabel_State) = SerifTags.Of(line.SerifType);
        (UnlockSerifNumLabel, UnlockSerifNumLabel_State) = (LockSerifNumLabel, LockSerifNumLabel_State) = SerifTags.NumberOf(line.SerifType, line.SerifOrder);
        (UnlockPanel, LockPanel) = (ViewStateUtil.IsVisible(line.IsOpen), ViewStateUtil.IsVisible(!line.IsOpen));
        if (line.IsOpen)
            PlaySerifButton = () => play?.Invoke();
        else
            SerifConditionLabel = line.Condition;
    }
}

/// <summary>Says where a line comes from. Lines of steps and records are numbered.</summary>
internal static class SerifTags
{
    /// <summary>
    /// The tuple's order is Get, OverLimit, Record, which differs from the order in which the text
    /// panel declares its fields; callers must unpack it in this order.
    /// </summary>
    public static (ViewState Get, ViewState OverLimit, ViewState Record) Of(int type) => (SerifType)type switch
    {
        SerifType.GetCard => (Normal, Invisible, Invisible),
        SerifType.OverLimit => (Invisible, Normal, Invisible),
        SerifType.Record => (Invisible, Invisible, Normal),
        _ => throw new ArgumentException($"未定義のタイプです ---> {type}"),
    };

    /// <summary>
    /// A GetCard line has no number whatever its order. Another type with order 2 gives "2" and a
    /// visible label.
    /// </summary>
    public static (string Number, ViewState State) NumberOf(int type, int order) =>
        (SerifType)type == SerifType.GetCard ? ("", Invisible) : ($"{order}", Normal);
}

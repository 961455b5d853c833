using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

/// <summary>What the popup is opened with in which the cards of a formation are changed.</summary>
public sealed class FormationChangePopupLinker : PopupLinkerModelBase
{
    /// <summary>To which of the player's two lists the formation belongs.</summary>
    public StageType StageType;

    public FormationType FormationType;

    /// <summary>The popup edits a copy.</summary>
    public CardFormation Formation = new();

    /// <summary>The place whose tap opened the popup; -1 for none.</summary>
    public int FirstSelectCardIndex = -1;

    /// <summary>Whether the bonuses of running events count and show.</summary>
    public bool ShowSpEffect;

    public int[] EventIds = [];

    /// <summary>The piece of an anniversary's concert, and who has played in one today.</summary>
    public int AnnivMusicId;
    public int[] PlayedMemberIds = [];

    /// <summary>All cards of the player.</summary>
    public CardDetail[] Cards = [];

    /// <summary>The stage's attribute; None for no stage.</summary>
    public AttributeType EfectiveAttribute;

    /// <summary>Takes the formation as the server has stored it; then the popup closes.</summary>
    public Action<CardFormation>? OnExec;

    /// <summary>Called instead of <see cref="OnExec"/>, with what closes the popup.</summary>
    public Action<CardFormation, Action>? OnExecWaitClosePopup;
}

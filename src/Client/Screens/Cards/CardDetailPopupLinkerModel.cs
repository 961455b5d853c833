using static Define.Card;

namespace Clubroom.Client.Screens.Cards;

/// <summary>What the popup of a card is opened with.</summary>
public sealed class CardDetailPopupLinkerModel : PopupLinkerModelBase
{
    public int MstCardId;

    /// <summary>Whose card it is; 0 for the player's own.</summary>
    public int UserId;

    /// <summary>Shows the card as nobody's, at its first level, without asking the server.</summary>
    public bool IsUnowned;

    /// <summary>Whether the bonuses and unison skills of events show.</summary>
    public bool ShowSpEffect;

    /// <summary>The events for which the card is shown.</summary>
    public int[] EventIds = [];

    public bool IsTutorial;

    /// <summary>The music of an anniversary concert, whose unison skill comes first; 0 for none.</summary>
    public int AnnivMusicId;

    /// <summary>The students who have played in it already.</summary>
    public int[] AnnivPlayedMemberIds = [];

    /// <summary>Takes the result of the closing and what the player has chosen for the card.</summary>
    public Action<int, CardSetting>? OnCompleteCardDetail;
}

/// <summary>Which picture and which costume of a card the player has chosen.</summary>
public sealed class CardSetting(CardDetail card)
{
    public SettingType SettingIllustType = (SettingType)card.SettingIllustType, SettingCostumeType = (SettingType)card.SettingCostumeType;

    /// <summary>A screen's own copy of the card takes the choice over.</summary>
    public void PutOn(CardDetail card) => (card.SettingIllustType, card.SettingCostumeType) = ((int)SettingIllustType, (int)SettingCostumeType);
}

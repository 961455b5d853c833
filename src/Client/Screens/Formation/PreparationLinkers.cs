using static Define.CardFormationDefine;
using static Define.Stage;
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Formation;

/// <summary>What a screen opens the preparation of a practice or concert with.</summary>
public sealed class PreparationLinkerModel
{
    /// <summary>An answer that was fetched already.</summary>
    public PreparationApiData? ApiData;

    public StageType StageType;

    /// <summary>The practice or concert.</summary>
    public int MstId;

    /// <summary>0 for the main story.</summary>
    public int EventId;

    public Action<HeaderLinker>? UpdateHeader;
    public Action? OnCancel;
    public Action? OnRetire;

    /// <summary>Takes the error with which the server refused a stage that is over.</summary>
    public Action<ulong>? OnExpired;

    public bool IsTutorial;
    public TutorialRoot TutorialRoot;
    public StageSelecteventTypemstChapterIdChapterData? ChapterData;
    public bool IsScenarioMode;

    /// <summary>All cards of the player.</summary>
    public CardDetail[] Cards = [];

    public StageSelectMiniTalkCharacter[] MiniTalkCharacters = [];
}

/// <summary>What the server says of a stage before it is played, in one form for every kind of stage.</summary>
public sealed class PreparationApiData
{
    /// <summary>The formation to show first, counted from 1.</summary>
    public int SelectFormationId;

    /// <summary>The formation used last is not the one made for the stage's attribute.</summary>
    public bool IsDifferentFormationId;

    public int LimitedDropTermId;
    public bool Achieve1, Achieve2, Achieve3;

    /// <summary>The player's best rank; without one, only a single run can be started.</summary>
    public int Rank;

    public PreparationFormationData[] FormationDataArray = [];
    public StageCharacter[] StageCharacters = [];
    public CampaignIcon[] CampaignIcons = [];
    public FormationSettingModel FormationSetting = new();

    /// <summary>How many runs to start at once.</summary>
    public int ExecCount = 1;

    public bool RememberExecCount;

    public PreparationApiData()
    {
    }

    /// <summary>Takes the answer for a stage of the main story, and its header.</summary>
    public PreparationApiData(PreparationstageTypemstStageIdContents answer)
    {
        HeaderInfo.SetData(answer.HeaderData);
        SelectFormationId = answer.SelectFormationId;
        IsDifferentFormationId = answer.IsDifferentFormationId;
        LimitedDropTermId = answer.LimitedDropTermId;
        (Achieve1, Achieve2, Achieve3) = (answer.Achieve1, answer.Achieve2, answer.Achieve3);
        Rank = answer.Rank;
        FormationDataArray = answer.FormationDataArray;
        StageCharacters = answer.StageCharacters;
        CampaignIcons = answer.CampaignIcons;
        FormationSetting = new()
        {
            PracticeGroupSetType = (FormationSetting)answer.PracticeGroupSetType,
            ConcertGroupSetType = (FormationSetting)answer.ConcertGroupSetType,
        };
        (ExecCount, RememberExecCount) = (Math.Max(1, answer.ExecCount), answer.ExecCount > 0);
    }
}

/// <summary>Which formation comes first in a preparation.</summary>
public sealed class FormationSettingModel
{
    public FormationSetting PracticeGroupSetType = FormationSetting.LastTime, ConcertGroupSetType = FormationSetting.LastTime;

    public FormationSettingModel CopyInstance() => (FormationSettingModel)MemberwiseClone();
}

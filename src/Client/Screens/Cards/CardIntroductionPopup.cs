using Clubroom.Client.Story;
using static Define.Card;

namespace Clubroom.Client.Screens.Cards;

/// <summary>A card at its best, what it gains in an event, and the way to its story.</summary>
public sealed class CardIntroductionPanelViewModel : SSRCardIntroductionPanelViewModel
{
    public TapAction? ADVReadButton;
    public ViewState ADVReadButton_State;
    public ViewState CardNumContent_State;
    public string CardNum = "";
    public ViewState SpEffectParameter_State = ViewState.Invisible;
    public ViewState SpEffectIcon_State, HighSpEffectIcon_State, DistributeSpEffectIcon_State;
    public string RhythmBeforeNum = "", MelodyBeforeNum = "", HarmonyBeforeNum = "";
    public string RhythmSpEffectNum = "", MelodySpEffectNum = "", HarmonySpEffectNum = "";

    /// <param name="read">Changes to the story.</param>
    public void Introduce(CardIntroductionPopupLinkerModel card, Action<AdvLinker> read)
    {
        var effect = card.NoSpEffect ? SpecialEffectType.None : EffectOf(card.MstCardId, card.EventId);
        Show(card.MstCardId, effect);
        ShowParameters(card.MstCardId, card.NoSpParameter ? SpecialEffectType.None : effect, card.EventId);
        (CardNumContent_State, CardNum) = (ViewStateUtil.IsVisible(card.CardNum is not null), $"{card.CardNum}");
        ADVReadButton_State = ViewStateUtil.IsVisible(card.NextSceneData is not null && CardTrial.Has(card.MstCardId));
        ADVReadButton = () =>
        {
            card.OnRead?.Invoke();
            read(CardTrial.Read(card.MstCardId, card.AdvProfile, card.NextSceneData));
        };
    }

    private static SpecialEffectType EffectOf(int mstCardId, int eventId) => (SpecialEffectType)(MasterUtil.GetTable<MstSpecialEffectCards>()
        .FirstOrDefault(row => row.mstCardId == mstCardId && row.eventId == eventId)?.specialEffectType ?? 0);

    private void ShowParameters(int mstCardId, SpecialEffectType effect, int eventId)
    {
        SpEffectParameter_State = ViewStateUtil.IsVisible(effect != SpecialEffectType.None);
        SpEffectIcon_State = ViewStateUtil.IsVisible(effect == SpecialEffectType.Weak);
        HighSpEffectIcon_State = ViewStateUtil.IsVisible(effect == SpecialEffectType.High);
        DistributeSpEffectIcon_State = ViewStateUtil.IsVisible(effect == SpecialEffectType.Distribute);
        if (effect == SpecialEffectType.None)
            return;
        var card = Util.Card.CreateCardDetailLvMaxParameter(mstCardId, SettingType.AfterOverLimit);
        card.SpecialEffectType = (int)effect;
        var values = Util.Card.GetParameterInEvent(card, eventId);
        (RhythmBeforeNum, MelodyBeforeNum, HarmonyBeforeNum) = ($"{values.Rhythm:N0}", $"{values.Melody:N0}", $"{values.Harmony:N0}");
        (RhythmSpEffectNum, MelodySpEffectNum, HarmonySpEffectNum) =
            ($"{values.GetRhythmTotal(true):N0}", $"{values.GetMelodyTotal(true):N0}", $"{values.GetHarmonyTotal(true):N0}");
    }
}

public sealed class CardIntroductionPopupLinkerModel : PopupLinkerModelBase
{
    public int MstCardId;

    /// <summary>The event whose bonus is shown; 0 for none.</summary>
    public int EventId;

    /// <summary>Marks the bonus on the card alone, and leaves its numbers plain.</summary>
    public bool NoSpParameter;

    /// <summary>Leaves out the bonus, as before and after the event.</summary>
    public bool NoSpEffect;

    /// <summary>For whom the card's story can be read.</summary>
    public AdvProfile? AdvProfile;

    /// <summary>Where the story leads back to.</summary>
    public NextSceneData? NextSceneData;

    /// <summary>Told when the player goes to read it.</summary>
    public Action? OnRead;

    /// <summary>How many of it the player has; none hides the number.</summary>
    public int? CardNum;
}

public sealed class CardIntroductionPopupViewModel : PopupViewModelBase
{
    public CardIntroductionPanelViewModel CardIntroductionPanel = new();
}

/// <summary>Introduces a card that can be won, to players who may not have it yet.</summary>
public sealed class CardIntroductionPopupController : PopupControllerBase<CardIntroductionPopupViewModel, CardIntroductionPopupLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/CardOffer/AssetBundles/CardIntroductionPopup.prefab";

    protected override void _Action(CardIntroductionPopupViewModel viewModel, CardIntroductionPopupLinkerModel? linker)
    {
        viewModel.CardIntroductionPanel.Introduce(linker!, story => _ChangeScene(R.Scenes.Adv, story));
        _ShowPopup(viewModel, linker);
    }
}

/// <summary>Lets players taste the story of a card before they have it.</summary>
internal static class CardTrial
{
    public static bool Has(int mstCardId) => Find(mstCardId) is not null;

    public static AdvLinker Read(int mstCardId, AdvProfile? reader, NextSceneData? next)
    {
        var story = Find(mstCardId)!;
        return new()
        {
            FirstName = reader?.Name ?? "",
            Gender = reader?.Gender ?? 0,
            StoryType = (int)Define.Story.StoryType.Card,
            StoryId = story.id,
            AdvId = story.advId,
            IsTrialReading = true,
            NextSceneData = next,
        };
    }

    private static MstCardStories? Find(int mstCardId) => Array.Find(MasterUtil.GetTable<MstCardStories>(), story => story.mstCardId == mstCardId);
}

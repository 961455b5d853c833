namespace Clubroom.Client.Screens.Cards;

/// <summary>One of a card's three parameters, and what it is made up of.</summary>
public sealed class CardParameterViewModel : ViewModelBase
{
    public string TotalParameter = "";
    public ViewState ParameterDetail_State;
    public ViewState Potential_State;
    public string PotentialLabel = "";
    public ViewState SpEffect_State, HighSpEffect_State, DistributeSpEffect_State;
    public string SpEffectLabel = "", HighSpEffectLabel = "", DistributeSpEffectLabel = "";
}

/// <summary>What one card adds to all cards of its student.</summary>
public sealed class CardPotentialPanelViewModel : ViewModelBase
{
    public ThumbnailViewModelBase CardThumbnail = new();
    public string CardNameLabel = "", RhythmNumLabel = "", MelodyNumLabel = "", HarmonyNumLabel = "";
    public ViewState UnReleaseLabel_State;
    public string ReleaseNumLabel = "";
    public ViewState ReleaseNumLabel_State;
    public ViewState NewImage_State;
    public ViewState CompleteImage_State = ViewState.Invisible;
    public TapAction? RecordButton;
    public ViewState RecordButton_State;
}

/// <summary>A card, and how many of it the player holds.</summary>
public sealed class CardThumWithNumViewModel : ViewModelBase
{
    public ThumbnailViewModelBase ThumSquareM = new();
    public ViewState CardNumContent_ViewState;
    public string CardNum = "";
    public ViewState CardNotHasContent_ViewState, Grayout_ViewState;
}

/*
 * Wires the preparation popup to the popups that open over it and to the screen that asked for it.
 * PreparationController takes the caller's PreparationLinkerModel and turns it into the arguments
 * of PreparationPopup, adding a callback for each further popup, so that the main popup can open
 * them without knowing their view models. Results travel back through OnComplete, which tells the
 * caller of a cancel or a retirement and then ends the controller's action.
 */
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Screens.Title.Tutorial;
using static Clubroom.Client.Screens.Formation.PreparationPopupViewModel;

namespace Clubroom.Client.Screens.Formation;

public sealed class PreparationViewModel : ViewModelBase
{
    public PreparationPopupController PreparationPopup = new();
    public UnisonSkillPopupController PreUnisonSkillPopup = new();
    public PracticeDetailPopupController PracticeDetailPopup = new();
    public ConcertDetailPopupController ConcertDetailPopup = new();
    public FormationChangePopupController FormationChangePopup = new();
    public FormationSettingChangePopupController FormationSettingChangePopup = new();

    public EventConcertRetireController EventConcertRetirePopup = new();
    public EventPointBoostItemUsePopupController EventPointBoostItemUsePopup = new();
    public EventBoostItemUseConfirmPopupController EventBoostItemUseConfirmPopup = new();
    public EventMotivationCheckPopupController EventMotivationCheckPopup = new();
    public EventPointDetailPopupController EventPointDetailPopup = new();

    /// <summary>That of the screen around, if it has one.</summary>
    [Bind(Hierarchy = R.Hierarchies.Tutorial)]
    public TutorialContentController TutorialContent = new();
}

/// <summary>Prepares a practice or concert: the popup, and all those that open over it.</summary>
public sealed class PreparationController : Controller<PreparationViewModel, PreparationLinkerModel>
{
    protected override string _SharedPath => "Assets/App/Scenes/Preparation/AssetBundles/Preparation.prefab";

    /// <summary>
    /// The arguments must not be null, although the parameter allows it: the first field read from
    /// them would throw. PlaysElsewhere joins the two cases in which the caller plays the concert
    /// itself, between the waves of a practice or on a replay. IsParcticeToConcert is passed on as
    /// well, because only that case marks the concert as following a practice.
    /// </summary>
    protected override void _Action(PreparationViewModel viewModel, PreparationLinkerModel? args) => viewModel.PreparationPopup.ActionArgs = new()
    {
        ApiData = args!.ApiData,
        StageType = args.StageType,
        MstId = args.MstId,
        EventId = args.EventId,
        Cards = args.Cards,
        IsTutorial = args.IsTutorial,
        TutorialRoot = args.TutorialRoot,
        UpdateHeader = args.UpdateHeader,
        ShowPracticeDetailPopup = linker => viewModel.PracticeDetailPopup.ActionArgs = linker,
        ShowConcertDetailPopup = linker => viewModel.ConcertDetailPopup.ActionArgs = linker,
        ShowFormationChangePopup = linker => viewModel.FormationChangePopup.ActionArgs = linker,
        ShowFormationSettingPopup = linker => viewModel.FormationSettingChangePopup.ActionArgs = linker,
        ShowUnisonSkillPopup = linker => viewModel.PreUnisonSkillPopup.ActionArgs = linker,
        ShowConcertRetirePopup = linker => viewModel.EventConcertRetirePopup.ActionArgs = linker,
        ShowUsePointBoostItemPopup = linker => viewModel.EventPointBoostItemUsePopup.ActionArgs = linker,
        ShowConfirmPointBoostItemPopup = linker => viewModel.EventBoostItemUseConfirmPopup.ActionArgs = linker,
        ShowConfirmMotivationPopup = linker => viewModel.EventMotivationCheckPopup.ActionArgs = linker,
        ShowEventPointDetailPopup = linker => viewModel.EventPointDetailPopup.ActionArgs = linker,
        TicketEventData = args.TicketEventData,
        StageElement = args.StageElement,
        IsScenarioMode = args.IsScenarioMode,
        EventConcertServerTime = args.EventConcertServerTime,
        EventConcertClinetTime = args.EventConcertClinetTime,
        PlaysElsewhere = args.IsParcticeToConcert || args.IsReplayConcert,
        IsParcticeToConcert = args.IsParcticeToConcert,
        PlayConcert = args.PlayConcert,
        OnExpired = args.OnExpired,
        OnShow = () =>
        {
            // The tutorial is tied to the time the popup is visible: it goes on in OnShow and is
            // stopped in OnHideBefore.
            viewModel.TutorialContent.SetAndroidBackAction();
            viewModel.TutorialContent.SetTutorialNext();
        },
        OnHideBefore = _ => viewModel.TutorialContent.StopTutorial(),
        OnComplete = result =>
        {
            // Other results, such as Expired and StartEventConcert, need no callback here, because
            // the popup calls OnExpired or PlayConcert itself.
            if (result == (int)PopupState.Cancel)
                args.OnCancel?.Invoke();
            else if (result == (int)PopupState.Retire)
                args.OnRetire?.Invoke();
            // Ends the action whatever the result was, and only after the caller has been told.
            _ActionEnd();
        },
    };
}

/*
 * Lets the player pick a status and an attribute, then asks the server for an automatic formation.
 * _Action chooses between a plain and an event layout, whose toggles keep _status and _attribute
 * up to date. OK reads both and sends one of four requests, depending on whether the result is
 * stored at once and whether the formation is for an anniversary concert. Every answer ends in
 * _Close, which passes the result to the caller and closes the popup.
 */
using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

public sealed class FormationAutoChangePopupLinker : PopupLinkerModelBase
{
    public int EventId;

    /// <summary>The server stores the formation; otherwise it only proposes cards.</summary>
    public bool IsApplyImmediately = true;

    /// <summary>
    /// Selects the request: AnniversaryConcert has its own, and every other type shares the general
    /// one.
    /// </summary>
    public FormationType FormationType;
    public StageType StageType;
    public CardFormation Formation = new();

    /// <summary>All cards of the player.</summary>
    public CardDetail[] Cards = [];

    /// <summary>The stage's attribute, with which the choice begins.</summary>
    public AttributeType EfectiveAttribute;

    public bool ShowSpEffect;

    /// <summary>Takes the result; then the popup closes.</summary>
    public Action<AutoFormationExecData>? OnExec;

    /// <summary>Called instead of <see cref="OnExec"/>, with what closes the popup.</summary>
    public Action<AutoFormationExecData, Action>? OnExecWaitClosePopup;
}

public sealed class FormationAutoChangePopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// Both layouts start hidden, because _Action makes only one of them visible.
    /// </summary>
    public ViewState NormalContent_State = ViewState.Invisible, EventContent_State = ViewState.Invisible, EventContentElement_State = ViewState.Invisible;
    public RvbToggleViewModel NormalStatusToggle = new();
    public RvbToggleViewModel RhythumToggle = new(), MelodyToggle = new(), HarmonyToggle = new(), AllElement = new();

    public RvbToggleViewModel EventNormalStatusToggle = new(), EventBonusStatusToggle = new(), EventPointStatusToggle = new();
    public ViewState EventBonusStatusGrayOut_State, EventPointStatusGrayOut_State, EventPointStatus_State;
    public RvbToggleViewModel EventRhythumToggle = new(), EventMelodyToggle = new(), EventHarmonyToggle = new(), EventAllElement = new();
    public ViewState EventAllElementGrayOut;

    public TapAction? OkButton;

    public enum PopupState { Exec = 0, Cancel = 1 }
}

/// <summary>Has the server put a formation together: the player says what counts, and for which attribute.</summary>
public sealed class FormationAutoChangePopupController : PopupControllerBase<FormationAutoChangePopupViewModel, FormationAutoChangePopupLinker>
{
    private FormationAutoChangePopupViewModel _ViewModel = null!;
    private FormationAutoChangePopupLinker _Linker = null!;
    /// <summary>
    /// Written by the toggles and read when OK is tapped.
    /// </summary>
    private StatusType _status;
    private AttributeType _attribute;

    /// <summary>
    /// The numbers are sent to the server as the status type, so they must not be renumbered.
    /// </summary>
    public enum StatusType
    {
        /// <summary>The cards' own values.</summary>
        Normal = 1,

        EventBonus = 2,
        EventPoint = 3,
    }

    protected override string _SharedPath => "Assets/App/Scenes/Formation/AssetBundles/FormationAutoChangePopup.prefab";

    protected override void _Action(FormationAutoChangePopupViewModel viewModel, FormationAutoChangePopupLinker? args)
    {
        (_ViewModel, _Linker, _status) = (viewModel, args!, StatusType.Normal);
        // Either condition is enough: a caller without an event id still gets the event layout by
        // setting ShowSpEffect, as the formation page does.
        if (_Linker.ShowSpEffect || MasterUtil.Find<MstEvents>(_Linker.EventId) is not null)
            _SetEventContent();
        else
            _SetNormalContent();
        viewModel.OkButton = () =>
        {
            // Both paths use the values at the time of the tap. They differ in what comes back: a
            // stored formation, or only card ids.
            if (_Linker.IsApplyImmediately)
                _ApplyAutoFormationImmediately((int)_status, (int)_attribute);
            else
                _ExecAutoFormation((int)_status, (int)_attribute);
        };
        _ShowPopup(viewModel, _Linker);
    }

    private void _SetNormalContent()
    {
        _ViewModel.NormalContent_State = ViewState.Normal;
        _ViewModel.NormalStatusToggle.Init = true;
        // There is just one status in this layout, so the toggle always answers true and can't be
        // switched off. _status keeps the Normal that _Action has set.
        _ViewModel.NormalStatusToggle.OnValueChangeWithAfterState = _ => true;
        OfferAttributes(_ViewModel.RhythumToggle, _ViewModel.MelodyToggle, _ViewModel.HarmonyToggle, _ViewModel.AllElement);
    }

    /// <summary>Bonus and points of an event are asked for one attribute at a time.</summary>
    private void _SetEventContent()
    {
        _ViewModel.EventContent_State = ViewState.Normal;
        // The requests for anniversary concerts carry no attribute, so there is none to choose.
        _ViewModel.EventContentElement_State = ViewStateUtil.IsVisible(_Linker.FormationType is not FormationType.AnniversaryConcert);
        _ViewModel.EventAllElementGrayOut = ViewState.Invisible;
        Offer(_ViewModel.EventNormalStatusToggle, StatusType.Normal, isOn: true);
        Offer(_ViewModel.EventBonusStatusToggle, StatusType.EventBonus, isOn: false);
        Offer(_ViewModel.EventPointStatusToggle, StatusType.EventPoint, isOn: false);

        // Any running event counts, not just the one in the linker.
        var isEventOn = MasterUtil.GetTable<MstEvents>().Any(Util.Event.IsRunning);
        var hasBonusCard = _Linker.Cards.Any(card => card.SpecialEffectType != 0);
        _ViewModel.EventBonusStatusGrayOut_State = ViewStateUtil.IsVisible(!isEventOn);
        // Points need a running event and also a card with a special effect. With an event but no
        // such card, the bonus stays available and only the points are grayed out.
        _ViewModel.EventPointStatusGrayOut_State = ViewStateUtil.IsVisible(!isEventOn || !hasBonusCard);
        _ViewModel.EventPointStatus_State = ViewStateUtil.IsVisible(_Linker.StageType == StageType.Concert);
        OfferAttributes(_ViewModel.EventRhythumToggle, _ViewModel.EventMelodyToggle, _ViewModel.EventHarmonyToggle, _ViewModel.EventAllElement);
    }

    private void Offer(RvbToggleViewModel toggle, StatusType status, bool isOn)
    {
        toggle.Init = isOn;
        toggle.OnValueChange = isChosen =>
        {
            // A toggle also reports when it goes off. Ignoring that leaves _status to the toggle
            // that goes on, whichever of the two reports first.
            if (!isChosen)
                return;
            _status = status;
            _ViewModel.EventAllElementGrayOut = ViewStateUtil.IsVisible(status != StatusType.Normal);
            // "All" can't be combined with bonus or points, so the choice moves to rhythm. With
            // melody chosen, for instance, nothing changes.
            if (status != StatusType.Normal && _ViewModel.EventAllElement.IsOn)
                (_ViewModel.EventAllElement.IsOn, _ViewModel.EventRhythumToggle.IsOn) = (false, true);
        };
    }

    private void OfferAttributes(RvbToggleViewModel rhythm, RvbToggleViewModel melody, RvbToggleViewModel harmony, RvbToggleViewModel all)
    {
        // Any value other than the three single attributes becomes All, so exactly one toggle
        // starts switched on.
        _attribute = _Linker.EfectiveAttribute is AttributeType.Rhythm or AttributeType.Melody or AttributeType.Harmony ? _Linker.EfectiveAttribute : AttributeType.All;
        foreach (var (toggle, attribute) in new[] { (rhythm, AttributeType.Rhythm), (melody, AttributeType.Melody), (harmony, AttributeType.Harmony), (all, AttributeType.All) })
        {
            toggle.Init = attribute == _attribute;
            // Going off keeps the value, going on sets it. From rhythm to melody the result is
            // melody, in whichever order the two toggles report.
            toggle.OnValueChange = isOn => _attribute = isOn ? attribute : _attribute;
        }
    }

    /// <summary>
    /// The result carries only the proposed card ids, and its Formation stays an empty default;
    /// callers that clear IsApplyImmediately have to read FormationCardIds.
    /// </summary>
    private void _ExecAutoFormation(int status, int attribute)
    {
        if (_Linker.FormationType is FormationType.AnniversaryConcert)
            _Api(new AnniversaryDeckAutostatusTypeeventIdGet().Path(status, _Linker.EventId), (answer, _) => _Close(new() { FormationCardIds = answer.CardIds }));
        else
            _Api(new DeckAutostatusTypeelementeventIdGet().Path(status, attribute, _Linker.EventId), (answer, _) => _Close(new() { FormationCardIds = answer.CardIds }));
    }

    /// <summary>
    /// The reverse of _ExecAutoFormation: the result carries the stored formation, and its card ids
    /// stay empty.
    /// </summary>
    private void _ApplyAutoFormationImmediately(int status, int attribute)
    {
        if (_Linker.FormationType is FormationType.AnniversaryConcert)
        {
            _Api(new AnniversaryDeckAutoPost().Body(new() { StatusType = status, EventId = _Linker.EventId }), (answer, _) => _Close(new() { Formation = answer.Formation! }));
            return;
        }
        // Type and number together tell the server which formation to overwrite.
        _Api(
            new DeckAutoPost().Body(new()
            {
                DeckType = (int)_Linker.StageType,
                DeckNo = _Linker.Formation.FormationId,
                StatusType = status,
                Element = attribute,
                EventId = _Linker.EventId,
            }),
            (answer, _) => _Close(new() { Formation = answer.Formation! }));
    }

    private void _Close(AutoFormationExecData result)
    {
        void Close() => _ClosePopup(_ViewModel, FormationAutoChangePopupViewModel.PopupState.Exec);

        // If both callbacks are set, only this one is called. The popup then stays open until the
        // caller runs the action it was given.
        if (_Linker.OnExecWaitClosePopup is { } wait)
        {
            wait(result, Close);
            return;
        }
        // Runs before closing, so the caller has taken the result by the time the popup goes.
        // Without a callback the popup just closes.
        _Linker.OnExec?.Invoke(result);
        Close();
    }
}

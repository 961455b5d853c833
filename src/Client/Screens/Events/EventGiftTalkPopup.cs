/*
 * Shows a popup with one panel per student, in the order the caller passes them, each telling how
 * far that student's gift count has come. The controller turns the given records into panel view
 * models and then opens the popup; the panels work out their texts and states in their
 * constructor.
 */
namespace Clubroom.Client.Screens.Events;

public sealed class EventGiftTalkPopupLinkerModel : PopupLinkerModelBase
{
    public StageSelectGiftTalkCharacter[] GiftTalkCharacters = [];
}

public sealed class EventGiftTalkPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<CharacterGiftTalkStatePanelViewModel> CharacterGiftTalkStateScroll = new();
}

/// <summary>How many gifts a student still needs to tell more.</summary>
public sealed class CharacterGiftTalkStatePanelViewModel : ViewModelBase
{
    public Asset? CharacterThumbnail;
    public string CharacterNameLabel = "";
    public RvbMeterViewModel GiftTalkStateMeter = new();
    public string GiftTalkStateLabel = "";
    public ViewState GiftTalkStateMeter_State, ViewedIcon_State;

    public CharacterGiftTalkStatePanelViewModel() { }

    /// <summary>
    /// Progress appears twice from the same two numbers: 3 of 10 gives a meter from 0 to 10 that
    /// starts at 3, and the label "3/10". IsViewed then swaps the meter for the viewed icon, so one
    /// of the two shows, not both.
    /// </summary>
    public CharacterGiftTalkStatePanelViewModel(StageSelectGiftTalkCharacter student)
    {
        var mst = MasterUtil.Get<MstCharacters>(student.CharacterId);
        CharacterThumbnail = Rpath.CharaHeadIcon(student.CharacterId);
        CharacterNameLabel = $"{mst.familyName} {mst.givenName}";
        GiftTalkStateMeter = new() { Size = [0, student.MaxProgressCount], InitValue = student.CurrentProgressCount };
        GiftTalkStateLabel = $"{student.CurrentProgressCount}/{student.MaxProgressCount}";
        (GiftTalkStateMeter_State, ViewedIcon_State) = (ViewStateUtil.IsVisible(!student.IsViewed), ViewStateUtil.IsVisible(student.IsViewed));
    }
}

/// <summary>Lists how close an event's students are to talking about their gifts.</summary>
public sealed class EventGiftTalkPopupController : PopupControllerBase<EventGiftTalkPopupViewModel, EventGiftTalkPopupLinkerModel>
{
    protected override void _Action(EventGiftTalkPopupViewModel viewModel, EventGiftTalkPopupLinkerModel? args)
    {
        // The list is filled before the popup opens; an empty array simply gives an empty list.
        viewModel.CharacterGiftTalkStateScroll.List = [.. args!.GiftTalkCharacters.Select(student => new CharacterGiftTalkStatePanelViewModel(student))];
        _ShowPopup(viewModel, args);
    }
}

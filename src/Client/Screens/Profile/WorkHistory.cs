/*
 * Fills the part of a profile that tells who the player is, either with edit buttons or as a
 * read-only view for previews and other players. _Action stores the view model, the linker and the
 * history in fields first, because the helpers read them from there. The helpers then set
 * visibility, card, texts and titles, and finally the tap actions. Editing itself happens
 * elsewhere: a button hands the current value to a callback of the linker, and a missing callback
 * makes the tap do nothing.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Story;

namespace Clubroom.Client.Screens.Profile;

/// <summary>What a profile knows of its player, and what opens when they want to change it.</summary>
public sealed class WorkHisoryContentLinkerModel
{
    /// <summary>The player looks at their own profile as others see it.</summary>
    public bool IsPreview;

    public bool IsOtherUser;
    public WorkHistory WorkHistoryData = new();

    /// <summary>The titles that the player wears, at most two.</summary>
    public UserAchievement[] SettingUserAchievements = [];

    public Action<CardDetail?, CardDetail[]>? ShowFavoriteCardPopupAction;
    public Action? ShowUserIdCopyPopupAction;
    public Action<string>? ShowUserNameChangePopupAction;
    public Action<string>? ShowAdvNameChangePopupAction;
    public Action? ShowBirthDaySetPopupPopupAction;

    /// <summary>Takes the place, whether a title is worn there, that title, and the one at the other place.</summary>
    public Action<int, bool, UserAchievement?, UserAchievement?>? ShowUserAchievementSetPopup;

    public Action<int>? ShowGenderChangePopupAction;
    public Action<string>? ShowUserCommentChangePopupAction;
}

/// <summary>
/// Many of these members are reached by names put together at run time, in ShowEditButtons and
/// ShowTitles. Renaming one compiles without complaint but breaks the assignment, so change the
/// string pieces along with it.
/// </summary>
public sealed class WorkHisoryContentViewModel : ViewModelBase
{
    public CardViewModelBase Card = new();
    public CardDetailPopupController CardDetailPopup = new();
    public string UserIdNumLabel = "", UserNameLabel = "", AdvNameLabel = "", UserRankLabel = "", GenderLabel = "", BirthdayLabel = "", UserCommentLabel = "";

    public TapAction? CardChangeButton, UserIdCopyButton, UserNameButton, AdvNameButton, GenderButton, BirthDayButton, UserCommentButton, SetButton;
    public ViewState CardChangeButton_State, UserIdCopyButton_State, UserNameButton_State, AdvNameButton_State;
    public ViewState GenderButton_State, BirthDayButton_State, UserCommentButton_State, SetButton_State;

    public ViewState NormalViewContent_State, PreviewContent_State;
    public string PreviewUserRankLabel = "", PreviewGenderLabel = "", PreviewUserCommentLabel = "";

    // One title alone, or two side by side; the same once more for the preview.
    public ViewState OnlySetContent_State, TwoSetContent_State, PreviewOnlySetContent_State, PreviewTwoSetContent_State;
    public TapAction? SetPlateButton, SetPinBadgeButton, SetFirstPlateButton, SetFirstPinBadgeButton, SetSecondPlateButton, SetSecondPinBadgeButton;
    public Asset? SetPlateImage, SetFirstPlateImage, SetSecondPlateImage, PreviewSetPlateImage, PreviewSetFirstPlateImage, PreviewSetSecondPlateImage;
    public Asset? SetPinBadgeImage, SetFirstPinBadgeImage, SetSecondPinBadgeImage, PreviewSetPinBadgeImage, PreviewSetFirstPinBadgeImage, PreviewSetSecondPinBadgeImage;
    public ViewState SetPlatePanel_State, SetFirstPlatePanel_State, SetSecondPlatePanel_State;
    public ViewState PreviewSetPlatePanel_State, PreviewSetFirstPlatePanel_State, PreviewSetSecondPlatePanel_State;
    /// <summary>
    /// Panels are spelled Pinbadge but images and buttons PinBadge; ShowTitles builds its names
    /// with exactly this difference.
    /// </summary>
    public ViewState SetPinbadgePanel_State, SetFirstPinbadgePanel_State, SetSecondPinbadgePanel_State;
    public ViewState PreviewSetPinbadgePanel_State, PreviewSetFirstPinbadgePanel_State, PreviewSetSecondPinbadgePanel_State;
}

/// <summary>Who a player is: their favourite card, names, rank, titles and a few words of their own.</summary>
public sealed class WorkHisoryContentController : Controller<WorkHisoryContentViewModel, WorkHisoryContentLinkerModel>
{
    /// <summary>
    /// These must match the values of GenderType in the history.
    /// </summary>
    private const int Male = 0, Female = 1;

    private WorkHisoryContentViewModel _ViewModel = null!;
    private WorkHisoryContentLinkerModel _Linker = null!;
    private WorkHistory _WorkHistory = null!;

    protected override void _Action(WorkHisoryContentViewModel viewModel, WorkHisoryContentLinkerModel? args)
    {
        (_ViewModel, _Linker, _WorkHistory) = (viewModel, args!, args!.WorkHistoryData);
        var isReadOnly = args.IsPreview || args.IsOtherUser;
        ShowEditButtons(!isReadOnly);
        ShowCard();
        ShowWords();
        // The normal layout is filled in read-only mode as well, but stays hidden there because
        // NormalViewContent_State is turned off below.
        ShowTitles("");
        if (isReadOnly)
            ShowTitles("Preview");
        viewModel.NormalViewContent_State = ViewStateUtil.IsVisible(!isReadOnly);
        viewModel.PreviewContent_State = ViewStateUtil.IsVisible(isReadOnly);
        SetEditButtons();
        SetTitleButtons();
    }

    private void ShowEditButtons(bool isEditable)
    {
        // Each entry gets "Button_State" added, so "UserName" sets UserNameButton_State. BirthDay
        // is left out because it has a further condition.
        foreach (var button in new[] { "CardChange", "Set", "UserIdCopy", "UserName", "AdvName", "Gender", "UserComment" })
            _ViewModel[$"{button}Button_State"] = ViewStateUtil.IsVisible(isEditable);
        // A birthday is set once and for all.
        _ViewModel.BirthDayButton_State = ViewStateUtil.IsVisible(isEditable && !_WorkHistory.IsSetBirthDay);
    }

    private void ShowCard()
    {
        // Without a favourite card the view model keeps the card it already has, and no long press
        // is set up.
        if (_WorkHistory.FavoriteCard is not { } card)
            return;
        _ViewModel.Card = new(card)
        {
            ThumRoot_Long = () => _ViewModel.CardDetailPopup.ActionArgs = new()
            {
                MstCardId = card.MstCardId,
                UserId = _Linker.IsOtherUser ? _WorkHistory.UserId : 0,
                ShowSpEffect = true,
                OnCompleteCardDetail = (_, setting) =>
                {
                    // The setting has to be put on the card first, since the two calls after it
                    // redraw the thumbnail from that same card.
                    setting.PutOn(card);
                    CardThumbnailUtil.SetData(_ViewModel.Card, card, isIllustSetting: true, showSpEffect: false);
                    CardThumbnailUtil.StepOut(_ViewModel.Card, card);
                },
            },
        };
        CardThumbnailUtil.StepOut(_ViewModel.Card, card);
    }

    private void ShowWords()
    {
        _ViewModel.UserIdNumLabel = $"{_WorkHistory.UserId}";
        _ViewModel.UserNameLabel = _WorkHistory.UserName;
        // The label shows the name as StoryUtil returns it, while the edit button hands over the
        // stored AdvName.
        _ViewModel.AdvNameLabel = StoryUtil.GetAdvName(_WorkHistory.AdvName);
        _ViewModel.UserRankLabel = _ViewModel.PreviewUserRankLabel = $"{_WorkHistory.UserRank}";
        // An unknown gender keeps the text already in GenderLabel, which is empty on a new view
        // model, and copies it to the preview.
        _ViewModel.GenderLabel = _ViewModel.PreviewGenderLabel = _WorkHistory.GenderType switch
        {
            Female => "女性",
            Male => "男性",
            _ => _ViewModel.GenderLabel,
        };
        _ViewModel.BirthdayLabel = _WorkHistory.IsSetBirthDay ? _WorkHistory.BirthDay : "-";
        _ViewModel.UserCommentLabel = _ViewModel.PreviewUserCommentLabel = _WorkHistory.UserComment;
    }

    /// <param name="layout">What the names of the layout's elements begin with.</param>
    private void ShowTitles(string layout)
    {
        var titles = _Linker.SettingUserAchievements;
        _ViewModel[$"{layout}OnlySetContent_State"] = ViewStateUtil.IsVisible(titles.Length == 1);
        _ViewModel[$"{layout}TwoSetContent_State"] = ViewStateUtil.IsVisible(titles.Length > 1);
        // Zip stops at the shorter side. No titles assign nothing, one title takes the place
        // "Set", two take "SetFirst" and "SetSecond", and a third would be dropped.
        foreach (var (place, title) in (titles.Length == 1 ? new[] { "Set" } : ["SetFirst", "SetSecond"]).Zip(titles))
        {
            // The cast turns the path into an Asset, the type of the image fields, before it is
            // stored by name.
            var (isPlate, picture) = (Util.UserAchieve.IsPlate(title), (Asset)Rpath.UserAchievement(title.ItemType, title.ItemId, title.OptionId));
            // Example: with layout "Preview" and a plate as second title,
            // PreviewSetSecondPlatePanel_State becomes visible,
            // PreviewSetSecondPinbadgePanel_State hidden, and the picture goes to
            // PreviewSetSecondPlateImage.
            _ViewModel[$"{layout}{place}PlatePanel_State"] = ViewStateUtil.IsVisible(isPlate);
            _ViewModel[$"{layout}{place}PinbadgePanel_State"] = ViewStateUtil.IsVisible(!isPlate);
            _ViewModel[$"{layout}{place}{(isPlate ? "Plate" : "PinBadge")}Image"] = picture;
        }
    }

    private void SetEditButtons()
    {
        // These actions read _WorkHistory when tapped, not when wired, so a value changed in the
        // meantime is the one handed over.
        _ViewModel.CardChangeButton = () => _Linker.ShowFavoriteCardPopupAction?.Invoke(_WorkHistory.FavoriteCard, _WorkHistory.CardList);
        _ViewModel.UserIdCopyButton = () =>
        {
            // Copies the label's text, then lets the linker tell the player about it.
            Util.String.CopyClipboard(_ViewModel.UserIdNumLabel);
            _Linker.ShowUserIdCopyPopupAction?.Invoke();
        };
        _ViewModel.UserNameButton = () => _Linker.ShowUserNameChangePopupAction?.Invoke(_WorkHistory.UserName);
        _ViewModel.AdvNameButton = () => _Linker.ShowAdvNameChangePopupAction?.Invoke(_WorkHistory.AdvName);
        _ViewModel.BirthDayButton = () => _Linker.ShowBirthDaySetPopupPopupAction?.Invoke();
        _ViewModel.GenderButton = () => _Linker.ShowGenderChangePopupAction?.Invoke(_WorkHistory.GenderType);
        _ViewModel.UserCommentButton = () => _Linker.ShowUserCommentChangePopupAction?.Invoke(_WorkHistory.UserComment);
    }

    private void SetTitleButtons()
    {
        var titles = _Linker.SettingUserAchievements;
        // A place without a title yields null. Both titles are captured here, so after a change of
        // SettingUserAchievements the buttons need wiring again through _Action.
        var (first, second) = (titles.ElementAtOrDefault(0), titles.ElementAtOrDefault(1));
        _ViewModel.SetPlateButton = _ViewModel.SetPinBadgeButton = () => Choose(0, true, first, null);
        // Adds a second title next to a lone first one: place 1, nothing worn there yet, and the
        // first as the title at the other place.
        _ViewModel.SetButton = () => Choose(1, false, null, first);
        _ViewModel.SetFirstPlateButton = _ViewModel.SetFirstPinBadgeButton = () => Choose(0, true, first, second);
        // Places count from 0, and the titles swap roles: the tapped one comes first, its
        // neighbour second.
        _ViewModel.SetSecondPlateButton = _ViewModel.SetSecondPinBadgeButton = () => Choose(1, true, second, first);

        void Choose(int place, bool isSet, UserAchievement? title, UserAchievement? other) =>
            _Linker.ShowUserAchievementSetPopup?.Invoke(place, isSet, title, other);
    }
}

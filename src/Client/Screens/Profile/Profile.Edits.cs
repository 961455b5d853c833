/*
 * Opens the popups in which players edit their own profile, and takes the results over into the
 * page. A popup gets the current value and a callback; the callback runs through Change, which
 * alters the local answer in _Response, reports it where asked and redraws the work history.
 * Titles worn are a short list whose first place stays filled, and Wear and TakeOff keep it that
 * way.
 */
namespace Clubroom.Client.Screens.Profile;

// What players change about themselves, and what of it shows at once.
public sealed partial class ProfileController
{
    /// <summary>
    /// Reported, because the favourite card is among the values that SendKpi sends. Names and
    /// comments are not among them, so their changes go unreported.
    /// </summary>
    private void ChooseCard(CardDetail? current, CardDetail[] cards) => _ViewModel.FavoriteCardSetPopup.ActionArgs = new()
    {
        CurrentFavoriteCard = current,
        CardList = cards,
        UpdateFavoriteCardAction = card => Change(() => Player.FavoriteCard = card, isReported: true),
    };

    private void AskForName() => _ViewModel.ChangeUserNamePopup.ActionArgs = new()
    {
        CurrentUserName = Player.UserName,
        ShowNgPopupAction = ShowInputError,
        UpdateUserNameAction = name => Change(() => Player.UserName = name),
    };

    private void AskForStoryName() => _ViewModel.ChangeAdvNamePopup.ActionArgs = new()
    {
        CurrentAdvName = Player.AdvName,
        ShowNgPopupAction = ShowInputError,
        UpdateAdvNameAction = name => Change(() => Player.AdvName = name),
    };

    private void AskForComment() => _ViewModel.ChangeUserCommentPopup.ActionArgs = new()
    {
        CurrentUserComment = Player.UserComment,
        ShowNgPopupAction = ShowInputError,
        UpdateUserCommentAction = comment => Change(() => Player.UserComment = comment),
    };

    private void AskForGender() => _ViewModel.GenderSelectPopup.ActionArgs = new()
    {
        GenderType = Player.GenderType,
        UpdateGenderAction = gender => Change(() => Player.GenderType = gender, isReported: true),
    };

    /// <summary>
    /// Takes two popups: the first picks a day, the second asks for confirmation and brings the
    /// change. The closing action of the first is passed on, so that the second can end both. The
    /// birthday and the mark that it is set change together.
    /// </summary>
    private void AskForBirthday() => _ViewModel.BirthDaySetPopup.ActionArgs = new()
    {
        CheckBirthDayPopupAction = (month, day, close) => _ViewModel.BirthdayCheckPopup.ActionArgs = new()
        {
            Month = month,
            Day = day,
            CloseSetPuActuon = close,
            UpdateBirthDayInfoAction = birthday => Change(() => (Player.BirthDay, Player.IsSetBirthDay) = (birthday, true), isReported: true),
        },
    };

    private void ShowInputError() => _ViewModel.InputErrorPopup.ActionArgs = new();

    /// <summary>
    /// Someone else's title, or one's own during the preview, is opened as not belonging to the
    /// player.
    /// </summary>
    private void ShowTitle(UserAchievement title) => _ViewModel.AchievementDetailPopup.ActionArgs = new()
    {
        IsMyAchieve = IsMine && !isCurrentPreview,
        IsPlateAcheive = Util.UserAchieve.IsPlate(title),
        CurrentSetAchieve = _Response.SettingAchievementList,
        UserAchievementData = title,
        UpdateSettingAchieveAction = (place, worn) => Change(() => Wear(place, worn)),
        RemoveSettingAchieveAction = () => Change(TakeOff),
    };

    /// <summary>
    /// Opens the choice of a title for one place. The title at the other place is handed over too,
    /// since choosing it makes the two change places.
    /// </summary>
    private void ChooseTitle(int place, bool isWorn, UserAchievement? title, UserAchievement? other)
    {
        _ViewModel.AchievementSelectPopup.ActionArgs = new()
        {
            SelectSlotNum = place,
            IsNewPinbadge = _Response.IsShowPinbadgeBadge,
            CurrentSelectAchievement = title,
            OtherSetAchievement = other,
            PlateAchievementList = _Response.PlateAchievementList,
            PinBadgeAchievementList = _Response.PinBadgeAchievementList,
            UpdateSettingAchieveAction = (worn, its) => Change(() => Wear(worn, its), isReported: true),
            RemoveSettingAchieveAction = () => Change(TakeOff, isReported: true),
            ChangeNewIconStatus = isPlate =>
            {
                // Clears the mark first, because ShowTitles reads the same flag when it builds the
                // list again.
                SeeTitles(isPlate);
                // The list has a mark of its own for what was new.
                ShowTitles();
            },
        };
        // Opening the choice counts as having seen the plates. Their mark goes out when the server
        // has answered; showAchievePage is left as it is, so the tab may still post for itself.
        _Api(new ProfileReadAchievementTabPost().Body(new() { ShowAchieveType = (int)AchievementListContentController.AchieveTab.Plate }), (_, _) => SeeTitles(isPlate: true));
    }

    /// <summary>A title that sits at the other place changes places with the one here, as on the server.</summary>
    private void Wear(int place, UserAchievement title)
    {
        // Works on a copy, so the array already handed to the contents stays unchanged until
        // ShowWorkHistory passes the new one. With A and B worn, putting B at place 0 first moves
        // A to place 1 and then sets B, which gives B and A.
        var worn = _Response.SettingAchievementList.ToList();
        if (worn.FindIndex(its => Util.UserAchieve.IsSame(its, title)) is >= 0 and var other)
            worn[other] = worn[place];
        // Place counts from 0. With A alone, a new C at place 1 lies past the end and is appended.
        if (place < worn.Count)
            worn[place] = title;
        else
            worn.Add(title);
        _Response.SettingAchievementList = [.. worn];
    }

    /// <summary>
    /// The first title stays, so it is the second place that is emptied. ShowWorkHistory and
    /// SendKpi then get a list with at least one title.
    /// </summary>
    private void TakeOff() => _Response.SettingAchievementList = [_Response.SettingAchievementList[0]];

    private void Change(Action change, bool isReported = false)
    {
        // Comes first, as both the report and the redrawing read the values it changes.
        change();
        if (isReported)
            SendKpi();
        // Draws the history and the page colours again, but not the list of titles.
        ShowWorkHistory();
    }
}

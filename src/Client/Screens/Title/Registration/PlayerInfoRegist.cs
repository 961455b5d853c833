/*
 * Runs the registration as a chain of popups, each started by assigning its ActionArgs and each
 * choosing the next step in its OnComplete. The order is gender, names, name check, birthday,
 * confirmation, registration. Answers are kept in this controller and in the linker, so a step
 * that is opened again is filled with what was entered before. A name the server refuses, at the
 * check or at the registration, leads back to the names. After a successful registration Complete
 * reports it and calls the linker's OnComplete. PlayerName holds the rules for length and
 * blankness that the name popups share.
 */
using System.Globalization;
using Clubroom.Client.Analytics;

namespace Clubroom.Client.Screens.Title.Registration;

/// <summary>What the running story knows of the player; the registration fills it.</summary>
public sealed class PlayerInfoRegistContentLinkerModel
{
    /// <summary>
    /// Written once the server has accepted the gender, and read again when the player returns to
    /// that popup.
    /// </summary>
    public int Gender;

    /// <summary>The name that stories use.</summary>
    public string AdvName = "";

    public Action? OnComplete;
}

public sealed class PlayerInfoRegistContentViewModel : ViewModelBase
{
    public GenderSelectPopupController GenderSelectPopup = new();
    public BirthDaySetPopupController BirthDaySetPopup = new();
    public TutorialUserNamePopupController TutorialUserNamePopup = new();
    public TutorialUserProfileRegistConfirmPopupController TutorialUserProfileRegistConfirmPopup = new();
    public InputErrorPopupController InputErrorPopup = new();
    public AndroidApplicationQuitPopupController AndroidApplicationQuitPopup = new();
}

/// <summary>
/// Gets to know a new player: gender, names and birthday, one popup after the other. The back key leads to the one before,
/// and from the first out of the game.
/// </summary>
public sealed class PlayerInfoRegistContentController : Controller<PlayerInfoRegistContentViewModel, PlayerInfoRegistContentLinkerModel>
{
    private PlayerInfoRegistContentViewModel _ViewModel = null!;
    private PlayerInfoRegistContentLinkerModel _Linker = null!;
    /// <summary>
    /// Kept outside the popup so that the field can be refilled on the way back; _Action empties it
    /// for each run.
    /// </summary>
    private string _userName = "";
    /// <summary>
    /// 0 and 0 stand for no birthday, both before the question and after it was cancelled.
    /// </summary>
    private int _birthMonth, _birthDay;

    protected override void _Action(PlayerInfoRegistContentViewModel viewModel, PlayerInfoRegistContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        (_userName, _birthMonth, _birthDay) = ("", 0, 0);
        SelectGender();
    }

    /// <summary>
    /// Without a former choice Woman only fills the argument, since IsChosen false keeps the popup
    /// from marking it. With isChosen the stored gender is marked and OK is enabled.
    /// </summary>
    private void SelectGender(bool isChosen = false) => _ViewModel.GenderSelectPopup.ActionArgs = new()
    {
        GenderType = isChosen ? _Linker.Gender : (int)Define.Profile.GenderType.Woman,
        IsChosen = isChosen,
        IsTutorial = true,
        UpdateGenderAction = gender => _Linker.Gender = gender,
        OnComplete = _ => SetUserName(),
        OnAndroidBack = AskToQuit,
    };

    private void SetUserName()
    {
        // The popup writes its answers into this same object, so the callback below reads the
        // edited names from it.
        var names = new TutorialUserNamePopupLinkerModel { UserName = _userName, PlayerCharacterName = _Linker.AdvName };
        names.OnComplete = answer =>
        {
            (_userName, _Linker.AdvName) = (names.UserName, names.PlayerCharacterName);
            // The names are stored before this test, so going back to the gender doesn't lose what
            // was typed.
            if (answer == (int)TutorialUserNamePopupViewModel.PopupState.Back)
                SelectGender(isChosen: true);
            else
                CheckName();
        };
        _ViewModel.TutorialUserNamePopup.ActionArgs = names;
    }

    /// <summary>
    /// Asks the server about both names before the birthday, so a refused name comes up early;
    /// Register still has to handle a refusal.
    /// </summary>
    private void CheckName() =>
        _Api(new TutorialCheckNamePost().Body(new() { UserName = _userName, AdvName = _Linker.AdvName }), (answer, _) =>
        {
            if (answer.IsNgWord)
                RefuseName();
            else
                SelectBirthDay();
        });

    /// <summary>
    /// Whatever closes the error popup leads to the names, which still hold the refused text for
    /// editing.
    /// </summary>
    private void RefuseName() => _ViewModel.InputErrorPopup.ActionArgs = new() { OnComplete = _ => SetUserName() };

    private void SelectBirthDay()
    {
        var birthday = new BirthDaySetPopupLinkerModel { BirthMonth = _birthMonth, BirthDay = _birthDay, IsTutorial = true };
        birthday.OnComplete = answer =>
        {
            // Going back leaves the stored birthday as it was; a date picked in the popup but not
            // completed is not taken over.
            if (answer == (int)BirthDaySetPopupViewModel.PopupState.Back)
            {
                SetUserName();
                return;
            }
            // Cancelling skips the birthday and also clears an earlier one: after 5 and 14 were
            // stored, Cancel makes them 0 and 0, and the confirmation says that none is
            // registered.
            var isCancelled = answer == (int)BirthDaySetPopupViewModel.PopupState.Cancel;
            (_birthMonth, _birthDay) = isCancelled ? (0, 0) : (birthday.BirthMonth, birthday.BirthDay);
            Confirm();
        };
        _ViewModel.BirthDaySetPopup.ActionArgs = birthday;
    }

    private void Confirm() => _ViewModel.TutorialUserProfileRegistConfirmPopup.ActionArgs = new()
    {
        UserName = _userName,
        PlayerCharacterName = _Linker.AdvName,
        BirthMonth = _birthMonth,
        BirthDay = _birthDay,
        OnComplete = answer =>
        {
            // 1 is the confirming answer; another one leads to the names, from where the later
            // steps are gone through again.
            if (answer == 1)
                Register();
            else
                SetUserName();
        },
    };

    private void Register()
    {
        // The gender is missing here because its popup has already posted it.
        var data = new TutorialRegisterUserDataSchemaPost { UserName = _userName, AdvName = _Linker.AdvName, BirthMonth = _birthMonth, BirthDay = _birthDay };
        _Api(new TutorialRegisterUserDataPost().Body(data), (_, _) => Complete(), error =>
        {
            // The registration can refuse a name too; the player then passes through the check and
            // the birthday again, with the answers kept.
            if (error.Code == RvbExceptionCode.NG_NAME_CODE)
                RefuseName();
            else
                RvbExceptionManager.ThrowException(error.Code, error.Label, error.ApiError);
        });
    }

    /// <summary>Who quits is asked anew the next time.</summary>
    private void AskToQuit() => _ViewModel.AndroidApplicationQuitPopup.ActionArgs = new()
    {
        OnComplete = answer =>
        {
            if (answer == (int)AndroidApplicationQuitPopupViewModel.PopupState.Ok)
                Clubroom.Engine.Window.App.Quit();
        },
    };

    private void Complete()
    {
        // Sent only after the server has registered the player, with the values that were
        // confirmed.
        KpiEvents.Send("user_profile", () => new Kpi.Profile
        {
            card_id = 1,
            overlimit = 1,
            sex = _Linker.Gender,
            birthday_month = _birthMonth,
            birthday_date = _birthDay,
        });
        TutorialSteps.Send(Define.Analytics.TutorialId.RegisterUserProfile);
        _Linker.OnComplete?.Invoke();
    }
}

/// <summary>What players may call themselves.</summary>
public static class PlayerName
{
    /// <summary>The beginning of a name that has room, without cutting through a character.</summary>
    public static string Cut(string name, int limit = Define.WordInput.USER_NAME_LIMIT_NUM)
    {
        // Counts UTF-16 units but moves by whole text elements. With limit 3 and two letters
        // followed by an emoji of two units, length goes 0, 1, 2; next would be 4, so the loop
        // stops and the two letters are returned. An empty name gives an empty one, and a name
        // within the limit comes back whole.
        var length = 0;
        for (int next; length < name.Length; length = next)
        {
            next = length + StringInfo.GetNextTextElementLength(name, length);
            if (next > limit)
                break;
        }
        return name[..length];
    }

    /// <summary>Nothing is a name, white space is none.</summary>
    public static bool IsBlank(string name) => name.Length > 0 && name.All(char.IsWhiteSpace);
}

/*
 * Lists the students and plays the login bonus scene for one of them or for all in turn. Two
 * toggles, kept opposite to each other, decide whose birthday it is. Play reads that choice at the
 * moment of the tap, and OnComplete leads back to the menu.
 */
using Clubroom.Client.Screens.Missions;

namespace Clubroom.Client.Screens.Debug;

public sealed class DebugBootBirthdayViewModel : ViewModelBase
{
    public RvbToggleViewModel CharacterBirthdayToggle = new(), UserBirthdayToggle = new();
    public RvbScrollViewModel<DebugBootBirthdayPanelViewModel> BirthdayScroll = new();
}

public sealed class DebugBootBirthdayPanelViewModel(string text, TapAction play) : ViewModelBase
{
    public string Label = text;
    public TapAction ScrollButton = play;
}

/// <summary>Plays the birthdays of the students, or the player's with any of them, on any day.</summary>
public sealed class DebugBootBirthdayController : Controller<DebugBootBirthdayViewModel>
{
    /// <summary>
    /// False goes with the students' toggle being on, as it is set at the start.
    /// </summary>
    private bool _PlayUserBirthday;

    protected override void _Action(DebugBootBirthdayViewModel viewModel)
    {
        var (students, player) = (viewModel.CharacterBirthdayToggle, viewModel.UserBirthdayToggle);
        (students.Init, player.Init) = (true, false);
        // Each toggle sets the other to its opposite: switching the students off gives isOn false,
        // so player.Init and the flag become true.
        students.OnValueChange = isOn => player.Init = _PlayUserBirthday = !isOn;
        player.OnValueChange = isOn => students.Init = !(_PlayUserBirthday = isOn);

        var all = MasterUtil.GetTable<MstCharacters>().Where(student => student.type == 1).ToArray();
        viewModel.BirthdayScroll.List =
        [
            new("ID順にすべて再生", () => Play([.. all.Select(student => student.id)])),
            .. all.Select(student => new DebugBootBirthdayPanelViewModel($"{student.id:D5}　{student.name}", () => Play([student.id]))),
        ];
    }

    /// <summary>
    /// LoginBonusIds carries character ids here. The two debug flags are always opposites, so just
    /// one kind of birthday is asked for.
    /// </summary>
    private void Play(int[] students) => _ChangeScene(R.Scenes.LoginBonus, new LoginBonusLinkerModel
    {
        LoginBonusIds = students,
        IntroductionIds = [],
        IsDebugCharacter = !_PlayUserBirthday,
        IsDebugUser = _PlayUserBirthday,
        OnComplete = () => _ChangeScene(R.Scenes.DebugBoot),
    });
}

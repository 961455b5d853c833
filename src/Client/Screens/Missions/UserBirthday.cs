/*
 * Plays the scene in which a student congratulates the player. The controller fills the card and
 * the student from the linker's ApiData, then hands the start of the music and the loading of the
 * voice to SrvnTask, with the queue of steps as what follows. Steps runs the animation, the voice,
 * a wait for a tap, the presents and the end in that order, and a step passes control on by
 * calling its next.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Students;
using static Define.Character;

namespace Clubroom.Client.Screens.Missions;

public sealed class UserBirthdayLinkerModel : LoginBonusLinkerBase
{
    public LoginBonusUserContents ApiData = new();

    /// <summary>Plays an animation of the scene around the screen.</summary>
    public Action<AnimModel>? SetUserBirthdayAnim;

    /// <summary>Hands over the presents, but does not tell the server.</summary>
    public bool IsDebug;
}

public sealed class UserBirthdayViewModel : TapToGoOnViewModel
{
    public Asset? CharacterMessageImage;
    public string BirthMonth = "", BirthDay = "";
    public string UserNameLabel = "", UserNameSuffix = "";
    public StudentColoursModel? Colours;
    public StandCharaViewModel StandCharacter = new();
    public CharaLabelViewModel CharaSerif = new();
    public SoundViewModel Voice = new();
}

/// <summary>A student congratulates the player on their birthday.</summary>
public sealed class UserBirthdayController : Controller<UserBirthdayViewModel, UserBirthdayLinkerModel>
{
    private const int BGM_ID = 2, BirthdayVoice = 10;

    private UserBirthdayViewModel _ViewModel = null!;
    private UserBirthdayLinkerModel _Linker = null!;

    protected override void _Action(UserBirthdayViewModel viewModel, UserBirthdayLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        _Linker.ActionEnd = () => _ActionEnd();
        viewModel.ScreenTap_State = ViewState.Invisible;
        WriteCard(_Linker.ApiData);
        ShowStudent(MasterUtil.Get<MstCharacters>(_Linker.ApiData.CharacterId));
        SrvnTask.Start([done => _Linker.StartWithBgm(BGM_ID, done), LoadVoice], () => SrvnQueue.Start(new(Steps())));
    }

    private void WriteCard(LoginBonusUserContents player)
    {
        _ViewModel.BirthMonth = $"{player.Month}";
        _ViewModel.BirthDay = $"{player.Day}";
        _ViewModel.UserNameLabel = player.UserName;
    }

    private void ShowStudent(MstCharacters student)
    {
        _ViewModel.Colours = new(student.id);
        _ViewModel.StandCharacter = new() { AssetPath = Rpath.StandChara(student.id, Define.Character.SCHOOL_UNIFORM), MstCharaId = student.id };
        _ViewModel.CharacterMessageImage = Rpath.UserBirthdayMessage(student.id);
        _ViewModel.UserNameSuffix = student.callPlayer ?? "";
        // The line is picked by bonus type and by student, so MstLoginBonus must be set before
        // this runs. A student or line without text gives an empty label.
        _ViewModel.CharaSerif = new()
        {
            MstChara = student,
            NameLabel = student.name ?? "",
            MessageLabel = MasterUtil.GetFirst<MstLoginBonusSerifs>(line => line.loginBonusType == _Linker.MstLoginBonus!.bonusType && line.mstCharacterId == student.id).serif ?? "",
        };
    }

    /// <summary>
    /// Loaded in the paused state, so nothing is heard until Steps sets it to Play; done is called
    /// once loading has finished.
    /// </summary>
    private void LoadVoice(Action done) => _ViewModel.Voice = new()
    {
        LoadPath = Rpath.Voice(_Linker.ApiData.CharacterId, BirthdayVoice),
        MstCharaId = _Linker.ApiData.CharacterId,
        Type = SoundManager.Types.Voice,
        State = SoundModel.States.Pause,
        OnLoaded = _ => done(),
    };

    private IEnumerable<SrvnQueue.Action> Steps()
    {
        var rewards = LoginBonusLinkerBase.FindRewards(_Linker.ApiData.MstLoginBonusId, _Linker.ApiData.GetRewardOrder);
        yield return next =>
        {
            _Linker.OnStart?.Invoke(true);
            // The queue goes on when this animation completes, so SetUserBirthdayAnim has to be
            // set for the later steps to run.
            _Linker.SetUserBirthdayAnim?.Invoke(new AnimModel().Add("birthday_user").OnComplete(next));
        };
        yield return next =>
        {
            _ViewModel.StandCharacter.FaceId = FaceType.Smile;
            _ViewModel.Voice.State = SoundModel.States.Play;
            // Called at once rather than at the end of the voice, so the player can tap while the
            // student is still speaking.
            next();
        };
        yield return _ViewModel.AwaitTap;
        // Without rewards both steps drop out, the post to the server included. With rewards the
        // post comes after Give has finished, and a debug run leaves it out.
        if (rewards.Length > 0)
        {
            yield return next => _Linker.Give(rewards, next);
            if (!_Linker.IsDebug)
                yield return next => _Api(new LoginBonusPlayedPost().Body(new() { mst_login_bonus_id = _Linker.MstLoginBonus!.id }), (_, _) => next());
        }
        // The last step ignores its next, as nothing follows. The voice is stopped first because
        // an early tap may have cut in on it.
        yield return _ =>
        {
            _ViewModel.Voice.State = SoundModel.States.Stop;
            _Linker.OnComplete?.Invoke();
        };
    }
}

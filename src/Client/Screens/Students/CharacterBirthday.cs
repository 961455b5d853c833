/*
 * Plays a student's birthday party as a fixed chain of animations, voices and taps, with one
 * controller for each party layout. _Action starts the loaders and begins the queue from Steps
 * once they have all reported done. The loaders leave voices, stands and music in shared fields,
 * and the steps set the sounds going later. Each step but the last passes control on through next,
 * for instance when its animation ends. Subclasses supply the layout, the clip name and, for the
 * second and third party, a logo through LoadLogo and ShowLogo.
 */
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Missions;
using static Define.Character;

namespace Clubroom.Client.Screens.Students;

public sealed class CharacterBirthdayLinkerModel : LoginBonusLinkerBase
{
    /// <summary>Whose birthday it is, and who tells of it.</summary>
    public LoginBonusCharacterContents ApiData = new();

    /// <summary>Hands over the presents, but does not tell the server.</summary>
    public bool IsDebug;

    /// <summary>A memory: the party alone.</summary>
    public bool IsDirectionOnly;
}

public class CharacterBirthdayViewModel : TapToGoOnViewModel
{
    public AnimModel? AnimModel;
    /// <summary>
    /// Voice01 is the host's, Voice02 that of the student who is celebrated.
    /// </summary>
    public SoundViewModel Voice01 = new(), Voice02 = new();
    public string CharacterNameLabel = "";
    public StudentColoursModel? Colours;
    public CharaLabelViewModel CharaSerifLabel = new();

    /// <summary>Who tells of the birthday, and whose it is.</summary>
    public StandCharaViewModel HostStand = new(), BirthdayStand = new();

    /// <summary>Takes the pictures of this year's party.</summary>
    public SceneObject? AtlasAttacher;
}

/// <summary>
/// A student's birthday party. The student of the home screen whispers in the dark, then the light goes on for the one who is
/// celebrated, and she shares her presents.
/// </summary>
/// <param name="party">The layout of the party, which differs from year to year.</param>
/// <param name="shot">What the clips of its surprise are named after.</param>
public abstract class CharacterBirthdayControllerBase<T>(string party, string shot) : Controller<T, CharacterBirthdayLinkerModel>
    where T : CharacterBirthdayViewModel
{
    private const int BGM_ID = 2, HostVoice = 11, BirthdayVoice = 12;

    private T _ViewModel = null!;
    private CharacterBirthdayLinkerModel _Linker = null!;
    /// <summary>
    /// Null until LoadBgm delivers, and for the whole party if the linker has no SetBgm.
    /// </summary>
    private SoundModel? _bgm;

    /// <summary>
    /// The party CharacterBirthday02, for example, leads to CharacterBirthday02.prefab in this
    /// folder.
    /// </summary>
    protected sealed override string _SharedPath => $"Assets/App/Scenes/CharacterBirthday/AssetBundles/{party}.prefab";

    private LoginBonusCharacterContents ApiData => _Linker.ApiData;

    /// <summary>
    /// Goes into the paths of the atlas and the logo, so MstLoginBonus must be set even for a
    /// memory.
    /// </summary>
    private int Year => _Linker.MstLoginBonus!.birthdayAssetId;

    protected sealed override void _Action(T viewModel, CharacterBirthdayLinkerModel? args)
    {
        (_ViewModel, _Linker, _bgm) = (viewModel, args!, null);
        _Linker.ActionEnd = () => _ActionEnd();
        // Clears the current music, so the opening plays without it until GivePresents sets the
        // new one.
        _Sound.Bgm = null;
        viewModel.ScreenTap_State = ViewState.Invisible;
        ShowWho();
        // Each of the five loaders must call done, or the steps don't begin. The base LoadLogo
        // does so at once, which lets a party without a logo pass.
        SrvnTask.Start([LoadPictures, LoadBgm, LoadHost, LoadStudent, done => LoadLogo(viewModel, Rpath.CharacterBirthdayPrefab(ApiData.CharacterId, Year), done)],
            () => SrvnQueue.Start(new(Steps())));
    }

    /// <summary>Not every year's party has a logo.</summary>
    protected virtual void LoadLogo(T viewModel, string path, Action onLoaded) => onLoaded();

    protected virtual void ShowLogo(T viewModel) { }

    private void ShowWho()
    {
        // Part of the key to the host's line. The method is shared, so the later parties look up
        // their line under this same type.
        const int birthday = (int)Define.LoginBonus.LoginBonusTypes.CharacterBirthday_1st;
        var (student, host) = (MasterUtil.Get<MstCharacters>(ApiData.CharacterId), MasterUtil.Get<MstCharacters>(ApiData.MypageCharacterId));
        _ViewModel.CharacterNameLabel = student.name ?? "";
        _ViewModel.Colours = new(student.id);
        // The words are the host's, so name and line are hers, while the name label and the
        // colours above belong to the celebrated student.
        _ViewModel.CharaSerifLabel = new()
        {
            MstChara = host,
            NameLabel = host.name ?? "",
            MessageLabel = MasterUtil.GetFirst<MstLoginBonusSerifs>(line => line.mstCharacterId == host.id && line.loginBonusType == birthday).serif ?? "",
        };
    }

    private void LoadPictures(Action done)
    {
        var path = Rpath.CharacterBirthdayAtlas(ApiData.CharacterId, Year);
        AssetManager.Load<SpriteAtlas>(path, true, atlas =>
        {
            // Without an attacher the pictures are not set, but done is still called and the party
            // goes on.
            _ViewModel.AtlasAttacher?.Get<AtlasAttacher>()?.SetAtlas(atlas);
            // Registered only once the atlas has arrived, so that the unload answers a finished
            // load.
            OnActionEnd = () => AssetManager.Unload(path);
            done();
        });
    }

    private void LoadBgm(Action done)
    {
        // No loader means a party without music; done must be called all the same, or the steps
        // would wait for it.
        if (_Linker.SetBgm is not { } load)
        {
            done();
            return;
        }
        load(BGM_ID, bgm =>
        {
            // Only kept here; GivePresents starts it.
            _bgm = bgm;
            done();
        });
    }

    /// <summary>
    /// Reports done when both voice and stand are loaded, so neither is missing when the first
    /// animation begins.
    /// </summary>
    private void LoadHost(Action done) => SrvnTask.Start(
    [
        loaded => _ViewModel.Voice01 = LoadVoice(ApiData.MypageCharacterId, HostVoice, loaded),
        loaded => _ViewModel.HostStand = LoadStand(ApiData.MypageCharacterId, Define.Character.SCHOOL_UNIFORM, loaded),
    ], done);

    private void LoadStudent(Action done) => SrvnTask.Start(
    [
        loaded => _ViewModel.Voice02 = LoadVoice(ApiData.CharacterId, BirthdayVoice, loaded),
        loaded => _ViewModel.BirthdayStand = LoadStand(ApiData.CharacterId, Define.Character.STAGE_COSTUME, loaded),
    ], done);

    /// <summary>
    /// The voice is created paused: it loads now and is heard when a step sets its state to Play.
    /// </summary>
    private static SoundViewModel LoadVoice(int student, int voice, Action onLoaded) => new()
    {
        LoadPath = Rpath.Voice(student, voice),
        MstCharaId = student,
        Type = SoundManager.Types.Voice,
        State = SoundModel.States.Pause,
        OnLoaded = _ => onLoaded(),
    };

    private static StandCharaViewModel LoadStand(int student, int costume, Action onLoaded) =>
        new() { AssetPath = Rpath.StandChara(student, costume), MstCharaId = student, FaceId = FaceType.Smile, OnLoaded = onLoaded };

    /// <summary>
    /// Yields the steps in the order in which they play. The linker's flags decide on two of them:
    /// a normal party has presents and the message to the server, IsDebug drops the message, and
    /// IsDirectionOnly drops both.
    /// </summary>
    private IEnumerable<SrvnQueue.Action> Steps()
    {
        yield return next =>
        {
            _Linker.OnStart?.Invoke(true);
            Play("birthday_character_in_01", next);
        };
        yield return next =>
        {
            _ViewModel.Voice01.State = SoundModel.States.Play;
            Play("birthday_character_in_02", next);
        };
        yield return _ViewModel.AwaitTap;
        // With the shot 2nd the clips are birthday_character_2nd_shot_01 and
        // birthday_character_2nd_shot_02, so the value must fit the names of the party's clips.
        yield return next => Play($"birthday_character_{shot}_shot_01", next);
        yield return next =>
        {
            // Cuts the host off if she is still speaking, so that the two voices don't overlap.
            _ViewModel.Voice01.State = SoundModel.States.Stop;
            _ViewModel.Voice02.State = SoundModel.States.Play;
            ShowLogo(_ViewModel);
            Play($"birthday_character_{shot}_shot_02", next);
        };
        yield return _ViewModel.AwaitTap;
        if (!_Linker.IsDirectionOnly)
            yield return GivePresents;
        yield return next => Play("birthday_character_out", next);
        // Comes after the presents and the closing animation, and holds back OnComplete until the
        // call returns. Neither argument of the callback is looked at.
        if (!_Linker.IsDirectionOnly && !_Linker.IsDebug)
            yield return next => _Api(new LoginBonusPlayedPost().Body(new() { mst_login_bonus_id = _Linker.MstLoginBonus!.id }), (_, _) => next());
        // Ignores next, as nothing follows; the caller takes over through OnComplete.
        yield return _ =>
        {
            _ViewModel.Voice02.State = SoundModel.States.Stop;
            _ViewModel.Voice01.LoadPath = _ViewModel.Voice02.LoadPath = "";
            _Linker.OnComplete?.Invoke();
        };
    }

    /// <summary>
    /// Locks the input, then assigns a fresh AnimModel whose completion calls next, so the queue
    /// moves on when the animation has ended.
    /// </summary>
    private void Play(string key, Action next)
    {
        _Input.Lock = true;
        _ViewModel.AnimModel = new AnimModel().Add(key).OnComplete(next);
    }

    private void GivePresents(Action next)
    {
        if (_bgm is { } bgm)
        {
            bgm.State = SoundModel.States.Play;
            _Sound.Bgm = bgm;
        }
        // Passes next on, so the closing animation waits until the linker is through with the
        // rewards.
        _Linker.Give(LoginBonusLinkerBase.FindRewards(ApiData.MstLoginBonusId, ApiData.GetRewardOrder), next);
    }
}

/// <summary>The first birthday that the player spends with a student: a surprise in the music room.</summary>
public sealed class CharacterBirthdayController() : CharacterBirthdayControllerBase<CharacterBirthdayViewModel>("CharacterBirthday01", "1st");

/// <summary>
/// Not sealed, because the third party's view model derives from it to meet the constraint on T.
/// </summary>
public class CharacterBirthday2ndViewModel : CharacterBirthdayViewModel
{
    public ViewState CharacterBirthdayLogo_State = ViewState.Invisible;
    public CharacterBirthdayLogoController CharacterBirthdayLogo = new();
}

/// <summary>A party with a logo, which comes with the light.</summary>
public abstract class CharacterBirthdayWithLogoController<T>(string party, string shot) : CharacterBirthdayControllerBase<T>(party, shot)
    where T : CharacterBirthday2ndViewModel
{
    private Action? _playLogoAnim;

    protected override void LoadLogo(T viewModel, string path, Action onLoaded)
    {
        // Forgets the animation of an earlier run, so that ShowLogo can't play it for a new logo.
        _playLogoAnim = null;
        viewModel.CharacterBirthdayLogo_State = ViewState.Invisible;
        viewModel.CharacterBirthdayLogo.LoadPath = path;
        // The logo's controller calls OnLoaded with the action that plays its animation. That is
        // stored before onLoaded reports, since the report may start the steps that need it.
        viewModel.CharacterBirthdayLogo.ActionArgs = new()
        {
            OnLoaded = play =>
            {
                _playLogoAnim = play;
                onLoaded();
            },
        };
    }

    protected override void ShowLogo(T viewModel)
    {
        // LoadLogo has hidden the logo, so it must be shown before its animation plays.
        viewModel.CharacterBirthdayLogo_State = ViewState.Normal;
        _playLogoAnim?.Invoke();
    }
}

/// <summary>The second birthday, on the roof.</summary>
public sealed class CharacterBirthday2ndController() : CharacterBirthdayWithLogoController<CharacterBirthday2ndViewModel>("CharacterBirthday02", "2nd");

public sealed class CharacterBirthday3rdViewModel : CharacterBirthday2ndViewModel;

/// <summary>The third birthday, on the stage.</summary>
public sealed class CharacterBirthday3rdController() : CharacterBirthdayWithLogoController<CharacterBirthday3rdViewModel>("CharacterBirthday03", "3rd");

/*
 * Runs the chain of screens after login. The ids of bonuses and introductions come from the linker
 * or the server, and each becomes a step of one queue that ends in Leave. A step that has
 * something to show passes a fresh linker to Start, which ties the screen to the scene:
 * background, music, modal, input lock and white cover. The screen calls OnStart when it is ready
 * and OnComplete when it is over, and then the queue goes on. The scene itself is shown once, with
 * the first screen, and _IsShowScene tells the later ones.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Screens.Title;
using static Define.LoginBonus;

namespace Clubroom.Client.Screens.Missions;

public sealed class LoginBonusViewModel : ViewModelBase
{
    public NormalLoginBonusController NormalLoginBonus = new();
    public CampaignLoginBonusController CampaignLoginBonus = new();
    public ComebackLoginBonusController ComebackLoginBonus = new();
    public OrlenLoginBonusController Orlen = new();
    public AprilFoolLoginBonusController AprilFool = new();
    public HarfAnniversaryLiveLoginBonusController HarfAnniversaryLive = new();
    public SpecialLoginBonusController SpecialLoginBonus = new();
    public CharacterBirthdayController CharacterBirthday01 = new();
    public CharacterBirthday2ndController CharacterBirthday02 = new();
    public CharacterBirthday3rdController CharacterBirthday03 = new();
    public UserBirthdayController UserBirthday = new();
    public AnimModel? UserBirthday_Anim;
    public IntroductionController Introduction = new();
    /// <summary>
    /// These screens are part of the scene and start hidden. A step turns its own on before Start,
    /// and the end of any screen turns all three off.
    /// </summary>
    public ViewState NormalLoginBonus_State = ViewState.Invisible, CampaignLoginBonus_State = ViewState.Invisible, Introduction_State = ViewState.Invisible;

    public Asset? BackgroundImage;
    public ItemReceiveModalController ItemReceiveModal = new();

    /// <summary>Covers the change from one to the next.</summary>
    public AnimModel? WhiteAnim;
}

/// <summary>Shows one after another what the player gets for coming today, then what is new, and goes home.</summary>
public sealed partial class LoginBonusController : Controller<LoginBonusViewModel, LoginBonusLinkerModel>
{
    private const string White = "loginbonus_white_in_out";

    private LoginBonusViewModel _ViewModel = null!;
    private LoginBonusLinkerModel _Linker = null!;
    /// <summary>
    /// The linker of the latest Start, kept so that _OnShowScene can reach the screen that is
    /// waiting when the scene appears.
    /// </summary>
    private LoginBonusLinkerBase? _PlayingLinker;
    private SoundModel? _bgm;
    private int _bgmId;
    private bool _IsShowScene;

    protected override void _Action(LoginBonusViewModel viewModel, LoginBonusLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args ?? new());
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = nameof(SceneDefine.ContentId.LoginBonus) });
        StandCharaContentController.PlaySerifListDay.Clear();
        // Both lists must be given to do without the request; if one is null, the other is ignored
        // and the server is asked. An empty array counts as given.
        if (_Linker is { LoginBonusIds: { } bonuses, IntroductionIds: { } introductions })
        {
            Begin(bonuses, introductions);
            return;
        }
        _Api(new LoginBonusCheckPost(), (due, _) =>
        {
            Util.Date.CheckLoginBonus();
            Begin(due.MstLoginBonusIds, due.MstIntroductionId);
        });
    }

    /// <summary>
    /// Bonuses come before introductions, each in the order given: bonuses 5 and 8 with
    /// introduction 2 make three steps, then Leave. A step that never calls next would hold up the
    /// queue, so the branches that skip a bonus call it too.
    /// </summary>
    private void Begin(int[] bonuses, int[] introductions) => SrvnQueue.Start(
        new([.. bonuses.Select(id => (SrvnQueue.Action)(next => _ExecLoginBonus(id, next))), .. introductions.Select(id => (SrvnQueue.Action)(next => _Introduction(id, next)))]), Leave);

    private void Leave()
    {
        if (_Linker.OnComplete is { } onComplete)
            onComplete();
        else
            _ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)SceneDefine.ContentId.Mypage, ContentLinker = new MypageLinker() });
    }

    private void _ExecLoginBonus(int id, Action next)
    {
        // Comes before the lookup because the id is then a student's and not that of a bonus.
        if (_Linker.IsDebugCharacter || _Linker.IsDebugUser)
        {
            TryBirthday(id, next);
            return;
        }
        if (MasterUtil.Find<MstLoginBonuses>(id) is not { } bonus)
        {
            Log.Warning($"There is no login bonus {id}.");
            next();
            return;
        }
        // Only the types whose screen is part of the scene do without a layout path. A type
        // unknown here is logged and passed over.
        switch ((LoginBonusTypes)bonus.bonusType)
        {
            case LoginBonusTypes.Normal:
                _Normal(bonus, next);
                break;
            case LoginBonusTypes.Campaign or LoginBonusTypes.CampaignNonCharacter:
                _ViewModel.CampaignLoginBonus_State = ViewState.Normal;
                _Campaign(_ViewModel.CampaignLoginBonus, null, bonus, next);
                break;
            case LoginBonusTypes.Comeback:
                _Comeback(bonus, next);
                break;
            case LoginBonusTypes.CharacterBirthday_1st or LoginBonusTypes.CharacterBirthday_2nd or LoginBonusTypes.CharacterBirthday_3rd:
                _CharacterBirthday(bonus, next);
                break;
            case LoginBonusTypes.UserBirthday:
                _UserBirthday(bonus, next);
                break;
            case LoginBonusTypes.Orlen:
                _Campaign(_ViewModel.Orlen, Rpath.LoginBonus("Orlen"), bonus, next);
                break;
            case LoginBonusTypes.AprilFool:
                _Campaign(_ViewModel.AprilFool, Rpath.LoginBonus("AprilFool"), bonus, next);
                break;
            case LoginBonusTypes.HarfAnniversaryLive:
                _Campaign(_ViewModel.HarfAnniversaryLive, Rpath.LoginBonus("HarfAnniversaryLive"), bonus, next);
                break;
            case LoginBonusTypes.Special:
                _Campaign(_ViewModel.SpecialLoginBonus, Rpath.SpecialLoginBonus(id), bonus, next);
                break;
            default:
                Log.Warning($"There is no screen for the login bonus {id}.");
                next();
                break;
        }
    }

    private void _Normal(MstLoginBonuses bonus, Action next) => _Api(new LoginBonusNormalPost(), (answer, _) =>
    {
        _ViewModel.NormalLoginBonus_State = ViewState.Normal;
        Start(_ViewModel.NormalLoginBonus, new NormalLoginBonusLinkerModel { ApiData = answer }, bonus, next);
    });

    private void _Comeback(MstLoginBonuses bonus, Action next) => _Api(new LoginBonusComebackPost(), (answer, _) =>
    {
        _ViewModel.ComebackLoginBonus.LoadPath = Rpath.LoginBonus("ComebackLoginBonus");
        Start(_ViewModel.ComebackLoginBonus, new ComebackLoginBonusLinkerModel { ApiData = answer }, bonus, next);
    });

    /// <summary>All campaigns are asked for at once.</summary>
    /// <param name="layout">What the screen is loaded from; null if it is part of the scene.</param>
    private void _Campaign<T, TLinker>(Controller<T, TLinker> screen, string? layout, MstLoginBonuses bonus, Action next)
        where T : ViewModelBase where TLinker : CampaignBonusLinkerBase, new()
    {
        // The first campaign stores the answer in the linker and later ones find their own entry
        // in it, so two campaigns in a row cost one request. A caller may also bring the answer
        // along.
        if (_Linker.CampaignApiData is { } campaigns)
        {
            _ActionCampaign(campaigns, screen, layout, bonus, next);
            return;
        }
        _Api(new LoginBonusCampaignPost(), (answer, _) =>
        {
            _Linker.CampaignApiData = answer;
            _ActionCampaign(answer, screen, layout, bonus, next);
        });
    }

    /// <summary>A campaign that has ended meanwhile is passed over.</summary>
    private void _ActionCampaign<T, TLinker>(LoginBonusCampaignContents campaigns, Controller<T, TLinker> screen, string? layout, MstLoginBonuses bonus, Action next)
        where T : ViewModelBase where TLinker : CampaignBonusLinkerBase, new()
    {
        if (Array.Find(campaigns.CampaignLoginBonusData, data => data.MstLoginBonusId == bonus.id) is not { } today)
        {
            Log.Warning($"loginbonus/campginを実行するときには終了していた --> {bonus.id}");
            next();
            return;
        }
        // Set before Start, which hands the screen its arguments.
        if (layout is not null)
            screen.LoadPath = layout;
        Start(screen, new TLinker { ApiData = today }, bonus, next);
    }

    private void _Introduction(int id, Action next)
    {
        _ViewModel.Introduction_State = ViewState.Normal;
        Start(_ViewModel.Introduction, new IntroductionLinkerModel { MstMovieId = id }, null, next);
    }

    /// <summary>Gives a screen what it needs of the scene. It ends once, behind the white.</summary>
    private void Start<T, TLinker>(Controller<T, TLinker> screen, TLinker linker, MstLoginBonuses? bonus, Action next)
        where T : ViewModelBase where TLinker : LoginBonusLinkerBase
    {
        // Belongs to this one run of a screen. A skip and the regular end may both call
        // OnComplete, and without this flag next would run twice for one step.
        var isOver = false;
        _PlayingLinker = linker;
        linker.MstLoginBonus = bonus;
        linker.IsShowScene = _IsShowScene;
        linker.SetBgm = SetBgm;
        linker.SetBg = (path, onLoaded) => _ViewModel.BackgroundImage = new Asset(path) { OnLoadComplete = onLoaded };
        linker.ShowModal = modal => _ViewModel.ItemReceiveModal.ActionArgs = modal;
        // Plays the white animation backwards to uncover the screen. Screens other than campaigns
        // get their lock state at once, campaigns only when the cover is gone.
        linker.OnStart = isLocked =>
        {
            // A campaign waits for a tap at once, but not before the player can see it.
            var isCampaign = linker is CampaignBonusLinkerBase;
            _Input.Lock = isLocked || isCampaign;
            _ViewModel.WhiteAnim = new AnimModel().Add(White, timeScale: -1).OnComplete(() =>
            {
                if (isCampaign)
                    _Input.Lock = isLocked;
            });
        };
        linker.OnComplete = () =>
        {
            if (isOver)
                return;
            // Input stays locked through the change; in this class only the next screen's OnStart
            // releases it.
            isOver = _Input.Lock = true;
            _ViewModel.WhiteAnim = new AnimModel().Add(White).OnComplete(() =>
            {
                // Runs once the white animation is complete. The states are cleared before next,
                // because the following step may set its own to Normal within that call and would
                // be hidden again if the order were turned round.
                linker.ActionEnd?.Invoke();
                _ViewModel.NormalLoginBonus_State = _ViewModel.CampaignLoginBonus_State = _ViewModel.Introduction_State = ViewState.Invisible;
                next();
            });
        };
        // All callbacks must be on the linker by now, since the screen works with them from here
        // on. The scene is shown only after this, so the first screen has its arguments
        // beforehand.
        screen.ActionArgs = linker;
        if (_IsShowScene)
            return;
        _ShowScene(_OnShowScene);
    }

    private void _OnShowScene()
    {
        // Both flags are needed: the field for linkers yet to come, the property for the one
        // already playing, which was given false in Start.
        _IsShowScene = _PlayingLinker!.IsShowScene = true;
        _PlayingLinker.ShowSceneAction?.Invoke();
    }

    /// <summary>
    /// Keeps one sound model for as long as the id stays the same. The campaign and comeback
    /// screens both ask for 2, so the second of them gets the same model and _Sound.Bgm is not set
    /// again. A new model begins paused, and it is left to the receiver to start it.
    /// </summary>
    private void SetBgm(int id, Action<SoundModel> onLoaded)
    {
        if (_bgm is null || _bgmId != id)
        {
            (_bgm, _bgmId) = (new SoundModel(Rpath.Bgm(id)) { State = SoundModel.States.Pause }, id);
            Define.Sound.SetLoop(_bgm, Define.Sound.BgmType.Normal, id);
            _Sound.Bgm = _bgm;
        }
        // Called within SetBgm itself, for a new model as for a kept one, so the caller must be
        // ready for it before SetBgm returns.
        onLoaded(_bgm);
    }
}

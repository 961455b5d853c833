using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Home;

namespace Clubroom.Client.Screens.Title;

public sealed class TitleViewModel : ViewModelBase
{
    public TitleContentController TitleContents = new();
}

/// <summary>What the title looks and sounds like, and what the server said about the player.</summary>
public sealed class TitleContentLinkerModel
{
    public SoundModel? BrandVoiceModel, TitleVoiceModel, StartVoiceModel;
    public SoundModel? SeModel;
    public SoundModel? TitleBgmModel;
    public string TitleAssetPath = "";

    /// <summary>Set by the content, which goes on from here once it can be seen.</summary>
    public Action? OnShowScene;

    /// <summary>Whether the server has yet to be asked for the title: on a fresh phone that is done while it shows.</summary>
    public bool IsSkipTitleApi;

    public int UserId;
    public bool IsTermsServiceUpdate;
    public Define.Support.TermsServiceType TermsServiceType;

    public void TakeOver(TitleContents title)
    {
        (UserId, IsTermsServiceUpdate) = (title.UserId, title.IsTermsServiceUpdate);
        TermsServiceType = (Define.Support.TermsServiceType)title.TermsServiceType;
    }
}

/// <summary>Chooses picture and sounds of the title: those of the day, or the built-in ones for who has never logged in.</summary>
public sealed class TitleController : Controller<TitleViewModel>
{
    private const string DEFAULT_BRAND_VOICE_PATH = "Assets/App/Scenes/Title/Resources/title_voice_1.wav";
    private const string DEFAULT_TITLE_VOICE_PATH = "Assets/App/Scenes/Title/Resources/title_voice_2.wav";
    private const string DEFAULT_START_VOICE_PATH = "Assets/App/Scenes/Title/Resources/title_voice_3.wav";
    private const string SE_PATH = "Assets/App/Scenes/Title/Resources/title_se_1.wav";
    private const int DEFAULT_PREFAB_ID = 1;
    private const int APRIL_FOOL_BG_ID = 5;
    private const int DEFAULT_BG_ID = 1;

    /// <summary>The built-in title music.</summary>
    public const string DEFAULT_BGM_PATH = "Assets/App/Scenes/Title/Resources/title_bgm_1.wav";

    /// <summary>Takes over what a title answer says to the whole game.</summary>
    internal static void TakeOver(TitleContents title)
    {
        Util.Kpi.PtgId = title.PtgUserId;
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = nameof(SceneDefine.ContentId.Title) });
        Util.HelpPopup.Init(title.DisplayedTutorialMstIds, title.DisplayedEventTutorialMstIds);
    }

    protected override void _Action(TitleViewModel viewModel)
    {
        Util.Config.InitConfig();
        StandCharaContentController.PlaySerifListGameStart.Clear();
        SpineReversePathData.Init();
        if (ControllerBase.NowAuthState != AuthState.Complte)
        {
            Show(viewModel, DefaultTitle());
            return;
        }
        _Api(new TitleGet(), (title, _) =>
        {
            TakeOver(title);
            Util.Date.CheckDateUpdate();
            Show(viewModel, TitleOfTheDay(title));
        });
    }

    private void Show(TitleViewModel viewModel, TitleContentLinkerModel linker)
    {
        viewModel.TitleContents.ActionArgs = linker;
        _ShowScene(() => linker.OnShowScene?.Invoke(), isSync: true);
    }

    private static TitleContentLinkerModel DefaultTitle() => new()
    {
        BrandVoiceModel = DEFAULT_BRAND_VOICE_PATH,
        TitleVoiceModel = DEFAULT_TITLE_VOICE_PATH,
        StartVoiceModel = DEFAULT_START_VOICE_PATH,
        SeModel = SE_PATH,
        TitleBgmModel = Bgm(DEFAULT_BGM_PATH, DEFAULT_BG_ID),
        TitleAssetPath = Rpath.TitlePrefab(Util.Date.CheckAprilFool() ? APRIL_FOOL_BG_ID : DEFAULT_PREFAB_ID),
        IsSkipTitleApi = true,
    };

    private static TitleContentLinkerModel TitleOfTheDay(TitleContents title)
    {
        var linker = new TitleContentLinkerModel
        {
            BrandVoiceModel = Rpath.Voice(title.CharacterId, title.BrandVoiceId),
            TitleVoiceModel = Rpath.Voice(title.CharacterId, title.TitleVoiceId),
            StartVoiceModel = Rpath.Voice(title.CharacterId, title.StartVoiceId),
            SeModel = SE_PATH,
            TitleBgmModel = Bgm(Rpath.Bgm(title.BgmId), title.BgmId),
            TitleAssetPath = Rpath.TitlePrefab(title.TitleAssetId),
        };
        linker.TakeOver(title);
        return linker;
    }

    private static SoundModel Bgm(string path, int id)
    {
        SoundModel bgm = path;
        Define.Sound.SetLoop(bgm, Define.Sound.BgmType.Normal, id);
        return bgm;
    }
}

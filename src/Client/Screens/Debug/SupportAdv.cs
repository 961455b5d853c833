/*
 * Picks a story by kind and id, or takes a pasted script, and starts it after checking that its
 * assets are there. Saved choices are read into one AdvLinker, _story, which the rolls, inputs and
 * toggle change and save again, and which is handed to the story scene. The decrypted story list
 * fills the roll of kinds, and the chosen kind fills the roll of ids. Settings, sound and asset
 * checks are panels of the same scene that take the place of the main one and return through
 * GoBack.
 */
using System.Globalization;
using System.Text;
using Clubroom.Client.Screens.Stories;
using Clubroom.Client.Story;
using Clubroom.Engine.Ui;
using static Define.Story;

namespace Clubroom.Client.Screens.Debug;

public sealed class SupportAdvViewModel : ViewModelBase
{
    public Asset? BackGroundImage;
    public ViewState MainContent_ViewState;
    public ViewState SelectStoryContent_ViewState, NormalHowToLabel_ViewState, ScriptModeContent_ViewState, ScriptHowToLabel_ViewState;
    public RvbDrumrollViewModel<SupportPanelViewModel> SupportStoryTypeDrumroll = new(), SupportStoryIdDrumroll = new();
    public InputFieldModel JumpStoryIdInput = new() { ContentType = TextContent.IntegerNumber };
    public TapAction? SearchButton;
    public InputFieldModel StoryIdInput = new() { ContentType = TextContent.IntegerNumber };
    public InputFieldModel ScriptInput = new() { IsWrapping = false };
    public string ScriptLength = "";
    public TapAction? ClearButton;
    public RvbToggleViewModel ScriptModeToggle = new();
    public TapAction? SettingButton, OtherSettingButton, DebugButton, AdvStartButton;
    public ViewState DebugButton_ViewState, AdvStartButton_ViewState;
    public SettingContentController SettingContent = new();
    public OtherSettingContentController OtherSettingContent = new();
    public SupportDebugContentController DebugContent = new();
    public ViewState SettingContent_ViewState, OtherSettingContent_ViewState, DebugContent_ViewState;
    public NotFoundAssetListPopupContentController NotFoundAssetListPopupContent = new();
    public GameLogContentViewModel GameLogContent = new();
}

/// <summary>An entry of a roll: a kind of stories, a story, a kind of assets or an asset.</summary>
public sealed class SupportPanelViewModel(string label) : ViewModelBase
{
    public string NormalPanelLabel = label, SelectPanelLabel = label;
    public ViewState Normal_ViewState, Select_ViewState = ViewState.Invisible;

    /// <summary>
    /// Marks one panel and unmarks the rest, so it needs the whole roll. The rolls' callbacks call
    /// it on each change, and the code that fills a roll calls it once for the starting column.
    /// </summary>
    public static void Choose(SupportPanelViewModel[] panels, int chosen)
    {
        foreach (var (i, panel) in panels.Index())
            (panel.Normal_ViewState, panel.Select_ViewState) = (ViewStateUtil.IsVisible(i != chosen), ViewStateUtil.IsVisible(i == chosen));
    }
}

/// <summary>
/// Where stories are tried out: plays any script, or a text that was just pasted, once all that it shows and plays is there.
/// All choices are kept for the next time.
/// </summary>
public sealed class SupportAdvController : Controller<SupportAdvViewModel>
{
    private const string LAST_NAME = "音無", FIRST_NAME = "ハル", KANA_FIRST_NAME = "はる";
    private const int Music = 2;

    private readonly SupportAdvBehaviour _assets = new();
    private SupportAdvViewModel _ViewModel = null!;
    /// <summary>
    /// Replaced as a whole by ReadChoices, so callbacks have to go through this field and not hold
    /// on to an older object.
    /// </summary>
    private AdvLinker _story = null!;
    private StoryModel[] _kinds = [];
    /// <summary>
    /// Ids of the stories in the chosen kind, in the order of the roll: a column of the roll is an
    /// index here.
    /// </summary>
    private int[] _ids = [];

    /// <summary>
    /// A script needs some text and a chosen story needs a filled roll; until then the debug and
    /// start buttons are disabled.
    /// </summary>
    private bool IsReady => _story.IsScriptMode ? _story.ScriptText != "" : _ids.Length > 0;

    protected override void _Action(SupportAdvViewModel viewModel)
    {
        _ViewModel = viewModel;
        _Sound.Bgm = new SoundModel(Rpath.Bgm(Music)) { IsLoop = true };
        viewModel.BackGroundImage = Rpath.BackGround(GameClock.Now.Hour switch { >= 7 and <= 15 => 10001, 17 => 10002, _ => 10003 });
        viewModel.OtherSettingContent.ApplyVolumes();
        // Comes before BindScript, which reads the script and its mode from _story.
        ReadChoices();
        BindScript();
        BindButtons();
        ShowPanel(main: ViewState.Normal);
        AssetManager.Load<string>(STORY_ASSETINFO_FILE_PATH, false, list =>
        {
            if (list is null)
                throw new InvalidDataException($"[ADV] StoryAssetInfo が取得できません。 --> {STORY_ASSETINFO_FILE_PATH}");
            // The list is encrypted JSON. Kinds without stories are left out, so ShowStories can
            // rely on column 0 being there.
            _kinds = Array.FindAll(ApiJson.Read<StoryDataModel>(Encoding.UTF8.GetBytes(Constant.DefaultCipher.DecryptString(list)))!.StoryModels, kind => kind.Models.Length > 0);
            // Fills _ids, which ShowMode needs to decide whether the buttons are enabled; the
            // other way round they would be judged by an empty roll.
            ShowKinds();
            ShowMode();
            _ShowScene();
        });
    }

    /// <summary>The story as it was chosen the last time, and what its player is called.</summary>
    private void ReadChoices() => _story = new()
    {
        LastName = _LocalData.Load(LocalDataKeys.DebugLastName, LAST_NAME)!,
        FirstName = _LocalData.Load(LocalDataKeys.DebugFirstName, FIRST_NAME)!,
        KanaFirstName = _LocalData.Load(LocalDataKeys.DebugKanaFirstName, KANA_FIRST_NAME)!,
        Gender = _LocalData.Load(LocalDataKeys.DebugGender, false) ? 0 : 1,
        IsVoiceDownload = _LocalData.Load(LocalDataKeys.DebugIsVoice, false),
        IsHideMenu = _LocalData.Load(LocalDataKeys.DebugIsHideMenu, false),
        IsTrialReading = _LocalData.Load(LocalDataKeys.DebugIsTrial, false),
        StoryType = _LocalData.Load(LocalDataKeys.DebugStoryType, (int)StoryType.Main),
        AdvId = _LocalData.Load(LocalDataKeys.DebugAdvId, 1),
        IsScriptMode = _LocalData.Load(LocalDataKeys.DebugScriptMode, false),
        ScriptText = _LocalData.Load(LocalDataKeys.DebugScriptText, "")!,
        StoryId = 1,
        IsDebugMode = true,
        NextSceneData = new(R.Scenes.AdvSupport, null),
    };

    private void BindScript()
    {
        _ViewModel.StoryIdInput.Text = $"{_LocalData.Load(LocalDataKeys.DebugScriptAdvIdText, 1)}";
        _ViewModel.ScriptInput.Text = _story.ScriptText;
        _ViewModel.ScriptInput.OnValueChange = TakeScript;
        // The input is replaced by a new model, which needs the callback again. TakeScript is
        // called by hand so that the story, the saved text and the length are emptied too.
        _ViewModel.ClearButton = () =>
        {
            _ViewModel.ScriptInput = new() { IsWrapping = false, OnValueChange = TakeScript };
            TakeScript("");
        };
        (_ViewModel.ScriptModeToggle.Init, _ViewModel.ScriptModeToggle.OnValueChange) = (_story.IsScriptMode, isOn =>
        {
            _story.IsScriptMode = isOn;
            _LocalData.Save(LocalDataKeys.DebugScriptMode, isOn);
            ShowMode();
        }
        );
    }

    /// <summary>
    /// Saves on each change because GoBack builds _story from the saved values; text that was not
    /// saved would be lost on return from a panel.
    /// </summary>
    private void TakeScript(string text)
    {
        _story.ScriptText = text;
        _LocalData.Save(LocalDataKeys.DebugScriptText, text);
        ShowMode();
    }

    private void BindButtons()
    {
        _ViewModel.SearchButton = () => Jump(_ViewModel.JumpStoryIdInput.Text);
        _ViewModel.JumpStoryIdInput.OnEditEnd = Jump;
        _ViewModel.SettingButton = () =>
        {
            ShowPanel(names: ViewState.Normal);
            _ViewModel.SettingContent.ActionArgs = new() { AdvLinker = _story, OnSettingComplete = GoBack };
        };
        _ViewModel.OtherSettingButton = () =>
        {
            ShowPanel(sound: ViewState.Normal);
            _ViewModel.OtherSettingContent.ActionArgs = new() { Se = Rpath.ScenarioSe(1), Voice = Rpath.Voice(1, 4), OnOtherSettingComplete = GoBack };
        };
        // Opens the panel only when the check is through, since it lists what the check has put
        // into _assets.
        _ViewModel.DebugButton = () => Check(missing =>
        {
            ShowPanel(assets: ViewState.Normal);
            _ViewModel.DebugContent.ActionArgs = new() { SupportAdvBehaviour = _assets, NotFoundAssetList = missing, OnDebugComplete = GoBack };
        });
        _ViewModel.AdvStartButton = () => Check(missing =>
        {
            // A single missing asset keeps the story from starting; the popup lists what is
            // missing instead.
            if (missing.Count > 0)
                _ViewModel.NotFoundAssetListPopupContent.ActionArgs = new() { NotFoundAssetList = missing.ConvertAll(command => new StoryCommand(command.Text, command.Path)) };
            else if (!_LocalData.Load(LocalDataKeys.DebugIsBuiltIn, false))
                _ChangeScene(R.Scenes.Adv, _story);
        });
    }

    /// <summary>
    /// Reads everything again, as the panels may have saved other names, flags or volumes. ShowMode
    /// comes last because it judges the new _story.
    /// </summary>
    private void GoBack()
    {
        ReadChoices();
        _ViewModel.OtherSettingContent.ApplyVolumes();
        ShowPanel(main: ViewState.Normal);
        ShowMode();
    }

    /// <summary>
    /// Panels that aren't named become invisible, so a call that names one shows that one alone.
    /// </summary>
    private void ShowPanel(
        ViewState main = ViewState.Invisible, ViewState names = ViewState.Invisible, ViewState sound = ViewState.Invisible, ViewState assets = ViewState.Invisible) =>
        (_ViewModel.MainContent_ViewState, _ViewModel.SettingContent_ViewState, _ViewModel.OtherSettingContent_ViewState, _ViewModel.DebugContent_ViewState) =
        (main, names, sound, assets);

    /// <summary>
    /// Brings visibility, buttons and length in line with _story; call it after each change of the
    /// mode, the script or the whole object.
    /// </summary>
    private void ShowMode()
    {
        _ViewModel.SelectStoryContent_ViewState = _ViewModel.NormalHowToLabel_ViewState = ViewStateUtil.IsVisible(!_story.IsScriptMode);
        _ViewModel.ScriptModeContent_ViewState = _ViewModel.ScriptHowToLabel_ViewState = ViewStateUtil.IsVisible(_story.IsScriptMode);
        _ViewModel.DebugButton_ViewState = _ViewModel.AdvStartButton_ViewState = ViewStateUtil.IsEnable(IsReady);
        _ViewModel.ScriptLength = $" ※スクリプト合計文字数：{_story.ScriptText.Length}";
    }

    private void ShowKinds()
    {
        var roll = _ViewModel.SupportStoryTypeDrumroll;
        roll.List = Array.ConvertAll(_kinds, kind => new SupportPanelViewModel($"{(StoryType)kind.StoryType}"));
        // Saves the kind before its stories are shown, and ShowStories then picks and saves an id
        // that exists in this kind.
        roll.OnChangeColumn = column =>
        {
            SupportPanelViewModel.Choose(roll.List, column);
            _story.StoryType = _kinds[column].StoryType;
            _LocalData.Save(LocalDataKeys.DebugStoryType, _story.StoryType);
            ShowStories(_kinds[column]);
        };
        var chosen = Math.Max(0, Array.FindIndex(_kinds, kind => kind.StoryType == _story.StoryType));
        roll.InitColumn = chosen;
        SupportPanelViewModel.Choose(roll.List, chosen);
        ShowStories(_kinds[chosen]);
    }

    /// <summary>
    /// Keeps the current id if the kind has it, else takes the first. With ids 3, 5, 9, an AdvId of
    /// 5 gives column 1, while 7 isn't found, -1 becomes 0, and 3 is chosen and saved.
    /// </summary>
    private void ShowStories(StoryModel kind)
    {
        var roll = _ViewModel.SupportStoryIdDrumroll;
        _ids = Array.ConvertAll(kind.Models, story => story.AdvId);
        roll.List = Array.ConvertAll(_ids, id => new SupportPanelViewModel($"{id}"));
        roll.OnChangeColumn = Choose;
        roll.InitColumn = Math.Max(0, Array.IndexOf(_ids, _story.AdvId));
        // Called directly so that the mark, _story and the saved id agree with the starting column
        // without waiting for the roll to move.
        Choose(roll.InitColumn);

        void Choose(int column)
        {
            SupportPanelViewModel.Choose(roll.List, column);
            _story.AdvId = _ids[column];
            _LocalData.Save(LocalDataKeys.DebugAdvId, _story.AdvId);
        }
    }

    /// <summary>Rolls to a story by its place in the list; what is no such place changes nothing.</summary>
    private void Jump(string place)
    {
        // Places count from 1 and columns from 0: with 20 stories, "3" goes to column 2, while
        // "0", "21" and "abc" are ignored.
        if (int.TryParse(place, CultureInfo.InvariantCulture, out var number) && number >= 1 && number <= _ids.Length)
            _ViewModel.SupportStoryIdDrumroll.Column = number - 1;
    }

    /// <summary>Finds out what the story shows and plays, and what of it nobody has.</summary>
    private void Check(Action<List<SupportAdvBehaviour.CommandData>> then)
    {
        // A script has no entry in the roll, so its id comes from the input beside it, or is 0 if
        // that holds no number. It is saved under its own key and leaves the id saved for the roll
        // alone.
        if (_story.IsScriptMode)
        {
            _story.AdvId = int.TryParse(_ViewModel.StoryIdInput.Text, CultureInfo.InvariantCulture, out var id) ? id : 0;
            _LocalData.Save(LocalDataKeys.DebugScriptAdvIdText, _story.AdvId);
        }
        // The assets of all categories are joined and those whose path AssetManager doesn't
        // contain go to the callback. An error is only logged, with "[ADV]" put in front if the
        // message lacks it, and the callback isn't called.
        _assets.Init(
            _story,
            () => then([.. _assets.CategoryList.Values.SelectMany(assets => assets).Where(asset => !AssetManager.Contains(asset.Path))]),
            error => Log.Warning(error.Message.Contains("[ADV]", StringComparison.Ordinal) ? error.Message : $"[ADV] {error.Message}"));
    }
}

/*
 * Lists the server calls that ApiWatch holds, with a search and foldable sections for the chosen
 * call, and sets ApiWatch's pause, wait time, error code and trouble from the popup's inputs.
 * Those settings live in ApiWatch, not here; the controller keeps just its view model and the
 * chosen call. ShowCalls redraws the list and the sections after a search, a choice or a change in
 * ApiWatch, while folding redraws the sections alone. _Action subscribes it to ApiWatch.Changed,
 * and OnActionEnd removes it.
 */
using System.Globalization;
using Clubroom.Engine.Ui;

namespace Clubroom.Client.Screens.Debug;

/// <summary>The viewer's words.</summary>
public static class ApiViewerDefine
{
    public static string PAUSE => Constant.PAUSE;
    public static string WAIT => Constant.WAIT;
    public static string ERROR => Constant.ERROR;
    public static string WARNING => Constant.WARNING;
    public static string MAINTENANCE => Constant.MAINTENANCE;
    public static string SEARCH_TEXT => Constant.SEARCH_TEXT;
    public static string CLEAR => Constant.CLEAR;
    public static string WAIT_TIME => Constant.WAIT_TIME;
    public static string ERROR_CODE => Constant.ERROR_CODE;
}

public sealed class ApiViewerPopupLinkerModel : PopupLinkerModelBase;

public sealed class ApiViewerPopupViewModel : PopupViewModelBase
{
    public string SearchLabel = ApiViewerDefine.SEARCH_TEXT, WaitTimeLabel = ApiViewerDefine.WAIT_TIME, ErrorCodeLabel = ApiViewerDefine.ERROR_CODE;
    public string PauseLabel = ApiViewerDefine.PAUSE, ClearLabel = ApiViewerDefine.CLEAR, WaitLabel = ApiViewerDefine.WAIT;
    public string ErrorLabel = ApiViewerDefine.ERROR, WarningLabel = ApiViewerDefine.WARNING, MaintenanceLabel = ApiViewerDefine.MAINTENANCE;

    public InputFieldModel SearchInput = new() { ContentType = TextContent.Name };
    public RvbToggleViewModel PauseToggle = new(), WaitToggle = new();
    public TapAction? ClearButton;
    public InputFieldModel WaitTimeInput = new() { ContentType = TextContent.DecimalNumber, Text = "3" };
    public InputFieldModel ErrorCodeInput = new() { ContentType = TextContent.IntegerNumber, Text = $"{RvbExceptionCode.ApiException}" };
    public RvbToggleViewModel ErrorToggle = new(), WarningToggle = new(), MaintenanceToggle = new();

    public RvbScrollViewModel<ApiViewerCallPanelViewModel> CallScroll = new();
    public ListViewModel<ApiViewerSectionPanelViewModel> SectionList = new();
    public ViewState EmptyLabel_State;
}

/// <summary>A call in the list.</summary>
public sealed class ApiViewerCallPanelViewModel(ApiViewData call, bool isChosen, TapAction choose) : ViewModelBase
{
    public string MethodLabel = $"<color={ApiStyleUtils.GetApiColor(call.MethodType)}>{call.MethodType.ToString().ToUpperInvariant()}</color>";
    public string PathLabel = call.RequestPath;
    /// <summary>
    /// The invariant culture keeps the colons, which another culture may replace with its own time
    /// separator.
    /// </summary>
    public string TimeLabel = call.RequestDateTime.ToString("HH:mm:ss", CultureInfo.InvariantCulture);
    /// <summary>
    /// A negative RequestTime shows dots in place of status and time. Otherwise the time is rounded
    /// to two places, so 0.256 reads 0.26 s.
    /// </summary>
    public string StatusLabel = call.RequestTime < 0 ? "…" : string.Create(CultureInfo.InvariantCulture, $"{call.StatusCode}　{call.RequestTime:0.00} s");
    public ViewState ErrorMark_State = ViewStateUtil.IsVisible(call.ResponseType is not ApiViewData.ApiResponseType.Success);
    public ViewState ChosenMark_State = ViewStateUtil.IsVisible(isChosen);
    public TapAction ChooseButton = choose;
}

/// <summary>A part of what there is to know about a call; its title folds it.</summary>
public sealed class ApiViewerSectionPanelViewModel(string title, string text, bool isOpen, TapAction fold) : ViewModelBase
{
    public string TitleLabel = title, TextLabel = text;
    public ViewState TextArea_State = ViewStateUtil.IsVisible(isOpen);
    public TapAction FoldButton = fold;
}

/// <summary>Lists the calls to the server with all that they said, and plays the server that is slow or refuses.</summary>
public sealed class ApiViewerPopupController : PopupControllerBase<ApiViewerPopupViewModel, ApiViewerPopupLinkerModel>
{
    /// <summary>No more of a text is shown; all of it can be copied.</summary>
    private const int MostLetters = 6000;

    private ApiViewerPopupViewModel _ViewModel = null!;
    /// <summary>
    /// The call whose sections are shown; null when the search finds none.
    /// </summary>
    private ApiViewData? _chosen;

    protected override void _Action(ApiViewerPopupViewModel viewModel, ApiViewerPopupLinkerModel? args)
    {
        _ViewModel = viewModel;
        viewModel.SearchInput.OnValueChange = _ => ShowCalls();
        viewModel.PauseToggle.Init = ApiWatch.IsPaused;
        viewModel.PauseToggle.OnValueChange = isOn => ApiWatch.IsPaused = isOn;
        viewModel.ClearButton = ApiWatch.Clear;
        viewModel.WaitToggle.Init = ApiWatch.WaitTime > 0;
        // Toggle and number field share one method, because the wait time depends on both.
        viewModel.WaitToggle.OnValueChange = _ => SetWaitTime();
        viewModel.WaitTimeInput.OnValueChange = _ => SetWaitTime();
        viewModel.ErrorToggle.OnValueChange = Choose(ApiTrouble.Error);
        viewModel.WarningToggle.OnValueChange = Choose(ApiTrouble.Warning);
        viewModel.MaintenanceToggle.OnValueChange = Choose(ApiTrouble.Maintenance);
        viewModel.ErrorCodeInput.OnValueChange = _ => SetErrorCode();
        // Run once here so that ApiWatch takes the code already standing in the field, before
        // anything is typed.
        SetErrorCode();
        ShowCalls();

        // The event outlives the popup, so the handler has to come off at the end. Otherwise
        // ApiWatch would keep the closed popup in memory and go on redrawing it.
        ApiWatch.Changed += ShowCalls;
        OnActionEnd = () => ApiWatch.Changed -= ShowCalls;
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Gives 0 unless the toggle is on and the text is a number, with a point as decimal sign. The
    /// result is held within 0 to 60 seconds: 2.5 stays, 90 becomes 60, -1 becomes 0.
    /// </summary>
    private void SetWaitTime() =>
        ApiWatch.WaitTime = _ViewModel.WaitToggle.IsOn && float.TryParse(_ViewModel.WaitTimeInput.Text, CultureInfo.InvariantCulture, out var seconds) ? Math.Clamp(seconds, 0, 60) : 0;

    /// <summary>
    /// Text that is empty, negative or too large for a ulong gives 0.
    /// </summary>
    private void SetErrorCode() => ApiWatch.ErrorCode = ulong.TryParse(_ViewModel.ErrorCodeInput.Text, CultureInfo.InvariantCulture, out var code) ? code : 0;

    /// <summary>
    /// Makes the handler for one of three toggles that form a single choice. Turning one on also
    /// stores the search text of that moment as TroublePath; typing on afterwards changes the list
    /// but not the stored path.
    /// </summary>
    private Action<bool> Choose(ApiTrouble trouble) => isOn =>
    {
        // Turning off clears the trouble only while it is still this toggle's own. If Warning has
        // replaced Error, an off from the Error toggle leaves Warning in place.
        if (isOn)
            (ApiWatch.Trouble, ApiWatch.TroublePath) = (trouble, _ViewModel.SearchInput.Text);
        else if (ApiWatch.Trouble == trouble)
            ApiWatch.Trouble = ApiTrouble.None;
        ShowTrouble();
    };

    /// <summary>
    /// Sets the toggles from the one value in ApiWatch, so at most one of them is on.
    /// </summary>
    private void ShowTrouble()
    {
        _ViewModel.ErrorToggle.Init = ApiWatch.Trouble is ApiTrouble.Error;
        _ViewModel.WarningToggle.Init = ApiWatch.Trouble is ApiTrouble.Warning;
        _ViewModel.MaintenanceToggle.Init = ApiWatch.Trouble is ApiTrouble.Maintenance;
    }

    private void ShowCalls()
    {
        ShowTrouble();
        var found = ApiWatch.Calls.Where(call => IsWanted(call, _ViewModel.SearchInput.Text)).ToArray();
        // Keeps the choice while it is still among the calls found, else takes the first, or null
        // from an empty result.
        if (!found.Contains(_chosen))
            _chosen = found.FirstOrDefault();
        _ViewModel.CallScroll.List = [.. found.Select(call => new ApiViewerCallPanelViewModel(call, call == _chosen, () =>
        {
            _chosen = call;
            ShowCalls();
        }))];
        _ViewModel.EmptyLabel_State = ViewStateUtil.IsVisible(found.Length == 0);
        ShowChosen();
        ViewMono.RefreshAll();
    }

    /// <summary>
    /// An empty search text is contained in every string and so lets all calls through.
    /// </summary>
    private static bool IsWanted(ApiViewData call, string text) =>
        new[] { call.RequestPath, call.RequestText, call.ResponseText, call.ClassName }.Any(part => part.Contains(text, StringComparison.OrdinalIgnoreCase));

    private void ShowChosen()
    {
        if (_chosen is not { } call)
        {
            _ViewModel.SectionList.List = [];
            return;
        }
        // Only the file's name and line are shown, without its folders; an empty path adds no
        // second line.
        var place = call.FilePath == "" ? "" : $"\n{Path.GetFileName(call.FilePath)}:{call.FileLineNumber}";
        // The fold flags sit on the call itself, so they last when the list is redrawn or another
        // call is chosen in between. The operator ^= true flips a flag.
        _ViewModel.SectionList.List =
        [
            Section("呼んだところ", $"{call.ClassName}.{call.MethodName}{place}", call.IsStackTracOpen, () => call.IsStackTracOpen ^= true),
            Section("リクエスト", $"{call.RequestFullPath}\n{call.RequestText}", call.IsRequestOpen, () => call.IsRequestOpen ^= true),
            Section("リクエストのヘッダー", call.RequestHeaders, call.IsRequestHeaderOpen, () => call.IsRequestHeaderOpen ^= true),
            Section("答え", call.ResponseText, call.IsResponseOpen, () => call.IsResponseOpen ^= true),
            Section("答えのヘッダー", call.ResponseHeaders, call.IsResponseHeadersOpen, () => call.IsResponseHeadersOpen ^= true),
        ];
    }

    /// <summary>
    /// Cuts long text: of 6001 characters the first 6000 are shown, then a line of dots. A tap
    /// flips the flag through fold and then rebuilds the sections, since a panel reads isOpen only
    /// when it is made.
    /// </summary>
    private ApiViewerSectionPanelViewModel Section(string title, string text, bool isOpen, Action fold) =>
        new(title, text.Length > MostLetters ? $"{text[..MostLetters]}\n……" : text, isOpen, () =>
        {
            fold();
            ShowChosen();
        });
}

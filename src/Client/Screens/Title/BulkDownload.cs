/*
 * Fetches all resources in one go, after asking the player, and shows the students' profiles
 * meanwhile. BulkDownLoadContentController compares the stored asset version first: if it is
 * current, it ends or says so, otherwise it opens a confirmation and has ResourceLoading measure
 * the size. The player's answer goes back to the loader through the start callback, progress moves
 * the meter, and Complete stores the new version. Each way through closes with End, which tells
 * the owner whether the player declined.
 */
using System.Globalization;
using Clubroom.Client.Media.Students;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Ui.Gestures;
using Clubroom.Engine.Window;

namespace Clubroom.Client.Screens.Title;

/// <summary>Writes sizes of downloads for players.</summary>
public static class DownloadSize
{
    /// <summary>
    /// Both the factor from megabytes to kilobytes and the limit from which gigabytes are written,
    /// so units are decimal. Sizes are rounded up, so players never read less than the true size:
    /// 0.25 becomes 250kB, 12.5 becomes 13MB, and 1234 becomes 1.3GB, from 12.34 rounded up to 13
    /// and divided by 10.
    /// </summary>
    private const int UP_SIZE = 1000;
    private const int DOWN_SIZE = 1;

    /// <param name="size">In megabytes.</param>
    public static string Format(float size) => size switch
    {
        < DOWN_SIZE => $"{MathF.Ceiling(size * UP_SIZE):0}kB",
        >= UP_SIZE => string.Create(CultureInfo.InvariantCulture, $"{MathF.Ceiling(size / 100) / 10:0.#}GB"),
        _ => $"{MathF.Ceiling(size):0}MB",
    };

    /// <summary>The share that has arrived, in percent; of nothing, all has.</summary>
    public static float Percent(float loaded, float total) => total <= 0 ? 100 : loaded / total * 100;
}

/// <summary>
/// Filled by whoever opens the download. IsDataInherit matters only if the assets are current, and
/// IsShowDownLoadConfirmPopup only if they aren't.
/// </summary>
public sealed class BulkDownLoadContentLinkerModel
{
    /// <summary>Called when a popup of the download shows.</summary>
    public Action? OnShowAction;

    /// <summary>Told at the end whether the player declined.</summary>
    public Action<bool>? OnComplete;

    /// <summary>Which of the two confirmations to use.</summary>
    public bool IsShowDownLoadConfirmPopup;

    /// <summary>Opened after an account moved here: says nothing if nothing is missing.</summary>
    public bool IsDataInherit;
}

public sealed class BulkDownLoadContentViewModel : ViewModelBase
{
    public RvbResourceLoadViewModel ResourceLoading = new();
    /// <summary>
    /// Two popups of the same type, so both take the same linker model; AskForDownload opens one of
    /// them.
    /// </summary>
    public BulkDownLoadConfirmPopupController BulkDownLoadConfirmPopup = new();
    public BulkDownLoadConfirmPopupController DownLoadConfirmPopup = new();
    public BulkDownLoadCompletePopupController BulkDownLoadCompletePopup = new();
    public BulkDownLoadExecutionContentViewModel BulkDownLoadExecutionContent = new();
    public ViewState BulkDownLoadExecutionContent_State = ViewState.Invisible;
}

/// <summary>The meter of a long download, and the students who keep the player company meanwhile.</summary>
public sealed class BulkDownLoadExecutionContentViewModel : ViewModelBase
{
    public TapAction? NextAllow, PrevAllow;
    public SwipeViewModel CharaProfileContent_Swipe = new();
    /// <summary>
    /// Runs from 0 to 100, to match what DownloadSize.Percent gives.
    /// </summary>
    public RvbMeterViewModel ProgressMeter = new();
    public StandCharaViewModel CharaProfileContentChara = new();
    public string NameLabel = "", ClassLabel = "";
    public StudentProfileController InnerContent = new();

    /// <summary>
    /// Filled by ShowProfiles, which must run before Move or Show. Both need at least one student,
    /// as they take the remainder by the length and index the array.
    /// </summary>
    private MstCharacters[] _students = [];
    /// <summary>
    /// A position in _students, not the id of a character.
    /// </summary>
    private int _profileId;

    /// <summary>The students who play an instrument.</summary>
    public static IEnumerable<MstCharacters> Students => MasterUtil.GetTable<MstCharacters>().Where(student => student.instrumentId != 0);

    /// <summary>Starts with the first student; the last one is followed by the first.</summary>
    public void ShowProfiles()
    {
        _students = [.. Students];
        NextAllow = () => Move(1);
        PrevAllow = () => Move(-1);
        CharaProfileContent_Swipe.OnSwipe = direction => Move(direction switch
        {
            Swipe.SwipeDirection.Left => 1,
            Swipe.SwipeDirection.Right => -1,
            _ => 0,
        });
        (ProgressMeter.Size, ProgressMeter.InitValue) = ([0, 100], 0);
        _profileId = 0;
        Show();
    }

    /// <summary>
    /// Wraps round at both ends: with 3 students, one step back from 0 gives (0 - 1 + 3) % 3 = 2. A
    /// step of 0, from a swipe in another direction, shows the same student again.
    /// </summary>
    private void Move(int step)
    {
        _profileId = (_profileId + step + _students.Length) % _students.Length;
        Show();
    }

    /// <summary>
    /// Uses the stand with costume 1, the same path that _GetPreloadAssetPathList asks for ahead of
    /// the rest. If one of them changes, the other must follow, or the pictures loaded early aren't
    /// the ones shown.
    /// </summary>
    private void Show()
    {
        var student = _students[_profileId];
        (CharaProfileContentChara.IsForceLoad, CharaProfileContentChara.AssetPath) = (true, Rpath.StandChara(student.id, 1));
        (NameLabel, ClassLabel) = (student.name ?? "", $"{student.strClass}　{student.strMainInstrument}");
        InnerContent.ActionArgs = new() { CharacterId = student.id };
    }
}

/// <summary>Downloads everything at once, so that no screen has to wait later.</summary>
public sealed class BulkDownLoadContentController : Controller<BulkDownLoadContentViewModel, BulkDownLoadContentLinkerModel>
{
    /// <summary>
    /// These four are keys for LocalizeUtil and not text for players, so they must stay exactly as
    /// they are.
    /// </summary>
    private const string RESOUCE_LOADING_COMPLETE_TITLE_LABEL = "[@#タイトル_一括ダウンロード完了PU_PU見出し]";
    private const string RESOUCE_LOADING_COMPLETE_BODY_LABEL = "[@#タイトル_一括ダウンロード完了PU_説明文]";
    private const string RESOUCE_LOADING_LATEST_TITLE_LABEL = "[@#タイトル_一括ダウンロード最新状態PU_PU見出し]";
    private const string RESOUCE_LOADING_LATEST_BODY_LABEL = "[@#タイトル_一括ダウンロード最新状態PU_説明文]";

    private BulkDownLoadContentViewModel _ViewModel = null!;
    private BulkDownLoadContentLinkerModel _Linker = null!;

    /// <summary>
    /// Three ways lead on from here. An asset version that doesn't validate means a download; a
    /// valid one ends at once for a moved account, or else opens the popup that says all is up to
    /// date. The profiles are prepared before that choice but stay hidden until the player agrees.
    /// </summary>
    protected override void _Action(BulkDownLoadContentViewModel viewModel, BulkDownLoadContentLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        viewModel.BulkDownLoadExecutionContent_State = ViewState.Invisible;
        viewModel.BulkDownLoadExecutionContent.ShowProfiles();
        if (!ServerVersions.Get().ValidateAssetVersion(_LocalData.Load(LocalDataKeys.AssetVer, "")))
            AskForDownload();
        else if (_Linker.IsDataInherit)
            End(isCancel: false);
        else
            ShowComplete(RESOUCE_LOADING_LATEST_TITLE_LABEL, RESOUCE_LOADING_LATEST_BODY_LABEL);
    }

    private void AskForDownload()
    {
        // Until the size is known, closing the popup counts as declining, and the loader's start
        // isn't called. OnStart below replaces this OnComplete on the same object, so the popup
        // must go on using this very instance.
        var confirmation = new BulkDownLoadConfirmPopupLinkerModel { OnShow = OnShow, OnComplete = _ => End(isCancel: true) };
        var popup = _Linker.IsShowDownLoadConfirmPopup ? _ViewModel.DownLoadConfirmPopup : _ViewModel.BulkDownLoadConfirmPopup;
        popup.ActionArgs = confirmation;

        var loading = _ViewModel.ResourceLoading;
        loading.OnStart = (size, start) =>
        {
            // UpdateCapacityLabel is set by the popup when it runs; the label is passed over if
            // that hasn't happened yet.
            confirmation.UpdateCapacityLabel?.Invoke(DownloadSize.Format(size));
            // From now on the answer matters: 1 accepts, and anything else declines. Either way
            // start gets to know.
            confirmation.OnComplete = answer => Answer(answer == 1, start);
        };
        loading.OnProgress = (loaded, total) => _ViewModel.BulkDownLoadExecutionContent.ProgressMeter.Value = DownloadSize.Percent(loaded, total);
        loading.OnComplete = Complete;
        // Assigned last, when the three handlers are in place, so that loading which begins with
        // the paths can't miss one.
        loading.Paths = [.. Define.ResourcePath.RESOURCE_PATH];
    }

    /// <summary>
    /// Passes the player's choice on to the loader. If she accepts, the flow goes on in Complete;
    /// if she declines, it ends here.
    /// </summary>
    private void Answer(bool isAccepted, Action<bool> start)
    {
        if (isAccepted)
        {
            // Requested before start, so that the students' pictures come ahead of the bulk.
            // Nothing waits for them, hence the empty callback.
            AssetManager.LoadList(_GetPreloadAssetPathList(), true, () => { });
            _ViewModel.BulkDownLoadExecutionContent_State = ViewState.Normal;
            // Keeps the device awake during the download; Complete takes it back.
            App.KeepsAwake = true;
        }
        // Called for a refusal too, so that the loader learns of it before End tells the owner.
        start(isAccepted);
        if (!isAccepted)
            End(isCancel: true);
    }

    /// <summary>What the students' profiles show while the rest is on its way.</summary>
    private static HashSet<string> _GetPreloadAssetPathList() =>
        [.. BulkDownLoadExecutionContentViewModel.Students.Select(student => Rpath.StandChara(student.id, 1))];

    private void Complete()
    {
        App.KeepsAwake = false;
        // Stored only now that all is loaded. A download broken off earlier leaves the old version
        // in place, so the next check asks again.
        _LocalData.Save(LocalDataKeys.AssetVer, ServerVersions.Get()?.zeph_android_asset_version);
        _ViewModel.BulkDownLoadExecutionContent_State = ViewState.Invisible;
        // End isn't called here but when the player closes this popup, so the owner hears of the
        // end only after that.
        ShowComplete(RESOUCE_LOADING_COMPLETE_TITLE_LABEL, RESOUCE_LOADING_COMPLETE_BODY_LABEL);
    }

    /// <summary>
    /// Serves both a finished download and one that wasn't needed. Closing the popup counts as
    /// success in either case, whatever the answer.
    /// </summary>
    private void ShowComplete(string title, string body) => _ViewModel.BulkDownLoadCompletePopup.ActionArgs = new()
    {
        TitleLabel = LocalizeUtil.GetUILocalizeText(title),
        BodyLabel = LocalizeUtil.GetUILocalizeText(body),
        OnShow = OnShow,
        OnComplete = _ => End(isCancel: false),
    };

    private void OnShow() => _Linker.OnShowAction?.Invoke();

    /// <summary>
    /// The owner is told before the action ends. True means that the player declined, false that
    /// the assets are up to date.
    /// </summary>
    private void End(bool isCancel)
    {
        _Linker.OnComplete?.Invoke(isCancel);
        _ActionEnd();
    }
}

/// <summary>
/// Works in both directions: the owner brings OnShow and OnComplete, and the popup puts in the two
/// actions below, which have no effect for the owner until the popup has run.
/// </summary>
public sealed class BulkDownLoadConfirmPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>Set by the popup: shows the size, once it is known.</summary>
    public Action<string>? UpdateCapacityLabel;

    /// <summary>Set by the popup: closes it.</summary>
    public Action? ClosePopup;
}

public sealed class BulkDownLoadConfirmPopupViewModel : PopupViewModelBase
{
    public ViewState CapacityContent_State;
    public string CapacityLabel = "";
    public ViewState DownLoadConfirmLabel_State;
    public ViewState ExecButton_State;
}

/// <summary>Asks whether to download; until the size is known there is nothing to agree to.</summary>
public sealed class BulkDownLoadConfirmPopupController : PopupControllerBase<BulkDownLoadConfirmPopupViewModel, BulkDownLoadConfirmPopupLinkerModel>
{
    protected override void _Action(BulkDownLoadConfirmPopupViewModel viewModel, BulkDownLoadConfirmPopupLinkerModel? args)
    {
        // Each opening starts unmeasured, so a size left from an earlier one can't be agreed to.
        Show(viewModel, isMeasured: false);
        // Both actions are set before the popup shows, so the owner can use them as long as it is
        // open.
        args!.UpdateCapacityLabel = size =>
        {
            viewModel.CapacityLabel = size;
            Show(viewModel, isMeasured: true);
        };
        args.ClosePopup = () => _ClosePopup(viewModel);
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Size and button for agreeing appear together, and the label that stands in until then goes
    /// away at the same moment.
    /// </summary>
    private static void Show(BulkDownLoadConfirmPopupViewModel viewModel, bool isMeasured)
    {
        viewModel.DownLoadConfirmLabel_State = ViewStateUtil.IsVisible(!isMeasured);
        viewModel.CapacityContent_State = viewModel.ExecButton_State = ViewStateUtil.IsVisible(isMeasured);
    }
}

/// <summary>
/// Adds no members: title, text and callbacks all come from DefaultPopupLinker.
/// </summary>
public sealed class BulkDownLoadCompletePopupLinkerModel : DefaultPopupLinker;

public sealed class BulkDownLoadCompletePopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public string BodyLabel = "";
}

public sealed class BulkDownLoadCompletePopupController : PopupControllerBase<BulkDownLoadCompletePopupViewModel, BulkDownLoadCompletePopupLinkerModel>
{
    /// <summary>
    /// The same args gives the texts and goes on to _ShowPopup, which is how OnShow and OnComplete
    /// from ShowComplete reach the popup. The texts are set first, so that it opens with them.
    /// </summary>
    protected override void _Action(BulkDownLoadCompletePopupViewModel viewModel, BulkDownLoadCompletePopupLinkerModel? args)
    {
        (viewModel.TitleLabel, viewModel.BodyLabel) = (args!.TitleLabel, args.BodyLabel);
        _ShowPopup(viewModel, args);
    }
}

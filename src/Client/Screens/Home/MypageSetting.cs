/*
 * Leads the player from a list of students to a list of costumes and hands the choice to the home.
 * The content controller starts the student popup by giving it arguments; a tapped thumbnail calls
 * back into it and gives the costume popup its own. Ok closes the student popup through the closer
 * it left behind and reports student and costume. Any other end leaves that popup open and may
 * settle the beginners' mission with one request.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Screens.Students;
using Clubroom.Client.Ui.Sorting;
using static Define.SortFilter;

namespace Clubroom.Client.Screens.Home;

public sealed class MypageSettingContentViewModel : ViewModelBase
{
    public MypageSettingPopupController MypageSettingPopupContent = new();
    public CostumeChangePopupController CostumeChangePopupContent = new();
    public HowToObtainItPopupController HowToObtainItPopupContent = new();
}

/// <summary>Lets the player choose who stands at home, and in which costume.</summary>
public sealed class MypageSettingContentController : Controller<MypageSettingContentViewModel, MypageSettingContentLinker>
{
    private MypageSettingContentViewModel _ViewModel = null!;
    private MypageSettingContentLinker _Linker = null!;
    /// <summary>
    /// Closes the student popup. It is null until that popup has handed it over through
    /// SetClosePopup, and it is cleared at each start before the popup gets its arguments, so that
    /// a new closer isn't wiped out.
    /// </summary>
    private Action? _closePopup;

    protected override void _Action(MypageSettingContentViewModel viewModel, MypageSettingContentLinker? args)
    {
        (_ViewModel, _Linker, _closePopup) = (viewModel, args!, null);
        viewModel.MypageSettingPopupContent.ActionArgs = new()
        {
            StandCharaCanSelectIds = _Linker.StandCharaCanSelectIds,
            StandCharaData = _Linker.StandCharaData,
            ShowCostumeChangePopup = ShowCostumes,
            SetClosePopup = close => _closePopup = close,
        };
    }

    /// <summary>
    /// The student is captured here, so the costume that comes back is reported with the one who
    /// was tapped.
    /// </summary>
    private void ShowCostumes(MypageStandCharaCanSelectIds student) => _ViewModel.CostumeChangePopupContent.ActionArgs = new()
    {
        MstCharaId = student.CharaId,
        SelectedCostumeId = student.SetCostumeId,
        CostumeList = student.CostumeIds,
        ShowHowToObtainItPopup = ShowHowToObtain,
        OnCompleteCostumeChange = (state, costumeId) =>
        {
            if (state == CostumeChangePopupViewModel.PopupState.Ok)
            {
                // The list goes first, then the choice is reported. After any other end it stays
                // open for another try.
                _closePopup?.Invoke();
                _Linker.SelectStandCharaEvent?.Invoke(student.CharaId, costumeId);
            }
            else
            {
                FinishBeginnerMission();
            }
        },
    };

    private void ShowHowToObtain(string name, string description, bool isEvent) => _ViewModel.HowToObtainItPopupContent.ActionArgs = new()
    {
        NameLabel = name,
        DescriptionLabel = description,
        IsChangeSceneEvent = isEvent,
        ChangeContent = _Linker.ChangeContentAction,
    };

    /// <summary>For the beginners' mission it is enough to have looked: the student who stands there is chosen again, once.</summary>
    private void FinishBeginnerMission()
    {
        // Without a student at home there is nothing to choose again, and nothing is sent.
        if (_Linker is { IsCleardBeginnerMission: true } or { StandCharaData: null })
            return;
        // Set before the request and not in its answer, so that leaving the costumes again during
        // the wait doesn't send a second one. The flag lies in the linker and so outlasts this
        // call.
        _Linker.IsCleardBeginnerMission = true;
        var student = _Linker.StandCharaData;
        // Sends the student and costume that are already set, so the home looks the same
        // afterwards; the answer only renews the mission's button and count.
        _Api(new MypageSettingPost().Body(new() { CharaId = student.CharaId, CostumeId = student.CostumeId }), (answer, _) =>
            _Linker.ShowBegginerMissionBanner?.Invoke(answer.IsShowBeginnerMissionButton, answer.ShowBeginnerMissionCount));
    }
}

public sealed class MypageSettingPopupLinker : PopupLinkerModelBase
{
    public MypageStandCharaCanSelectIds[] StandCharaCanSelectIds = [];
    public MypageStandCharaData? StandCharaData;
    public Action<MypageStandCharaCanSelectIds>? ShowCostumeChangePopup;

    /// <summary>Given what closes the popup.</summary>
    public Action<Action>? SetClosePopup;
}

public sealed class MypageSettingPopupViewModel : PopupViewModelBase
{
    public RvbScrollViewModel<ThumbnailViewModelBase> MypageSettingScroll = new();
    public ViewState EmptyLabel_ViewState;
    public SortFilterButtonContentController SortFilterButtonContent = new();

    public enum PopupState { None = 0, Close = 1 }
}

/// <summary>The students who can stand at home, as the player filters them; the one who does comes first.</summary>
public sealed class MypageSettingPopupController : PopupControllerBase<MypageSettingPopupViewModel, MypageSettingPopupLinker>
{
    /// <summary>
    /// ShowStudents runs while the arguments are built, with the filter saved under the MyPage key,
    /// so the list is filled before the popup is shown. The sort button later calls the same method
    /// with the player's new choice.
    /// </summary>
    protected override void _Action(MypageSettingPopupViewModel viewModel, MypageSettingPopupLinker? args)
    {
        KpiEvents.Send("scene_change", () => new Kpi.ChangeScene { scene = nameof(SceneDefine.ContentId.MypageSettingPopup) });
        var linker = args!;
        viewModel.SortFilterButtonContent.ActionArgs = new()
        {
            ContensKey = ContentKeys.MyPage,
            ThumbnailViewModelList = ShowStudents(viewModel, linker, SortFilterUtil.LoadSortFilterData(ContentKeys.MyPage)),
            SortAndFilter = data => ShowStudents(viewModel, linker, data),
        };
        // This closer gives no state of its own, whereas the back key closes with Close.
        linker.SetClosePopup?.Invoke(() => _ClosePopup(viewModel));
        _ShowPopup(viewModel, linker);
    }

    protected override void _AndroidBack(MypageSettingPopupViewModel viewModel) => _ClosePopup(viewModel, MypageSettingPopupViewModel.PopupState.Close);

    private ThumbnailViewModelBase[] ShowStudents(MypageSettingPopupViewModel viewModel, MypageSettingPopupLinker linker, SortFilterData data)
    {
        // Two entries with the same CharaId would make ToDictionary throw, so only the first of
        // them is kept.
        var students = linker.StandCharaCanSelectIds.DistinctBy(student => student.CharaId).ToDictionary(student => student.CharaId);
        var current = linker.StandCharaData?.CharaId;
        // False sorts before true and OrderBy is stable, so the current student moves to the front
        // and the rest keep their order: with 7 at home, 3, 7, 5 becomes 7, 3, 5. If nobody stands
        // there, current is null and nothing moves; a current student whom the filter drops isn't
        // added back.
        ThumbnailViewModelBase[] thumbnails =
            [.. SortFilterUtil.Exec(data, [.. students.Keys]).OrderBy(id => id != current).Select(id => Thumbnail(linker, students[id], id == current))];
        viewModel.MypageSettingScroll.List = thumbnails;
        // A new filter or order starts at the top, as the old position would point at other
        // students.
        viewModel.MypageSettingScroll.ScrollPositon = 0;
        viewModel.EmptyLabel_ViewState = ViewStateUtil.IsVisible(thumbnails.Length == 0);
        return thumbnails;
    }

    private ThumbnailViewModelBase Thumbnail(MypageSettingPopupLinker linker, MypageStandCharaCanSelectIds student, bool isCurrent)
    {
        var thumbnail = new ThumbnailViewModelBase().SetChara(student.CharaId, showName: true);
        thumbnail.SelectImageState = isCurrent;
        thumbnail.ThumRoot = () => linker.ShowCostumeChangePopup?.Invoke(student);
        return thumbnail;
    }
}

/*
 * Runs the popup in which a player picks the sort and filters of one list. _Action loads the
 * list's stored choice into _data, binds the controls to write into it, shows the choice on them,
 * and opens the popup last. Controls are found by name from two tables, SortButtons and Sections,
 * so the names there must match members of the view models. Confirming saves _data and hands it to
 * the SortAndFilter callback; closing with another state does neither. Reset puts a new object
 * into _data, so handlers read the field each time instead of holding the object.
 */
using static Define.SortFilter;

namespace Clubroom.Client.Ui.Sorting;

/// <summary>
/// ContensKey must have an entry in SortFilterDefine, or opening throws. SortAndFilter may be null;
/// a confirmed choice is then only saved.
/// </summary>
public sealed class SortFilterPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The list whose choice is edited.</summary>
    public ContentKeys ContensKey;

    /// <summary>Given what the player has confirmed.</summary>
    public Action<SortFilterData>? SortAndFilter;
}

public sealed class SortFilterPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// The hide handler gets the state as an int and compares it with Ok, so a state of 0 counts as
    /// confirmed.
    /// </summary>
    public enum PopupState { Ok = 0, Cancel = 1 }

    public string TitleLabel = "";
    public TapAction? ResetButton;

    /// <summary>
    /// The tabs are visible only if the list offers both sorts and filters. Of the two contents,
    /// one is visible at a time.
    /// </summary>
    public ViewState TabContent_State, SortContent_State, FilterContent_State;
    public RvbToggleViewModel SortTab = new(), FilterTab = new();
    public FilterContentViewModel FilterContent = new();

    /// <summary>
    /// Each button needs a partner below named after it with "_State", since BindSorting builds the
    /// second name from the first.
    /// </summary>
    public TabViewModel RarityButton = new(), LevelButton = new(), AcquisitionButton = new(), MemberButton = new(), ReleaseStoryButton = new(),
        TotalPowerButton = new(), RhButton = new(), MeButton = new(), HaButton = new(), RecordProgressButton = new(), RecordEXProgressButton = new(),
        OverLimitButton = new(), SkillLevelButton = new(), UserNameButton = new(), UserLevelButton = new(), LatestLoginButton = new(), IDButton = new(),
        ReleaseAtButton = new();

    public ViewState RarityButton_State, LevelButton_State, AcquisitionButton_State, MemberButton_State, ReleaseStoryButton_State,
        TotalPowerButton_State, RhButton_State, MeButton_State, HaButton_State, RecordProgressButton_State, RecordEXProgressButton_State,
        OverLimitButton_State, SkillLevelButton_State, UserNameButton_State, UserLevelButton_State, LatestLoginButton_State, IDButton_State,
        ReleaseAtButton_State;
}

/// <summary>The filters, in groups of which a list shows those that it offers.</summary>
public sealed class FilterContentViewModel : ViewModelBase
{
    /// <summary>
    /// A section's state is its name in Sections plus "_State". RarityNToggle_State stands for a
    /// single toggle instead, as gacha lists hide N while the rest of its section stays.
    /// </summary>
    public ViewState SpecialEffect_State, Rarity_State, CardLevel_State, Record_State, RecordEX_State, OverLimit_State, Category_State, Grade_State,
        Alignment_State, InstrumentAndCharacter_State, AcquiredType_State, AchievedType_State, Possession_State, RarityNToggle_State;

    /// <summary>
    /// ToggleOf finds a toggle by its name in Sections plus "Toggle". Renaming a field without its
    /// entry there still compiles and breaks only at run time.
    /// </summary>
    public RvbToggleViewModel SpecialEffectHighToggle = new(), SpecialEffectDistributeToggle = new(), SpecialEffectLowToggle = new();
    public RvbToggleViewModel RarityNToggle = new(), RarityRToggle = new(), RaritySRToggle = new(), RaritySSRToggle = new();
    public RvbToggleViewModel CardLevelMaxToggle = new(), CardLevelNotMaxToggle = new();
    public RvbToggleViewModel RecordAllReleaseToggle = new(), RecordNotAllReleaseToggle = new();
    public RvbToggleViewModel RecordEXAllReleaseToggle = new(), RecordEXNotReleaseToggle = new();
    public RvbToggleViewModel OverLimitMaxToggle = new(), OverLimitNotMaxToggle = new();
    public RvbToggleViewModel CategoryMemberToggle = new(), CategoryOtherToggle = new();
    /// <summary>
    /// These three have no entry in Sections, so BindFilters only shows or hides the section around
    /// them.
    /// </summary>
    public RvbToggleViewModel GradeFirstToggle = new(), GradeSecondToggle = new(), GradeThirdToggle = new();
    public RvbToggleViewModel RhythmToggle = new(), MelodyToggle = new(), HarmonyToggle = new();
    public RvbToggleViewModel AcquiredFirstToggle = new(), AcquiredSecondToggle = new();
    public RvbToggleViewModel AchievedFirstToggle = new(), AchievedSecondToggle = new();
    public RvbToggleViewModel PossessionFirstToggle = new(), PossessionSecondToggle = new();
    public ListViewModel<InstrumentToggleViewModel> InstrumentAndCharacter = new();
}

/// <summary>
/// Lets the player choose how a list is sorted and what it shows. They edit a copy, which counts, and is kept, once they
/// confirm it; the back key gives it up.
/// </summary>
public sealed class SortFilterPopupController : PopupControllerBase<SortFilterPopupViewModel, SortFilterPopupLinkerModel>
{
    /// <summary>
    /// ShowChoice marks the button whose type equals the chosen sort, so a type may stand here only
    /// once.
    /// </summary>
    private static readonly (string Button, SortTypes Type)[] SortButtons =
    [
        ("RarityButton", SortTypes.Rarity), ("LevelButton", SortTypes.CardLevel), ("AcquisitionButton", SortTypes.Acquisition), ("MemberButton", SortTypes.Member),
        ("ReleaseStoryButton", SortTypes.ReleaseStory), ("TotalPowerButton", SortTypes.TotalPower), ("RhButton", SortTypes.Rhythm), ("MeButton", SortTypes.Melody),
        ("HaButton", SortTypes.Harmony), ("RecordProgressButton", SortTypes.RecordProgress), ("RecordEXProgressButton", SortTypes.RecordEXProgress),
        ("OverLimitButton", SortTypes.OverLimit), ("SkillLevelButton", SortTypes.SkillLevel), ("UserNameButton", SortTypes.UserName),
        ("UserLevelButton", SortTypes.UserLevel), ("LatestLoginButton", SortTypes.LatestLogin), ("IDButton", SortTypes.Id), ("ReleaseAtButton", SortTypes.ReleaseAt),
    ];

    /// <summary>
    /// The types say which offers bring a section up, and the enum type of each value decides which
    /// field of SortFilterData its toggle writes to. Rarity names two types, as either one shows
    /// it. Grade and InstrumentAndCharacter list no toggles, so this table settles only whether
    /// they are visible.
    /// </summary>
    private static readonly (string Section, FilterTypes Types, (string Toggle, Enum Value)[] Toggles)[] Sections =
    [
        ("SpecialEffect", FilterTypes.SpecialEffect,
            [("SpecialEffectHigh", SpecialEffect.High), ("SpecialEffectDistribute", SpecialEffect.Distribute), ("SpecialEffectLow", SpecialEffect.Low)]),
        ("Rarity", FilterTypes.Rarity | FilterTypes.RarityForGacha,
            [("RarityN", FilterRarity.N), ("RarityR", FilterRarity.R), ("RaritySR", FilterRarity.SR), ("RaritySSR", FilterRarity.SSR)]),
        ("CardLevel", FilterTypes.CardLevel, [("CardLevelMax", FilterCardLevel.Max), ("CardLevelNotMax", FilterCardLevel.NotMax)]),
        ("Record", FilterTypes.Record, [("RecordAllRelease", FilterRecord.AllRelease), ("RecordNotAllRelease", FilterRecord.NotAllRelease)]),
        ("RecordEX", FilterTypes.RecordEX, [("RecordEXAllRelease", FilterRecordEX.AllRelease), ("RecordEXNotRelease", FilterRecordEX.NotRelease)]),
        ("OverLimit", FilterTypes.OverLimit, [("OverLimitMax", FilterOverLimit.Max), ("OverLimitNotMax", FilterOverLimit.NotMax)]),
        ("Category", FilterTypes.Category, [("CategoryMember", FilterCategory.Member), ("CategoryOther", FilterCategory.Other)]),
        ("Grade", FilterTypes.Grade, []),
        ("Alignment", FilterTypes.Attribute,
            [("Rhythm", FilterAttribute.Rhythm), ("Melody", FilterAttribute.Melody), ("Harmony", FilterAttribute.Harmony)]),
        ("InstrumentAndCharacter", FilterTypes.Character, []),
        ("AcquiredType", FilterTypes.AcquisitionPlace, [("AcquiredFirst", FilterGetPlace.Normal), ("AcquiredSecond", FilterGetPlace.Event)]),
        ("AchievedType", FilterTypes.AchievementType, [("AchievedFirst", FilterAchieveType.Card), ("AchievedSecond", FilterAchieveType.Other)]),
        ("Possession", FilterTypes.HeveStatus, [("PossessionFirst", FilterAchieveHaveState.Have), ("PossessionSecond", FilterAchieveHaveState.NotHave)]),
    ];

    /// <summary>
    /// Replaced at each opening and by Reset; the empty object only keeps the field from being null
    /// until then.
    /// </summary>
    private SortFilterData _data = new();

    protected override void _Action(SortFilterPopupViewModel viewModel, SortFilterPopupLinkerModel? args)
    {
        // args must not be null. A list without an entry throws here, before anything is bound or
        // loaded.
        var define = SortFilterDefine.Get(args!.ContensKey);
        _data = SortFilterUtil.LoadSortFilterData(args.ContensKey);
        var members = new MemberFilter(viewModel.FilterContent);

        BindTabs(viewModel, define);
        BindSorting(viewModel, define.SortTypes);
        BindFilters(viewModel.FilterContent, define.FilterTypes);
        // Takes a function rather than the object, since Reset replaces _data and a captured
        // object would then be the old one.
        members.Bind(() => _data);
        ShowChoice(viewModel, members);

        viewModel.ResetButton = () =>
        {
            // Goes back to the list's starting sort with no filters, and also to its starting
            // Order, which the sort buttons leave alone. Nothing is saved until the player
            // confirms.
            _data = new(args.ContensKey);
            ShowChoice(viewModel, members);
        };
        viewModel.OnHideBefore = state =>
        {
            if (state != (int)SortFilterPopupViewModel.PopupState.Ok)
                return;
            // Saving comes first, so the choice is already stored when the callback runs. The
            // callback gets the very object held in _data, not a copy.
            SortFilterUtil.SaveSortFilterData(args.ContensKey, _data);
            args.SortAndFilter?.Invoke(_data);
        };
        // Comes last, so that handlers and starting values are in place when the popup opens.
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// With Cancel the hide handler returns early, so the edits in _data are neither saved nor
    /// passed on.
    /// </summary>
    protected override void _AndroidBack(SortFilterPopupViewModel viewModel) => _ClosePopup(viewModel, SortFilterPopupViewModel.PopupState.Cancel);

    /// <summary>Lists that offer only one of the two need no tabs.</summary>
    private static void BindTabs(SortFilterPopupViewModel viewModel, SortFilterDefine define)
    {
        var (sorts, filters) = (define.SortTypes != SortTypes.None, define.FilterTypes != FilterTypes.None);
        void Show(bool isSorting) =>
            (viewModel.SortContent_State, viewModel.FilterContent_State) = (ViewStateUtil.IsVisible(isSorting), ViewStateUtil.IsVisible(!isSorting));

        // 1 stands for both, 2 for sorting alone and 3 for the rest. Friend offers sorts but no
        // filters and gets 2; Trade offers only filters and gets 3.
        var title = sorts && filters ? 1 : sorts ? 2 : 3;
        viewModel.TitleLabel = LocalizeUtil.GetUILocalizeText($"[@#並べ替え・絞り込み・表示切替_タイトル{title}]");
        viewModel.TabContent_State = ViewStateUtil.IsVisible(sorts && filters);
        (viewModel.SortTab.Init, viewModel.FilterTab.Init) = (sorts, !sorts);
        // One handler serves both tabs: SortTab going on shows the sorting, and going off shows
        // the filters.
        viewModel.SortTab.OnValueChange = Show;
        // Sets the first content directly, sorting if there is any. Lists without visible tabs
        // depend on this call, as the player has no tab to switch with.
        Show(sorts);
    }

    private void BindSorting(SortFilterPopupViewModel viewModel, SortTypes offered)
    {
        foreach (var (button, type) in SortButtons)
        {
            viewModel[$"{button}_State"] = ViewStateUtil.IsVisible(offered.HasFlag(type));
            var toggle = (TabViewModel)viewModel[button]!;
            toggle.OnLabel = toggle.OffLabel = GetSortName(type);
            toggle.OnValueChange = isOn =>
            {
                // A button that goes off must not touch SortType, or it could undo the choice of
                // the one that has just gone on.
                if (isOn)
                    _data.SortType = type;
            };
        }
    }

    private void BindFilters(FilterContentViewModel content, FilterTypes offered)
    {
        foreach (var (section, types, toggles) in Sections)
        {
            // One shared bit is enough, where HasFlag would ask for all of them. A gacha list has
            // RarityForGacha but not Rarity, and still gets the Rarity section.
            content[$"{section}_State"] = ViewStateUtil.IsVisible((offered & types) != 0);
            // Each toggle changes only its own bit, so several of one group can be on together.
            // _data is read when the toggle changes, which after Reset means the new object.
            foreach (var (toggle, value) in toggles)
                ToggleOf(content, toggle).OnValueChange = isOn => _data[value] = isOn;
        }
        content.RarityNToggle_State = ViewStateUtil.IsVisible(!offered.HasFlag(FilterTypes.RarityForGacha));
    }

    /// <summary>
    /// The controls don't follow _data by themselves, so this must run whenever _data is replaced.
    /// </summary>
    private void ShowChoice(SortFilterPopupViewModel viewModel, MemberFilter members)
    {
        // No button is marked when SortType has no entry in the table, as with SortTypes.None in
        // lists that offer no sorts.
        foreach (var (button, type) in SortButtons)
            ((TabViewModel)viewModel[button]!).Init = type == _data.SortType;
        foreach (var (toggle, value) in Sections.SelectMany(section => section.Toggles))
            ToggleOf(viewModel.FilterContent, toggle).Init = _data[value];
        members.Show();
    }

    private static RvbToggleViewModel ToggleOf(FilterContentViewModel content, string name) => (RvbToggleViewModel)content[$"{name}Toggle"]!;
}

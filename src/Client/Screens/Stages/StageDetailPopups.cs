/*
 * Shows what a practice or a concert offers: its goals with their rewards, the items to be found,
 * and for a practice the skills of its students. The two concrete controllers collect goals and
 * drops from the master tables and hand them to ShowRewards in their common base, then call
 * _ShowPopup. The practice looks its rows up by event type, so one controller serves the main
 * story and events, while the concert filters its tables by concert id. Numbered members of the
 * view models are set by name, so their names and their number must agree with the loops.
 */
using Clubroom.Client.Play.Results;
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Profile;
using static Define.Card;
using static Define.Event;

namespace Clubroom.Client.Screens.Stages;

public abstract class StageDetailPopupLinkerModelBase : PopupLinkerModelBase
{
    /// <summary>A campaign whose items take the place of the usual ones; 0 for none.</summary>
    public int LimitedDropTermId;

    /// <summary>Which goals are reached.</summary>
    public bool Achieve1, Achieve2, Achieve3;

    /// <summary>The students of the stage and of the formation, each once.</summary>
    public int[] CharacterIdList = [];
}

public sealed class PracticeDetailPopupLinkerModel : StageDetailPopupLinkerModelBase
{
    /// <summary>
    /// Looked up together with the event type that EventId gives, so both must belong to the same
    /// stage.
    /// </summary>
    public int MstPracticeId;

    /// <summary>0 for the main story.</summary>
    public int EventId;

    /// <summary>
    /// Fills the skill slots in this order; entries after the third are not shown, and an empty
    /// array brings up NoSkillContent instead.
    /// </summary>
    public StageCharacter[] StageCharacters = [];
}

public sealed class ConcertDetailPopupLinkerModel : StageDetailPopupLinkerModelBase
{
    /// <summary>
    /// Compared with mstConcertId in the goal and drop tables; an id without rows there yields
    /// empty lists and no error.
    /// </summary>
    public int MstConcertId;
}

public abstract class StageDetailPopupViewModelBase : PopupViewModelBase
{
    /// <summary>
    /// One slot for each of the flags Achieve1 to Achieve3 in the linker. A fourth goal would need
    /// a flag, a slot and its state together.
    /// </summary>
    public MissionContentViewModel Mission01 = new(), Mission02 = new(), Mission03 = new();
    public ViewState Mission01_State, Mission02_State, Mission03_State;
    public RvbScrollViewModel<ResultDropItemViewModel> RewardItemScroll = new();
    public ViewState DropItemCaution_State;
    public string DropItemCautionLabel = "";
    /// <summary>
    /// Shared by the entries of RewardItemScroll, which receive it when they are made.
    /// </summary>
    public ItemDetailPopupController ItemDetailPopup = new();
}

public sealed class PracticeDetailPopupViewModel : StageDetailPopupViewModelBase
{
    public ViewState NoSkillContent_State;
    public PracticeDetailSkillContentViewModel SkillContent01 = new(), SkillContent02 = new(), SkillContent03 = new();
    public ViewState SkillContent01_State, SkillContent02_State, SkillContent03_State;
}

public sealed class ConcertDetailPopupViewModel : StageDetailPopupViewModelBase;

/// <summary>What a student of the stage is good at.</summary>
public sealed class PracticeDetailSkillContentViewModel : ViewModelBase
{
    public Asset? HeadIcon;
    public ViewState Icon01_State, Icon02_State, Icon03_State;
    public string SkillNameLabel = "", SkillDetailLabel = "";
}

/// <summary>Lists the goals of a stage with their rewards, and everything that can be found there.</summary>
public abstract class StageDetailPopupControllerBase<T, TLinker> : PopupControllerBase<T, TLinker>
    where T : StageDetailPopupViewModelBase where TLinker : StageDetailPopupLinkerModelBase, new()
{
    /// <summary>
    /// Goals and flags are paired by position, so the goals must arrive in the order of Achieve1 to
    /// Achieve3. The drops may hold duplicates, which are removed here.
    /// </summary>
    protected void ShowRewards(T viewModel, TLinker linker, (string? Title, Item Reward)[] goals, IEnumerable<Item> drops, Util.StageSelect.StageDetailState state)
    {
        bool[] reached = [linker.Achieve1, linker.Achieve2, linker.Achieve3];
        // The tables name more goals than a stage can reach.
        goals = [.. goals.Take(reached.Length)];
        // Counts slots rather than goals, so that unused ones are hidden: with two goals,
        // Mission03_State becomes invisible and Mission03 keeps its old content.
        for (var i = 0; i < reached.Length; i++)
        {
            viewModel[$"Mission{i + 1:00}_State"] = ViewStateUtil.IsVisible(i < goals.Length);
            if (i < goals.Length)
                viewModel[$"Mission{i + 1:00}"] = new MissionContentViewModel
                {
                    AchieveTitleLabel = goals[i].Title ?? "",
                    ClearIcon = ViewStateUtil.IsVisible(reached[i]),
                    NotClearIcon = ViewStateUtil.IsVisible(!reached[i]),
                    Thumbnail = new(goals[i].Reward, showCount: true),
                };
        }
        // Two drops are the same when type and id agree; their counts are ignored and the first
        // one stays. StageDetailDrops then settles which drops are listed and whether a caution
        // goes with them.
        var found = Util.StageSelect.StageDetailDrops(state, [.. drops.DistinctBy(item => (item.ItemType, item.ItemId))], linker.CharacterIdList);
        (viewModel.DropItemCaution_State, viewModel.DropItemCautionLabel) = (found.State, found.Label);
        // Rewards come first, then the drops. The two parts are not compared with each other, so
        // duplicates are removed only among the drops.
        viewModel.RewardItemScroll.List =
        [
            .. goals.Select(goal => new ResultDropItemViewModel(goal.Reward, isReward: true, viewModel.ItemDetailPopup, showCount: false)),
            .. found.Drops.Select(item => new ResultDropItemViewModel(item, isReward: false, viewModel.ItemDetailPopup, showCount: false)),
        ];
    }
}

public sealed class PracticeDetailPopupController : StageDetailPopupControllerBase<PracticeDetailPopupViewModel, PracticeDetailPopupLinkerModel>
{
    /// <summary>
    /// Must equal the number of SkillContent slots in the view model, because the loop builds their
    /// names from it.
    /// </summary>
    private const int Skills = 3;

    protected override void _Action(PracticeDetailPopupViewModel viewModel, PracticeDetailPopupLinkerModel? args)
    {
        var eventType = (EventTypes)Util.StageSelect.EventTypeOf(args!.EventId);
        var practice = MstPracticeCompatible.GetMstParactice(args.MstPracticeId, eventType);
        viewModel.NoSkillContent_State = ViewStateUtil.IsVisible(args.StageCharacters.Length == 0);
        for (var i = 0; i < Skills; i++)
        {
            // The state is set for unused slots as well, while Skill runs only where there is a
            // student to look up.
            viewModel[$"SkillContent{i + 1:00}_State"] = ViewStateUtil.IsVisible(i < args.StageCharacters.Length);
            if (i < args.StageCharacters.Length)
                viewModel[$"SkillContent{i + 1:00}"] = Skill(args.StageCharacters[i].CharacterId, practice.mstChapterId, eventType);
        }
        // The campaign id is passed on even when it is 0, so the choice between usual and limited
        // drops is left to the lookup; the concert popup makes that choice itself.
        ShowRewards(
            viewModel,
            args,
            Array.ConvertAll(MstPracticeAchievesCompatible.Get(practice.id, eventType), goal => (goal.title, Item.Create(goal.itemId, goal.itemType, goal.itemNum))),
            MstPracticeDropsCompatible.Get(practice.id, eventType, args.LimitedDropTermId),
            Util.StageSelect.StageDetailState.Practice);
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Takes two lookups: the student's row for this chapter gives the skill's name and id, and the
    /// row with that id gives the attribute and the description. The chapter is part of the key, so
    /// a student can have another skill in another chapter.
    /// </summary>
    private static PracticeDetailSkillContentViewModel Skill(int characterId, int chapterId, EventTypes eventType)
    {
        var student = MstStageCharacterCompatible.GetMstPracticeStageCharacter(chapterId, characterId, eventType);
        var skill = MasterUtil.Get<MstStageCharacterSkills>(student.mstStageCharacterSkillId);
        var (rhythm, melody, harmony) = AttributeIcons.Of((AttributeType)skill.element);
        return new()
        {
            HeadIcon = Rpath.CharaHeadIcon(characterId),
            Icon01_State = rhythm,
            Icon02_State = melody,
            Icon03_State = harmony,
            SkillNameLabel = student.skillName ?? "",
            SkillDetailLabel = skill.description ?? "",
        };
    }
}

public sealed class ConcertDetailPopupController : StageDetailPopupControllerBase<ConcertDetailPopupViewModel, ConcertDetailPopupLinkerModel>
{
    protected override void _Action(ConcertDetailPopupViewModel viewModel, ConcertDetailPopupLinkerModel? args)
    {
        // A campaign replaces the usual drops and does not add to them: if LimitedDropTermId is
        // not 0 and no row matches, the list stays empty instead of falling back. Drops are
        // created with a count of 0, which does not show because ShowRewards lists them without
        // counts.
        ShowRewards(
            viewModel,
            args!,
            [
                .. MasterUtil.GetTable<MstConcertAchieves>().Where(goal => goal.mstConcertId == args!.MstConcertId)
                    .Select(goal => (goal.title, Item.Create(goal.itemId, goal.itemType, goal.itemNum))),
            ],
            args!.LimitedDropTermId != 0
                ? MasterUtil.GetTable<MstConcertLimitedDrops>().Where(drop => drop.mstConcertId == args.MstConcertId && drop.limitedDropTermId == args.LimitedDropTermId)
                    .Select(drop => Item.Create(drop.itemId, drop.itemType, 0))
                : MasterUtil.GetTable<MstConcertDrops>().Where(drop => drop.mstConcertId == args.MstConcertId).Select(drop => Item.Create(drop.itemId, drop.itemType, 0)),
            Util.StageSelect.StageDetailState.Concert);
        _ShowPopup(viewModel, args);
    }
}

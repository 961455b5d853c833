/*
 * Opens popups about the player's items, goals, students and strength with sample data, and leads
 * to a practice result. _Action keeps the view model, waits for _InitGame and _InitMaster, and
 * lets the Set methods fill rows and button handlers; _ShowScene runs only after HeaderGet has
 * answered. Most taps then put a new linker into the ActionArgs of a popup controller held by the
 * view model. Some linkers carry a callback that writes the answer into AnswerLabel.
 */
using Clubroom.Client.Play;
using Clubroom.Client.Play.Results;
using Clubroom.Client.Screens.Events;
using Clubroom.Client.Screens.Formation;
using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Screens.Recovery;
using Clubroom.Client.Screens.Stages;
using Clubroom.Client.Screens.Students;

namespace Clubroom.Client.Screens.Gallery;

public sealed class PlayerPageViewModel : ViewModelBase
{
    public TapAction? ReceivedButton;
    public TapAction? UseButton;
    public TapAction? ExpiredButton;
    public TapAction? GoalButton;
    public TapAction? MissingButton;
    public TapAction? MiniTalkButton;
    public TapAction? BondsButton;
    public TapAction? StaminaButton;
    public TapAction? SpButton;
    public TapAction? PracticeButton;
    public TapAction? ConcertButton;
    public TapAction? ResultButton;
    public TapAction? RankButton;

    public CounterViewModel Counter = new();
    public MissionContentViewModel Mission01 = new();
    public MissionContentViewModel Mission02 = new();
    public MissionContentViewModel Mission03 = new();

    public ItemReceiveModalController ItemReceiveModal = new();
    public ItemUseConfirmPopupController ItemUseConfirmPopup = new();
    public HowToGetPopupController HowToGetPopup = new();
    public EventExpiredPopupController EventExpiredPopup = new();
    public MiniTalkReleaseConditionPopupController MiniTalkReleaseConditionPopup = new();
    public BondsRewardGetPopupController BondsRewardGetPopup = new();
    public RankUpPopupController RankUpPopup = new();
    public RecoveryPopupContentController RecoveryPopupContent = new();
    public PreparationController PreparationPopupContent = new();

    public string AnswerLabel = "";
}

/// <summary>What has to do with the player's own things: items, notes, strength, goals and settings.</summary>
public sealed class PlayerPageController : Controller<PlayerPageViewModel>
{
    /// <summary>
    /// Set before _InitGame starts, since the Set methods and the handlers read it without a null
    /// check.
    /// </summary>
    private PlayerPageViewModel _ViewModel = null!;
    /// <summary>
    /// Kept between taps and changed by Count, which holds it from 1 to 99.
    /// </summary>
    private int _count = 1;

    protected override void _Action(PlayerPageViewModel viewModel)
    {
        _ViewModel = viewModel;
        _InitGame(() => _InitMaster(() =>
        {
            SetItemButtons();
            SetCounter(viewModel.Counter);
            SetGoals();
            SetStudentButtons();
            SetRecoveries();
            // PracticeButton and ConcertButton share one preparation popup; only StageType tells
            // them apart.
            viewModel.PracticeButton = () => viewModel.PreparationPopupContent.ActionArgs = new() { StageType = Define.Stage.StageType.Practice, MstId = 1 };
            viewModel.ConcertButton = () => viewModel.PreparationPopupContent.ActionArgs = new() { StageType = Define.Stage.StageType.Concert, MstId = 1 };
            viewModel.ResultButton = PlayLastWave;
            // The numbers belong together: stamina 14 plus the new maximum of 122 gives 136, which
            // lies above that maximum, and IsStaminaOverflow is true to match. Whoever changes one
            // value has to look at the others.
            viewModel.RankButton = () => viewModel.RankUpPopup.ActionArgs = new()
            {
                UserRankUp = new()
                {
                    BeforeRank = 24, AfterRank = 25, BeforeStamina = 14, AfterStamina = 136, BeforeMaxStamina = 120, AfterMaxStamina = 122,
                    BeforeSp = 3, AfterSp = 13, BeforeMaxSp = 10, AfterMaxSp = 10, IsSpRelease = true, IsStaminaOverflow = true,
                },
            };
            VirtualMoneyInfo.UpdateVirtualMoneyNum();
            // The scene is shown inside this callback, so that HeaderInfo has its data and the
            // date has been checked by then.
            _Api(new HeaderGet(), (answer, _) =>
            {
                HeaderInfo.SetData(answer.HeaderData);
                // As behind the title, where the day has begun already.
                Util.Date.CheckDateUpdate();
                _ShowScene();
            });
        }));
    }

    /// <summary>The end of a practice of several runs, with its result.</summary>
    private void PlayLastWave() => _Api(new PracticeStartPost().Body(new() { practice_id = 1, deck_id = 1, exec_count = 4 }), (answer, _) =>
    {
        // Waves count from 0, so four waves give CurrentWave 3. It is set before the scene change,
        // because PracticeLinker takes this data along.
        answer.Data!.CurrentWave = answer.Data.Waves.Length - 1;
        _ChangeScene(R.Scenes.Practice, new PracticeLinker { ApiData = answer.Data });
    });

    private void SetItemButtons()
    {
        // Index 1 takes the second row, so the table needs at least two. The handlers of
        // ReceivedButton and UseButton share this item.
        var food = Item.Create(MasterUtil.GetTable<MstItemStaminaRecoveries>()[1].id, (int)ItemType.StaminaRecovery, 2);
        Item[] items = [food, Item.Create(1, (int)ItemType.FreeMoney, 50), Item.Create(1, (int)ItemType.VirtualCoin, 12_000)];
        // Lives on in the handler of ReceivedButton and flips before it is read: the first tap
        // shows the food alone, the second all three items, the third the food again.
        var isSingle = false;
        _ViewModel.ReceivedButton = () =>
        {
            isSingle = !isSingle;
            _ViewModel.ItemReceiveModal.ActionArgs = Opened(new ItemReceiveModalLinkerModel { ItemList = isSingle ? [food] : items });
        };
        _ViewModel.UseButton = () => _ViewModel.ItemUseConfirmPopup.ActionArgs = Opened(new ItemUseConfirmPopupLinkerModel { Item = food });
        // Each entry pairs an item of count 0 with the number still missing. SpecialChangeContent
        // writes the ContentId into the label, so that the popup's choice can be read on this
        // page.
        _ViewModel.MissingButton = () => _ViewModel.HowToGetPopup.ActionArgs = new()
        {
            NotEnoughItemList =
            [
                new() { Item = Item.Create(1, (int)ItemType.SkillElement, 0), NotEnoughNum = 12 },
                new() { Item = Item.Create(MasterUtil.GetTable<MstItemCardSkillEventCards>()[0].id, (int)ItemType.EventSkillCharacter, 0), NotEnoughNum = 3 },
                new() { Item = Item.Create(1, (int)ItemType.VirtualCoin, 0), NotEnoughNum = 12_500 },
            ],
            SpecialChangeContent = content => _ViewModel.AnswerLabel = $"{(SceneDefine.ContentId)content}",
        };
        _ViewModel.ExpiredButton = () => _ViewModel.EventExpiredPopup.ActionArgs = Opened(new EventExpiredPopupLinkerModel());
    }

    /// <summary>
    /// Ties both buttons to Count, the one place that changes _count, which keeps the label and
    /// both button states in step with it.
    /// </summary>
    private void SetCounter(CounterViewModel counter)
    {
        counter.ButtonPlusImp.HoldTapAction = () => Count(1);
        counter.ButtonMinusImp.HoldTapAction = () => Count(-1);
        // A step of 0 leaves the number alone but fills the label and the states: at 1 the minus
        // button starts disabled and the plus button enabled.
        Count(0);

        void Count(int by)
        {
            // Clamping holds the range even if a tap comes at the edge: 99 + 1 stays 99.
            _count = Math.Clamp(_count + by, 1, 99);
            counter.NumLabel = $"{_count}";
            counter.ButtonMinusImp_State = ViewStateUtil.IsEnable(_count > 1);
            counter.ButtonPlusImp_State = ViewStateUtil.IsEnable(_count < 99);
        }
    }

    private void SetGoals()
    {
        MissionContentViewModel[] goals = [_ViewModel.Mission01, _ViewModel.Mission02, _ViewModel.Mission03];
        // Zip ends with the shorter side, so the first three rows of the table fill the three
        // goals. With fewer rows, the goals left over stay untouched.
        foreach (var (goal, row) in MasterUtil.GetTable<MstPracticeAchieves>().Zip(goals))
        {
            row.AchieveTitleLabel = goal.title ?? "";
            row.Thumbnail.SetItem(Item.Create(goal.itemId, goal.itemType, goal.itemNum), showCount: true);
            // The first goal starts as cleared and the others as open; the two icons get opposite
            // conditions, so a row shows one of them.
            row.ClearIcon = ViewStateUtil.IsVisible(row == goals[0]);
            row.NotClearIcon = ViewStateUtil.IsVisible(row != goals[0]);
        }
        // Marks the second goal as cleared: the icons change places, then the animation is set.
        // Later taps leave the icons as they are and set a new animation.
        _ViewModel.GoalButton = () =>
        {
            (goals[1].ClearIcon, goals[1].NotClearIcon) = (ViewState.Normal, ViewState.Invisible);
            goals[1].Anim = new AnimModel().Add("result_achieve_clear").HoldTap();
        };
    }

    private void SetStudentButtons()
    {
        // Zip pairs 4, 18 and 30 with the first three rows of MstStageCharacters; a shorter table
        // gives fewer students.
        _ViewModel.MiniTalkButton = () => _ViewModel.MiniTalkReleaseConditionPopup.ActionArgs = new()
        {
            MstChapterId = 1,
            MiniTalkCharacters = [.. new[] { 4, 18, 30 }.Zip(MasterUtil.GetTable<MstStageCharacters>(), (proficiency, student) => new StageSelectMiniTalkCharacter
            {
                IsRelease = true,
                CharacterId = student.mstCharacterId,
                ProficiencyNum = proficiency,
            })],
        };
        _ViewModel.BondsButton = () => _ViewModel.BondsRewardGetPopup.ActionArgs = new()
        {
            RewardList = [BondsRewardModel.OfLevel(1, 2), BondsRewardModel.OfLevel(1, 3), BondsRewardModel.OfLevel(1, 4)],
        };
    }

    /// <summary>As before a play that costs more than there is.</summary>
    private void SetRecoveries()
    {
        _ViewModel.StaminaButton = () => Recover(new() { IsRecoveryStamina = true, UseStamina = 30, ChallengeNum = 2 });
        _ViewModel.SpButton = () => Recover(new() { UseSp = 4, ChallengeNum = 3 });

        // Adds what both recoveries share before the linker goes to the popup. OnRecovery tells by
        // a null item that notes were used, otherwise that an item was, and the label says which.
        void Recover(RecoveryPopupContentLinkerModel linker)
        {
            linker.IsShowDeficiency = true;
            linker.OnRecovery = item => _ViewModel.AnswerLabel = item is null ? "音符で回復しました" : "アイテムで回復しました";
            _ViewModel.RecoveryPopupContent.ActionArgs = linker;
        }
    }

    /// <summary>
    /// Hooks the answer up to AnswerLabel and hands back the same linker, so the call fits inside
    /// an assignment. T keeps the linker's own type for ActionArgs; a null answer leaves the label
    /// empty.
    /// </summary>
    private T Opened<T>(T linker) where T : PopupLinkerModelBase
    {
        linker.OnComplete = answer => _ViewModel.AnswerLabel = $"{answer}";
        return linker;
    }
}

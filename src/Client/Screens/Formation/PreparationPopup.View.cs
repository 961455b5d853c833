/*
 * Fills the popup from the stage, the server's data and the formation that is shown. _UpdateView
 * does all of it, after the first fetch and again after each refetch; turning a page, renaming a
 * team or changing the count redoes only the parts concerned. Nearly everything reads Formation,
 * which follows _FormationIndex, so that index has to be right before anything is shown. Popups
 * that belong to this one are opened by setting their ActionArgs, the others through the linker's
 * callbacks, which may be missing.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Screens.Home;
using Clubroom.Client.Screens.Stages;
using Clubroom.Protocol.Rules;
using static Define.Card;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

// What the popup shows of the stage and of the formation.
public sealed partial class PreparationPopupController
{
    /// <summary>
    /// Has to match the ThumSquare fields of PreparationFormationViewModel, which Page looks up by
    /// number.
    /// </summary>
    private const int Places = 5;
    private const string PAGER_SE_ANIM = "PargerSE";

    private void _UpdateView()
    {
        ShowTitle();
        ShowThumbnail();
        ShowFormations();
        SetButtons();
        ShowEvent();
        _SetTeamInfo();
        ShowCost();
        ShowStatus();
    }

    /// <summary>
    /// Recovery asked for from the status display opens the same popup that Recover opens when
    /// start finds too little strength.
    /// </summary>
    private void ShowStatus() => _ViewModel.BlueBackContent.ActionArgs = new()
    {
        ShowRecoveryPopup = recovery => _ViewModel.RecoveryPopupContent.ActionArgs = recovery,
        UpdateHeader = _Linker.UpdateHeader,
    };

    private void ShowTitle()
    {
        var (rhythm, melody, harmony) = AttributeIcons.Of(_Stage.Element);
        _ViewModel.TitleContent = new()
        {
            PracticeTitleLabel = _Stage.Name,
            Icon01 = rhythm,
            Icon02 = melody,
            Icon03 = harmony,
            AchieveIcon01_State = ViewStateUtil.IsVisible(_ApiData.Achieve1),
            AchieveIcon02_State = ViewStateUtil.IsVisible(_ApiData.Achieve2),
            AchieveIcon03_State = ViewStateUtil.IsVisible(_ApiData.Achieve3),
        };
        // One flag decides which of the two cost labels is seen and which text the start button
        // gets, so they can't disagree.
        var isConcert = _Stage.Type == StageType.Concert;
        _ViewModel.CostSpLabel_State = ViewStateUtil.IsVisible(isConcert);
        _ViewModel.CostStaminaLabel_State = ViewStateUtil.IsVisible(!isConcert);
        _ViewModel.DefaultStartButtonLabel =
            LocalizeUtil.GetUILocalizeText($"[@#練習/コンサート 準備PU_準備PU_練習開始ボタン{(isConcert ? "（コンサート時）" : "")}]");
    }

    /// <summary>
    /// Called again on each change of page, because the index is handed over as a plain number. The
    /// remaining time is handed over as a function instead, so that it is read afresh at every
    /// call. Practices get null, and so do concerts whose RemainSeconds is int.MaxValue, which
    /// counts as no limit.
    /// </summary>
    private void ShowThumbnail() => _ViewModel.ThumbnailContent.ActionArgs = new()
    {
        ApiData = _ApiData,
        Stage = _Stage,
        FormationIndex = _FormationIndex,
        GetRemainTimeSeconds = _Linker.StageType is StageType.Concert && RemainSeconds < int.MaxValue ? () => RemainSeconds : null,
        SetLevel = SetLevel,
        SetElement = SetElement,
    };

    /// <summary>
    /// Built anew at each access, so it fits the page that is shown. Null stands for no campaigns.
    /// FreeCardIds leaves out the cards of students who have already played: if student 4 is among
    /// PlayedMemberIds, none of that student's cards is in the list.
    /// </summary>
    private CampaignIconListLinkerModel? Campaigns => _ApiData.CampaignIcons.Length == 0 ? null : new()
    {
        CampaignIconData = _ApiData.CampaignIcons,
        CardIds = [.. Formation.CardFormations!.CardDetails.Select(card => card.MstCardId)],
        FreeCardIds = [.. _Linker.Cards.Select(card => card.MstCardId).Where(id => !_ApiData.PlayedMemberIds.Contains(MasterUtil.Get<MstCards>(id).mstCharacterId))],
        IsBrief = _Stage.TakesTickets && _ApiData.CampaignIcons.Length > 1,
    };

    private void ShowFormations()
    {
        _ViewModel.FormationPager.List = [.. _ApiData.FormationDataArray.Select(formation => Page(formation.CardFormations!))];
        _ViewModel.FormationPager.InitPage = _FormationIndex;
        _ViewModel.FormationPager.DisableLoop = _ApiData.FormationDataArray.Length < 2;
        _ViewModel.FormationPager.OnChangePage = (page, _) =>
        {
            // A report of the page that is already shown changes nothing, and plays no animation.
            if (page == _FormationIndex)
                return;
            _ViewModel.PagerSEAnim = new AnimModel().Add(PAGER_SE_ANIM);
            // Set before the calls below, since the thumbnail and the team's info are made for the
            // formation at this index. The level comes before them too: setting it loads the
            // concert anew, and _SetTeamInfo passes that concert on.
            _FormationIndex = page;
            if (_Stage.TakesTickets)
                _Stage.Level = BestLevel();
            ShowThumbnail();
            _SetTeamInfo();
        };
    }

    private PreparationFormationViewModel Page(CardFormation formation)
    {
        var page = new PreparationFormationViewModel();
        for (var place = 0; place < Places; place++)
        {
            // The handlers below run long after the loop, and a for loop has one variable for all
            // its rounds. Without the copy in index, each tap would see 5, the value the loop ends
            // with. Place 0 belongs to ThumSquare1.
            var (index, thumbnail) = (place, (ThumbnailViewModelBase)page[$"ThumSquare{place + 1}"]!);
            if (place < formation.CardDetails.Length)
            {
                thumbnail.SetCard(formation.CardDetails[place], new() { Under = Define.Thumbnail.Under.CardLevel, ShowSpEffect = _Stage.EventId != 0 });
                thumbnail.ThumRoot_Long = () => ShowCard(formation.CardDetails[index], thumbnail);
            }
            else
            {
                // A formation of 3 cards leaves places 3 and 4 empty. They can still be tapped to
                // change the formation, but have no card to show on a long press.
                thumbnail.SetEmpty(null);
            }
            thumbnail.ThumRoot = () => ChangeFormation(index);
        }
        return page;
    }

    private void SetButtons()
    {
        // These handlers look up Formation when they are tapped, so they needn't be set again when
        // the page changes.
        _ViewModel.FormationButton = () => ChangeFormation(-1);
        _ViewModel.UnisonSkillButton = () => _Linker.ShowUnisonSkillPopup?.Invoke(new()
        {
            Formation = Formation.CardFormations!,
            EfectiveAttribute = _Stage.Element,
            EventIds = EventIds,
            AnnivMusicId = _ApiData.MusicId,
            AnnivPlayedMemberIds = _ApiData.PlayedMemberIds,
        });
        _ViewModel.TeamNameChangeButton = () => _ViewModel.FormationNameChangePopupRoot.ActionArgs = new()
        {
            StageType = _Stage.Type,
            Formation = Formation.CardFormations!,
            OnExec = renamed =>
            {
                // The new name is put into the data at hand and shown from there, without another
                // fetch.
                Formation.CardFormations!.TeamName = renamed.TeamName;
                _SetTeamInfo();
            },
        };
        // The cards come from the server once and from the cache afterwards. When the change is
        // done, close is passed to _UpdateApiData, which calls it only after the new data is
        // shown.
        _ViewModel.AutoFormationButton = () => _GetCardData(cards => _ViewModel.FormationAutoChangePopup.ActionArgs = new()
        {
            StageType = _Stage.Type,
            FormationType = _Stage.FormationType,
            Formation = Formation.CardFormations!,
            Cards = cards,
            EfectiveAttribute = _Stage.Element,
            EventId = _Stage.EventId,
            ShowSpEffect = _Stage.EventId != 0,
            OnExecWaitClosePopup = (_, close) => _UpdateApiData(close),
        });
        // All three must hold: the server reports a different formation, this is no tutorial, and
        // there are help pages to read.
        _ViewModel.SettingNoticeImage_State = ViewStateUtil.IsVisible(
            _ApiData.IsDifferentFormationId && !_Linker.IsTutorial && Util.HelpPopup.HasPagesFor(Util.TutorialReleaseType.FormationSettingPopup));
        // An applied setting is kept in _ApiData, so opening the popup again starts from it.
        _ViewModel.SettingButton = () => _Linker.ShowFormationSettingPopup?.Invoke(new()
        {
            IsOpenPreparationPU = true,
            InitSetting = _ApiData.FormationSetting,
            OnApplySetting = setting => _ApiData.FormationSetting = setting,
            OnComplete = _ => _ViewModel.SettingNoticeImage_State = ViewState.Invisible,
        });
        _ViewModel.StartButton = Start;
        _ViewModel.StageDetailButton = ShowStageDetail;
        // Hidden only for the concerts of events.
        _ViewModel.StageDetailButton_State = ViewStateUtil.IsVisible(_Stage.EventId == 0 || _Stage.Type is StageType.Practice);
    }

    private void ShowStageDetail()
    {
        // Union drops duplicates and puts the stage's students first: 3 and 5 on the stage with 5
        // and 8 in the formation give 3, 5, 8.
        int[] characters =
        [
            .. _ApiData.StageCharacters.Select(student => student.CharacterId)
                .Union(Formation.CardFormations!.CardDetails.Select(card => MasterUtil.Get<MstCards>(card.MstCardId).mstCharacterId)),
        ];
        if (_Stage.Type == StageType.Concert)
        {
            _Linker.ShowConcertDetailPopup?.Invoke(Describe(new ConcertDetailPopupLinkerModel { MstConcertId = _Linker.MstId }));
            return;
        }
        _Linker.ShowPracticeDetailPopup?.Invoke(Describe(new PracticeDetailPopupLinkerModel
        {
            MstPracticeId = _Linker.MstId,
            EventId = _Linker.EventId,
            StageCharacters = _ApiData.StageCharacters,
        }));

        // Fills what both kinds of detail have in common. Being generic, it returns the very type
        // it was given, which the callbacks above need.
        T Describe<T>(T linker) where T : StageDetailPopupLinkerModelBase
        {
            (linker.Achieve1, linker.Achieve2, linker.Achieve3) = (_ApiData.Achieve1, _ApiData.Achieve2, _ApiData.Achieve3);
            (linker.LimitedDropTermId, linker.CharacterIdList) = (_ApiData.LimitedDropTermId, characters);
            return linker;
        }
    }

    private void ShowCard(CardDetail card, ThumbnailViewModelBase thumbnail) => _ViewModel.CardDetailPopup.ActionArgs = new()
    {
        MstCardId = card.MstCardId,
        ShowSpEffect = _Stage.EventId != 0,
        EventIds = EventIds,
        AnnivMusicId = _ApiData.MusicId,
        AnnivPlayedMemberIds = _ApiData.PlayedMemberIds,
        OnCompleteCardDetail = (_, setting) =>
        {
            // Goes first, because the path of the image is made from the card.
            setting.PutOn(card);
            thumbnail.ThumbnailImage = Rpath.CardThumbnail(card);
        },
    };

    /// <param name="place">The card to change first; -1 for none.</param>
    private void ChangeFormation(int place) => _GetCardData(cards => _Linker.ShowFormationChangePopup?.Invoke(new()
    {
        StageType = _Stage.Type,
        FormationType = _Stage.FormationType,
        Formation = Formation.CardFormations!,
        FirstSelectCardIndex = place,
        Cards = cards,
        ShowSpEffect = _Stage.EventId != 0,
        EventIds = EventIds,
        PlayedMemberIds = _ApiData.PlayedMemberIds,
        AnnivMusicId = _ApiData.MusicId,
        EfectiveAttribute = _Stage.Element,
        OnExecWaitClosePopup = (_, close) => _UpdateApiData(close),
    }));

    /// <summary>Shows the formation's name, its unison skills and how well it would do.</summary>
    private void _SetTeamInfo()
    {
        var formation = Formation.CardFormations!;
        _ViewModel.TeamNameLabel = formation.TeamName;
        (_ViewModel.TeamAlignmentIcon01, _ViewModel.TeamAlignmentIcon02, _ViewModel.TeamAlignmentIcon03) =
            AttributeIcons.Of((AttributeType)formation.FormationElement);

        var skills = CardFormationUtil.GetActiveUnisonSkills(formation, _Stage.Element, EventIds, _ApiData.MusicId);
        // No skill shows the notice, one shows the first content, two or more show both; a third
        // isn't shown. The contents are set only where a skill exists, as the index would
        // otherwise be out of range.
        _ViewModel.NoActiveUnisonSkillContent_State = ViewStateUtil.IsVisible(skills.Length == 0);
        _ViewModel.ActiveUnisonSkillContent01_State = ViewStateUtil.IsVisible(skills.Length > 0);
        _ViewModel.ActiveUnisonSkillContent02_State = ViewStateUtil.IsVisible(skills.Length > 1);
        if (skills.Length > 0)
            _ViewModel.ActiveUnisonSkillContent01 = new(skills[0].Data);
        if (skills.Length > 1)
            _ViewModel.ActiveUnisonSkillContent02 = new(skills[1].Data);

        // The current count is handed in as the initial one, so it survives a change of page. A
        // new count refreshes only the cost and the motivation.
        _ViewModel.MultiEvaluateContent.ActionArgs = new()
        {
            StageType = _Stage.Type,
            MstPractice = _Stage.Practice,
            MstConcert = _Stage.Concert,
            Event = EvaluateEvent(),
            Campaigns = Campaigns,
            EvaluationValue = Prediction,
            CanMultipleExecution = _Stage.CanRepeat(_ApiData),
            InitChallengeCount = _ChallengeCount,
            RememberChallengeCount = _RememberChallengeCount,
            SetRememberChallengeCount = isOn => _RememberChallengeCount = isOn,
            SetChallengeCount = count =>
            {
                _ChallengeCount = count;
                ShowCost();
                ShowMotivation();
            },
        };
    }

    private void ShowCost()
    {
        _ViewModel.UseNumLabel = $"{TotalCost}";
        // Only tickets can disable the button: at 2 a play, 3 plays need 6, and 5 are too few. Too
        // little SP or stamina leaves it enabled, and Start then offers recovery. Concert can't be
        // null here, because TakesTickets is false without one.
        _ViewModel.StartButton_State = ViewStateUtil.IsEnable(!_Stage.TakesTickets || Tickets >= _Stage.Concert!.consumeTicketNum * _ChallengeCount);
    }
}

/// <summary>A unison skill that the formation will play, with its students.</summary>
public sealed class PreparationActiveUnionSkillContentViewModel : ViewModelBase
{
    public string UnisonSkillName = "";
    public ViewState Icon01_State, Icon02_State, Icon03_State;
    public Asset? HeadIcon01, HeadIcon02, HeadIcon03, HeadIcon04, HeadIcon05;
    /// <summary>
    /// Hidden until the constructor finds a student for them, so a skill with two students shows
    /// two heads.
    /// </summary>
    public ViewState HeadIcon01_State = ViewState.Invisible, HeadIcon02_State = ViewState.Invisible, HeadIcon03_State = ViewState.Invisible;
    public ViewState HeadIcon04_State = ViewState.Invisible, HeadIcon05_State = ViewState.Invisible;

    /// <summary>
    /// For the popup's view model, which creates its contents before any skill is known.
    /// </summary>
    public PreparationActiveUnionSkillContentViewModel() { }

    public PreparationActiveUnionSkillContentViewModel(MstUnisonSkills skill)
    {
        UnisonSkillName = skill.name ?? "";
        (Icon01_State, Icon02_State, Icon03_State) = AttributeIcons.Of((AttributeType)skill.element);
        foreach (var (number, student) in UnisonSkillMembers.Of(skill))
        {
            // The fields are reached by name, with two digits: number 1 gives HeadIcon01 and
            // HeadIcon01_State. Renaming them breaks this without an error from the compiler, and
            // numbers have to stay within 1 to 5.
            this[$"HeadIcon{number:00}"] = Rpath.CharaHeadIcon(student);
            this[$"HeadIcon{number:00}_State"] = ViewState.Normal;
        }
    }
}

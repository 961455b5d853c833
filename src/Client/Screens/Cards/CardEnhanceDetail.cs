/*
 * Shows one card with its values on the left and one of three pages that make it stronger: level,
 * record and over-limit. The controller keeps an index into the linker's card list instead of a
 * card, so a card replaced after a request is picked up at the next read. Choosing a tab or
 * turning to another card ends in ShowCard, which fills the left side and hands the open page new
 * arguments. The pages get callbacks for popups, motions and refreshes; a motion calls back when
 * it has ended, and the page goes on from there.
 */
using Clubroom.Client.Screens.Profile;
using Clubroom.Client.Screens.Stories;
using static Define.CardEnhance;
using static Define.Rarity;
using static RvAppBase.ViewState;

namespace Clubroom.Client.Screens.Cards;

public sealed class CardEnhanceDetailControllerLinkerModel
{
    public required CardEnhanceContentController.CardEnhanceLinkerData LinkerData;

    /// <summary>The page to begin with; once the player has chosen one, that stays.</summary>
    public EnhanceType EnhanceType;
    /// <summary>
    /// Counts in the array that ActionData.GetCardList returns, which must hold at least one card.
    /// </summary>
    public int SelectCardIndex;
    public required CardEnhanceActionData ActionData;
    public required CardEnhancePopupActionData PopupActionData;
    public required CardEnhanceApiActionData ApiActionData;
    public Action<int, MainContentLinkerBase?, bool>? ChangeContent;

    /// <summary>Set by the detail: ends it.</summary>
    public Action? ActionEnd;
}

public sealed class CardEnhanceDetailControllerViewModel : ViewModelBase
{
    public ViewState LeftContents_State;
    public CardViewModelBase CardThumbnail = new();
    public string EnhanceDetailCardName = "";
    public string RhythmNum = "", HarmonyNum = "", MelodyNum = "";

    // What was gained, during the motion that shows it.
    public string AnimationRhythmNum = "", AnimationHarmonyNum = "", AnimationMelodyNum = "", AnimationLevel = "", AnimationSkillLevelNum = "";
    /// <summary>
    /// Visibility is kept apart from the texts: after a motion the texts keep the last gain, and
    /// hiding them is what takes it off the screen.
    /// </summary>
    public ViewState AnimationRhythmNum_State = Invisible, AnimationHarmonyNum_State = Invisible, AnimationMelodyNum_State = Invisible;
    public ViewState AnimationLevel_State = Invisible, AnimationSkillLevelNum_State = Invisible;

    public string CurrentLevel = "", MaxLevel = "", CurrentSkillLevel = "", MaxSkillLevel = "";
    public OverLimitIconViewModel CurrentOverLimitIcon = new();
    public ViewState OverLimit_State;

    public TabViewModel Toggle01 = new("レベル"), Toggle02 = new("レコード"), Toggle03 = new("上限解放");
    public TapAction? ButtonAllowTriangleLeft, ButtonAllowTriangleRight;
    public ViewState ButtonAllowTriangleLeft_State, ButtonAllowTriangleRight_State;

    public LevelUpContentsControllerController LevelUpContents = new();
    public ViewState LevelUpContents_State = Invisible, SkillTreeContentsRoot_State = Invisible, OverLimitContents_State = Invisible;
    public OverLimitController OverLimitContents = new();

    public SkillTreeContentsController SkillTreeContents = new();

    public AnimModel? EnhanceDetailAnimModel;

    // The motions of a full record, and of the one that opens then.
    public AnimModel? EnhanceAnimModel;
    public SpineViewModel SkillTreeClearSpineCharacter = new();
    public GrowUpSerifMotionViewModel GrowUpSerifContents = new();
    public SoundViewModel LevelUpVoice = new();
    public CharaGetMotionController CharaGetMotion = new();
    public ReleaseStoryListController ReleaseStoryListPopup = new();

    [Bind(Hierarchy = R.Hierarchies.HowToGetPopup)]
    public HowToGetPopupController HowToGetPopup = new();
    public OverLimitConfirmPopupController OverLimitConfirmPopup = new();
    public OverLimitCompletePopupController OverLimitCompletePopup = new();
    public SkillTreeReleasePopupController SkillTreeReleasePopup = new();
    public SkillTreeReleasePopupExController SkillTreeReleaseExPopup = new();
    public SkillTreeBonusDetailPopupController SkillTreeBonusDetailPopup = new();

    private EnhanceType _EnhanceType;

    /// <summary>The page that is open.</summary>
    public EnhanceType EnhanceType
    {
        get => _EnhanceType;
        set
        {
            // Checked before anything is stored, so an undeclared number cast to the enum leaves
            // the page and the three states as they were.
            if (!Enum.IsDefined(value))
                throw new ArgumentException($"未定義のタイプです ---> {value}");
            _EnhanceType = value;
            // None makes the level page visible too, although ShowCard has no case that fills a
            // page for it.
            LevelUpContents_State = ViewStateUtil.IsVisible(value is EnhanceType.None or EnhanceType.LevelUp);
            SkillTreeContentsRoot_State = ViewStateUtil.IsVisible(value is EnhanceType.Recode);
            OverLimitContents_State = ViewStateUtil.IsVisible(value is EnhanceType.OverLimit);
        }
    }
}

/// <summary>One card with the pages that make it stronger, and the motions that show what has come of it.</summary>
public sealed class CardEnhanceDetailControllerController : Controller<CardEnhanceDetailControllerViewModel, CardEnhanceDetailControllerLinkerModel>
{
    private const string ENHANCE_LEVEL_UP_ANIMATION = "effect_strength_animation";
    private const string ENHANCE_NON_LEVEL_UP_ANIMATION = "effect_strength_animation_non_level_up";
    private const string ENHANCE_SKILL_ANIMATION = "effect_strength_animation_record";
    private const string RECORD_CLEAR = "record_clear", RECORD_EX_RELEASE = "record_ex_release", RECORD_EX_CLEAR = "record_ex_clear";

    /// <summary>What students utter when their cards reach a level.</summary>
    private static readonly int[] LevelUpVoiceIds = [146, 147];

    /// <summary>And when they take a note of a record, and see the second record open.</summary>
    private static readonly int[] SkillTreeStatusUpVoiceIds = [149, 151], SkillTreeExReleaseVoiceIds = [154, 155];

    private CardEnhanceDetailControllerViewModel _ViewModel = null!;
    private CardEnhanceDetailControllerLinkerModel _Linker = null!;
    private int _SelectCardIndex;
    /// <summary>
    /// Empty at first, so it can be called before the record page has handed over its refresh
    /// through SetActionOnCardSetting.
    /// </summary>
    private Action _OnSkillTreeCardSettingAction = () => { };

    /// <summary>
    /// Asked for at each use, since the getter may return another array after a sort, and a new one
    /// each time for a lone card.
    /// </summary>
    private CardDetail[] Cards => _Linker.ActionData.GetCardList();

    /// <summary>
    /// The index must stay within the current array; PageBy keeps it there by wrapping around.
    /// </summary>
    private CardDetail Card => Cards[_SelectCardIndex];

    /// <summary>
    /// Runs for each new set of arguments, on a view model that may still hold the state of the
    /// card shown before. The fields are set first because the tabs, the arrows and ShowCard read
    /// them.
    /// </summary>
    protected override void _Action(CardEnhanceDetailControllerViewModel viewModel, CardEnhanceDetailControllerLinkerModel? linker)
    {
        (_ViewModel, _Linker, _SelectCardIndex) = (viewModel, linker!, linker!.SelectCardIndex);
        _Linker.ActionEnd = _ActionEnd;
        _Linker.LinkerData.CardContentsType = CardContentsType.EnhanceDetail;
        // A page left over from an earlier card is kept; the linker's page counts only while none
        // is set.
        if (viewModel.EnhanceType == EnhanceType.None)
            viewModel.EnhanceType = _Linker.EnhanceType;

        SetTab(viewModel.Toggle01, EnhanceType.LevelUp);
        SetTab(viewModel.Toggle02, EnhanceType.Recode);
        SetTab(viewModel.Toggle03, EnhanceType.OverLimit);
        // With a single card, turning would only lead back to the same one.
        viewModel.ButtonAllowTriangleLeft_State = viewModel.ButtonAllowTriangleRight_State = ViewStateUtil.IsVisible(Cards.Length > 1);
        viewModel.ButtonAllowTriangleLeft = () => PageBy(-1);
        viewModel.ButtonAllowTriangleRight = () => PageBy(1);
        ShowCard();
    }

    private void SetTab(TabViewModel tab, EnhanceType page)
    {
        tab.Init = _ViewModel.EnhanceType == page;
        tab.OnValueChange = isChosen =>
        {
            // Being switched off needs no work: the tab that is switched on sets the page and
            // fills it.
            if (!isChosen)
                return;
            _ViewModel.EnhanceType = page;
            ShowCard();
        };
    }

    private void PageBy(int by)
    {
        // Adding the length keeps the sum from going negative, as % in C# keeps the sign. With 5
        // cards, going left from 0 gives (0 - 1 + 5) % 5 = 4, and going right from 4 gives 10 % 5
        // = 0.
        _SelectCardIndex = (_SelectCardIndex + by + Cards.Length) % Cards.Length;
        ShowCard();
    }

    /// <summary>The page begins anew with every card.</summary>
    private void ShowCard()
    {
        // The left side is written from the card itself, which also clears away a forecast that
        // the level page may have put there.
        _SetLeftContents();
        switch (_ViewModel.EnhanceType)
        {
            case EnhanceType.LevelUp:
                _SetEnhanceLevelUp();
                break;
            case EnhanceType.Recode:
                _SetSkillTreeContents();
                break;
            case EnhanceType.OverLimit:
                _SetOverLimitContents();
                break;
        }
    }

    private void _SetLeftContents()
    {
        var (card, mst) = (Card, MasterUtil.Get<MstCards>(Card.MstCardId));
        ShowFrame(card);
        _ViewModel.EnhanceDetailCardName = mst.name ?? "";
        ShowNumbers(card, isForecast: false);
        _ViewModel.MaxLevel = $"{card.MaxCardLevel}";
        (_ViewModel.CurrentSkillLevel, _ViewModel.MaxSkillLevel) = ($"{card.SkillLevel}", $"{Util.Card.GetMaxSkillLevel(card.MstCardId)}");
        // Cards of rarity N hide their over-limit, though the icon is still given its number.
        _ViewModel.OverLimit_State = ViewStateUtil.IsVisible((RarityType)mst.rarity != RarityType.N);
        _ViewModel.CurrentOverLimitIcon.OverLimitNum = card.OverLimit;
    }

    private void ShowFrame(CardDetail card)
    {
        // The popup changes the card itself.
        var costume = card.SettingCostumeType;
        // The costume from before the popup is compared with the one after it. If it goes from 0
        // to 1 while the record page is open, that page's refresh runs; with the same costume, or
        // on another page, only the frame is drawn again.
        var open = () => _Linker.PopupActionData.ShowCardDetailPopup(card, changed =>
        {
            // Drawing the frame anew also takes the changed costume as the one to compare with
            // when the popup is next opened.
            ShowFrame(changed);
            if (_ViewModel.EnhanceType == EnhanceType.Recode && changed.SettingCostumeType != costume)
                _OnSkillTreeCardSettingAction();
        });
        _ViewModel.CardThumbnail = new(card) { ThumRoot = () => open(), ThumRoot_Long = () => open() };
    }

    /// <summary>
    /// Each of the three values is the card's own plus its AllPotential part: 300 and 20 are shown
    /// as 320. The level page calls this through ShowLevelChangeAction with a card of its choice,
    /// so the card need not be the selected one. Maximum level and skill level are not touched.
    /// </summary>
    private void ShowNumbers(CardDetail card, bool isForecast)
    {
        _ViewModel.CurrentLevel = CardNumbers.Write(card.CurrentCardLevel, isForecast);
        _ViewModel.RhythmNum = CardNumbers.Write(card.RhythmParam + card.RhythmCardAllPotential, isForecast);
        _ViewModel.MelodyNum = CardNumbers.Write(card.MelodyParam + card.MelodyCardAllPotential, isForecast);
        _ViewModel.HarmonyNum = CardNumbers.Write(card.HarmonyParam + card.HarmonyCardAllPotential, isForecast);
    }

    private void RefreshLeftContent()
    {
        _SetLeftContents();
        // The list is hidden behind the detail but still has its linker, so its thumbnails are
        // brought up to date from here.
        _Linker.ActionData.UpdateCardListThumbnail(Cards);
    }

    /// <summary>
    /// The page gets a function for the card, so after a request it reads the new card and not the
    /// one from when it was opened.
    /// </summary>
    private void _SetEnhanceLevelUp() => _ViewModel.LevelUpContents.ActionArgs = new()
    {
        ActionData = _Linker.ActionData,
        ApiActionData = _Linker.ApiActionData,
        GetCardDetail = () => Card,
        ShowHowToGetItemPopupAction = _ShowHowToGetItemPopupAction,
        ShowLevelChangeAction = ShowNumbers,
        ExecLevelUpAction = _ShowLevelUpMotion,
        RefreshLeftContent = RefreshLeftContent,
        ShowReleaseStoryListPopup = stories => _ViewModel.ReleaseStoryListPopup.ActionArgs = new() { ReleaseStoryList = stories },
    };

    /// <summary>
    /// Popups and motions belong to this view model, so the page only asks for them through
    /// callbacks. What it passes as "then" runs once the motion is over.
    /// </summary>
    private void _SetSkillTreeContents() => _ViewModel.SkillTreeContents.ActionArgs = new()
    {
        GetCardDetail = () => Card,
        ActionData = _Linker.ActionData,
        PopupActionData = _Linker.PopupActionData,
        ApiActionData = _Linker.ApiActionData,
        ShowSkillTreeReleasePopup = popup => _ViewModel.SkillTreeReleasePopup.ActionArgs = popup,
        ShowSkillTreeReleaseExPopup = popup => _ViewModel.SkillTreeReleaseExPopup.ActionArgs = popup,
        ShowSkillTreeBonusPopup = popup => _ViewModel.SkillTreeBonusDetailPopup.ActionArgs = popup,
        ShowHowToGetItemPopupAction = _ShowHowToGetItemPopupAction,
        ShowExecRecordMotion = _ShowSkillEnhanceMotion,
        SetActionOnCardSetting = refresh => _OnSkillTreeCardSettingAction = refresh,
        ShowGrowUpSerifMotion = ShowLines,
        ShowRecordClearMotion = then => ShowRecordMotion(RECORD_CLEAR, then),
        ShowRecordExReleaseMotion = then =>
        {
            // The voice is started first and nothing waits for it; the motion alone decides when
            // the page goes on.
            Speak(MasterUtil.Get<MstCards>(Card.MstCardId).mstCharacterId, SkillTreeExReleaseVoiceIds);
            ShowRecordMotion(RECORD_EX_RELEASE, then);
        },
        ShowRecordExClearMotion = then => ShowRecordMotion(RECORD_EX_CLEAR, then),
        RefreshLeftContent = RefreshLeftContent,
    };

    /// <summary>
    /// The page prepares the arguments of its popups and of the motion itself; here they are only
    /// passed to the view model that shows them.
    /// </summary>
    private void _SetOverLimitContents() => _ViewModel.OverLimitContents.ActionArgs = new()
    {
        ActionData = _Linker.ActionData,
        ApiActionData = _Linker.ApiActionData,
        GetCardDetail = () => Card,
        ShowHowToGetItemPopupAction = _ShowHowToGetItemPopupAction,
        ShowOverLimitConfirmPopup = popup => _ViewModel.OverLimitConfirmPopup.ActionArgs = popup,
        ShowOverLimitCompletePopup = popup => _ViewModel.OverLimitCompletePopup.ActionArgs = popup,
        ShowOverLimitMotion = motion => _ViewModel.CharaGetMotion.ActionArgs = motion,
        RefreshLeftContent = RefreshLeftContent,
    };

    private void _ShowHowToGetItemPopupAction(List<NotEnoughItemData> items)
    {
        // Created before its callback is set, because the callback needs the popup in order to
        // close it.
        var popup = new HowToGetPopupLinkerModel { NotEnoughItemList = items };
        popup.ChangeContent = (content, linker, isInit) =>
        {
            // The change of content is asked for first and the popup closed afterwards. ClosePopup
            // is read at that moment, so it may be set after the arguments are handed over.
            _Linker.ChangeContent?.Invoke(content, linker, isInit);
            popup.ClosePopup?.Invoke();
        };
        _ViewModel.HowToGetPopup.ActionArgs = popup;
    }

    private void _ShowLevelUpMotion(LevelUpAnimParam param)
    {
        // The level alone decides. A card that has only gained experience gets the plain clip,
        // with no gains and no voice.
        var gains = param.AddLevelParam > 0;
        ShowGains(gains);
        if (gains)
        {
            _ViewModel.AnimationLevel = $"+{param.AddLevelParam}";
            (_ViewModel.AnimationRhythmNum, _ViewModel.AnimationMelodyNum, _ViewModel.AnimationHarmonyNum) =
                ($"+{param.AddRhythmParam:N0}", $"+{param.AddMelodyParam:N0}", $"+{param.AddHarmonyParam:N0}");
            Speak(MasterUtil.Get<MstCards>(param.BeforeCard.MstCardId).mstCharacterId, LevelUpVoiceIds);
            // Puts the old values back in place of a forecast, so that the gain is seen beside
            // what it is added to: level 10 with "+3", and 13 once the clip has ended.
            ShowNumbers(param.BeforeCard, isForecast: false);
        }
        // The new values are written only when the clip ends, and the page is told last, so it
        // finds the left side already up to date.
        _ViewModel.EnhanceDetailAnimModel = new AnimModel().Add(gains ? ENHANCE_LEVEL_UP_ANIMATION : ENHANCE_NON_LEVEL_UP_ANIMATION).OnComplete(() =>
        {
            ShowGains(false);
            ShowNumbers(param.AfterCard, isForecast: false);
            param.OnComplete();
        });
    }

    private void _ShowSkillEnhanceMotion(SkillTreeEnhanceAnimParam param)
    {
        // Without values no clip is played, but the callback must still run, or whoever waits for
        // this landing would not go on.
        if (!param.HasValues)
        {
            param.OnComplete?.Invoke();
            return;
        }
        (_ViewModel.AnimationRhythmNum, _ViewModel.AnimationRhythmNum_State) = Gain(param.AddRhythmParam);
        (_ViewModel.AnimationMelodyNum, _ViewModel.AnimationMelodyNum_State) = Gain(param.AddMelodyParam);
        (_ViewModel.AnimationHarmonyNum, _ViewModel.AnimationHarmonyNum_State) = Gain(param.AddHarmonyParam);
        (_ViewModel.AnimationSkillLevelNum, _ViewModel.AnimationSkillLevelNum_State) = Gain(param.AddSkillLevel);
        // Later landings of the same release stay silent, so the voice is not started over at each
        // one.
        if (param.IsFirst)
            Speak(MasterUtil.Get<MstCards>(param.Card.MstCardId).mstCharacterId, SkillTreeStatusUpVoiceIds);
        _ViewModel.EnhanceDetailAnimModel = new AnimModel().Add(ENHANCE_SKILL_ANIMATION).OnComplete(() =>
        {
            ShowGains(false);
            // ShowGains leaves the skill level out, so it is hidden separately.
            _ViewModel.AnimationSkillLevelNum_State = Invisible;
            ShowNumbers(param.Card, isForecast: false);
            // ShowNumbers does not write the skill level either.
            _ViewModel.CurrentSkillLevel = $"{param.Card.SkillLevel}";
            param.OnComplete?.Invoke();
        });

        // A gain of 0 gives "+0" but stays invisible, so a note that raises only rhythm by 5 shows
        // "+5" there and nothing at the other values.
        static (string, ViewState) Gain(int num) => ($"+{num:N0}", ViewStateUtil.IsVisible(num > 0));
    }

    private void ShowLines(MstSerifs[] lines, Action then)
    {
        // The entry on the back key lasts as long as the lines do. Each push needs its pop, which
        // comes before "then", so the follow-up finds the key as it was.
        _OSEvent.AndroidBackKey.Push(null);
        _ViewModel.GrowUpSerifContents.OnComplete = () =>
        {
            _OSEvent.AndroidBackKey.Pop();
            then();
        };
        // Set after OnComplete, so the callback is in place before the lines are handed over.
        _ViewModel.GrowUpSerifContents.MstSerifs = lines;
    }

    private void ShowRecordMotion(string clip, Action then)
    {
        var (mst, figure) = (MasterUtil.Get<MstCards>(Card.MstCardId), _ViewModel.SkillTreeClearSpineCharacter);
        // Costume type 0 takes the figure's costume from before the change, and any other type the
        // one from after it.
        var costume = Card.SettingCostumeType == 0 ? mst.beforeSdCostumeId : mst.afterSdCostumeId;
        figure.AtlasPathList = [Rpath.SpineCostumeSet(mst.mstCharacterId, costume, Util.Character.GetDefaultSdInstrumentId(mst.mstCharacterId))];
        figure.AnimationPathList = [Rpath.SpineCharacterAnimation(mst.mstCharacterId), Rpath.SpineCharacterCommonAnimation()];
        // The figure's motion loops and so has no end of its own; "then" hangs on the clip below.
        figure.AnimModel = new SpineAnimModel().Add(SpineAnimationDefine.COMMON_HAPPY_L, isLoop: true);
        _ViewModel.EnhanceAnimModel = new AnimModel().Add(clip).OnComplete(then);
    }

    /// <summary>
    /// Covers the three values and the level together. The record motion sets its states one by one
    /// instead, as some of its gains may be 0.
    /// </summary>
    private void ShowGains(bool isShown) =>
        _ViewModel.AnimationRhythmNum_State = _ViewModel.AnimationHarmonyNum_State = _ViewModel.AnimationMelodyNum_State = _ViewModel.AnimationLevel_State = ViewStateUtil.IsVisible(isShown);

    private void Speak(int student, int[] lines)
    {
        // Picks one line at random: for two ids, Next(2) gives 0 or 1. The array must not be
        // empty, or the index would be out of range. One voice model serves all three occasions,
        // so a new line overwrites the settings of the last.
        var voice = _ViewModel.LevelUpVoice;
        (voice.Type, voice.LoadPath, voice.MstCharaId) = (SoundManager.Types.Voice, Rpath.Voice(student, lines[Random.Shared.Next(lines.Length)]), student);
        (voice.IsLoop, voice.IsReplay, voice.State) = (false, true, SoundModel.States.Play);
    }
}

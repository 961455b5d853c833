/*
 * Fills one popup from a single answer, which comes from the server or, for an unowned card, is
 * put together here from master data. _Action stores the view model, the linker and the master row
 * in fields, _Init makes the card's setting and wires up the tabs, and only then does the popup
 * show. Each tab hides all contents and brings back its own. The handlers read those fields long
 * after _Action has returned, so they have to be set before _Init runs.
 */
using Clubroom.Client.Screens.Formation;
using Clubroom.Client.Story;
using static Define.Card;
using static Define.Rarity;
using static RvAppBase.ViewState;

namespace Clubroom.Client.Screens.Cards;

public sealed class CardDetailPopupViewModel : PopupViewModelBase
{
    public ViewState LeftContents_State, DetailContents_State, SerifContents_State, UnisonSkillContents_State;
    /// <summary>
    /// Starts hidden, as do the two buttons below, until _Init knows whether the card is the
    /// player's own.
    /// </summary>
    public ViewState SelectTab_State = Invisible;

    public TabViewModel Toggle01 = new("カード"), Toggle02 = new("セリフ"), Toggle03 = new("ユニゾン");

    public CardViewModelBase CardL = new();
    public Asset? StillImage;
    public ViewState StillImage_State = Invisible;
    public TapAction? StillImage_Tap;
    public TapAction? ToStoryButton, OpenSettingButton;
    public ViewState ToStoryButton_State = Invisible, OpenSettingButton_State = Invisible;
    public CardSettingPopupController CardSettingPopup = new();

    public string CardNameLabel = "", CurrentCardLevel = "", MaxCardLevel = "";
    public RvbMeterViewModel ExpMeter = new();
    public OverLimitIconViewModel OverLimitIcon = new();
    public ViewState OverLimitContent_State;
    public CardParameterViewModel Rhythm = new(), Melody = new(), Harmony = new();
    public string SkillNameLabel = "";
    public ViewState SkillRhythmIcon = Invisible, SkillMelodyIcon = Invisible, SkillHarmonyIcon = Invisible;
    public string CurrentSkillLevel = "", MaxSkillLevel = "", SkillDescriptionLabel = "";

    public RvbScrollViewModel<CardSerifTextPanelViewModel> SerifTextScroll = new();
    public RvbScrollViewModel<CardSerifAnimationPanelViewModel> SerifAnimationScroll = new();
    public ViewState SerifTextScroll_State, SerifAnimationScroll_State;
    public TapAction? SerifSwitchButton;
    public ViewState SerifSwitchAnimationLabel_State, SerifSwitchTextLabel_State;
    public RvbScrollViewModel<UnisonSkillPanelViewModel> UnisonSkillScroll = new();

    public GrowUpSerifMotionViewModel GrowUpSerifContents = new();
    public CharaGetMotionController CharaGetMotion = new();

    public enum PopupState { Close = 0 }

    /// <summary>
    /// Sets the three icons in one go, so they can't show a mixture of two attributes.
    /// </summary>
    public AttributeType SkillAttribute { set => (SkillRhythmIcon, SkillMelodyIcon, SkillHarmonyIcon) = AttributeIcons.Of(value); }
}

/// <summary>Shows one card with all that belongs to it: the same popup for every screen that shows cards.</summary>
public sealed class CardDetailPopupController : PopupControllerBase<CardDetailPopupViewModel, CardDetailPopupLinkerModel>
{
    private const int CURRENT_USER_NUM = 0;

    private CardDetailPopupViewModel _ViewModel = null!;
    private CardDetailPopupLinkerModel _Linker = null!;
    /// <summary>
    /// Made anew by _Init, then shared by the tabs, the setting popup, the still picture and the
    /// closing callback, so a choice made in one place is seen in the others.
    /// </summary>
    private CardSetting _CardSetting = null!;
    private MstCards _MstCard = null!;
    private bool _IsOther;

    protected override string _SharedPath => "Assets/App/Scenes/CardDetail/AssetBundles/CardDetailPopup.prefab";

    protected override void _Action(CardDetailPopupViewModel viewModel, CardDetailPopupLinkerModel? linker)
    {
        (_ViewModel, _Linker) = (viewModel, linker!);
        _MstCard = MasterUtil.Find<MstCards>(_Linker.MstCardId) ?? throw new KeyNotFoundException("マスタが取得できませんでした --->  MstCards");
        _IsOther = _Linker.UserId != CURRENT_USER_NUM;
        // On the first opening _CardSetting is still null here. The callback reads the field only
        // when it is called, and so passes on the setting that _Init has made in the meantime.
        if (_Linker.OnCompleteCardDetail is { } onComplete)
            _Linker.OnComplete = state => onComplete(state, _CardSetting);

        if (_Linker.IsUnowned)
        {
            // Only CardDetail is filled in. The tabs for lines and unison skills, which read the
            // rest of the answer, stay hidden because isMine is false for an unowned card.
            _Init(new() { CardDetail = _CreateInitialCardDetail(_MstCard) });
            _ShowPopup(viewModel, _Linker);
            return;
        }
        _Api(new CardsuserIdmstCardIdGet().Path(_Linker.UserId, _Linker.MstCardId), (answer, _) =>
        {
            _Init(answer);
            _ShowPopup(viewModel, _Linker);
        });
    }

    /// <summary>A card that nobody owns, as it is at first.</summary>
    private static CardDetail _CreateInitialCardDetail(MstCards card)
    {
        var parameters = MasterUtil.GetTable<MstCardParameters>().FirstOrDefault(mst => mst.mstCardId == card.id)
            ?? throw new KeyNotFoundException("マスタが取得できませんでした ---> MstCardParameters");
        // Fields not named here keep their defaults; the parameters are those of level 1, to match
        // the level given.
        return new()
        {
            MstCardId = card.id,
            CurrentCardLevel = 1,
            MaxCardLevel = DEFAULT_MAX_LEVEL,
            RhythmParam = parameters.rhythmParamLv1,
            MelodyParam = parameters.melodyParamLv1,
            HarmonyParam = parameters.harmonyParamLv1,
            SkillLevel = 1,
        };
    }

    private void _Init(CardsuserIdmstCardIdContents answer)
    {
        var card = answer.CardDetail!;
        _CardSetting = new(card);
        // The tabs' handlers close over this card and this answer, so switching tabs asks the
        // server for nothing more.
        SetTab(_ViewModel.Toggle01, isOn: true, ShowDetails);
        SetTab(_ViewModel.Toggle02, isOn: false, () =>
        {
            _SetLeftContents(card, _CardSetting);
            _SetSerifContents(answer.CardDetailSerifs);
        });
        SetTab(_ViewModel.Toggle03, isOn: false, () => _SetUnisonSkillContents(answer.UnisonSkills));
        SetSerifSwitch();
        HideContents();
        // Shows the first contents directly, whether or not setting a tab's Init raises its
        // handler. It has to follow HideContents, which would hide them again.
        ShowDetails();

        // Decides on the tabs and both buttons. On the player's own card outside the tutorial, an
        // SSR shows both buttons, an N shows neither, and any other rarity shows only the
        // settings. Another player's card shows no tabs and no buttons, whatever its rarity.
        var isMine = !_IsOther && !_Linker.IsUnowned && !_Linker.IsTutorial;
        var rarity = (RarityType)_MstCard.rarity;
        _ViewModel.SelectTab_State = ViewStateUtil.IsVisible(isMine);
        _ViewModel.ToStoryButton_State = ViewStateUtil.IsVisible(isMine && rarity == RarityType.SSR);
        _ViewModel.OpenSettingButton_State = ViewStateUtil.IsVisible(isMine && rarity != RarityType.N);

        void ShowDetails()
        {
            _SetLeftContents(card, _CardSetting);
            _SetDetailContents(card);
        }
    }

    private void SetTab(TabViewModel tab, bool isOn, Action show)
    {
        // The tab that loses the choice does nothing, and the one that gains it both hides and
        // shows. The order in which the two tabs report therefore doesn't matter.
        tab.OnValueChange = isChosen =>
        {
            if (!isChosen)
                return;
            // Everything is hidden, even the left side that the first two tabs share, because
            // their show actions turn it on again. The third tab doesn't, so there it stays
            // hidden.
            HideContents();
            show();
        };
        tab.Init = isOn;
    }

    private void HideContents() =>
        _ViewModel.LeftContents_State = _ViewModel.DetailContents_State = _ViewModel.SerifContents_State = _ViewModel.UnisonSkillContents_State = Invisible;

    /// <summary>Lines are there to be played or to be read.</summary>
    private void SetSerifSwitch()
    {
        // Both local functions share this variable. It is set once per _Init, so the choice
        // outlasts a change of tab.
        var isToPlay = true;
        Apply();
        _ViewModel.SerifSwitchButton = () =>
        {
            isToPlay = !isToPlay;
            Apply();
        };

        void Apply()
        {
            _ViewModel.SerifAnimationScroll_State = _ViewModel.SerifSwitchAnimationLabel_State = ViewStateUtil.IsVisible(isToPlay);
            _ViewModel.SerifTextScroll_State = _ViewModel.SerifSwitchTextLabel_State = ViewStateUtil.IsVisible(!isToPlay);
            // Both lists go back to the top on each switch, including the one just hidden.
            _ViewModel.SerifAnimationScroll.ScrollPositon = _ViewModel.SerifTextScroll.ScrollPositon = 0;
        }
    }

    private void _SetLeftContents(CardDetail card, CardSetting setting)
    {
        _ViewModel.LeftContents_State = Normal;
        ShowCard();
        _ViewModel.StillImage_Tap = () => _ViewModel.StillImage_State = Invisible;
        _ViewModel.ToStoryButton = OpenStories;
        // The arguments are built at each tap and hold the same card and setting objects that the
        // popup itself uses.
        _ViewModel.OpenSettingButton = () => _ViewModel.CardSettingPopup.ActionArgs = new()
        {
            Card = card,
            Setting = setting,
            OnComplete = _ =>
            {
                // The thumbnail is drawn from the card and not from the setting, so the choice has
                // to be copied onto the card before ShowCard runs.
                setting.PutOn(card);
                ShowCard();
            },
        };

        void ShowCard()
        {
            // Each call replaces CardL with a new frame, so the tap that opens the still picture
            // has to be attached again each time.
            var frame = new CardViewModelBase { ThumRoot = () => ShowStill(card) };
            CardThumbnailUtil.SetData(frame, card, isIllustSetting: true, _Linker.ShowSpEffect);
            _ViewModel.CardL = frame;
        }
    }

    private void ShowStill(CardDetail card)
    {
        // The shader picture needs three things at once: the picture after the limit is chosen,
        // the rarity is SSR, and OverLimit has reached its maximum. An SSR at its maximum with the
        // earlier picture chosen gets the plain still, with isAfter false. The choice is read at
        // the tap, so a change of setting counts at once.
        var isAfter = _CardSetting.SettingIllustType == SettingType.AfterOverLimit;
        var hasFoil = isAfter && (RarityType)_MstCard.rarity == RarityType.SSR && card.OverLimit == _MstCard.maxOverLimit;
        _ViewModel.StillImage = hasFoil ? Rpath.ShaderCardStillPath(card.MstCardId) : Rpath.CardStillPath(card.MstCardId, isAfter);
        _ViewModel.StillImage_State = Normal;
    }

    private void OpenStories()
    {
        var stories = new StoryListContentLinkerModel { State = StoryListDefine.StoryType.CardStorySelect, TargetId = _MstCard.id };
        // If the content can't be changed from here, the main scene is loaded with the same linker
        // instead. Only a change of content goes on to close the popup; the scene change returns
        // first.
        if (!MainController.ChangeContent((int)SceneDefine.ContentId.StoryList, stories, false))
        {
            _ChangeScene(R.Scenes.Main, new MainLinker { ContentId = (int)SceneDefine.ContentId.StoryList, ContentLinker = stories });
            return;
        }
        _ClosePopup(_ViewModel);
    }

    private void _SetDetailContents(CardDetail card)
    {
        _ViewModel.DetailContents_State = Normal;
        _ViewModel.CardNameLabel = _MstCard.name ?? "";
        _ViewModel.OverLimitContent_State = ViewStateUtil.IsVisible((RarityType)_MstCard.rarity != RarityType.N);
        _ViewModel.OverLimitIcon.OverLimitNum = card.OverLimit;
        (_ViewModel.CurrentCardLevel, _ViewModel.MaxCardLevel) = ($"{card.CurrentCardLevel}", $"{card.MaxCardLevel}");
        // The size holds both ends of the level in total experience, so CurrentExp goes in as it
        // is, without taking off the lower end.
        _ViewModel.ExpMeter.Size = _GetCardExpMeterSize(card);
        _ViewModel.ExpMeter.InitValue = card.CurrentExp;

        var parameter = Util.Event.GetCardParameter(card);
        // ShowSpEffect goes into the total as well as into the labels, so that the sum and the
        // parts listed under it follow the same switch.
        SetParameter(_ViewModel.Rhythm, card, parameter.GetRhythmTotal(_Linker.ShowSpEffect), card.RhythmCardAllPotential,
            parameter.SpRhythm, parameter.SpHighRhythm, parameter.SpDistributeRhythm);
        SetParameter(_ViewModel.Melody, card, parameter.GetMelodyTotal(_Linker.ShowSpEffect), card.MelodyCardAllPotential,
            parameter.SpMelody, parameter.SpHighMelody, parameter.SpDistributeMelody);
        SetParameter(_ViewModel.Harmony, card, parameter.GetHarmonyTotal(_Linker.ShowSpEffect), card.HarmonyCardAllPotential,
            parameter.SpHarmony, parameter.SpHighHarmony, parameter.SpDistributeHarmony);

        var skill = Util.CardSkill.GetSkillData(card.MstCardId);
        (_ViewModel.SkillNameLabel, _ViewModel.SkillDescriptionLabel) = (_MstCard.skillName ?? "", skill.Description ?? "");
        _ViewModel.SkillAttribute = (AttributeType)skill.Element;
        (_ViewModel.CurrentSkillLevel, _ViewModel.MaxSkillLevel) = ($"{card.SkillLevel}", $"{Util.Card.GetMaxSkillLevel(card.MstCardId)}");
    }

    private void SetParameter(CardParameterViewModel block, CardDetail card, int total, int potential, int weak, int high, int distribute)
    {
        // Without ShowSpEffect the card's effect counts as None, whatever the card says. The
        // effect is a single value, so at most one of the three bonus labels shows.
        var effect = _Linker.ShowSpEffect ? (SpecialEffectType)card.SpecialEffectType : SpecialEffectType.None;
        var hasPotential = !_IsOther && !_Linker.IsUnowned;
        block.TotalParameter = $"{total:N0}";
        (block.Potential_State, block.PotentialLabel) = (ViewStateUtil.IsVisible(hasPotential), $"{potential:N0}");
        (block.SpEffect_State, block.SpEffectLabel) = (ViewStateUtil.IsVisible(effect == SpecialEffectType.Weak), $"{weak:N0}");
        (block.HighSpEffect_State, block.HighSpEffectLabel) = (ViewStateUtil.IsVisible(effect == SpecialEffectType.High), $"{high:N0}");
        (block.DistributeSpEffect_State, block.DistributeSpEffectLabel) = (ViewStateUtil.IsVisible(effect == SpecialEffectType.Distribute), $"{distribute:N0}");
        // The detail shows as soon as it has one part to show. Another player's card with a Weak
        // effect hides the potential but shows the detail with its bonus; with no effect the whole
        // detail is hidden.
        block.ParameterDetail_State = ViewStateUtil.IsVisible(hasPotential || effect != SpecialEffectType.None);
    }

    /// <summary>Where the card's level begins and ends. At the highest one, the meter is full.</summary>
    private float[] _GetCardExpMeterSize(CardDetail card)
    {
        // Returns before the next level's row is looked up, so the table needs none beyond the
        // highest. The upper end is at least 1, which keeps the range from being empty when
        // CurrentExp is 0.
        if (card.CurrentCardLevel == card.MaxCardLevel)
            return [0, Math.Max(1, card.CurrentExp)];
        // Level 1 begins at 0 and needs no row of its own. Level 1 gives [0, total of level 2],
        // and level 5 gives [total of level 5, total of level 6].
        return [card.CurrentCardLevel < 2 ? 0 : TotalExp(card.CurrentCardLevel), TotalExp(card.CurrentCardLevel + 1)];

        // Rows are found by rarity and level together, since the same level can cost a different
        // total in another rarity. A missing row throws.
        float TotalExp(int level) => (MasterUtil.GetTable<MstCardExpParameters>().FirstOrDefault(mst => mst.rarity == _MstCard.rarity && mst.level == level)
            ?? throw new KeyNotFoundException("マスタが取得できませんでした ---> MstCardExpParameters")).totalExp;
    }

    private void _SetSerifContents(CardDetailSerif[] lines)
    {
        _ViewModel.SerifContents_State = Normal;
        // Lines without a positive MstSerifId have no text to look up and are left out here, but
        // they remain in the list to be played.
        _ViewModel.SerifTextScroll.List = [.. lines.Where(line => line.MstSerifId > 0)
            .Select(line => new CardSerifTextPanelViewModel(MasterUtil.Get<MstSerifs>(line.MstSerifId), line))];
        _ViewModel.SerifAnimationScroll.List = [.. lines.Select(line => new CardSerifAnimationPanelViewModel(line, () => Play(line)))];
    }

    private void Play(CardDetailSerif line)
    {
        if ((SerifType)line.SerifType == SerifType.Record)
        {
            // A null entry lies on the back key's stack while the lines play, and OnComplete takes
            // it off again. Each push needs exactly one pop, or the popup's own entry is lost or
            // stays buried.
            _OSEvent.AndroidBackKey.Push(null);
            _ViewModel.GrowUpSerifContents.OnComplete = () => _OSEvent.AndroidBackKey.Pop();
            _ViewModel.GrowUpSerifContents.MstSerifs = [MasterUtil.Get<MstSerifs>(line.MstSerifId)];
            return;
        }
        // Only an OverLimit line passes on its SerifOrder, which tells its steps apart; other
        // kinds pass 0.
        _ViewModel.CharaGetMotion.ActionArgs = new()
        {
            GetCharacterModels = [new(_MstCard.id, (SerifType)line.SerifType == SerifType.OverLimit ? line.SerifOrder : 0)],
            FirstPlayAnimation = CharaGetMotionPhase.SihouetteZoom,
            IsAutoStart = true,
        };
    }

    private void _SetUnisonSkillContents(UnisonSkill[] unisonSkills)
    {
        _ViewModel.UnisonSkillContents_State = Normal;
        // Skills tied to an event, those whose eventId isn't 0, are kept only with ShowSpEffect.
        var skills = unisonSkills.Select(skill => MasterUtil.Get<MstUnisonSkills>(skill.MstUnisonSkillId)).Where(skill => _Linker.ShowSpEffect || skill.eventId == 0);
        _ViewModel.UnisonSkillScroll.ScrollPositon = 0;
        // Union keeps the first of equal entries, so the anniversary's skill leads the list and
        // isn't repeated if the card has it too. It joins after the filter, so ShowSpEffect has no
        // say over it.
        _ViewModel.UnisonSkillScroll.List = [.. AnniversarySkill().Union(skills).Select(skill => new UnisonSkillPanelViewModel(skill, _Linker.AnnivPlayedMemberIds))];
    }

    /// <summary>The skill of the anniversary's music, if the card's student plays in it.</summary>
    private IEnumerable<MstUnisonSkills> AnniversarySkill() =>
        MasterUtil.Find<MstAnnivEventProdConcertMusics>(_Linker.AnnivMusicId) is { } music
        && MasterUtil.Find<MstUnisonSkills>(music.unisonSkillId) is { } skill
        && UnisonSkillMembers.Of(skill).Any(member => member.Student == _MstCard.mstCharacterId) ? [skill] : [];
}

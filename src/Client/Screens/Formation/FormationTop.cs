/*
 * Shows the player's formations for practices and concerts, one at a time, with cards, totals and
 * unison skills. The tab and the index select the current formation out of the linker's data, and
 * nearly everything on the screen is read through that selection. Toggles and arrows end in
 * _SetFormationInfo, which redraws it. Editing is left to the opener, which gets the type and
 * formation through the linker's actions and hands changed data back through RefleshTopView.
 */
using Clubroom.Client.Screens.Cards;
using Clubroom.Protocol.Rules;
using static Define.Card;
using static Define.CardFormationDefine;
using static Define.Stage;

namespace Clubroom.Client.Screens.Formation;

public sealed class FormationTopLinkerModel
{
    public DeckContents Data = new();

    /// <summary>The events whose unison skills and bonuses count.</summary>
    public int[] EventIds = [];

    /// <summary>Given the place of the card that was tapped.</summary>
    public Action<StageType, CardFormation, int>? ShowFormationChangePopup;

    public Action<StageType, CardFormation>? ShowSurpportMemberPopup, ShowUnisonSkillPopup, ShowFormationAutoChangePopup, ShowFormationNameChangePopup;
    public Action? ShowFormationSettingChangePopup;

    /// <summary>Set by the screen: shows changed formations.</summary>
    public Action<DeckContents>? RefleshTopView;
}

public sealed class FormationTopViewModel : ViewModelBase
{
    public TabViewModel TabPractice = Tab("曲練"), TabConcert = Tab("合奏");
    public string GroupNameLabel = "";
    public TapAction? ButtonPencil;
    /// <summary>
    /// Toggles, cards and Top values are reached by names put together at run time, so renaming one
    /// breaks the screen without an error from the compiler.
    /// </summary>
    public TabViewModel FormationToggle01 = new(), FormationToggle02 = new(), FormationToggle03 = new(), FormationToggle04 = new(), FormationToggle05 = new();
    public FormationCardViewModel Card01Card = new(), Card02Card = new(), Card03Card = new(), Card04Card = new(), Card05Card = new();

    // What the formation comes to: plain, and with what a running event adds.
    public ViewState TopStatus, TopStatusSp = ViewState.Invisible;
    public string TopTotalValue = "", TopRhythmValue = "", TopMelodyValue = "", TopHarmonyValue = "";
    public string TopTotalValueSp = "", TopRhythmValueSp = "", TopMelodyValueSp = "", TopHarmonyValueSp = "";

    public TapAction? ChangeViewButton;
    public UnisonSkillLabelViewModel UnisonSkill01 = new(), UnisonSkill02 = new();
    public TapAction? ButtonSurpportMember, ButtonUnisonSkill, ButtonSetting, ButtonAutoFormation;
    public TapAction? ButtonAllowRight, ButtonAllowLeft;
    public CardDetailPopupController CardDetailPopup = new();

    internal static TabViewModel Tab(string text) => new() { OnLabel = text, OffLabel = text };
}

/// <summary>A card of a formation with one of its values.</summary>
public sealed class FormationCardViewModel : CardViewModelBase
{
    /// <summary>
    /// All parts start hidden, so the controller has to switch on just those that belong to the
    /// current view.
    /// </summary>
    public ViewState Status_State = ViewState.Invisible, Level_State = ViewState.Invisible, Total_State = ViewState.Invisible;
    public ViewState Rhythm_State = ViewState.Invisible, Melody_State = ViewState.Invisible, Harmony_State = ViewState.Invisible, Skill_State = ViewState.Invisible;
    public string LevelValue = "", TotalValue = "", RhythmValue = "", MelodyValue = "", HarmonyValue = "";
    public string SkillLvValue = "", SkillNameLabel = "", SkillEffectLabel = "";

    /// <summary>The student, who steps out of the card.</summary>
    public Asset? StudentImage;
}

/// <summary>Shows the player's formations, one at a time; its opener changes them.</summary>
public sealed class FormationTopController : Controller<FormationTopViewModel, FormationTopLinkerModel>
{
    /// <summary>
    /// Each formation shown here must have this many cards, because every place is read by its
    /// index.
    /// </summary>
    private const int Places = 5;

    private FormationTopViewModel _ViewModel = null!;
    private FormationTopLinkerModel _Linker = null!;
    private StageType _Type = StageType.Practice;
    /// <summary>
    /// Counts within the chosen tab, and returns to 0 when the tab changes.
    /// </summary>
    private int _CurrentFormationIndex;
    /// <summary>
    /// One state for all five cards; it is kept when another formation or tab is chosen.
    /// </summary>
    private CardViewState _CardViewState = CardViewState.Lv;

    /// <summary>
    /// The button steps through these by adding 1, so the numbers must stay without gaps, with Lv
    /// first and Skill last. Some of the names are also used to find fields of the card.
    /// </summary>
    public enum CardViewState
    {
        Lv = 1,
        All = 2,
        Rythum = 3,
        Melody = 4,
        Harmony = 5,
        Skill = 6,
    }

    /// <summary>
    /// Read afresh from the linker each time, so replacing its data is enough to change what is
    /// shown.
    /// </summary>
    private CardFormation[] Formations => FormationsOf(_Linker.Data, _Type);

    private CardFormation Formation => Formations[_CurrentFormationIndex];

    internal static CardFormation[] FormationsOf(DeckContents data, StageType type) => type switch
    {
        StageType.Practice => data.PracticeFormations,
        StageType.Concert => data.ConcertFormations,
        _ => throw new ArgumentException($"CardFormationDefine.FormationState : {type}"),
    };

    protected override void _Action(FormationTopViewModel viewModel, FormationTopLinkerModel? args)
    {
        (_ViewModel, _Linker) = (viewModel, args!);
        // Gives the opener a way to send in changed data. The data must be replaced before
        // ShowList, which reads it; the tab and index stay, so the player remains at the same
        // formation.
        _Linker.RefleshTopView = data =>
        {
            _Linker.Data = data;
            ShowList();
        };
        Offer(viewModel.TabPractice, StageType.Practice);
        Offer(viewModel.TabConcert, StageType.Concert);
        BindButtons();
        ShowList();
    }

    private void Offer(TabViewModel tab, StageType type)
    {
        tab.Init = type == _Type;
        tab.OnValueChange = isOn =>
        {
            // Ignores the tab that goes off, and a report for the tab already open, which would
            // otherwise throw the player back to the first formation.
            if (!isOn || type == _Type)
                return;
            (_Type, _CurrentFormationIndex) = (type, 0);
            ShowList();
        };
    }

    private void BindButtons()
    {
        // In these actions the type and formation are looked up at the tap, so they need no new
        // binding when the player moves on.
        _ViewModel.ButtonPencil = () => _Linker.ShowFormationNameChangePopup?.Invoke(_Type, Formation);
        _ViewModel.ButtonAutoFormation = () => _Linker.ShowFormationAutoChangePopup?.Invoke(_Type, Formation);
        _ViewModel.ButtonSurpportMember = () => _Linker.ShowSurpportMemberPopup?.Invoke(_Type, Formation);
        _ViewModel.ButtonUnisonSkill = () => _Linker.ShowUnisonSkillPopup?.Invoke(_Type, Formation);
        _ViewModel.ButtonSetting = () => _Linker.ShowFormationSettingChangePopup?.Invoke();
        _ViewModel.ButtonAllowRight = () => Go(1);
        _ViewModel.ButtonAllowLeft = () => Go(-1);
        _ViewModel.ChangeViewButton = () =>
        {
            // After Skill (6) comes Lv (1) again; otherwise one step on, such as Lv (1) to All
            // (2).
            _CardViewState = _CardViewState == CardViewState.Skill ? CardViewState.Lv : _CardViewState + 1;
            ShowCards();
        };
    }

    /// <summary>Goes to the next formation or the one before, around the end.</summary>
    private void Go(int step)
    {
        // The length is added because % gives a negative result for a negative number in C#. With
        // five formations, left from 0 is (0 - 1 + 5) % 5 = 4, and right from 4 is (4 + 1 + 5) % 5
        // = 0. The index is not set here: the toggle that is switched on does it through its own
        // action.
        var next = (_CurrentFormationIndex + step + Formations.Length) % Formations.Length;
        ((TabViewModel)_ViewModel[$"FormationToggle{next + 1:00}"]!).IsOn = true;
    }

    private void ShowList()
    {
        foreach (var (index, formation) in Formations.Index())
        {
            // A name over the limit loses its end to three dots: if the limit were 8, a name of
            // ten characters would show its first seven and the dots. A name of exactly the limit
            // stays whole.
            var name = formation.TeamName.Length > FORMATION_NAME_CHR_SHOW_MAX ? $"{formation.TeamName[..(FORMATION_NAME_CHR_SHOW_MAX - 1)]}..." : formation.TeamName;
            // New toggles replace the old ones on each call, so names and actions match the
            // present tab. Each action keeps the index of its own round.
            var toggle = FormationTopViewModel.Tab(name);
            toggle.Init = index == _CurrentFormationIndex;
            toggle.OnValueChange = isOn =>
            {
                if (isOn)
                    _SetFormationInfo(index);
            };
            _ViewModel[$"FormationToggle{index + 1:00}"] = toggle;
        }
        // Fills the rest of the screen for the current index, which is needed when the names or
        // the data changed but no toggle was tapped.
        _SetFormationInfo(_CurrentFormationIndex);
    }

    private void _SetFormationInfo(int index)
    {
        // Has to come first, because Formation and all the methods called below read the index.
        _CurrentFormationIndex = index;
        _ViewModel.GroupNameLabel = Formation.TeamName;
        ShowCards();
        ShowStatus();
        // No stage is involved here, so the formation's own attribute counts, and 0 stands where
        // the popup passes the piece of an anniversary's concert.
        var skills = CardFormationUtil.GetActiveUnisonSkills(Formation, (AttributeType)Formation.FormationElement, _Linker.EventIds, 0);
        _ViewModel.UnisonSkill01 = new(skills.ElementAtOrDefault(0)?.Data);
        _ViewModel.UnisonSkill02 = new(skills.ElementAtOrDefault(1)?.Data);
    }

    private void ShowStatus()
    {
        var cards = Array.ConvertAll(Formation.CardDetails, Util.Card.GetParameter);
        var support = CardFormationUtil.GetSurpportTotalParameter(Formation, _Linker.Data.Cards, (AttributeType)Formation.FormationElement, includeSp: true, Util.Event.GetRunningId());
        // One card with an effect is enough to show the second set. There is no switch for bonuses
        // here as there is in the popup.
        var isSpecial = Formation.CardDetails.Any(card => card.SpecialEffectType != 0);
        var ending = isSpecial ? "Sp" : "";
        (_ViewModel.TopStatus, _ViewModel.TopStatusSp) = (ViewStateUtil.IsVisible(!isSpecial), ViewStateUtil.IsVisible(isSpecial));
        // Support is added to the total only; the three values below come from the cards alone.
        _ViewModel[$"TopTotalValue{ending}"] = Util.String.GetSeparatedNum(cards.Sum(card => card.GetTotal(true)) + support);
        _ViewModel[$"TopRhythmValue{ending}"] = Util.String.GetSeparatedNum(cards.Sum(card => card.GetRhythmTotal(true)));
        _ViewModel[$"TopMelodyValue{ending}"] = Util.String.GetSeparatedNum(cards.Sum(card => card.GetMelodyTotal(true)));
        _ViewModel[$"TopHarmonyValue{ending}"] = Util.String.GetSeparatedNum(cards.Sum(card => card.GetHarmonyTotal(true)));
    }

    private void ShowCards()
    {
        for (var place = 0; place < Places; place++)
            _ViewModel[$"Card{place + 1:00}Card"] = _CreateFormationCardViewModel(Formation, place);
    }

    private FormationCardViewModel _CreateFormationCardViewModel(CardFormation formation, int place)
    {
        var card = formation.CardDetails[place];
        var mst = MasterUtil.Get<MstCards>(card.MstCardId);
        // Each value is the card's parameter plus its potential, and the total adds the three: 100
        // + 20, 80 + 10 and 60 + 0 give 120, 90, 60 and a total of 270.
        var (rhythm, melody, harmony) = (card.RhythmParam + card.RhythmCardAllPotential, card.MelodyParam + card.MelodyCardAllPotential, card.HarmonyParam + card.HarmonyCardAllPotential);
        var viewModel = new FormationCardViewModel
        {
            LevelValue = $"Lv{card.CurrentCardLevel}",
            TotalValue = Util.String.GetSeparatedNum(rhythm + melody + harmony),
            RhythmValue = Util.String.GetSeparatedNum(rhythm),
            MelodyValue = Util.String.GetSeparatedNum(melody),
            HarmonyValue = Util.String.GetSeparatedNum(harmony),
            SkillLvValue = $"{card.SkillLevel}",
            SkillNameLabel = mst.skillName ?? "",
            SkillEffectLabel = MasterUtil.Get<MstCardSkills>(mst.skillId).description ?? "",
        };
        // Must run before the lines below, so that the states and images set there are the ones
        // that remain.
        CardThumbnailUtil.SetData(viewModel, card, isIllustSetting: true, showSpEffect: true);
        (viewModel.ShaderCard_State, viewModel.ShaderOverCardImage_State, viewModel.DefaultCardImage_State) = (ViewState.Invisible, ViewState.Invisible, ViewState.Normal);
        // D5 fills up with zeros to five digits: element 3 and rarity 4 give
        // ground_00003_00004.png.
        viewModel.DefaultCardImage = $"Assets/App/Scenes/CardFormation/AssetBundles/ground_{mst.element:D5}_{mst.rarity:D5}.png";
        // The student wears the stage costume under the concert tab and the school uniform under
        // the other.
        viewModel.StudentImage = Rpath.CostumeStandChara(mst.mstCharacterId, _Type == StageType.Concert ? Define.Character.STAGE_COSTUME : Define.Character.SCHOOL_UNIFORM);
        viewModel.Status_State = ViewStateUtil.IsVisible(_CardViewState != CardViewState.Skill);
        // Switches on the one part that the view asks for. Lv, All and Rythum are named
        // differently from their fields and are translated; the rest match, as Melody gives
        // Melody_State. A new view needs a field of the matching name or a line here.
        viewModel[_CardViewState switch
        {
            CardViewState.Lv => "Level_State",
            CardViewState.All => "Total_State",
            CardViewState.Rythum => "Rhythm_State",
            _ => $"{_CardViewState}_State",
        }] = ViewState.Normal;

        // Keeps the formation and place this card was drawn for, so the opener learns exactly
        // which card was tapped.
        viewModel.ThumRoot = () => _Linker.ShowFormationChangePopup?.Invoke(_Type, formation, place);
        viewModel.ThumRoot_Long = () => _ViewModel.CardDetailPopup.ActionArgs = new()
        {
            MstCardId = card.MstCardId,
            ShowSpEffect = true,
            EventIds = _Linker.EventIds,
            OnCompleteCardDetail = (_, setting) =>
            {
                // The setting must be on the cards before ShowCards, which builds the pictures
                // from them.
                _UpdateAllIllustSettings(card.MstCardId, setting);
                ShowCards();
            },
        };
        return viewModel;
    }

    /// <summary>The card may be in several formations.</summary>
    private void _UpdateAllIllustSettings(int cardId, CardSetting setting)
    {
        // Covers both tabs and the player's own list, whose entries for one card may be separate
        // objects, so the new picture also shows after a change of tab.
        var everywhere = _Linker.Data.ConcertFormations.Concat(_Linker.Data.PracticeFormations).SelectMany(formation => formation.CardDetails).Concat(_Linker.Data.Cards);
        foreach (var card in everywhere.Where(card => card.MstCardId == cardId))
            setting.PutOn(card);
    }
}

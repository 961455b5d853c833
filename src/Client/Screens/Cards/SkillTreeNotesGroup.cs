using static Define.Card;

namespace Clubroom.Client.Screens.Cards;

/// <summary>A column of the blackboard: the clef, or a note.</summary>
public sealed class SkillTreeNotesGroupViewModel : ViewModelBase
{
    private const string NOTES_GET_ANIMATION = "notes_get", NOTES_INIT_ANIMATION = "notes_init";

    public ViewState Notes_State = ViewState.Invisible, TrebleClef_State = ViewState.Invisible;

    /// <summary>None in the clef's column.</summary>
    public SkillTreeNotesData? NotesData;

    public Asset? NotesImage;
    public TapAction? NotesButton;
    public ViewState TapBlock;
    public AnimModel? NotesAnim;
    public ViewState CanReleaseBadge_State = ViewState.Invisible, GetBadge_State = ViewState.Invisible;
    public ViewState RelaseCondition_State = ViewState.Invisible;
    public string RelaseLevelLabel = "";

    /// <summary>Notes hang before the board until they are taken.</summary>
    public ViewState NoteShadow_State;

    /// <summary>The plate with what a note adds to its attribute.</summary>
    public ViewState RhythmParamGroup = ViewState.Invisible, MelodyParamGroup = ViewState.Invisible, HarmonyParamGroup = ViewState.Invisible;
    public string RhythmParamLabel = "", MelodyParamLabel = "", HarmonyParamLabel = "";

    /// <summary>The clef.</summary>
    public SkillTreeNotesGroupViewModel() => TrebleClef_State = ViewState.Normal;

    public SkillTreeNotesGroupViewModel(SkillTreeNotesData notes, Action<SkillTreeNotesData> onTap)
    {
        (NotesData, Notes_State) = (notes, ViewState.Normal);
        NotesImage = Rpath.RecordIcon((int)notes.IconType);
        NotesButton = () => onTap(notes);
        NotesAnim = new AnimModel().Add(NOTES_INIT_ANIMATION);
        _Init();
    }

    /// <summary>The note's head lights up and takes its tick.</summary>
    public void PlayGetAnimation()
    {
        NotesData!.IsGet = true;
        _Init();
        NotesAnim = new AnimModel().Add(NOTES_GET_ANIMATION);
    }

    private void _Init()
    {
        var notes = NotesData!;
        var isStart = notes.IconType == RecordIconType.Start;
        TapBlock = ViewStateUtil.IsVisible(isStart || !notes.IsRelease || notes.IsGet);
        CanReleaseBadge_State = ViewStateUtil.IsVisible(notes is { IsRelease: true, CanGet: true, IsGet: false });
        GetBadge_State = ViewStateUtil.IsVisible(notes.IsGet && !isStart);
        RelaseCondition_State = ViewStateUtil.IsVisible(notes is { IsRelease: false, IsNeedLevelView: true });
        RelaseLevelLabel = $"Lv.{notes.ReleaseLevel}";
        NoteShadow_State = ViewStateUtil.IsVisible(!notes.IsGet);
        _SetParamGroup(notes.IconType, notes.GetParamNum);
    }

    private void _SetParamGroup(RecordIconType type, int paramNum)
    {
        var amount = $"+{paramNum}";
        switch (type)
        {
            case RecordIconType.Rhythm or RecordIconType.PotentialRhythm:
                (RhythmParamGroup, RhythmParamLabel) = (ViewState.Normal, amount);
                break;
            case RecordIconType.Melody or RecordIconType.PotentialMelody:
                (MelodyParamGroup, MelodyParamLabel) = (ViewState.Normal, amount);
                break;
            case RecordIconType.Harmony or RecordIconType.PotentialHarmony:
                (HarmonyParamGroup, HarmonyParamLabel) = (ViewState.Normal, amount);
                break;
        }
    }
}

/// <summary>Puts a note onto its line or space.</summary>
public sealed class SkillTreeNotesGroupView : ViewBase<SkillTreeNotesGroupViewModel>
{
    private const string CAN_RELEASE_ANIM = "notes_can_release";

    /// <summary>The middle line, and from a line to the next space.</summary>
    private const int Middle = 5, Space = 23;

    private readonly SceneObject _Notes = null!, _Stem = null!;
    private readonly CanvasGroup _Look = null!, _Ring = null!;
    private readonly ClipPlayer _CanReleaseBadge = null!;

    /// <summary>How far a note lies above the middle line.</summary>
    internal static float HeightOf(SkillTreeNotesData note) => (note.Position - Middle) * Space;

    protected override void _OnValueChange()
    {
        if (_ViewModel?.NotesData is not { } note)
            return;
        _Notes.Transform.AnchoredPosition = new(0, HeightOf(note));
        _Look.Alpha = note.IsRelease ? 1 : 0.5f;
        _Ring.Alpha = note.IsNext ? 1 : 0.3f;
        // Stems turn down from the middle line on, at the head's other side.
        var isHigh = note.Position >= Middle;
        _Stem.Transform.AnchoredPosition = isHigh ? new(-41, -52) : new(41, 52);
    }

    /// <summary>All rings breathe together.</summary>
    protected override void _OnUpdate()
    {
        if (_CanReleaseBadge[CAN_RELEASE_ANIM] is { IsOn: true } ring)
            ring.Time = (float)(GameClock.Time % ring.Length);
    }
}

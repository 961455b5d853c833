using Clubroom.Client.Media.Animation;
using Clubroom.Client.Media.Students;
using Clubroom.Protocol.Rules;

namespace Clubroom.Client.Play.Concert;

public sealed class UnisonSkillContentLinkerModel
{
    public int UnisonSkillId;

    /// <summary>What all wear; 0: what their cards among <see cref="Cutins"/> wear.</summary>
    public int CostumeId;

    public EventConcertCutin[] Cutins = [];

    /// <summary>Shows the panel at a time; the action runs once, when its end is reached.</summary>
    public Action<float, Action>? PlayAnim;

    public Action? OnLoaded;
}

public sealed class UnisonSkillContentViewModel : ViewModelBase
{
    public string UnisonSkillLabel = "";

    /// <summary>What it raises; its whole description would take longer to read than it stands.</summary>
    public string UnisonDescriptionLabel = "";

    /// <summary>By student: which of her pictures stands up.</summary>
    public Dictionary<int, int>? UnisonStandDic;

    /// <summary>Set by the view.</summary>
    public Action<float, Action>? UnisonSkillAnimAction;
}

/// <summary>The students of a unison skill, who stand up together in the middle of a concert.</summary>
public sealed class UnisonSkillContentController : Controller<UnisonSkillContentViewModel, UnisonSkillContentLinkerModel>
{
    protected override void _Action(UnisonSkillContentViewModel viewModel, UnisonSkillContentLinkerModel? args)
    {
        var skill = MasterUtil.Get<MstUnisonSkills>(args!.UnisonSkillId);
        var stands = args.CostumeId == 0 ? StandsOf(args.Cutins) : [];
        viewModel.UnisonStandDic = ConcertUtil.GetUnisonSkillCharas(skill.id).ToDictionary(id => id, id => stands.GetValueOrDefault(id, args.CostumeId));
        (viewModel.UnisonSkillLabel, viewModel.UnisonDescriptionLabel) = (skill.name ?? "", LocalizeUtil.GetUILocalizeText($"[@合奏_ユニゾンスキル_属性{skill.element}]"));
        args.PlayAnim = (time, onComplete) => viewModel.UnisonSkillAnimAction?.Invoke(time, onComplete);
        args.OnLoaded?.Invoke();
    }

    /// <summary>A student wears what the best of her cards shows.</summary>
    internal static Dictionary<int, int> StandsOf(EventConcertCutin[] cutIns) => cutIns.OrderByDescending(cutIn => cutIn.CardScore)
        .Select(cutIn => (Card: MasterUtil.Get<MstCards>(cutIn.CutinCardId), IsAfter: cutIn.SettingIllustType != 0))
        .DistinctBy(cutIn => cutIn.Card.mstCharacterId)
        .ToDictionary(cutIn => cutIn.Card.mstCharacterId, cutIn => cutIn.IsAfter ? cutIn.Card.afterStandType : cutIn.Card.beforeStandType);
}

public sealed class UnisonSkillContentView : ViewBase<UnisonSkillContentViewModel>
{
    private SceneObject? _CutinContent;
    private bool _isOver;

    /// <summary>The students are bound here, so nobody else lets go of their pictures.</summary>
    public override void Unload()
    {
        foreach (var student in _CutinContent?.GetBelow<ViewMono>(withInactive: true) ?? [])
            student.Unload();
    }

    protected override void _Start() => _ViewModel!.UnisonSkillAnimAction = Play;

    protected override void _OnValueChange()
    {
        if (!_IsNewModel && _ViewModel?.UnisonStandDic is null)
            return;
        var place = 0;
        foreach (var (id, stand) in _ViewModel!.UnisonStandDic ?? [])
        {
            if (MasterUtil.Find<MstCharacters>(id) is { } student && _CutinContent?.Find($"Cutin{++place:00}") is { } slot)
                Show(slot, student, stand);
        }
    }

    private static void Show(SceneObject slot, MstCharacters student, int stand)
    {
        if (slot.Find("CutinBackImage")?.Get<Graphic>() is { } back)
            back.Colour = Colour.Parse(student.mainColor ?? "");
        slot.Find("Chara")?.Get<ViewMono>()?.InstantiateAfterBind(new StandCharaViewModel { AssetPath = Rpath.StandChara(student.id, stand), MstCharaId = student.id });
    }

    private void Play(float time, Action onComplete)
    {
        var player = _Mono.Owner.Get<ClipPlayer>();
        var clip = $"unison_skill_{_ViewModel!.UnisonStandDic!.Count:00}";
        player.Sample(clip, time);
        if (!_isOver && time >= player.GetStateSafe(clip)?.Length)
        {
            _isOver = true;
            onComplete();
        }
        ViewMono.RefreshAll();
    }
}

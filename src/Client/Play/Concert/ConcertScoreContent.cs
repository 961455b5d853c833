using Clubroom.Client.Media.Animation;
using SkillTableType = Define.CardSkill.SkillTableType;

namespace Clubroom.Client.Play.Concert;

/// <summary>What a concert is called, and for those of events the level and the score that clears them; 0 where there is none.</summary>
public sealed record ConcertTitle(string Name, int Level = 0, int Goal = 0);

/// <summary>What the score panel is started with, and by which actions the scene drives it then.</summary>
public sealed class ConcertScoreContentLinkerModel
{
    public ConcertTitle Title = new("");

    /// <summary>The formation's parameters with the stage's bonus.</summary>
    public int InitScore;

    public int EndScore;

    public Action? ShowScoreContent, OnSkip;
    public Action<CardSkill>? AddStock, AddSkillScore;

    /// <summary>Takes the kind of skill and, for unison skills, which.</summary>
    public Action<int, int>? ReleaseStock;

    public Action<float>? SkillScoreAnim;

    /// <summary>Takes the points, the unison skill and the cards' skills, of which some have waited for it.</summary>
    public Action<int, int, CardSkill[]>? AddUnisonScore;

    public Action<int, CardSkill[]>? AddSupportScore;
}

public sealed class ConcertScoreContentViewModel : ViewModelBase
{
    public string ConcertNameLabel = "", LevelLabel = "";
    public ViewState LevelContent_State;
    public RvbMeterViewModel PointMeter = new();

    /// <summary>Puts a star where the concert is cleared.</summary>
    public RvbMeterViewModel GoalMeter = new();

    public ViewState GoalMeter_State, ClearedContent_State;
    public AnimModel? ScoreContentAnimation, PointAnimation;
    public string SupportPointLabel = "";
    public ViewState IconContent_State;

    // The points of a skill, and those that others add to them.
    public string AddSkillContentLabel01 = "", AddSkillContentLabel02 = "";
    public ViewState AddSkillContentLabel01_State, AddSkillContentLabel02_State;
    public string AddUnisonContentLabel01 = "", AddUnisonContentLabel02 = "";
    public ViewState AddUnisonContentLabel01_State, AddUnisonContentLabel02_State;
    public string AddSupportContentLabel01 = "", AddSupportContentLabel02 = "";
    public ViewState AddSupportContentLabel01_State, AddSupportContentLabel02_State;

    public ConcertStockIconController StockIcon01 = new(), StockIcon02 = new(), StockIcon03 = new(), StockIcon04 = new(), StockIcon05 = new();

    /// <summary>Shows a skill's points at a time of its animation; set by the view.</summary>
    public Action<float, Action?>? SkillAnimAction;
}

public sealed class ConcertSkillPointContentView : ViewBase<ConcertScoreContentViewModel>
{
    private ClipPlayer? _AddSkillContent;

    protected override void _Start() => _ViewModel!.SkillAnimAction = (time, onEnd) =>
    {
        _AddSkillContent.Sample("add_point", time);
        onEnd?.Invoke();
        ViewMono.RefreshAll();
    };
}

/// <summary>The running score of a concert: it grows with every skill, and holds those back that wait for others.</summary>
public sealed class ConcertScoreContentController : Controller<ConcertScoreContentViewModel, ConcertScoreContentLinkerModel>
{
    private const string Slide = "score_in";

    private ConcertScoreContentViewModel _ViewModel = null!;
    private ConcertStockIconLinkerModel[] linkerList = [];
    private int score, stockCnt;
    private bool isShowed;

    protected override void _Action(ConcertScoreContentViewModel viewModel, ConcertScoreContentLinkerModel? args)
    {
        (_ViewModel, score, stockCnt, isShowed) = (viewModel, args!.InitScore, 0, false);
        var (title, most) = (args.Title, Math.Max(args.EndScore, args.Title.Goal));
        viewModel.ConcertNameLabel = title.Name;
        (viewModel.LevelLabel, viewModel.LevelContent_State) = ($"Lv.{title.Level}", ViewStateUtil.IsVisible(title.Level > 0));
        (viewModel.GoalMeter, viewModel.GoalMeter_State) = (new() { Size = [0, most], InitValue = title.Goal }, ViewStateUtil.IsVisible(title.Goal > 0));
        viewModel.PointMeter = new() { Size = [0, most], InitValue = score, OnValueChange = value => Show((int)value) };
        Show(score);
        viewModel.IconContent_State = ViewState.Normal;
        ConcertStockIconController[] icons = [viewModel.StockIcon01, viewModel.StockIcon02, viewModel.StockIcon03, viewModel.StockIcon04, viewModel.StockIcon05];
        linkerList = [.. icons.Select(icon =>
        {
            var linker = new ConcertStockIconLinkerModel();
            icon.ActionArgs = linker;
            return linker;
        })];

        args.ShowScoreContent = ShowScoreContent;
        args.AddStock = AddStock;
        args.ReleaseStock = (type, id) => Array.ForEach(linkerList, icon => icon.ReleaseStock?.Invoke(type, id));
        args.AddSkillScore = AddSkillScore;
        args.SkillScoreAnim = time => viewModel.SkillAnimAction?.Invoke(time, null);
        args.AddUnisonScore = AddUnisonScore;
        args.AddSupportScore = AddSupportScore;
        args.OnSkip = OnSkip;
    }

    private void Show(int points)
    {
        var goal = _ViewModel.GoalMeter.InitValue;
        _ViewModel.SupportPointLabel = $"{points:N0}pt";
        _ViewModel.ClearedContent_State = ViewStateUtil.IsVisible(goal > 0 && points >= goal);
    }

    private static bool IsStocked(CardSkill skill) =>
        (SkillTableType)Util.CardSkill.GetSkillData(skill.MstCardId).SkillType is SkillTableType.Support or SkillTableType.Unison;

    private void ShowScoreContent()
    {
        isShowed = true;
        _ViewModel.ScoreContentAnimation = new AnimModel().Add(Slide);
    }

    private void AddStock(CardSkill skill)
    {
        // What will never come leaves nothing to wait for.
        if (IsStocked(skill) && skill.AddNum > 0 && stockCnt < linkerList.Length)
            linkerList[stockCnt++].AddStock!(skill);
    }

    private void AddSkillScore(CardSkill skill)
    {
        _ViewModel.AddSkillContentLabel01_State = _ViewModel.AddSkillContentLabel02_State = ViewState.Invisible;
        if (IsStocked(skill))
            return;
        var extra = skill.AdditionalCardSkill?.AddNum ?? 0;
        _ViewModel.AddSkillContentLabel01_State = ViewState.Normal;
        (_ViewModel.AddSkillContentLabel01, _ViewModel.AddSkillContentLabel02, _ViewModel.AddSkillContentLabel02_State) = Add(skill.AddNum, extra);
    }

    private void AddUnisonScore(int points, int unisonSkillId, CardSkill[] skills)
    {
        var extra = Waiting(skills, SkillTableType.Unison, skill => skill.StockTargetId == unisonSkillId);
        (_ViewModel.AddUnisonContentLabel01, _ViewModel.AddUnisonContentLabel02, _ViewModel.AddUnisonContentLabel02_State) = Add(points, extra);
        _ViewModel.PointAnimation = new AnimModel().Add("unison_add_point");
    }

    private void AddSupportScore(int points, CardSkill[] skills)
    {
        var extra = Waiting(skills, SkillTableType.Support, _ => true);
        (_ViewModel.AddSupportContentLabel01, _ViewModel.AddSupportContentLabel02, _ViewModel.AddSupportContentLabel02_State) = Add(points, extra);
        if (points + extra > 0)
            _ViewModel.PointAnimation = new AnimModel().Add("support_add_point");
    }

    /// <summary>The points of the cards whose skills have waited for this.</summary>
    private static int Waiting(CardSkill[] skills, SkillTableType type, Func<Util.CardSkill.SkillData, bool> isMeant) =>
        skills.Where(skill => Util.CardSkill.GetSkillData(skill.MstCardId) is var data && data.SkillType == (int)type && isMeant(data)).Sum(skill => skill.AddNum);

    /// <summary>Moves the score on, and gives its two labels with the state of the second.</summary>
    private (string Points, string Extra, ViewState HasExtra) Add(int points, int extra)
    {
        score += points + extra;
        _ViewModel.PointMeter.Value = score;
        return ($"+{points:N0}", $"+{extra:N0}", ViewStateUtil.IsVisible(extra > 0));
    }

    private void OnSkip()
    {
        if (isShowed)
            _ViewModel.ScoreContentAnimation = new AnimModel().Add(Slide, timeScale: -1);
        _ViewModel.IconContent_State = ViewState.Invisible;
    }
}

public sealed class ConcertStockIconLinkerModel
{
    public Action<CardSkill>? AddStock;
    public Action<int, int>? ReleaseStock;
}

public sealed class ConcertStockIconViewModel : ViewModelBase
{
    public AnimModel? Animation;
}

/// <summary>A skill that waits for the support, or for its unison skill.</summary>
public sealed class ConcertStockIconController : Controller<ConcertStockIconViewModel, ConcertStockIconLinkerModel>
{
    protected override void _Action(ConcertStockIconViewModel viewModel, ConcertStockIconLinkerModel? args)
    {
        Util.CardSkill.SkillData? held = null;
        args!.AddStock = skill =>
        {
            held = Util.CardSkill.GetSkillData(skill.MstCardId);
            Play("stock");
        };
        args.ReleaseStock = (type, id) =>
        {
            if (held?.SkillType == type && (type != (int)SkillTableType.Unison || held.StockTargetId == id))
                Play("release");
        };

        void Play(string what)
        {
            if ((SkillTableType)held.SkillType is SkillTableType.Unison)
                viewModel.Animation = new AnimModel().Add($"unison_icon_{what}");
            else if ((SkillTableType)held.SkillType is SkillTableType.Support)
                viewModel.Animation = new AnimModel().Add($"support_icon_{what}");
        }
    }
}

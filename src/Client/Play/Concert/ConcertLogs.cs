/*
 * Fills the small logs that appear during a concert: a card's skill or the support's points, a
 * boost item, and the motivation for an event. Each controller turns its linker into labels and
 * pictures. Most logs then just name an animation to run, but a card's skill log is driven from
 * outside: the controller puts PlayAnimation and OnSkip into the linker, and PlayAnimation passes
 * the time on to the action that the view has set at its start.
 */
using Clubroom.Client.Media.Animation;
using SkillTableType = Define.CardSkill.SkillTableType;

namespace Clubroom.Client.Play.Concert;

public sealed class ConcertSkillContentLinkerModel
{
    /// <summary>
    /// Must be set when SupportPoint is below 1, for the controller then reads it unchecked.
    /// </summary>
    public CardSkill? SkillData;

    /// <summary>Above 0 the log tells of the support's points in place of a card's skill.</summary>
    public int SupportPoint;

    /// <summary>Shows the log at a time of its animation.</summary>
    public Action<float>? PlayAnimation;

    /// <summary>
    /// Set by the controller for a card's skill; it stays as it was when the log tells of support
    /// points.
    /// </summary>
    public Action? OnSkip;
}

public sealed class ConcertSkillContentViewModel : ViewModelBase
{
    public ViewState CardSkillContent_State = ViewState.Invisible;
    public ViewState SupportSkillContent_State;
    public ViewState AddEffectContent_State;
    public string SkillNameLabel = "";

    /// <summary>What the skill raises, or what it waits for, or would have.</summary>
    public string SkillKindLabel = "";

    public ThumbnailViewModelBase ThumSquare = new();
    public string SkillSupportPointLabel = "";
    public AnimModel? Animation;

    /// <summary>Shows a card's log at a time of its animation; set by the view.</summary>
    public Action<float, Action?>? SkillAnimAction;
}

public sealed class ConcertSkillContentView : ViewBase<ConcertSkillContentViewModel>
{
    private const string Log = "skill_log";

    private ClipPlayer? _CardSkillContent;

    protected override void _Start() => _ViewModel!.SkillAnimAction = (time, onEnd) =>
    {
        _CardSkillContent.Sample(Log, time);
        onEnd?.Invoke();
        // Visible while the time lies within the clip: with a length of 2, a time of 1.9 shows the
        // log and 2 hides it. Without such a state the length is null, the comparison is false and
        // the log is hidden.
        _ViewModel.CardSkillContent_State = ViewStateUtil.IsVisible(time < _CardSkillContent.GetStateSafe(Log)?.Length);
        ViewMono.RefreshAll();
    };
}

/// <summary>Names the skill that a card has just used, or the points of those who support the formation.</summary>
public sealed class ConcertSkillContentController : Controller<ConcertSkillContentViewModel, ConcertSkillContentLinkerModel>
{
    protected override void _Action(ConcertSkillContentViewModel viewModel, ConcertSkillContentLinkerModel? args)
    {
        // Points take precedence over a skill, and the early return leaves SkillData unread. 12500
        // points read 12,500pt where the culture groups by commas.
        if (args!.SupportPoint >= 1)
        {
            viewModel.SkillSupportPointLabel = $"{args.SupportPoint:N0}pt";
            viewModel.Animation = new AnimModel().Add("support_log");
            return;
        }
        var skill = args.SkillData!;
        // The extra effect is marked only if there is an additional skill and its card id isn't 0.
        viewModel.AddEffectContent_State = ViewStateUtil.IsVisible(skill.AdditionalCardSkill is { MstCardId: not 0 });
        ThumbnailUtil.SetCard(viewModel.ThumSquare, new() { MstCardId = skill.MstCardId }, null);
        var data = Util.CardSkill.GetSkillData(skill.MstCardId);
        viewModel.SkillNameLabel = data.Name ?? "";
        // For support and unison AddNum decides: above 0 the label says that the partners are
        // awaited, otherwise that there are none. The other skill types share one label, the
        // ensemble score.
        viewModel.SkillKindLabel = (SkillTableType)data.SkillType switch
        {
            SkillTableType.Support => skill.AddNum > 0 ? "応援を待っています" : "応援メンバーがいません",
            SkillTableType.Unison => skill.AddNum > 0 ? "ユニゾンを待っています" : "ユニゾンの相手がいません",
            _ => "合奏スコア",
        };
        // Does nothing as long as the view hasn't set SkillAnimAction, so an early call is lost
        // and not made up for.
        args.PlayAnimation = time => viewModel.SkillAnimAction?.Invoke(time, null);
        // Hides the log at once, but a later PlayAnimation with a time inside the clip shows it
        // again.
        args.OnSkip = () => viewModel.CardSkillContent_State = ViewState.Invisible;
    }
}

public sealed class ConcertBoostItemContentLinkerModel
{
    public Item BoostItem = new();
}

public sealed class ConcertBoostItemContentViewModel : ViewModelBase
{
    public string ItemNameLabel = "";
    public ThumbnailViewModelBase ThumSquare = new();
    public AnimModel? Animation;
}

/// <summary>Names the item that multiplies an event's points.</summary>
public sealed class ConcertBoostItemContentController : Controller<ConcertBoostItemContentViewModel, ConcertBoostItemContentLinkerModel>
{
    protected override void _Action(ConcertBoostItemContentViewModel viewModel, ConcertBoostItemContentLinkerModel? args)
    {
        viewModel.ThumSquare.SetItem(args!.BoostItem, showCount: false);
        // The thumbnail comes from the item itself, the name from the boost master under the same
        // id; a row without a name gives an empty label.
        viewModel.ItemNameLabel = MasterUtil.Get<MstItemEventPointBoosts>(args.BoostItem.ItemId).name ?? "";
        viewModel.Animation = new AnimModel().Add("boost_item_log");
    }
}

public sealed class ConcertMotivationContentLinkerModel
{
    public int EventId, MotivationLevel;
}

public sealed class ConcertMotivationContentViewModel : ViewModelBase
{
    public string MotivationLevelLabel = "";
    public Asset? MotivationIcon;
    public AnimModel? Animation;
}

/// <summary>Tells how eager the students are for an event.</summary>
public sealed class ConcertMotivationContentController : Controller<ConcertMotivationContentViewModel, ConcertMotivationContentLinkerModel>
{
    protected override void _Action(ConcertMotivationContentViewModel viewModel, ConcertMotivationContentLinkerModel? args)
    {
        // The icon depends on event and level together, whereas the label shows the level alone,
        // such as Lv3 for level 3.
        viewModel.MotivationIcon = Rpath.EventMotivationIcon(args!.EventId, args.MotivationLevel);
        viewModel.MotivationLevelLabel = $"モチベーションLv{args.MotivationLevel}";
        viewModel.Animation = new AnimModel().Add("motivation_log");
    }
}

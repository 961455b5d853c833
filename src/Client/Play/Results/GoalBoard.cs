using Clubroom.Client.Screens.Missions;
using Clubroom.Client.Screens.Profile;

namespace Clubroom.Client.Play.Results;

/// <param name="IsClear">Reached just now.</param>
/// <param name="IsCleard">Reached at all.</param>
internal sealed record ResultGoal(string? Title, Item Reward, bool IsClear, bool IsCleard);

/// <summary>The goals of a practice or a concert, ticked one after another, and everything that it has brought.</summary>
/// <param name="startTimer">Starts a timer of the board's controller.</param>
internal sealed class GoalBoard(MissionContentViewModel[] rows, RvbScrollViewModel<ResultDropItemViewModel> items, Action<TimerModel> startTimer)
{
    private ResultGoal[] _goals = [];

    public bool IsEmpty => items.List.Length == 0;

    public void Show(IEnumerable<ResultGoal> goals, Item[] drops, ItemDetailPopupController details)
    {
        _goals = [.. goals.Take(rows.Length)];
        foreach (var (i, row) in rows.Index())
        {
            row.Mission = ViewStateUtil.IsVisible(i < _goals.Length);
            if (i >= _goals.Length)
                continue;
            row.AchieveTitleLabel = _goals[i].Title ?? "";
            row.Thumbnail.SetItem(_goals[i].Reward, showCount: true);
            // What has just been reached is ticked before the player's eyes.
            Tick(row, _goals[i] is { IsCleard: true, IsClear: false });
        }
        items.List =
        [
            .. _goals.Where(goal => goal.IsClear).Select(goal => new ResultDropItemViewModel(goal.Reward, isReward: true, details)),
            .. ResultDropItemViewModel.Merge(drops).Select(item => new ResultDropItemViewModel(item, isReward: false, details)),
        ];
        foreach (var item in items.List)
            item.ThumSquare_State = ViewState.Invisible;
    }

    public void TickGoals(Action next) => TickGoal(0, next);

    /// <summary>Puts one after another on the table, many of them faster.</summary>
    public void ShowItems(Action next)
    {
        const float interval = 0.1f, longest = 1;
        items.ScrollPositon = 0;
        var wait = Math.Min(interval, longest / Math.Max(1, items.List.Length));
        foreach (var (i, item) in items.List.Index())
        {
            startTimer(new(i * wait, _ =>
            {
                item.ThumSquare_State = ViewState.Normal;
                item.Anim = new AnimModel().Add("result_drop_show");
            }));
        }
        startTimer(new(items.List.Length * wait, _ => next()));
    }

    private static void Tick(MissionContentViewModel row, bool isCleared) =>
        (row.ClearIcon, row.NotClearIcon) = (ViewStateUtil.IsVisible(isCleared), ViewStateUtil.IsVisible(!isCleared));

    private void TickGoal(int index, Action next)
    {
        while (index < _goals.Length && !_goals[index].IsClear)
            index++;
        if (index == _goals.Length)
        {
            next();
            return;
        }
        Tick(rows[index], isCleared: true);
        rows[index].Anim = new AnimModel().Add("result_achieve_clear").OnComplete(() => TickGoal(index + 1, next));
    }
}

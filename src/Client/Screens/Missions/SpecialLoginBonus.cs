/*
 * Plays a login bonus as a list of steps set in the layout, each an optional animation, tap and
 * reward. The controller finds the behaviour on the scene object, gives it ShowRewardModal and
 * calls Play once the music has started and the screen is shown. The behaviour then runs by
 * continuations, each stage calling the next, until the list ends or Stop is called. After Stop it
 * no longer reports completion, so the skip button does that itself.
 */
using Clubroom.Client.Media.Animation;

namespace Clubroom.Client.Screens.Missions;

/// <summary>Plays the show of a login bonus in the steps that its layout lists.</summary>
public sealed class SpecialLoginBonusBehaviour : Component
{
    /// <summary>
    /// A step with this name is passed over like one with an empty name.
    /// </summary>
    private const string NO_ANIM_SETTING_KEY = "None";

    public int BgmID = 2;
    public bool CanSkip, ShowTerm;
    public ScreenTapBehaviour ScreenTap = null!;
    public Step[] SpecialLoginBonusStep = [];

    /// <summary>
    /// Asked between stages, not during them: an animation under way plays on after Stop, but
    /// nothing follows it.
    /// </summary>
    private bool _IsPlaying;

    /// <summary>Set by the screen: shows the reward and goes on when the player has seen it.</summary>
    [field: NotCloned]
    public Action<Action>? ShowRewardModal { get; set; }

    public void Play(Action? onComplete)
    {
        // Has to be set before the first step, as WhilePlaying drops its continuation while this
        // is false.
        _IsPlaying = true;
        _PlayStep(onComplete, 0);
    }

    /// <summary>The step under way is the last.</summary>
    public void Stop() => _IsPlaying = false;

    private void _PlayStep(Action? onComplete, int index)
    {
        // Takes away any tap handler left from before, so that a tap during the animation does
        // nothing.
        Ignore();
        // Reached after the last step, or at once when the list is empty.
        if (index >= SpecialLoginBonusStep.Length)
        {
            onComplete?.Invoke();
            ViewMono.RefreshAll();
            return;
        }
        var step = SpecialLoginBonusStep[index];
        // Built from the inside out but run in reading order: animation, tap, reward, next index.
        // Each link is wrapped on its own, so Stop takes effect at the next one.
        Animate(step, WhilePlaying(() => AwaitTap(step, WhilePlaying(() => GiveReward(step, WhilePlaying(() => _PlayStep(onComplete, index + 1)))))));
    }

    /// <summary>
    /// The flag is read when the continuation is called, not when it is wrapped.
    /// </summary>
    private Action WhilePlaying(Action next) => () =>
    {
        if (_IsPlaying)
            next();
    };

    private void Animate(Step step, Action next)
    {
        // Without a name, a ClipPlayer on the owner or a clip of that name, nothing would ever
        // report an end, so the step goes on at once.
        if (step.Animation is "" or NO_ANIM_SETTING_KEY || Owner.Get<ClipPlayer>() is not { } player || player[step.Animation] is null)
            next();
        else
            AnimationManager.Start(player, new AnimModel().Add(step.Animation).OnComplete(next));
    }

    private void AwaitTap(Step step, Action next)
    {
        if (!step.IsTap)
        {
            next();
            return;
        }
        ScreenTap.SetTap(() =>
        {
            // Cleared before going on, so that a second tap can't run the rest of the show twice.
            Ignore();
            next();
        });
    }

    private void GiveReward(Step step, Action next)
    {
        // Without a modal to show, the reward stage is passed over and the show doesn't stall.
        if (!step.IsGetReward || ShowRewardModal is null)
        {
            next();
            return;
        }
        ShowRewardModal(next);
        ViewMono.RefreshAll();
    }

    private void Ignore() => ScreenTap.SetTap(() => { });

    /// <summary>What happens in a step, in this order.</summary>
    public sealed class Step
    {
        public string Animation = "";
        public bool IsTap, IsGetReward;
    }
}

public sealed class SpecialLoginBonusLinkerModel : CampaignBonusLinkerBase;

public sealed class SpecialLoginBonusViewModel : ViewModelBase
{
    public SceneObject? SpecialLoginBonus;
    public ThumbnailViewModelBase Thumbnail = new();
    public TapAction? SkipButton;
    public ViewState SkipButton_State, TermLabel_State;
    public string TermLabel = "";
}

/// <summary>A login bonus whose whole show is written in its layout.</summary>
public sealed class SpecialLoginBonusController : Controller<SpecialLoginBonusViewModel, SpecialLoginBonusLinkerModel>
{
    protected override void _Action(SpecialLoginBonusViewModel viewModel, SpecialLoginBonusLinkerModel? args)
    {
        var reward = args!.FindReward();
        args.ActionEnd = () => _ActionEnd();
        viewModel.Thumbnail.SetItem(reward, true);
        // Fails early when the layout has no scene object or no behaviour on it, as there would be
        // no show to play.
        var show = viewModel.SpecialLoginBonus?.Get<SpecialLoginBonusBehaviour>() ?? throw new InvalidOperationException("SpecialLoginBonusBehaviour is null!");
        viewModel.SkipButton_State = ViewStateUtil.IsVisible(show.CanSkip);
        viewModel.SkipButton = () =>
        {
            // Stopped first: the show then drops its own continuation, and the end isn't reported
            // a second time by it.
            show.Stop();
            args.OnComplete?.Invoke();
        };
        ShowTerm(viewModel, args, show);
        show.ShowRewardModal = next => args.Give(reward, next);
        args.StartWithBgm(show.BgmID, () => args.WhenShown(() =>
        {
            args.OnStart?.Invoke(false);
            show.Play(args.OnComplete);
        }));
    }

    /// <summary>Only a bonus that ends has days to tell.</summary>
    private static void ShowTerm(SpecialLoginBonusViewModel viewModel, SpecialLoginBonusLinkerModel args, SpecialLoginBonusBehaviour show)
    {
        viewModel.TermLabel_State = ViewState.Invisible;
        // The label also stays hidden when there is no bonus record or the end date reads as null;
        // a year of 9999 counts as no end.
        if (!show.ShowTerm || args.MstLoginBonus is not { } bonus || Util.Date.Read(bonus.endAt) is not { Year: < 9999 })
            return;
        viewModel.TermLabel_State = ViewState.Normal;
        viewModel.TermLabel = args.WriteTerm();
    }
}

/*
 * Plays the comeback bonus as a show run by SpecialLoginBonusBehaviour, which must sit on the
 * layout's ComebackLoginBonus object, or the screen throws. The controller fills in the image and
 * the list of contents, then plays the show once music and scene are ready. The end of the show
 * and the skip button both leave through OnComplete.
 */
namespace Clubroom.Client.Screens.Missions;

public sealed class ComebackLoginBonusLinkerModel : LoginBonusLinkerBase
{
    public LoginBonusComebackContents ApiData = new();
}

public sealed class ComebackLoginBonusViewModel : ViewModelBase
{
    public SceneObject? ComebackLoginBonus;
    public RvbScrollViewModel<ThumbnailViewModelBase> RewardList = new();
    public Asset? ItemSetImage;
    public TapAction? SkipButton;
}

/// <summary>Welcomes a player who was away for long, with a box full of things. The show is written in the layout.</summary>
public sealed class ComebackLoginBonusController : Controller<ComebackLoginBonusViewModel, ComebackLoginBonusLinkerModel>
{
    private const int BGM_ID = 2;

    protected override void _Action(ComebackLoginBonusViewModel viewModel, ComebackLoginBonusLinkerModel? args)
    {
        var answer = args!.ApiData;
        args.ActionEnd = () => _ActionEnd();
        var show = viewModel.ComebackLoginBonus?.Get<SpecialLoginBonusBehaviour>() ?? throw new InvalidOperationException("SpecialLoginBonusBehaviour is null!");
        // Stops the show before leaving, so that it does not play on while the screen closes.
        viewModel.SkipButton = () =>
        {
            show.Stop();
            args.OnComplete!();
        };
        viewModel.ItemSetImage = Rpath.ComebackSetImage((int)ItemType.ComebackItemSet, answer.SetItemId);
        viewModel.RewardList.List =
        [
            .. MasterUtil.GetTable<MstLoginBonusRewards>().Where(reward => reward.mstLoginBonusId == answer.MstLoginBonusId)
                .Select(reward => new ThumbnailViewModelBase(Item.Create(reward.itemId, reward.itemType, reward.itemNum), showCount: true)),
        ];
        // Gives the set as one single item; RewardList only displays the master rows of the same
        // bonus. It has to be in place before Play.
        show.ShowRewardModal = next => args.Give(Item.Create(answer.SetItemId, (int)ItemType.ComebackItemSet, 1), next);
        args.StartWithBgm(BGM_ID, () => args.WhenShown(() =>
        {
            args.OnStart!(false);
            show.Play(args.OnComplete);
        }));
    }
}

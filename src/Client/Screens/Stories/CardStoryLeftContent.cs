using Clubroom.Client.Screens.Cards;

namespace Clubroom.Client.Screens.Stories;

public sealed class CardStoryLeftContentLinkerModel
{
    public int MstCardId;
    public int MaxLv, CurrentLv, CurrentExp;
    public int MaxReleaseNum, CurrentReleaseNum;
    public bool IsTransition;

    /// <summary>There are other cards to go on to.</summary>
    public bool IsViewPager;

    /// <summary>Given whether to go on to the next card, or else back.</summary>
    public Action<bool>? ChangeCardAction;

    public Action<CardEnhanceContentLinkerModel>? ChangeCardEnhanceAction;
}

public sealed class CardStoryLeftContentViewModel : ViewModelBase
{
    public string CurrentLevelNumLabel = "", MaxLevelNumLabel = "";
    public RvbMeterViewModel ExpMeter = new();
    public string CurrentReleaseNumLabel = "", MaxReleaseNumLabel = "";
    public TapAction? BuildUpButton;
    public TapAction? LeftAllowButton, RightAllowButton;
    public ViewState LeftAllowButton_State, RightAllowButton_State;
}

/// <summary>Stands beside a card's stories: how far the card has come, and the way to bring it further.</summary>
public sealed class CardStoryLeftContentController : Controller<CardStoryLeftContentViewModel, CardStoryLeftContentLinkerModel>
{
    protected override void _Action(CardStoryLeftContentViewModel viewModel, CardStoryLeftContentLinkerModel? args)
    {
        var card = MasterUtil.Get<MstCards>(args!.MstCardId);
        (viewModel.CurrentReleaseNumLabel, viewModel.MaxReleaseNumLabel) = ($"{args.CurrentReleaseNum}", $"{args.MaxReleaseNum}");
        (viewModel.CurrentLevelNumLabel, viewModel.MaxLevelNumLabel) = ($"{args.CurrentLv}", $"{args.MaxLv}");
        viewModel.ExpMeter.Size = _GetGainExpMeterSize(card.rarity, args.CurrentLv, args.MaxLv);
        viewModel.ExpMeter.InitValue = args.CurrentExp;
        viewModel.LeftAllowButton = () => Step(isNext: false);
        viewModel.RightAllowButton = () => Step(isNext: true);
        viewModel.LeftAllowButton_State = viewModel.RightAllowButton_State = ViewStateUtil.IsVisible(args.IsViewPager);
        viewModel.BuildUpButton = () => args.ChangeCardEnhanceAction?.Invoke(new()
        {
            ChangeSceneContentId = SceneDefine.ContentId.StoryList,
            CardId = args.MstCardId,
            CardContentsType = Define.CardEnhance.CardContentsType.EnhanceDetail,
            EnhanceType = Define.CardEnhance.EnhanceType.LevelUp,
        });

        void Step(bool isNext) => args.ChangeCardAction?.Invoke(isNext);
    }

    /// <summary>The experience of each level from the card's own to its last, which the meter spans.</summary>
    private static float[] _GetGainExpMeterSize(int rarity, int currentLevel, int maxLevel) => currentLevel == maxLevel
        ? [0, 1]
        : [.. MasterUtil.GetTable<MstCardExpParameters>().Where(mst => mst.rarity == rarity && mst.level >= currentLevel && mst.level <= maxLevel).Select(mst => (float)mst.totalExp)];
}

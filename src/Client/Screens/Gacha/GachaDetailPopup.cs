using Clubroom.Client.Screens.Cards;
using Clubroom.Client.Ui.Pages;
using static Define.Gacha;

namespace Clubroom.Client.Screens.Gacha;

public enum GachaDetailToggleState
{
    Init = 0,
    GachaIntroduction = 1,
    CardIntroduction = 2,
    GachaPercentage = 3,
}

public sealed class GachaDetailPopupLinker : PopupLinkerModelBase
{
    public GachaInfoData GachaData = new();
    public GachaDetailToggleState FirstSelectToggle = GachaDetailToggleState.CardIntroduction;

    /// <summary>The card that is introduced at once; 0 for none.</summary>
    public int FirstShowCardId;

    /// <summary>Who reads the stories of the cards, and where that of a card leads back to.</summary>
    public AdvProfile? AdvProfile;
    public Func<int, NextSceneData>? CreateNextSceneData;
}

public sealed class GachaDetailPopupViewModel : PopupViewModelBase
{
    public RvbToggleViewModel Toggle01 = new(), Toggle02 = new(), Toggle03 = new();
    public RvbWebViewModel IntroductionWebView = new(), PercentageWebView = new();
    public ViewState IntroductionWebView_State, PercentageWebView_State, CardIntroduction_State, NoticePercentage_State;
    public RvbScrollViewModel<CardThumWithNumViewModel> CardIntroductionListScroll = new();
    public CardIntroductionPopupController CardIntroductionPopup = new();
}

/// <summary>All about a gacha: how it works, which cards it is about, and how often each comes.</summary>
public sealed class GachaDetailPopupController : PopupControllerBase<GachaDetailPopupViewModel, GachaDetailPopupLinker>
{
    private GachaDetailPopupViewModel _ViewModel = null!;
    private GachaInfoData _gacha = null!;

    protected override void _Action(GachaDetailPopupViewModel viewModel, GachaDetailPopupLinker? args)
    {
        (_ViewModel, _gacha) = (viewModel, args!.GachaData);
        viewModel.Toggle01 = Tab(GachaDetailToggleState.GachaIntroduction);
        viewModel.Toggle02 = Tab(GachaDetailToggleState.CardIntroduction);
        viewModel.Toggle03 = Tab(GachaDetailToggleState.GachaPercentage);
        viewModel.NoticePercentage_State = ViewStateUtil.IsVisible(_gacha.GachaPickUpType == (int)GachaPickUpType.None);
        viewModel.CardIntroductionListScroll.List = [.. _gacha.GachaPickUpCards.Select(card => CardThums.Create(card.CardDetail!, card.CardNum, canReceive: true, () => Introduce(card.CardDetail!.MstCardId)))];
        Show(args.FirstSelectToggle);
        _ShowPopup(viewModel, args);
        if (args.FirstShowCardId != 0)
            Introduce(args.FirstShowCardId);

        void Introduce(int cardId) => viewModel.CardIntroductionPopup.ActionArgs = new()
        {
            MstCardId = cardId,
            EventId = MasterUtil.GetTable<MstSpecialEffectCards>().FirstOrDefault(row => row.mstCardId == cardId && row.mstGachaId == _gacha.Id)?.eventId ?? 0,
            AdvProfile = args.AdvProfile,
            NextSceneData = args.CreateNextSceneData?.Invoke(cardId),
        };

        RvbToggleViewModel Tab(GachaDetailToggleState tab) => new() { IsOn = tab == args.FirstSelectToggle, OnValueChange = isOn =>
        {
            if (isOn)
                Show(tab);
        } };
    }

    /// <summary>A page that isn't looked at is closed.</summary>
    private void Show(GachaDetailToggleState tab)
    {
        _ViewModel.IntroductionWebView = new() { Url = tab is GachaDetailToggleState.GachaIntroduction ? _gacha.GachaIntroductionUrl : null, IsApiUrl = true };
        _ViewModel.PercentageWebView = new() { Url = tab is GachaDetailToggleState.GachaPercentage ? _gacha.GachaPercentageUrl : null, IsApiUrl = true };
        _ViewModel.IntroductionWebView_State = ViewStateUtil.IsVisible(tab is GachaDetailToggleState.GachaIntroduction);
        _ViewModel.CardIntroduction_State = ViewStateUtil.IsVisible(tab is GachaDetailToggleState.CardIntroduction);
        _ViewModel.PercentageWebView_State = ViewStateUtil.IsVisible(tab is GachaDetailToggleState.GachaPercentage);
    }
}

/// <summary>Cards in the lists of a gacha.</summary>
internal static class CardThums
{
    public static CardThumWithNumViewModel Create(CardDetail card, int owned, bool canReceive, TapAction onTap)
    {
        var panel = new CardThumWithNumViewModel
        {
            CardNum = $"{owned}",
            CardNumContent_ViewState = ViewStateUtil.IsVisible(owned > 0),
            CardNotHasContent_ViewState = ViewStateUtil.IsVisible(owned == 0),
            Grayout_ViewState = ViewStateUtil.IsVisible(!canReceive),
        };
        panel.ThumSquareM.SetCard(card, new() { ShowSpEffect = true, IllustSetting = false });
        panel.ThumSquareM.ThumRoot = onTap;
        return panel;
    }
}

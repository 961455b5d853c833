using Define;

namespace Clubroom.Client.Screens.Home;

public sealed class CampaignIconListLinkerModel
{
    public CampaignIcon[]? CampaignIconData;

    /// <summary>The cards of the formation that a campaign's target has to be among.</summary>
    public int[]? CardIds;

    /// <summary>Says only how long each lasts, where several icons share little room.</summary>
    public bool IsBrief;

    /// <summary>Hides or shows what the host's screen is tapped on.</summary>
    public Action<bool>? ShowScreenTap;
}

public sealed class CampaignIconListViewModel : ViewModelBase
{
    public ListViewModel<CampaignIconViewModel> CampaignIconList = new();

    [Bind(Hierarchy = R.Hierarchies.CampaignPopup)]
    public MypageCampaignPopupController MypageCampaignPopup = new();
}

/// <summary>The campaigns that apply to a stage or a formation; each icon explains its own.</summary>
public sealed class CampaignIconListController : Controller<CampaignIconListViewModel, CampaignIconListLinkerModel>
{
    protected override void _Action(CampaignIconListViewModel viewModel, CampaignIconListLinkerModel? args)
    {
        if (args?.CampaignIconData is { } icons)
            viewModel.CampaignIconList.List = Array.ConvertAll(icons, icon => Icon(viewModel.MypageCampaignPopup, icon, args));
    }

    private CampaignIconViewModel Icon(MypageCampaignPopupController popup, CampaignIcon icon, CampaignIconListLinkerModel linker)
    {
        var isBirthday = icon.Type == (int)Campaign.CampaignType.BirthdaySpecial;
        var isGrayOut = isBirthday && linker.CardIds?.Contains(icon.TargetId) == false;
        var isCounted = isBirthday && !linker.IsBrief;
        var left = RemainingTime.Of(icon.RemainTime, Mypage.MAX_DAYS);
        return new()
        {
            CampaignIcon = Rpath.CampaignIcon(icon.IconId, isGrayOut),
            RemainTimeLabel = linker.IsBrief ? left.SpanText : left.LabelText,
            Tips_State = ViewStateUtil.IsVisible(isCounted),
            TipsLabel = isCounted ? $"{NameOf(icon.TargetId)}のケーキ\n{icon.CurrentNum}/{icon.MaxNum}" : "",
            CampaignIcon_Button = () => popup.ActionArgs = new()
            {
                IsDirectShow = true,
                IconId = icon.IconId,
                OnShow = () => LetTap(linker, false),
                OnComplete = _ => LetTap(linker, true),
            },
        };
    }

    private static string? NameOf(int cardId) => MasterUtil.Get<MstCharacters>(MasterUtil.Get<MstCards>(cardId).mstCharacterId).givenName;

    private void LetTap(CampaignIconListLinkerModel linker, bool isShown) => linker.ShowScreenTap?.Invoke(isShown);
}

public sealed class CampaignIconViewModel : ViewModelBase
{
    public Asset? CampaignIcon;
    public string RemainTimeLabel = "";
    public TapAction? CampaignIcon_Button;
    public ViewState Tips_State;
    public string TipsLabel = "";
}

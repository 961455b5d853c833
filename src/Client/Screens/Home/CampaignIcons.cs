using Define;

namespace Clubroom.Client.Screens.Home;

public sealed class CampaignIconListLinkerModel
{
    public CampaignIcon[]? CampaignIconData;

    /// <summary>The cards of the formation that a campaign's target has to be among.</summary>
    public int[]? CardIds;

    /// <summary>The player's cards that may play, as far as they are known: one of them may be the target that the formation lacks.</summary>
    public int[] FreeCardIds = [];

    /// <summary>Leaves out what things are called, where several icons share little room.</summary>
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
        var couldPlay = isGrayOut && linker.FreeCardIds.Contains(icon.TargetId);
        var left = RemainingTime.Of(icon.RemainTime, Mypage.MAX_DAYS);
        var (cake, count) = isBirthday ? ($"{NameOf(icon.TargetId)}のケーキ", $"{icon.CurrentNum}/{icon.MaxNum}") : ("", "");
        return new()
        {
            CampaignIcon = couldPlay ? Rpath.CardThumbnail(icon.TargetId, overLimitNum: 0) : Rpath.CampaignIcon(icon.IconId, isGrayOut),
            RemainTimeLabel = linker.IsBrief ? left.SpanText : left.LabelText,
            Tips_State = ViewStateUtil.IsVisible(isBirthday && !linker.IsBrief),
            TipsLabel = $"{cake}\n{count}",
            NameLabel = couldPlay ? "このカードを" : cake,
            NumLabel = count,
            RemainTimeLabel_State = ViewStateUtil.IsVisible(!couldPlay),
            InvitationLabel_State = ViewStateUtil.IsVisible(couldPlay),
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

    // How many of something were collected: in a word, or with its name.
    public ViewState Tips_State;
    [Optional] public string TipsLabel = "";
    [Optional] public string NameLabel = "", NumLabel = "";

    /// <summary>In place of the time left, a word to whoever has the card for it but not in the formation; the icon shows the card.</summary>
    [Optional] public ViewState InvitationLabel_State;
    public ViewState RemainTimeLabel_State;
}

/*
 * Fills and opens the popup that sets a player's rank, stamina and SP before a rank-up beside
 * those after it. The caller hands over a UserRankUp in the linker model; the controller turns its
 * numbers into label texts, decides from its flags which parts are visible, and only then shows
 * the popup. No number is worked out here, only the current stamina and SP are cut off at a
 * highest value.
 */
namespace Clubroom.Client.Play.Results;

public sealed class RankUpPopupLinkerModel : PopupLinkerModelBase
{
    public UserRankUp UserRankUp = new();
}

public sealed class RankUpPopupViewModel : PopupViewModelBase
{
    public string Head = "";
    public ViewState Sp_State;
    public string BeforeRankLabel = "", AfterRankLabel = "";
    public string BeforeStaminaLabel = "", BeforeMaxStaminaLabel = "", AfterStaminaLabel = "", AfterMaxStaminaLabel = "";
    public string BeforeSPLabel = "", BeforeMaxSPLabel = "", AfterSPLabel = "", AfterMaxSPLabel = "";

    /// <summary>There is more than the maximum, and nothing comes by itself.</summary>
    public ViewState CautionStamina_State, CautionSp_State;

    public enum PopupState { Close = 0 }
}

/// <summary>Congratulates the player on a new rank, which brings strength.</summary>
public sealed class RankUpPopupController : PopupControllerBase<RankUpPopupViewModel, RankUpPopupLinkerModel>
{
    /// <summary>
    /// Only the current stamina and SP are held to these; the maxima are printed as they come.
    /// </summary>
    private const int HighestStamina = 999, HighestSp = 99;

    protected override void _Action(RankUpPopupViewModel viewModel, RankUpPopupLinkerModel? args)
    {
        // The linker is required: without one this throws before anything is shown.
        var rank = args!.UserRankUp;
        viewModel.Head = LocalizeUtil.GetUILocalizeText($"[@#練習リザルト_カードリザルト：ユーザーRankアップ時_{(rank.IsSpRelease ? "本文" : "SP機能未解放時本文")}]");
        (viewModel.BeforeRankLabel, viewModel.AfterRankLabel) = ($"{rank.BeforeRank}", $"{rank.AfterRank}");
        (viewModel.BeforeStaminaLabel, viewModel.AfterStaminaLabel) = (Capped(rank.BeforeStamina, HighestStamina), Capped(rank.AfterStamina, HighestStamina));
        (viewModel.BeforeMaxStaminaLabel, viewModel.AfterMaxStaminaLabel) = ($"{rank.BeforeMaxStamina}", $"{rank.AfterMaxStamina}");
        (viewModel.BeforeSPLabel, viewModel.AfterSPLabel) = (Capped(rank.BeforeSp, HighestSp), Capped(rank.AfterSp, HighestSp));
        (viewModel.BeforeMaxSPLabel, viewModel.AfterMaxSPLabel) = ($"{rank.BeforeMaxSp}", $"{rank.AfterMaxSp}");
        viewModel.Sp_State = ViewStateUtil.IsVisible(rank.IsSpRelease);
        viewModel.CautionStamina_State = ViewStateUtil.IsVisible(rank.IsStaminaOverflow);
        viewModel.CautionSp_State = ViewStateUtil.IsVisible(rank.IsSpOverflow);
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// The highest value itself is still written out: with a limit of 999, 999 gives "999" and 1000
    /// gives "999+".
    /// </summary>
    private static string Capped(int value, int highest) => value > highest ? $"{highest}+" : $"{value}";
}

using Clubroom.Client.Screens.Shop;

namespace Clubroom.Client.Screens.Home;

public sealed class PaymentRecoveryPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The beginning of the keys of the popup's texts.</summary>
    public string Texts = "";

    /// <summary>Leads to what the message is about; it may have the popup closed.</summary>
    public Action<Action>? OnOk;
}

public sealed class PaymentRecoveryPopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public string BodyLabel = "";
    public string CancelButtonLabel = "";
    public ViewState CloseButton_ViewState;
    public TapAction? OkButton;
    public ViewState OkButton_ViewState;
    public string OkButtonLabel = "";
}

/// <summary>Tells what became of something that the player had left before its end: a purchase, a draw.</summary>
public sealed class PaymentRecoveryPopupController : PopupControllerBase<PaymentRecoveryPopupViewModel, PaymentRecoveryPopupLinkerModel>
{
    /// <summary>The beginning of all texts about payments.</summary>
    public const string Payments = $"{Common}課金リカバリ：エラーPU_";

    /// <summary>The beginning of the texts about a draw.</summary>
    public const string Draw = $"{Common}ガチャリカバリ_";

    private const string EventChallenges = "新イベント_リカバリＰＵ_";
    private const string Common = "#エラーポップアップ（リカバリ）_";

    /// <summary>The beginning of the keys that belong to a message; none if the player need not know.</summary>
    public static string? TextsOf(PaymentDefine.Messages message) => message switch
    {
        PaymentDefine.Messages.PaidNoteCompensation or PaymentDefine.Messages.CompleteVerify => $"{Payments}リカバリ成功",
        PaymentDefine.Messages.Next1ReceiptError or PaymentDefine.Messages.ApiEntryError or PaymentDefine.Messages.ApiVerifyError => $"{Payments}リカバリ失敗",
        PaymentDefine.Messages.StaminaRecovery => $"{Common}スタミナ/SP回復リカバリ_スタミナ回復完了",
        PaymentDefine.Messages.SpRecovery => $"{Common}スタミナ/SP回復リカバリ_SP回復完了",
        PaymentDefine.Messages.EventChallengeCountRecovery => EventChallenges,
        PaymentDefine.Messages.CardEnhanceSkillRecovery => $"{Common}レコード解放リカバリ_",
        PaymentDefine.Messages.StoryReleaseRecovery => $"{Common}ストーリー解放リカバリ_",
        _ => null,
    };

    protected override void _Action(PaymentRecoveryPopupViewModel viewModel, PaymentRecoveryPopupLinkerModel? args)
    {
        string Text(string end) => LocalizeUtil.GetUILocalizeText($"[@{args!.Texts}{end}]");
        var (isEvent, isDraw) = (args!.Texts == EventChallenges, args.Texts == Draw);
        viewModel.TitleLabel = Text(isEvent ? "ＰＵ見出し" : "PUタイトル");
        viewModel.BodyLabel = Text(isEvent ? "説明文" : "本文");
        viewModel.CancelButtonLabel = isDraw ? "" : Text("とじるボタン");
        viewModel.CloseButton_ViewState = ViewStateUtil.IsVisible(!isDraw);
        viewModel.OkButton_ViewState = ViewStateUtil.IsVisible(isEvent || isDraw);
        viewModel.OkButtonLabel = isEvent ? Text("イベントへボタン") : isDraw ? Text("ガチャ履歴へボタン") : "";
        viewModel.OkButton = () => args.OnOk?.Invoke(() => _ClosePopup(viewModel));
        _ShowPopup(viewModel, args);
    }
}

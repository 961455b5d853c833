using Clubroom.Client.Screens.Shop;

namespace Clubroom.Client.Screens.Home;

public sealed class PaymentRecoveryPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The beginning of the keys of the popup's texts.</summary>
    public string Texts = "";

    /// <summary>Leads to the event whose challenges were recovered.</summary>
    public Action? OpenEvent;
}

public sealed class PaymentRecoveryPopupViewModel : PopupViewModelBase
{
    public string TitleLabel = "";
    public string BodyLabel = "";
    public string CancelButtonLabel = "";
    public TapAction? OkButton;
    public ViewState OkButton_ViewState;
    public string OkButtonLabel = "";
}

/// <summary>Tells of a purchase that was completed, or had to be given up, after the player had left it.</summary>
public sealed class PaymentRecoveryPopupController : PopupControllerBase<PaymentRecoveryPopupViewModel, PaymentRecoveryPopupLinkerModel>
{
    /// <summary>The beginning of all texts about payments.</summary>
    public const string Payments = $"{Common}課金リカバリ：エラーPU_";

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
        var isEvent = args!.Texts == EventChallenges;
        viewModel.TitleLabel = Text(isEvent ? "ＰＵ見出し" : "PUタイトル");
        viewModel.BodyLabel = Text(isEvent ? "説明文" : "本文");
        viewModel.CancelButtonLabel = Text("とじるボタン");
        viewModel.OkButton_ViewState = ViewStateUtil.IsVisible(isEvent);
        viewModel.OkButtonLabel = isEvent ? Text("イベントへボタン") : "";
        viewModel.OkButton = () => args.OpenEvent?.Invoke();
        _ShowPopup(viewModel, args);
    }
}

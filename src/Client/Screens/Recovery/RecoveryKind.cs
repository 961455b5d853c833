using Clubroom.Client.Platform;
using static Define.MobileNotification;
using static Define.Recovery;

namespace Clubroom.Client.Screens.Recovery;

/// <summary>What is restored, stamina or SP: where it stands and how it is shown.</summary>
public readonly record struct RecoveryKind(bool IsStamina)
{
    /// <summary>The kind's part in the names of elements.</summary>
    public string Name => IsStamina ? "Stamina" : "Sp";

    public int Current => IsStamina ? HeaderInfo.GetCurrentStaminaInfo() : HeaderInfo.GetCurrentSpInfo();

    public int Max => IsStamina ? HeaderInfo.MaxStamina : HeaderInfo.MaxSp;

    public string OverText => IsStamina ? STAMINA_DISPLAY_LIMIT_TEXT : SP_DISPLAY_LIMIT_TEXT;

    /// <summary>The states of an element for stamina and of its twin for SP.</summary>
    public (ViewState Stamina, ViewState Sp) States => (ViewStateUtil.IsVisible(IsStamina), ViewStateUtil.IsVisible(!IsStamina));

    /// <summary>Whether a value is more than screens show.</summary>
    public bool IsOver(int value) => value > (IsStamina ? STAMINA_DISPLAY_LIMIT : SP_DISPLAY_LIMIT);

    public string Text(int value) => IsOver(value) ? OverText : $"{value}";

    /// <summary>Orders the note that it is full again for its new time.</summary>
    public void ScheduleNotification() => MobileNotificationManager.SendRecoveryNotification(IsStamina ? NotificationId.Stamina : NotificationId.Sp, 0);
}

/// <summary>Shows how a recovery will change stamina or SP.</summary>
public abstract class RecoveryValuesViewModel : PopupViewModelBase
{
    public ViewState StaminaTitleLabel_State, SpTitleLabel_State;

    public ViewState StaminaRecoveryContent_State;
    public string CurrentStaminaNum = "", CurrentOverStaminaNum = "", CurrentMaxStaminaNum = "";
    public ViewState CurrentStaminaNum_State, CurrentOverStaminaNum_State;
    public string RecoveryAfterStaminaNum = "", RecoveryAfterMaxStaminaNum = "";

    public ViewState SpRecoveryContent_State;
    public string CurrentSpNum = "", CurrentOverSpNum = "", CurrentMaxSpNum = "";
    public ViewState CurrentSpNum_State, CurrentOverSpNum_State;
    public string RecoveryAfterSpNum = "", RecoveryAfterMaxSpNum = "";

    internal void ShowBefore(RecoveryKind kind, int current)
    {
        (StaminaTitleLabel_State, SpTitleLabel_State) = (StaminaRecoveryContent_State, SpRecoveryContent_State) = kind.States;
        this[$"Current{kind.Name}Num"] = this[$"CurrentOver{kind.Name}Num"] = kind.Text(current);
        this[$"Current{kind.Name}Num_State"] = ViewStateUtil.IsVisible(!kind.IsOver(current));
        this[$"CurrentOver{kind.Name}Num_State"] = ViewStateUtil.IsVisible(kind.IsOver(current));
        this[$"CurrentMax{kind.Name}Num"] = this[$"RecoveryAfterMax{kind.Name}Num"] = $"{kind.Max}";
    }

    internal void ShowAfter(RecoveryKind kind, int after) => this[$"RecoveryAfter{kind.Name}Num"] = kind.Text(after);
}

/*
 * Runs a popup that looks up a player by a typed id and hands the server's answer to the opener.
 * _Action fills the view model and wires its buttons; a tap on search goes through Search to one
 * of two requests. An answer ends in Find, which calls the opener back and closes the popup; a bad
 * id or failed request ends in ShowError, which leaves it open for another try.
 */
using Clubroom.Engine.Ui;

namespace RvAppBase;

public sealed class SerchUserPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The player's own id, to show and to copy.</summary>
    public int UserId;

    public SerchUserPopupController.SerchType SerchType;

    /// <summary>Given the server's answer about the player who was found.</summary>
    public Action<object>? OnCompleteAction;
}

public sealed class SerchUserPopupViewModel : PopupViewModelBase
{
    public string MyUserId = "";
    public TapAction? CopyButton;
    public InputFieldModel InputField = new();
    public TapAction? SerchButton;
    public ViewState SerchButton_State;
    public DefaultPopupContoroller ErrorPopup = new();
    public DefaultPopupContoroller IdCopyPopup = new();
}

/// <summary>Finds another player by their id, and shows the own one to tell others.</summary>
public sealed class SerchUserPopupController : PopupControllerBase<SerchUserPopupViewModel, SerchUserPopupLinkerModel>
{
    private SerchUserPopupViewModel _ViewModel = null!;

    /// <summary>What the opener wants to know of the player.</summary>
    public enum SerchType
    {
        MyBoard = 1,
        Friend = 2,
    }

    protected override void _Action(SerchUserPopupViewModel viewModel, SerchUserPopupLinkerModel? args)
    {
        _ViewModel = viewModel;
        // The opener has to pass args: null throws here, before the popup is shown.
        viewModel.MyUserId = $"{args!.UserId}";
        viewModel.CopyButton = () =>
        {
            Util.String.CopyClipboard($"{args.UserId}");
            Tell(viewModel.IdCopyPopup, "コピー");
        };
        // RvbInputField stores the validated text before it calls OnValueChange, so "12a" becomes
        // "12", and "-" becomes "" and cannot enable the button.
        viewModel.InputField = new()
        {
            ContentType = TextContent.IntegerNumber,
            OnValidateInput = text => string.Concat(text.Where(char.IsAsciiDigit)),
            OnValueChange = text => viewModel.SerchButton_State = ViewStateUtil.IsEnable(text != ""),
        };
        viewModel.SerchButton_State = ViewState.Disable;
        viewModel.SerchButton = () => Search(args);
        _ShowPopup(viewModel, args);
    }

    private void Search(SerchUserPopupLinkerModel args)
    {
        // Digits alone can still fail: "0" is below 1, and "2147483648" overflows int.
        if (!int.TryParse(_ViewModel.InputField.Text, out var id) || id < 1)
        {
            ShowError();
            return;
        }
        // Until the answer is there, nobody searches again.
        _ViewModel.SerchButton_State = ViewState.Disable;
        // An unset SerchType is 0, no named value, and takes the board request.
        if (args.SerchType == SerchType.Friend)
            _Api(new FriendSearchuserIdGet().Path(id), (answer, _) => Find(args, answer), _ => ShowError());
        else
            _Api(new MyboardUseruserIdBoardGet().Path(id), (answer, _) => Find(args, answer), _ => ShowError());
    }

    private void Find(SerchUserPopupLinkerModel args, object player)
    {
        // An answer that comes after the popup has closed is dropped, so the opener hears nothing.
        if (!_ViewModel.IsShow)
            return;
        args.OnCompleteAction?.Invoke(player);
        _ClosePopup(_ViewModel);
    }

    private void ShowError()
    {
        _ViewModel.SerchButton_State = ViewState.Normal;
        if (_ViewModel.IsShow)
            Tell(_ViewModel.ErrorPopup, "エラー");
    }

    /// <summary>
    /// The word in what is part of both text keys, so it must match them exactly.
    /// </summary>
    private void Tell(DefaultPopupContoroller popup, string what) => popup.ActionArgs = new()
    {
        TitleLabel = LocalizeUtil.GetUILocalizeText($"[@#ユーザー検索PU_{what}PU_タイトル]"),
        BodyLabel = LocalizeUtil.GetUILocalizeText($"[@#ユーザー検索PU_{what}PU_本文]"),
    };
}

/*
 * Asks two questions about boards: how a new one is to be started, and whether a change to an
 * existing one is really meant. The first needs no data and leaves all to its base class. The
 * second derives its texts from ConfirmType and shows one board, or two when one replaces the
 * other.
 */
using Clubroom.Client.Media;

namespace Clubroom.Client.Screens.Board;

public sealed class MyBoardSelectEditPopupLinkerModel : PopupLinkerModelBase;

public sealed class MyBoardSelectEditPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// The number of the chosen state is the answer that the opener gets.
    /// </summary>
    public enum PopupState { Close = 0, Free = 1, Template = 2 }
}

/// <summary>Asks how a new board is to be made.</summary>
public sealed class MyBoardSelectEditPopupController : PlainPopupController<MyBoardSelectEditPopupViewModel, MyBoardSelectEditPopupLinkerModel>;

public sealed class MyBoardConfirmPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Has to be set: the default of 0 is no member of the enum and makes _Action throw.
    /// </summary>
    public MyBoardConfirmPopupController.MyBoardConfirmType ConfirmType;

    /// <summary>The board that is concerned, or the one that another takes the place of.</summary>
    public Func<Texture?> BoardTexture = () => null;

    /// <summary>The board that takes its place.</summary>
    public Func<Texture?> ChangeBoardTexture = () => null;
}

public sealed class MyBoardConfirmPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// Built from functions instead of textures, so a picture that is still being drawn can be
    /// supplied later.
    /// </summary>
    public PictureModel? BoardImage, ChangeBoardImage;
    public ViewState Arrow_State, ChangeBoardImage_State;
    public string TitleLabel = "", Description = "", OkLabel = "";

    public enum PopupState { Cancel = 0, Ok = 1 }
}

/// <summary>Asks before a board is shown to others, hidden or deleted.</summary>
public sealed class MyBoardConfirmPopupController : PopupControllerBase<MyBoardConfirmPopupViewModel, MyBoardConfirmPopupLinkerModel>
{
    public enum MyBoardConfirmType
    {
        ChangePublic = 1,
        ChangePrivate = 2,
        ChangePublicBoard = 3,
        Delete = 4,
    }

    protected override void _Action(MyBoardConfirmPopupViewModel viewModel, MyBoardConfirmPopupLinkerModel? args)
    {
        // Yields the parts of the text keys: question names the popup, answer its ok button. They
        // differ for ChangePublic, whose button says 保存. An unknown type throws before the view
        // model is touched.
        var (question, answer) = args!.ConfirmType switch
        {
            MyBoardConfirmType.ChangePublic => ("マイボード公開", "保存"),
            MyBoardConfirmType.ChangePrivate => ("マイボード非公開", "非公開"),
            MyBoardConfirmType.ChangePublicBoard => ("マイボード変更", "変更"),
            MyBoardConfirmType.Delete => ("削除", "削除"),
            _ => throw new InvalidOperationException($"未定義のタイプです ---> {args.ConfirmType}"),
        };
        viewModel.TitleLabel = Text("PU見出し");
        viewModel.Description = Text("説明文");
        viewModel.OkLabel = Text($"{answer}ボタン");
        (viewModel.BoardImage, viewModel.ChangeBoardImage) = (new(args.BoardTexture), new(args.ChangeBoardTexture));
        // Only a replacement has a second board, so the arrow and that picture appear together.
        viewModel.Arrow_State = viewModel.ChangeBoardImage_State = ViewStateUtil.IsVisible(args.ConfirmType is MyBoardConfirmType.ChangePublicBoard);
        _ShowPopup(viewModel, args);

        // For Delete, the part 説明文 gives [@#マイボードTOP_削除PU_説明文]. The keys must exist in this exact
        // form among the localized texts.
        string Text(string part) => LocalizeUtil.GetUILocalizeText($"[@#マイボードTOP_{question}PU_{part}]");
    }
}

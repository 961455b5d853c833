using Clubroom.Client.Media;
using static Define.MyBoard;

namespace Clubroom.Client.Screens.Board;

/// <summary>One of the player's boards in the list.</summary>
public sealed class BoardSelectPanelViewModel : ViewModelBase
{
    public PictureModel? BoardImage;
    public ViewState Loading_State;
    public ViewState PrivateLabelDisable_State;
    [Optional] public ViewState PublicLabel_State, PrivateLabel_State;
    public TapAction? EditButton, PreviewButton, DeleteButton, PublicSettingButton;
    public ViewState PreviewButton_State, DeleteButton_State, PublicSettingButton_State;

    /// <summary>What the first button says for an empty board, and for one that has been made.</summary>
    public ViewState LabelCreate;
    [Optional] public ViewState LabelEdit;

    [Optional] public string PublicSettingLabel = "";

    private readonly Func<Texture?> _picture = () => null;

    public BoardSelectPanelViewModel() { }

    public BoardSelectPanelViewModel(BoardStatus status, Func<Texture?> picture)
    {
        var isEmpty = status is BoardStatus.None;
        (BoardImage, _picture) = (new(picture), picture);
        ShowPicture();
        PublicLabel_State = ViewStateUtil.IsVisible(status is BoardStatus.Public);
        PrivateLabel_State = ViewStateUtil.IsVisible(status is BoardStatus.Private);
        PrivateLabelDisable_State = LabelCreate = ViewStateUtil.IsVisible(isEmpty);
        LabelEdit = ViewStateUtil.IsVisible(!isEmpty);
        PreviewButton_State = DeleteButton_State = PublicSettingButton_State = ViewStateUtil.IsEnable(!isEmpty);
        PublicSettingLabel = LocalizeUtil.GetUILocalizeText(status is BoardStatus.Public ? "[@#マイボードTOP_マイボード非公開PU_非公開ボタン]" : "[@#マイボードTOP_マイボード公開PU_保存ボタン]");
    }

    /// <summary>The picture has come. The list stays as it is, for a finger may be on one of its buttons.</summary>
    public void ShowPicture() => Loading_State = ViewStateUtil.IsVisible(_picture() is null);
}

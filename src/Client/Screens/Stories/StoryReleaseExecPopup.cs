/*
 * Shows what releasing a story costs and what would be left, then offers either the release or the
 * notes shop. It only collects the answer: the caller's OnComplete does the releasing.
 */
using static Define.Story;

namespace Clubroom.Client.Screens.Stories;

public sealed class StoryReleaseExecPopupLinkerModel : PopupLinkerModelBase
{
    public StoryType StoryType;
    public int StoryId;

    /// <summary>Opens the notes shop, and tells when it is closed.</summary>
    public Action<Action>? ShowNotesShop;
}

public sealed class StoryReleaseExecPopupViewModel : PopupViewModelBase
{
    public string ExecBodyLabel = "";
    public ReleaseStoryPanelViewModel ReleaseStoryPanel = new();
    public string BeforeHaveNotesNum = "", AfterHaveNotesNum = "";
    public ViewState ExecButton_State;
    public TapAction? NotesBuyButton;
    public ViewState NotesBuyButton_State;

    /// <summary>
    /// The values are the answers that OnComplete receives, so the caller compares against them.
    /// </summary>
    public enum PopupState { Cancel = 0, Exec = 1 }
}

/// <summary>Asks whether notes are to be spent on a locked story.</summary>
public sealed class StoryReleaseExecPopupController : PopupControllerBase<StoryReleaseExecPopupViewModel, StoryReleaseExecPopupLinkerModel>
{
    private static readonly Colour Short = Colour.Parse("#D93A32");

    protected override void _Action(StoryReleaseExecPopupViewModel viewModel, StoryReleaseExecPopupLinkerModel? args)
    {
        viewModel.ReleaseStoryPanel = new(new() { StoryType = (int)args!.StoryType, MstStoryId = args.StoryId });
        // ShowNotes is passed as the shop's closing callback, so notes just bought count at once
        // and the buttons can change while the popup stays open.
        viewModel.NotesBuyButton = () => args.ShowNotesShop?.Invoke(ShowNotes);
        ShowNotes();
        _ShowPopup(viewModel, args);

        void ShowNotes()
        {
            // The price hangs on the kind of story, not on the single story.
            var cost = MasterUtil.GetFirst<MstReleaseNotesStoryTypes>(mst => mst.storyType == (int)args.StoryType).noteUse;
            viewModel.ExecBodyLabel = LocalizeUtil.GetUIFormatText("[@#ストーリー一覧_ストーリー解放確認PU_本文]", [$"{cost}"]);
            var balance = VirtualMoneyInfo.GetTotalNotesNum();
            viewModel.BeforeHaveNotesNum = Util.Item.GetItemNumText(balance);
            // Never shown below 0. With 3 notes and a cost of 5 it reads 0 in the Short colour and
            // the shop is offered; with 8 it reads 3 and the release is offered.
            var left = Util.Item.GetItemNumText(Math.Max(0, balance - cost));
            viewModel.AfterHaveNotesNum = balance < cost ? Util.String.GetColorText(left, Short) : left;
            viewModel.ExecButton_State = ViewStateUtil.IsVisible(balance >= cost);
            viewModel.NotesBuyButton_State = ViewStateUtil.IsVisible(balance < cost);
        }
    }
}

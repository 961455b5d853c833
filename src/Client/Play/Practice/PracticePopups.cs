/*
 * Fills the popups through which a player leaves a practice, or takes up again one that was left
 * open. A caller hands each controller a linker model; _Action turns it into labels, cards and
 * visibility flags on the view model and calls _ShowPopup last, when all of it is set. Every popup
 * gets its name and place from PracticeTitle.Of, so events and chapters are told apart in one
 * spot. The menu popup only passes taps on to its linker's callbacks, while the others declare a
 * PopupState enum for the player's answer.
 */
using Clubroom.Client.Screens.Profile;
using static Define.Event;

namespace Clubroom.Client.Play.Practice;

/// <summary>What a practice is called.</summary>
/// <param name="Title">The event's name, or that of the chapter.</param>
internal sealed record PracticeTitle(bool IsEvent, string Title, string Place)
{
    /// <summary>
    /// Looks the names up in the master tables. The event is optional, but stageId must lead to a
    /// practice for the event type found, because its place and chapter are read from it without a
    /// check.
    /// </summary>
    public static PracticeTitle Of(int stageId, int eventId)
    {
        // An eventId without a row gives null here, which settles three things below: the event
        // type becomes 0, IsEvent is false, and the title is taken from the chapter.
        var mstEvent = MasterUtil.Find<MstEvents>(eventId);
        var eventType = (EventTypes)(mstEvent?.eventType ?? 0);
        var practice = MstPracticeCompatible.GetMstParactice(stageId, eventType);
        var place = MstPlaceCompatible.GetMstPlace(practice.mstPlaceId, eventType).name;
        // The chapter is looked up only when there is no event. A name that is null becomes an
        // empty string, so Title and Place are never null here.
        return new(mstEvent is not null, (mstEvent is null ? MstChapterCompatible.GetMstChapter(practice.mstChapterId, eventType).name : mstEvent.name) ?? "", place ?? "");
    }
}

public sealed class PracticeMenuPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// Run when the matching button is tapped. Either may stay null, and then the tap does nothing.
    /// </summary>
    public Action? ShowRetirePopup, ShowPausePopup;
    public PracticeData ApiData = new();

    /// <summary>The last wave whose finds have come down.</summary>
    public int Wave;
}

public sealed class PracticeMenuPopupViewModel : PopupViewModelBase
{
    public string StageNameLabel = "", ChallengeCountLabel = "";
    /// <summary>
    /// ShowCards reaches these fields and their _State partners by names that it builds at run
    /// time, such as "Thumbnail03" and "Thumbnail03_State". Renaming one compiles but breaks that
    /// lookup.
    /// </summary>
    public ThumbnailViewModelBase Thumbnail01 = new(), Thumbnail02 = new(), Thumbnail03 = new(), Thumbnail04 = new(), Thumbnail05 = new();
    public ViewState Thumbnail01_State, Thumbnail02_State, Thumbnail03_State, Thumbnail04_State, Thumbnail05_State;
    public RvbScrollViewModel<ThumbnailViewModelBase> DropItemScroll = new();
    public ViewState DropItemEmpty_State;
    public TapAction? RetireButton, PauseButton;

    /// <summary>What giving up costs.</summary>
    public ViewState Caution_State, CautionEvent_State;

    public ItemDetailPopupController ItemDetailPopup = new();
}

/// <summary>Shows a resting practice: where it is, who takes part and what has dropped so far; and leads out of it.</summary>
public sealed class PracticeMenuPopupController : PopupControllerBase<PracticeMenuPopupViewModel, PracticeMenuPopupLinkerModel>
{
    /// <summary>
    /// Needs a linker model although the parameter allows null. The lists are built once from the
    /// data as it is now, so drops that come later appear only after another call.
    /// </summary>
    protected override void _Action(PracticeMenuPopupViewModel viewModel, PracticeMenuPopupLinkerModel? args)
    {
        var data = args!.ApiData;
        var title = PracticeTitle.Of(data.StageId, data.EventId);
        viewModel.StageNameLabel = $"{title.Title}/{title.Place}";
        viewModel.ChallengeCountLabel = $"{data.ChallengeCount}";
        (viewModel.Caution_State, viewModel.CautionEvent_State) = (ViewStateUtil.IsVisible(!title.IsEvent), ViewStateUtil.IsVisible(title.IsEvent));
        // Students who belong to the stage are left out, so only the others take up slots. Each of
        // those must have a CardDetail.
        ShowCards(viewModel, [.. data.Characters.Where(student => !student.IsStageCharacter).Select(student => student.CardDetail!)], title.IsEvent);
        // Wave counts from zero and is included: with Wave = 2 the drops of waves 0, 1 and 2 are
        // taken. Equal items are merged, so 3 and 2 of the same type and id become one entry of 5.
        // A long press hands that merged item to the detail popup.
        viewModel.DropItemScroll.List = [.. DropsOf(data, args.Wave).Select(item => new ThumbnailViewModelBase(item, showCount: true)
        {
            ThumRoot_Long = () => viewModel.ItemDetailPopup.ActionArgs = new() { Item = item },
        })];
        // Reads the list filled just above, so it has to stay behind it.
        viewModel.DropItemEmpty_State = ViewStateUtil.IsVisible(viewModel.DropItemScroll.List.Length == 0);
        viewModel.PauseButton = () => args.ShowPausePopup?.Invoke();
        viewModel.RetireButton = () => args.ShowRetirePopup?.Invoke();
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// Goes through the slots and not through the cards, so that slots left over are hidden. With
    /// three cards, Thumbnail01 to Thumbnail03 are filled and shown and the later ones turn
    /// invisible; cards beyond the last slot are not shown.
    /// </summary>
    private static void ShowCards(PracticeMenuPopupViewModel viewModel, CardDetail[] cards, bool isEvent)
    {
        for (var i = 0; i < viewModel.Count("Thumbnail"); i++)
        {
            var name = $"Thumbnail{i + 1:D2}";
            viewModel[$"{name}_State"] = ViewStateUtil.IsVisible(i < cards.Length);
            if (i < cards.Length)
                viewModel[name] = new ThumbnailViewModelBase(cards[i], new() { ShowSpEffect = isEvent });
        }
    }

    /// <summary>Everything up to a wave, the rarest first.</summary>
    private static IEnumerable<Item> DropsOf(PracticeData data, int wave) => data.Waves.Take(wave + 1)
        .SelectMany(played => played.Characters).SelectMany(student => student.DropItems)
        .GroupBy(item => (item.ItemType, item.ItemId))
        .Select(same => new Item { ItemType = same.Key.ItemType, ItemId = same.Key.ItemId, ItemNum = same.Sum(item => item.ItemNum) })
        .OrderByDescending(item => Util.Item.GetMstItem(item).rarity);
}

public sealed class PracticeConfirmPopupLinkerModel : PopupLinkerModelBase
{
    public int StageId, EventId, ChallengeCount;
}

public sealed class PracticeConfirmPopupViewModel : PopupViewModelBase
{
    public string StageNameLabel = "", ChallengeCountLabel = "";

    /// <summary>
    /// The answers to the question. Ok is 0 here, whereas 0 means Cancel in the popups for a
    /// practice left open, so the numbers can't be exchanged between these enums.
    /// </summary>
    public enum PopupState
    {
        Ok = 0,
        Cancel = 1,
    }
}

/// <summary>Names the practice that the player is about to leave, and asks whether they mean it.</summary>
public abstract class PracticeConfirmPopupController : PopupControllerBase<PracticeConfirmPopupViewModel, PracticeConfirmPopupLinkerModel>
{
    /// <summary>
    /// Shared by the pause and the retire popup, which override nothing. The text has the same
    /// "title/place" form as in the menu popup.
    /// </summary>
    protected override void _Action(PracticeConfirmPopupViewModel viewModel, PracticeConfirmPopupLinkerModel? args)
    {
        var title = PracticeTitle.Of(args!.StageId, args.EventId);
        viewModel.StageNameLabel = $"{title.Title}/{title.Place}";
        viewModel.ChallengeCountLabel = $"{args.ChallengeCount}";
        _ShowPopup(viewModel, args);
    }

    /// <summary>
    /// The back button counts as a refusal, so it never confirms leaving the practice.
    /// </summary>
    protected override void _AndroidBack(PracticeConfirmPopupViewModel viewModel) => _ClosePopup(viewModel, PracticeConfirmPopupViewModel.PopupState.Cancel);
}

/// <summary>
/// Adds nothing to its base. Pausing and retiring have the same content and answers, and only the
/// controller's type keeps them apart.
/// </summary>
public sealed class PracticePausePopupController : PracticeConfirmPopupController;

public sealed class PracticeRetirePopupController : PracticeConfirmPopupController;

public sealed class PracticeRestartPopupLinkerModel : PopupLinkerModelBase
{
    public PauseData PauseData = new();
}

/// <summary>Names a practice that was left open.</summary>
public abstract class OpenPracticePopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// Show makes exactly one of the two visible, depending on whether the practice belongs to an
    /// event.
    /// </summary>
    public ViewState EventTitle_State, MainChapterTitle_State;
    public string StageName = "", ChallengeCountLabel = "";

    /// <returns>The title of its chapter or event.</returns>
    internal string Show(PauseData pause)
    {
        // MstId of the pause data serves as the stage id here.
        var title = PracticeTitle.Of(pause.MstId, pause.EventId);
        (EventTitle_State, MainChapterTitle_State) = (ViewStateUtil.IsVisible(title.IsEvent), ViewStateUtil.IsVisible(!title.IsEvent));
        (StageName, ChallengeCountLabel) = (title.Place, $"{pause.ChallengeCount}");
        // Returned and not stored, because the two derived view models keep the title in fields of
        // different names.
        return title.Title;
    }
}

public sealed class PracticeRestartPopupViewModel : OpenPracticePopupViewModel
{
    public string ChapterTitle = "";
    /// <summary>
    /// Filled by name from the position of the card, so the two-digit numbering has to stay.
    /// </summary>
    public ThumbnailViewModelBase Thumbnail01 = new(), Thumbnail02 = new(), Thumbnail03 = new(), Thumbnail04 = new(), Thumbnail05 = new();

    public enum PopupState
    {
        Cancel = 0,
        Retire = 1,
        Restart = 2,
    }
}

/// <summary>Offers to go on with a practice that was left open.</summary>
public sealed class PracticeRestartPopupController : PopupControllerBase<PracticeRestartPopupViewModel, PracticeRestartPopupLinkerModel>
{
    protected override void _Action(PracticeRestartPopupViewModel viewModel, PracticeRestartPopupLinkerModel? args)
    {
        viewModel.ChapterTitle = viewModel.Show(args!.PauseData);
        // Without a saved formation the loop does nothing and the slots keep their empty view
        // models. The first card goes to Thumbnail01; the formation may hold five cards at most,
        // as there is no field for a sixth.
        foreach (var (i, card) in (args.PauseData.CardFormations?.CardDetails ?? []).Index())
            viewModel[$"Thumbnail{i + 1:D2}"] = new ThumbnailViewModelBase(card, new() { ShowSpEffect = true });
        _ShowPopup(viewModel, args);
    }
}

public sealed class PracticeRetireConfirmPopupLinkerModel : PopupLinkerModelBase
{
    public PauseData PauseData = new();
}

public sealed class PracticeRetireConfirmPopupViewModel : OpenPracticePopupViewModel
{
    public string StageTitleLabel = "";

    /// <summary>
    /// There is no Restart here, and Retire is 1 as in PracticeRestartPopupViewModel.
    /// </summary>
    public enum PopupState
    {
        Cancel = 0,
        Retire = 1,
    }
}

/// <summary>Asks once more before a practice that was left open is given up.</summary>
public sealed class PracticeRetireConfirmPopupController : PopupControllerBase<PracticeRetireConfirmPopupViewModel, PracticeRetireConfirmPopupLinkerModel>
{
    protected override void _Action(PracticeRetireConfirmPopupViewModel viewModel, PracticeRetireConfirmPopupLinkerModel? args)
    {
        // Show sets the place, the count and the two title flags as a side effect; only the title
        // has to be stored here.
        viewModel.StageTitleLabel = viewModel.Show(args!.PauseData);
        _ShowPopup(viewModel, args);
    }
}

/*
 * Fills the stage header in a single pass from the chapter data in the linker and the master rows.
 * The event type divides it: type 0, the main story, gets the mini talk button and the release
 * description, while an event gets the next stage line. The buttons only pass the tap on to
 * callbacks in the linker.
 */
namespace Clubroom.Client.Screens.Stages;

public sealed class StageHeaderLinkerModel
{
    public int EventId;
    public StageSelecteventTypemstChapterIdChapterData ChapterData = new();
    public bool IsShowGiftTalk;
    /// <summary>
    /// A callback left null makes its button do nothing. They are read at the tap, so they may also
    /// be set after _Action has run.
    /// </summary>
    public Action? ShowMiniTalkPopupAction, ShowStoryListPopupAction, ShowGiftTalkPopupAction;
}

public sealed class StageHeaderViewModel : ViewModelBase
{
    public string ChapterTitle = "", ProgressLabel = "";
    public RvbMeterViewModel ProgressMeter = new();
    public ViewState ReleaseConditionBackGround;
    public string ReleaseDescription = "";
    public AnimModel? ReleaseAnimation;
    public ViewState NextStage_State;
    public string NextStageLabel = "", LastDayLabel = "";
    public TapAction? MiniTalkButton, StoryListButton;
    public ViewState MiniTalkButton_State;
    public TapAction? EventGiftTalkButton;
    public ViewState EventGiftTalkButton_State;
}

/// <summary>Names the chapter, shows how far the player has come in it and what the next steps will open.</summary>
public sealed class StageHeaderController : Controller<StageHeaderViewModel, StageHeaderLinkerModel>
{
    /// <summary>
    /// Full progress in percent, and also the needed value at which the description leaves the
    /// percentage out.
    /// </summary>
    private const int VALUE_MAX = 100;

    /// <summary>From this length on a text does not fit and rolls past.</summary>
    private const int SCROLL_TEXT_NUM = 29;

    protected override void _Action(StageHeaderViewModel viewModel, StageHeaderLinkerModel? args)
    {
        var (data, eventType) = (args!.ChapterData, Util.StageSelect.EventTypeOf(args.EventId));
        var chapter = MstChapterCompatible.GetMstChapter(data.ChapterId, eventType);
        viewModel.ChapterTitle = $"{chapter.title}　{chapter.name}";
        viewModel.ProgressMeter = new() { Size = [0, VALUE_MAX], InitValue = data.ProgressNum };
        viewModel.ProgressLabel = $"{data.ProgressNum}%";
        viewModel.MiniTalkButton_State = ViewStateUtil.IsVisible(eventType == 0);
        viewModel.MiniTalkButton = () => args.ShowMiniTalkPopupAction?.Invoke();
        viewModel.StoryListButton = () => args.ShowStoryListPopupAction?.Invoke();
        viewModel.EventGiftTalkButton_State = ViewStateUtil.IsVisible(args.IsShowGiftTalk);
        viewModel.EventGiftTalkButton = () => args.ShowGiftTalkPopupAction?.Invoke();

        // News pass by beside the progress: what an event's points bring next stands below it, with the event's last day.
        viewModel.NextStage_State = ViewStateUtil.IsVisible(eventType != 0);
        viewModel.NextStageLabel = data.ReleaseText;
        // Without an event row LastDay receives null, as the lookup is made for the main story
        // too.
        viewModel.LastDayLabel = Util.Date.LastDay(MasterUtil.Find<MstEvents>(args.EventId)?.endAt);
        viewModel.ReleaseConditionBackGround = ViewStateUtil.IsVisible(eventType == 0 && data.ReleaseText != "");
        viewModel.ReleaseDescription = (data.NextNeedRewardValue == VALUE_MAX ? "" : $"{data.NextNeedRewardValue}% ") + data.ReleaseText;
        // The percentage counts towards the length. A need of 60 puts "60% " in front, four
        // characters, so a release text of 25 characters already reaches 29 and scrolls; with a
        // need of 100 nothing is put in front and the same text stands still.
        if (viewModel.ReleaseDescription.Length >= SCROLL_TEXT_NUM)
            viewModel.ReleaseAnimation = AnimModel.Endless("release_text_scroll");
    }
}

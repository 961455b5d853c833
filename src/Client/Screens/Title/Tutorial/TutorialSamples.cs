/*
 * Gives parts of the tutorial a button each that opens them with sample arguments, away from the
 * tutorial's own flow. _Action wires the buttons and shows the scene; from then on a press mostly
 * assigns new ActionArgs to a child controller. Some samples hang together: StopButton acts on the
 * content that FocusButton started, and a card chosen in the gacha detail popup opens a popup of
 * its own. A counter in the controller lets repeated presses go through the kinds of introduction.
 */
using Clubroom.Client.Screens.Title.Registration;
using static Define.TutorialDefine;

namespace Clubroom.Client.Screens.Title.Tutorial;

public sealed class TutorialSamplesViewModel : ViewModelBase
{
    public TapAction? FocusButton;
    public TapAction? StopButton;
    public TapAction? ClearButton;
    public TapAction? FirstDownloadButton;
    public TapAction? BulkDownloadButton;
    public TapAction? StoryNameButton;
    public TapAction? BirthdayButton;
    public TapAction? BirthDateButton;
    public TapAction? BirthDateDoneButton;
    public TapAction? IntroductionButton;
    public TapAction? GachaButton;
    public TapAction? GachaConfirmButton;
    public TapAction? GachaCardsButton;
    public TapAction? MovieButton;

    public TutorialContentController TutorialContent = new();
    public TutorialClearPopupController TutorialClearPopup = new();
    public TutorialBulkDownLoadConfirmPopupController FirstDownloadPopup = new();
    public BulkDownLoadContentController BulkDownLoadContent = new();
    public ChangeAdvNamePopupController ChangeAdvNamePopup = new();
    public BirthdayCheckPopupController BirthdayCheckPopup = new();
    public BirthdayConfirmPopupController BirthdayConfirmPopup = new();
    public BirthdayCompletePopupController BirthdayCompletePopup = new();
    public TutorialGachaPopupController TutorialGachaPopup = new();
    public TutorialGachaConfirmPopupController TutorialGachaConfirmPopup = new();
    public TutorialGachaDetailPopupController TutorialGachaDetailPopup = new();
    public TutorialGachaCardDetailPopupController TutorialGachaCardDetailPopup = new();
    public IntroductionController Introduction = new();
    /// <summary>
    /// Introduce shows it, and the introduction's OnComplete hides it again.
    /// </summary>
    public ViewState Introduction_State = ViewState.Invisible;
}

/// <summary>Opens what other screens will use of the tutorial's parts, with samples, for whoever works on them.</summary>
public sealed class TutorialSamplesController : Controller<TutorialSamplesViewModel>
{
    /// <summary>
    /// 29 February exists in leap years alone, so another year put here has to be one too, or the
    /// constructor throws.
    /// </summary>
    private static readonly DateTime LeapDay = new(2004, 2, 29);

    private int _introductions;

    protected override void _Action(TutorialSamplesViewModel viewModel)
    {
        viewModel.FocusButton = () =>
        {
            // SetTutorialNext takes no argument, so the step and the road have to be in ActionArgs
            // before it is called.
            viewModel.TutorialContent.ActionArgs = new() { TutorialType = TutorialType.StorySelect, TutorialRoot = TutorialRoot.Normal, IsTutorial = true };
            viewModel.TutorialContent.SetTutorialNext();
        };
        viewModel.StopButton = () => viewModel.TutorialContent.StopTutorial();
        viewModel.ClearButton = () => viewModel.TutorialClearPopup.ActionArgs = new();
        viewModel.FirstDownloadButton = () => viewModel.FirstDownloadPopup.ActionArgs = new();
        viewModel.BulkDownloadButton = () => viewModel.BulkDownLoadContent.ActionArgs = new();
        viewModel.StoryNameButton = () => viewModel.ChangeAdvNamePopup.ActionArgs = new();
        // This popup gets month and day without a year; the two after it get the whole date.
        viewModel.BirthdayButton = () => viewModel.BirthdayCheckPopup.ActionArgs = new() { Month = LeapDay.Month, Day = LeapDay.Day };
        viewModel.BirthDateButton = () => viewModel.BirthdayConfirmPopup.ActionArgs = new() { BirthdayDate = LeapDay };
        viewModel.BirthDateDoneButton = () => viewModel.BirthdayCompletePopup.ActionArgs = new() { BirthdayDate = LeapDay };
        viewModel.GachaButton = () => viewModel.TutorialGachaPopup.ActionArgs = new();
        viewModel.GachaConfirmButton = () => viewModel.TutorialGachaConfirmPopup.ActionArgs = new();
        // The detail popup hands the chosen card to this callback, which opens the card's popup
        // from here.
        viewModel.GachaCardsButton = () => viewModel.TutorialGachaDetailPopup.ActionArgs = new()
        {
            GachaCardDetailPopupAction = card => viewModel.TutorialGachaCardDetailPopup.ActionArgs = new() { Card = card },
        };
        // The current scene goes along as AfterMovie, so that the movie can lead back here.
        viewModel.MovieButton = () => _ChangeScene(R.Scenes.OpeningMovie, new OpeningMovieLinker { AfterMovie = SceneId.GetCurrentScene });
        viewModel.IntroductionButton = () => Introduce(viewModel);
        _ShowScene();
    }

    /// <summary>One kind of introduction after the other.</summary>
    private void Introduce(TutorialSamplesViewModel viewModel)
    {
        // DistinctBy keeps the first row of each movieType. With three kinds, presses take rows 0,
        // 1, 2 and then 0 again.
        var rows = MasterUtil.GetTable<MstEventMovies>().DistinctBy(mst => mst.movieType).ToArray();
        viewModel.Introduction_State = ViewState.Normal;
        viewModel.Introduction.ActionArgs = new()
        {
            MstMovieId = rows[_introductions++ % rows.Length].id,
            OnComplete = () => viewModel.Introduction_State = ViewState.Invisible,
        };
    }
}

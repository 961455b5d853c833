/*
 * Writes three fixed pages of tagged text into a balloon, so that the effect of each tag can be
 * seen while the text is being typed. Play starts from the first page again, and Next asks the
 * typewriter to skip.
 */
using Clubroom.Client.Ui.Texts;

namespace Clubroom.Client.Screens.Samples;

public sealed class BalloonSampleViewModel : ViewModelBase
{
    public TapAction? PlayButton, NextButton;
    public ViewState NextButtonState;
    public TypeWriterViewModel TypeWriter = new();
}

/// <summary>What tags do to a text while it is written into a balloon.</summary>
public sealed class BalloonSampleController : Controller<BalloonSampleViewModel>
{
    /// <summary>
    /// The alpha tag has no closing form, so the second page sets full opacity again with FF.
    /// </summary>
    private static readonly string[] Pages =
    [
        "ふつうの字、<mark=#2B2746><color=yellow>黄色い字</color></mark>、<i>斜めの字</i>、\n<b>太い字</b>、<size=30>大きい字</size>。",
        "――――――――\n<align=center>まんなか</align>\n<align=right>右はし</align>\n<alpha=#80>うすい字<alpha=#FF>\n<indent=2em>下げた字</indent>",
        "ほかのタグは、ギャラリーの「文字」で見られます。",
    ];

    protected override void _Action(BalloonSampleViewModel viewModel)
    {
        (viewModel.TypeWriter.NewLineAutoMode, viewModel.TypeWriter.NewPageAutoMode) = (true, false);
        // Nothing is left to skip once the feed ends; Write enables the button again.
        viewModel.TypeWriter.OnEndFeed = () => viewModel.NextButtonState = ViewState.Disable;
        viewModel.PlayButton = Write;
        viewModel.NextButton = () => viewModel.TypeWriter.Skip = true;
        Write();
        _ShowScene();

        void Write() => (viewModel.TypeWriter.Text, viewModel.NextButtonState) = (Pages, ViewState.Normal);
    }
}

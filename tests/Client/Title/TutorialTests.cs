/*
 * Checks the pure calculations behind the title screens: which tutorial step to resume, how the
 * progress bar is marked and placed, where a player name is cut and how a download size is
 * written. Each test is a table of inputs passed to one static method, so no stage or shared state
 * is needed, and a new rule can be tried by adding a row.
 */
using Clubroom.Client.Screens.Title;
using Clubroom.Client.Screens.Title.Registration;
using Clubroom.Client.Screens.Title.Tutorial;
using static Define.TutorialDefine;

namespace Clubroom.Client.Tests.Title;

public sealed class TutorialTests
{
    [Theory]
    [InlineData(0, TutorialProgressType.None)]
    [InlineData(50, TutorialProgressType.GachaPriorityConfirm)]
    [InlineData(108, TutorialProgressType.NormalStageSelect)]
    [InlineData(110, TutorialProgressType.NormalPracticeFinish)]
    [InlineData(211, TutorialProgressType.GachaPracticeFinish)]
    [InlineData(999, TutorialProgressType.GachaTutorialFinish)]
    [InlineData(-1, TutorialProgressType.None)]
    public void A_step_that_does_not_exist_resumes_the_one_before(int progress, TutorialProgressType step) =>
        Assert.Equal(step, TitleTutorialContentController.StepOf((TutorialProgressType)progress));

    // c cleared, n now, s skipped, . in the shade, o open
    [Theory]
    [InlineData(TutorialRoot.Normal, TutorialSkip.None, 0, "ooooooooo")]
    [InlineData(TutorialRoot.Normal, TutorialSkip.None, 3, "ccn......")]
    [InlineData(TutorialRoot.Normal, TutorialSkip.Story, 1, "nsssso...")]
    [InlineData(TutorialRoot.Normal, TutorialSkip.Club, 6, "cccccnso.")]
    [InlineData(TutorialRoot.Gacha, TutorialSkip.Story, 2, "cnsssso..")]
    [InlineData(TutorialRoot.Gacha, TutorialSkip.Club, 7, "ccccccnso")]
    public void The_bar_marks_where_the_player_is_and_what_a_skip_leaves_out(TutorialRoot root, TutorialSkip skip, int now, string marks)
    {
        var icons = TutorialProgressRootController.CreateIcons(new() { TutorialRoot = root, TutorialSkip = skip, NowProgress = now });
        // The first state that is on decides the letter. Skipped steps count only from where the
        // player stands, and the step after them is open: skipping the story at step 1 passes over
        // 2 to 5 and opens 6. The gacha route has its skips one step later.
        Assert.Equal(marks, string.Concat(icons.Select(icon =>
            icon.ClearIcon_State == ViewState.Normal ? 'c'
            : icon.NowProgress_State == ViewState.Normal ? 'n'
            : icon.SkipProgress_State == ViewState.Normal ? 's'
            : icon.ProgressImageShadow_State == ViewState.Normal ? '.'
            : 'o')));
    }

    [Theory]
    [InlineData(true, 1, 6)]
    [InlineData(true, 3, -94)]
    [InlineData(true, 9, -594)]
    [InlineData(false, 3, 6)]
    public void The_closed_bar_shows_the_players_own_step_between_two_others(bool isClosed, int progress, float offset) =>
        Assert.Equal(offset, TutorialProgressContentView.OffsetOf(isClosed, progress, stepWidth: 102));

    [Theory]
    [InlineData("あいうえおかきくけ", "あいうえおかきく")]
    [InlineData("みさき", "みさき")]
    [InlineData("1234567\U00020BB7", "1234567")]
    [InlineData("1234567か\u3099", "1234567")]
    [InlineData("", "")]
    public void Names_end_between_characters(string name, string kept) => Assert.Equal(kept, PlayerName.Cut(name));

    [Theory]
    [InlineData(0, "0kB")]
    [InlineData(0.0004f, "1kB")]
    [InlineData(0.25f, "250kB")]
    [InlineData(1, "1MB")]
    [InlineData(250.2f, "251MB")]
    [InlineData(1000, "1GB")]
    [InlineData(1234.5f, "1.3GB")]
    public void Downloads_are_as_large_as_players_read_it(float megabytes, string text) => Assert.Equal(text, DownloadSize.Format(megabytes));
}

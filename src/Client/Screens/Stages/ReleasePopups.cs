/*
 * Three popups tell the player what has newly opened: the stages of a chapter, the students at a
 * stage, and free play. A linker model carries the input, a view model holds what the screen binds
 * to, and the controller joins the two. The first two controllers fill the view model in _Action
 * and end with _ShowPopup, while the free play popup adds no steps of its own. The chapter popup
 * also wraps the caller's OnComplete, so that the caller goes on only after the server has
 * answered.
 */
namespace Clubroom.Client.Screens.Stages;

public sealed class ReleaseStagePopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The chapter whose stages are open now.</summary>
    public int ReleaseChapter;
}

public sealed class ReleaseStagePopupViewModel : PopupViewModelBase
{
    public string BodyLabel = "";
    public string ReleaseStoryLabel = "";
    public Asset? ReleaseStoryImage;

    public enum PopupState { Close = 0 }
}

/// <summary>Announces the stages of a new chapter, and tells the server that the player has seen it.</summary>
public sealed class ReleaseStagePopupController : PopupControllerBase<ReleaseStagePopupViewModel, ReleaseStagePopupLinkerModel>
{
    protected override void _Action(ReleaseStagePopupViewModel viewModel, ReleaseStagePopupLinkerModel? args)
    {
        var chapterId = args!.ReleaseChapter;
        // A chapter without a master row stops here, before the callback is wrapped and before
        // anything is shown.
        var chapter = MasterUtil.Find<MstChapters>(chapterId) ?? throw new KeyNotFoundException($"{chapterId}の解放マスタがない");
        viewModel.ReleaseStoryImage = Rpath.ChapterSelectThumbnail(chapter.stillId);
        (viewModel.ReleaseStoryLabel, viewModel.BodyLabel) = (chapter.title ?? "", chapter.name ?? "");

        // Kept in a local because the same property is overwritten next; reading args.OnComplete
        // inside the new lambda would make it call itself.
        var onComplete = args.OnComplete;
        args.OnComplete = answer =>
            _Api(new ChapterReleasePopupDisplayedPost().Body(new() { chapter_id = chapterId }), (_, _) => onComplete(answer));
        _ShowPopup(viewModel, args);
    }
}

public sealed class ReleaseStageCharacterPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>
    /// The order decides the slots: the first id goes to slot 01. Ids beyond the last slot are
    /// still named in the text but get no icon.
    /// </summary>
    public int[] ReleaseCharacterIdArray = [];
    /// <summary>
    /// Only decides between the two layouts. An id without an event row counts as an ordinary
    /// stage, so the students are listed.
    /// </summary>
    public int EventId;
}

public sealed class ReleaseStageCharacterPopupViewModel : PopupViewModelBase
{
    /// <summary>
    /// ShowStudents reaches these slots by name, such as "CharaContent01" or "HeadIcon01", so a
    /// renamed member must be renamed in its strings too.
    /// </summary>
    public ViewState CharaContent01;
    public Asset? HeadIcon01;
    public string CharaNameLabel01 = "";
    public ViewState CharaContent02;
    public Asset? HeadIcon02;
    public string CharaNameLabel02 = "";
    public ViewState CharaContent03;
    public Asset? HeadIcon03;
    public string CharaNameLabel03 = "";
    public ViewState CharaContent04;
    public Asset? HeadIcon04;
    public string CharaNameLabel04 = "";
    public AnimModel? AnimationSet;
    public string BodyLabel = "";
    public ViewState BodyLabel_State;
    public ViewState HeadIconContent_State;
    public ViewState AllMemberJoinLabel_State;

    public enum PopupState { Cancel = 0 }
}

/// <summary>Introduces the students who have come to a stage.</summary>
public sealed class ReleaseStageCharacterPopupController : PopupControllerBase<ReleaseStageCharacterPopupViewModel, ReleaseStageCharacterPopupLinkerModel>
{
    private const int AnniversaryEvent = 3;

    protected override void _Action(ReleaseStageCharacterPopupViewModel viewModel, ReleaseStageCharacterPopupLinkerModel? args)
    {
        var isEverybody = MasterUtil.Find<MstEvents>(args!.EventId)?.eventType == AnniversaryEvent;
        viewModel.AllMemberJoinLabel_State = ViewStateUtil.IsVisible(isEverybody);
        viewModel.BodyLabel_State = viewModel.HeadIconContent_State = ViewStateUtil.IsVisible(!isEverybody);
        if (!isEverybody)
        {
            ShowStudents(viewModel, args!.ReleaseCharacterIdArray);
            // Only the layout with students is animated, and this assignment replaces an OnShow
            // that the caller has put into the linker.
            args.OnShow = () => viewModel.AnimationSet = new AnimModel().Add("release_stage_character").HoldTap();
        }
        _ShowPopup(viewModel, args);
    }

    private static void ShowStudents(ReleaseStageCharacterPopupViewModel viewModel, int[] characterIds)
    {
        viewModel.BodyLabel = $"このステージに、{string.Join("、", characterIds.Select(id => MasterUtil.Get<MstCharacters>(id).givenName))}が来ました。";
        // Runs over the slots and not over the ids, so that spare ones are hidden: with two ids,
        // slots 01 and 02 are filled and the later ones turned off.
        for (var i = 1; i <= viewModel.Count("CharaContent"); i++)
        {
            viewModel[$"CharaContent{i:00}"] = ViewStateUtil.IsVisible(i <= characterIds.Length);
            if (i > characterIds.Length)
                continue;
            var character = MasterUtil.Get<MstCharacters>(characterIds[i - 1]);
            viewModel[$"HeadIcon{i:00}"] = Rpath.CharaHeadIconLerge(character.id);
            viewModel[$"CharaNameLabel{i:00}"] = character.givenName;
        }
    }
}

public sealed class FreeModeReleasePopupLinkerModel : PopupLinkerModelBase;

public sealed class FreeModeReleasePopupViewModel : PopupViewModelBase
{
    public enum PopupState { Close = 0 }
}

/// <summary>Tells that stages can be played freely now.</summary>
public sealed class FreeModeReleasePopupController : PlainPopupController<FreeModeReleasePopupViewModel, FreeModeReleasePopupLinkerModel>;

/*
 * Offers to resume a story broken off midway, whose kind and id are read from local data. The
 * script is looked up first; without one the restart mark is cleared and the caller gets Cancel
 * with no popup shown. Otherwise the data for the story scene is put together, and the popup opens
 * once the favourites have been fetched. Cancel goes back to the caller, while the other answers
 * change the scene.
 */
using Clubroom.Client.Story;
using static Define.Story;

namespace Clubroom.Client.Screens.Stories;

public sealed class StoryRestartPopupLinkerModel : PopupLinkerModelBase
{
    /// <summary>The player's name and gender in stories.</summary>
    public string AdvName = "";
    public int Gender = 1;

    /// <summary>Where the story leads afterwards.</summary>
    public NextSceneData? NextScene;
}

public sealed class StoryRestartPopupViewModel : PopupViewModelBase
{
    /// <summary>Which story it is.</summary>
    public string StoryTitleLabel = "";

    public enum PopupState { Cancel = 0, Restart = 1, FromStart = 2 }
}

/// <summary>Offers to go on with a story that the player left in the middle.</summary>
public sealed class StoryRestartPopupController : PopupControllerBase<StoryRestartPopupViewModel, StoryRestartPopupLinkerModel>
{
    protected override void _Action(StoryRestartPopupViewModel viewModel, StoryRestartPopupLinkerModel? args)
    {
        // Kept before args.OnComplete is replaced below: the new handler must reach the caller's
        // own, and reading the property there would make it call itself.
        var onComplete = args!.OnComplete;
        var type = _LocalData.Load(LocalDataKeys.AdvRestartStoryType, (int)StoryType.Main);
        var id = _LocalData.Load(LocalDataKeys.AdvRestartStoryId, 1);
        if (FindScript(type, id) is not { } script)
        {
            _LocalData.Save(LocalDataKeys.AdvIsRestart, false);
            onComplete((int)StoryRestartPopupViewModel.PopupState.Cancel);
            return;
        }
        var story = new AdvLinker
        {
            FirstName = args.AdvName,
            Gender = args.Gender,
            StoryType = type,
            StoryId = id,
            AdvId = script,
            IsSave = true,
            IsVoiceDownload = _LocalData.Load(LocalDataKeys.AdvRestartIsVoice, false),
            NextSceneData = args.NextScene,
        };
        args.OnComplete = answer =>
        {
            if (answer == (int)StoryRestartPopupViewModel.PopupState.Cancel)
            {
                _LocalData.Save(LocalDataKeys.AdvIsRestart, false);
                onComplete(answer);
                return;
            }
            // Restart (1) gives true and FromStart (2) gives false. Both lead to the same scene,
            // and neither calls the caller's handler.
            story.Restart = answer == (int)StoryRestartPopupViewModel.PopupState.Restart;
            _ChangeScene(R.Scenes.Adv, story);
        };
        viewModel.StoryTitleLabel = StoryUtil.StoryTitle(type, id).Title;
        _Api(new StoryFavoriteListGet(), (answer, _) =>
        {
            // Set before the popup is shown, so that no answer can change the scene with the
            // favourite mark still unknown.
            story.IsFavorite = Array.Exists(answer.FavoriteStoryList, favorite => (favorite.StoryType, favorite.MstStoryId) == (type, id));
            _ShowPopup(viewModel, args);
        });
    }

    /// <summary>Stories of events leave the tables with them; one that is gone is forgotten.</summary>
    private static int? FindScript(int type, int id)
    {
        try
        {
            return StoryUtil.GetAdvId(type, id);
        }
        catch (KeyNotFoundException)
        {
            // Only a missing key counts as a story that is gone; other exceptions pass on to the
            // caller.
            return null;
        }
    }
}

using Clubroom.Client.Screens.Title;

namespace Clubroom.Client.Screens.Debug;

public sealed class LoadingSampleViewModel : ViewModelBase
{
    public TapAction? AllDownloadButton, ChangeSceneButton, ApiButton, ThumButton;
    public Asset? Image;
    public BulkDownLoadContentController BulkDownLoadContent = new();
}

/// <summary>All that takes time to load: everything at once, a scene, a call, a picture.</summary>
public sealed class LoadingSampleController : Controller<LoadingSampleViewModel>
{
    private int _next = 1;

    protected override void _Action(LoadingSampleViewModel viewModel)
    {
        viewModel.AllDownloadButton = () => viewModel.BulkDownLoadContent.ActionArgs = new();
        viewModel.ChangeSceneButton = () => _ChangeScene(R.Scenes.DebugBoot);
        viewModel.ApiButton = () => _Api(new HeaderGet(), (answer, _) => HeaderInfo.SetData(answer.HeaderData));
        viewModel.ThumButton = () =>
        {
            viewModel.Image = Rpath.CharaThumbnail(_next);
            // After the last student comes the first.
            _next = _next % MasterUtil.GetTable<MstCharacters>().Count(student => student.type == 1) + 1;
        };
        _ShowScene();
    }
}

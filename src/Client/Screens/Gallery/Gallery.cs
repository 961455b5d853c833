using Clubroom.Engine.Files;

namespace Clubroom.Client.Screens.Gallery;

public sealed class GalleryViewModel : ViewModelBase
{
    public RvbToggleViewModel ControlsTab = new();
    public RvbToggleViewModel ListsTab = new();
    public RvbToggleViewModel TextTab = new();
    public RvbToggleViewModel PopupsTab = new();
    public RvbToggleViewModel SharedTab = new();
    public RvbToggleViewModel PlayerTab = new();
    public RvbToggleViewModel StoriesTab = new();
    public RvbToggleViewModel CardsTab = new();
    public RvbToggleViewModel ProfileTab = new();
    public RvbToggleViewModel SamplesTab = new();
    public RvbToggleViewModel SparesTab = new();
    public RvbToggleViewModel ScreenTab = new();
    public RvbToggleViewModel ErrorsTab = new();
    public RvbToggleViewModel ScenesTab = new();
}

/// <summary>
/// Shows every widget with samples, without any server. The tab "XTab" opens the layout "gallery/X", whose view model
/// brings the samples.
/// </summary>
public sealed class Gallery : Component
{
    private static readonly string[] Pages = ["Controls", "Lists", "Text", "Popups", "Shared", "Player", "Stories", "Cards", "Profile", "Samples", "Spares", "Screen", "Errors", "Scenes"];

    /// <summary>Where somebody who has left for a sample scene comes back to.</summary>
    private static string _page = Pages[0];

    private SceneObject _sheet = null!;

    protected override void OnStart()
    {
        ProjectSetting.Init(() => { });
        var model = new GalleryViewModel();
        foreach (var page in Pages)
            ((RvbToggleViewModel)model[$"{page}Tab"]!).OnValueChange = isOn => Show(page, isOn);
        Owner.Get<ViewMono>()!.InstantiateAfterBind(model);

        ControllerBase.Uncover();
        ViewMono.CanRefresh = true;
        ((RvbToggleViewModel)model[$"{_page}Tab"]!).IsOn = true;
        ViewMono.RefreshAll();
    }

    private void Show(string name, bool isShown)
    {
        if (_sheet.Find(name) is not { } page)
        {
            page = Resources.Load<SceneObject>($"gallery/{name}")!.Clone(_sheet);
            page.Name = name;
            // A page with a controller starts like a screen: its controller binds the views.
            if (page.Get<ControllerMono>() is null)
                page.Get<ViewMono>()!.InstantiateAfterBind(null);
        }
        page.Active = isShown;
        if (isShown)
            _page = name;
    }
}

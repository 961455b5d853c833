/*
 * Follows assets from their request to the closing of their bundles, as they are attached to an
 * object, replaced, abandoned or bound through views. A loader for "test" bundles builds small
 * templates, and Host delivers the bundles. Loading needs frames, so the tests run the loop until
 * something shows.
 */
using Clubroom.Client.Delivery;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;

namespace Clubroom.Client.Tests.Delivery;

public sealed class AssetHandleTests : AssetTests
{
    private const string Panel = "Assets/panel.prefab", Other = "Assets/other.prefab";

    private readonly SceneObject _target = new("target");

    public AssetHandleTests()
    {
        // The object is named after its file, "panel" for Panel, so the tests can tell by name
        // what is attached. The ControllerMono is what Attach hands to its callback.
        Bundle.Loaders["test"] = (_, asset, _) =>
        {
            var template = new SceneObject(Path.GetFileNameWithoutExtension(asset.Path));
            template.Add<ControllerMono>();
            return template;
        };
        Host.AddBundle("panel.1", (Panel, ""));
        Host.AddBundle("other.1", (Other, ""));
        SetCatalog([("panel", 1, Panel, []), ("other", 1, Other, []), ("card", 1, Card, [])]);
        _target.MoveTo(Scene.Active);
    }

    [Fact]
    public void The_next_layout_takes_the_place_of_the_last_one()
    {
        ControllerMono? controller = null;
        var asset = (Asset)Panel;
        asset.Attach(_target, isSync: false, mono => controller = mono);
        Run(() => controller is not null);
        Assert.Equal(["panel"], _target.Children.Select(child => child.Name));
        // It shows only once its views have been filled.
        Assert.Equal((0, Camera.HiddenLayer), (_target.Get<CanvasGroup>()!.Alpha, controller!.Owner.Layer));
        GameLoop.Run(0.1);
        GameLoop.Run(0.1);
        Assert.Equal((null, "Default"), (_target.Get<CanvasGroup>(), controller.Owner.Layer));

        var again = 0;
        // The same asset again must call back within Attach, before any frame, and with the
        // controller that is already there.
        asset.Attach(_target, isSync: false, mono => again += mono == controller ? 1 : 0);
        Assert.Equal(1, again);

        ((Asset)Other).Attach(_target, isSync: false);
        Run(() => _target.Children.Any(child => child.Name == "other"));
        GameLoop.Run(0.1);
        Assert.Equal(["other"], _target.Children.Select(child => child.Name));
        AssertReleased(Panel);

        _target.Destroy();
        AssertReleased(Other);
    }

    [Fact]
    public void Whatever_arrives_too_late_is_given_back()
    {
        // The gate holds the answer back, so the target is destroyed after the request has arrived
        // but before the bundle does.
        Host.Gate = new();
        ((Asset)Panel).Attach(_target, isSync: false);
        Run(() => Host.Requests.Count == 1);
        _target.Destroy();
        Host.Gate.SetResult();
        for (var frame = 0; frame < 20; frame++)
            GameLoop.Run(0.1);
        AssertReleased(Panel);
    }

    /// <summary>A row of a list that was scrolled away, or a page that was turned back to.</summary>
    [Fact]
    public void What_is_bound_again_shows_the_assets_of_its_parts_again()
    {
        ScriptTypes.Add(typeof(RowViewModel).Assembly);
        // The object's name matches the field of RowViewModel, and "Picture" below it that of
        // RowPartViewModel.
        var thumbnail = new SceneObject("Thumbnail", _target);
        var picture = new SceneObject("Picture", thumbnail);
        thumbnail.Add<ViewMono>().ViewModelName = nameof(RowPartViewModel);
        var row = _target.Add<ViewMono>();
        row.ViewModelName = nameof(RowViewModel);
        var model = new RowViewModel();
        // The first round only fills and empties the row; the later ones show that the same model
        // brings the picture back.
        for (var time = 0; time < 3; time++)
        {
            row.InstantiateAfterBind(model);
            Run(() => picture.Children.Count == 1);
            row.Release();
            Run(() => picture.Children.Count == 0);
        }
    }

    /// <summary>What nobody uses closes after a while, as soon as something else is given back.</summary>
    private static void AssertReleased(string path)
    {
        // The time has to pass first. Giving back Card then sets off the closing, so Card must be
        // an asset the test does not examine.
        GameLoop.Run(601);
        Load(Card);
        AssetManager.Unload(Card);
        Assert.Null(Bundle.HolderOf(path));
    }

    public sealed class RowViewModel : ViewModelBase
    {
        public RowPartViewModel Thumbnail = new();
    }

    public sealed class RowPartViewModel : ViewModelBase
    {
        public Asset Picture = Panel;
    }
}

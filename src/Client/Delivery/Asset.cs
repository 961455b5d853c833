using System.Collections;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Delivery;

/// <summary>
/// Which asset an object of the scene shows: a picture in its image, or a layout as its child. View models hold it and
/// the binding attaches it; a path converts to it.
/// </summary>
public sealed class Asset(string? path, bool isSerialized = false) : IElementModel, IUnloadable
{
    private readonly string? _reloadPath = path;
    private SceneObject? _target;
    private bool _isForceReload;

    /// <summary>None once it has been unloaded.</summary>
    public string? Path { get; private set; } = path;

    /// <summary>Whether a new path is loaded as soon as it is attached.</summary>
    public bool IsAutoLoad { get; set; } = true;

    /// <summary>Told each time that the content has been put in place.</summary>
    public Action? OnLoadComplete { get; set; }

    public static implicit operator Asset(string? path) => new(path);

    public static implicit operator string?(Asset? asset) => asset?.Path;

    public bool IsLoaded(string path) => _target.OrNull()?.Get<Loader>()?.Path == path;

    /// <summary>Loads the asset anew with the next refresh.</summary>
    public void Reload()
    {
        Path = _reloadPath;
        _isForceReload = true;
    }

    /// <summary>Removes from the scene what was last attached.</summary>
    public void Unload() => Unload(_target);

    void IElementModel.Show(SceneObject target, bool isChanged, bool isSync)
    {
        if (this == Define.Unload)
            Unload(target);
        else if (isChanged || _isForceReload)
            Attach(target, isSync);
    }

    /// <summary>Shows the asset on an object, in place of what it showed before.</summary>
    /// <param name="onComplete">Given the controller of the layout as soon as it is there, or none if it has none or can't be had.</param>
    public void Attach(SceneObject target, bool isSync, Action<ControllerMono?>? onComplete = null, bool showLoading = true)
    {
        _target = target;
        if (isSerialized)
        {
            var placed = target.Get<SerializeLoader>() ?? throw new InvalidOperationException($"{target.Name} にSerializeLoaderがアタッチされていません");
            onComplete?.Invoke(placed.ControllerMono);
            return;
        }
        if (Path is null)
            return;

        var loader = target.GetOrAdd<Loader>();
        loader.Asset = this;
        if (loader.Path == Path && !_isForceReload)
        {
            if (loader.ControllerMono is { } controller)
                onComplete?.Invoke(controller);
            return;
        }
        loader.Unload();
        if (IsAutoLoad || _isForceReload)
            loader.Load(Path, isSync, onComplete, showLoading);
        _isForceReload = false;
    }

    private static void Unload(SceneObject? target)
    {
        if (!target.IsAlive())
            return;
        if (target.Get<Loader>() is not { } loader)
        {
            target.Get<SerializeLoader>()?.Unload();
            return;
        }
        loader.Unload();
        if (loader.Asset is { } asset)
            asset.Path = null;
    }

    /// <summary>Values with a meaning of their own.</summary>
    public static class Define
    {
        /// <summary>Has an element remove what its object shows.</summary>
        public static readonly Asset Unload = new(null);

        /// <summary>Content that stands in the scene already.</summary>
        public static Asset Preload => new(null, isSerialized: true);
    }

    /// <summary>Remembers on an object of the scene what it shows, so that the next asset can take its place.</summary>
    public sealed class Loader : Component
    {
        [NotCloned]
        private SceneObject? _indicator;
        [NotCloned]
        private int _requests;
        [NotCloned]
        private Sprite? _sprite;

        /// <summary>The asset that was attached last.</summary>
        [field: NotCloned]
        public Asset? Asset { get; set; }

        /// <summary>What is shown or on its way.</summary>
        [field: NotCloned]
        public string? Path { get; private set; }

        [field: NotCloned]
        public SceneObject? CloneObj { get; private set; }

        [field: NotCloned]
        public ControllerMono? ControllerMono { get; private set; }

        /// <summary>Whether a layout is on its way.</summary>
        public bool IsLoading => Path is not null && CloneObj is null;

        /// <summary>Whether a placeholder stands for a layout that the server has and that did not arrive.</summary>
        public bool IsLost => Path is { } path && AssetManager.Contains(path) && CloneObj?.Name == AssetManager.LayoutDummy;

        public void Load(string path, bool isSync, Action<ControllerMono?>? onComplete, bool showLoading)
        {
            Path = path;
            if (showLoading)
                _indicator = Resources.Load<SceneObject>(RvAppBaseDefines.ASSET_LOAD_RESOURCE)?.Clone(Owner);
            var type = AssetManager.GetTypeByExtension(path);
            if (Owner.Get<Image>() is { } image)
            {
                image.Enabled = false;
                type = typeof(Sprite);
            }

            var request = ++_requests;
            AssetManager.Load(path, isSync, asset =>
            {
                if (!this.IsAlive())
                    Unload();
                else if (request == _requests)
                    Show(asset, onComplete);
            }, type);
        }

        /// <summary>Gives the asset back, be it here or still on its way.</summary>
        public void Unload()
        {
            _requests++;
            HideIndicator();
            CloneObj?.Destroy();
            (CloneObj, ControllerMono) = (null, null);
            if (_sprite is not null && Owner.Get<Image>() is { } image && image.Sprite == _sprite)
                image.Enabled = false;
            _sprite = null;
            if (Path is { } path)
                AssetManager.Unload(path);
            Path = null;
        }

        protected override void OnDestroy() => Unload();

        private void HideIndicator()
        {
            _indicator?.Destroy();
            _indicator = null;
        }

        private void Show(object? asset, Action<ControllerMono?>? onComplete)
        {
            HideIndicator();
            switch (Owner.Get<Image>(), asset)
            {
                case ({ } image, Sprite sprite):
                    (image.Sprite, image.Enabled, _sprite) = (sprite, true, sprite);
                    break;
                case (null, SceneObject template):
                    Place(template);
                    break;
                default:
                    Log.Warning($"{asset ?? "Nothing"} can't be shown on {Name}: {Path}");
                    break;
            }
            // Whoever waits for a controller learns too that there is none.
            onComplete?.Invoke(ControllerMono);
            Asset?.OnLoadComplete?.Invoke();
            ViewMono.RefreshAll();
        }

        private void Place(SceneObject template)
        {
            CloneObj = template.Clone(Owner, copy => copy.Name = template.Name);
            ControllerMono = CloneObj.Get<ControllerMono>();
            Routines.Start(HideForAFrame(CloneObj));
        }

        /// <summary>The content is seen only once its views have shown their models.</summary>
        private IEnumerator HideForAFrame(SceneObject content)
        {
            var parts = content.Below().Select(part => (Part: part, part.Layer)).ToArray();
            var (group, isOwn) = Owner.Get<CanvasGroup>() is { } found ? (found, false) : (Owner.Add<CanvasGroup>(), true);
            group.Alpha = 0;
            foreach (var (part, _) in parts)
                part.Layer = Camera.HiddenLayer;

            yield return null;

            foreach (var (part, layer) in parts)
                part.Layer = layer;
            group.Alpha = 1;
            if (isOwn)
                group.Destroy();
        }
    }
}

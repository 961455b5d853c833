using static Define.Character;

namespace Clubroom.Client.Media.Students;

/// <summary>A student who stands on a screen: her picture, her face and whose voice moves her lips.</summary>
public sealed class StandCharaViewModel : ViewModelBase
{
    public FaceType FaceId = FaceType.Normal;

    /// <summary>The student whose voice moves the lips; -1 for nobody.</summary>
    public int MstCharaId = -1;

    /// <summary>Keep eyes and lips still.</summary>
    public bool DisableEyeMotion;

    /// <summary>A path waits to be loaded.</summary>
    public bool DoLoad;

    /// <summary>Load the picture even if it is there already.</summary>
    public bool IsForceLoad;

    public string? AssetPath
    {
        get;
        set
        {
            field = value;
            DoLoad = true;
        }
    }

    /// <summary>Called once, when the next picture has been loaded.</summary>
    public Action? OnLoaded { get; set; }

    internal void Loaded()
    {
        var callback = OnLoaded;
        OnLoaded = null;
        callback?.Invoke();
        ViewMono.RefreshAll();
    }
}

/// <summary>Where a student's picture goes on its object.</summary>
public sealed class StandCharaBehaviour : Component
{
    /// <summary>The object that takes the picture; none: this one.</summary>
    public SceneObject? StandObjectPos;

    public FacePosType FacePosType;
}

/// <summary>Loads a student's picture, puts it in place and keeps her face alive.</summary>
public class StandCharaView : ViewBase<StandCharaViewModel>
{
    private StandCharaBehaviour _Behaviour = null!;
    private SceneObject? _LoadedObject;
    private string _LoadPath = "";
    private bool _IsLoading;

    protected FaceMotion? _FaceMotion { get; private set; }

    private SceneObject Place => _Behaviour.StandObjectPos ?? _Behaviour.Owner;

    public override void Unload()
    {
        _LoadedObject?.Destroy();
        if (_LoadPath != "")
            AssetManager.Unload(_LoadPath);
        (_LoadPath, _IsLoading, _LoadedObject, _FaceMotion) = ("", false, null, null);
    }

    protected override void _Start() => _Behaviour = _Mono.Owner.GetOrAdd<StandCharaBehaviour>();

    protected override void _OnUpdate()
    {
        if (_ViewModel is { DisableEyeMotion: false })
            _FaceMotion?.PlayMotion(ProjectSetting.GetMouthMotionThreshold);
    }

    protected override void _OnValueChange()
    {
        var model = _ViewModel!;
        if (!model.DoLoad)
            _PlaceStandObject();
        else if (_LoadPath != model.AssetPath || model.IsForceLoad)
            Load(model.AssetPath ?? "");
        else if (!_IsLoading)
            Show();
        model.DoLoad = model.IsForceLoad = false;
        RefreshFieldData();
    }

    private void Load(string path)
    {
        Unload();
        if (path == "")
            return;
        (_LoadPath, _IsLoading) = (path, true);
        AssetManager.Load<SceneObject>(path, true, template =>
        {
            if (!_Behaviour.IsAlive())
                Unload();
            if (path != _LoadPath || !_IsLoading)
                return;
            _IsLoading = false;
            if (template is not null)
                Create(template);
            else
                Log.Warning("アセットのロードに失敗");
            Show();
        });
    }

    private void Create(SceneObject template)
    {
        _LoadedObject = template.Clone(Place, stand => stand.Name = template.Name);
        _FaceMotion = new(_LoadedObject, _ViewModel!.MstCharaId);
    }

    private void Show()
    {
        _PlaceStandObject();
        _ViewModel!.Loaded();
    }

    private void _PlaceStandObject()
    {
        if (_LoadedObject is null)
            return;
        if (_LoadedObject.Find("Face") is { } face)
            Util.Character.SetTargetFaceObj(face, (int)_ViewModel!.FaceId);
        var place = _LoadedObject.Transform;
        place.LocalPosition = default;
        if (_Behaviour.FacePosType == FacePosType.Relative && _LoadedObject.Find("RelativeFacePos") is { } relative)
            place.Position = relative.Transform.Position;
        else if (_Behaviour.FacePosType == FacePosType.Normal && _LoadedObject.Find("FacePos") is { } middle)
            place.Position += place.Position - middle.Transform.Position;
    }
}

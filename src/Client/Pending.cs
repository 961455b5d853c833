// What the framework needs of parts that are being written. Whoever lands the real class deletes it here.
#pragma warning disable CS0649, CS0067, CA1822
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;

namespace Clubroom.Client.Media
{
    public sealed class SoundModel(string? path) : IUnloadable
    {
        public enum States { Play, Pause, Stop }

        public SoundModel(string? path, object clip, bool isPlayForce) : this(path) => IsPlayForce = isPlayForce;

        public static int LoadingCount { get; private set; }
        public States State { get; set; }
        public bool IsLoop { get; set; }
        public bool IsPlayForce { get; set; }
        public bool IsPlaying => false;
        public static implicit operator SoundModel(string path) => new(path);
        public static SoundModel operator |(SoundModel? a, SoundModel b) => b;
        public static void ResetLoadingCount() => LoadingCount = 0;
        public override string ToString() => path ?? "";
        public void Unload() { }
    }

    public static class SoundManager
    {
        public enum Types { BGM, SE, Voice }
        public static SoundModel? BgmPath => null;
        public static void Play(SoundModel? sound, Types type) { }
        public static void SetVolume(Types type, float volume) { }
    }

    public sealed class MovieModel : IUnloadable
    {
        public static int LoadingCount { get; private set; }
        public static void ResetLoadingCount() => LoadingCount = 0;
        public static implicit operator MovieModel(string path) => new();
        public void Unload() { }
    }

    public static class VideoPlayer { public static float Volume { get; set; } }

}


namespace Define
{
    public static class Sound
    {
        public enum BgmType { None, Normal, Practice, Adv }
        public static void SetLoop(Clubroom.Client.Media.SoundModel sound, BgmType type, int id) => sound.IsLoop = true;
    }
}

namespace Clubroom.Client.Screens.Home
{
    public sealed class SchoolAnbientSoundViewModel : ViewModelBase { public int ContentId; }
}

namespace Clubroom.Client.Delivery
{
    public sealed class Asset(string? path, bool isSerialized = false) : IElementModel, IUnloadable
    {
        public string? Path { get; } = path;
        public Action? OnLoadComplete { get; set; }
        public static implicit operator Asset(string? path) => new(path);
        public void Attach(SceneObject target, bool isSync, Action<ControllerMono?>? onComplete = null, bool showLoading = true) =>
            onComplete?.Invoke(isSerialized ? target.Get<SerializeLoader>()?.ControllerMono : null);
        public void Reload() { }
        public void Show(SceneObject target, bool isChanged, bool isSync) { }
        public void Unload() { }

        public static class Define
        {
            public static readonly Asset Unload = new(null);
            public static Asset Preload => new(null, isSerialized: true);
        }

        public sealed class Loader : Component { public ControllerMono? ControllerMono => null; }
    }

    public static class AssetManager
    {
        public static bool IsSync { get; set; }
        public static int LoadingCount => 0;
        public static int SyncLoadingCount => 0;
        public static void Init(Action onError) { }
        public static void SetAssetInfo(string host, Bundle bundles, string rawFiles, Action callback) => callback();
        public static void Load(string path, bool isSync, Action<object?> callback, Type? type = null) => callback(null);
        public static void Unload(string path, bool isForced = false) { }
        public static System.Collections.IEnumerator UnloadAll(bool isReboot, string nextScenePath) { yield break; }
    }

    public sealed record DeliveryError(ulong Code, ApiErrorModel? Api);

    public static class MasterManager
    {
        public static bool IsListCurrent => true;
        public static void Init(string appKey, string assetHost) { }
        public static void RememberList() { }
        public static bool NeedsUpdate(MasterInfoItem table) => false;
        public static void Download(MasterInfoItem table, Action onStored, Action<DeliveryError> onError) => onStored();
        public static T[] GetTable<T>() where T : class => [];
        public static void ClearCache() { }
    }
}

namespace Clubroom.Client.Net
{
    public sealed class ApiErrorLinker { public RvbExceptionModel? ExceptionModel; }

    public sealed class ApiErrorViewModel : ViewModelBase;

    public sealed class ApiErrorController : Controller<ApiErrorViewModel, ApiErrorLinker>;

    public sealed class ApiLoadingContentBehaviour : Component
    {
        public void ShowForceLoading() { }
        public void HideLoading() { }
    }
}

namespace Clubroom.Client.Platform
{
    public static class MobileNotificationManager { public static void Initialize() { } }

    public static class PaymentService { public static void Init(Action callback) => callback(); }
}

namespace RvAppBase
{
    public sealed class RvbClockTimer(DateTime time)
    {
        public DateTime Now { get; private set; } = time;
        public void ReStart(DateTime now) => Now = now;
        public double ComparisonTime(string dateTime) => 0;
    }

    public sealed class ApplicationQuitViewModel : ViewModelBase;

    public sealed class ApplicationQuitController : Controller<ApplicationQuitViewModel>;
}

namespace Clubroom.Client.Screens.Title
{
    public sealed class TitleBackViewModel : ViewModelBase;

    public sealed class TitleBackController : Controller<TitleBackViewModel>;
}

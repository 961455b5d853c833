using System.Diagnostics;
using Clubroom.Engine.Files;
using Clubroom.Engine.Ui;

namespace RvAppBase
{
    /// <summary>
    /// Puts the runtime debugger over the game, for the rest of the run: a tag at the left edge of every screen, which leads back
    /// to the developers' menu. Programs for players are built without it.
    /// </summary>
    public static class RvbDebuggerTrigger
    {
        public const string ObjectName = "Prefabs/RvbDebuggerRoot";

        public static bool IsActive { get; private set; }

        [Conditional("RVB_DEBUGGER")]
        public static void InitRuntimeRvbDebugger()
        {
            if (IsActive || Resources.Load<SceneObject>(ObjectName)?.CloneTemplate() is not { } root)
                return;
            root.MoveTo(Scene.Persistent, keepPlace: false);
            IsActive = true;
        }
    }

    /// <summary>What the runtime debugger shows. The account's credential isn't among it.</summary>
    public static class RvbDebuggerData
    {
        public static string? Platform, UserId, ConnectUrl, CurrentAppVersion, NewAppVersion, CurrentAssetVersion, NewAssetVersion;

        internal static void Update()
        {
            var versions = ServerVersions.Get();
            (Platform, UserId, ConnectUrl) = (ApiConnection.GetDeviceHeaderValue, ApiClient.UserId, ApiClient.BaseUrl);
            (CurrentAppVersion, NewAppVersion) = (ProjectSetting.GetAppVersion, versions?.zeph_android_app_version);
            (CurrentAssetVersion, NewAssetVersion) = (new LocalDataInterface().Load(LocalDataKeys.AssetVer, ""), versions?.zeph_android_asset_version);
        }
    }

    /// <summary>The runtime debugger: a tag at the edge of every scene that unfolds what there is to know, and to do.</summary>
    public sealed class RvbDebuggerRoot : Component
    {
        private SceneObject _panel = null!, _action = null!;
        private Button _tag = null!;
        private Label _data = null!;

        protected override void OnStart()
        {
            _panel.Active = _action.Active = false;
            _tag.Clicked = () =>
            {
                _panel.Active ^= true;
                if (_panel.Active)
                    Show();
            };
        }

        private void Show()
        {
            RvbDebuggerData.Update();
            _data.Text = $"""
                {RvbDebuggerData.Platform}　{RvbDebuggerData.UserId}
                {RvbDebuggerData.ConnectUrl}
                アプリ {RvbDebuggerData.CurrentAppVersion} → {RvbDebuggerData.NewAppVersion}
                アセット {RvbDebuggerData.CurrentAssetVersion} → {RvbDebuggerData.NewAssetVersion}
                """;
            foreach (var old in _action.Parent!.Children.Where(child => child != _action).ToArray())
                old.Destroy();
            foreach (var (name, action) in Debugger.RvbDebugAction.All)
            {
                var button = _action.Clone(_action.Parent!);
                (button.Name, button.Active, button.Find("Label")!.Get<Label>()!.Text) = (name, true, name);
                button.Get<Button>()!.Clicked = () =>
                {
                    _panel.Active = false;
                    action();
                };
            }
        }
    }
}

namespace RvAppBase.Debugger
{
    /// <summary>What developers can do from anywhere.</summary>
    public static class RvbDebugAction
    {
        private static readonly Dictionary<string, Action> _actions = [];

        internal static IReadOnlyDictionary<string, Action> All => _actions;

        /// <summary>Has the runtime debugger offer an action; another of the same name gives way.</summary>
        [Conditional("RVB_DEBUGGER")]
        public static void RegisterAction(string name, Action action) => _actions[name] = action;
    }
}

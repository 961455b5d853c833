using System.Collections;
using System.Globalization;
using Clubroom.Client.Analytics;
using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Errors;

namespace RvAppBase;

/// <summary>The latest maintenance that the server announced.</summary>
public sealed record RecentMaintenanceModel(bool IsMaintenanceComing = false, string StartAt = "", string MarqueeText = "");

// A screen's way to the game server, to the master tables and to the error screens.
public sealed partial class ControllerBase
{
    private const int MaxDownloads = 10;

    private static RvbClockTimer? _ClockTimer;
    private static RecentMaintenanceModel? _RecentMaintenanceInfo;

    public static RvbClockTimer GetClockTimer() => _ClockTimer ??= new RvbClockTimer(GameClock.Now.DateTime);

    public static RecentMaintenanceModel GetRecentMaintenanceInfo() => _RecentMaintenanceInfo ??= new();

    /// <summary>Whether a time of the server has passed.</summary>
    public static bool _IsChangeDay(string dateTime) => GetClockTimer().ComparisonTime(dateTime) < TimeSpan.Zero;

    public static void ShowForceApiLoading() => _GetLoadingPrefab()?.ShowForceLoading();

    public static void HideApiLoading() => _GetLoadingPrefab()?.HideLoading();

    /// <summary>Calls the server. Warnings with a code that the screen answers reach its own handler, all other errors the default one.</summary>
    /// <param name="codes">None: every warning is the screen's.</param>
    public void Api<TContents>(IRequest<ResponseSchema<TContents>> request, Action<TContents, ServerInfo>? onSuccess, Action<RvbExceptionModel>? onError, params ulong[] codes)
        where TContents : class
    {
        var scene = Main;
        // In another scene, the one who asked has nothing left to go on with.
        Api(request, () => scene.IsAlive, onSuccess, onError, codes);
    }

    /// <summary>Calls the server for somebody who may go on in another scene.</summary>
    /// <param name="isAwaited">Whether anybody still waits, when the answer comes.</param>
    internal void Api<TContents>(IRequest<ResponseSchema<TContents>> request, Func<bool> isAwaited, Action<TContents, ServerInfo>? onSuccess, Action<RvbExceptionModel>? onError, params ulong[] codes)
        where TContents : class
    {
        if (_GetLoadingPrefab() is { } loading)
            loading.Owner.Active = true;
        _ApiBase!.Send(request, answer =>
        {
            var serverTime = TakeOver(answer);
            var news = PlayerNews.Of(answer);
            if (isAwaited())
            {
                ViewMono.CurrentController = (IsAlive ? this : Main).Interface;
                onSuccess?.Invoke(answer.contents!, new(serverTime));
            }
            news.Show();
            ViewMono.RefreshAll();
        }, error =>
        {
            if (error.severity != ApiErrorModel.Warning)
                RvbExceptionManager.ThrowException(error.code, error.message, error);
            else if (isAwaited())
                RvbExceptionManager.ThrowException(error.code, error.message, error, model => _OnWarningCallback(model, codes is [] || codes.Contains(error.code) ? onError : null));
        });
    }

    /// <summary>Whether the scene has had an error, from which the player can only go on to another scene.</summary>
    internal static bool HasFailed => _IsErrorCatch;

    /// <summary>Whether master tables are on their way.</summary>
    internal static bool IsLoadingTables { get; private set; }

    /// <summary>Fetches every master table that is out of date. With a new day of the game, some are.</summary>
    public static void MasterDownload(Action onComplete)
    {
        ServerVersions.TakeNewestTables();
        if (MasterManager.IsListCurrent)
        {
            onComplete();
            return;
        }
        DebugTimer.Start("[ControllerBase] MasterList Version Check");
        LoadMasterList(
            () =>
            {
                DebugTimer.End("[ControllerBase] MasterList Version Check");
                Routines.Start(Download([.. _MasterList.Tables.Where(MasterManager.NeedsUpdate)], onComplete));
            },
            (code, error) => RvbExceptionManager.ThrowException(code, RvbExceptionMessage.API_ERROR_MESSAGE, error));
    }

    private static IEnumerator Download(MasterInfoItem[] tables, Action onComplete)
    {
        using var timer = new DebugTimer.Scope($"[ControllerBase] MasterDownload: {tables.Length}");
        IsLoadingTables = true;
        var (underWay, isFailed) = (0, false);
        foreach (var table in tables)
        {
            while (underWay >= MaxDownloads)
                yield return null;
            underWay++;
            MasterManager.Download(table, () => underWay--, error =>
            {
                underWay--;
                if (isFailed)
                    return;
                isFailed = true;
                RvbExceptionManager.ThrowException(error.Code, RvbExceptionMessage.API_ERROR_MESSAGE, error.Api);
            });
        }
        while (underWay > 0)
            yield return null;
        IsLoadingTables = false;
        if (isFailed)
            yield break;
        MasterManager.RememberList();
        MasterManager.ClearCache();
        onComplete();
    }

    /// <summary>Sets clock, versions and maintenance by what every answer carries.</summary>
    internal static DateTime TakeOver(Envelope<Errors> answer)
    {
        // Some answers don't tell the time: the clock goes on.
        if (DateTime.TryParse(answer.server_time, CultureInfo.InvariantCulture, out var serverTime))
            GetClockTimer().ReStart(serverTime);
        else
            serverTime = GetClockTimer().Now;
        if (ServerVersions.Get() is null)
            ServerVersions.Set(answer.versions);
        ServerVersions.NewestTables = answer.versions?.resource;
        if (answer.common?.recent_maintenance is { } maintenance)
            _RecentMaintenanceInfo = new(maintenance.is_maintenance_coming, maintenance.start_at, maintenance.marquee_text);
        foreach (var item in answer.common?.kpi_items ?? [])
            KpiEvents.Send("item_update", () => new Kpi.ItemUpdate(item));
        return serverTime;
    }

    private static ApiLoadingContentBehaviour? _GetLoadingPrefab() =>
        BindHierarchy.GetInstance(R.Hierarchies.ApiLoading).FirstOrDefault()?.GetOrAdd<ApiLoadingContentBehaviour>();

    private static void MarkError()
    {
        if (NowAuthState != AuthState.Complte)
            NowAuthState = AuthState.Error;
        if (_GetLoadingPrefab() is { } loading)
            loading.Owner.Active = false;
    }

    /// <summary>Takes the player to the maintenance scene, to an error over the current scene, or to the error scene.</summary>
    private static void _OnDefaultException(RvbExceptionModel model)
    {
        MarkError();
        var scene = SceneId.GetCurrentScene;
        if (FlagManager.IsMaintenance || FlagManager.IsHardMaintenance)
        {
            if (scene != R.Scenes.Maintenance)
                ChangeScene(R.Scenes.Maintenance);
            ViewMono.RefreshAll();
            return;
        }
        if (_IsErrorCatch)
            return;
        _IsErrorCatch = true;
        if (scene == R.Scenes.Maintenance || scene == R.Scenes.VersionUpdate)
            return;

        var linker = new ApiErrorLinker { ExceptionModel = model };
        var isShown = false;
        if (_LoadingScene is null && ViewMono.CanRefresh)
        {
            BindHierarchy.Action<ApiErrorController>(R.Hierarchies.ApiError, controller =>
            {
                isShown = true;
                controller.ActionArgs = linker;
            });
        }
        if (!isShown)
            ChangeScene(R.Scenes.ApiError, linker);
        ViewMono.RefreshAll();
    }

    private static void _OnWarningCallback(RvbExceptionModel model, Action<RvbExceptionModel>? handler)
    {
        MarkError();
        if (FlagManager.IsMaintenance)
            ChangeScene(R.Scenes.Maintenance);
        else
            (handler ?? _OnDefaultException)(model);
        ViewMono.RefreshAll();
    }
}

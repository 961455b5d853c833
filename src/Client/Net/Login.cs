using System.Security.Cryptography;
using System.Text;
using Clubroom.Client.Platform;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Net;

/// <summary>
/// Logs the device in: asks for the server's versions, for the hosts to use while the store reviews this version, for
/// a user id if the device has none, and then for a session. Each way to a session is a login of its own.
/// </summary>
internal sealed class Login(ApiClient client, LoadingStage stage, Action onDone, Action<ApiErrorModel> onError)
{
    private const int AndroidDevice = 1;

    /// <summary>Whether an account that has gone may be replaced: once in a start, never while the game runs.</summary>
    private bool _mayReplaceAccount;
    private bool _isGivenUp;

    /// <summary>The whole way at the start of the game.</summary>
    public void Start()
    {
        _mayReplaceAccount = true;
        AskVersions(AskReview);
    }

    /// <summary>A new session for the same player.</summary>
    public void Renew() => AskVersions(() => WithAccount(LogIn));

    /// <summary>Ends the login without a word: another one has begun.</summary>
    public void GiveUp() => _isGivenUp = true;

    private void AskVersions(Action next) => Send(new VersionGet(), answer =>
    {
        ServerVersions.Set(answer.versions);
        next();
    });

    /// <summary>A server that can't say whether this version is under review doesn't stop the start.</summary>
    private void AskReview()
    {
        stage.Progress = 0.25f;
        if (!RvAppBaseDefines.UseReview)
        {
            FindAccount();
            return;
        }
        var version = ProjectSetting.GetAppVersion;
        var proof = Convert.ToHexStringLower(SHA1.HashData(Encoding.UTF8.GetBytes(version + Constant.ANDROID_REVIEW_SALT)));
        Send(
            new EntrypathPost().Body(new() { client_version = version, cvh = proof, device = AndroidDevice }),
            answer => EnterReview(answer.contents),
            _ => FindAccount());
    }

    private void EnterReview(EntrypathContents? entry)
    {
        if (entry is not { is_review: true })
        {
            FindAccount();
            return;
        }
        if (!IsTrustworthy(entry.api_path) || !IsTrustworthy(entry.resource_path))
        {
            Log.Warning($"The server names hosts that can't be trusted: {entry.api_path} {entry.resource_path}");
            FindAccount();
            return;
        }
        Log.Warning($"審査バージョンです。接続先を変更します。{ApiClient.BaseUrl} -> api:{entry.api_path} resource:{entry.resource_path}");
        if (!FlagManager.IsReview)
            FlagManager.SetReviewFlag(true);
        (ApiClient.BaseUrl, ApiClient.ResourcePath) = (entry.api_path, entry.resource_path);
        ServerVersions.Set(null);
        AskVersions(FindAccount);
    }

    /// <summary>Credentials go only over encrypted lines, or to a server on this machine.</summary>
    private static bool IsTrustworthy(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || (uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback));

    private void FindAccount()
    {
        stage.Progress = 0.5f;
        WithAccount(account =>
        {
            if (account == "")
                CreateAccount();
            else
                LogIn(account);
        });
    }

    private void CreateAccount()
    {
        _mayReplaceAccount = false;
        Send(new UuidGet(), answer =>
        {
            IdentityStore.SetUuid(answer.contents!.uuid);
            LogIn(answer.contents.uuid);
        });
    }

    private void LogIn(string account)
    {
        stage.Progress = 0.75f;
        KpiDeviceIdManager.GetKpiDeviceId(id =>
        {
            client.KpiDeviceId = id;
            Send(new PtgLoginPost().Body(Describe(account)), answer => Finish(answer.contents!), OnLoginError);
        });
    }

    /// <summary>Goes on with the device's user id, empty if it has none. One that can't be read must not lead to a new one unasked.</summary>
    private void WithAccount(Action<string> next)
    {
        string account;
        try
        {
            account = IdentityStore.GetUuid();
        }
        catch (Exception e) when (e is InvalidDataException or LostFileException)
        {
            Log.Warning($"{e.Message} {e.InnerException?.Message}");
            onError(new()
            {
                code = e switch
                {
                    StrangeFileException => RvbExceptionCode.PlayerDataStrangeException,
                    LostFileException => RvbExceptionCode.PlayerDataLostException,
                    _ => RvbExceptionCode.ClientException,
                },
                message = RvbExceptionMessage.CRITICAL_MESSAGE,
            });
            return;
        }
        next(account);
    }

    private PtgLoginSchemaPost Describe(string account) => new()
    {
        token = account,
        client_version = ProjectSetting.GetAppVersion,
        device_id = Device.Id,
        device_info = Encoding.UTF8.GetString(ApiJson.Write(Device.Describe())),
        kpi_device_id = client.KpiDeviceId,
        log_platform = "Android",
    };

    private void OnLoginError(ApiErrorModel error)
    {
        var hasGone = error.code is RvbExceptionCode.ACCOUNT_DELETE_CODE or RvbExceptionCode.ACCOUNT_MOVED_CODE;
        if (hasGone && IdentityStore.GoBack())
        {
            WithAccount(LogIn);
        }
        else if (hasGone && _mayReplaceAccount)
        {
            if (error.code == RvbExceptionCode.ACCOUNT_MOVED_CODE)
                MoveNotice.Leave();
            CreateAccount();
        }
        else
        {
            onError(error);
        }
    }

    private void Finish(PtgLoginContents player)
    {
        IdentityStore.Settle();
        ApiClient.UserId = $"{player.user_id}";
        LocalizeUtil.SetLanguageType((Language)player.language_type);
        stage.Done();
        onDone();
    }

    private void Send<TAnswer>(IRequest<TAnswer> request, Action<TAnswer> onSuccess, Action<ApiErrorModel>? onRefusal = null)
    {
        Action<T> UnlessGivenUp<T>(Action<T> action) => value =>
        {
            if (!_isGivenUp)
                action(value);
        };
        var call = new ApiClient.Call(request.Parameters, UnlessGivenUp<object>(answer => onSuccess((TAnswer)answer)), UnlessGivenUp(onRefusal ?? onError));
        client.Send(call with { IsLogin = true });
    }
}

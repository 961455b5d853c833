using System.Collections;
using System.Text.RegularExpressions;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Ciphers;

namespace Clubroom.Client.Delivery;

/// <summary>Why a download came to nothing: the game's error code and what goes into its report.</summary>
public sealed record DeliveryError(ulong Code, ApiErrorModel Api);

/// <summary>
/// Keeps the game's master tables: fetches those that changed, stores them enciphered and serves them whole, each read
/// once between two scene changes.
/// </summary>
public static partial class MasterManager
{
    private static readonly Dictionary<Type, Array> Tables = [];
    private static string _appKey = "";
    private static string _assetHost = "";

    public static void Init(string appKey, string assetHost)
    {
        (_appKey, _assetHost) = (appKey, assetHost.TrimEnd('/'));
        MasterUtil.Tables = new StoredTables();
    }

    /// <summary>Whether all tables have been stored since the server last changed its list.</summary>
    public static bool IsListCurrent => ServerVersions.Get()?.resource is { } version && new LocalDataInterface().Load(LocalDataKeys.MasterListVer, "") == version;

    /// <summary>All tables of the present list are stored.</summary>
    public static void RememberList() => new LocalDataInterface().Save(LocalDataKeys.MasterListVer, ServerVersions.Get()?.resource ?? "");

    /// <summary>Whether the stored table differs from the server's, can't be read or isn't there.</summary>
    public static bool NeedsUpdate(MasterInfoItem table)
    {
        if (!IsTableName(table.name))
            return true;
        try
        {
            using var file = new SecureFileStore();
            return !file.Open(RvAppBaseDefines.GetMasterPath + table.name, SecureFileStore.OpenMode.Read, true) || file.ReadString() != table.md5;
        }
        catch (Exception error)
        {
            Log.Warning($"The stored {table.name} is broken: {error.Message}");
            return true;
        }
    }

    /// <summary>Fetches a table and stores it. Exactly one of the callbacks is called.</summary>
    public static void Download(MasterInfoItem table, Action onStored, Action<DeliveryError> onError) =>
        Routines.Start(FetchAndStore(table, onStored, onError));

    /// <summary>The whole table, the same array until the next scene change; empty when it is missing or broken.</summary>
    public static T[] GetTable<T>() where T : class
    {
        if (!Tables.TryGetValue(typeof(T), out var table))
            Tables[typeof(T)] = table = LoadTableFromFile<T>();
        return (T[])table;
    }

    public static void ClearCache() => Tables.Clear();

    private static IEnumerator FetchAndStore(MasterInfoItem table, Action onStored, Action<DeliveryError> onError)
    {
        var name = DataCipher.HmacHex(table.name, _appKey);
        var language = LocalizeUtil.GetLanguageType.ToString().ToLowerInvariant();
        using var request = new WebRequest($"{_assetHost}/data/masterdata/{language}/{name}.{table.md5}") { Patience = AssetManager.Patience };
        yield return request.Send();

        var error = request.Error is null
            ? Store(table, request.Data)
            : Fail(RvbExceptionMessage.ASSET_LOAD_ERROR_MESSAGE, $"【Download Exception】{request.Error}\n【LoadingUrl】{request.Url}");
        if (error is null)
            onStored();
        else
            onError(error);
    }

    private static DeliveryError? Store(MasterInfoItem table, byte[] content)
    {
        if (!IsTableName(table.name))
            return Fail("データの読み込みに失敗しました", $"'{table.name}' is no table");
        try
        {
            if (MasterTableFile.Unpack(content, _appKey) is not { } rows)
                return Fail("データの読み込みに失敗しました", "Masterdata Decrypt Error");

            using var file = new SecureFileStore();
            if (file.Open(RvAppBaseDefines.GetMasterPath + table.name, SecureFileStore.OpenMode.Write, true))
            {
                file.WriteString(table.md5);
                file.WriteBytes(rows);
                if (file.Close())
                    return null;
            }
            return Fail(RvbExceptionMessage.ASSET_LOAD_ERROR_MESSAGE, $"{table.name} can't be stored") with { Code = RvbExceptionCode.InsufficientStorageException };
        }
        catch (InvalidDataException error)
        {
            return Fail("データの読み込みに失敗しました", error.Message);
        }
    }

    private static DeliveryError Fail(string message, string details) => new(
        RvbExceptionCode.MasterLoadException,
        new() { message = message, debug = new() { endpoint = nameof(MasterManager), input_message = details } });

    private static T[] LoadTableFromFile<T>() where T : class
    {
        try
        {
            using var file = new SecureFileStore();
            if (file.Open(RvAppBaseDefines.GetMasterPath + MasterTable.NameOf(typeof(T)), SecureFileStore.OpenMode.Read, true))
            {
                file.ReadString();
                return MasterTable.Read<T>(file.ReadBytes());
            }
            Log.Error($"master load type[{typeof(T).FullName}] not found!");
        }
        catch (Exception error)
        {
            Log.Error($"master load type[{typeof(T).FullName}] is broken!", error);
        }
        // At the next start the server's list is read again, and with it the table.
        new LocalDataInterface().Save(LocalDataKeys.MasterListVer, "");
        return [];
    }

    /// <summary>A server's name for a table becomes a file's name, so it may hold nothing else.</summary>
    private static bool IsTableName(string name) => TableName().IsMatch(name);

    [GeneratedRegex(@"\A[A-Za-z0-9]+\z")]
    private static partial Regex TableName();

    /// <summary>What the lookups that client and server share read on the client.</summary>
    private sealed class StoredTables : IMasterTables
    {
        public T[] GetTable<T>() where T : class => MasterManager.GetTable<T>();
    }
}

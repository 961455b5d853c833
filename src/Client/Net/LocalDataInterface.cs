/*
 * Keeps a table of typed values in memory and mirrors it, encrypted, in one file below the data
 * folder. Making an instance reads the file if its path is not the one loaded last; from then on
 * the instances work on the same static table, so loading a value never touches the disk. A save
 * or delete that changes something writes the whole table anew through SecureFileStore, which
 * replaces the old file only in Close.
 */
using System.Security.Cryptography;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Net;

/// <summary>The player's settings and resume points on this machine: whole numbers, floats, texts and flags by key.</summary>
public sealed class LocalDataInterface
{
    // Everyone shares the values of the one file, which is read at the first use.
    private static OrderedDictionary<LocalDataKeys, object?> _values = [];
    private static string? _loadedFile;
    /// <summary>
    /// The result of the last write. While it is false, before the first write or after a failed
    /// one, the next save writes even an unchanged value.
    /// </summary>
    private static bool _isSaved;

    public LocalDataInterface()
    {
        if (_loadedFile != GetLocalDataPath)
            LoadFile();
    }

    /// <summary>
    /// These numbers stand in the file before each value, with String as 3 and Bool as 4, so new
    /// types belong at the end.
    /// </summary>
    private enum DataTypes { Int = 1, Float, String, Bool }

    public static string GetLocalDataPath => AppFolders.Data + "/local.dat";

    public bool KeyExists(LocalDataKeys key) => _values.ContainsKey(key);

    /// <summary>
    /// The type argument picks the private generic method; without it the overload would call
    /// itself without end.
    /// </summary>
    public int Load(LocalDataKeys key, int defaultValue) => Load<int>(key, defaultValue);
    public float Load(LocalDataKeys key, float defaultValue) => Load<float>(key, defaultValue);
    public bool Load(LocalDataKeys key, bool defaultValue) => Load<bool>(key, defaultValue);
    public string? Load(LocalDataKeys key, string? defaultValue) => Load<string?>(key, defaultValue);

    public void Save(LocalDataKeys key, int value) => SaveValue(key, value);
    public void Save(LocalDataKeys key, float value) => SaveValue(key, value);
    public void Save(LocalDataKeys key, bool value) => SaveValue(key, value);
    public void Save(LocalDataKeys key, string? value) => SaveValue(key, value);

    /// <summary>Forgets some values, all at once.</summary>
    public void Delete(params LocalDataKeys[] keys)
    {
        // Count runs Remove on each key, so a single write covers them all; Any would stop at the
        // first key found.
        if (keys.Count(_values.Remove) > 0)
            _isSaved = WriteFile();
    }

    private static T Load<T>(LocalDataKeys key, T defaultValue)
    {
        if (!_values.TryGetValue(key, out var value))
            return defaultValue;
        // No conversion takes place: an int asked for as a float gives the default, and so does a
        // stored null.
        if (value is T found)
            return found;
        Log.Error($"LocalDataInterface.Load<{typeof(T).Name}>({key}) type failed!\nvalue is {value?.GetType().Name ?? "null"}\nreturn default value.");
        return defaultValue;
    }

    private static void SaveValue(LocalDataKeys key, object? value)
    {
        // Equals compares boxed values with their types: 5 after 5 is skipped, 5f after 5 is
        // written.
        if (_isSaved && _values.TryGetValue(key, out var old) && Equals(old, value))
            return;
        _values[key] = value;
        _isSaved = WriteFile();
    }

    private static bool WriteFile()
    {
        using var file = new SecureFileStore();
        if (!file.Open(GetLocalDataPath, SecureFileStore.OpenMode.Write, isEncrypted: true))
            return false;
        // Nulls match no case in Write and leave no entry, so they must not be counted either.
        // After the next load such a key is absent.
        file.WriteInt(_values.Count(entry => entry.Value is not null));
        foreach (var (key, value) in _values)
            Write(file, key, value);
        return file.Close();
    }

    private static void Write(SecureFileStore file, LocalDataKeys key, object? value)
    {
        void Begin(DataTypes type)
        {
            file.WriteInt((int)key);
            file.WriteInt((int)type);
        }

        switch (value)
        {
            case int number:
                Begin(DataTypes.Int);
                file.WriteInt(number);
                break;
            case float real:
                Begin(DataTypes.Float);
                file.WriteFloat(real);
                break;
            case string text:
                Begin(DataTypes.String);
                file.WriteString(text);
                break;
            case bool flag:
                Begin(DataTypes.Bool);
                file.WriteBool(flag);
                break;
        }
    }

    /// <summary>
    /// Notes the path before reading, so an instance made during or after a failed load does not
    /// start another one.
    /// </summary>
    private static void LoadFile()
    {
        (_loadedFile, _values) = (GetLocalDataPath, []);
        if (!SecureFileStore.Exists(GetLocalDataPath))
            return;

        if (ReadFile())
            return;
        Log.Error("ローカルデータの数が合いません。データのリセットを実施してください。");
        SrvnException.Throw("The local data is damaged.");
        PutAside();
    }

    /// <summary>What can be read is read, up to the damage.</summary>
    private static bool ReadFile()
    {
        using var file = new SecureFileStore();
        if (!file.Open(GetLocalDataPath, SecureFileStore.OpenMode.Read, isEncrypted: true))
            return false;
        try
        {
            // A file that ends too early throws EndOfStreamException, an IOException, and so
            // counts as damaged.
            for (var left = file.ReadInt(); left > 0; left--)
                ReadEntry(file);
            return true;
        }
        catch (Exception e) when (e is IOException or FormatException or CryptographicException)
        {
            return false;
        }
    }

    private static void ReadEntry(SecureFileStore file)
    {
        // The number is not checked: a key without a member is kept and written back.
        var key = (LocalDataKeys)file.ReadInt();
        var type = (DataTypes)file.ReadInt();
        switch (type)
        {
            case DataTypes.Int:
                _values[key] = file.ReadInt();
                break;
            case DataTypes.Float:
                _values[key] = file.ReadFloat();
                break;
            case DataTypes.String:
                _values[key] = file.ReadString();
                break;
            case DataTypes.Bool:
                _values[key] = file.ReadBool();
                break;
            default:
                Log.Error($"{key} is unknown type {type}");
                // Each value in an encrypted file is one string, whatever its type, so this moves
                // on to the next entry.
                file.ReadString();
                break;
        }
    }

    /// <summary>Keeps the damaged file, from which the rest may still be rescued, and saves what could be read.</summary>
    private static void PutAside()
    {
        // SafeFile needs the hashed name on disk. The move comes first because WriteFile writes to
        // the same path.
        var file = SecureFileStore.DiskPath(GetLocalDataPath);
        SafeFile.Move(file, file + ".damaged");
        _isSaved = WriteFile();
    }
}

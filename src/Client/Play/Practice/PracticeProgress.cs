using System.Text;
using System.Text.Json;

namespace Clubroom.Client.Play.Practice;

/// <summary>Remembers on this device how far the last practice has come, so that it can go on there.</summary>
internal sealed class PracticeProgress
{
    private readonly LocalDataInterface _local;
    private readonly Mark _mark;

    /// <param name="wave">How far the practice is known to have come at least.</param>
    public PracticeProgress(LocalDataInterface local, string uuId, int wave)
    {
        _local = local;
        var stored = Read(local.Load(LocalDataKeys.PracticePauseWave, ""));
        _mark = new() { UuId = uuId, Wave = Math.Max(wave, stored?.UuId == uuId ? stored.Wave : 0) };
    }

    public int Wave
    {
        get => _mark.Wave;
        set
        {
            _mark.Wave = value;
            _local.Save(LocalDataKeys.PracticePauseWave, Encoding.UTF8.GetString(ApiJson.Write(_mark)));
        }
    }

    private static Mark? Read(string? json)
    {
        try
        {
            return string.IsNullOrEmpty(json) ? null : ApiJson.Read<Mark>(Encoding.UTF8.GetBytes(json));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private sealed class Mark
    {
        public string UuId = "";
        public int Wave;
    }
}

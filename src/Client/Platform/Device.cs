using System.Runtime.InteropServices;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Platform;

/// <summary>What the server learns of the machine that the game runs on.</summary>
public static class Device
{
    private const string IdKey = "device";

    /// <summary>A random id of this installation; it says nothing of machine or player.</summary>
    public static string Id
    {
        get
        {
            if (Preferences.Get(IdKey) is { Length: > 0 } known)
                return known;
            var id = Guid.NewGuid().ToString("N");
            Preferences.Set(IdKey, id);
            return id;
        }
    }

    public static PtgLoginDeviceInfoPost Describe() => new()
    {
        model = RuntimeInformation.OSDescription,
        cpu = $"{RuntimeInformation.ProcessArchitecture}:{Environment.ProcessorCount}",
        memory = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20),
    };
}

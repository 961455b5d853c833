using Clubroom.Engine.Files;
using SkiaSharp;

namespace Clubroom.Client.Platform;

/// <summary>Keeps pictures to share, small enough to be posted somewhere.</summary>
public static class ScreenShotManager
{
    private const int MAX_BYTE_SIZE = 3_000_000;
    private const float TEX_RESIZE_SCALE = 0.9f;

    /// <summary>Keeps what the screen shows.</summary>
    public static void Capture(Action<string> action, Action? timeOutAction = null)
    {
        var screen = Screen.Capture();
        Save(screen.Image, action, timeOutAction);
        screen.Destroy();
    }

    /// <param name="action">Gets the file, which is an ordinary picture.</param>
    /// <param name="timeOutAction">Runs if the picture can't be kept; without it the player is told.</param>
    public static void Save(SKImage picture, Action<string> action, Action? timeOutAction = null)
    {
        // The folder holds the newest picture only.
        var folder = Path.Combine(AppFolders.Data, Constant.SCREENSHOT_FILE_NAME);
        SecureFileStore.Delete(folder + "/");
        var path = Path.Combine(folder, $"{Constant.SCREENSHOT_FILE_NAME}{DateTime.Now:yyyy-M-d_HHmmss}{Constant.FILE_FORMAT}");

        using var file = new SecureFileStore();
        if (file.Open(path, SecureFileStore.OpenMode.Write, isEncrypted: false))
        {
            file.WriteRawBytes(Encode(picture));
            if (file.Close())
            {
                action(SecureFileStore.DiskPath(path));
                return;
            }
        }
        if (timeOutAction is not null)
            timeOutAction();
        else
            RvbExceptionManager.ThrowException(Protocol.Api.RvbExceptionCode.TimeOutException, RvbExceptionMessage.TIMEOUT_ERROR_MESSAGE,
                RvbExceptionManager.CreateDebugModel("スクリーンショットの作成失敗"));
    }

    internal static byte[] Encode(SKImage screen, int maxSize = MAX_BYTE_SIZE)
    {
        var png = screen.ToPng();
        for (var (width, height) = (screen.Width, screen.Height); png.Length >= maxSize && Math.Min(width, height) > 1;)
        {
            (width, height) = ((int)(width * TEX_RESIZE_SCALE), (int)(height * TEX_RESIZE_SCALE));
            using var smaller = screen.Resize(width, height);
            png = smaller.ToPng();
        }
        return png;
    }
}

/*
 * Sends a desktop note over a private D-Bus session and reads with `dbus-monitor` what went over
 * the bus; without a usable bus, `Send` must answer false instead of throwing.
 */
using System.Diagnostics;
using Clubroom.Engine.Window;

namespace Clubroom.Engine.Tests.Window;

public sealed class DesktopNotesTests
{
    [Fact]
    public async Task A_real_bus_understands_a_note_and_says_that_nobody_shows_it()
    {
        Assert.SkipUnless(File.Exists("/usr/bin/dbus-daemon") && File.Exists("/usr/bin/dbus-monitor"), "This machine has no D-Bus.");
        using var bus = Start("dbus-daemon", "--session", "--nofork", "--print-address=1");
        // The daemon prints its address once it is ready, so reading the line also waits for it.
        var address = bus.StandardOutput.ReadLine()!;
        using var listener = Start("dbus-monitor", "--address", address, "interface=org.freedesktop.Notifications");
        try
        {
            // It says its own name as soon as it listens.
            listener.StandardOutput.ReadLine();

            // The note reaches the bus, but no notification service runs on this one, hence false.
            Assert.False(await DesktopNotes.Send(address, "Clubroom", "スタミナ回復", "スタミナが最大まで回復しました。"));

            // Reading is lazy and ends at the `int32`, the timeout that closes a notification
            // call. Reading on would block, since nothing more comes; 40 lines are the limit.
            string[] heard = [.. Enumerable.Range(0, 40).Select(_ => listener.StandardOutput.ReadLine()!.Trim()).TakeWhile(line => !line.StartsWith("int32"))];
            Assert.Contains("string \"スタミナ回復\"", heard);
            Assert.Contains("string \"スタミナが最大まで回復しました。\"", heard);
        }
        finally
        {
            // Disposing a `Process` lets go of the handle but does not end the program.
            listener.Kill();
            bus.Kill();
        }
    }

    [Theory]
    [InlineData("")]
    [InlineData("tcp:host=localhost,port=1")]
    [InlineData("unix:path=/nowhere/bus")]
    public async Task Without_a_bus_there_is_no_note(string address) => Assert.False(await DesktopNotes.Send(address, "", "", ""));

    private static Process Start(string program, params string[] arguments) => Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
}

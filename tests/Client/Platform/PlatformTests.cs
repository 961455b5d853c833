/*
 * Tests what the client asks of the platform around it: tracking, notifications, screenshots and
 * game services. Much of this is static, so Dispose cancels pending notes and puts the native game
 * services back. Time passes only through Pass, which runs frames, so no test waits for real
 * seconds. Tests of SocialPlatformManager put a PreparedServices in place of the native services,
 * while others use NativeSocialPlatform directly and check what it keeps in files.
 */
using Clubroom.Client.Net;
using Clubroom.Client.Platform;
using Clubroom.Client.Screens.Frame;
using Clubroom.Client.Tests.Ui;
using Clubroom.Client.Ui.Gestures;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Window;
using SkiaSharp;
using static Define.MobileNotification;

namespace Clubroom.Client.Tests.Platform;

public sealed class PlatformTests : IDisposable
{
    private readonly GameFiles _files = new();

    public void Dispose()
    {
        MobileNotificationManager.CancelPendingNotificationAll();
        SocialPlatformManager.Platform = new NativeSocialPlatform();
        _files.Dispose();
    }

    [Fact]
    public void Nobody_is_asked_whether_they_may_be_tracked()
    {
        // Starts at 0, so the -1 shows that the callback ran before the request returned.
        var answer = 0;
        ATTrackingManager.RequestTrackingAuthorization(status => answer = status);
        ATTrackingManager.RequestTrackingAuthorization(null);
        Assert.Equal((-1, -1), (answer, ATTrackingManager.GetTrackingAuthorizationStatus()));
    }

    [Fact]
    public void Of_two_notes_of_a_kind_the_later_one_comes_and_unwanted_ones_change_nothing()
    {
        // App.Notice is static, so a note of an earlier test is cleared first.
        App.Notify("", "");
        MobileNotificationManager.SendNotification(NotificationId.Sp, 2);
        MobileNotificationManager.SendNotification(NotificationId.Sp, 10);
        new LocalDataInterface().Save(LocalDataKeys.LocalNotificationSpRecovery, false);
        MobileNotificationManager.SendNotification(NotificationId.Sp, 1);

        // By 9 seconds the note planned for 2 would have come, and so would the one for 1 that was
        // sent with the setting off. Only the one for 10 is left, and it comes within the next 2
        // seconds.
        Pass(9);
        Assert.Equal("", App.Notice.Title);
        Pass(2);
        Assert.Equal((SP_RECOVERY_TITLE, SP_RECOVERY_BODY), App.Notice);
        Assert.Empty(MobileNotificationManager.GetPendingNotifications);
    }

    [Fact]
    public void After_a_restart_notes_follow_from_what_the_server_tells()
    {
        // Stamina lacks one point, which comes in 5 seconds, so its note is due then. SP is full
        // at 3 of 3 and gets no note.
        HeaderInfo.SetData(new() { UserStatus = new() { CurrentStamina = 9, MaxStamina = 10, StaminaRecoverySecondTime = 5, StaminaRecoveryIntervalSec = 60, CurrentSp = 3, MaxSp = 3 } });
        MobileNotificationManager.PlanRecoveryNotifications();

        Assert.Equal([NotificationId.Stamina], MobileNotificationManager.GetPendingNotifications);
        Pass(6);
        Assert.Equal((STAMINA_RECOVERY_TITLE, STAMINA_RECOVERY_BODY), App.Notice);
    }

    [Fact]
    public void Only_the_newest_screenshot_is_kept_as_a_readable_picture()
    {
        var paths = new List<string>();
        ScreenShotManager.Capture(paths.Add);
        ScreenShotManager.Capture(paths.Add);

        using var picture = Pictures.Decode(File.ReadAllBytes(paths[1]));
        Assert.Equal(Screen.Width, picture!.Width);
        // The first picture must be gone from the folder once the second is taken.
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(paths[1])!));
    }

    [Fact]
    public void Large_screenshots_shrink_until_they_fit()
    {
        using var surface = SKSurface.Create(new SKImageInfo(200, 100));
        var random = new Random(1);
        // Fills all 200 x 100 pixels with opaque random colours, because noise compresses badly
        // and so goes over the size limit. The fixed seed draws the same picture each time.
        for (var i = 0; i < 20_000; i++)
            surface.Canvas.DrawPoint(i % 200, i / 200, new SKColor((uint)random.Next() | 0xFF000000));
        using var noise = surface.Snapshot();

        using var picture = Pictures.Decode(ScreenShotManager.Encode(noise, maxSize: 50_000));
        Assert.InRange(picture!.Width, 100, 180);
        // Width and height shrink together, so 200 x 100 keeps its ratio of 2, give or take what
        // rounding does.
        Assert.Equal(2, picture.Width / (float)picture.Height, 0.1f);
    }

    [Fact]
    public void Game_services_refuse_before_the_login_and_keep_what_they_got()
    {
        ISocialPlatform platform = new NativeSocialPlatform();
        platform.Save("早すぎ", (isSaved, reason) => Assert.True(!isSaved && reason != ""));
        platform.Auth((isIn, _) => Assert.True(isIn));
        // Nothing has been saved yet, so even after the login there is a reason instead of a text.
        platform.Load((_, reason) => Assert.NotEqual("", reason));
        platform.Save("引き継ぎ", (isSaved, _) => Assert.True(isSaved));

        _files.Restart();
        // The text must come back although this file is damaged and the platform object is a new
        // one.
        File.WriteAllText(Path.Combine(AppFolders.Data, "../services"), "damaged");
        platform = new NativeSocialPlatform();
        platform.Auth((_, _) => { });
        (string, string)? loaded = null;
        // Stays null if the callback never comes, so the test fails then too.
        platform.Load((text, reason) => loaded = (text, reason));
        Assert.Equal(("引き継ぎ", ""), loaded);
    }

    [Fact]
    public void Game_services_take_along_what_the_client_kept_in_its_own_folder()
    {
        // The store is closed before the platform is built, so that the file is complete when the
        // services look for it.
        using (var old = new SecureFileStore())
        {
            old.Open(Path.Combine(AppFolders.Data, Constant.inherit_data), SecureFileStore.OpenMode.Write, isEncrypted: true);
            old.WriteString("""{"Achievements":["first"],"Data":"a key"}""");
            old.Close();
        }
        ISocialPlatform platform = new NativeSocialPlatform();
        platform.Auth((_, _) => { });
        string[] achieved = [];
        platform.LoadAchievements((_, ids) => achieved = ids!);
        Assert.Equal(["first"], achieved);
        Assert.NotEqual("", platform.UserId);
    }

    [Fact]
    public void A_sign_in_that_comes_too_late_is_nobodys()
    {
        using var stage = new WidgetStage("<object name='Anything' size='9x9' view='FlickView'><HitArea/><RvbMultiTouchInput/></object>");
        stage.Get<ViewMono>().InstantiateAfterBind(new FlickViewModel());
        var services = new PreparedServices();
        SocialPlatformManager.Platform = services;
        var told = new List<bool>();
        SocialPlatformManager.Auth((isSignedIn, _) => told.Add(isSignedIn));
        services.Answer!(true, "");
        SocialPlatformManager.Auth((isSignedIn, _) => told.Add(isSignedIn));
        // Nobody answers the second sign-in in this time, so its caller is told false. The true
        // that follows must not reach it as a second answer.
        stage.Wait(40);
        services.Answer!(true, "");
        Assert.Equal([true, false], told);
    }

    [Theory]
    [InlineData("")]
    [InlineData("damaged")]
    [InlineData("bm90IGVuY2lwaGVyZWQ=")]
    public void What_the_game_services_hold_is_only_taken_whole(string saved)
    {
        SocialPlatformManager.Platform = new PreparedServices { Saved = saved };
        (string Text, string Reason) loaded = default;
        // Whatever the services hold here, IdentityStore must not accept what Load makes of it.
        SocialPlatformManager.Load((text, reason) => loaded = (text, reason));
        Assert.False(IdentityStore.TakeOver(loaded.Text!));

        SocialPlatformManager.Save("an identity", (_, _) => { });
        // What is stored differs from the text that was given to Save, yet Load gives that text
        // back.
        Assert.NotEqual("an identity", ((PreparedServices)SocialPlatformManager.Platform).Saved);
        SocialPlatformManager.Load((text, reason) => loaded = (text, reason));
        Assert.Equal(("an identity", ""), loaded);
    }

    private static void Pass(int seconds)
    {
        // Ten frames of 0.1 seconds make one second of game time, so Pass(9) runs 90 frames.
        for (var i = 0; i < seconds * 10; i++)
            GameLoop.Run(0.1);
    }
}

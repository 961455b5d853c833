/*
 * Checks four static helpers of the client: project settings, constants, localized texts and
 * analytics events. The settings test writes to disk, so a GameFiles object gives it a data folder
 * that is deleted again on disposal. The others work in memory, yet through static state: the text
 * test puts its rows into MasterUtil.Tables and an object into the active scene, and the event
 * test listens to a static event. A test that adds to such state has to take back what the next
 * one could notice.
 */
using Clubroom.Client.Analytics;
using Clubroom.Client.Platform;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Files;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Masters;
using Clubroom.Server.Tests;
using MasterModel;

namespace Clubroom.Client.Tests.Framework;

public sealed class SettingsTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test, so no test sees the settings file
    /// that another has saved.
    /// </summary>
    private readonly GameFiles _files = new();

    public void Dispose() => _files.Dispose();

    [Fact]
    public void Settings_are_kept_enciphered_and_a_damaged_file_is_told_and_written_anew()
    {
        new ProjectSetting { ApiUrl = "http://127.0.0.1:1/", AppKey = "the key", RawResourceDir = ["^Raw/.*mp4$"] }.Save();
        ProjectSetting.Init(() => { });
        // The last two values were not set above: they are the defaults, and must outlive the
        // round trip through the file.
        Assert.Equal(("the key", true, 0.25f), (ProjectSetting.GetAppKey, ProjectSetting.GetIsApiEncrypt, ProjectSetting.GetSoundSeStopFadeTime));
        Assert.True(ProjectSetting.IsRawDir("Raw/a.mp4"));
        Assert.False(ProjectSetting.IsRawDir("Raw/a.png"));
        Assert.False(ProjectSetting.IsMouthMotionDir("Raw/a.mp4"));

        var file = AppFolders.Data + "/psf.bytes";
        Assert.DoesNotContain("127.0.0.1", File.ReadAllText(file));
        new ProjectSetting().Save();
        File.WriteAllText(file, "damaged");
        var called = false;
        // The message has to name the file, and the callback must not run, since there are no
        // settings to go on with.
        Assert.Contains("psf.bytes", Assert.Throws<InvalidDataException>(() => ProjectSetting.Init(() => called = true)).Message);
        Assert.False(called);
        // Nothing has repaired the file in between, so this call can succeed only because the
        // failed one replaced the damaged content.
        ProjectSetting.Init(() => called = true);
        Assert.True(called);
    }

    [Fact]
    public void Constants_come_from_the_first_table_that_has_them()
    {
        // Covers what a table may hold: a third field, which is dropped, a line without a comma,
        // which is skipped, a missing table, and both kinds of line ending. KEY stands in two
        // tables and keeps "first".
        var texts = Constant.Parse(["KEY,first,dropped\r\nA remark\r\n", null, "KEY,second\nOTHER,2"]);
        Assert.Equal(new Dictionary<string, string> { ["KEY"] = "first", ["OTHER"] = "2" }, texts);

        // Reading with a null target works for static properties, so an instance property of type
        // string added to Constant would make this step throw.
        var getters = typeof(Constant).GetProperties().Where(p => p.PropertyType == typeof(string));
        Assert.All(getters, getter => Assert.NotEqual("", getter.GetValue(null)));
    }

    [Fact]
    public void Texts_come_from_the_tables_and_before_them_from_what_is_built_in()
    {
        // The verbatim string holds a backslash and an n, not a line break; turning them into one
        // is part of what is tested.
        MasterUtil.Tables = new TestContent(
            new MstUiLocalizeJa("[@#数]", @"{$value1}個\n{$color1}のこり{$value2}"), new MstUiLocalizeJa("[@#率]", "{0}/{1}"));

        // Placeholders count from 1. With one value given, {$value1} becomes 3 while {$value2} has
        // nothing to take and stays as written.
        Assert.Equal("3個\n<color=#DF204BFF>のこり{$value2}", LocalizeUtil.GetUILocalizeText("[@#数]", ["3"], [ColorPalette.Red]));
        // A key found nowhere gives an empty text here, whereas GetUIFormatText further down gives
        // back the key itself.
        Assert.Equal("", LocalizeUtil.GetUILocalizeText("[@#無]"));
        Assert.NotEqual("", LocalizeUtil.GetUILocalizeText("[@#エラーポップアップ_3.ゲーム内共通_サーバーエラータイトル]"));

        string[] counts = ["1", "2"];
        // The colour goes around the first value and not the whole text. The next assertion makes
        // sure that the tags were not written into the caller's array.
        Assert.Equal("<color=#DF204BFF>1</color>/2", LocalizeUtil.GetUIFormatText("[@#率]", counts, ColorPalette.Red));
        Assert.Equal(["1", "2"], counts);
        Assert.Equal("[@#無]", LocalizeUtil.GetUIFormatText("[@#無]", []));

        var button = new SceneObject("Button");
        var label = new SceneObject("Label", button).Add<Label>();
        // The key is set while the button is still outside the scene; the text reaches the label
        // of the child once the button has moved in. No values are given, so the placeholders stay
        // visible.
        button.Add<LocalizeTMP>().MstLocalizeKey = "[@#率]";
        button.MoveTo(Scene.Active);
        Assert.Equal("{0}/{1}", label.Text);
        button.Destroy();
    }

    private enum Mood { Good }

    /// <summary>
    /// Gives Deed an inherited field. It is sent after Deed's own fields, and its digits arrive as
    /// 12, without the leading zeros.
    /// </summary>
    private class Base
    {
        public string app = "0012";
    }

    private sealed class Deed : Base
    {
        public Mood mood = Mood.Good;
        public string? note = null;
        public int count = 3;
    }

    /// <summary>
    /// A bool is neither a whole number nor a text, so a record with one is refused as a whole.
    /// </summary>
    private sealed class Unsendable
    {
        public bool flag = true;
    }

    [Fact]
    public void Events_carry_whole_numbers_texts_or_nothing()
    {
        var sent = new List<string>();
        void Note(string name, IReadOnlyList<KeyValuePair<string, object?>> parameters) => sent.Add($"{name}: {string.Join(' ', parameters)}");
        FirebaseManager.EventSent += Note;
        FirebaseManager.TrySendAnalyticsData("deed", new Deed());
        Assert.Throws<NotSupportedException>(() => FirebaseManager.TrySendAnalyticsData("deed", new Unsendable()));
        // An anonymous type has properties and no public fields, and is refused even though its
        // value is a whole number.
        Assert.Throws<NotSupportedException>(() => FirebaseManager.TrySendAnalyticsData("deed", new { count = 3 }));
        // Screens go on, whatever is wrong with the record.
        KpiEvents.Send("deed", () => new Unsendable());
        // The record is built inside Send, so an exception from the building is held back just
        // like one from the sending.
        KpiEvents.Send("deed", () => throw new InvalidCastException());
        FirebaseManager.EventSent -= Note;
        // One entry for five attempts: a refused record raises no event, not even with part of its
        // fields. The null note is sent as a key without a value.
        Assert.Equal(["deed: [mood, Good] [note, ] [count, 3] [app, 12]"], sent);
    }
}

using RvAppBase.Adv;

namespace Clubroom.Client.Tests.Story;

/// <summary>How the lines of a script become pages. Stored scripts rely on every oddity.</summary>
public sealed class ParserTests
{
    /// <summary>Pages are parted by "|", the steps of a page by "+"; a step is its commands, its pause and what is said.</summary>
    [Theory]
    [InlineData("はい\nそう\n---\nうん", "はい/そう|うん")]
    [InlineData("はい\n---", "はい|")]
    [InlineData("はい\n---\n---\nうん", "はい|うん")]
    [InlineData("@Bg(6)\n---(0.5)>\nはい\n--->\nうん", "BackGround+0.5 はい+うん")]
    [InlineData("はい // 明るく\n// だれ？\nうん", "はい /うん")]
    [InlineData("/* 下書き\nまだ\n*/\nはい", "はい")]
    [InlineData("/* 下書き */\nまだ\n*/\nはい", "はい")]
    [InlineData("ひとつ\n#---(\"行く\")\nふたつ\n---#\nみっつ", "ひとつ|[行く]ふたつ|みっつ")]
    [InlineData("#---(\"行く\")\nひとつ\n#---(\"走る\")\nふたつ\n---#\nみっつ\n---#\nよっつ", "[行く]ひとつ|[行く走る]ふたつ|[行く]みっつ|よっつ")]
    public void Lines_become_pages_and_steps(string script, string pages) => Assert.Equal(pages, Describe(AdvParser._Parse(script)));

    /// <summary>
    /// Numbers become int, or float when they have a point, and blanks around them are dropped.
    /// Wide brackets and commas inside quotes belong to the text.
    /// </summary>
    [Theory]
    [InlineData("@Chara(\"こはる\",2, 0.5 ,true)", new object[] { "こはる", 2, 0.5f, true })]
    [InlineData("@Select(\"ねえ（笑）、行こう\",\"行く\")", new object[] { "ねえ（笑）、行こう", "行く" })]
    [InlineData("@Bg()", new object[0])]
    [InlineData("@MainTitle", new object[0])]
    public void Brackets_hold_texts_and_numbers(string line, object[] values) => Assert.Equal(values, AdvParser._ParseArgs(line));

    /// <summary>
    /// An unknown command, a broken number, a section without a flag and an empty script all end in
    /// the same exception.
    /// </summary>
    [Theory]
    [InlineData("@Bgg(6)")]
    [InlineData("@Bg(6x)")]
    [InlineData("#---\nはい")]
    [InlineData("")]
    public void What_cannot_be_read_is_named(string script) => Assert.Throws<InvalidDataException>(() => AdvParser._Parse(script));

    /// <summary>
    /// Flags are sorted, so their order in the block doesn't matter to the test.
    /// </summary>
    private static string Describe(AdvData script) => string.Join('|', script.BlockList.Select(block =>
        (block.FlagKeywords.Count > 0 ? $"[{string.Concat(block.FlagKeywords.Order())}]" : "")
        + string.Join('+', block.Entries.Select(entry => Describe(block, entry)))));

    /// <summary>
    /// A step with a pause of 0.5 and one message reads "0.5 はい". The step holds only an index; the
    /// text itself lies in the page's list of messages.
    /// </summary>
    private static string Describe(Block block, Entry entry) =>
        (entry.WaitTime > 0 ? FormattableString.Invariant($"{entry.WaitTime} ") : "")
        + string.Join(',', entry.Commands.Select(command => command.GetType().Name.Replace("Command", "")))
        + (entry.IsMessageQueue ? block.Message.Messages[entry.MessageQueueIndex].Replace('\n', '/') : "");
}

using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Tests.Drawing;

public sealed class LabelTests
{
    [Theory]
    [InlineData("一二三四五六", "一二三四|五六")]
    [InlineData("一二三四、五六", "一二三|四、五六")]
    [InlineData("一二三「四五」", "一二三|「四五」")]
    [InlineData("一二三ちょっと", "一二三|ちょっと")]
    [InlineData("一二Tokyo 三", "一二|Tokyo 三")]
    [InlineData("あの、音楽は", "あの、|音楽は")]
    [InlineData("音楽の部屋", "音楽の|部屋")]
    [InlineData("音を受け取る", "音を|受け取る")]
    [InlineData("夏のおまつり", "夏の|おまつり")]
    [InlineData("あ、秋のもね", "あ、|秋のもね")]
    [InlineData("もも・ゆず", "もも・|ゆず")]
    [InlineData("ぼくはバスで行く", "ぼくはバ|スで行く")]
    [InlineData("一二\n\n三", "一二\n|\n|三")]
    [InlineData("一二三<nobr>四五</nobr>", "一二三|四五")]
    [InlineData("Donaudampfschiff", "Donaud|ampfsch|iff")]
    public void Lines_end_where_Japanese_allows_it_and_between_phrases_where_there_is_room(string text, string lines)
    {
        using var paper = new Paper(200, 200);
        // 81 holds four characters of 20 and no fifth. So 一二三四、 does not fit, and since 、 may not
        // start a line, 四 moves down with it.
        var label = paper.Add<Label>(0, 0, 81, 200);
        label.Text = text;
        // Puts a bar before a glyph whose caret lies lower than that of the glyph before it;
        // heights count upwards, so lower means a smaller Top. Tags have no glyphs and drop out.
        var shown = string.Concat(label.Glyphs.Select((g, i) =>
            (i > 0 && g.Index > 0 && label.CaretAt(g.Index).Top < label.CaretAt(label.Glyphs[i - 1].Index).Top ? "|" : "") + text[g.Index]));
        Assert.Equal(lines, shown);
    }

    /// <summary>Balloons grow to their longest piece rather than tearing it.</summary>
    [Theory]
    [InlineData("音楽の部屋", 100)]
    [InlineData("音楽の部屋だ", 60)]
    [InlineData("あせらないで。休符は、逃げ道だ。", 180)]
    [InlineData("あの、うらがえ……もう一回！ もう一回だけ！", 280)]
    [InlineData("一二三四五六七八九十一二三四五", 160)]
    public void A_text_is_as_wide_as_its_longest_piece(string text, int width)
    {
        using var paper = new Paper(200, 200);
        var label = paper.Add<Label>(0, 0, 81, 200);
        label.Text = text;
        // Fifteen characters need 300, more than the 280 allowed, so they go on two lines of eight
        // and seven: 160.
        Assert.Equal(width, label.WidthWithin(text.Length > 6 ? 280 : 100));
    }

    [Fact]
    public void A_text_takes_another_line_where_there_is_room_rather_than_tearing_a_phrase()
    {
        using var paper = new Paper(200, 200);
        var label = paper.Add<Label>(0, 0, 140, 84);
        label.Text = "一二三、四五六七、八九十。";
        // Two lines of at most seven characters need 140 but tear the middle phrase. A height of
        // 84 has room for three lines, one for each phrase, and the longest has five characters:
        // 100.
        Assert.Equal((140, 100), (label.WidthWithin(140), label.WidthWithin(140, height: 84)));
    }

    [Fact]
    public void Glyphs_name_their_place_in_the_text_and_take_changes()
    {
        using var paper = new Paper(100, 40);
        var label = paper.Add<Label>(0, 0, 100, 40);
        label.Text = "<color=#FF0000>■ </color>二";
        // The opening tag takes places 0 to 14 and the closing one 17 to 24, so the letters are at
        // 15, 16 and 25.
        Assert.Equal([15, 16, 25], label.Glyphs.Select(g => g.Index));
        Assert.Equal([true, false, true], label.Glyphs.Select(g => g.IsVisible));
        Assert.Equal(default, label.Glyphs[1].Center);
        Assert.InRange(label.Glyphs[0].Center.X, 9.9f, 10.1f);
        paper.Draw();
        var middle = (int)label.Glyphs[0].Center.Y;
        Assert.Equal("#FF0000", paper[10, middle]);

        var glyph = label.Glyphs[0];
        glyph.Offset = new Vector2(50, 0);
        glyph.Colour = Colour.Parse("#00FF00");
        label.ApplyGlyphs();
        paper.Draw();
        Assert.Equal(["#000000", "#00FF00"], [paper[10, middle], paper[60, middle]]);

        glyph.Alpha = 0;
        label.ApplyGlyphs();
        // A new label colour keeps the glyph objects and what was set on them; only Regenerate
        // below brings Alpha back to 1.
        label.Colour = Colour.Black;
        paper.Draw();
        Assert.Equal("#000000", paper[60, middle]);
        Assert.Same(glyph, label.Glyphs[0]);

        label.Regenerate();
        Assert.Equal(1, label.Glyphs[0].Alpha);
    }

    [Theory]
    [InlineData("", "")]
    [InlineData("<", "<")]
    [InlineData("<color=#FF", "<color=#FF")]
    [InlineData("</color>a</b", "a</b")]
    [InlineData("<size=>a<size=NaN>", "<size=>a<size=NaN>")]
    [InlineData("<sprite name=\"none\">a", "a")]
    [InlineData("<noparse><b></noparse><b>a", "<b>a")]
    [InlineData("<tag>a", "<tag>a")]
    [InlineData("<i><b></i>a</b>", "a")]
    [InlineData("\uD83D", "\uD83D")]
    [InlineData("a\uDE00\t\0b", "a\uDE00\t\0b")]
    public void Broken_markup_shows_as_text(string text, string shown)
    {
        using var paper = new Paper(200, 40);
        var label = paper.Add<Label>(0, 0, 200, 40);
        label.Text = text;
        _ = label.Glyphs;
        paper.Draw();
        // Low surrogates are left out on both sides, so it does not matter whether one has a glyph
        // of its own.
        Assert.Equal(shown.Where(c => !char.IsLowSurrogate(c)), label.Glyphs.Select(g => text[g.Index]).Where(c => !char.IsLowSurrogate(c)));
    }

    [Fact]
    public void What_does_not_fit_is_cut_or_made_smaller()
    {
        using var paper = new Paper(200, 200);
        // Five characters fit across and two lines of 28 fit in 60, which makes ten; an ellipsis
        // costs one more and leaves nine.
        var label = paper.Add<Label>(0, 0, 100, 60);
        label.Text = "一二三四五六七八九十一二三四五";
        Assert.Equal(15, label.Glyphs.Count);
        label.Overflow = TextOverflow.Cut;
        Assert.Equal(10, label.Glyphs.Count);
        label.Overflow = TextOverflow.Ellipsis;
        Assert.Equal(9, label.Glyphs.Count);
        label.AutoSizes = true;
        Assert.Equal(15, label.Glyphs.Count);
        Assert.InRange(label.CaretAt(0).Height, 13.5f, 14.5f);
    }

    [Fact]
    public void Carets_and_links_are_found_by_place()
    {
        using var paper = new Paper(200, 200);
        var label = paper.Add<Label>(0, 0, 100, 56);
        label.Text = "一二\n<link=shop>三</link>";
        Assert.Equal([0f, 20, 40, 0], new[] { 0, 1, 2, 3 }.Select(i => MathF.Round(label.CaretAt(i).Left)));
        // The second line is the lower one, found at a height of 10; its 三 stands at 14, after a
        // link tag of eleven characters. A point at 15 is past the middle of 一 and gives the next
        // place, 1.
        Assert.Equal([0, 1, 2, 14], new Vector2[] { new(5, 50), new(15, 50), new(90, 50), new(5, 10) }.Select(label.IndexAt));
        Assert.Equal([null, "shop", null], new Vector2[] { new(5, 50), new(5, 10), new(50, 10) }.Select(label.LinkAt));
    }

    [Fact]
    public void Preferred_sizes_hold_the_text_as_it_is()
    {
        using var paper = new Paper(200, 200);
        var label = paper.Add<Label>(0, 0, 60, 30);
        label.Text = "一二三四五";
        // The width is that of the unbroken text, the height that of the text broken at the
        // present 60: two lines.
        Assert.Equal(new Vector2(100, 56), label.PreferredSize);
        label.Transform.Size = label.PreferredSize;
        Assert.Equal(new Vector2(100, 28), label.PreferredSize);
        Assert.Single(label.Glyphs.Select(g => g.Center.Y).Distinct());
    }

    [Fact]
    public void A_shadow_lies_behind_the_letters_fades_with_them_and_goes_without_a_trace()
    {
        using var paper = new Paper(60, 40);
        paper.Add<Image>(0, 0, 60, 40, "#FFFFFF");
        var label = paper.Add<Label>(0, 10, 30, 28, "#0000FF");
        (label.Text, label.ShadowColour, label.ShadowOffset) = ("■", Colour.Parse("#FF0000"), new(24, 0));
        paper.Draw();
        Assert.Equal(["#0000FF", "#FF0000"], [paper[10, 24], paper[34, 24]]);

        label.Colour = label.Colour with { A = 0.5f };
        paper.Draw();
        Assert.Equal("#FF", paper[34, 24][..3]);
        Assert.InRange(Convert.ToInt32(paper[34, 24][3..5], 16), 126, 129);

        // The shadow at 34 lies outside the label's 30 units, so the area drawn anew must reach
        // beyond the rectangle.
        label.ShadowColour = Colour.Clear;
        paper.Draw();
        Assert.Equal(("#FFFFFF", 0), (paper[34, 24], paper.DifferenceFromNew()));
    }

    [Fact]
    public void A_text_that_grows_follows_its_rectangle()
    {
        using var paper = new Paper(200, 40);
        var label = paper.Add<Label>(0, 0, 40, 40, "#FF0000");
        (label.Text, label.FontSize, label.Align, label.Place) = ("■", 30, TextAlign.Center, TextPlace.Middle);
        foreach (var (scale, width) in new[] { (1f, 40), (1.01f, 40), (1.02f, 190) })
        {
            label.Transform.Scale = new(scale, scale, 1);
            label.Transform.SizeDelta = new(width, 40);
            GameLoop.Run(0.02);
            paper.Draw();
        }
        // The middle of 190 at a scale of 1.02 is 96.9.
        Assert.Equal("#FF0000", paper[97, 20]);
    }
}

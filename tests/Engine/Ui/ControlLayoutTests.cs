/*
 * Builds a scrolling list of buttons from layout XML alone and works it with presses and clicks.
 * LayoutReader expands the templates, gets sprites through FindSprite and yields a tree, which is
 * cloned under the stage's root and laid out by a run of the stage before anything is measured or
 * pressed.
 */
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Ui;
using SkiaSharp;

namespace Clubroom.Engine.Tests.Ui;

/// <summary>Controls are set up by layouts alone: what they refer to, their looks and their limits.</summary>
public sealed class ControlLayoutTests : IDisposable
{
    /// <summary>
    /// Names in braces are filled from the attributes of the element that uses the template, and
    /// its child elements go where the children element stands.
    /// </summary>
    private const string Templates = """
        <templates>
          <template name="button">
            <object size="200x56">
              <Image sprite="{bar}.png" type="Sliced"/>
              <Button face="this" pressedSprite="{bar}-pressed.png" disabledSprite="off.png" pressedOffset="0 -4" disabledLabelColour="#6B6377">
                <Colours highlighted="#FAFAFA" fadeTime="0"/>
              </Button>
              <object name="Label" fill="8"><Label text="{text}"/></object>
            </object>
          </template>
          <template name="scroll">
            <object>
              <ScrollView viewport="View" content="Content" horizontal="false"/>
              <object name="View" fill="0">
                <object name="Content" fill="0 0 0 -" size="0x0" pivot="0.5 1">
                  <VerticalGroup padding="8 4" spacing="6" fillWidth="true"/>
                  <SizeFitter fitHeight="true"/>
                  <children/>
                </object>
              </object>
            </object>
          </template>
        </templates>
        """;

    private readonly Stage _stage = new();
    private readonly Dictionary<string, Sprite> _sprites = [];

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_list_of_buttons()
    {
        var reader = new LayoutReader { Assets = (path, _) => FindSprite(path) }.AddComponents(typeof(Button).Assembly).AddTemplates(Templates, "templates.xml");
        var list = reader.Read("""
            <scroll name="List" box="100 100 300 200">
              <button name="A" bar="main" text="はじめる"/>
              <button name="B" bar="plain" text="やめる" interactable="false"/>
              <button name="C" bar="plain" text="もどる"/>
              <button name="D" bar="plain" text="おわる"/>
            </scroll>
            """, "list.xml").Clone(_stage.Root);
        _stage.Run();

        var clicked = "";
        foreach (var button in list.GetBelow<Button>())
            button.Clicked = () => clicked += button.Name;
        // Four buttons, three gaps and a padding of 4 above and below make 250, more than the 200
        // of the view, so the list can scroll.
        Assert.Equal(4 * 56 + 3 * 6 + 8, list.Find("Content")!.Transform.Size.Y);
        Assert.Equal(284, list.Find("A")!.Transform.Size.X);
        Assert.Equal(FindSprite("off.png"), list.Find("B")!.Get<Image>()!.Sprite);

        // The window counts from below, the layout from above.
        _stage.Press(250, 640 - 130);
        Assert.Equal(FindSprite("main-pressed.png"), list.Find("A")!.Get<Image>()!.Sprite);
        _stage.Release();
        // Counted from above, B lies from 166 to 222. It is not interactable, so this click adds
        // no letter.
        _stage.Click(250, 640 - 190);
        Assert.Equal("A", clicked);

        // Position 0 shows the lower end, 50 further down: D then lies from 240 to 296 from above.
        // Without scrolling, the same click would hit C.
        list.Get<ScrollView>()!.VerticalPosition = 0;
        _stage.Click(250, 640 - 280);
        Assert.Equal("AD", clicked);
    }

    /// <summary>
    /// One sprite is kept for each path, so a later call gives the very sprite that the layout got.
    /// </summary>
    private Sprite FindSprite(string path) =>
        _sprites.TryGetValue(path, out var sprite) ? sprite : _sprites[path] = new Sprite(SKImage.Create(new SKImageInfo(4, 4)));
}

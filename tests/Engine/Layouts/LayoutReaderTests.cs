/*
 * Checks how LayoutReader turns XML into a tree of scene objects, and how it words mistakes. The
 * reader first learns component types, an extra attribute and the Templates text; Read then
 * expands templates, applies styles and fills the members of components. The private classes at
 * the end exist to be found and filled by it. Tests look at the finished tree, or at the message
 * of the LayoutException.
 */
using System.Numerics;
using Clubroom.Engine.Layouts;
using Clubroom.Engine.Objects;

namespace Clubroom.Engine.Tests.Layouts;

public sealed class LayoutReaderTests
{
    private const string Templates = """
        <templates>
          <style name="loud" colour="#FF0000" sizes="1 2"/>
          <style name="title" style="loud" text="styled"/>
          <template name="text"><object><Words/></object></template>
          <template name="button">
            <object size="100x40">
              <text name="Label" text="{text}" colour="{ink:#000000}" fill="8"/>
              <children/>
              <object name="Last"/>
            </object>
          </template>
          <template name="choice"><object><object name="Chosen" as="{kind}" text="?"/></object></template>
        </templates>
        """;

    /// <summary>
    /// Takes the component types from this assembly, private nested ones included. The attribute
    /// note is stored in Layer only so that a test can read it back.
    /// </summary>
    private readonly LayoutReader _reader = new LayoutReader()
        .AddComponents(typeof(LayoutReaderTests).Assembly)
        .AddAttribute("note", (o, value) => o.Layer = value)
        .AddTemplates(Templates, "templates.xml");

    [Fact]
    public void A_template_can_be_chosen_by_a_value()
    {
        var root = _reader.Read("""<object><choice kind="button"/><choice kind="text"/></object>""", "screen.xml");

        // As a button, Chosen holds its text in a Label within; as a text, it carries the Words
        // itself.
        Assert.Equal("?", root.Children[0].Find("Chosen/Label")!.Get<Words>()!.Text);
        Assert.Equal("?", root.Children[1].Find("Chosen")!.Get<Words>()!.Text);
    }

    [Fact]
    public void Templates_styles_and_members_make_a_tree()
    {
        var root = _reader.Read("""
            <object name="Root" size="400x300">
              <button name="Ok" text="はい" anchor="bottom right" at="10 20" note="hint"><object name="Inside"/></button>
              <text name="Title" style="title" text="own" box="16 8 200 48"/>
              <object name="Links">
                <Links first="Title" all="Ok, Inside"><levels><Level from="1" colour="#00FF00"/><Level from="2"/></levels></Links>
              </object>
            </object>
            """, "screen.xml");

        var ok = root.Find("Ok")!;
        // Inside takes the place that the template marks for children, between Label and Last.
        Assert.Equal(["Label", "Inside", "Last"], ok.Children.Select(c => c.Name));
        Assert.Equal("hint", ok.Layer);
        Assert.Equal(new Vector2(100, 40), ok.Transform.Size);
        // The root's centre is the origin, so its right edge is at 200 and its bottom at -150.
        // Going 10 and 20 inwards gives 190 and -130.
        Assert.Equal(new Vector3(190, -130, 0), ok.Transform.LocalPosition);
        // A fill of 8 leaves 8 free on each side: 100 - 16 = 84 and 40 - 16 = 24.
        Assert.Equal(new Vector2(84, 24), ok.Find("Label")!.Transform.Size);
        Assert.Equal("はい", ok.Find("Label")!.Get<Words>()!.Text);

        var title = root.Find("Title")!;
        // The element's own text beats the one from the style; the red comes from loud by way of
        // title.
        Assert.Equal(("own", new Colour(1, 0, 0)), (title.Get<Words>()!.Text, title.Get<Words>()!.Colour));
        Assert.Equal([1f, 2f], title.Get<Words>()!.Sizes);
        // The box starts 16 from the left and 8 from the top and measures 200 by 48, so its centre
        // is at 16 + 100 = 116 and 8 + 24 = 32, the latter counted downwards.
        Assert.Equal(new Vector3(-200 + 116, 150 - 32, 0), title.Transform.LocalPosition);

        var links = root.Find("Links")!.Get<Links>()!;
        Assert.Same(title.Get<Words>(), links.First);
        // Names are looked up in the whole tree: Inside sits within Ok, not beside the Links
        // object.
        Assert.Equal([ok, ok.Find("Inside")!], links.All);
        Assert.Equal([new Level(1, new Colour(0, 1, 0)), new Level(2, default)], links.Levels);
    }

    /// <summary>
    /// Only the start of a message is compared, so in the last case, where the XML itself is
    /// malformed, the parser's wording stays open.
    /// </summary>
    [Theory]
    [InlineData("<object>\n  <butto/>\n</object>", "screen.xml, line 2: there is no template 'butto'")]
    [InlineData("<object>\n  <text colr='x'/>\n</object>", "screen.xml, line 2: no component of '' knows 'colr'")]
    [InlineData("<object>\n\n  <text colour='red'/>\n</object>", "screen.xml, line 3: 'red' is no Colour")]
    [InlineData("<object size='3'/>", "screen.xml, line 1: size=\"3\": expected 2 numbers")]
    [InlineData("<object><Links first='Nobody'/></object>", "screen.xml, line 1: there is no object 'Nobody'")]
    [InlineData("<object><text style='quiet'/></object>", "screen.xml, line 1: there is no style 'quiet'")]
    [InlineData("<object><Twin/></object>", "screen.xml, line 1: 'Twin' may be Clubroom.Engine.Tests.Layouts.LayoutReaderTests+Twin or Clubroom.Engine.Tests.Layouts.LayoutReaderTests+Words+Twin")]
    [InlineData("<object>\n<text></object>", "screen.xml, line 2")]
    public void Mistakes_are_named_with_their_place(string xml, string problem) =>
        Assert.StartsWith(problem, Assert.Throws<LayoutException>(() => _reader.Read(xml, "screen.xml")).Message);

    /// <summary>
    /// Names must be unique across all the texts added, and the message points to both places.
    /// Styles and templates are checked alike.
    /// </summary>
    [Theory]
    [InlineData("<templates><template name='button'><object/></template></templates>", "more.xml, line 1: there is a template 'button' already: templates.xml, line 5")]
    [InlineData("<templates>\n<style name='loud'/></templates>", "more.xml, line 2: there is a style 'loud' already: templates.xml, line 2")]
    public void A_look_has_one_name_for_itself(string xml, string problem) =>
        Assert.StartsWith(problem, Assert.Throws<LayoutException>(() => _reader.AddTemplates(xml, "more.xml")).Message);

    /// <summary>
    /// Filled through its constructor; a colour left out becomes the default value.
    /// </summary>
    private sealed record Level(int From, Colour Colour);

    private sealed class Words : Component
    {
        public string Text { get; set; } = "";
        public Colour Colour { get; set; }
        public float[] Sizes = [];

        private sealed class Twin : Component;
    }

    /// <summary>
    /// Shares its short name with the class inside Words, which makes a Twin element ambiguous.
    /// </summary>
    private sealed class Twin : Component;

    private sealed class Links : Component
    {
        /// <summary>
        /// First has no setter, so the reader has to write this private field for the attribute to
        /// arrive.
        /// </summary>
        private readonly Words? _first = null;
        public SceneObject[] All = [];
        public List<Level> Levels = [];

        public Words? First => _first;
    }
}

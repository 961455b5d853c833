using System.Collections;
using System.Numerics;

namespace Clubroom.Client.Ui.Texts;

/// <summary>
/// Shows a text with readings above its characters, as a whole or character by character. The object's own label shows the
/// text, another below it all readings.
/// </summary>
public sealed class RubyText : Component
{
    /// <summary>The text with its readings: "[音楽:おんがく]室".</summary>
    public string Text = "";

    /// <summary>Readings have the size <see cref="FontSize"/>, not a share of the text's.</summary>
    public bool IsFixedFontSize;

    public float FontSizeRate = 0.5f;
    public float FontSize = 20;

    /// <summary>How far readings stand above the text; 1: they touch it.</summary>
    public float RubyHeight = 1;

    /// <summary>The text makes room for its readings by moving down.</summary>
    public bool IsDownLine = true;

    [NotCloned]
    private RubyMarkup _markup = new("");
    [NotCloned]
    private Label? _rubyObj;
    [NotCloned]
    private (IReadOnlyList<Glyph> Text, IReadOnlyList<Glyph> Ruby, float Size)? _placed;
    [NotCloned]
    private Routine? _textFeed;
    [NotCloned]
    private Routine? _rubyFeed;
    [NotCloned]
    private bool _Playing;

    /// <summary>The text without readings.</summary>
    public string ParsedText => Markup.Text;

    public Label TextObj => Owner.GetOrAdd<Label>();

    public Label RubyObj => _rubyObj.OrNull() ?? (_rubyObj = MakeRubyLabel());

    private RubyMarkup Markup => _markup.Source == Text ? _markup : _markup = new(Text);

    private float RubySize => IsFixedFontSize ? FontSize : FontSizeRate * TextObj.FontSize;

    /// <summary>Reveals the characters from one place of <see cref="Text"/> to another; those before show at once.</summary>
    /// <param name="delayTime">How many fixed steps each character takes.</param>
    public void PlayFeed(int startIndex, int endIndex, float delayTime, Action? callBack = null)
    {
        StopFeeds();
        Place(isAnew: true);
        _Playing = true;
        _textFeed = Routines.Start(FeedText(startIndex, endIndex, delayTime, () =>
        {
            _Playing = false;
            callBack?.Invoke();
            ViewMono.RefreshAll();
        }));
    }

    /// <summary>Shows all of the text; a feed under way calls nobody back.</summary>
    public void Skip()
    {
        StopFeeds();
        Place(isAnew: true);
    }

    protected override void OnLateFrame()
    {
        if (!_Playing)
            Place(isAnew: false);
    }

    protected override void OnDeactivate()
    {
        StopFeeds();
        _placed = null;
        if (TextObj.IsAlive())
            TextObj.Regenerate();
    }

    protected override void OnDestroy() => _rubyObj?.Owner.Destroy();

    private static float MiddleOf(Label label, int first, int last) => (label.GetCenterPosition(first).X + label.GetCenterPosition(last).X) / 2;

    private static void SetAlpha(Label label, IEnumerable<CharacterData> characters, Func<CharacterData, bool> isShown)
    {
        foreach (var character in characters)
        {
            if (label.HasCharacterInfo(character.ParsedIndex))
                label.SetAlpha(character.ParsedIndex, isShown(character) ? 1 : 0);
        }
        label.ApplyGlyphs();
    }

    private Label MakeRubyLabel()
    {
        var copy = Owner.CloneTemplate();
        foreach (var child in copy.Children.ToArray())
            child.Destroy();
        foreach (var component in copy.Components.Where(c => c != copy.Transform && c is not Label).ToArray())
            component.Destroy();
        copy.Name = $"{Owner.Name} (Ruby)";
        (copy.Transform.LocalScale, copy.Transform.LocalAngles) = (Vector3.One, Vector3.Zero);
        copy.Transform.Fill();
        copy.MoveTo(Owner);
        var label = copy.Get<Label>()!;
        (label.AutoSizes, label.Wraps, label.Overflow) = (false, false, TextOverflow.Visible);
        return label;
    }

    /// <summary>Lays text and readings out, unless they stand where they belong.</summary>
    private void Place(bool isAnew)
    {
        var (text, ruby, markup) = (TextObj, RubyObj, Markup);
        (text.Text, ruby.Text, ruby.FontSize) = (markup.Text, markup.Ruby, RubySize);
        if (isAnew)
        {
            text.Regenerate();
            ruby.Regenerate();
        }
        else if (_placed == (text.Glyphs, ruby.Glyphs, RubyHeight))
        {
            return;
        }
        if (markup.Rubies.Count > 0)
            PlaceRubies(text, ruby, markup);
        _placed = (text.Glyphs, ruby.Glyphs, RubyHeight);
    }

    private void PlaceRubies(Label text, Label ruby, RubyMarkup markup)
    {
        if (IsDownLine)
        {
            foreach (var glyph in text.Glyphs)
                glyph.Offset = new(0, -0.5f * RubySize);
            text.ApplyGlyphs();
        }
        foreach (var group in markup.Rubies)
            PlaceRuby(text, ruby, group);
        ruby.ApplyGlyphs();
    }

    private void PlaceRuby(Label text, Label ruby, RubyData group)
    {
        var below = Enumerable.Range(group.TargetIndex, group.TargetCount).Where(index => text.HasCharacterInfo(index)).ToList();
        var above = group.Characters.Select(c => c.ParsedIndex).Where(index => ruby.HasCharacterInfo(index)).ToList();
        if (below.Count == 0 || above.Count == 0)
            return;
        // Where the line ends between the characters, the reading stands above those of the first line.
        var line = text.GetCenterPosition(below[0]).Y;
        var last = below.FindLast(index => text.GetCenterPosition(index).Y == line);

        var offset = new Vector2(
            MiddleOf(text, below[0], last) - MiddleOf(ruby, above[0], above[^1]),
            line - ruby.GetCenterPosition(above[0]).Y + RubyHeight * 0.5f * (text.FontSize + ruby.FontSize));
        foreach (var index in above)
            ruby.AddCenterPosition(index, offset);
    }

    private void StopFeeds()
    {
        _textFeed?.Stop();
        _rubyFeed?.Stop();
        _Playing = false;
    }

    private IEnumerator FeedText(int start, int end, float delay, Action onComplete)
    {
        while (this.IsAlive() && !IsActive)
            yield return null;
        if (!this.IsAlive())
            yield break;

        var markup = _markup;
        SetAlpha(TextObj, markup.Characters, c => c.SourceIndex < start);
        foreach (var group in markup.Rubies)
            SetAlpha(RubyObj, group.Characters, _ => markup.Characters[group.TargetIndex].SourceIndex < start);

        RubyData? fed = null;
        foreach (var character in markup.Characters.SkipWhile(c => c.SourceIndex < start).TakeWhile(c => c.SourceIndex <= end))
        {
            if (markup.Rubies.FirstOrDefault(ruby => ruby.TargetIndex == character.ParsedIndex) is { } group)
            {
                FinishRuby(fed);
                _rubyFeed = Routines.Start(FeedRuby(group, delay));
                fed = group;
            }
            if (!TextObj.HasCharacterInfo(character.ParsedIndex))
                continue;
            TextObj.SetAlpha(character.ParsedIndex, 1);
            TextObj.ApplyGlyphs();
            for (var steps = 0; delay > steps; steps++)
                yield return Wait.Step;
        }
        onComplete();
    }

    private void FinishRuby(RubyData? group)
    {
        _rubyFeed?.Stop();
        if (group is not null)
            SetAlpha(RubyObj, group.Characters, _ => true);
    }

    /// <summary>Spreads a reading over the time that its characters take.</summary>
    private IEnumerator FeedRuby(RubyData group, float delay)
    {
        var time = delay * group.TargetCount / group.Characters.Count;
        foreach (var character in group.Characters.Where(c => RubyObj.HasCharacterInfo(c.ParsedIndex)))
        {
            RubyObj.SetAlpha(character.ParsedIndex, 1);
            RubyObj.ApplyGlyphs();
            for (var steps = 0; steps < time; steps++)
                yield return Wait.Step;
        }
    }
}

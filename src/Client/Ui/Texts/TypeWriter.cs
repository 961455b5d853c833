using System.Collections;
using System.Collections.Immutable;
using System.Text.RegularExpressions;
using Clubroom.Engine.Drawing.Text;

namespace Clubroom.Client.Ui.Texts;

/// <summary>Types pages of text into a label, a character at a time, and waits for taps between lines and pages.</summary>
public sealed class TypeWriter : Component
{
    public Label? TextLabel;

    /// <summary>Goes on by itself after a line.</summary>
    public bool NewLineAutoMode;

    /// <summary>Goes on by itself after a page.</summary>
    public bool NewPageAutoMode;

    /// <summary>How many more frames than one a character takes; the same for the pauses after lines and pages.</summary>
    public int CharactorSpeed;

    public int NewLineDelay;
    public int NewPageDelay;

    /// <summary>The pages come in once, before the first, instead of each by itself.</summary>
    public bool NotPlayNewPage;

    /// <summary>The last page stays.</summary>
    public bool NotPlayLastPage;

    public RvbPartsAnimation InAnimation = new();
    public RvbPartsAnimation StayAnimation = new();
    public RvbPartsAnimation OutAnimation = new();

    /// <summary>Shown while pages go on by themselves.</summary>
    public SceneObject? AutoModeObject;

    /// <summary>Shown while a tap is awaited.</summary>
    public SceneObject? WaitStateObject;

    [NotCloned]
    private Routine? _play;
    [NotCloned]
    private bool _Skip;

    /// <summary>Runs when all pages are done.</summary>
    public Action? OnEndFeed { get; set; }

    /// <summary>Ends the line that is being typed, or the waiting after it.</summary>
    public bool Skip
    {
        set
        {
            if (_play is not null)
                _Skip = value;
        }
    }

    public bool SetNewPageAutoMode
    {
        set
        {
            NewPageAutoMode = value;
            if (AutoModeObject.IsAlive())
                AutoModeObject.Active = value;
        }
    }

    public void Init(string[] pages)
    {
        SetText("");
        _play?.Stop();
        // A tap on the text before must not count for this one.
        _Skip = false;
        _play = Routines.Start(Play(pages));
    }

    public void SetText(string text)
    {
        if (TextLabel.IsAlive())
            TextLabel.Text = text;
    }

    public void AddChar(char character) => SetText(TextLabel?.Text + character);

    protected override void OnDestroy() => _play?.Stop();

    private IEnumerator Play(string[] pages)
    {
        if (NotPlayNewPage)
            yield return InAnimation.PlayRoutine();
        for (var i = 0; i < pages.Length; i++)
        {
            SetText("");
            if (!NotPlayNewPage)
                yield return InAnimation.PlayRoutine();
            StayAnimation.Play();
            yield return Feed(pages[i]);
            ShowWaiting(!NewPageAutoMode);
            yield return Pause(() => NewPageAutoMode, NewPageDelay);
            ShowWaiting(false);
            _Skip = false;
            if (!NotPlayNewPage && i < pages.Length - 1)
                yield return OutAnimation.PlayRoutine();
        }
        if (!NotPlayLastPage)
            yield return OutAnimation.PlayRoutine();
        OnEndFeed?.Invoke();
    }

    private IEnumerator Feed(string page)
    {
        var tags = TypeWriterDefine.FindTags(page);
        for (var i = 0; i < page.Length; i++)
        {
            AddChar(page[i]);
            if (page[i] == '\n')
                yield return EndLine();
            if (!tags.Any(tag => i >= tag.Start.Value && i < tag.End.Value))
                yield return Pause(() => true, CharactorSpeed);
        }
        SetText(page);
        _Skip = false;
    }

    private IEnumerator EndLine()
    {
        if (!NewLineAutoMode)
        {
            // The tap that finished the line does not pass its end too.
            _Skip = false;
            ShowWaiting(true);
        }
        yield return Pause(() => NewLineAutoMode, NewLineDelay);
        ShowWaiting(false);
        if (!NewLineAutoMode)
            _Skip = false;
    }

    /// <summary>Waits for a tap, or for some frames where the text goes on by itself.</summary>
    private IEnumerator Pause(Func<bool> goesOn, int delay)
    {
        for (var frames = 0; !_Skip && !(goesOn() && frames > delay); frames++)
            yield return null;
    }

    private void ShowWaiting(bool isWaiting)
    {
        if (WaitStateObject.IsAlive())
            WaitStateObject.Active = isWaiting;
    }
}

/// <summary>The tags that are typed as a whole.</summary>
public static class TypeWriterDefine
{
    public const string FORMAT_REGEX_PATTERN = "<(/?)({0})(.*?)>";

    private static readonly ImmutableArray<string> _TagPatterns = RichText.Names;

    private static readonly Regex Tag = new(GetRegexPattern);

    public static string GetRegexPattern => string.Format(FORMAT_REGEX_PATTERN, string.Join('|', _TagPatterns));

    public static List<Range> FindTags(string text) => [.. Tag.Matches(text).Select(match => match.Index..(match.Index + match.Length))];
}

/*
 * Throws random input at three scrolling lists of controls and expects that no error is logged.
 * `Fill` builds the lists, then `Act` does one random thing at a time, with frames run in between
 * at random, while `Note` gathers what the log reports as an error. The generator has a fixed seed
 * and feeds both the building and the acting, so an added or removed draw changes the whole
 * sequence after it.
 */
using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Ui;

namespace Clubroom.Engine.Tests.Ui;

/// <summary>A screen full of controls that come and go, under hands that know no rules.</summary>
public sealed class RandomInputTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly Random _random = new(20);
    private readonly List<string> _errors = [];

    /// <summary>
    /// The stage is made by its field initializer, before this, so errors from setting it up are
    /// not noted.
    /// </summary>
    public RandomInputTests() => Log.Written += Note;

    public void Dispose()
    {
        // `Log` outlives the test; without this it would go on calling `Note` on a finished one.
        Log.Written -= Note;
        _stage.Dispose();
    }

    [Fact]
    public void Nothing_fails_whatever_is_pressed()
    {
        Fill();
        for (var i = 0; i < 6000; i++)
        {
            Act();
            // A frame follows about one act in four, so presses, releases and moves also pile up
            // within a single frame.
            if (_random.Next(4) == 0)
                _stage.Run();
        }
        Assert.Empty(_errors);
    }

    private void Fill()
    {
        for (var list = 0; list < 3; list++)
        {
            var view = _stage.Add("View", list * 370, 20, 350, 600);
            var content = _stage.Add("Content", 0, 0, 350, 0, view);
            var group = content.Add<VerticalGroup>();
            (group.Spacing, group.FillWidth) = (8, true);
            // The content starts with no height and gets it from its rows: 12 * 60 + 11 * 8 = 808,
            // more than the 600 in view, so there is something to scroll.
            content.Add<SizeFitter>().FitHeight = true;
            var scroll = view.Add<ScrollView>();
            (scroll.Viewport, scroll.Content, scroll.Movement) = (view.Transform, content.Transform, (ScrollMovement)list);
            for (var row = 0; row < 12; row++)
                AddRow(content, row);
        }
    }

    /// <summary>
    /// The four kinds of row take turns. Two of them change the list from within their own click:
    /// one adds a copy of itself, the other destroys itself while its event is still being handled.
    /// </summary>
    private void AddRow(SceneObject content, int row)
    {
        var target = _stage.Add($"Row{row}", 0, 0, 10, 60, content);
        var text = new SceneObject("Text", target).Add<Label>();
        switch (row % 4)
        {
            case 0:
                var field = target.Add<InputField>();
                (field.Label, field.ContentType, field.LineType) = (text, (TextContent)_random.Next(10), (TextLines)_random.Next(3));
                break;
            case 1:
                var slider = target.Add<Slider>();
                (slider.Fill, slider.ValueChanged) = (text.Transform, value => text.Text = value.ToString("0.00"));
                break;
            case 2:
                target.Add<Button>().Clicked = () => target.Clone(content);
                break;
            default:
                target.Add<Button>().Clicked = target.Destroy;
                break;
        }
    }

    /// <summary>
    /// Nothing here keeps to a sensible order: a button may be released that was not pressed, or a
    /// finger moved that is not down. Place and finger are drawn even where they are not used.
    /// </summary>
    private void Act()
    {
        var place = new Vector2(_random.Next(1136), _random.Next(640));
        var finger = _random.Next(3);
        switch (_random.Next(16))
        {
            case 0 or 1:
                RawInput.Press((MouseButton)_random.Next(3));
                break;
            case 2 or 3:
                RawInput.Release((MouseButton)_random.Next(3));
                break;
            case 4:
                RawInput.TouchDown(finger, place);
                break;
            case 5:
                RawInput.TouchMove(finger, place);
                break;
            case 6:
                RawInput.TouchUp(finger, place, _random.Next(5) == 0);
                break;
            case 7:
                RawInput.Turn(new(_random.Next(-3, 4), _random.Next(-3, 4)));
                break;
            case 8 or 9:
                RawInput.Press((Key)_random.Next(Enum.GetValues<Key>().Length), _random.Next(5) == 0);
                break;
            case 10:
                RawInput.Release((Key)_random.Next(Enum.GetValues<Key>().Length));
                break;
            case 11:
                // Among these are an emoji joined from several code points, half of a surrogate
                // pair, and a kana followed by a separate combining mark, all of which can trip
                // code that counts chars as letters.
                RawInput.Type(_random.GetItems(["あ", "1", "👩‍🎤", "\n", "@", "-", "\ud83d", "か\u3099"], 1)[0]);
                break;
            case 12:
                // The text has 0 to 3 characters while the number goes up to 4, so it can lie
                // beyond the end.
                RawInput.Compose(new string('か', _random.Next(4)), _random.Next(5));
                break;
            // Locking and hiding are rare, about once in 320 acts each, so that most input still
            // meets working controls. When the guard fails, the act falls to the default and moves
            // the mouse.
            case 13 when _random.Next(20) == 0:
                _stage.Events.Module.IsLocked = !_stage.Events.Module.IsLocked;
                break;
            case 14 when _random.Next(20) == 0:
                var any = _stage.Root.Below().ElementAt(_random.Next(1, 20));
                any.Active = !any.Active;
                break;
            default:
                RawInput.Move(place);
                break;
        }
    }

    private void Note(LogLevel level, string text, Exception? exception)
    {
        if (level == LogLevel.Error)
            _errors.Add($"{text} {exception?.StackTrace}");
    }
}

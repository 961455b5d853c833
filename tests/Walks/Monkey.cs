/*
 * Performs one random action per call of Act, as a sequence the caller walks through, waiting the
 * yielded seconds between parts. First the pointer moves to a random place, then one draw from 40
 * picks the action. The sequence must be run to its end, or a key or press stays held.
 */
using System.Numerics;
using Clubroom.Engine.Drawing;
using Clubroom.Engine.Input;

namespace Clubroom.Walks;

/// <summary>Does to the game whatever comes to its mind, as a small child would, or a cat on the keyboard.</summary>
internal sealed class Monkey(Hand hand, Random random)
{
    /// <summary>
    /// GetValues sorts by value, so this drops the lowest Key.
    /// </summary>
    private static readonly Key[] Keys = Enum.GetValues<Key>()[1..];
    private static readonly string[] Texts = ["a", "こはる", "-1", "9999999999", "<b>", "👩‍🎤", "\ud83d", "ｶﾞ", " "];

    /// <summary>
    /// Taken once at construction: case 1 returns to this size, and case 0 scales from it, so
    /// repeated resizing doesn't add up.
    /// </summary>
    private readonly Vector2 _size = new(Screen.Width, Screen.Height);

    /// <summary>Does one thing, and says how many seconds pass after each part of it.</summary>
    public IEnumerable<float> Act()
    {
        hand.MoveTo(AnyPlace());
        yield return 0;
        switch (random.Next(40))
        {
            case 0:
                Screen.Set((int)(_size.X * Share(0.5f, 1.6f)), (int)(_size.Y * Share(0.5f, 1.6f)));
                break;
            case 1:
                Screen.Set((int)_size.X, (int)_size.Y);
                break;
            case 2 or 3 or 4:
                var key = random.Next(2) == 0 ? Key.Escape : Keys[random.Next(Keys.Length)];
                RawInput.Press(key);
                yield return Share(0.02f, 0.3f);
                RawInput.Release(key);
                break;
            case 5:
                RawInput.Type(Texts[random.Next(Texts.Length)]);
                break;
            case 6 or 7:
                RawInput.Turn(new(0, random.Next(-5, 6)));
                break;
            case 8:
                // The window loses the keyboard in the middle of a press.
                hand.Press();
                yield return Share(0.02f, 0.2f);
                RawInput.ReleaseAll();
                hand.Release();
                break;
            case 9:
                hand.IsFinger = !hand.IsFinger;
                break;
            // Only 10 to 17 arrive here, a fifth of all draws. Each step covers a twelfth of the
            // way and follows with a chance of 11 in 12, so a drag may end at once or overshoot:
            // 18 steps go one and a half times as far.
            case < 18:
                hand.Press();
                for (var way = AnyPlace() - hand.Place; random.Next(12) > 0;)
                {
                    hand.MoveTo(hand.Place + way / 12);
                    yield return 0.017f;
                }
                hand.Release();
                break;
            // 22 of 40 draws are taps, one in twelve of them held for 1.2 seconds.
            default:
                hand.Press();
                yield return random.Next(12) == 0 ? 1.2f : Share(0.02f, 0.13f);
                hand.Release();
                break;
        }
        yield return Share(0, 0.4f);
    }

    private Vector2 AnyPlace() => new(random.Next(Screen.Width), random.Next(Screen.Height));

    private float Share(float from, float to) => from + (to - from) * random.NextSingle();
}

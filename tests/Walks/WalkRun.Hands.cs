/*
 * Carries out the walk steps that touch the game: pointing, tapping, dragging, pinching, the
 * wheel, keys, typing and random play. UseHands picks the gesture by the step's command, and the
 * gestures drive _hand or RawInput and then let frames pass, so that the game can respond before
 * the next step. Gestures aimed at a path start in PointAt, which waits until the target is on top
 * at its place. _hand keeps its place and its press between steps, so "press", "move" and
 * "release" can be put together over several steps.
 */
using System.Globalization;
using System.Numerics;
using Clubroom.Engine.Input;
using Clubroom.Engine.Objects;
using Clubroom.Engine.Window;

namespace Clubroom.Walks;

/// <summary>Touches the game, with aim or without.</summary>
public sealed partial class WalkRun
{
    /// <summary>
    /// Returns false only for a command that isn't listed here; a gesture that fails throws
    /// instead.
    /// </summary>
    private bool UseHands(Step step)
    {
        switch (step.Command)
        {
            case "mouse" or "finger":
                _hand.IsFinger = step.Command == "finger";
                break;
            case "point":
                PointAt(step[0]);
                break;
            case "press":
                PointAt(step[0]);
                _hand.Press();
                Pass(Frame);
                break;
            case "move":
                Move(new(Number(step[0]), Number(step[1])), step.Words.Length > 2 ? Number(step[2]) : 0.3f);
                break;
            case "release":
                _hand.Release();
                Pass(Frame * 2);
                break;
            // Must stand before the plain "tap", which would otherwise win. Only taps change over
            // to keys; "hold" or "drag" still use the hand.
            case "tap" when _hasOnlyKeys:
                PressWithKeys(step[0]);
                break;
            case "tap":
                Hold(step[0], 0);
                break;
            case "follow":
                FollowFinger();
                break;
            case "hold":
                Hold(step[0], Number(step[1]));
                break;
            case "drag":
                Drag(step[0], new(Number(step[1]), Number(step[2])), step.Words.Length > 3 ? Number(step[3]) : 0.3f);
                break;
            case "pinch":
                Pinch(step[0], Number(step[1]), Number(step[2]));
                break;
            case "wheel":
                PointAt(step[0]);
                // The step names the vertical turn first and the sideways one after it, the vector
                // the other way round: "wheel PATH 3" turns by (0, 3).
                RawInput.Turn(new(step.Words.Length > 2 ? Number(step[2]) : 0, Number(step[1])));
                Pass(Frame);
                break;
            case "key":
                PressKey(Enum.Parse<Key>(step[0], ignoreCase: true));
                break;
            case "dismiss":
                DismissPopups();
                break;
            case "arrows":
                TryArrows();
                break;
            case "monkey":
                // Without a seed one is drawn; the messages name it, so that it can be given as
                // the second word to play the same seed again.
                LetMonkeyPlay(Number(step[0]), step.Words.Length > 1 ? int.Parse(step[1], CultureInfo.InvariantCulture) : Random.Shared.Next());
                break;
            case "back":
                Until(() => !IsLocked, () => "Input is locked.");
                PressKey(Key.Escape);
                break;
            case "type":
                // Each word of the step becomes a line of its own.
                RawInput.Type(string.Join('\n', step.Words));
                Pass(Frame * 2);
                break;
            default:
                return false;
        }
        return true;
    }

    /// <summary>
    /// Waits in two stages, so that the message tells a target that is missing or locked from one
    /// that is covered.
    /// </summary>
    private void PointAt(string path)
    {
        Until(() => Sight.Sees(path) && !IsLocked, () => $"'{path}' is not there to be touched{(IsLocked ? ", input is locked" : "")}.");
        SceneObject? hit = null;
        Until(IsReached, () => $"'{path}' lies under '{hit?.Name ?? "nothing"}'.", CurtainPatience);

        // Looks the target up and moves the hand again on every try, so a target that still moves
        // is followed. The frame passes before the look at what lies there, and hit keeps the last
        // finding for the message above.
        bool IsReached()
        {
            Until(() => !IsLocked, () => "Input is locked.");
            if (Sight.FindForTap(path) is not { } target)
                return false;
            var place = Sight.PlaceOf(target);
            _hand.MoveTo(place);
            Pass(Frame);
            hit = Sight.WhatIsAt(place);
            return Sight.IsPartOf(hit, target);
        }
    }

    private void Hold(string path, float seconds)
    {
        PointAt(path);
        _hand.Press();
        // Zero seconds make a tap, which still stays down for two frames.
        Pass(Math.Max(seconds, Frame * 2));
        _hand.Release();
        Pass(Frame * 2);
    }

    /// <summary>Taps an object wherever it lies, even below another.</summary>
    private void Touch(SceneObject target)
    {
        _hand.MoveTo(Sight.PlaceOf(target));
        _hand.Press();
        Pass(Frame * 2);
        _hand.Release();
        Pass(Frame * 2);
    }

    /// <summary>Taps what the tutorial points at, whatever it is, and sees it take effect; nothing else can be tapped.</summary>
    private void FollowFinger()
    {
        Until(() => Sight.Sees("FingerObject") && !Sight.Sees("InputMask") && !IsLocked, () => $"Nothing is pointed at{(IsLocked ? ", input is locked" : "")}.");
        var (finger, frame) = (Sight.Find("FingerObject")!, Sight.Find("DieCutFormObject")!);
        // Apart from these two buttons, whatever can be reached outside the frame fails the walk,
        // before anything is pressed.
        if (Sight.ReachedBeside(frame).FirstOrDefault(hit => Sight.PathOf(hit) is not ("Focus.SkipButton" or "AnimationSet.TutorialProgressBackground_Button")) is { } other)
            throw new WalkException($"'{Sight.PathOf(other)}' can be tapped beside what the finger points at.");
        if (_hasOnlyKeys)
            PressKey(Key.Enter);
        else
            Touch(frame);
        // Watches the finger found before the tap, so that another one pointing at the next thing
        // doesn't count as this one.
        Until(() => !finger.IsAlive() || !finger.IsActive, () => "What is pointed at can't be tapped.");
    }

    private void Drag(string path, Vector2 distance, float seconds)
    {
        PointAt(path);
        _hand.Press();
        Pass(Frame);
        Move(distance, seconds);
        _hand.Release();
        Pass(Frame * 2);
    }

    /// <summary>
    /// Moves by a distance from where the hand is and leaves the press as it was.
    /// </summary>
    private void Move(Vector2 distance, float seconds)
    {
        var start = _hand.Place;
        // The half frame keeps rounding from dropping the last step. If a frame took 0.1 s, 0.3 s
        // would give steps at a third, two thirds and the whole way. Less than half a frame moves
        // nothing.
        for (var passed = Frame; passed <= seconds + Frame / 2; passed += Frame)
        {
            _hand.MoveTo(start + distance * Math.Min(1, passed / seconds));
            Pass(Frame);
        }
    }

    private void Pinch(string path, float from, float to)
    {
        PointAt(path);
        var place = _hand.Place;
        _hand.PressTwo(place, from);
        Pass(Frame);
        for (var i = 1; i <= 20; i++)
        {
            // From 100 to 200, the first step spreads to 105 and the twentieth to 200, around an
            // unchanged place.
            _hand.Spread(place, from + (to - from) * i / 20);
            Pass(Frame);
        }
        _hand.ReleaseTwo(place);
        Pass(Frame * 2);
    }

    private void PressKey(Key key)
    {
        RawInput.Press(key);
        Pass(Frame * 2);
        RawInput.Release(key);
        Pass(Frame * 2);
    }

    /// <summary>Lets a monkey play. Errors, input that stays locked and memory that only grows end the walk.</summary>
    private void LetMonkeyPlay(float seconds, int seed)
    {
        var monkey = new Monkey(_hand, new(seed));
        // The end is counted in the game's time. Time without a lock is kept by both clocks,
        // starting now.
        var (end, lastFree) = (GameClock.RealTime + seconds, (Game: GameClock.RealTime, Real: _clock.Elapsed.TotalSeconds));
        var memory = new List<long>();
        while (GameClock.RealTime < end && !App.IsQuitting)
        {
            foreach (var pause in monkey.Act())
                Pass(pause);
            if (_troubles.Count > 0)
                throw new WalkException($"The game reported an error after monkey {seed} had played for {GameClock.RealTime - end + seconds:0} s.");
            // A lock counts only once it has lasted longer than twice Patience by both clocks, so
            // neither a slow machine nor a fast game is enough alone.
            if (!IsLocked)
                lastFree = (GameClock.RealTime, _clock.Elapsed.TotalSeconds);
            else if (Math.Min(GameClock.RealTime - lastFree.Game, _clock.Elapsed.TotalSeconds - lastFree.Real) > 2 * Patience)
                throw new WalkException($"Monkey {seed} has locked the input for good.");
            Draw();
            // The first sample comes right at the start, the next after each further 60 s of play;
            // shifting by 20 bits turns bytes into MB.
            if (GameClock.RealTime - end + seconds > 60 * memory.Count)
                memory.Add(GC.GetTotalMemory(forceFullCollection: true) >> 20);
        }
        // After a third of the time everything has been seen once.
        var (first, last) = (memory.Skip(memory.Count / 3).Take(memory.Count / 3), memory.Skip(memory.Count * 2 / 3));
        // Nine samples take more than 480 s. Then samples 4 to 6 are compared with 7 to 9: if the
        // middle ones peak at 100 MB, the walk fails only when even the lowest of the last exceeds
        // 130 MB.
        if (memory.Count >= 9 && last.Min() > first.Max() * 1.2 + 10)
            throw new WalkException($"With monkey {seed}, memory grows: {string.Join(", ", memory)} MB");
        if (isTalkative)
            Console.WriteLine($"memory after each minute: {string.Join(", ", memory)} MB, {Environment.WorkingSet >> 20} MB in all");
    }
}

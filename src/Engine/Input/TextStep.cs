namespace Clubroom.Engine.Input;

/// <summary>One thing that happened to the text being written.</summary>
public abstract record TextStep;

public sealed record TypedText(string Text) : TextStep;

/// <summary>What an input method has not decided yet, with the caret's place in it.</summary>
public sealed record Composition(string Text, int Caret) : TextStep;

/// <summary>A key, also each time it repeats, with Control or Command as one.</summary>
public sealed record KeyStroke(Key Key, bool Shift, bool Control) : TextStep;

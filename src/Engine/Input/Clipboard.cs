namespace Clubroom.Engine.Input;

/// <summary>Text to be carried between programs; until a window gives access to the system's clipboard, only within this one.</summary>
public static class Clipboard
{
    private static string _own = "";

    public static Func<string> Reader { get; set; } = () => _own;

    public static Action<string> Writer { get; set; } = text => _own = text;

    public static string Text { get => Reader(); set => Writer(value); }
}

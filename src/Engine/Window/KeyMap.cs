/*
 * Turns SDL key codes into engine keys by inverting CodeOf into a table once, before its first
 * use. The field initialiser fills the table, then the static constructor adds right-hand and
 * keypad twins, which CodeOf can't supply because it gives one code per key.
 */
using Clubroom.Engine.Input;
using SDL;

namespace Clubroom.Engine.Window;

/// <summary>The system's key codes in the engine's words.</summary>
internal static class KeyMap
{
    private static readonly Dictionary<SDL_Keycode, Key> Keys = Enum.GetValues<Key>()
        .Select(key => (Code: CodeOf(key), Key: key))
        .Where(pair => pair.Code is not null)
        .ToDictionary(pair => pair.Code!.Value, pair => pair.Key);

    static KeyMap()
    {
        Keys[SDL_Keycode.SDLK_RSHIFT] = Key.Shift;
        Keys[SDL_Keycode.SDLK_RCTRL] = Key.Control;
        Keys[SDL_Keycode.SDLK_RALT] = Key.Alt;
        Keys[SDL_Keycode.SDLK_RGUI] = Key.Command;
        Keys[SDL_Keycode.SDLK_KP_ENTER] = Key.Enter;
    }

    /// <summary>
    /// A code missing from the table gives the enum's zero value, not an exception.
    /// </summary>
    public static Key Find(SDL_Keycode code) => Keys.GetValueOrDefault(code);

    /// <summary>
    /// A new Key needs a case here unless SDLK_ plus its upper-cased name exists, or Enum.Parse
    /// throws. Key.C gives 'a' + 2, which is 'c'.
    /// </summary>
    private static SDL_Keycode? CodeOf(Key key) => key switch
    {
        Key.None => null,
        Key.Enter => SDL_Keycode.SDLK_RETURN,
        Key.Shift => SDL_Keycode.SDLK_LSHIFT,
        Key.Control => SDL_Keycode.SDLK_LCTRL,
        Key.Alt => SDL_Keycode.SDLK_LALT,
        Key.Command => SDL_Keycode.SDLK_LGUI,
        >= Key.A and <= Key.Z => (SDL_Keycode)('a' + (key - Key.A)),
        >= Key.D0 and <= Key.D9 => (SDL_Keycode)('0' + (key - Key.D0)),
        _ => Enum.Parse<SDL_Keycode>($"SDLK_{key.ToString().ToUpperInvariant()}"),
    };
}

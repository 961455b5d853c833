using System.Reflection;
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;

namespace Clubroom.Server.Answers;

/// <summary>
/// A record with nothing in it but the records that belong into it, so that a screen without rules of its own still opens.
/// What every screen shows of the player is true even there.
/// </summary>
internal static class EmptyRecord
{
    /// <summary>A record may contain itself.</summary>
    private const int Depth = 4;

    public static object? Create(Type type, Call call) => type == typeof(string) ? "" : Create(type, call, Depth);

    private static object? Create(Type type, Call call, int depth)
    {
        if (type == typeof(HeaderData))
            return PlayerStatus.Header(call);
        if (type == typeof(AdvProfile))
            return new AdvProfile { Name = call.Player.AdvName, Gender = call.Player.Gender };

        var record = Activator.CreateInstance(type)!;
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            if (depth > 1 && field.FieldType is { IsClass: true, IsArray: false } nested && nested != typeof(string))
                field.SetValue(record, Create(nested, call, depth - 1));
        }
        return record;
    }
}

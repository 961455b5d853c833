using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;
using Clubroom.Server.Players;

namespace Clubroom.Server.Answers;

/// <summary>What travels with every answer that has room for it: the header, and news of missions.</summary>
internal static class Enclosures
{
    public static void Add(object? contents, Call call)
    {
        foreach (var field in contents?.GetType().GetFields() ?? [])
        {
            if (field.FieldType == typeof(HeaderData))
            {
                field.SetValue(contents, PlayerStatus.Header(call));
            }
            else if (field.FieldType == typeof(ToastInfo[]))
            {
                field.SetValue(contents, call.Player.Toasts.ToArray());
                call.Player.Toasts.Clear();
            }
        }
    }
}

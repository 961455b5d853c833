using System.Collections;
using System.Text.Json;
using Clubroom.Protocol.Api;

namespace Clubroom.Server.Players;

/// <summary>Gives a player parts as a stored player has them, for whoever wants to see the game in a certain state.</summary>
internal static class PlayerParts
{
    /// <summary>Sets what the text names and leaves the rest: {"FreeNotes":7,"Home":{"Visits":3}}.</summary>
    public static void Set(Player player, string parts)
    {
        using var document = JsonDocument.Parse(parts);
        Set((object)player, document.RootElement);
    }

    private static void Set(object owner, JsonElement parts)
    {
        var members = ApiJson.Options.GetTypeInfo(owner.GetType()).Properties;
        foreach (var part in parts.EnumerateObject())
        {
            var member = members.FirstOrDefault(member => member.Name == part.Name) ?? throw new ArgumentException($"{owner.GetType().Name} has no '{part.Name}'.");
            switch (member.Get!(owner))
            {
                case IDictionary known:
                    foreach (DictionaryEntry added in (IDictionary)part.Value.Deserialize(member.PropertyType, ApiJson.Options)!)
                        known[added.Key] = added.Value;
                    break;
                case { } inner when part.Value.ValueKind == JsonValueKind.Object:
                    Set(inner, part.Value);
                    break;
                default:
                    member.Set!(owner, part.Value.Deserialize(member.PropertyType, ApiJson.Options));
                    break;
            }
        }
    }
}

/*
 * Reads JSON arrays through ApiJson and lays JSON text out anew, compact or indented. Both layouts
 * go through Print, which parses the text and writes it again with the options it is given.
 */
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Util;

/// <summary>Reads lists and writes texts for people to read.</summary>
public static class Json
{
    /// <summary>
    /// The JSON literal null gives an empty array.
    /// </summary>
    public static T[] LoadSimpleArray<T>(string json) => ApiJson.Read<T[]>(Encoding.UTF8.GetBytes(json)) ?? [];
}

/// <summary>Lays JSON out for logs; what is no JSON stays as it is.</summary>
public static class JsonFormatter
{
    public enum IndentType { Space, Tab }

    public static string ToMinifyPrint(string json) => Print(json, new() { Encoder = ApiJson.Options.Encoder });

    /// <summary>
    /// With tabs, indentSize is ignored and each level gets one tab.
    /// </summary>
    public static string ToPrettyPrint(string json, IndentType indentType = IndentType.Space, int indentSize = 2) => Print(json, new()
    {
        Encoder = ApiJson.Options.Encoder,
        WriteIndented = true,
        IndentCharacter = indentType == IndentType.Tab ? '\t' : ' ',
        IndentSize = indentType == IndentType.Tab ? 1 : indentSize,
        NewLine = "\n",
    });

    private static string Print(string json, JsonSerializerOptions options)
    {
        try
        {
            // Parse returns null for the literal null, which therefore comes back as it was
            // written.
            return JsonNode.Parse(json)?.ToJsonString(options) ?? json;
        }
        catch (JsonException)
        {
            return json;
        }
    }
}

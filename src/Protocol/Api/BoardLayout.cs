using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Clubroom.Protocol.Api;

/// <summary>What lies where on a board, as the text has it that is sent, stored and kept in tables.</summary>
public sealed class BoardLayout
{
    /// <summary>Places, turns and scales count so many parts of a unit.</summary>
    public const int Parts = 1000;

    private static readonly JsonSerializerOptions Options = new(ApiJson.Options) { Converters = { new WithFraction() } };

    public BoardSticker[] StickerDataList = [];
    public int RightInteriorId, LeftInteriorId, BoardId = 1, BoardFrameId = 1;

    /// <exception cref="JsonException">The text is no layout.</exception>
    public static BoardLayout Read(string text) =>
        JsonSerializer.Deserialize<BoardLayout>(text, Options) is { } layout && Array.TrueForAll(layout.StickerDataList, sticker => sticker is { IsFinite: true })
            ? layout
            : throw new JsonException("The text is no layout of a board.");

    public string Write() => JsonSerializer.Serialize(this, Options);

    /// <summary>Whole numbers, too, are written with a fraction.</summary>
    private sealed class WithFraction : JsonConverter<float>
    {
        public override float Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetSingle();

        public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) =>
            writer.WriteRawValue(value.ToString("0.0##", CultureInfo.InvariantCulture));
    }
}

/// <summary>A photo, sticker or title on a board.</summary>
public sealed class BoardSticker
{
    public int Id;
    public Item Item = new();
    public float PosX, PosY, RotaZ, Scale;

    /// <summary>Higher ones lie over lower ones.</summary>
    public int Depth;

    internal bool IsFinite => float.IsFinite(PosX) && float.IsFinite(PosY) && float.IsFinite(RotaZ) && float.IsFinite(Scale);
}

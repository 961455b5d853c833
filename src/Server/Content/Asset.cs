using System.Security.Cryptography;
using System.Text;
using Clubroom.Engine.Files;
using Clubroom.Protocol.Ciphers;
using Clubroom.Server.Content.Art;
using Clubroom.Server.Content.Sound;

namespace Clubroom.Server.Content;

/// <summary>An asset that has yet to be made: under which path the client asks for it, and what it is made from.</summary>
public abstract record Asset(string Path, string Kind)
{
    /// <summary>All that the result depends on: the same recipe gives the same bytes.</summary>
    public abstract string Recipe { get; }

    /// <summary>Differs whenever the recipe may, and takes less to write.</summary>
    public virtual string Key => Path + Recipe;

    /// <summary>Other assets that this one shows or plays.</summary>
    public virtual IReadOnlyList<Link> Links => [];

    /// <summary>The ending of the file in the bundle.</summary>
    public virtual string Ending => System.IO.Path.GetExtension(Path);

    /// <summary>About how many bytes it will have; shown to players until it is made.</summary>
    public virtual int GuessedLength => Recipe.Length;

    public abstract byte[] Make();

    public virtual BundleAsset Describe(string file) => new(Path, Kind, file);
}

/// <summary>A picture drawn from the templates at twice its size in a layout.</summary>
public sealed record PictureAsset(
    string Path, Templates Templates, string Markup, IReadOnlyList<KeyValuePair<string, string>> Values, Frame Frame, float[]? Border)
    : Asset(Path, "sprite")
{
    public override string Recipe => $"{Painter.Version} {Frame} {string.Join(' ', Border ?? [])} {Drawing}";

    public override string Key => $"{Path} {Frame} {string.Join(' ', Border ?? [])} {Templates.KeyOf(Markup, Values)}";

    public override string Ending => ".png";

    public override int GuessedLength => (int)(Frame.Width * Frame.Height * Frame.Scale * Frame.Scale / 8);

    public override byte[] Make() => Painter.Draw(Drawing, Frame);

    public override BundleAsset Describe(string file) => base.Describe(file) with { Scale = Frame.Scale, Border = Border };

    private string Drawing =>
        Templates.Fill(Markup, Values) is var drawing && drawing.Contains('<') ? drawing : throw new InvalidDataException($"{Markup} is empty.");
}

/// <summary>A file that is delivered as people wrote it: a layout, a clip, a text.</summary>
public sealed record FileAsset(string Path, string Kind, string Text) : Asset(Path, Kind)
{
    public override string Recipe => Text;

    /// <summary>Plain texts are read, not shown: what looks like a path in them is none.</summary>
    public override IReadOnlyList<Link> Links { get; } = Kind == "text" ? [] : Content.Links.In(Text, Path);

    public override byte[] Make() => Encoding.UTF8.GetBytes(Text);
}

/// <summary>A picture that was taken, not drawn.</summary>
public sealed record PhotoAsset(string Path, byte[] Picture) : Asset(Path, "sprite")
{
    public override string Recipe { get; } = Convert.ToHexString(SHA256.HashData(Picture));

    public override string Ending => ".webp";

    public override int GuessedLength => Picture.Length;

    public override byte[] Make() => Picture;
}

/// <summary>A story script, which the client expects enciphered.</summary>
public sealed record ScriptAsset(string Path, string Text, DataCipher Cipher) : Asset(Path, "text")
{
    public override string Recipe => "script " + Text;

    public override byte[] Make() => Encoding.ASCII.GetBytes(Cipher.EncryptString(Text, randomise: false));
}

/// <summary>Music or a sound, played from a score.</summary>
/// <param name="Layer">The players of a layer, which goes round whole together with others; none if it isn't one.</param>
/// <param name="Desk">Which of several players of one instrument, counted from 1; 0 for all.</param>
public sealed record SoundAsset(string Path, string Text, IReadOnlyList<string> Layer, int Desk) : Asset(Path, "audio")
{
    private readonly Score _score = Score.Parse(Text);

    public override string Recipe => $"{Orchestra.Version} {string.Join(' ', Layer)} {Desk} {Text}";

    public override int GuessedLength => (int)(_score.Bars * _score.SecondsPerBar * 18_000);

    /// <summary>The samples between which the music goes round.</summary>
    public (int From, int To)? Repeat => Layer.Count == 0 ? Orchestra.RepeatOf(_score) : (0, Orchestra.LengthOf(_score));

    public override byte[] Make() => Play().ToFile();

    public Recording Play() => Layer.Count == 0 ? Orchestra.Play(_score) : Orchestra.PlayLayer(Text, _score, IsChosen);

    public override BundleAsset Describe(string file) =>
        base.Describe(file) with { Loop = Repeat is { } repeat ? [repeat.From, repeat.To] : null };

    private bool IsChosen(Part part) =>
        Layer.Contains(part.Instrument) && (Desk == 0 || _score.Parts.Where(p => p.Instrument == part.Instrument).ElementAtOrDefault(Desk - 1) == part);
}

/// <summary>What a student utters instead of words.</summary>
public sealed record CryAsset(string Path, string Text, Throat Throat) : Asset(Path, "audio")
{
    public override string Recipe => $"{Cry.Version} {Throat} {Text}";

    public override int GuessedLength => 60_000;

    public override byte[] Make() => Cry.Sing(Text, Throat).ToFile();
}

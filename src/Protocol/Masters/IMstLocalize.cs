namespace MasterModel;

/// <summary>A text with its key, whatever table it stands in.</summary>
public interface IMstLocalize
{
    string? textId { get; }
    string? text { get; }
}

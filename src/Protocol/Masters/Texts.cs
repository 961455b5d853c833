namespace MasterModel;

/// <summary>A text on a screen.</summary>
public sealed record MstUiLocalizeJa(string? textId, string? text) : IMstLocalize;

/// <summary>An initial text on a screen.</summary>
public sealed record MstInitUiLocalizeJa(string? textId, string? text) : IMstLocalize;

/// <summary>A text that replaces the one of the same key in MstUiLocalizeJa.</summary>
public sealed record MstInitLocalizeJa(
    string? textId, string? table_name, string? text, string? createdAt, string? updatedAt, string? deletedAt) : IMstLocalize;

/// <summary>A tip on the loading screen.</summary>
public sealed record MstLoadingTexts(int id, string? message);

/// <summary>A help page of a screen.</summary>
/// <param name="releaseType">What first shows the page; 0 if it is always there.</param>
/// <param name="note">Up to two warnings, one a line.</param>
public sealed record MstTutorialImages(
    int id, int imageId, int sceneId, int orderNo, int releaseType, string? title, string? text, string? note);

namespace Clubroom.Client.Screens.Stages;

/// <summary>What the choice of chapters is opened with.</summary>
public sealed class ChapterSelectContentLinkerModel : MainContentLinkerBase;

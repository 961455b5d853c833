namespace Clubroom.Client.Screens.Home;

/// <summary>What the home is opened with.</summary>
public sealed class MypageLinker : MainContentLinkerBase;

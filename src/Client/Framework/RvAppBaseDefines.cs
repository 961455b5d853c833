using Clubroom.Engine.Files;

namespace RvAppBase;

/// <summary>Where the framework keeps its files, and the names of its built-in parts.</summary>
public static class RvAppBaseDefines
{
    public const string GAME_RESOURCES_PATH = "Assets/GameResources/";
    public const string API_LOAD_RESOURCE = "SimpleLoading";
    public const string ASSET_LOAD_RESOURCE = "AsyncLoadingContent";
    public const string NO_BUNDLES_DIR_NAME = "Dependencies";
    public const string ATLAS_DIR_NAME = "SpriteAtlas";
    public const string PLATFORM_LOWER = "android";

    /// <summary>Whether the start asks the server if this version is under store review.</summary>
    public static bool UseReview => true;

    /// <summary>The folder of downloaded assets.</summary>
    public static string GetAssetPath => AppFolders.Data + "/cache/";

    /// <summary>The folder of stored master tables.</summary>
    public static string GetMasterPath => AppFolders.Data + "/master/";
}

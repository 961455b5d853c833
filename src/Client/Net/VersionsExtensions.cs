/*
 * Matches held versions against a target by exact string equality; the asset, master and raw
 * checks on a whole target pick one field and leave the null check to their string overload.
 */
namespace Clubroom.Client.Net;

/// <summary>Compares the versions that the client works with; without any, nothing is current.</summary>
public static class VersionsExtensions
{
    /// <summary>
    /// Reads ProjectSetting instead of the held copy, so held only has to exist; anything after "_"
    /// must match too.
    /// </summary>
    public static bool ValidateAppVersion(this Versions? held, Versions target) =>
        held is not null && ProjectSetting.GetAppVersion == target.zeph_android_app_version;

    public static bool ValidateAssetVersion(this Versions? held, Versions target) => held.ValidateAssetVersion(target.zeph_android_asset_version);

    public static bool ValidateAssetVersion(this Versions? held, string? version) => held is not null && held.zeph_android_asset_version == version;

    public static bool ValidateMasterVersion(this Versions? held, Versions target) => held.ValidateMasterVersion(target.resource);

    /// <summary>
    /// ServerVersions.TakeNewestTables overwrites resource on the instance it holds, so the same
    /// version can stop matching afterwards.
    /// </summary>
    public static bool ValidateMasterVersion(this Versions? held, string? version) => held is not null && held.resource == version;

    public static bool ValidateRawVersion(this Versions? held, Versions target) => held.ValidateRawVersion(target.zeph_raw_version);

    public static bool ValidateRawVersion(this Versions? held, string? version) => held is not null && held.zeph_raw_version == version;
}

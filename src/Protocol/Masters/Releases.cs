/*
 * Declares twenty records of one shape, an id and a releaseAt text that may be null and is not
 * parsed here. They are separate types because MasterUtil picks a table by its record type, so the
 * type alone tells which things the ids belong to. Its index finds the id by reflection, under the
 * exact property name "id": renaming that parameter would still compile here but break lookups at
 * run time.
 */
namespace MasterModel;

// From when the files of each thing can be fetched.

public sealed record MstAssetCardStories(int id, string? releaseAt);
public sealed record MstAssetCards(int id, string? releaseAt);
public sealed record MstAssetCharacterBirthdays(int id, string? releaseAt);
public sealed record MstAssetCharacterStickers(int id, string? releaseAt);
public sealed record MstAssetCharacterStories(int id, string? releaseAt);
public sealed record MstAssetCharacters(int id, string? releaseAt);
public sealed record MstAssetCostumes(int id, string? releaseAt);
public sealed record MstAssetEventExtraStories(int id, string? releaseAt);
public sealed record MstAssetEventLessonStories(int id, string? releaseAt);
public sealed record MstAssetEventMainStories(int id, string? releaseAt);
public sealed record MstAssetExtraStories(int id, string? releaseAt);
public sealed record MstAssetHowtoplays(int id, string? releaseAt);
public sealed record MstAssetLessonStories(int id, string? releaseAt);
public sealed record MstAssetMainStories(int id, string? releaseAt);
public sealed record MstAssetMainStoryAlbums(int id, string? releaseAt);
public sealed record MstAssetMinitalkStories(int id, string? releaseAt);
public sealed record MstAssetMypageBanners(int id, string? releaseAt);
public sealed record MstAssetOtherBanners(int id, string? releaseAt);
public sealed record MstAssetScenarioMovies(int id, string? releaseAt);
public sealed record MstAssetStoryStills(int id, string? releaseAt);

/*
 * Adds nothing to MainContentLinkerBase except a type of its own.
 */
namespace Clubroom.Client.Screens.Missions;

public sealed class BeginnerMissionLinkerModel : MainContentLinkerBase;

#include "game/activities/missions/entities/MissionEntityLifetime.h"

namespace game {

using Response = MissionEntityLifetimeResponse;

Response MissionEntityLifetime::EnterStage(int stageIndex) const {
    if (_isSpawned) return Response::DoNothing;
    const auto [first, last] = _config.AllowedSpawnDuringPhases;
    const bool isAllowed =
        _config.Spawn == MissionEntitySpawnType::AnyStage || (first <= stageIndex && stageIndex <= last);
    return isAllowed ? Response::ShouldSpawn : Response::DoNothing;
}

Response MissionEntityLifetime::FailStage(int /*stageIndex*/) const {
    return _isSpawned ? Response::ShouldDestroy : Response::DoNothing;
}

Response MissionEntityLifetime::CompleteStage(int stageIndex) const {
    if (!_isSpawned || stageIndex + 1 < _stagesInMission) return Response::DoNothing;
    switch (_config.Lifetime) {
        case MissionEntityLifetimeType::DuringMission:
            return Response::ShouldDestroy;
        case MissionEntityLifetimeType::DuringMissionWithDelay:
            return Response::ShouldDestroyWithDelay;
        case MissionEntityLifetimeType::LeftBehind:
            return Response::ShouldLeaveBehind;
        default:
            return Response::DoNothing;
    }
}

}  // namespace game

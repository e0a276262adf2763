/*
 * Defines the result of a mission and the reasons for failing a stage or clearing a mission.
 */
#pragma once
#include <string>

#include "engine/base/Type.h"

namespace game {
using namespace engine;

enum class MissionStatus { CompleteWithSuccess, CompleteWithFail };
// Repeats the enumerators above, so change both lists together; the same goes for the other two
// enums.
DESCRIBE_ENUM(MissionStatus, CompleteWithSuccess, CompleteWithFail)
enum class FailMissionStageReason {
    PlayerDead,
    VehicleDestroyed,
    Distance,
    Restart,
    Despawn,
    PlayerMovedAway,
    TimeLeft,
    EnoughPoints,
    RoosterDefeat,
    BabaykaWin,
};
DESCRIBE_ENUM(FailMissionStageReason, PlayerDead, VehicleDestroyed, Distance, Restart, Despawn, PlayerMovedAway,
              TimeLeft, EnoughPoints, RoosterDefeat, BabaykaWin)
enum class MissionClearReason { Complete, Fail, Restart };
DESCRIBE_ENUM(MissionClearReason, Complete, Fail, Restart)

/// How a mission ended.
struct MissionResponse {
    MissionStatus Status = MissionStatus::CompleteWithSuccess;
    // Holds PlayerDead by default even on success, so check Status before reading it.
    FailMissionStageReason FailReason = FailMissionStageReason::PlayerDead;  // if it failed
};

}  // namespace game

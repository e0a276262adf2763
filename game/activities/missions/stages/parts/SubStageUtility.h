#pragma once

namespace game {

/// The names of stages' steps in analytics.
struct SubStageUtility {
    static constexpr const char* CollectedObject = "CollectedObject";
    static constexpr const char* SitInCar = "SitInCar";
    static constexpr const char* ReachPoint = "ReachPoint";
    static constexpr const char* KillEnemy = "KillEnemy";
    static constexpr const char* DetectTarget = "DetectTarget";
    static constexpr const char* LeaveDangerZone = "LeaveDangerZone";
};

}  // namespace game

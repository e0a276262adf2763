#pragma once

namespace game {

enum class EncounterStatus { Initialize, Active, Accept, Skip, Fail, Complete };
enum class EncounterAnalyticStatus {
    Initialize,
    ActiveByTimer,
    Accept,
    SkipByDistance,
    FailByDistance,
    FailByDeath,
    FailByCampaignMissionConflict,
    FailByRestart,
    Complete,
};

}  // namespace game

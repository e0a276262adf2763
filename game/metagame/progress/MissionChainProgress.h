#pragma once
#include "game/common/Ids.h"

namespace game {
using namespace engine;

/// A snapshot of the progress in one chain of the story.
struct MissionChainProgress {
    MissionChainId ChainId;
    int CompletedMissionsAmount = 0;
    int StagesComplete = 0;  // of the current mission
    int StageAttempts = 0;   // of the current stage
    int Attempts = 0;        // of the current mission
};

}  // namespace game

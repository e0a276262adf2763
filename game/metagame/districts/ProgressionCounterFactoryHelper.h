/*
 * Declares the one entry point that builds a progression counter from its saved state and
 * configuration; the types are only forward-declared, so includers don't pull in the counter
 * templates.
 */
#pragma once
#include <memory>

#include "game/common/Ids.h"

namespace game {

class IProgressionCounter;
class IProgressionCounterConfig;
struct ProgressionCounterState;

struct ProgressionCounterFactoryHelper {
    static std::shared_ptr<IProgressionCounter> Create(std::shared_ptr<ProgressionCounterState> progressionCounterState,
                                                       const IProgressionCounterConfig* progressionCounterConfig,
                                                       int experienceReward, DistrictId districtId);
};

}  // namespace game

/*
 * Rebuilds a progression counter of a district from its stored state. The state carries just the
 * counter's id, so the matching config and experience reward are looked up in the district's
 * progression, and the helper then assembles the counter from all of them.
 */
#include "game/Velmora/Common/Metagame/Entities/ProgressionCounters/DistrictProgressionCounterFactory.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/ProgressionCounters/ProgressionCounterConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/Progressions/DistrictConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Progressions/IDistrictProgressionConfigProvider.h"
#include "game/Velmora/Common/Metagame/Configuration/Progressions/IDistrictProgressionConfiguration.h"
#include "game/Velmora/Common/Metagame/Entities/ProgressionCounters/ProgressionCounterFactoryHelper.h"
#include "game/Velmora/Common/Metagame/State/ActivityStates.h"
#include "game/Velmora/Common/Metagame/Utils/AssertUtils.h"

namespace game {

BINDING(DistrictProgressionCounterFactory) {
    builder.Bind<IDistrictProgressionCounterFactory, DistrictProgressionCounterFactory>();
}

std::shared_ptr<IProgressionCounter> DistrictProgressionCounterFactory::Create(
    std::shared_ptr<ProgressionCounterState> state, DistrictId districtId) {
    AssertUtils::NotNull(state, "state");
    const DistrictProgressionConfig& progression = _configProvider.Get(districtId);
    const auto counters = _configuration.GetAllCounters(progression);
    // The stored id must match a counter of this district; one that belongs to another district is
    // not found.
    auto counter =
        std::find_if(counters.begin(), counters.end(), [&](const auto& it) { return it->Id() == state->Id; });
    // A missing counter is an error, not a null result. For district d1 and counter c9 the text
    // reads "The district d1 has no progression counter c9". An empty id is printed as blank.
    if (counter == counters.end()) {
        throw InvalidOperationError(Format("The district {0} has no progression counter {1}",
                                           districtId.Value().value_or(""), state->Id.Value().value_or("")));
    }
    return ProgressionCounterFactoryHelper::Create(
        state, counter->get(), _configuration.GetCounterExperienceReward(state->Id, progression), districtId);
}

}  // namespace game

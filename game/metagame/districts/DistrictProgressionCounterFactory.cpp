/*
 * Rebuilds a district's progression counter from its saved state by joining three things: the
 * state, the counter's config and the experience it earns in that district.
 */
#include "game/metagame/districts/DistrictProgressionCounterFactory.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "game/common/AssertUtils.h"
#include "game/common/Binding.h"
#include "game/metagame/districts/DistrictConfig.h"
#include "game/metagame/districts/IDistrictProgressionConfigProvider.h"
#include "game/metagame/districts/IDistrictProgressionConfiguration.h"
#include "game/metagame/districts/ProgressionCounterConfig.h"
#include "game/metagame/districts/ProgressionCounterFactoryHelper.h"
#include "game/metagame/state/ActivityStates.h"

namespace game {

BINDING(DistrictProgressionCounterFactory) {
    builder.Bind<IDistrictProgressionCounterFactory, DistrictProgressionCounterFactory>();
}

std::shared_ptr<IProgressionCounter> DistrictProgressionCounterFactory::Create(
    std::shared_ptr<ProgressionCounterState> state, DistrictId districtId) {
    // Checked before the search below reads state->Id.
    AssertUtils::NotNull(state, "state");
    const DistrictProgressionConfig& progression = _configProvider.Get(districtId);
    // The vector is kept in a local because the iterator found below points into it.
    const auto counters = _configuration.GetAllCounters(progression);
    auto counter =
        std::find_if(counters.begin(), counters.end(), [&](const auto& it) { return it->Id() == state->Id; });
    // Reached when the saved id is not among the counters of this district's progression, for
    // instance after the configuration has changed.
    if (counter == counters.end()) {
        throw InvalidOperationError(
            Format("The district {0} has no progression counter {1}", districtId.Text(), state->Id.Text()));
    }
    // The reward lookup finds a match here, because the counters were built from the same reward
    // entries that it searches.
    return ProgressionCounterFactoryHelper::Create(
        state, counter->get(), _configuration.GetCounterExperienceReward(state->Id, progression), districtId);
}

}  // namespace game

/*
 * Looks up the progression config of a district in the current game configuration.
 */
#include "game/metagame/districts/DistrictProgressionConfigProvider.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"

namespace game {

BINDING(DistrictProgressionConfigProvider) { builder.BindInterfacesTo<DistrictProgressionConfigProvider>(); }

const DistrictProgressionConfig& DistrictProgressionConfigProvider::Get(DistrictId districtId) const {
    // Checked first, so that a missing id is reported as a bad argument and not as a failed
    // lookup.
    AssertUtils::NotEmpty(districtId, "districtId");
    return Config().GetDistrictProgressionConfig(districtId);
}

}  // namespace game

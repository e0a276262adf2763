/*
 * Answers questions about districts by reading the game configuration on each call, so nothing is
 * cached here.
 */
#include "game/metagame/districts/DistrictConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/districts/DistrictConfig.h"

namespace game {

BINDING(DistrictConfiguration) { builder.BindInterfacesTo<DistrictConfiguration>(); }

const IDistrictInfo& DistrictConfiguration::GetDistrictInfo(DistrictId districtId) const {
    // An empty id is caught here under its parameter name, before the lookup could report it as an
    // unknown district.
    AssertUtils::NotEmpty(districtId, "districtId");
    return Config().GetDistrictConfig(districtId);
}
std::vector<DistrictId> DistrictConfiguration::GetAllDistrictIds() const {
    std::vector<DistrictId> ids;
    for (const DistrictConfig& district : DistrictSetConfig()) ids.push_back(district.Id());
    return ids;
}
// Dereferences DistrictSet directly, so the configuration must have one by the time this is
// called.
const game::DistrictSetConfig& DistrictConfiguration::DistrictSetConfig() const { return *Config().DistrictSet; }

}  // namespace game

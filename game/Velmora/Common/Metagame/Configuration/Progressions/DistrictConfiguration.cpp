/*
 * Gives access to the configured districts, either one by id or the ids of the whole set.
 */
#include "game/Velmora/Common/Metagame/Configuration/Progressions/DistrictConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/Progressions/DistrictConfig.h"

namespace game {

BINDING(DistrictConfiguration) { builder.BindInterfacesTo<DistrictConfiguration>(); }

// An empty id is checked before the lookup, so the error names the argument.
const IDistrictInfo& DistrictConfiguration::GetDistrictInfo(DistrictId districtId) const {
    AssertUtils::NotEmpty(districtId, "districtId");
    return Config().GetDistrictConfig(districtId);
}
// Builds a new vector on each call, in the order of the set.
std::vector<DistrictId> DistrictConfiguration::GetAllDistrictIds() const {
    std::vector<DistrictId> ids;
    for (const DistrictConfig& district : DistrictSetConfig()) ids.push_back(district.Id());
    return ids;
}
// The game:: qualifier names the type, which shares its name with this method.
const game::DistrictSetConfig& DistrictConfiguration::DistrictSetConfig() const { return *Config().DistrictSet; }

}  // namespace game

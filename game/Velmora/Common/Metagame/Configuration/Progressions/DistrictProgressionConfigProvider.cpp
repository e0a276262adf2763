/*
 * Finds the progression config of a district. The id is checked for emptiness first, and the
 * lookup itself is done by GetDistrictProgressionConfig, whose result is passed on by reference.
 */
#include "game/Velmora/Common/Metagame/Configuration/Progressions/DistrictProgressionConfigProvider.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/GameConfig.h"

namespace game {

BINDING(DistrictProgressionConfigProvider) { builder.BindInterfacesTo<DistrictProgressionConfigProvider>(); }

const DistrictProgressionConfig& DistrictProgressionConfigProvider::Get(DistrictId districtId) const {
    AssertUtils::NotEmpty(districtId, "districtId");
    return Config().GetDistrictProgressionConfig(districtId);
}

}  // namespace game

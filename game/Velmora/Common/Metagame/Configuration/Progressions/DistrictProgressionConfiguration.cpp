/*
 * Supplies the view information of a district's progression. It goes through the injected provider
 * instead of reading the game config directly, so the provider's check for an empty id applies
 * here too.
 */
#include "game/Velmora/Common/Metagame/Configuration/Progressions/DistrictProgressionConfiguration.h"

#include "game/Infrastructure/Installers/Binding.h"
#include "game/Velmora/Common/Metagame/Configuration/Data/Progressions/DistrictConfig.h"

namespace game {

BINDING(DistrictProgressionConfiguration) { builder.BindInterfacesTo<DistrictProgressionConfiguration>(); }

const IDistrictProgressionViewInfo& DistrictProgressionConfiguration::GetViewInfo(DistrictId districtId) const {
    return _districtProgressionConfigProvider.Get(districtId).ViewConfig;
}

}  // namespace game

/*
 * Adds the district's view data to the general progression calculations, taking it from the config
 * provider.
 */
#include "game/metagame/districts/DistrictProgressionConfiguration.h"

#include "game/common/Binding.h"
#include "game/metagame/districts/DistrictConfig.h"

namespace game {

BINDING(DistrictProgressionConfiguration) { builder.BindInterfacesTo<DistrictProgressionConfiguration>(); }

const IDistrictProgressionViewInfo& DistrictProgressionConfiguration::GetViewInfo(DistrictId districtId) const {
    // Returns a reference into the provider's config entry, not a copy.
    return _districtProgressionConfigProvider.Get(districtId).ViewConfig;
}

}  // namespace game
